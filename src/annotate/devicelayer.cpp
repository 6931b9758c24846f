#include "annotate/devicelayer.h"

void usePixelCoordinates(QPainter *painter)
{
    const double ratio = painter->device()->devicePixelRatioF();
    painter->setWorldTransform(QTransform::fromScale(1 / ratio, 1 / ratio));
}

DeviceLayer::DeviceLayer(QPainter *target, const QRectF &area)
{
    const QPaintDevice *device = target->device();
    const double ratio = device->devicePixelRatioF();
    // Images tell their size in pixels, widgets in their own units.
    const bool isWidget = device->devType() == QInternal::Widget;
    const QSize size = QSize(device->width(), device->height()) * (isWidget ? ratio : 1.0);

    const QTransform toPixels = target->combinedTransform();
    const QRect pixels = toPixels.mapRect(area).toAlignedRect() & QRect(QPoint(), size);
    if (pixels.isEmpty())
        return;
    m_pos = pixels.topLeft();
    m_transform = toPixels * QTransform::fromTranslate(-m_pos.x(), -m_pos.y());
    m_image = QImage(pixels.size(), QImage::Format_ARGB32_Premultiplied);
    m_image.fill(Qt::transparent);
}

QRectF DeviceLayer::area() const { return m_transform.inverted().mapRect(QRectF(m_image.rect())); }

void DeviceLayer::keepInside(const DeviceLayer &mask)
{
    QPainter painter(&m_image);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.drawImage(0, 0, mask.m_image);
}

void DeviceLayer::drawOn(QPainter *target, QPainter::CompositionMode mode) const
{
    target->save();
    usePixelCoordinates(target);
    target->setOpacity(1.0);
    target->setCompositionMode(mode);
    target->drawImage(m_pos, m_image);
    target->restore();
}
