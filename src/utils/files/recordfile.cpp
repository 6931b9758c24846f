#include "utils/files/recordfile.h"

#include "app/applog.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"

#include <QDataStream>
#include <QFileInfo>
#include <QHash>
#include <QSaveFile>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>

namespace {

bool writeNow(const QString &path, const QString &tag, const QByteArray &payload, const QString &logText)
{
    expectWaiting(path);
    QSaveFile file(path);
    if (isAwayWithHistory(path) || !file.open(QIODevice::WriteOnly)) {
        logging::warn("Failed to open record file {}: {}", path, file.errorString());
        return false;
    }
    file.setPermissions(QFile::ReadOwner | QFile::WriteOwner); // whoever may read the folder
    QDataStream stream(&file);
    stream << tag << recordFormat;
    stream.setVersion(recordStreamVersion);
    stream << payload;
    // On a full disk a part is written without an error at commit, and the stump would replace the old file.
    if (stream.status() != QDataStream::Ok || !file.flush())
        file.cancelWriting();
    if (!file.commit()) {
        logging::warn("Failed to write record file {}: {}", path, file.errorString());
        return false;
    }
    if (!logText.isEmpty())
        logging::trace("Saved record file: {}", logText);
    return true;
}

// The pending writes of each path. Whoever has to wait for a path does what is left of its work, so that no
// thread waits for a task that the pool hasn't started.
class WriteQueue
{
public:
    using Job = std::function<void()>;

    void add(const QString &path, Job job)
    {
        const std::lock_guard lock(m_mutex);
        std::shared_ptr<Path> &entry = m_paths[path];
        if (!entry)
            entry = std::make_shared<Path>();
        entry->jobs.push_back(std::move(job));
    }

    void finish(const QString &path)
    {
        std::shared_ptr<Path> entry;
        {
            const std::lock_guard lock(m_mutex);
            entry = m_paths.value(path);
        }
        if (!entry)
            return;
        const std::lock_guard running(entry->running);
        while (const Job job = takeNext(path, *entry))
            job();
    }

private:
    struct Path
    {
        std::mutex running; // held while jobs are carried out
        std::deque<Job> jobs;
    };

    Job takeNext(const QString &path, Path &entry)
    {
        const std::lock_guard lock(m_mutex);
        if (entry.jobs.empty()) {
            if (m_paths.value(path).get() == &entry)
                m_paths.remove(path);
            return {};
        }
        const Job job = std::move(entry.jobs.front());
        entry.jobs.pop_front();
        return job;
    }

    std::mutex m_mutex; // guards the table and the lists in it
    QHash<QString, std::shared_ptr<Path>> m_paths;
};

// Never destroyed: the thread pool may still write while the process ends.
WriteQueue &writeQueue()
{
    static auto *const queue = new WriteQueue;
    return *queue;
}

QString queueKey(const QString &path) { return QFileInfo(path).absoluteFilePath(); }

} // namespace

bool isRecordFormatSupported(qint32 format)
{
    if (format >= oldestRecordFormat && format <= recordFormat)
        return true;
    logging::warn("Unsupported format of history record file: {}", format);
    return false;
}

bool writeRecordFile(const QString &path, const QString &tag, const QByteArray &payload, const QString &logText)
{
    bool written = false;
    const QString key = queueKey(path);
    writeQueue().add(key, [&] { written = writeNow(path, tag, payload, logText); });
    writeQueue().finish(key);
    return written;
}

QFuture<void> commitRecordData_async(const QString &path, const QString &tag, const QByteArray &payload,
                                     const QString &logText)
{
    const QString key = queueKey(path);
    writeQueue().add(key, [=] { writeNow(path, tag, payload, logText); });
    return runInBackground(WaitsFor::History, [key] { writeQueue().finish(key); });
}

void waitForRecordFile(const QString &path) { writeQueue().finish(queueKey(path)); }
