#include "annotate/paintscene.h"
#include "annotate/rectellipsepaintitem.h"
#include "paintbar/paintbar.h"
#include "support/testpaintview.h"
#include "utils/files/recordfile.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QDataStream>
#include <QIODevice>
#include <QWindow>

#include <memory>

namespace {

constexpr int itemCount = 500;

// A view with so many rectangles, the last one selected.
std::unique_ptr<TestPaintView> fullView()
{
    auto view = std::make_unique<TestPaintView>(QSize(1920, 1080));
    view->show();
    while (!view->windowHandle() || !view->windowHandle()->isExposed())
        QApplication::processEvents();
    PaintScene *scene = view->paintScene();
    view->paintBar()->setShape(Shape::RectEllipse);
    for (int i = 0; i < itemCount; ++i) {
        scene->addQuickRectItem(QRect(i % 50 * 36, i / 50 * 100, 60, 50), PaintScene::quickRectRequest);
        scene->finish();
    }
    scene->setCurrentItem(scene->paintItems().first());
    return view;
}

QByteArray historyOf(const PaintScene *scene)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    scene->saveHistory(stream);
    return bytes;
}

} // namespace

static void BM_undo_redo_500_items(benchmark::State &state)
{
    const auto view = fullView();
    for (auto _ : state) {
        view->paintScene()->undo();
        view->paintScene()->redo();
    }
}
BENCHMARK(BM_undo_redo_500_items)->Unit(benchmark::kMicrosecond);

static void BM_undo_redo_500_items_reference(benchmark::State &state) // the same with one item
{
    TestPaintView view(QSize(1920, 1080));
    view.show();
    view.paintBar()->setShape(Shape::RectEllipse);
    view.paintScene()->addQuickRectItem(QRect(10, 10, 60, 50), PaintScene::quickRectRequest);
    for (auto _ : state) {
        view.paintScene()->undo();
        view.paintScene()->redo();
    }
}
BENCHMARK(BM_undo_redo_500_items_reference)->Unit(benchmark::kMicrosecond);

static void BM_drag_among_500_items(benchmark::State &state) // with painting; a frame has 16 ms
{
    const auto view = fullView();
    constexpr int shown = PaintScene::ShowAnnotations | PaintScene::ShowDecorations;
    view->render(shown);
    const PaintItem *item = view->paintScene()->currentItem();
    const QPointF grip = item->graphicsItem()->mapToScene(item->rect().topLeft() + QPointF(15, 0));
    view->press(grip);
    int x = 0;
    for (auto _ : state) {
        view->move(grip - QPointF(++x % 200, 0));
        QApplication::processEvents();
    }
    view->release(grip);
}
BENCHMARK(BM_drag_among_500_items)->Unit(benchmark::kMillisecond);

static void BM_drag_among_500_items_reference(benchmark::State &state) // painting everything
{
    const auto view = fullView();
    for (auto _ : state)
        view->viewport()->repaint();
}
BENCHMARK(BM_drag_among_500_items_reference)->Unit(benchmark::kMillisecond);

static void BM_save_history_500_items(benchmark::State &state)
{
    const auto view = fullView();
    for (auto _ : state)
        benchmark::DoNotOptimize(historyOf(view->paintScene()));
}
BENCHMARK(BM_save_history_500_items)->Unit(benchmark::kMillisecond);

static void BM_load_history_500_items(benchmark::State &state)
{
    const auto view = fullView();
    const QByteArray history = historyOf(view->paintScene());
    for (auto _ : state) {
        QDataStream stream(history);
        stream.setVersion(recordStreamVersion);
        view->paintScene()->loadHistory(stream, recordFormat);
    }
}
BENCHMARK(BM_load_history_500_items)->Unit(benchmark::kMillisecond);

static void BM_save_history_500_items_reference(benchmark::State &state) // the same number of bytes, as doubles
{
    const qsizetype count = historyOf(fullView()->paintScene()).size() / qsizetype(sizeof(double));
    for (auto _ : state) {
        QByteArray bytes;
        QDataStream stream(&bytes, QIODevice::WriteOnly);
        for (qsizetype i = 0; i < count; ++i)
            stream << double(i);
        benchmark::DoNotOptimize(bytes);
    }
}
BENCHMARK(BM_save_history_500_items_reference)->Unit(benchmark::kMillisecond);

namespace {

// How a capture with numbers ends, and how they come back after all were deleted
void clearNumbers(benchmark::State &state, int count, int times)
{
    TestPaintView view(QSize(1920, 1080));
    view.show();
    PaintScene *scene = view.paintScene();
    view.paintBar()->setShape(Shape::Number);
    for (int i = 0; i < count; ++i)
        view.click(QPointF(20 + i % 50 * 36, 20 + i / 50 * 50));
    scene->finish();
    const QByteArray history = historyOf(scene);
    for (auto _ : state) {
        for (int i = 0; i < times; ++i) {
            scene->deleteAll();
            scene->undo();
            scene->clearPaintItems();
            state.PauseTiming();
            QDataStream stream(history);
            stream.setVersion(recordStreamVersion);
            scene->loadHistory(stream, recordFormat);
            state.ResumeTiming();
        }
    }
}

} // namespace

static void BM_clear_1000_numbers(benchmark::State &state) { clearNumbers(state, 1000, 1); }
BENCHMARK(BM_clear_1000_numbers)->Unit(benchmark::kMillisecond);

// A few at a time
static void BM_clear_1000_numbers_reference(benchmark::State &state) { clearNumbers(state, 100, 10); }
BENCHMARK(BM_clear_1000_numbers_reference)->Unit(benchmark::kMillisecond);
