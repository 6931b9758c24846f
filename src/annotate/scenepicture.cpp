#include "annotate/scenepicture.h"

#include <QPainter>

#include <cmath>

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
    QRectF target = areaOf(pixels);
    if (!smooth) {
        // Enlarged pixels that end in the middle of one of the device would end elsewhere in each part of the window.
        constexpr double rounding = 1.0 / 16;
        const double beside = rounding / std::sqrt(std::abs(painter->combinedTransform().determinant()));
        target.translate(beside, beside);
    }
    painter->setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter->drawImage(target, image, pixels);
}
