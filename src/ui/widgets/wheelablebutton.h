#pragma once

#include <QPushButton>

// A push button that also steps a value: by the wheel, and by dragging the
// mouse sideways over it.
class WheelableButton : public QPushButton
{
    Q_OBJECT

public:
    explicit WheelableButton(QWidget *parent = nullptr);

    bool wheelEnabled = true;

signals:
    void wheeled(int steps); // positive: wheel up or a drag to the right

protected:
    void wheelEvent(QWheelEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    QPoint m_dragAnchor;
    bool m_pressed = false;
    int m_wheelAccumulator = 0;
};
