#include "app/destination.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/icons/icons.h"
#include "ui_optionsdialog.h"
#include "utils/images/penmetrics.h"
#include "utils/system/soundplayer.h"

#include <QToolButton>

void OptionsDialog::initSnipOptions()
{
    const SettingRow display[]{
        {keys::snipBorderWidth, ui->sp_borderWidth, 0, 100},
        {keys::snipMaskColor, ui->pb_maskColor, Alpha::Offered},
        {keys::snipAnchorBorderColor, ui->pb_anchorBorderColor, Alpha::Offered},
        {keys::snipShowAnchors, ui->cb_showAnchors},
        {keys::snipShowMaskInMagnifier, ui->cb_showMaskInMagnifier},
        {keys::snipShowBorderInMagnifier, ui->cb_showBorderInMagnifier},
        {keys::snipShowAnchorsInMagnifier, ui->cb_showAnchorsInMagnifier},
        {keys::snipAutoCrossLines, ui->cb_autoCrossLines},
        {keys::snipShowTips, ui->cb_showSnipTips},
    };
    bindRows(ui->pb_restoreSnip_display, display);

    const auto offerElements = [this] { ui->cb_detectElements->setEnabled(ui->cb_detectWins->isChecked()); };
    const auto offerNoCursor = [this] {
        const bool isCaptured = ui->cb_captureCursor->isChecked();
        if (isCaptured)
            setSetting(keys::snipNeverCaptureCursor, false);
        ui->cb_disableCursorCapture->setDisabled(isCaptured);
    };
    const QList<Choice> tools{
        {int(Shape::NoShape), QT_TR_NOOP("None")},
        {int(Shape::RectEllipse), QT_TR_NOOP("Rectangle/Ellipse")},
        {int(Shape::Arrow), QT_TR_NOOP("Line/Arrow")},
        {int(Shape::Pencil), QT_TR_NOOP("Pencil")},
        {int(Shape::Highlighter), QT_TR_NOOP("Highlighter")},
        {int(Shape::Mosaic), QT_TR_NOOP("Mosaic/Blur")},
        {int(Shape::Text), QT_TR_NOOP("Text")},
        {int(Shape::Number), QT_TR_NOOP("Number")},
        {int(Shape::Magnifier), QT_TR_NOOP("Magnifier")},
        {int(Shape::Eraser), QT_TR_NOOP("Eraser")},
    };
    const SettingRow behavior[]{
        SettingRow(keys::snipDetectWindows, ui->cb_detectWins).andThen(offerElements),
        {keys::snipHide1x1, ui->cb_hide1x1},
        {keys::snipDetectUiElements, ui->cb_detectElements},
        SettingRow(keys::snipCaptureCursor, ui->cb_captureCursor).andThen(offerNoCursor),
        {keys::snipNeverCaptureCursor, ui->cb_disableCursorCapture},
        {keys::snipAbortOnFocusOut, ui->cb_quiteSnippingOnFocusOut},
        {keys::snipHiddenOnFileDialog, ui->cb_disableMaskingOnFileDialog},
        {keys::snipDefaultShape, ui->cbb_defaultShape, tools},
        {keys::snipMaxAreas, ui->sp_maxHistoryAreas, 1, 100},
        {keys::snipLoopHistoryAreas, ui->cb_loopAreas},
        {keys::snipMaxRecords, ui->sp_maxSnipRecords, 0, 1000, Store::WhenDone},
        {keys::snipRecordUnsavedScreenshots, ui->cb_recordUnsavedScreenshots},
        {keys::snipClipboardSound, ui->cb_clipboardSound},
        {keys::snipQuickSaveSound, ui->cb_qsSound},
    };
    bindRows(ui->pb_restoreSnip_behavior, behavior);
    SettingBinder::bindPath(keys::snipSoundFile, ui->le_snipSound, true, false,
                            PathValidation::MustExist | PathValidation::Pattern, ui->pb_changeSnipSound,
                            QT_TRANSLATE_NOOP("SettingBinder", "Sound files (*.wav)"), nullptr,
                            ui->pb_restoreSnip_behavior);
    setupPlayButton(ui->pb_playSnipSound, keys::snipSoundFile);

    const QList<Choice> outputs{
        {0, QT_TR_NOOP("None")},
        {int(DestinationFlag::Clipboard), QT_TR_NOOP("Copy to clipboard")},
        {int(DestinationFlag::Pin), QT_TR_NOOP("Pin to screen")},
        {int(DestinationFlag::FileDialog), QT_TR_NOOP("Save to file")},
        {int(DestinationFlag::QuickSave), QT_TR_NOOP("Quick save")},
    };
    const SettingRow keyRows[]{
        {keys::snipDisableMouseScroll, ui->cb_noScrolling},
        {keys::snipAskForConfirmOnEsc, ui->cb_showEscConfirm},
        {keys::snipIgnoreSimulatedCopyCommand, ui->cb_ignoreSimulatedCopyCommand},
        {keys::snipDisableAuxiliaryLines, ui->cb_noAuxiliaryLines}, // on the page "Display"
        {keys::snipDoubleClickOutput, ui->cbb_doubleClick, outputs},
        {keys::snipQuitAfterDoubleClick, ui->cb_doubleClickThenQuit},
        {keys::snipMiddleClickOutput, ui->cbb_middleClick, outputs},
        {keys::snipQuitAfterMiddleClick, ui->cb_middleClickThenQuit},
        {keys::snipEnterKeyOutput, ui->cbb_enterKey, outputs},
        {keys::snipQuitAfterEnterKey, ui->cb_enterKeyThenQuit},
    };
    bindRows(ui->pb_restoreSnip_keys, keyRows);
}

void OptionsDialog::setupPlayButton(QPushButton *button, const QString &soundKey)
{
    setButtonIcon(button, icons::play());
    const int side = QToolButton().sizeHint().width();
    button->setFixedSize(side, side);
    connect(button, &QPushButton::clicked, this,
            [soundKey] { playSoundOnce(soundPath(Settings::instance()->value(soundKey).toString())); });
}
