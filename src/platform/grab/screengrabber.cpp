#include "platform/grab/screengrabber.h"

#include "platform/grab/gnomegrabber.h"
#include "platform/grab/kwingrabber.h"
#include "platform/grab/portalgrabber.h"
#include "platform/grab/x11grabber.h"
#include "platform/services/dbuscall.h"
#include "utils/system/session.h"

#include <QGuiApplication>
#include <QScreen>

namespace {

SessionKind currentSession() { return {isWaylandSession(), isKdeDesktop(), isGnomeDesktop(), &gnomeShellVersion}; }

// The pixels of a picture of the whole desktop for each unit of the desktop, 0 for other pictures.
double pixelRatioOf(const QSize &picture, const QSize &desktop)
{
    if (qint64(desktop.width()) * picture.height() == qint64(picture.width()) * desktop.height())
        return double(picture.width()) / desktop.width();

    // Scaled Wayland desktops round their size for programs like this one, the width to a multiple of eight.
    constexpr double largestRounding = 8;
    constexpr double scaleSteps = 120; // of a whole one
    const double ratio = qRound(scaleSteps * picture.height() / desktop.height()) / scaleSteps;
    const QSizeF rounding = QSizeF(picture) / ratio - desktop;
    const bool isDesktop = qAbs(rounding.width()) <= largestRounding && qAbs(rounding.height()) <= largestRounding;
    return isDesktop ? ratio : 0;
}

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

QRect toPixels(const QRect &rect, double ratio)
{
    const QPoint topLeft(qRound(rect.left() * ratio), qRound(rect.top() * ratio));
    const QPoint end(qRound((rect.left() + rect.width()) * ratio), qRound((rect.top() + rect.height()) * ratio));
    return {topLeft, QSize(end.x() - topLeft.x(), end.y() - topLeft.y())};
}

QPixmap fitPixmapToRect(const QPixmap &pixmap, const QRect &rect, const QRect &virtualGeometry)
{
    const QSize desktop = virtualGeometry.size();
    if (pixmap.isNull() || desktop.isEmpty() || pixmap.size() == rect.size())
        return pixmap;
    const double ratio = pixelRatioOf(pixmap.size(), desktop);
    if (ratio == 0)
        return pixmap;

    const bool isWhole = rect.size() == desktop;
    QPixmap result = isWhole ? pixmap : pixmap.copy(toPixels(rect.translated(-virtualGeometry.topLeft()), ratio));
    result.setDevicePixelRatio(ratio);
    return result;
}

ScreenGrabber::ScreenGrabber(QObject *parent) : QObject(parent) {}

ScreenGrabber *ScreenGrabber::instance()
{
    switch (screenshotSourceFor(currentSession())) {
    case ScreenshotSource::KWin:
        return ScreenGrabber_kwin::instance();
    case ScreenshotSource::GnomeShell:
        return ScreenGrabber_gnomewayland::instance();
    case ScreenshotSource::Portal:
        return ScreenGrabber_wayland::instance();
    case ScreenshotSource::X11:
        break;
    }
    return ScreenGrabber_x11::instance();
}

void ScreenGrabber::remind() {}

bool ScreenGrabber::supportsHdrColorCorrection() { return false; }

void ScreenGrabber::setHdrColorCorrection(bool) {}

QDBusMessage ScreenGrabber::ask(const QDBusMessage &call)
{
    const QDBusMessage answer = callAndWait(call);
    if (answer.type() == QDBusMessage::ErrorMessage)
        qWarning("DBus call to screenshot failed: %s", answer.errorMessage().toLocal8Bit().constData());
    return answer;
}

QPixmap ScreenGrabber::fitToRect(const QPixmap &pixmap, const QRect &rect)
{
    return fitPixmapToRect(pixmap, rect, QGuiApplication::primaryScreen()->virtualGeometry());
}
