/*
 * Paints the cursors that show a tool's size, colour, number or direction, anew on each call and
 * without a pixmap cache. The functions share one path: work out a square side, paint around its
 * middle, and hand the pixmap to centeredCursor. Sizes in the drawing are chosen so that strokes,
 * which reach half their width beyond a path, still fit the square. Directions are in degrees,
 * counterclockwise from three o'clock, as QPainterPath counts them.
 */
#include "ui/icons/iconservice.h"

#include "settings/globals.h"
#include "utils/images/colorvalues.h"

#include <QFontMetrics>

#include <cmath>
#include <numbers>

namespace icons {

namespace {

QColor opaque(QColor color)
{
    color.setAlpha(255);
    return color;
}

// The qualified name is needed: inside this namespace the plain one would find only this overload
// and not the one that takes a point.
QRectF squareAround(double center, double side) { return icons::squareAround(QPointF(center, center), side); }

// Lets QPainterPath do the trigonometry, so the point agrees with arcs drawn at the same angle: 0
// is at the right, 90 at the top.
QPointF pointOnCircle(const QRectF &circle, double angle)
{
    QPainterPath path;
    path.arcMoveTo(circle, angle);
    return path.currentPosition();
}

} // namespace

QCursor roundBrushCursor(const QColor &color, double diameter)
{
    const int side = oddSide(diameter);
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    drawDot(&painter, color, side / 2.0, side / 2.0, diameter);
    painter.end();
    return centeredCursor(pixmap);
}

QCursor penCursor(const QColor &color, double width)
{
    // Only the exact value of Qt::transparent counts here; another colour with an alpha of 0 is
    // still drawn, with opaque ticks.
    if (width <= 0 || color == QColor(Qt::transparent))
        return QCursor(Qt::CrossCursor);

    const int tickWidth = qRound(2.2 * iconUiScale - 0.01);
    // On each side the ticks need 4 tick widths beyond the dot: a gap of 1.5, a length of 2 and
    // 0.5 for the round cap. At scale 1 a tick width is 2, so 16 pixels are added.
    const int side = oddSide(width) + 8 * tickWidth;
    const double center = side / 2.0;
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);

    const double inner = width / 2 + 1.5 * tickWidth;
    const double outer = inner + 2 * tickWidth;
    QPainterPath ticks;
    for (const QPointF &direction : {QPointF(-1, 0), QPointF(1, 0), QPointF(0, -1), QPointF(0, 1)}) {
        // Each moveTo starts a new subpath, so one stroke draws four separate ticks.
        ticks.moveTo(QPointF(center, center) + outer * direction);
        ticks.lineTo(QPointF(center, center) + inner * direction);
    }
    const auto strokeTicks = [&](const QColor &tickColor, double penWidth) {
        painter.strokePath(ticks, QPen(tickColor, penWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    };
    // The rim colour goes below and the pen's own colour on top, a little narrower, so that the
    // cursor stands out on a background of the pen's colour. The ticks are made opaque because a
    // translucent colour would mix with the rim stroked below it.
    const QColor rim = readableTextColor(color);
    strokeTicks(opaque(rim), tickWidth);
    drawDot(&painter, rim, center, center, width + 0.3 * tickWidth);
    strokeTicks(opaque(color), 0.8 * tickWidth);
    painter.setCompositionMode(QPainter::CompositionMode_Source); // a translucent dot replaces the rim below it
    drawDot(&painter, color, center, center, width);
    painter.end();
    return centeredCursor(pixmap);
}

QCursor ringCursor(double diameter)
{
    const int side = oddSide(diameter);
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    // In this mode the white line replaces the black below it instead of blending with it, so both
    // keep the same translucency.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    constexpr int alpha = 192;
    const double rimWidth = 3 * iconUiScale;
    // The pen reaches half its width outwards, so the ring's outer edge is at the diameter asked
    // for: at scale 1 a diameter of 20 gives a circle of 17 with a line of 3.
    const QRectF circle = squareAround(side / 2.0, diameter - rimWidth);
    painter.setPen(QPen(QColor(0, 0, 0, alpha), rimWidth, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
    painter.drawEllipse(circle);
    // Half as wide on the same circle, which leaves a black edge of a quarter of the rim width on
    // both sides.
    painter.setPen(QPen(QColor(255, 255, 255, alpha), rimWidth / 2, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
    painter.drawEllipse(circle);
    painter.end();
    return centeredCursor(pixmap);
}

QCursor discCursor(double diameter)
{
    const int side = oddSide(diameter);
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(0x40, 0x40, 0x40), 1.4 * iconUiScale, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
    painter.setBrush(QColor(255, 255, 255, 160));
    painter.drawEllipse(squareAround(side / 2.0, diameter - 0.7 * iconUiScale - 1));
    painter.end();
    return centeredCursor(pixmap);
}

QCursor numberCursor(const QString &text, int style, const QColor &color, double factor)
{
    const QFont font = letterFont(scaled(14));
    // Measured from a fixed digit, so the badge has the same size whatever the text is.
    const double badge = 2.4 * QFontMetricsF(font).boundingRect(u'1').height();
    // Rounding down to an even side takes at most 1 of the 2 spare pixels. A badge of 24 with a
    // factor of 1.5 gives 38.
    const int side = int(std::ceil(2 + badge * factor)) & ~1;
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.scale(factor, factor);

    // The painter is scaled from here on, so the middle is given in unscaled units: 19 / 1.5 =
    // 12.67 for a side of 38. Pen and text grow with the factor too.
    const double center = side / 2.0 / factor;
    const double penWidth = 1.4 * uiScale;
    const QPen colorPen(color, penWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin);
    const QColor contrast = contrastingTextColor(color);
    // Each case must leave a pen with the colour of the text, as the layout below is drawn with
    // it: the contrasting colour on a filled badge, the badge's own colour in an empty ring.
    switch (style) {
    case 1:
        painter.setPen(QPen(contrast, penWidth, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        painter.setBrush(color);
        painter.drawEllipse(squareAround(center, badge - penWidth));
        break;
    case 2:
        painter.setPen(colorPen);
        painter.drawEllipse(squareAround(center, badge - penWidth));
        break;
    default: {
        painter.setPen(Qt::NoPen);
        painter.setBrush(color);
        // Without a rim the ellipse takes the whole badge; the cases above subtract the pen width
        // to end at the same outer edge.
        painter.drawEllipse(squareAround(center, badge));
        QPen textPen = colorPen;
        textPen.setColor(contrast);
        painter.setPen(textPen);
    }
    }

    QTextLayout layout(text, font);
    layOutLetter(layout, Qt::transparent, 0);
    const QRectF bounds = layout.boundingRect();
    layout.draw(&painter, QPointF(center - bounds.width() / 2, center - bounds.height() / 2));
    painter.end();
    return centeredCursor(pixmap);
}

QCursor resizeCursor(const QColor &fill, const QColor &outline, double angle)
{
    const double length = 25 * iconUiScale;
    const double shaftWidth = 1.2 * iconUiScale;
    const double outlineWidth = 0.88 * iconUiScale;
    const double headRadius = 3.25 * shaftWidth;
    const int side = oddSide(length);
    // The diameter is twice the distance of the heads from the middle, at scale 1 2 * (12.5 - 3.9
    // - 0.88 - 1) = 13.44.
    const QRectF circle = squareAround(side / 2.0, 2 * (length / 2 - headRadius - outlineWidth - iconUiScale));

    constexpr double rightAngled = std::numbers::pi / 2;
    const QPointF end = pointOnCircle(circle, angle);
    const QPointF start = pointOnCircle(circle, angle + 180);
    QPainterPath line(start);
    line.lineTo(end);
    QPainterPath shape;
    shape.setFillRule(Qt::WindingFill);
    shape.addPolygon(arrowHeadPolygon(end, headRadius, angle, rightAngled));
    shape.addPolygon(arrowHeadPolygon(start, headRadius, angle + 180, rightAngled));
    shape = shape.united(strokeOf(line, qRound(shaftWidth) | 1));

    // True for multiples of 90, negative ones included, where the shaft runs along the pixel grid.
    const bool isUpright = std::fmod(angle, 90) == 0;
    return centeredCursor(outlinedShape(side, shape, fill, !isUpright, outline, outlineWidth));
}

QCursor rotateCursor(const QColor &fill, const QColor &outline, double angle)
{
    const double length = 25 * iconUiScale;
    const double arcWidth = 1.2 * iconUiScale;
    const double outlineWidth = 0.8 * iconUiScale;
    const double headRadius = 2.8 * arcWidth;
    const int side = oddSide(length);
    const QRectF circle = squareAround(side / 2.0, 2 * (length / 2 - headRadius - outlineWidth - iconUiScale));

    constexpr double equilateral = 2.094499822148315;
    constexpr double sweep = 100;
    QPainterPath arcs;
    QPainterPath shape;
    shape.setFillRule(Qt::WindingFill);
    // Two arcs of 100 degrees, opposite each other, with gaps of 80. An angle of 0 gives 40 to 140
    // and 220 to 320.
    for (double start : {angle + 40, angle + 220}) {
        arcs.arcMoveTo(circle, start);
        arcs.arcTo(circle, start, sweep);
        // An arc that ends at start + 100 runs on in the direction start + 190, which is the same
        // as start - 170. The position must be read before the next arcMoveTo changes it.
        shape.addPolygon(arrowHeadPolygon(arcs.currentPosition(), headRadius, start - 170, equilateral));
    }
    shape = shape.united(strokeOf(arcs, arcWidth));
    return centeredCursor(outlinedShape(side, shape, fill, true, outline, outlineWidth));
}

} // namespace icons
