#include "ui/icons/icons.h"

#include <QPixmapCache>

#include <benchmark/benchmark.h>

namespace {

void BM_icon(benchmark::State &state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(icons::pencil(24));
}
BENCHMARK(BM_icon)->Unit(benchmark::kNanosecond);

// The same pixmaps looked up under ready keys.
void BM_icon_reference(benchmark::State &state)
{
    const QIcon icon = icons::pencil(24);
    const QString keys[] = {"reference normal", "reference checked"};
    QPixmapCache::insert(keys[0], icon.pixmap(24));
    QPixmapCache::insert(keys[1], icon.pixmap(24, QIcon::Normal, QIcon::On));
    for (auto _ : state) {
        QPixmap normal;
        QPixmap checked;
        QPixmapCache::find(keys[0], &normal);
        QPixmapCache::find(keys[1], &checked);
        QIcon copy(normal);
        copy.addPixmap(checked, QIcon::Normal, QIcon::On);
        copy.addPixmap(checked, QIcon::Selected, QIcon::Off);
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(BM_icon_reference)->Unit(benchmark::kNanosecond);

} // namespace
