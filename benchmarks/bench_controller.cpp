#include "app/broadcaster.h"
#include "controller/corvella.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "process.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QThread>
#include <benchmark/benchmark.h>

#include <X11/Xlib.h>
#include <X11/keysym.h>

namespace {

constexpr int hotkeyCount = 30;
constexpr int groupCount = 20;

// Presses F1 without starting a program each time.
class Keyboard
{
public:
    Keyboard()
    {
        m_process.start("xdotool", {"-"});
        m_process.waitForStarted();
        QThread::msleep(100);
    }
    ~Keyboard()
    {
        m_process.closeWriteChannel();
        m_process.waitForFinished();
    }

    void press() { send("keydown F1\n"); }
    void release()
    {
        send("keyup F1\n");
        QThread::msleep(30);
    }

private:
    void send(const char *command)
    {
        m_process.write(command);
        m_process.waitForBytesWritten();
    }

    QProcess m_process;
};

// From the key press to the end of a small command.
void BM_hotkey(benchmark::State &state)
{
    initSettings();
    Settings::instance()->setValue(hotkeyDataKey("snip"), QStringList{"Notice", "notify pressed", QString()});
    Corvella controller;
    bool isDone = false;
    QObject::connect(Broadcaster::instance(), &Broadcaster::requestBubble, &controller, [&isDone] { isDone = true; });
    Keyboard keyboard;
    QElapsedTimer timer;
    const auto rest = [&timer](int ms) {
        for (timer.start(); timer.elapsed() < ms;)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    };
    rest(1000); // the start is over
    for (auto _ : state) {
        rest(100); // so is the showing of the last notice
        isDone = false;
        timer.start();
        keyboard.press();
        while (!isDone)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        state.SetIterationTime(double(timer.nsecsElapsed()) / 1e9);
        keyboard.release();
    }
    Settings::instance()->reset(hotkeyDataKey("snip"));
}

// A program that does nothing but wait for the key.
void BM_hotkey_reference(benchmark::State &state)
{
    Display *display = XOpenDisplay(nullptr);
    const int keyCode = XKeysymToKeycode(display, XK_F1);
    XGrabKey(display, keyCode, 0, DefaultRootWindow(display), False, GrabModeAsync, GrabModeAsync);
    XSync(display, False);
    Keyboard keyboard;
    QElapsedTimer timer;
    for (auto _ : state) {
        timer.start();
        keyboard.press();
        XEvent event;
        do
            XNextEvent(display, &event);
        while (event.type != KeyPress);
        state.SetIterationTime(double(timer.nsecsElapsed()) / 1e9);
        keyboard.release();
    }
    XCloseDisplay(display);
}

void BM_tray_menu(benchmark::State &state)
{
    initSettings();
    QStringList ids;
    for (int i = 0; i < hotkeyCount; ++i) {
        ids << QStringLiteral("custom_%1").arg(i);
        Settings::instance()->registerHotkey(ids.constLast());
        Settings::instance()->setValue(hotkeyDataKey(ids.constLast()), QStringList{"Snip", "snip --full", QString()});
    }
    Settings::instance()->setValue(keys::hotkeyAll, ids);
    const HotkeyRegistry hotkeys;
    TrayMenu menu(hotkeys);
    menu.enhanced = true;
    QObject::connect(&menu, &TrayMenu::requestImageGroupsInfo, &menu, [](QList<ImageGroupInfo> &groups) {
        groups = QList<ImageGroupInfo>(groupCount, {QStringLiteral("Group"), 3, false});
    });
    for (auto _ : state) {
        menu.updateContent();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    Settings::instance()->reset(keys::hotkeyAll);
}

// The framework's menu with as many entries
void BM_tray_menu_reference(benchmark::State &state)
{
    for (auto _ : state) {
        QMenu menu;
        for (int i = 0; i < hotkeyCount + groupCount; ++i)
            menu.addAction(QStringLiteral("Snip"))->setShortcut(QKeySequence(Qt::Key_F1));
    }
}

} // namespace

BENCHMARK(BM_hotkey_reference)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(30);
BENCHMARK(BM_hotkey)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(30);
BENCHMARK(BM_tray_menu_reference)->Unit(benchmark::kMillisecond);
BENCHMARK(BM_tray_menu)->Unit(benchmark::kMillisecond);
