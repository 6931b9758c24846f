/*
 * Paints small symbolic pictures such as a heart, a bug or a question mark, from paths laid out in
 * units and scaled to the icon. Apart from smileFace they go through pictogram, which fills in the
 * defaults, prepares a painter with antialiasing switched on and turns the result into an icon. A
 * drawing that needs hard edges has to switch antialiasing off itself.
 */
#include "ui/icons/iconservice.h"

#include <cmath>

namespace icons {

namespace {

// The square cap also shapes drawPoint, which then gives a square as wide as the pen; eyes and
// dots below are made that way.
void setSquarePen(Canvas &c, double width) { c.setPen(width, Qt::SquareCap, Qt::MiterJoin); }

void drawCircle(Canvas &c, const QPointF &center, double diameter)
{
    c.painter.drawEllipse(center, diameter / 2, diameter / 2);
}

// Rarely shown: painted anew for each request and without a checked variant.
QIcon pictogram(int extent, QColor color, const Paint &paint)
{
    // Comes first because both the pixmap and the canvas are built from the final extent and
    // colour.
    applyDefaults(extent, color);
    QPixmap pixmap = transparentPixmap(QSizeF(extent, extent));
    QPainter painter(&pixmap);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setRenderHint(QPainter::Antialiasing);
    Canvas canvas{painter, QSizeF(extent, extent), color};
    paint(canvas);
    // The painter has to let go of the pixmap before makeIcon takes it.
    painter.end();
    return makeIcon(pixmap, false, true);
}

} // namespace

QIcon smileFace(int extent, QColor color)
{
    return paintedIcon("smileFace", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        // The eyes are filled discs; a pen this thin hardly enlarges them.
        setSquarePen(c, 0.05 * c.unit);
        c.painter.setBrush(c.color);
        drawCircle(c, c.at(2.8, 3.25), c.unit);
        drawCircle(c, c.at(5.2, 3.25), c.unit);

        setSquarePen(c, c.stroke);
        // The face is drawn after the eyes, so it must not be filled or it would cover them.
        c.painter.setBrush(Qt::NoBrush);
        c.painter.drawEllipse(c.area(0.5, 0.65, 7, 7));
        QPainterPath mouth;
        const QRectF circle = c.area(2.2, 2.35, 3.6, 3.6);
        // Without this move arcTo would draw a line from the origin to the start of the arc. The
        // arc runs from 220 to 320 degrees, evenly around the lowest point at 270.
        mouth.arcMoveTo(circle, 220);
        mouth.arcTo(circle, 220, 100);
        c.painter.drawPath(mouth);
    });
}

QIcon play(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        // Whole pixels keep the left edge sharp. For a size of 20 the corners are (5, 4), (15, 10)
        // and (5, 16).
        const double left = std::floor(0.25 * c.size);
        const double top = std::floor(0.2 * c.size);
        QPainterPath triangle(QPointF(left, top));
        triangle.lineTo(c.size - left, c.size / 2);
        triangle.lineTo(left, c.size - top);
        c.painter.fillPath(triangle, c.color);
    });
}

QIcon heart(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        // Goes from the top of the right half over the notch at (4, 2.1) and the left half to the
        // tip at (4, 6.667) and back. The top is symmetrical about x = 4, so changes there belong
        // on both sides.
        const QPainterPath path = UnitPath(c.unit)
                                      .move(5.433, 1.333)
                                      .curve(4.833, 1.333, 4.333, 1.633, 4, 2.1)
                                      .curve(3.667, 1.633, 3.167, 1.333, 2.567, 1.333)
                                      .curve(1.6, 1.333, 0.833, 2.1, 0.833, 3.05)
                                      .curve(0.833, 4.75, 3.5, 5.55, 4, 6.667)
                                      .curve(4.5, 5.567, 7.167, 4.767, 7.167, 3.05)
                                      .curve(7.167, 2.1, 6.4, 1.333, 5.433, 1.333)
                                      .close();
        c.painter.fillPath(path, c.color);
    });
}

QIcon unhappy(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        setSquarePen(c, c.stroke);
        const int diameter = evenPart(0.9 * c.size);
        // Half a stroke further in, so that the outer edge of the outline has the even diameter.
        const double offset = (c.size - diameter) / 2 + c.stroke / 2;
        c.painter.drawEllipse(QRectF(offset, offset, diameter - c.stroke, diameter - c.stroke));
        // drawArc counts in sixteenths of a degree. From 60 over another 60 degrees is the top of
        // the circle, so the corners of the mouth hang down.
        c.painter.drawArc(c.area(2.6, 5.15, 2.8, 2.8), 60 * 16, 60 * 16);

        setSquarePen(c, 1.5 * c.stroke);
        c.painter.drawPoint(c.at(2.66, 3.6));
        c.painter.drawPoint(c.at(5.33, 3.6));
    });
}

QIcon bug(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        UnitPath path(c.unit);
        // The body is an ellipse around (4, 4.25), put together from four curves.
        path.move(4, 1.3)
            .curve(5.298, 1.3, 6.35, 2.621, 6.35, 4.25)
            .curve(6.35, 5.879, 5.298, 7.2, 4, 7.2)
            .curve(2.702, 7.2, 1.65, 5.879, 1.65, 4.25)
            .curve(1.65, 2.621, 2.702, 1.3, 4, 1.3)
            .close();
        path.move(2.252, 0.709).line(3.105, 1.569).move(4.891, 1.571).line(5.751, 0.718); // feelers
        // Each move starts a new piece, so the legs, three on the left and three on the right, are
        // not joined to each other.
        path.move(0.795, 3).line(1.746, 3).move(0.496, 4.8).line(1.757, 4.8).move(1.072, 6.5).line(2.188, 6.5);
        path.move(6.919, 6.5).line(5.809, 6.5).move(6.249, 4.8).line(7.51, 4.8).move(6.262, 3).line(7.209, 3);
        path.move(3.984, 7.199).line(4.022, 2.989).move(2.125, 2.625).line(5.875, 2.625);
        setSquarePen(c, 0.52 * c.unit);
        c.painter.drawPath(path);
    });
}

QIcon help(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        setSquarePen(c, 0.6 * c.unit);
        c.painter.drawEllipse(c.area(0.5, 0.5, 7, 7));
        c.painter.drawPath(UnitPath(c.unit)
                               .move(3.125, 3.217)
                               .curve(3.119, 2.739, 3.561, 2.34, 4, 2.236)
                               .curve(4.534, 2.331, 4.896, 2.793, 4.875, 3.217)
                               .curve(4.858, 3.565, 4.715, 3.817, 4.315, 3.977)
                               .line(4.16, 4.042)
                               .curve(4.068, 4.081, 4, 4.147, 4, 4.301)
                               .line(4, 4.672));
        // A slightly wider pen, so the dot stands out against the curve above it.
        setSquarePen(c, 0.7 * c.unit);
        c.painter.drawPoint(c.at(4, 6));
    });
}

QIcon caution(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        setSquarePen(c, c.stroke);
        c.painter.drawLine(c.line(4, 2.5, 4, 4.5));
        c.painter.drawPoint(c.at(4, 5.75));
        c.painter.drawEllipse(c.area(1.05, 1.05, 5.9, 5.9));
    });
}

QIcon hint(int extent, QColor color)
{
    return pictogram(extent, color, [](Canvas &c) {
        // A stem of an odd width is sharp only around the middle of a pixel.
        const int stemWidth = int(c.rounded(0.8));
        const bool odd = stemWidth % 2 == 1;
        // Setting the lowest bit makes the position odd. With a size of 32 and a stem of 3 pixels
        // it is 15, and without antialiasing the line is centred on pixel column 15.
        const double x = odd ? int(std::floor(c.size / 2 - 0.1)) | 1 : c.size / 2;
        c.setAntialiased(false);
        setSquarePen(c, stemWidth);
        c.painter.drawLine(QPointF(x, 3.75 * c.unit), QPointF(x, 5.5 * c.unit));
        c.painter.drawPoint(QPointF(x, 2.25 * c.unit));

        c.setAntialiased(true);
        setSquarePen(c, c.stroke);
        // Shrinks the circle to match the stem: a size of 32 gives 31, which puts the circle's
        // centre at 15.5, the middle of column 15.
        const double extent = odd ? int(std::floor(c.size - 0.1)) | 1 : c.size;
        c.painter.drawEllipse(QRectF(0.5 * c.unit, 0.5 * c.unit, extent - c.unit, extent - c.unit));
    });
}

} // namespace icons
