#include "utils/images/svgfile.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QImageIOHandler>
#include <QImageReader>
#include <QPainter>
#include <QRegularExpression>
#include <QSvgRenderer>
#include <QUrl>

// Documents are changed as text of one byte for each letter: all that isn't changed stays as it is, blanks included.

namespace {

QByteArray linkedPicture(const QString &path, const QDir &folder)
{
    const QString file = QFileInfo(folder, path).canonicalFilePath();
    const QByteArray format = QImageReader::imageFormat(file);
    QFile picture(file);
    if (!file.startsWith(folder.canonicalPath() + u'/') || format.isEmpty() || format.startsWith("svg") ||
        !picture.open(QIODevice::ReadOnly))
        return {};
    return "data:image/" + format + ";base64," + picture.readAll().toBase64();
}

// Without its picture a link is removed: the renderer would look for the file itself.
QString withoutPath(const QString &link, const QDir &folder)
{
    const QUrl url(QString::fromUtf8(link.toLatin1()).replace(QStringLiteral("&amp;"), QStringLiteral("&")));
    const bool isPath = url.scheme().isEmpty();
    return isPath ? QString::fromLatin1(linkedPicture(url.path(QUrl::FullyDecoded), folder)) : link;
}

// The renderer takes these for shapes of the picture.
QString withoutHelpingShapes(QString svg)
{
#if QT_VERSION < QT_VERSION_CHECK(6, 7, 0)
    static const QRegularExpression tag(QStringLiteral("(</?(?:\\w+:)?)(?:clipPath|marker|mask|pattern)\\b"));
#else
    static const QRegularExpression tag(QStringLiteral("(</?(?:\\w+:)?)clipPath\\b"));
#endif
    return svg.replace(tag, QStringLiteral("\\1defs"));
}

} // namespace

QByteArray readSvg(const QString &path)
{
    static const QRegularExpression link(
        QStringLiteral("<(?:\\w+:)?image\\s(?:[^<>]*?\\s)?(?:\\w+:)?href\\s*=\\s*(?|\"([^\"]*)\"|'([^']*)')"));
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    const QString svg = QString::fromLatin1(file.readAll());
    const QDir folder = QFileInfo(path).dir();
    QString result;
    qsizetype end = 0;
    for (const QRegularExpressionMatch &match : link.globalMatch(svg)) {
        result += QStringView(svg).sliced(end, match.capturedStart(1) - end);
        result += withoutPath(match.captured(1), folder);
        end = match.capturedEnd(1);
    }
    result += QStringView(svg).sliced(end);
    return result.toLatin1();
}

QImage drawSvg(const QByteArray &svg, QByteArray *drawn)
{
    const QByteArray data = withoutHelpingShapes(QString::fromLatin1(svg)).toLatin1();
    QSvgRenderer renderer(data);
    QImage image;
    if (!QImageIOHandler::allocateImage(renderer.defaultSize(), QImage::Format_ARGB32_Premultiplied, &image))
        return {}; // empty, or larger than the memory that an image may take
    image.fill(Qt::transparent);
    QPainter painter(&image);
    renderer.render(&painter);
    if (drawn)
        *drawn = data;
    return image;
}
