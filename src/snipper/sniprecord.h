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

SnipRecordStatus readSnipRecord(QIODevice &device, SnipRecord &record);
SnipRecordStatus readSnipRecord(const QString &path, SnipRecord &record);
QByteArray packSnipRecord(const SnipRecord &record); // the content of its file
// False when the file doesn't hold the whole record: then it doesn't exist, or is what it was.
bool writeSnipRecord(const QString &path, const QByteArray &content);

// The folder of the records. Its files are named by ascending numbers.
QString snipRecordFolder();
QFileInfoList snipRecordFiles(const QString &folder); // the newest first

// Writes the record under the next free number, once it is packed. Yields the path, an empty one when it couldn't be
// written.
QFuture<QString> addSnipRecord(const QString &folder, const QFuture<QByteArray> &content);
// The same at once, on the thread of the history: for the end of the program.
void addLastSnipRecord(const QString &folder, const QByteArray &content);
// Keeps the newest ones. Of two equal ones at the top, as after a replay, one goes.
void pruneSnipRecords(const QString &folder, uint count);
// Also those that are still being written.
void clearSnipRecords(const QString &folder);
