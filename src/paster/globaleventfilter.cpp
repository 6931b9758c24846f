#include "paster/globaleventfilter.h"

#include <QEvent>
#include <QWindow>

namespace {

// The pinned window that the object is or belongs to.
QObject *pinnedWindowOf(QObject *object)
{
    while (object && !object->inherits("Paster"))
        object = object->parent();
    return object;
}

} // namespace

bool GlobalEventFilter::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::MouseButtonPress || !watched->isWindowType())
        return false;
    const auto *clicked = static_cast<QWindow *>(watched);
    if (!clicked->isTopLevel() || clicked->isModal())
        return false;
    for (const QWindow *window = clicked->transientParent(); window; window = window->transientParent()) {
        if (QObject *pinned = pinnedWindowOf(window->focusObject())) {
            QMetaObject::invokeMethod(pinned, "activateLater");
            break;
        }
    }
    return false;
}
