/*
 * Reads and writes the clipboard through a helper process on the session bus, and falls back to
 * LinuxClipboard while that process isn't running. A copy turns the QMimeData into a map by type
 * and sends it; the helper answers with a serial number. A read sends the serial it already has
 * and rebuilds its data only when another one comes back. Comparing the serials of the last read
 * and the last write tells whose content it is. Waiting happens in nested event loops, so other
 * methods can run in the middle of a copy.
 */
#include "platform/clipboard/waylandclipboard.h"

#include "platform/clipboard/bridgecontent.h"
#include "platform/services/dbuscall.h"
#include "settings/globals.h"
#include "utils/images/imageencoding.h"
#include "utils/system/mimemap.h"

#include <QClipboard>
#include <QColor>
#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusServiceWatcher>
#include <QEventLoop>
#include <QFutureWatcher>
#include <QGuiApplication>
#include <QTimer>

namespace {

const QString serviceName = QStringLiteral("com.Corvella.ClipboardService");

// The owner of the clipboard may be a text field of this program, which has to answer meanwhile. The user's input
// waits: it could lead to a second copy.
constexpr QEventLoop::ProcessEventsFlags waitingEvents = QEventLoop::ExcludeUserInputEvents;

QByteArray encodeInBackground(const QImage &image)
{
    // The loop lets the program answer others while it waits, so another copy may start in here.
    // The signal is connected before the future is set, or a quick end could be missed. If the
    // loop ends before the encoding, the empty result makes helperMap() leave out the picture.
    QFutureWatcher<QByteArray> encoding;
    QEventLoop loop;
    QObject::connect(&encoding, &QFutureWatcher<QByteArray>::finished, &loop, &QEventLoop::quit);
    encoding.setFuture(encodeImageAsync(image, DataEncoding::Raw));
    loop.exec(waitingEvents);
    return encoding.isFinished() ? encoding.result() : QByteArray();
}

QDBusMessage helperCall(const QString &method, const QVariantList &arguments = {})
{
    QDBusMessage call = QDBusMessage::createMethodCall(serviceName, QStringLiteral("/"), serviceName, method);
    call.setArguments(arguments);
    return call;
}

QVariantMap helperMap(const QMimeData &data)
{
    QVariantMap map;
    const auto image = data.imageData().value<QImage>();
    if (const QByteArray png = image.isNull() ? QByteArray() : encodeInBackground(image); !png.isEmpty())
        map.insert(mimetypes::png, png);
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

// The helper keeps the others waiting.
class WaylandExpectedImage : public ExpectedImage
{
public:
    // This call blocks without an event loop, so no other copy can slip in. An answer without a
    // number, as after a time-out, makes the serial 0.
    explicit WaylandExpectedImage(WaylandClipboard *clipboard)
        : m_clipboard(clipboard),
          m_serial(QDBusConnection::sessionBus()
                       .call(helperCall(QStringLiteral("expectImage")), QDBus::Block, longestAnswer)
                       .arguments()
                       .value(0)
                       .toInt())
    {
    }
    ~WaylandExpectedImage() override
    {
        if (!m_isAnswered)
            QDBusConnection::sessionBus().send(
                helperCall(QStringLiteral("setMimeData"), {m_serial, packedForBridge({})}));
    }

protected:
    bool put(std::unique_ptr<QMimeData> data) override
    {
        // Holds even if send() gives up or fails; the destructor then sends no empty map after it.
        m_isAnswered = true;
        return m_clipboard->send(*data, m_serial);
    }

private:
    static constexpr int longestAnswer = 20; // ms; the capture waits

    WaylandClipboard *const m_clipboard;
    const int m_serial; // 0: it came too late
    bool m_isAnswered = false;
};

WaylandClipboard::WaylandClipboard(QObject *parent) : LinuxClipboard(parent), m_helper(std::make_unique<QProcess>())
{
    m_helper->setStandardErrorFile(configDir + QStringLiteral("/clipbridge.txt"));
    m_helper->start(helperPath(), {QStringLiteral("-platform"), QStringLiteral("wayland")});
    connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, &WaylandClipboard::passOn);
}

WaylandClipboard::~WaylandClipboard()
{
    m_helper->closeWriteChannel(); // it ends then, but not before something else has been copied
    [[maybe_unused]] static const QProcess *const left = m_helper.release(); // whose end would kill it
}

QString WaylandClipboard::helperPath()
{
    return QCoreApplication::applicationDirPath() + QStringLiteral("/clipbridge");
}

// Takes over data and deletes it after sending; null is sent as empty content. Without the helper
// the base class gets the pointer instead, and nothing is freed here.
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
    // Both calls must name the base class: the overrides tell of the helper's content, not of what
    // Qt's clipboard holds.
    if (LinuxClipboard::ownsClipboard() && waitForHelper())
        send(*LinuxClipboard::mimeData());
}

ExpectedImage *WaylandClipboard::makeRoomForImage()
{
    return isHelperRunning() && (m_isHelperReady || isHelperListening()) ? new WaylandExpectedImage(this) : nullptr;
}

bool WaylandClipboard::send(const QMimeData &data, int expectedSerial)
{
    // A picture takes number 4 and is encoded; a text copied meanwhile takes 5 and is sent. Back
    // here 4 no longer matches 5, so the older picture is dropped instead of replacing the text.
    const int copy = ++m_copyCount;
    const QVariantMap map = helperMap(data);
    if (copy != m_copyCount)
        return false; // something else was copied while the picture was encoded

    const QDBusMessage answer = callHelper(QStringLiteral("setMimeData"), {expectedSerial, packedForBridge(map)});
    const int serial = answer.arguments().value(0).toInt();
    if (answer.type() != QDBusMessage::ReplyMessage)
        qWarning() << "D-BUS call (setMimeData) to clipboard service failed:" << answer.errorMessage();
    else if (serial != 0)
        m_writtenSerial = serial;
    return serial != 0;
}

const QMimeData *WaylandClipboard::mimeData()
{
    if (!waitForHelper())
        return LinuxClipboard::mimeData();
    // With serial 7 in hand, an answer of 7 keeps m_data and 8 replaces it, which ends the life of
    // the pointer given out before.
    const QDBusMessage answer = callHelper(QStringLiteral("mimeData"), {m_isStale ? -1 : m_readSerial});
    if (answer.type() != QDBusMessage::ReplyMessage || answer.arguments().isEmpty()) {
        qWarning() << "D-BUS call (mimeData) to clipboard service failed:" << answer.errorMessage();
        m_data = std::make_unique<QMimeData>();
        // Keeps m_readSerial from vouching for this empty object: the next answer is unpacked even
        // if its serial hasn't changed.
        m_isStale = true;
        return m_data.get();
    }
    const int serial = answer.arguments().constFirst().toInt();
    if (m_isStale || serial != m_readSerial) {
        m_data.reset(mimeDataFromVariantMap(unpackedFromBridge(answer.arguments().value(1))));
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
    // Nothing is asked here, so the result is as old as the last read. After writing 8 it stays
    // false until mimeData() has read 8; -1 means that nothing was written.
    return !m_isStale && m_writtenSerial != -1 && m_readSerial == m_writtenSerial;
}

// A copy that comes right after the start waits until the helper listens.
bool WaylandClipboard::waitForHelper()
{
    constexpr int longestStartMs = 3000;
    if (m_isHelperReady || !isHelperRunning())
        return isHelperRunning();

    const QDBusServiceWatcher watcher(serviceName, QDBusConnection::sessionBus());
    if (!isHelperListening()) {
        QEventLoop loop;
        connect(&watcher, &QDBusServiceWatcher::serviceOwnerChanged, &loop, [this, &loop] {
            if (isHelperListening())
                loop.quit();
        });
        connect(m_helper.get(), &QProcess::finished, &loop, &QEventLoop::quit);
        QTimer::singleShot(longestStartMs, &loop, &QEventLoop::quit);
        loop.exec(waitingEvents);
    }
    // Set after a time-out as well, so the wait of up to 3 s happens once; later calls only look
    // whether the process runs.
    m_isHelperReady = true;
    return isHelperRunning();
}

bool WaylandClipboard::isHelperRunning() const { return m_helper->state() != QProcess::NotRunning; }

// The helper of a former run may still have the name.
bool WaylandClipboard::isHelperListening() const
{
    // No owner gives 0, and so does a process that isn't running, so this counts only together
    // with isHelperRunning().
    return QDBusConnection::sessionBus().interface()->servicePid(serviceName) == m_helper->processId();
}

QDBusMessage WaylandClipboard::callHelper(const QString &method, const QVariantList &arguments)
{
    return callAndWait(helperCall(method, arguments), waitingEvents);
}
