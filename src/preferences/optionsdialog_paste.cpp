#include "paster/pastesources.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/colordialogs.h"
#include "ui_optionsdialog.h"

#include <memory>

static constexpr int customBackground = 4;

void OptionsDialog::initPasteOptions()
{
    QComboBox *backgrounds = ui->cbb_backgroundMode;
    const auto formerMode = std::make_shared<int>();
    connect(backgrounds, &QComboBox::activated, this, // before the choice is stored
            [formerMode] { *formerMode = Settings::instance()->value(keys::paste2DefaultBackgroundMode).toInt(); });
    const QList<Choice> modes{
        {0, QT_TR_NOOP("Transparent")},
        {1, QT_TR_NOOP("Transparent, but takes clicks")},
        {2, QT_TR_NOOP("Dark checkerboard")},
        {3, QT_TR_NOOP("Light checkerboard")},
        {customBackground, QT_TR_NOOP("Custom color")},
    };
    const SettingRow display[]{
        {keys::paste2ShowShadow, ui->cb_pasterShadow},
        {keys::pasteShadowColor, ui->pb_shadowColor, Alpha::Opaque},
        {keys::pasteMnemonicsOnContextMenu, ui->cb_pasterMenuHotkey},
        {keys::paste2DefaultBackgroundMode, backgrounds, modes},
        {keys::paste2DefaultOpacity, ui->sp_pasterOpacity, 10, 100},
        {keys::pasteMaxWindowSize, ui->sp_maxWindowSize, 100, 100000, Store::WhenDone},
        {keys::pasteThumbnailWidth, ui->sp_thumbnailWidth, 1, scaled(500)},
        {keys::pasteThumbnailHeight, ui->sp_thumbnailHeight, 1, scaled(500)},
    };
    bindRows(ui->pb_restorePaste_display, display);
    connect(backgrounds, &QComboBox::activated, this, [this, formerMode] { askForBackground(*formerMode); });

    const SettingRow behavior[]{
        {keys::paste2AppearWhereSnipped, ui->cb_pasteWhereSnipped},
        {keys::pasteZoomAtCursor, ui->cb_zoomAtcursor},
        {keys::paste2SmoothScaling, ui->cb_smoothScaling},
        {keys::paste2PinOverDesktops, ui->cb_pinOverDesktops},
        {keys::pasteResetOnThumbnail, ui->cb_resetOnThumbnail},
        {keys::pasteTranslucentWhenFlashing, ui->cb_translucentFlashing},
        {keys::paste2FlashAfterSwitch, ui->cb_flashAfterSwitch},
        {keys::paste2AutoHideAll, ui->cb_autoHideAll},
        {keys::pasteDragNDropNoReplace, ui->cb_pasteDragNDrop},
        {keys::pasteHiddenOnFileDialog, ui->cb_hidePastersOnFileDialog},
        {keys::pasteConfirmBulkClose, ui->cb_showConfirmOnBulkClose},
        {keys::pasteConfirmBulkDestroy, ui->cb_showConfirmOnBulkDestroy},
        {keys::paste2FlashOnPasted, ui->cb_flashOnPasted},
        {keys::pasteActivateOnPasted, ui->cb_activateOnPasted},
        {keys::paste2MaxHidden, ui->sp_maxHiddenPasters, 0, 100, Store::WhenDone},
        {keys::paste2DoNotPasteFilePath, ui->cb_noFilePathPaste}, // on the page "Conversion"
    };
    bindRows(ui->pb_restorePaste_behavior, behavior);

    const QList<Choice> escActions{
        {0, QT_TR_NOOP("None")}, {1, QT_TR_NOOP("Close the image")}, {2, QT_TR_NOOP("Destroy the image")}};
    const SettingRow keyRows[]{
        {keys::pasteEscAction, ui->cbb_pasterEsc, escActions},
        {keys::pasteShiftEscAction, ui->cbb_pasterShiftEsc, escActions},
    };
    bindRows(ui->pb_restorePaste_keys, keyRows);
}

void OptionsDialog::initConversionOptions()
{
    const auto showPreview = [this] {
        if (isVisible())
            updateTextToImagePreview();
    };
    const SettingRow conversion[]{
        {keys::pasteTextToImage, ui->group_t2i},
        {keys::paste2IgnoreTextFormat, ui->cb_ignoreFormat},
        SettingRow(keys::pasteTextMargin, ui->sp_textMargin, 0, scaled(100)).andThen(showPreview),
        {keys::pasteMaxTextLineWidth, ui->sp_maxTextLineWidth, 0, 10000},
        SettingRow(keys::pasteTextBackgroudColor, ui->pb_textBgColor, Alpha::Offered).andThen(showPreview),
        SettingRow(keys::pasteTextColor, ui->pb_textFgColor, Alpha::Opaque).andThen(showPreview),
    };
    bindRows(ui->pb_restorePaste_conversion, conversion);
    SettingBinder::bindFont(keys::pasteTextFont, ui->pb_textFont, ui->pb_restorePaste_conversion,
                            SettingBinder::acceptAll, showPreview);
}

// A custom background needs a colour. Without one the former mode comes back.
void OptionsDialog::askForBackground(int formerMode)
{
    if (ui->cbb_backgroundMode->currentData().toInt() != customBackground)
        return;
    const QColor former(Settings::instance()->value(keys::paste2CustomBackgroundColor).toString());
    const QColor color = getColorFromDialog(former, this, tr("Choose the background color"), true, {}, nullptr, {});
    if (color.isValid())
        setSetting(keys::paste2CustomBackgroundColor, color.name(QColor::HexArgb));
    else
        setSetting(keys::paste2DefaultBackgroundMode, formerMode);
}

void OptionsDialog::updateTextToImagePreview()
{
    const QString sample = tr("Corvella pins texts as images.") + QStringLiteral("\nAaBbCc 0123456789");
    ui->lb_t2i_preview->setPixmap(QPixmap::fromImage(renderTextAsImage(sample, false, false, true)));
    if (ui->tab_paste_conversion->isVisible())
        fitSize();
}
