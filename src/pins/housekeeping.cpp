#include "pins/housekeeping.h"

#include "app/applog.h"
#include "app/constants.h"
#include "pins/groupdetour.h"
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

QString randomGroupId()
{
    constexpr int letterCount = 6;
    QString id;
    for (int i = 0; i < letterCount; ++i)
        id += QChar(u'a' + QRandomGenerator::global()->bounded(26));
    return id;
}

// None that another group has
static QString freeGroupId(const QString &historyFolder)
{
    QString id = randomGroupId();
    while (QFileInfo::exists(historyFolder + u'/' + id))
        id = randomGroupId();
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

static void cleanHistory(const QString &historyFolder, const GroupList &groups)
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

// Brings all folders of a detour into one place, under the names of their groups. The groups that they stand for:
static QList<ImageGroup> gatherFolders(const QDir &detour, const QString &place, const GroupList &named)
{
    QList<ImageGroup> groups;
    for (const QString &name : foldersIn(detour, groupNames)) {
        QDir folder(detour.filePath(name));
        const QString home = homeOfDetour(folder.path());
        const QString id = QDir::match(groupNames, home) ? home : name;
        const int pictureCount = int(folder.entryList(pictureNames, QDir::Files).size());
        const ImageGroup group = named.groups().value(named.indexOf(id), {id, pictureCount, {}});
        if (home.isEmpty() && isUnused(group, folder)) {
            folder.removeRecursively();
            continue;
        }
        groups << group;
        if (!sendHome(folder.path(), id) || !joinDetours(folder.path(), place + u'/' + id))
            logging::warn("The image group {} stays in {}", id, folder.path());
    }
    return groups;
}

// Adds the groups of a detour, with their names and in their order. False when nothing was new.
static bool takeGroupsOf(const QString &detour, const QString &place, GroupList &groups)
{
    GroupList named = groupsNamedIn(detour, historyHeaderFileName);
    if (named.size() == 0)
        named = formerGroups(detour);
    const GroupList former = groups;
    QList<ImageGroup> found = gatherFolders(detour, place, named);
    std::stable_sort(found.begin(), found.end(), [&named](const ImageGroup &a, const ImageGroup &b) {
        return uint(named.indexOf(a.id)) < uint(named.indexOf(b.id)); // those without a name last
    });
    for (const ImageGroup &group : std::as_const(found)) {
        if (groups.append(group) >= 0)
            logging::info("The image group {} came back from {}", group.id, detour);
    }
    for (const ImageGroup &group : named.groups()) { // they may have come before, without their names
        const int index = groups.indexOf(group.id);
        if (index >= 0 && groups.groups().at(index).title.isEmpty())
            groups.setTitle(index, group.title);
    }
    if (groups.groups() == former.groups())
        return false;
    groups.setCurrent(groups.indexOf(named.currentId())); // the previous one from now on
    groups.setCurrent(former.current());
    return true;
}

// What was pinned while the history was in use, full, or its drive away
static GroupList withDetours(const GroupList &own, const QString &historyFolder)
{
    const QStringList detours = detourFolders();
    if (detours.contains(historyFolder)) {
        for (const QString &id : foldersIn(historyFolder, groupNames))
            openDetour(historyFolder + u'/' + id);
        return own;
    }
    const auto isEmpty = [](const QString &detour) {
        return foldersIn(detour, groupNames).isEmpty() && !QFile::exists(detour + u'/' + historyHeaderFileName);
    };
    if (std::all_of(detours.begin(), detours.end(), isEmpty))
        return own;
    const QString place = takeDetour();
    GroupList groups = own;
    for (const QString &detour : detours) {
        FolderLock lock;
        if (detour != place && !lock.take(detour, 0))
            continue;
        if (!takeGroupsOf(detour, place, groups)) // their names are saved here
            QFile::remove(detour + u'/' + historyHeaderFileName);
        cleanHistory(detour, {});
    }
    return groups;
}

// A new group has no folder while nothing can be written there.
FoundGroups findGroups(const GroupList &saved, const QString &historyFolder)
{
    FoundGroups found{withDetours(withLostGroups(saved, historyFolder), historyFolder), {}};
    cleanHistory(historyFolder, found.list);
    if (found.list.size() == 0) {
        found.list.append({freeGroupId(historyFolder), 0, {}});
        std::ignore = ensureDirExists(historyFolder + u'/' + found.list.groups().constFirst().id);
    }
    if (found.list.current() < 0) {
        const QList<ImageGroup> &groups = found.list.groups();
        const auto hasFewer = [](const ImageGroup &a, const ImageGroup &b) { return a.pasterCount < b.pasterCount; };
        found.list.setCurrent(int(std::max_element(groups.begin(), groups.end(), hasFewer) - groups.begin()));
    }
    // The header may be older than its groups: none with images may pass for an empty one.
    for (int i = 0; i < found.list.size(); ++i) {
        const ImageGroup &group = found.list.groups().at(i);
        if (group.pasterCount == 0)
            found.list.setPasterCount(i, countOfKeptPictures(historyFolder + u'/' + group.id));
    }
    for (const ImageGroup &group : found.list.groups()) {
        const QString folder = historyFolder + u'/' + group.id;
        const bool isKnown = saved.indexOf(group.id) >= 0 || group.id == found.list.currentId();
        if (!isKnown && !QFileInfo::exists(folder + u'/' + groupFilePrefix) && detourOf(group.id).isEmpty())
            found.withoutRecord << folder;
    }
    return found;
}

QString markAsRemoved(const QString &groupFolder)
{
    const QString removed = groupFolder + removedMark;
    QDir(removed).removeRecursively(); // of an earlier removal that was interrupted
    return QDir().rename(groupFolder, removed) ? removed : groupFolder;
}
