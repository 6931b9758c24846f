#include "pins/housekeeping.h"

#include "app/applog.h"
#include "app/constants.h"
#include "pins/groupfolder.h"
#include "pins/historyfiles.h"
#include "utils/files/folderlock.h"
#include "utils/files/pathutils.h"

#include <QDir>
#include <QRandomGenerator>

#include <algorithm>
#include <filesystem>

namespace {

const QStringList pictureNames{QStringLiteral("pin-*")};
const QStringList unfinishedPictures{QStringLiteral("pin-*.*.*")}; // they get their names when they are whole
const QString groupNames = QStringLiteral("[a-z]").repeated(6);
const QString removedMark = QStringLiteral(".removed");

QStringList foldersIn(const QDir &history, const QString &names)
{
    return history.entryList({names}, QDir::Dirs | QDir::Writable | QDir::NoDotAndDotDot);
}

// Of the newest header with such a name
GroupList groupsNamedIn(const QDir &history, const QString &pattern)
{
    const QStringList headers = history.entryList({pattern}, QDir::Files, QDir::Time);
    HistoryHeader header;
    if (!headers.isEmpty())
        header.read(readRecordFile(history.filePath(headers.constFirst()), historyHeaderTag));
    return header.groups.value_or(GroupList());
}

// The groups of the last header that was written before backups were switched off
GroupList formerGroups(const QDir &history)
{
    return groupsNamedIn(history, historyHeaderFileName + u'.' + formerGroupsReason + QStringLiteral(".*"));
}

// Every run makes a first group. All that was pinned in this one has been closed.
bool isUnused(const ImageGroup &group, const QDir &folder)
{
    const QSet<QString> released = releasedIn(folder.path());
    const QStringList pictures = folder.entryList(pictureNames, QDir::Files);
    return group.title.isEmpty() && group.pasterCount == 0 &&
           std::all_of(pictures.begin(), pictures.end(),
                       [&released](const QString &name) { return released.contains(name); });
}

// The whole folder is there under its new name, or nothing of it.
bool moveFolder(const QString &from, const QString &to)
{
    if (QDir().rename(from, to))
        return true;
    // To another disk
    const auto copy = std::filesystem::path(QFile::encodeName(to + QStringLiteral(".copy")).constData());
    std::error_code error;
    std::filesystem::remove_all(copy, error);
    std::filesystem::copy(QFile::encodeName(from).constData(), copy, std::filesystem::copy_options::recursive, error);
    if (!error)
        std::filesystem::rename(copy, QFile::encodeName(to).constData(), error);
    return !error && QDir(from).removeRecursively();
}

bool holdsOnlyRecords(const QDir &folder)
{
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

QString newGroupId(const QString &historyFolder)
{
    constexpr int letterCount = 6;
    QString id;
    do {
        id.clear();
        for (int i = 0; i < letterCount; ++i)
            id += QChar(u'a' + QRandomGenerator::global()->bounded(26));
    } while (QFileInfo::exists(historyFolder + u'/' + id));
    return id;
}

GroupList withLostGroups(const GroupList &saved, const QString &historyFolder)
{
    const QDir history(historyFolder);
    const GroupList former = saved.size() == 0 ? formerGroups(history) : GroupList();
    GroupList groups = saved;
    for (const QString &id : foldersIn(history, groupNames)) {
        const auto pictureCount = int(QDir(history.filePath(id)).entryList(pictureNames, QDir::Files).size());
        const int index = former.indexOf(id);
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
    if (groups.current() < 0)
        groups.setCurrent(std::max(groups.indexOf(former.currentId()), 0));
    return groups;
}

GroupList withGroupsOf(const QString &detour, const GroupList &own, const QString &historyFolder)
{
    const GroupList returning = withLostGroups(groupsNamedIn(detour, historyHeaderFileName), detour);
    GroupList groups = own;
    for (const ImageGroup &group : returning.groups()) {
        const QString folder = detour + u'/' + group.id;
        const QString target = historyFolder + u'/' + group.id;
        if (own.indexOf(homeOfDetour(folder)) >= 0)
            continue; // its windows come back when that group is shown
        if (isUnused(group, folder)) {
            QDir(folder).removeRecursively();
            continue;
        }
        const bool isMoved = QFileInfo::exists(target) || moveFolder(folder, target); // perhaps before a sudden end
        if (isMoved)
            endDetour(target);
        logging::info("{} {} back to the history", folder, isMoved ? "came" : "couldn't come");
        if (!isMoved || groups.append(group) >= 0)
            continue;
        const int index = groups.indexOf(group.id); // found without its name, which couldn't be saved here
        if (groups.groups().at(index).title.isEmpty())
            groups.setTitle(index, group.title);
    }
    groups.setCurrent(groups.indexOf(returning.currentId()));
    groups.setCurrent(own.current() < 0 ? std::max(groups.current(), 0) : own.current());
    return groups;
}

void gatherDetours(const QString &historyFolder)
{
    const auto waitingIn = [](const QDir &detour) {
        QStringList folders = foldersIn(detour, groupNames);
        folders.removeIf([&detour](const QString &name) { return homeOfDetour(detour.filePath(name)).isEmpty(); });
        return folders;
    };
    const QStringList detours = detourFolders();
    if (std::all_of(detours.begin(), detours.end(), [&](const QString &detour) { return waitingIn(detour).isEmpty(); }))
        return;
    const QString own = takeDetour();
    for (const QString &detour : detours) {
        FolderLock lock;
        if (detour == own || detour == historyFolder || !lock.take(detour, 0))
            continue;
        for (const QString &name : waitingIn(detour))
            QDir().rename(detour + u'/' + name, own + u'/' + name);
    }
}

void forgetGroupsOf(const QString &detour)
{
    cleanHistory(detour, {});
    if (foldersIn(detour, groupNames).isEmpty())
        QFile::remove(detour + u'/' + historyHeaderFileName);
}

void cleanHistory(const QString &historyFolder, const GroupList &groups)
{
    const QDir history(historyFolder);
    int folderCount = 0;
    int fileCount = removeEmptyFiles(history, historyHeaderFileName + QStringLiteral(".*"));
    for (const QString &id : foldersIn(history, groupNames)) {
        QDir folder(history.filePath(id));
        fileCount += removeEmptyFiles(folder, groupFilePrefix + QStringLiteral(".*"));
        for (const QString &name : folder.entryList(unfinishedPictures, QDir::Files))
            fileCount += folder.remove(name);
        const bool isUnknown = groups.indexOf(id) < 0 && homeOfDetour(folder.path()).isEmpty();
        if (isUnknown && holdsOnlyRecords(folder) && folder.removeRecursively())
            ++folderCount;
    }
    for (const QString &name : foldersIn(history, groupNames + removedMark))
        folderCount += QDir(history.filePath(name)).removeRecursively();
    logging::info("Removed {} unused group folders and {} leftover files from the history", folderCount, fileCount);
}

QString markAsRemoved(const QString &groupFolder)
{
    return QDir().rename(groupFolder, groupFolder + removedMark) ? groupFolder + removedMark : groupFolder;
}
