#include "ui/filters/imagefilters.h"

#include <benchmark/benchmark.h>

namespace {

QImage picture(int width, int height)
{
    QImage image(width, height, QImage::Format_RGB32);
    for (int y = 0; y < height; ++y) {
        auto *row = reinterpret_cast<QRgb *>(image.scanLine(y));
        for (int x = 0; x < width; ++x)
            row[x] = 0xff000000 | (quint32(x) * quint32(y) * 2654435761u >> 8);
    }
    return image;
}

const QImage &largePicture()
{
    static const QImage image = picture(3840, 2160);
    return image;
}

// What any filter has to do at least: read every pixel and write a new one.
void plainPass(benchmark::State &state)
{
    const QImage &source = largePicture();
    for (auto _ : state) {
        QImage result(source.size(), source.format());
        for (int y = 0; y < source.height(); ++y) {
            const auto *from = reinterpret_cast<const QRgb *>(source.constScanLine(y));
            auto *to = reinterpret_cast<QRgb *>(result.scanLine(y));
            for (int x = 0; x < source.width(); ++x)
                to[x] = from[x] ^ 0x00010101;
        }
        benchmark::DoNotOptimize(result.constBits());
    }
}

template <QImage (*Filter)(const QImage &)> void filterPass(benchmark::State &state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(Filter(largePicture()).constBits());
}

QImage mosaic(const QImage &image) { return mosaicImage(image, true, 1, 16); }

QImage crop(const QImage &image) { return cropToContent(image, 0.4, 0.05); }

// 104 rows stay below the size that is shared out over the threads, 1080 don't.
template <int radius, int rows> void blur(benchmark::State &state)
{
    const QImage source = picture(1920, rows);
    for (auto _ : state) {
        QImage image = source;
        stackBlur(image, radius);
        benchmark::DoNotOptimize(image.constBits());
    }
    state.counters["pixels"] =
        benchmark::Counter(1920.0 * rows, benchmark::Counter::kIsIterationInvariantRate, benchmark::Counter::kIs1000);
}

} // namespace

BENCHMARK(plainPass)->Name("BM_grayscale_reference")->UseRealTime();
BENCHMARK(filterPass<grayscaleImage>)->Name("BM_grayscale")->UseRealTime();
BENCHMARK(plainPass)->Name("BM_invert_reference")->UseRealTime();
BENCHMARK(filterPass<invertImage>)->Name("BM_invert")->UseRealTime();
BENCHMARK(plainPass)->Name("BM_mosaic_reference")->UseRealTime();
BENCHMARK(filterPass<mosaic>)->Name("BM_mosaic")->UseRealTime();
BENCHMARK(plainPass)->Name("BM_crop_reference")->UseRealTime();
BENCHMARK(filterPass<crop>)->Name("BM_crop")->UseRealTime();

// The cost of a blur must not depend on its radius.
BENCHMARK(blur<5, 1080>)->Name("BM_blur_wide_reference")->UseRealTime();
BENCHMARK(blur<50, 1080>)->Name("BM_blur_wide")->UseRealTime();
BENCHMARK(blur<5, 104>)->Name("BM_blur_small_reference")->UseRealTime();
BENCHMARK(blur<50, 104>)->Name("BM_blur_small")->UseRealTime();
