#include "platform/keyboard/swaykeyboard.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QWindow>

#include <X11/Xlib.h>
#include <xcb/xcb.h>

#include <utility>

namespace {

constexpr int pinningTime = 1000; // ms, from the end of a capture until its picture is pinned, on a busy machine

bool isMenu(QObject *watched)
{
    return watched->isWidgetType() && static_cast<QWidget *>(watched)->windowType() == Qt::Popup;
}

} // namespace

SwayKeyboard::SwayKeyboard() : m_stackingAtom(XInternAtom(x11Display(), "_NET_CLIENT_LIST_STACKING", False))
{
    connect(&m_focus, &SwayFocus::activated, this, [this] {
        if (owner() && use() == Use::Capture)
            emit otherActivated();
    });
    connect(&m_focus, &SwayFocus::moved, this, &SwayKeyboard::followFocus);
    m_pointerCheck.setSingleShot(true);
    m_pointerCheck.setInterval(settlingTime); // when a window has closed, the pointer is nowhere for a moment
    connect(&m_pointerCheck, &QTimer::timeout, this, &SwayKeyboard::endWithPointer);
    m_focus.watch();
    // Then sway sets up the keyboards anew, and gives them to the window that it has marked.
    connect(DesktopLayout::instance(), &DesktopLayout::changed, this, [this] { followFocus(false); });
    qApp->installNativeEventFilter(this);
}

Qt::WindowFlags SwayKeyboard::captureFlags() const { return Keyboard::pinFlags(true); }

// Others would get the keyboard as soon as they appear, and not give it back.
Qt::WindowFlags SwayKeyboard::pinFlags(bool isTopmost) const
{
    const Qt::WindowFlags flags =
        Qt::Tool | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    return isTopmost ? flags | Qt::WindowStaysOnTopHint : flags;
}

void SwayKeyboard::give(QWidget *window, bool)
{
    const WId pointed = windowUnderPointer();
    const bool isPointerKnown = pointed || !m_captureEnds.hasExpired();
    const bool isPointedAt = QWidget::find(pointed) || (isPointerKnown && window->geometry().contains(QCursor::pos()));
    if (use() == Use::Menu || (use() == Use::Pin && !isPointedAt))
        return; // the menu has just appeared, and with the pointer elsewhere the user types there
    m_focus.watch();
    qApp->installEventFilter(this);
    holdSoon(); // once a closing dialog is gone
}

// It has just appeared.
void SwayKeyboard::giveEarly(WId window)
{
    XGrabKeyboard(x11Display(), window, False, GrabModeAsync, GrabModeAsync, CurrentTime);
    XFlush(x11Display());
}

void SwayKeyboard::holdSoon() { QMetaObject::invokeMethod(this, &SwayKeyboard::hold, Qt::QueuedConnection); }

void SwayKeyboard::hold()
{
    if (!owner() || !owner()->isVisible() || use() == Use::Menu || QApplication::activeModalWidget() ||
        QApplication::activePopupWidget())
        return;
    m_takers << openUnseenWindow();
    connect(owner(), &QObject::destroyed, this, &SwayKeyboard::closeTakers, Qt::UniqueConnection);
    owner()->windowHandle()->setKeyboardGrabEnabled(true);
    pretendFocus(owner()->internalWinId()); // the framework may have missed what happened while a menu was open
}

void SwayKeyboard::release(QWidget *window)
{
    qApp->removeEventFilter(this);
    if (use() == Use::Capture) {
        m_focus.markWindow();
        m_captureEnds.setRemainingTime(pinningTime);
    }
    if (m_takers.isEmpty())
        return;
    window->windowHandle()->setKeyboardGrabEnabled(false);
    pretendFocus(window->internalWinId(), false);
    closeTakers();
}

void SwayKeyboard::closeTakers()
{
    for (const WId taker : std::exchange(m_takers, {}))
        closeUnseenWindow(taker);
}

// Clicks on other programs aren't seen here, and sway wouldn't give the keyboard back to them.
void SwayKeyboard::endWithPointer()
{
    if (owner() && use() == Use::Pin && !m_takers.isEmpty() && !QApplication::activePopupWidget() &&
        !QApplication::activeModalWidget() && !QWidget::find(windowUnderPointer()))
        giveBack(owner());
}

void SwayKeyboard::followFocus(bool isElsewhere)
{
    if (use() == Use::Pin && (!owner() || m_takers.isEmpty()))
        return;
    if (use() == Use::Pin && isElsewhere && !QApplication::activeModalWidget())
        giveBack(owner()); // the user has turned to another window by a key
    else
        hold(); // a new window got the keyboard, or the monitor did that the pointer has entered
}

bool SwayKeyboard::eventFilter(QObject *watched, QEvent *event)
{
    switch (event->type()) {
    case QEvent::Hide:
        if (!isMenu(watched))
            break;
        holdSoon(); // the menu has ended the grab
        m_pointerCheck.start();
        break;
    case QEvent::Leave:
        m_pointerCheck.start();
        break;
    case QEvent::WindowBlocked:
        if (watched == owner())
            owner()->windowHandle()->setKeyboardGrabEnabled(false); // a dialog gets the keys
        break;
    default:
        break;
    }
    return Keyboard::eventFilter(watched, event);
}

bool SwayKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) == XCB_PROPERTY_NOTIFY && event->atom == m_stackingAtom)
        QMetaObject::invokeMethod(this, &SwayKeyboard::raiseWindows, Qt::QueuedConnection);
    return false;
}

// For the X server the X11 program that was clicked last lies above all others, whatever the screen shows. It would get
// the clicks on a pinned image there.
void SwayKeyboard::raiseWindows()
{
    Display *display = x11Display();
    Window root = 0;
    Window parent = 0;
    Window *windows = nullptr;
    unsigned count = 0;
    XQueryTree(display, DefaultRootWindow(display), &root, &parent, &windows, &count);
    for (unsigned i = 0; i < count; ++i) { // from the lowest
        const QWidget *own = QWidget::find(windows[i]);
        if (own && own->windowFlags().testFlag(Qt::X11BypassWindowManagerHint))
            XRaiseWindow(display, windows[i]);
    }
    XFree(windows);
}
