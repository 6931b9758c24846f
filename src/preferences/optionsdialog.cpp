#include "preferences/optionsdialog.h"

#include "binding/settingbinder.h"
#include "dialogs/helpdialog.h"
#include "dialogs/licensedialog.h"
#include "dialogs/namingrulesdialog.h"
#include "preferences/focusorder.h"
#include "preferences/tabfitter.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/helpbutton.h"
#include "ui/windows/placement.h"
#include "ui/windows/windowfade.h"
#include "ui_optionsdialog.h"
#include "utils/images/appicon.h"
#include "utils/system/screens.h"
#include "utils/text/texthelpers.h"
#include "utils/text/translations.h"

#include <QDir>
#include <QScreen>
#include <QTimer>

#include <utility>

OptionsDialog::OptionsDialog(const HotkeyRegistry &hotkeys, QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint | Qt::WindowCloseButtonHint),
      m_hotkeys(hotkeys), ui(std::make_unique<Ui_OptionsDialog>())
{
    ui->setupUi(this);
    hideUnsupportedWidgets();
    setupHelpButtons();
    initAllOptions();
    SettingBinder::showBound();
    detectLangFiles();
    retranslateUiExtra();
    m_fitter = new TabFitter(ui->tw_options);

    connect(Themer::instance(), &Themer::updateLanguage, this, &OptionsDialog::retranslateUi);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &OptionsDialog::updateHtmlStyle);
    connect(SettingBinder::instance(), &SettingBinder::settingsApplied, this, &OptionsDialog::updateTextToImagePreview);
}

OptionsDialog::~OptionsDialog()
{
    hide(); // what answers the loss of the focus needs the form
    SettingBinder::options.removeIf([this](const std::pair<const QString &, SettingBinder::Option &> &bound) {
        const auto *widget = qobject_cast<QWidget *>(bound.second.widget);
        return widget && isAncestorOf(widget);
    });
}

void OptionsDialog::initAllOptions()
{
    initColorButtons();
    initGeneralOptions();
    initInterfaceOptions();
    initSnipOptions();
    initPasteOptions();
    initConversionOptions();
    initOutputOptions();
    initOcrOptions();
    initGlobalHotkeyOptions();
    initLocalHotkeyOptions();
    initHotkey2Options();
    initControlOptions();
    updateCommandPresetMenus();
    initUpdateOptions();
    initLogOptions();
}

// What only other systems have, and what this version lacks.
void OptionsDialog::hideUnsupportedWidgets()
{
    const std::initializer_list<QWidget *> widgets{ui->group_admin,
                                                   ui->ao_keepResponsive,
                                                   ui->ao_disableHighDpiScaling,
                                                   ui->ao_colorSpace,
                                                   ui->ao_snipperHdrColorCorrection,
                                                   ui->group_ignoreWinKey,
                                                   ui->lb_zoomBug,
                                                   ui->ao_windowsBitmap,
                                                   ui->ao_delayUpdate,
                                                   ui->pb_restoreGlobalHotkeys,
                                                   ui->rb_autoThemeColor,
                                                   ui->rb_customThemeColor,
                                                   ui->pb_rateApp};
    for (QWidget *widget : widgets)
        widget->hide();
}

void OptionsDialog::setupHelpButtons()
{
    setButtonIcon(ui->pb_help, icons::help());
    connect(ui->pb_help, &QPushButton::clicked, this, [] { HelpDialog::showHelp(); });
    connect(ui->pb_namingRules, &QPushButton::clicked, this, &NamingRulesDialog::showDialog);
    connect(ui->pb_license, &QPushButton::clicked, this, &LicenseDialog::showDialog);
    const std::initializer_list<QPushButton *> buttons{ui->pb_qsHint,
                                                       ui->pb_asHint,
                                                       ui->pb_imageQualityHint,
                                                       ui->pb_maxPensHint,
                                                       ui->pb_textCopyHint,
                                                       ui->pb_cursorCaptureHint,
                                                       ui->pb_disableCursorCaptureHint,
                                                       ui->pb_hotCornersIgnoredListHint,
                                                       ui->pb_colorBoardHint,
                                                       ui->pb_shareBtnHint,
                                                       ui->pb_detectHint};
    for (QPushButton *button : buttons)
        setupHelpButton(button);
    setLabelIcon(ui->lb_betaBug, icons::bug(), ui->lb_betaBug->sizeHint().height());
}

void OptionsDialog::show()
{
    constexpr int fadeTime = 150;
    if (!isVisible()) {
        detectLangFiles();
        updateTextToImagePreview();
        if (!std::exchange(m_wasShown, true)) {
            fitSize();
            const QScreen *screen = screenNearestTo(QCursor::pos());
            if (screen)
                move(screen->geometry().center() - rect().center());
        } else if (screensRegion().intersects(geometry())) {
            setAttribute(Qt::WA_Moved); // or the desktop would find another place for it
        }
        startOpacityAnimation(this, {.duration = fadeTime});
    }
    if (!QGuiApplication::modalWindow())
        bringToFront(this);
}

void OptionsDialog::fitSize()
{
    orderFocus(this);
    m_fitter->fit();
    adjustSize();
}

void OptionsDialog::changeEvent(QEvent *event)
{
    QDialog::changeEvent(event);
    if (event->type() == QEvent::FontChange && isVisible())
        QTimer::singleShot(0, this, &OptionsDialog::fitSize); // the pages get the font after their window
}

void OptionsDialog::retranslateUi()
{
    const QList<QSpinBox *> boxes = findChildren<QSpinBox *>();
    for (QSpinBox *box : boxes)
        box->setToolTip({}); // the form explains some of them
    ui->retranslateUi(this);
    detectLangFiles();
    retranslateUiExtra();
    updateTextToImagePreview();
    updateCommandPresetMenus();
    fitSize();
}

void OptionsDialog::retranslateUiExtra()
{
    setWindowTitle(tr("Preferences"));
    explainControls();
    ui->lb_superSnip->setText(tr("Mouse drag:"));
    ui->label_88->setText(tr("%1:").arg(localizedKeys("Esc")));
    ui->label_90->setText(tr("%1:").arg(localizedKeys("Shift + Esc")));
    ui->rb_copyAsFile_shortcut->setText(localizedKeys("Ctrl + Alt + C"));
    const QString keyLink = tr("* Get the keys from %1");
    const auto link = [](const char *address) { return QStringLiteral("<a href=\"https://%1\">%1</a>").arg(address); };
    ui->lb_getBaiduOcrApiKey->setText(keyLink.arg(link("ai.baidu.com/tech/ocr")));
    ui->lb_getTencentOcrApiKey->setText(keyLink.arg(link("cloud.tencent.com/product/ocr")));
    ui->lb_getOcrSpaceApiKey->setText(keyLink.arg(link("ocr.space/ocrapi")));
    showColorValues();
    updatePaletteMenu();
    showUpdateCheck();
    retranslateAbout();
}

// Where the texts of the form leave a question
void OptionsDialog::explainControls()
{
    const QString pattern = tr("$yyyy-MM-dd$ stands for the date and %title% for the title of the window.");
    const std::pair<QWidget *, QString> tips[]{
        {ui->pb_qsHint, tr("Quick save writes the image here without asking.")},
        {ui->label_34, pattern},
        {ui->label_21, pattern},
        {ui->label_49, pattern},
        {ui->pb_textCopyHint, tr("Copies the text or the path that the image was made from.")},
        {ui->cb_copyWithoutSharp, tr("Copy 3C76F4 in place of #3C76F4.")},
        {ui->cb_noAuxiliaryLines, tr("Never show lines from the edges of the area to those of the screen.")},
        {ui->cb_showSnipTips, tr("Show which keys can be pressed.")},
        {ui->cb_loopAreas, tr("After the oldest area comes the latest again.")},
        {ui->cb_recordUnsavedScreenshots, tr("Also record what was neither saved nor copied.")},
        {ui->cb_noScrolling, tr("The mouse wheel changes neither the selected window nor the width of pens.")},
        {ui->cb_ignoreSimulatedCopyCommand, tr("Dictionaries press Ctrl + C to read the selected text.")},
        {ui->cb_pinOverDesktops, tr("Image windows stay when you switch to another desktop.")},
        {ui->sp_maxWindowSize, tr("The longer side of an image window, in pixels.")},
        {ui->sp_hotCornerDelay, tr("How long the pointer must stay in the corner.")},
        {ui->sp_hotCornerTimerInterval, tr("How often the position of the pointer is checked.")},
        {ui->sp_updateInterval, tr("Hours between two checks.")},
    };
    for (const auto &[widget, tip] : tips)
        widget->setToolTip(tip);

    const QList<QSpinBox *> boxes = findChildren<QSpinBox *>();
    for (QSpinBox *box : boxes) {
        const QString range = QStringLiteral("%1 - %2").arg(box->minimum()).arg(box->maximum());
        const QString tip = box->toolTip() == range ? QString() : box->toolTip(); // that of a box without one
        if (!tip.contains(QString::number(box->maximum())))
            box->setToolTip(QStringLiteral("%1\n%2").arg(tip, tr("Range: %1").arg(range)).trimmed());
    }
}

void OptionsDialog::follow(const QString &key, const std::function<void()> &show)
{
    show();
    connect(SettingBinder::instance(), &SettingBinder::settingsApplied, this, show);
    connect(Settings::instance(), &Settings::settingUpdated, this, [key, show](const QString &changed) {
        if (changed == key)
            show();
    });
}

void OptionsDialog::detectLangFiles()
{
    const QString builtIn = QStringLiteral("en");
    QComboBox *box = ui->cbb_language;
    box->clear();
    box->addItem(languageDisplayName(builtIn), builtIn);
    const QDir folder(Settings::instance()->value(keys::internalLangDir).toString());
    for (const QString &file : folder.entryList({QStringLiteral("*.qm")})) {
        const QString code = QFileInfo(file).completeBaseName().toLower();
        const QString name = languageDisplayName(code);
        if (!code.startsWith(QLatin1String("qt")) && box->findText(name) < 0)
            box->addItem(name, code);
    }

    const QString current = Settings::instance()->value(keys::language).toString();
    languageIndex = box->findData(current);
    for (int i = box->count() - 1; i >= 0 && languageIndex < 0; --i) {
        if (i == 0 || current.startsWith(box->itemData(i).toString() + '_'))
            languageIndex = i;
    }
    box->setCurrentIndex(languageIndex);
}

void OptionsDialog::updateLanguage(int index)
{
    const QString wanted = ui->cbb_language->itemData(index).toString();
    if (wanted == languageInUse())
        return;
    if (loadTranslations(wanted)) {
        languageIndex = index;
        emit Themer::instance()->updateLanguage();
    } else {
        ui->cbb_language->setCurrentIndex(languageIndex);
    }
}
