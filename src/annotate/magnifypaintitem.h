#pragma once

#include "annotate/erasermosaic.h"

// A lens that shows a part of the image enlarged, and a line from it to that part. While
// it is being drawn it is that part; then the lens grows over it and both can be moved.
class MagnifyPaintItem : public SimplePaintItem
{
    Q_OBJECT

public:
    MagnifyPaintItem();

    Shape shapeCode() const override { return Shape::Magnifier; }
    bool hasSubShapes() const override { return true; }
    bool isValid() const override;
    void setEffectLevel(int level) override;
    void setShapeStyles(ShapeStyles styles) override;
    void save(QDataStream &stream) const override;
    void load(QDataStream &stream, int version) override;
    AnchorPos hitTest(const QPointF &pos) const override;
    QList<QRectF> sourceRects() const override;
    void setUpDone() override;
    void applyConstraints() override;
    double cornerRadius() const override { return m_penRadius; }
    void invalidateSource() override;

    QPainterPath shape() const override;
    QRectF boundingRect() const override;
    void finishEditing() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

    QRectF sourceRect() const; // what is enlarged, in item coordinates

protected:
    void mousePressEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseMoveEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent *event) override;
    QPolygonF keyPoints() const override;

private:
    enum SourceMark { NoMark = 0, Dot = 1, Outline = 2 }; // shape styles

    double zoom() const { return m_effectLevel * 0.01; }
    double borderWidth() const;
    bool showsHandles() const override { return isSourceApart() && SimplePaintItem::showsHandles(); }
    QRectF areaWithoutHandles() const override { return sourceRect(); }
    bool isSourceApart() const; // it doesn't lie exactly under the lens
    void resizeLens(double factor);
    bool moveSource();
    QRectF areaToPrepare() const;
    QList<MosaicPaintItem::Cover> covers() const;
    void updateSourcePicture();
    QPainterPath outlineOf(const QRectF &rect, double radius) const;
    void drawSource(QPainter *painter, const QRectF &area, const QRectF &target, double radius, bool smooth) const;
    void drawBorderAndConnector(QPainter *painter, const QRectF &area) const;
    void drawConnectorGuide(QPainter *painter) const;
    void drawGuideFrame(QPainter *painter, bool dashed) const;

    QPointF m_sourceCenter;
    ScenePicture m_picture;
    QList<MosaicPaintItem::Cover> m_covers; // that the picture was made with
    QPointF m_pressSourceCenter;
    QPointF m_sourcePressPos;
    QPointF m_dragPos;
    bool m_sourceDirty = false;
    ShapeFlags m_pictureFlags;
};
