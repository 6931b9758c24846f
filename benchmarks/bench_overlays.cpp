/*
 * Times what is repainted while an area is being dragged over a captured screen: one step of the
 * pointer, and one refresh of the colour picker. Each has a reference that does the plain work
 * instead, a full repaint or a grab of a few pixels. A running capture is set up before the timed
 * loop and taken down after it, so its start and end stay out of the numbers.
 */
#include "paintview/colorpicker.h"
#include "process.h"
#include "support/capture.h"

#include <benchmark/benchmark.h>

#include <QApplication>

namespace {

// A capture of the whole screen with an area that is being dragged.
class RunningCapture
{
public:
    RunningCapture()
    {
        initSettings();
        m_snipper = std::make_unique<DrivenSnipper>();
        m_snipper->start();
        m_snipper->waitFor(Snipper::State::Hovering);
        m_snipper->press({200, 200});
        m_snipper->move({600, 500});
        m_snipper->move({1000, 800});
        // Lets the work that the start and the drag have queued run first, so that it doesn't land
        // in the first timed rounds.
        for (int i = 0; i < 20; ++i)
            QApplication::processEvents(QEventLoop::AllEvents, 20);
    }
    ~RunningCapture()
    {
        // The snipper must be idle again before it is destroyed, as the next benchmark starts a
        // capture of its own.
        m_snipper->output(DestinationFlags(), true);
        m_snipper->waitFor(Snipper::State::Idle);
    }
    DrivenSnipper *operator->() const { return m_snipper.get(); }

private:
    std::unique_ptr<DrivenSnipper> m_snipper;
};

} // namespace

static void BM_drag_area(benchmark::State &state)
{
    const RunningCapture capture;
    QPoint pos(1000, 800);
    for (auto _ : state) {
        // Flips between 1000 and 1004, so that the pointer really moves in each round and yet
        // stays in place over many rounds.
        pos.rx() ^= 4;
        capture->move(pos);
        QApplication::processEvents();
    }
}
BENCHMARK(BM_drag_area)->Unit(benchmark::kMicrosecond);

static void BM_drag_area_reference(benchmark::State &state) // paints everything again
{
    const RunningCapture capture;
    for (auto _ : state)
        capture->viewport()->repaint();
}
BENCHMARK(BM_drag_area_reference)->Unit(benchmark::kMicrosecond);

static void BM_magnify(benchmark::State &state)
{
    const RunningCapture capture;
    ColorPicker *picker = getColorPicker();
    for (auto _ : state) {
        picker->refresh();
        picker->repaint();
    }
}
BENCHMARK(BM_magnify)->Unit(benchmark::kMicrosecond);

static void BM_magnify_reference(benchmark::State &state) // only renders the pixels under the pointer
{
    const RunningCapture capture;
    const QRect region(QCursor::pos(), QSize(19, 15));
    for (auto _ : state)
        benchmark::DoNotOptimize(capture->grabRegion(region));
}
BENCHMARK(BM_magnify_reference)->Unit(benchmark::kMicrosecond);
