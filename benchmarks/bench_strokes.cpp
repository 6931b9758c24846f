/*
 * Times mouse strokes and effect boxes on a shown 3840 by 2160 view. The helpers set up the scene
 * before the timed loop, then send mouse events or repaint within it, so that only the last part
 * of the work counts. Where events are processed inside the loop, the painting they bring is part
 * of the figure. Each benchmark has a partner ending in _reference that does a smaller or plainer
 * job, and the two are to be compared with each other.
 */
#include "annotate/paintscene.h"
#include "annotate/simplepaintitem.h"
#include "paintbar/paintbar.h"
#include "process.h"
#include "support/testpaintview.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QPainter>
#include <QWindow>

#include <cmath>
#include <memory>

namespace {

std::unique_ptr<TestPaintView> largeView(Shape tool)
{
    auto view = std::make_unique<TestPaintView>(QSize(3840, 2160));
    view->show();
    // Nothing is painted on a window until it is exposed, and its handle is null until it has been
    // created, so both are awaited before any timing.
    while (!view->windowHandle() || !view->windowHandle()->isExposed())
        QApplication::processEvents();
    view->paintBar()->setShape(tool);
    return view;
}

// A spiral of small waves, all of whose points are needed
QPointF strokePoint(int i)
{
    // With the root, the points stay about evenly spaced along the spiral however long it grows.
    // At i = 10000 the angle is 138.6 and the radius 60 + 693 + 4 = 757, so the spiral still fits
    // around its centre at (1900, 1050).
    const double angle = 0.4 * std::sqrt(i * 12.0);
    // Odd and even points lie 8 apart in radius, so none is on a line between its neighbours and
    // could be left out.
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
        // Painting after each of 10000 moves would make the preparation long; 200 rounds are
        // enough here.
        if (i % 50 == 0)
            QApplication::processEvents();
    }
    // The stroke keeps growing while it is timed: 500 iterations take it from 10000 moves to
    // 10500.
    for (auto _ : state) {
        view->move(strokePoint(++i));
        QApplication::processEvents();
    }
    // Read before the release, while the stroke is still the one being drawn.
    state.counters["points"] = double(view->paintScene()->currentItem()->points().size());
    view->release(strokePoint(i));
}

// A full whiteboard; the strokes that have no room in memory are drawn from their points.
std::unique_ptr<TestPaintView> fullWhiteboard()
{
    auto view = largeView(Shape::Pencil);
    view->paintBar()->setPenWidth(6);
    for (int stroke = 0; stroke < 100; ++stroke) {
        // The starts are 20 apart and the waves swing by 60, so neighbouring strokes cross. The
        // last one starts at y = 2000.
        const QPointF start(50, 20 + stroke * 20);
        view->press(start);
        for (int x = 0; x < 3700; x += 10)
            view->move(start + QPointF(x, 60 * std::sin(x / 40.0)));
        view->release(start + QPointF(3700, 0));
    }
    // What only the first paints have to prepare is done here, outside the callers' timing.
    for (int i = 0; i < 3; ++i)
        view->viewport()->repaint();
    return view;
}

// Boxes that show what lies below them, all made anew as after a change of the background
void refreshBoxes(benchmark::State &state, Shape tool, Effect effect, int count)
{
    const auto view = largeView(tool);
    view->paintBar()->setEffect(effect);
    view->paintBar()->setFillMode(FillMode::PenColorFill);
    view->paintBar()->setShapeFlags(ShapeFlag::MagnifyAnnotations);
    // The empty view is painted before memory is read, so that its own buffers do not count as the
    // boxes' megabytes.
    view->viewport()->repaint();
    const double formerMegabytes = usedMegabytes();
    for (int i = 0; i < count; ++i) {
        // Five boxes to a row, by integer division: box 7 is in column 2 and row 1, at (1500,
        // 600). Being 300 by 200 at steps of 700 and 500, they never overlap.
        const QPointF start(100 + i % 5 * 700, 100 + i / 5 * 500);
        view->drag(start, start + QPointF(300, 200));
        view->paintScene()->finish();
        QApplication::processEvents();
    }
    for (auto _ : state) {
        view->paintScene()->updateItemsSources();
        view->viewport()->repaint();
    }
    state.counters["MB"] = usedMegabytes() - formerMegabytes;
}

} // namespace

static void BM_draw_long_stroke(benchmark::State &state) { drawOn(state, Shape::Pencil, 10000); }
// The count is fixed because each iteration lengthens the stroke; if the library chose it, the
// long and the short stroke would grow by different amounts.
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

// From press to release, ten moves
static void drawShortStrokes(benchmark::State &state, TestPaintView *view)
{
    for (auto _ : state) {
        // Every pass leaves another stroke at the same place, so the registrations fix the passes
        // at 20 to give both partners the same load.
        view->press({1000, 1000});
        for (int i = 0; i < 10; ++i) {
            view->move({1000 + i * 10.0, 1000});
            QApplication::processEvents();
        }
        view->release({1100, 1000});
        QApplication::processEvents();
    }
}

static void BM_hide_by_short_stroke(benchmark::State &state)
{
    // The temporary view lives until the end of the whole statement, thus through the entire call.
    drawShortStrokes(state, largeView(Shape::Mosaic).get());
}
BENCHMARK(BM_hide_by_short_stroke)->Unit(benchmark::kMillisecond)->Iterations(20);

static void BM_hide_by_short_stroke_reference(benchmark::State &state) // a pencil's
{
    drawShortStrokes(state, largeView(Shape::Pencil).get());
}
BENCHMARK(BM_hide_by_short_stroke_reference)->Unit(benchmark::kMillisecond)->Iterations(20);

static void BM_draw_among_100_strokes(benchmark::State &state) { drawShortStrokes(state, fullWhiteboard().get()); }
BENCHMARK(BM_draw_among_100_strokes)->Unit(benchmark::kMillisecond)->Iterations(20);

static void BM_draw_among_100_strokes_reference(benchmark::State &state) // among none
{
    drawShortStrokes(state, largeView(Shape::Pencil).get());
}
BENCHMARK(BM_draw_among_100_strokes_reference)->Unit(benchmark::kMillisecond)->Iterations(20);

static void BM_paint_100_strokes(benchmark::State &state)
{
    const auto view = fullWhiteboard();
    for (auto _ : state)
        view->viewport()->repaint();
}
BENCHMARK(BM_paint_100_strokes)->Unit(benchmark::kMillisecond);

static void BM_paint_100_strokes_reference(benchmark::State &state) // the same lines by themselves
{
    // The waves of fullWhiteboard() with the same pen width, but without view, scene or mouse
    // events.
    QImage image(3840, 2160, QImage::Format_RGB32);
    image.fill(Qt::white);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(Qt::red, 6, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        for (int stroke = 0; stroke < 100; ++stroke) {
            QPolygonF line;
            for (int x = 0; x < 3700; x += 10)
                line << QPointF(50 + x, 20 + stroke * 20 + 60 * std::sin(x / 40.0));
            painter.drawPolyline(line);
        }
    }
}
BENCHMARK(BM_paint_100_strokes_reference)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_mosaics(benchmark::State &state) { refreshBoxes(state, Shape::Mosaic, Effect::Pixelate, 20); }
BENCHMARK(BM_refresh_20_mosaics)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_mosaics_reference(benchmark::State &state) // one
{
    refreshBoxes(state, Shape::Mosaic, Effect::Pixelate, 1);
}
BENCHMARK(BM_refresh_20_mosaics_reference)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_blurs(benchmark::State &state) { refreshBoxes(state, Shape::Mosaic, Effect::Blur, 20); }
BENCHMARK(BM_refresh_20_blurs)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_blurs_reference(benchmark::State &state) // one
{
    refreshBoxes(state, Shape::Mosaic, Effect::Blur, 1);
}
BENCHMARK(BM_refresh_20_blurs_reference)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_lenses(benchmark::State &state)
{
    refreshBoxes(state, Shape::Magnifier, Effect::SmoothMagnify, 20);
}
BENCHMARK(BM_refresh_20_lenses)->Unit(benchmark::kMillisecond);

static void BM_refresh_20_lenses_reference(benchmark::State &state) // one
{
    refreshBoxes(state, Shape::Magnifier, Effect::SmoothMagnify, 1);
}
BENCHMARK(BM_refresh_20_lenses_reference)->Unit(benchmark::kMillisecond);
