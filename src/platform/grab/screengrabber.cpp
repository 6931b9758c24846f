#include "platform/grab/screengrabber.h"

#include "utils/system/session.h"

#include <QCoreApplication>
#include <QGuiApplication>
#include <QScreen>

namespace {

// Stands in for a screenshot service of the desktop that can't be asked.
class MissingGrabber : public ScreenGrabber
{
public:
    explicit MissingGrabber(QObject *parent) : ScreenGrabber(parent) {}

    QPixmap grab(const QRect &) override
    {
        qWarning("Screenshots need an X11 session: this Wayland desktop's screenshot service isn't supported");
        return {};
    }
};

ScreenGrabber *missingGrabber()
{
    static auto *const grabber = new MissingGrabber(QCoreApplication::instance());
    return grabber;
}

SessionKind currentSession() { return {isWaylandSession(), isKdeDesktop(), isGnomeDesktop(), &gnomeShellVersion}; }

} // namespace

ScreenshotSource screenshotSourceFor(const SessionKind &session)
{
    constexpr int lastOpenGnomeShell = 40; // later ones refuse other programs

    if (!session.wayland)
        return ScreenshotSource::X11;
    if (session.kde)
        return ScreenshotSource::KWin;
    if (session.gnome && session.gnomeShellVersion() <= lastOpenGnomeShell)
        return ScreenshotSource::GnomeShell;
    return ScreenshotSource::Portal;
}

QPixmap fitPixmapToRect(const QPixmap &pixmap, const QRect &rect, const QRect &virtualGeometry)
{
    const QSize desktop = virtualGeometry.size();
    if (pixmap.isNull() || desktop.isEmpty() || pixmap.size() == rect.size())
        return pixmap;

    const bool isWholeDesktop = qint64(desktop.width()) * pixmap.height() == qint64(pixmap.width()) * desktop.height();
    const double ratio = double(pixmap.width()) / desktop.width();
    if (rect.size() == desktop) {
        QPixmap result = pixmap;
        if (isWholeDesktop)
            result.setDevicePixelRatio(ratio);
        return result;
    }
    if (!isWholeDesktop)
        return pixmap;

    // The picture shows the whole desktop, perhaps in the finer pixels of its screens.
    const QRect part = rect.translated(-virtualGeometry.topLeft());
    const QPoint topLeft(qRound(part.left() * ratio), qRound(part.top() * ratio));
    const QPoint end(qRound((part.left() + part.width()) * ratio), qRound((part.top() + part.height()) * ratio));
    QPixmap result = pixmap.copy(QRect(topLeft, QSize(end.x() - topLeft.x(), end.y() - topLeft.y())));
    result.setDevicePixelRatio(ratio);
    return result;
}

ScreenGrabber::ScreenGrabber(QObject *parent) : QObject(parent) {}

ScreenGrabber *ScreenGrabber::instance()
{
    switch (screenshotSourceFor(currentSession())) {
    case ScreenshotSource::X11:
        return ScreenGrabber_x11::instance();
    case ScreenshotSource::KWin:
    case ScreenshotSource::GnomeShell:
    case ScreenshotSource::Portal:
        break;
    }
    return missingGrabber();
}

bool ScreenGrabber::supportsHdrColorCorrection() { return false; }

void ScreenGrabber::setHdrColorCorrection(bool) {}

QPixmap ScreenGrabber::fitToRect(const QPixmap &pixmap, const QRect &rect)
{
    return fitPixmapToRect(pixmap, rect, QGuiApplication::primaryScreen()->virtualGeometry());
}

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
