#include "platform/x11/framewatch.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QCoreApplication>

#include <X11/Xlib.h>
#include <xcb/xcb.h>

namespace {

// GNOME shows one desktop at a time, and changes nothing about the windows of the others. Window managers that may show
// several at once hide the rest themselves.
bool isOnHiddenDesktop(WId window) { return isGnomeDesktop() && isOnOtherDesktop(window); }

} // namespace

WId x11FrameOf(WId window)
{
    Display *const display = x11Display();
    Window root = 0;
    Window parent = window;
    while (parent != root) {
        window = parent;
        Window *children = nullptr;
        unsigned count = 0;
        if (!XQueryTree(display, window, &root, &parent, &children, &count))
            return 0;
        if (children)
            XFree(children);
    }
    return window;
}

FrameWatch::FrameWatch(QObject *parent) : QObject(parent)
{
    if (!x11Display())
        return;
    m_stateAtom = XInternAtom(x11Display(), "_NET_WM_STATE", False);
    m_desktopAtom = XInternAtom(x11Display(), "_NET_WM_DESKTOP", False);
    m_currentDesktopAtom = XInternAtom(x11Display(), "_NET_CURRENT_DESKTOP", False);
    QCoreApplication::instance()->installNativeEventFilter(this);
}

QRect FrameWatch::shownArea(WId window)
{
    Display *const display = x11Display();
    const WId frame = display ? x11FrameOf(window) : 0;
    if (!frame)
        return {};
    if (frame != window && !m_frames.contains(frame)) {
        XSelectInput(display, frame, StructureNotifyMask);
        m_frames.insert(frame);
    }
    m_windows.insert(window);
    XWindowAttributes attributes;
    if (!XGetWindowAttributes(display, window, &attributes) || attributes.map_state != IsViewable ||
        hasNetWmState(window, "_NET_WM_STATE_HIDDEN") || isOnHiddenDesktop(window))
        return {};
    return x11WindowGeometry(display, frame);
}

bool FrameWatch::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const int type = x11EventType(message);
    if (type == XCB_PROPERTY_NOTIFY) {
        const auto *const event = static_cast<const xcb_property_notify_event_t *>(message);
        const bool isOfWindow = event->atom == m_stateAtom || event->atom == m_desktopAtom;
        if (event->atom != m_currentDesktopAtom && !(isOfWindow && m_windows.contains(event->window)))
            return false;
    } else {
        const auto *const event = static_cast<const xcb_map_notify_event_t *>(message); // the others begin like it
        if (type < XCB_DESTROY_NOTIFY || type > XCB_CONFIGURE_NOTIFY || !m_frames.contains(event->event))
            return false;
        if (type == XCB_DESTROY_NOTIFY)
            m_frames.remove(event->event);
    }
    QMetaObject::invokeMethod(this, &FrameWatch::changed, Qt::QueuedConnection);
    return false;
}
