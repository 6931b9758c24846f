#pragma once

#include "platform/x11/x11helpers.h"

#include <QFileInfoList>
#include <QFuture>
#include <QImage>

#include <optional>

// One earlier snip, as the history keeps it. Formats before 201 lack some of the fields:
//
//   tag          QString
//   format       qint32, then all in QDataStream version 17
//   screenshot   QPixmap     of the whole desktop
//   pointer      see CursorImage; a bool before it, to format 177 a QPicture in its place; formats 135 to 190
//   aspectRatio  double      since 171
//   area         QRect       global
//   cornerRadius qint32      since 198
//   scene        QByteArray  PaintScene::saveHistory()
struct SnipRecord
{
    qint32 format = 0;
    QImage screenshot;
    std::optional<CursorImage> cursor; // newer formats have it in the scene
    std::optional<double> aspectRatio;
    QRect area;
    std::optional<int> cornerRadius;
    QByteArray scene;
};

enum class SnipRecordStatus {
    Read,
    Foreign, // not a snip record, or of a format that isn't known
    Broken
};

SnipRecordStatus readSnipRecord(const QString &path, SnipRecord &record);
// False when the file doesn't hold the whole record: then it doesn't exist, or is what it was.
bool writeSnipRecord(const QString &path, const SnipRecord &record);

// The folder of the records. Its files are named by ascending numbers.
QString snipRecordFolder();
QFileInfoList snipRecordFiles(const QString &folder); // the newest first

// Writes the record on the thread pool under the next free number. False when it couldn't be written.
QFuture<bool> addSnipRecord(const QString &folder, const SnipRecord &record);
// Keeps the newest ones. Of two equal ones at the top, as after a replay, one goes.
void pruneSnipRecords(const QString &folder, uint count);
// Also those that are still being written.
void clearSnipRecords(const QString &folder);
