#include "platform/keyboard/kwinkeyboard.h"

#include "platform/x11/x11helpers.h"

// A tool would belong to the group of the program's windows, and a pinned image would get the keyboard after it.
Qt::WindowFlags KwinKeyboard::captureFlags() const { return pinFlags(true); }

Qt::WindowFlags KwinKeyboard::pinFlags(bool isTopmost) const
{
    const Qt::WindowFlags flags = Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    return isTopmost ? flags | Qt::WindowStaysOnTopHint : flags;
}

void KwinKeyboard::give(QWidget *window, bool) { requestActivateWindow(window); }

void KwinKeyboard::release(QWidget *) {}
