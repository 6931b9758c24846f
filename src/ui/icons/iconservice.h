#pragma once

#include "ui/icons/icons.h"

#include <QPainter>
#include <QPainterPath>
#include <QTextLayout>

#include <functional>

// What the painters of icons and cursors share. Not for users of icons.
namespace icons {

inline const QString letterFontFamily = QStringLiteral("Sans Serif");

// The pixmap being painted. Icons are laid out on a grid of eight units a side.
// The composition mode is Source: painting with Qt::transparent erases.
struct Canvas
{
    QPainter &painter;
    const QSizeF extent;
    const QColor color;

    const double size = extent.width();
    const double unit = size / 8;
    const double stroke = 0.55 * unit; // the line width of most icons

    QPointF at(double x, double y) const { return {x * unit, y * unit}; }
    QRectF area(double x, double y, double width, double height) const
    {
        return {x * unit, y * unit, width * unit, height * unit};
    }
    QLineF line(double x1, double y1, double x2, double y2) const { return {at(x1, y1), at(x2, y2)}; }
    QLine wholeLine(double x1, double y1, double x2, double y2) const // on whole pixels
    {
        return {int(x1 * unit), int(y1 * unit), int(x2 * unit), int(y2 * unit)};
    }
    double rounded(double units) const { return qRound(units * unit); }
    QRectF wideArea(double inset) const; // the whole width and three quarters of the height

    void setAntialiased(bool on) { painter.setRenderHint(QPainter::Antialiasing, on); }
    void setPen(double width, Qt::PenCapStyle cap, Qt::PenJoinStyle join)
    {
        painter.setPen(QPen(color, width, Qt::SolidLine, cap, join));
    }
    void erase(const QRect &rect) { painter.fillRect(rect, Qt::transparent); }
};

// A path whose coordinates are multiples of the unit.
class UnitPath
{
public:
    explicit UnitPath(double unit) : m_unit(unit) {}

    UnitPath &move(double x, double y)
    {
        m_path.moveTo(x * m_unit, y * m_unit);
        return *this;
    }
    UnitPath &line(double x, double y)
    {
        m_path.lineTo(x * m_unit, y * m_unit);
        return *this;
    }
    UnitPath &curve(double x1, double y1, double x2, double y2, double x, double y)
    {
        m_path.cubicTo(x1 * m_unit, y1 * m_unit, x2 * m_unit, y2 * m_unit, x * m_unit, y * m_unit);
        return *this;
    }
    UnitPath &close()
    {
        m_path.closeSubpath();
        return *this;
    }
    operator QPainterPath() const { return m_path; }

private:
    QPainterPath m_path;
    double m_unit;
};

using Paint = std::function<void(Canvas &)>;

inline int evenPart(double value) { return qRound(value) & ~1; }
inline QRectF squareAround(const QPointF &center, double side)
{
    return {center.x() - side / 2, center.y() - side / 2, side, side};
}
QPainterPath strokeOf(const QPainterPath &path, double width); // with round caps and joins

void applyDefaults(int &extent, QColor &color);
QPixmap transparentPixmap(const QSizeF &size); // in logical pixels

// The parts written one after another, colours as #AARRGGBB.
inline void appendKeyPart(QString &key, const QString &text) { key += text; }
inline void appendKeyPart(QString &key, const char *name) { key += QLatin1String(name); }
inline void appendKeyPart(QString &key, const QColor &color) { key += color.name(QColor::HexArgb); }
template <typename Number>
requires std::is_arithmetic_v<Number>
void appendKeyPart(QString &key, Number number) { key += QString::number(number); }
template <typename... Parts> QString cacheKey(const Parts &...parts)
{
    QString key;
    (appendKeyPart(key, parts), ...);
    return key;
}

// Paints what isn't in the cache yet.
QPixmap cachedPixmap(const QString &key, const QSize &size, const QColor &color, const Paint &paint);
QIcon cachedIcon(const QString &key, const QSize &size, const QColor &color, const Paint &paint);

// The way of most icons: defaults, and a key of name, arguments, extent and colour.
template <typename... Arguments>
QIcon paintedIcon(const char *name, int extent, QColor color, const Paint &paint, const Arguments &...arguments)
{
    applyDefaults(extent, color);
    return cachedIcon(cacheKey(name, arguments..., extent, color), {extent, extent}, color, paint);
}

QPainterPath eraserPath(double unit);
QFont letterFont(int pixelSize);
void layOutLetter(QTextLayout &layout, const QColor &outline, double outlineWidth, int stretch = 0);

// For cursors: an odd side has a pixel in its middle, which is the hot spot.
inline int oddSide(double length) { return int(std::ceil(length)) | 1; }
QCursor centeredCursor(const QPixmap &pixmap);
// A square pixmap with the shape and a line around it; an invalid colour of the line is the icon colour.
QPixmap outlinedShape(int side, const QPainterPath &shape, const QColor &fill, bool isFillSmooth, const QColor &outline,
                      double outlineWidth);

} // namespace icons
