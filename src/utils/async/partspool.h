#pragma once

#include <QThreadPool>

// Runs the parts of one job whose thread waits for them (QtConcurrent::blockingMap). In the global pool they could stand
// in the queue behind jobs that wait for their own parts, all of them for ever. Never destroyed, as threads may still
// use it while the process ends.
inline QThreadPool *partsPool()
{
    static auto *const pool = new QThreadPool;
    return pool;
}
