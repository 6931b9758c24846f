#pragma once

#include "ui/filters/imagefilters.h"

#include <QImage>
#include <QRectF>

class QPainter;

// A picture of the scene at any resolution, or what is kept of it.
struct ScenePicture
{
    ScenePicture() = default;
    ScenePicture(const QImage &image, const QRectF &area) : ScenePicture(image, area, area) {}
    ScenePicture(const QImage &image, const QRectF &area, const QRectF &wholeArea)
        : image(image), area(area), wholeArea(wholeArea)
    {
    }

    QImage image;
    QRectF area;      // of the scene that the image shows
    QRectF wholeArea; // of which that is all or a part

    ImagePart part() const; // of a picture of the whole area
    bool covers(const QRectF &sceneRect) const;
    void keepOnly(const QRectF &sceneRect); // gives back the memory of the rest
    // Draws what lies in the rectangle, and perhaps a little more, with a painter in scene coordinates.
    void draw(QPainter *painter, const QRectF &sceneRect, bool smooth) const;

private:
    void drawEnlarged(QPainter *painter, const QRect &pixels) const; // with sharp borders
    QRect pixelsOf(const QRectF &sceneRect, int margin) const;
    QRectF areaOf(const QRect &pixels) const;
};
