#include "annotate/devicelayer.h"

void usePixelCoordinates(QPainter *painter)
{
    const double ratio = painter->device()->devicePixelRatioF();
    painter->setWorldTransform(QTransform::fromScale(1 / ratio, 1 / ratio));
}

namespace {

QRect pixelsOf(const QPaintDevice *device)
{
    // Images tell their size in pixels, widgets in their own units.
    const bool isWidget = device->devType() == QInternal::Widget;
    const QSize size = QSize(device->width(), device->height()) * (isWidget ? device->devicePixelRatioF() : 1.0);
    return {QPoint(), size};
}

} // namespace

QRectF areaOnDevice(const QPainter *painter)
{
    return painter->combinedTransform().inverted().mapRect(QRectF(pixelsOf(painter->device())));
}

DeviceLayer::DeviceLayer(QPainter *target, const QRectF &area)
{
    m_toDevice = target->combinedTransform();
    const QRect wanted = m_toDevice.mapRect(area).toAlignedRect();
    const QRect pixels = wanted & pixelsOf(target->device());
    m_isCut = pixels != wanted;
    if (pixels.isEmpty())
        return;
    m_pos = pixels.topLeft();
    m_toPicture = m_toDevice * QTransform::fromTranslate(-m_pos.x(), -m_pos.y());
    m_image = QImage(pixels.size(), QImage::Format_ARGB32_Premultiplied);
    m_image.fill(Qt::transparent);
}

QRectF DeviceLayer::area() const { return m_toPicture.inverted().mapRect(QRectF(m_image.rect())); }

void DeviceLayer::keepInside(const DeviceLayer &mask)
{
    QPainter painter(&m_image);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.drawImage(0, 0, mask.m_image);
}

bool DeviceLayer::fits(const QPainter *target) const { return target->combinedTransform() == m_toDevice; }

void DeviceLayer::drawOn(QPainter *target, QPainter::CompositionMode mode) const
{
    const bool isMoved = !fits(target);
    const QTransform movement = m_toDevice.inverted() * target->combinedTransform();
    target->save();
    usePixelCoordinates(target);
    if (isMoved) {
        target->setWorldTransform(movement, true);
        target->setRenderHint(QPainter::SmoothPixmapTransform);
    }
    target->setOpacity(1.0);
    target->setCompositionMode(mode);
    target->drawImage(m_pos, m_image);
    target->restore();
}
