#pragma once

#include "app/commandline.h"
#include "controller/hotcorners.h"
#include "paster/pintypes.h"
#include "recognition/barcodedecoder.h"

#include <QFuture>
#include <QPoint>
#include <QSystemTrayIcon>
#include <QWidget>
#include <optional>

class QTimer;
class Snipper;
class TrayIcon;
class TrayMenu;
struct RecordContent;

// The application controller: carries out every command, wherever it comes from, and owns the capture window and the
// tray icon. Owned by main, never shown.
class Corvella : public QWidget
{
    Q_OBJECT

    // Each has the name of a settings key and follows it.
    Q_PROPERTY(bool auto_backup MEMBER m_autoBackup)
    Q_PROPERTY(bool show_shadow READ showsShadow WRITE setShowsShadow)
    Q_PROPERTY(bool smooth_scaling READ hasSmoothScaling WRITE setSmoothScaling)
    Q_PROPERTY(bool ignore_text_format READ ignoresTextFormat WRITE setIgnoresTextFormat)
    Q_PROPERTY(int default_background_mode READ defaultBackgroundMode WRITE setDefaultBackgroundMode)
    Q_PROPERTY(bool pin_over_desktops READ pinsOverDesktops WRITE setPinsOverDesktops)
    Q_PROPERTY(QColor custom_background_color READ customBackgroundColor WRITE setCustomBackgroundColor)
    Q_PROPERTY(int default_opacity READ defaultOpacity WRITE setDefaultOpacity)
    Q_PROPERTY(bool appear_where_snipped MEMBER m_appearWhereSnipped)
    Q_PROPERTY(bool flash_after_switch MEMBER m_flashAfterSwitch)
    Q_PROPERTY(bool flash_on_pasted MEMBER m_flashOnPasted)
    Q_PROPERTY(QColor tray_color READ trayColor WRITE setTrayColor)
    Q_PROPERTY(bool enhanced_tray_menu READ hasEnhancedTrayMenu WRITE setEnhancedTrayMenu)
    Q_PROPERTY(uint max_hidden MEMBER m_maxHidden)
    Q_PROPERTY(bool auto_hide_all MEMBER m_autoHideAll)
    Q_PROPERTY(bool do_not_paste_file_path MEMBER m_doNotPasteFilePath)
    Q_PROPERTY(int hot_corner_timer_interval MEMBER m_hotCornerInterval WRITE setHotCornerInterval)
    Q_PROPERTY(int hot_corner_trigger_delay MEMBER m_hotCornerDelay)
    Q_PROPERTY(int hot_corner_size MEMBER m_hotCornerSize)
    Q_PROPERTY(QColor theme_color READ themeColor WRITE setThemeColor)
    Q_PROPERTY(bool auto_theme_color READ hasAutoThemeColor WRITE setAutoThemeColor)
    Q_PROPERTY(bool enable_hot_corner READ isHotCornerEnabled WRITE enableHotCorner)
    Q_PROPERTY(bool super_snip READ isSuperSnipEnabled WRITE setSuperSnip)
    Q_PROPERTY(QString hot_corner_black_list READ hotCornerBlacklist WRITE setHotCornerBlackList)

public:
    explicit Corvella(QWidget *parent = nullptr);
    ~Corvella() override;

    void updateTrayIconVisibility();

    // The future ends when the command is done.
    Q_INVOKABLE QFuture<void> execCmd(const QString &cmd, CMD_TRIGGER_SOURCE source);
    Q_INVOKABLE QFuture<void> execCmd(CmdMode cmd, CMD_TRIGGER_SOURCE source);
    Q_INVOKABLE QFuture<void> execCmd(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    Q_INVOKABLE QFuture<void> parseArgs(const QStringList &argv, CMD_TRIGGER_SOURCE source);
    QFuture<void> snip(const CommandLine &cli);

    // Properties
    bool showsShadow() const { return m_pinOptions.shadow; }
    void setShowsShadow(bool on) { m_pinOptions.shadow = on; }
    bool hasSmoothScaling() const { return m_pinOptions.smoothScaling; }
    void setSmoothScaling(bool on) { m_pinOptions.smoothScaling = on; }
    bool ignoresTextFormat() const { return m_pinOptions.ignoreFormat; }
    void setIgnoresTextFormat(bool on) { m_pinOptions.ignoreFormat = on; }
    int defaultBackgroundMode() const { return m_pinOptions.backgroundMode; }
    void setDefaultBackgroundMode(int mode) { m_pinOptions.backgroundMode = mode; }
    bool pinsOverDesktops() const { return m_pinOptions.onAllDesktops; }
    void setPinsOverDesktops(bool on) { m_pinOptions.onAllDesktops = on; }
    QColor customBackgroundColor() const { return m_pinOptions.backgroundColor; }
    void setCustomBackgroundColor(const QColor &color) { m_pinOptions.backgroundColor = color; }
    int defaultOpacity() const; // percent
    void setDefaultOpacity(int percent);
    QColor trayColor() const;
    void setTrayColor(const QColor &color);
    bool hasEnhancedTrayMenu() const;
    void setEnhancedTrayMenu(bool on);
    void setHotCornerInterval(int ms);
    QColor themeColor() const;
    void setThemeColor(const QColor &color);
    bool hasAutoThemeColor() const;
    void setAutoThemeColor(bool on);
    bool isHotCornerEnabled() const { return m_hotCornerTimer; }
    void enableHotCorner(bool on);
    bool isSuperSnipEnabled() const { return m_superSnipTimer; }
    void setSuperSnip(uint mode);

signals:
    void frontAppChanged(const QString &newAppPath, const QString &prevAppPath);

public slots:
    void parseArgsFromSecondInstance(uint instanceId, const QByteArray &message);
    void showSingleInstanceBubble();

    void updateProperty(const QString &prop); // hands one setting to whom it concerns
    void updateSetting(const QString &key);
    void updateAllSettings();

    void onTrayIconClicked(QSystemTrayIcon::ActivationReason reason);
    void updateTooltip();
    void retranslateUi();
    void onUpdateReport(const QString &msg, const QString &changelog);
    void checkForUpdates();
    void copyDecodedResult(const BarcodeDecoder::Result &res, qulonglong id);
    void restartApp();

    void checkSuperSnip();
    void checkHotCorner();
    void updateHotCornerStatus(const QString &frontAppPath);
    void setHotCornerBlackList(const QString &blackList);
    QString hotCornerBlacklist() const;
    void onFrontAppChanged(const QString &newAppPath, const QString &prevAppPath);

    void updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos);

    void saveHeader(bool async = false);
    void saveHeader_async() { saveHeader(true); }
    void saveData();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;

private:
    void connectProgram();
    void connectTray();
    void showPendingBubbles();

    // The capture window
    Snipper *captureWindow(); // creates it when it is first needed
    void createCaptureWindow();
    bool isCaptureActive() const;
    bool isUntouchedSuperSnip() const;
    void onCaptureShown();
    void onCaptureEnded();

    // Commands
    void onHotkeyActivated(const QString &cmd);
    QFuture<void> snipByCommand(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    void decodeBarcodes(const QString &path);
    void toggleClickThrough();
    void switchHotkeys(CmdMode mode);
    void switchHotCorners(CmdMode mode);
    void quit(CMD_TRIGGER_SOURCE source);
    void reportMissing(CmdMode mode); // for commands that this version can't carry out

    // Snips
    QFuture<void> snipLater(const CommandLine &cli);
    QFuture<void> snipActiveScreen(const Destination &destination);
    QFuture<void> snipGivenArea(const CommandLine &cli);
    static Qt::KeyboardModifiers superSnipModifiers();

    // Settings
    void setDeclaredProperty(const QString &name, const QVariant &value);
    void applyHotkeySetting(const QString &key);

    void pollFrontApp();
    static void removeTimer(QTimer *&timer);

    // The history
    void loadHeader();
    bool readHeader(const RecordContent &header); // false when a part is missing

    TrayMenu *m_trayMenu;
    TrayIcon *m_trayIcon;
    Snipper *m_snipper = nullptr;

    bool m_startingUp = true;
    bool m_fromContextClick = false; // the desktop shows the tray menu by itself
    bool m_headerWritable = true;    // false: what lies there can't be read and couldn't be kept
    QByteArray m_groupsInHeader;     // what follows the capture window's part
    CV::PasterOptions m_pinOptions;  // of new pinned windows

    QTimer *m_hotCornerTimer = nullptr; // exists while hot corners are switched on
    CornerDwell m_cornerDwell;
    QStringList m_hotCornerBlackList;
    QTimer *m_superSnipTimer = nullptr; // exists while the super snip is switched on
    QString m_frontApp;

    // The last copy, for a pin that follows it
    std::optional<QPoint> m_lastSnipPos;
    double m_lastCopyScale = 1.0;
    int m_lastCornerRadius = 0;

    // Settings
    bool m_autoBackup = true;
    bool m_appearWhereSnipped = true;
    bool m_flashAfterSwitch = true;
    bool m_flashOnPasted = true;
    uint m_maxHidden = 0;
    bool m_autoHideAll = true;
    bool m_doNotPasteFilePath = true;
    int m_hotCornerInterval = 125;
    int m_hotCornerDelay = 300;
    int m_hotCornerSize = 5;
};
