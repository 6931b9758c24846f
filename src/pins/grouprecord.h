#pragma once

#include "pins/historyfiles.h"

#include <QList>
#include <functional>

class QDataStream;

inline const QString groupRecordTag = QStringLiteral("Corvella group");

// The pinned windows of one image group, as its record file keeps them. Their records are those of Paster.
struct GroupRecord
{
    bool shown = true; // false while the user has hidden them
    QList<QByteArray> windows;

    QByteArray toBody() const;
};

struct GroupReading
{
    bool shown = true;
    bool isWhole = true; // false when a window couldn't be restored or the file is damaged
};

// Reads one record; false when no window came of it. An added one was moved here from another group.
using WindowReader = std::function<bool(QDataStream &stream, int format, bool isAdded)>;

GroupReading readGroupRecord(const RecordContent &content, const WindowReader &readWindow);

// Adds windows to a group that isn't loaded. False when the file stays as it was: it can't be written or understood.
bool addToGroupFile(const QString &path, const QList<QByteArray> &windows);
