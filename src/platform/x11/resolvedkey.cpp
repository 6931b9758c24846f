#include "platform/x11/resolvedkey.h"

#include "platform/x11/x11helpers.h"

#include <QKeyEvent>
#include <QMetaEnum>

int resolvedKey(const QKeyEvent *event)
{
    static const QMetaEnum keys = QMetaEnum::fromType<Qt::Key>();
    return keys.valueToKey(event->key()) ? event->key() : nativeKeyToQtKey(event->nativeVirtualKey());
}
