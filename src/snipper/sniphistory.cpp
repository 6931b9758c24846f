#include "snipper/sniphistory.h"

#include "app/applog.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"

#include <QDir>

// A snip that couldn't be written, as on a full disk, is still there for the next capture. It is tried again before the
// next one, so that they stay in order.
void SnipHistory::add(const SnipRecord &record)
{
    const QString folder = snipRecordFolder();
    const auto newest = std::make_shared<const SnipRecord>(record);
    if (!ensureDirExists(QDir(folder))) {
        logging::warn("Can't create the folder of the snip records {}", folder);
        m_unwritten = newest;
        return;
    }
    if (const auto former = std::exchange(m_unwritten, nullptr)) {
        FutureChain::observe(addSnipRecord(folder, *former)).context(this, [this, former](bool isWritten) {
            if (!isWritten && !m_unwritten)
                m_unwritten = former;
            prune();
        });
    }
    FutureChain::observe(addSnipRecord(folder, *newest)).context(this, [this, newest](bool isWritten) {
        if (!isWritten)
            m_unwritten = newest;
        prune();
    });
}

void SnipHistory::prune() const { pruneSnipRecords(snipRecordFolder(), maximum); }

void SnipHistory::clear()
{
    clearSnipRecords(snipRecordFolder());
    m_unwritten.reset();
}

std::optional<SnipRecordStatus> SnipHistory::read(int position, SnipRecord &record) const
{
    const QFileInfoList files = snipRecordFiles(snipRecordFolder());
    const int firstFile = m_unwritten ? 2 : 1;
    if (position < 1 || uint(position) > maximum || position >= firstFile + files.size())
        return std::nullopt;
    logging::info("Reading snip {} of {}", position, firstFile + files.size() - 1);
    if (position >= firstFile)
        return readSnipRecord(files.at(position - firstFile).filePath(), record);
    record = *m_unwritten;
    return SnipRecordStatus::Read;
}
