#include "platform/keyboard/kwinkeyboard.h"

#include "platform/x11/x11helpers.h"

// No tools: those belong together, and a pinned image would get the keyboard after the capture.
Qt::WindowFlags KwinKeyboard::pinFlags(bool isTopmost) const
{
    return Keyboard::pinFlags(isTopmost) & ~Qt::X11BypassWindowManagerHint;
}

void KwinKeyboard::give(QWidget *window, bool) { requestActivateWindow(window); }

void KwinKeyboard::release(QWidget *) {}
