/*
 * Reads SVG drawings and paints them without leaving the renderer any linked file to open. Both
 * public functions pass the document through withLinksChanged(), which copies it token by token
 * and hands the link of each image element to a function. readSvg() turns links to files into data
 * links that carry the picture, while drawSvg() empties the links that still name a file and
 * renames some tags before rendering. A document that can't be unpacked or parsed becomes an empty
 * array, for which drawSvg() gives a null image.
 */
#include "utils/images/svgfile.h"

#include <QBuffer>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QImageIOHandler>
#include <QImageReader>
#include <QPainter>
#include <QSvgRenderer>
#include <QUrl>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>
#include <functional>
#include <zlib.h>

namespace {

using LinkChange = std::function<QString(const QString &link)>;

const QString dataScheme = QStringLiteral("data:");

// Drawings may be packed like files of gzip.
QByteArray unpacked(QByteArray svg)
{
    constexpr int gzipWindow = 16 + MAX_WBITS;
    constexpr qsizetype partSize = 1 << 16;
    constexpr qsizetype mostBytes = 1 << 26; // far more than anybody draws
    z_stream stream = {};
    if (!svg.startsWith("\x1f\x8b") || inflateInit2(&stream, gzipWindow) != Z_OK)
        return svg;
    stream.next_in = reinterpret_cast<Bytef *>(svg.data());
    stream.avail_in = uInt(svg.size());
    QByteArray result;
    int status = Z_OK;
    // Each turn adds 64 KiB of room, so there are 1024 turns at most.
    while (status == Z_OK && result.size() < mostBytes) {
        result.resize(result.size() + partSize);
        stream.next_out = reinterpret_cast<Bytef *>(result.end() - partSize);
        stream.avail_out = partSize;
        status = inflate(&stream, Z_NO_FLUSH);
    }
    result.chop(stream.avail_out);
    inflateEnd(&stream);
    // Only a stream whose end was reached counts: one that is cut off, damaged or beyond the limit
    // gives an empty array.
    return status == Z_STREAM_END ? result : QByteArray();
}

QByteArray formatOf(const QByteArray &picture)
{
    QBuffer buffer;
    buffer.setData(picture);
    buffer.open(QIODevice::ReadOnly);
    return QImageReader::imageFormat(&buffer);
}

QString asLink(const QByteArray &picture, const QByteArray &type)
{
    return dataScheme + QLatin1String("image/" + type + ";base64," + picture.toBase64());
}

QString localName(const QString &name) { return name.section(u':', -1); }

// In UTF-8. The style sheets that it names are left out: the renderer would read them from anywhere.
QByteArray withLinksChanged(const QByteArray &svg, const LinkChange &change,
                            const std::function<QString(const QString &tag)> &renamed = {})
{
    QXmlStreamReader reader(unpacked(svg));
    // Prefixes and xmlns declarations then come through as ordinary names and attributes and are
    // written back as they were. localName() takes the prefix off where a name is compared.
    reader.setNamespaceProcessing(false);
    QByteArray result;
    QXmlStreamWriter writer(&result);
    while (!reader.atEnd()) {
        const QXmlStreamReader::TokenType token = reader.readNext();
        if (token == QXmlStreamReader::StartElement) {
            const QString tag = reader.qualifiedName().toString();
            writer.writeStartElement(renamed ? renamed(tag) : tag);
            const bool isPicture = localName(tag) == QStringLiteral("image");
            for (const QXmlStreamAttribute &attribute : reader.attributes()) {
                const QString name = attribute.qualifiedName().toString();
                const QString value = attribute.value().toString();
                const bool isLink = isPicture && localName(name) == QStringLiteral("href");
                writer.writeAttribute(name, isLink ? change(value) : value);
            }
        } else if (token == QXmlStreamReader::EndElement) {
            // Closes whichever element is open in the writer, so a renamed tag gets its matching
            // end.
            writer.writeEndElement();
        } else if (token == QXmlStreamReader::Characters) {
            writer.writeCharacters(reader.text().toString());
        }
    }
    return reader.hasError() ? QByteArray() : result;
}

QString linkedPicture(const QString &link, const QDir &folder)
{
    const QUrl url(link);
    const QString file = QFileInfo(folder, url.path(QUrl::FullyDecoded)).canonicalFilePath();
    const QByteArray format = QImageReader::imageFormat(file);
    QFile picture(file);
    if (!url.scheme().isEmpty() || !file.startsWith(folder.canonicalPath() + u'/') || format.isEmpty() ||
        format.startsWith("svg") || !picture.open(QIODevice::ReadOnly))
        return {};
    return asLink(picture.readAll(), format);
}

// The renderer would look for a file itself, also for those of a drawing within the drawing.
QString withoutFile(const QString &link)
{
    if (!link.startsWith(dataScheme))
        return {};
    // Base64 has no comma, so all that follows the last one is the picture. A drawing goes through
    // the same steps, to any depth, and is encoded anew; other pictures keep their link.
    const QByteArray picture = QByteArray::fromBase64(link.section(u',', -1).toLatin1());
    return formatOf(picture).startsWith("svg") ? asLink(withLinksChanged(picture, withoutFile), "svg+xml") : link;
}

// The renderer takes these for shapes of the picture.
QString withoutHelpingShapes(const QString &tag)
{
#if QT_VERSION < QT_VERSION_CHECK(6, 7, 0)
    static const QStringList helpingShapes{"clipPath", "marker", "mask", "pattern"};
#else
    static const QStringList helpingShapes{"clipPath"};
#endif
    // "svg:clipPath" loses its last 8 characters and becomes "svg:defs", whose content isn't drawn
    // by itself.
    const QString name = localName(tag);
    return helpingShapes.contains(name) ? tag.chopped(name.size()) + QStringLiteral("defs") : tag;
}

} // namespace

QByteArray readSvg(const QString &path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    const QDir folder = QFileInfo(path).dir();
    return withLinksChanged(file.readAll(), [&folder](const QString &link) {
        return link.startsWith(dataScheme) ? link : linkedPicture(link, folder);
    });
}

// On success drawn receives the changed document that was rendered, not svg; on failure it is left
// alone.
QImage drawSvg(const QByteArray &svg, QByteArray *drawn)
{
    const QByteArray data = withLinksChanged(svg, withoutFile, withoutHelpingShapes);
    QSvgRenderer renderer(data);
    QImage image;
    if (!QImageIOHandler::allocateImage(renderer.defaultSize(), QImage::Format_ARGB32_Premultiplied, &image))
        return {}; // empty, or larger than the memory that an image may take
    // allocateImage() doesn't initialise the pixels.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    renderer.render(&painter);
    if (drawn)
        *drawn = data;
    return image;
}
