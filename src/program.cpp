#include "app/applog.h"
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/destination.h"
#include "app/endrequests.h"
#include "app/laterstart.h"
#include "app/singleinstanceapp.h"
#include "controller/corvella.h"
#include "controller/startupnotices.h"
#include "platform/clipboard/clipboard.h"
#include "platform/detect/windowdetector.h"
#include "platform/grab/kwindesktopentry.h"
#include "platform/x11/servergrab.h"
#include "platform/x11/x11helpers.h"
#include "settings/settings.h"
#include "startup.h"
#include "ui/gpu/offscreensurface.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"
#include "utils/files/temporaryfiles.h"
#include "utils/system/diagnostics.h"
#include "utils/system/freememory.h"
#include "utils/system/restarter.h"
#include "utils/system/session.h"

#include <QDir>
#include <QElapsedTimer>
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <thread>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace {

constexpr int instanceTimeout = 1000;

// An instance that wasn't there a moment ago
std::optional<int> runSecondStart(SingleInstanceApp &application)
{
    constexpr int connectTimeout = 5000;
    application.link()->open(connectTimeout, handshake::Kind::Resume, application.instanceId());
    return runLaterStart(*application.link(), withoutConfigOption(QCoreApplication::arguments()));
}

// A desktop entry that a former run has left behind is of no use to KWin: it must appear anew while the program
// runs. True when the program is to start again.
bool installDesktopEntry(KwinDesktopEntryState &entry)
{
    installKwinDesktopEntry(entry);
    if (!entry.existed)
        return false;
    removeKwinDesktopEntry(entry);
    if (kwinDesktopEntryExists()) {
        logging::warn("The desktop entry of a former run can't be removed");
        return false;
    }
    utils::Restarter::restart({});
    return true;
}

// The framework ends the process from within when the X server is gone, past everything that main does at the end. What
// belongs to the thread goes before all static objects: whatever saving needs is still whole then.
struct SuddenEnd
{
    Corvella *controller = nullptr; // while it runs

    ~SuddenEnd()
    {
        constexpr int longestSave = 15000;
        if (!controller)
            return;
        controller->saveAtSuddenEnd();
        waitForBackground(longestSave);
        removeTemporaryFiles();
        AppLog::instance()->shutdown();
        std::_Exit(EXIT_FAILURE); // threads still run, and the objects in main still stand
    }
};
thread_local SuddenEnd suddenEnd;

// A disk with the history that no longer answers doesn't keep the program for ever.
void limitSaving()
{
    constexpr std::chrono::seconds longestSave(60);
    guardWindows(false);
    startThread([longestSave] {
        std::this_thread::sleep_for(longestSave);
        logging::error("The program ends although its data aren't saved");
        AppLog::instance()->shutdown();
        std::_Exit(EXIT_FAILURE);
    });
}

int runController(SingleInstanceApp &application, const QElapsedTimer &startTimer)
{
    Corvella controller;
    logging::info("Started in {} ms", startTimer.elapsed());

    // In this order: the data are saved before the windows close.
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &controller, limitSaving);
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &controller, &Corvella::saveData);
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &application, &QApplication::closeAllWindows);
    if (utils::Restarter::isRequested())
        return EXIT_SUCCESS;

    clearRestartEnvironment();
    followEndRequests(&controller);
    suddenEnd.controller = &controller;
    exitWithServer();
    Clipboard::instance();
    controller.updateTrayIconVisibility();
    guardWindows(true);
    const int exitCode = QApplication::exec();
    suddenEnd.controller = nullptr;
    return exitCode;
}

int runFirstStart(SingleInstanceApp &application)
{
    returnFreeMemory();
    startLastingThreads();
    ServerGrab::prepare();
    QDir::setCurrent(QDir::homePath()); // there the names in hotkeys begin, wherever the program was started
    initAppGlobals();
    QElapsedTimer startTimer;
    startTimer.start();
    if (withoutConfigOption(QCoreApplication::arguments()).size() > 1)
        logging::info("No instance was running: the command of this start isn't carried out");
    Settings::init(logStartupDiagnostics);
    const HistoryDetour detour = updateInternalDirs(); // the folders stay for the whole run

    int exitCode = EXIT_SUCCESS;
    KwinDesktopEntryState entry;
    if (!installDesktopEntry(entry)) {
        applyGpuAcceleration();
        installAppStyle();
        notifyDetour(detour);
        logging::info("Starting the controller");
        exitCode = runController(application, startTimer);
    }
    removeKwinDesktopEntry(entry);
    return exitCode;
}

// Scripts tell by the code that a display would help.
int refuseWithoutDisplay(const QStringList &arguments)
{
    constexpr int noDisplay = 3;
    const QString problem = problemOf(withoutConfigOption(arguments));
    const QString reason = isWaylandSession()
                               ? QStringLiteral("there is no XWayland; install the package xwayland and log in again")
                               : QStringLiteral("there is no display; it runs in a desktop session only");
    refuseStart(problem.isEmpty() ? reason : problem);
    return problem.isEmpty() ? noDisplay : EXIT_FAILURE;
}

// The application object is gone: a new process can be the first instance now. What libraries do at a usual end could
// wait for ever, as for a sound server that hangs.
[[noreturn]] void endFirstStart(int exitCode)
{
    qInstallMessageHandler(nullptr);
    removeTemporaryFiles();
    if (utils::Restarter::isRequested())
        logging::info("Restarting: {}", utils::Restarter::argumentsText());
    else
        logging::info("Ended with code {}", exitCode);
    AppLog::instance()->shutdown();
    utils::Restarter::runIfRequested();
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check(); // which comes with the usual end only
#endif
    std::_Exit(exitCode);
}

} // namespace

// Called by main once it is clear that the whole program is needed.
extern "C" Q_DECL_EXPORT int runCorvella(int argc, char **argv)
{
    if (!hasDisplay())
        return refuseWithoutDisplay(commandLineOf(argc, argv));
    FrameworkEnvironment environment;
    QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs); // a capture would cover those of the desktop
    setProgramIdentity();
    setDefaultSurfaceFormat();
    qRegisterMetaType<WindowDetector::ResultChecker>("WindowDetector::ResultChecker");
    qRegisterMetaType<WId>("WId");

    expandOutputName = expandOutputPath;

    int exitCode = EXIT_SUCCESS;
    {
        SingleInstanceApp application(argc, argv, true, instanceOptions, {}, instanceTimeout);
        environment.restore();
        while (application.isSecondary()) {
            if (const std::optional<int> secondExitCode = runSecondStart(application))
                return *secondExitCode;
            application.findRole();
        }
        const QStringList arguments = withoutConfigOption(QCoreApplication::arguments());
        if (const QString problem = problemOf(arguments); !problem.isEmpty())
            return refuseStart(problem);
        const bool hasCommand = arguments.size() > 1;
        if (hasCommand && CommandLine(arguments, false).mode == CmdMode::Exit)
            return EXIT_SUCCESS;
        if (hasCommand)
            exitCode = refuseStart(
                QStringLiteral("Corvella wasn't running and starts now, without the command: give it again"));
        exitCode = std::max(exitCode, runFirstStart(application));
    }
    endFirstStart(exitCode);
}
