/*
 * Gives the settings their keys as compile-time constants, so that a mistyped name fails to build
 * instead of looking up a wrong key. In the INI form of QSettings the part before the slash is the
 * section and a key without a slash stands in [General]. withinLimits in limits.cpp uses the same
 * constants to find the range, the choices or the colour check of a key; one without an entry
 * there is only checked for being a number when its built-in value is one. hotkeyKey and
 * hotkeyDataKey build such texts from an id at run time.
 */
#pragma once

#include "settings/settingkey.h"

// The keys of all registered settings, in the order of registration. A hotkey has two more: hotkeyKey(id) holds
// its key sequence, hotkeyDataKey(id) the name, command and ignored programs of its row.
namespace keys {

// Registered before all others
inline constexpr SettingKey config = u"config";
// The log keys have no entry in limits.cpp, so withinLimits leaves a readable number of whatever
// size as it is.
inline constexpr SettingKey logLevel = u"Log/level";
inline constexpr SettingKey logFlushInterval = u"Log/flush_interval";
inline constexpr SettingKey logFile = u"Log/file";
inline constexpr SettingKey logRotate = u"Log/rotate";
inline constexpr SettingKey logRotateSizeMb = u"Log/rotate_size_mb";

// Output
inline constexpr SettingKey outputAutoAlphaChannelRemoval = u"Output/auto_alpha_channel_removal";
// Groups here follow the registration, not the section: this one stands in [Interface] although it
// comes with the output keys.
inline constexpr SettingKey interfaceShowShareButton = u"Interface/show_share_button";
// Takes 0, 1 or 2. A 3 becomes the built-in value, not 2, since choices aren't clamped.
inline constexpr SettingKey outputCopyAsFileTrigger = u"Output/copy_as_file_trigger";
inline constexpr SettingKey snipHdrColorCorrection = u"Snip/hdr_color_correction";
// From 0 to 200: a stored 250 becomes 200.
inline constexpr SettingKey outputShadowWidth = u"Output/shadow_width";
// Has to be something QColor can read, such as red or #ff0000; else the built-in colour is used.
inline constexpr SettingKey outputShadowColor = u"Output/shadow_color";
inline constexpr SettingKey outputBorderWidth = u"Output/border_width";
inline constexpr SettingKey outputBorderColor = u"Output/border_color";
inline constexpr SettingKey outputCommands = u"Output/commands";
inline constexpr SettingKey interfaceColorSpace = u"Interface/color_space";
// Registered well before the other hot corner keys, which follow in the Control group.
inline constexpr SettingKey controlEnableHotCorner = u"Control/enable_hot_corner";

// Interface
inline constexpr SettingKey interfaceColorValues = u"Interface/color_values";
inline constexpr SettingKey interfaceHideTrayIcon = u"Interface/hide_tray_icon";
inline constexpr SettingKey interfaceEnhancedTrayMenu = u"Interface/enhanced_tray_menu";
// From 1 to 5: a 0 becomes 1 and an 8 becomes 5.
inline constexpr SettingKey interfaceMaxPens = u"Interface/max_pens";
inline constexpr SettingKey interfaceShowMagnifierTips = u"Interface/show_magnifier_tips";
inline constexpr SettingKey interfaceCopyWithoutSharp = u"Interface/copy_without_sharp";
inline constexpr SettingKey interfaceShowMagnifierGridLines = u"Interface/show_magnifier_grid_lines";
inline constexpr SettingKey interfaceShowCoordinate = u"Interface/show_coordinate";
inline constexpr SettingKey interfaceUppercaseHex = u"Interface/uppercase_hex";
// Checked as a colour, like interfaceTrayColor. interfacePalette and interfaceColorValues aren't
// in that check.
inline constexpr SettingKey interfaceThemeColor = u"Interface/theme_color";
inline constexpr SettingKey interfaceAutoThemeColor = u"Interface/auto_theme_color";
inline constexpr SettingKey interfaceHideOutputOptions = u"Interface/hide_output_options";
inline constexpr SettingKey interfaceTrayColor = u"Interface/tray_color";
inline constexpr SettingKey interfaceFont = u"Interface/font";
inline constexpr SettingKey interfacePalette = u"Interface/palette";
inline constexpr SettingKey interfaceFreeSelect = u"Interface/free_select";
inline constexpr SettingKey interfaceReeditEraser = u"Interface/reedit_eraser";
inline constexpr SettingKey interfaceSeparateColorsForShapes = u"Interface/separate_colors_for_shapes";
// From 4 to 16: a 2 becomes 4 and a 40 becomes 16.
inline constexpr SettingKey interfaceMagnifierPixelScale = u"Interface/magnifier_pixel_scale";
// This key and the next stand in [Snip], though they are registered with the interface ones.
inline constexpr SettingKey snipAbortOnFocusOut = u"Snip/abort_on_focus_out";
inline constexpr SettingKey snipDrawOutsideArea = u"Snip/draw_outside_area";

// Snip
inline constexpr SettingKey snipAskForConfirmOnEsc = u"Snip/ask_for_confirm_on_esc";
inline constexpr SettingKey snipIgnoreSimulatedCopyCommand = u"Snip/ignore_simulated_copy_command";
inline constexpr SettingKey snipDetectWindows = u"Snip/detect_windows";
inline constexpr SettingKey snipHide1x1 = u"Snip/hide_1x1";
inline constexpr SettingKey snipDetectUiElements = u"Snip/detect_ui_elements";
inline constexpr SettingKey snipDisableMouseScroll = u"Snip/disable_mouse_scroll";
inline constexpr SettingKey snipDisableAuxiliaryLines = u"Snip/disable_auxiliary_lines";
inline constexpr SettingKey snipLoopHistoryAreas = u"Snip/loop_history_areas";
inline constexpr SettingKey snipShowMaskInMagnifier = u"Snip/show_mask_in_magnifier";
inline constexpr SettingKey snipShowBorderInMagnifier = u"Snip/show_border_in_magnifier";
inline constexpr SettingKey snipShowAnchorsInMagnifier = u"Snip/show_anchors_in_magnifier";
inline constexpr SettingKey snipShowAnchors = u"Snip/show_anchors";
inline constexpr SettingKey snipAutoCrossLines = u"Snip/auto_cross_lines";
inline constexpr SettingKey snipShowTips = u"Snip/show_tips";
inline constexpr SettingKey snipCaptureCursor = u"Snip/capture_cursor";
inline constexpr SettingKey snipNeverCaptureCursor = u"Snip/never_capture_cursor";
inline constexpr SettingKey snipClipboardSound = u"Snip/clipboard_sound";
inline constexpr SettingKey snipQuickSaveSound = u"Snip/quick_save_sound";
inline constexpr SettingKey snipQuitAfterEnterKey = u"Snip/quit_after_enter_key";
inline constexpr SettingKey snipQuitAfterDoubleClick = u"Snip/quit_after_double_click";
inline constexpr SettingKey snipQuitAfterMiddleClick = u"Snip/quit_after_middle_click";
// Takes 0, 1 and 4 to 11. With 2 and 3 left out a range wouldn't do, so the numbers are listed in
// limits.cpp and an unlisted one becomes the built-in value.
inline constexpr SettingKey snipDefaultShape = u"Snip/default_shape";
inline constexpr SettingKey snipMaskColor = u"Snip/mask_color";
inline constexpr SettingKey snipAnchorBorderColor = u"Snip/anchor_border_color";
// From 0 to 1000. It may be 0, unlike snipMaxAreas, which goes from 1 to 100.
inline constexpr SettingKey snipMaxRecords = u"Snip/max_records";
inline constexpr SettingKey snipMaxAreas = u"Snip/max_areas";
inline constexpr SettingKey snipAutoSave = u"Snip/auto_save";
inline constexpr SettingKey snipRecordUnsavedScreenshots = u"Snip/record_unsaved_screenshots";
inline constexpr SettingKey snipBorderWidth = u"Snip/border_width";
inline constexpr SettingKey snipSoundFile = u"Snip/sound_file";
// Holds 0 or the number of one DestinationFlag: Clipboard, Pin, FileDialog or QuickSave. The
// double click and middle click keys share this list, so a change of it concerns all three.
inline constexpr SettingKey snipEnterKeyOutput = u"Snip/enter_key_output";
inline constexpr SettingKey snipDoubleClickOutput = u"Snip/double_click_output";
inline constexpr SettingKey snipMiddleClickOutput = u"Snip/middle_click_output";
inline constexpr SettingKey snipCustomSnipArgs = u"Snip/custom_snip_args";
inline constexpr SettingKey snipPresetSizes = u"Snip/preset_sizes";
inline constexpr SettingKey snipHiddenOnFileDialog = u"Snip/hidden_on_file_dialog";
inline constexpr SettingKey snipAutoMagnifierForNormalSnip = u"Snip/auto_magnifier_for_normal_snip";
inline constexpr SettingKey snipAutoMagnifierForSuperSnip = u"Snip/auto_magnifier_for_super_snip";

// Paste
inline constexpr SettingKey pasteZoomAtCursor = u"Paste/zoom_at_cursor";
inline constexpr SettingKey pasteActivateOnPasted = u"Paste/activate_on_pasted";
inline constexpr SettingKey pasteTranslucentWhenFlashing = u"Paste/translucent_when_flashing";
inline constexpr SettingKey pasteMnemonicsOnContextMenu = u"Paste/mnemonics_on_context_menu";
inline constexpr SettingKey pasteTextToImage = u"Paste/text_to_image";
inline constexpr SettingKey pasteResetOnThumbnail = u"Paste/reset_on_thumbnail";
inline constexpr SettingKey pasteHiddenOnFileDialog = u"Paste/hidden_on_file_dialog";
inline constexpr SettingKey pasteShadowColor = u"Paste/shadow_color";
inline constexpr SettingKey pasteMaxTextLineWidth = u"Paste/max_text_line_width";
// From 1 to 500 at scale one, as is the height. rangeOf scales the maximum only, so the largest
// width allowed depends on the scale while the smallest stays 1.
inline constexpr SettingKey pasteThumbnailWidth = u"Paste/thumbnail_width";
inline constexpr SettingKey pasteThumbnailHeight = u"Paste/thumbnail_height";
// From 100 to 100000: a 0 doesn't switch the limit off but becomes 100.
inline constexpr SettingKey pasteMaxWindowSize = u"Paste/max_window_size";
inline constexpr SettingKey pasteTextColor = u"Paste/text_color";
// The text is what a stored value is found by, so it has to keep its spelling letter for letter;
// with another one the values in existing files would no longer be found.
inline constexpr SettingKey pasteTextBackgroudColor = u"Paste/text_backgroud_color";
// From 0 up to 100 at scale one; the maximum is scaled like that of the thumbnail.
inline constexpr SettingKey pasteTextMargin = u"Paste/text_margin";
inline constexpr SettingKey pasteTextFont = u"Paste/text_font";
inline constexpr SettingKey pasteDragNDropNoReplace = u"Paste/drag_n_drop_no_replace";
// Takes 0, 1 or 2; pasteShiftEscAction uses the same list.
inline constexpr SettingKey pasteEscAction = u"Paste/esc_action";
inline constexpr SettingKey pasteShiftEscAction = u"Paste/shift_esc_action";
inline constexpr SettingKey pasteConfirmBulkClose = u"Paste/confirm_bulk_close";
inline constexpr SettingKey pasteConfirmBulkDestroy = u"Paste/confirm_bulk_destroy";

// Paste2
inline constexpr SettingKey paste2ShowShadow = u"Paste2/show_shadow";
inline constexpr SettingKey paste2AppearWhereSnipped = u"Paste2/appear_where_snipped";
inline constexpr SettingKey paste2AutoHideAll = u"Paste2/auto_hide_all";
inline constexpr SettingKey paste2IgnoreTextFormat = u"Paste2/ignore_text_format";
inline constexpr SettingKey paste2FlashOnPasted = u"Paste2/flash_on_pasted";
inline constexpr SettingKey paste2SmoothScaling = u"Paste2/smooth_scaling";
inline constexpr SettingKey paste2FlashAfterSwitch = u"Paste2/flash_after_switch";
inline constexpr SettingKey paste2PinOverDesktops = u"Paste2/pin_over_desktops";
inline constexpr SettingKey paste2DoNotPasteFilePath = u"Paste2/do_not_paste_file_path";
inline constexpr SettingKey paste2MaxHidden = u"Paste2/max_hidden";
// From 10 to 100, so a 0 becomes 10 rather than the built-in value.
inline constexpr SettingKey paste2DefaultOpacity = u"Paste2/default_opacity";
// Takes 0 to 4 as choices, not as a range: a 7 becomes the built-in value, whereas clamping would
// make it 4.
inline constexpr SettingKey paste2DefaultBackgroundMode = u"Paste2/default_background_mode";
inline constexpr SettingKey paste2CustomBackgroundColor = u"Paste2/custom_background_color";

// Hotkey
inline constexpr SettingKey hotkeyEnable = u"Hotkey/enable";
inline constexpr SettingKey hotkeyAll = u"Hotkey/all";
// The same text as hotkeyKey("snip"). If the two differed, code that goes by the constant and code
// that goes by the id would use different settings.
inline constexpr SettingKey hotkeySnip = u"Hotkey/snip";
inline constexpr SettingKey hotkeyCustomSnip = u"Hotkey/custom_snip";
inline constexpr SettingKey hotkeyPaste = u"Hotkey/paste";
inline constexpr SettingKey hotkeyToggleImages = u"Hotkey/toggle_images";
inline constexpr SettingKey hotkeySwitchGroups = u"Hotkey/switch_groups";
inline constexpr SettingKey hotkeyToggleHotkeys = u"Hotkey/toggle_hotkeys";
inline constexpr SettingKey hotkeyToggleClickThrough = u"Hotkey/toggle_click_through";
// Takes a number from 0 to 4 instead of a key sequence, and no data key belongs to it here.
inline constexpr SettingKey hotkeySuperSnip = u"Hotkey/super_snip";
inline constexpr SettingKey hotkeyModKeyForSuperSnip = u"Hotkey/mod_key_for_super_snip";
// Has to match hotkeyDataKey("snip"), that is, the text of hotkeySnip with _data behind it. The
// same holds for the six data keys that follow.
inline constexpr SettingKey hotkeySnipData = u"Hotkey/snip_data";
inline constexpr SettingKey hotkeyCustomSnipData = u"Hotkey/custom_snip_data";
inline constexpr SettingKey hotkeyPasteData = u"Hotkey/paste_data";
inline constexpr SettingKey hotkeyToggleImagesData = u"Hotkey/toggle_images_data";
inline constexpr SettingKey hotkeySwitchGroupsData = u"Hotkey/switch_groups_data";
inline constexpr SettingKey hotkeyToggleHotkeysData = u"Hotkey/toggle_hotkeys_data";
inline constexpr SettingKey hotkeyToggleClickThroughData = u"Hotkey/toggle_click_through_data";

// Hotkey2
inline constexpr SettingKey hotkey2WheelForZoom = u"Hotkey2/wheel_for_zoom";
// Takes 0 or 1 as a number from the list offAndOn, like the wheel keys and hotkey2KeyForOpacity.
inline constexpr SettingKey hotkey2KeyForZoom = u"Hotkey2/key_for_zoom";
inline constexpr SettingKey hotkey2WheelForOpacity = u"Hotkey2/wheel_for_opacity";
inline constexpr SettingKey hotkey2KeyForOpacity = u"Hotkey2/key_for_opacity";
// The mouse action keys have no list in limits.cpp, so text passes withinLimits unchanged if the
// built-in value is text.
inline constexpr SettingKey hotkey2MouseActionForZoom = u"Hotkey2/mouse_action_for_zoom";
inline constexpr SettingKey hotkey2MouseActionForOpacity = u"Hotkey2/mouse_action_for_opacity";
inline constexpr SettingKey hotkey2MouseActionForClose = u"Hotkey2/mouse_action_for_close";
inline constexpr SettingKey hotkey2MouseActionForReset = u"Hotkey2/mouse_action_for_reset";
inline constexpr SettingKey hotkey2MouseActionForThumbnail = u"Hotkey2/mouse_action_for_thumbnail";
inline constexpr SettingKey hotkey2ModForSelectionThumbnail = u"Hotkey2/mod_for_selection_thumbnail";
inline constexpr SettingKey hotkey2MouseForSelectionThumbnail = u"Hotkey2/mouse_for_selection_thumbnail";
inline constexpr SettingKey hotkey2MouseActionForTextCopy = u"Hotkey2/mouse_action_for_text_copy";

// Control
inline constexpr SettingKey controlTrayLeftClick = u"Control/tray_left_click";
inline constexpr SettingKey controlTrayMiddleClick = u"Control/tray_middle_click";
inline constexpr SettingKey controlTrayRightClick = u"Control/tray_right_click";
inline constexpr SettingKey controlTrayMidayMiddleClick = u"Control/tray_miday_middle_click";
// From 1 to 100 at scale one, with only the maximum scaled.
inline constexpr SettingKey controlHotCornerSize = u"Control/hot_corner_size";
// From 10 to 2000 milliseconds: 2 * second in limits.cpp. A 5 becomes 10.
// controlHotCornerTimerInterval has the same range.
inline constexpr SettingKey controlHotCornerTriggerDelay = u"Control/hot_corner_trigger_delay";
inline constexpr SettingKey controlHotCornerTimerInterval = u"Control/hot_corner_timer_interval";
inline constexpr SettingKey controlHotCornerTopLeftCommand = u"Control/hot_corner_top_left_command";
inline constexpr SettingKey controlHotCornerTopRightCommand = u"Control/hot_corner_top_right_command";
inline constexpr SettingKey controlHotCornerBottomLeftCommand = u"Control/hot_corner_bottom_left_command";
inline constexpr SettingKey controlHotCornerBottomRightCommand = u"Control/hot_corner_bottom_right_command";
inline constexpr SettingKey controlHotCornerBlackList = u"Control/hot_corner_black_list";

// Update
inline constexpr SettingKey updateCheckOnStart = u"Update/check_on_start";
inline constexpr SettingKey updateIncludeBeta = u"Update/include_beta";
inline constexpr SettingKey updateCheckEvery = u"Update/check_every";
inline constexpr SettingKey updateProxyAuth = u"Update/proxy_auth";
// From 1 to 100, so a 0 becomes 1 and can't stand for never. updateCheckEvery has no such range.
inline constexpr SettingKey updateCheckInterval = u"Update/check_interval";
// From 0 to 65535, the highest port number there is: a 70000 becomes 65535.
inline constexpr SettingKey updateProxyPort = u"Update/proxy_port";
inline constexpr SettingKey updateProxyServer = u"Update/proxy_server";
inline constexpr SettingKey updateServerUsername = u"Update/server_username";
inline constexpr SettingKey updateServerPassword = u"Update/server_password";
// Takes 0 to 3. The list in limits.cpp has them as 2, 0, 3, 1, an order that choicesOf hands on
// but that makes no difference to the check.
inline constexpr SettingKey updateProxyType = u"Update/proxy_type";

// Output, files
inline constexpr SettingKey outputFileNamePattern = u"Output/file_name_pattern";
inline constexpr SettingKey outputQuickSavePath = u"Output/quick_save_path";
inline constexpr SettingKey outputAutoSavePath = u"Output/auto_save_path";
// From -1 to 100: a -5 becomes -1. The keys for single formats further down have the same range,
// each with its own entry in limits.cpp.
inline constexpr SettingKey outputImageQuality = u"Output/image_quality";
inline constexpr SettingKey outputQuickSaveNotification = u"Output/quick_save_notification";
inline constexpr SettingKey outputRememberImageExtension = u"Output/remember_image_extension";
inline constexpr SettingKey outputCopyAsWindowsBitmapForPaste = u"Output/copy_as_windows_bitmap_for_paste";

// OCR
inline constexpr SettingKey ocrProvider = u"OCR/provider";
inline constexpr SettingKey ocrWinLang = u"OCR/win_lang";
inline constexpr SettingKey ocrMacLang = u"OCR/mac_lang";
// Takes general, general_basic, accurate or accurate_basic, in just this letter case: Accurate
// would become the built-in value.
inline constexpr SettingKey ocrBaiduApi = u"OCR/baidu_api";
inline constexpr SettingKey ocrBaiduLang = u"OCR/baidu_lang";
inline constexpr SettingKey ocrBaiduApiKey = u"OCR/baidu_api_key";
inline constexpr SettingKey ocrBaiduSecretKey = u"OCR/baidu_secret_key";
// Takes general_basic or general_accurate. The accurate_basic of ocrBaiduApi isn't in this list,
// so a value can't simply be carried over from one to the other.
inline constexpr SettingKey ocrTencentApi = u"OCR/tencent_api";
inline constexpr SettingKey ocrTencentLang = u"OCR/tencent_lang";
inline constexpr SettingKey ocrTencentSecretId = u"OCR/tencent_secret_id";
inline constexpr SettingKey ocrTencentSecretKey = u"OCR/tencent_secret_key";
inline constexpr SettingKey ocrOcrspaceEngine = u"OCR/ocrspace_engine";
inline constexpr SettingKey ocrOcrspaceLang = u"OCR/ocrspace_lang";
inline constexpr SettingKey ocrOcrspaceApiKey = u"OCR/ocrspace_api_key";
inline constexpr SettingKey ocrTesseractExecutable = u"OCR/tesseract_executable";
inline constexpr SettingKey ocrTesseractOptions = u"OCR/tesseract_options";
inline constexpr SettingKey ocrPlaySound = u"OCR/play_sound";
inline constexpr SettingKey ocrSoundFile = u"OCR/sound_file";

// The rest
inline constexpr SettingKey internalLangDir = u"Internal/lang_dir";
inline constexpr SettingKey internalHistoryDir = u"Internal/history_dir";
inline constexpr SettingKey internalTempDir = u"Internal/temp_dir";
// No slash from here to historyDir, so these stand in [General].
inline constexpr SettingKey language = u"language";
inline constexpr SettingKey firstRun = u"first_run";
inline constexpr SettingKey gpuAcceleration = u"gpu_acceleration";
inline constexpr SettingKey lastSaveSuffix = u"last_save_suffix";
inline constexpr SettingKey lastSaveFolder = u"last_save_folder";
inline constexpr SettingKey runOnStartup = u"run_on_startup";
inline constexpr SettingKey fontDialogSize = u"font_dialog_size";
// Not the same setting as internalHistoryDir: one stands in [General], the other in [Internal].
inline constexpr SettingKey historyDir = u"history_dir";
inline constexpr SettingKey snipCrashes = u"Snip/crashes";
inline constexpr SettingKey snipPresetRegions = u"Snip/preset_regions";
inline constexpr SettingKey autoBackup = u"auto_backup";
inline constexpr SettingKey snipAnchorsThreshold = u"Snip/anchors_threshold";
// From -5000 to 5000: a negative number is kept, so -20 stays -20.
inline constexpr SettingKey snipCornerRadius = u"Snip/corner_radius";
// From 0 to 10000 milliseconds: 10 * second in limits.cpp.
inline constexpr SettingKey snipCtrlCMinInterval = u"Snip/ctrl_c_min_interval";
inline constexpr SettingKey annotateAutoSelectOnCreation = u"Annotate/auto_select_on_creation";
inline constexpr SettingKey miscDevMode = u"Misc/dev_mode";
inline constexpr SettingKey updateForceFeed = u"Update/force_feed";
inline constexpr SettingKey snipAnimatedRegionTransition = u"Snip/animated_region_transition";
inline constexpr SettingKey readTips = u"read_tips";
inline constexpr SettingKey updateChangelog = u"Update/changelog";
inline constexpr SettingKey updateFakeVersion = u"Update/fake_version";
inline constexpr SettingKey snipColorColor = u"Snip/color_color";
inline constexpr SettingKey updateStatus = u"Update/status";
inline constexpr SettingKey updateLastFeed = u"Update/last_feed";
inline constexpr SettingKey updateLastUpack = u"Update/last_upack";
inline constexpr SettingKey pasteDebugHtml = u"Paste/debug_html";
inline constexpr SettingKey pasteDisableFrameResize = u"Paste/disable_frame_resize";
inline constexpr SettingKey pasteIncludeActiveWindowForMultiselection =
    u"Paste/include_active_window_for_multiselection";
inline constexpr SettingKey annotateInstantUpdateOnKeyboardModifier = u"Annotate/instant_update_on_keyboard_modifier";
inline constexpr SettingKey miscAutoDownloadMaxImageSizeMb = u"Misc/auto_download_max_image_size_mb";
// In seconds, from 0 to 86400, which is one day; miscSaveConfigIntervalSec has the same range.
inline constexpr SettingKey miscReloadConfigIntervalSec = u"Misc/reload_config_interval_sec";
inline constexpr SettingKey pasteMagneticAttachThreshold = u"Paste/magnetic_attach_threshold";
inline constexpr SettingKey miscSaveConfigIntervalSec = u"Misc/save_config_interval_sec";
inline constexpr SettingKey hotkey2AllowSimpleHotkeys = u"Hotkey2/allow_simple_hotkeys";
inline constexpr SettingKey hotkey2ExchangeWasdAndArrowKeys = u"Hotkey2/exchange_wasd_and_arrow_keys";
// In milliseconds from 0 to 10000, unlike the two config intervals, which count seconds.
inline constexpr SettingKey miscDoubleTapInterval = u"Misc/double_tap_interval";
inline constexpr SettingKey miscAllowedUrlSchemes = u"Misc/allowed_url_schemes";
inline constexpr SettingKey miscSoftwareMetadata = u"Misc/software_metadata";
inline constexpr SettingKey pasteForceHtmlWrap = u"Paste/force_html_wrap";
// withinLimits doesn't fall back from the format keys to outputImageQuality: an unreadable number
// becomes the built-in value handed in for the same key.
inline constexpr SettingKey outputImageQualityPng = u"Output/image_quality_png";
inline constexpr SettingKey outputImageQualityJpg = u"Output/image_quality_jpg";
inline constexpr SettingKey outputImageQualityJpeg = u"Output/image_quality_jpeg";
inline constexpr SettingKey outputImageQualityWebp = u"Output/image_quality_webp";
inline constexpr SettingKey outputImageQualityBmp = u"Output/image_quality_bmp";

} // namespace keys

// The id goes in unchecked, so it mustn't be one that another setting has taken: enable gives
// Hotkey/enable, the text of hotkeyEnable.
QString hotkeyKey(const QString &id);
// An id mustn't end in _data either: hotkeyKey("snip_data") is the same text as
// hotkeyDataKey("snip"), so two hotkeys would share one setting.
QString hotkeyDataKey(const QString &id);
