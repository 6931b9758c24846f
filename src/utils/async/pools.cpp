#include "utils/async/pools.h"

#include <QDeadlineTimer>
#include <QSemaphore>
#include <QThread>
#include <QThreadPool>
#include <algorithm>
#include <dlfcn.h>
#include <limits>

WorkerPool *poolFor(WaitsFor waitsFor)
{
    constexpr int fewestWriters = 4; // they wait for the disk more than for the processor
    const int processors = QThread::idealThreadCount();
    static auto *const computing = new WorkerPool(processors);
    static auto *const history = new WorkerPool(1);
    static auto *const detour = new WorkerPool(1);
    static auto *const ownFiles = new WorkerPool(std::max(processors, fewestWriters));
    static auto *const others = new WorkerPool(std::numeric_limits<int>::max()); // any number of them may hang
    switch (waitsFor) {
    case WaitsFor::Nothing:
        return computing;
    case WaitsFor::History:
        return history;
    case WaitsFor::Detour:
        return detour;
    case WaitsFor::OwnFiles:
        return ownFiles;
    case WaitsFor::Others:
        break;
    }
    return others;
}

WorkerPool *partsPool()
{
    static const int helpers = std::max(1, QThread::idealThreadCount() - 1); // the waiting thread takes part
    static auto *const pool = new WorkerPool(helpers, helpers);
    return pool;
}

// Newer versions of the framework paint and convert pictures on a pool of their own, which has no public name.
static QList<QThreadPool *> frameworkPools()
{
    QList<QThreadPool *> pools{QThreadPool::globalInstance()};
    for (const char *name :
         {"_ZN18QThreadPoolPrivate13qtGuiInstanceEv", "_ZN22QGuiApplicationPrivate15qtGuiThreadPoolEv"}) {
        if (const auto paintingPool = reinterpret_cast<QThreadPool *(*)()>(dlsym(RTLD_DEFAULT, name)))
            pools << paintingPool();
    }
    return pools;
}

// A pool starts a thread for each job while all others are busy.
static void startThreadsOf(QThreadPool *pool)
{
    pool->setExpiryTimeout(-1);
    const auto allStarted = std::make_shared<QSemaphore>();
    const int threads = pool->maxThreadCount();
    for (int i = 0; i < threads; ++i)
        pool->start([allStarted] { allStarted->acquire(); });
    allStarted->release(threads);
}

void startLastingThreads()
{
    poolFor(WaitsFor::Nothing);
    partsPool();
    for (QThreadPool *pool : frameworkPools())
        startThreadsOf(pool);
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
