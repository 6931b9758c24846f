#include "platform/grab/portalrequest.h"

#include <QDBusConnection>
#include <QDBusObjectPath>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>

#include <utility>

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

PortalRequest::PortalRequest(const QString &token, QObject *parent) : QObject(parent) { subscribe(requestPath(token)); }

PortalRequest::~PortalRequest() { unsubscribe(); }

void PortalRequest::send(const QDBusMessage &call)
{
    const auto giveUp = [this] { end(noService, {}); };
    const auto *portal = new QDBusServiceWatcher(portalService, QDBusConnection::sessionBus(),
                                                 QDBusServiceWatcher::WatchForUnregistration, this);
    connect(portal, &QDBusServiceWatcher::serviceUnregistered, this, giveUp);

    const auto *answer = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call), this);
    connect(answer, &QDBusPendingCallWatcher::finished, this, [this, answer, giveUp] {
        const QDBusPendingReply<QDBusObjectPath> reply = *answer;
        if (reply.isError()) {
            qWarning("DBus call to screenshot failed: %s", reply.error().message().toLocal8Bit().constData());
            giveUp();
        } else if (reply.value().path() != m_path) { // an older portal
            subscribe(reply.value().path());
        }
    });
}

void PortalRequest::gotScreenshotResponse(uint code, const QVariantMap &values) { end(code, values); }

void PortalRequest::end(uint code, const QVariantMap &values)
{
    if (std::exchange(m_isOver, true))
        return;
    emit ended(code, values);
    deleteLater();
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
