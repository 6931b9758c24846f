#include "platform/grab/portalgrabber.h"

#include "app/applog.h"
#include "platform/grab/newpicturewatch.h"
#include "platform/grab/portalrequest.h"
#include "platform/grab/screenshotrefusal.h"
#include "utils/system/session.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDir>
#include <QEventLoop>
#include <QFileInfo>
#include <QStandardPaths>
#include <QUrl>

namespace {

const QString serviceName = QStringLiteral("org.freedesktop.portal.Desktop");
const QString objectPath = QStringLiteral("/org/freedesktop/portal/desktop");

} // namespace

// The bus starts the portal with the first call, and after a login that takes seconds: no capture is to wait for it.
// Other desktops than GNOME may tell the bus only after a while what the portal needs to know of them.
ScreenGrabber_wayland::ScreenGrabber_wayland(QObject *parent)
    : ScreenGrabber(parent), m_folders{QStandardPaths::writableLocation(QStandardPaths::PicturesLocation),
                                       QDir::homePath(), QStringLiteral("/tmp")}
{
    if (isGnomeDesktop())
        QDBusConnection::sessionBus().send(QDBusMessage::createMethodCall(
            serviceName, objectPath, QStringLiteral("org.freedesktop.DBus.Peer"), QStringLiteral("Ping")));
}

ScreenGrabber_wayland *ScreenGrabber_wayland::instance()
{
    qInfo("Screenshot source: org.freedesktop.portal.Desktop");
    static auto *const grabber = new ScreenGrabber_wayland(QCoreApplication::instance());
    return grabber;
}

QPixmap ScreenGrabber_wayland::grab(const QRect &rect)
{
    if (!waitForTurn())
        return {};
    m_isAsking = true;
    const QString token = QStringLiteral("Corvella_%1").arg(m_nextRequest++);
    QDBusMessage call = QDBusMessage::createMethodCall(
        serviceName, objectPath, QStringLiteral("org.freedesktop.portal.Screenshot"), QStringLiteral("Screenshot"));
    call << QStringLiteral("x11:")
         << QVariantMap{{QStringLiteral("interactive"), false}, {QStringLiteral("handle_token"), token}};

    QPixmap picture;
    const NewPictureWatch file(m_folders); // the desktop reads the screen at once and takes its time to write it
    connect(&file, &NewPictureWatch::appeared, this, &ScreenGrabber::screenRead);
    PortalRequest request(token);
    connect(&request, &PortalRequest::ended, this, [this, &picture](uint code, const QVariantMap &values) {
        picture = takePicture(code, values);
        m_isAsking = false;
        emit pictureTaken();
    });
    request.send(call);
    return fitToRect(picture, rect);
}

// Some portals write every picture to the same file. False when the program is to end meanwhile.
bool ScreenGrabber_wayland::waitForTurn()
{
    if (m_isAsking) {
        QEventLoop loop;
        connect(this, &ScreenGrabber_wayland::pictureTaken, &loop, &QEventLoop::quit);
        loop.exec();
    }
    return !m_isAsking;
}

QPixmap ScreenGrabber_wayland::takePicture(uint code, const QVariantMap &values)
{
    const QString uri = values.value(QStringLiteral("uri")).toString();
    if (code != PortalRequest::succeeded || uri.isEmpty()) {
        logging::warn("No screenshot response from DBus (maybe cancelled?)");
        if (code == PortalRequest::unanswered)
            explainMissingScreenshots();
        else if (code != PortalRequest::cancelled)
            explainFailedScreenshot();
        return {};
    }
    const QString file = QUrl(uri).toLocalFile();
    const QPixmap picture(file);
    if (picture.isNull())
        explainMissingScreenshots();
    QFile::remove(file);
    m_folders = {QFileInfo(file).path()};
    return picture;
}
