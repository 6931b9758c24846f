/*
 * Turns the live windows of a group into a snapshot and builds windows from a stored record. Both
 * ways of restoring share a Restoring object and the same three steps: beginRestoring(),
 * restoreNext() once per entry, endRestoring(). restore() runs them in one loop;
 * restoreGradually() takes one step per timer call and waits for pictures that are still being
 * decoded. Entries that can't become windows may stay as raw bytes in m_absent, which the next
 * snapshot() carries along.
 */
#include "paster/paster.h"
#include "pins/groupfolder.h"
#include "pins/grouprecord.h"
#include "pins/pinnedwindows.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QTimer>

#include <algorithm>

// Those that are shown alone come first: whoever restores the group knows then that the others stay hidden.
GroupSnapshot PinnedWindows::snapshot() const
{
    GroupSnapshot group{Paster::pastersShown, m_absent};
    QList<Paster *> all = windows();
    // Stable, so both parts keep the order of windows(): A, B (solo), C, D (solo) becomes B, D, A,
    // C.
    std::stable_partition(all.begin(), all.end(), [](const Paster *window) { return window->isSolo(); });
    for (Paster *window : std::as_const(all))
        group.pins << window->snapshot();
    return group;
}

void PinnedWindows::setKept(const QString &folder, const QSet<QString> &pictures)
{
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (pictures.contains(window->picture().name))
            window->setKeptIn(folder);
    }
}

QSet<QString> PinnedWindows::pictures() const
{
    QSet<QString> names;
    for (const std::unique_ptr<Paster> &window : m_live)
        names << window->picture().name;
    return names;
}

struct PinnedWindows::Restoring
{
    explicit Restoring(const StoredGroup &group, const QSet<QString> &present)
        : group(group), reader(group.record), present(present)
    {
    }

    // A copy: a gradual restoring goes on after the caller's reference is gone.
    const StoredGroup group;
    GroupRecordReader reader;
    // Starts with the pictures of the live windows and grows with each restored one, which is how
    // a second entry for the same picture is noticed.
    QSet<QString> present;
    bool isAnySolo = false;
    int tries = 0; // to read the next picture
};

std::shared_ptr<PinnedWindows::Restoring> PinnedWindows::beginRestoring(const StoredGroup &group)
{
    // Only an empty desk starts the stacking numbers anew. With live windows the numbers run on
    // from theirs.
    if (m_live.empty()) {
        Paster::lastZOrder = 1;
        Paster::lastTouched = nullptr;
    }
    return std::make_shared<Restoring>(group, pictures());
}

GroupReading PinnedWindows::restore(const StoredGroup &group)
{
    const std::shared_ptr<Restoring> restoring = beginRestoring(group);
    while (restoring->reader.hasNext())
        restoreNext(*restoring);
    return endRestoring(*restoring, restoring->reader.reading().shown);
}

QFuture<GroupReading> PinnedWindows::restoreGradually(const PreparedGroup::Share &group)
{
    auto done = FutureChain::deferred<GroupReading>();
    const std::shared_ptr<Restoring> restoring = beginRestoring(group->stored);
    Paster::pastersShown = restoring->reader.reading().shown; // from now on the user decides
    restoreWhatIsReady(restoring, group, done);
    return done.future();
}

// Whose picture can't be read is tried again: the disk may have been away just then.
void PinnedWindows::restoreWhatIsReady(const std::shared_ptr<Restoring> &restoring, const PreparedGroup::Share &group,
                                       FutureChain::Deferred<GroupReading> done)
{
    // The first reading counts as a try: tries goes 1, 2, 3, each with a new reading and a pause
    // of 500 ms, and at 4 the entry is handed to restoreNext() unread.
    constexpr int mostTries = 4;
    constexpr int pauseBetweenTries = 500;
    constexpr int pause = 10;
    if (!restoring->reader.hasNext()) {
        // Takes the common state as it is now, not as recorded, so that hiding the windows during
        // the restoring holds.
        done.complete(endRestoring(*restoring, Paster::pastersShown));
        return;
    }
    int nextPause = 0;
    // The reader stays at this entry until restoreNext() takes it, so the cases that only pause
    // look at the same picture again.
    switch (group->stateOf(restoring->reader.nextPicture())) {
    case PreparedGroup::Picture::Awaited:
        nextPause = pause;
        break;
    case PreparedGroup::Picture::Unread:
        if (++restoring->tries < mostTries) {
            group->readAgain(restoring->reader.nextPicture());
            nextPause = pauseBetweenTries;
            break;
        }
        [[fallthrough]];
    default:
        restoring->tries = 0;
        Paster *window = restoreNext(*restoring);
        // Since snapshot() puts solo windows first, isAnySolo is settled before the first ordinary
        // window comes: that one is built but not shown. A null window means that the entry gave
        // none.
        if (window && Paster::pastersShown && (window->isSolo() || !restoring->isAnySolo))
            window->showUntouched();
    }
    QTimer::singleShot(nextPause, this, [=, this] { restoreWhatIsReady(restoring, group, done); });
}

// A window may stand in the record twice, after a sudden end while it came back from another disk.
Paster *PinnedWindows::restoreNext(Restoring &restoring)
{
    Paster *restored = nullptr;
    const StoredGroup &group = restoring.group;
    restoring.reader.readNext([&](QDataStream &stream, int format, bool isAdded) {
        std::unique_ptr<Paster> window = createPaster(defaults);
        // Marks where the entry begins, so that its bytes can be copied if no window comes of it.
        const qint64 start = stream.device()->pos();
        const bool isRead = window->readRecord(stream, format);
        const QString picture = window->picture().name;
        // Tested only after readRecord() has moved the stream on. The spare window is destroyed on
        // return.
        if (restoring.present.contains(picture))
            return true;
        // The stream is intact, so the end of the entry is known and its bytes can be kept
        // undecoded. From 120 to 200, for instance, 80 bytes are read, which leaves the device at
        // 200 again.
        if (!isRead && group.isGuest && format == recordFormat && stream.status() == QDataStream::Ok) {
            const qint64 end = stream.device()->pos();
            stream.device()->seek(start);
            m_absent << PinSnapshot{{.name = picture}, stream.device()->read(end - start), {}};
        }
        if (!isRead) // with a detour it may have been closed since
            return (group.isGuest || !group.detour.isEmpty()) && stream.status() == QDataStream::Ok;
        restoring.present << picture;
        restored = add(std::move(window));
        // Added windows don't make the group solo; they only join when a recorded window already
        // has.
        restoring.isAnySolo = restoring.isAnySolo || (restored->isSolo() && !isAdded);
        if (isAdded) {
            restored->touch(true);
            if (restoring.isAnySolo)
                restored->joinSolo();
        }
        return true;
    });
    return restored;
}

GroupReading PinnedWindows::endRestoring(const Restoring &restoring, bool areShown)
{
    if (areShown) {
        Paster::pastersShown = true;
        showAllPasters();
        emit shownChanged();
    } else {
        // Forced, because the common state may already be false and activatePasters() would return
        // without hiding anything.
        activatePasters(false, true);
    }
    GroupReading reading = restoring.reader.reading();
    reading.pictures = restoring.present;
    return reading;
}

void PinnedWindows::unload()
{
    m_absent.clear();
    // m_live is emptied before the first window retires, so that whatever looks at it meanwhile
    // finds none of the leaving windows.
    for (std::unique_ptr<Paster> &window : std::exchange(m_live, {}))
        retire(std::move(window));
}

void PinnedWindows::adoptFolder(const QString &folder)
{
    m_folder = folder;
    emit saveNeeded();
}
