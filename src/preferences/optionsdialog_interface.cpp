#include "paintbar/sharepalette.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/tiplabel.h"
#include "ui_optionsdialog.h"
#include "utils/images/appicon.h"
#include "utils/images/colorvalues.h"

#include <QClipboard>
#include <QMenu>
#include <QMessageBox>

namespace {

const QString paletteMarker = QStringLiteral("cv-palette:"); // in front of a palette on the clipboard

// The tray icon's look is in the alpha channel of its colour.
enum TrayAlpha { Colorful = 0, Automatic = 1, Custom = 255 };

QColor trayColor() { return QColor(Settings::instance()->value(keys::interfaceTrayColor).toString()); }

QList<ColorValue> colorValues()
{
    return colorValueFormatsFromText(Settings::instance()->value(keys::interfaceColorValues).toString());
}

void storeColorValues(const QList<ColorValue> &values)
{
    setSetting(keys::interfaceColorValues, colorValueFormatNames(values).join(','));
}

// Adds or replaces the palette of that many colours.
void storePalette(const QList<QColor> &colors, bool makeCurrent)
{
    SharePalette palettes;
    palettes.setPalette(colors);
    if (makeCurrent)
        palettes.currentSize = int(colors.size());
    setSetting(keys::interfacePalette, palettes.toText());
}

} // namespace

void OptionsDialog::initInterfaceOptions()
{
    SettingBinder::bindFont(keys::interfaceFont, ui->pb_interfaceFont, ui->pb_restoreInterface_general);
    const SettingRow general[]{
        {keys::interfaceThemeColor, ui->pb_themeColor, Alpha::Offered},
        SettingRow(keys::interfaceTrayColor, ui->pb_trayColor, Alpha::Opaque).andThen([this] { showTrayMode(); }),
    };
    bindRows(ui->pb_restoreInterface_general, general);

    const SettingRow magnifier[]{
        {keys::snipAutoMagnifierForNormalSnip, ui->cb_autoMagnifierNormalSnip},
        {keys::snipAutoMagnifierForSuperSnip, ui->cb_autoMagnifierSuperSnip},
        {keys::interfaceCopyWithoutSharp, ui->cb_copyWithoutSharp},
        {keys::interfaceUppercaseHex, ui->cb_uppercaseHex},
        {keys::interfaceShowMagnifierGridLines, ui->cb_showColorPickerGridLines},
        {keys::interfaceShowCoordinate, ui->cb_showScreenCoordinate},
        {keys::interfaceShowMagnifierTips, ui->cb_showColorPickerTips},
        {keys::interfaceMagnifierPixelScale, ui->sp_colorPickerPixelScale, 4, 16},
    };
    bindRows(ui->pb_restoreInterface_magnifier, magnifier);
    const SettingRow toolbar[]{
        {keys::interfaceSeparateColorsForShapes, ui->cb_separateShapeColors},
        {keys::interfaceFreeSelect, ui->cb_freeSelect},
        {keys::interfaceShowShareButton, ui->cb_showShareBtn},
        {keys::interfaceMaxPens, ui->sp_maxPens, 1, 5, Store::WhenDone},
    };
    bindRows(ui->pb_restoreInterface_toolbar, toolbar);
    SettingBinder::bindBoolInverted(keys::interfaceReeditEraser, ui->cb_disableEraserReedit,
                                    ui->pb_restoreInterface_toolbar);

    ui->rb_colorfulTray->setIcon(appIconSmall(Qt::transparent));
    for (QRadioButton *button : {ui->rb_defaultTray, ui->rb_colorfulTray, ui->rb_customTray})
        connect(button, &QRadioButton::clicked, this, &OptionsDialog::updateTrayColorWidgets);
    initColorValues();
}

void OptionsDialog::updateTrayColorWidgets()
{
    QColor color = trayColor();
    color.setAlpha(ui->rb_colorfulTray->isChecked() ? Colorful : ui->rb_defaultTray->isChecked() ? Automatic : Custom);
    setSetting(keys::interfaceTrayColor, color.name(QColor::HexArgb));
}

void OptionsDialog::showTrayMode()
{
    const int alpha = trayColor().alpha();
    QRadioButton *button = alpha == Colorful    ? ui->rb_colorfulTray
                           : alpha == Automatic ? ui->rb_defaultTray
                                                : ui->rb_customTray;
    button->setChecked(true);
    ui->pb_trayColor->setEnabled(button == ui->rb_customTray);
}

// The notations of a colour in the magnifier: a list that grows and shrinks at its end
void OptionsDialog::initColorValues()
{
    const auto showIcons = [this] {
        const QColor color = Themer::isAppDarkMode() ? Themer::iconColor() : QColor(0x5c, 0x5c, 0x5c);
        setButtonIcon(ui->pb_pushColorValue, icons::plus(0, color));
        setButtonIcon(ui->pb_popColorValue, icons::minus(0, color));
    };
    showIcons();
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, showIcons);
    for (QPushButton *button : {ui->pb_pushColorValue, ui->pb_popColorValue})
        button->setMaximumWidth(button->sizeHint().height());
    ui->pb_pushColorValue->setStyleSheet(QStringLiteral("QPushButton::menu-indicator {image: none; width: 0px;}"));
    ui->pb_pushColorValue->setMenu(new QMenu(this));

    connect(ui->pb_popColorValue, &QPushButton::clicked, this,
            [] { storeColorValues(colorValues().first(colorValues().size() - 1)); });
    follow(keys::interfaceColorValues, [this] { showColorValues(); });
}

void OptionsDialog::showColorValues()
{
    constexpr int most = 4;
    const QList<ColorValue> chosen = colorValues();
    ui->lb_colorValues->setText(chosen.isEmpty() ? tr("None", "color values")
                                                 : colorValueFormatNames(chosen).join(" / "));
    ui->pb_popColorValue->setDisabled(chosen.isEmpty());
    ui->pb_pushColorValue->setDisabled(chosen.size() >= most);

    QMenu *menu = ui->pb_pushColorValue->menu();
    menu->clear();
    for (const ColorValue value :
         {ColorValue::Rgb, ColorValue::Hex, ColorValue::Hsv, ColorValue::Hsb, ColorValue::Hsl, ColorValue::Hsi}) {
        if (!chosen.contains(value)) {
            menu->addAction(colorValueFormatNames({value}).first(), this,
                            [value] { storeColorValues(colorValues() << value); });
        }
    }
}

// The palettes of the toolbars
void OptionsDialog::initColorButtons()
{
    ui->colorBoard->candidatesEditable = true;
    ui->colorBoard->setScale(1.5);
    ui->colorBoard->setAlphaEnabled(false);
    connect(ui->colorBoard, &ColorBoard::anyColorChanged, this,
            [this] { storePalette(ui->colorBoard->candidateColors(), false); });

    for (const int size : ColorBoard::validCandidateSizes())
        ui->cbb_colorBoardCanditateSize->addItem(QString::number(size), size);
    connect(ui->cbb_colorBoardCanditateSize, &QComboBox::activated, this, [this] {
        const int size = ui->cbb_colorBoardCanditateSize->currentData().toInt() + 1; // with the current colour
        SharePalette palettes;
        if (palettes.ensurePalette(size))
            storePalette(palettes.find(size), true);
    });

    ui->pb_applyPalette->setMenu(new QMenu(this));
    connect(ui->pb_exportPalette, &QPushButton::clicked, this, &OptionsDialog::exportPalette);
    connect(ui->pb_importPalette, &QPushButton::clicked, this, &OptionsDialog::importPalette);
    connect(ui->pb_restoreInterface_toolbar, &QPushButton::clicked, this,
            [] { Settings::instance()->reset(keys::interfacePalette); });
    follow(keys::interfacePalette, [this] { showPalette(); });
}

void OptionsDialog::showPalette()
{
    const SharePalette palettes;
    const QList<QColor> colors = palettes.find(palettes.currentSize);
    const int index = ui->cbb_colorBoardCanditateSize->findData(int(colors.size()) - 1);
    if (index < 0)
        return;
    ui->cbb_colorBoardCanditateSize->setCurrentIndex(index);
    const QSignalBlocker blocker(ui->colorBoard);
    ui->colorBoard->setCandidateColors(colors);
}

void OptionsDialog::updatePaletteMenu()
{
    const auto apply = [this](bool pinned) {
        if (applyPalette)
            applyPalette(ui->colorBoard->candidateColors(), pinned);
    };
    QMenu *menu = ui->pb_applyPalette->menu();
    menu->clear();
    menu->addAction(tr("The toolbar for snipping"), this, [apply] { apply(false); });
    menu->addAction(tr("The toolbars of all images"), this, [apply] { apply(true); });
}

void OptionsDialog::exportPalette()
{
    SharePalette palettes{QString()};
    palettes.setPalette(ui->colorBoard->candidateColors());
    QGuiApplication::clipboard()->setText(paletteMarker + palettes.toText());
    showTip(tr("The palette is on the clipboard."));
}

void OptionsDialog::importPalette()
{
    const QString text = QGuiApplication::clipboard()->text();
    QList<QColor> colors;
    if (text.startsWith(paletteMarker)) {
        const SharePalette palettes(text.mid(paletteMarker.size()));
        colors = palettes.find(palettes.currentSize);
    }
    if (colors.isEmpty()) {
        QMessageBox::warning(this, windowTitle(), tr("There is no palette on the clipboard."));
        return;
    }
    storePalette(colors, true);
    showTip(tr("The palette is imported."));
}

void OptionsDialog::showTip(const QString &text)
{
    constexpr int displayTime = 2000;
    TipLabel::showText(QCursor::pos() + QPoint(scaled(14), 0), text, nullptr, displayTime);
}
