#pragma once

#include <QString>

// The keys of all registered settings, in the order of registration. A hotkey has two more: hotkeyKey(id) holds
// its key sequence, hotkeyDataKey(id) the name, command and ignored programs of its row.
namespace keys {

// Registered before all others
inline const QString config = QStringLiteral("config");
inline const QString logLevel = QStringLiteral("Log/level");
inline const QString logFlushInterval = QStringLiteral("Log/flush_interval");
inline const QString logFile = QStringLiteral("Log/file");
inline const QString logRotate = QStringLiteral("Log/rotate");
inline const QString logRotateSizeMb = QStringLiteral("Log/rotate_size_mb");

// Output
inline const QString outputAutoAlphaChannelRemoval = QStringLiteral("Output/auto_alpha_channel_removal");
inline const QString interfaceShowShareButton = QStringLiteral("Interface/show_share_button");
inline const QString outputCopyAsFileTrigger = QStringLiteral("Output/copy_as_file_trigger");
inline const QString snipHdrColorCorrection = QStringLiteral("Snip/hdr_color_correction");
inline const QString outputShadowWidth = QStringLiteral("Output/shadow_width");
inline const QString outputShadowColor = QStringLiteral("Output/shadow_color");
inline const QString outputBorderWidth = QStringLiteral("Output/border_width");
inline const QString outputBorderColor = QStringLiteral("Output/border_color");
inline const QString outputCommands = QStringLiteral("Output/commands");
inline const QString interfaceColorSpace = QStringLiteral("Interface/color_space");
inline const QString controlEnableHotCorner = QStringLiteral("Control/enable_hot_corner");

// Interface
inline const QString interfaceColorValues = QStringLiteral("Interface/color_values");
inline const QString interfaceHideTrayIcon = QStringLiteral("Interface/hide_tray_icon");
inline const QString interfaceEnhancedTrayMenu = QStringLiteral("Interface/enhanced_tray_menu");
inline const QString interfaceMaxPens = QStringLiteral("Interface/max_pens");
inline const QString interfaceShowMagnifierTips = QStringLiteral("Interface/show_magnifier_tips");
inline const QString interfaceCopyWithoutSharp = QStringLiteral("Interface/copy_without_sharp");
inline const QString interfaceShowMagnifierGridLines = QStringLiteral("Interface/show_magnifier_grid_lines");
inline const QString interfaceShowCoordinate = QStringLiteral("Interface/show_coordinate");
inline const QString interfaceUppercaseHex = QStringLiteral("Interface/uppercase_hex");
inline const QString interfaceThemeColor = QStringLiteral("Interface/theme_color");
inline const QString interfaceAutoThemeColor = QStringLiteral("Interface/auto_theme_color");
inline const QString interfaceHideOutputOptions = QStringLiteral("Interface/hide_output_options");
inline const QString interfaceTrayColor = QStringLiteral("Interface/tray_color");
inline const QString interfaceFont = QStringLiteral("Interface/font");
inline const QString interfacePalette = QStringLiteral("Interface/palette");
inline const QString interfaceFreeSelect = QStringLiteral("Interface/free_select");
inline const QString interfaceReeditEraser = QStringLiteral("Interface/reedit_eraser");
inline const QString interfaceSeparateColorsForShapes = QStringLiteral("Interface/separate_colors_for_shapes");
inline const QString interfaceMagnifierPixelScale = QStringLiteral("Interface/magnifier_pixel_scale");
inline const QString snipAbortOnFocusOut = QStringLiteral("Snip/abort_on_focus_out");
inline const QString snipDrawOutsideArea = QStringLiteral("Snip/draw_outside_area");

// Snip
inline const QString snipAskForConfirmOnEsc = QStringLiteral("Snip/ask_for_confirm_on_esc");
inline const QString snipIgnoreSimulatedCopyCommand = QStringLiteral("Snip/ignore_simulated_copy_command");
inline const QString snipDetectWindows = QStringLiteral("Snip/detect_windows");
inline const QString snipHide1x1 = QStringLiteral("Snip/hide_1x1");
inline const QString snipDetectUiElements = QStringLiteral("Snip/detect_ui_elements");
inline const QString snipDisableMouseScroll = QStringLiteral("Snip/disable_mouse_scroll");
inline const QString snipDisableAuxiliaryLines = QStringLiteral("Snip/disable_auxiliary_lines");
inline const QString snipLoopHistoryAreas = QStringLiteral("Snip/loop_history_areas");
inline const QString snipShowMaskInMagnifier = QStringLiteral("Snip/show_mask_in_magnifier");
inline const QString snipShowBorderInMagnifier = QStringLiteral("Snip/show_border_in_magnifier");
inline const QString snipShowAnchorsInMagnifier = QStringLiteral("Snip/show_anchors_in_magnifier");
inline const QString snipShowAnchors = QStringLiteral("Snip/show_anchors");
inline const QString snipAutoCrossLines = QStringLiteral("Snip/auto_cross_lines");
inline const QString snipShowTips = QStringLiteral("Snip/show_tips");
inline const QString snipCaptureCursor = QStringLiteral("Snip/capture_cursor");
inline const QString snipNeverCaptureCursor = QStringLiteral("Snip/never_capture_cursor");
inline const QString snipClipboardSound = QStringLiteral("Snip/clipboard_sound");
inline const QString snipQuickSaveSound = QStringLiteral("Snip/quick_save_sound");
inline const QString snipQuitAfterEnterKey = QStringLiteral("Snip/quit_after_enter_key");
inline const QString snipQuitAfterDoubleClick = QStringLiteral("Snip/quit_after_double_click");
inline const QString snipQuitAfterMiddleClick = QStringLiteral("Snip/quit_after_middle_click");
inline const QString snipDefaultShape = QStringLiteral("Snip/default_shape");
inline const QString snipMaskColor = QStringLiteral("Snip/mask_color");
inline const QString snipAnchorBorderColor = QStringLiteral("Snip/anchor_border_color");
inline const QString snipMaxRecords = QStringLiteral("Snip/max_records");
inline const QString snipMaxAreas = QStringLiteral("Snip/max_areas");
inline const QString snipAutoSave = QStringLiteral("Snip/auto_save");
inline const QString snipRecordUnsavedScreenshots = QStringLiteral("Snip/record_unsaved_screenshots");
inline const QString snipBorderWidth = QStringLiteral("Snip/border_width");
inline const QString snipSoundFile = QStringLiteral("Snip/sound_file");
inline const QString snipEnterKeyOutput = QStringLiteral("Snip/enter_key_output");
inline const QString snipDoubleClickOutput = QStringLiteral("Snip/double_click_output");
inline const QString snipMiddleClickOutput = QStringLiteral("Snip/middle_click_output");
inline const QString snipCustomSnipArgs = QStringLiteral("Snip/custom_snip_args");
inline const QString snipPresetSizes = QStringLiteral("Snip/preset_sizes");
inline const QString snipHiddenOnFileDialog = QStringLiteral("Snip/hidden_on_file_dialog");
inline const QString snipAutoMagnifierForNormalSnip = QStringLiteral("Snip/auto_magnifier_for_normal_snip");
inline const QString snipAutoMagnifierForSuperSnip = QStringLiteral("Snip/auto_magnifier_for_super_snip");

// Paste
inline const QString pasteZoomAtCursor = QStringLiteral("Paste/zoom_at_cursor");
inline const QString pasteActivateOnPasted = QStringLiteral("Paste/activate_on_pasted");
inline const QString pasteTranslucentWhenFlashing = QStringLiteral("Paste/translucent_when_flashing");
inline const QString pasteMnemonicsOnContextMenu = QStringLiteral("Paste/mnemonics_on_context_menu");
inline const QString pasteTextToImage = QStringLiteral("Paste/text_to_image");
inline const QString pasteResetOnThumbnail = QStringLiteral("Paste/reset_on_thumbnail");
inline const QString pasteHiddenOnFileDialog = QStringLiteral("Paste/hidden_on_file_dialog");
inline const QString pasteShadowColor = QStringLiteral("Paste/shadow_color");
inline const QString pasteMaxTextLineWidth = QStringLiteral("Paste/max_text_line_width");
inline const QString pasteThumbnailWidth = QStringLiteral("Paste/thumbnail_width");
inline const QString pasteThumbnailHeight = QStringLiteral("Paste/thumbnail_height");
inline const QString pasteMaxWindowSize = QStringLiteral("Paste/max_window_size");
inline const QString pasteTextColor = QStringLiteral("Paste/text_color");
inline const QString pasteTextBackgroudColor = QStringLiteral("Paste/text_backgroud_color");
inline const QString pasteTextMargin = QStringLiteral("Paste/text_margin");
inline const QString pasteTextFont = QStringLiteral("Paste/text_font");
inline const QString pasteDragNDropNoReplace = QStringLiteral("Paste/drag_n_drop_no_replace");
inline const QString pasteEscAction = QStringLiteral("Paste/esc_action");
inline const QString pasteShiftEscAction = QStringLiteral("Paste/shift_esc_action");
inline const QString pasteConfirmBulkClose = QStringLiteral("Paste/confirm_bulk_close");
inline const QString pasteConfirmBulkDestroy = QStringLiteral("Paste/confirm_bulk_destroy");

// Paste2
inline const QString paste2ShowShadow = QStringLiteral("Paste2/show_shadow");
inline const QString paste2AppearWhereSnipped = QStringLiteral("Paste2/appear_where_snipped");
inline const QString paste2AutoHideAll = QStringLiteral("Paste2/auto_hide_all");
inline const QString paste2IgnoreTextFormat = QStringLiteral("Paste2/ignore_text_format");
inline const QString paste2FlashOnPasted = QStringLiteral("Paste2/flash_on_pasted");
inline const QString paste2SmoothScaling = QStringLiteral("Paste2/smooth_scaling");
inline const QString paste2FlashAfterSwitch = QStringLiteral("Paste2/flash_after_switch");
inline const QString paste2PinOverDesktops = QStringLiteral("Paste2/pin_over_desktops");
inline const QString paste2DoNotPasteFilePath = QStringLiteral("Paste2/do_not_paste_file_path");
inline const QString paste2MaxHidden = QStringLiteral("Paste2/max_hidden");
inline const QString paste2DefaultOpacity = QStringLiteral("Paste2/default_opacity");
inline const QString paste2DefaultBackgroundMode = QStringLiteral("Paste2/default_background_mode");
inline const QString paste2CustomBackgroundColor = QStringLiteral("Paste2/custom_background_color");

// Hotkey
inline const QString hotkeyEnable = QStringLiteral("Hotkey/enable");
inline const QString hotkeyAll = QStringLiteral("Hotkey/all");
inline const QString hotkeySnip = QStringLiteral("Hotkey/snip");
inline const QString hotkeyCustomSnip = QStringLiteral("Hotkey/custom_snip");
inline const QString hotkeyPaste = QStringLiteral("Hotkey/paste");
inline const QString hotkeyToggleImages = QStringLiteral("Hotkey/toggle_images");
inline const QString hotkeySwitchGroups = QStringLiteral("Hotkey/switch_groups");
inline const QString hotkeyToggleHotkeys = QStringLiteral("Hotkey/toggle_hotkeys");
inline const QString hotkeyToggleClickThrough = QStringLiteral("Hotkey/toggle_click_through");
inline const QString hotkeySuperSnip = QStringLiteral("Hotkey/super_snip");
inline const QString hotkeyModKeyForSuperSnip = QStringLiteral("Hotkey/mod_key_for_super_snip");
inline const QString hotkeySnipData = QStringLiteral("Hotkey/snip_data");
inline const QString hotkeyCustomSnipData = QStringLiteral("Hotkey/custom_snip_data");
inline const QString hotkeyPasteData = QStringLiteral("Hotkey/paste_data");
inline const QString hotkeyToggleImagesData = QStringLiteral("Hotkey/toggle_images_data");
inline const QString hotkeySwitchGroupsData = QStringLiteral("Hotkey/switch_groups_data");
inline const QString hotkeyToggleHotkeysData = QStringLiteral("Hotkey/toggle_hotkeys_data");
inline const QString hotkeyToggleClickThroughData = QStringLiteral("Hotkey/toggle_click_through_data");

// Hotkey2
inline const QString hotkey2WheelForZoom = QStringLiteral("Hotkey2/wheel_for_zoom");
inline const QString hotkey2KeyForZoom = QStringLiteral("Hotkey2/key_for_zoom");
inline const QString hotkey2WheelForOpacity = QStringLiteral("Hotkey2/wheel_for_opacity");
inline const QString hotkey2KeyForOpacity = QStringLiteral("Hotkey2/key_for_opacity");
inline const QString hotkey2MouseActionForZoom = QStringLiteral("Hotkey2/mouse_action_for_zoom");
inline const QString hotkey2MouseActionForOpacity = QStringLiteral("Hotkey2/mouse_action_for_opacity");
inline const QString hotkey2MouseActionForClose = QStringLiteral("Hotkey2/mouse_action_for_close");
inline const QString hotkey2MouseActionForReset = QStringLiteral("Hotkey2/mouse_action_for_reset");
inline const QString hotkey2MouseActionForThumbnail = QStringLiteral("Hotkey2/mouse_action_for_thumbnail");
inline const QString hotkey2ModForSelectionThumbnail = QStringLiteral("Hotkey2/mod_for_selection_thumbnail");
inline const QString hotkey2MouseForSelectionThumbnail = QStringLiteral("Hotkey2/mouse_for_selection_thumbnail");
inline const QString hotkey2MouseActionForTextCopy = QStringLiteral("Hotkey2/mouse_action_for_text_copy");

// Control
inline const QString controlTrayLeftClick = QStringLiteral("Control/tray_left_click");
inline const QString controlTrayMiddleClick = QStringLiteral("Control/tray_middle_click");
inline const QString controlTrayRightClick = QStringLiteral("Control/tray_right_click");
inline const QString controlTrayMidayMiddleClick = QStringLiteral("Control/tray_miday_middle_click");
inline const QString controlHotCornerSize = QStringLiteral("Control/hot_corner_size");
inline const QString controlHotCornerTriggerDelay = QStringLiteral("Control/hot_corner_trigger_delay");
inline const QString controlHotCornerTimerInterval = QStringLiteral("Control/hot_corner_timer_interval");
inline const QString controlHotCornerTopLeftCommand = QStringLiteral("Control/hot_corner_top_left_command");
inline const QString controlHotCornerTopRightCommand = QStringLiteral("Control/hot_corner_top_right_command");
inline const QString controlHotCornerBottomLeftCommand = QStringLiteral("Control/hot_corner_bottom_left_command");
inline const QString controlHotCornerBottomRightCommand = QStringLiteral("Control/hot_corner_bottom_right_command");
inline const QString controlHotCornerBlackList = QStringLiteral("Control/hot_corner_black_list");

// Update
inline const QString updateCheckOnStart = QStringLiteral("Update/check_on_start");
inline const QString updateIncludeBeta = QStringLiteral("Update/include_beta");
inline const QString updateCheckEvery = QStringLiteral("Update/check_every");
inline const QString updateProxyAuth = QStringLiteral("Update/proxy_auth");
inline const QString updateCheckInterval = QStringLiteral("Update/check_interval");
inline const QString updateProxyPort = QStringLiteral("Update/proxy_port");
inline const QString updateProxyServer = QStringLiteral("Update/proxy_server");
inline const QString updateServerUsername = QStringLiteral("Update/server_username");
inline const QString updateServerPassword = QStringLiteral("Update/server_password");
inline const QString updateProxyType = QStringLiteral("Update/proxy_type");

// Output, files
inline const QString outputFileNamePattern = QStringLiteral("Output/file_name_pattern");
inline const QString outputQuickSavePath = QStringLiteral("Output/quick_save_path");
inline const QString outputAutoSavePath = QStringLiteral("Output/auto_save_path");
inline const QString outputImageQuality = QStringLiteral("Output/image_quality");
inline const QString outputQuickSaveNotification = QStringLiteral("Output/quick_save_notification");
inline const QString outputRememberImageExtension = QStringLiteral("Output/remember_image_extension");
inline const QString outputCopyAsWindowsBitmapForPaste = QStringLiteral("Output/copy_as_windows_bitmap_for_paste");

// OCR
inline const QString ocrProvider = QStringLiteral("OCR/provider");
inline const QString ocrWinLang = QStringLiteral("OCR/win_lang");
inline const QString ocrMacLang = QStringLiteral("OCR/mac_lang");
inline const QString ocrBaiduApi = QStringLiteral("OCR/baidu_api");
inline const QString ocrBaiduLang = QStringLiteral("OCR/baidu_lang");
inline const QString ocrBaiduApiKey = QStringLiteral("OCR/baidu_api_key");
inline const QString ocrBaiduSecretKey = QStringLiteral("OCR/baidu_secret_key");
inline const QString ocrTencentApi = QStringLiteral("OCR/tencent_api");
inline const QString ocrTencentLang = QStringLiteral("OCR/tencent_lang");
inline const QString ocrTencentSecretId = QStringLiteral("OCR/tencent_secret_id");
inline const QString ocrTencentSecretKey = QStringLiteral("OCR/tencent_secret_key");
inline const QString ocrOcrspaceEngine = QStringLiteral("OCR/ocrspace_engine");
inline const QString ocrOcrspaceLang = QStringLiteral("OCR/ocrspace_lang");
inline const QString ocrOcrspaceApiKey = QStringLiteral("OCR/ocrspace_api_key");
inline const QString ocrTesseractExecutable = QStringLiteral("OCR/tesseract_executable");
inline const QString ocrTesseractOptions = QStringLiteral("OCR/tesseract_options");
inline const QString ocrPlaySound = QStringLiteral("OCR/play_sound");
inline const QString ocrSoundFile = QStringLiteral("OCR/sound_file");

// The rest
inline const QString internalLangDir = QStringLiteral("Internal/lang_dir");
inline const QString internalHistoryDir = QStringLiteral("Internal/history_dir");
inline const QString internalTempDir = QStringLiteral("Internal/temp_dir");
inline const QString language = QStringLiteral("language");
inline const QString firstRun = QStringLiteral("first_run");
inline const QString gpuAcceleration = QStringLiteral("gpu_acceleration");
inline const QString lastSaveSuffix = QStringLiteral("last_save_suffix");
inline const QString lastSaveFolder = QStringLiteral("last_save_folder");
inline const QString runOnStartup = QStringLiteral("run_on_startup");
inline const QString fontDialogSize = QStringLiteral("font_dialog_size");
inline const QString historyDir = QStringLiteral("history_dir");
inline const QString snipCrashes = QStringLiteral("Snip/crashes");
inline const QString snipPresetRegions = QStringLiteral("Snip/preset_regions");
inline const QString autoBackup = QStringLiteral("auto_backup");
inline const QString snipAnchorsThreshold = QStringLiteral("Snip/anchors_threshold");
inline const QString snipCornerRadius = QStringLiteral("Snip/corner_radius");
inline const QString snipCtrlCMinInterval = QStringLiteral("Snip/ctrl_c_min_interval");
inline const QString annotateAutoSelectOnCreation = QStringLiteral("Annotate/auto_select_on_creation");
inline const QString miscDevMode = QStringLiteral("Misc/dev_mode");
inline const QString updateForceFeed = QStringLiteral("Update/force_feed");
inline const QString snipAnimatedRegionTransition = QStringLiteral("Snip/animated_region_transition");
inline const QString readTips = QStringLiteral("read_tips");
inline const QString updateChangelog = QStringLiteral("Update/changelog");
inline const QString updateFakeVersion = QStringLiteral("Update/fake_version");
inline const QString snipColorColor = QStringLiteral("Snip/color_color");
inline const QString updateStatus = QStringLiteral("Update/status");
inline const QString updateLastFeed = QStringLiteral("Update/last_feed");
inline const QString updateLastUpack = QStringLiteral("Update/last_upack");
inline const QString pasteDebugHtml = QStringLiteral("Paste/debug_html");
inline const QString pasteDisableFrameResize = QStringLiteral("Paste/disable_frame_resize");
inline const QString pasteIncludeActiveWindowForMultiselection =
    QStringLiteral("Paste/include_active_window_for_multiselection");
inline const QString annotateInstantUpdateOnKeyboardModifier =
    QStringLiteral("Annotate/instant_update_on_keyboard_modifier");
inline const QString miscAutoDownloadMaxImageSizeMb = QStringLiteral("Misc/auto_download_max_image_size_mb");
inline const QString miscReloadConfigIntervalSec = QStringLiteral("Misc/reload_config_interval_sec");
inline const QString pasteMagneticAttachThreshold = QStringLiteral("Paste/magnetic_attach_threshold");
inline const QString miscSaveConfigIntervalSec = QStringLiteral("Misc/save_config_interval_sec");
inline const QString hotkey2AllowSimpleHotkeys = QStringLiteral("Hotkey2/allow_simple_hotkeys");
inline const QString hotkey2ExchangeWasdAndArrowKeys = QStringLiteral("Hotkey2/exchange_wasd_and_arrow_keys");
inline const QString miscDoubleTapInterval = QStringLiteral("Misc/double_tap_interval");
inline const QString miscAllowedUrlSchemes = QStringLiteral("Misc/allowed_url_schemes");
inline const QString miscSoftwareMetadata = QStringLiteral("Misc/software_metadata");
inline const QString pasteForceHtmlWrap = QStringLiteral("Paste/force_html_wrap");
inline const QString outputImageQualityPng = QStringLiteral("Output/image_quality_png");
inline const QString outputImageQualityJpg = QStringLiteral("Output/image_quality_jpg");
inline const QString outputImageQualityJpeg = QStringLiteral("Output/image_quality_jpeg");
inline const QString outputImageQualityWebp = QStringLiteral("Output/image_quality_webp");
inline const QString outputImageQualityBmp = QStringLiteral("Output/image_quality_bmp");

} // namespace keys

QString hotkeyKey(const QString &id);
QString hotkeyDataKey(const QString &id);
