#pragma once

#include "app/commandline.h"
#include "controller/menuentries.h"
#include "paster/imagegroupinfo.h"

#include <QMenu>
#include <QTimer>

class HotkeyRegistry;

// The menu of the tray icon. Panels that show it themselves lay it out before they tell that it opens: it follows what
// it shows while it is closed, too. Owned by the controller, which runs its commands.
class TrayMenu : public QMenu
{
    Q_OBJECT

public:
    explicit TrayMenu(const HotkeyRegistry &hotkeys, QWidget *parent = nullptr);

    bool enhanced = false; // offers the commands of all hotkeys; a held Shift key does so once

    // What the menu must know of the pinned images besides their groups.
    struct PinnedImages
    {
        bool areShown = true;
        int offScreenCount = 0;
    };

    // Opens the menu at the pointer, unless the desktop itself opens it for a click on the tray icon.
    void popupForCommand(bool fromTrayIcon);

signals:
    void requestImageGroupsInfo(QList<ImageGroupInfo> &infos);
    void requestPinnedImages(TrayMenu::PinnedImages &images);
    void commandTriggered(const CommandLine &command);
    void commandTextTriggered(const QString &command);

public slots:
    void updateContent(); // as it opens
    void updateLater();   // something that it shows has changed

private:
    using Entries = QList<MenuEntry>;

    void build(bool isEnhanced);

    MenuEntry command(const QString &text, CmdMode mode, int groupIndex = -1);
    MenuEntry commandText(const QString &text, const QString &command, const QString &hotkeyId);
    MenuEntry hotkeySwitch();
    MenuEntry updateEntry();
    MenuEntry groupMenu(const QList<ImageGroupInfo> &groups);
    Entries basicCommands();
    Entries hotkeyCommands();
    Entries imageEntries(bool isEnhanced);
    Entries developerMenu() const;
    void showGroupActions(const QPoint &pos, int groupIndex);

    const HotkeyRegistry &m_hotkeys;
    QTimer m_updateTimer;
    bool m_shiftSelectsEnhanced = true;
};
