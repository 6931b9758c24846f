#include "controller/desktopnotice.h"

#include "app/broadcaster.h"
#include "settings/globals.h"
#include "ui/widgets/tiplabel.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QGuiApplication>
#include <QScreen>

namespace {

const QString name = QStringLiteral("org.freedesktop.Notifications");

// The notices on the screen that lead somewhere.
class NoticeClicks : public QObject
{
    Q_OBJECT

public:
    static NoticeClicks *instance()
    {
        static auto *const clicks = new NoticeClicks(qApp);
        return clicks;
    }

    void expect(uint notice, const std::function<void()> &onClicked) { m_expected.insert(notice, onClicked); }

private slots:
    void follow(uint notice, const QString &)
    {
        if (const std::function<void()> onClicked = m_expected.take(notice))
            onClicked();
    }
    void forget(uint notice, uint) { m_expected.remove(notice); }

private:
    explicit NoticeClicks(QObject *parent) : QObject(parent)
    {
        QDBusConnection bus = QDBusConnection::sessionBus();
        bus.connect(name, {}, name, QStringLiteral("ActionInvoked"), this, SLOT(follow(uint, QString)));
        bus.connect(name, {}, name, QStringLiteral("NotificationClosed"), this, SLOT(forget(uint, uint)));
    }

    QHash<uint, std::function<void()>> m_expected;
};

QDBusPendingCall callNotify(const Bubble &bubble)
{
    QDBusMessage message = QDBusMessage::createMethodCall(name, QStringLiteral("/org/freedesktop/Notifications"), name,
                                                          QStringLiteral("Notify"));
    constexpr uint replacedId = 0;
    QStringList actions;
    if (bubble.onClicked)
        actions << QStringLiteral("default") << QString(); // a click on the notice itself
    message << QCoreApplication::applicationName() << replacedId << QString() << bubble.title
            << bubble.message.toHtmlEscaped() << actions << QVariantMap() << bubble.msecs;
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
        const QDBusPendingReply<uint> notice = *watcher;
        if (notice.isError())
            showInCorner(bubble);
        else if (bubble.onClicked)
            NoticeClicks::instance()->expect(notice.value(), bubble.onClicked);
        watcher->deleteLater();
    });
}

#include "desktopnotice.moc"
