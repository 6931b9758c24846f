#include "platform/x11/keyrepeat.h"

#include "platform/x11/x11helpers.h"

#include <QKeyEvent>

bool KeyRepeat::isRepeat(const QKeyEvent *event)
{
    const quint32 key = event->nativeScanCode();
    if (key == 0)
        return event->isAutoRepeat();
    if (event->type() == QEvent::KeyPress) {
        const bool wasHeld = m_heldKeys.contains(key);
        m_heldKeys.insert(key);
        return wasHeld || event->isAutoRepeat();
    }
    if (event->isAutoRepeat() || (m_heldKeys.contains(key) && isKeyDown(key)))
        return true;
    m_heldKeys.remove(key);
    return false;
}
