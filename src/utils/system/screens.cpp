/*
 * Finds where screens lie and moves rectangles back onto them. Nothing is kept between calls:
 * functions that need the screens ask QGuiApplication anew, so they follow a monitor that is
 * plugged in. The sums rely on right() and bottom() of a QRect naming the last pixel inside, not
 * the one after it. To bring back a window, keepRectOnScreen rates the screens by their overlap
 * with it and hands the best one to positionInside, which shifts both directions separately.
 */
#include "utils/system/screens.h"

#include "settings/globals.h"

#include <QGuiApplication>
#include <QScreen>
#include <QtMath>

namespace {

// How far the ranges lie in each other; negative for a gap.
struct Overlap
{
    int x;
    int y;

    // Zero counts as well, since the edges are inclusive: ranges that share a single pixel column
    // give 0, while the neighbours 0 to 99 and 100 to 199 give -1.
    bool isArea() const { return x >= 0 && y >= 0; }

    // With a gap, the one nearer to zero wins. Two real overlaps are compared by their product. An
    // equal one isn't better, so whoever loops over screens keeps the earlier.
    bool isBetterThan(const Overlap &other) const
    {
        if (x < 0)
            return x > other.x || (x == other.x && y > other.y);
        if (y < 0)
            return y > other.y || (y == other.y && x > other.x);
        // In 64 bits, because the product of two large sides may not fit into an int.
        return !other.isArea() || qint64(x) * y > qint64(other.x) * other.y;
    }
};

Overlap overlapOf(const QRect &a, const QRect &b)
{
    return {qMin(a.right(), b.right()) - qMax(a.left(), b.left()),
            qMin(a.bottom(), b.bottom()) - qMax(a.top(), b.top())};
}

// The start of a range of the given length, moved only as far as needed into the limits.
int movedInside(int first, int last, int minimum, int maximum)
{
    // A range longer than the limits begins at the minimum and sticks out at the far end.
    if (first < minimum || last - first > maximum - minimum)
        return minimum;
    // The range 90 to 109 within 0 to 99 is 10 too far, so it begins at 80.
    return last > maximum ? first - (last - maximum) : first;
}

} // namespace

int distanceTo(const QRect &rect, const QPoint &point)
{
    // At most one of the two differences is positive. A rectangle from 0 to 99 both ways and the
    // point (103, 105) give 4 + 6 = 10.
    const int dx = qMax(0, qMax(rect.left() - point.x(), point.x() - rect.right()));
    const int dy = qMax(0, qMax(rect.top() - point.y(), point.y() - rect.bottom()));
    return dx + dy;
}

double logicalDpiOf(const QScreen *screen)
{
    if (!screen)
        screen = QGuiApplication::primaryScreen();
    return screen ? screen->logicalDotsPerInch() : 96.0;
}

double dpiScaleFactor(int dpi)
{
    // The steps include their upper ends: 108 still gives 1.0, 109 gives 1.25, and 180 is the last
    // to give 1.75.
    if (dpi < 109)
        return 1.0;
    if (dpi < 133)
        return 1.25;
    if (dpi < 157)
        return 1.5;
    return dpi <= 180 ? 1.75 : 2.0;
}

// The fraction is cut off, so 108.9 counts as 108 and stays at 1.0.
double uiScaleOf(const QScreen *screen) { return dpiScaleFactor(int(logicalDpiOf(screen))); }

int defaultSmallIconExtent() { return scaled(16, uiScaleOf(nullptr)); }

QRect virtualDesktopRect()
{
    const QScreen *screen = QGuiApplication::primaryScreen();
    // A bounding rectangle, which may include places that no screen covers; screensRegion leaves
    // those out.
    return screen ? screen->virtualGeometry() : QRect();
}

QRegion screensRegion()
{
    QRegion region;
    for (const QScreen *screen : QGuiApplication::screens())
        region += screen->geometry();
    return region;
}

bool isInReach(const QRect &rect, const QRect &screen)
{
    constexpr double handle = 32;
    // Never more than the rectangle's own size, so one that is smaller than the handle has to be
    // visible in full.
    const QSize least = rect.size().boundedTo({scaled(handle), scaled(handle)});
    return (rect & screen).size().boundedTo(least) == least;
}

QScreen *screenNearestTo(const QPoint &point)
{
    QScreen *nearest = nullptr;
    int smallestDistance = 0;
    for (QScreen *screen : QGuiApplication::screens()) {
        const int distance = distanceTo(screen->geometry(), point);
        if (distance == 0)
            return screen;
        // Of screens equally far away the first one stays.
        if (!nearest || distance < smallestDistance) {
            nearest = screen;
            smallestDistance = distance;
        }
    }
    return nearest;
}

QPoint positionInside(const QRect &rect, const QRect &area)
{
    return {movedInside(rect.left(), rect.right(), area.left(), area.right()),
            movedInside(rect.top(), rect.bottom(), area.top(), area.bottom())};
}

QPoint keepRectOnScreen(const QRect &rect)
{
    const QList<QScreen *> screens = QGuiApplication::screens();
    if (screens.isEmpty())
        return rect.topLeft();

    QRect best = screens.first()->geometry();
    Overlap bestOverlap = overlapOf(best, rect);
    for (const QScreen *screen : screens) {
        const Overlap overlap = overlapOf(screen->geometry(), rect);
        if (overlap.isBetterThan(bestOverlap)) {
            best = screen->geometry();
            bestOverlap = overlap;
        }
    }
    return positionInside(rect, best);
}

QList<QRect> hotCornerRects(int size)
{
    QList<QRect> rects;
    if (size <= 0)
        return rects;
    for (const QScreen *screen : QGuiApplication::screens()) {
        QRect rect(screen->geometry().topLeft(), QSize(size, size));
        // The last pixel belongs to the screen: for a right edge of 1919 and size 10 the square
        // begins at 1910 and ends at 1919.
        const int right = screen->geometry().right() - size + 1;
        const int bottom = screen->geometry().bottom() - size + 1;
        rects << rect << QRect(right, rect.y(), size, size) << QRect(rect.x(), bottom, size, size)
              << QRect(right, bottom, size, size);
    }
    return rects;
}

QList<QPoint> screenCornerPoints()
{
    QList<QPoint> points;
    for (const QScreen *screen : QGuiApplication::screens()) {
        const QRect rect = screen->geometry();
        points << rect.topLeft() << rect.topRight() << rect.bottomLeft() << rect.bottomRight();
    }
    return points;
}

QList<QPoint> outerDesktopCorners()
{
    const QRegion desktop = screensRegion();
    QList<QPoint> points;
    const auto addIfOuter = [&](const QPoint &corner, int outwardX, int outwardY) {
        // Both neighbours outside the corner must be free. With two equal screens side by side,
        // the left one's top right corner touches the other screen and is dropped, which leaves
        // four corners in all.
        if (!desktop.contains(corner + QPoint(outwardX, 0)) && !desktop.contains(corner + QPoint(0, outwardY)))
            points << corner;
    };
    for (const QScreen *screen : QGuiApplication::screens()) {
        const QRect rect = screen->geometry();
        addIfOuter(rect.topLeft(), -1, -1);
        addIfOuter(rect.topRight(), 1, -1);
        addIfOuter(rect.bottomLeft(), -1, 1);
        addIfOuter(rect.bottomRight(), 1, 1);
    }
    return points;
}
