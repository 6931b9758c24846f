#include "platform/keyboard/earlykeys.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <X11/XKBlib.h>
#include <X11/Xlib.h>
#include <X11/keysym.h>
#include <algorithm>
#include <utility>

void EarlyKeys::open()
{
    if (m_window)
        return;
    m_window = openUnseenWindow();
    XSelectInput(x11Display(), m_window, KeyPressMask | KeyReleaseMask);
    qApp->installNativeEventFilter(this);
}

void EarlyKeys::close()
{
    if (!m_window)
        return;
    closeUnseenWindow(std::exchange(m_window, 0));
    m_events.clear();
    qApp->removeNativeEventFilter(this);
}

// By way of the X server, so that they come in their order and are read as all others.
void EarlyKeys::handOver(WId window)
{
    for (xcb_key_press_event_t &event : std::exchange(m_events, {})) {
        event.event = xcb_window_t(window);
        xcb_send_event(x11Connection(), 0, event.event, XCB_EVENT_MASK_NO_EVENT,
                       reinterpret_cast<const char *>(&event));
    }
    xcb_flush(x11Connection());
}

bool EarlyKeys::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_key_press_event_t *>(message);
    const bool isPress = event->response_type == XCB_KEY_PRESS;
    if ((!isPress && event->response_type != XCB_KEY_RELEASE) || event->event != m_window)
        return false;
    const auto isSameKey = [event](const xcb_key_press_event_t &earlier) { return earlier.detail == event->detail; };
    if (isPress || std::any_of(m_events.begin(), m_events.end(), isSameKey)) // else that of the command's own key
        m_events.push_back(*event);
    if (isPress && XkbKeycodeToKeysym(x11Display(), event->detail, 0, 0) == XK_Escape)
        emit escapePressed();
    return true;
}
