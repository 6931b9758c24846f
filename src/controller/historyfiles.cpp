#include "controller/historyfiles.h"

#include "app/applog.h"
#include "utils/files/recordfile.h"
#include "utils/images/colorvalues.h"

#include <QDataStream>
#include <QDateTime>
#include <QFileInfo>
#include <QFont>
#include <QRect>

// The body of the history header in format 201:
//
//   bool            true
//   capture part    written by the capture window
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

template <> QColor readValue(QDataStream &stream) { return readColor(stream); }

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

// The capture part doesn't tell its length: its fields are passed over one by one.
class CaptureFields
{
public:
    CaptureFields(QDataStream &stream, int format) : m_stream(stream), m_format(format) {}

    void skip()
    {
        const qint32 toolCount = readValue<qint32>(m_stream);
        for (int i = 0; i < toolCount && m_stream.status() == QDataStream::Ok; ++i)
            skipTool();
        skipCommonParams();
        since<double>(141, 165);
        since<QRect>(143, 144);
        if (m_format >= 145)
            readList<QRect>(m_stream);
        since<qint32>(185); // pixel unit
    }

private:
    // A field, or several that came together, of these formats
    template <typename... T> void since(int first, int last = recordFormat)
    {
        if (m_format >= first && m_format <= last)
            (readValue<T>(m_stream), ...);
    }

    void skipTool()
    {
        since<qint32>(0);           // pen
        since<bool>(148, 167);      // filled or not
        since<qint32>(168);         // fill mode
        since<qint32>(181);         // last fill mode
        since<qint32, qint32>(199); // outline modes
        since<QColor>(164);         // pen
        since<QColor>(181);         // background
        since<QColor>(177);         // outline
        since<qint32>(176);         // radius
        since<double, qint32>(179); // outline width, pen style
        since<qint32>(180);         // shape styles
        since<qint32>(190);         // shape flags
        since<qint32>(189);         // sub-shape
        if (m_format >= 148)
            readList<double>(m_stream); // pen widths
        since<qint32>(189);             // effect
        if (m_format >= 189)
            readList<qint32>(m_stream); // effect levels
    }

    void skipCommonParams()
    {
        if (m_format >= 152)
            readList<QColor>(m_stream); // candidate colours
        since<qint32>(158, 188);        // sub-shape of the box
        since<QFont>(0);
        since<QColor>(0, 163);           // pen
        since<bool>(0, 131);             // with an arrow head or not
        since<qint32>(132, 179);         // arrow style
        since<qint32, qint32>(139);      // alpha values
        since<qint32>(193);              // last line styles
        since<bool>(0, 189);             // text outline
        since<bool>(0, 158);             // blur or mosaic
        since<qint32>(159, 188);         // effect
        since<qint32>(0, 188);           // effect level
        since<qint32>(159, 188);         // blur level
        since<double, double>(140, 147); // widths of lines and text
        since<bool, bool>(182);          // shadow and border
        since<qint32>(183);              // remembered decoration
        since<qint32>(0);                // tool
    }

    QDataStream &m_stream;
    int m_format;
};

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

// Empty files are cleaned away, and an empty copy would tell nobody anything.
bool describeEmptyFile(const QString &copy)
{
    QFile file(copy);
    return file.open(QIODevice::WriteOnly) && file.write("The file was empty.\n") > 0;
}

} // namespace

RecordContent readRecordFile(const QString &path, const QString &tag)
{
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
    const qint64 start = stream.device()->pos();
    CaptureFields(stream, content.format).skip();
    if (stream.status() != QDataStream::Ok)
        return false;
    capture = {content.format, content.body.mid(start, stream.device()->pos() - start)};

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
    stream.writeRawData(capture.record.constData(), int(capture.record.size()));
    stream << groups.has_value();
    if (!groups)
        return body;
    stream << qint32(groups->size());
    for (const ImageGroup &group : groups->groups())
        stream << group.id << group.title << qint32(group.pasterCount);
    stream << qint32(groups->current()) << groups->previousId();
    return body;
}

QString unsupportedFormatReason(qint32 format) { return QStringLiteral("unsupported-%1").arg(format); }

bool keepCopyOfRecordFile(const QString &path, const QString &reason)
{
    const QFileInfo file(path);
    const QString time = file.lastModified().toString(QStringLiteral("yyyyMMdd-hhmmss-zzz"));
    const QString copy = QStringLiteral("%1.%2.%3").arg(path, reason, time);
    const bool isKept =
        QFileInfo::exists(copy) || (file.size() > 0 ? QFile::copy(path, copy) : describeEmptyFile(copy));
    if (isKept)
        logging::info("{} is kept as {}", path, copy);
    else
        logging::warn("No copy of {} could be made", path);
    return isKept;
}
