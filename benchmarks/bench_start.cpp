/*
 * Measures the program from outside, as a process: starts that hand a command to a running
 * instance, the time until the tray icon or the capture appears, and snips saved to a file, with
 * the peak memory and the file size as extra counters. The references run a bare program, maim or
 * a second capture in the same way. Where a running instance is needed, a fixture starts it and
 * waits for a line in its log. The last benchmarks run in this process and time bursts of log
 * lines.
 */
#include "app/applog.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QEventLoop>
#include <QFileInfo>
#include <QLabel>
#include <QProcess>
#include <QRandomGenerator>
#include <QScreen>
#include <QTemporaryDir>
#include <QThread>
#include <QTimer>
#include <benchmark/benchmark.h>
#include <cstdio>
#include <spawn.h>
#include <sys/wait.h>

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <X11/keysym.h>

namespace {

// Returns the process id, or -1 if the program couldn't be started. The caller has to collect the
// process with waitpid(). The pointers refer to the bytes of the command line and end with a null,
// as the call demands; the program is searched for in PATH.
pid_t spawn(const QByteArrayList &commandLine)
{
    QList<char *> arguments;
    for (const QByteArray &argument : commandLine)
        arguments << const_cast<char *>(argument.constData());
    arguments << nullptr;
    pid_t pid = 0;
    return posix_spawnp(&pid, arguments.first(), nullptr, nullptr, arguments.data(), environ) == 0 ? pid : -1;
}

// Read while the program runs: what the system reports of ended programs counts the memory of their parent too.
double largestMemoryOf(const QByteArrayList &commandLine)
{
    constexpr double kilobytesPerMegabyte = 1024;
    const pid_t pid = spawn(commandLine);
    double kilobytes = 0;
    // waitpid() returns 0 as long as the child runs. Any other result ends the loop, and by then
    // the child has been collected. If the start has failed, the loop is skipped and the result is
    // 0.
    while (pid > 0 && waitpid(pid, nullptr, WNOHANG) == 0) {
        QFile status(QStringLiteral("/proc/%1/status").arg(pid));
        if (status.open(QFile::ReadOnly)) {
            const QByteArray text = status.readAll();
            // The line "VmHWM:   5120 kB" becomes "VmHWM: 5120 kB", whose second word is 5120,
            // which makes 5 MB. The entry can be absent once the process is ending, so the largest
            // value read so far is kept.
            const qsizetype start = text.indexOf("VmHWM:");
            if (start >= 0)
                kilobytes = std::max(kilobytes, text.mid(start).simplified().split(' ').value(1).toDouble());
        }
        QThread::usleep(200);
    }
    return kilobytes / kilobytesPerMegabyte;
}

void runProgram(benchmark::State &state, const QByteArrayList &commandLine)
{
    for (auto _ : state) {
        int status = 0;
        const pid_t pid = spawn(commandLine);
        // The status is not 0 if the program returned an error or was ended by a signal, and such
        // a run must not count as a time.
        if (pid < 0 || waitpid(pid, &status, 0) < 0 || status != 0) {
            state.SkipWithError("The program failed");
            return;
        }
    }
    // Taken from an extra run after the loop, so that reading the status file over and over
    // doesn't slow the timed runs.
    state.counters["MB"] = largestMemoryOf(commandLine);
}

// The instance that later starts send their commands to.
class FirstInstance
{
public:
    FirstInstance() : m_log(qEnvironmentVariable("HOME") + "/.config/corvella/cvlog.txt")
    {
        constexpr int longestStart = 10000;
        // The settings have to be there before the program starts, since it reads them then.
        QFile settings(QFileInfo(m_log).absolutePath() + "/config.ini");
        QDir().mkpath(QFileInfo(settings).absolutePath());
        if (settings.open(QFile::WriteOnly))
            settings.write("[General]\nfirst_run=false\n"); // else a notice lies on the screen
        settings.close();
        m_process.start(CORVELLA_PROGRAM, QStringList());
        QElapsedTimer timer;
        timer.start();
        // Looks into the log every 50 ms and goes on after 10 seconds at the latest, even without
        // the line.
        while (!hasStarted() && timer.elapsed() < longestStart)
            QThread::msleep(50);
    }
    ~FirstInstance()
    {
        // The log is removed after the process has ended. Otherwise the next instance would seem
        // to have started as soon as its fixture looked at the old line.
        m_process.kill();
        m_process.waitForFinished();
        m_log.remove();
    }

private:
    bool hasStarted()
    {
        // Opened anew each time, so that reading begins at the start of the file. As long as the
        // file doesn't exist, the answer is no.
        m_log.close();
        return m_log.open(QFile::ReadOnly) && m_log.readAll().contains("Started in");
    }

    QProcess m_process;
    QFile m_log;
};

void BM_second_start(benchmark::State &state)
{
    // Has to live until the runs are over, because its destructor kills the instance that takes
    // the commands.
    const FirstInstance instance;
    runProgram(state, {CORVELLA_PROGRAM, "show-images"});
}

void BM_second_start_reference(benchmark::State &state) { runProgram(state, {BARE_PROGRAM}); }

// Something to compress
void coverScreen(QLabel &label)
{
    QImage picture(QGuiApplication::primaryScreen()->size(), QImage::Format_RGB32);
    // The fixed seed gives the same picture in each run, so the file sizes can be compared. The
    // noise of 128 to 131 in the blue channel keeps the rows from being alike. Red wraps around at
    // x = 2048, where x / 8 reaches 256.
    QRandomGenerator random(1);
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x)
            picture.setPixel(x, y, qRgb(x / 8, y / 8, 128 + int(random.bounded(4))));
    }
    label.setWindowFlag(Qt::BypassWindowManagerHint);
    label.setPixmap(QPixmap::fromImage(picture));
    label.setGeometry(picture.rect());
    label.show();
    QElapsedTimer timer;
    timer.start();
    while (timer.elapsed() < 300) // until it is painted
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
}

// In the local encoding, as it goes into a command line. savePicture() turns it back into a file
// name to read the size.
QByteArray pictureFile() { return QDir::temp().filePath("screen.png").toLocal8Bit(); }

void savePicture(benchmark::State &state, const QByteArrayList &commandLine)
{
    constexpr double bytesPerKilobyte = 1024;
    // Stays on the screen until the runs are over, so that the programs have the same picture to
    // save.
    QLabel background;
    coverScreen(background);
    runProgram(state, commandLine);
    state.counters["file_KB"] = double(QFileInfo(QFile::decodeName(pictureFile())).size()) / bytesPerKilobyte;
}

void snipToFile(benchmark::State &state, const QByteArrayList &area)
{
    const FirstInstance instance;
    savePicture(state,
                QByteArrayList{CORVELLA_PROGRAM, "snip"} + area + QByteArrayList{"-o", pictureFile(), "--block", "5"});
}

void BM_snip_to_file(benchmark::State &state) { snipToFile(state, {"--full"}); }

void BM_snip_to_file_reference(benchmark::State &state) { savePicture(state, {"maim", pictureFile()}); }

void BM_snip_area_to_file(benchmark::State &state) { snipToFile(state, {"--area", "100", "50", "400", "300"}); }

void BM_snip_area_to_file_reference(benchmark::State &state)
{
    // The same rectangle as in BM_snip_area_to_file, written as width x height + x + y.
    savePicture(state, {"maim", "-g", "400x300+100+50", pictureFile()});
}

// Stands in for the desktop's tray and notes when a program asks for a place in it.
class TrayHost
{
public:
    TrayHost() : m_display(XOpenDisplay(nullptr))
    {
        m_window = XCreateSimpleWindow(m_display, DefaultRootWindow(m_display), 0, 0, 1, 1, 0, 0, 0);
        // By the convention for system trays, the owner of this selection is the tray of screen 0,
        // and programs send it their requests.
        XSetSelectionOwner(m_display, XInternAtom(m_display, "_NET_SYSTEM_TRAY_S0", False), m_window, CurrentTime);
        // Waits until the server has taken the ownership, so that a program started next finds a
        // tray.
        XSync(m_display, False);
    }
    ~TrayHost() { XCloseDisplay(m_display); }
    Q_DISABLE_COPY(TrayHost)

    void waitForIcon()
    {
        // A program that wants to place its icon sends a client message of this type to the owner
        // of the selection. Such messages arrive without an event mask. XNextEvent() blocks, so
        // this returns only when one has come.
        const Atom message = XInternAtom(m_display, "_NET_SYSTEM_TRAY_OPCODE", False);
        XEvent event;
        do
            XNextEvent(m_display, &event);
        while (event.type != ClientMessage || event.xclient.message_type != message);
    }

private:
    Display *m_display;
    Window m_window;
};

void startUntilIcon(benchmark::State &state, const QString &program, const QStringList &arguments)
{
    TrayHost host;
    for (auto _ : state) {
        QElapsedTimer timer;
        timer.start();
        QProcess process;
        process.start(program, arguments);
        host.waitForIcon();
        // The clock runs from before the start of the process to its request for a place. Ending
        // the process comes afterwards and doesn't count.
        state.SetIterationTime(double(timer.nsecsElapsed()) / 1e9);
        process.kill();
        process.waitForFinished();
    }
}

void BM_start_to_tray_icon(benchmark::State &state) { startUntilIcon(state, CORVELLA_PROGRAM, {}); }

void BM_start_to_tray_icon_reference(benchmark::State &state) { startUntilIcon(state, BARE_PROGRAM, {"--tray"}); }

// From the command until the capture is on the screen, with its key hints at the lower left
double secondsUntilCapture()
{
    constexpr QPoint hints(60, -60);
    QScreen *const screen = QGuiApplication::primaryScreen();
    // On a screen of 3840 x 2160 this is (60, 2099), as the lower left corner is (0, 2159).
    const QPoint place = screen->geometry().bottomLeft() + hints;
    const auto pixel = [&] { return screen->grabWindow(0, place.x(), place.y(), 1, 1).toImage().pixel(0, 0); };
    const QRgb before = pixel();
    QElapsedTimer timer;
    timer.start();
    const pid_t pid = spawn({CORVELLA_PROGRAM, "snip"});
    // Reads the pixel again without a pause, so that the result is as exact as one grab takes. The
    // background has to stay the same at this place, because any change of colour ends the wait.
    while (pixel() == before) {
    }
    const double seconds = double(timer.nsecsElapsed()) / 1e9;
    // The process that gave the command is collected after the clock was read, so its end isn't
    // part of the time.
    waitpid(pid, nullptr, 0);
    return seconds;
}

void pressEscape()
{
    Display *const display = XOpenDisplay(nullptr);
    XKeyEvent event{};
    event.type = KeyPress;
    event.display = display;
    event.root = DefaultRootWindow(display);
    event.same_screen = True;
    // Key events carry the code of the key on the keyboard, which depends on the layout, so it is
    // looked up.
    event.keycode = XKeysymToKeycode(display, XK_Escape);
    int revertTo = 0;
    // The event goes straight to the window that has the focus, so the capture must have it by
    // now.
    XGetInputFocus(display, &event.window, &revertTo);
    XSendEvent(display, event.window, False, KeyPressMask, reinterpret_cast<XEvent *>(&event));
    // Closing also sends what is still in the buffer, so the event gets out without a separate
    // flush.
    XCloseDisplay(display);
}

// The background repaints itself meanwhile.
void rest(int ms)
{
    QEventLoop loop;
    QTimer::singleShot(ms, &loop, &QEventLoop::quit);
    loop.exec();
}

void startCapture(benchmark::State &state, bool isFirst)
{
    constexpr int idleTime = 2000;
    constexpr int restTime = 500;
    QLabel background;
    coverScreen(background);
    for (auto _ : state) {
        // A new instance for each round, since only its first capture is a first one.
        const FirstInstance instance;
        rest(idleTime);
        double seconds = secondsUntilCapture();
        // The first capture is then only a warm-up: its time is overwritten by the second. The
        // rests give the capture time to take the focus before Escape and to vanish after it, or
        // the second measurement would find the hints still there.
        if (!isFirst) {
            rest(restTime);
            pressEscape();
            rest(restTime);
            seconds = secondsUntilCapture();
        }
        state.SetIterationTime(seconds);
    }
}

void BM_first_capture_of_start(benchmark::State &state) { startCapture(state, true); }

void BM_first_capture_of_start_reference(benchmark::State &state) { startCapture(state, false); } // the second one

void asMedianOfStarts(benchmark::internal::Benchmark *benchmark)
{
    constexpr int starts = 5;
    // One round per repetition, five times over, so that the library can work out a median. The
    // single values are left out of the report.
    benchmark->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(starts);
    benchmark->ReportAggregatesOnly();
}

constexpr int burstLength = 100000;

void BM_log_burst(benchmark::State &state)
{
    // Static, because the source set below uses the folder without capturing it and may be asked
    // again after this function has returned. The library can also call the function several
    // times.
    static const QTemporaryDir folder;
    AppLog::setSource([] { return LogSettings{.file = folder.filePath("log.txt")}; });
    AppLog::reload();
    for (auto _ : state) {
        for (int i = 0; i < burstLength; ++i)
            logging::info("Window {} has the area {}", i, QRect(i, 2, 3, 4));
    }
    // Outside the loop, so the time is what the callers spend on logging and not what is left to
    // write.
    AppLog::instance()->flush();
    AppLog::instance()->disable();
}

// The same lines with the C library's buffered output.
void BM_log_burst_reference(benchmark::State &state)
{
    const QTemporaryDir folder;
    std::FILE *file = std::fopen(folder.filePath("log.txt").toUtf8().constData(), "w");
    for (auto _ : state) {
        for (int i = 0; i < burstLength; ++i)
            std::fprintf(file, "[2026-01-01 12:00:00.000] [I] Window %d has the area QRect(%d, 2, 3 x 4)\n", i, i);
    }
    std::fclose(file);
}

void BM_log_below_level(benchmark::State &state)
{
    for (auto _ : state) {
        // The time is for the whole burst: 1 ms would mean 10 ns for one call.
        for (int i = 0; i < burstLength; ++i)
            logging::trace("Window {} has the area {}", i, QRect(i, 2, 3, 4));
    }
}

} // namespace

// The work is done in a child process, so elapsed time is measured, and the rounds are repeated
// for at least 2 seconds.
BENCHMARK(BM_second_start_reference)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
BENCHMARK(BM_second_start)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
// Uses the times that startUntilIcon() reports, since ending the process must stay out of them.
BENCHMARK(BM_start_to_tray_icon_reference)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK(BM_start_to_tray_icon)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK(BM_first_capture_of_start_reference)->Apply(asMedianOfStarts);
BENCHMARK(BM_first_capture_of_start)->Apply(asMedianOfStarts);
BENCHMARK(BM_snip_to_file_reference)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
BENCHMARK(BM_snip_to_file)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
BENCHMARK(BM_snip_area_to_file_reference)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
BENCHMARK(BM_snip_area_to_file)->Unit(benchmark::kMillisecond)->MinTime(2)->UseRealTime();
BENCHMARK(BM_log_burst_reference)->Unit(benchmark::kMillisecond);
BENCHMARK(BM_log_burst)->Unit(benchmark::kMillisecond);
BENCHMARK(BM_log_below_level)->Unit(benchmark::kMillisecond);
