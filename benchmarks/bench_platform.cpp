/*
 * Times the two platform services that a capture needs at its start: grabbing the whole desktop
 * and finding the window under the pointer. The grab is compared with Qt's own, the search with a
 * plain walk over the list of windows. For the search fifty windows are opened over a second
 * connection to the X server, so that they belong to another client. The detector answers through
 * a signal, so its benchmark runs the event loop until the answer is there.
 */
#include "platform/detect/threadedwindowdetector.h"
#include "platform/grab/screengrabber.h"
#include "platform/x11/x11helpers.h"

#include <QApplication>
#include <QScreen>
#include <benchmark/benchmark.h>

#include <X11/Xlib.h>

namespace {

void BM_grab_desktop_reference(benchmark::State &state)
{
    QScreen *const screen = QGuiApplication::primaryScreen();
    const QRect rect = screen->virtualGeometry();
    for (auto _ : state)
        benchmark::DoNotOptimize(screen->grabWindow(0, 0, 0, rect.width(), rect.height()));
}

void BM_grab_desktop(benchmark::State &state)
{
    ScreenGrabber *const grabber = ScreenGrabber::instance();
    const QRect rect = QGuiApplication::primaryScreen()->virtualGeometry();
    for (auto _ : state)
        benchmark::DoNotOptimize(grabber->grab(rect));
}

// Fifty windows of another program with their frames, one over the other.
class ManyWindows
{
public:
    ManyWindows()
    {
        Window last = 0;
        // The last one is asked for at (363, 275). The queried point (200, 150) lies within the
        // first 25 of them as requested, so the search meets many candidates.
        for (int i = 0; i < 50; ++i) {
            last = XCreateSimpleWindow(m_display, XDefaultRootWindow(m_display), 20 + i * 7, 30 + i * 5, 300, 200, 0, 0,
                                       0);
            XMapWindow(m_display, last);
        }
        // Nothing else reads or writes on this connection, so the requests would stay in its
        // buffer without this.
        XFlush(m_display);
        constexpr long extents = 4;
        // A window manager has to be running, as it is the one to set this property. The last
        // window was mapped last, so its frame is the one to wait for.
        while (!readWindowProperty32(x11Display(), last, "_NET_FRAME_EXTENTS", extents).has_value())
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    }
    // Closing the connection also destroys the windows that were made through it.
    ~ManyWindows() { XCloseDisplay(m_display); }
    Q_DISABLE_COPY_MOVE(ManyWindows)

private:
    Display *const m_display = XOpenDisplay(nullptr);
};

// The least that any search needs: the list of windows and the place of each.
void BM_first_hover_reference(benchmark::State &state)
{
    const ManyWindows windows;
    Display *const display = x11Display();
    for (auto _ : state) {
        Window root = 0;
        Window parent = 0;
        Window *children = nullptr;
        unsigned count = 0;
        XQueryTree(display, XRootWindow(display, 0), &root, &parent, &children, &count);
        for (unsigned i = 0; i < count; ++i)
            benchmark::DoNotOptimize(x11WindowGeometry(display, children[i]));
        // Xlib allocates the list of children, and the caller has to free it.
        XFree(children);
    }
}

// From the start of a capture to the first rectangle under the pointer.
void BM_first_hover(benchmark::State &state)
{
    const ManyWindows windows;
    ThreadedWindowDetector detector([] { return WindowDetector::create(); });
    bool hasAnswer = false;
    QObject::connect(&detector, &ThreadedWindowDetector::gotRect, &detector, [&hasAnswer] { hasAnswer = true; });
    const QRect desktop = QGuiApplication::primaryScreen()->virtualGeometry();
    for (auto _ : state) {
        // Cleared before the query, or the loop would stop at the answer of the previous round.
        hasAnswer = false;
        detector.prepare(desktop);
        detector.queryRectQueued(QPoint(200, 150), false, 1);
        while (!hasAnswer)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        detector.sleep();
    }
}

} // namespace

// All four are measured in elapsed time, because the X server does part of the work and the
// processor time of this thread would leave that out.
BENCHMARK(BM_grab_desktop_reference)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_grab_desktop)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_first_hover_reference)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(BM_first_hover)->UseRealTime()->Unit(benchmark::kMillisecond);
