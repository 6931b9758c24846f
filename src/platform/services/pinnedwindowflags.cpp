#include "platform/services/pinnedwindowflags.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <X11/Xlib.h>

Qt::WindowFlags pinnedWindowFlags(bool isTopmost)
{
    Qt::WindowFlags flags = Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    flags.setFlag(Qt::WindowStaysOnTopHint, isTopmost);
    if (!isWaylandSession()) // only a window manager lays other windows over this one
        return flags.setFlag(Qt::X11BypassWindowManagerHint, isTopmost);
    if (isKdeDesktop() || isGnomeDesktop())
        return flags; // their window managers give the keyboard only to windows that they look after
    // Others would give a new window the keyboard at once, and not take it back.
    return flags | Qt::X11BypassWindowManagerHint | Qt::Tool;
}

void keepContentInPlace(const QWidget *window)
{
    Display *display = x11Display();
    if (!display)
        return;
    XSetWindowAttributes attributes{};
    attributes.bit_gravity = StaticGravity;
    XChangeWindowAttributes(display, window->winId(), CWBitGravity, &attributes);
}
