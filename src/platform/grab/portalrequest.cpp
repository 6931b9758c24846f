#include "platform/grab/portalrequest.h"

#include <QDBusConnection>
#include <QDBusObjectPath>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QEventLoop>
#include <QTimer>

namespace {

const QString portalService = QStringLiteral("org.freedesktop.portal.Desktop");

// Where the portal puts the request object, as its documents promise.
QString requestPath(const QString &token)
{
    const QString sender =
        QDBusConnection::sessionBus().baseService().mid(1).replace(QLatin1Char('.'), QLatin1Char('_'));
    return QStringLiteral("/org/freedesktop/portal/desktop/request/%1/%2").arg(sender, token);
}

} // namespace

PortalRequest::PortalRequest(const QString &token) { subscribe(requestPath(token)); }

PortalRequest::~PortalRequest() { unsubscribe(); }

void PortalRequest::send(const QDBusMessage &call)
{
    using namespace std::chrono_literals;
    constexpr auto longestDecision = 2min; // of a user whom the desktop asks for permission
    const auto giveUp = [this] { end(unanswered, {}); };

    QEventLoop loop;
    connect(this, &PortalRequest::ended, &loop, &QEventLoop::quit);
    QTimer::singleShot(longestDecision, this, giveUp);
    const QDBusServiceWatcher portal(portalService, QDBusConnection::sessionBus(),
                                     QDBusServiceWatcher::WatchForUnregistration);
    connect(&portal, &QDBusServiceWatcher::serviceUnregistered, this, giveUp);

    const QDBusPendingCallWatcher answer(QDBusConnection::sessionBus().asyncCall(call));
    connect(&answer, &QDBusPendingCallWatcher::finished, this, [this, &answer, giveUp] {
        const QDBusPendingReply<QDBusObjectPath> reply = answer;
        if (reply.isError()) {
            qWarning("DBus call to screenshot failed: %s", reply.error().message().toLocal8Bit().constData());
            giveUp();
        } else if (reply.value().path() != m_path) { // an older portal
            subscribe(reply.value().path());
        }
    });
    loop.exec();
}

void PortalRequest::gotScreenshotResponse(uint code, const QVariantMap &values) { end(code, values); }

void PortalRequest::end(uint code, const QVariantMap &values)
{
    if (!std::exchange(m_isOver, true))
        emit ended(code, values);
}

void PortalRequest::subscribe(const QString &path)
{
    unsubscribe();
    m_path = path;
    QDBusConnection::sessionBus().connect(portalService, m_path, QStringLiteral("org.freedesktop.portal.Request"),
                                          QStringLiteral("Response"), this,
                                          SLOT(gotScreenshotResponse(uint, QVariantMap)));
}

void PortalRequest::unsubscribe()
{
    if (!m_path.isEmpty())
        QDBusConnection::sessionBus().disconnect(
            portalService, m_path, QStringLiteral("org.freedesktop.portal.Request"), QStringLiteral("Response"), this,
            SLOT(gotScreenshotResponse(uint, QVariantMap)));
}
