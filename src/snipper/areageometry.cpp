/*
 * Computes new rectangles for the selected area from drags, key steps and entered values, keeping
 * no state between calls. Coordinates are inclusive pixels as in QRect, so right minus left is one
 * less than the width. Free drags, growth and arrow steps first form the wanted rectangle and then
 * pass it to getModifiedRect with the ratio and the desktop. Centred drags fit the size first and
 * place it around the old middle afterwards, while entered values ignore the ratio.
 */
#include "snipper/areageometry.h"

namespace {

constexpr Qt::Edges sideways = Qt::LeftEdge | Qt::RightEdge;
constexpr Qt::Edges upright = Qt::TopEdge | Qt::BottomEdge;
constexpr QSize noMaximum(-1, -1);

QRect centeredResize(const AreaDrag &drag, const QRect &desktop)
{
    const QRect &start = drag.start;
    const Qt::Edges edges = edgesOfHandle(drag.handle);
    QPoint corner = start.topLeft();
    QPoint opposite = start.bottomRight();
    // Values after Left are none of the eight handles, so both branches below are skipped. The
    // cursor's way is then added on both sides: an offset of (5, 3) makes the area 10 wider and 6
    // higher.
    if (drag.handle > AnchorPos::Left) {
        const QPoint offset = drag.cursor - drag.press;
        corner -= offset;
        opposite += offset;
    }
    if (edges & sideways) {
        corner.setX(drag.cursor.x());
        // Mirrors the cursor at the middle by keeping the sum of both edges. With edges 10 and 29
        // and the cursor at 5, the other edge goes to 34. Past the middle the two swap sides,
        // which spannedArea puts in order.
        opposite.setX(start.left() + start.right() - drag.cursor.x());
    }
    if (edges & upright) {
        corner.setY(drag.cursor.y());
        opposite.setY(start.top() + start.bottom() - drag.cursor.y());
    }

    const QSize size =
        adjustSizeForAspectRatio(spannedArea(corner, opposite).size(), drag.handle, noMaximum, drag.ratio);
    const QPoint center((start.left() + start.right()) / 2, (start.top() + start.bottom()) / 2);
    // Places the fitted size around the old middle. For edges 10 and 29 the middle is 19, and a
    // width of 30 starts at 19 - 14 = 5 and ends at 34.
    const QPoint topLeft = center - QPoint((size.width() - 1) / 2, (size.height() - 1) / 2);
    QRect area = clampCentredArea(QRect(topLeft, size), desktop, drag.ratio > 0);
    if (area.width() < 1) // around the edge of the desktop nothing else fits
        area = QRect(center.x(), area.top(), 1, area.height());
    if (area.height() < 1)
        area = QRect(area.left(), center.y(), area.width(), 1);
    return area;
}

} // namespace

QRect spannedArea(const QPoint &a, const QPoint &b)
{
    return {QPoint(qMin(a.x(), b.x()), qMin(a.y(), b.y())), QPoint(qMax(a.x(), b.x()), qMax(a.y(), b.y()))};
}

Qt::Edges edgesOfHandle(AnchorPos handle)
{
    switch (handle) {
    case AnchorPos::TopLeft:
        return Qt::TopEdge | Qt::LeftEdge;
    case AnchorPos::TopRight:
        return Qt::TopEdge | Qt::RightEdge;
    case AnchorPos::BottomRight:
        return Qt::BottomEdge | Qt::RightEdge;
    case AnchorPos::BottomLeft:
        return Qt::BottomEdge | Qt::LeftEdge;
    case AnchorPos::Top:
        return Qt::TopEdge;
    case AnchorPos::Right:
        return Qt::RightEdge;
    case AnchorPos::Bottom:
        return Qt::BottomEdge;
    case AnchorPos::Left:
        return Qt::LeftEdge;
    default:
        return {};
    }
}

QRect resizedByDrag(const AreaDrag &drag, const QRect &desktop)
{
    if (drag.isCentered)
        return centeredResize(drag, desktop);

    const Qt::Edges edges = edgesOfHandle(drag.handle);
    QPoint topLeft = drag.start.topLeft();
    QPoint bottomRight = drag.start.bottomRight();
    if (edges.testFlag(Qt::LeftEdge))
        topLeft.setX(drag.cursor.x());
    if (edges.testFlag(Qt::RightEdge))
        bottomRight.setX(drag.cursor.x());
    if (edges.testFlag(Qt::TopEdge))
        topLeft.setY(drag.cursor.y());
    if (edges.testFlag(Qt::BottomEdge))
        bottomRight.setY(drag.cursor.y());
    // A dragged edge may cross the opposite one: moving the left edge of 10..29 to 40 gives
    // 29..40. The handle passed on is still the one that was pressed.
    return getModifiedRect(spannedArea(topLeft, bottomRight), drag.ratio, drag.handle, drag.start, desktop, noMaximum);
}

QPoint moveOffset(const QPoint &press, const QPoint &cursor, bool oneAxis)
{
    const QPoint offset = cursor - press;
    if (!oneAxis)
        return offset;
    // On a tie the vertical way wins: (4, -4) becomes (0, -4).
    return qAbs(offset.x()) > qAbs(offset.y()) ? QPoint(offset.x(), 0) : QPoint(0, offset.y());
}

QPoint offsetToHandle(const QRect &area, AnchorPos handle, const QPoint &point)
{
    // An axis on which the handle has no edge keeps the point's own coordinate, so its offset is
    // 0. For the left handle of an area starting at x = 10, the point (13, 50) gives (-3, 0).
    const Qt::Edges edges = edgesOfHandle(handle);
    QPoint target = point;
    if (edges.testFlag(Qt::LeftEdge))
        target.setX(area.left());
    if (edges.testFlag(Qt::RightEdge))
        target.setX(area.right());
    if (edges.testFlag(Qt::TopEdge))
        target.setY(area.top());
    if (edges.testFlag(Qt::BottomEdge))
        target.setY(area.bottom());
    return target - point;
}

QRect grownOnAllSides(const QRect &area, int steps, double ratio, const QRect &desktop)
{
    const int spanX = area.right() - area.left();
    const int spanY = area.bottom() - area.top();
    // Shrinking must leave at least one pixel on each axis. Two steps inwards need a span of 4,
    // which is a width of 5, and leave a width of 1.
    if (steps < 0 && (-2 * steps > spanX || -2 * steps > spanY))
        return area;

    const QRect grown = area.adjusted(-steps, -steps, steps, steps);
    QRect result = getModifiedRect(grown, ratio, AnchorPos::Inside, grown, desktop, noMaximum);
    // Wherever the fitted rectangle lies, it goes back over the middle of the old area with its
    // size kept. This must come before confineRect, or the result could leave the desktop again.
    result.moveTopLeft({(area.left() + area.right()) / 2 - (result.right() - result.left()) / 2,
                        (area.top() + area.bottom()) / 2 - (result.bottom() - result.top()) / 2});
    confineRect(result, desktop); // at an edge the middle isn't free
    return result;
}

QRect stretchedByArrow(const QRect &area, Qt::Key arrow, bool outwards, double ratio, const QRect &desktop)
{
    QRect wanted = area;
    AnchorPos edge = AnchorPos::NoAnchor;
    // Shifts just one of the four edges and notes which, since the fitting and the check after it
    // need to know. If no case calls this, edge stays NoAnchor and the area is returned as it was.
    const auto moveEdge = [&](AnchorPos moved, int step) {
        edge = moved;
        const bool isHorizontal = moved == AnchorPos::Left || moved == AnchorPos::Right;
        const bool isFirst = moved == AnchorPos::Left || moved == AnchorPos::Top;
        wanted.adjust(isHorizontal && isFirst ? step : 0, !isHorizontal && isFirst ? step : 0,
                      isHorizontal && !isFirst ? step : 0, !isHorizontal && !isFirst ? step : 0);
    };
    switch (arrow) {
    case Qt::Key_Left:
        if (outwards ? area.left() > desktop.left() : area.width() > 1)
            moveEdge(outwards ? AnchorPos::Left : AnchorPos::Right, -1);
        break;
    case Qt::Key_Up:
        if (outwards ? area.top() > desktop.top() : area.height() > 1)
            moveEdge(outwards ? AnchorPos::Top : AnchorPos::Bottom, -1);
        break;
    case Qt::Key_Right:
        if (outwards ? area.right() < desktop.right() : area.width() > 1)
            moveEdge(outwards ? AnchorPos::Right : AnchorPos::Left, 1);
        break;
    case Qt::Key_Down:
        if (outwards ? area.bottom() < desktop.bottom() : area.height() > 1)
            moveEdge(outwards ? AnchorPos::Bottom : AnchorPos::Top, 1);
        break;
    default:
        break;
    }
    if (edge == AnchorPos::NoAnchor)
        return area;

    const QRect fitted = getModifiedRect(wanted, ratio, edge, area, desktop, noMaximum);
    // Measured from the point (0, 0), offsetToHandle yields the coordinate of the edge itself. If
    // the wanted left edge is 9 but the fitted one is still 10, the key press would seem to do
    // nothing, so the wanted area is taken and the ratio is given up for this step.
    const bool isEdgeInPlace = offsetToHandle(fitted, edge, {}) == offsetToHandle(wanted, edge, {});
    return isEdgeInPlace ? fitted : wanted;
}

QRect placedArea(const QRect &area, const std::optional<QPoint> &topLeft, const std::optional<QSize> &size,
                 const QRect &desktop)
{
    QRect result = area;
    if (topLeft)
        result.moveTopLeft({qBound(desktop.left(), topLeft->x(), desktop.right()),
                            qBound(desktop.top(), topLeft->y(), desktop.bottom())});
    if (size)
        result.setSize(size->expandedTo({1, 1}));
    // An entered position takes precedence over the size: with the desktop ending at 1919, x =
    // 1900 and a width of 100, the right edge is cut from 1999 to 1919 and the width becomes 20.
    // The position was bounded above, so at least one pixel remains.
    if (topLeft)
        result.setBottomRight({qMin(result.right(), desktop.right()), qMin(result.bottom(), desktop.bottom())});
    else
        confineRect(result, desktop);
    return result;
}

QPoint dialogCenterOver(const QRect &area, const QSize &size, const QList<QRect> &screens, const QPoint &cursor)
{
    const QPoint topLeft((area.left() + area.right()) / 2 - (size.width() - 1) / 2,
                         (area.top() + area.bottom()) / 2 - (size.height() - 1) / 2);
    const QRect candidate(topLeft, size);
    // Stays the answer if the dialog would touch no screen.
    QPoint center = candidate.center();
    int shortest = INT_MAX;
    for (const QRect &screen : screens) {
        if (!screen.intersects(candidate))
            continue;
        QRect fitted = candidate;
        confineRect(fitted, screen);
        const int distance = (fitted.center() - cursor).manhattanLength();
        // Being strict, this keeps the earlier screen in the list when two are equally near.
        if (distance < shortest) {
            shortest = distance;
            center = fitted.center();
        }
    }
    return center;
}
