/*
 * Creates, names, removes and fills the image groups, and ties the windows on the screen to the
 * folder of the current group. start() or onBackupSwitched() leads to takeOver(), which sets the
 * list, then points the store and the windows to the same folder, then has it read. Work on the
 * disk runs in the background and its answers come back to this object later, so they look a group
 * up again by its id: an index may stand for another group by then. Finished saves and moves end
 * in proceed(), which goes on with a switch that waited for them.
 */
#include "pins/imagegroups.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "pins/grouprecord.h"
#include "pins/housekeeping.h"
#include "pins/pendingmove.h"
#include "pins/pendingswitch.h"
#include "pins/pinnedwindows.h"
#include "pins/pinstore.h"
#include "settings/globals.h"
#include "ui/windows/messageboxes.h"
#include "ui_newgroup.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/async/timerfuture.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QFileInfo>
#include <QInputDialog>
#include <QTimer>

#include <algorithm>

namespace {

// In milliseconds, as QTimer takes them: half a minute until the next search for a history that
// wasn't there.
constexpr int retryInterval = 30000;
constexpr int noticeTime = 6000;
// Bounds the wait for a new group's folder and for the look at groups that are to be removed.
constexpr int longestAnswer = 5000; // of the disk

struct UnusedGroups
{
    // Those of the given groups whose folders hold no windows. The user is asked about the others.
    QStringList ids;
    bool isHistoryThere = false;
};

UnusedGroups findUnused(const QString &historyFolder, QStringList ids)
{
    ids.removeIf([&historyFolder](const QString &id) { return !holdsNoWindows(historyFolder + u'/' + id); });
    // Asked after the folders were looked at, so that a disk that went away in between makes the
    // whole answer void.
    return {ids, isHistoryThere()};
}

} // namespace

ImageGroups::ImageGroups(PinnedWindows *windows, QObject *parent)
    : QObject(parent), m_windows(windows), m_store(new PinStore(windows, this)),
      m_historyFolder(QFileInfo(historyFilePath()).path())
{
    connect(windows, &PinnedWindows::countChanged, this, &ImageGroups::onCountChanged);
    connect(windows, &PinnedWindows::moveToGroupRequest, this, &ImageGroups::moveToGroup);
    connect(m_store, &PinStore::finished, this, &ImageGroups::onSaved);
    // A stalled save counts as a failed one. Otherwise a switch would go on waiting for it.
    connect(m_store, &PinStore::stalled, this, [this] { onSaved(false); });
}

void ImageGroups::start(const GroupList &saved)
{
    // This search runs in the calling thread, unlike the one in onBackupSwitched(). With backups
    // off the list stays as it is and the state remains None.
    if (PasterOptions::isBackupEnabled())
        takeOver(findGroups(saved, m_historyFolder));
}

// A group without its record tells so when it becomes current. Nobody may do that who doesn't know of the group.
void ImageGroups::takeOver(const FoundGroups &found)
{
    // The list comes first, because the folders below are derived from its current group, and
    // loadFirst() reads that same folder.
    m_list = found.list;
    for (const QString &folder : found.withoutRecord)
        reportUnread(folder);
    m_store->setGroup(folderOf(m_list.currentId()));
    m_windows->adoptFolder(folderOf(m_list.currentId()));
    loadFirst();
}

bool ImageGroups::saveNow() { return m_store->saveNow(); }

void ImageGroups::onBackupSwitched()
{
    // Switching off changes nothing here: the list and its current group stay, and switching on
    // again finds them.
    if (!PasterOptions::isBackupEnabled())
        return;
    // The groups are known already, so only the record has to catch up with the windows.
    if (m_list.current() >= 0) {
        m_store->saveSoon();
        return;
    }
    // Runs in another thread and therefore gets a copy of the path. An empty optional means that
    // the history is away, which is not the same as a history without groups.
    const auto find = [history = m_historyFolder] {
        return isHistoryThere() ? std::optional(findGroups({}, history)) : std::nullopt;
    };
    const auto takeFound = [this](const std::optional<FoundGroups> &found) {
        // Backups may be off again by now. Switched twice in a row, two searches may be under way;
        // the second to end finds a current group and must not replace the list.
        if (!PasterOptions::isBackupEnabled() || m_list.current() >= 0)
            return;
        if (found)
            takeOver(*found);
        else
            QTimer::singleShot(retryInterval, this, &ImageGroups::onBackupSwitched);
    };
    FutureChain::observe(runInBackground(WaitsFor::History, find)).context(this, takeFound);
}

// Something that a switch may have waited for
void ImageGroups::onSaved(bool isSaved)
{
    // A failed save matters only to a switch that would take shown windows away. Before the first
    // group is shown there are none to lose, and the switch goes on waiting for its own file.
    if (isSaved)
        proceed();
    else if (m_switch && isAnyShown())
        refuseSwitch();
}

QString ImageGroups::folderOf(const QString &id) const { return m_historyFolder + u'/' + id; }

// What others ask about the groups

QString ImageGroups::groupDisplayTitle(const ImageGroup &group)
{
    return group.title.isEmpty() ? tr("Untitled group") : group.title;
}

QString ImageGroups::currentTitle() const
{
    // The index is -1 while there are no groups, which gives an empty title.
    return m_list.contains(m_list.current()) ? groupDisplayTitle(m_list.groups().at(m_list.current())) : QString();
}

int ImageGroups::indexOfGroupByTitle(const QString &title) const
{
    // Compares the titles as they are displayed, so the translated "Untitled group" finds a group
    // without a title. Of several equal titles the first in the list wins.
    const QList<ImageGroup> &groups = m_list.groups();
    const auto found = std::find_if(groups.begin(), groups.end(),
                                    [&title](const ImageGroup &group) { return groupDisplayTitle(group) == title; });
    return found == groups.end() ? -1 : int(found - groups.begin());
}

void ImageGroups::getImageGroupsInfo(QList<ImageGroupInfo> &infos) const
{
    infos.clear();
    // Without backups all windows are passed off as one current group that has no title.
    if (!PasterOptions::isBackupEnabled()) {
        infos << ImageGroupInfo{{}, m_windows->pasterCount(), true};
        return;
    }
    for (const ImageGroup &group : m_list.groups())
        infos << ImageGroupInfo{groupDisplayTitle(group), group.pasterCount, group.id == m_list.currentId()};
}

void ImageGroups::onCountChanged()
{
    // During a switch the windows belong to neither group for a while. Counted then, a former
    // group of 5 would be listed with 0 once its windows are unloaded. finishLoading() calls this
    // again when the new ones are there.
    if (m_state == State::Exchanging)
        return;
    if (isAnyShown() && m_state != State::Unread) // else the group would pass for an empty one
        m_list.setPasterCount(m_list.current(), m_windows->pasterCount());
    emit groupsUpdated();
}

// Making and naming groups

// It is there at once. Its folder follows, before anything else that happens in the history.
int ImageGroups::createGroup(const QString &title)
{
    if (!PasterOptions::isBackupEnabled())
        return -1;
    int index = -1;
    while (index < 0)
        index = m_list.append({randomGroupId(), 0, title});
    // Kept for the answer from the disk, since the index may have shifted until then.
    const QString id = m_list.groups().at(index).id;
    const auto create = [folder = folderOf(id), title] {
        // A folder that exists already counts as a failure, so that the empty record never
        // replaces one that lies there.
        return !QFileInfo::exists(folder) && ensureDirExists(folder) &&
               writeRecordFile(folder + u'/' + groupFilePrefix, groupRecordTag, GroupRecord().toBody(), title);
    };
    const auto creating = FutureChain::observe(runInBackground(WaitsFor::History, create))
                              .context(this,
                                       [this, id](bool isCreated) {
                                           if (!isCreated)
                                               dropUncreated(id);
                                           // Handed on, because m_creation is made from this
                                           // result.
                                           return isCreated;
                                       })
                              .future();
    // result() would block on a future that isn't finished. When the time is up without an answer,
    // this says false, but the creation goes on and the group stays listed unless it fails later.
    const auto answer = [creating] { return creating.resultCount() > 0 && creating.result(); };
    m_creation = FutureChain::observe(settledWithin(QFuture<void>(creating), longestAnswer)).subscribe(answer).future();
    emit groupsUpdated();
    return index;
}

// The current one stays: its windows are safe elsewhere until there is room.
void ImageGroups::dropUncreated(const QString &id)
{
    const int index = m_list.indexOf(id);
    // It may have been removed before the failure was known.
    if (index < 0 || index == m_list.current())
        return;
    logging::warn("The image group {} couldn't be created", m_list.groups().at(index).title);
    // Ended before the group leaves the list, else the switch would look for an id that has no
    // index any more.
    if (m_switch && m_switch->targetId() == id)
        endSwitch();
    m_list.remove(index);
    emit groupsUpdated();
    showBubble({tr("Image group not created"),
                tr("Its folder couldn't be written to %1.").arg(m_historyFolder),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

int ImageGroups::showNewGroupDialog(QWidget *parent)
{
    if (!PasterOptions::isBackupEnabled())
        return -1;
    constexpr int nameWidth = 260;
    // On the heap, since the parent may go while it is open.
    const QPointer<QDialog> dialog = new QDialog(parent, Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint |
                                                             Qt::WindowCloseButtonHint | Qt::WindowStaysOnTopHint);
    Ui::newgroup form;
    form.setupUi(dialog);
    form.le_name->setMinimumWidth(scaled(nameWidth));
    // The form lives on the stack. Taking it by reference works because exec() returns before this
    // function does.
    connect(form.buttonBox, &QDialogButtonBox::accepted, dialog, [&form, dialog = dialog.data()] {
        if (form.le_name->text().isEmpty())
            QMessageBox::information(dialog, QStringLiteral("Corvella"), tr("The group title should not be empty."));
        else
            dialog->accept();
    });
    // exec() runs its own event loop, in which the parent may delete the dialog. The pointer is
    // null then, the fields of the form are gone too, and it counts as cancelled.
    const bool isAccepted = dialog->exec() == QDialog::Accepted && dialog;
    const int index = isAccepted ? createGroup(form.le_name->text()) : -1;
    if (index >= 0 && form.cb_activate->isChecked())
        switchToGroup(index);
    delete dialog;
    return index;
}

bool ImageGroups::renameGroup(int index, const QString &title)
{
    if (!PasterOptions::isBackupEnabled() || !m_list.contains(index))
        return false;
    // A copy, since the list may change while the input dialog is open.
    const ImageGroup group = m_list.groups().at(index);
    QString newTitle = title;
    const QString formerTitle = groupDisplayTitle(group);
    // Only an empty title opens the dialog. Cancelling it leaves the title empty, which ends below
    // without a change. In the label "R&D" becomes "R&&D", or the & would mark a shortcut key.
    if (newTitle.isEmpty())
        newTitle = QInputDialog::getText(
            nullptr, tr("Rename group"),
            tr("New title of the group \"%1\":").arg(QString(formerTitle).replace('&', QLatin1String("&&"))),
            QLineEdit::Normal, formerTitle, nullptr,
            Qt::Dialog | Qt::WindowTitleHint | Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint |
                Qt::WindowStaysOnTopHint);
    if (newTitle.isEmpty() || m_list.indexOf(group.id) < 0)
        return false;
    m_list.setTitle(m_list.indexOf(group.id), newTitle);
    emit groupsUpdated();
    return true;
}

void ImageGroups::setGroupOrder(const QStringList &groupIds)
{
    if (m_list.reorder(groupIds))
        emit groupsUpdated();
}

// Removing

void ImageGroups::emptyGroup()
{
    // Goes through its own list, so that destroying a window can't disturb the loop.
    const QList<Paster *> windows = m_windows->windows();
    for (Paster *window : windows)
        m_windows->destroy(window);
}

bool ImageGroups::removeGroup(int index, bool confirm)
{
    // True means only that the removal was asked for: the disk may not answer, and the user may
    // still say no.
    if (!PasterOptions::isBackupEnabled() || !m_list.contains(index) || isOnlyOneUnused())
        return false;
    removeGroups({m_list.groups().at(index).id}, confirm);
    return true;
}

// There is always one.
bool ImageGroups::isOnlyOneUnused() const
{
    // Removing such a group would be pointless, as removeNow() would put another empty one without
    // a title in its place.
    return m_list.size() == 1 && m_list.groups().constFirst().title.isEmpty() && m_windows->pasterCount() == 0;
}

// Their disk may be away. It also tells which of them hold no windows, and go without a question.
void ImageGroups::removeGroups(const QStringList &ids, bool confirm)
{
    if (!PasterOptions::isBackupEnabled() || ids.isEmpty())
        return;
    // Keeps the list as it was at the request. Leave to remove without a question holds only for a
    // group that still equals its entry there; one that has changed since is asked about.
    const auto remove = [this, ids, confirm, asked = m_list](const std::optional<UnusedGroups> &unused) {
        // Without an answer nobody knows what the groups hold, so none of them is removed.
        if (!unused || !unused->isHistoryThere) {
            reportUnremoved();
            return;
        }
        QStringList ordered = ids; // the current one last, so that one that stays takes its place
        std::stable_partition(ordered.begin(), ordered.end(),
                              [this](const QString &id) { return id != m_list.currentId(); });
        for (const QString &id : std::as_const(ordered)) {
            // Looked up in each round, as the list may have changed during an earlier question. An
            // id that is gone gives a default group with an empty id, which is skipped.
            const ImageGroup group = m_list.groups().value(m_list.indexOf(id));
            const bool isAgreed = !confirm && group == asked.groups().value(asked.indexOf(id));
            if (!group.id.isEmpty() && (isAgreed || mayRemove(group, unused->ids.contains(id))))
                removeNow(id);
        }
    };
    const auto look = [history = m_historyFolder, ids] { return findUnused(history, ids); };
    FutureChain::observe(askDiskLater(m_historyFolder, longestAnswer, look)).context(this, remove);
}

bool ImageGroups::mayRemove(const ImageGroup &group, bool isUnused)
{
    // Both the list and the disk must say that it is empty. With a count of 0 but windows in its
    // file, the user is asked.
    return (group.pasterCount <= 0 && isUnused) ||
           askConfirmation(
               tr("Remove image group"),
               tr("Do you want to remove the group \"%1\" with all its images?").arg(groupDisplayTitle(group)), {}, {},
               QMessageBox::Cancel, nullptr);
}

// Another group may have become the current one while the user was asked.
void ImageGroups::removeNow(const QString &id)
{
    if (m_list.indexOf(id) < 0 || isOnlyOneUnused())
        return;
    // Tried on a copy, to learn which group would become current. The real list keeps the group
    // until exchangeWindows() has loaded the other one and then removes it. With nothing left, a
    // new group without a title becomes the target.
    GroupList rest = m_list;
    rest.remove(m_list.indexOf(id));
    if (id == m_list.currentId()) {
        open(rest.size() == 0 ? m_list.groups().at(createGroup({})).id : rest.currentId(), true);
        return;
    }
    if (m_switch && m_switch->targetId() == id)
        endSwitch();
    m_list = rest;
    finishRemoval(id);
}

// The list without the group is saved before anything of it is deleted.
void ImageGroups::finishRemoval(const QString &id)
{
    emit removed();
    emit groupsUpdated();
    // Behind the last save, which would bring the folder back.
    std::ignore = runInBackground(WaitsFor::History, removeGroupFolder, folderOf(id));
}

void ImageGroups::reportUnremoved()
{
    showBubble({tr("Image group not removed"),
                tr("The disk with its images doesn't answer."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

void ImageGroups::clearEmptyGroups()
{
    QStringList empty;
    for (const ImageGroup &group : m_list.groups()) {
        if (group.pasterCount <= 0)
            empty << group.id;
    }
    // The counts in the list only preselect. A group whose file holds windows after all is still
    // asked about.
    removeGroups(empty, true);
}

// Moving windows to a group that isn't loaded

void ImageGroups::moveToGroup(const QList<Paster *> &windows, int index)
{
    if (!PasterOptions::isBackupEnabled() || windows.isEmpty())
        return;
    // Guarded pointers, since windows may close while the dialog for a new group is open.
    QList<QPointer<Paster>> moved(windows.begin(), windows.end());
    const int target = index < 0 ? showNewGroupDialog(windows.first()) : index;
    // A cancelled dialog gives -1, which the list doesn't contain.
    if (!m_list.contains(target) || target == m_list.current())
        return;
    const QList<Paster *> present = m_windows->windows();
    // Drops what is no longer among the windows, including pointers that have become null.
    moved.removeIf([&present](const QPointer<Paster> &window) { return !present.contains(window); });
    if (moved.isEmpty())
        return;
    auto *move = new PendingMove(moved, m_list.groups().at(target).id, this);
    // As long as a move is listed here, proceed() holds back every switch.
    m_moves << move;
    // Counted in advance: a group of 4 shows 7 as soon as 3 windows are on their way, and
    // finishMove() takes the 3 off again if that fails.
    countMoved(move->targetId, int(moved.size()));
    connect(move, &PendingMove::ended, this, [this, move](bool isMoved) { finishMove(move, isMoved); });
    move->start(folderOf(move->targetId), folderOf(m_list.currentId()));
    m_windows->setAside(moved, true); // whatever happened to them now wouldn't be moved
}

void ImageGroups::countMoved(const QString &targetId, int count)
{
    if (const int target = m_list.indexOf(targetId); target >= 0)
        m_list.setPasterCount(target, m_list.groups().at(target).pasterCount + count);
}

// A window is there until its record stands in the other group's file.
void ImageGroups::finishMove(PendingMove *move, bool isMoved)
{
    // Must go before proceed() is called below, which returns at once while any move is listed.
    m_moves.removeOne(move);
    if (!isMoved)
        countMoved(move->targetId, -int(move->windows.size()));
    if (isMoved && m_list.indexOf(move->targetId) >= 0) { // else it was removed meanwhile
        for (const QPointer<Paster> &window : move->windows) {
            if (window)
                m_windows->destroy(window);
        }
    } else {
        // They stay in this group and can be used again, also when the move succeeded but its
        // target is gone.
        m_windows->setAside(move->windows, false);
        reportUnmoved();
    }
    m_store->save(); // until then they are in both groups
    // The waiting switch may have read the target's file before the windows were added. Without
    // reading it again they would be missing after the switch.
    if (m_switch && m_switch->targetId() == move->targetId)
        m_switch->read(); // there is more in its file now
    else
        proceed();
}

void ImageGroups::reportUnmoved()
{
    showBubble({tr("Images not moved"),
                tr("They couldn't be saved in the other group and stay where they are."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}
