/*
 * Writes snapshots of the windows into the history folder and, while that stalls or fails, onto a
 * detour. Signals from PinnedWindows raise m_change and start timers, which end in save(). The
 * writing runs on a pool for each disk; the finish handlers return to this object and compare
 * change numbers to see what is stored, what needs another save and when the detour can go. After
 * setGroup() the history isn't written until replaceRecord() has set m_files. saveNow() does the
 * same while blocking.
 */
#include "pins/pinstore.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/work.h"
#include "paster/pasteroptions.h"
#include "pins/pinnedwindows.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"

#include <QFileInfo>

#include <utility>

namespace {

constexpr int soon = 100; // ms. Writing takes all processors: a new window appears first
constexpr int saveInterval = 30000;
constexpr int drawingInterval = 300;
constexpr int patience = 700;

template <typename Function> auto runOn(WaitsFor disk, Function &&function)
{
    return runIn(poolFor(disk), std::forward<Function>(function)); // saveNow() waits for it at the end
}

bool waitFor(const QFuture<KeptPins> &saving, int longestMs)
{
    // The order matters: result() would wait without limit for a save that hasn't finished in
    // time.
    return blockUntilFinished(QFuture<void>(saving), longestMs) && saving.result().isWhole;
}

} // namespace

PinStore::PinStore(PinnedWindows *windows, QObject *parent) : QObject(parent), m_windows(windows)
{
    const auto setUp = [this](QTimer &timer, int interval, auto slot) {
        timer.setSingleShot(true);
        timer.setInterval(interval);
        connect(&timer, &QTimer::timeout, this, slot);
    };
    setUp(m_soon, soon, &PinStore::save);
    setUp(m_drawn, drawingInterval, &PinStore::saveSoon);
    setUp(m_patience, patience, &PinStore::onStalled);
    // If nothing has changed since the last save, the collecting simply ends and the next change
    // is saved soon again.
    setUp(m_window, saveInterval, [this] {
        if (!isSaved())
            save();
    });
    connect(windows, &PinnedWindows::changed, this, &PinStore::changed);
    connect(windows, &PinnedWindows::drawn, this, &PinStore::drawn);
    connect(windows, &PinnedWindows::saveNeeded, this, &PinStore::saveSoon);
}

void PinStore::setGroup(const QString &folder)
{
    // Finish handlers of saves that are still under way compare this number and leave the state of
    // the new group alone.
    ++m_group;
    m_folder = folder;
    m_files.reset();
    m_detour = std::make_shared<GroupDetour>(QFileInfo(folder).fileName());
    m_isDetourUsed = false;
    m_recorded.clear();
    // The count runs on across groups; making the numbers equal lets the new group start as saved.
    m_savedChange = m_detourTry = m_change;
    // m_isSavingOnDetour isn't reset: a write for the former group may still run, and its finish
    // handler clears the flag and then starts the save that the present group has waited for.
    m_isSaving = m_isStalled = m_isFailing = false;
    for (QTimer *timer : {&m_soon, &m_window, &m_drawn, &m_patience})
        timer->stop();
    setUnsafe(false);
}

// Windows that are there already were made since the start: until the group is loaded, each save on the detour adds
// them anew.
void PinStore::expect(const StoredGroup &group)
{
    const QStringList names = group.pictures + group.detourPictures;
    // If the files name a, b and c and a window with b is live, a and c remain: a detour save
    // leaves those two out and writes b.
    m_recorded = QSet<QString>(names.begin(), names.end()) - m_windows->pictures();
}

void PinStore::replaceRecord(const StoredGroup &group, const QSet<QString> &pictures)
{
    m_isStalled = false;
    m_patience.stop();
    const QSet<QString> known = pictures + group.released;
    // Only what the record in the history names: with pictures a and b, c released, and a, c and d
    // in the record, this gives a and c.
    m_recorded = known & QSet<QString>(group.pictures.begin(), group.pictures.end());
    m_files = std::make_shared<GroupFolder>(m_folder, known);
    m_detour = std::make_shared<GroupDetour>(QFileInfo(m_folder).fileName(), known);
    // A detour found with the stored group counts as used, so that endDetour() removes it once the
    // history has everything.
    m_isDetourUsed = m_isDetourUsed || !group.detour.isEmpty();
    saveSoon();
}

void PinStore::changed()
{
    ++m_change;
    // A change at 0 s is written after about 100 ms, and save() starts the window of 30 s. One at
    // 10 s is only counted and waits for the end of that window.
    if (!m_window.isActive())
        saveSoon();
}

void PinStore::drawn()
{
    ++m_change; // a group isn't left before it is saved
    // Not started anew while it runs, so steady drawing can't put the save off: it comes after 300
    // ms here and 100 ms in saveSoon().
    if (!m_drawn.isActive())
        m_drawn.start();
}

void PinStore::saveSoon()
{
    ++m_change;
    setUnsafe(PasterOptions::isBackupEnabled() && !m_folder.isEmpty());
    if (!m_soon.isActive())
        m_soon.start();
}

void PinStore::save()
{
    if (!PasterOptions::isBackupEnabled() || m_folder.isEmpty()) {
        setUnsafe(false);
        return;
    }
    m_window.start();
    // Raising m_newest lets the running write see that it is outdated. onSavedInHistory() then
    // calls save() again.
    if (m_isSaving)
        *m_newest = m_change; // whoever ends it looks for changes
    else if (m_files)
        saveInHistory();
    // Once the history is stalled or failing, each save goes to the detour as well. Before that, a
    // record that must stay or a history on another disk gets 700 ms until onStalled().
    if (m_isStalled || m_isFailing)
        saveOnDetour();
    else if (!m_patience.isActive() && (!m_files || isHistoryOnOtherDisk()))
        m_patience.start();
}

QFuture<KeptPins> PinStore::saveInHistory()
{
    m_isSaving = true;
    *m_newest = m_change;
    // Everything is copied here, as the write runs on another thread and must not touch the
    // members or the windows. The shared pointers keep the files and the detour alive if the group
    // changes meanwhile.
    const auto write = [files = m_files, detour = m_detour, group = m_windows->snapshot(), change = m_change,
                        newest = m_newest] {
        return files->write(
            group, [&] { return *newest > change; },
            [&](const QByteArray &record, const QByteArray &former, bool isWhole) {
                detour->announceReturn(change, record, former, isWhole);
            });
    };
    const QFuture<KeptPins> saving = runOn(WaitsFor::History, write);
    const auto finish = [this, change = m_change, group = m_group](const KeptPins &kept) {
        if (group == m_group)
            onSavedInHistory(change, kept);
    };
    FutureChain::observe(saving).context(this, finish);
    return saving;
}

void PinStore::onSavedInHistory(int change, const KeptPins &kept)
{
    m_isSaving = false;
    m_isStalled = false;
    m_patience.stop();
    m_windows->setKept(m_folder, kept.pictures);
    // A write that kept nothing and isn't whole says nothing new about the record, so the former
    // names stay.
    if (kept.isWhole || !kept.pictures.isEmpty())
        m_recorded = kept.pictures;
    // A whole save ends the failing, a real failure begins it, and a save that was stopped for a
    // newer one leaves it as it was.
    m_isFailing = !kept.isWhole && (m_isFailing || !kept.isStopped);
    if (kept.isWhole) {
        m_savedChange = change;
        m_failureTold = false;
        setUnsafe(*m_newest > change);
        // If the detour was last tried at change 9 and the history now has 7, the detour is newer
        // and stays.
        if (m_detourTry <= change)
            endDetour();
    } else if (m_isFailing) {
        tellFailure();
        saveOnDetour();
    }
    if (*m_newest > change)
        save();
    if (!kept.isStopped)
        emit finished(kept.isWhole);
}

// Without a record that may be replaced only what it doesn't name.
QFuture<KeptPins> PinStore::saveOnDetour()
{
    if (m_isSavingOnDetour)
        return {}; // whoever ends it looks for changes
    GroupSnapshot group = m_windows->snapshot();
    if (!m_files)
        group.pins.removeIf([this](const PinSnapshot &pin) { return m_recorded.contains(pin.picture.name); });
    // Nothing to write and no detour in use: the windows count as safe. Once a detour is in use,
    // even an empty group is written, so that the former windows don't remain there.
    if (!m_files && !m_isDetourUsed && group.pins.isEmpty()) {
        setUnsafe(false);
        return makeFinishedFuture(KeptPins{.isWhole = true});
    }
    m_isDetourUsed = true;
    m_isSavingOnDetour = true;
    m_detourTry = m_change;
    const auto write = [detour = m_detour, group, change = m_change, atHome = m_recorded] {
        return detour->write(group, change, atHome);
    };
    const QFuture<KeptPins> saving = runOn(WaitsFor::Detour, write);
    const auto finish = [this, change = m_change, number = m_group](const KeptPins &kept) {
        m_isSavingOnDetour = false;
        if (number == m_group)
            onSavedOnDetour(change, kept);
        else if (m_isStalled || m_isFailing)
            saveOnDetour(); // the present group has waited for it
    };
    FutureChain::observe(saving).context(this, finish);
    return saving;
}

void PinStore::onSavedOnDetour(int change, const KeptPins &kept)
{
    // Also safe if the detour failed but the history has reached this change in the meantime.
    setUnsafe(!kept.isWhole && m_savedChange < change);
    if (m_savedChange >= m_detourTry)
        endDetour();
    else if (m_change > change && (m_isStalled || m_isFailing))
        m_soon.start();
}

void PinStore::endDetour()
{
    // The flag is cleared together with the test, so the removal is started once for each use.
    if (std::exchange(m_isDetourUsed, false))
        std::ignore = runOn(WaitsFor::Detour, [detour = m_detour] { detour->remove(); });
}

void PinStore::onStalled()
{
    // Everything may have reached the history before the patience ran out.
    if (isSaved())
        return;
    m_isStalled = true;
    saveOnDetour();
    emit stalled();
}

bool PinStore::saveNow()
{
    constexpr int longestSave = 20000;
    constexpr int longestOnOtherDisk = 3000; // than the detour
    constexpr int longestAnswer = 1000;      // of a disk that didn't answer before
    if (!PasterOptions::isBackupEnabled() || m_folder.isEmpty())
        return true;
    // Makes this save newer than one under way, which then sees that it is outdated.
    ++m_change;
    const int longest = m_isStalled ? longestAnswer : isHistoryOnOtherDisk() ? longestOnOtherDisk : longestSave;
    if (m_files && waitFor(saveInHistory(), longest)) {
        // Waits for the removal, unlike endDetour(), which only starts it.
        if (m_isDetourUsed)
            runOn(WaitsFor::Detour, [detour = m_detour] { detour->remove(); }).waitForFinished();
        return true;
    }
    poolFor(WaitsFor::Detour)->waitForDone(longestSave);
    // Cleared by hand: the finish handler needs the event loop, which is blocked here. With the
    // flag set, saveOnDetour() would return an empty future and write nothing.
    m_isSavingOnDetour = false;
    return waitFor(saveOnDetour(), longestSave);
}

void PinStore::tellFailure()
{
    constexpr int noticeTime = 6000;
    logging::warn("The pinned images can't be saved in {}", m_folder);
    // The log gets each failure, the user only the first until a whole save resets the flag.
    if (std::exchange(m_failureTold, true))
        return;
    showBubble({tr("Pinned images not saved"),
                tr("The state of the pinned images couldn't be written to the disk. Saving it is tried again."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

// Then the end of the program tells that they go.
void PinStore::setUnsafe(bool isUnsafe)
{
    if (isUnsafe == m_unsafe.isRunning())
        return;
    if (!isUnsafe) {
        m_unsafe.reportFinished();
        return;
    }
    // A finished interface can't run again, so each unsafe stretch gets its own, with a new future
    // to wait for.
    m_unsafe = QFutureInterface<void>();
    m_unsafe.reportStarted();
    Work::begin(tr("Saving the pinned images"))->await(m_unsafe.future());
}
