#include "annotate/paintscene.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "support/testpaintview.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QPainter>
#include <QScreen>
#include <QWindow>

#include <memory>

namespace {

// As large as the screen, with a mask over a picture, and magnified at its centre.
class MaskedView : public TestPaintView
{
public:
    explicit MaskedView(const QSize &size) : TestPaintView(size, true), mask(new MaskItem(false))
    {
        QImage image(size, QImage::Format_RGB32);
        image.fill(QColor(120, 140, 160));
        setImage(image);
        paintScene()->addItem(mask);
        mask->maskColor = QColor(0, 0, 0, 140);
        mask->borderColor = Qt::blue;
        mask->setFullRect(QRect(QPoint(), size));
        mask->setMaskRect(QRectF(200, 200, 800, 600), false);
        show();
        while (!windowHandle() || !windowHandle()->isExposed())
            QApplication::processEvents();
        QApplication::processEvents();
    }

    MaskItem *mask;

    QPoint globalCursorPos() const override { return rect().center(); }
    QPoint cursorPos() const override { return rect().center(); }
    bool wantsColorPicker() const override { return true; }
    QPixmap grabRegion(const QRect &rect) override
    {
        QPixmap pixmap(rect.size());
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        QGraphicsView::render(&painter, {}, rect);
        return pixmap;
    }
};

std::unique_ptr<MaskedView> maskedView()
{
    return std::make_unique<MaskedView>(QGuiApplication::primaryScreen()->size());
}

} // namespace

static void BM_drag_area_edge(benchmark::State &state)
{
    const auto view = maskedView();
    int width = 800;
    for (auto _ : state) {
        width = width == 800 ? 804 : 800;
        view->mask->setMaskRect(QRectF(200, 200, width, 600), false);
        QApplication::processEvents();
    }
}
BENCHMARK(BM_drag_area_edge)->Unit(benchmark::kMicrosecond);

static void BM_drag_area_edge_reference(benchmark::State &state) // paints the whole view again
{
    const auto view = maskedView();
    for (auto _ : state)
        view->viewport()->repaint();
}
BENCHMARK(BM_drag_area_edge_reference)->Unit(benchmark::kMicrosecond);

static void BM_magnify(benchmark::State &state)
{
    const auto view = maskedView();
    ColorPicker picker(nullptr, monospaceFont(0.9), interfaceFont(0.9));
    picker.showFor(view.get());
    QApplication::processEvents();
    for (auto _ : state) {
        picker.refresh();
        picker.repaint();
    }
}
BENCHMARK(BM_magnify)->Unit(benchmark::kMicrosecond);

static void BM_magnify_reference(benchmark::State &state) // only renders the pixels under the pointer
{
    const auto view = maskedView();
    const QRect region(view->cursorPos(), QSize(19, 15));
    for (auto _ : state)
        benchmark::DoNotOptimize(view->grabRegion(region));
}
BENCHMARK(BM_magnify_reference)->Unit(benchmark::kMicrosecond);
