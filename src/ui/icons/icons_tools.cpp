/*
 * Paints the icons of the drawing tools and of the actions, and provides eraserPath for other
 * icons that show an eraser. Shapes are given in units and scaled by the canvas; where an edge has
 * to be sharp, its position is rounded to whole pixels first. Overlaps are made by order: a later
 * shape with transparent paint erases what lies under it, so swapping steps changes the picture.
 * highPixelRatio chooses between rounded, antialiased corners and hard, straight ones in several
 * icons.
 */
#include "ui/icons/iconservice.h"

#include "settings/globals.h"
#include "ui/icons/arrowpath.h"
#include "ui/theme/themer.h"

#include <cmath>

namespace icons {

namespace {

// side is the outer size and inset the part that the caller's pen needs on each side. With a size
// of 20, a side of 14 and an inset of 1 the square starts at 4 and is 12 wide.
QRectF centeredSquare(const Canvas &canvas, double side, double inset)
{
    const double offset = (canvas.size - side) / 2 + inset;
    return {offset, offset, side - 2 * inset, side - 2 * inset};
}

// Used as a clip by both OCR icons: a whole frame drawn through it leaves just its four corners.
QRegion cornerSquares(const Canvas &canvas)
{
    const int size = int(canvas.size);
    const int side = int(canvas.rounded(3));
    const int far = size - side;
    return QRegion(0, 0, side, side) + QRegion(0, far, side, side) + QRegion(far, 0, side, side) +
           QRegion(far, far, side, side);
}

// One font for the still and the animated OCR icon, so the letter has the same size in both.
QFont scannedLetterFont(const Canvas &canvas) { return letterFont(qRound(0.78 * canvas.size)); }

} // namespace

QIcon rectEllipse(int extent, QColor color)
{
    return paintedIcon("rectellipse", extent, color, [](Canvas &c) {
        c.setAntialiased(highPixelRatio);
        c.setPen(qRound(c.stroke), Qt::RoundCap, Qt::MiterJoin);
        // Without highPixelRatio the corners are square and antialiasing is off, which goes with
        // the pen rounded to whole pixels.
        const double radius = highPixelRatio ? 0.6 * c.unit : 0;
        c.painter.drawRoundedRect(QRectF(c.stroke / 2, 1.25 * c.unit, 6 * c.unit, 4.75 * c.unit), radius, radius);

        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.setBrush(Qt::transparent); // hides the rectangle inside the ellipse
        c.painter.drawEllipse(QRectF(c.rounded(2.75), c.rounded(3.5), c.rounded(4.75), c.rounded(3.5)));
    });
}

QIcon rect(int extent, QColor color, double radius)
{
    return paintedIcon(
        "rect", extent, color,
        [radius](Canvas &c) {
            // Only rounded corners call for antialiasing; straight edges are sharper without it.
            c.setAntialiased(radius != 0);
            c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
            // The pen lies half on each side of the path, so half a stroke of inset keeps the
            // outline within the area.
            c.painter.drawRoundedRect(c.wideArea(c.stroke / 2), radius, radius);
        },
        radius);
}

QIcon square(int extent, QColor color, double radius)
{
    return paintedIcon(
        "square", extent, color,
        [radius](Canvas &c) {
            c.setAntialiased(radius != 0);
            c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
            // In an icon of even size an even side leaves equal whole margins: 3 on each side for
            // 20 and 14.
            c.painter.drawRoundedRect(centeredSquare(c, evenPart(0.75 * c.size), c.stroke / 2), radius, radius);
        },
        radius);
}

QIcon ellipse(int extent, QColor color)
{
    return paintedIcon("ellipse", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        // A little more than half the stroke, which leaves room for the soft edge of the curve.
        c.painter.drawEllipse(c.wideArea(0.6 * c.stroke));
    });
}

QIcon circle(int extent, QColor color)
{
    return paintedIcon("circle", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.drawEllipse(centeredSquare(c, evenPart(0.72 * c.size), c.stroke / 2));
    });
}

QIcon line(int extent, QColor color)
{
    return paintedIcon("line", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.drawLine(c.line(0.5, 7.5, 7.5, 0.5));
    });
}

QIcon lineStrip(int extent, QColor color)
{
    return paintedIcon("linestrip", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::SquareCap, Qt::BevelJoin);
        c.painter.drawPath(UnitPath(c.unit).move(0.5, 5.75).line(3.22, 3).line(5, 5).line(7.5, 2.25));
    });
}

QIcon lineStripArrow(int extent, QColor color)
{
    return paintedIcon("linestripArrow", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        // The head is worked out first because the last stretch of the line depends on its notch.
        const auto head = arrowHeadGeometry(c.at(4.5, 5), c.at(8, 0.75), 0.45 * c.unit, 7, 0.45, ArrowHeadNormal);
        QPainterPath headPath;
        // The order goes around the head: tip, one barb, notch, other barb. Another order would
        // make the outline cross itself.
        headPath.addPolygon(QPolygonF({head.tip, head.barbA, head.notch, head.barbB}));
        headPath.closeSubpath();
        c.painter.fillPath(headPath, c.color);

        const QPointF bend(int(4.5 * c.unit), int(5 * c.unit));
        c.setPen(c.stroke, Qt::SquareCap, Qt::BevelJoin);
        // The last stretch ends three quarters of the way to the notch, as the square cap adds
        // half a stroke beyond its end.
        c.painter.drawPolyline(QPolygonF({c.at(0.25, 5.5), c.at(2.5, 3.25), bend, bend + 0.75 * (head.notch - bend)}));
    });
}

QIcon pencil(int extent, QColor color)
{
    return paintedIcon("pencil", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        // The rear end is a separate filled piece, set off by a gap from the body drawn below.
        const QPainterPath end = UnitPath(c.unit)
                                     .move(6.75, 0)
                                     .curve(7.44, 0, 8, 0.56, 8, 1.25)
                                     .curve(8, 1.531, 7.907, 1.791, 7.75, 2)
                                     .line(7.25, 2.5)
                                     .line(5.5, 0.75)
                                     .line(6, 0.25)
                                     .curve(6.209, 0.093, 6.469, 0, 6.75, 0)
                                     .close();
        c.painter.fillPath(end, c.color);
        c.setPen(c.stroke, Qt::SquareCap, Qt::MiterJoin);
        // The body is left open on the side that faces the rear end. Closing it would draw a line
        // there.
        c.painter.drawPath(UnitPath(c.unit).move(5, 1.75).line(0.75, 6).line(0.25, 7.75).line(2, 7.25).line(6.25, 3));
    });
}

QIcon markerPen(int extent, QColor color)
{
    return paintedIcon("markerpen", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        // The tip is filled and the body is an open outline; the two lines at the end are bands
        // across the body.
        const QPainterPath tip = UnitPath(c.unit)
                                     .move(2.504, 6.928)
                                     .line(1.091, 5.517)
                                     .line(0.408, 6.21)
                                     .curve(0.021, 6.597, 0.021, 7.224, 0.408, 7.61)
                                     .curve(0.795, 8, 1.421, 8, 1.808, 7.61)
                                     .line(1.815, 7.617)
                                     .close();
        c.painter.fillPath(tip, c.color);

        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.drawPath(UnitPath(c.unit)
                               .move(4.573, 0.243)
                               .line(2.853, 1.958)
                               .curve(2.274, 2.638, 2, 3.832, 1.617, 4.378)
                               .curve(1.228, 4.925, 0.777, 5.356, 0.777, 5.356)
                               .line(2.616, 7.193)
                               .curve(2.616, 7.193, 3.071, 6.7405, 3.619, 6.353)
                               .curve(4.167, 5.964, 5.536, 5.6095, 6.024, 5.122)
                               .line(7.739, 3.409));
        c.painter.drawLine(c.wholeLine(4.379, 1.473, 7.05, 4.136));
        c.painter.drawLine(c.wholeLine(3.376, 2.479, 6.0435, 5.141));
    });
}

QIcon mosaic(int extent, QColor color)
{
    return paintedIcon("mosaic", extent, color, [](Canvas &c) {
        // Rounded up so that two cells form a block with equal margins: a size of 20 gives cells
        // of 8 and a margin of 2, with filled cells at (2, 2) and (10, 10).
        const int cell = int(std::ceil(0.4 * c.size));
        const int margin = qRound((c.size - 2 * cell) / 2);
        const double radius = highPixelRatio ? 0.1 * c.size : 0;
        c.setAntialiased(highPixelRatio);
        c.painter.setPen(Qt::NoPen);
        c.painter.setBrush(c.color);
        c.painter.drawRoundedRect(margin, margin, cell, cell, radius, radius);
        c.painter.drawRoundedRect(margin + cell, margin + cell, cell, cell, radius, radius);

        c.setPen(c.stroke, Qt::SquareCap, Qt::MiterJoin);
        c.painter.setBrush(Qt::NoBrush);
        // The outer edge of the frame runs along the block of four cells: 2 to 18 for a size of
        // 20.
        const double side = 2 * cell - c.stroke;
        c.painter.drawRoundedRect(QRectF(margin + c.stroke / 2, margin + c.stroke / 2, side, side), radius, radius);
    });
}

namespace {

void paintLargeCaret(Canvas &c)
{
    c.setAntialiased(true);
    c.setPen(c.stroke, Qt::SquareCap, Qt::MiterJoin);
    QPainterPath serifs;
    // arcTo joins the current point to the start of the arc by a line. Each stem end lies exactly
    // where its arc begins, so no extra line appears; change a circle and its stem end together.
    const auto addSerif = [&](const QPointF &stemEnd, const QRectF &circle, double start, double sweep) {
        serifs.moveTo(stemEnd);
        serifs.arcTo(circle, start, sweep);
    };
    addSerif(c.at(4, 2), c.area(1.5, 0.75, 2.5, 2.5), 0, 90);
    addSerif(c.at(4, 2), c.area(4, 0.75, 2.5, 2.5), 180, -90);
    addSerif(c.at(4, 6), c.area(1.5, 4.75, 2.5, 2.5), 0, -90);
    addSerif(c.at(4, 6), c.area(4, 4.75, 2.5, 2.5), 180, 90);
    c.painter.drawPath(serifs);
    // The stem is vertical and gets hard edges, unlike the curved serifs.
    c.setAntialiased(false);
    c.painter.drawLine(c.line(4, 2, 4, 6));
}

void paintMediumCaret(Canvas &c)
{
    // The truncated numbers make the parts meet without overlap. With a unit of 2.5 the serifs
    // take columns 5 to 8 and 11 to 14 and the stem 9 and 10; the serifs take rows 1, 2, 18 and 19
    // and the stem 3 to 17.
    const int thickness = int(std::floor(0.75 * c.unit + 0.5));
    const int serifWidth = int(1.75 * c.unit);
    for (double y : {0.5, 7.25}) {
        for (double x : {2.25, 4.5})
            c.painter.fillRect(int(x * c.unit), int(y * c.unit), serifWidth, thickness, c.color);
    }
    c.painter.fillRect(int(3.75 * c.unit), int(1.25 * c.unit), thickness, int(6 * c.unit), c.color);
}

void paintSmallCaret(Canvas &c)
{
    // A pen of one pixel, whatever the unit; each serif is split in two around the stem.
    c.setPen(1, Qt::SquareCap, Qt::MiterJoin);
    for (double y : {0.5, 7.5}) {
        c.painter.drawLine(c.wholeLine(2.75, y, 3.75, y));
        c.painter.drawLine(c.wholeLine(4.75, y, 5.75, y));
    }
    c.painter.drawLine(c.wholeLine(4, 1, 4, 7));
}

} // namespace

QIcon caret(int extent, QColor color)
{
    return paintedIcon("caret", extent, color, [](Canvas &c) {
        // The thickness of the stroke decides how much detail is drawn. The limits belong to the
        // lower case: a stroke of exactly 2 gives the medium caret, one of 1.2 the small one.
        if (c.stroke > 2)
            paintLargeCaret(c);
        else if (c.stroke > 1.2)
            paintMediumCaret(c);
        else
            paintSmallCaret(c);
    });
}

QIcon text(int extent, QColor color)
{
    return paintedIcon("text", extent, color, [](Canvas &c) {
        c.setPen(0.8 * c.unit, Qt::SquareCap, Qt::MiterJoin);
        const int top = int(c.unit);
        const int left = int(c.rounded(1.25));
        const int size = int(c.size);
        // Has to come before the clip below, which starts on the centre line of this bar and would
        // cut off its upper half.
        c.painter.drawLine(QLine(left, top, size - left, top));

        c.setAntialiased(true);
        c.painter.setClipRect(QRect(0, top, size, size)); // keeps the stem's cap below the bar's edge
        c.painter.drawLine(QLine(size / 2, top, size / 2, int(7.2 * c.unit)));
    });
}

// Style 1 is a disc with a ring and the digit cut out, 2 a ring around a painted digit, and any
// other value a plain disc with the digit cut out.
QIcon number(int style, int extent, QColor color)
{
    const auto paint = [style](Canvas &c) {
        const int side = evenPart(0.94 * c.size);
        const QRectF badge = centeredSquare(c, side, 0);
        c.painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        const double inset = c.stroke;
        switch (style) {
        case 1:
            c.painter.setBrush(c.color);
            c.painter.drawEllipse(badge);
            // Stays in force after the switch, so the digit is cut out as well.
            c.painter.setCompositionMode(QPainter::CompositionMode_Clear);
            c.painter.setBrush(Qt::NoBrush);
            // The disc's pen reaches half a stroke beyond the badge, and this cut starts half a
            // stroke inside it. That leaves an outer ring and a gap of one stroke each.
            c.painter.drawEllipse(badge.adjusted(inset, inset, -inset, -inset));
            break;
        case 2:
            c.painter.drawEllipse(badge.adjusted(inset / 2, inset / 2, -inset / 2, -inset / 2));
            break;
        default:
            c.painter.setPen(Qt::NoPen);
            c.painter.setBrush(c.color);
            c.painter.drawEllipse(badge);
            c.painter.setCompositionMode(QPainter::CompositionMode_Clear);
            // Text is drawn with the pen, so the NoPen used for the disc has to be replaced or no
            // digit would be cut.
            c.painter.setPen(Qt::transparent);
            break;
        }

        QTextLayout digit(QStringLiteral("1"), letterFont(qRound(0.55 * c.size)));
        constexpr int wide = 120;
        layOutLetter(digit, {}, 0, wide);
        const QRectF bounds = digit.boundingRect();
        digit.draw(&c.painter, badge.center() - QPointF(bounds.width() / 2, bounds.height() / 2));
    };
    return paintedIcon("number", extent, color, paint, style);
}

QIcon magnify(int extent, QColor color)
{
    return paintedIcon("magnify", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(1.25 * c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.drawLine(c.wholeLine(4, 4, 7, 7));

        // The stroke is taken off here and added again by the pen, so the outer diameter of the
        // lens stays even.
        const double diameter = evenPart(0.66 * c.size) - c.stroke;
        const double offset = c.rounded(0.8) + c.stroke / 2;
        const QRectF lens(offset, offset, diameter, diameter);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.setBrush(Qt::transparent); // hides the handle's inner end
        c.painter.drawEllipse(lens);

        c.setPen(0.8 * c.stroke, Qt::RoundCap, Qt::MiterJoin);
        // A reflection in the upper right of the lens: in sixteenths of a degree, from 10 over
        // another 80 degrees, on a circle of 0.6 of the lens diameter.
        c.painter.drawArc(squareAround(lens.center(), 0.6 * diameter), 10 * 16, 80 * 16);
    });
}

// Also used by clearContent, so a change of the shape or its extent shows up there too.
QPainterPath eraserPath(double unit)
{
    // Rounds the lower edge to a whole pixel and converts it back to units, as UnitPath multiplies
    // again. With a unit of 2.5, 18.6 pixels become 19, which is 7.6 units.
    const double bottom = qRound(7.44 * unit) / unit;
    QPainterPath path = UnitPath(unit)
                            .move(5.145, 0.669)
                            .curve(4.93, 0.663, 4.758, 0.816, 4.628, 0.97)
                            .line(0.512, 5.139)
                            .curve(0.336, 5.371, 0.394, 5.73, 0.623, 5.906)
                            .line(2.118, bottom)
                            .line(3.602, bottom)
                            .line(7.557, 3.51)
                            .curve(7.732, 3.278, 7.674, 2.918, 7.445, 2.742)
                            .line(5.483, 0.769)
                            .curve(5.385, 0.699, 5.264, 0.667, 5.145, 0.669)
                            .close()
                            .move(5.021, 5.444)
                            .line(3.488, 6.996)
                            .line(2.329, 6.996)
                            .line(0.862, 5.499)
                            .curve(0.832, 5.39, 0.962, 5.329, 1.019, 5.256)
                            .line(2.849, 3.409)
                            .close();
    // The second piece lies inside the first; under this rule it becomes a hole whichever way it
    // runs.
    path.setFillRule(Qt::OddEvenFill);
    return path;
}

QIcon eraser(int extent, QColor color)
{
    return paintedIcon("eraser", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.painter.fillPath(eraserPath(c.unit), c.color);
    });
}

QIcon pointer(int extent, QColor color)
{
    return paintedIcon("pointer", extent, color, [](Canvas &c) {
        // c.rounded gives pixels while UnitPath takes units, hence the division. It puts the left
        // edge on a whole pixel.
        QPainterPath path = UnitPath(c.unit)
                                .move(c.rounded(1.722) / c.unit, 0.067)
                                .line(5.667, 3.763)
                                .line(3.812, 3.91)
                                .line(4.819, 5.869)
                                .curve(5.027, 6.273, 4.174, 6.605, 3.998, 6.236)
                                .line(3.04, 4.249)
                                .line(c.rounded(1.729) / c.unit, 5.501)
                                .close();
        // The sideways shift is rounded too, so the left edge stays on a whole pixel.
        path.translate(c.rounded(0.5), 0.8 * c.unit);
        c.setAntialiased(true);
        c.setPen(0.5 * c.unit, Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawPath(path);
    });
}

QIcon ocr(int extent, QColor color)
{
    return paintedIcon("ocr", extent, color, [](Canvas &c) {
        QTextLayout letter(QStringLiteral("A"), scannedLetterFont(c));
        // The letter has to be laid out before its bounds can be read.
        layOutLetter(letter, {}, 0);
        const QSizeF letterSize = letter.boundingRect().size();

        const double penWidth = highPixelRatio ? c.stroke : qRound(c.stroke);
        c.setPen(penWidth, Qt::SquareCap, Qt::MiterJoin);
        // Space for half the pen and half a pixel more, rounded up: a pen of 1 gives 1, a pen of 2
        // gives 2.
        const int border = int(std::ceil(penWidth / 2 + 0.5));
        const int margin = border / 2;
        const int size = int(c.size);
        // Clearing the lowest bit takes off exactly twice the margin. With a size of 20 a border
        // of 2 gives a margin of 1 and a height of 18; a border of 1 gives 0 and 20.
        const int height = size - (border & ~1);
        const int width = size == 20 ? height - 1 : height;

        c.painter.setClipRegion(cornerSquares(c));
        c.setAntialiased(highPixelRatio);
        const double radius = highPixelRatio ? 0.75 * c.unit : 0;
        c.painter.drawRoundedRect(QRectF(margin + 0.5, margin + 0.5, width - 1, height - 1), radius, radius);

        // The letter stands between the corner squares, so the clip has to go before it is drawn.
        c.painter.setClipping(false);
        c.setAntialiased(true);
        QPointF nudge; // puts the letter's stems on whole pixels
        // Sizes 20 and 32 have shifts of their own; the others move half a pixel right and up.
        if (!highPixelRatio)
            nudge = size == 20 ? QPointF(0, -0.5) : size == 32 ? QPointF(0.5, 0) : QPointF(0.5, -0.5);
        letter.draw(&c.painter, QPointF(margin + width / 2.0 - letterSize.width() / 2,
                                        margin + height / 2.0 - letterSize.height() / 2) +
                                    nudge);
    });
}

// Repeats after a full way down and up, and the phase in the key lets later rounds reuse the
// pictures. No default is filled in for the extent, and frame should not be negative, since %
// keeps its sign.
QIcon animatedOcr(int extent, const QColor &color, int frame)
{
    const int margin = int(std::ceil(0.1 * extent)) / 2;
    const int side = extent - 2 * margin;
    // At an extent of 20 the margin is 1, the side 18 and the period 36. Frame 40 has phase 4 and
    // its line in row 5; frame 30 is on the way up in row 1 + 36 - 30 = 7.
    const int period = 2 * side;
    // Guards the division: a side of 0 would otherwise mean a remainder by zero.
    const int phase = period > 0 ? frame % period : 0;

    return cachedIcon(cacheKey("animatedOcr", extent, color, phase), {extent, extent}, color, [=](Canvas &c) {
        QTextLayout letter(QStringLiteral("A"), scannedLetterFont(c));
        layOutLetter(letter, {}, 0);
        const QSizeF letterSize = letter.boundingRect().size();

        // In Qt a pen width of 0 means a line one pixel thick.
        c.setPen(highPixelRatio ? c.stroke : 0, Qt::SquareCap, Qt::MiterJoin);
        c.setAntialiased(highPixelRatio);
        c.painter.setClipRegion(cornerSquares(c));
        const double radius = highPixelRatio ? 0.75 * c.unit : 0;
        c.painter.drawRoundedRect(QRectF(margin + 0.5, margin + 0.5, side - 1, side), radius, radius);

        c.painter.setClipping(false);
        c.setAntialiased(true);
        const double center = margin + side / 2.0;
        letter.draw(&c.painter, QPointF(center - letterSize.width() / 2, center - letterSize.height() / 2));

        // The scan line runs down and up again, with a gap of one line on each side.
        const int row = margin + (phase <= side ? phase : period - phase);
        const int right = extent - margin - 1;
        c.setAntialiased(false);
        // Keeps the scan line two pixels inside the frame's edge. At phase 0 its row lies outside
        // this clip, so the line is briefly gone at the turn.
        c.painter.setClipRect(margin + 2, margin + 2, side - 4, side - 4);
        // First empties three rows so that the letter is cut apart there, then goes back to normal
        // painting for the line in the middle row.
        c.painter.setCompositionMode(QPainter::CompositionMode_Clear);
        for (int y = row - 1; y <= row + 1; ++y)
            c.painter.drawLine(margin, y, right, y);
        c.painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        c.painter.drawLine(margin, row, right, row);
    });
}

QIcon undo(int extent, QColor color)
{
    return paintedIcon("undo", extent, color, [](Canvas &c) {
        // The upright edge of the arrowhead, rounded to a pixel and converted back to units. All
        // points on that edge use x, or it would slant.
        const double x = c.rounded(3.5) / c.unit;
        c.setAntialiased(true);
        const QPainterPath arrow = UnitPath(c.unit)
                                       .move(5.952, 8)
                                       .curve(6.841, 6.39, 6.99, 3.935, x, 4.017)
                                       .line(x, 6)
                                       .line(0.5, 3)
                                       .line(x, 0)
                                       .line(x, 1.94)
                                       .curve(7.679, 1.831, 8.145, 5.63, 5.952, 8)
                                       .close();
        c.painter.fillPath(arrow, c.color);
    });
}

QIcon redo(int extent, QColor color)
{
    // The mirror image of undo: each fixed x is 8 minus the one there, and the points come in
    // reverse order. A change to one arrow needs its counterpart in the other.
    return paintedIcon("redo", extent, color, [](Canvas &c) {
        const double x = c.rounded(4.5) / c.unit;
        c.setAntialiased(true);
        const QPainterPath arrow = UnitPath(c.unit)
                                       .move(x, 1.94)
                                       .line(x, 0)
                                       .line(7.5, 3)
                                       .line(x, 6)
                                       .line(x, 4.017)
                                       .curve(1.01, 3.935, 1.159, 6.39, 2.048, 8)
                                       .curve(-0.145, 5.63, 0.321, 1.831, x, 1.94)
                                       .close();
        c.painter.fillPath(arrow, c.color);
    });
}

QIcon share(int extent, QColor color)
{
    return paintedIcon("share", extent, color, [](Canvas &c) {
        const QPolygonF nodes({c.at(6, 2), c.at(2, 4), c.at(6, 6)});
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::SquareCap, Qt::BevelJoin);
        c.painter.drawPolyline(nodes);
        // Without a pen the discs keep exactly their 1.9 units. They are drawn last and cover the
        // ends and the bend of the line.
        c.painter.setPen(Qt::NoPen);
        c.painter.setBrush(c.color);
        for (const QPointF &node : nodes)
            c.painter.drawEllipse(squareAround(node, 1.9 * c.unit));
    });
}

// A floppy disk, laid out on a grid of 512 steps a side.
QIcon save(int extent, QColor color)
{
    return paintedIcon("save", extent, color, [](Canvas &c) {
        const double step = c.size / 512;
        const int gap = int(c.rounded(0.5));
        const double cut = 1.75 * c.unit;
        // The width of the rim that stays between the body's edge and the parts cut out.
        const int inner = qRound(38 * step);
        const int bodySide = int(c.size) - 2 * gap;
        c.painter.fillRect(gap, gap, bodySide, bodySide, c.color);

        c.setAntialiased(true);
        QPainterPath corner;
        // The triangle reaches beyond the icon by cut at the top and on the right, so just its
        // slanted side shows as the bevelled corner.
        corner.addPolygon(QPolygonF({QPointF(c.size - gap - 2 * cut, gap - cut), QPointF(c.size + cut, gap + 2 * cut),
                                     QPointF(c.size + cut, gap - cut)}));
        c.painter.fillPath(corner, Qt::transparent);

        c.setAntialiased(false);
        const int shutterX = gap + qRound(105 * step);
        // The offset of 105 steps is part of shutterX and taken off here, so the shutter ends at
        // size - gap - cut, clear of the bevel by its width.
        const int shutterWidth = qRound(c.size - 2 * gap - cut - qRound(105 * step));
        c.erase(QRect(shutterX, gap + inner, shutterWidth, qRound(144 * step)));

        const int sliderWidth = qRound(48 * step);
        // The last column inside the shutter, hence the -1; the slider is placed from there
        // leftwards.
        const int lastColumn = shutterX + shutterWidth - 1;
        c.painter.fillRect(lastColumn - inner - sliderWidth, gap + inner + int(std::ceil(10 * step)), sliderWidth,
                           int(98 * step), c.color);

        const int labelX = gap + qRound(87 * step);
        // A QRect made of two points includes both, hence the -1 in each coordinate. The label is
        // as far from the left as from the right: at a size of 32 with a gap of 2 it covers
        // columns 7 to 24.
        c.erase(
            QRect(QPoint(labelX, qRound(276 * step)), QPoint(int(c.size) - labelX - 1, int(c.size) - gap - inner - 1)));
    });
}

QIcon copy(int extent, QColor color)
{
    return paintedIcon("copy", extent, color, [](Canvas &c) {
        // Less the stroke, which the pen adds again, so the outer edges fall on whole pixels.
        const QSizeF sheet(c.rounded(5) - c.stroke, c.rounded(5.5) - c.stroke);
        const double radius = highPixelRatio ? 0.5 * c.unit : 0;
        // Half a stroke further in for the same reason. The two sheets are equal and lie one unit
        // apart on both axes.
        const auto corner = [&c](double units) {
            const double offset = c.rounded(units) + c.stroke / 2;
            return QPointF(offset, offset);
        };
        c.setPen(c.stroke, Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawRoundedRect(QRectF(corner(0.5), sheet), radius, radius);
        c.painter.setBrush(Qt::transparent); // hides the sheet behind
        c.painter.drawRoundedRect(QRectF(corner(1.5), sheet), radius, radius);
    });
}

QIcon pin(int extent, QColor color)
{
    return paintedIcon("pin", extent, color, [](Canvas &c) {
        QPainterPath path;
        // The parts overlap, and the default rule would turn the overlaps into holes. All four run
        // in the same direction; one running the other way would cancel out where it overlaps
        // another.
        path.setFillRule(Qt::WindingFill);
        const auto add = [&](const UnitPath &part) { path.addPath(part); };
        add(UnitPath(c.unit).move(4.631, 0.928).line(5.294, 0.265).line(7.742, 2.713).line(7.079, 3.376).close());
        add(UnitPath(c.unit).move(0.866, 3.014).line(1.529, 2.351).line(5.656, 6.478).line(4.993, 7.141).close());
        add(UnitPath(c.unit)
                .move(6.825, 2.458)
                .line(4.473, 5.981)
                .line(3.261, 4.745)
                .line(2.025, 3.533)
                .line(5.548, 1.181)
                .line(6.186, 1.82)
                .close());
        add(UnitPath(c.unit)
                .move(0.263, 7.78)
                .line(2.206, 5.284)
                .line(2.692, 4.692)
                .line(3.314, 5.314)
                .line(2.728, 5.806)
                .close());
        c.setAntialiased(true);
        c.painter.fillPath(path, c.color);
    });
}

QIcon threeDots(const QSize &size, QColor color)
{
    // The size may be oblong and gets no default; just the colour does.
    if (!color.isValid())
        color = Themer::iconColor();
    return cachedIcon(cacheKey("threeDots", size.width(), size.height(), color), size, color, [](Canvas &c) {
        c.painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        // Diameters follow the width and positions the height: a size of 10 by 30 has dots of 3.3
        // at heights 6, 15 and 24.
        for (double y : {0.2, 0.5, 0.8})
            drawDot(&c.painter, c.color, 0.5 * c.extent.width(), y * c.extent.height(), 0.33 * c.extent.width());
    });
}

namespace {

// A disc out of which the given mark is cut.
QIcon discIcon(const char *name, int extent, const QColor &color, const Paint &cutMark)
{
    // cutMark is held by reference, so the lambda must run during this call. The mark isn't part
    // of the key; each one needs its own name.
    return paintedIcon(name, extent, color, [&cutMark](Canvas &c) {
        c.setAntialiased(true);
        c.painter.setPen(Qt::NoPen);
        c.painter.setBrush(c.color);
        c.painter.drawEllipse(QRect(0, 0, int(c.size), int(c.size)));
        // The transparent pen is ready when cutMark runs, so a mark just draws its lines to erase
        // them from the disc.
        c.painter.setPen(QPen(Qt::transparent, c.unit, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        cutMark(c);
    });
}

} // namespace

QIcon accept(int extent, QColor color)
{
    return discIcon("accept", extent, color, [](Canvas &c) {
        // Both arms lie at 45 degrees and meet at (3.5, 5.5), where the square caps close the
        // corner.
        c.painter.drawLine(c.wholeLine(2, 4, 3.5, 5.5));
        c.painter.drawLine(c.wholeLine(3.5, 5.5, 5.9, 3.1));
    });
}

QIcon reject(int extent, QColor color)
{
    return discIcon("reject", extent, color, [](Canvas &c) {
        c.painter.drawLine(c.line(2.5, 2.5, 5.5, 5.5));
        c.painter.drawLine(c.line(2.5, 5.5, 5.5, 2.5));
    });
}

QIcon forbidden(int extent, QColor color)
{
    return discIcon("forbidden", extent, color, [](Canvas &c) {
        const int thickness = 2 * int(c.rounded(0.5)); // even, like the size: in the middle
        // Erases a rectangle on whole pixels and leaves the prepared pen unused. With a size of 20
        // and a thickness of 2 it starts at row 9, with 9 rows above and below.
        c.erase(QRect(int(2 * c.unit), (int(c.size) - thickness) / 2, int(4 * c.unit), thickness));
    });
}

} // namespace icons
