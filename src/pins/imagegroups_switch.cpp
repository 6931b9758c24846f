#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "paster/pasteroptions.h"
#include "paster/picturereader.h"
#include "pins/grouprecord.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "pins/pinstore.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QDir>
#include <QTimer>

#include <algorithm>
#include <filesystem>
#include <iterator>

// Making another group current takes steps that wait for the disk. Whatever ends comes back to proceed(), which finds
// the next one. Until all is ready the former windows stay, then they change places in one turn of the event loop.

namespace {

constexpr int noticeTime = 6000;
constexpr int retryInterval = 30000;
constexpr int mostTries = 4; // to read pictures
constexpr int pauseBetweenTries = 500;

// Of a file that is there. Its disk may have been away just then.
bool isAnyUnread(const StoredGroup &group)
{
    const QStringList paths = group.picturePaths();
    return std::any_of(paths.begin(), paths.end(), [](const QString &path) {
        const PictureFile file = PictureReader::instance()->prepared(path);
        return file.image.isNull() && file.animation.isEmpty();
    });
}

} // namespace

bool ImageGroups::switchToGroup(int index)
{
    if (!PasterOptions::isBackupEnabled() || !m_list.contains(index) || m_windows->isCaptureInTheWay())
        return false;
    const QString id = m_list.groups().at(index).id;
    logging::info("Switching to the image group {}", index);
    if (id != m_list.currentId())
        open(id);
    else if (m_isLoaded)
        cancelSwitch(); // back to where the windows are
    return true;
}

int ImageGroups::previousGroup() const { return m_list.indexOf(m_list.previousId()); }

// Pressed several times, the key walks on from the group that was asked for last.
int ImageGroups::nextGroup() const
{
    const int pending = m_list.indexOf(m_targetId);
    const int base = pending < 0 ? m_list.current() : pending;
    return m_list.size() > 1 && base >= 0 ? (base + 1) % m_list.size() : -1;
}

QFuture<void> ImageGroups::whenSwitched() const
{
    return m_targetId.isEmpty() ? makeFinishedFuture() : FutureChain::observe(this, &ImageGroups::switched).future();
}

QFuture<void> ImageGroups::whenSettled() const { return m_isLoaded ? whenSwitched() : makeFinishedFuture(); }

void ImageGroups::open(const QString &id)
{
    m_targetId = id;
    proceed();
}

void ImageGroups::proceed()
{
    if (m_targetId.isEmpty() || m_isPreparing || !m_moves.isEmpty())
        return;
    const bool isReplaced = m_isLoaded && m_removedId != m_list.currentId();
    if (m_preparedId != m_targetId || m_isOutdated)
        readTarget(mostTries);
    else if (isReplaced && m_stored.isAway)
        reportUnsaved();
    else if (!isReplaced || isCurrentSaved())
        exchangeWindows();
}

void ImageGroups::readTarget(int tries)
{
    constexpr int longestAnswer = 5000; // ms; of a disk that may be slow
    m_isPreparing = true;
    m_isOutdated = false;
    const auto finish = [this, id = m_targetId, tries](const StoredGroup &group) {
        m_stored = group;
        if (tries > 1 && !group.isAway && id == m_targetId && isAnyUnread(group)) {
            QTimer::singleShot(pauseBetweenTries, this, [this, tries] {
                m_isPreparing = !m_targetId.isEmpty();
                if (m_isPreparing)
                    readTarget(tries - 1);
            });
            return;
        }
        m_isPreparing = false;
        m_preparedId = id;
        proceed();
    };
    const QFuture<StoredGroup> reading = runInBackground(WaitsFor::History, readGroup, folderOf(m_targetId));
    prepare(reading).context(this, finish);
    QTimer::singleShot(longestAnswer, this, [this, reading] {
        if (!reading.isFinished() && m_isLoaded && !m_targetId.isEmpty())
            reportUnsaved();
    });
}

// The pictures are decoded, too.
FutureChain::Observable<StoredGroup> ImageGroups::prepare(const QFuture<StoredGroup> &reading)
{
    PictureReader::instance()->forget(m_stored.picturePaths());
    const auto decode = [](const StoredGroup &group) {
        const QFuture<void> decoding = PictureReader::instance()->prepare(group.picturePaths(), group.detour);
        return FutureChain::observe(decoding).subscribe([group] { return group; }).future();
    };
    return FutureChain::observe(reading).context(this, decode);
}

bool ImageGroups::isCurrentSaved()
{
    if (m_isKeepingCopy)
        return false;
    if (!m_store->mayReplaceRecord()) { // the group's file must stay as it is
        if (m_windows->pasterCount() > 0)
            reportUnsaved();
        return m_windows->pasterCount() == 0;
    }
    if (!m_store->isSaved())
        m_store->saveSoon();
    return m_store->isSaved();
}

void ImageGroups::cancelSwitch()
{
    m_targetId.clear();
    m_removedId.clear();
    emit switched();
}

// The windows would be lost with the switch.
void ImageGroups::reportUnsaved()
{
    cancelSwitch();
    logging::warn("The image group stays: its windows can't be saved");
    showBubble({tr("Image group not changed"),
                tr("The images of this group can't be saved at the moment. They stay on the screen."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

void ImageGroups::exchangeWindows()
{
    const bool isSwitch = std::exchange(m_isLoaded, true);
    const QString formerId = m_list.currentId();
    m_isExchanging = true;
    if (isSwitch && m_removedId == formerId)
        emptyGroup(); // also of pictures that are still being written
    else if (isSwitch)
        m_windows->unload();
    m_list.setCurrent(m_list.indexOf(std::exchange(m_targetId, {})));
    m_preparedId.clear();
    m_store->setGroup(folderOf(m_list.currentId()));
    m_windows->adoptFolder(folderOf(m_list.currentId()));
    m_isUnread = false;
    loadWindows();
    m_isExchanging = false;
    onCountChanged();
    if (!m_removedId.isEmpty() && std::exchange(m_removedId, {}) == formerId) {
        m_list.remove(m_list.indexOf(formerId));
        finishRemoval(formerId);
    }
    if (isSwitch)
        m_windows->flashAfterSwitch();
    emit switched();
}

void ImageGroups::loadWindows()
{
    QString reason;
    if (m_stored.isAway || (m_stored.hasRecord && !m_stored.record.isReadable)) {
        loadLater();
        return;
    }
    if (m_stored.hasRecord) {
        if (!isRecordFormatSupported(m_stored.record.format))
            reason = unsupportedFormatReason(m_stored.record.format);
        else if (!m_windows->restore(m_stored).isWhole)
            reason = failedRecordsReason;
    }
    PictureReader::instance()->forget(m_stored.picturePaths());
    m_isUnread = false;
    onCountChanged();
    if (reason.isEmpty() && hasLostPictures())
        reason = failedRecordsReason;
    if (!reason.isEmpty())
        reportUnread(m_stored.folder);
    startSaving(reason);
}

// A disk may come back.
void ImageGroups::loadLater()
{
    const QString folder = m_windows->folder();
    if (!std::exchange(m_isUnread, true))
        reportUnread(folder);
    const auto load = [this, folder](const StoredGroup &group) {
        if (m_windows->folder() != folder || !m_isUnread || m_isPreparing) {
            PictureReader::instance()->forget(group.picturePaths());
            return;
        }
        m_stored = group;
        loadWindows();
    };
    QTimer::singleShot(retryInterval, this, [this, folder, load] {
        if (m_windows->folder() == folder && m_isUnread)
            prepare(runInBackground(WaitsFor::History, readGroup, folder)).context(this, load);
    });
}

// With a reason to keep a copy of the group's record file, it is replaced only when there is one.
void ImageGroups::startSaving(const QString &reason)
{
    if (reason.isEmpty()) {
        m_store->replaceRecord(m_stored, m_windows->pictures());
        return;
    }
    const QString folder = m_windows->folder();
    const auto keepCopy = [path = folder + u'/' + groupFilePrefix, reason] {
        return isHistoryThere() && keepCopyOfRecordFile(path, reason);
    };
    m_isKeepingCopy = true;
    const auto go = [this, folder, reason](bool isKept) {
        m_isKeepingCopy = false;
        if (m_windows->folder() != folder || m_store->mayReplaceRecord()) {
            proceed();
            return;
        }
        if (isKept) {
            m_store->replaceRecord(m_stored, m_windows->pictures());
            return;
        }
        QTimer::singleShot(retryInterval, this, [this, folder, reason] {
            if (m_windows->folder() == folder && !m_store->mayReplaceRecord())
                startSaving(reason);
        });
        proceed();
    };
    FutureChain::observe(runInBackground(WaitsFor::History, keepCopy)).context(this, go);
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
bool ImageGroups::hasLostPictures() const
{
    const QSet<QString> known = m_windows->pictures() + m_stored.released;
    return !m_stored.hasKeptCopies && std::any_of(m_stored.pictures.begin(), m_stored.pictures.end(),
                                                  [&known](const QString &name) { return !known.contains(name); });
}
