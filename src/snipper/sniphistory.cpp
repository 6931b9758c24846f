#include "snipper/sniphistory.h"

#include "app/applog.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"

#include <QBuffer>
#include <QTimer>
#include <utility>

SnipRecord PresentSnip::read() const
{
    if (record)
        return *record;
    SnipRecord unpacked;
    QByteArray content = packed->result();
    QBuffer buffer(&content);
    buffer.open(QIODevice::ReadOnly);
    readSnipRecord(buffer, unpacked);
    return unpacked;
}

SnipHistory::Snip SnipHistory::add(SnipRecord record)
{
    constexpr int longestOutput = 1000; // ms; a target that takes longer may never answer
    const auto snip = std::make_shared<PresentSnip>();
    snip->record = std::make_shared<const SnipRecord>(std::move(record));
    // A failed one has come first until now. Its file has a place among the others.
    m_present.removeIf([](const Snip &former) { return !former->path.isEmpty(); });
    m_present.prepend(snip);
    QTimer::singleShot(longestOutput, this, [this, weak = std::weak_ptr(snip)] {
        if (const Snip late = weak.lock(); late && late->isHeld)
            hold(late);
    });
    return snip;
}

void SnipHistory::hold(const Snip &snip)
{
    if (!m_present.contains(snip))
        return;
    pack(snip);
    write(snip);
}

void SnipHistory::saveAtSuddenEnd() const
{
    if (maximum == 0)
        return;
    for (auto snip = m_present.crbegin(); snip != m_present.crend(); ++snip) {
        const auto save = [folder = snipRecordFolder(), record = (*snip)->record, packed = (*snip)->packed] {
            addLastSnipRecord(folder, packed ? packed->result() : packSnipRecord(*record));
        };
        if ((*snip)->path.isEmpty())
            std::ignore = runInBackground(WaitsFor::History, save);
    }
}

void SnipHistory::release(const Snip &snip)
{
    if (!m_present.contains(snip))
        return;
    snip->isHeld = false;
    if (!snip->path.isEmpty() || maximum == 0) // a file would be deleted as soon as it is written
        m_present.removeOne(snip);
    else
        write(snip);
}

void SnipHistory::drop(const Snip &snip)
{
    m_present.removeOne(snip);
    if (snip && !snip->path.isEmpty())
        std::ignore = runInBackground(WaitsFor::History, [path = snip->path] { QFile::remove(path); });
}

// A picture of the whole desktop takes a lot of memory.
void SnipHistory::pack(const Snip &snip)
{
    if (snip->packed)
        return;
    const auto packRecord = [record = snip->record] { return packSnipRecord(*record); };
    snip->packed = runInBackground(WaitsFor::Nothing, packRecord);
    FutureChain::observe(*snip->packed).subscribe([snip] { snip->record.reset(); });
}

// One that couldn't be written, as on a full disk, is tried again before the next one, so that they stay in order.
void SnipHistory::write(const Snip &newest)
{
    if (maximum == 0)
        return;
    pack(newest);
    for (qsizetype i = m_present.size() - 1; i >= m_present.indexOf(newest); --i) {
        const Snip snip = m_present.at(i);
        const bool isUnderWay = !snip->packed;
        if (isUnderWay || snip->isBeingWritten || !snip->path.isEmpty())
            continue;
        snip->isBeingWritten = true;
        const auto finish = [this, snip](const QString &path) { finishWriting(snip, path); };
        snip->writing =
            FutureChain::observe(addSnipRecord(snipRecordFolder(), *snip->packed)).context(this, finish).future();
    }
}

void SnipHistory::finishWriting(const Snip &snip, const QString &path)
{
    snip->isBeingWritten = false;
    snip->path = path;
    if (!m_present.contains(snip))
        drop(snip); // once more: it had no file then
    if (!path.isEmpty() && (!snip->isHeld || snip != m_present.value(0)))
        m_present.removeOne(snip);
    if (path.isEmpty()) { // the newest of those without a file stays
        const auto isWithoutFile = [](const Snip &other) {
            return !other->isHeld && !other->isBeingWritten && other->path.isEmpty();
        };
        const auto newest = std::find_if(m_present.begin(), m_present.end(), isWithoutFile);
        if (newest != m_present.end())
            m_present.erase(std::remove_if(newest + 1, m_present.end(), isWithoutFile), m_present.end());
    }
    prune();
}

void SnipHistory::prune() const
{
    std::ignore = runInBackground(WaitsFor::History, pruneSnipRecords, snipRecordFolder(), maximum);
}

void SnipHistory::clear()
{
    clearSnipRecords(snipRecordFolder());
    m_present.clear();
}

QFuture<std::optional<SnipHistory::Found>> SnipHistory::find(int position, int step)
{
    constexpr int longestWriting = 1000; // ms
    const auto isBeingWritten = [](const Snip &snip) { return snip->isBeingWritten; };
    const auto written = std::find_if(m_present.cbegin(), m_present.cend(), isBeingWritten);
    // Its new file would be found beside it.
    if (position > m_present.size() && written != m_present.cend() && !(*written)->isLate) {
        const auto goOn = [this, position, step, snip = *written] {
            snip->isLate = snip->isBeingWritten;
            return find(position, step);
        };
        return FutureChain::observe(settledWithin((*written)->writing, longestWriting)).context(this, goOn).future();
    }
    const auto goOn = [this, position, step](const std::optional<Found> &found) {
        const bool isDamaged = found && found->status == SnipRecordStatus::Broken;
        return isDamaged ? find(position + step, step) : makeFinishedFuture(found);
    };
    return FutureChain::observe(read(position)).context(this, goOn).future();
}

// Their pictures are large: they are never decoded on the thread that draws the windows.
QFuture<std::optional<SnipHistory::Found>> SnipHistory::read(int position) const
{
    if (position < 1)
        return makeFinishedFuture(std::optional<Found>());
    const Snip present = presentAt(position);
    if (!present)
        return readFile(position);
    return runInBackground(WaitsFor::Nothing, [position, present, content = *present] {
        return std::optional(Found{.position = position, .present = present, .record = content.read()});
    });
}

QFuture<std::optional<SnipHistory::Found>> SnipHistory::readFile(int position) const
{
    constexpr int longestLook = 1000;  // ms
    constexpr int longestRead = 10000; // of a slow disk, which has just answered
    const QString folder = snipRecordFolder();
    QStringList present;
    for (const Snip &snip : m_present)
        present << snip->path;
    const auto listOthers = [folder, present] {
        QFileInfoList files = snipRecordFiles(folder);
        files.removeIf([&present](const QFileInfo &file) { return present.contains(file.filePath()); });
        return files;
    };
    const auto read = [=, place = position - 1 - m_present.size(), most = maximum](const auto &files) {
        if (!files || place >= files->size() || uint(place) >= most)
            return makeFinishedFuture(std::optional<Found>());
        logging::info("Reading snip {} of {}", position, present.size() + files->size());
        const auto readRecord = [position, path = files->at(place).filePath()] {
            Found found{.position = position};
            found.status = readSnipRecord(path, found.record);
            return found;
        };
        return askDiskLater(folder, longestRead, readRecord);
    };
    return FutureChain::observe(askDiskLater(folder, longestLook, listOthers)).subscribe(read).future();
}

SnipHistory::Snip SnipHistory::presentAt(int position) const { return m_present.value(position - 1); }

int SnipHistory::positionOf(const Snip &snip) const { return int(m_present.indexOf(snip)) + 1; }
