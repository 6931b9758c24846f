/*
 * Queues the input of a scroll area between hold() and release(), then sends it on in order. The
 * event filter stores clones and reports the originals as handled; drop() discards the queue
 * instead.
 */
#include "snipper/heldinput.h"

#include <QAbstractScrollArea>
#include <QCoreApplication>
#include <QKeyEvent>

namespace {

bool isInput(QEvent::Type type)
{
    switch (type) {
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::Wheel:
        return true;
    default:
        return false;
    }
}

const QKeyEvent *keyEvent(const QEvent *event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    return isKey ? static_cast<const QKeyEvent *>(event) : nullptr;
}

// Of a long way, or a key that is held down, only the last counts.
bool takesPlaceOf(const QEvent *event, const QEvent *former)
{
    const QKeyEvent *key = keyEvent(event);
    const QKeyEvent *formerKey = keyEvent(former);
    // The first press isn't an auto-repeat, so it is kept.
    if (key && formerKey)
        return key->isAutoRepeat() && formerKey->isAutoRepeat() && key->key() == formerKey->key();
    return event->type() == QEvent::MouseMove && former->type() == QEvent::MouseMove;
}

} // namespace

HeldInput::HeldInput(QAbstractScrollArea *window) : QObject(window)
{
    window->installEventFilter(this);
    // Mouse events arrive at the viewport, not at the window itself.
    window->viewport()->installEventFilter(this);
}

void HeldInput::hold() { m_isHolding = true; }

void HeldInput::release()
{
    // Cleared first, or the filter would queue the sent events again. A handler may call hold(),
    // which ends the loop and keeps the rest.
    m_isHolding = false;
    while (!m_isHolding && !m_events.empty()) {
        // Taken out before sending, as a handler may call drop() and empty the queue.
        const Held next = std::move(m_events.front());
        m_events.pop_front();
        if (next.receiver)
            QCoreApplication::sendEvent(next.receiver, next.event.get());
    }
}

void HeldInput::drop()
{
    m_isHolding = false;
    m_events.clear();
}

bool HeldInput::eventFilter(QObject *receiver, QEvent *event)
{
    const QKeyEvent *key = keyEvent(event);
    if (!m_isHolding || !isInput(event->type()) || (key && key->key() == Qt::Key_Escape))
        return false;
    if (!m_events.empty() && takesPlaceOf(event, m_events.back().event.get()))
        m_events.pop_back();
    // Qt's event doesn't outlive its delivery, hence the clone.
    m_events.push_back({receiver, std::unique_ptr<QEvent>(event->clone())});
    event->accept();
    return true;
}
