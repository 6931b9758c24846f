/*
 * Paints the marks, the style previews and the fill and letter icons as vector drawings on a
 * Canvas. A function wraps its drawing in a lambda and passes it on with a name and the values
 * that shape the picture; those values tell cache entries apart, so a new parameter that changes
 * the pixels has to join them. The previews share previewIcon, the diagonal arrows arrowIcon and
 * the fills beginFill. menuCheckMark deals with QPixmapCache itself, as it builds an icon out of
 * two tints. Several drawings erase with transparent paint, so the order of their steps matters.
 */
#include "ui/icons/iconservice.h"

#include "ui/icons/arrowpath.h"
#include "ui/theme/themer.h"

#include <QPixmapCache>

namespace icons {

// The key holds the extent alone: nothing is painted, so a colour could make no difference.
QIcon blank(int extent)
{
    QColor unused(Qt::black);
    applyDefaults(extent, unused);
    return cachedIcon(cacheKey("blank", extent), {extent, extent}, unused, [](Canvas &) {});
}

// The short arm goes 1.875 units right and down, the long one 4.125 right and up, so both lie at
// 45 degrees. They are separate lines without a join; the square caps fill the corner at (3.25,
// 6).
QIcon tick(int extent, QColor color)
{
    return paintedIcon("tick", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(0.65 * c.unit, Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawLine(c.wholeLine(1.375, 4.125, 3.25, 6));
        c.painter.drawLine(c.wholeLine(3.25, 6, 7.375, 1.875));
    });
}

QIcon cross(int extent, QColor color)
{
    return paintedIcon("cross", extent, color, [](Canvas &c) {
        c.setAntialiased(true);
        c.setPen(0.65 * c.unit, Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawLine(c.wholeLine(2, 2, 6, 6));
        c.painter.drawLine(c.wholeLine(2, 6, 6, 2));
    });
}

// Both bars run from 2 to 6 and cross at 4. Being horizontal and vertical they do without the
// antialiasing that the diagonals of tick and cross ask for.
QIcon plus(int extent, QColor color)
{
    return paintedIcon("plus", extent, color, [](Canvas &c) {
        c.setPen(c.rounded(0.8), Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawLine(c.wholeLine(4, 2, 4, 6));
        c.painter.drawLine(c.wholeLine(2, 4, 6, 4));
    });
}

// The horizontal bar of plus with the same pen, so that the two match when shown as a pair.
QIcon minus(int extent, QColor color)
{
    return paintedIcon("minus", extent, color, [](Canvas &c) {
        c.setPen(c.rounded(0.8), Qt::SquareCap, Qt::MiterJoin);
        c.painter.drawLine(c.wholeLine(2, 4, 6, 4));
    });
}

// The text is handed on behind the painting function, which keeps different texts of one size and
// colour apart in the cache.
QIcon message(const QString &text, int extent, QColor color)
{
    // Holds a reference to text, so it has to run before message returns and must not be stored.
    const auto paint = [&text](Canvas &c) {
        QFont font(QStringLiteral("Consolas"));
        // Up to two characters get the larger font. At a size of 20 that is 16 pixels, and 13 for
        // three or more.
        font.setPixelSize(qRound((text.size() <= 2 ? 0.8 : 0.66) * c.size));
        font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::PreferQuality));
        // Moves the characters one pixel closer together, which gains width for longer texts.
        font.setLetterSpacing(QFont::AbsoluteSpacing, -1);
        c.painter.setRenderHint(QPainter::TextAntialiasing);
        c.painter.setFont(font);
        c.painter.setPen(c.color);
        // The rectangle has the full width but starts at -1, which shifts the centred text one
        // pixel to the left.
        c.painter.drawText(QRect(-1, 0, int(c.size), int(c.size)), Qt::AlignCenter, text);
    };
    return paintedIcon("message", extent, color, paint, text);
}

// The choice between dot and number is made here, before any cache lookup; the number then gets
// its entry through message.
QIcon dot(int extent, QColor color, double diameter)
{
    // Has to come before the comparison: an extent still at 0 would make every positive diameter
    // count as too large.
    applyDefaults(extent, color);
    if (diameter > extent) {
        // A fraction is cut behind its point, and the point stays to show that there was one: 32.5
        // becomes "32.", which message sets in its smaller font as it has three characters, while
        // 40 stays "40".
        QString digits = QString::number(diameter, 'g', 6);
        if (const auto point = digits.indexOf(u'.'); point >= 0)
            digits.truncate(point + 1);
        return message(digits, extent);
    }
    const auto paint = [diameter](Canvas &c) {
        c.painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        drawDot(&c.painter, c.color, c.size / 2, c.size / 2, diameter);
    };
    // The diameter tells apart dots that share size and colour.
    return paintedIcon("dot", extent, color, paint, diameter);
}

// Paints the mark once in color and derives the active one from it by tinting, so both have the
// same shape. No defaults are filled in here: the extent has to be positive and both colours
// valid.
QIcon menuCheckMark(int extent, const QColor &color, const QColor &activeColor)
{
    const QString key = cacheKey("menuCheckMark", extent, color, activeColor);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = QPixmap(extent, extent); // menus ask for device pixels
        // The content of a new QPixmap is undefined, so it has to be cleared before the strokes go
        // on.
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        Canvas c{painter, QSizeF(extent, extent), color};
        c.setAntialiased(true);
        c.setPen(0.5 * c.unit, Qt::SquareCap, Qt::MiterJoin);
        painter.drawLine(c.wholeLine(2, 4.32, 3.5, 5.65));
        painter.drawLine(c.wholeLine(3.5, 5.65, 6.4, 2.8));
        // Painting has to end before the pixmap is handed to the cache, since a pixmap should not
        // be copied while a painter is active on it.
        painter.end();
        QPixmapCache::insert(key, pixmap);
    }
    QIcon icon;
    icon.addPixmap(pixmap, QIcon::Normal, QIcon::On);
    // The tint is made on each call, also after a cache hit; the cache entry holds the mark in
    // color.
    icon.addPixmap(tintPixmap(pixmap, activeColor), QIcon::Active, QIcon::On);
    return icon;
}

namespace {

// Common end of the previews. They aren't square, so applyDefaults with its single extent doesn't
// fit and just the colour gets a default; the size must be given. The extra arguments go into the
// key between size and colour. What a painting function uses beyond them, such as the line width,
// does not separate entries.
template <typename... Arguments>
QIcon previewIcon(const char *name, const QSize &size, QColor color, const Paint &paint, const Arguments &...arguments)
{
    if (!color.isValid())
        color = Themer::iconColor();
    return cachedIcon(cacheKey(name, size.width(), size.height(), arguments..., color), size, color, paint);
}

} // namespace

QIcon penStyle(const QSize &size, Qt::PenStyle style, QColor color, double width)
{
    const auto paint = [style, width](Canvas &c) {
        const double w = c.extent.width();
        const double h = c.extent.height();
        c.setAntialiased(true);
        // Qt measures dashes and dots in pen widths, so a wider pen also stretches the pattern.
        c.painter.setPen(QPen(c.color, width, style, Qt::SquareCap, Qt::BevelJoin));
        c.painter.setClipRect(QRectF(0.1, 0.1, w - 0.2, h - 0.2));
        // Starts at 5% of the width and runs to the right edge, where the clip cuts it off: at a
        // width of 100 from 5 to the clip at 99.9.
        c.painter.drawLine(QLineF(0.05 * w, 0.5 * h, w, 0.5 * h));
    };
    return previewIcon("penStyle", size, color, paint, int(style));
}

// styles holds the head at the end in its low bits and the head at the start shifted up by
// arrowStartShift. The end points are corrected for a single head at one end; with other values,
// such as heads at both ends, the line keeps its 10% to 90% of the width.
QIcon arrowStyle(const QSize &size, uint styles, QColor color, double width)
{
    const auto paint = [styles, width](Canvas &c) {
        constexpr double headScale = 4.5;
        constexpr uint dotStart = uint(ArrowHeadDot) << arrowStartShift;
        constexpr uint diamondStart = uint(ArrowHeadDiamond) << arrowStartShift;
        // A single diamond gets a line a fifth thicker: 2.4 instead of 2.
        const double lineWidth = styles == ArrowHeadDiamond || styles == diamondStart ? 1.2 * width : width;
        QPointF start(0.1 * c.extent.width(), 0.5 * c.extent.height());
        QPointF end(0.9 * c.extent.width(), 0.5 * c.extent.height());

        // The heads are to end where the line of the other styles ends.
        switch (styles) {
        // The point moves outwards by one line width. At a size of 100 and a width of 2 the end
        // goes from 90 to 92.
        case ArrowHeadNormal:
        case ArrowHeadFancy:
            end.rx() += lineWidth;
            break;
        // This head lies around its end point, so the point moves inwards by half the head's
        // length and the outer edge comes to 90%.
        case ArrowHeadDot:
            end.rx() -= arrowHeadLength(lineWidth, headScale) / 2;
            break;
        case ArrowHeadDiamond:
            end.rx() -= arrowHeadLengthLarge(lineWidth, headScale) / 2;
            break;
        // The cases for the start mirror those above: outwards is to the left here, so the signs
        // are swapped.
        case uint(ArrowHeadNormal) << arrowStartShift:
        case uint(ArrowHeadFancy) << arrowStartShift:
            start.rx() -= lineWidth;
            break;
        case dotStart:
            start.rx() += arrowHeadLength(lineWidth, headScale) / 2;
            break;
        case diamondStart:
            start.rx() += arrowHeadLengthLarge(lineWidth, headScale) / 2;
            break;
        }
        c.setAntialiased(true);
        // The path is the arrow's whole contour and gets filled, so the thickness comes from
        // makeArrowPath and no pen is set.
        c.painter.fillPath(makeArrowPath(start, end, int(styles), Qt::SolidLine, lineWidth, headScale, 0.6), c.color);
    };
    return previewIcon("arrowStyle", size, color, paint, styles);
}

// Style 0 is a bare line, 1 a line from a dot, 2 a line from a frame; another value paints
// nothing. Lengths grow with the line width, so the proportions hold for any width.
QIcon magnifyStyle(const QSize &size, uint style, int shape, QColor color, double width)
{
    const auto paint = [=](Canvas &c) {
        const double w = c.extent.width();
        const double middle = 0.5 * c.extent.height();
        const QPointF end(0.9 * w, middle);
        c.setAntialiased(true);
        c.setPen(width, Qt::RoundCap, Qt::RoundJoin);
        if (style == 0) {
            c.painter.drawLine(QPointF(0.1 * w + 6 * width, middle), end);
        } else if (style == 1) {
            const QPointF start(0.1 * w + 6.625 * width, middle);
            c.painter.drawLine(start, end);
            c.painter.setBrush(c.color);
            c.painter.drawEllipse(squareAround(start, 2.5 * width));
        } else if (style == 2) {
            // Puts the outer edge of the frame at exactly 10% of the width: half the side is 3
            // line widths and half the pen 0.5, together the 3.5 added here. At a size of 100 and
            // a width of 2 the centre is at 17 and the frame covers 10 to 24.
            const QPointF start(0.1 * w + 3.5 * width, middle);
            c.painter.drawLine(start, end);
            // The line starts in the middle of the frame. The transparent filling erases that part
            // of it, which no brush at all would leave visible.
            c.painter.setBrush(Qt::transparent);
            const QRectF source = squareAround(start, 6 * width);
            if (shape == 1)
                c.painter.drawEllipse(source);
            else
                c.painter.drawRect(source);
        }
    };
    return previewIcon("magnifyStyle", size, color, paint, style, shape);
}

// Shows an arrow above a plain line. The one in force has the full colour, the other a faint one,
// and arrowOn swaps the two.
QIcon arrowToggle(bool arrowOn, uint styles, int penStyle, int extent, QColor color)
{
    // The key is put together here and not by paintedIcon, so the defaults have to be in place
    // first.
    applyDefaults(extent, color);
    const QString key = cacheKey("arrowToggle", extent, color, arrowOn, styles, penStyle);
    return cachedIcon(key, {extent, extent}, color, [=](Canvas &c) {
        // With a size of 20 and a length of 16, left is 2 and offset and margin are both 3. That
        // puts the arrow at a height of 6 and the line at 16.
        const int length = evenPart(0.85 * c.size);
        const double left = (c.size - length) / 2;
        const int offset = qRound(0.8 * (c.size - length));
        const int margin = qRound(0.2 * length);
        const double width = 0.7 * c.unit;
        // penStyle is the parameter here, a Qt::PenStyle stored as a number; it hides the function
        // of that name.
        const auto style = Qt::PenStyle(penStyle);
        QColor faint = c.color;
        faint.setAlpha(96);

        c.setAntialiased(true);
        const double arrowY = offset + margin;
        const QPainterPath arrow =
            makeArrowPath({left, arrowY}, {left + length, arrowY}, int(styles), style, width, 5.2, 0.45);
        c.painter.fillPath(arrow, arrowOn ? c.color : faint);

        const double lineY = length + offset - margin;
        c.painter.setPen(QPen(arrowOn ? faint : c.color, width, style, Qt::RoundCap, Qt::BevelJoin));
        c.painter.drawLine(QLineF(left, lineY, left + length, lineY));
    });
}

namespace {

// Draws from the lower left to the upper right corner. Head and width do not go into the key, so
// each kind of arrow needs a name of its own.
QIcon arrowIcon(const char *name, int extent, const QColor &color, int head, double width)
{
    return paintedIcon(name, extent, color, [head, width](Canvas &c) {
        const bool isDot = head == ArrowHeadDot;
        // The round head spreads around its end point, so that point lies one unit further in on
        // both axes and the head stays inside the icon.
        const QPointF tip = isDot ? c.at(6.5, 1.5) : c.at(7.5, 0.5);
        c.setAntialiased(true);
        c.painter.fillPath(
            makeArrowPath(c.at(0.5, 7.5), tip, head, Qt::SolidLine, width * c.unit, isDot ? 6.5 : 7.5, 0.45), c.color);
    });
}

} // namespace

QIcon normalArrow(int extent, QColor color) { return arrowIcon("normalArrow", extent, color, ArrowHeadNormal, 0.55); }

QIcon cleanArrow(int extent, QColor color) { return arrowIcon("cleanArrow", extent, color, ArrowHeadClean, 0.55); }

QIcon fancyArrow(int extent, QColor color) { return arrowIcon("fancyArrow", extent, color, ArrowHeadFancy, 0.62); }

QIcon hollowArrow(int extent, QColor color) { return arrowIcon("hollowArrow", extent, color, ArrowHeadHollow, 0.62); }

QIcon dotArrow(int extent, QColor color) { return arrowIcon("dotArrow", extent, color, ArrowHeadDot, 0.55); }

namespace {

// Sets brush and pen of a fill icon and returns the inset that its outline needs.
double beginFill(Canvas &c, bool outlined, double insetFactor)
{
    // The dotted pattern keeps the filling distinct from an outline in the same colour.
    c.painter.setBrush(QBrush(c.color, Qt::Dense4Pattern));
    if (!outlined) {
        c.painter.setPen(Qt::NoPen);
        // Without an outline nothing sticks out, so the filling may take the whole area.
        return 0;
    }
    c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
    // Half the stroke would put the outline's outer edge right on the edge of the area. A factor
    // of 0.6 leaves a tenth more: with a stroke of 2 the inset is 1.2, the pen reaches out by 1,
    // and 0.2 stays free.
    return insetFactor * c.stroke;
}

} // namespace

QIcon rectFill(bool outlined, int extent, QColor color, double radius)
{
    const auto paint = [=](Canvas &c) {
        // Straight edges are sharper without antialiasing; just rounded corners need it.
        c.setAntialiased(radius != 0);
        const double inset = beginFill(c, outlined, 0.6);
        c.painter.drawRoundedRect(c.wideArea(inset), radius, radius);
    };
    return paintedIcon("rectFill", extent, color, paint, radius, outlined);
}

QIcon squareFill(bool outlined, int extent, QColor color, double radius)
{
    const auto paint = [=](Canvas &c) {
        c.setAntialiased(radius != 0);
        const double inset = beginFill(c, outlined, 0.6);
        const int side = evenPart(0.75 * c.size);
        // The division is one of integers and drops a half pixel, so the square starts on a whole
        // one: with a size of 21 and a side of 14 at 3, not 3.5.
        const double offset = (int(c.size) - side) / 2 + inset;
        c.painter.drawRoundedRect(QRectF(offset, offset, side - 2 * inset, side - 2 * inset), radius, radius);
    };
    return paintedIcon("squareFill", extent, color, paint, radius, outlined);
}

QIcon ellipseFill(bool outlined, int extent, QColor color)
{
    const auto paint = [=](Canvas &c) {
        c.setAntialiased(true);
        const double inset = beginFill(c, outlined, 0.6);
        c.painter.drawEllipse(c.wideArea(inset));
    };
    return paintedIcon("ellipseFill", extent, color, paint, outlined);
}

QIcon circleFill(bool outlined, int extent, QColor color)
{
    const auto paint = [=](Canvas &c) {
        c.setAntialiased(true);
        // With half the stroke as inset the outlined circle has the same outer diameter as the
        // bare one.
        const double inset = beginFill(c, outlined, 0.5);
        const int diameter = evenPart(0.72 * c.size);
        // Keeps the half pixel that squareFill drops, so the circle stays exactly centred; its
        // edge is antialiased anyway.
        const double offset = (c.size - diameter) / 2 + inset;
        c.painter.drawEllipse(QRectF(offset, offset, diameter - 2 * inset, diameter - 2 * inset));
    };
    return paintedIcon("circleFill", extent, color, paint, outlined);
}

// Hatches the full width first and then erases the middle, which leaves a hatched border.
QIcon outerFill(int extent, QColor color)
{
    return paintedIcon("outerFill", extent, color, [](Canvas &c) {
        const int height = evenPart(0.8 * c.size);
        const double top = (c.size - height) / 2;
        c.setAntialiased(true);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        c.painter.setClipRect(QRectF(0, top, c.size, height));
        constexpr int hatchCount = 8;
        // Each line joins the left edge to the top edge at the same distance from the corner. For
        // a size of 20 the distances are 5, 10 up to 40; from 20 on the lines begin outside and
        // cover the lower right half.
        for (int i = 1; i <= hatchCount; ++i) {
            const int reach = int(i * c.size / 4);
            c.painter.drawLine(0, reach, reach, 0);
        }
        c.setAntialiased(false);
        const double border = 1.5 * c.unit;
        // Transparent paint erases here instead of blending. Antialiasing is off by now, which
        // keeps the inner edge of the border sharp.
        c.painter.fillRect(QRectF(border, top + border, c.size - 2 * border, height - 2 * border), Qt::transparent);
    });
}

QIcon clearContent(int extent, QColor color)
{
    return paintedIcon("clearContent", extent, color, [](Canvas &c) {
        const int side = evenPart(0.8 * c.size);
        c.setPen(c.stroke, Qt::RoundCap, Qt::MiterJoin);
        // The outline is one pixel wider than high and starts at the left edge: with a size of 20
        // and a side of 16 it covers 0 to 17 across and 2 to 18 down. The rest on the right is
        // left to the eraser.
        c.painter.drawRect(
            QRectF(c.stroke / 2, qRound(0.45 * (c.size - side)) + c.stroke / 2, side + 1 - c.stroke, side - c.stroke));

        const QPainterPath eraser = eraserPath(c.unit);
        c.setAntialiased(true);
        // Called before scale, so the shift itself isn't scaled: a point at p units lands at 2.2 +
        // 0.75 p, and the eraser's right end near 7.7 comes to about 7.98.
        c.painter.translate(2.2 * c.unit, c.rounded(2.25)); // the eraser ends at the icon's edge
        c.painter.scale(0.75, 0.75);
        const QPen gap(Qt::transparent, 1.25 * c.unit, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin);
        // Cuts a gap between rectangle and eraser. It has to precede the filling of the eraser,
        // whose edge it would otherwise eat away.
        c.painter.strokePath(eraser, gap);
        // Removes what the gap's stroke leaves of the rectangle inside the eraser.
        c.painter.fillRect(c.area(1, 4, 5.4, 3), Qt::transparent);
        c.painter.fillPath(eraser, c.color);
    });
}

QIcon bold(int extent, QColor color)
{
    return paintedIcon("bold", extent, color, [](Canvas &c) {
        QFont font(letterFontFamily);
        // A capital fills just a part of the font's height, so the font may be larger than the
        // icon. The point given to drawText is the left end of the baseline, 7 units down.
        font.setPixelSize(qRound(1.1 * c.size));
        font.setWeight(QFont::Bold);
        c.setAntialiased(true);
        c.painter.setFont(font);
        c.painter.setPen(c.color);
        c.painter.drawText(c.at(1, 7), QStringLiteral("B"));
    });
}

QIcon italic(int extent, QColor color)
{
    return paintedIcon("italic", extent, color, [](Canvas &c) {
        QFont font(letterFontFamily);
        font.setPixelSize(qRound(1.1 * c.size));
        font.setStyle(QFont::StyleItalic);
        c.setAntialiased(true);
        c.painter.setFont(font);
        c.painter.setPen(c.color);
        c.painter.drawText(c.at(2.4, 7), QStringLiteral("I"));
    });
}

// The letter is drawn with an outline and then cut out of it.
QIcon outline(int extent, QColor color)
{
    return paintedIcon("outline", extent, color, [](Canvas &c) {
        QFont font(letterFontFamily);
        font.setPixelSize(qRound(0.925 * c.size));
        QTextLayout letter(QStringLiteral("A"), font);
        const QPointF position = c.at(1.2, 0);
        layOutLetter(letter, c.color, c.unit);
        letter.draw(&c.painter, position);

        // This mode removes what lies under opaque source pixels. Black counts for its opacity,
        // not for its colour.
        c.painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
        c.painter.setPen(Qt::black);
        // Laid out again without the outline and drawn at the same position, the letter cuts out
        // the middle and leaves the contour.
        layOutLetter(letter, Qt::transparent, 0);
        letter.draw(&c.painter, position);
    });
}

// A filled board with the letter cut out, so that whatever lies behind the icon shows through the
// letter.
QIcon background(int extent, QColor color, double radius)
{
    const auto paint = [radius](Canvas &c) {
        QTextLayout letter(QStringLiteral("A"), letterFont(qRound(0.6 * c.size)));
        // Has to precede the measuring, since the bounds exist only once the text is laid out.
        layOutLetter(letter, Qt::transparent, 0);
        const QSizeF letterSize = letter.boundingRect().size();

        const int height = evenPart(0.85 * c.size);
        QRectF board(0, (int(c.size) - height) / 2, c.size, height);
        // Moving the left edge by one shifts the centre by half a pixel. With a size of 20 and a
        // letter 9 wide the centre goes from 10 to 10.5, and the letter starts at 10.5 - 4.5 = 6.
        if (qRound(letterSize.width()) % 2 == 1)
            board.setLeft(1); // the letter's middle then lies on whole pixels
        c.setAntialiased(true);
        c.painter.setPen(Qt::NoPen);
        c.painter.setBrush(c.color);
        c.painter.drawRoundedRect(board, radius, radius);

        // In this mode drawing empties the pixels it covers, whatever the colour of the pen.
        c.painter.setCompositionMode(QPainter::CompositionMode_Clear);
        c.painter.setPen(QPen(Qt::transparent, 0, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        letter.draw(&c.painter, board.center() - QPointF(letterSize.width() / 2, letterSize.height() / 2));
    };
    return paintedIcon("background", extent, color, paint, radius);
}

} // namespace icons
