/*
 * Measures what a user notices when a 4K snip is pinned: the time until it can be seen, the pauses
 * while its file is written, and single steps of zooming, fading and dragging. One fixture runs
 * the program and remembers the pin made last, on which the other calls work. Visibility is judged
 * by reading a pixel back from the screen, and a step counts as done when the X server has
 * answered. The references do similar work with bare Qt windows, a painter or a direct write of
 * the file.
 */
#include "controller/corvella.h"
#include "paster/paster.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "process.h"
#include "utils/images/imagefile.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QLabel>
#include <QMouseEvent>
#include <QPainter>
#include <QScreen>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <memory>

// Pinning a snip of a whole 4K screen.

namespace {

// The gradients keep within a channel, as 3839 / 16 is 239. The low bits of x ^ y change from
// pixel to pixel, so the picture isn't a flat area that would be cheap to compress.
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

// Until its last pixels are on the screen, at whose corner it lies. A new window has a coloured frame.
void waitUntilSeen(const QImage &image)
{
    constexpr QPoint frame(8, 8);
    // For a 4K image this is (3831, 2151), just inside the frame. The image has to lie at the
    // upper left of the screen and the screen has to be at least as large, because the loop below
    // ends only when the colours match.
    const QPoint last = image.rect().bottomRight() - frame;
    const auto isSeen = [&] {
        const QPixmap pixel = QGuiApplication::primaryScreen()->grabWindow(0, last.x(), last.y(), 1, 1);
        // Compares the exact colour; for the snip this is red 239, green 134 and blue 16.
        return pixel.toImage().pixel(0, 0) == image.pixel(last);
    };
    while (!isSeen())
        QCoreApplication::processEvents();
}

// A virtual screen gets its memory when something is shown for the first time.
void useScreen()
{
    QImage image(QGuiApplication::primaryScreen()->size(), QImage::Format_RGB32);
    image.fill(Qt::gray);
    QLabel window;
    // Without a window manager the window gets no frame and lies exactly where its geometry says,
    // which the pixel test relies on.
    window.setWindowFlags(Qt::X11BypassWindowManagerHint);
    window.setPixmap(QPixmap::fromImage(image));
    window.setGeometry(image.rect());
    window.show();
    waitUntilSeen(image);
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
        // The position has to be the origin, since waitUntilSeen() looks for the image there.
        pin(m_image, {});
        waitUntilSeen(m_image);
    }

    void pin(const QImage &image, const QPoint &pos)
    {
        m_windows->pasteImageFromSnipper(image, pos, 0, false);
        // Takes the last window of the list for the one just made. keep(), window() and remove()
        // refer to it, so a pin has to come before them.
        m_window = m_windows->windows().constLast();
    }

    // The longest time in which no event was handled until its file was there, in seconds
    double keep()
    {
        qint64 longest = 0;
        QElapsedTimer timer;
        // Runs at least one round, even if the file is there already. The backup file name being
        // set is the sign that the snip has been kept.
        do {
            timer.start();
            QCoreApplication::processEvents();
            longest = std::max(longest, timer.nsecsElapsed());
        } while (m_window->backupFileName().isEmpty());
        return double(longest) / 1e9;
    }

    Paster *window() const { return m_window; }

    void remove()
    {
        // The pointer isn't cleared, so pin again before using the window.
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
    // Shown before the clock runs, so that the first pin doesn't pay for the memory of the virtual
    // screen.
    useScreen();
    Pinning pinning;
    for (auto _ : state) {
        pinning.pin();
        // Writing the file goes on after the pin can be seen. Waiting for it here keeps that work
        // out of the next round.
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
    useScreen();
    for (auto _ : state) {
        // Made anew in each round, so the creation of the window and its end are both in the
        // measured time.
        Picture window;
        window.setWindowFlags(Qt::X11BypassWindowManagerHint);
        window.image = image;
        window.resize(image.size());
        window.show();
        waitUntilSeen(image);
    }
}
BENCHMARK(BM_pinSnip_reference)->Unit(benchmark::kMillisecond)->Iterations(5);

void BM_keepSnipPause(benchmark::State &state)
{
    Pinning pinning;
    for (auto _ : state) {
        pinning.pin();
        // Only the longest pause counts here; the time until the pin was seen does not.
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

// What has been asked for is painted, and the X server has done its part.
void finishStep()
{
    QScreen *const screen = QGuiApplication::primaryScreen();
    QCoreApplication::processEvents();
    // Reading a pixel needs an answer from the X server, which handles the requests of a
    // connection in order. So what was sent before has been dealt with when this returns. The
    // second pass does the same for the events that came back meanwhile.
    screen->grabWindow(0, 0, 0, 1, 1);
    QCoreApplication::processEvents();
    screen->grabWindow(0, 0, 0, 1, 1);
}

// One step of the wheel
void BM_zoomPin(benchmark::State &state)
{
    Pinning pinning;
    pinning.pin();
    pinning.keep();
    // Alternates between 0.9 and 0.8, as 1.7 - 0.9 = 0.8. Each step is a real change, and neither
    // size is the original one, so the picture has to be scaled.
    double zoom = 0.9;
    for (auto _ : state) {
        pinning.window()->setZoom(zoom);
        finishStep();
        zoom = 1.7 - zoom;
    }
}
BENCHMARK(BM_zoomPin)->Unit(benchmark::kMillisecond)->Iterations(20);

// One smooth picture of that size
void BM_zoomPin_reference(benchmark::State &state)
{
    const QImage image = snip();
    // 3456 x 1944 pixels, the larger of the two sizes that BM_zoomPin alternates between.
    QImage target(image.size() * 0.9, QImage::Format_ARGB32_Premultiplied);
    target.fill(Qt::white);
    for (auto _ : state) {
        QPainter painter(&target);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(target.rect(), image);
    }
}
BENCHMARK(BM_zoomPin_reference)->Unit(benchmark::kMillisecond)->Iterations(20);

void BM_fadePin(benchmark::State &state)
{
    Pinning pinning;
    pinning.pin();
    pinning.keep();
    // Goes back and forth between 0.9 and 0.8, so that no step sets the value that is already
    // there.
    double opacity = 0.9;
    for (auto _ : state) {
        pinning.window()->setImageOpacity(opacity);
        finishStep();
        opacity = 1.7 - opacity;
    }
}
BENCHMARK(BM_fadePin)->Unit(benchmark::kMillisecond)->Iterations(20);

void dragPins(benchmark::State &state, int count, const QImage &image)
{
    Pinning pinning;
    // The pins lie in a staircase: number 3 is at (120, 90).
    for (int i = 0; i < count; ++i)
        pinning.pin(image, QPoint(40, 30) * i);
    pinning.keep();
    // The mouse events below go to one window alone, so the selection has to be made before the
    // button is pressed for the others to come along.
    Paster::selectAllVisible();
    Paster *const window = pinning.window();
    QPointF cursor = window->imageGlobalRect().center();
    // The local position is worked out for each event, because the window moves under the cursor.
    // A move has no button that caused it, but the left one is given as held down, which makes it
    // a drag.
    const auto send = [&](QEvent::Type type) {
        const QPointF pos = window->viewport()->mapFromGlobal(cursor);
        const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(type, pos, cursor, button, Qt::LeftButton, Qt::NoModifier);
        QCoreApplication::sendEvent(window->viewport(), &event);
    };
    send(QEvent::MouseButtonPress);
    QPointF step(16, 9);
    for (auto _ : state) {
        cursor += step;
        // The next step goes back, so the pins never get further than (16, 9) from their place,
        // however many rounds there are.
        step = -step;
        send(QEvent::MouseMove);
        finishStep();
    }
    send(QEvent::MouseButtonRelease);
}

void BM_dragPin(benchmark::State &state) { dragPins(state, 1, snip()); }
BENCHMARK(BM_dragPin)->Unit(benchmark::kMillisecond)->Iterations(20);

// Twenty smaller pieces, as large as the bare windows of the reference.
void BM_dragTwentyPins(benchmark::State &state) { dragPins(state, 20, snip().copy(0, 0, 800, 600)); }
BENCHMARK(BM_dragTwentyPins)->Unit(benchmark::kMillisecond)->Iterations(20);

// Bare windows that are only moved
void BM_dragTwentyPins_reference(benchmark::State &state)
{
    std::array<QWidget, 20> windows;
    for (int i = 0; i < int(windows.size()); ++i) {
        windows[size_t(i)].setWindowFlags(Qt::X11BypassWindowManagerHint);
        windows[size_t(i)].setGeometry(40 * i, 30 * i, 800, 600);
        windows[size_t(i)].show();
    }
    finishStep();
    QPoint step(16, 9);
    for (auto _ : state) {
        for (QWidget &window : windows)
            window.move(window.pos() + step);
        step = -step;
        finishStep();
    }
}
BENCHMARK(BM_dragTwentyPins_reference)->Unit(benchmark::kMillisecond)->Iterations(20);

} // namespace
