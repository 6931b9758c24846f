#pragma once

#include "app/commandline.h"
#include "controller/hotcorners.h"
#include "controller/supersnip.h"
#include "paster/pintypes.h"
#include "pins/historyfiles.h"
#include "recognition/barcodedecoder.h"

#include <QFuture>
#include <QPointer>
#include <QSystemTrayIcon>
#include <QWidget>
#include <memory>

class GroupSwitcher;
class HotkeyRegistry;
class ImageGroups;
class OptionsDialog;
class PinnedWindows;
class QTimer;
class Snipper;
class TrayIcon;
class TrayMenu;

// The application controller: carries out every command, wherever it comes from, and owns the capture window and the
// tray icon. Owned by main, never shown.
class Corvella : public QWidget
{
    Q_OBJECT

    // Each has the name of a settings key and follows it.
    Q_PROPERTY(bool auto_backup READ hasAutoBackup WRITE setAutoBackup)
    Q_PROPERTY(QColor tray_color READ trayColor WRITE setTrayColor)
    Q_PROPERTY(bool enhanced_tray_menu READ hasEnhancedTrayMenu WRITE setEnhancedTrayMenu)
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
    bool hasAutoBackup() const; // of pinned windows
    void setAutoBackup(bool on);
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
    void frontAppChanged(const QString &newAppPath, const QString &prevAppPath); // nothing on this platform tells it

public slots:
    void parseArgsFromSecondInstance(uint instanceId, const QByteArray &message);
    void showSingleInstanceBubble();

    void updateProperty(const QString &prop); // hands one setting to its owner
    void updateSetting(const QString &key);
    void updateAllSettings();

    void onTrayIconClicked(QSystemTrayIcon::ActivationReason reason);
    void updateTooltip();
    void retranslateUi();
    void onUpdateReport(const QString &msg, const QString &changelog);
    void restartApp();

    void checkSuperSnip();
    void checkHotCorner();
    void updateHotCornerStatus(const QString &frontAppPath);
    void setHotCornerBlackList(const QString &blackList);
    QString hotCornerBlacklist() const;
    void onFrontAppChanged(const QString &newAppPath, const QString &prevAppPath);

    bool saveHeader(bool async = false); // false when nothing is written
    void saveHeader_async() { saveHeader(true); }
    void saveData();
    void saveAtSuddenEnd();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;

private:
    void connectProgram();
    void connectTray();
    void connectHistory();
    void connectGroups();
    void connectUpdater();
    void followDesktop();
    void showPendingBubbles();

    // The capture window
    Snipper *captureWindow(); // creates it when it is first needed
    void createCaptureWindow();
    bool isCaptureActive() const;
    bool isUntouchedSuperSnip() const;
    void onCaptureShown();
    void onCaptureEnded();
    bool closeAllQuestions(); // whatever waits for the user; false while a capture does

    // Commands
    void onHotkeyActivated(const QString &cmd);
    QFuture<void> snipByCommand(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    QFuture<void> decodeBarcodes(const CommandLine &cli);
    QFuture<CV::PinAnswer> pasteFiles(const CommandLine &cli, const CV::PinOptions &pin);
    QFuture<void> carryOut(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    // Tells whoever waits for the command. The reason is for the terminal, unless a notice has given a better one.
    static QFuture<void> finished(const CommandLine &command, bool isDone, const char *reason);
    // Tells the user, too.
    static void failCommand(const CommandLine &command, const QString &title, const QString &reason);
    QFuture<CV::PinAnswer> pasteByCommand(const CommandLine &cli);
    QFuture<CV::PinAnswer> paste(const CV::PinOptions &pin);
    void pinSnip(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard);
    QFuture<void> execPinCommand(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    QFuture<void> createGroup(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    QFuture<void> switchGroup(const CommandLine &cli, int index);
    int groupOf(const CommandLine &cli) const;
    QStringList pinSummary() const; // lines of the tool tip
    bool showGroupSwitcher();
    void toggleClickThrough();
    void switchHotkeys(CmdMode mode);
    void switchHotCorners(CmdMode mode);
    void openPreferences();
    void dropOutdatedPreferences();
    void quit(CMD_TRIGGER_SOURCE source);

    // Snips
    QFuture<void> snipLater(const CommandLine &cli);
    QFuture<void> snipActiveScreen(const Destination &destination);
    QFuture<void> snipGivenArea(const CommandLine &cli, const Destination &destination);
    static Qt::KeyboardModifiers superSnipModifiers();

    // Settings
    void hideTrayIcon(const QVariant &isHidden);
    void applyLanguage(const QVariant &language);
    void applyInterfaceFont(const QVariant &font);
    void launchAtLogin(const QVariant &on);
    void showHotkeySwitch(const QVariant &on);
    void applySuperSnip(const QVariant &setting);
    void applyCommands(const QVariant &commands);
    void applyLogLevel(const QVariant &level);
    void planUpdateCheck(const QVariant &);

    static void removeTimer(QTimer *&timer);

    // The history
    void loadHistory();
    void loadHeader();
    bool updateHeaderGroups(); // false when the file must stay as it is
    void saveHeaderSoon();     // once for all changes of this turn of the event loop
    void restoreCaptureMemory();

    HotkeyRegistry *m_hotkeys;
    TrayMenu *m_trayMenu;
    TrayIcon *m_trayIcon;
    PinnedWindows *m_pinnedWindows;
    std::unique_ptr<Snipper> m_snipper;
    ImageGroups *m_groups;
    QPointer<GroupSwitcher> m_groupSwitcher;
    OptionsDialog *m_preferences = nullptr; // made when it is first opened
    bool m_arePreferencesOutdated = false;  // made for a former scale of the desktop

    bool m_startingUp = true;
    bool m_fromContextClick = false; // the desktop shows the tray menu by itself
    HistoryHeader m_header;          // the capture window's part is newer in that window
    bool m_headerWritable = true;    // false: what lies there can't be read and couldn't be kept
    bool m_isHeaderLoaded = false;
    bool m_isHeaderOutdated = false; // it is written anew when the start is over
    QTimer *m_headerTimer;           // for one save of several changes

    QTimer *m_hotCornerTimer = nullptr; // exists while hot corners are switched on
    CornerDwell m_cornerDwell;
    QStringList m_hotCornerBlackList;
    QTimer *m_superSnipTimer = nullptr; // exists while the super snip is switched on
    SuperSnipTrigger m_superSnipTrigger;

    // Settings
    int m_hotCornerInterval = 125;
    int m_hotCornerDelay = 300;
    int m_hotCornerSize = 5;
};
