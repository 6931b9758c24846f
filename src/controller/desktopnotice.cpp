#include "controller/desktopnotice.h"

#include "app/broadcaster.h"
#include "settings/globals.h"
#include "ui/widgets/tiplabel.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QGuiApplication>
#include <QScreen>

namespace {

QDBusPendingCall callNotify(const Bubble &bubble)
{
    const QString name = QStringLiteral("org.freedesktop.Notifications");
    QDBusMessage message = QDBusMessage::createMethodCall(name, QStringLiteral("/org/freedesktop/Notifications"), name,
                                                          QStringLiteral("Notify"));
    constexpr uint replacedId = 0;
    message << QCoreApplication::applicationName() << replacedId << QString() << bubble.title
            << bubble.message.toHtmlEscaped() << QStringList() << QVariantMap() << bubble.msecs;
    return QDBusConnection::sessionBus().asyncCall(message);
}

// A tip belongs to an owner, which lives as long as it here: each notice has one of its own, above the last one.
void showInCorner(const Bubble &bubble)
{
    const QScreen *screen = QGuiApplication::primaryScreen();
    if (!screen)
        return;
    const int margin = scaled(8);
    TipLabel::showText(screen->availableGeometry().bottomRight() - QPoint(margin, margin),
                       bubble.title + '\n' + bubble.message.trimmed(), nullptr, bubble.msecs);
}

} // namespace

void showDesktopNotice(const Bubble &bubble)
{
    auto *watcher = new QDBusPendingCallWatcher(callNotify(bubble), qApp);
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, qApp, [watcher, bubble] {
        if (watcher->isError())
            showInCorner(bubble);
        watcher->deleteLater();
    });
}
