#pragma once

#include "app/work.h"
#include "utils/async/workerpool.h"

#include <QPromise>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

// Work on other threads is sorted by what it may wait for: a disk, a share or a program that no longer answers holds up
// nothing else. A job may wait for jobs of the kinds above its own here, never for its own kind or one below. Above all
// stand the parts of jobs (JobPart), and above them the framework's global pool, on which it paints and converts
// pictures: every thread may wait for that, so it does nothing else.
enum class WaitsFor {
    Nothing,  // it computes
    History,  // its disk; in the order of the calls
    Detour,   // the folder of the settings, where windows wait while the history can't take them; in the same way
    OwnFiles, // temporary files
    Others    // users' files and other programs. It may never end: whoever waits for it needs a limit
};

WorkerPool *poolFor(WaitsFor waitsFor);
WorkerPool *partsPool(); // for JobPart

// At the start of the program: on a system that has no room for more threads later on, all goes on with these.
void startLastingThreads();

// False when something still runs after that time; a negative one has no limit.
bool waitForBackground(int longestMs = -1);

// The future of a call on a thread of the pool. The end of the program doesn't wait for it.
template <typename Function, typename... Args> auto runIn(WorkerPool *pool, Function &&function, Args &&...args)
{
    using Result = std::invoke_result_t<std::decay_t<Function>, std::decay_t<Args>...>;
    QPromise<Result> promise;
    promise.start();
    const QFuture<Result> future = promise.future();
    auto call = [promise = std::move(promise), function = std::decay_t<Function>(std::forward<Function>(function)),
                 ... args = std::decay_t<Args>(std::forward<Args>(args))]() mutable {
        if (promise.isCanceled())
            return;
        try {
            if constexpr (std::is_void_v<Result>)
                std::invoke(std::move(function), std::move(args)...);
            else
                promise.addResult(std::invoke(std::move(function), std::move(args)...));
        } catch (...) {
            promise.setException(std::current_exception());
        }
        promise.finish();
    };
    pool->start([call = std::make_shared<decltype(call)>(std::move(call))] { (*call)(); });
    return future;
}

// The end of the program waits for it.
template <typename Function, typename... Args>
auto runInBackground(WaitsFor waitsFor, Function &&function, Args &&...args)
{
    const auto result = runIn(poolFor(waitsFor), std::forward<Function>(function), std::forward<Args>(args)...);
    Work::begin()->await(QFuture<void>(result));
    return result;
}
