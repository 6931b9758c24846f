#pragma once

#include "annotate/linepaintitem.h"
#include "annotate/strokecache.h"
#include "annotate/strokepath.h"

// A freehand stroke. Where Shift is held it goes straight.
class PencilPaintItem : public LinePaintItem
{
    Q_OBJECT

public:
    PencilPaintItem();

    Shape shapeCode() const override { return Shape::Pencil; }
    bool isValid() const override { return !m_points.isEmpty(); }
    bool isReeditable() const override { return false; }
    bool isSelectable(bool) const override { return m_rectMode; }
    QPainterPath shape() const override;
    QRectF boundingRect() const override;
    void load(QDataStream &stream, int version) override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void setUpDone() override;
    void finishEditing() override;
    void applyConstraints() override;
    void extendTo(const QPointF &scenePos) override;
    void feedPosition(const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

public slots:
    void appendPoints(const QList<QPointF> &points);

protected:
    void drawStroke(QPainter *painter, const QRectF &area, const QColor &color);
    QRectF strokeBounds() const; // with its width

    SmoothMousePath m_smoother;

private:
    void loadCurves(QDataStream &stream, int version);
    void updateStrokeFrom(qsizetype first);
    QPainterPath partIn(const QRectF &area, qsizetype first) const;
    void simplifyNewPoints();
    void replacePoints(const QList<QPointF> &points);

    StrokeCache m_cache;
    QRectF m_pointBounds;
    qsizetype m_simplifiedIndex = 0; // the last point that was simplified
    bool m_isStraight = false;       // the last point follows the mouse
};
