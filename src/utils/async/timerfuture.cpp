/*
 * Waits for time to pass, for a file or for a future. Two functions return a future that a timer
 * can complete. The others hold the caller, either in an event loop of their own or, in
 * blockUntilFinished() and the first moments of waitForFuture(), by sleeping without events.
 */
#include "utils/async/timerfuture.h"

#include "utils/async/futurechain.h"
#include "utils/files/diskguard.h"

#include <QEventLoop>
#include <QFile>
#include <QThread>
#include <QTimer>

QFuture<void> delayFuture(int ms)
{
    if (ms <= 0)
        return makeFinishedFuture();
    auto result = FutureChain::deferred<void>();
    QTimer::singleShot(ms, QCoreApplication::instance(), [result]() mutable { result.complete(); });
    return result.future();
}

QFuture<void> settledWithin(const QFuture<void> &future, int longestMs)
{
    if (future.isFinished())
        return makeFinishedFuture();
    auto settled = FutureChain::deferred<void>();
    const auto settle = [settled]() mutable { settled.complete(); };
    FutureChain::observe(future).context(nullptr, settle, settle);
    QTimer::singleShot(longestMs, QCoreApplication::instance(), settle);
    return settled.future();
}

void processEventsFor(int ms)
{
    QEventLoop loop;
    // This stands behind the events that are queued already, so they are delivered before the loop
    // ends. The second timer only cuts a long row of them short.
    QTimer::singleShot(0, &loop, &QEventLoop::quit);
    if (ms > 0)
        QTimer::singleShot(ms, &loop, &QEventLoop::quit);
    loop.exec();
}

void waitForFile(const QString &path, int limitMs, int intervalMs)
{
    // No answer from the disk counts as not there, so the polling goes on until the limit.
    const auto isThere = [path] { return askDisk(path, [path] { return QFile::exists(path); }).value_or(false); };
    if (path.isEmpty() || isThere())
        return;
    QEventLoop loop;
    QTimer poll;
    QObject::connect(&poll, &QTimer::timeout, &loop, [&] {
        if (isThere())
            loop.quit();
    });
    poll.start(intervalMs);
    QTimer::singleShot(limitMs, &loop, &QEventLoop::quit);
    loop.exec();
}

bool waitForFuture(const QFuture<void> &future)
{
    constexpr int patience = 20000; // ms; a disk or a program may never answer
    constexpr int unnoticed = 30;   // ms
    const QDeadlineTimer soon(unnoticed);
    // A future that ends within 30 ms, say after 10, is awaited without events, so no other
    // handler runs on this thread in the middle of the caller's work.
    while (!future.isFinished() && !soon.hasExpired())
        QThread::usleep(200);
    if (!future.isFinished()) {
        QEventLoop loop;
        QFutureWatcher<void> watcher;
        QObject::connect(&watcher, &QFutureWatcher<void>::finished, &loop, &QEventLoop::quit);
        // Set only after the connection is made, or else the finished signal could be missed.
        watcher.setFuture(future);
        QTimer::singleShot(patience, &loop, &QEventLoop::quit);
        loop.exec();
    }
    return future.isFinished() && !future.isCanceled();
}

bool blockUntilFinished(const QFuture<void> &future, int longestMs)
{
    constexpr int pause = 2; // ms
    const QDeadlineTimer deadline(longestMs);
    while (!future.isFinished() && !deadline.hasExpired())
        QThread::msleep(pause);
    return future.isFinished() && !future.isCanceled();
}
