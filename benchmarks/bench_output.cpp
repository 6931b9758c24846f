/*
 * Measures how long the caller is held up when a 4K image goes to a file and to the clipboard at
 * once. The yardstick is a single copy of the same number of pixels. Only the handover is timed;
 * the rest of the work is waited for with the clock stopped, so that it can't run into the next
 * round.
 */
#include "process.h"
#include "support/testpaintview.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QTemporaryDir>

namespace {

QImage screen()
{
    QImage image(3840, 2160, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::darkCyan);
    return image;
}

} // namespace

// What the user feels: the window is free again when the call returns.
static void BM_output_until_it_returns(benchmark::State &state)
{
    const QTemporaryDir folder;
    initSettings();
    TestPaintView view;
    Destination destination;
    destination.flags = DestinationFlag::Files | DestinationFlag::Clipboard;
    destination.files = QStringList{folder.filePath("screen.png")};
    destination.notify = false;
    destination.sourceRect = QRect(0, 0, 3840, 2160);
    for (auto _ : state) {
        // The call takes the image over by move, so the next round needs a new one, and filling it
        // must not count.
        state.PauseTiming();
        QImage image = screen();
        state.ResumeTiming();
        const QFuture<QImage> output = view.outputImageGeneral(std::move(image), destination);
        state.PauseTiming();
        while (!output.isFinished())
            QApplication::processEvents(QEventLoop::WaitForMoreEvents);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_output_until_it_returns)->Unit(benchmark::kMillisecond)->Iterations(10);

// One copy of the pixels
static void BM_output_until_it_returns_reference(benchmark::State &state)
{
    const QImage image = screen();
    for (auto _ : state)
        benchmark::DoNotOptimize(image.copy());
}
BENCHMARK(BM_output_until_it_returns_reference)->Unit(benchmark::kMillisecond)->Iterations(10);
