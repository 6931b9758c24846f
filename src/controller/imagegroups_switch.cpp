#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "controller/groupfile.h"
#include "controller/groupsaver.h"
#include "controller/imagegroups.h"
#include "controller/pinnedwindows.h"
#include "paster/pasteroptions.h"
#include "paster/picturestore.h"
#include "utils/async/futurechain.h"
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

// Also when it can't be read.
bool isThere(const QString &path)
{
    std::error_code error;
    return std::filesystem::status(QFile::encodeName(path).constData(), error).type() !=
           std::filesystem::file_type::not_found;
}

QStringList picturesIn(const QString &folder)
{
    QStringList paths;
    for (const QString &name : QDir(folder).entryList({QStringLiteral("pin-*")}, QDir::Files))
        paths << folder + u'/' + name;
    return paths;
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
    if (m_targetId.isEmpty() || m_isPreparing)
        return;
    if (m_preparedId != m_targetId) {
        m_isPreparing = true;
        PictureStore::instance()->forget(m_pictures);
        m_pictures = picturesIn(folderOf(m_targetId));
        const auto finish = [this, id = m_targetId] {
            m_isPreparing = false;
            m_preparedId = id;
            proceed();
        };
        FutureChain::observe(PictureStore::instance()->prepare(m_pictures)).context(this, finish);
        return;
    }
    if (!m_isLoaded || m_removedId == m_list.currentId() || isCurrentSaved())
        exchangeWindows();
}

bool ImageGroups::isCurrentSaved()
{
    if (!isHistoryThere() || !m_windows->keepPictures()) {
        if (!PictureStore::instance()->isWriting())
            reportUnsaved();
        return false;
    }
    if (m_saver->folder().isEmpty()) { // the group's file must stay as it is
        if (m_windows->pasterCount() > 0)
            reportUnsaved();
        return m_windows->pasterCount() == 0;
    }
    if (!m_saver->isSaved())
        m_saver->saveSoon();
    return m_saver->isSaved();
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
    m_saver->setFolder({});
    m_isExchanging = true;
    if (isSwitch && m_removedId == formerId)
        emptyGroup(); // also of pictures that are still being written
    else if (isSwitch)
        m_windows->unload();
    m_list.setCurrent(m_list.indexOf(std::exchange(m_targetId, {})));
    m_preparedId.clear();
    m_windows->adoptFolder(folderOf(m_list.currentId()));
    m_isUnread = false;
    loadWindows();
    PictureStore::instance()->forget(m_pictures);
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
    const QString folder = m_windows->folder();
    const QString path = folder + u'/' + groupFilePrefix;
    QString reason;
    if (isThere(path) || !isHistoryThere()) {
        const RecordContent record = readRecordFile(path, groupRecordTag);
        if (!record.isReadable) {
            loadLater();
            return;
        }
        if (!isRecordFormatSupported(record.format))
            reason = unsupportedFormatReason(record.format);
        else if (!m_windows->restore(record).isWhole)
            reason = failedRecordsReason;
    }
    if (!reason.isEmpty() && !isHistoryThere()) { // nor are the pictures
        m_windows->unload();
        loadLater();
        return;
    }
    m_isUnread = false;
    onCountChanged();
    if (reason.isEmpty() && hasLostPictures())
        reason = failedRecordsReason;
    if (!reason.isEmpty())
        reportUnread(folder);
    startSaving(reason);
}

// A disk may come back.
void ImageGroups::loadLater()
{
    const QString folder = m_windows->folder();
    if (!std::exchange(m_isUnread, true))
        reportUnread(folder);
    m_windows->setRecordBlocked(true);
    QTimer::singleShot(retryInterval, this, [this, folder] {
        if (m_windows->folder() == folder && m_isUnread)
            loadWindows();
    });
}

// With a reason to keep a copy of the group's record file, it is replaced only when there is one.
void ImageGroups::startSaving(const QString &reason)
{
    const QString folder = m_windows->folder();
    const bool isFree = reason.isEmpty() || keepCopyOfRecordFile(folder + u'/' + groupFilePrefix, reason);
    m_windows->setRecordBlocked(!isFree);
    if (isFree) {
        m_saver->setFolder(folder);
        m_saver->saveSoon();
        return;
    }
    QTimer::singleShot(retryInterval, this, [this, folder, reason] {
        if (m_windows->folder() == folder && m_saver->folder().isEmpty())
            startSaving(reason);
    });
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
    const QString folder = m_windows->folder();
    const QSet<QString> used = m_windows->picturePaths();
    QStringList unnamed;
    std::copy_if(m_pictures.begin(), m_pictures.end(), std::back_inserter(unnamed), [&used](const QString &path) {
        return !used.contains(path) && QFileInfo::exists(path); // one that was given up may just have gone
    });
    const QStringList released = PictureStore::releasedAmong(unnamed);
    for (const QString &path : released)
        PictureStore::instance()->release(path);
    return released.size() < unnamed.size() && keptRecordsIn(folder).isEmpty();
}
