#pragma once

#include <QImage>
#include <QRectF>

class QPainter;

// A picture of the scene at any resolution, or what is kept of it.
struct ScenePicture
{
    ScenePicture() = default;
    ScenePicture(const QImage &image, const QRectF &area) : image(image), area(area), wholeArea(area) {}

    QImage image;
    QRectF area;      // of the scene that the image shows
    QRectF wholeArea; // that it showed when it was made

    bool covers(const QRectF &sceneRect) const;
    void keepOnly(const QRectF &sceneRect); // gives back the memory of the rest
    // Draws what lies in the rectangle, and perhaps a little more, with a painter in scene coordinates.
    void draw(QPainter *painter, const QRectF &sceneRect, bool smooth) const;

private:
    QRect pixelsOf(const QRectF &sceneRect, int margin) const;
    QRectF areaOf(const QRect &pixels) const;
};
