/*
 * Turns pictures into PNG bytes, plain or as Base64 text, and helps to compare and read files and
 * to enlarge tiny pictures. The asynchronous encoder runs the synchronous one in the background.
 * The file helpers pass their paths to expectWaiting before they read.
 */
#include "utils/images/imageencoding.h"

#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"
#include "utils/images/pngencoder.h"

#include <QFile>
#include <QFileInfo>
#include <QPainter>

QByteArray encodeImageData(const QImage &image, DataEncoding encoding)
{
    const bool isPlain = image.format() == QImage::Format_RGB32 || image.format() == QImage::Format_ARGB32;
    const QImage plain = isPlain ? image : image.convertToFormat(QImage::Format_ARGB32);
    const QByteArray png = PngEncoder::encode(plain);
    switch (encoding) {
    case DataEncoding::Base64:
        return png.toBase64();
    case DataEncoding::PercentEncodedBase64:
        return png.toBase64().toPercentEncoding();
    default:
        return png;
    }
}

QFuture<QByteArray> encodeImageAsync(const QImage &image, DataEncoding encoding)
{
    // The captured QImage shares its pixels and keeps them alive until the job has run.
    return runInBackground(WaitsFor::Nothing, [=] { return encodeImageData(image, encoding); });
}

bool sameFileContents(const QFileInfo &a, const QFileInfo &b)
{
    expectWaiting(a.filePath());
    expectWaiting(b.filePath());
    // Files of different sizes are told apart without reading their contents.
    return a.size() == b.size() && filesAreEqual(a.canonicalFilePath(), b.canonicalFilePath());
}

QByteArray readFileContents(const QString &path)
{
    expectWaiting(path);
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QImage padImageToMinimum(const QImage &image, int minWidth, int minHeight)
{
    constexpr int minPadding = 16;
    if (image.isNull() || (image.width() >= minWidth && image.height() >= minHeight))
        return image;
    // Both sides grow by the same amount, the larger shortfall but at least 16: a picture of 20 x
    // 100 with a minimum of 50 x 50 gets 30, so it becomes 50 x 130 and is drawn at (15, 15).
    const int padding = std::max({minWidth - image.width(), minHeight - image.height(), minPadding});
    QImage padded(image.width() + padding, image.height() + padding, image.format());
    padded.fill(image.pixelColor(0, 0));
    QPainter painter(&padded);
    painter.drawImage(QRect(QPoint(padding / 2, padding / 2), image.size()), image, image.rect());
    return padded;
}
