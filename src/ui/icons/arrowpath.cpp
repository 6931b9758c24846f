/*
 * Turns a line with optional heads into one fillable outline. A style word with a fancy or hollow
 * head goes to the tapered builder, any other to the straight one. Both first drop repeated points
 * at the end, then place the heads, shorten the shaft to meet them and add the shaft to the same
 * path. Outlines overlap freely, since the winding rule fills their union as long as they turn the
 * same way.
 */
#include "ui/icons/arrowpath.h"

#include "utils/images/penmetrics.h"

#include <QLineF>
#include <QPolygonF>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double degreesPerRadian = 180 / std::numbers::pi;
// Heads are sized for at least this width, so a hairline still gets a visible one.
constexpr double minHeadPenWidth = 1.5;
constexpr int taperedStart = (ArrowHeadFancy | ArrowHeadHollow) << arrowStartShift;
// Equals 0x06000006: either tapered head at either end.
constexpr int taperedStyles = ArrowHeadFancy | ArrowHeadHollow | taperedStart;

struct PenShape
{
    Qt::PenStyle style;
    double width;
    double headScale;
    double widthRatio;
};

// Null for two equal points, so that a head without a direction vanishes.
QPointF direction(const QPointF &from, const QPointF &to)
{
    const QPointF delta = to - from;
    const double length = std::hypot(delta.x(), delta.y());
    return length > 0 ? delta / length : QPointF();
}

QPointF normalOf(const QPointF &vector) { return {-vector.y(), vector.x()}; }

QPainterPath stroked(const QPainterPath &path, Qt::PenStyle style, double width, Qt::PenCapStyle cap = Qt::RoundCap)
{
    QPainterPathStroker stroker;
    stroker.setDashPattern(style);
    stroker.setCapStyle(cap);
    stroker.setJoinStyle(Qt::RoundJoin);
    stroker.setWidth(width);
    return stroker.createStroke(path);
}

QPainterPath polyline(const QList<QPointF> &points)
{
    QPainterPath path;
    path.addPolygon(QPolygonF(points));
    return path;
}

void addClosedPolygon(QPainterPath &path, const QList<QPointF> &points)
{
    path.addPolygon(QPolygonF(points));
    path.closeSubpath();
}

// The last segment that has a length: the head at the end takes its direction from it.
qsizetype endSegment(const QList<QPointF> &points)
{
    // Needs two points or more. For A, B, B it steps from 1 back to 0, the segment from A to B; if
    // all points are equal it ends at 0.
    qsizetype index = points.size() - 2;
    while (index > 0 && points[index] == points[index + 1])
        --index;
    return index;
}

// Adds the head and returns where the shaft meets it.
QPointF addStraightHead(QPainterPath &path, int head, const QPointF &tip, const QPointF &base, const PenShape &pen)
{
    const double headWidth = std::max(pen.width, minHeadPenWidth);
    const QPointF forward = direction(base, tip);
    // A dot is round and needs no direction; the other heads can't be placed without one.
    if (forward.isNull() && head != ArrowHeadDot)
        return tip;

    switch (head) {
    case ArrowHeadNormal: {
        const auto points = arrowHeadGeometry(base, tip, headWidth, pen.headScale, pen.widthRatio, head);
        addClosedPolygon(path, {points.tip, points.barbA, points.notch, points.barbB});
        // The shaft stops in the notch, so its end doesn't stick out beside the narrow tip.
        return points.notch;
    }
    case ArrowHeadClean: {
        const auto points = arrowHeadGeometry(base, tip, headWidth, pen.headScale, pen.widthRatio, head);
        // The barbs are drawn solid even when the shaft is dashed.
        path.addPath(stroked(polyline({points.barbA, points.tip, points.barbB}), Qt::SolidLine, headWidth));
        // The notch lies 0.82 of the head's length behind the tip, so the shaft ends at 0.41 of
        // it.
        return (points.tip + points.notch) / 2;
    }
    case ArrowHeadDot: {
        const double radius = arrowHeadLength(headWidth, pen.headScale);
        path.addEllipse(tip, radius, radius);
        return tip;
    }
    case ArrowHeadDiamond: {
        // Half a diagonal: the diamond is centred on the tip and reaches equally far in all four
        // directions.
        const QPointF along = forward * arrowHeadLengthLarge(headWidth, pen.headScale);
        const QPointF across = normalOf(along);
        addClosedPolygon(path, {tip + along, tip + across, tip - along, tip - across});
        return tip;
    }
    case ArrowHeadBar: {
        const QPointF across = normalOf(forward * arrowHeadLength(headWidth, pen.headScale));
        path.addPath(stroked(polyline({tip + across, tip - across}), Qt::SolidLine, pen.width, Qt::SquareCap));
        return tip;
    }
    }
    return tip;
}

// The hull of a circle around each end of the segment.
void addTaperedPiece(QPainterPath &path, const QLineF &segment, double startRadius, double endRadius)
{
    // The outer tangents touch both circles at the same angle, measured from the backward
    // direction of the segment, and this is its cosine. Radii 1 and 3 at a distance of 4 give 0.5,
    // so 60 degrees: the end circle contributes an arc of 240 degrees, the start circle one of
    // 120. The segment must have a length.
    const double cosine = (endRadius - startRadius) / segment.length();
    if (std::abs(cosine) > 1)
        return; // one circle lies inside the other
    const auto circle = [](const QPointF &center, double radius) {
        return QRectF(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius);
    };
    // Path angles run counter-clockwise while y grows downwards, hence the minus. A segment
    // pointing right gives 180.
    const double backwards = 180 - std::atan2(segment.dy(), segment.dx()) * degreesPerRadian;
    const double touch = std::acos(cosine) * degreesPerRadian;
    const QRectF endCircle = circle(segment.p2(), endRadius);
    path.arcMoveTo(endCircle, backwards + touch);
    path.arcTo(endCircle, backwards + touch, 360 - 2 * touch);
    // arcTo() draws the first tangent on its way to this arc; closing the path draws the second.
    path.arcTo(circle(segment.p1(), startRadius), backwards - touch, 2 * touch);
    path.closeSubpath();
}

} // namespace

ArrowHeadPoints arrowHeadGeometry(const QPointF &base, const QPointF &tip, double width, double headScale,
                                  double widthRatio, int headStyle)
{
    double size = 0.95;
    double lengthFactor = 1;
    // Accepts the value for the start of the line as well as the one for its end.
    const auto isHead = [headStyle](int head) { return headStyle == head || headStyle == head << arrowStartShift; };
    if (isHead(ArrowHeadNormal)) {
        size = 0.88;
    } else if (isHead(ArrowHeadClean)) {
        size = 1.45;
        lengthFactor = 0.4;
    }
    // Equal points give a null axis, and all four points fall on the tip. A normal head with width
    // 10, scale 2 and ratio 0.5 is 10 * 2 * 0.88 = 17.6 long, and its barbs lie 17.6 * 0.5 * 0.88
    // = 7.74 to each side.
    const QPointF axis = direction(base, tip) * width * headScale * lengthFactor * size;
    const QPointF halfWidth = normalOf(axis) * widthRatio * size;
    constexpr double notchDepth = 0.82;
    return {tip, tip + halfWidth - axis, tip - halfWidth - axis, tip - notchDepth * axis};
}

double arrowHeadLength(double width, double headScale)
{
    const double unit = penUnitScale(Shape::Arrow);
    const double thinnest = minPenWidth(Shape::Arrow) * unit;
    const double thickest = maxPenWidth(Shape::Arrow) * unit;
    // Thin lines get heads that are large for them, thick ones don't grow without end.
    const double growth = 1 / (1 + std::exp(-6 * (width - thinnest) / thickest));
    // At the thinnest pen growth is 0.5 and the bracket 0.2; for wide pens growth nears 1 and the
    // bracket 2. What is added to the width thus has an upper limit, though the width itself has
    // none.
    return width + ((2 * growth - 1) * 1.8 + 0.2) * headScale * 0.4 * 0.95 * unit;
}

double arrowHeadLengthLarge(double width, double headScale) { return arrowHeadLength(width, headScale) * 1.2; }

QPainterPath makeArrowPath(const QPointF &from, const QPointF &to, int styles, Qt::PenStyle penStyle, double width,
                           double headScale, double widthRatio)
{
    return makeArrowPolylinePath({from, to}, styles, penStyle, width, headScale, widthRatio);
}

QPainterPath makeArrowPolylinePath(const QList<QPointF> &points, int styles, Qt::PenStyle penStyle, double width,
                                   double headScale, double widthRatio)
{
    if (points.size() < 2)
        return {};
    // One tapered bit is enough to choose that builder, which returns an empty path if other heads
    // are mixed in.
    const auto build = styles & taperedStyles ? buildTaperedArrowPath : buildStraightArrowPath;
    return build(points, styles, penStyle, width, headScale, widthRatio);
}

QPainterPath buildStraightArrowPath(QList<QPointF> points, int styles, Qt::PenStyle penStyle, double width,
                                    double headScale, double widthRatio)
{
    QPainterPath path;
    // With the default odd-even rule, the overlap of head and shaft would become a hole.
    path.setFillRule(Qt::WindingFill);
    const PenShape pen{penStyle, width, headScale, widthRatio};
    const qsizetype last = endSegment(points) + 1;
    // The last two points now differ, unless all were equal, so the end head has a direction.
    points.resize(last + 1);

    for (int head : {ArrowHeadNormal, ArrowHeadClean, ArrowHeadDot, ArrowHeadDiamond, ArrowHeadBar}) {
        // Each head moves its end point to where the shaft should meet it, so the shaft can only
        // be stroked after the loop. A second head at the same end starts from the moved point.
        if (styles & head)
            points[last] = addStraightHead(path, head, points[last], points[last - 1], pen);
        if (styles & (head << arrowStartShift))
            points[0] = addStraightHead(path, head, points[0], points[1], pen);
    }
    path.addPath(stroked(polyline(points), penStyle, width));
    return path;
}

QPainterPath buildTaperedArrowPath(QList<QPointF> points, int styles, Qt::PenStyle penStyle, double width,
                                   double headScale, double widthRatio)
{
    if (styles & taperedStart) {
        // Reversing puts the head at the last point, so one piece of code serves both ends. Any
        // further bit, a head at the other end included, gives an empty path.
        std::reverse(points.begin(), points.end());
        if (styles & ~taperedStart)
            return {};
        // 0x02000000 becomes 0x2, the fancy head.
        styles >>= arrowStartShift;
    }
    if (styles != ArrowHeadFancy && styles != ArrowHeadHollow)
        return {};

    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    const bool hollow = styles == ArrowHeadHollow;
    const double headWidth = std::max(width, minHeadPenWidth);
    const qsizetype last = endSegment(points) + 1;
    points.resize(last + 1);
    if (points[last] == points[last - 1])
        return path;

    const auto head = arrowHeadGeometry(points[last - 1], points[last], headWidth, headScale, widthRatio, styles);
    // Turns the same way as the pieces of the shaft, or the winding rule would cut holes where they overlap.
    addClosedPolygon(path, {head.tip, head.barbB, head.notch, head.barbA});

    // Comes before the length is measured, so the shaft reaches its full thickness right at the
    // notch.
    points[last] = head.notch;
    double shaftLength = 0;
    for (qsizetype i = 0; i < last; ++i)
        shaftLength += QLineF(points[i], points[i + 1]).length();
    if (shaftLength > 0) {
        double radius = headWidth * (hollow ? 0.01 : 0.15);
        const double endRadius = QLineF(head.barbA, head.barbB).length() * (hollow ? 0.18 : 0.215);
        // The radius grows evenly along the whole line, across bends. From 1.5 to 4.3 over a
        // length of 100 the slope is 0.028, so a first segment of 50 ends at 2.9.
        const double slope = (endRadius - radius) / shaftLength;
        for (qsizetype i = 0; i < last; ++i) {
            const QLineF segment(points[i], points[i + 1]);
            // Repeated points in the middle would make addTaperedPiece() divide by zero.
            if (segment.length() <= 0)
                continue;
            const double nextRadius = slope * segment.length() + radius;
            addTaperedPiece(path, segment, radius, nextRadius);
            // The next piece starts with the circle this one ended in, which rounds the bend and
            // leaves no gap.
            radius = nextRadius;
        }
    }
    if (hollow) {
        // Merging the pieces first keeps their inner edges from being stroked. Only here does the
        // pen style matter; the fancy arrow is filled solid.
        path = stroked(path.simplified(), penStyle, width * 0.5);
        // The stroke is a new path, so the rule has to be set again.
        path.setFillRule(Qt::WindingFill);
    }
    return path;
}
