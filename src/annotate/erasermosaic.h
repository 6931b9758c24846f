#pragma once

#include "annotate/pencilpaintitem.h"

// Brings the image back, under a stroke or in a box, in place of the annotations there.
class EraserPaintItem : public PencilPaintItem
{
    Q_OBJECT

public:
    Shape shapeCode() const override { return Shape::Eraser; }
    QColor color() const override { return Qt::red; } // never seen
    bool hasColor() const override { return false; }
    bool hasSubShapes() const override { return true; }
    bool isValid() const override;
    bool isReeditable() const override;
    QRectF rect() const override;
    QList<QRectF> sourceRects() const override;
    void setPenWidth(double width) override;
    void setUpDone() override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

protected:
    void drawMask(QPainter *painter, const QRectF &area, const QColor &color);
    void showPicture(QPainter *painter, const QRectF &area, const ScenePicture &picture, bool smooth);

private:
    void drawGuideOnNothing(QPainter *painter) const;
};

// Hides what is below it in a mosaic or a blur.
class MosaicPaintItem : public EraserPaintItem
{
    Q_OBJECT

public:
    Shape shapeCode() const override { return Shape::Mosaic; }
    void setEffect(Effect effect) override;
    void setEffectLevel(int level) override;
    bool isReeditable() const override { return m_rectMode; }
    void save(QDataStream &stream) const override;
    void load(QDataStream &stream, int version) override;
    void invalidateSource() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    void changePattern();
    QRectF neededArea() const;
    QRectF areaToPrepare() const;
    void updateEffectPicture(double strength);
    ScenePicture withEffect(const ScenePicture &picture, double strength) const;

    ScenePicture m_picture; // of what is below, with the effect
    int m_seed = 1;         // of the samples that the tiles take their colours from
    bool m_sourceDirty = false;
    Effect m_pictureEffect = Effect::NoEffect;
    int m_pictureLevel = 0;
};
