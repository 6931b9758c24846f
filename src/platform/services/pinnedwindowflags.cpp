#include "platform/services/pinnedwindowflags.h"

#include "utils/system/session.h"

Qt::WindowFlags pinnedWindowFlags()
{
    const Qt::WindowFlags flags =
        Qt::Window | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::NoDropShadowWindowHint;
    if (!isWaylandSession())
        return flags | Qt::X11BypassWindowManagerHint;
    if (isKdeDesktop() || isGnomeDesktop())
        return flags; // their window managers give the keyboard only to windows that they look after
    // Others would give a new window the keyboard at once, and not take it back.
    return flags | Qt::X11BypassWindowManagerHint | Qt::Tool;
}
