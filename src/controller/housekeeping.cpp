/*
 * Repairs and tidies the history folder by comparing the group folders on disk with a group list.
 * withLostGroups() has to run before cleanHistory(), which gets the list and may delete folders
 * that it doesn't name. Folders renamed by markAsRemoved() fit neither the search for lost groups
 * nor the list, and are deleted by the next cleanHistory().
 */
#include "controller/housekeeping.h"

#include "app/applog.h"
#include "app/constants.h"
#include "controller/historyfiles.h"
#include "utils/files/pathutils.h"

#include <QDir>

#include <algorithm>

namespace {

const QStringList pictureNames{QStringLiteral("pin-*")};
const QStringList unfinishedPictures{QStringLiteral("pin-*.*.*")}; // they get their names when they are whole
const QString groupNames = QStringLiteral("[a-z]").repeated(6);
const QString removedMark = QStringLiteral(".removed");

QStringList foldersIn(const QDir &history, const QString &names)
{
    return history.entryList({names}, QDir::Dirs | QDir::Writable | QDir::NoDotAndDotDot);
}

// The groups of the last header that was written before backups were switched off
GroupList formerGroups(const QDir &history)
{
    // Matches the names that keepCopyOfRecordFile() builds: path, reason, time. Sorting by time
    // puts the newest first.
    const QString pattern = QFileInfo(historyFilePath()).fileName() + u'.' + formerGroupsReason + QStringLiteral(".*");
    const QStringList headers = history.entryList({pattern}, QDir::Files, QDir::Time);
    HistoryHeader header;
    if (!headers.isEmpty())
        header.read(readRecordFile(history.filePath(headers.constFirst()), historyHeaderTag));
    return header.groups.value_or(GroupList());
}

bool holdsOnlyRecords(const QDir &folder)
{
    // Hidden entries and subfolders count as well, so a folder with foreign content is kept. An
    // empty folder passes.
    const QStringList names = folder.entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
    return std::all_of(names.begin(), names.end(),
                       [](const QString &name) { return name.startsWith(groupFilePrefix); });
}

int removeEmptyFiles(const QDir &folder, const QString &pattern)
{
    int count = 0;
    for (const QFileInfo &file : folder.entryInfoList({pattern}, QDir::Files)) {
        if (file.size() == 0 && QFile::remove(file.absoluteFilePath()))
            ++count;
    }
    return count;
}

} // namespace

GroupList withLostGroups(const GroupList &saved, const QString &historyFolder)
{
    const QDir history(historyFolder);
    // Former groups are consulted only when the header names none; otherwise a folder needs
    // pictures to be found again.
    const GroupList former = saved.size() == 0 ? formerGroups(history) : GroupList();
    GroupList groups = saved;
    for (const QString &id : foldersIn(history, groupNames)) {
        const auto pictureCount = int(QDir(history.filePath(id)).entryList(pictureNames, QDir::Files).size());
        const int index = former.indexOf(id);
        // A former group comes back even without pictures, with its old title and count.
        if (groups.indexOf(id) >= 0 || (index < 0 && pictureCount == 0))
            continue;
        groups.append(index < 0 ? ImageGroup{id, pictureCount, {}} : former.groups().at(index));
        logging::info("Found an image group again: {}", id);
    }
    QStringList formerOrder;
    for (const ImageGroup &group : former.groups())
        formerOrder << group.id;
    if (!formerOrder.isEmpty())
        groups.reorder(formerOrder);
    // Falls back to the first group when the former current one is unknown: max(-1, 0) is 0.
    if (groups.current() < 0)
        groups.setCurrent(std::max(groups.indexOf(former.currentId()), 0));
    return groups;
}

void cleanHistory(const QString &historyFolder, const GroupList &groups)
{
    const QDir history(historyFolder);
    int folderCount = 0;
    // The pattern needs a dot after the name, so the header itself is spared even when it is
    // empty.
    int fileCount = removeEmptyFiles(history, QFileInfo(historyFilePath()).fileName() + QStringLiteral(".*"));
    for (const QString &id : foldersIn(history, groupNames)) {
        QDir folder(history.filePath(id));
        fileCount += removeEmptyFiles(folder, groupFilePrefix + QStringLiteral(".*"));
        // Must come before the check below: an unfinished picture would make the folder look used.
        for (const QString &name : folder.entryList(unfinishedPictures, QDir::Files))
            fileCount += folder.remove(name);
        if (groups.indexOf(id) < 0 && holdsOnlyRecords(folder) && folder.removeRecursively())
            ++folderCount;
    }
    // Finishes removals that were interrupted after the renaming.
    for (const QString &name : foldersIn(history, groupNames + removedMark))
        folderCount += QDir(history.filePath(name)).removeRecursively();
    logging::info("Removed {} unused group folders and {} leftover files from the history", folderCount, fileCount);
}

// Returns where the folder is now: the old path when renaming fails, so the caller can go on with
// the result either way.
QString markAsRemoved(const QString &groupFolder)
{
    return QDir().rename(groupFolder, groupFolder + removedMark) ? groupFolder + removedMark : groupFolder;
}
