#pragma once

#include "utils/images/anchor.h"

#include <QColor>
#include <QGraphicsItem>
#include <QLineF>

// A straight line over the image, such as the lines that cross at the pointer. Never part of a picture.
class AxisLineItem : public QGraphicsItem
{
public:
    explicit AxisLineItem(bool differenceMode); // true: inverts what lies below

    int width = 0;
    QColor color;

    QLineF line() const { return m_line; }
    void setLine(const QPointF &p1, const QPointF &p2);

    QRectF boundingRect() const override;
    QPainterPath shape() const override { return {}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    bool isDrawable() const { return width > 0 && !m_line.isNull(); }

    bool m_differenceMode;
    QLineF m_line;
};

// One of the eight handles around the selected area. It only shows where to drag.
class MarkerItem : public QGraphicsItem
{
public:
    explicit MarkerItem(AnchorPos anchor);

    AnchorPos anchor() const { return m_anchor; }
    void setColor(const QColor &color);
    void setRadius(double radius);
    double radius() const { return m_radius; }
    void setInMagnifier(bool b) { m_inMagnifier = b; }
    void updatePos(const QRect &area, double offset); // beyond the edge
    QPointF anchorOffset() const;                     // from the anchor point to the centre of the marker
    bool isDrawable() const { return m_radius > 0; }

    QRectF boundingRect() const override;
    QPainterPath shape() const override { return {}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    AnchorPos m_anchor;
    bool m_inMagnifier = false;
    QColor m_color;
    double m_radius = 0.0;
    double m_penWidth = 0;
    double m_offset = 0.0;
};
