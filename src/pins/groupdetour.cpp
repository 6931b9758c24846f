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
//   group.dat-returned  the digest of a record there that is newer than this one, and "all" in a second line when
//                       nothing is missing in it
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

// What one of these files says
struct Mark
{
    QByteArray id;
    bool hasAll = false;

    QByteArray toText() const { return hasAll ? id + '\n' + wholeGroup : id; }
    bool operator==(const Mark &) const = default;
};

Mark readMark(const QString &groupFolder, const QString &name)
{
    const QList<QByteArray> lines = readFileContents(inFolder(groupFolder, name)).split('\n');
    return {lines.constFirst(), lines.value(1) == wholeGroup};
}

bool writeMark(const QString &groupFolder, const QString &name, const Mark &mark)
{
    return readMark(groupFolder, name) == mark || replaceFile(inFolder(groupFolder, name), mark.toText());
}

bool isWhole(const RecordContent &record)
{
    return record.format == recordFormat && !record.isCut && !record.body.isEmpty();
}

// What waits here counts, whatever the group has at home.
bool dropReturn(const QString &groupFolder)
{
    const Mark returned = readMark(groupFolder, returnedName);
    return !returned.hasAll || writeMark(groupFolder, returnedName, {returned.id, false});
}

} // namespace

KeptPins GroupDetour::write(const GroupSnapshot &group, int number, const QSet<QString> &atHome)
{
    const QString folder = takeDetour() + u'/' + m_groupId;
    {
        const QMutexLocker lock(&m_mutex);
        m_number = number;
    }
    const Mark home{m_groupId.toUtf8(), readMark(folder, homeName).hasAll};
    if (!ensureDirExists(folder) || !writeMark(folder, homeName, home) || (!m_pictures && !dropReturn(folder)))
        return {};
    const KeptPins kept = writeFiles(folder, group, atHome);
    if (!m_pictures)
        return kept;
    writeMark(folder, homeName, {home.id, kept.isWhole});
    const QMutexLocker lock(&m_mutex);
    if (!kept.isWhole)
        dropReturn(folder);
    else if (m_returned < number)
        QFile::remove(inFolder(folder, returnedName));
    return kept;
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

void GroupDetour::announceReturn(int number, const QByteArray &record, bool isWhole)
{
    const QMutexLocker lock(&m_mutex);
    const QString folder = m_number <= number ? detourOf(m_groupId) : QString();
    if (folder.isEmpty())
        return;
    m_returned = number;
    writeMark(folder, returnedName, {digestOf(record), isWhole});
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
    const Mark returned = readMark(detour, returnedName);
    const bool isOwnNewer = own.isReadable && digestOf(own.body) == returned.id;
    if (!isWhole(waiting) || (isOwnNewer && returned.hasAll))
        return own;
    if (!isOwnNewer && readMark(detour, homeName).hasAll)
        return {.format = recordFormat, .body = waiting.body, .rest = waiting.rest + own.rest, .isReadable = true};
    if (own.isReadable && own.format < firstWrappedRecordFormat)
        return own; // first it gets the present format
    RecordContent both = own;
    if (!own.isReadable)
        both = {.format = recordFormat, .body = GroupRecord().toBody(), .isReadable = true};
    both.rest += blocksOf(waiting);
    return both;
}

QString homeOfDetour(const QString &groupFolder) { return QString::fromUtf8(readMark(groupFolder, homeName).id); }

bool sendHome(const QString &groupFolder, const QString &id)
{
    return !homeOfDetour(groupFolder).isEmpty() || writeMark(groupFolder, homeName, {id.toUtf8(), true});
}

bool joinDetours(const QString &from, const QString &to)
{
    if (from == to || QDir().rename(from, to))
        return true;
    const QStringList pictures = QDir(from).entryList({QStringLiteral("pin-*")}, QDir::Files);
    const bool areTaken =
        dropReturn(to) && std::all_of(pictures.begin(), pictures.end(), [&](const QString &name) {
            return QFile::exists(inFolder(to, name)) || linkOrCopy(inFolder(from, name), inFolder(to, name));
        });
    const RecordContent waiting = readRecordFile(inFolder(from, groupFilePrefix), groupRecordTag);
    const QString path = inFolder(to, groupFilePrefix);
    const bool isAdded =
        isWhole(waiting) && isWhole(readRecordFile(path, groupRecordTag))
            ? replaceFile(path, readFileContents(path) + blocksOf(waiting))
            : !isWhole(waiting) || replaceFile(path, readFileContents(inFolder(from, groupFilePrefix)));
    const Mark home = readMark(from, homeName);
    return areTaken && isAdded && (!home.hasAll || writeMark(to, homeName, home)) && removeWhole(from);
}

void openDetour(const QString &groupFolder) { dropReturn(groupFolder); }
