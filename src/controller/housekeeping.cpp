#include "controller/housekeeping.h"

#include "app/applog.h"
#include "app/constants.h"
#include "controller/historyfiles.h"
#include "utils/files/pathutils.h"

#include <QDir>

#include <algorithm>

namespace {

const QStringList pictureNames{QStringLiteral("pin-*")};

QStringList groupFolders(const QDir &history)
{
    return history.entryList({QStringLiteral("[a-z]").repeated(6)}, QDir::Dirs | QDir::Writable | QDir::NoDotAndDotDot);
}

// The groups of the last header that was written before backups were switched off
GroupList formerGroups(const QDir &history)
{
    const QString pattern = QFileInfo(historyFilePath()).fileName() + u'.' + formerGroupsReason + QStringLiteral(".*");
    const QStringList headers = history.entryList({pattern}, QDir::Files, QDir::Time);
    HistoryHeader header;
    if (!headers.isEmpty())
        header.read(readRecordFile(history.filePath(headers.constFirst()), historyHeaderTag));
    return header.groups.value_or(GroupList());
}

// Either no picture, or no record that could name one
bool holdsNothingOfUse(const QDir &folder)
{
    const QStringList names = folder.entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
    const auto isRecord = [](const QString &name) { return name.startsWith(groupFilePrefix); };
    return std::all_of(names.begin(), names.end(), isRecord) ||
           std::all_of(names.begin(), names.end(), [](const QString &name) { return QDir::match(pictureNames, name); });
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
    const GroupList former = saved.size() == 0 ? formerGroups(history) : GroupList();
    GroupList groups = saved;
    for (const QString &id : groupFolders(history)) {
        const QDir folder(history.filePath(id));
        const auto pictureCount = int(folder.entryList(pictureNames, QDir::Files).size());
        if (groups.indexOf(id) >= 0 || !folder.exists(groupFilePrefix) || pictureCount == 0)
            continue;
        const int index = former.indexOf(id);
        groups.append(index < 0 ? ImageGroup{id, pictureCount, {}} : former.groups().at(index));
        logging::info("Found an image group again: {}", id);
    }
    QStringList formerOrder;
    for (const ImageGroup &group : former.groups())
        formerOrder << group.id;
    if (!formerOrder.isEmpty())
        groups.reorder(formerOrder);
    if (groups.current() < 0)
        groups.setCurrent(std::max(groups.indexOf(former.currentId()), 0));
    return groups;
}

void cleanHistory(const QString &historyFolder, const GroupList &groups)
{
    const QDir history(historyFolder);
    int folderCount = 0;
    int fileCount = removeEmptyFiles(history, QFileInfo(historyFilePath()).fileName() + QStringLiteral(".*"));
    for (const QString &id : groupFolders(history)) {
        QDir folder(history.filePath(id));
        fileCount += removeEmptyFiles(folder, groupFilePrefix + QStringLiteral(".*"));
        if (groups.indexOf(id) < 0 && holdsNothingOfUse(folder) && folder.removeRecursively())
            ++folderCount;
    }
    logging::info("Removed {} unused group folders and {} empty files from the history", folderCount, fileCount);
}
