#pragma once

#include "pins/grouplist.h"
#include "snipper/capturememory.h"

#include <QByteArray>
#include <QString>
#include <optional>

inline const QString historyHeaderTag = QStringLiteral("Corvella history");

struct RecordContent
{
    qint32 format = 0; // 0: not such a record, or damaged at its beginning
    QByteArray body;
    QByteArray rest;    // what other writers have added behind it
    bool isCut = false; // the end of the body is missing
    bool isReadable = false;
};

// Reads a record file of any supported format. What it holds must be checked by the reader of the body.
RecordContent readRecordFile(const QString &path, const QString &tag);

// The file that ties the history together.
struct HistoryHeader
{
    std::optional<CaptureMemory> capture; // none before the first capture window
    std::optional<GroupList> groups;      // none when backups were off

    bool read(const RecordContent &content); // false when a part is missing; what stands before it is taken
    QByteArray toBody() const;               // in recordFormat
};

// Before a file that couldn't be read is replaced. False when nothing was kept: then the file should stay.
bool keepCopyOfRecordFile(const QString &path, const QString &reason);
QStringList keptRecordsIn(const QString &folder); // of a group
QString unsupportedFormatReason(qint32 format);
inline const QString failedRecordsReason = QStringLiteral("failed-records");
inline const QString formerGroupsReason = QStringLiteral("groups"); // the backups were switched off
