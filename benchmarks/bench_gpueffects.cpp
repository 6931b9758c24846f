#include "ui/filters/imagefilters.h"
#include "ui/gpu/effectsurfaces.h"

#include <benchmark/benchmark.h>

namespace {

// As a pinned or captured image is seen while an effect is dragged over it: every picture is a new one.
QImage picture(int shade)
{
    QImage image(1000, 600, QImage::Format_ARGB32_Premultiplied);
    image.fill(QColor(shade % 256, 90, 160));
    return image;
}

void BM_gpu_blur_reference(benchmark::State &state)
{
    int shade = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(applyImageEffect(picture(++shade), 2, false, 0, 10).constBits());
}

void BM_gpu_blur(benchmark::State &state)
{
    BlurSurface surface;
    surface.initialise();
    surface.setRadius(10);
    if (!surface.isValid())
        return state.SkipWithError("no graphics support");
    int shade = 0;
    for (auto _ : state) {
        surface.setImage(picture(++shade));
        surface.render();
        benchmark::DoNotOptimize(surface.toImage().constBits());
    }
}

void BM_gpu_mosaic_reference(benchmark::State &state)
{
    int shade = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(applyImageEffect(picture(++shade), 1, true, 1, 12).constBits());
}

void BM_gpu_mosaic(benchmark::State &state)
{
    MosaicSurface surface;
    surface.initialise();
    if (!surface.isValid())
        return state.SkipWithError("no graphics support");
    int shade = 0;
    for (auto _ : state) {
        surface.setImage(picture(++shade), 1, 12);
        surface.render();
        benchmark::DoNotOptimize(surface.toImage().constBits());
    }
}

} // namespace

BENCHMARK(BM_gpu_blur_reference)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_gpu_blur)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_gpu_mosaic_reference)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_gpu_mosaic)->UseRealTime()->Unit(benchmark::kMillisecond);
