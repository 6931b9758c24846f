#include "support/statuspanel.h"

#include <QDBusArgument>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusVariant>
#include <QDateTime>
#include <QHash>

namespace {

const QString watcherName = "org.kde.StatusNotifierWatcher";
constexpr int root = 0; // of the menu

// One entry of the tree in the answer: number, properties and the entries below it
void readEntry(const QDBusArgument &argument, QStringList &texts, QHash<QString, int> &ids)
{
    int id = 0;
    QVariantMap properties;
    argument.beginStructure();
    argument >> id >> properties;
    const QString text = properties.value("label").toString().remove('_');
    if (!text.isEmpty() && properties.value("enabled", true).toBool()) {
        texts << text;
        ids.insert(text, id);
    }
    argument.beginArray();
    while (!argument.atEnd()) {
        QDBusVariant child;
        argument >> child;
        readEntry(child.variant().value<QDBusArgument>(), texts, ids);
    }
    argument.endArray();
    argument.endStructure();
}

} // namespace

StatusPanel::StatusPanel() : m_bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, "panel"))
{
    m_bus.registerObject("/StatusNotifierWatcher", this,
                         QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllProperties |
                             QDBusConnection::ExportAllSignals);
    m_bus.registerService(watcherName);
    emit StatusNotifierHostRegistered();
}

StatusPanel::~StatusPanel()
{
    m_bus.unregisterService(watcherName);
    m_bus.unregisterObject("/StatusNotifierWatcher");
    QDBusConnection::disconnectFromBus("panel");
}

void StatusPanel::RegisterStatusNotifierItem(const QString &service)
{
    m_items << (service.startsWith('/') ? message().service() : service);
    emit StatusNotifierItemRegistered(m_items.constLast());
}

QVariant StatusPanel::itemProperty(const QString &name) const
{
    QDBusMessage question = QDBusMessage::createMethodCall(m_items.value(0), "/StatusNotifierItem",
                                                           "org.freedesktop.DBus.Properties", "Get");
    question << "org.kde.StatusNotifierItem" << name;
    return m_bus.call(question).arguments().value(0).value<QDBusVariant>().variant();
}

QDBusMessage StatusPanel::callMenu(const QString &method, const QVariantList &arguments) const
{
    const QString path = itemProperty("Menu").value<QDBusObjectPath>().path();
    QDBusMessage call = QDBusMessage::createMethodCall(m_items.value(0), path, "com.canonical.dbusmenu", method);
    call.setArguments(arguments);
    return m_bus.call(call);
}

QStringList StatusPanel::openMenu()
{
    callMenu("AboutToShow", {root});
    return readMenu();
}

QStringList StatusPanel::readMenu()
{
    constexpr int wholeTree = -1;
    QStringList texts;
    m_shown.clear();
    const QVariantList layout = callMenu("GetLayout", {root, wholeTree, QStringList()}).arguments();
    if (layout.size() > 1)
        readEntry(layout.at(1).value<QDBusArgument>(), texts, m_shown);
    return texts;
}

bool StatusPanel::click(const QString &text)
{
    if (!m_shown.contains(text))
        return false;
    const uint time = uint(QDateTime::currentSecsSinceEpoch());
    callMenu("Event", {m_shown.value(text), "clicked", QVariant::fromValue(QDBusVariant(0)), time});
    return true;
}
