#pragma once

#include "annotate/simplepaintitem.h"

#include <QFont>

// A round marker with a number that the scene's NumberCounter gives it. Its pen
// width is a size factor, its position the centre.
class NumberPaintItem : public SimplePaintItem
{
    Q_OBJECT

public:
    NumberPaintItem();

    int number() const { return m_number; } // 0 until it is in a scene
    int groupId() const { return m_groupId; }
    void setNumber(int number);
    void setGroupId(int id);

    Shape shapeCode() const override { return Shape::Number; }
    bool isShiftConstrained() const override { return true; }
    bool isCtrlConstrained() const override { return true; }
    void load(QDataStream &stream, int version) override;
    bool doubleClickButton() override;
    bool setRect(const QRectF &rect) override; // its width counts
    QList<QRectF> sourceRects() const override;
    void setUp() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

public slots:
    void updatePoints();
    void updateButtons();

protected:
    void mouseMoveEvent(QGraphicsSceneMouseEvent *event) override;
    QVariant itemChange(GraphicsItemChange change, const QVariant &value) override;

private:
    void keepRecordedSize();
    void paintNumber(QPainter *painter, const QRectF &disc) const;

    double m_scale = uiScale; // of the interface when it was drawn: another one leaves pictures as they are
    int m_number = 0;
    int m_groupId = 0;
    double m_baseRadius; // at a size factor of 1
    QFont m_font;
};
