/*
 * Loads pictures from files or bytes and saves them in the format that the suffix of the path
 * names. Saving goes from encodeForFile, which fits the picture to the format and picks a quality,
 * through resolveOutputPath, which settles the name, to replaceFile; writeImageFile skips the
 * middle step. Empty bytes stand for a failed encoding and keep anything from being written.
 * Loading lets a QImageReader find the format, sends drawings to the SVG functions, and turns
 * other pictures upright and converts them to sRGB.
 */
#include "utils/images/imagefile.h"

#include "app/constants.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"
#include "utils/images/colorprofile.h"
#include "utils/images/imagedecoration.h"
#include "utils/images/jpegencoder.h"
#include "utils/images/photoorientation.h"
#include "utils/images/pngencoder.h"
#include "utils/images/svgfile.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QImageReader>
#include <QImageWriter>
#include <QPainter>

#include <utility>

namespace {

constexpr int defaultJpegQuality = 70;
constexpr qint64 maxSizeOfUnknownFile = 20 * 1024 * 1024;

QString suffixOf(const QString &path) { return QFileInfo(path).suffix().toLower(); }

bool isJpeg(const QString &suffix) { return suffix == QStringLiteral("jpg") || suffix == QStringLiteral("jpeg"); }

bool isSettingOn(const QString &key) { return Settings::instance()->value(key).toBool(); }

bool isTaken(const QString &path)
{
    const QFileInfo info(path);
    // A link whose target is gone does not count as existing, yet its name is in use.
    return info.exists() || info.isSymLink();
}

QString claimFreeName(const QString &path)
{
    // A name that is free and can't be created makes the write fail, which tells the user.
    if (claimName(path) || !isTaken(path))
        return path;
    const QFileInfo info(path);
    // Only the part after the last dot counts as the suffix, so a taken "a.tar.gz" leads to
    // "a.tar_0.gz", then "a.tar_1.gz". The loop ends at the first name that is claimed, or that is
    // free but can't be created.
    const QString suffix = info.suffix().isEmpty() ? QString() : u'.' + info.suffix();
    const QString base = info.fileName().chopped(suffix.size());
    for (int number = 0;; ++number) {
        const QString candidate = info.dir().filePath(base + u'_' + QString::number(number) + suffix);
        if (claimName(candidate) || !isTaken(candidate))
            return candidate;
    }
}

QImage withoutAlpha(const QImage &image)
{
    if (!hasTransparentPixel(image))
        return image.convertToFormat(QImage::Format_RGB32);
    QImage result(image.size(), QImage::Format_RGB32);
    // The new picture has undefined pixels until it is filled, and half transparent ones need
    // something to blend with.
    result.fill(Qt::white);
    QPainter painter(&result);
    painter.drawImage(result.rect(), image, image.rect());
    return result;
}

QImage preparedForFormat(const QImage &image, const QString &suffix, bool keepAlpha)
{
    // These formats have no transparency: without a background, shadows and round corners turn black.
    if (image.hasAlphaChannel() && (isJpeg(suffix) || suffix == QStringLiteral("bmp")))
        return withoutAlpha(image);
    const bool hasAlphaBytes =
        image.format() == QImage::Format_ARGB32 || image.format() == QImage::Format_ARGB32_Premultiplied;
    // The search for a transparent pixel comes last, so that the pixels are looked at only when
    // the caller and the setting both allow the alpha channel to go.
    if (!keepAlpha && hasAlphaBytes && isSettingOn(keys::outputAutoAlphaChannelRemoval) && !hasTransparentPixel(image))
        return image.convertToFormat(QImage::Format_RGB32);
    return image;
}

QByteArray encodeAs(const QString &suffix, const QImage &image, int quality, bool nameSoftware)
{
    const QString software = nameSoftware ? QStringLiteral("Corvella") : QString();
    if (suffix == QStringLiteral("png"))
        return PngEncoder::encode(image, quality, software);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    QImageWriter writer(&buffer, suffix.toLatin1());
    writer.setQuality(quality);
    if (nameSoftware)
        writer.setText(QStringLiteral("Software"), software);
    // A failed write may have left some bytes in the buffer; they are dropped, because callers
    // take anything that isn't empty for a whole file.
    return writer.write(image) ? bytes : QByteArray();
}

// Icons hold the same picture in several sizes.
void jumpToLargest(QImageReader &reader)
{
    const QByteArray format = reader.format();
    if (format != "ico" && format != "cur")
        return;
    // Pairs compare by width first and by colour depth only when the widths are equal: 48 pixels
    // at 8 bits beat 32 at 32 bits, and 32 at 32 bits beat 32 at 8. Asking for a size moves the
    // reader, hence the last jump below.
    const auto size = [&reader](int number) {
        reader.jumpToImage(number);
        return std::pair(reader.size().width(), QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel());
    };
    int largest = 0;
    for (int i = 1; i < reader.imageCount(); ++i)
        largest = size(i) > size(largest) ? i : largest;
    reader.jumpToImage(largest);
}

QImage readImage(QImageReader &reader)
{
    reader.setAutoTransform(true); // photos tell how the camera was held
    jumpToLargest(reader);
    const QImage image = reader.read();
    // The orientation may have to be read from the reader's device, so this happens while the
    // reader is still there.
    return convertedToSrgb(turnedUpright(image, reader));
}

// A drawing is never left to the framework's reader, which would follow any link.
bool isDrawing(const QImageReader &reader) { return reader.format().startsWith("svg"); }

QImage readImage(const QString &path, bool isNameWrong)
{
    QImageReader reader(path);
    // With a wrong name the suffix is ignored and the first bytes decide which format is tried.
    reader.setDecideFormatFromContent(isNameWrong);
    return isDrawing(reader) ? drawSvg(readSvg(path)) : readImage(reader);
}

} // namespace

int imageQualityFor(const QString &path)
{
    const Settings *settings = Settings::instance();
    // A common quality other than -1 wins over everything and is returned as it is, without a
    // limit. With -1 the suffix has its own key, so "jpg" and "jpeg" are set separately; a value
    // of 120 there gives 100, and a missing or negative one gives 70 for JPEG and -1 for the rest.
    const int common = settings->value(keys::outputImageQuality).toInt();
    if (common != -1)
        return common;
    const QString suffix = suffixOf(path);
    const int own = settings->value(QStringLiteral("Output/image_quality_%1").arg(suffix), -1).toInt();
    if (own >= 0)
        return qMin(own, 100);
    return isJpeg(suffix) ? defaultJpegQuality : -1;
}

QString resolveOutputPath(const QString &path, bool makeUnique, bool createParent)
{
    const QFileInfo info(QDir(configDir), path);
    // An absolute path ignores the configuration folder.
    const QString absolutePath = QDir::cleanPath(info.absoluteFilePath());
    expectWaiting(absolutePath);
    // The folder has to come first, since claiming a name creates a file in it.
    if (createParent)
        ensureDirExists(QFileInfo(absolutePath).dir());
    return makeUnique ? claimFreeName(absolutePath) : absolutePath;
}

QByteArray encodeForFile(const QImage &image, const QString &path, bool keepAlpha)
{
    if (image.isNull())
        return {};
    const QString suffix = suffixOf(path);
    const QImage prepared = preparedForFormat(image, suffix, keepAlpha);
    const bool nameSoftware = isSettingOn(keys::miscSoftwareMetadata);
    const int quality = imageQualityFor(path);
    if (!isJpeg(suffix))
        return encodeAs(suffix, prepared, quality, nameSoftware);
    // The limits also protect the narrowing to eight bits: 300 would wrap round to 44 without
    // them.
    const auto jpegQuality = quint8(quality < 0 ? defaultJpegQuality : qMin(quality, 100));
    return JpegEncoder::encode(prepared, jpegQuality, false, nameSoftware ? "Corvella" : nullptr);
}

bool writeImageFile(const QImage &image, const QString &path, bool keepAlpha)
{
    const QByteArray content = encodeForFile(image, path, keepAlpha);
    return !content.isEmpty() && replaceFile(path, content);
}

QString saveImageToPath(const QImage &image, const QString &path, bool makeUnique, bool createParent, bool keepAlpha)
{
    // The encoding comes before the name is settled, so a picture that can't be encoded claims no
    // name and creates no folder.
    return saveToPath(encodeForFile(image, path, keepAlpha), path, makeUnique, createParent);
}

QString saveToPath(const QByteArray &content, const QString &path, bool makeUnique, bool createParent)
{
    if (content.isEmpty())
        return {};
    const QString target = resolveOutputPath(path, makeUnique, createParent);
    if (replaceFile(target, content))
        return target;
    // Without makeUnique the target may have been there before, even as an empty file, so it is
    // left alone. The size is checked so that a file with content is never removed.
    if (makeUnique && QFileInfo(target).size() == 0)
        QFile::remove(target); // the name that was taken for the image
    return {};
}

QImage loadImageFile(const QString &path, QByteArray *svgData)
{
    expectWaiting(path);
    QImage image;
    // Up to three attempts: as a drawing when the suffix says so, then by the name, then by the
    // content. A PNG file named "photo.jpg" is read by the last one. Only the first attempt fills
    // svgData.
    if (path.endsWith(QStringLiteral(".svg"), Qt::CaseInsensitive))
        image = drawSvg(readSvg(path), svgData);
    if (image.isNull())
        image = readImage(path, false);
    return image.isNull() ? readImage(path, true) : image;
}

QImage imageFromData(QByteArray data)
{
    // There is no name to go by here, so the reader tells the format from the bytes.
    QBuffer buffer(&data);
    QImageReader reader(&buffer);
    return isDrawing(reader) ? drawSvg(data) : readImage(reader);
}

bool isSupportedImageFile(const QString &path)
{
    const QFileInfo info = lookAt(path);
    const QString suffix = info.suffix().toLower();
    if (!info.isFile() || excludedFileSuffixes.contains(suffix))
        return false;
    // A known suffix is accepted at any size. Others, such as files without a suffix, pass up to
    // and including 20 MB, and whether they really hold a picture shows only on loading.
    return loadableImageSuffixes.contains(suffix) || info.size() <= maxSizeOfUnknownFile;
}
