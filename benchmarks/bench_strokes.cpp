#include "annotate/paintscene.h"
#include "annotate/simplepaintitem.h"
#include "paintbar/paintbar.h"
#include "support/testpaintview.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QWindow>

#include <cmath>
#include <memory>

namespace {

std::unique_ptr<TestPaintView> largeView(Shape tool)
{
    auto view = std::make_unique<TestPaintView>(QSize(3840, 2160));
    view->show();
    while (!view->windowHandle() || !view->windowHandle()->isExposed())
        QApplication::processEvents();
    view->paintBar()->setShape(tool);
    return view;
}

// A spiral of small waves, all of whose points are needed
QPointF strokePoint(int i)
{
    const double angle = 0.4 * std::sqrt(i * 12.0);
    const double radius = 60 + 5 * angle + (i % 2 ? 4 : -4);
    return QPointF(1900, 1050) + radius * QPointF(std::cos(angle), std::sin(angle));
}

// Moves the mouse on, with painting, after so many moves.
void drawOn(benchmark::State &state, Shape tool, int moves)
{
    const auto view = largeView(tool);
    int i = 0;
    view->press(strokePoint(i));
    while (i < moves) {
        view->move(strokePoint(++i));
        if (i % 50 == 0)
            QApplication::processEvents();
    }
    for (auto _ : state) {
        view->move(strokePoint(++i));
        QApplication::processEvents();
    }
    state.counters["points"] = double(view->paintScene()->currentItem()->points().size());
    view->release(strokePoint(i));
}

} // namespace

static void BM_draw_long_stroke(benchmark::State &state) { drawOn(state, Shape::Pencil, 10000); }
BENCHMARK(BM_draw_long_stroke)->Unit(benchmark::kMicrosecond)->Iterations(500);

static void BM_draw_long_stroke_reference(benchmark::State &state) // a short one
{
    drawOn(state, Shape::Pencil, 100);
}
BENCHMARK(BM_draw_long_stroke_reference)->Unit(benchmark::kMicrosecond)->Iterations(500);

static void BM_blur_by_long_stroke(benchmark::State &state) { drawOn(state, Shape::Mosaic, 10000); }
BENCHMARK(BM_blur_by_long_stroke)->Unit(benchmark::kMicrosecond)->Iterations(500);

static void BM_blur_by_long_stroke_reference(benchmark::State &state) { drawOn(state, Shape::Mosaic, 100); }
BENCHMARK(BM_blur_by_long_stroke_reference)->Unit(benchmark::kMicrosecond)->Iterations(500);
