#include "app/commandtext.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "recognition/ocrproviderbase.h"
#include "recognition/ocrworker.h"
#include "recognition/tesseractocr.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui_optionsdialog.h"
#include "utils/async/futurechain.h"

namespace {

struct ProviderIndex
{
    enum : int { Baidu = 1, Tesseract = 2, Tencent = 3, Ocrspace = 4 };
};

// The services have codes of their own for the languages.
QString languageName(const QVariant &code)
{
    static const QHash<QString, const char *> names{
        {"", QT_TRANSLATE_NOOP("OptionsDialog", "Automatic")},
        {"auto", QT_TRANSLATE_NOOP("OptionsDialog", "Automatic")},
        {"auto_detect", QT_TRANSLATE_NOOP("OptionsDialog", "Automatic")},
        {"CHN_ENG", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese and English")},
        {"mix", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese and English")},
        {"zh", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese")},
        {"zh_rare", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese, rare characters")},
        {"chs", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese, simplified")},
        {"cht", QT_TRANSLATE_NOOP("OptionsDialog", "Chinese, traditional")},
        {"eng", QT_TRANSLATE_NOOP("OptionsDialog", "English")},
        {"ara", QT_TRANSLATE_NOOP("OptionsDialog", "Arabic")},
        {"bul", QT_TRANSLATE_NOOP("OptionsDialog", "Bulgarian")},
        {"cze", QT_TRANSLATE_NOOP("OptionsDialog", "Czech")},
        {"dan", QT_TRANSLATE_NOOP("OptionsDialog", "Danish")},
        {"dut", QT_TRANSLATE_NOOP("OptionsDialog", "Dutch")},
        {"fin", QT_TRANSLATE_NOOP("OptionsDialog", "Finnish")},
        {"fre", QT_TRANSLATE_NOOP("OptionsDialog", "French")},
        {"ger", QT_TRANSLATE_NOOP("OptionsDialog", "German")},
        {"gre", QT_TRANSLATE_NOOP("OptionsDialog", "Greek")},
        {"hi", QT_TRANSLATE_NOOP("OptionsDialog", "Hindi")},
        {"hin", QT_TRANSLATE_NOOP("OptionsDialog", "Hindi")},
        {"hol", QT_TRANSLATE_NOOP("OptionsDialog", "Dutch")},
        {"hrv", QT_TRANSLATE_NOOP("OptionsDialog", "Croatian")},
        {"hun", QT_TRANSLATE_NOOP("OptionsDialog", "Hungarian")},
        {"ind", QT_TRANSLATE_NOOP("OptionsDialog", "Indonesian")},
        {"ita", QT_TRANSLATE_NOOP("OptionsDialog", "Italian")},
        {"jap", QT_TRANSLATE_NOOP("OptionsDialog", "Japanese")},
        {"jpn", QT_TRANSLATE_NOOP("OptionsDialog", "Japanese")},
        {"kor", QT_TRANSLATE_NOOP("OptionsDialog", "Korean")},
        {"mal", QT_TRANSLATE_NOOP("OptionsDialog", "Malay")},
        {"may", QT_TRANSLATE_NOOP("OptionsDialog", "Malay")},
        {"nor", QT_TRANSLATE_NOOP("OptionsDialog", "Norwegian")},
        {"pol", QT_TRANSLATE_NOOP("OptionsDialog", "Polish")},
        {"por", QT_TRANSLATE_NOOP("OptionsDialog", "Portuguese")},
        {"rom", QT_TRANSLATE_NOOP("OptionsDialog", "Romanian")},
        {"rus", QT_TRANSLATE_NOOP("OptionsDialog", "Russian")},
        {"slv", QT_TRANSLATE_NOOP("OptionsDialog", "Slovenian")},
        {"spa", QT_TRANSLATE_NOOP("OptionsDialog", "Spanish")},
        {"swe", QT_TRANSLATE_NOOP("OptionsDialog", "Swedish")},
        {"tha", QT_TRANSLATE_NOOP("OptionsDialog", "Thai")},
        {"tur", QT_TRANSLATE_NOOP("OptionsDialog", "Turkish")},
        {"ukr", QT_TRANSLATE_NOOP("OptionsDialog", "Ukrainian")},
        {"vie", QT_TRANSLATE_NOOP("OptionsDialog", "Vietnamese")},
        {"vnm", QT_TRANSLATE_NOOP("OptionsDialog", "Vietnamese")},
    };
    const QString text = code.toString();
    const char *name = names.value(text, names.value(text.toLower()));
    return name ? OptionsDialog::tr(name) : text;
}

} // namespace

void OptionsDialog::initOcrOptions()
{
    setupPlayButton(ui->pb_playOcrSound, keys::ocrSoundFile);
    const auto showPreview = [this] { updateTesseractPreview(); };
    const QList<Choice> providers{
        {ProviderIndex::Baidu, "Baidu"},
        {ProviderIndex::Tencent, "Tencent"},
        {ProviderIndex::Ocrspace, "OCR.space"},
        {ProviderIndex::Tesseract, "Tesseract"},
    };
    const SettingRow rows[]{
        {keys::ocrPlaySound, ui->cb_ocrSound},
        SettingRow(keys::ocrProvider, ui->cbb_ocr, providers).andThen([this] { showProviderPage(); }),
        {keys::ocrBaiduApiKey, ui->le_baiduApiKey},
        {keys::ocrBaiduSecretKey, ui->le_baiduSecretKey},
        {keys::ocrTencentSecretId, ui->le_tencentSecretId},
        {keys::ocrTencentSecretKey, ui->le_tencentSecretKey},
        {keys::ocrOcrspaceApiKey, ui->le_ocrspaceApiKey},
        SettingRow(keys::ocrTesseractOptions, ui->le_tesseract_options).andThen(showPreview),
    };
    bindRows(nullptr, rows);
    ui->le_tesseract_location->setFrame(true);
    ui->le_tesseract_preview->setFrame(true);
    SettingBinder::bindPath(keys::ocrTesseractExecutable, ui->le_tesseract_location, false, false,
                            PathValidation::MustExist, ui->pb_tesseract_locate, {}, nullptr, nullptr,
                            SettingBinder::acceptAll, SettingBinder::allow, showPreview);

    const QList<Choice> baiduApis{
        {"general_basic", QT_TRANSLATE_NOOP("OptionsDialog", "Standard")},
        {"general", QT_TRANSLATE_NOOP("OptionsDialog", "Standard with positions")},
        {"accurate_basic", QT_TRANSLATE_NOOP("OptionsDialog", "High accuracy")},
        {"accurate", QT_TRANSLATE_NOOP("OptionsDialog", "High accuracy with positions")},
    };
    bindOcrService(ProviderIndex::Baidu, keys::ocrBaiduApi, ui->cbb_baiduOcrApi, baiduApis, keys::ocrBaiduLang,
                   ui->cbb_baiduLang);
    const QList<Choice> tencentApis{
        {"general_basic", QT_TRANSLATE_NOOP("OptionsDialog", "Standard")},
        {"general_accurate", QT_TRANSLATE_NOOP("OptionsDialog", "High accuracy")},
    };
    bindOcrService(ProviderIndex::Tencent, keys::ocrTencentApi, ui->cbb_tencentOcrApi, tencentApis,
                   keys::ocrTencentLang, ui->cbb_tencentLang);
    const QList<Choice> engines{{1, "1"}, {2, "2"}};
    bindOcrService(ProviderIndex::Ocrspace, keys::ocrOcrspaceEngine, ui->cbb_ocrspaceApi, engines,
                   keys::ocrOcrspaceLang, ui->cbb_ocrspaceLang);
}

// Which languages there are depends on the way of recognition that is chosen.
void OptionsDialog::bindOcrService(int provider, const QString &apiKey, QComboBox *apis, const QList<Choice> &choices,
                                   const QString &languageKey, QComboBox *languages)
{
    const auto offerLanguages = [=] {
        languages->clear();
        const QStringList codes = OcrWorker::instance()->provider(provider)->languages();
        for (const QString &code : codes)
            languages->addItem(languageName(code), code);
        const int index = languages->findData(Settings::instance()->value(languageKey));
        languages->setCurrentIndex(qMax(0, index));
        setSetting(languageKey, languages->currentData());
    };
    const SettingRow rows[]{SettingRow(apiKey, apis, choices).andThen(offerLanguages)};
    bindRows(nullptr, rows);
    SettingBinder::bindCombo(languageKey, {}, languageName, languages, nullptr);
}

void OptionsDialog::showProviderPage()
{
    const QHash<int, QWidget *> pages{{ProviderIndex::Baidu, ui->page_ocr_baidu},
                                      {ProviderIndex::Tesseract, ui->page_ocr_tesseract},
                                      {ProviderIndex::Tencent, ui->page_ocr_tencent},
                                      {ProviderIndex::Ocrspace, ui->page_ocr_ocrspace}};
    QWidget *shown = pages.value(ui->cbb_ocr->currentData().toInt());
    for (QWidget *page : pages) // the others take no height
        page->setSizePolicy(QSizePolicy::Preferred, page == shown ? QSizePolicy::Preferred : QSizePolicy::Ignored);
    ui->sw_ocr->setCurrentWidget(shown);
    if (ui->tab_ocr->isVisible())
        fitSize();
}

// What is found on the search path shows in grey.
void OptionsDialog::updateTesseractPreview()
{
    const QString program = TesseractOcr::executable();
    const bool isChosen = program == Settings::instance()->value(keys::ocrTesseractExecutable).toString();
    const int number = ++m_tesseractPreview; // an earlier one may take longer
    const auto show = [this, isChosen, number](const QStringList &words) {
        if (number != m_tesseractPreview)
            return;
        const QString command = joinCommand(words);
        ui->le_tesseract_preview->setPlaceholderText(command);
        ui->le_tesseract_preview->setText(isChosen ? command : QString());
    };
    ui->le_tesseract_location->setPlaceholderText(program);
    if (program.isEmpty())
        show({});
    else
        FutureChain::observe(TesseractOcr::command(program, this)).context(this, show);
}
