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

bool GnomeKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    constexpr int eventMask = 0x7f; // the highest bit marks events that a client sent
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if ((event->response_type & eventMask) != XCB_PROPERTY_NOTIFY || event->window != m_question)
        return false;
    if (--m_openQuestions == 0 && isUnmanaged(owner()) && owner()->isVisible())
        giveKeyboardTo(owner()->winId());
    return true;
}

// GNOME itself finds its own windows, but no pinned image that had the keyboard before.
void GnomeKeyboard::release(QWidget *)
{
    QTimer::singleShot(0, this, [this] {
        if (owner())
            give(owner(), false);
    });
}
