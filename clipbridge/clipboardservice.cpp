/*
 * Serves the clipboard to callers on D-Bus, with a serial number that tells them whether their
 * knowledge is current. The number rises with every new offer and with every copy made elsewhere.
 * An image can be announced by expectImage() before its data exists and be completed by
 * setMimeData(). Reading is asynchronous, so mimeData() replies later, when the last format has
 * arrived.
 */
#include "clipboardservice.h"

#include "platform/clipboard/bridgecontent.h"
#include "platform/clipboard/foreignformats.h"
#include "utils/system/mimetypes.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>

#include <algorithm>

namespace {

const QByteArray pngFormat = "image/png";

QList<QByteArray> namesFor(const QString &key)
{
    if (key == mimetypes::png)
        return {pngFormat};
    // Programs ask for text under different names, so the same bytes are offered under each.
    if (key == mimetypes::plainText)
        return {"text/plain;charset=utf-8", "text/plain", "UTF8_STRING"};
    return {key.toLatin1()};
}

Copy::Data offeredData(const QVariantMap &content)
{
    Copy::Data data;
    for (auto entry = content.begin(); entry != content.end(); ++entry) {
        for (const QByteArray &name : namesFor(entry.key()))
            data.insert(name, entry.value().toByteArray());
    }
    return data;
}

// Sent when the last one who holds it has added what it read
struct Answer
{
    Answer(const QDBusConnection &connection, const QDBusMessage &call, int serial)
        : connection(connection), call(call), serial(serial)
    {
    }
    ~Answer() { connection.send(call.createReply({serial, packedForBridge(content)})); }
    Q_DISABLE_COPY_MOVE(Answer)

    QDBusConnection connection;
    const QDBusMessage call;
    const int serial;
    QVariantMap content;
};

} // namespace

ClipboardService::ClipboardService()
{
    connect(&m_clipboard, &DataControl::copiedElsewhere, this, [this] { ++m_serial; });
}

void ClipboardService::endAfterCopy()
{
    // Without a copy to offer, or with an announced image that never got its data, there is
    // nothing to stay for. Otherwise the process lives until another copy replaces its own.
    if (!m_clipboard.hasCopy() || !m_expected.expired())
        return QCoreApplication::quit();
    connect(&m_clipboard, &DataControl::copiedElsewhere, this, &QCoreApplication::quit);
}

int ClipboardService::expectImage()
{
    const auto picture = std::make_shared<Copy>(QList<QByteArray>{pngFormat});
    // Only watched, not owned: once the clipboard lets go of the picture, lock() gives null.
    m_expected = picture;
    m_clipboard.offer(picture);
    return ++m_serial;
}

int ClipboardService::setMimeData(int expectedSerial, const QDBusUnixFileDescriptor &content)
{
    // If an image was announced as 5 and something was copied elsewhere since, the serial is 6 and
    // the late data is refused. An expected serial of 0 skips this check.
    if (expectedSerial != 0 && expectedSerial != m_serial)
        return 0;
    const Copy::Data data = offeredData(unpackedFromBridge(QVariant::fromValue(content)));
    if (const std::shared_ptr<Copy> expected = m_expected.lock()) {
        m_expected.reset();
        expected->complete(data);
        // Only when the data has just the announced formats does the offer stand. Text beside the
        // image, say, needs a new offer and a new serial.
        if (expectedSerial != 0 && expected->formats() == data.keys())
            return m_serial; // it is offered already
    }
    m_clipboard.offer(std::make_shared<Copy>(data));
    return ++m_serial;
}

int ClipboardService::mimeData(int knownSerial)
{
    if (knownSerial == m_serial)
        return m_serial;
    setDelayedReply(true);
    // Each pending read shares the answer, and its destructor sends the reply. If no format fits,
    // it goes out at the end of this method, with empty content.
    const auto answer = std::make_shared<Answer>(connection(), message(), m_serial);
    const QList<QByteArray> offered = m_clipboard.formats();
    for (const auto &[format, names] : foreignFormats()) {
        // Takes the first name in our order that is on offer, so each format is read once at most.
        const auto name = std::find_if(names.begin(), names.end(),
                                       [&offered](const QByteArray &name) { return offered.contains(name); });
        if (name == names.end())
            continue;
        const QString key = format == mimetypes::image ? mimetypes::png : format;
        m_clipboard.read(*name, [answer, key, name = *name](const QByteArray &data) {
            if (!data.isEmpty())
                answer->content.insert(key, decodeForeign(name, data));
        });
    }
    return 0; // the answer follows
}
