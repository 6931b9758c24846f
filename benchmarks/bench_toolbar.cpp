/*
 * Times the building of a toolbar and the switching of its tools. The cost of a toolbar is set
 * against that of a row of plain buttons, whose number is taken from a real bar. Hosts are
 * destroyed while the timing is paused.
 */
#include "paintbar/paintbar.h"
#include "process.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QPushButton>
#include <benchmark/benchmark.h>

namespace {

void start()
{
    initSettings();
    Themer::setThemeColor(QColor("#3c76f4"));
}

constexpr Qt::WindowFlags barFlags = Qt::Tool | Qt::FramelessWindowHint;

} // namespace

// Every pinned window has a toolbar of its own.
static void BM_another_toolbar(benchmark::State &state)
{
    start();
    QWidget firstHost;
    // Whatever only the first toolbar has to set up is paid for here, before the loop.
    const PaintBar first(&firstHost, barFlags);
    for (auto _ : state) {
        auto host = std::make_unique<QWidget>();
        benchmark::DoNotOptimize(new PaintBar(host.get(), barFlags));
        state.PauseTiming();
        host.reset();
        // No event loop runs between passes, so objects given to deleteLater() would pile up
        // without this.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_another_toolbar)->Unit(benchmark::kMillisecond);

// As many plain buttons under one style sheet.
static void BM_another_toolbar_reference(benchmark::State &state)
{
    start();
    QWidget barHost;
    const PaintBar bar(&barHost, barFlags);
    const int count = int(barHost.findChildren<QPushButton *>().size());
    for (auto _ : state) {
        auto host = std::make_unique<QWidget>();
        auto *layout = new QHBoxLayout(host.get());
        for (int i = 0; i < count; ++i)
            layout->addWidget(new QPushButton);
        host->setStyleSheet("QPushButton {width: 32px; height: 32px; border: none;}");
        // Asking for the size makes the layout measure its styled buttons, though the host is
        // never shown.
        benchmark::DoNotOptimize(host->sizeHint());
        state.PauseTiming();
        host.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_another_toolbar_reference)->Unit(benchmark::kMillisecond);

// A click on a tool until its parameters are in place.
static void BM_switch_tool(benchmark::State &state)
{
    start();
    QWidget host;
    PaintBar bar(&host, barFlags);
    bar.show();
    bar.updatePaintRect({100, 100, 600, 400}, 2, 6);
    int step = 0;
    for (auto _ : state) {
        // Skips entry 0: with five tools the index goes 1, 2, 3, 4, 1. The list needs at least two
        // entries, or the remainder would be by zero.
        bar.setShape(shapeToolOrder[1 + step++ % (shapeToolOrder.size() - 1)]);
        QCoreApplication::processEvents();
    }
}
BENCHMARK(BM_switch_tool)->Unit(benchmark::kMillisecond);
