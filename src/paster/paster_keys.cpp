#include "paster/paster.h"
#include "platform/x11/resolvedkey.h"

#include <QKeyEvent>

void Paster::keyPressEvent(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    updateModifier(key, true);
    if (!execKeyBinding(QKeyCombination(event->modifiers(), Qt::Key(key)).toCombined())) {
        forwardKeyPress(event);
        if (!event->isAccepted() && key == Qt::Key_Escape)
            hide();
    }
    event->accept();
}
