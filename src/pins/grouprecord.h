#pragma once

#include "pins/historyfiles.h"

#include <QList>
#include <QSet>
#include <functional>
#include <memory>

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
    bool isWhole = true;    // false when a window couldn't be restored or the file is damaged
    QSet<QString> pictures; // of the windows that came of it, also of those that have been closed since
};

// Reads one record; false when no window came of it. An added one was moved here from another group.
using WindowReader = std::function<bool(QDataStream &stream, int format, bool isAdded)>;

// Reads them one by one, so that there can be pauses between the windows.
class GroupRecordReader
{
public:
    explicit GroupRecordReader(const RecordContent &content);

    bool hasNext();
    QString nextPicture(); // the name of its file
    void readNext(const WindowReader &readWindow);
    GroupReading reading() const { return m_reading; } // so far

private:
    void beginBlock(int format);

    const RecordContent m_content;
    std::unique_ptr<QDataStream> m_stream;
    GroupReading m_reading;
    qint32 m_left = 0;   // records of this block
    qint32 m_format = 0; // theirs
    bool m_isAdded = false;
    bool m_isInRest = false; // behind the payload
};

// In the present format, to be added behind the payload of a file
QByteArray blockOf(const QList<QByteArray> &windows);
QByteArray blocksOf(const RecordContent &content); // all that it has

// Adds windows to a group that isn't loaded. False when the file stays as it was: it can't be written or understood.
bool addToGroupFile(const QString &path, const QList<QByteArray> &windows);
