#include "clipboardservice.h"

#include "platform/clipboard/foreignformats.h"
#include "utils/system/mimetypes.h"

#include <QDBusConnection>
#include <QDBusMessage>

#include <algorithm>

namespace {

const QString serialKey = QStringLiteral("corvella/id");
const QByteArray pngFormat = "image/png";

QList<QByteArray> namesFor(const QString &key)
{
    if (key == mimetypes::png)
        return {pngFormat};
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
    Answer(const QDBusConnection &connection, const QDBusMessage &call, const QVariantMap &content)
        : connection(connection), call(call), content(content)
    {
    }
    ~Answer() { connection.send(call.createReply(content)); }
    Q_DISABLE_COPY_MOVE(Answer)

    QDBusConnection connection;
    const QDBusMessage call;
    QVariantMap content;
    qsizetype size = 0;
};

} // namespace

ClipboardService::ClipboardService()
{
    connect(&m_clipboard, &DataControl::copiedElsewhere, this, [this] { ++m_serial; });
}

int ClipboardService::expectImage()
{
    const auto picture = std::make_shared<Copy>(QList<QByteArray>{pngFormat});
    m_expected = picture;
    m_clipboard.offer(picture);
    return ++m_serial;
}

int ClipboardService::setMimeData(const QVariantMap &content)
{
    QVariantMap entries = content;
    const int expectedSerial = entries.take(serialKey).toInt();
    if (expectedSerial != 0 && expectedSerial != m_serial)
        return 0;
    const Copy::Data data = offeredData(entries);
    if (const std::shared_ptr<Copy> expected = m_expected.lock()) {
        m_expected.reset();
        expected->complete(data);
        if (expectedSerial != 0 && expected->formats() == data.keys())
            return m_serial; // it is offered already
    }
    m_clipboard.offer(std::make_shared<Copy>(data));
    return ++m_serial;
}

QVariantMap ClipboardService::mimeData(int knownSerial)
{
    const QVariantMap serial{{serialKey, m_serial}};
    if (knownSerial == m_serial)
        return serial;
    setDelayedReply(true);
    const auto answer = std::make_shared<Answer>(connection(), message(), serial);
    const QList<QByteArray> offered = m_clipboard.formats();
    for (const auto &[format, names] : foreignFormats()) {
        const auto name = std::find_if(names.begin(), names.end(),
                                       [&offered](const QByteArray &name) { return offered.contains(name); });
        if (name == names.end())
            continue;
        const QString key = format == mimetypes::image ? mimetypes::png : format;
        m_clipboard.read(*name, [answer, key, name = *name](const QByteArray &data) {
            constexpr qsizetype mostBytes = 48 << 20; // in all: the bus takes no larger messages
            const QByteArray decoded = decodeForeign(name, data);
            if (data.isEmpty() || answer->size + decoded.size() > mostBytes)
                return;
            answer->size += decoded.size();
            answer->content.insert(key, decoded);
        });
    }
    return {};
}
