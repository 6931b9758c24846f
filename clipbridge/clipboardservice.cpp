#include "clipboardservice.h"

#include <KSystemClipboard>
#include <QBuffer>
#include <QImage>
#include <QImageReader>
#include <QMimeData>
#include <QRegularExpression>
#include <QTimer>

#include <utility>

namespace {

const QString pngKey = QStringLiteral("corvella/png");
const QString pngFormat = QStringLiteral("image/png");
const QString serialKey = QStringLiteral("corvella/id");

// Of a picture that others offer in another format only
QByteArray toPng(QByteArray picture)
{
    QBuffer source(&picture);
    QImageReader reader(&source);
    reader.setAutoTransform(true); // photos tell how the camera was held
    QByteArray png;
    QBuffer buffer(&png);
    reader.read().save(&buffer, "png");
    return png;
}

} // namespace

void ExpectedPicture::deliver(const QByteArray &png)
{
    if (std::exchange(m_delivery->isDone, true))
        return;
    m_delivery->png = png;
    for (QEventLoop *loop : std::as_const(m_delivery->waiting))
        loop->quit();
}

QStringList ExpectedPicture::formats() const { return {pngFormat}; }

QVariant ExpectedPicture::retrieveData(const QString &format, QVariant::Type) const
{
    constexpr int longestTime = 10000;
    const std::shared_ptr<Delivery> delivery = m_delivery; // this may be gone afterwards
    if (format == pngFormat && !delivery->isDone) {
        QEventLoop loop;
        delivery->waiting << &loop;
        QTimer::singleShot(longestTime, &loop, &QEventLoop::quit);
        loop.exec();
        delivery->waiting.removeOne(&loop);
    }
    return delivery->png;
}

ClipboardService::ClipboardService()
{
    connect(KSystemClipboard::instance(), &KSystemClipboard::changed, this, [this](QClipboard::Mode mode) {
        if (mode == QClipboard::Clipboard && !m_isOwnChange)
            ++m_serial;
    });
}

int ClipboardService::put(QMimeData *data)
{
    m_isOwnChange = true;
    KSystemClipboard::instance()->setMimeData(data, QClipboard::Clipboard);
    m_isOwnChange = false;
    return ++m_serial;
}

int ClipboardService::expectImage()
{
    m_expected = new ExpectedPicture;
    return put(m_expected);
}

int ClipboardService::setMimeData(const QVariantMap &content)
{
    if (const int expected = content.value(serialKey).toInt(); expected != 0 && expected != m_serial)
        return 0;
    auto *const data = new QMimeData;
    for (auto entry = content.begin(); entry != content.end(); ++entry) {
        if (entry.key() != serialKey)
            data->setData(entry.key() == pngKey ? pngFormat : entry.key(), entry.value().toByteArray());
    }
    if (m_expected)
        m_expected->deliver(data->data(pngFormat));
    return put(data);
}

QVariantMap ClipboardService::mimeData(int knownSerial)
{
    QVariantMap content{{serialKey, m_serial}};
    if (knownSerial == m_serial)
        return content;
    const QMimeData *const data = KSystemClipboard::instance()->mimeData(QClipboard::Clipboard);
    if (!data)
        return content;

    for (const QString &format : {QStringLiteral("text/uri-list"), QStringLiteral("application/x-color")}) {
        if (data->hasFormat(format))
            content.insert(format, data->data(format));
    }
    if (data->hasHtml())
        content.insert(QStringLiteral("text/html"), data->html());
    if (data->hasText())
        content.insert(QStringLiteral("text/plain"), data->text());
    const QStringList pictures = data->formats().filter(QRegularExpression(QStringLiteral("^image/")));
    if (pictures.contains(pngFormat))
        content.insert(pngKey, data->data(pngFormat));
    else if (!pictures.isEmpty())
        content.insert(pngKey, toPng(data->data(pictures.first())));
    return content;
}
