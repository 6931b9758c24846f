#include "paster/paster.h"

#include <QMouseEvent>

void Paster::mousePressEvent(QMouseEvent *event)
{
    if (!isActiveWindow())
        raiseAndActivate();
    if (m_editing)
        PaintView::mousePressEvent(event);
    else if (event->button() == Qt::LeftButton)
        pressLeft(event);
    emit stateChanged(true);
}

void Paster::pressLeft(QMouseEvent *event)
{
    m_drag = Drag{event->globalPosition().toPoint(), pos(), imageRect().translated(pos())};
}

void Paster::mouseMoveEvent(QMouseEvent *event)
{
    if (m_editing)
        PaintView::mouseMoveEvent(event);
    else if (m_drag)
        dragTo(event->globalPosition().toPoint());
    else
        updateHoverAnchor();
    updateColorPicker(false);
}

void Paster::dragTo(const QPoint &cursor)
{
    enableMouseGrab();
    m_drag->hasMoved = true;
    move(m_drag->window + cursor - m_drag->cursor);
}

void Paster::mouseReleaseEvent(QMouseEvent *event)
{
    disableMouseGrab();
    if (m_editing)
        PaintView::mouseReleaseEvent(event);
    else if (event->button() == Qt::LeftButton)
        releaseLeft();
    updateHoverAnchor();
    emit stateChanged(true);
}

void Paster::releaseLeft() { m_drag.reset(); }

// Closes the window; what the settings say follows.
void Paster::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (m_editing)
        PaintView::mouseDoubleClickEvent(event);
    else if (event->button() == Qt::LeftButton)
        hide();
}

void Paster::wheelEvent(QWheelEvent *event) { event->ignore(); }

void Paster::moveEvent(QMoveEvent *event) { PaintView::moveEvent(event); }

bool Paster::doMouseAction(Qt::KeyboardModifiers, int, const QPoint &) { return false; }

void Paster::handleModiferChange(Qt::KeyboardModifier, bool) {}

bool Paster::cancelRubberBand() { return false; }

bool Paster::finishRubberBand() { return false; }
