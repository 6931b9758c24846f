#pragma once

#include <QDBusConnection>
#include <QDBusContext>
#include <QObject>
#include <QStringList>

// A panel that reads tray icons and their menus from the session bus, as many desktops have it. What it shows is what
// it has read when the menu was opened.
class StatusPanel : public QObject, protected QDBusContext
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.kde.StatusNotifierWatcher")
    Q_PROPERTY(bool IsStatusNotifierHostRegistered READ isHostRegistered)
    Q_PROPERTY(QStringList RegisteredStatusNotifierItems READ items)
    Q_PROPERTY(int ProtocolVersion READ protocolVersion)

public:
    StatusPanel();
    ~StatusPanel() override;

    bool isHostRegistered() const { return true; }
    QStringList items() const { return m_items; }
    int protocolVersion() const { return 0; }

    QStringList readMenu();          // the texts of its entries, in order, with those of sub-menus
    QStringList openMenu();          // the same, after telling that it opens
    bool click(const QString &text); // on what was shown last

public slots:
    void RegisterStatusNotifierItem(const QString &service);
    void RegisterStatusNotifierHost(const QString &) {}

signals:
    void StatusNotifierHostRegistered();
    void StatusNotifierItemRegistered(const QString &item);

private:
    QVariant itemProperty(const QString &name) const;
    QDBusMessage callMenu(const QString &method, const QVariantList &arguments) const;

    QDBusConnection m_bus;
    QStringList m_items; // bus names
    QHash<QString, int> m_shown;
};
