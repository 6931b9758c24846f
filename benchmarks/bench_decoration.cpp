#include "utils/images/imagedecoration.h"

#include <QPainter>

#include <benchmark/benchmark.h>

static QImage screenshot(QImage::Format format)
{
    QImage image(3840, 2160, format);
    image.fill(QColor(40, 80, 120));
    return image;
}

static void BM_transparent_pixel(benchmark::State &state)
{
    const QImage image = screenshot(QImage::Format_ARGB32);
    for (auto _ : state)
        benchmark::DoNotOptimize(hasTransparentPixel(image));
}
BENCHMARK(BM_transparent_pixel)->Unit(benchmark::kMicrosecond);

// Reads the same memory once.
static void BM_transparent_pixel_reference(benchmark::State &state)
{
    const QImage image = screenshot(QImage::Format_ARGB32);
    QImage copy = image.copy();
    for (auto _ : state) {
        memcpy(copy.bits(), image.constBits(), size_t(image.sizeInBytes()));
        benchmark::ClobberMemory();
    }
}
BENCHMARK(BM_transparent_pixel_reference)->Unit(benchmark::kMicrosecond);

// The shadow of a pinned window at each repaint.
static void BM_drop_shadow(benchmark::State &state)
{
    QImage window(824, 624, QImage::Format_ARGB32_Premultiplied);
    window.fill(Qt::transparent);
    QPainter painter(&window);
    for (auto _ : state)
        drawDropShadow(&painter, {.shadowWidth = 12, .cornerRadius = 8, .shadowColor = Qt::gray});
}
BENCHMARK(BM_drop_shadow)->Unit(benchmark::kMicrosecond);

// Eight plain pictures of the same sizes.
static void BM_drop_shadow_reference(benchmark::State &state)
{
    QImage window(824, 624, QImage::Format_ARGB32_Premultiplied);
    window.fill(Qt::transparent);
    QImage tile(53, 53, QImage::Format_ARGB32_Premultiplied);
    tile.fill(QColor(0, 0, 0, 100));
    QPainter painter(&window);
    for (auto _ : state) {
        for (const QPoint &corner : {QPoint(0, 0), QPoint(798, 0), QPoint(0, 598), QPoint(798, 598)})
            painter.drawImage(QRect(corner, QSize(26, 26)), tile, QRect(0, 0, 26, 26));
        for (const int x : {0, 812})
            painter.drawImage(QRect(x, 26, 12, 572), tile, QRect(0, 26, 12, 1));
        for (const int y : {0, 612})
            painter.drawImage(QRect(26, y, 772, 12), tile, QRect(26, 0, 1, 12));
    }
}
BENCHMARK(BM_drop_shadow_reference)->Unit(benchmark::kMicrosecond);
