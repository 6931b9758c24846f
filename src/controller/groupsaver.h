#pragma once

#include <QFuture>
#include <QObject>
#include <QSet>
#include <QTimer>
#include <optional>

class PinnedWindows;

// Keeps the record file of the current group up to date. Records are made in the GUI thread, which takes no time, and
// written on the thread pool, one after the other. Owned by the image groups.
class GroupSaver : public QObject
{
    Q_OBJECT

public:
    explicit GroupSaver(PinnedWindows *windows, QObject *parent = nullptr);

    QString folder() const { return m_folder; }
    void setFolder(const QString &folder); // empty: nothing is saved, as long as a group isn't loaded
    bool isSaved() const { return !m_isChanged && !m_writing; }

    void changed();  // the first change is saved at once, those of the next 30 s together
    void saveSoon(); // one save for all changes of this turn of the event loop
    bool saveNow();  // waits, also for pictures that are being written
    void waitForWriting();

signals:
    void finished(bool isWritten);

private:
    void startWriting();
    void finishWriting(const QString &folder, const QSet<QString> &pictures, bool isWritten);
    bool writeAll(const QString &folder);
    void settle(const QString &folder, const QSet<QString> &pictures, bool isWritten);
    void tellFailure();

    PinnedWindows *m_windows;
    QString m_folder;
    QTimer m_soon;
    QTimer m_window; // runs while changes are being collected
    QTimer m_drawn;  // runs while annotations are
    bool m_isChanged = false;
    bool m_isUrgent = false;
    std::optional<QFuture<bool>> m_writing;
    int m_ticket = 0; // of the last write: a late report of an earlier one says nothing about the file
    bool m_failureTold = false;
};
