#include "controller/panelwatcher.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QDBusVariant>
#include <QTimer>
#include <limits>
#include <xcb/xcb.h>

#include <X11/Xlib.h>

namespace {

const QString watcherName = QStringLiteral("org.kde.StatusNotifierWatcher"); // the interface, too
const QString watcherPath = QStringLiteral("/StatusNotifierWatcher");
constexpr int noLimit = std::numeric_limits<int>::max();

// KDE's tray for windows only hands their icons on to its panel, which starts after it.
constexpr int longestStartOfKde = 30000;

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
    qApp->installNativeEventFilter(this);
    QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected())
        return findTray();
    bus.connect(watcherName, watcherPath, watcherName, QStringLiteral("StatusNotifierHostRegistered"), this,
                SLOT(askBus()));
    const auto *service = new QDBusServiceWatcher(watcherName, bus, QDBusServiceWatcher::WatchForRegistration, this);
    connect(service, &QDBusServiceWatcher::serviceRegistered, this, &PanelWatcher::askBus);
    m_isTrayEnough = !isKdeDesktop();
    if (!m_isTrayEnough) {
        QTimer::singleShot(longestStartOfKde, this, [this] {
            m_isTrayEnough = true;
            askBus();
        });
    }
    askBus();
}

// The service may be there long before the panel, and long before it answers. Who makes an icon waits for its answer.
void PanelWatcher::askBus()
{
    QDBusMessage question = QDBusMessage::createMethodCall(
        watcherName, watcherPath, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
    question << watcherName << QStringLiteral("IsStatusNotifierHostRegistered");
    auto *call = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(question, noLimit), this);
    connect(call, &QDBusPendingCallWatcher::finished, this, [this, call] {
        const QDBusPendingReply<QDBusVariant> reply = *call;
        call->deleteLater();
        if (reply.isValid() && reply.value().variant().toBool())
            emit found();
        else if (m_isTrayEnough)
            findTray();
    });
}

void PanelWatcher::findTray()
{
    if (m_trayAtom != 0 && XGetSelectionOwner(x11Display(), m_trayAtom) != 0)
        emit found();
}

// A new panel tells everybody that it manages the selection.
bool PanelWatcher::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_client_message_event_t *>(message);
    if (x11EventType(event) == XCB_CLIENT_MESSAGE && event->type == m_managerAtom &&
        event->data.data32[1] == m_trayAtom)
        QMetaObject::invokeMethod(this, &PanelWatcher::askBus, Qt::QueuedConnection);
    return false;
}
