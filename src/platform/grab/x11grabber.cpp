#include "platform/grab/x11grabber.h"

#include <QCoreApplication>
#include <QGuiApplication>
#include <QScreen>

ScreenGrabber_x11::ScreenGrabber_x11(QObject *parent) : ScreenGrabber(parent)
{
    m_releaseTimer.setSingleShot(true);
    m_releaseTimer.setInterval(keptAfterCapture);
    connect(&m_releaseTimer, &QTimer::timeout, this, &ScreenGrabber_x11::releaseMemory);
}

ScreenGrabber_x11 *ScreenGrabber_x11::instance()
{
    qInfo("Screenshot source: x11");
    static auto *const grabber = new ScreenGrabber_x11(QCoreApplication::instance());
    return grabber;
}

QPixmap ScreenGrabber_x11::grab(const QRect &rect)
{
    m_releaseTimer.start();
    QScreen *const screen = QGuiApplication::primaryScreen();
    if (screen->devicePixelRatio() == 1.0) {
        if (const QImage picture = m_memory.read(rect); !picture.isNull())
            return QPixmap::fromImage(picture);
    }
    const QPoint pos = rect.topLeft() - screen->geometry().topLeft(); // positions count from the screen's corner
    return screen->grabWindow(0, pos.x(), pos.y(), rect.width(), rect.height());
}

void ScreenGrabber_x11::releaseMemory() { m_memory.release(); }
