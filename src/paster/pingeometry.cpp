/*
 * Works out how large a pinned picture and its window are at a zoom, which zooms are allowed, and
 * where thumbnails and dragged edges lie. Sizes go from the frame through zoom and turn to whole
 * pixels, and the margin is added last. Questions about another zoom are answered on a copy, so no
 * method changes the object. minZoom() depends on maxZoom(), and steppedZoom() on both and on
 * clampZoom(), so a change to one limit also moves the steps.
 */
#include "paster/pingeometry.h"

#include "snipper/areageometry.h"

#include <cmath>

namespace {

constexpr double largestZoom = 10.0;

double inTenths(double zoom) { return std::round(10 * zoom) * 0.1; }

QSize turnedIf(bool isTurned, const QSize &size) { return isTurned ? size.transposed() : size; }

QSize withMargin(const QSize &size, int margin) { return size + QSize(2 * margin, 2 * margin); }

// Where a length begins that is centred on a point and stays within the margin.
int centeredStart(int center, int length, int whole, int margin)
{
    // For a whole of 100, a margin of 12 and a length of 11, a center of 50 gives 45, 10 gives 12,
    // and 90 gives 77.
    const int start = std::max(center - (length - 1) / 2, margin);
    return std::min(start, whole - margin - length);
}

} // namespace

QSizeF PinGeometry::scaledSize() const
{
    const QSizeF size = QSizeF(frame) * zoom;
    return isTurned() ? size.transposed() : size;
}

QSize PinGeometry::scaledSizeRounded() const
{
    const QSizeF size = scaledSize();
    return {int(std::round(size.width())), int(std::round(size.height()))};
}

QSize PinGeometry::windowSize() const { return withMargin(scaledSizeRounded(), shadowMargin()); }

QTransform PinGeometry::viewTransform() const
{
    QTransform turned;
    turned.rotate(rotation);
    // Qt applies the last call first: a picture is mirrored and scaled before it is turned.
    turned.scale(mirroredX ? -zoom : zoom, mirroredY ? -zoom : zoom);
    // Turning moves the picture off the origin: 100 × 50 at 90° covers x from -50 to 0, so it is
    // pushed right by 50 plus the margin.
    const QPointF begin = turned.mapRect(QRectF(QPointF(), frame)).topLeft();
    return turned * QTransform::fromTranslate(shadowMargin() - begin.x(), shadowMargin() - begin.y());
}

double PinGeometry::maxZoom() const
{
    const int longerSide = std::max(frame.width(), frame.height());
    if (largestSide <= 0 || longerSide <= 0)
        return largestZoom;
    return std::min(largestZoom, double(largestSide) / longerSide);
}

double PinGeometry::minZoom() const
{
    constexpr double nearlyATenth = 0.095;
    const int shorterSide = std::min(frame.width(), frame.height());
    if (shorterSide <= 0)
        return 1.0;
    // With a smallest side of 20, a shorter side of 40 gives 0.5. A side of 10 would ask for 2,
    // but 1.0 is the cap.
    const double zoom = std::min({1.0, double(smallestSide()) / shorterSide, maxZoom()});
    return zoom >= nearlyATenth && zoom < 0.1 ? 0.1 : zoom;
}

double PinGeometry::clampZoom(double wanted) const
{
    const int longerSide = std::max(frame.width(), frame.height());
    // A longer side of 333 at 0.5 would be 166.5 pixels; it becomes 167, so the zoom is 167 / 333.
    // The lower limit isn't applied here.
    return longerSide > 0 ? std::min(maxZoom(), std::round(wanted * longerSide) / longerSide) : wanted;
}

double PinGeometry::steppedZoom(double delta) const
{
    constexpr double noticeable = 0.005;
    if (delta == 0)
        return zoom;
    const double start = inTenths(zoom);
    double candidate = clampZoom(std::max(start, minZoom()));
    for (int step = 0;; ++step) {
        // From 1.26 upwards, the start 1.3 already fits. Downwards it lies on the wrong side, and
        // the loop goes on to 1.2 with a delta of -0.1.
        if (std::abs(candidate - zoom) >= noticeable && (candidate > zoom) == (delta > 0))
            return candidate;
        const double wanted = inTenths(start + step * delta);
        if (delta < 0 && wanted < minZoom())
            return minZoom();
        candidate = clampZoom(wanted);
        // Equality is exact here, since clampZoom() returns maxZoom() itself at the limit; this
        // ends the upward search.
        if (delta > 0 && candidate == maxZoom())
            return candidate;
    }
}

double PinGeometry::fitZoom(const QSize &area) const
{
    if (frame.isEmpty())
        return 1.0;
    // The area is turned back instead of the frame: 400 × 200 at 90° in an area of 300 × 600 gives
    // 600 / 400 = 1.5.
    const QSize unturned = turnedIf(isTurned(), area);
    return frame.width() < frame.height() ? double(unturned.height()) / frame.height()
                                          : double(unturned.width()) / frame.width();
}

QSize PinGeometry::sizeAtZoom(double wanted) const
{
    PinGeometry zoomed = *this;
    zoomed.zoom = clampZoom(wanted);
    return zoomed.scaledSizeRounded();
}

QSize PinGeometry::minWindowSize() const
{
    PinGeometry smallest = *this;
    smallest.zoom = minZoom();
    const QSize size = smallest.scaledSizeRounded();
    if (!thumbnail)
        return withMargin(size, margin());
    const int side = std::min({size.width(), size.height(), smallestSide()});
    return withMargin({side, side}, margin());
}

QSize PinGeometry::maxWindowSize() const { return withMargin({largestSide, largestSide}, shadowMargin()); }

QRect draggedByHandle(const QRect &picture, AnchorPos handle, const QPoint &offset, const QSize &smallest)
{
    const Qt::Edges edges = edgesOfHandle(handle);
    QRect dragged = picture;
    // QRect::right() is the last pixel inside, hence the 1: with right at 99 and a smallest width
    // of 20, left stops at 80.
    if (edges.testFlag(Qt::LeftEdge))
        dragged.setLeft(std::min(picture.left() + offset.x(), picture.right() - smallest.width() + 1));
    if (edges.testFlag(Qt::RightEdge))
        dragged.setRight(std::max(picture.right() + offset.x(), picture.left() + smallest.width() - 1));
    if (edges.testFlag(Qt::TopEdge))
        dragged.setTop(std::min(picture.top() + offset.y(), picture.bottom() - smallest.height() + 1));
    if (edges.testFlag(Qt::BottomEdge))
        dragged.setBottom(std::max(picture.bottom() + offset.y(), picture.top() + smallest.height() - 1));
    return dragged;
}

QRect resizedByHandle(const QRect &picture, AnchorPos handle, const QSize &size)
{
    const Qt::Edges edges = edgesOfHandle(handle);
    QRect resized(picture.topLeft(), size);
    if (edges.testFlag(Qt::LeftEdge))
        resized.moveRight(picture.right());
    if (edges.testFlag(Qt::TopEdge))
        resized.moveBottom(picture.bottom());
    return resized;
}

QRect thumbnailCrop(const QSize &fullWindow, const QPoint &center, const QSize &size)
{
    const int margin = PinGeometry::shadowMargin();
    const int taken = 2 * (margin + PinGeometry::thumbnailFrameWidth());
    const QSize crop = size.boundedTo(fullWindow - QSize(taken, taken));
    return {QPoint(centeredStart(center.x(), crop.width(), fullWindow.width(), margin),
                   centeredStart(center.y(), crop.height(), fullWindow.height(), margin)),
            crop};
}

QRect thumbnailWindowRect(const QRect &crop, const QSize &window)
{
    const int shadow = PinGeometry::shadowMargin();
    const int margin = shadow + PinGeometry::thumbnailFrameWidth();
    const QRect picture = QRect(QPoint(), window).adjusted(shadow, shadow, -shadow, -shadow);
    return (crop & picture).adjusted(-margin, -margin, margin, margin);
}

QTransform thumbnailTransform(const QTransform &fullView, const QTransform &scroll, const QPoint &topLeft)
{
    // Without scrolling, a top left of (30, 40) moves the view by (-30, -40), which brings that
    // point to the origin.
    const QPoint offset = scroll.map(-topLeft);
    return fullView * QTransform::fromTranslate(offset.x(), offset.y());
}
