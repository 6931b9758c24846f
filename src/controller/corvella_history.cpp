#include "controller/corvella.h"

#include "settings/settings.h"
#include "snipper/snipper.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QFileInfo>
#include <QTimer>

void Corvella::saveHeader(bool async)
{
    if (!m_headerWritable)
        return;
    if (m_snipper) {
        m_header.capture = {recordFormat, {}};
        QDataStream stream(&m_header.capture.record, QIODevice::WriteOnly);
        stream.setVersion(recordStreamVersion);
        m_snipper->saveHeader(stream);
    }
    if (m_header.capture.format != recordFormat)
        return; // nothing has changed yet, and the capture window will bring it into this format
    const QString path = historyFilePath();
    if (!ensureDirExists(QFileInfo(path).dir()))
        return;
    const QString logText = QStringLiteral("history header");
    if (async)
        commitRecordData_async(path, historyHeaderTag, m_header.toBody(), logText);
    else
        writeRecordFile(path, historyHeaderTag, m_header.toBody(), logText);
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
    const RecordContent content = readRecordFile(path, historyHeaderTag);
    const bool isRead = isRecordFormatSupported(content.format) && m_header.read(content);
    if (isRead && content.format == recordFormat)
        return;
    // The file is about to be replaced.
    m_headerWritable = keepCopyOfRecordFile(
        path, isRead || content.format != recordFormat ? unsupportedFormatReason(content.format) : failedRecordsReason);
    m_isHeaderOutdated = true;
}

void Corvella::restoreCaptureMemory()
{
    if (m_header.capture.format != 0) {
        QDataStream stream(m_header.capture.record);
        stream.setVersion(recordStreamVersion);
        m_snipper->loadHeader(stream, m_header.capture.format);
    }
    if (std::exchange(m_isHeaderOutdated, false))
        QTimer::singleShot(0, this, [this] { saveHeader(); });
}
