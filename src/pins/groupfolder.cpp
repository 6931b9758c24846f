/*
 * Keeps the pinned windows of a group as one file for each picture and a record that names them,
 * and reads them back together with what waits in the group's detour folder. A write goes in a
 * fixed order: missing pictures first, then the list of released names, then the record, and last
 * the deletion of pictures that neither the snapshot nor the record needs. If it ends halfway,
 * there may be a picture too many, but the record on the disk doesn't lose one through a deletion.
 * The functions for groups that aren't loaded work on the same files and find the detour by the
 * last part of the folder's path.
 */
#include "pins/groupfolder.h"

#include "app/applog.h"
#include "app/constants.h"
#include "pins/groupdetour.h"
#include "pins/grouprecord.h"
#include "pins/housekeeping.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/images/imageencoding.h"

#include <QDir>
#include <QElapsedTimer>

#include <algorithm>
#include <filesystem>

namespace {

const QString releasedName = groupFilePrefix + QStringLiteral("-released"); // a name in each line

QString inFolder(const QString &folder, const QString &name) { return folder + u'/' + name; }

QSet<QString> namesIn(const QString &folder)
{
    const QStringList names = QDir(folder).entryList(QDir::Files);
    return {names.begin(), names.end()};
}

QStringList picturesIn(const QString &folder) { return QDir(folder).entryList({QStringLiteral("pin-*")}, QDir::Files); }

QByteArray bodyOf(const QString &path)
{
    return QFile::exists(path) ? readRecordFile(path, groupRecordTag).body : QByteArray();
}

// A list that is cut or too old keeps a picture too many.
void writeReleased(const QString &folder, const QSet<QString> &names)
{
    // An empty set creates no file, and a text that is the same isn't written again. Opening for
    // reading and writing doesn't truncate, and readAll() leaves the position at the end, so both
    // resize(0) and seek(0) are needed before the new text.
    const QByteArray text = QStringList(names.begin(), names.end()).join(u'\n').toUtf8();
    QFile list(inFolder(folder, releasedName));
    if ((!text.isEmpty() || list.exists()) && list.open(QIODevice::ReadWrite) && list.readAll() != text &&
        list.resize(0) && list.seek(0))
        list.write(text);
}

} // namespace

// Once no window shows them, they may go there, too.
void GroupFolder::setElsewhere(const QSet<QString> &pictures)
{
    // write() now skips these names, and records may name them although no file lies in this
    // folder.
    m_elsewhere = pictures;
    m_pictures += pictures;
}

KeptPins GroupFolder::write(const GroupSnapshot &group, const std::function<bool()> &isOutdated,
                            const Announce &announce)
{
    constexpr int recordInterval = 200; // ms
    if (!ensureDirExists(m_folder))
        return {};
    QSet<QString> there = namesIn(m_folder);
    // With the record file gone, the remembered body must not pass for written, or an unchanged
    // group would get no record again.
    if (!there.contains(groupFilePrefix))
        m_body.clear();
    QElapsedTimer sinceRecord;
    sinceRecord.start();
    bool isAnyWritten = false;
    bool isStopped = false;
    for (const PinSnapshot &pin : group.pins) {
        const PinPicture &picture = pin.picture;
        if (there.contains(picture.name) || m_elsewhere.contains(picture.name) || !picture.canBeWritten())
            continue;
        // Asked only after this call has written a picture, so that each call gets further even
        // when newer snapshots keep coming.
        isStopped = isAnyWritten && isOutdated && isOutdated();
        if (isStopped)
            break;
        if (!picture.writeTo(m_folder))
            continue;
        isAnyWritten = true;
        there << picture.name;
        m_pictures << picture.name;
        // With pictures that take 150 ms each, the first record follows the second picture, at
        // about 300 ms. Its result isn't needed, as the call after the loop tries again and
        // decides what is returned.
        if (sinceRecord.hasExpired(recordInterval)) {
            writeRecord(group, there, announce);
            sinceRecord.restart();
        }
    }
    KeptPins kept = writeRecord(group, there, announce);
    kept.isStopped = isStopped;
    return kept;
}

KeptPins GroupFolder::writeRecord(const GroupSnapshot &group, const QSet<QString> &there, const Announce &announce)
{
    // A picture that can't be written passes as kept, just as write() skips it: its window is
    // recorded instead of giving way to a former one.
    const auto isKept = [&](const PinPicture &picture) {
        return there.contains(picture.name) || m_elsewhere.contains(picture.name) || !picture.canBeWritten();
    };
    GroupRecord record{group.shown, {}};
    KeptPins kept{.isWhole = true};
    QSet<QString> needed;
    for (const PinSnapshot &pin : group.pins) {
        needed << pin.picture.name;
        const PinSnapshot *shown = &pin;
        // Goes back to the latest state whose picture is kept. If a window's picture c and its
        // former one b are missing but a is there, the record names a, and the group isn't whole.
        while (shown && !isKept(shown->picture))
            shown = shown->former.get();
        kept.isWhole = kept.isWhole && shown == &pin;
        if (!shown || kept.pictures.contains(shown->picture.name))
            continue; // several have taken the place of one
        record.windows << shown->record;
        kept.pictures << shown->picture.name;
    }
    // With a and b in the folder and a snapshot of b and c, where c replaces a, nothing is
    // released while c is missing, since the record still names a. Once c is written, a is
    // released.
    const QSet<QString> released = m_pictures - needed - kept.pictures;
    const QByteArray body = record.toBody();
    if (body != m_body || !released.isEmpty())
        writeReleased(m_folder, released); // before the record stops naming them
    if (body != m_body) {
        const QString path = inFolder(m_folder, groupFilePrefix);
        // Before the first record of this object m_body is empty, so the former body comes from
        // the disk.
        if (announce)
            announce(body, m_body.isEmpty() ? bodyOf(path) : m_body, kept.isWhole);
        // Each write starts from the unchanged m_former, so blocks of an earlier write aren't
        // added twice. On failure m_body keeps its value and nothing is deleted; the next write
        // tries again.
        if (!(m_former.isEmpty() ? writeRecordFile(path, groupRecordTag, body, QStringLiteral("pinned windows"))
                                 : replaceFile(path, m_former + blockOf(record.windows))))
            return {};
        m_body = body;
    }
    for (const QString &name : released) {
        // A name that isn't in this folder, such as one that lies elsewhere, is only forgotten.
        // One that can't be deleted stays in m_pictures for the next write.
        const bool isGone = !there.contains(name) || QFile::remove(inFolder(m_folder, name));
        if (isGone)
            m_pictures.remove(name);
        else
            logging::warn("The picture {} of a closed window couldn't be deleted", name);
    }
    return kept;
}

bool removeWhole(const QString &groupFolder)
{
    const QString removed = groupFolder.isEmpty() ? QString() : markAsRemoved(groupFolder);
    // The check for an empty path is vital: a QDir with an empty path stands for the working
    // directory.
    const bool isRemoved = removed.isEmpty() || QDir(removed).removeRecursively();
    if (!isRemoved)
        logging::warn("The folder {} of a removed image group couldn't be deleted", removed);
    return isRemoved;
}

bool linkOrCopy(const QString &from, const QString &to)
{
    std::error_code error;
    // A hard link takes no more room but needs both paths on one file system. On any error the
    // content is copied, and an empty source counts as a failure.
    std::filesystem::create_hard_link(QFile::encodeName(from).constData(), QFile::encodeName(to).constData(), error);
    if (!error)
        return true;
    const QByteArray content = readFileContents(from);
    return !content.isEmpty() && replaceFile(to, content);
}

QStringList StoredGroup::picturePaths() const
{
    QStringList paths;
    for (const QString &name : pictures + detourPictures)
        paths << inFolder(folder, name);
    paths.removeDuplicates();
    return paths;
}

StoredGroup readGroup(const QString &folder)
{
    const QString path = inFolder(folder, groupFilePrefix);
    StoredGroup group{.folder = folder, .isAway = !isHistoryThere()};
    std::error_code error;
    const auto status = std::filesystem::status(QFile::encodeName(path).constData(), error);
    group.hasRecord = status.type() != std::filesystem::file_type::not_found; // also when it can't be read
    if (group.hasRecord)
        group.record = readRecordFile(path, groupRecordTag);
    group.isGuest = !homeOfDetour(folder).isEmpty();
    group.hasKeptCopies = !keptRecordsIn(folder).isEmpty();
    group.pictures = picturesIn(folder);
    group.released = releasedIn(folder);
    group.isAway = group.isAway || !isHistoryThere(); // it may have gone meanwhile, or just come back
    group.detour = group.isAway ? QString() : detourOf(QFileInfo(folder).fileName());
    if (group.detour.isEmpty())
        return group;
    // Depending on the marks in the detour this is the group's own record, the waiting one or both
    // together. So hasRecord is then set from the result, and no longer from the file.
    group.record = withDetour(group.record, group.detour);
    group.hasRecord = group.record.isReadable;
    group.detourPictures = picturesIn(group.detour);
    group.released += releasedIn(group.detour);
    return group;
}

void removeGroupFolder(const QString &folder)
{
    removeWhole(folder);
    removeWhole(detourOf(QFileInfo(folder).fileName()));
}

bool addToGroup(const QString &folder, const PinSnapshots &pins, const QString &otherFolder)
{
    if (!ensureDirExists(folder))
        return false;
    const QSet<QString> there = namesIn(folder);
    QSet<QString> names;
    QStringList added;
    QList<QByteArray> records;
    bool areWritten = true;
    for (const PinSnapshot &pin : pins) {
        const QString &name = pin.picture.name;
        names << name;
        records << pin.record;
        if (there.contains(name))
            continue;
        // Noted before the attempt, so that a file written in part is deleted too if the group
        // can't be extended. Pictures that were there before aren't in this list and stay.
        added << inFolder(folder, name);
        areWritten =
            areWritten && (linkOrCopy(inFolder(otherFolder, name), added.constLast()) || pin.picture.writeTo(folder));
    }
    if (!areWritten || !addToGroupFile(inFolder(folder, groupFilePrefix), records)) {
        for (const QString &path : added)
            QFile::remove(path);
        return false;
    }
    for (const QString &place : {folder, detourOf(QFileInfo(folder).fileName())}) {
        if (!place.isEmpty()) // they may have been here before
            writeReleased(place, releasedIn(place) - names);
    }
    return true;
}

int countOfKeptPictures(const QString &folder)
{
    QStringList names = picturesIn(folder);
    QSet<QString> released = releasedIn(folder);
    if (const QString detour = detourOf(QFileInfo(folder).fileName()); !detour.isEmpty()) {
        names += picturesIn(detour);
        released += releasedIn(detour);
    }
    // A picture in both folders counts once, and a name released in either doesn't count: pin-1
    // and pin-2 here, pin-2 and pin-3 on the detour and pin-1 released make 2.
    return int((QSet<QString>(names.begin(), names.end()) - released).size());
}

bool holdsNoWindows(const QString &folder)
{
    if (countOfKeptPictures(folder) > 0 || (QFileInfo::exists(folder) && !QDir(folder).isReadable()))
        return false;
    const QSet<QString> released = releasedIn(folder);
    // Hidden files and subfolders count as well, so anything unknown makes the answer false. A
    // folder that doesn't exist has no names and holds no windows.
    const QStringList names = QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
    return std::all_of(names.begin(), names.end(), [&released](const QString &name) {
        return name.startsWith(groupFilePrefix) || released.contains(name);
    });
}

QSet<QString> releasedIn(const QString &folder)
{
    const QStringList names = QString::fromUtf8(readFileContents(inFolder(folder, releasedName))).split(u'\n');
    // Splitting an empty text gives one empty name. It matches no file, and writeReleased() turns
    // it into an empty text again.
    return {names.begin(), names.end()};
}
