#include "dialogs/helpdialog.h"
#include "process.h"

#include <QApplication>
#include <QDir>
#include <QTextBrowser>
#include <QWindow>
#include <benchmark/benchmark.h>

static void waitUntilExposed(const QWidget &window)
{
    while (!window.windowHandle() || !window.windowHandle()->isExposed())
        QApplication::processEvents();
}

// From the click to the first page, with all pages made
static void BM_openHelp(benchmark::State &state)
{
    initSettings();
    for (auto _ : state) {
        auto dialog = std::make_unique<HelpDialog>();
        dialog->show();
        waitUntilExposed(*dialog);
        state.PauseTiming();
        dialog.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_openHelp)->Unit(benchmark::kMillisecond);

// The framework reads the same pages.
static void BM_openHelp_reference(benchmark::State &state)
{
    const QDir folder(":/Corvella/wiki");
    for (auto _ : state) {
        auto browser = std::make_unique<QTextBrowser>();
        for (const QString &name : folder.entryList({"[A-Z]*"})) {
            QFile file(folder.filePath(name));
            if (file.open(QFile::ReadOnly))
                browser->setMarkdown(QString::fromUtf8(file.readAll()));
        }
        browser->show();
        waitUntilExposed(*browser);
        state.PauseTiming();
        browser.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_openHelp_reference)->Unit(benchmark::kMillisecond);
