#include "platform/x11/latemouseevents.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>
#include <QWidget>

#include <X11/Xlib.h>
#include <X11/extensions/XI2proto.h>

LateMouseEvents::LateMouseEvents(QObject *parent) : QObject(parent)
{
    int firstEvent = 0;
    int firstError = 0;
    if (x11Display() && XQueryExtension(x11Display(), "XInputExtension", &m_extension, &firstEvent, &firstError))
        QCoreApplication::instance()->installNativeEventFilter(this);
}

// Releases pass: the framework counts the buttons.
bool LateMouseEvents::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xXIDeviceEvent *>(message);
    if (event->type != GenericEvent || event->extension != m_extension ||
        (event->evtype != XI_Motion && event->evtype != XI_ButtonPress))
        return false;
    const QWidget *window = QWidget::find(event->event);
    return window && !window->isVisible();
}
