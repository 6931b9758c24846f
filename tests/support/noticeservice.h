#pragma once

#include <QDBusConnection>
#include <QObject>
#include <QStringList>
#include <QVariantMap>

// The notifications of a desktop, as its service shows them.
class NoticeService : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.Notifications")

public:
    NoticeService();
    ~NoticeService() override;

    struct Notice
    {
        QString message;
        QStringList actions;
        QVariantMap hints;
    };
    QMap<uint, Notice> shown;

    void click(uint id); // as on the notice itself, which closes it

public slots:
    uint Notify(const QString &program, uint replacedId, const QString &icon, const QString &title,
                const QString &message, const QStringList &actions, const QVariantMap &hints, int msecs);
    void CloseNotification(uint id);

signals:
    void ActionInvoked(uint id, const QString &action);
    void NotificationClosed(uint id, uint reason);

private:
    QDBusConnection m_bus;
    uint m_lastId = 0;
};
