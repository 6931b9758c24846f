#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "process.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/capture.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScreen>
#include <QTemporaryDir>
#include <atomic>
#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdlib>
#include <thread>

#include <xcb/xcb.h>

namespace {

using Clock = std::chrono::steady_clock;

// A window of its own connection, whose thread notes when it gets the keyboard.
class OtherProgram
{
public:
    OtherProgram()
    {
        const xcb_screen_t *screen = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data;
        const quint32 values[] = {true, XCB_EVENT_MASK_FOCUS_CHANGE | XCB_EVENT_MASK_STRUCTURE_NOTIFY};
        xcb_create_window(m_connection, XCB_COPY_FROM_PARENT, m_window, screen->root, 50, 50, 300, 200, 0,
                          XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                          XCB_CW_OVERRIDE_REDIRECT | XCB_CW_EVENT_MASK, values);
        xcb_map_window(m_connection, m_window);
        xcb_flush(m_connection);
        m_thread = std::thread([this] { follow(); });
    }
    ~OtherProgram()
    {
        xcb_connection_t *connection = xcb_connect(nullptr, nullptr);
        xcb_destroy_window(connection, m_window); // its thread hears of it
        xcb_flush(connection);
        m_thread.join();
        xcb_disconnect(connection);
        xcb_disconnect(m_connection);
    }
    Q_DISABLE_COPY_MOVE(OtherProgram)

    WId window() const { return m_window; }

    void takeKeyboard() const
    {
        while (windowWithKeyboard() != m_window) {
            giveKeyboardTo(m_window);
            QApplication::processEvents(QEventLoop::AllEvents, 10);
        }
    }

    double secondsUntilKeyboard(Clock::time_point begin) const
    {
        while (m_gotKeyboard.load() < begin)
            QApplication::processEvents(QEventLoop::AllEvents, 1);
        return std::chrono::duration<double>(m_gotKeyboard.load() - begin).count();
    }

private:
    void follow()
    {
        while (xcb_generic_event_t *event = xcb_wait_for_event(m_connection)) {
            const int type = x11EventType(event);
            std::free(event);
            if (type == XCB_FOCUS_IN)
                m_gotKeyboard = Clock::now();
            else if (type == XCB_DESTROY_NOTIFY)
                return;
        }
    }

    xcb_connection_t *const m_connection = xcb_connect(nullptr, nullptr);
    const xcb_window_t m_window = xcb_generate_id(m_connection);
    std::atomic<Clock::time_point> m_gotKeyboard = Clock::time_point();
    std::thread m_thread;
};

// From the key until another program has the keyboard
void leaveBy(benchmark::State &state, Qt::Key key, Qt::KeyboardModifiers modifiers)
{
    const QTemporaryDir folder;
    initSettings();
    Settings::instance()->setValue(keys::internalHistoryDir, folder.filePath("history"));
    Settings::instance()->setValue(keys::outputQuickSavePath, folder.filePath("quick.png"));
    const OtherProgram other;
    DrivenSnipper snipper;
    QObject::connect(&snipper, &PaintView::pinImageRequest, &snipper, [] {});
    for (auto _ : state) {
        other.takeKeyboard();
        snipper.start(QGuiApplication::primaryScreen()->geometry());
        snipper.waitFor(Snipper::State::Selected);
        while (windowWithKeyboard() != snipper.winId())
            QApplication::processEvents(QEventLoop::AllEvents, 10);
        const Clock::time_point begin = Clock::now();
        QKeyEvent press(QEvent::KeyPress, key, modifiers);
        QApplication::sendEvent(&snipper, &press);
        state.SetIterationTime(other.secondsUntilKeyboard(begin));
        snipper.waitUntilSent();
    }
}

// A plain window of that size that is hidden
void leaveBareWindow(benchmark::State &state)
{
    const OtherProgram other;
    for (auto _ : state) {
        QWidget window(nullptr, Qt::X11BypassWindowManagerHint);
        window.setGeometry(QGuiApplication::primaryScreen()->geometry());
        window.show();
        while (windowWithKeyboard() != window.winId()) {
            giveKeyboardTo(window.winId());
            QApplication::processEvents(QEventLoop::AllEvents, 10);
        }
        const Clock::time_point begin = Clock::now();
        giveKeyboardTo(other.window());
        window.hide();
        state.SetIterationTime(other.secondsUntilKeyboard(begin));
    }
}

const bool areRegistered = [] {
    const auto add = [](const char *name, void (*function)(benchmark::State &)) {
        constexpr int runs = 15;
        benchmark::RegisterBenchmark(name, function)
            ->UseManualTime()
            ->Unit(benchmark::kMillisecond)
            ->Iterations(1)
            ->Repetitions(runs)
            ->ReportAggregatesOnly();
    };
    for (const char *name : {"BM_leave_by_enter_reference", "BM_leave_by_pin_reference", "BM_leave_by_save_reference"})
        add(name, leaveBareWindow);
    add("BM_leave_by_enter", [](benchmark::State &state) { leaveBy(state, Qt::Key_Return, Qt::NoModifier); });
    add("BM_leave_by_pin", [](benchmark::State &state) { leaveBy(state, Qt::Key_T, Qt::ControlModifier); });
    add("BM_leave_by_save",
        [](benchmark::State &state) { leaveBy(state, Qt::Key_S, Qt::ControlModifier | Qt::ShiftModifier); });
    return true;
}();

} // namespace
