#include "platform/x11/servergrab.h"

#include "app/applog.h"
#include "platform/x11/x11helpers.h"
#include "utils/async/waitguard.h"
#include "utils/async/workerpool.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>

#include <xcb/xcb.h>

namespace {

// Gives the server back when its holder doesn't.
class GrabLimit
{
public:
    void begin(xcb_connection_t *connection)
    {
        const std::lock_guard lock(m_mutex);
        m_connection = connection;
        m_end = Clock::now() + std::chrono::seconds(1);
        m_hasBegun.notify_one();
    }

    void cancel()
    {
        const std::lock_guard lock(m_mutex);
        m_end.reset();
    }

    [[noreturn]] void keep()
    {
        std::unique_lock lock(m_mutex);
        for (;;) {
            m_hasBegun.wait(lock, [this] { return m_end.has_value(); });
            while (m_end && Clock::now() < *m_end)
                m_hasBegun.wait_until(lock, Clock::time_point(*m_end));
            if (!m_end)
                continue;
            m_end.reset();
            giveServerBack(m_connection);
            lock.unlock();
            logging::error("The X server was held for a second and is given back");
            lock.lock();
        }
    }

    static void giveServerBack(xcb_connection_t *connection)
    {
        xcb_ungrab_server(connection);
        xcb_flush(connection);
    }

private:
    using Clock = std::chrono::steady_clock;

    std::mutex m_mutex;
    std::condition_variable m_hasBegun;
    xcb_connection_t *m_connection = nullptr;
    std::optional<Clock::time_point> m_end; // while the server is held
};

// Never destroyed: its thread runs until the process ends.
GrabLimit &grabLimit()
{
    static auto *const limit = new GrabLimit;
    return *limit;
}

} // namespace

bool ServerGrab::prepare()
{
    static const bool isKept = startThread([] { grabLimit().keep(); });
    return isKept;
}

ServerGrab::ServerGrab()
{
    xcb_connection_t *const connection = x11Connection();
    if (!connection || !prepare())
        return;
    m_time.start();
    grabLimit().begin(connection);
    xcb_grab_server(connection);
    guardWaits(true);
}

void ServerGrab::release()
{
    constexpr int noticeable = 100; // ms
    if (!isHeld())
        return;
    guardWaits(false);
    grabLimit().cancel();
    GrabLimit::giveServerBack(x11Connection());
    if (m_time.elapsed() > noticeable)
        logging::warn("The X server was held for {} ms", m_time.elapsed());
    m_time.invalidate();
}
