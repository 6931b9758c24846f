#include "pins/groupdetour.h"

#include "app/constants.h"
#include "pins/grouprecord.h"
#include "pins/housekeeping.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/images/imageencoding.h"

#include <QCryptographicHash>
#include <QDir>

#include <algorithm>

// A group on a detour has two more files in its folder, which has the name of the group:
//
//   group.dat-home      the id of the group to which its windows belong, and in a second line "all" when they are all
//                       that it has
//   group.dat-returned  the digests of records there that are newer than this one, each followed by a line "all" when
//                       nothing is missing in it: the one that is there, and the one that is about to take its place
//
// The process may end between two of these files at any time. Their order makes sure that there is rather a window too
// many then.

namespace {

const QString homeName = groupFilePrefix + QStringLiteral("-home");
const QString returnedName = groupFilePrefix + QStringLiteral("-returned");
const QByteArray wholeGroup = QByteArrayLiteral("all");

QString inFolder(const QString &folder, const QString &name) { return folder + u'/' + name; }

QByteArray digestOf(const QByteArray &record)
{
    return QCryptographicHash::hash(record, QCryptographicHash::Sha256).toHex();
}

// What these files say
struct Mark
{
    QByteArray id;
    bool hasAll = false;

    QByteArray toText() const { return hasAll ? id + '\n' + wholeGroup : id; }
    bool operator==(const Mark &) const = default;
};
using Marks = QList<Mark>;

Marks readMarks(const QString &groupFolder, const QString &name)
{
    Marks marks;
    for (const QByteArray &line : readFileContents(inFolder(groupFolder, name)).split('\n')) {
        if (line == wholeGroup && !marks.isEmpty())
            marks.last().hasAll = true;
        else if (!line.isEmpty())
            marks << Mark{line};
    }
    return marks;
}

bool writeMarks(const QString &groupFolder, const QString &name, const Marks &marks)
{
    if (readMarks(groupFolder, name) == marks)
        return true;
    const QString path = inFolder(groupFolder, name);
    QByteArrayList texts;
    for (const Mark &mark : marks)
        texts << mark.toText();
    return marks.isEmpty() ? QFile::remove(path) : replaceFile(path, texts.join('\n'));
}

Mark readHome(const QString &groupFolder) { return readMarks(groupFolder, homeName).value(0); }
bool writeHome(const QString &groupFolder, const Mark &home) { return writeMarks(groupFolder, homeName, {home}); }

bool isWhole(const RecordContent &record)
{
    return record.format == recordFormat && !record.isCut && !record.body.isEmpty();
}

// What waits here counts, whatever the group has at home.
bool dropReturn(const QString &groupFolder)
{
    Marks returned = readMarks(groupFolder, returnedName);
    for (Mark &mark : returned)
        mark.hasAll = false;
    return writeMarks(groupFolder, returnedName, returned);
}

} // namespace

KeptPins GroupDetour::write(const GroupSnapshot &group, int number, const QSet<QString> &atHome)
{
    const QString folder = takeDetour() + u'/' + m_groupId;
    const Mark home{m_groupId.toUtf8(), readHome(folder).hasAll};
    if (!ensureDirExists(folder) || !writeHome(folder, home) || !begin(folder, number))
        return {};
    const KeptPins kept = writeFiles(folder, group, atHome);
    if (!m_pictures)
        return kept;
    writeHome(folder, {home.id, kept.isWhole});
    if (kept.isWhole)
        finish(folder, number);
    return kept;
}

// Each window counts as soon as it is written, whatever the group has at home.
bool GroupDetour::begin(const QString &folder, int number)
{
    const QMutexLocker lock(&m_mutex);
    m_begun = number;
    return dropReturn(folder);
}

// Records that were announced meanwhile may be newer.
void GroupDetour::finish(const QString &folder, int number)
{
    const QMutexLocker lock(&m_mutex);
    m_written = number;
    Marks returned = readMarks(folder, returnedName);
    returned.removeIf([&](const Mark &mark) { return m_returned.value(mark.id) <= number; });
    writeMarks(folder, returnedName, returned);
}

KeptPins GroupDetour::writeFiles(const QString &folder, const GroupSnapshot &group, const QSet<QString> &atHome)
{
    if (!m_files) {
        const QString path = inFolder(folder, groupFilePrefix);
        const bool isAdded = !m_pictures && QFile::exists(path);
        m_files.emplace(folder, m_pictures.value_or(QSet<QString>()), isAdded ? readFileContents(path) : QByteArray());
    }
    if (m_pictures) // else what the group has already would pass for released, and be deleted here
        m_files->setElsewhere(atHome);
    return m_files->write(group);
}

// The disk may have no room for it: then the former one stays.
void GroupDetour::announceReturn(int number, const QByteArray &record, const QByteArray &former, bool isWhole)
{
    const QMutexLocker lock(&m_mutex);
    const QString folder = m_written <= number ? detourOf(m_groupId) : QString();
    if (folder.isEmpty())
        return;
    const QByteArray id = digestOf(record);
    const QByteArray formerId = digestOf(former);
    m_returned = {{formerId, m_returned.value(formerId)}, {id, number}};
    Marks returned = readMarks(folder, returnedName);
    returned.removeIf([&](const Mark &mark) { return mark.id != formerId || mark.id == id; });
    writeMarks(folder, returnedName, returned << Mark{id, isWhole && m_begun <= number});
}

void GroupDetour::remove()
{
    m_files.reset();
    removeWhole(detourOf(m_groupId));
}

QString detourOf(const QString &groupId)
{
    if (groupId.isEmpty() || detourFolders().isEmpty())
        return {};
    const QString folder = takeDetour() + u'/' + groupId;
    return homeOfDetour(folder) == groupId ? folder : QString();
}

// Windows that are added are blocks of their own.
RecordContent withDetour(const RecordContent &own, const QString &detour)
{
    const RecordContent waiting = readRecordFile(inFolder(detour, groupFilePrefix), groupRecordTag);
    const Marks returned = readMarks(detour, returnedName);
    const QByteArray ownId = own.isReadable ? digestOf(own.body) : QByteArray();
    const bool isOwnNewer =
        std::any_of(returned.begin(), returned.end(), [&ownId](const Mark &mark) { return mark.id == ownId; });
    if (!isWhole(waiting) || returned.contains(Mark{ownId, true}))
        return own;
    if (!isOwnNewer && readHome(detour).hasAll)
        return {.format = recordFormat, .body = waiting.body, .rest = waiting.rest + own.rest, .isReadable = true};
    if (own.isReadable && own.format < firstWrappedRecordFormat)
        return own; // first it gets the present format
    RecordContent both = own;
    if (!own.isReadable)
        both = {.format = recordFormat, .body = GroupRecord().toBody(), .isReadable = true};
    both.rest += blocksOf(waiting);
    return both;
}

QString homeOfDetour(const QString &groupFolder) { return QString::fromUtf8(readHome(groupFolder).id); }

bool sendHome(const QString &groupFolder, const QString &id)
{
    return !homeOfDetour(groupFolder).isEmpty() || writeHome(groupFolder, {id.toUtf8(), true});
}

bool joinDetours(const QString &from, const QString &to)
{
    if (from == to || QDir().rename(from, to))
        return true;
    const QStringList pictures = QDir(from).entryList({QStringLiteral("pin-*")}, QDir::Files);
    const Marks returned = readMarks(to, returnedName) + readMarks(from, returnedName);
    const bool areTaken =
        writeMarks(to, returnedName, returned) && dropReturn(to) &&
        std::all_of(pictures.begin(), pictures.end(), [&](const QString &name) {
            return QFile::exists(inFolder(to, name)) || linkOrCopy(inFolder(from, name), inFolder(to, name));
        });
    const RecordContent waiting = readRecordFile(inFolder(from, groupFilePrefix), groupRecordTag);
    const QString path = inFolder(to, groupFilePrefix);
    const bool isAdded =
        isWhole(waiting) && isWhole(readRecordFile(path, groupRecordTag))
            ? replaceFile(path, readFileContents(path) + blocksOf(waiting))
            : !isWhole(waiting) || replaceFile(path, readFileContents(inFolder(from, groupFilePrefix)));
    const Mark home = readHome(from);
    return areTaken && isAdded && (!home.hasAll || writeHome(to, home)) && removeWhole(from);
}

void openDetour(const QString &groupFolder) { dropReturn(groupFolder); }
