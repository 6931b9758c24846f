#pragma once

#include <QByteArray>
#include <QFuture>
#include <QString>

// Record files keep the history: the header, the image groups and the snips.
//
//   tag      QString     names the kind of record; a reader accepts only its own
//   format   qint32      recordFormat in every file written now
//   payload  QByteArray  in QDataStream version recordStreamVersion, like the payload's own content
//
// Files of formats below firstWrappedRecordFormat have their content in place of the payload. Snip records have a
// body of their own.
inline constexpr qint32 recordFormat = 201;
inline constexpr qint32 oldestRecordFormat = 100;
inline constexpr qint32 firstWrappedRecordFormat = 160;
inline constexpr int recordStreamVersion = 17; // QDataStream::Qt_5_6

bool isRecordFormatSupported(qint32 format); // logs the ones that aren't

// The old file or the whole new one is there at any time. Writes of one path happen in the order of the calls.
bool writeRecordFile(const QString &path, const QString &tag, const QByteArray &payload, const QString &logText);
QFuture<void> commitRecordData_async(const QString &path, const QString &tag, const QByteArray &payload,
                                     const QString &logText);
void waitForRecordFile(const QString &path); // call before reading: nothing is pending when it returns
