#pragma once

#include "paster/imagegroupinfo.h"
#include "pins/groupfolder.h"
#include "pins/housekeeping.h"

#include <QFuture>
#include <QObject>
#include <QPointer>

class Paster;
class PendingMove;
class PendingSwitch;
class PinStore;
class PinnedWindows;
class QWidget;

// The image groups: only the windows of the current one exist, the others are files. Keeps the record of the current
// group up to date and exchanges the windows when another one becomes current. There are groups only while backups are
// switched on. Owned by the controller.
class ImageGroups : public QObject
{
    Q_OBJECT

public:
    explicit ImageGroups(PinnedWindows *windows, QObject *parent = nullptr);

    void start(const GroupList &saved); // the windows of the current group appear once their pictures are decoded
    bool saveNow();                     // at the end of the program
    void onBackupSwitched();

    const GroupList &list() const { return m_list; }
    int indexOfGroupByTitle(const QString &title) const; // -1 when there is none
    static QString groupDisplayTitle(const ImageGroup &group);
    QString currentTitle() const;

    // Changing groups. An index of -1 stands for none.
    int createGroup(const QString &title);
    int showNewGroupDialog(QWidget *parent);
    QFuture<bool> isCreated() const { return m_creation; } // the last one, on the disk, which may not answer
    bool renameGroup(int index, const QString &title);     // asks for an empty title
    bool removeGroup(int index, bool confirm);             // with all that it holds, once its disk has answered
    void removeGroups(const QStringList &ids, bool confirm);
    void clearEmptyGroups();
    void emptyGroup();                                           // the current one
    void moveToGroup(const QList<Paster *> &windows, int index); // -1: to a new one

    // Making another group current (imagegroups_switch). It happens in the background; false when it is refused.
    bool switchToGroup(int index);
    int previousGroup() const; // -1 when there is none
    int nextGroup() const;
    QFuture<void> whenSwitched() const; // is over when none is under way
    QFuture<void> whenSettled() const;  // the same, but at the start windows may come before those of the first group

public slots:
    void getImageGroupsInfo(QList<ImageGroupInfo> &infos) const;
    void setGroupOrder(const QStringList &groupIds);

signals:
    void groupsUpdated(); // the list, a title or a number of windows
    void removed();       // the same; the group's folder goes after the next save
    void switched();

private:
    // Of the current group
    enum class State {
        None,        // no group has been shown yet, as while backups are off
        Starting,    // the files of the first one are being read
        Loading,     // its windows appear one after the other
        Exchanging,  // the list of windows isn't that of the group
        Unread,      // they are still in its file
        KeepingCopy, // of that file, which couldn't be read whole and is replaced then
        Loaded
    };

    QString folderOf(const QString &id) const;
    void takeOver(const FoundGroups &found);
    void onCountChanged();
    void onSaved(bool isSaved);
    void dropUncreated(const QString &id);
    bool isOnlyOneUnused() const;
    static bool mayRemove(const ImageGroup &group, bool isUnused);
    void removeNow(const QString &id);
    void finishRemoval(const QString &id);
    static void reportUnremoved();
    void countMoved(const QString &targetId, int count);
    void finishMove(PendingMove *move, bool isMoved);
    static void reportUnmoved();

    void open(const QString &id, bool removesFormer = false);
    void dropSwitch();
    void endSwitch();
    void refuseSwitch();
    void proceed();
    bool isCurrentSaved();
    void exchangeWindows();
    bool isAnyShown() const { return m_state > State::Loading; }
    void loadFirst();
    void loadGradually(const StoredGroup &group);
    void loadWindows(const StoredGroup &group);
    void finishLoading(const StoredGroup &group, QString reason);
    void loadLater();
    void startSaving(const StoredGroup &group, const QString &reason);
    bool hasLostPictures(const StoredGroup &group) const;
    static void reportUnread(const QString &folder);

    PinnedWindows *m_windows;
    PinStore *m_store;
    QString m_historyFolder; // that of the start: the pictures of this run lie there
    GroupList m_list;
    State m_state = State::None;
    PendingSwitch *m_switch = nullptr; // none most of the time
    QList<PendingMove *> m_moves;
    QFuture<bool> m_creation;
};
