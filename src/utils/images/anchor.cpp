/*
 * Computes what becomes of a rectangle when one of its handles is dragged, and which handle lies
 * under a point. In getModifiedRect the size is settled first, by ratio and maximum; then the
 * corner opposite to the handle is taken from startRect, and resizeRectByAnchor spans the area
 * from there to a corner that the constraint accepts. The functions share no state. QRect counts
 * its right and bottom edges as part of the area, so a width is right - left + 1.
 */
#include "utils/images/anchor.h"

#include <QtMath>

namespace {

struct FixedCorner
{
    bool isRight;
    bool isBottom;
};

// The corner that stays when a handle is dragged.
FixedCorner fixedCornerFor(AnchorPos anchor)
{
    // An edge handle has two corners that could stay; one of them is chosen, for Top the bottom
    // left and for Left the top right. Right and Bottom keep the top left, like BottomRight.
    switch (anchor) {
    case AnchorPos::TopLeft:
        return {true, true};
    case AnchorPos::TopRight:
    case AnchorPos::Top:
        return {false, true};
    case AnchorPos::BottomLeft:
    case AnchorPos::Left:
        return {true, false};
    default:
        return {false, false};
    }
}

bool isVerticalEdgeDrag(int anchor) { return anchor == AnchorPos::Top || anchor == AnchorPos::Bottom; }

bool isHorizontalEdgeDrag(int anchor) { return anchor == AnchorPos::Right || anchor == AnchorPos::Left; }

QPoint clampToBounds(const QPoint &point, const QRect &bounds)
{
    // Invalid bounds, such as a default QRect, mean no limit. qBound also needs its lower limit
    // not to exceed the upper one.
    if (!bounds.isValid())
        return point;
    return {qBound(bounds.left(), point.x(), bounds.right()), qBound(bounds.top(), point.y(), bounds.bottom())};
}

// Takes the full width if the height that goes with it fits, else the full height. In 100x100 a
// ratio of 2 gives 100x50, a ratio of 0.5 gives 50x100. The lower bound of 1 keeps an extreme
// ratio from rounding a side to 0.
QSize largestWithRatio(const QSize &maximum, double ratio)
{
    if (maximum.width() / ratio <= maximum.height())
        return {maximum.width(), qBound(1, qRound(maximum.width() / ratio), maximum.height())};
    return {qBound(1, qRound(maximum.height() * ratio), maximum.width()), maximum.height()};
}

} // namespace

AnchorPos areaAnchorAt(const QRect &area, const QPoint &point, int innerMargin, int outerMargin)
{
    const int m = innerMargin;
    if (m >= 0 && point.x() >= area.left() + m && point.x() <= area.right() - m && point.y() >= area.top() + m &&
        point.y() <= area.bottom() - m)
        return AnchorPos::Inside;
    if (outerMargin >= 0 && !area.adjusted(-outerMargin, -outerMargin, outerMargin, outerMargin).contains(point))
        return AnchorPos::NoAnchor;

    // How far the point lies beyond the inner margin, towards each edge; negative means not yet
    // there. With edges at 100 and 199, a margin of 10 and x = 105, left is 5 and right is -84, so
    // the column is 0. In an area narrower than two margins both can be positive: then the larger
    // one wins, and a tie goes to the right or the bottom.
    const int left = m + area.left() - point.x();
    const int right = m + point.x() - area.right();
    const int top = m + area.top() - point.y();
    const int bottom = m + point.y() - area.bottom();
    const int column = left >= 0 && right < left ? 0 : right >= 0 ? 2 : 1;
    const int row = top >= 0 && bottom < top ? 0 : bottom >= 0 ? 2 : 1;

    // Rows run from top to bottom, columns from left to right. The middle cell is reached only
    // with a negative innerMargin, since the first test has caught such points otherwise.
    static constexpr AnchorPos handles[3][3] = {
        {AnchorPos::TopLeft, AnchorPos::Top, AnchorPos::TopRight},
        {AnchorPos::Left, AnchorPos::Inside, AnchorPos::Right},
        {AnchorPos::BottomLeft, AnchorPos::Bottom, AnchorPos::BottomRight},
    };
    return handles[row][column];
}

QRect getModifiedRect(const QRect &rect, double ratio, AnchorPos anchor, const QRect &startRect, const QRect &bounds,
                      const QSize &maxSize)
{
    return getModifiedRect(
        rect, ratio, anchor, startRect, [bounds](const QPoint &point) { return clampToBounds(point, bounds); },
        maxSize);
}

QRect getModifiedRect(const QRect &rect, double ratio, AnchorPos anchor, const QRect &startRect,
                      const PointConstraint &constraint, const QSize &maxSize)
{
    const QSize size = adjustSizeForAspectRatio(rect.size(), anchor, maxSize, ratio);
    const FixedCorner corner = fixedCornerFor(anchor);
    // From startRect, not rect: the corner has to stay where it was when the drag began.
    const QPoint fixed(corner.isRight ? startRect.right() : startRect.left(),
                       corner.isBottom ? startRect.bottom() : startRect.top());

    // The dragged corner may have crossed the fixed one, so the side on which the
    // area lies decides which corner moves.
    const bool fixedIsLeft = fixed.x() < (rect.left() + rect.right()) / 2;
    const bool fixedIsAbove = fixed.y() < (rect.top() + rect.bottom()) / 2;
    // If TopLeft of a square from 100 to 199 is dragged to (300, 300), the corner (199, 199)
    // stays. The middle of the new area, 249, lies right of it and below, so BottomRight is now
    // the one that moves.
    const AnchorPos moving = fixedIsLeft ? (fixedIsAbove ? AnchorPos::BottomRight : AnchorPos::TopRight)
                                         : (fixedIsAbove ? AnchorPos::BottomLeft : AnchorPos::TopLeft);
    return resizeRectByAnchor(QRect(rect.topLeft(), size), constraint, ratio > 0, moving, fixed);
}

QRect resizeRectByAnchor(const QRect &rect, const PointConstraint &constraint, bool keepRatio, AnchorPos anchor,
                         const QPoint &fixedPoint)
{
    // Also keeps the height from being 0 when the ratio is taken below.
    if (!rect.isValid())
        return rect;
    // Without a ratio each corner goes through the constraint by itself; anchor and fixedPoint
    // play no part.
    if (!keepRatio)
        return QRect(constraint(rect.topLeft()), constraint(rect.bottomRight()));

    const FixedCorner corner = fixedCornerFor(anchor);
    // Distances between the edges, one less than width and height, so that the corner lands on the
    // pixel that belongs to the area.
    const int dx = rect.right() - rect.left();
    const int dy = rect.bottom() - rect.top();
    const QPoint wanted(fixedPoint.x() + (corner.isRight ? -dx : dx), fixedPoint.y() + (corner.isBottom ? -dy : dy));
    const QPoint allowed = constraint(wanted);

    const auto spanTo = [&](const QPoint &moving) {
        return QRect(
            QPoint(corner.isRight ? moving.x() : fixedPoint.x(), corner.isBottom ? moving.y() : fixedPoint.y()),
            QPoint(corner.isRight ? fixedPoint.x() : moving.x(), corner.isBottom ? fixedPoint.y() : moving.y()));
    };
    if (allowed == wanted)
        return spanTo(wanted);

    QRect result = spanTo(allowed);
    // The constraint may have shortened one side only, so the side that is too long for the ratio
    // is cut. A 200x100 area from (0, 0) whose right edge may not pass 149 becomes 150x100, then
    // 150x75.
    const double ratio = double(rect.width()) / rect.height();
    if (result.height() >= result.width() / ratio)
        result.setHeight(int(result.width() / ratio));
    else
        result.setWidth(int(result.height() * ratio));
    // setWidth and setHeight move the right and bottom edges. If the fixed corner lies there, the
    // area must be pushed back to it.
    if (corner.isRight)
        result.moveRight(fixedPoint.x());
    if (corner.isBottom)
        result.moveBottom(fixedPoint.y());
    return result;
}

QRect clampCentredArea(const QRect &area, const QRect &bounds, bool keepRatio)
{
    if (!area.isValid() || !bounds.isValid())
        return area;

    int x1 = area.left(), y1 = area.top(), x2 = area.right(), y2 = area.bottom();
    const int cx = (x1 + x2) / 2;
    const int cy = (y1 + y2) / 2;
    const double ratio = double(area.width()) / area.height();

    // Only the edge on the centre's side of the bounds is tested, as it is the first to cross
    // them. The opposite edge is then mirrored about the centre.
    const bool isLow = cy > (bounds.top() + bounds.bottom()) / 2;
    if (isLow ? y2 > bounds.bottom() : y1 < bounds.top()) {
        y1 = isLow ? 2 * cy - bounds.bottom() + 1 : bounds.top();
        y2 = isLow ? bounds.bottom() : 2 * cy - bounds.top();
        if (keepRatio) {
            const int width = int((y2 - y1 + 1) * ratio);
            x1 = cx - width / 2;
            x2 = x1 + width - 1;
        }
    }

    const bool isFarRight = cx > (bounds.left() + bounds.right()) / 2;
    // Works on the x values that the vertical step may have narrowed. With bounds from 0 to 199,
    // an 80x40 area at x 150 to 229 has its centre at 189 and shrinks to 180 to 199; at a kept
    // ratio of 2 its height becomes 10.
    if (isFarRight ? x2 > bounds.right() : x1 < bounds.left()) {
        x1 = isFarRight ? 2 * cx - bounds.right() + 1 : bounds.left();
        x2 = isFarRight ? bounds.right() : 2 * cx - bounds.left() - 1;
        if (keepRatio) {
            const int height = int((x2 - x1 + 1) / ratio);
            y1 = cy - height / 2;
            y2 = y1 + height - 1;
        }
    }
    return QRect(QPoint(x1, y1), QPoint(x2, y2));
}

void confineRect(QRect &rect, const QRect &bounds)
{
    // The size comes first: once the area is no larger than the bounds, pulling in the right and
    // bottom edges can't push the left and top ones out again.
    rect.setWidth(qMin(rect.width(), bounds.width()));
    rect.setHeight(qMin(rect.height(), bounds.height()));
    rect.moveLeft(qMax(rect.left(), bounds.left()));
    rect.moveTop(qMax(rect.top(), bounds.top()));
    rect.moveRight(qMin(rect.right(), bounds.right()));
    rect.moveBottom(qMin(rect.bottom(), bounds.bottom()));
}

QSize adjustSizeForAspectRatio(const QSize &size, int anchor, const QSize &maximum, double ratio)
{
    const bool isLimited = maximum.width() > 0 && maximum.height() > 0;
    if (ratio <= 0)
        return isLimited ? size.boundedTo(maximum) : size;

    int width = size.width();
    int height = size.height();
    // The dragged edge leads. For the other anchors the side that asks for the larger area does:
    // at a ratio of 2, 100x80 becomes 160x80, and 200x80 becomes 200x100.
    const bool heightLeads =
        isVerticalEdgeDrag(anchor) || (!isHorizontalEdgeDrag(anchor) && size.width() / ratio < size.height());
    if (heightLeads)
        width = qRound(height * ratio);
    else
        height = qRound(width / ratio);

    if (isLimited) {
        width = qMin(width, maximum.width());
        height = qMin(height, maximum.height());
    }
    // Capping the sides separately can break the ratio, so the shorter one is extended again. If
    // that exceeds the maximum, the largest fitting size is taken: 400x200 in 300x200 is capped to
    // 300x200, extended to 400x200 and ends as 300x150.
    if (width / ratio >= height)
        height = qRound(width / ratio);
    else
        width = qRound(height * ratio);
    if (isLimited && (width > maximum.width() || height > maximum.height()))
        return largestWithRatio(maximum, ratio);

    // A size that is off by one pixel only because of the rounding stays as it was.
    if (width == size.width() && size.height() - height == 1 && maximum.height() >= size.height())
        height = size.height();
    else if (height == size.height() && size.width() - width == 1 && size.width() <= maximum.width())
        width = size.width();
    return {width, height};
}

QSizeF adjustSizeFForAspectRatio(const QSizeF &size, int anchor, const QSizeF &maximum, double ratio)
{
    const bool isLimited = maximum.width() > 0 && maximum.height() > 0;
    if (ratio <= 0)
        return isLimited ? size.boundedTo(maximum) : size;

    const bool heightLeads =
        isVerticalEdgeDrag(anchor) || (!isHorizontalEdgeDrag(anchor) && size.width() / ratio < size.height());
    // Fractions are kept here, so no rounding has to be evened out and an excess leads straight to
    // the largest size that fits.
    const QSizeF wanted =
        heightLeads ? QSizeF(size.height() * ratio, size.height()) : QSizeF(size.width(), size.width() / ratio);
    if (!isLimited || (wanted.width() <= maximum.width() && wanted.height() <= maximum.height()))
        return wanted;
    return maximum.width() / ratio <= maximum.height() ? QSizeF(maximum.width(), maximum.width() / ratio)
                                                       : QSizeF(maximum.height() * ratio, maximum.height());
}

QList<QPointF> rectHandlePoints(const QRectF &rect)
{
    const QPointF center = rect.center();
    // The order must match the first eight values of AnchorCodes::Anchor, so that an index into
    // the list is the handle's number.
    return {rect.topLeft(),
            rect.topRight(),
            rect.bottomRight(),
            rect.bottomLeft(),
            {center.x(), rect.top()},
            {rect.right(), center.y()},
            {center.x(), rect.bottom()},
            {rect.left(), center.y()}};
}

QList<QPointF> spiralPoints(const QPointF &center, int count, double angleStep, double spacing)
{
    QList<QPointF> points;
    for (int i = 0; i < count; ++i) {
        const double angle = i * angleStep;
        // The radius grows by spacing with each radian and starts at spacing, so the centre itself
        // isn't among the points. With an angleStep of 1 and a spacing of 10 the radii are 10, 20,
        // 30.
        const double radius = spacing * (angle + 1);
        points << center + QPointF(radius * qCos(angle), radius * qSin(angle));
    }
    return points;
}
