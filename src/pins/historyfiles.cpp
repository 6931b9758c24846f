#include "pins/historyfiles.h"

#include "app/applog.h"
#include "app/constants.h"
#include "utils/files/diskguard.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QDateTime>
#include <QDir>
#include <QFileInfo>

#include <filesystem>

// The body of the history header in format 201:
//
//   bool            true
//   capture part    as written by writeCaptureMemory
//   bool            whether groups follow
//   QList<ImageGroup> groups (QString id, QString title, qint32 count each), qint32 current group,
//   QString id of the group that was current before it
//
// Before 201 the first field is missing, before 200 the bool in front of the groups, before 162 the last field. Before
// 157 the groups stand in three lists: ids, titles and counts.

namespace {

template <typename T> T readValue(QDataStream &stream)
{
    T value{};
    stream >> value;
    return value;
}

template <> ImageGroup readValue(QDataStream &stream)
{
    ImageGroup group;
    stream >> group.id >> group.title >> group.pasterCount;
    return group;
}

// A damaged count may be huge: the framework would make room for all of it first.
template <typename T> QList<T> readList(QDataStream &stream)
{
    const qint32 count = readValue<qint32>(stream);
    QList<T> values;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i)
        values.append(readValue<T>(stream));
    return values;
}

QList<ImageGroup> readGroupsInThreeLists(QDataStream &stream)
{
    const auto ids = readList<QString>(stream);
    const auto titles = readList<QString>(stream);
    const auto counts = readList<qint32>(stream);
    QList<ImageGroup> groups;
    for (int i = 0; i < ids.size(); ++i)
        groups.append({ids.at(i), counts.value(i), titles.value(i)});
    return groups;
}

GroupList readGroups(QDataStream &stream, int format)
{
    constexpr int firstWithWholeGroups = 157;
    constexpr int firstWithPreviousGroup = 162;
    const QList<ImageGroup> groups =
        format < firstWithWholeGroups ? readGroupsInThreeLists(stream) : readList<ImageGroup>(stream);
    const qint32 current = readValue<qint32>(stream);
    const QString previousId = format < firstWithPreviousGroup ? QString() : readValue<QString>(stream);
    return {groups, current, previousId};
}

// A second name needs no room on a full disk. Records are replaced, never changed in place.
bool nameAgain(const QString &path, const QString &copy)
{
    std::error_code error;
    std::filesystem::create_hard_link(QFile::encodeName(path).constData(), QFile::encodeName(copy).constData(), error);
    return !error;
}

// Empty files are cleaned away, and an empty copy would tell nobody anything.
bool describeEmptyFile(const QString &copy)
{
    QFile file(copy);
    return file.open(QIODevice::WriteOnly) && file.write("The file was empty or missing.\n") > 0;
}

} // namespace

RecordContent readRecordFile(const QString &path, const QString &tag)
{
    expectWaiting(path);
    waitForRecordFile(path);
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        logging::warn("Can't read {}: {}", path, file.errorString());
        return {};
    }
    QDataStream stream(&file);
    QString foundTag;
    RecordContent content{.isReadable = true};
    stream >> foundTag;
    if (foundTag != tag) {
        logging::warn("{} isn't a record of the kind {}", path, tag);
        return content;
    }
    stream >> content.format;
    if (stream.status() != QDataStream::Ok || !isRecordFormatSupported(content.format))
        return content;
    stream.setVersion(recordStreamVersion);
    if (content.format < firstWrappedRecordFormat) {
        content.body = file.readAll();
        return content;
    }
    // Not by the framework's operator, which gives up a body that isn't whole.
    const auto size = readValue<quint32>(stream);
    constexpr quint32 sizeOfNull = 0xffffffff;
    if (size != sizeOfNull)
        content.body = file.read(std::min<qint64>(size, file.bytesAvailable()));
    content.isCut = size != sizeOfNull && content.body.size() != qsizetype(size);
    content.rest = file.readAll();
    return content;
}

bool HistoryHeader::read(const RecordContent &content)
{
    constexpr int firstWithFlag = 201;
    constexpr int firstWithOptionalGroups = 200;
    const auto isTrue = [](QDataStream &stream) { return readValue<bool>(stream); };

    QDataStream stream(content.body);
    stream.setVersion(recordStreamVersion);
    if (content.format >= firstWithFlag && !isTrue(stream))
        return stream.status() == QDataStream::Ok;
    CaptureMemory read;
    if (!readCaptureMemory(stream, content.format, read))
        return false;
    capture = read;

    if (content.format >= firstWithOptionalGroups && !isTrue(stream))
        return stream.status() == QDataStream::Ok;
    const GroupList found = readGroups(stream, content.format);
    if (stream.status() != QDataStream::Ok)
        return false;
    groups = found;
    return true;
}

QByteArray HistoryHeader::toBody() const
{
    QByteArray body;
    QDataStream stream(&body, QIODevice::WriteOnly | QIODevice::Append);
    stream.setVersion(recordStreamVersion);
    stream << true;
    writeCaptureMemory(stream, capture.value_or(CaptureMemory()));
    stream << groups.has_value();
    if (!groups)
        return body;
    stream << qint32(groups->size());
    for (const ImageGroup &group : groups->groups())
        stream << group.id << group.title << qint32(group.pasterCount);
    stream << qint32(groups->current()) << groups->previousId();
    return body;
}

QStringList keptRecordsIn(const QString &folder)
{
    return QDir(folder).entryList({groupFilePrefix + QStringLiteral(".*.*")}, QDir::Files);
}

QString unsupportedFormatReason(qint32 format) { return QStringLiteral("unsupported-%1").arg(format); }

bool keepCopyOfRecordFile(const QString &path, const QString &reason)
{
    const QFileInfo file(path);
    const QString time = file.lastModified().toString(QStringLiteral("yyyyMMdd-hhmmss-zzz"));
    const QString copy = QStringLiteral("%1.%2.%3").arg(path, reason, time);
    const bool isKept = QFileInfo::exists(copy) ||
                        (file.size() > 0 ? QFile::copy(path, copy) || nameAgain(path, copy) : describeEmptyFile(copy));
    if (isKept)
        logging::info("{} is kept as {}", path, copy);
    else
        logging::warn("No copy of {} could be made", path);
    return isKept;
}
