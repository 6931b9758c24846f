#pragma once

#include <QList>
#include <QPoint>
#include <QRect>

#include <functional>

// The handle, edge or button of a rectangle that lies under a point. The first
// eight are also the order of the handle points of a rectangle. Reads as an int,
// since annotation items add, store and compare handles by number.
namespace AnchorCodes {
enum Anchor : int {
    TopLeft = 0,
    TopRight = 1,
    BottomRight = 2,
    BottomLeft = 3,
    Top = 4,
    Right = 5,
    Bottom = 6,
    Left = 7,
    Move = 8,
    Inside = 9,
    Rotate = 10,
    PlusButton = 11,
    MinusButton = 12,
    CloseButton = 13,
    RestartButton = 14,
    MoveAll = 15,
    NoAnchor = 16
};
}
using AnchorPos = AnchorCodes::Anchor;

using PointConstraint = std::function<QPoint(const QPoint &)>;

// The handle under the point. Points at least innerMargin inside every edge are
// Inside, points beyond outerMargin NoAnchor; a negative outerMargin has no limit.
AnchorPos areaAnchorAt(const QRect &area, const QPoint &point, int innerMargin, int outerMargin);

// The area that results from dragging a handle of startRect so that the dragged
// area is rect: kept at the ratio (width / height) when that is positive, within
// maxSize where that is positive, and with its moving corner inside valid bounds.
QRect getModifiedRect(const QRect &rect, double ratio, AnchorPos anchor, const QRect &startRect, const QRect &bounds,
                      const QSize &maxSize);
QRect getModifiedRect(const QRect &rect, double ratio, AnchorPos anchor, const QRect &startRect,
                      const PointConstraint &constraint, const QSize &maxSize);

// Places a rectangle of rect's size with the corner opposite to the anchor at
// fixedPoint and shrinks it until its moving corner satisfies the constraint.
QRect resizeRectByAnchor(const QRect &rect, const PointConstraint &constraint, bool keepRatio, AnchorPos anchor,
                         const QPoint &fixedPoint);

// Shrinks the area about its own centre until it fits the bounds.
QRect clampCentredArea(const QRect &area, const QRect &bounds, bool keepRatio);

// Shortens the rectangle to the size of the bounds and moves it inside them.
void confineRect(QRect &rect, const QRect &bounds);

// The size that has the ratio (width / height), led by the dragged edge, the
// anchor being an AnchorPos. The maximum counts when both its sides are positive.
QSize adjustSizeForAspectRatio(const QSize &size, int anchor, const QSize &maximum, double ratio);
QSizeF adjustSizeFForAspectRatio(const QSizeF &size, int anchor, const QSizeF &maximum, double ratio);

// The four corners clockwise from the top left, then the middles of the edges
// clockwise from the top.
QList<QPointF> rectHandlePoints(const QRectF &rect);

// Points on a spiral around the centre, for trying one position after the other.
QList<QPointF> spiralPoints(const QPointF &center, int count, double angleStep, double spacing);
