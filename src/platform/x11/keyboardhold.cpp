#include "platform/x11/keyboardhold.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QEvent>
#include <QTimer>
#include <QWindow>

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
    if (wayOfSession() != Way::Ask)
        window->installEventFilter(this);
}

void KeyboardHold::take()
{
    m_isHeld = true;
    if (wayOfSession() == Way::Ask)
        takeFromWindowManager();
    else if (!m_window->isActiveWindow())
        takeThroughHelper();
}

void KeyboardHold::giveBack(WId former)
{
    if (wayOfSession() == Way::Ask)
        giveKeyboardTo(former);
    else
        letGo();
}

void KeyboardHold::letGo()
{
    m_isHeld = false;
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
    if (!m_helper) {
        const Qt::WindowFlags kind =
            wayOfSession() == Way::ManagedHelper ? Qt::Tool : Qt::Window | Qt::X11BypassWindowManagerHint;
        m_helper = new QWidget(m_window, kind | Qt::FramelessWindowHint); // an own window is no reason to end a capture
        m_helper->setFixedSize(1, 1);
        m_helper->installEventFilter(this);
    }
    m_helper->hide(); // it has to appear anew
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

void KeyboardHold::followHelper()
{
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

bool KeyboardHold::eventFilter(QObject *watched, QEvent *event)
{
    if (!m_isHeld)
        return false;
    if (watched == m_helper) {
        if (event->type() == QEvent::WindowActivate)
            QTimer::singleShot(0, this, &KeyboardHold::followHelper);
        return false;
    }
    switch (event->type()) {
    case QEvent::WindowDeactivate:
        QTimer::singleShot(0, this, &KeyboardHold::followDeactivation);
        break;
    case QEvent::FocusIn:
        if (wayOfSession() == Way::FreeHelper)
            grab(); // a menu has ended it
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
