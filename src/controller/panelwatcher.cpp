#include "controller/panelwatcher.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QDBusVariant>
#include <xcb/xcb.h>

#include <X11/Xlib.h>

namespace {

const QString watcherName = QStringLiteral("org.kde.StatusNotifierWatcher"); // the interface, too
const QString watcherPath = QStringLiteral("/StatusNotifierWatcher");

} // namespace

PanelWatcher::PanelWatcher(QObject *parent) : QObject(parent)
{
    if (Display *display = x11Display()) {
        const QByteArray selection = "_NET_SYSTEM_TRAY_S" + QByteArray::number(DefaultScreen(display));
        m_managerAtom = XInternAtom(display, "MANAGER", False);
        m_trayAtom = XInternAtom(display, selection, False);
    }
}

PanelWatcher::~PanelWatcher() { qApp->removeNativeEventFilter(this); }

void PanelWatcher::start()
{
    if (m_trayAtom != 0 && XGetSelectionOwner(x11Display(), m_trayAtom) != 0) {
        emit found();
        return;
    }
    qApp->installNativeEventFilter(this);
    QDBusConnection bus = QDBusConnection::sessionBus();
    bus.connect(watcherName, watcherPath, watcherName, QStringLiteral("StatusNotifierHostRegistered"), this,
                SLOT(askBus()));
    const auto *service = new QDBusServiceWatcher(watcherName, bus, QDBusServiceWatcher::WatchForRegistration, this);
    connect(service, &QDBusServiceWatcher::serviceRegistered, this, &PanelWatcher::askBus);
    askBus();
}

// The service may be there long before the panel.
void PanelWatcher::askBus()
{
    QDBusMessage question = QDBusMessage::createMethodCall(
        watcherName, watcherPath, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
    question << watcherName << QStringLiteral("IsStatusNotifierHostRegistered");
    auto *call = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(question), this);
    connect(call, &QDBusPendingCallWatcher::finished, this, [this, call] {
        const QDBusPendingReply<QDBusVariant> reply = *call;
        call->deleteLater();
        if (reply.isValid() && reply.value().variant().toBool())
            emit found();
    });
}

// A new panel tells everybody that it manages the selection.
bool PanelWatcher::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_client_message_event_t *>(message);
    if (x11EventType(event) == XCB_CLIENT_MESSAGE && event->type == m_managerAtom &&
        event->data.data32[1] == m_trayAtom)
        QMetaObject::invokeMethod(this, &PanelWatcher::found, Qt::QueuedConnection);
    return false;
}
