#include "platform/grab/screenshotrefusal.h"

#include "app/broadcaster.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusVariant>

namespace {

using Permissions = QMap<QString, QStringList>; // of each program

const QString permissionName = QStringLiteral("screenshot"); // of the table and of its only entry

QDBusPendingCall callStore(const QString &method, const QVariantList &arguments)
{
    QDBusMessage call =
        QDBusMessage::createMethodCall(QStringLiteral("org.freedesktop.impl.portal.PermissionStore"),
                                       QStringLiteral("/org/freedesktop/impl/portal/PermissionStore"),
                                       QStringLiteral("org.freedesktop.impl.portal.PermissionStore"), method);
    call.setArguments(QVariantList{permissionName, permissionName} + arguments);
    return QDBusConnection::sessionBus().asyncCall(call);
}

// Programs that the desktop doesn't know have no name there and share one answer.
bool isOwnName(const QString &program)
{
    return program.isEmpty() || program.contains(QLatin1String("corvella"), Qt::CaseInsensitive);
}

constexpr int noticeTime = 10000; // ms

void tellRefusal(const QStringList &programs)
{
    const auto forget = [programs] {
        for (const QString &program : programs)
            callStore(QStringLiteral("DeletePermission"), {program});
    };
    showBubble({QCoreApplication::translate("ScreenGrabber", "The desktop refuses screenshots"),
                QCoreApplication::translate("ScreenGrabber", "It was told so once and doesn't ask again. Click here to "
                                                             "be asked at the next capture."),
                QSystemTrayIcon::Warning, noticeTime, forget});
}

} // namespace

void explainFailedScreenshot()
{
    qDBusRegisterMetaType<Permissions>();
    auto *const answer = new QDBusPendingCallWatcher(callStore(QStringLiteral("Lookup"), {}), qApp);
    QObject::connect(answer, &QDBusPendingCallWatcher::finished, qApp, [answer] {
        answer->deleteLater();
        const QDBusPendingReply<Permissions, QDBusVariant> reply = *answer;
        const Permissions permissions = reply.isError() ? Permissions() : reply.argumentAt<0>();
        QStringList refused;
        for (auto entry = permissions.begin(); entry != permissions.end(); ++entry) {
            if (isOwnName(entry.key()) && entry.value().contains(QLatin1String("no")))
                refused << entry.key();
        }
        if (refused.isEmpty())
            explainMissingScreenshots();
        else
            tellRefusal(refused);
    });
}

void explainMissingScreenshots()
{
    showBubble({QCoreApplication::translate("ScreenGrabber", "The desktop provides no screenshots"),
                QCoreApplication::translate("ScreenGrabber",
                                            "Install its part of xdg-desktop-portal and log in again. sway needs "
                                            "xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

void explainUnansweredScreenshot()
{
    showBubble({QCoreApplication::translate("Snipper", "No snip was taken"),
                QCoreApplication::translate("ScreenGrabber", "The desktop didn't answer."), QSystemTrayIcon::Warning});
}
