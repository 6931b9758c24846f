#include "controller/corvella.h"

#include "controller/historyfiles.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QFileInfo>
#include <QTimer>

// The history header is a record with this body in format 201. Before format 200 it begins with the second field.
//
//   true           bool
//   capture part   written by the capture window: its toolbar, the areas of earlier snips
//   groups part    bool, and behind true: the image groups, the current and the previous one

namespace {

constexpr qint32 firstFormatWithFlag = 201;
const QByteArray noGroups(1, '\0');

} // namespace

void Corvella::saveHeader(bool async)
{
    if (!m_headerWritable || !m_snipper)
        return; // nothing has changed without a capture window
    const QString path = historyFilePath();
    if (!ensureDirExists(QFileInfo(path).dir()))
        return;
    QByteArray body;
    QDataStream stream(&body, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    stream << true;
    m_snipper->saveHeader(stream);
    body += m_groupsInHeader.isEmpty() ? noGroups : m_groupsInHeader;

    const QString logText = QStringLiteral("history header");
    if (async)
        commitRecordData_async(path, historyHeaderTag, body, logText);
    else
        writeRecordFile(path, historyHeaderTag, body, logText);
}

void Corvella::saveData()
{
    Settings::instance()->dump();
    saveHeader();
}

void Corvella::loadHeader()
{
    const QString path = historyFilePath();
    waitForRecordFile(path);
    if (!QFileInfo::exists(path))
        return;
    const RecordContent header = readRecordFile(path, historyHeaderTag);
    const bool isRead = isRecordFormatSupported(header.format) && readHeader(header);
    if (isRead && header.format == recordFormat)
        return;
    // The file is about to be replaced.
    m_headerWritable = keepCopyOfRecordFile(
        path, isRead || header.format != recordFormat ? unsupportedFormatReason(header.format) : failedRecordsReason);
    QTimer::singleShot(0, this, [this] { saveHeader(); });
}

bool Corvella::readHeader(const RecordContent &header)
{
    QDataStream stream(header.body);
    stream.setVersion(recordStreamVersion);
    if (header.format >= firstFormatWithFlag) {
        bool hasContent = false;
        stream >> hasContent;
        if (!hasContent)
            return stream.status() == QDataStream::Ok;
    }
    m_snipper->loadHeader(stream, header.format);
    if (header.format == recordFormat)
        m_groupsInHeader = header.body.mid(stream.device()->pos());
    return stream.status() == QDataStream::Ok;
}
