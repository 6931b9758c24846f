/*
 * Logs facts about the program, the system and the screens, and stops worker threads. The list of
 * screens is empty unless the application object exists.
 */
#include "utils/system/diagnostics.h"

#include "app/applog.h"
#include "utils/system/screens.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QGuiApplication>
#include <QScreen>
#include <QSysInfo>
#include <QThread>

namespace {

#ifdef NDEBUG
constexpr char buildKind[] = "release build";
#else
constexpr char buildKind[] = "debug build";
#endif

} // namespace

void logApplicationInfo()
{
    logging::info("Corvella {}, {}, Qt {}", QCoreApplication::applicationVersion(), buildKind, qVersion());
    logging::info("System: {}, kernel {}", QSysInfo::prettyProductName(), QSysInfo::kernelVersion());
    logging::info("Processor threads: {}", QThread::idealThreadCount());
}

void logScreenInfo()
{
    const QList<QScreen *> screens = QGuiApplication::screens();
    logging::info("Screens: {}", screens.size());
    for (const QScreen *screen : screens) {
        // The geometry is in device-independent pixels: 1920x1080 at a ratio of 2 stands for
        // 3840x2160 real ones.
        logging::info("Screen {}: {}, pixel ratio {}, {} DPI", screen->name(), screen->geometry(),
                      screen->devicePixelRatio(), logicalDpiOf(screen));
    }
}

void quitThreadOrTerminate(const QString &name, QThread *thread, int timeoutMs)
{
    if (!thread)
        return;
    // Ends only the event loop of the thread: a task in progress runs on until it returns there,
    // and the wait below gives it time for that.
    thread->quit();
    if (thread->wait(QDeadlineTimer(timeoutMs)))
        return;

    logging::debug("Failed to quit {} thread in {}ms. Terminating it...", name, timeoutMs);
    try {
        thread->terminate();
    } catch (...) {
        logging::debug("Catched an exception in QThread::terminate()");
    }
    // This wait has the same limit again, so with 2000 the whole call may take about four seconds.
    if (thread->wait(QDeadlineTimer(timeoutMs)))
        logging::debug("Thread of {}: terminated in success", name);
    else
        thread->setParent(nullptr); // the program would crash if a parent deleted it while it runs
}
