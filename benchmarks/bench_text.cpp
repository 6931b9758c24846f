/*
 * Times typing into a text and zooming a view that holds many texts. Both start from
 * viewWithText(), which leaves a text item open for editing on a large exposed canvas. Typing is
 * compared with and without an outline, for one line and for four.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "support/testpaintview.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QKeyEvent>
#include <QWindow>

#include <memory>

namespace {

// Lines of 50 letters on a 4K canvas, still being typed
std::unique_ptr<TestPaintView> viewWithText(OutlineMode outline, int lines)
{
    auto view = std::make_unique<TestPaintView>(QSize(3840, 2160));
    view->show();
    while (!view->windowHandle() || !view->windowHandle()->isExposed())
        QApplication::processEvents();
    view->paintBar()->setShape(Shape::Text);
    view->paintBar()->setOutlineMode(outline);
    view->paintBar()->setPenWidth(1.5);
    // The tool has to be set before the click, which begins the item; the cast below relies on the
    // current item being a text.
    view->click({100, 100});
    const QString line = "The quick brown fox jumps over the lazy dog, again.\n";
    static_cast<TextPaintItem *>(view->paintScene()->currentItem())->setPlainText(line.repeated(lines));
    return view;
}

void pressKeys(benchmark::State &state, OutlineMode outline)
{
    const auto view = viewWithText(outline, int(state.range(0)));
    bool isBackspace = false;
    for (auto _ : state) {
        // A letter and its removal take turns, so the text never grows by more than one character,
        // however many iterations run.
        QKeyEvent press(QEvent::KeyPress, isBackspace ? Qt::Key_Backspace : Qt::Key_A, Qt::NoModifier,
                        isBackspace ? QString() : QString("a"));
        view->forwardKeyPress(&press);
        QApplication::processEvents();
        isBackspace = !isBackspace;
    }
}

} // namespace

static void BM_key_in_outlined_text(benchmark::State &state) { pressKeys(state, OutlineMode::BlackOutline); }
BENCHMARK(BM_key_in_outlined_text)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

static void BM_key_in_outlined_text_reference(benchmark::State &state) // without an outline
{
    pressKeys(state, OutlineMode::NoOutline);
}
BENCHMARK(BM_key_in_outlined_text_reference)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

static void BM_zoom_with_20_texts(benchmark::State &state) // a frame has 16 ms
{
    const auto view = viewWithText(OutlineMode::BlackOutline, 4);
    view->paintScene()->copySelected();
    // With the text that was copied, 19 pastes make 20.
    for (int i = 0; i < 19; ++i)
        view->paintScene()->paste();
    view->paintScene()->finish();
    int i = 0;
    for (auto _ : state) {
        // Runs through 1.01 to 1.49 and back to 1.00, so no frame has the scale of the one before
        // and nothing drawn for that scale can simply be reused.
        const double zoom = 1 + 0.01 * (++i % 50);
        view->QGraphicsView::setTransform(QTransform::fromScale(zoom, zoom));
        view->viewport()->repaint();
    }
}
BENCHMARK(BM_zoom_with_20_texts)->Unit(benchmark::kMillisecond);
