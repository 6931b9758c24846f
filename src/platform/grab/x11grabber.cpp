#include "platform/grab/x11grabber.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>
#include <QGuiApplication>
#include <QScreen>

#include <X11/Xlib.h>
#include <cstdlib>
#include <memory>
#include <xcb/xcb.h>

namespace {

// To programs that it doesn't trust the server shows nothing, and the framework takes that for a black screen.
bool isScreenHidden()
{
    xcb_connection_t *const connection = x11Connection();
    if (!connection)
        return false;
    const auto root = xcb_window_t(DefaultRootWindow(x11Display()));
    xcb_generic_error_t *error = nullptr;
    std::free(xcb_get_image_reply(connection,
                                  xcb_get_image(connection, XCB_IMAGE_FORMAT_Z_PIXMAP, root, 0, 0, 1, 1, ~0U), &error));
    const std::unique_ptr<xcb_generic_error_t, decltype(&std::free)> owner(error, std::free);
    return error && error->error_code == XCB_ACCESS;
}

} // namespace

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
    m_refusal.clear();
    if (isScreenHidden()) {
        m_refusal = tr("The X server hides the screen from programs that it doesn't trust. With ssh use -Y, not -X.");
        return {};
    }
    const QPoint pos = rect.topLeft() - screen->geometry().topLeft(); // positions count from the screen's corner
    return screen->grabWindow(0, pos.x(), pos.y(), rect.width(), rect.height());
}

void ScreenGrabber_x11::releaseMemory() { m_memory.release(); }
