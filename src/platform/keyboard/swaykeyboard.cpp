#include "platform/keyboard/swaykeyboard.h"

#include "platform/x11/x11helpers.h"

#include <QApplication>
#include <QFocusEvent>
#include <QMouseEvent>
#include <QScreen>
#include <QWindow>

#include <utility>

SwayKeyboard::SwayKeyboard()
{
    constexpr int pointerInterval = 100; // ms
    m_pointerWatch.setInterval(pointerInterval);
    connect(&m_pointerWatch, &QTimer::timeout, this, &SwayKeyboard::followPointer);
}

Qt::WindowFlags SwayKeyboard::captureFlags() const { return Keyboard::pinFlags(true); }

// Others would get the keyboard as soon as they appear, and not give it back.
Qt::WindowFlags SwayKeyboard::pinFlags(bool isTopmost) const
{
    const Qt::WindowFlags flags =
        Qt::Tool | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    return isTopmost ? flags | Qt::WindowStaysOnTopHint : flags;
}

void SwayKeyboard::give(QWidget *window, bool isNew)
{
    if (use() == Use::Menu)
        return; // it has just appeared
    if (use() == Use::Pin) {
        if (!QWidget::find(windowUnderPointer()))
            return; // the user types elsewhere
        if (!window->focusWidget())
            window->setFocus(); // it then learns of the end of a menu
    }
    if (isNew && m_window)
        release(m_window);
    m_window = window;
    window->windowHandle()->installEventFilter(this);
    if (!window->isActiveWindow())
        takeThroughHelper();
}

void SwayKeyboard::release(QWidget *window)
{
    if (m_window != window)
        return;
    setGrab(false);
    m_pointerWatch.stop();
    m_lastMonitor = nullptr;
    m_window = nullptr;
    delete m_helper;
}

// A new one each time: Qt may take a hidden one for active and then miss that it gets the keyboard again.
void SwayKeyboard::takeThroughHelper()
{
    delete m_helper;
    constexpr Qt::WindowFlags flags =
        Qt::Window | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint | Qt::WindowTransparentForInput;
    m_helper = new QWidget(m_window, flags); // an own window is no reason to end a capture
    m_helper->setFixedSize(1, 1);
    m_helper->show();
    setGrab(true);
    QApplication::setActiveWindow(m_window);
}

void SwayKeyboard::setGrab(bool on)
{
    if (QWindow *const window = m_window ? m_window->windowHandle() : nullptr)
        window->setKeyboardGrabEnabled(on);
}

void SwayKeyboard::takeBack()
{
    if (m_window)
        takeThroughHelper(); // even if the window is active: the desktop doesn't know
}

void SwayKeyboard::followDeactivation()
{
    if (!m_window || m_window->isActiveWindow())
        return;
    const QWidget *const active = QApplication::activeWindow();
    if (active && active == m_helper)
        return;
    if (active || QApplication::activeModalWidget())
        setGrab(false); // a dialog gets the keys
    else
        takeThroughHelper(); // the desktop has taken the focus back
}

// Clicks on other programs aren't seen here, and the desktop wouldn't give the keyboard back to them.
void SwayKeyboard::followPointer()
{
    const bool isMenuOpen = QApplication::activePopupWidget();
    const bool wasMenuOpen = std::exchange(m_isMenuOpen, isMenuOpen);
    if (wasMenuOpen && !isMenuOpen)
        setGrab(true); // the menu has ended it
    const QWidget *under = QWidget::find(windowUnderPointer());
    if (isMenuOpen || (under && under != m_window))
        return;
    // A closed menu leaves the pointer nowhere until it moves.
    if (under || (wasMenuOpen && m_window->geometry().contains(QCursor::pos()))) {
        m_pointerWatch.stop(); // until it leaves again
        return;
    }
    const QWidget *const left = m_window;
    giveBack(m_window);
    if (left->isActiveWindow())
        QApplication::setActiveWindow(nullptr);
}

// sway gives the keyboard to the monitor that the pointer enters, and tells this window nothing.
void SwayKeyboard::followToMonitor(const QMouseEvent *move)
{
    if (move->buttons() || QApplication::activePopupWidget())
        return; // sway waits for the release as well
    const QScreen *const monitor = QGuiApplication::screenAt(move->globalPosition().toPoint());
    const QScreen *const former = std::exchange(m_lastMonitor, monitor);
    if (former && former != monitor)
        takeBack();
}

bool SwayKeyboard::eventFilter(QObject *watched, QEvent *event)
{
    if (!m_window)
        return false;
    if (watched != m_window) { // but its native one
        if (event->type() == QEvent::MouseMove)
            followToMonitor(static_cast<QMouseEvent *>(event));
        return false;
    }
    switch (event->type()) {
    case QEvent::WindowDeactivate:
        QTimer::singleShot(0, this, &SwayKeyboard::followDeactivation);
        break;
    case QEvent::FocusIn:
        setGrab(true); // a menu has ended it
        if (static_cast<QFocusEvent *>(event)->reason() == Qt::PopupFocusReason) {
            m_isMenuOpen = true;                                  // until now
            QTimer::singleShot(0, this, &SwayKeyboard::takeBack); // the desktop gives the keyboard to another program
        }
        break;
    case QEvent::Leave:
        if (use() == Use::Pin)
            m_pointerWatch.start();
        break;
    case QEvent::WindowBlocked: // by a dialog
        setGrab(false);
        break;
    case QEvent::WindowUnblocked:
        QTimer::singleShot(0, this, &SwayKeyboard::takeBack); // once the dialog is gone
        break;
    case QEvent::Hide:
        giveBack(m_window);
        break;
    default:
        break;
    }
    return false;
}
