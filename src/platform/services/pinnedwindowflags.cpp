#include "platform/services/pinnedwindowflags.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <X11/Xlib.h>

Qt::WindowFlags pinnedWindowFlags(bool isTopmost)
{
    Qt::WindowFlags flags = Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    flags.setFlag(Qt::WindowStaysOnTopHint, isTopmost);
    if (isWaylandSession() && isKdeDesktop())
        return flags;                            // others don't get the keyboard there
    if (!isWaylandSession() || isGnomeDesktop()) // only a window manager lays other windows over this one
        return flags.setFlag(Qt::X11BypassWindowManagerHint, isTopmost);
    // Others would give a new window the keyboard at once, and not take it back.
    return flags | Qt::X11BypassWindowManagerHint | Qt::Tool;
}

void stackToolBar(QWidget *bar, bool isTopmost)
{
    const bool isUnmanaged = isTopmost || pinnedWindowFlags(false).testFlag(Qt::X11BypassWindowManagerHint);
    bar->setWindowFlag(Qt::WindowStaysOnTopHint, isTopmost);
    bar->setWindowFlag(Qt::X11BypassWindowManagerHint, isUnmanaged);
    bar->hide(); // with other flags it counts as shown
}

void setPlacedFreely(QWidget *window, bool on)
{
    constexpr int normal = -1;
    constexpr int notification = 10;
    if (!isWaylandSession() || !isKdeDesktop())
        return; // the window manager doesn't look after it
    setWindowType(window, on ? notification : normal);
    if (on || !window->isVisible() || !window->windowFlags().testFlag(Qt::WindowStaysOnTopHint))
        return;
    setStaysOnTop(window, false); // only then does KWin notice
    setStaysOnTop(window, true);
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
