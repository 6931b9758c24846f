#include "ui/windows/dialogrecall.h"

#include "platform/x11/x11helpers.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/placement.h"

#include <QApplication>

#include <X11/X.h>
#include <X11/extensions/XI2proto.h>
#include <algorithm>
#include <functional>

DialogRecall::DialogRecall(QObject *parent) : QObject(parent)
{
    if (mouseExtension())
        QCoreApplication::instance()->installNativeEventFilter(this);
}

bool DialogRecall::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xXIDeviceEvent *>(message);
    QWidget *dialog = QApplication::activeModalWidget();
    if (!dialog || event->type != GenericEvent || event->extension != mouseExtension() ||
        event->evtype != XI_ButtonPress || !QWidget::find(event->event))
        return false;
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    if (std::none_of(windows.cbegin(), windows.cend(), std::mem_fn(&OpenWindows::Area::isModal)))
        QMetaObject::invokeMethod(
            dialog, [dialog] { bringToFront(dialog); }, Qt::QueuedConnection);
    return false;
}
