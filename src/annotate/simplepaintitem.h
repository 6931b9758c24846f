#pragma once

#include "annotate/paintitem.h"
#include "annotate/scenepicture.h"

#include <QGraphicsItem>
#include <QObject>

#include <functional>

// The base of every drawn annotation but text: its bounds, the editing with mouse
// and keys, the selection decorations and the signals by which it reaches the scene.
class SimplePaintItem : public QObject, public QGraphicsItem, public PaintItem
{
    Q_OBJECT
    Q_INTERFACES(QGraphicsItem)

public:
    explicit SimplePaintItem(bool rectMode);

    QPainterPath shape() const override;
    QRectF boundingRect() const override;

    // Draws on to the position: adds the second point, or moves the last one.
    virtual void extendTo(const QPointF &scenePos);

    void finishEditing() override;
    void resumeEditing() override;
    void setPenWidth(double width) override;
    void setPenRadius(int radius) override;
    void setSubShape(SubShape subShape) override;
    bool takeSnapshot() override;
    void setUp() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;
    void prepareGeometryChange() override;
    void connectToScene(PaintScene *scene) override;

    // Lines that are drawn click by click, each adding a point, say so and take them.
    virtual bool isPolyline() const { return false; }
    virtual void appendPoint(const QPointF & /*scenePos*/) {}
    virtual void removeLastPoint() {}
    virtual bool isLongEnough() const { return false; } // dragged far enough to be a line by itself
    // Freehand strokes take every mouse move here instead of extendTo().
    virtual void feedPosition(const QPointF &scenePos) { extendTo(scenePos); }

    virtual bool setRect(const QRectF &rect); // false when nothing changes
    void centerTransformOrigin();             // to the middle of the item, without moving it

signals:
    void penWidthChanged(double width);
    void penRadiusChanged(int radius);
    void undoCommandAdded();
    void closeClicked();
    void plusClicked();
    void minusClicked();
    void restartClicked();

protected:
    bool sceneEvent(QEvent *event) override;
    void mousePressEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseMoveEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    void wheelEvent(QGraphicsSceneWheelEvent *event) override;
    QVariant itemChange(GraphicsItemChange change, const QVariant &value) override;
    void hoverEnterEvent(QGraphicsSceneHoverEvent *event) override;
    void hoverMoveEvent(QGraphicsSceneHoverEvent *event) override;
    void hoverLeaveEvent(QGraphicsSceneHoverEvent *event) override;

    // Shows a picture of the scene wherever `drawMask` paints, in place of all that is below.
    // The zoom moves what the picture shows, in item coordinates.
    void drawPicture(QPainter *painter, const QRectF &area, const std::function<void(QPainter *)> &drawMask,
                     const ScenePicture &picture, bool smooth, const QTransform &zoom = {}) const;
    ScenePicture backgroundPicture() const; // the image of the view
    // With the annotations below the item; null while the view isn't ready.
    ScenePicture pictureBelow(const QRectF &wanted) const;

private:
    bool pressButton();
    void rotateTo(const QPointF &scenePos);
    void applyModifier(Qt::KeyboardModifier modifier, bool pressed);
    void placeInView(PaintScene *scene);

    bool m_spaceMove = false; // Space has turned a handle drag into a move
    double m_pressRotation = 0.0;
    QPointF m_rotationOrigin;
};

// The turn from one vector to another in degrees, clockwise on screen; 0 for vectors without length.
double turnAngle(const QPointF &from, const QPointF &to);

// The usual angle that is nearer than the distance, else the angle itself.
double snappedAngle(double angle, double distance);
