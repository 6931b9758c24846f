#pragma once

#include <QByteArray>
#include <QString>

inline const QString historyHeaderTag = QStringLiteral("Corvella history");

struct RecordContent
{
    qint32 format = 0; // 0: not such a record, or damaged at its beginning
    QByteArray body;
};

// Reads a record file of any supported format. What it holds must be checked by the reader of the body.
RecordContent readRecordFile(const QString &path, const QString &tag);

// Before a file that couldn't be read is replaced. False when nothing was kept: then the file should stay.
bool keepCopyOfRecordFile(const QString &path, const QString &reason);
QString unsupportedFormatReason(qint32 format);
inline const QString failedRecordsReason = QStringLiteral("failed-records");
