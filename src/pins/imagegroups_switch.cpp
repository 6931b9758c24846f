#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "paster/pasteroptions.h"
#include "pins/grouprecord.h"
#include "pins/imagegroups.h"
#include "pins/pendingswitch.h"
#include "pins/pinnedwindows.h"
#include "pins/pinstore.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QTimer>

#include <algorithm>

// Making another group current waits for the disk. Whatever ends comes back to proceed(). Until all is ready the former
// windows stay, then they change places in one turn of the event loop.

namespace {

constexpr int noticeTime = 6000;
constexpr int retryInterval = 30000;

} // namespace

bool ImageGroups::switchToGroup(int index)
{
    if (!PasterOptions::isBackupEnabled() || !m_list.contains(index) || m_windows->isCaptureInTheWay())
        return false;
    const QString id = m_list.groups().at(index).id;
    logging::info("Switching to the image group {}", index);
    if (id != m_list.currentId())
        open(id, m_switch && m_switch->removesFormer);
    else
        endSwitch(); // back to where the windows are
    return true;
}

int ImageGroups::previousGroup() const { return m_list.indexOf(m_list.previousId()); }

// Pressed several times, the key walks on from the group that was asked for last.
int ImageGroups::nextGroup() const
{
    const int pending = m_switch ? m_list.indexOf(m_switch->targetId()) : -1;
    const int base = pending < 0 ? m_list.current() : pending;
    return m_list.size() > 1 && base >= 0 ? (base + 1) % m_list.size() : -1;
}

QFuture<void> ImageGroups::whenSwitched() const
{
    const bool isBusy = m_switch || m_state == State::Starting || m_state == State::Loading;
    return isBusy ? FutureChain::observe(this, &ImageGroups::switched).future() : makeFinishedFuture();
}

QFuture<void> ImageGroups::whenSettled() const { return isAnyShown() ? whenSwitched() : makeFinishedFuture(); }

void ImageGroups::open(const QString &id, bool removesFormer)
{
    if (m_switch && m_switch->targetId() == id) {
        m_switch->removesFormer = removesFormer;
        return;
    }
    dropSwitch();
    m_switch = new PendingSwitch(folderOf(id), this);
    m_switch->removesFormer = removesFormer;
    connect(m_switch, &PendingSwitch::ready, this, &ImageGroups::proceed);
    connect(m_switch, &PendingSwitch::timedOut, this, &ImageGroups::refuseSwitch);
    m_switch->read();
}

// It may be the sender.
void ImageGroups::dropSwitch()
{
    if (PendingSwitch *dropped = std::exchange(m_switch, nullptr)) {
        dropped->disconnect(this);
        dropped->deleteLater();
    }
}

void ImageGroups::endSwitch()
{
    dropSwitch();
    if (m_state == State::Starting)
        loadFirst(); // it was to be another one
    else if (m_state != State::Loading)
        emit switched();
}

void ImageGroups::proceed()
{
    if (!m_switch || !m_switch->group() || !m_moves.isEmpty() || m_state == State::Loading)
        return;
    const bool isFormerKept = isAnyShown() && !m_switch->removesFormer;
    if (isFormerKept && m_switch->group()->stored.isAway)
        refuseSwitch();
    else if (!isFormerKept || isCurrentSaved())
        exchangeWindows();
}

bool ImageGroups::isCurrentSaved()
{
    if (m_state == State::KeepingCopy)
        return false;
    if (!m_store->mayReplaceRecord()) { // the group's file must stay as it is
        if (m_windows->pasterCount() > 0)
            refuseSwitch();
        return m_windows->pasterCount() == 0;
    }
    if (m_store->isSaved())
        return true;
    m_store->saveSoon();
    if (m_store->isStalled()) // the disk has just kept silent
        refuseSwitch();
    return false;
}

// The windows would be lost with the switch.
void ImageGroups::refuseSwitch()
{
    endSwitch();
    logging::warn("The image group stays: its windows can't be saved");
    showBubble({tr("Image group not changed"),
                tr("The images of this group can't be saved at the moment. They stay on the screen."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

void ImageGroups::exchangeWindows()
{
    const bool isFirst = !isAnyShown();
    const bool isFormerRemoved = m_switch->removesFormer;
    const QString formerId = m_list.currentId();
    const PreparedGroup::Share group = m_switch->group();
    m_state = State::Exchanging;
    if (isFormerRemoved && !isFirst)
        emptyGroup(); // also of pictures that are still being written
    else if (!isFirst)
        m_windows->unload();
    m_list.setCurrent(m_list.indexOf(m_switch->targetId()));
    m_store->setGroup(folderOf(m_list.currentId()));
    m_windows->adoptFolder(folderOf(m_list.currentId()));
    loadWindows(group->stored);
    onCountChanged();
    if (isFormerRemoved) {
        m_list.remove(m_list.indexOf(formerId));
        finishRemoval(formerId);
    }
    if (!isFirst)
        m_windows->flashAfterSwitch();
    endSwitch();
}

void ImageGroups::loadFirst()
{
    m_state = State::Starting;
    const auto load = [this](const StoredGroup &group) {
        if (m_state == State::Starting && !m_switch) // else the user has asked for another one
            loadGradually(group);
    };
    FutureChain::observe(runInBackground(WaitsFor::History, readGroup, folderOf(m_list.currentId())))
        .context(this, load);
}

// Reading all pictures may take a while.
void ImageGroups::loadGradually(const StoredGroup &group)
{
    if (group.isAway || !group.record.isReadable || !isRecordFormatSupported(group.record.format)) {
        m_state = State::Exchanging;
        loadWindows(group);
        emit switched();
        return;
    }
    m_state = State::Loading;
    m_store->expect(group);
    const auto finish = [this, group](const GroupReading &reading) {
        StoredGroup restored = group;
        restored.released += reading.pictures; // some windows may have been closed meanwhile
        finishLoading(restored, reading.isWhole ? QString() : failedRecordsReason);
        if (m_switch)
            proceed();
        else
            emit switched();
    };
    FutureChain::observe(m_windows->restoreGradually(std::make_shared<const PreparedGroup>(group)))
        .context(this, finish);
}

void ImageGroups::loadWindows(const StoredGroup &group)
{
    if (group.isAway || (group.hasRecord && !group.record.isReadable)) {
        loadLater();
        return;
    }
    QString reason;
    if (group.hasRecord) {
        if (!isRecordFormatSupported(group.record.format))
            reason = unsupportedFormatReason(group.record.format);
        else if (!m_windows->restore(group).isWhole)
            reason = failedRecordsReason;
    }
    finishLoading(group, reason);
}

void ImageGroups::finishLoading(const StoredGroup &group, QString reason)
{
    m_state = State::Loaded;
    onCountChanged();
    if (reason.isEmpty() && hasLostPictures(group))
        reason = failedRecordsReason;
    if (!reason.isEmpty())
        reportUnread(group.folder);
    startSaving(group, reason);
}

// A disk may come back.
void ImageGroups::loadLater()
{
    const QString folder = m_windows->folder();
    if (std::exchange(m_state, State::Unread) != State::Unread)
        reportUnread(folder);
    const auto isWanted = [this, folder] { return m_windows->folder() == folder && m_state == State::Unread; };
    const auto load = [this, isWanted](const PreparedGroup::Share &group) {
        if (isWanted())
            loadWindows(group->stored);
    };
    QTimer::singleShot(retryInterval, this, [this, folder, isWanted, load] {
        if (isWanted())
            FutureChain::observe(runInBackground(WaitsFor::History, readGroup, folder))
                .subscribe(&PreparedGroup::decode)
                .context(this, load);
    });
}

// With a reason to keep a copy of the group's record file, it is replaced only when there is one.
void ImageGroups::startSaving(const StoredGroup &group, const QString &reason)
{
    if (reason.isEmpty()) {
        m_store->replaceRecord(group, m_windows->pictures());
        return;
    }
    const auto keepCopy = [path = group.folder + u'/' + groupFilePrefix, reason] {
        return isHistoryThere() && keepCopyOfRecordFile(path, reason);
    };
    const auto isWanted = [this, folder = group.folder] {
        return m_windows->folder() == folder && !m_store->mayReplaceRecord();
    };
    const auto goOn = [this, group, reason, isWanted](bool isKept) {
        if (!isWanted())
            return;
        m_state = State::Loaded;
        if (isKept) {
            m_store->replaceRecord(group, m_windows->pictures());
            return;
        }
        QTimer::singleShot(retryInterval, this, [this, group, reason, isWanted] {
            if (isWanted())
                startSaving(group, reason);
        });
        proceed();
    };
    m_state = State::KeepingCopy;
    FutureChain::observe(runInBackground(WaitsFor::History, keepCopy)).context(this, goOn);
}

void ImageGroups::reportUnread(const QString &folder)
{
    showBubble({tr("Pinned images not restored"),
                tr("Some pinned images couldn't be read. What is left of them is kept in %1.").arg(folder),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

// Those that the record doesn't name go after the next save when they were released. Else the record is missing or
// older than they are: the user is told once, as long as a kept copy of the record lies beside them.
bool ImageGroups::hasLostPictures(const StoredGroup &group) const
{
    const QSet<QString> known = m_windows->pictures() + group.released;
    return !group.hasKeptCopies && std::any_of(group.pictures.begin(), group.pictures.end(),
                                               [&known](const QString &name) { return !known.contains(name); });
}
