#include "platform/keyboard/kwinkeyboard.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QApplication>

#include <X11/Xlib.h>
#include <utility>
#include <xcb/xproto.h>

namespace {

constexpr const char *activeWindowProperty = "_NET_ACTIVE_WINDOW"; // of the root window

bool isActiveWindowGone()
{
    const auto values = readWindowProperty32(x11Display(), 0, activeWindowProperty, 1);
    const QWidget *active = QWidget::find(values ? values->value(0) : 0);
    return active && !active->isVisible();
}

} // namespace

KwinKeyboard::KwinKeyboard() : m_activeWindowAtom(XInternAtom(x11Display(), activeWindowProperty, False))
{
    qApp->installNativeEventFilter(this); // the framework has asked for the root window's changes
}

// No tools: those belong together, and a pinned image would get the keyboard after the capture.
Qt::WindowFlags KwinKeyboard::pinFlags(bool isTopmost) const
{
    return Keyboard::pinFlags(isTopmost) & ~Qt::X11BypassWindowManagerHint;
}

// A clicked window has the keyboard without having asked for it.
QWidget *KwinKeyboard::activeOwner() const
{
    QWidget *active = QApplication::activeWindow();
    return active && active->isVisible() ? active : nullptr;
}

void KwinKeyboard::give(QWidget *window, bool)
{
    m_isWaiting = isActiveWindowGone();
    if (!m_isWaiting)
        requestActivateWindow(window);
}

void KwinKeyboard::release(QWidget *) {}

bool KwinKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) == XCB_PROPERTY_NOTIFY && event->atom == m_activeWindowAtom &&
        std::exchange(m_isWaiting, false) && owner() && owner()->isVisible())
        give(owner(), false);
    return false;
}
