#pragma once

#include "app/work.h"

#include <QThreadPool>
#include <QtConcurrentRun>
#include <utility>

// Work on other threads is sorted by what it may wait for: a disk, a share or a program that no longer answers holds up
// nothing else.
enum class WaitsFor {
    Nothing,  // it computes
    History,  // its disk; in the order of the calls
    Detour,   // the folder of the settings, where windows wait while the history can't take them; in the same way
    OwnFiles, // temporary files
    Others    // users' files and other programs. It may never end: whoever waits for it needs a limit
};

QThreadPool *poolFor(WaitsFor waitsFor);

// Runs the parts of one job whose thread waits for them (QtConcurrent::blockingMap). In another pool they could stand
// in the queue behind jobs that wait for their own parts, all of them for ever.
QThreadPool *partsPool();

// False when something still runs after that time; a negative one has no limit.
bool waitForBackground(int longestMs = -1);

// As QtConcurrent::run(). The end of the program waits for it.
template <typename Function, typename... Args>
auto runInBackground(WaitsFor waitsFor, Function &&function, Args &&...args)
{
    const auto result =
        QtConcurrent::run(poolFor(waitsFor), std::forward<Function>(function), std::forward<Args>(args)...);
    Work::begin()->await(QFuture<void>(result));
    return result;
}
