#include "platform/keyboard/managerquestion.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <xcb/xproto.h>

ManagerQuestion::ManagerQuestion() : m_window(createQuestionWindow()) { qApp->installNativeEventFilter(this); }

void ManagerQuestion::ask()
{
    ++m_openQuestions;
    askWindowManager(m_window);
}

bool ManagerQuestion::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    constexpr int eventMask = 0x7f; // the highest bit marks events that a client sent
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if ((event->response_type & eventMask) != XCB_PROPERTY_NOTIFY || event->window != m_window)
        return false;
    if (--m_openQuestions == 0)
        emit answered();
    return true;
}
