#include "support/noticeservice.h"

namespace {

const QString serviceName = "org.freedesktop.Notifications";
const QString servicePath = "/org/freedesktop/Notifications";

} // namespace

NoticeService::NoticeService() : m_bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, "notices"))
{
    m_bus.registerObject(servicePath, this, QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllSignals);
    m_bus.registerService(serviceName);
}

NoticeService::~NoticeService()
{
    m_bus.unregisterService(serviceName);
    m_bus.unregisterObject(servicePath);
    QDBusConnection::disconnectFromBus("notices");
}

void NoticeService::click(uint id)
{
    if (shown.value(id).actions.contains("default"))
        emit ActionInvoked(id, "default");
    CloseNotification(id);
}

uint NoticeService::Notify(const QString &, uint, const QString &, const QString &, const QString &message,
                           const QStringList &actions, const QVariantMap &hints, int)
{
    shown.insert(++m_lastId, {message, actions, hints});
    return m_lastId;
}

void NoticeService::CloseNotification(uint id)
{
    shown.remove(id);
    emit NotificationClosed(id, 1);
}
