#include "platform/keyboard/x11keyboard.h"

#include "platform/x11/modifierwatch.h"
#include "platform/x11/x11helpers.h"

#include <QApplication>
#include <QWindow>

#include <X11/XKBlib.h>
#include <X11/Xlib.h>
#include <X11/extensions/XKBproto.h>

#include <utility>

namespace {

// The one that the window manager takes for active; 0 stands for that under the pointer, where there is no manager.
// Nothing when the manager knows that no window of its own has the keyboard.
std::optional<WId> supposedOwner()
{
    Display *display = x11Display();
    if (!readWindowProperty32(display, 0, "_NET_SUPPORTING_WM_CHECK", 1))
        return 0;
    const WId active = activeWindowOfManager();
    return active ? std::optional(active) : std::nullopt;
}

bool isPartOf(const QWidget *widget, const QWidget *window)
{
    while (widget && widget != window)
        widget = widget->parentWidget();
    return widget;
}

} // namespace

X11Keyboard::X11Keyboard() : m_keyboardEventType(keyboardEventType())
{
    qApp->installNativeEventFilter(this); // the framework has asked for the root window's changes
    m_review.setSingleShot(true);
    m_review.setInterval(settlingTime);
    connect(&m_review, &QTimer::timeout, this, &X11Keyboard::giveBackUnnoticed);
}

// The framework hears late of a window manager that has just given the keyboard to another window.
bool X11Keyboard::isWith(const QWidget *window) const
{
    return window->isActiveWindow() && windowWithKeyboard() == window->internalWinId();
}

void X11Keyboard::give(QWidget *window, bool isNew)
{
    const WId former = windowWithKeyboard();
    if (use() == Use::Capture) {
        if (isNew || (former && !isPartOf(QWidget::find(former), window)))
            m_beforeCapture = former;
    } else {
        lendToPin(window, former);
        if (staysWithOthers())
            return; // whoever types there goes on at once
    }
    takeFor(window);
}

void X11Keyboard::takeFor(QWidget *window)
{
    window->activateWindow();
    if (isUnmanaged(window))
        giveKeyboardTo(window->winId()); // the framework's request is void once others had the keyboard since a key
}

// The pointer may be anywhere then, and the dialog still counts as the window that others would get it back from.
void X11Keyboard::takeFromDialog()
{
    if (use() != Use::Pin || !QWidget::find(windowWithKeyboard())) {
        Keyboard::takeFromDialog();
        return;
    }
    constexpr int choosingTime = 500; // ms, on a busy machine
    m_choice.setRemainingTime(choosingTime);
    takeFor(owner());
}

bool X11Keyboard::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == owner() && event->type() == QEvent::WindowDeactivate && !m_choice.hasExpired()) {
        m_choice = {};
        takeFor(owner());
    }
    return Keyboard::eventFilter(watched, event);
}

void X11Keyboard::lendToPin(QWidget *window, WId former)
{
    if (!isUnmanaged(QWidget::find(former))) {
        m_beforePins = former;
        m_isUnasked = true;
    }
    m_pin = window;
    reviewSoon();
}

// Before the window goes: the manager may then choose another one, and the last word is its own.
void X11Keyboard::release(QWidget *window)
{
    const WId present = windowWithKeyboard();
    const bool isHere = present == window->internalWinId();
    if (use() == Use::Capture && (isHere || !present))
        giveKeyboardTo(m_beforeCapture);
    else if (use() == Use::Pin && isHere && m_beforePins && isUnmanaged(window))
        giveKeyboardTo(m_beforePins);
}

void X11Keyboard::reviewSoon() { m_review.start(); }

// With the pointer beside a pinned image that came up by itself
bool X11Keyboard::staysWithOthers()
{
    if (!m_isUnasked || !isUnmanaged(m_pin) || isPartOf(QWidget::find(windowUnderPointer()), m_pin) ||
        QApplication::activePopupWidget())
        return false;
    const WId other = supposedOwner().value_or(m_beforePins);
    if (!other)
        return false;
    m_isUnasked = false;
    if (windowWithKeyboard() == 0)
        giveKeyboardTo(other);
    return true;
}

void X11Keyboard::giveBackUnnoticed()
{
    if (QApplication::activePopupWidget() || !isUnmanaged(m_pin) || windowWithKeyboard() != m_pin->internalWinId())
        return;
    const QWidget *pointed = QWidget::find(windowUnderPointer());
    const bool isUnasked = std::exchange(m_isUnasked, false) && !isPartOf(pointed, m_pin);
    if (pointed && !isUnasked)
        return;
    if (const std::optional<WId> owner = supposedOwner())
        giveKeyboardTo(*owner);
    else if (isUnasked && m_beforePins)
        giveKeyboardTo(m_beforePins);
}

bool X11Keyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    // The manager chooses a window when the screen is unlocked. A capture above it has lost the keyboard long before.
    if (isActiveWindowChange(message))
        regainSoon();

    // The X server tells of buttons whichever window they are pressed in.
    const auto *event = static_cast<const xkbStateNotify *>(message);
    if (m_keyboardEventType != 0 && event->type == m_keyboardEventType && event->xkbType == XkbStateNotify &&
        event->changed & XkbPointerButtonMask && event->eventType == ButtonPress)
        heedButton();
    return false;
}

void X11Keyboard::heedButton()
{
    m_choice = {}; // the user chooses
    if (m_pin && m_pin->isActiveWindow())
        reviewSoon();
}
