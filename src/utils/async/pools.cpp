#include "utils/async/pools.h"

#include <QDeadlineTimer>
#include <QThread>
#include <algorithm>
#include <limits>

// None is ever destroyed: threads may still work while the process ends.

static QThreadPool *createPool(int threads)
{
    auto *pool = new QThreadPool;
    pool->setMaxThreadCount(threads);
    return pool;
}

QThreadPool *poolFor(WaitsFor waitsFor)
{
    constexpr int fewestWriters = 4; // they wait for the disk more than for the processor
    static QThreadPool *const ownFiles = createPool(std::max(QThread::idealThreadCount(), fewestWriters));
    static QThreadPool *const history = createPool(1);
    static QThreadPool *const detour = createPool(1);
    static QThreadPool *const others = createPool(std::numeric_limits<int>::max()); // any number of them may hang
    switch (waitsFor) {
    case WaitsFor::History:
        return history;
    case WaitsFor::Detour:
        return detour;
    case WaitsFor::OwnFiles:
        return ownFiles;
    case WaitsFor::Others:
        return others;
    default:
        return QThreadPool::globalInstance();
    }
}

QThreadPool *partsPool()
{
    static auto *const pool = new QThreadPool;
    return pool;
}

bool waitForBackground(int longestMs)
{
    const QDeadlineTimer deadline(longestMs);
    const auto isDone = [&deadline](WaitsFor waitsFor) {
        return poolFor(waitsFor)->waitForDone(int(deadline.remainingTime()));
    };
    return isDone(WaitsFor::Nothing) && isDone(WaitsFor::History) && isDone(WaitsFor::Detour) &&
           isDone(WaitsFor::OwnFiles) && isDone(WaitsFor::Others);
}
