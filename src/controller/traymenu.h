#pragma once

#include "app/commandline.h"
#include "paster/imagegroup.h"

#include <QMenu>

// The menu of the tray icon, built anew each time it opens. Owned by the controller, which runs its commands.
class TrayMenu : public QMenu
{
    Q_OBJECT

public:
    explicit TrayMenu(QWidget *parent = nullptr);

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
    void updateCheckRequested();

public slots:
    void updateContent();

private:
    QAction *addEntry(QMenu *menu, const QString &text, const QKeySequence &shortcut = {});
    void addCommand(QMenu *menu, const QString &text, CmdMode mode, int groupIndex = -1);
    void addCommandText(const QString &text, const QString &command, const QString &hotkeyId);
    void addBasicCommands();
    void addHotkeyCommands();
    void addHotkeySwitch();
    void addImageGroups(const QList<ImageGroupInfo> &groups, bool withShowEntry);
    void addShowEntry(const QList<ImageGroupInfo> &groups);
    void addDeveloperMenu();
    void addUpdateEntry();
    void showGroupActions(const QPoint &pos, int groupIndex);

    bool m_shiftSelectsEnhanced = true;
};
