#include "process.h"
#include "support/capture.h"

#include <QApplication>
#include <QWindow>
#include <benchmark/benchmark.h>

namespace {

const QPoint start(1000, 600);
const QPoint end(2600, 1500);

std::unique_ptr<DrivenSnipper> hoveringCapture()
{
    initSettings();
    auto snipper = std::make_unique<DrivenSnipper>();
    snipper->setProperty("detect_windows", false);
    QCursor::setPos(start);
    snipper->start();
    while (!snipper->windowHandle() || !snipper->windowHandle()->isExposed())
        QApplication::processEvents();
    snipper->waitFor(Snipper::State::Hovering);
    return snipper;
}

// Each move changes the picture, and is on the screen before the next one.
void moveAround(benchmark::State &state, DrivenSnipper &snipper, const QPoint &around)
{
    int step = 0;
    for (auto _ : state) {
        step = (step + 5) % 40;
        snipper.move(around + QPoint(step, step / 2));
        QApplication::processEvents();
    }
    snipper.release();
    snipper.output(DestinationFlags(), true);
    snipper.waitFor(Snipper::State::Idle);
}

} // namespace

static void BM_capture_hover(benchmark::State &state)
{
    const auto snipper = hoveringCapture();
    moveAround(state, *snipper, start);
}
BENCHMARK(BM_capture_hover)->Unit(benchmark::kMillisecond);

static void BM_capture_select(benchmark::State &state)
{
    const auto snipper = hoveringCapture();
    snipper->press(start);
    moveAround(state, *snipper, end);
}
BENCHMARK(BM_capture_select)->Unit(benchmark::kMillisecond);

static void BM_capture_move_area(benchmark::State &state)
{
    const auto snipper = hoveringCapture();
    snipper->drag(QRect(start, end));
    snipper->press(QRect(start, end).center());
    moveAround(state, *snipper, QRect(start, end).center());
}
BENCHMARK(BM_capture_move_area)->Unit(benchmark::kMillisecond);

static void paintEverything(benchmark::State &state)
{
    const auto snipper = hoveringCapture();
    for (auto _ : state)
        snipper->viewport()->repaint();
    snipper->output(DestinationFlags(), true);
    snipper->waitFor(Snipper::State::Idle);
}
BENCHMARK(paintEverything)->Name("BM_capture_hover_reference")->Unit(benchmark::kMillisecond);
BENCHMARK(paintEverything)->Name("BM_capture_select_reference")->Unit(benchmark::kMillisecond);
BENCHMARK(paintEverything)->Name("BM_capture_move_area_reference")->Unit(benchmark::kMillisecond);
