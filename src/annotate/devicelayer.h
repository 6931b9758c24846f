#pragma once

#include <QImage>
#include <QPainter>
#include <QTransform>

// A transparent picture over a part of what a painter draws on, pixel for pixel. What
// is composed in it has the coordinates of the painter and comes onto it in one piece.
class DeviceLayer
{
public:
    DeviceLayer(QPainter *target, const QRectF &area);

    bool isEmpty() const { return m_image.isNull(); }
    QRectF area() const; // all of it, in the coordinates of the target

    template <typename Draw> void paint(const Draw &draw)
    {
        QPainter painter(&m_image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setWorldTransform(m_transform);
        draw(&painter);
    }
    void keepInside(const DeviceLayer &mask); // of the same size
    void drawOn(QPainter *target, QPainter::CompositionMode mode) const;

private:
    QImage m_image;
    QPoint m_pos; // on the target, in its pixels
    QTransform m_transform;
};

// Lets a painter draw in the pixels of its device; save it before.
void usePixelCoordinates(QPainter *painter);
