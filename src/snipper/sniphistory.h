#pragma once

#include "snipper/sniprecord.h"

#include <QObject>

#include <memory>

// An earlier snip that is still in memory: its file isn't written yet, or its targets haven't got it.
struct PresentSnip
{
    SnipRecord read() const;

    std::shared_ptr<const SnipRecord> record; // null once it is packed
    std::optional<QFuture<QByteArray>> packed;
    QString path;          // of its file, once that is written
    QFuture<void> writing; // ends once the path is known
    bool isBeingWritten = false;
    bool isLate = false; // its disk may never answer
    bool isHeld = true;  // stays until it has a file: nobody else may have the picture
};

// The earlier snips, kept as records in the history folder. The capture window owns it.
class SnipHistory : public QObject
{
    Q_OBJECT

public:
    using Snip = std::shared_ptr<PresentSnip>;

    uint maximum = 0; // of files. It takes effect with the next record, or by prune()

    // The newest one from now on. It is held until its targets have got it.
    Snip add(SnipRecord record);
    void hold(const Snip &snip); // for good: they won't
    void release(const Snip &snip);
    void drop(const Snip &snip); // as if it had never been there
    bool isEmpty() const { return maximum == 0 && m_present.isEmpty(); }
    void prune() const;
    void clear();
    void saveAtSuddenEnd() const; // when nothing goes on by itself any more

    struct Found
    {
        int position = 0;
        Snip present; // null for one that is only in its file
        SnipRecordStatus status = SnipRecordStatus::Read;
        SnipRecord record;
    };
    // From the position on, in steps of 1 or -1, the first one that isn't damaged. The newest has the position 1.
    // Nothing beyond the oldest, nor when the disk doesn't answer.
    QFuture<std::optional<Found>> find(int position, int step);
    Snip presentAt(int position) const; // null for one that is only in its file
    int positionOf(const Snip &snip) const;

signals:
    void requested(const SnipHistory::Snip &snip); // by the user, who wants to see it again

private:
    void write(const Snip &newest);
    void finishWriting(const Snip &snip, const QString &path);
    static void pack(const Snip &snip);
    QFuture<std::optional<Found>> read(int position) const;
    QFuture<std::optional<Found>> readFile(int position) const;

    QList<Snip> m_present; // the newest first
};

// What a capture shows. The notices of failed outputs know it as well, and lead to it once the capture has ended.
struct ShownSnip
{
    SnipHistory::Snip earlier; // as the history has it; null for a new one, and one that is only in its file
    bool hasFailed = false;    // to reach a target since: it stays when the capture leaves it
};
