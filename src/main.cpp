#include "app/applog.h"
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
#include "app/constants.h"
#include "app/endrequests.h"
#include "app/forwardedarguments.h"
#include "app/singleinstanceapp.h"
#include "controller/corvella.h"
#include "platform/clipboard/clipboard.h"
#include "platform/detect/windowdetector.h"
#include "platform/grab/kwindesktopentry.h"
#include "settings/settings.h"
#include "startup.h"
#include "ui/gpu/offscreensurface.h"
#include "utils/async/pendingwork.h"
#include "utils/files/outputnames.h"
#include "utils/files/pathutils.h"
#include "utils/files/temporaryfiles.h"
#include "utils/system/diagnostics.h"
#include "utils/system/freememory.h"
#include "utils/system/restarter.h"

#include <QDir>
#include <QElapsedTimer>
#include <QThreadPool>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace {

constexpr int instanceTimeout = 1000;
constexpr int sendTimeout = 5000;                             // a busy instance comes to it
const QString quitWord = QStringLiteral("exit");              // as the only argument it ends a first start
const QString silentName = QStringLiteral("corvella-silent"); // in the program's path it silences a second one

void setIdentity()
{
    // The key by which the instances of one user find each other is made of these.
    QCoreApplication::setApplicationName(QStringLiteral("Corvella"));
    QCoreApplication::setOrganizationName(QStringLiteral("Corvella"));
    QCoreApplication::setOrganizationDomain(QStringLiteral("corvella.invalid"));
    QCoreApplication::setApplicationVersion(QStringLiteral(CORVELLA_VERSION));
}

QByteArray waitForAnswer(SingleInstanceApp &application, double seconds)
{
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    const double milliseconds = std::trunc(seconds * 1000);
    if (seconds < 0)
        return application.waitForReply(-1);
    if (milliseconds >= 1)
        return application.waitForReply(int(std::min(milliseconds, double(std::numeric_limits<int>::max()))));
    return {};
}

int refuse(const QString &reason)
{
    std::fputs(qUtf8Printable(QStringLiteral("corvella: %1\n").arg(reason)), stderr);
    return EXIT_FAILURE;
}

// Tells what is wrong with a command line; empty when nothing is.
QString problemOf(const QStringList &arguments)
{
    if (arguments.size() < 2)
        return {};
    const CommandLine command(arguments, false);
    if (!command.valid)
        return QStringLiteral("this command can't be understood\n\n") + QString::fromStdString(commandUsage());
    if (command.mode != CmdMode::Snip)
        return {};
    const QStringList names = unusableOutputNames(arguments);
    if (names.isEmpty())
        return {};
    return QStringLiteral("\"%1\" is neither a target nor the name of an image (%2)")
        .arg(names.first(), outputImageSuffixes.join(QStringLiteral(", ")));
}

// A start beside a running instance hands its command line over. One without any arguments is a command too: the
// running instance then says where it is.
int runSecondStart(SingleInstanceApp &application)
{
    if (QCoreApplication::applicationFilePath().contains(silentName, Qt::CaseInsensitive))
        return EXIT_SUCCESS;

    QStringList arguments = withoutConfigOption(QCoreApplication::arguments());
    double blockSeconds = 0;
    if (const QString problem = problemOf(arguments); !problem.isEmpty())
        return refuse(problem);
    if (arguments.size() > 1) {
        const CommandLine command(arguments, false);
        if (command.mode == CmdMode::Snip)
            arguments = withAbsoluteOutputNames(arguments, QDir::currentPath());
        blockSeconds = command.blockSeconds;
    }
    if (!application.sendMessage(packArguments(arguments), sendTimeout))
        return refuse(QStringLiteral("the running instance doesn't answer"));
    return waitForAnswer(application, blockSeconds) == failedAnswer ? EXIT_FAILURE : EXIT_SUCCESS;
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

Corvella *runningController = nullptr;

// The framework ends the process from within when the X server is gone, past everything that main does at the end. The
// windows can still be read then.
void saveAtSuddenExit()
{
    constexpr int longestSave = 5000;
    if (!QCoreApplication::instance())
        return; // main has come to its end
    if (runningController)
        runningController->saveData();
    QThreadPool::globalInstance()->waitForDone(longestSave);
    removeTemporaryFiles();
    AppLog::instance()->shutdown();
    std::_Exit(EXIT_FAILURE); // threads still run, and the objects in main still stand
}

int runController(SingleInstanceApp &application, const QElapsedTimer &startTimer)
{
    Corvella controller;
    logging::info("Started in {} ms", startTimer.elapsed());

    // In this order: what was begun is done and the data are saved before the windows close.
    constexpr int longestWork = 5000;
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &controller, [] { finishPendingWork(longestWork); });
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &controller, &Corvella::saveData);
    QObject::connect(&application, &QCoreApplication::aboutToQuit, &application, &QApplication::closeAllWindows);
    if (utils::Restarter::isRequested())
        return EXIT_SUCCESS;

    clearRestartEnvironment();
    followEndRequests(&controller);
    runningController = &controller;
    std::atexit(saveAtSuddenExit);
    Clipboard::instance();
    controller.updateTrayIconVisibility();
    const int exitCode = QApplication::exec();
    runningController = nullptr;
    return exitCode;
}

int runFirstStart(SingleInstanceApp &application)
{
    returnFreeMemory();
    initAppGlobals();
    QElapsedTimer startTimer;
    startTimer.start();
    if (withoutConfigOption(QCoreApplication::arguments()).size() > 1)
        logging::info("No instance was running: the command of this start isn't carried out");
    Settings::init(logStartupDiagnostics);
    updateInternalDirs(); // they stay for the whole run

    int exitCode = EXIT_SUCCESS;
    KwinDesktopEntryState entry;
    if (!installDesktopEntry(entry)) {
        applyGpuAcceleration();
        installAppStyle();
        logging::info("Starting the controller");
        exitCode = runController(application, startTimer);
    }
    removeKwinDesktopEntry(entry);
    return exitCode;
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
    std::_Exit(exitCode);
}

} // namespace

int main(int argc, char **argv)
{
    FrameworkEnvironment environment;
    setIdentity();
    setDefaultSurfaceFormat();
    qRegisterMetaType<WindowDetector::ResultChecker>("WindowDetector::ResultChecker");
    qRegisterMetaType<WId>("WId");

    int exitCode = EXIT_SUCCESS;
    {
        SingleInstanceApp application(argc, argv, true, PerUser | IgnoreVersion | IgnoreExecutablePath, {},
                                      instanceTimeout);
        environment.restore();
        if (application.isSecondary())
            return runSecondStart(application);
        const QStringList arguments = withoutConfigOption(QCoreApplication::arguments());
        if (arguments.size() == 2 && arguments.constLast() == quitWord)
            return EXIT_SUCCESS;
        if (const QString problem = problemOf(arguments); !problem.isEmpty())
            return refuse(problem);
        exitCode = runFirstStart(application);
    }
    endFirstStart(exitCode);
}
