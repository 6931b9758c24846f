/*
 * Reads and writes the history header, which holds the image groups and the memory of the capture
 * window. loadHistory() reads it and starts the groups; restoreCaptureMemory() then hands on the
 * rest and makes up for a save that was due earlier. Saving is refused until the header has been
 * loaded, and also when a file that had to be replaced couldn't be copied first. Files are written
 * in the background, though a save that isn't asynchronous waits for its end.
 */
#include "controller/corvella.h"

#include "app/broadcaster.h"
#include "paster/pasteroptions.h"
#include "pins/housekeeping.h"
#include "pins/imagegroups.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QFileInfo>
#include <QTimer>

static void reportLostNames(const QString &folder)
{
    constexpr int noticeTime = 6000;
    showBubble({Corvella::tr("Image groups not restored"),
                Corvella::tr("The names of the image groups couldn't be read. What is left of them is kept in %1.")
                    .arg(folder),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

bool Corvella::saveHeader(bool async)
{
    if (!m_isHeaderLoaded) { // what lies there may still be read or kept
        m_isHeaderOutdated = true;
        return false;
    }
    // False after a copy of the former file has failed. Writing now would destroy the only one
    // left.
    if (!m_headerWritable)
        return false;
    // Without a snipper, the memory read from the file stays in the header and is written back
    // unchanged.
    if (m_snipper)
        m_header.capture = m_snipper->memory();
    // Here false can mean "later": the copy is being made, and saveHeader() is called again after
    // it.
    if (!updateHeaderGroups())
        return false;
    const QString path = historyFilePath();
    const QString logText = QStringLiteral("history header");
    if (async) {
        commitRecordData_async(path, historyHeaderTag, m_header.toBody(), logText);
        return true;
    }
    // After this time the answer is false, although the writing may still come to its end.
    // result() is asked only if the wait succeeded, as it would block otherwise.
    constexpr int longestSave = 3000; // ms
    const QFuture<bool> saving =
        runInBackground(WaitsFor::History, writeRecordFile, path, historyHeaderTag, m_header.toBody(), logText);
    return blockUntilFinished(QFuture<void>(saving), longestSave) && saving.result();
}

// Without backups the header names no groups. The last one that did is kept first, since their folders stay.
bool Corvella::updateHeaderGroups()
{
    if (PasterOptions::isBackupEnabled())
        m_header.groups = m_groups->list();
    else if (m_header.groups && m_header.groups->size() == 0)
        m_header.groups.reset();
    if (PasterOptions::isBackupEnabled() || !m_header.groups)
        return true;
    // Pending writes are waited for first, so the copy holds their content. No file at all counts
    // as kept, since there is nothing to lose.
    const auto keepCopy = [path = historyFilePath()] {
        waitForRecordFile(path);
        return !QFileInfo::exists(path) || keepCopyOfRecordFile(path, formerGroupsReason);
    };
    // The state is tested again because backups may have been turned on during the copying. If the
    // copy failed, the groups stay in the header and the file stays untouched.
    const auto save = [this](bool isKept) {
        if (!isKept || PasterOptions::isBackupEnabled() || !m_header.groups)
            return;
        // The groups must be gone before the save, or updateHeaderGroups() would begin another
        // copy.
        m_header.groups.reset();
        saveHeader(true);
    };
    FutureChain::observe(runInBackground(WaitsFor::History, keepCopy)).context(this, save);
    return false;
}

void Corvella::saveHeaderSoon()
{
    // A running timer isn't started again, so steady changes can't push the save further and
    // further off.
    if (!m_headerTimer->isActive())
        m_headerTimer->start();
}

void Corvella::saveData()
{
    Settings::instance()->dump();
    m_groups->saveNow();
    saveHeader();
}

void Corvella::saveAtSuddenEnd()
{
    if (m_snipper)
        m_snipper->saveAtSuddenEnd();
    saveData();
}

void Corvella::loadHistory()
{
    const WaitingAllowed allowed("its drive has just answered, and nothing is on the screen yet");
    loadHeader();
    m_groups->start(m_header.groups.value_or(GroupList()));
}

void Corvella::loadHeader()
{
    // Set before any way out, as even a missing file means that saving may begin.
    m_isHeaderLoaded = true;
    const QString path = historyFilePath();
    const QString folder = QFileInfo(path).path();
    waitForRecordFile(path);
    if (!QFileInfo::exists(path)) {
        // A group that a run has begun on its way has no name.
        if (!detourFolders().contains(folder) && withLostGroups({}, folder).size() > 0)
            reportLostNames(folder);
        return;
    }
    const RecordContent content = readRecordFile(path, historyHeaderTag);
    const bool isRead = isRecordFormatSupported(content.format) && m_header.read(content);
    // Anything else gets a copy first. A readable header in another format is kept under the
    // reason for its format, a damaged one in the current format under that for failed records.
    if (isRead && content.format == recordFormat)
        return;
    // The file is about to be replaced.
    m_headerWritable = keepCopyOfRecordFile(
        path, isRead || content.format != recordFormat ? unsupportedFormatReason(content.format) : failedRecordsReason);
    // Has restoreCaptureMemory() write the header anew in the current format.
    m_isHeaderOutdated = true;
    if (!isRead)
        reportLostNames(folder);
}

void Corvella::restoreCaptureMemory()
{
    if (m_header.capture)
        m_snipper->recall(*m_header.capture);
    // The flag is cleared at once, so the save is made up for a single time. It runs from the
    // event loop, after the present call has returned.
    if (std::exchange(m_isHeaderOutdated, false))
        QTimer::singleShot(0, this, [this] { saveHeader(); });
}
