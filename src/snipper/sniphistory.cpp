#include "snipper/sniphistory.h"

#include "app/applog.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"

#include <QBuffer>
#include <QTimer>
#include <chrono>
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
    for (qsizetype i = m_present.size() - 1; i >= m_present.indexOf(newest); --i) {
        const Snip snip = m_present.at(i);
        const bool isReady = snip == newest || !snip->isHeld;
        if (!isReady || snip->isBeingWritten || !snip->path.isEmpty())
            continue;
        pack(snip);
        snip->isBeingWritten = true;
        FutureChain::observe(addSnipRecord(snipRecordFolder(), *snip->packed))
            .context(this, [this, snip](const QString &path) { finishWriting(snip, path); });
    }
}

void SnipHistory::finishWriting(const Snip &snip, const QString &path)
{
    snip->isBeingWritten = false;
    snip->path = path;
    if (!m_present.contains(snip))
        drop(snip); // once more: it had no file then
    if (!path.isEmpty() && !snip->isHeld)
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

QFileInfoList SnipHistory::otherFiles() const
{
    const QString folder = snipRecordFolder();
    QFileInfoList files = askDisk(folder, [folder] { return snipRecordFiles(folder); }).value_or(QFileInfoList());
    files.removeIf([this](const QFileInfo &file) {
        const auto isItsFile = [&file](const Snip &snip) { return snip->path == file.filePath(); };
        return std::any_of(m_present.begin(), m_present.end(), isItsFile);
    });
    return files;
}

std::optional<SnipRecordStatus> SnipHistory::read(int position, SnipRecord &record) const
{
    if (const Snip snip = presentAt(position)) {
        record = snip->read();
        return SnipRecordStatus::Read;
    }
    const QFileInfoList files = otherFiles();
    const qsizetype file = position - 1 - m_present.size();
    if (file < 0 || file >= files.size() || uint(file) >= maximum)
        return std::nullopt;
    logging::info("Reading snip {} of {}", position, m_present.size() + files.size());
    constexpr std::chrono::seconds longestRead(10); // of a slow disk, which has just answered
    auto reading = DiskQuestion::ask(snipRecordFolder(), [path = files.at(file).filePath()] {
        SnipRecord read;
        const SnipRecordStatus status = readSnipRecord(path, read);
        return std::pair(status, read);
    });
    const auto answer = DiskQuestion(longestRead).answer(std::move(reading));
    if (!answer)
        return std::nullopt;
    record = answer->second;
    return answer->first;
}

SnipHistory::Snip SnipHistory::presentAt(int position) const { return m_present.value(position - 1); }

int SnipHistory::positionOf(const Snip &snip) const { return int(m_present.indexOf(snip)) + 1; }
