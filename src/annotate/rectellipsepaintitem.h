#pragma once

#include "annotate/simplepaintitem.h"

// A rectangle or an ellipse: outlined, filled, or translucent with a thin outline.
class RectEllipsePaintItem : public SimplePaintItem
{
    Q_OBJECT

public:
    RectEllipsePaintItem();

    Shape shapeCode() const override { return Shape::RectEllipse; }
    QRectF rect() const override;
    bool isValid() const override;
    bool hasSubShapes() const override { return true; }
    void setOutlineWidth(double) override {} // that of a translucent one stays
    void load(QDataStream &stream, int version) override;
    double cornerRadius() const override;
    void setUp() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

protected:
    // Negative, which tells it from the width of texts that former records hold in its place
    double recordedOutlineWidth() const override { return -m_outlineWidth; }
};
