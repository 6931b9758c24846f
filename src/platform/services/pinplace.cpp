/*
 * Adjusts pinned windows and their toolbars through window flags, the KDE window type and an X
 * attribute.
 */
#include "platform/services/pinplace.h"

#include "platform/keyboard/keyboard.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <X11/Xlib.h>

void stackToolBar(QWidget *bar, bool isTopmost)
{
    // A bar that isn't topmost still bypasses the window manager where the pinned window itself
    // does.
    const bool isUnmanaged = isTopmost || Keyboard::instance()->pinFlags(false).testFlag(Qt::X11BypassWindowManagerHint);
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
    // Toggling is needed only on the way back to normal, and only while a topmost window is
    // visible.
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
    // The mask names the gravity alone, so the server ignores the other, zeroed attributes.
    attributes.bit_gravity = StaticGravity;
    XChangeWindowAttributes(display, window->winId(), CWBitGravity, &attributes);
}
