#include "platform/keyboard/gnomekeyboard.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <xcb/xproto.h>

GnomeKeyboard::GnomeKeyboard() : m_question(createQuestionWindow())
{
    qApp->installNativeEventFilter(this);
    m_review.setSingleShot(true);
    m_review.setInterval(settlingTime);
    connect(&m_review, &QTimer::timeout, this, &GnomeKeyboard::giveToPointedPin);
    earlyKeys()->open(); // GNOME gives the keyboard at once to a window that it has known for a while
}

// Also one that is about to get it: a right click opens the menu before GNOME has answered.
QWidget *GnomeKeyboard::activeOwner() const
{
    const bool isAwaited = m_openQuestions > 0 && m_next && m_next == (owner() ? owner()->internalWinId() : 0);
    return isAwaited ? owner() : Keyboard::activeOwner();
}

void GnomeKeyboard::give(QWidget *window, bool isNew)
{
    if (isNew && use() == Use::Pin && !window->geometry().contains(QCursor::pos())) {
        m_review.start(); // until the pointer is over the new window, the X server may not know where it is
        return;
    }
    if (!isUnmanaged(window)) {
        m_next = 0;
        window->activateWindow();
        return;
    }
    giveAfterAnswer(window->winId());
}

// With the pointer elsewhere the user types there.
void GnomeKeyboard::giveToPointedPin()
{
    if (use() == Use::Pin && owner() && QWidget::find(windowUnderPointer()) == owner())
        give(owner(), false);
}

void GnomeKeyboard::giveEarly(WId window)
{
    giveKeyboardTo(window);
    giveAfterAnswer(window);
}

void GnomeKeyboard::endEarly()
{
    Keyboard::endEarly(); // GNOME chooses another window when this one goes
    earlyKeys()->open();
}

void GnomeKeyboard::giveAfterAnswer(WId window)
{
    constexpr int mostTries = 5; // other windows may come and go meanwhile
    m_next = window;
    m_triesLeft = mostTries;
    ask();
}

void GnomeKeyboard::ask()
{
    ++m_openQuestions;
    askWindowManager(m_question);
}

void GnomeKeyboard::heedAnswer()
{
    if (--m_openQuestions > 0 || !m_next || m_triesLeft == 0 ||
        (activeWindowOfManager() == m_next && windowWithKeyboard() == m_next))
        return;
    --m_triesLeft;
    giveAnew(m_next);
    ask();
}

// GNOME hears of changes only. The framework may have given the keyboard to a window that GNOME didn't know yet.
void GnomeKeyboard::giveAnew(WId window)
{
    const WId other = windowWithKeyboard() == window ? openUnseenWindow() : 0;
    if (other)
        giveKeyboardTo(other);
    giveKeyboardTo(window);
    if (other)
        closeUnseenWindow(other);
}

bool GnomeKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    if (isActiveWindowChange(message) && m_openQuestions == 0)
        regain(); // GNOME chooses a window itself when a dialog closes, maybe after the capture got the keyboard
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) != XCB_PROPERTY_NOTIFY || event->window != m_question)
        return false;
    heedAnswer();
    return true;
}

void GnomeKeyboard::release(QWidget *) { m_next = 0; }
