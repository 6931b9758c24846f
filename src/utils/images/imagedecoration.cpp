#include "utils/images/imagedecoration.h"

#include "settings/keys.h"
#include "settings/settings.h"

#include <QMutex>
#include <QPainter>
#include <QPainterPath>
#include <QPixmapCache>

#include <map>
#include <tuple>

QT_BEGIN_NAMESPACE
Q_DECL_IMPORT extern void qt_blurImage(QImage &blurImage, qreal radius, bool quality, int transposed = 0);
QT_END_NAMESPACE

namespace {

constexpr size_t maxShadowTiles = 16;

// Tiles by device pixel ratio, shadow width and corner radius. Images are decorated
// on the thread pool while pinned windows paint, so the cache has a lock.
QImage cachedShadowTile(int cornerRadius, int shadowWidth, double devicePixelRatio)
{
    static QMutex mutex;
    static std::map<std::tuple<double, int, int>, QImage> tiles;

    const std::tuple key(devicePixelRatio, shadowWidth, cornerRadius);
    QMutexLocker locker(&mutex);
    const auto found = tiles.find(key);
    if (found != tiles.end())
        return found->second;
    const QImage tile = shadowTileImage(cornerRadius, shadowWidth, devicePixelRatio);
    if (tiles.size() >= maxShadowTiles)
        tiles.clear();
    return tiles[key] = tile;
}

QSize logicalSizeOf(const QPaintDevice *device)
{
    const bool hasPixelMetrics = device->devType() == QInternal::Pixmap || device->devType() == QInternal::Image;
    const double ratio = hasPixelMetrics ? device->devicePixelRatioF() : 1.0;
    return {qRound(device->width() / ratio), qRound(device->height() / ratio)};
}

QPainterPath roundedPath(const QRectF &rect, double radius)
{
    QPainterPath path;
    path.addRoundedRect(rect, radius, radius);
    return path;
}

void fillBetween(QPainter *painter, const QRectF &outer, double outerRadius, const QRectF &inner, double innerRadius,
                 const QColor &color)
{
    QPainterPath path = roundedPath(outer, outerRadius);
    path.addRoundedRect(inner, innerRadius, innerRadius);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->fillPath(path, color);
    painter->restore();
}

QColor colorFromSetting(const QColor &given, const QString &key)
{
    return given.isValid() ? given : QColor(Settings::instance()->value(key).toString());
}

template <typename Picture> Picture tinted(Picture picture, const QColor &color)
{
    QPainter painter(&picture);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(picture.rect(), color);
    painter.end();
    return picture;
}

bool canPaintColorsOn(const QImage &image) { return image.hasAlphaChannel() && image.depth() > 8; }

bool hasAlphaByteAtEnd(QImage::Format format)
{
    return format == QImage::Format_ARGB32 || format == QImage::Format_ARGB32_Premultiplied ||
           format == QImage::Format_RGBA8888 || format == QImage::Format_RGBA8888_Premultiplied;
}

} // namespace

QPixmap checkerBoardPixmap(int cell, bool dark)
{
    const QString key = QString("checker_board/%1/%2").arg(cell).arg(dark);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = QPixmap(2 * cell, 2 * cell);
        pixmap.fill(dark ? QColor(32, 32, 32) : QColor(Qt::white));
        const QColor second = dark ? QColor(48, 48, 48) : QColor(222, 222, 222);
        QPainter painter(&pixmap);
        painter.fillRect(0, 0, cell, cell, second);
        painter.fillRect(cell, cell, cell, cell, second);
        painter.end();
        QPixmapCache::insert(key, pixmap);
    }
    return pixmap;
}

QPixmap maskedCheckerBoardPixmap(const QSize &size, const QColor &color, int cell, bool dark)
{
    const QString key = QString("checker_board_masked/%1/%2/%3/%4/%5")
                            .arg(size.width())
                            .arg(size.height())
                            .arg(color.name(QColor::HexArgb))
                            .arg(cell)
                            .arg(dark);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = QPixmap(size);
        QPainter painter(&pixmap);
        painter.fillRect(pixmap.rect(), QBrush(checkerBoardPixmap(cell, dark)));
        painter.fillRect(pixmap.rect(), color);
        painter.end();
        QPixmapCache::insert(key, pixmap);
    }
    return pixmap;
}

QImage shadowTileImage(int cornerRadius, int shadowWidth, double devicePixelRatio)
{
    const int side = qRound((2 * cornerRadius + 3 * shadowWidth + 1) * devicePixelRatio);
    const double innerSide = shadowWidth + 2 * cornerRadius + 1;
    const QPainterPath square = roundedPath(QRectF(shadowWidth, shadowWidth, innerSide, innerSide), cornerRadius);

    QImage tile(side, side, QImage::Format_ARGB32_Premultiplied);
    tile.setDevicePixelRatio(devicePixelRatio);
    tile.fill(0);
    {
        QPainter painter(&tile);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillPath(square, Qt::black);
    }
    qt_blurImage(tile, 16 * shadowWidth / 10 * devicePixelRatio, true);

    QPainter painter(&tile); // only the halo is to remain
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillPath(square, Qt::transparent);
    return tile;
}

void drawDropShadow(QPainter *painter, const ImageDecoration &decoration)
{
    const int w = decoration.shadowWidth;
    if (w <= 0)
        return;
    const double ratio = painter->device()->devicePixelRatioF();
    const QSize size = logicalSizeOf(painter->device());
    QImage tile = cachedShadowTile(clampCornerRadius(decoration.cornerRadius, size.width(), size.height()), w, ratio);
    const int tileWidth = qRound(tile.width() / ratio);
    const int tileHeight = qRound(tile.height() / ratio);
    {
        QPainter tinter(&tile);
        tinter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
        tinter.fillRect(0, 0, tileWidth + 1, tileHeight + 1, decoration.shadowColor);
    }

    const int width = size.width();
    const int height = size.height();
    const int middleX = tileWidth / 2;
    const int middleY = tileHeight / 2;
    const int cornerWidth = qMin(middleX, width / 2);
    const int cornerHeight = qMin(middleY, height / 2);
    const int innerWidth = width - 2 * cornerWidth;
    const int innerHeight = height - 2 * cornerHeight;

    painter->save();
    painter->setRenderHint(QPainter::SmoothPixmapTransform, false);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    const auto drawPiece = [&](const QRect &target, const QRect &source) {
        const QRect pixels(qRound(source.x() * ratio), qRound(source.y() * ratio), qRound(source.width() * ratio),
                           qRound(source.height() * ratio));
        if (!target.isEmpty())
            painter->drawImage(target, tile, pixels);
    };
    // The corners as they are, the edges stretched from the middle of the tile.
    drawPiece({0, 0, cornerWidth, cornerHeight}, {0, 0, cornerWidth, cornerHeight});
    drawPiece({0, cornerHeight, w, innerHeight}, {0, middleY, w, 1});
    drawPiece({0, height - cornerHeight, cornerWidth, cornerHeight},
              {0, tileHeight - cornerHeight, cornerWidth, cornerHeight});
    drawPiece({cornerWidth, height - w, innerWidth, w}, {middleX, tileHeight - w, 1, w});
    drawPiece({width - cornerWidth, height - cornerHeight, cornerWidth, cornerHeight},
              {tileWidth - cornerWidth, tileHeight - cornerHeight, cornerWidth, cornerHeight});
    drawPiece({width - w, cornerHeight, w, innerHeight}, {tileWidth - w, middleY, w, 1});
    drawPiece({width - cornerWidth, 0, cornerWidth, cornerHeight},
              {tileWidth - cornerWidth, 0, cornerWidth, cornerHeight});
    drawPiece({cornerWidth, 0, innerWidth, w}, {middleX, 0, 1, w});
    painter->restore();
}

QImage addBorderAndShadow(const QImage &image, ImageDecoration decoration)
{
    if (image.isNull())
        return image;
    decoration.shadowWidth = qMax(decoration.shadowWidth, 0);
    decoration.borderWidth = qMax(decoration.borderWidth, 0);
    const int border = decoration.borderWidth;
    if (decoration.shadowWidth == 0 && border == 0 && decoration.cornerRadius == 0 &&
        (decoration.backgroundColor == QColor(Qt::transparent) || !hasTransparentPixel(image)))
        return image;

    const int margin = decoration.shadowWidth + border;
    const double ratio = image.devicePixelRatio();
    const int extra = qRound(ratio * 2 * margin);
    QImage result(image.width() + extra, image.height() + extra,
                  canPaintColorsOn(image) ? image.format() : QImage::Format_ARGB32_Premultiplied);
    if (result.isNull())
        return image; // no memory for so large a frame: the picture matters more
    result.setDevicePixelRatio(ratio);
    result.fill(decoration.backgroundColor);

    const QRectF rect(QPointF(margin, margin), QSizeF(qRound(image.width() / ratio), qRound(image.height() / ratio)));
    const int radius = clampCornerRadius(decoration.cornerRadius, int(rect.width()), int(rect.height()));
    QPainter painter(&result);
    painter.setRenderHint(QPainter::Antialiasing);
    if (decoration.shadowWidth > 0) {
        decoration.shadowColor = colorFromSetting(decoration.shadowColor, keys::outputShadowColor);
        decoration.cornerRadius = radius + border; // the shadow begins where the border ends
        drawDropShadow(&painter, decoration);
    }
    if (border > 0) {
        // Under the smooth corners of an opaque image the border goes on, or the background would shine through.
        const int underlap = radius > 0 && !hasTransparentPixel(image) ? 1 : 0;
        fillBetween(&painter, rect.adjusted(-border, -border, border, border), radius + border,
                    rect.adjusted(underlap, underlap, -underlap, -underlap), radius - underlap,
                    colorFromSetting(decoration.borderColor, keys::outputBorderColor));
    }
    if (radius > 0)
        painter.setClipPath(roundedPath(rect, radius));
    painter.drawImage(QPointF(margin, margin), image);
    return result;
}

int clampCornerRadius(int radius, int width, int height) { return qMin(radius, qMin(width, height) / 2); }

void drawRoundedRing(QPainter *painter, const QRect &rect, int width, const QColor &color, double radius)
{
    fillBetween(painter, rect, radius, rect.adjusted(width, width, -width, -width), radius - width, color);
}

void drawRectShadow(QPainter *painter, const QRect &rect, int radius, int width, const QColor &color)
{
    const QRect outer = rect.adjusted(-width, -width, width, width);
    if (radius > 0) {
        fillBetween(painter, outer, radius + width, rect, radius, color);
        return;
    }
    for (const QRect &part : QRegion(outer) - rect)
        painter->fillRect(part, color);
}

QPixmap tintedPixmap(const QPixmap &pixmap, const QColor &color) { return tinted(pixmap, color); }

QImage tintedImage(const QImage &image, const QColor &color) { return tinted(image, color); }

QPixmap invertedPixmap(const QPixmap &pixmap)
{
    QPixmap inverted = pixmap;
    QPainter painter(&inverted);
    painter.setCompositionMode(QPainter::RasterOp_NotDestination);
    painter.fillRect(inverted.rect(), Qt::white);
    return inverted;
}

bool hasTransparentPixel(const QImage &image)
{
    if (!image.hasAlphaChannel())
        return false;
    if (!hasAlphaByteAtEnd(image.format()))
        return hasTransparentPixel(image.convertToFormat(QImage::Format_ARGB32));

    constexpr quint32 alphaMask = 0xFF000000;
    const int width = image.width(); // a call in the inner loop would take ten times as long
    for (int y = 0; y < image.height(); ++y) {
        const auto *line = reinterpret_cast<const quint32 *>(image.constScanLine(y));
        quint32 common = alphaMask;
        for (int x = 0; x < width; ++x)
            common &= line[x];
        if (common != alphaMask)
            return true;
    }
    return false;
}
