/*
 * Measures how long the options dialog takes from its construction until it is on the screen, and
 * how long a text takes to become an image. The reference for the dialog builds a tab window of
 * plain check boxes and waits for it in the same way. Taking the windows down is left out of the
 * times.
 */
#include "binding/settingbinder.h"
#include "hotkey/hotkeyregistry.h"
#include "paster/pastesources.h"
#include "preferences/optionsdialog.h"
#include "process.h"

#include <QApplication>
#include <QCheckBox>
#include <QTabWidget>
#include <QVBoxLayout>
#include <QWindow>
#include <benchmark/benchmark.h>

namespace {

void waitUntilShown(const QWidget &window)
{
    // The handle is null until the native window exists, so it is checked first. Exposed means
    // that the window system has made it visible.
    while (!window.windowHandle() || !window.windowHandle()->isExposed())
        QApplication::processEvents();
}

} // namespace

// From the click to the first content
static void BM_open_preferences(benchmark::State &state)
{
    initSettings();
    const HotkeyRegistry hotkeys;
    for (auto _ : state) {
        auto dialog = std::make_unique<OptionsDialog>(hotkeys);
        dialog->show();
        waitUntilShown(*dialog);
        state.PauseTiming();
        dialog.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_open_preferences)->Unit(benchmark::kMillisecond);

// As many plain controls on as many pages
static void BM_open_preferences_reference(benchmark::State &state)
{
    initSettings();
    // 20 pages with 15 rows make 300 check boxes.
    constexpr int pageCount = 20;
    constexpr int rowCount = 15;
    for (auto _ : state) {
        auto window = std::make_unique<QTabWidget>();
        for (int i = 0; i < pageCount; ++i) {
            // Needs no owner here: the layout hands the check boxes to the page, and addTab()
            // hands the page to the window, which frees them all at the reset below.
            auto *page = new QWidget;
            auto *layout = new QVBoxLayout(page);
            for (int j = 0; j < rowCount; ++j)
                layout->addWidget(new QCheckBox("A setting of the program"));
            window->addTab(page, "Page");
        }
        window->show();
        waitUntilShown(*window);
        state.PauseTiming();
        window.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_open_preferences_reference)->Unit(benchmark::kMillisecond);

static void BM_text_preview(benchmark::State &state) // a frame has 16 ms
{
    initSettings();
    for (auto _ : state)
        benchmark::DoNotOptimize(renderTextAsImage("Corvella pins texts as images.\nAaBbCc", false, false, false));
}
BENCHMARK(BM_text_preview)->Unit(benchmark::kMillisecond);
