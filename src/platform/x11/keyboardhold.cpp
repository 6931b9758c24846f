#include "platform/x11/keyboardhold.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QFocusEvent>
#include <QMouseEvent>
#include <QPointer>
#include <QScreen>
#include <QWindow>

#include <utility>

namespace {

enum class Way {
    Ask,           // the window gets the keyboard when it asks for it
    ManagedHelper, // the desktop gives it to a window that it manages, and the window takes it from there
    FreeHelper,    // to any window that has just appeared
};

Way wayOfSession()
{
    if (!isWaylandSession() || isGnomeDesktop())
        return Way::Ask;
    return isKdeDesktop() ? Way::ManagedHelper : Way::FreeHelper;
}

} // namespace

KeyboardHold::KeyboardHold(QWidget *window) : QObject(window), m_window(window)
{
    constexpr int pointerInterval = 100; // ms
    m_pointerWatch.setInterval(pointerInterval);
    connect(&m_pointerWatch, &QTimer::timeout, this, &KeyboardHold::followPointer);
    if (wayOfSession() != Way::Ask)
        window->installEventFilter(this);
}

void KeyboardHold::take()
{
    m_isHeld = true;
    if (wayOfSession() == Way::FreeHelper && m_window->windowHandle())
        m_window->windowHandle()->installEventFilter(this);
    if (wayOfSession() == Way::Ask)
        isWaylandSession() ? takeFromGnome() : takeFromWindowManager();
    else if (!m_window->isActiveWindow())
        takeThroughHelper();
}

void KeyboardHold::takeWithPointer()
{
    const bool isUnmanaged = m_window->windowFlags().testFlag(Qt::X11BypassWindowManagerHint);
    if (isUnmanaged && isWaylandSession() && isGnomeDesktop())
        return takeFromGnome();
    if (wayOfSession() != Way::FreeHelper)
        return m_window->activateWindow();
    if (!QWidget::find(windowUnderPointer()))
        return; // the user types elsewhere
    static QPointer<KeyboardHold> clicked;
    if (clicked && clicked != this)
        clicked->letGo(); // at once: later it would end the new hold, too
    clicked = this;
    m_endsWithPointer = true;
    if (!m_window->focusWidget())
        m_window->setFocus(); // it then learns of the end of a menu
    take();
}

// GNOME overlooks a change of the focus that follows one of its own, until it has asked the X server something else.
void KeyboardHold::takeFromGnome()
{
    constexpr int questionTime = 30; // ms
    remindWindowManager(m_window);
    QTimer::singleShot(questionTime, this, [this] {
        if (m_window->isVisible())
            takeFromWindowManager();
    });
}

void KeyboardHold::giveBack(WId former)
{
    if (wayOfSession() == Way::Ask)
        giveKeyboardTo(former);
    else
        letGo();
}

// A window manager may choose another window when this one disappears, and the last word is its own. GNOME on Wayland
// chooses none if the keyboard is no longer here.
bool KeyboardHold::isGivenBackHidden() { return isWaylandSession() && isGnomeDesktop(); }

void KeyboardHold::letGo()
{
    m_isHeld = false;
    m_lastMonitor = nullptr;
    m_pointerWatch.stop();
    release();
    if (m_helper)
        m_helper->hide();
}

void KeyboardHold::takeFromWindowManager()
{
    m_window->activateWindow();
    giveKeyboardTo(m_window->winId());
    // Qt takes note of a lost focus only after a while, and then misses that a window was hidden and shown meanwhile.
    if (QGuiApplication::focusWindow() == m_window->windowHandle() && !m_window->isActiveWindow())
        QApplication::setActiveWindow(m_window);
}

void KeyboardHold::takeThroughHelper()
{
    const Qt::WindowFlags kind =
        wayOfSession() == Way::ManagedHelper ? Qt::Tool : Qt::Window | Qt::X11BypassWindowManagerHint;
    // A new one each time: Qt may take a hidden one for active and then miss that it gets the keyboard again.
    delete m_helper;
    m_sinceGrab.invalidate();
    // An own window is no reason to end a capture.
    m_helper = new QWidget(m_window, kind | Qt::FramelessWindowHint | Qt::WindowTransparentForInput);
    m_helper->setFixedSize(1, 1);
    m_helper->installEventFilter(this);
    m_helper->show();
    if (wayOfSession() == Way::ManagedHelper) {
        m_helper->activateWindow(); // the rest follows when it is active
        return;
    }
    grab();
    QApplication::setActiveWindow(m_window);
}

void KeyboardHold::grab()
{
    if (QWindow *const window = m_window->windowHandle())
        window->setKeyboardGrabEnabled(true);
}

void KeyboardHold::release()
{
    if (QWindow *const window = m_window->windowHandle())
        window->setKeyboardGrabEnabled(false);
}

// To renew the grab activates the helper for a moment, too: that is no reason to do it again.
void KeyboardHold::followHelper()
{
    constexpr int settlingTime = 100; // ms
    if (m_sinceGrab.isValid() && !m_sinceGrab.hasExpired(settlingTime)) {
        QTimer::singleShot(settlingTime, this, [this] {
            if (!m_window->isActiveWindow())
                followHelper();
        });
        return;
    }
    m_sinceGrab.start();
    release(); // a grab from before is worth nothing
    if (m_isHeld)
        grab();
}

void KeyboardHold::takeBack()
{
    if (m_isHeld)
        takeThroughHelper(); // even if the window is active: the desktop doesn't know
}

void KeyboardHold::followDeactivation()
{
    if (!m_isHeld || m_window->isActiveWindow())
        return;
    const QWidget *const active = QApplication::activeWindow();
    if (active == m_helper && active)
        return;
    if (active || QApplication::activeModalWidget())
        release(); // a dialog gets the keys
    else if (wayOfSession() == Way::FreeHelper)
        take(); // the desktop has taken the focus back
}

// Clicks on other programs aren't seen here, and the desktop wouldn't give the keyboard back to them.
void KeyboardHold::followPointer()
{
    const bool isMenuOpen = QApplication::activePopupWidget();
    const bool wasMenuOpen = std::exchange(m_isMenuOpen, isMenuOpen);
    if (wasMenuOpen && !isMenuOpen)
        grab(); // the menu has ended it
    const QWidget *under = QWidget::find(windowUnderPointer());
    if (isMenuOpen || (under && under != m_window))
        return;
    // A closed menu leaves the pointer nowhere until it moves.
    if (under || (wasMenuOpen && m_window->geometry().contains(QCursor::pos()))) {
        m_pointerWatch.stop(); // until it leaves again
        return;
    }
    letGo();
    if (m_window->isActiveWindow())
        QApplication::setActiveWindow(nullptr);
}

// sway gives the keyboard to the monitor that the pointer enters, and tells this window nothing.
void KeyboardHold::followToMonitor(const QMouseEvent *move)
{
    if (move->buttons() || QApplication::activePopupWidget())
        return; // sway waits for the release as well
    const QScreen *const monitor = QGuiApplication::screenAt(move->globalPosition().toPoint());
    const QScreen *const former = std::exchange(m_lastMonitor, monitor);
    if (former && former != monitor)
        takeBack();
}

bool KeyboardHold::eventFilter(QObject *watched, QEvent *event)
{
    if (!m_isHeld)
        return false;
    if (watched == m_helper) {
        if (event->type() == QEvent::WindowActivate)
            QTimer::singleShot(0, this, &KeyboardHold::followHelper);
        return false;
    }
    if (watched != m_window) { // but its native one
        if (event->type() == QEvent::MouseMove)
            followToMonitor(static_cast<QMouseEvent *>(event));
        return false;
    }
    switch (event->type()) {
    case QEvent::WindowDeactivate:
        QTimer::singleShot(0, this, &KeyboardHold::followDeactivation);
        break;
    case QEvent::FocusIn:
        if (wayOfSession() == Way::FreeHelper)
            grab(); // a menu has ended it
        if (wayOfSession() == Way::FreeHelper && static_cast<QFocusEvent *>(event)->reason() == Qt::PopupFocusReason) {
            m_isMenuOpen = true;                                  // until now
            QTimer::singleShot(0, this, &KeyboardHold::takeBack); // the desktop gives the keyboard to another program
        }
        break;
    case QEvent::Leave:
        if (m_endsWithPointer)
            m_pointerWatch.start();
        break;
    case QEvent::WindowBlocked: // by a dialog
        release();
        break;
    case QEvent::WindowUnblocked:
        QTimer::singleShot(0, this, &KeyboardHold::takeBack); // once the dialog is gone
        break;
    case QEvent::Hide:
        letGo();
        break;
    default:
        break;
    }
    return false;
}
