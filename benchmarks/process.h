#pragma once

#include "support/testsettings.h"

#include <QFile>
#include <QTemporaryDir>
#include <mutex>

#include <unistd.h>

// All benchmarks run in one process, which registers the settings only once.
inline void initSettings()
{
    static const QTemporaryDir folder;
    static std::once_flag once;
    std::call_once(once, initTestSettings, folder.path());
}

inline double usedMegabytes()
{
    QFile file("/proc/self/statm");
    if (!file.open(QFile::ReadOnly))
        return 0;
    return file.readAll().split(' ').value(1).toDouble() * double(sysconf(_SC_PAGESIZE)) / (1024 * 1024);
}
