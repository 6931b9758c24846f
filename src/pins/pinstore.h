#pragma once

#include "pins/groupdetour.h"

#include <QFuture>
#include <QObject>
#include <QTimer>
#include <atomic>
#include <memory>

class PinnedWindows;

// Keeps the pinned windows of the current group on the disk, and knows alone where they lie: in the history or, while
// that can't take them, on a detour beside the settings. Snapshots are made in the GUI thread, which takes no time, and
// written by the thread of each disk: no window ever waits for one. Owned by the image groups.
class PinStore : public QObject
{
    Q_OBJECT

public:
    explicit PinStore(PinnedWindows *windows, QObject *parent = nullptr);
    ~PinStore() override { setUnsafe(false); }

    // From now on the windows are those of another group. Its record stays as it is until it may be replaced.
    void setGroup(const QString &folder);
    void expect(const StoredGroup &group); // its windows are still being read: they are safe
    void replaceRecord(const StoredGroup &group, const QSet<QString> &pictures); // the given ones are windows now
    bool mayReplaceRecord() const { return bool(m_files); }

    bool isSaved() const { return m_change == m_savedChange; } // in the history
    bool isStalled() const { return m_isStalled; }             // the history doesn't answer

    void changed();  // the first change is saved at once, those of the next 30 s together
    void drawn();    // what hides a secret is to outlast the program
    void saveSoon(); // one save for all changes of a moment
    void save();
    bool saveNow(); // waits, though not for ever

signals:
    void finished(bool isSaved);
    void stalled(); // the windows are safe elsewhere, but nothing that needs the history goes on

private:
    QFuture<KeptPins> saveInHistory();
    void onSavedInHistory(int change, const KeptPins &kept);
    QFuture<KeptPins> saveOnDetour();
    void onSavedOnDetour(int change, const KeptPins &kept);
    void endDetour();
    void onStalled();
    void tellFailure();
    void setUnsafe(bool isUnsafe);

    PinnedWindows *m_windows;
    QString m_folder;
    std::shared_ptr<GroupFolder> m_files; // null while the record must stay
    std::shared_ptr<GroupDetour> m_detour;
    bool m_isDetourUsed = false;
    QSet<QString> m_recorded; // pictures that the record in the history names

    int m_change = 0; // the last one
    int m_savedChange = 0;
    int m_detourTry = 0;                                                                // the last that was tried there
    std::shared_ptr<std::atomic<int>> m_newest = std::make_shared<std::atomic<int>>(0); // for a save that is under way
    int m_group = 0; // counts them: a late report of a former one says nothing
    bool m_isSaving = false;
    bool m_isSavingOnDetour = false;
    bool m_isStalled = false;
    bool m_isFailing = false;

    QTimer m_soon;
    QTimer m_window;   // runs while changes are being collected
    QTimer m_drawn;    // runs while annotations are
    QTimer m_patience; // with the history
    bool m_failureTold = false;
    QFutureInterface<void> m_unsafe; // runs while a change is on no disk: the end of the program waits for it
};
