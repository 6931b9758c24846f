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
#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>
#include <QUrl>

#include <utility>

namespace {

const QString serviceName = QStringLiteral("org.freedesktop.portal.Desktop");
const QString objectPath = QStringLiteral("/org/freedesktop/portal/desktop");

QString pictureFile(const QVariantMap &answer)
{
    return QUrl(answer.value(QStringLiteral("uri")).toString()).toLocalFile();
}

} // namespace

// The bus starts the portal with the first call, and after a login that takes seconds: no capture is to wait for it.
// Other desktops than GNOME may tell the bus only after a while what the portal needs to know of them.
ScreenGrabber_wayland::ScreenGrabber_wayland(QObject *parent)
    : ScreenGrabber(parent), m_folders{QStandardPaths::writableLocation(QStandardPaths::PicturesLocation),
                                       QDir::homePath(), QStringLiteral("/tmp")}
{
    using namespace std::chrono_literals;
    m_askAgain.setSingleShot(true);
    connect(&m_askAgain, &QTimer::timeout, this, &ScreenGrabber_wayland::ask);
    m_giveUp.setSingleShot(true);
    m_giveUp.setInterval(2min); // the user may be asked for permission
    connect(&m_giveUp, &QTimer::timeout, this, [this] {
        logging::warn("The desktop doesn't answer");
        explainUnansweredScreenshot();
        settle({});
    });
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
    QPixmap picture;
    m_wanted = &picture;
    ++m_turn;
    const NewPictureWatch file(m_folders); // the desktop reads the screen at once and takes its time to write it
    connect(&file, &NewPictureWatch::appeared, this, &ScreenGrabber::screenRead);
    QEventLoop loop;
    connect(this, &ScreenGrabber_wayland::pictureTaken, &loop, &QEventLoop::quit);
    ask();
    loop.exec();
    if (m_wanted == &picture)
        m_wanted = nullptr; // the program is to end
    return fitToRect(picture, rect);
}

// Some portals write every picture to the same file. False when the program is to end meanwhile.
bool ScreenGrabber_wayland::waitForTurn()
{
    if (m_wanted) {
        remind();
        QEventLoop loop;
        connect(this, &ScreenGrabber_wayland::pictureTaken, &loop, &QEventLoop::quit);
        loop.exec();
    }
    return !m_wanted;
}

void ScreenGrabber_wayland::ask()
{
    const QString token = QStringLiteral("Corvella_%1").arg(m_nextRequest++);
    QDBusMessage call = QDBusMessage::createMethodCall(
        serviceName, objectPath, QStringLiteral("org.freedesktop.portal.Screenshot"), QStringLiteral("Screenshot"));
    call << QStringLiteral("x11:")
         << QVariantMap{{QStringLiteral("interactive"), false}, {QStringLiteral("handle_token"), token}};

    auto *const request = new PortalRequest(token, this);
    connect(request, &PortalRequest::ended, this, [this, turn = m_turn](uint code, const QVariantMap &values) {
        if (m_wanted && turn == m_turn)
            settle(takePicture(code, values));
        else if (const QString late = pictureFile(values); !late.isEmpty())
            QFile::remove(late); // nobody waits for it any more
    });
    request->send(call);
    m_sinceAsked.start();
    m_giveUp.start();
}

// The portal forgets a question that the user answers after half a minute, and tells nobody.
void ScreenGrabber_wayland::remind()
{
    constexpr int slowAnswer = 3000; // ms
    if (m_wanted && !m_askAgain.isActive())
        m_askAgain.start(int(qMax(0, slowAnswer - m_sinceAsked.elapsed())));
}

void ScreenGrabber_wayland::settle(const QPixmap &picture)
{
    m_askAgain.stop();
    m_giveUp.stop();
    *std::exchange(m_wanted, nullptr) = picture;
    emit pictureTaken();
}

QPixmap ScreenGrabber_wayland::takePicture(uint code, const QVariantMap &values)
{
    const QString file = pictureFile(values);
    if (code != PortalRequest::succeeded || file.isEmpty()) {
        logging::warn("No screenshot response from DBus (maybe cancelled?)");
        if (code == PortalRequest::noService)
            explainMissingScreenshots();
        else if (code != PortalRequest::cancelled)
            explainFailedScreenshot();
        return {};
    }
    const QPixmap picture(file);
    if (picture.isNull())
        explainMissingScreenshots();
    QFile::remove(file);
    m_folders = {QFileInfo(file).path()};
    return picture;
}
