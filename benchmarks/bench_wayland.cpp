/*
 * Times a grab of the whole desktop under Wayland, through the program's grabber and by a direct
 * D-Bus call to KWin. In the direct way, the compositor gets the writing end of a pipe and the
 * pixels are read from the other end.
 */
#include "platform/grab/screengrabber.h"
#include "utils/system/session.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusUnixFileDescriptor>
#include <QGuiApplication>
#include <QScreen>
#include <benchmark/benchmark.h>

#include <fcntl.h>
#include <unistd.h>
#include <vector>

namespace {

void BM_grab_wayland_desktop(benchmark::State &state)
{
    ScreenGrabber *const grabber = ScreenGrabber::instance();
    const QRect rect = QGuiApplication::primaryScreen()->virtualGeometry();
    for (auto _ : state)
        benchmark::DoNotOptimize(grabber->grab(rect));
}

// The bare call, and its pixels read from the pipe
void BM_grab_wayland_desktop_reference(benchmark::State &state)
{
    const QString name = QStringLiteral("org.kde.KWin.ScreenShot2");
    const QSize size = QGuiApplication::primaryScreen()->virtualSize();
    // Four bytes a pixel: 1920 by 1080 needs 8294400.
    std::vector<char> pixels(size_t(size.width()) * size_t(size.height()) * 4);
    for (auto _ : state) {
        int ends[2];
        if (pipe2(ends, O_CLOEXEC) != 0)
            return state.SkipWithError("No pipe");
        QDBusMessage call = QDBusMessage::createMethodCall(name, QStringLiteral("/org/kde/KWin/ScreenShot2"), name,
                                                           QStringLiteral("CaptureWorkspace"));
        call << QVariantMap{{QStringLiteral("native-resolution"), true}}
             << QVariant::fromValue(QDBusUnixFileDescriptor(ends[1]));
        QDBusConnection::sessionBus().call(call);
        // The message holds a duplicate of its own. While this end stayed open, read() would never
        // report the end of the data and would block if fewer bytes came than expected.
        close(ends[1]);
        size_t count = 0;
        while (count < pixels.size()) {
            const ssize_t part = read(ends[0], pixels.data() + count, pixels.size() - count);
            if (part <= 0)
                break;
            count += size_t(part);
        }
        close(ends[0]);
    }
}

// Initialised before main(), which is early enough for the library to find the benchmarks. In
// other sessions they are not registered at all.
const bool areRegistered = [] {
    if (!isWaylandSession())
        return false;
    const auto add = [](const char *name, void (*function)(benchmark::State &)) {
        benchmark::RegisterBenchmark(name, function)->UseRealTime()->Unit(benchmark::kMillisecond)->MinTime(2);
    };
    add("BM_grab_wayland_desktop_reference", BM_grab_wayland_desktop_reference);
    add("BM_grab_wayland_desktop", BM_grab_wayland_desktop);
    return true;
}();

} // namespace
