#pragma once

#include <QImage>
#include <QPainter>
#include <QTransform>

// A transparent picture over a part of what a painter draws on, pixel for pixel. What
// is composed in it has the coordinates of the painter and comes onto it in one piece.
class DeviceLayer
{
public:
    DeviceLayer() = default;
    DeviceLayer(QPainter *target, const QRectF &area);

    bool isEmpty() const { return m_image.isNull(); }
    bool isCut() const { return m_isCut; } // a part of the area lies beside the device
    QRectF area() const;                   // all of it, in the coordinates of the target
    const QImage &image() const { return m_image; }
    const QTransform &toPicture() const { return m_toPicture; } // from the coordinates of the target
    void setImage(const QImage &image) { m_image = image; }     // of the same size
    QImage &pixels(QImage::Format format)                       // all of them are to be filled in
    {
        m_image.reinterpretAsFormat(format);
        return m_image;
    }

    template <typename Draw> void paint(const Draw &draw)
    {
        QPainter painter(&m_image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setWorldTransform(m_toPicture);
        draw(&painter);
    }
    void keepInside(const DeviceLayer &mask); // of the same size
    // A target that has been moved, turned or scaled since takes the picture along.
    bool fits(const QPainter *target) const; // pixel for pixel
    void drawOn(QPainter *target, QPainter::CompositionMode mode) const;

private:
    QImage m_image;
    QPoint m_pos;           // on the target, in its pixels
    QTransform m_toDevice;  // from the coordinates of the painter to pixels of the target
    QTransform m_toPicture; // to pixels of the picture
    bool m_isCut = false;
};

// All that a painter can draw on, in its coordinates
QRectF areaOnDevice(const QPainter *painter);

// Lets a painter draw in the pixels of its device; save it before.
void usePixelCoordinates(QPainter *painter);
