#include "platform/x11/keyrepeat.h"

#include "platform/x11/x11helpers.h"

#include <QKeyEvent>

bool KeyRepeat::isRepeat(const QKeyEvent *event)
{
    const quint32 key = event->nativeScanCode();
    if (key == 0)
        return event->isAutoRepeat();
    if (event->type() == QEvent::KeyPress) {
        const auto held = m_heldKeys.constFind(key);
        const bool wasHeld = held != m_heldKeys.cend() && (!*held || **held == event->timestamp());
        m_heldKeys.insert(key, std::nullopt);
        return wasHeld || event->isAutoRepeat();
    }
    // A key that is down by now may also have been pressed again: its next press tells.
    if (event->isAutoRepeat() || (m_heldKeys.contains(key) && isKeyDown(key))) {
        m_heldKeys.insert(key, event->timestamp());
        return true;
    }
    m_heldKeys.remove(key);
    return false;
}
