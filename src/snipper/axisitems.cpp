/*
 * Draws the straight lines and the round handles that lie over the image while an area is chosen.
 * Both items return an empty shape, so they take no part in hit tests by shape, and an empty
 * bounding rectangle while there is nothing to draw. Setters that change the extent announce it
 * before they store the new values, because the scene still has to find the old place. Painting
 * without a widget, as when the scene is rendered into an image, leaves out lines and shows
 * handles only if they are meant for the magnifier.
 */
#include "snipper/axisitems.h"

#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "settings/globals.h"
#include "ui/theme/themer.h"

#include <QPainter>

// AxisLineItem

AxisLineItem::AxisLineItem(bool differenceMode)
    : color(differenceMode ? QColor(Qt::white) : QColor()), m_differenceMode(differenceMode)
{
}

void AxisLineItem::setLine(const QPointF &p1, const QPointF &p2)
{
    prepareGeometryChange();
    m_line = QLineF(p1, p2);
}

QRectF AxisLineItem::boundingRect() const
{
    if (!isDrawable())
        return {};
    // A line takes at least one unit on each axis.
    const auto extent = [](double a, double b) { return a > b ? a - b + 1 : qMax(b - a, 1.0); };
    const double half = width / 2.0;
    // The extent depends on the direction: from 10 to 0 it is 11, from 0 to 10 it is 10, and for
    // equal ends 1.
    const QRectF rect(qMin(m_line.x1(), m_line.x2()), qMin(m_line.y1(), m_line.y2()), extent(m_line.x1(), m_line.x2()),
                      extent(m_line.y1(), m_line.y2()));
    return rect.adjusted(-half, -half, half, half);
}

void AxisLineItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    if (!widget || !isDrawable() || isItemSceneLacking(this, PaintScene::ShowDecorations))
        return;
    if (m_differenceMode)
        return drawInContrast(painter, QPen(color, width), [&] { painter->drawLine(m_line); });
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->setPen(QPen(color, width));
    painter->drawLine(m_line);
    painter->restore();
}

// MarkerItem

namespace {

constexpr double outlineWidth = 1.2;

// Halves towards zero, without an overflow on the way
int middle(int a, int b) { return int((qint64(a) + b) / 2); }

struct AnchorPlace
{
    QPoint point;
    QPoint direction; // outwards
};

// The point lies on the area's outermost pixels, and the direction has a step of 1 on each axis
// that leads outwards. Anything but the eight handles gets no direction, so an offset doesn't move
// it.
AnchorPlace placeOf(AnchorPos anchor, const QRect &area)
{
    const int centerX = middle(area.left(), area.right());
    const int centerY = middle(area.top(), area.bottom());
    switch (anchor) {
    case AnchorPos::TopLeft:
        return {area.topLeft(), {-1, -1}};
    case AnchorPos::TopRight:
        return {area.topRight(), {1, -1}};
    case AnchorPos::BottomRight:
        return {area.bottomRight(), {1, 1}};
    case AnchorPos::BottomLeft:
        return {area.bottomLeft(), {-1, 1}};
    case AnchorPos::Top:
        return {{centerX, area.top()}, {0, -1}};
    case AnchorPos::Right:
        return {{area.right(), centerY}, {1, 0}};
    case AnchorPos::Bottom:
        return {{centerX, area.bottom()}, {0, 1}};
    case AnchorPos::Left:
        return {{area.left(), centerY}, {-1, 0}};
    default:
        return {area.topLeft(), {0, 0}};
    }
}

} // namespace

MarkerItem::MarkerItem(AnchorPos anchor) : m_anchor(anchor) {}

void MarkerItem::setColor(const QColor &color)
{
    if (!color.isValid() || color == m_color)
        return;
    m_color = color;
    update();
}

void MarkerItem::setRadius(double radius)
{
    prepareGeometryChange();
    m_radius = radius;
    // The scale is read here and not while painting, so a changed scale reaches the outline with
    // the next call.
    m_penWidth = outlineWidth * uiScale;
}

// Only the direction is used, which doesn't depend on the area, so an empty one will do.
QPointF MarkerItem::anchorOffset() const { return QPointF(placeOf(m_anchor, {}).direction) * m_offset; }

void MarkerItem::updatePos(const QRect &area, double offset)
{
    // Stored before setPos because anchorOffset multiplies by it. With an offset of 2, the left
    // handle of an area starting at x = 10 is centred at 8.
    m_offset = offset;
    setPos(placeOf(m_anchor, area).point + anchorOffset());
}

QRectF MarkerItem::boundingRect() const
{
    if (!isDrawable())
        return {};
    // Half of the outline lies outside the radius: 4.5 with a pen of 1.2 reaches 5.1 from the
    // centre.
    const double extent = m_penWidth / 2 + m_radius;
    return {-extent, -extent, 2 * extent, 2 * extent};
}

void MarkerItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    if (!isDrawable() || (!widget && !m_inMagnifier) || isItemSceneLacking(this, PaintScene::ShowDecorations))
        return;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setPen(QPen(Themer::markerBorderColor(), m_penWidth));
    painter->setBrush(m_color);
    painter->drawEllipse(QPointF(), m_radius, m_radius);
    painter->restore();
}
