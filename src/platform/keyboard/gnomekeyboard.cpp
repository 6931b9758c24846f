#include "platform/keyboard/gnomekeyboard.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <xcb/xproto.h>

GnomeKeyboard::GnomeKeyboard() : m_question(createQuestionWindow()) { qApp->installNativeEventFilter(this); }

void GnomeKeyboard::give(QWidget *window, bool)
{
    if (!isUnmanaged(window)) {
        window->activateWindow();
        return;
    }
    ++m_openQuestions;
    askWindowManager(m_question); // the rest follows with the answer
}

// To a pinned image that had the keyboard before. GNOME itself finds its own windows.
void GnomeKeyboard::release(QWidget *) { giveOnceHidden(); }

// GNOME chooses a window when the one goes that it takes for active. It may hear too late that it no longer is.
void GnomeKeyboard::followOther()
{
    if (m_openQuestions > 0 || windowWithKeyboard() == owner()->internalWinId())
        giveOnceHidden();
}

void GnomeKeyboard::giveOnceHidden()
{
    ++m_openQuestions; // from now on: the X server tells nobody of a window that gets the keyboard twice
    QTimer::singleShot(0, this, [this] { askWindowManager(m_question); });
}

bool GnomeKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if ((event->response_type & 0x7f) != XCB_PROPERTY_NOTIFY || event->window != m_question)
        return false;
    if (--m_openQuestions == 0 && owner() && owner()->isVisible() && isUnmanaged(owner()))
        giveKeyboardTo(owner()->winId());
    return true;
}
