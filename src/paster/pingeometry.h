#pragma once

#include "settings/globals.h"
#include "utils/images/anchor.h"

#include <QPoint>
#include <QRect>
#include <QSize>
#include <QTransform>

// The sizes of a pinned window and how its view shows the picture. A plain value: Paster::pinGeometry() fills it.
//
//   window = picture at its zoom, turned, with the margin of its shadow on every side
//
// A thumbnail is a window that shows a part of the picture, with a frame between the part and the margin.
struct PinGeometry
{
    QSize frame; // the picture as it is, in logical pixels
    double zoom = 1.0;
    int rotation = 0;
    bool mirroredX = false;
    bool mirroredY = false;
    bool thumbnail = false;
    int largestSide = 0; // that the shown picture may have; 0: no limit

    static int shadowMargin(double scale = uiScale) { return scaled(12, scale); }
    static int thumbnailFrameWidth(double scale = uiScale) { return scaled(2, scale); }
    static int smallestSide() { return scaled(20); } // of a shown picture
    int margin() const { return shadowMargin() + (thumbnail ? thumbnailFrameWidth() : 0); }

    bool isTurned() const { return rotation % 180 != 0; } // width and height are exchanged
    QSizeF scaledSize() const;                            // of the whole picture as it is shown
    QSize scaledSizeRounded() const;
    QSize windowSize() const; // for the whole picture

    // The view's transform. The shown picture begins at the shadow's margin, whichever way it is turned.
    QTransform viewTransform() const;

    double maxZoom() const;
    double minZoom() const;
    double clampZoom(double zoom) const;     // to whole pixels of the longer side, up to the largest zoom
    double steppedZoom(double delta) const;  // the next one in tenths
    double fitZoom(const QSize &area) const; // at which the turned picture fills the area
    QSize sizeAtZoom(double zoom) const;     // of the picture once that zoom is set

    QSize minWindowSize() const;
    QSize maxWindowSize() const;
};

// The picture with the handle's edges moved by the offset, but not so far that it gets smaller than allowed.
QRect draggedByHandle(const QRect &picture, AnchorPos handle, const QPoint &offset, const QSize &smallest);

// The picture with another size; the edges that the handle doesn't move stay.
QRect resizedByHandle(const QRect &picture, AnchorPos handle, const QSize &size);

// Thumbnails. Rectangles are in coordinates of the full window.

// The part that a thumbnail of the size around the point shows.
QRect thumbnailCrop(const QSize &fullWindow, const QPoint &center, const QSize &size);
// The thumbnail's window for a part that was chosen in a window of the given size.
QRect thumbnailWindowRect(const QRect &crop, const QSize &window);
// The transform that shows what begins at the point of the full window; `scroll` is how its view was scrolled.
QTransform thumbnailTransform(const QTransform &fullView, const QTransform &scroll, const QPoint &topLeft);
