#pragma once

#include "paintview/scenebutton.h"

#include <QGraphicsItem>
#include <QList>
#include <QObject>
#include <QRect>

#include <optional>

class QTimer;

// The row of buttons beside the selected area, on the screen that holds the area. Its owner forwards the mouse to
// it, in scene coordinates, which are global ones here.
class ButtonContainerItem : public QObject, public QGraphicsItem
{
    Q_OBJECT
    Q_INTERFACES(QGraphicsItem)

public:
    ButtonContainerItem();

    void addButton(BaseGraphicsButton *button);
    void setButtonsVisible(bool visible);
    void setButtonsEnabled(bool enabled);
    void setSpacingMode(int borderWidth); // of the area; counts from the next adjust()
    QRect area() const { return m_area; }
    void setArea(const QRect &area) { m_area = area; } // call adjust() afterwards
    QRect globalGeometry() const;                      // null while hidden

    BaseGraphicsButton *hoveredButton() const { return m_hoveredButton; }
    std::optional<QPointF> mousePos() const { return m_lastPoint; } // in coordinates of the row
    bool handleMousePress(const QPointF &scenePos);                 // true when a button took it
    void handleMouseMove(const QPointF &scenePos);
    void handleMouseRelease(const QPointF &scenePos);
    void forwardWheel(int delta);

    QRectF boundingRect() const override { return {QPointF(), m_size}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

protected:
    QVariant itemChange(GraphicsItemChange change, const QVariant &value) override;

signals:
    void geometryChanged();

public slots:
    void adjust(); // lays the row out
    void reset();  // forgets the mouse
    void updateTooltips();
    void clearTooltips() {} // a press keeps the tip where it is

private:
    void setDeviceMetrics(double devicePixelRatio, double uiScale);
    void updateStyle(double fontHeight);
    QSizeF layOutButtons(double fontHeight);
    QPointF positionFor(const QSizeF &size, const QRect &screen) const;
    void trackPoint(const QPointF &scenePos);
    BaseGraphicsButton *buttonAt(const QPointF &point) const;
    void setHoveredButton(BaseGraphicsButton *button);
    void updateHover();
    void startLongPress();
    void repeatLongPress();
    void stopLongPress();

    double m_uiScale = 0.0;
    double m_devicePixelRatio = 1.0;
    QRect m_area;
    QSizeF m_size;
    int m_borderWidth = 0;
    ButtonStyle m_style;
    QList<BaseGraphicsButton *> m_buttons; // owned by the scene
    BaseGraphicsButton *m_hoveredButton = nullptr;
    BaseGraphicsButton *m_pressedButton = nullptr;
    bool m_pressing = false;
    std::optional<QPointF> m_lastPoint;
    QTimer *m_longPressTimer = nullptr; // only while a press lasts
    double m_longPressSpeed = 1.0;
    bool m_adjusting = false;
};
