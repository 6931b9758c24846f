#include "ui/widgets/wheelablebutton.h"

#include "settings/globals.h"
#include "utils/system/inputhelpers.h"

#include <QMouseEvent>
#include <QStyleOptionButton>
#include <QStylePainter>
#include <QWheelEvent>

WheelableButton::WheelableButton(QWidget *parent) : QPushButton(parent) {}

void WheelableButton::wheelEvent(QWheelEvent *event)
{
    if (event->angleDelta().y() == 0)
        return;
    QPushButton::wheelEvent(event); // leaves the event to the parent as well
    if (!wheelEnabled)
        return;
    if (const int step = wheelStepFromEvent(m_wheelAccumulator, event))
        emit wheeled(step);
}

void WheelableButton::mousePressEvent(QMouseEvent *event)
{
    if (wheelEnabled && event->button() == Qt::LeftButton) {
        m_pressed = true;
        m_dragAnchor = event->position().toPoint();
    }
    QPushButton::mousePressEvent(event);
}

void WheelableButton::mouseReleaseEvent(QMouseEvent *event)
{
    if (wheelEnabled && event->button() == Qt::LeftButton)
        m_pressed = false;
    QPushButton::mouseReleaseEvent(event);
}

void WheelableButton::mouseMoveEvent(QMouseEvent *event)
{
    if (wheelEnabled && event->buttons() != Qt::NoButton) {
        const QPoint position = event->position().toPoint();
        const int steps = (position.x() - m_dragAnchor.x()) / scaled(10);
        if (steps != 0) {
            m_dragAnchor = position;
            emit wheeled(steps);
        }
    }
    QPushButton::mouseMoveEvent(event);
}

void WheelableButton::paintEvent(QPaintEvent *)
{
    QStyleOptionButton option;
    initStyleOption(&option);
    if (m_pressed) // also while a drag is outside the button
        option.state |= QStyle::State_Sunken;
    QStylePainter(this).drawControl(QStyle::CE_PushButton, option);
}
