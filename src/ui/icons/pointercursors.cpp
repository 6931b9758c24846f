/*
 * Paints cross, move and text cursors at the icon scale and keeps their pixmaps in QPixmapCache.
 * An invalid outline is first replaced by the theme's icon colour; then a key is built from the
 * scale, the colours and any text, and painting happens only when that key isn't found. As the
 * replaced outline is part of the key, a switch between dark and light leads to another key, not
 * to a stale pixmap. The cache may only be used in the GUI thread.
 */
#include "ui/icons/iconservice.h"

#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "utils/images/outlinedtext.h"

#include <QFontMetrics>
#include <QPixmapCache>

#include <cmath>
#include <numbers>

namespace icons {

namespace {

QColor orIconColor(const QColor &color) { return color.isValid() ? color : Themer::iconColor(); }

// The key must hold everything the pixmap depends on, or two different cursors would share one
// picture. The local pixmap serves the call even if the cache refuses it.
template <typename Make> QCursor cachedCursor(const QString &key, const Make &makePixmap)
{
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = makePixmap();
        QPixmapCache::insert(key, pixmap);
    }
    return centeredCursor(pixmap);
}

QPixmap crossPixmap(const QColor &fill, const QColor &outline)
{
    // Rounded up to an even width, so that half of it on each side of a bar is a whole number of
    // pixels: 1.5 becomes 2 at scale 1, and 3 becomes 4 at scale 2.
    const int outlineWidth = (qRound(1.5 * iconUiScale - 0.01) + 1) & ~1;
    // The 0.01 makes exact halves round down: at scale 1.25 the 1.5 gives 1, not 2.
    const int thickness = qRound(double(1.2f) * iconUiScale - 0.01);
    // Bars of an odd width need a middle pixel.
    const int side = (qRound(20 * iconUiScale - 0.01) & ~1) | (thickness & 1);
    // Leaves room for half the outline at both ends of a bar. At scale 1 the side is 21 and the
    // length 19.
    const int length = side - outlineWidth;
    const int center = side / 2;
    const QRectF vertical(center - thickness / 2.0, center - length / 2.0, thickness, length);
    const QRectF horizontal(center - length / 2.0, center - thickness / 2.0, length, thickness);

    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setPen(QPen(outline, outlineWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter.drawRect(vertical);
    painter.drawRect(horizontal);
    // Both fills come after both outlines, as they must cover the lines that each bar's outline
    // draws across the other.
    painter.fillRect(vertical, fill);
    painter.fillRect(horizontal, fill);
    painter.end();
    return pixmap;
}

QPixmap sizeAllPixmap(const QColor &fill, const QColor &outline)
{
    const double length = 25 * iconUiScale;
    const int side = oddSide(length);
    const double headRadius = 3.25 * 1.2 * iconUiScale;
    const double outlineWidth = 0.88 * iconUiScale;
    // At scale 1 this is 12.5 - 3.9 - 0.88 - 1 = 6.72 from the centre, which leaves room for the
    // heads and their outline.
    const double reach = length / 2 - headRadius - outlineWidth - iconUiScale;
    const QPointF center(side / 2.0, side / 2.0);
    const QPointF across(reach, 0);
    const QPointF down(0, reach);

    constexpr double rightAngled = std::numbers::pi / 2;
    QPainterPath shape;
    shape.setFillRule(Qt::WindingFill);
    shape.addPolygon(arrowHeadPolygon(center + across, headRadius, 0, rightAngled));
    shape.addPolygon(arrowHeadPolygon(center - across, headRadius, 180, rightAngled));
    // Angles run counterclockwise while y grows downwards, so the upper head, at the smaller y,
    // has 90 and the lower one -90.
    shape.addPolygon(arrowHeadPolygon(center - down, headRadius, 90, rightAngled));
    shape.addPolygon(arrowHeadPolygon(center + down, headRadius, -90, rightAngled));
    QPainterPath shafts;
    shafts.moveTo(center + across);
    shafts.lineTo(center - across);
    shafts.moveTo(center - down);
    shafts.lineTo(center + down);
    shape = shape.united(strokeOf(shafts, qRound(1.2 * iconUiScale) | 1));
    return outlinedShape(side, shape, fill, false, outline, outlineWidth);
}

QPixmap outlinedTextPixmap(const QString &text, const QColor &color, const QColor &outline)
{
    const double outlineWidth = 2 * iconUiScale;
    QFont font = letterFont(qRound(13 * iconUiScale + outlineWidth)); // measured with its outline
    font.setLetterSpacing(QFont::AbsoluteSpacing, -1);
    const QRect limits(0, 0, qRound(100 * iconUiScale - 0.01), qRound(50 * iconUiScale - 0.01));
    const QSizeF bounds = QFontMetrics(font).boundingRect(limits, Qt::AlignLeft | Qt::AlignTop, text).size();
    const int side = (int(bounds.width()) + scaled(4)) | 1;

    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    // Only the size changes; the letter spacing set above stays. The text is centred by its size
    // without the outline, but gets the larger measured bounds as its rectangle.
    font.setPixelSize(int(13 * iconUiScale));
    const QSizeF textSize = QFontMetrics(font).size(Qt::TextSingleLine, text);
    const QPointF topLeft((side - textSize.width()) / 2, (side - textSize.height()) / 2);
    drawTextWithOutline(&painter, text, QRectF(topLeft, bounds), color, font, outline, outlineWidth);
    painter.end();
    return pixmap;
}

} // namespace

QCursor crossCursor(const QColor &fill, QColor outline)
{
    outline = orIconColor(outline);
    const QColor transparent(Qt::transparent);
    // Compared after the replacement above, so an invalid outline doesn't count as transparent.
    if (fill == transparent && outline == transparent)
        return QCursor(Qt::CrossCursor);
    return cachedCursor(cacheKey("crossCursor", iconUiScale, fill, outline),
                        [&] { return crossPixmap(fill, outline); });
}

QCursor sizeAllCursor(const QColor &fill, QColor outline)
{
    outline = orIconColor(outline);
    return cachedCursor(cacheKey("sizeAllCursor", iconUiScale, fill, outline),
                        [&] { return sizeAllPixmap(fill, outline); });
}

QCursor textCursor(const QString &text, const QColor &textColor, QColor outline)
{
    outline = orIconColor(outline);
    return cachedCursor(cacheKey("textCursor", iconUiScale, text, textColor, outline),
                        [&] { return outlinedTextPixmap(text, textColor, outline); });
}

QCursor angleCursor(const QColor &fill, const QColor &outline, double angle)
{
    // The remainder keeps the sign of the angle, hence the second step: -30 becomes 330, and 359.6
    // is rounded to 360 and becomes 0.
    const int degrees = (qRound(angle) % 360 + 360) % 360;
    return textCursor(QStringLiteral("%1°").arg(degrees), fill, outline);
}

} // namespace icons
