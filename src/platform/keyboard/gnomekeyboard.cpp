#include "platform/keyboard/gnomekeyboard.h"

#include "platform/x11/x11helpers.h"

Qt::WindowFlags GnomeKeyboard::captureFlags() const
{
    return Qt::Window | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::NoDropShadowWindowHint;
}

Qt::WindowFlags GnomeKeyboard::pinFlags(bool isTopmost) const
{
    const Qt::WindowFlags flags = Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    return isTopmost ? flags | Qt::WindowStaysOnTopHint | Qt::X11BypassWindowManagerHint : flags;
}

void GnomeKeyboard::give(QWidget *window, bool)
{
    window->activateWindow();
    if (!window->windowFlags().testFlag(Qt::X11BypassWindowManagerHint))
        return;
    if (use() == Use::Menu) {
        giveKeyboardTo(window->winId());
        return;
    }
    // GNOME overlooks a change of the focus that follows one of its own, until it has asked the X server something
    // else.
    constexpr int questionTime = 30; // ms; it doesn't tell of its question
    remindWindowManager(window);
    QTimer::singleShot(questionTime, window, [this, window] {
        if (owner() == window && window->isVisible())
            giveKeyboardTo(window->winId());
    });
}

void GnomeKeyboard::release(QWidget *) {}
