/*
 * Converts between QMimeData, as the clipboard and drag and drop use it, and maps of plain values.
 * On the way in, only a few text and colour formats are kept, and a plain text is derived from the
 * HTML when the source has none. On the way out, either the whole map or a single key becomes a
 * new QMimeData, with pictures set as image data instead of bytes.
 */
#include "utils/system/mimemap.h"

#include "utils/images/imagefile.h"
#include "utils/text/htmlmarkup.h"

#include <QImage>
#include <QMimeData>
#include <QStringDecoder>
#include <QTextDocument>

QMimeData *mimeDataFromVariantMap(const QVariantMap &map)
{
    auto *data = new QMimeData;
    for (auto it = map.begin(); it != map.end(); ++it) {
        if (it.key() == mimetypes::image) {
            data->setImageData(it.value());
        } else if (it.key() == mimetypes::png) {
            // Bytes that can't be read as an image are left out. The map is sorted by key, so a
            // readable PNG comes after an image entry and replaces it.
            const QImage image = imageFromData(it.value().toByteArray());
            if (!image.isNull())
                data->setImageData(image);
        } else {
            data->setData(it.key(), it.value().toByteArray());
        }
    }
    return data;
}

QMimeData *mimeDataForKey(const QVariantMap &map, const QString &key, const QString &targetFormat)
{
    auto *data = new QMimeData;
    // An unknown key gives empty data, not null.
    if (!map.contains(key))
        return data;
    const QVariant value = map.value(key);
    // The bytes are only offered under the other name, not converted.
    if (!targetFormat.isEmpty() && targetFormat != key) {
        data->setData(targetFormat, value.toByteArray());
    } else if (key == mimetypes::image) {
        data->setImageData(value);
    } else {
        data->setData(key, value.toByteArray());
        // The plain text goes along for targets that don't take HTML.
        if (key == mimetypes::html && map.contains(mimetypes::plainText))
            data->setData(mimetypes::plainText, map.value(mimetypes::plainText).toByteArray());
    }
    return data;
}

QVariantMap variantMapFromMimeData(const QMimeData *data)
{
    static const QStringList keptFormats{mimetypes::html, mimetypes::plainText, mimetypes::color,
                                         mimetypes::colorSpace};
    QVariantMap map;
    if (!data)
        return map;
    for (const QString &format : data->formats()) {
        if (keptFormats.contains(format.toLower()))
            map.insert(format, data->data(format));
    }
    // Has to follow the loop, as the formats may come in any order.
    if (map.contains(mimetypes::html) && !map.contains(mimetypes::plainText))
        map.insert(mimetypes::plainText, htmlToPlainText(htmlFromMimeMap(map)));
    return map;
}

QString textFromMimeMap(const QVariantMap &map)
{
    const QString text = map.value(mimetypes::plainText).toString();
    // An empty text counts as a missing one.
    return text.isEmpty() ? htmlToPlainText(htmlFromMimeMap(map)) : text;
}

QString htmlFromMimeMap(const QVariantMap &map)
{
    const QByteArray html = map.value(mimetypes::html).toByteArray();
    return QStringDecoder::decoderForHtml(html).decode(html);
}

QColor colorFromMimeMap(const QVariantMap &map) { return map.value(mimetypes::color).value<QColor>(); }

// Reads nothing that the HTML names: it may be a device, which has no end.
class TextOnlyDocument : public QTextDocument
{
protected:
    QVariant loadResource(int, const QUrl &) override { return {}; }
};

QString htmlToPlainText(const QString &html)
{
    TextOnlyDocument document;
    document.setHtml(tamedHtml(html));
    return document.toPlainText();
}
