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

GroupRecordReader::GroupRecordReader(const RecordContent &content)
    : m_content(content), m_stream(std::make_unique<QDataStream>(content.body))
{
    m_stream->setVersion(recordStreamVersion);
    *m_stream >> m_reading.shown;
    m_isInRest = m_stream->status() != QDataStream::Ok; // then nothing else is of any use
    m_reading.shown = m_reading.shown || m_isInRest;
    m_reading.isWhole = !m_isInRest && !content.isCut;
    if (!m_isInRest)
        beginBlock(content.format);
}

// After damaged data the status of the stream tells that nothing more can be read from it.
void GroupRecordReader::beginBlock(int format)
{
    m_format = format;
    *m_stream >> m_left;
    if (m_content.format >= firstFormatWithOwnRecordFormat)
        *m_stream >> m_format;
    if (m_stream->status() != QDataStream::Ok || m_left < 0 || !isRecordFormatSupported(m_format))
        m_stream->setStatus(QDataStream::ReadCorruptData);
}

bool GroupRecordReader::hasNext()
{
    const bool isWrapped = m_content.format >= firstWrappedRecordFormat;
    while (m_left == 0 || m_stream->status() != QDataStream::Ok) {
        const bool isDamaged = m_stream->status() != QDataStream::Ok;
        const bool isMoreExpected = m_isInRest || !isWrapped;
        if (isDamaged || (!isMoreExpected && !m_stream->atEnd())) // the latter: the count of windows is wrong
            m_reading.isWhole = false;
        if (isDamaged || !isMoreExpected || m_stream->atEnd()) {
            if (m_isInRest || !isWrapped || m_content.rest.isEmpty())
                return false;
            m_isInRest = true;
            m_stream = std::make_unique<QDataStream>(m_content.rest);
            m_stream->setVersion(recordStreamVersion);
        }
        m_isAdded = true;
        beginBlock(recordFormat);
    }
    return true;
}

QString GroupRecordReader::nextPicture()
{
    QString name;
    if (!hasNext())
        return name;
    const qint64 start = m_stream->device()->pos();
    *m_stream >> name;
    m_stream->resetStatus();
    m_stream->device()->seek(start);
    return name;
}

void GroupRecordReader::readNext(const WindowReader &readWindow)
{
    if (!hasNext())
        return;
    --m_left;
    if (m_stream->atEnd())
        m_stream->setStatus(QDataStream::ReadPastEnd);
    else
        m_reading.isWhole = readWindow(*m_stream, m_format, m_isAdded) && m_reading.isWhole;
}

QByteArray blockOf(const QList<QByteArray> &windows)
{
    QByteArray block;
    QDataStream stream(&block, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    writeBlock(stream, windows, true);
    return block;
}

QByteArray blocksOf(const RecordContent &content)
{
    constexpr int shownSize = 1;
    return content.body.mid(shownSize) + content.rest;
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
