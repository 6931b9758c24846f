#include "platform/x11/keyboardloan.h"

#include "platform/x11/modifierwatch.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QApplication>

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
    constexpr long mostValues = 2; // some managers add one
    const auto values = readWindowProperty32(display, 0, "_NET_ACTIVE_WINDOW", mostValues);
    const WId active = values ? values->value(0) : 0;
    return active ? std::optional(active) : std::nullopt;
}

bool isPartOf(const QWidget *widget, const QWidget *window)
{
    while (widget && widget != window)
        widget = widget->parentWidget();
    return widget;
}

} // namespace

KeyboardLoan *KeyboardLoan::instance()
{
    static KeyboardLoan loan;
    return &loan;
}

KeyboardLoan::KeyboardLoan() : m_keyboardEventType(keyboardEventType())
{
    constexpr int settlingTime = 100; // ms
    m_settling.setSingleShot(true);
    m_settling.setInterval(settlingTime);
    connect(&m_settling, &QTimer::timeout, this, &KeyboardLoan::giveBackUnnoticed);
}

void KeyboardLoan::begin(QWidget *borrower)
{
    if (isWaylandSession())
        return; // the desktop or a KeyboardHold sees to it
    const WId owner = windowWithKeyboard();
    const QWidget *own = QWidget::find(owner);
    if (!own || !own->windowFlags().testFlag(Qt::X11BypassWindowManagerHint)) {
        m_lender = owner;
        m_isUnasked = true;
    }
    m_borrower = borrower;
    qApp->installNativeEventFilter(this);
    review();
}

void KeyboardLoan::review() { m_settling.start(); }

// Before the window goes: the manager may then choose another one, and the last word is its own.
void KeyboardLoan::end(QWidget *borrower)
{
    if (m_lender && isBorrowedBy(borrower))
        giveKeyboardTo(m_lender);
}

bool KeyboardLoan::isBorrowedBy(const QWidget *window) const
{
    return window && window->windowFlags().testFlag(Qt::X11BypassWindowManagerHint) &&
           windowWithKeyboard() == window->internalWinId();
}

void KeyboardLoan::giveBackUnnoticed()
{
    if (QApplication::activePopupWidget() || !isBorrowedBy(m_borrower))
        return;
    const QWidget *pointed = QWidget::find(windowUnderPointer());
    const bool isUnasked = std::exchange(m_isUnasked, false) && !isPartOf(pointed, m_borrower);
    if (pointed && !isUnasked)
        return;
    if (const std::optional<WId> owner = supposedOwner())
        giveKeyboardTo(*owner);
    else if (isUnasked && m_lender)
        giveKeyboardTo(m_lender);
}

// The X server tells of buttons whichever window they are pressed in.
bool KeyboardLoan::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xkbStateNotify *>(message);
    if (m_keyboardEventType != 0 && event->type == m_keyboardEventType && event->xkbType == XkbStateNotify &&
        event->changed & XkbPointerButtonMask && event->eventType == ButtonPress && m_borrower &&
        m_borrower->isActiveWindow())
        review();
    return false;
}
