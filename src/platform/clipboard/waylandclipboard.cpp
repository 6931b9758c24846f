#include "platform/clipboard/waylandclipboard.h"

#include "platform/services/dbuscall.h"
#include "settings/globals.h"
#include "utils/images/imageencoding.h"
#include "utils/system/mimemap.h"

#include <QClipboard>
#include <QColor>
#include <QCoreApplication>
#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusServiceWatcher>
#include <QEventLoop>
#include <QFutureWatcher>
#include <QGuiApplication>
#include <QTimer>

namespace {

const QString serviceName = QStringLiteral("com.Corvella.ClipboardService");
const QString serialKey = QStringLiteral("corvella/id");

// The owner of the clipboard may be a text field of this program, which has to answer meanwhile. The user's input
// waits: it could lead to a second copy.
constexpr QEventLoop::ProcessEventsFlags waitingEvents = QEventLoop::ExcludeUserInputEvents;

QByteArray encodeInBackground(const QImage &image)
{
    QFutureWatcher<QByteArray> encoding;
    QEventLoop loop;
    QObject::connect(&encoding, &QFutureWatcher<QByteArray>::finished, &loop, &QEventLoop::quit);
    encoding.setFuture(encodeImageAsync(image, DataEncoding::Raw));
    loop.exec(waitingEvents);
    return encoding.isFinished() ? encoding.result() : QByteArray();
}

QVariantMap helperMap(const QMimeData &data)
{
    constexpr qsizetype longestArray = 64 * 1024 * 1024; // that the bus carries
    QVariantMap map;
    if (const auto image = data.imageData().value<QImage>(); !image.isNull()) {
        const QByteArray png = encodeInBackground(image);
        if (!png.isEmpty() && png.size() < longestArray)
            map.insert(mimetypes::png, png);
    }
    if (data.hasUrls())
        map.insert(mimetypes::uriList, data.data(mimetypes::uriList));
    if (data.hasHtml())
        map.insert(mimetypes::html, data.html());
    if (data.hasText())
        map.insert(mimetypes::plainText, data.text());
    if (const auto color = data.colorData().value<QColor>(); color.isValid())
        map.insert(mimetypes::color, color.name(QColor::HexArgb));
    return map;
}

} // namespace

WaylandClipboard::WaylandClipboard(QObject *parent) : LinuxClipboard(parent), m_helper(std::make_unique<QProcess>())
{
    m_helper->setStandardErrorFile(configDir + QStringLiteral("/clipbridge.txt"));
    m_helper->start(helperPath(), {QStringLiteral("-platform"), QStringLiteral("wayland")});
    connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, &WaylandClipboard::passOn);
}

WaylandClipboard::~WaylandClipboard()
{
    constexpr int longestEndMs = 1000;
    m_helper->closeWriteChannel(); // it ends with its input
    m_helper->waitForFinished(longestEndMs);
}

QString WaylandClipboard::helperPath()
{
    return QCoreApplication::applicationDirPath() + QStringLiteral("/clipbridge");
}

void WaylandClipboard::setMimeData(QMimeData *data)
{
    if (!waitForHelper())
        return LinuxClipboard::setMimeData(data);
    const std::unique_ptr<const QMimeData> source(data ? data : new QMimeData);
    send(*source);
}

// Text fields copy through the framework, which other programs may not see.
void WaylandClipboard::passOn()
{
    if (LinuxClipboard::ownsClipboard() && waitForHelper())
        send(*LinuxClipboard::mimeData());
}

void WaylandClipboard::send(const QMimeData &data)
{
    const int copy = ++m_copyCount;
    const QVariantMap map = helperMap(data);
    if (copy != m_copyCount)
        return; // something else was copied while the picture was encoded

    const QDBusMessage answer = callHelper(QStringLiteral("setMimeData"), map);
    if (answer.type() == QDBusMessage::ReplyMessage && !answer.arguments().isEmpty())
        m_writtenSerial = answer.arguments().constFirst().toInt();
    else
        qWarning() << "D-BUS call (setMimeData) to clipboard service failed:" << answer.errorMessage();
}

const QMimeData *WaylandClipboard::mimeData()
{
    if (!waitForHelper())
        return LinuxClipboard::mimeData();
    const QDBusMessage answer = callHelper(QStringLiteral("mimeData"), m_isStale ? -1 : m_readSerial);
    if (answer.type() != QDBusMessage::ReplyMessage || answer.arguments().isEmpty()) {
        qWarning() << "D-BUS call (mimeData) to clipboard service failed:" << answer.errorMessage();
        m_data = std::make_unique<QMimeData>();
        m_isStale = true;
        return m_data.get();
    }
    auto map = qdbus_cast<QVariantMap>(answer.arguments().constFirst());
    const int serial = map.take(serialKey).toInt();
    if (m_isStale || serial != m_readSerial) {
        m_data.reset(mimeDataFromVariantMap(map));
        m_readSerial = serial;
        m_isStale = false;
    }
    return m_data.get();
}

bool WaylandClipboard::hasGiven(const QMimeData *data) const
{
    return data == m_data.get() || LinuxClipboard::hasGiven(data);
}

bool WaylandClipboard::ownsClipboard()
{
    if (!isHelperRunning())
        return LinuxClipboard::ownsClipboard();
    return !m_isStale && m_writtenSerial != -1 && m_readSerial == m_writtenSerial;
}

// A copy that comes right after the start waits until the helper listens.
bool WaylandClipboard::waitForHelper()
{
    constexpr int longestStartMs = 3000;
    if (m_isHelperReady || !isHelperRunning())
        return isHelperRunning();

    const QDBusConnection bus = QDBusConnection::sessionBus();
    const QDBusServiceWatcher watcher(serviceName, bus, QDBusServiceWatcher::WatchForRegistration);
    if (!bus.interface()->isServiceRegistered(serviceName)) {
        QEventLoop loop;
        connect(&watcher, &QDBusServiceWatcher::serviceRegistered, &loop, &QEventLoop::quit);
        connect(m_helper.get(), &QProcess::finished, &loop, &QEventLoop::quit);
        QTimer::singleShot(longestStartMs, &loop, &QEventLoop::quit);
        loop.exec(waitingEvents);
    }
    m_isHelperReady = true;
    return isHelperRunning();
}

bool WaylandClipboard::isHelperRunning() const { return m_helper->state() != QProcess::NotRunning; }

QDBusMessage WaylandClipboard::callHelper(const QString &method, const QVariant &argument)
{
    QDBusMessage call = QDBusMessage::createMethodCall(serviceName, QStringLiteral("/"), serviceName, method);
    call << argument;
    return callAndWait(call, waitingEvents);
}
