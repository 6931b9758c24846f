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

// Hides what is below it in a mosaic or a blur, also from the lenses that show the place elsewhere.
class MosaicPaintItem : public EraserPaintItem
{
    Q_OBJECT

public:
    // All that decides what is hidden, and how
    struct Cover
    {
        const MosaicPaintItem *item = nullptr;
        QTransform transform;
        QList<QPointF> points;
        double penWidth = 0.0;
        SubShape subShape = SubShape::Rectangle;
        Effect effect = Effect::NoEffect;
        int effectLevel = 0;
        int seed = 0;
        bool operator==(const Cover &) const = default;
    };
    Cover cover() const;
    void hideIn(ScenePicture &picture); // a picture of the scene without this item
    double reach() const;               // in the scene: no colour that is kept comes from further away

    Shape shapeCode() const override { return Shape::Mosaic; }
    void setEffect(Effect effect) override;
    void setEffectLevel(int level) override;
    bool isReeditable() const override { return m_rectMode; }
    void save(QDataStream &stream) const override;
    void load(QDataStream &stream, int version) override;
    void invalidateSource() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

protected:
    QRectF handleFrame() const override;

private:
    void changePattern();
    double strength() const;
    void paintEffect(QPainter *painter, const QRectF &area, const ScenePicture &picture, Effect effect);
    QRectF neededArea() const;
    QRectF areaToPrepare() const;
    void updateEffectPicture();
    ScenePicture withEffect(const ScenePicture &picture) const;

    ScenePicture m_picture; // of what is below, with the effect
    int m_seed = 1;         // of the samples that the tiles take their colours from
    bool m_sourceDirty = false;
    Effect m_pictureEffect = Effect::NoEffect;
    int m_pictureLevel = 0;
};
