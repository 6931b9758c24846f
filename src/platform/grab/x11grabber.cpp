#include "platform/grab/x11grabber.h"

#include <QCoreApplication>
#include <QGuiApplication>
#include <QScreen>

ScreenGrabber_x11 *ScreenGrabber_x11::instance()
{
    qInfo("Screenshot source: x11");
    static auto *const grabber = new ScreenGrabber_x11(QCoreApplication::instance());
    return grabber;
}

QPixmap ScreenGrabber_x11::grab(const QRect &rect)
{
    QScreen *const screen = QGuiApplication::primaryScreen();
    const QPoint pos = rect.topLeft() - screen->geometry().topLeft(); // positions count from the screen's corner
    return screen->grabWindow(0, pos.x(), pos.y(), rect.width(), rect.height());
}
