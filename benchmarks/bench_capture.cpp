#include "platform/grab/x11grabber.h"
#include "platform/x11/sharedcanvas.h"
#include "platform/x11/x11helpers.h"
#include "process.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/capture.h"
#include "utils/async/pools.h"

#include <QApplication>
#include <QEventLoop>
#include <QScreen>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

namespace {

class Captures
{
public:
    Captures()
    {
        initSettings();
        Settings::instance()->setValue(keys::internalHistoryDir, m_folder.filePath("history"));
        m_snipper = std::make_unique<DrivenSnipper>();
    }

    void show()
    {
        QEventLoop loop;
        const auto painted = QObject::connect(m_snipper.get(), &Snipper::painted, &loop, &QEventLoop::quit);
        m_snipper->start();
        loop.exec();
        windowWithKeyboard(); // the server answers once it has shown the picture
        QObject::disconnect(painted);
    }

    void run()
    {
        show();
        copyAndEnd();
    }

    void copyAndEnd()
    {
        m_snipper->drag(QRect(100, 100, 400, 300));
        m_snipper->output(DestinationFlag::Clipboard, true);
        m_snipper->waitFor(Snipper::State::Idle);
        m_snipper->waitUntilSent();
        waitForBackground(); // the record
        QApplication::processEvents();
    }

private:
    QTemporaryDir m_folder;
    std::unique_ptr<DrivenSnipper> m_snipper;
};

void runWholeCaptures(benchmark::State &state)
{
    Captures captures;
    for (auto _ : state)
        captures.run();
    state.counters["MB"] = usedMegabytes();
}

// From the command until the capture is on the screen
void BM_start_capture(benchmark::State &state)
{
    Captures captures;
    captures.run(); // gets the window's memory
    for (auto _ : state) {
        captures.show();
        state.PauseTiming();
        captures.copyAndEnd();
        state.ResumeTiming();
    }
}

// The same after a pause, when the memory of the screenshot has been given back
void BM_start_first_capture(benchmark::State &state)
{
    Captures captures;
    captures.run(); // gets the window's memory
    for (auto _ : state) {
        state.PauseTiming();
        ScreenGrabber_x11::instance()->releaseMemory();
        SharedCanvas::instance()->releaseMemory();
        state.ResumeTiming();
        captures.show();
        state.PauseTiming();
        captures.copyAndEnd();
        state.ResumeTiming();
    }
}

// One read of the screen
void BM_start_capture_reference(benchmark::State &state)
{
    QScreen *screen = QGuiApplication::primaryScreen();
    for (auto _ : state)
        benchmark::DoNotOptimize(screen->grabWindow(0));
}

void BM_start_first_capture_reference(benchmark::State &state) { BM_start_capture_reference(state); }

void asMedian(benchmark::internal::Benchmark *benchmark)
{
    constexpr int runs = 21;
    benchmark->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(runs)->ReportAggregatesOnly();
}

void BM_fifty_captures(benchmark::State &state) { runWholeCaptures(state); }

// The first one
void BM_fifty_captures_reference(benchmark::State &state) { runWholeCaptures(state); }

} // namespace

BENCHMARK(BM_fifty_captures_reference)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(BM_fifty_captures)->Unit(benchmark::kMillisecond)->Iterations(50);
BENCHMARK(BM_start_capture_reference)->Apply(asMedian);
BENCHMARK(BM_start_capture)->Apply(asMedian);
BENCHMARK(BM_start_first_capture_reference)->Apply(asMedian);
BENCHMARK(BM_start_first_capture)->Apply(asMedian);
