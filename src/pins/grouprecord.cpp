#include "pins/grouprecord.h"

#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QFile>

// The record file of an image group. Its payload:
//
//   bool    shown
//   block   of the windows that the group had when it was current
//
// Behind the payload any number of further blocks may follow, one for each time that windows were moved to the group
// while another one was current. A block:
//
//   qint32  number of windows
//   qint32  format of their records    (before 142 only in files that hold nothing else: recordFormat there)
//   the records, which don't tell their length

namespace {

constexpr int firstFormatWithOwnRecordFormat = 142;

void writeBlock(QDataStream &stream, const QList<QByteArray> &windows, bool withFormat)
{
    stream << qint32(windows.size());
    if (withFormat)
        stream << recordFormat;
    for (const QByteArray &window : windows)
        stream.writeRawData(window.constData(), int(window.size()));
}

// False when a window is missing. After damaged data the status of the stream tells that nothing more can be read.
bool readBlock(QDataStream &stream, int fileFormat, bool isAdded, const WindowReader &readWindow)
{
    qint32 count = 0;
    qint32 format = isAdded ? recordFormat : fileFormat;
    stream >> count;
    if (fileFormat >= firstFormatWithOwnRecordFormat)
        stream >> format;
    if (stream.status() != QDataStream::Ok || count < 0 || !isRecordFormatSupported(format)) {
        stream.setStatus(QDataStream::ReadCorruptData);
        return false;
    }
    bool isWhole = true;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        if (stream.atEnd())
            stream.setStatus(QDataStream::ReadPastEnd);
        else
            isWhole = readWindow(stream, format, isAdded) && isWhole;
    }
    return isWhole && stream.status() == QDataStream::Ok;
}

bool readAddedBlocks(QDataStream &stream, int fileFormat, const WindowReader &readWindow)
{
    bool isWhole = true;
    while (stream.status() == QDataStream::Ok && !stream.atEnd())
        isWhole = readBlock(stream, fileFormat, true, readWindow) && isWhole;
    return isWhole;
}

} // namespace

QByteArray GroupRecord::toBody() const
{
    QByteArray body;
    QDataStream stream(&body, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    stream << shown;
    writeBlock(stream, windows, true);
    return body;
}

GroupReading readGroupRecord(const RecordContent &content, const WindowReader &readWindow)
{
    GroupReading reading;
    QDataStream stream(content.body);
    stream.setVersion(recordStreamVersion);
    stream >> reading.shown;
    if (stream.status() != QDataStream::Ok)
        return {true, false};
    reading.isWhole = readBlock(stream, content.format, false, readWindow) && !content.isCut;
    if (content.format < firstWrappedRecordFormat)
        return {reading.shown, readAddedBlocks(stream, content.format, readWindow) && reading.isWhole};

    reading.isWhole = reading.isWhole && stream.atEnd(); // else the count of windows is wrong
    QDataStream rest(content.rest);
    rest.setVersion(recordStreamVersion);
    return {reading.shown, readAddedBlocks(rest, content.format, readWindow) && reading.isWhole};
}

bool addToGroupFile(const QString &path, const QList<QByteArray> &windows)
{
    if (!QFile::exists(path) &&
        !writeRecordFile(path, groupRecordTag, GroupRecord().toBody(), QStringLiteral("new group")))
        return false;
    const RecordContent content = readRecordFile(path, groupRecordTag);
    if (!isRecordFormatSupported(content.format) || content.isCut) {
        keepCopyOfRecordFile(path, unsupportedFormatReason(content.format));
        return false;
    }
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return false;
    QByteArray bytes = file.readAll();
    if (bytes.size() != file.size())
        return false;
    file.close();
    QDataStream stream(&bytes, QIODevice::WriteOnly | QIODevice::Append);
    stream.setVersion(recordStreamVersion);
    writeBlock(stream, windows, content.format >= firstFormatWithOwnRecordFormat);
    return replaceFile(path, bytes);
}
