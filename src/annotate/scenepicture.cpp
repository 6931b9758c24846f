#include "annotate/scenepicture.h"

#include "annotate/devicelayer.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

QRect ScenePicture::pixelsOf(const QRectF &sceneRect, int margin) const
{
    const double scaleX = image.width() / area.width();
    const double scaleY = image.height() / area.height();
    const QRectF part = sceneRect.translated(-area.topLeft());
    const QRectF pixels(part.x() * scaleX, part.y() * scaleY, part.width() * scaleX, part.height() * scaleY);
    return pixels.toAlignedRect().adjusted(-margin, -margin, margin, margin) & image.rect();
}

QRectF ScenePicture::areaOf(const QRect &pixels) const
{
    const double width = area.width() / image.width();
    const double height = area.height() / image.height();
    return {area.x() + pixels.x() * width, area.y() + pixels.y() * height, pixels.width() * width,
            pixels.height() * height};
}

ImagePart ScenePicture::part() const
{
    const double scaleX = image.width() / area.width();
    const double scaleY = image.height() / area.height();
    const QPointF offset = area.topLeft() - wholeArea.topLeft();
    return {QPointF(offset.x() * scaleX, offset.y() * scaleY).toPoint(),
            QSizeF(wholeArea.width() * scaleX, wholeArea.height() * scaleY).toSize()};
}

bool ScenePicture::covers(const QRectF &sceneRect) const
{
    const QRectF wanted = sceneRect & wholeArea;
    constexpr double rounding = 0.01;
    return !image.isNull() &&
           (wanted.isEmpty() || area.adjusted(-rounding, -rounding, rounding, rounding).contains(wanted));
}

void ScenePicture::keepOnly(const QRectF &sceneRect)
{
    if (image.isNull())
        return;
    constexpr int neighbours = 2; // for smooth edges
    const QRect pixels = pixelsOf(sceneRect, neighbours);
    if (pixels.isEmpty() || pixels == image.rect())
        return;
    area = areaOf(pixels);
    image = image.copy(pixels);
}

void ScenePicture::draw(QPainter *painter, const QRectF &sceneRect, bool smooth) const
{
    if (image.isNull())
        return;
    constexpr int neighbours = 2; // smooth scaling mixes them in
    const QRect pixels = pixelsOf(sceneRect, neighbours);
    if (pixels.isEmpty())
        return;
    const double scale = std::sqrt(std::abs(painter->combinedTransform().determinant())) * area.width() / image.width();
    constexpr double barelyEnlarged = 1.01;
    if (!smooth && scale > barelyEnlarged) {
        drawEnlarged(painter, pixels);
        return;
    }
    painter->setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter->drawImage(areaOf(pixels), image, pixels);
}

// The framework rounds the borders of enlarged pixels from where it begins, otherwise in each part of the window.
void ScenePicture::drawEnlarged(QPainter *painter, const QRect &pixels) const
{
    DeviceLayer layer(painter, areaOf(pixels));
    if (layer.isEmpty())
        return;
    const QImage::Format format = image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32;
    const QImage source = image.copy(pixels).convertToFormat(format);
    QImage &enlarged = layer.pixels(format);
    const QTransform toSource = layer.toPicture().inverted() * QTransform::fromTranslate(-area.x(), -area.y()) *
                                QTransform::fromScale(image.width() / area.width(), image.height() / area.height()) *
                                QTransform::fromTranslate(-pixels.x(), -pixels.y());
    constexpr double rounding = 1e-6;
    const auto indexOf = [](double position, int count) { return qBound(0, int(position + rounding), count - 1); };
    const auto *firstPixel = reinterpret_cast<const QRgb *>(source.constBits());
    const qsizetype stride = source.bytesPerLine() / qsizetype(sizeof(QRgb));

    // Upright or turned by right angles, each column of the window adds the same to all lines.
    const bool isUpright = toSource.m12() == 0 && toSource.m21() == 0;
    const bool isOnItsSide = toSource.m11() == 0 && toSource.m22() == 0;
    std::vector<qsizetype> offsets(isUpright || isOnItsSide ? size_t(enlarged.width()) : 0);
    for (size_t x = 0; x < offsets.size(); ++x) {
        const QPointF place = toSource.map(QPointF(double(x) + 0.5, 0.5));
        offsets[x] = isUpright ? indexOf(place.x(), source.width()) : stride * indexOf(place.y(), source.height());
    }
    qsizetype formerStart = -1;
    for (int y = 0; y < enlarged.height(); ++y) {
        auto *line = reinterpret_cast<QRgb *>(enlarged.scanLine(y));
        const QPointF place = toSource.map(QPointF(0.5, y + 0.5));
        if (offsets.empty()) {
            for (int x = 0; x < enlarged.width(); ++x) {
                const int column = indexOf(place.x() + x * toSource.m11(), source.width());
                const int row = indexOf(place.y() + x * toSource.m12(), source.height());
                line[x] = firstPixel[row * stride + column];
            }
            continue;
        }
        const qsizetype start =
            isUpright ? stride * indexOf(place.y(), source.height()) : indexOf(place.x(), source.width());
        if (std::exchange(formerStart, start) == start)
            std::copy_n(line - enlarged.bytesPerLine() / qsizetype(sizeof(QRgb)), enlarged.width(), line);
        else
            std::transform(offsets.cbegin(), offsets.cend(), line,
                           [from = firstPixel + start](qsizetype offset) { return from[offset]; });
    }
    layer.drawOn(painter, QPainter::CompositionMode_SourceOver);
}
