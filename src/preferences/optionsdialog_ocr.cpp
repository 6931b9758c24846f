#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui_optionsdialog.h"

void OptionsDialog::initOcrOptions()
{
    setupPlayButton(ui->pb_playOcrSound, keys::ocrSoundFile);
    const auto showPreview = [this] { updateTesseractPreview(); };
    const QList<Choice> providers{
        {1, QT_TR_NOOP("Baidu")},
        {3, QT_TR_NOOP("Tencent")},
        {4, "OCR.space"},
        {2, "Tesseract"},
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
}

void OptionsDialog::showProviderPage()
{
    const QHash<int, QWidget *> pages{
        {1, ui->page_ocr_baidu}, {2, ui->page_ocr_tesseract}, {3, ui->page_ocr_tencent}, {4, ui->page_ocr_ocrspace}};
    ui->sw_ocr->setCurrentWidget(pages.value(ui->cbb_ocr->currentData().toInt()));
}

void OptionsDialog::updateTesseractPreview()
{
    const QString program = Settings::instance()->value(keys::ocrTesseractExecutable).toString();
    const QString options = Settings::instance()->value(keys::ocrTesseractOptions).toString();
    const QString command = QStringLiteral("%1 stdin stdout %2").arg(program, options).trimmed();
    ui->le_tesseract_preview->setText(program.isEmpty() ? QString() : command);
}
