/*
 * Filters the program's X11 mouse events before Qt handles them. A press or motion for a widget
 * that isn't visible is dropped, and a press first checks whether a modal dialog is open but out
 * of sight. Without the XInput extension no filter is installed.
 */
#include "ui/windows/straymouseevents.h"

#include "platform/x11/x11helpers.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/placement.h"

#include <QApplication>

#include <X11/Xlib.h>
#include <X11/extensions/XI2proto.h>
#include <algorithm>
#include <functional>

static void recallUnseenDialog()
{
    QWidget *dialog = QApplication::activeModalWidget();
    if (!dialog)
        return;
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    // A modal dialog is active, yet none is among the areas. The call is queued so that windows
    // aren't rearranged inside the event filter, and it lapses if the dialog is deleted first.
    if (std::none_of(windows.cbegin(), windows.cend(), std::mem_fn(&OpenWindows::Area::isModal)))
        QMetaObject::invokeMethod(
            dialog, [dialog] { bringToFront(dialog); }, Qt::QueuedConnection);
}

StrayMouseEvents::StrayMouseEvents(QObject *parent) : QObject(parent)
{
    int firstEvent = 0;
    int firstError = 0;
    if (x11Display() && XQueryExtension(x11Display(), "XInputExtension", &m_extension, &firstEvent, &firstError))
        QCoreApplication::instance()->installNativeEventFilter(this);
}

// Releases pass: the framework counts the buttons.
bool StrayMouseEvents::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xXIDeviceEvent *>(message);
    const bool isPress = event->evtype == XI_ButtonPress;
    if (event->type != GenericEvent || event->extension != m_extension || (!isPress && event->evtype != XI_Motion))
        return false;
    // Null for a window that belongs to no widget of this program; its events pass.
    const QWidget *window = QWidget::find(event->event);
    if (window && isPress)
        recallUnseenDialog();
    return window && !window->isVisible();
}
