#include "controller/desktopnotices.h"

#include "controller/cornernotice.h"
#include "utils/images/appicon.h"

#include <QApplication>
#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusPendingCallWatcher>
#include <QDBusServiceWatcher>
#include <QTimer>
#include <limits>

namespace {

const QString serviceName = QStringLiteral("org.freedesktop.Notifications"); // the interface, too

// As the service takes pictures: RGBA
struct NoticeImage
{
    QImage image;
};

QDBusArgument &operator<<(QDBusArgument &argument, const NoticeImage &notice)
{
    constexpr int bitsPerSample = 8;
    constexpr int channels = 4;
    const QImage &image = notice.image;
    argument.beginStructure();
    argument << image.width() << image.height() << int(image.bytesPerLine()) << true << bitsPerSample << channels
             << QByteArray(reinterpret_cast<const char *>(image.constBits()), image.sizeInBytes());
    argument.endStructure();
    return argument;
}

const QDBusArgument &operator>>(const QDBusArgument &argument, NoticeImage &) { return argument; } // never read

constexpr qint64 longestClosing = 500;
constexpr int noLimit = std::numeric_limits<int>::max();

QDBusPendingCall callService(const QString &method, const QVariantList &arguments)
{
    QDBusMessage message = QDBusMessage::createMethodCall(serviceName, QStringLiteral("/org/freedesktop/Notifications"),
                                                          serviceName, method);
    message.setArguments(arguments);
    return QDBusConnection::sessionBus().asyncCall(message, noLimit); // a late answer tells that it works again
}

QDBusPendingCall callNotify(const Bubble &bubble)
{
    constexpr int iconExtent = 48;
    constexpr uint replacedId = 0;
    constexpr uchar normalUrgency = 1; // below it GNOME shows nothing on the screen
    const QImage icon = appIconPixmapForDpr(iconExtent, 1).toImage().convertToFormat(QImage::Format_RGBA8888);
    QStringList actions;
    if (bubble.onClicked) // a click on the notice itself, or on a button with this text
        actions << QStringLiteral("default") << DesktopNotices::tr("Click here");
    const bool isPassing = bubble.icon == QSystemTrayIcon::Information && !bubble.onClicked; // no list keeps it
    const QVariantMap hints{{QStringLiteral("urgency"), QVariant::fromValue(normalUrgency)},
                            {QStringLiteral("transient"), isPassing},
                            {QStringLiteral("image-data"), QVariant::fromValue(NoticeImage{icon})}};
    return callService(QStringLiteral("Notify"),
                       {QCoreApplication::applicationName(), replacedId, QString(), bubble.title,
                        bubble.message.toHtmlEscaped(), actions, hints, bubble.msecs});
}

void close(uint id) { callService(QStringLiteral("CloseNotification"), {id}); }

} // namespace

Q_DECLARE_METATYPE(NoticeImage)

DesktopNotices::DesktopNotices(QObject *parent) : QObject(parent)
{
    qDBusRegisterMetaType<NoticeImage>();
    QDBusConnection bus = QDBusConnection::sessionBus();
    bus.connect(serviceName, {}, serviceName, QStringLiteral("ActionInvoked"), this, SLOT(follow(uint, QString)));
    bus.connect(serviceName, {}, serviceName, QStringLiteral("NotificationClosed"), this, SLOT(forget(uint, uint)));
    auto *watcher = new QDBusServiceWatcher(serviceName, bus, QDBusServiceWatcher::WatchForRegistration, this);
    connect(watcher, &QDBusServiceWatcher::serviceRegistered, this, [this] { m_isServiceSilent = false; });
}

void DesktopNotices::show(const Bubble &bubble)
{
    constexpr int longestBanner = 5000; // of desktops that choose the time themselves
    constexpr int longestStart = 3000;  // of a service. That of another desktop, which is only installed, never comes
    if (m_isServiceSilent) {
        (new CornerNotice(bubble))->show();
        return;
    }
    const auto notice = std::make_shared<Notice>(Notice{bubble, QDeadlineTimer(qMax(bubble.msecs, longestBanner))});
    notice->sinceSent.start();
    m_notices << notice;
    auto *watcher = new QDBusPendingCallWatcher(callNotify(bubble), this);
    connect(watcher, &QDBusPendingCallWatcher::finished, this, [this, watcher, notice] {
        onAnswered(notice, *watcher);
        watcher->deleteLater();
    });
    QTimer::singleShot(longestStart, this, [this, notice] { replaceUnanswered(notice); });
}

// Should the service show it after all, it is closed there.
void DesktopNotices::replaceUnanswered(const std::shared_ptr<Notice> &notice)
{
    if (notice->id != 0 || !m_notices.contains(notice))
        return;
    m_isServiceSilent = true;
    if (!notice->isWithdrawn)
        (new CornerNotice(notice->bubble))->show();
    notice->isWithdrawn = true;
    notice->end = QDeadlineTimer(0);
}

void DesktopNotices::onAnswered(const std::shared_ptr<Notice> &notice, const QDBusPendingReply<uint> &answer)
{
    if (answer.isError()) {
        m_notices.removeOne(notice);
        if (!notice->isWithdrawn)
            (new CornerNotice(notice->bubble))->show();
        return;
    }
    m_isServiceSilent = false;
    notice->id = answer.value();
    if (!notice->isWithdrawn)
        return;
    notice->end = QDeadlineTimer(longestClosing);
    close(notice->id);
}

QList<Bubble> DesktopNotices::withdraw()
{
    constexpr qint64 usualAnswer = 300; // without one the service shows nothing, and nobody has to wait for it
    QList<Bubble> withdrawn;
    for (const auto &notice : std::as_const(m_notices)) {
        if (notice->isWithdrawn || notice->end.hasExpired())
            continue;
        withdrawn << notice->bubble;
        notice->isWithdrawn = true;
        const qint64 untilAnswer = std::max<qint64>(0, usualAnswer - notice->sinceSent.elapsed());
        notice->end = QDeadlineTimer(notice->id != 0 ? longestClosing : untilAnswer);
        if (notice->id != 0)
            close(notice->id);
    }
    const QWidgetList windows = QApplication::topLevelWidgets();
    for (const QWidget *window : windows) {
        const auto *notice = qobject_cast<const CornerNotice *>(window);
        if (notice && notice->isVisible())
            withdrawn << notice->bubble();
    }
    return withdrawn;
}

bool DesktopNotices::isWithdrawing() const
{
    return std::any_of(m_notices.begin(), m_notices.end(),
                       [](const auto &notice) { return notice->isWithdrawn && !notice->end.hasExpired(); });
}

void DesktopNotices::follow(uint id, const QString &)
{
    const auto hasId = [id](const auto &notice) { return notice->id == id; };
    const auto notice = std::find_if(m_notices.begin(), m_notices.end(), hasId);
    if (notice == m_notices.end())
        return;
    const std::function<void()> onClicked = (*notice)->bubble.onClicked;
    m_notices.erase(notice);
    close(id); // not each service does it
    if (onClicked)
        onClicked();
}

void DesktopNotices::forget(uint id, uint)
{
    m_notices.removeIf([id](const auto &notice) { return notice->id == id; });
}
