#include "controller/corvella.h"
#include "controller/imagegroups.h"
#include "controller/pinnedwindows.h"
#include "paster/paster.h"
#include "process.h"
#include "utils/images/imagefile.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QPainter>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include <algorithm>
#include <memory>

// Pinning a snip of a whole 4K screen.

namespace {

QImage snip()
{
    QImage image(3840, 2160, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto *line = reinterpret_cast<QRgb *>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x)
            line[x] = qRgb(x / 16, y / 16, (x ^ y) & 0x3f);
    }
    return image;
}

// Tells when a widget has painted itself for the first time.
class PaintWatcher : public QObject
{
public:
    bool hasPainted = false;

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        hasPainted = hasPainted || event->type() == QEvent::Paint;
        return false;
    }
};

void waitForPaint(QWidget *widget)
{
    PaintWatcher watcher;
    widget->installEventFilter(&watcher);
    while (!watcher.hasPainted)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

// The program, which pins the same snip again and again
class Pinning
{
public:
    Pinning()
    {
        initSettings();
        m_controller = std::make_unique<Corvella>();
        m_windows = m_controller->findChild<PinnedWindows *>();
        while (!m_controller->findChild<ImageGroups *>()->whenSwitched().isFinished())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 20);
    }

    void pin()
    {
        m_windows->pasteImageFromSnipper(m_image, {}, 0);
        m_window = m_windows->windows().constLast();
        waitForPaint(m_window->viewport());
    }

    // The longest time in which no event was handled until its file was there, in seconds
    double keep()
    {
        qint64 longest = 0;
        QElapsedTimer timer;
        do {
            timer.start();
            QCoreApplication::processEvents();
            longest = std::max(longest, timer.nsecsElapsed());
        } while (!m_window->backupImageFile());
        return double(longest) / 1e9;
    }

    void remove()
    {
        m_windows->destroy(m_window);
        QCoreApplication::processEvents();
    }

private:
    const QImage m_image = snip();
    std::unique_ptr<Corvella> m_controller;
    PinnedWindows *m_windows = nullptr;
    Paster *m_window = nullptr;
};

// Until it can be seen
void BM_pinSnip(benchmark::State &state)
{
    Pinning pinning;
    for (auto _ : state) {
        pinning.pin();
        state.PauseTiming();
        pinning.keep();
        pinning.remove();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_pinSnip)->Unit(benchmark::kMillisecond)->Iterations(5);

// A bare window that draws the image
void BM_pinSnip_reference(benchmark::State &state)
{
    class Picture : public QWidget
    {
    public:
        QImage image;

    protected:
        void paintEvent(QPaintEvent *) override { QPainter(this).drawImage(0, 0, image); }
    };
    const QImage image = snip();
    for (auto _ : state) {
        Picture window;
        window.setWindowFlags(Qt::X11BypassWindowManagerHint);
        window.image = image;
        window.resize(image.size());
        window.show();
        waitForPaint(&window);
    }
}
BENCHMARK(BM_pinSnip_reference)->Unit(benchmark::kMillisecond)->Iterations(5);

void BM_keepSnipPause(benchmark::State &state)
{
    Pinning pinning;
    for (auto _ : state) {
        pinning.pin();
        state.SetIterationTime(pinning.keep());
        pinning.remove();
    }
}
BENCHMARK(BM_keepSnipPause)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

// Writing it at once
void BM_keepSnipPause_reference(benchmark::State &state)
{
    const QTemporaryDir folder;
    const QImage image = snip();
    for (auto _ : state)
        writeImageFile(image, folder.filePath("snip.png"), true);
}
BENCHMARK(BM_keepSnipPause_reference)->Unit(benchmark::kMillisecond)->Iterations(3);

} // namespace
