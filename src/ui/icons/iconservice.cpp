/*
 * Paints icons and small pixmaps in logical pixels at the application's pixel ratio, and dresses
 * labels and buttons with them. A paint callback draws onto a canvas, the result goes into
 * QPixmapCache under a caller's key, and makeIcon wraps it with a tinted variant for the checked
 * state. Widgets given an icon here are tinted anew from the pixmaps they hold whenever dark mode
 * changes, so nobody has to set their icons again.
 */
#include "ui/icons/iconservice.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "utils/images/imagedecoration.h"
#include "utils/images/outlinedtext.h"

#include <QAbstractButton>
#include <QFontMetrics>
#include <QLabel>
#include <QPixmapCache>
#include <QtMath>

#include <cmath>

namespace {

constexpr auto tintedProperty = "_corvella_tinted";

// Connects once for each widget, which is marked for it.
template <typename Widget> void followDarkMode(Widget *widget, void (*retint)(Widget *))
{
    // Setting an icon again on the same widget would otherwise add a further connection, and each
    // change would tint it several times.
    if (widget->property(tintedProperty).toBool())
        return;
    // With the widget as context the connection ends when the widget is destroyed, so the captured
    // pointer can't outlive it.
    QObject::connect(Themer::instance(), &Themer::appDarkModeChanged, widget, [widget, retint] { retint(widget); });
    widget->setProperty(tintedProperty, true);
}

QSize logicalSize(const QSize &deviceSize)
{
    return {qRound(deviceSize.width() / appDevicePixelRatio), qRound(deviceSize.height() / appDevicePixelRatio)};
}

void retintLabel(QLabel *label) { label->setPixmap(icons::tintPixmap(label->pixmap(), Themer::iconColor())); }

void retintButton(QAbstractButton *button)
{
    QIcon icon = button->icon();
    // Only the normal, unchecked pixmaps are replaced; the checked and selected ones keep their
    // colour.
    const auto sizes = icon.availableSizes(QIcon::Normal, QIcon::Off);
    for (const QSize &size : sizes) {
        // The size asked for is logical: 32 device pixels at a ratio of 2 become 16 here and come
        // back as 32. The tinted pixmap thus has the size of the old one and takes its place
        // instead of being added beside it.
        const QPixmap pixmap = icon.pixmap(logicalSize(size), appDevicePixelRatio, QIcon::Normal, QIcon::Off);
        icon.addPixmap(icons::tintPixmap(pixmap, Themer::iconColor()), QIcon::Normal, QIcon::Off);
    }
    button->setIcon(icon);
}

} // namespace

QRectF icons::Canvas::wideArea(double inset) const
{
    // An even height keeps the top edge on a whole pixel for even sizes: 20 gives 15, then 14, and
    // a top of 3 instead of 2.5.
    const int height = evenPart(0.75 * size);
    return {inset, (size - height) / 2 + inset, size - 2 * inset, height - 2 * inset};
}

QPainterPath icons::strokeOf(const QPainterPath &path, double width)
{
    QPainterPathStroker stroker;
    stroker.setCapStyle(Qt::RoundCap);
    stroker.setJoinStyle(Qt::RoundJoin);
    stroker.setWidth(width);
    return stroker.createStroke(path);
}

// Has to run before a cache key is built, so that the key holds the real extent and colour and a
// new icon colour leads to a new entry.
void icons::applyDefaults(int &extent, QColor &color)
{
    if (extent <= 0)
        extent = smallIconExtent;
    if (!color.isValid())
        color = Themer::iconColor();
}

QPixmap icons::transparentPixmap(const QSizeF &size)
{
    QPixmap pixmap(qRound(size.width() * appDevicePixelRatio), qRound(size.height() * appDevicePixelRatio));
    pixmap.setDevicePixelRatio(appDevicePixelRatio);
    // A new pixmap has undefined contents until it is filled.
    pixmap.fill(Qt::transparent);
    return pixmap;
}

// A hit is returned without comparing size or colour, so the key must contain everything that
// affects the picture. An empty size gives a null pixmap, and the callback isn't run.
QPixmap icons::cachedPixmap(const QString &key, const QSize &size, const QColor &color, const Paint &paint)
{
    QPixmap pixmap;
    if (size.isEmpty() || QPixmapCache::find(key, &pixmap))
        return pixmap;
    pixmap = transparentPixmap(size);
    QPainter painter(&pixmap);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    Canvas canvas{painter, size, color};
    paint(canvas);
    painter.end();
    QPixmapCache::insert(key, pixmap);
    return pixmap;
}

QIcon icons::cachedIcon(const QString &key, const QSize &size, const QColor &color, const Paint &paint)
{
    return makeIcon(cachedPixmap(key, size, color, paint), true, true);
}

QFont icons::letterFont(int pixelSize)
{
    QFont font(letterFontFamily);
    font.setPixelSize(pixelSize);
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::PreferQuality));
    return font;
}

// The layout needs its text beforehand, since the range takes its length from it. A stretch of 0
// leaves the font's own.
void icons::layOutLetter(QTextLayout &layout, const QColor &outline, double outlineWidth, int stretch)
{
    QTextLayout::FormatRange range;
    range.start = 0;
    range.length = int(layout.text().size());
    if (stretch > 0)
        range.format.setFontStretch(stretch);
    applySingleFormatRange(&layout, range, outline, outlineWidth <= 0, outlineWidth);
}

// Qt takes -1 as the middle: a side of 21 at a ratio of 1 puts the hot spot at 10, with ten pixels
// on either side.
QCursor icons::centeredCursor(const QPixmap &pixmap) { return QCursor(pixmap, -1, -1); }

void icons::drawDot(QPainter *painter, const QColor &color, double centerX, double centerY, double diameter)
{
    const QRectF rect(centerX - diameter / 2, centerY - diameter / 2, diameter, diameter);
    painter->save();
    // Smoothing would smear a dot of one pixel or less over its neighbours, so that is filled as a
    // hard rectangle.
    if (diameter > 1) {
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        painter->setBrush(color);
        painter->drawEllipse(rect);
    } else {
        painter->setRenderHint(QPainter::Antialiasing, false);
        painter->fillRect(rect, color);
    }
    painter->restore();
}

QPixmap icons::textPixmap(const QString &text, int pixelSize, const QColor &fill, const QColor &textColor)
{
    QFont font;
    font.fromString(Settings::instance()->defaultValue(keys::interfaceFont).toString());
    font.setPixelSize(pixelSize);
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::PreferQuality));

    const QFontMetrics metrics(font);
    const int padding = evenPart(pixelSize * 0.75);
    const int width = metrics.size(Qt::AlignCenter, text).width() + padding;
    // Capital height rather than line height centres capitals tightly; descenders reach into the
    // padding. For a pixel size of 12 the padding is 9 made even, 8, so four on each side.
    const int height = metrics.capHeight() + padding;

    QPixmap pixmap = transparentPixmap(QSizeF(width, height));
    QPainter painter(&pixmap);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.setFont(font);
    painter.setPen(Qt::NoPen);
    painter.setBrush(fill);
    painter.drawRoundedRect(QRectF(0, 0, width, height), 0.3 * height, 0.3 * height);
    painter.setPen(textColor);
    painter.drawText(QRect(0, 0, width, height), Qt::AlignCenter, text);
    return pixmap;
}

QPixmap icons::tintPixmap(const QPixmap &pixmap, const QColor &color)
{
    if (pixmap.isNull())
        return pixmap;
    // The pixmap's own key changes with its contents, so a repainted pixmap never gets an old
    // tint.
    const QString key = cacheKey(color, pixmap.cacheKey());
    QPixmap tinted;
    if (!QPixmapCache::find(key, &tinted)) {
        tinted = tintedPixmap(pixmap, color);
        QPixmapCache::insert(key, tinted);
    }
    return tinted;
}

QIcon icons::makeIcon(const QPixmap &pixmap, bool addCheckedVariant, bool cacheTint)
{
    QIcon icon;
    icon.addPixmap(pixmap, QIcon::Normal, QIcon::Off);
    if (addCheckedVariant) {
        const QColor color = Themer::checkedIconColor();
        // Caching pays only if the source pixmap is itself kept, as a freshly painted one has a
        // new key each time.
        const QPixmap checked = cacheTint ? tintPixmap(pixmap, color) : tintedPixmap(pixmap, color);
        icon.addPixmap(checked, QIcon::Normal, QIcon::On);
        icon.addPixmap(checked, QIcon::Selected, QIcon::Off);
    }
    return icon;
}

// The angle is in degrees, counterclockwise from the right, but the spread is in radians. With
// centre (8, 8), radius 4 and angle 90 the tip is at (8, 4). The tip is repeated at the end to
// close the outline.
QPolygonF icons::arrowHeadPolygon(const QPointF &center, double radius, double angle, double spread)
{
    const double direction = -qDegreesToRadians(angle); // y grows downwards
    const auto corner = [&](double radians) {
        return center + QPointF(radius * std::cos(radians), radius * std::sin(radians));
    };
    return {{corner(direction), corner(direction + spread), corner(direction - spread), corner(direction)}};
}

QPixmap icons::outlinedShape(int side, const QPainterPath &shape, const QColor &fill, bool isFillSmooth,
                             const QColor &outline, double outlineWidth)
{
    QPixmap pixmap = transparentPixmap(QSizeF(side, side));
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    // Half of the stroke lies inside the shape, where an opaque fill covers it: a width of 1.5 is
    // stroked with 3 and 1.5 stays visible. The shape needs that much room to the edges.
    painter.fillPath(strokeOf(shape, 2 * outlineWidth), outline.isValid() ? outline : Themer::iconColor());
    painter.setRenderHint(QPainter::Antialiasing, isFillSmooth);
    painter.fillPath(shape, fill);
    painter.end();
    return pixmap;
}

// The icon appears in its own colours at first and takes the icon colour at the next change of
// dark mode.
void setLabelIcon(QLabel *label, const QIcon &icon, int extent)
{
    const int side = extent > 0 ? extent : smallIconExtent;
    label->setPixmap(icon.pixmap(QSize(side, side), appDevicePixelRatio, QIcon::Normal, QIcon::Off));
    followDarkMode(label, retintLabel);
}

void setButtonIcon(QAbstractButton *button, const QIcon &icon)
{
    const auto sizes = icon.availableSizes(QIcon::Normal, QIcon::Off);
    // An icon with a single size is shown at that size, such as 48 device pixels at a ratio of 2
    // as 24; with several or none the small extent applies.
    button->setIconSize(sizes.size() == 1 ? logicalSize(sizes.first()) : QSize(smallIconExtent, smallIconExtent));
    button->setIcon(icon);
    followDarkMode(button, retintButton);
}
