#pragma once

#include <QtGlobal>

// A thread that holds what the whole desktop needs depends on nobody: it waits for the X server, and for threads that
// already run and do nothing else (JobPart, and those on which the framework paints). In the debug build the program
// ends when it has to wait for anything else, be it a pool, a future, a lock or a process.

void guardWaits(bool isOn); // of the calling thread, from now on

// For a wait that ends by itself
class RunningThreadAwaited
{
public:
    RunningThreadAwaited();
    ~RunningThreadAwaited();
    Q_DISABLE_COPY_MOVE(RunningThreadAwaited)

private:
    const bool m_wasGuarded = false;
};
