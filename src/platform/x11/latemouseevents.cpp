#include "platform/x11/latemouseevents.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>
#include <QWidget>

#include <X11/X.h>
#include <X11/extensions/XI2proto.h>

LateMouseEvents::LateMouseEvents(QObject *parent) : QObject(parent)
{
    if (mouseExtension())
        QCoreApplication::instance()->installNativeEventFilter(this);
}

// Releases pass: the framework counts the buttons.
bool LateMouseEvents::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xXIDeviceEvent *>(message);
    if (event->type != GenericEvent || event->extension != mouseExtension() ||
        (event->evtype != XI_Motion && event->evtype != XI_ButtonPress))
        return false;
    const QWidget *window = QWidget::find(event->event);
    return window && !window->isVisible();
}
