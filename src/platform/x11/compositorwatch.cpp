/*
 * Watches the native events for new selection owners, compares the compositing state with the
 * remembered one and emits changed() only when they differ.
 */
#include "platform/x11/compositorwatch.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <X11/extensions/Xfixes.h>
#include <xcb/xcb.h>

CompositorWatch::CompositorWatch(QObject *parent) : QObject(parent), m_isActive(isCompositingActive())
{
    int firstEvent = 0;
    int firstError = 0;
    if (!hasXFixes() || !XFixesQueryExtension(x11Display(), &firstEvent, &firstError))
        return;
    // The server assigns the first number when it runs; without XFixes no filter is installed.
    m_selectionEvent = firstEvent + XFixesSelectionNotify; // the framework has asked for them
    QCoreApplication::instance()->installNativeEventFilter(this);
}

bool CompositorWatch::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const int type = x11EventType(message);
    // A new clipboard owner brings the same event, so its arrival alone proves nothing.
    if (type != m_selectionEvent || isCompositingActive() == m_isActive)
        return false;
    m_isActive = !m_isActive;
    // Queued, so that receivers run after the filter has returned.
    QMetaObject::invokeMethod(this, &CompositorWatch::changed, Qt::QueuedConnection);
    return false;
}
