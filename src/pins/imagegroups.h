#pragma once

#include "paster/imagegroupinfo.h"
#include "pins/groupfolder.h"
#include "pins/grouplist.h"
#include "utils/async/futurechain.h"

#include <QFuture>
#include <QObject>
#include <QPointer>

class Paster;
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
    bool renameGroup(int index, const QString &title); // asks for an empty title
    bool removeGroup(int index, bool confirm);         // with all that it holds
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
    void groupsUpdated();             // the list, a title or a number of windows
    void headerNeeded(bool &isSaved); // the same, and what follows relies on the saved list
    void removed();                   // the same; the group's folder goes after the next save
    void switched();

private:
    // Windows that are on their way to a group that isn't loaded. They can't be seen meanwhile.
    struct Move
    {
        QList<QPointer<Paster>> windows;
        QString targetId;
    };

    QString folderOf(const QString &id) const;
    void endDetour(const QString &detour);
    void reportFound(const GroupList &saved) const;
    void onCountChanged();
    void onSaved(bool isSaved);
    void finishRemoval(const QString &id);
    void countMoved(const Move &move, int count);
    void giveUp(Move &move);
    void finishMove(const std::shared_ptr<Move> &move, bool isMoved);
    void reportUnmoved();

    void open(const QString &id);
    void proceed();
    bool isCurrentSaved();
    void cancelSwitch();
    void reportUnsaved();
    void exchangeWindows();
    void readTarget(int tries);
    FutureChain::Observable<StoredGroup> prepare(const QFuture<StoredGroup> &reading);
    void loadWindows();
    void loadLater();
    void startSaving(const QString &reason);
    bool hasLostPictures() const;
    static void reportUnread(const QString &folder);

    PinnedWindows *m_windows;
    PinStore *m_store;
    QString m_historyFolder; // that of the start: the pictures of this run lie there
    GroupList m_list;
    QList<std::shared_ptr<Move>> m_moves;

    QString m_targetId;   // of the group that is about to become current
    QString m_preparedId; // whose pictures are decoded
    StoredGroup m_stored; // what its files held then
    QString m_removedId;  // of the current group, when it is to be deleted after the switch
    bool m_isPreparing = false;
    bool m_isOutdated = false;    // what was read of its files
    bool m_isKeepingCopy = false; // of its record, which is replaced then
    bool m_isLoaded = false;      // the windows of the first group are there
    bool m_isUnread = true;       // those of the current group are still in its file
    bool m_isExchanging = false;  // the list of windows isn't that of the current group
};
