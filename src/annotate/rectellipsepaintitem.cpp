#include "annotate/rectellipsepaintitem.h"

#include "annotate/paintscene.h"
#include "annotate/toolbox.h"

#include <QDataStream>
#include <QPainter>

#include <cmath>

RectEllipsePaintItem::RectEllipsePaintItem() : SimplePaintItem(true) { m_outlineWidth = uiScale; }

QRectF RectEllipsePaintItem::rect() const
{
    return m_points.size() == 2 ? QRectF(m_points[0], m_points[1]).normalized() : QRectF();
}

bool RectEllipsePaintItem::isValid() const
{
    const QRectF r = itemRect();
    return r.width() > 1 || r.height() > 1;
}

double RectEllipsePaintItem::cornerRadius() const { return m_subShape == SubShape::Ellipse ? 0 : m_penRadius; }

void RectEllipsePaintItem::setUp()
{
    SimplePaintItem::setUp();
    m_handleFlags |= RotateFlag;
}

void RectEllipsePaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    SimplePaintItem::startDrawing(scene, scenePos);
    setFillMode(scene->toolBox()->toolStyle(shapeCode()).fillMode);
}

void RectEllipsePaintItem::load(QDataStream &stream, int version)
{
    SimplePaintItem::load(stream, version);
    m_outlineWidth = m_outlineWidth < 0 ? -m_outlineWidth : uiScale;
    if (version < 158) {
        m_subShape = SubShape::Rectangle;
        if (version <= 154)
            m_rectMode = true;
    } else if (version <= 186) {
        bool isEllipse = false;
        stream >> isEllipse;
        m_subShape = isEllipse ? SubShape::Ellipse : SubShape::Rectangle;
    }
}

void RectEllipsePaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;

    // Straight edges are sharper without antialiasing.
    const bool isUpright = rotation() == std::trunc(rotation()) && int(rotation()) % 90 == 0;
    bool antialiased = m_penRadius != 0 || m_subShape == SubShape::Ellipse || !isUpright;
    QRectF r = rect();
    QPen pen = Qt::NoPen;
    QBrush brush = Qt::NoBrush;

    if (m_fillMode == FillMode::PenColorFill) {
        brush = m_color;
    } else if (m_fillMode == FillMode::TranslucentFill) {
        constexpr int translucentAlpha = 92;
        brush = QColor(m_color.red(), m_color.green(), m_color.blue(), translucentAlpha);
        pen = QPen(m_color, m_outlineWidth, m_penStyle, Qt::SquareCap, Qt::MiterJoin);
    } else {
        const double width = m_penWidth * penUnitScale(shapeCode());
        antialiased = antialiased || width >= 4;
        pen = QPen(m_color, width, m_penStyle, antialiased ? Qt::RoundCap : Qt::SquareCap,
                   antialiased ? Qt::RoundJoin : Qt::MiterJoin);
        if (!antialiased && width == 2.0)
            r.adjust(0, 0, 0.5, 0.5);
        else if (width > 0)
            r.translate(0.25, 0.25);
    }
    if (m_fillMode != FillMode::NoFill)
        r.adjust(0, 0, 0.5, 0.5);

    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHint(QPainter::Antialiasing, antialiased);
    if (m_fillMode != FillMode::NoFill)
        fillRectOrEllipse(painter, r, brush, m_subShape, m_penRadius);
    if (pen.style() != Qt::NoPen) {
        QPainterPath frame;
        if (m_subShape == SubShape::Ellipse)
            frame.addEllipse(r);
        else
            frame.addRoundedRect(r, m_penRadius, m_penRadius);
        strokeShape(painter, frame, pen);
    }
    painter->restore();

    SimplePaintItem::paint(painter, option, widget);
}
