#include "controller/groupsaver.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "controller/groupfile.h"
#include "controller/pinnedwindows.h"
#include "paster/pasteroptions.h"
#include "paster/picturestore.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

namespace {

constexpr int saveInterval = 30000;
constexpr int drawingInterval = 300; // what hides a secret is to outlast the program

bool writeGroup(const QString &folder, const PinnedWindows::Records &records)
{
    if (!ensureDirExists(folder))
        return false;
    PictureStore::writeReleased(folder, records.released); // before the record stops naming them
    return writeRecordFile(folder + u'/' + groupFilePrefix, groupRecordTag, records.body,
                           QStringLiteral("pinned windows"));
}

} // namespace

GroupSaver::GroupSaver(PinnedWindows *windows, QObject *parent) : QObject(parent), m_windows(windows)
{
    m_soon.setSingleShot(true);
    m_soon.setInterval(0);
    m_window.setSingleShot(true);
    m_window.setInterval(saveInterval);
    m_drawn.setSingleShot(true);
    m_drawn.setInterval(drawingInterval);
    connect(&m_soon, &QTimer::timeout, this, &GroupSaver::startWriting);
    connect(&m_drawn, &QTimer::timeout, this, &GroupSaver::saveSoon);
    connect(&m_window, &QTimer::timeout, this, [this] {
        if (m_isChanged)
            startWriting();
    });
    connect(windows, &PinnedWindows::changed, this, &GroupSaver::changed);
    connect(windows, &PinnedWindows::saveNeeded, this, &GroupSaver::saveSoon);
    connect(windows, &PinnedWindows::drawn, this, [this] {
        if (!m_drawn.isActive())
            m_drawn.start();
    });
    connect(PictureStore::instance(), &PictureStore::written, this, [this](bool isWritten) {
        if (!isWritten && !isHistoryThere())
            saveSoon(); // elsewhere
    });
}

void GroupSaver::setFolder(const QString &folder)
{
    m_folder = folder;
    m_isChanged = false;
    m_isUrgent = false;
    m_soon.stop();
    m_window.stop();
}

void GroupSaver::changed()
{
    m_isChanged = true;
    if (!m_window.isActive())
        saveSoon();
}

void GroupSaver::saveSoon()
{
    m_isChanged = true;
    m_isUrgent = true;
    if (!m_soon.isActive())
        m_soon.start();
}

void GroupSaver::startWriting()
{
    if (m_writing || !PasterOptions::isBackupEnabled())
        return; // whoever ends the one or the other looks for changes
    const QString folder = m_windows->savingFolder();
    if (m_folder.isEmpty() && !m_windows->isDetour(folder))
        return;
    const PinnedWindows::Records records = m_windows->records(folder);
    m_isChanged = false;
    m_isUrgent = false;
    m_window.start();
    m_writing = runInBackground(WaitsFor::OwnFiles, writeGroup, folder, records);
    const auto finish = [this, ticket = ++m_ticket, folder, pictures = records.pictures](bool isWritten) {
        if (ticket == m_ticket)
            finishWriting(folder, pictures, isWritten);
    };
    FutureChain::observe(*m_writing).context(this, finish);
}

void GroupSaver::finishWriting(const QString &folder, const QSet<QString> &pictures, bool isWritten)
{
    m_writing.reset();
    settle(folder, pictures, isWritten);
    if (isWritten && !m_windows->isDetour(folder))
        m_failureTold = false;
    else
        tellFailure();
    const bool isLost = !isWritten && !m_windows->isDetour(folder) && !isHistoryThere();
    if (m_isUrgent || isLost)
        saveSoon();
    emit finished(isWritten);
}

// What isn't in its place yet is tried again with the next changes, or when their time is over.
void GroupSaver::settle(const QString &folder, const QSet<QString> &pictures, bool isWritten)
{
    m_isChanged = m_isChanged || !isWritten || m_windows->isDetour(folder);
    if (isWritten)
        PictureStore::instance()->recorded(folder, pictures);
    if (isWritten && folder == m_folder)
        m_windows->setRecorded(pictures);
}

void GroupSaver::waitForWriting()
{
    if (m_writing)
        m_writing->waitForFinished();
}

bool GroupSaver::saveNow()
{
    waitForWriting();
    m_writing.reset();
    ++m_ticket;
    if (!PasterOptions::isBackupEnabled())
        return true;
    const QString folder = m_windows->savingFolder();
    if (m_folder.isEmpty() && !m_windows->isDetour(folder))
        return true;
    const bool isWritten = writeAll(folder);
    PictureStore::instance()->waitForPictures(); // that were tried once more
    if (m_windows->isDetour(folder) || !m_windows->moveUnrecorded())
        return isWritten;
    return writeAll(m_windows->savingDetour()); // there may be room on another disk
}

bool GroupSaver::writeAll(const QString &folder)
{
    m_windows->keepPictures();
    PictureStore::instance()->waitForPictures();
    const PinnedWindows::Records records = m_windows->records(folder);
    const bool isWritten = writeGroup(folder, records);
    m_isChanged = false;
    settle(folder, records.pictures, isWritten);
    return isWritten;
}

void GroupSaver::tellFailure()
{
    constexpr int noticeTime = 6000;
    if (m_failureTold)
        return;
    m_failureTold = true;
    showBubble({tr("Pinned images not saved"),
                tr("The state of the pinned images couldn't be written to the disk. Saving it is tried again."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}
