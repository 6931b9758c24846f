#include "app/applog.h"

#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <QThread>
#include <benchmark/benchmark.h>
#include <cstdio>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

namespace {

// Runs a program to its end and notes its largest memory.
void runProgram(benchmark::State &state, const char *path, const char *argument)
{
    constexpr double kilobytesPerMegabyte = 1024;
    rusage usage{};
    for (auto _ : state) {
        char *const arguments[] = {const_cast<char *>(path), const_cast<char *>(argument), nullptr};
        pid_t pid = 0;
        int status = 0;
        if (posix_spawn(&pid, path, nullptr, nullptr, arguments, environ) != 0 || wait4(pid, &status, 0, &usage) < 0 ||
            status != 0) {
            state.SkipWithError("The program failed");
            return;
        }
    }
    state.counters["MB"] = double(usage.ru_maxrss) / kilobytesPerMegabyte;
}

void BM_secondStart(benchmark::State &state)
{
    QProcess first;
    first.start(CORVELLA_PROGRAM, QStringList());
    QFile log(qEnvironmentVariable("HOME") + "/.config/corvella/cvlog.txt");
    QElapsedTimer timer;
    timer.start();
    const auto started = [&] { return log.open(QFile::ReadOnly) && log.readAll().contains("Started in"); };
    while (!started() && timer.elapsed() < 10000) {
        log.close();
        QThread::msleep(50);
    }
    runProgram(state, CORVELLA_PROGRAM, "show-images");
    first.kill();
    first.waitForFinished();
    log.close();
    log.remove();
}

void BM_secondStart_reference(benchmark::State &state) { runProgram(state, BARE_PROGRAM, nullptr); }

constexpr int burstLength = 100000;

void BM_logBurst(benchmark::State &state)
{
    static const QTemporaryDir folder;
    AppLog::setSource([] { return LogSettings{.file = folder.filePath("log.txt")}; });
    AppLog::reload();
    for (auto _ : state) {
        for (int i = 0; i < burstLength; ++i)
            logging::info("Window {} has the area {}", i, QRect(i, 2, 3, 4));
    }
    AppLog::instance()->flush();
    AppLog::instance()->disable();
}

// The same lines with the C library's buffered output.
void BM_logBurst_reference(benchmark::State &state)
{
    const QTemporaryDir folder;
    std::FILE *file = std::fopen(folder.filePath("log.txt").toUtf8().constData(), "w");
    for (auto _ : state) {
        for (int i = 0; i < burstLength; ++i)
            std::fprintf(file, "[2026-01-01 12:00:00.000] [I] Window %d has the area QRect(%d, 2, 3 x 4)\n", i, i);
    }
    std::fclose(file);
}

void BM_logBelowLevel(benchmark::State &state)
{
    for (auto _ : state) {
        for (int i = 0; i < burstLength; ++i)
            logging::trace("Window {} has the area {}", i, QRect(i, 2, 3, 4));
    }
}

} // namespace

BENCHMARK(BM_secondStart_reference)->Unit(benchmark::kMillisecond)->MinTime(2);
BENCHMARK(BM_secondStart)->Unit(benchmark::kMillisecond)->MinTime(2);
BENCHMARK(BM_logBurst_reference)->Unit(benchmark::kMillisecond);
BENCHMARK(BM_logBurst)->Unit(benchmark::kMillisecond);
BENCHMARK(BM_logBelowLevel)->Unit(benchmark::kMillisecond);
