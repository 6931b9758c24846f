#include "settings/defaults.h"

#include "app/commandtext.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"

#include <QApplication>
#include <QFont>
#include <QJsonArray>
#include <QJsonObject>
#include <QLocale>
#include <QPoint>
#include <QSize>
#include <QStandardPaths>

namespace {

constexpr int customHotkeyCount = 20;

QString folder(QStandardPaths::StandardLocation location) { return QStandardPaths::writableLocation(location); }

QVariant modifiersOnly(Qt::KeyboardModifiers modifiers)
{
    return qlonglong(encodeMouseAction(MouseActionPart::Modifier1 | MouseActionPart::Modifier2, modifiers, 0));
}

QVariant gesture(Qt::KeyboardModifiers modifiers, int gesture)
{
    return qlonglong(encodeMouseAction(MouseActionPart::Modifier1 | MouseActionPart::Action, modifiers, gesture));
}

QStringList hotkeyRow(const char *name, const char *command) { return {name, command, ""}; }

DefaultEntries outputDefaults()
{
    return {
        {keys::outputAutoAlphaChannelRemoval, true},
        {keys::interfaceShowShareButton, true},
        {keys::outputCopyAsFileTrigger, 2},
        {keys::snipHdrColorCorrection, true},
        {keys::outputShadowWidth, 32},
        {keys::outputShadowColor, "#909090"},
        {keys::outputBorderWidth, 1},
        {keys::outputBorderColor, "#000000"},
        {keys::outputCommands,
         QJsonArray{QJsonObject{{"name", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Quick save and copy")},
                                {"command", "snip -o quick-save;clipboard"},
                                {"key", "Ctrl+D"}}}},
        {keys::interfaceColorSpace, 0},
        {keys::controlEnableHotCorner, false},
    };
}

DefaultEntries interfaceDefaults()
{
    return {
        {keys::interfaceColorValues, "RGB,HEX"},
        {keys::interfaceHideTrayIcon, false},
        {keys::interfaceEnhancedTrayMenu, false},
        {keys::interfaceMaxPens, 2},
        {keys::interfaceShowMagnifierTips, true},
        {keys::interfaceCopyWithoutSharp, false},
        {keys::interfaceShowMagnifierGridLines, true},
        {keys::interfaceShowCoordinate, true},
        {keys::interfaceUppercaseHex, false},
        {keys::interfaceThemeColor, systemAccentColor().name(QColor::HexArgb)},
        {keys::interfaceAutoThemeColor, false},
        {keys::interfaceHideOutputOptions, false},
        {keys::interfaceTrayColor, "#01ffffff"},
        {keys::interfaceFont, QApplication::font("QWidget")},
        {keys::interfacePalette, defaultPaletteText},
        {keys::interfaceFreeSelect, true},
        {keys::interfaceReeditEraser, true},
        {keys::interfaceSeparateColorsForShapes, false},
        {keys::interfaceMagnifierPixelScale, 8},
        {keys::snipAbortOnFocusOut, false},
        {keys::snipDrawOutsideArea, false},
    };
}

DefaultEntries snipDefaults()
{
    return {
        {keys::snipAskForConfirmOnEsc, false},
        {keys::snipIgnoreSimulatedCopyCommand, true},
        {keys::snipDetectWindows, true},
        {keys::snipHide1x1, true},
        {keys::snipDetectUiElements, false},
        {keys::snipDisableMouseScroll, false},
        {keys::snipDisableAuxiliaryLines, false},
        {keys::snipLoopHistoryAreas, false},
        {keys::snipShowMaskInMagnifier, true},
        {keys::snipShowBorderInMagnifier, true},
        {keys::snipShowAnchorsInMagnifier, false},
        {keys::snipShowAnchors, true},
        {keys::snipAutoCrossLines, false},
        {keys::snipShowTips, true},
        {keys::snipCaptureCursor, false},
        {keys::snipNeverCaptureCursor, false},
        {keys::snipClipboardSound, false},
        {keys::snipQuickSaveSound, false},
        {keys::snipQuitAfterEnterKey, true},
        {keys::snipQuitAfterDoubleClick, true},
        {keys::snipQuitAfterMiddleClick, true},
        {keys::snipDefaultShape, 0},
        {keys::snipMaskColor, "#8c000000"},
        {keys::snipAnchorBorderColor, "#ffffffff"},
        {keys::snipMaxRecords, 20},
        {keys::snipMaxAreas, 8},
        {keys::snipAutoSave, false},
        {keys::snipRecordUnsavedScreenshots, false},
        {keys::snipBorderWidth, scaled(2), true},
        {keys::snipSoundFile, "sounds/shutter.wav"},
        {keys::snipEnterKeyOutput, 4},
        {keys::snipDoubleClickOutput, 4},
        {keys::snipMiddleClickOutput, 16},
        {keys::snipCustomSnipArgs, QVariantList{false, QPoint(0, 0), true, QSize(100, 100), false, 2.0, 2}},
        {keys::snipPresetSizes, QStringList{"100 100", "500 500", "640 480", "1024 768"}},
        {keys::snipHiddenOnFileDialog, false},
        {keys::snipAutoMagnifierForNormalSnip, true},
        {keys::snipAutoMagnifierForSuperSnip, false},
    };
}

DefaultEntries pasteDefaults()
{
    return {
        {keys::pasteZoomAtCursor, false},
        {keys::pasteActivateOnPasted, true},
        {keys::pasteTranslucentWhenFlashing, true},
        {keys::pasteMnemonicsOnContextMenu, false},
        {keys::pasteTextToImage, true},
        {keys::pasteResetOnThumbnail, false},
        {keys::pasteHiddenOnFileDialog, true},
        {keys::pasteShadowColor, "#ff909090"},
        {keys::pasteMaxTextLineWidth, scaled(600), true},
        {keys::pasteThumbnailWidth, scaled(50), true},
        {keys::pasteThumbnailHeight, scaled(50), true},
        {keys::pasteMaxWindowSize, 12000},
        {keys::pasteTextColor, "#ff000000"},
        {keys::pasteTextBackgroudColor, "#ffffffff"},
        {keys::pasteTextMargin, scaled(10), true},
        {keys::pasteTextFont, QApplication::font("QTextEdit")},
        {keys::pasteDragNDropNoReplace, false},
        {keys::pasteEscAction, 1},
        {keys::pasteShiftEscAction, 2},
        {keys::pasteConfirmBulkClose, true},
        {keys::pasteConfirmBulkDestroy, true},
    };
}

DefaultEntries newPinDefaults()
{
    return {
        {keys::paste2ShowShadow, true},
        {keys::paste2AppearWhereSnipped, true},
        {keys::paste2AutoHideAll, true},
        {keys::paste2IgnoreTextFormat, false},
        {keys::paste2FlashOnPasted, true},
        {keys::paste2SmoothScaling, false},
        {keys::paste2FlashAfterSwitch, true},
        {keys::paste2PinOverDesktops, true},
        {keys::paste2DoNotPasteFilePath, true},
        {keys::paste2MaxHidden, 1},
        {keys::paste2DefaultOpacity, 100},
        {keys::paste2DefaultBackgroundMode, 0},
        {keys::paste2CustomBackgroundColor, "#ffffffff"},
    };
}

DefaultEntries hotkeyDefaults()
{
    // The names are translated where they are shown.
    DefaultEntries entries{
        {keys::hotkeyEnable, true},
        {keys::hotkeyAll, QStringList{"snip", "custom_snip", "paste", "toggle_images", "switch_groups",
                                      "toggle_hotkeys", "toggle_click_through"}},
        {keys::hotkeySnip, "F1"},
        {keys::hotkeyCustomSnip, "Shift+F1"},
        {keys::hotkeyPaste, "F3"},
        {keys::hotkeyToggleImages, "Shift+F3"},
        {keys::hotkeySwitchGroups, "Ctrl+Shift+F3"},
        {keys::hotkeyToggleHotkeys, "Ctrl+Shift+F1"},
        {keys::hotkeyToggleClickThrough, ""},
        {keys::hotkeySuperSnip, 1},
        {keys::hotkeyModKeyForSuperSnip, modifiersOnly(Qt::ShiftModifier | Qt::MetaModifier)},
        {keys::hotkeySnipData, hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip"), "snip")},
        {keys::hotkeyCustomSnipData,
         hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Custom snip"), "snip --custom")},
        {keys::hotkeyPasteData, hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Paste"), "paste")},
        {keys::hotkeyToggleImagesData,
         hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Hide/show all images"), "toggle-images")},
        {keys::hotkeySwitchGroupsData,
         hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Switch to another image group"), "switch-groups")},
        {keys::hotkeyToggleHotkeysData,
         hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Disable/enable hotkeys"), "toggle-hotkeys")},
        {keys::hotkeyToggleClickThroughData,
         hotkeyRow(QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Toggle mouse click-through"), "toggle-click-through")
             << QT_TRANSLATE_NOOP("GlobalShortcutContainer",
                                  "Lets mouse clicks pass through the image under the pointer, or takes them again "
                                  "when none is there.")},
    };
    for (int i = 0; i < customHotkeyCount; ++i)
        entries += customHotkeyDefaults(QStringLiteral("custom_%1").arg(i));
    return entries;
}

DefaultEntries pinControlDefaults()
{
    return {
        {keys::hotkey2WheelForZoom, 1},
        {keys::hotkey2KeyForZoom, 1},
        {keys::hotkey2WheelForOpacity, 1},
        {keys::hotkey2KeyForOpacity, 1},
        {keys::hotkey2MouseActionForZoom, modifiersOnly(Qt::NoModifier)},
        {keys::hotkey2MouseActionForOpacity, modifiersOnly(Qt::ControlModifier)},
        {keys::hotkey2MouseActionForClose, gesture(Qt::NoModifier, MouseGesture::LeftDoubleClick)},
        {keys::hotkey2MouseActionForReset, gesture(Qt::NoModifier, MouseGesture::MiddlePress)},
        {keys::hotkey2MouseActionForThumbnail, gesture(Qt::ShiftModifier, MouseGesture::LeftDoubleClick)},
        {keys::hotkey2ModForSelectionThumbnail, gesture(Qt::NoModifier, MouseGesture::NoGesture)},
        {keys::hotkey2MouseForSelectionThumbnail, 1},
        {keys::hotkey2MouseActionForTextCopy, gesture(Qt::ShiftModifier, MouseGesture::RightRelease)},
    };
}

DefaultEntries trayAndCornerDefaults()
{
    return {
        {keys::controlTrayLeftClick, "snip"},
        {keys::controlTrayMiddleClick, "toggle-images"},
        {keys::controlTrayRightClick, "show-tray-menu"},
        {keys::controlTrayMidayMiddleClick, qlonglong(0)},
        {keys::controlHotCornerSize, scaled(8), true},
        {keys::controlHotCornerTriggerDelay, 300},
        {keys::controlHotCornerTimerInterval, 125},
        {keys::controlHotCornerTopLeftCommand, "snip"},
        {keys::controlHotCornerTopRightCommand, "snip"},
        {keys::controlHotCornerBottomLeftCommand, ""},
        {keys::controlHotCornerBottomRightCommand, ""},
        {keys::controlHotCornerBlackList, ""},
    };
}

DefaultEntries updateDefaults()
{
    return {
        {keys::updateCheckOnStart, true}, {keys::updateIncludeBeta, false}, {keys::updateCheckEvery, true},
        {keys::updateProxyAuth, false},   {keys::updateCheckInterval, 24},  {keys::updateProxyPort, 0},
        {keys::updateProxyServer, ""},    {keys::updateServerUsername, ""}, {keys::updateServerPassword, ""},
        {keys::updateProxyType, 0},
    };
}

DefaultEntries outputFileDefaults()
{
    const QString fileName = "Corvella_$yyyy-MM-dd_HH-mm-ss$.png";
    return {
        {keys::outputFileNamePattern, fileName},
        {keys::outputQuickSavePath, escapePattern(folder(QStandardPaths::DesktopLocation)) + "/" + fileName},
        {keys::outputAutoSavePath, escapePattern(folder(QStandardPaths::PicturesLocation)) + "/" + fileName},
        {keys::outputImageQuality, -1},
        {keys::outputQuickSaveNotification, true},
        {keys::outputRememberImageExtension, true},
        {keys::outputCopyAsWindowsBitmapForPaste, false},
    };
}

DefaultEntries ocrDefaults()
{
    return {
        {keys::ocrProvider, 2},
        {keys::ocrWinLang, ""},
        {keys::ocrMacLang, "System"},
        {keys::ocrBaiduApi, "accurate"},
        {keys::ocrBaiduLang, "auto_detect"},
        {keys::ocrBaiduApiKey, ""},
        {keys::ocrBaiduSecretKey, ""},
        {keys::ocrTencentApi, "general_basic"},
        {keys::ocrTencentLang, "mix"},
        {keys::ocrTencentSecretId, ""},
        {keys::ocrTencentSecretKey, ""},
        {keys::ocrOcrspaceEngine, 2},
        {keys::ocrOcrspaceLang, "auto"},
        {keys::ocrOcrspaceApiKey, ""},
        {keys::ocrTesseractExecutable, ""},
        {keys::ocrTesseractOptions, ""},
        {keys::ocrPlaySound, true},
        {keys::ocrSoundFile, "sounds/done.wav"},
    };
}

DefaultEntries otherDefaults()
{
    return {
        {keys::internalLangDir, QCoreApplication::applicationDirPath() + "/translations"},
        {keys::internalHistoryDir, ""},
        {keys::internalTempDir, ""},
        {keys::language, QLocale::system().name().toLower()},
        {keys::firstRun, true},
        {keys::gpuAcceleration, 2},
        {keys::lastSaveSuffix, "png"},
        {keys::lastSaveFolder, folder(QStandardPaths::DesktopLocation)},
        {keys::runOnStartup, false},
        {keys::fontDialogSize, QSize()},
        {keys::historyDir, ""},
        {keys::snipCrashes, QStringList()},
        {keys::snipPresetRegions, QStringList()},
        {keys::autoBackup, true},
        {keys::snipAnchorsThreshold, 80.0 * uiScale, true},
        {keys::snipCornerRadius, -8},
        {keys::snipCtrlCMinInterval, 8},
        {keys::annotateAutoSelectOnCreation, true},
        {keys::miscDevMode, false},
        {keys::updateForceFeed, -1},
        {keys::snipAnimatedRegionTransition, false},
        {keys::readTips, 0},
        {keys::updateChangelog, ""},
        {keys::updateFakeVersion, ""},
        {keys::snipColorColor, ""},
        {keys::updateStatus, 0},
        {keys::updateLastFeed, 0},
        {keys::updateLastUpack, -1},
        {keys::pasteDebugHtml, false},
        {keys::pasteDisableFrameResize, false},
        {keys::pasteIncludeActiveWindowForMultiselection, false},
        {keys::annotateInstantUpdateOnKeyboardModifier, true},
        {keys::miscAutoDownloadMaxImageSizeMb, 20},
        {keys::miscReloadConfigIntervalSec, 2.5 * uiScale, true},
        {keys::pasteMagneticAttachThreshold, 0},
        {keys::miscSaveConfigIntervalSec, 0.647},
        {keys::hotkey2AllowSimpleHotkeys, false},
        {keys::hotkey2ExchangeWasdAndArrowKeys, false},
        {keys::miscDoubleTapInterval, 400},
        {keys::miscAllowedUrlSchemes, QStringList{"http", "https", "ftp", "mailto"}},
        {keys::miscSoftwareMetadata, true},
        {keys::pasteForceHtmlWrap, false},
        {keys::outputImageQualityPng, -1},
        {keys::outputImageQualityJpg, -1},
        {keys::outputImageQualityJpeg, -1},
        {keys::outputImageQualityWebp, -1},
        {keys::outputImageQualityBmp, -1},
    };
}

} // namespace

DefaultEntries customHotkeyDefaults(const QString &id)
{
    return {{hotkeyKey(id), ""}, {hotkeyDataKey(id), QStringList{"", "", ""}}};
}

DefaultEntries allDefaults()
{
    return outputDefaults() + interfaceDefaults() + snipDefaults() + pasteDefaults() + newPinDefaults() +
           hotkeyDefaults() + pinControlDefaults() + trayAndCornerDefaults() + updateDefaults() + outputFileDefaults() +
           ocrDefaults() + otherDefaults();
}
