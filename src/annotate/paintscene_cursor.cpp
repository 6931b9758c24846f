/*
 * Picks the mouse cursor for a position in the scene and puts it on the view's viewport. A drag
 * comes first, then the selected item, the hovered item and at last the current tool. The winner
 * goes through cursorFor(), which describes it as a CursorLook and paints a new cursor when that
 * differs from m_cursorLook. The stored look also tells showDragCursor() which cursor was there
 * before.
 */
#include "annotate/paintscene.h"

#include "annotate/numbercounter.h"
#include "annotate/paintitem.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "ui/icons/icons.h"
#include "utils/system/inputhelpers.h"
#include "utils/system/screens.h"

#include <QGraphicsItem>
#include <QGuiApplication>
#include <QTimer>

namespace {

bool isResizeCursor(int kind)
{
    return kind == Qt::SizeVerCursor || kind == Qt::SizeHorCursor || kind == Qt::SizeBDiagCursor ||
           kind == Qt::SizeFDiagCursor;
}

bool turnsWithItem(int kind)
{
    return isResizeCursor(kind) || kind == Qt::OpenHandCursor || kind == Qt::ClosedHandCursor;
}

// The closed hand stands for the angle of an item that is being turned.
QCursor paintedCursor(int kind, double angle)
{
    const QColor fill = Qt::white;
    const QColor outline = Qt::black;
    switch (kind) {
    case Qt::CrossCursor:
        return icons::crossCursor(fill, outline);
    case Qt::SizeVerCursor:
        return icons::resizeCursor(fill, outline, angle + 90);
    case Qt::SizeHorCursor:
        return icons::resizeCursor(fill, outline, angle);
    case Qt::SizeBDiagCursor:
        return icons::resizeCursor(fill, outline, angle + 45);
    case Qt::SizeFDiagCursor:
        return icons::resizeCursor(fill, outline, angle - 45);
    case Qt::SizeAllCursor:
        return icons::sizeAllCursor(fill, outline);
    case Qt::OpenHandCursor:
        return icons::rotateCursor(fill, outline, angle);
    case Qt::ClosedHandCursor:
        // Takes back the minus sign of cursorAngle(): an item turned by 30 in an unturned view
        // arrives as -30 and is painted with 30.
        return icons::angleCursor(fill, outline, -angle);
    default:
        return QCursor(Qt::CursorShape(kind));
    }
}

QCursor toolCursor(Shape tool, double size, const QColor &color, ShapeStyles styles, int number)
{
    switch (tool) {
    case Shape::RectEllipse:
    case Shape::Arrow:
    case Shape::Pencil:
        return icons::penCursor(color, size);
    case Shape::Highlighter: {
        QColor brush = color;
        // The multiplication has to come first in integers: 255 * 3 / 4 is 191, while 3 / 4 alone
        // would be 0.
        brush.setAlpha(color.alpha() * 3 / 4);
        return icons::roundBrushCursor(brush, size);
    }
    case Shape::Mosaic:
        return icons::discCursor(size);
    case Shape::Eraser:
        return icons::ringCursor(size);
    case Shape::Number:
        return icons::numberCursor(QString::number(number), styles, color, size);
    default:
        return {};
    }
}

} // namespace

void PaintScene::updateCursor()
{
    if (m_view && m_view->viewport())
        updateCursorAt(m_view->mapToScene(m_view->viewport()->mapFromGlobal(QCursor::pos())));
}

void PaintScene::updateCursorAt(const QPointF &scenePos)
{
    if (!m_view || !m_view->viewport())
        return;
    if (currentTool() == Shape::NoShape) {
        // WA_SetCursor is set while the viewport has a cursor of its own. The stored look goes
        // with it, or the next request for the same tool cursor would count as already fulfilled.
        if (!m_view->keepsOwnCursor() && m_view->viewport()->testAttribute(Qt::WA_SetCursor)) {
            m_view->viewport()->unsetCursor();
            m_cursorLook = {};
            m_viewCursor = {};
        }
        return;
    }

    const bool isInside = isInsideArea(scenePos);
    // In a clipped scene, the part of a selected item that sticks out of the area gives no cursor.
    const bool isItemInReach = isCurrentItemSelected() && (m_unclipped || isInside);
    // During a drag neither the hovered item nor the tool has a say. Out of reach, the last cursor
    // simply stays.
    if (m_dragging) {
        if (isItemInReach)
            showDragCursor(m_currentItem, scenePos);
        return;
    }
    if (isItemInReach && showItemCursor(m_currentItem, scenePos))
        return;
    if (m_hoverItem && !m_hoverItem->hoverHighlight())
        clearHoverItem();
    if (m_hoverItem && showItemCursor(m_hoverItem, scenePos))
        return;
    if (m_drawOutside || isInside)
        showToolCursor(currentTool());
    else
        cursorFor(Qt::ForbiddenCursor);
}

// The angle at which an item stands on screen
double PaintScene::cursorAngle(const PaintItem *item) const
{
    // Qt counts rotation clockwise, the painted cursors the other way, hence the minus. An item
    // turned by 45 in an unturned view gives -45, so its horizontal resize cursor looks like the
    // SizeFDiagCursor of an unturned item.
    return -(m_view->rotationAngle() + item->graphicsItem()->rotation() - item->viewRotation());
}

// False when the item isn't under the position.
bool PaintScene::showItemCursor(PaintItem *item, const QPointF &scenePos)
{
    const AnchorPos anchor = item->hitTest(item->graphicsItem()->mapFromScene(scenePos));
    if (anchor == AnchorPos::NoAnchor)
        return false;
    // The tool of the item counts here, not the current one: a text shows the I-beam even while
    // the pencil is chosen.
    if (anchor == AnchorPos::Inside)
        showToolCursor(item->shapeCode());
    else if (anchor == AnchorPos::Move && QGuiApplication::queryKeyboardModifiers() == Qt::ControlModifier)
        cursorFor(Qt::DragCopyCursor);
    else
        cursorFor(cursorForAnchor(anchor), Shape::NoShape, cursorAngle(item));
    return true;
}

// A drag keeps its cursor, but a corner that passes the opposite one becomes another corner.
void PaintScene::showDragCursor(PaintItem *item, const QPointF &scenePos)
{
    int kind = cursorForAnchor(item->hitTest(item->graphicsItem()->mapFromScene(scenePos)));
    const int former = m_cursorLook.kind;
    // Once closed, the hand stays closed: it is no resize cursor, so the branch below falls back
    // to the former kind.
    if (kind == Qt::OpenHandCursor || former == Qt::OpenHandCursor) {
        kind = Qt::ClosedHandCursor;
    } else if (kind != former && !(item->rectMode() && isResizeCursor(former) && isResizeCursor(kind))) {
        // The pointer has left the handles of a resize or crossed to another kind. The nearest
        // zone may still name a resize cursor; otherwise the former one is kept. Unlike hitTest(),
        // this takes the position in scene coordinates.
        const int zone = cursorForAnchor(item->anchorAtPosition(scenePos));
        kind = item->rectMode() && isResizeCursor(former) && isResizeCursor(zone) ? zone : former;
    }
    // Qt::BitmapCursor is left here only if the tool's cursor was already showing. Passing it on
    // with NoShape would replace that with the cursor of no tool.
    if (kind != Qt::BitmapCursor)
        cursorFor(kind, Shape::NoShape, cursorAngle(item));
}

void PaintScene::showToolCursor(Shape tool)
{
    const bool isDrawingContent = isDrawing() && m_currentItem->isValid();
    // With a fill, these tools show a cross instead of a cursor in the size of the pen. For pencil
    // and highlighter this is tested first, so the cross also stays visible while they draw.
    const bool isBox = toolBox()->toolStyle(tool).fillMode != FillMode::NoFill;
    int kind = Qt::BitmapCursor;
    switch (tool) {
    case Shape::Arrow:
        if (isDrawingContent)
            kind = Qt::BlankCursor;
        break;
    case Shape::Pencil:
    case Shape::Highlighter:
        if (isBox)
            kind = Qt::CrossCursor;
        else if (isDrawingContent)
            kind = Qt::BlankCursor;
        break;
    case Shape::Text:
        kind = Qt::IBeamCursor;
        break;
    case Shape::Mosaic:
    case Shape::Eraser:
        if (isBox)
            kind = Qt::CrossCursor;
        break;
    case Shape::Number:
        if (isDrawing())
            kind = Qt::BlankCursor;
        break;
    case Shape::Magnifier:
        kind = isDrawingContent ? Qt::BlankCursor : Qt::CrossCursor;
        break;
    default:
        kind = Qt::CrossCursor;
        break;
    }
    cursorFor(kind, tool);
}

PaintScene::CursorLook PaintScene::toolCursorLook(Shape tool) const
{
    const ToolStyle style = toolBox()->toolStyle(tool);
    CursorLook look;
    look.kind = Qt::BitmapCursor;
    look.tool = tool;
    look.size = style.penWidth * penUnitScale(tool);
    look.color = style.color;
    // Number and styles enter the look for this tool alone. A new next number thus repaints its
    // cursor, while a change of styles leaves those of other tools untouched.
    if (tool == Shape::Number) {
        look.styles = style.shapeStyles;
        look.number = m_numberCounter->nextNumber(m_numberCounter->effectiveGroupId());
    }
    return look;
}

void PaintScene::cursorFor(int kind, Shape tool, double angle)
{
    if (kind == Qt::BitmapCursor) {
        const CursorLook look = toolCursorLook(tool);
        if (look == m_cursorLook)
            return;
        m_cursorLook = look;
        setViewCursor(toolCursor(tool, look.size, look.color, look.styles, look.number));
        return;
    }

    CursorLook look;
    look.kind = kind;
    // Kinds that look the same at every angle get 0, so that turning an item doesn't have them
    // painted again.
    look.angle = turnsWithItem(kind) ? angle : 0.0;
    // As a part of the look, the scale makes the cursor be painted anew when the pointer gets to a
    // screen with another one.
    look.scale = uiScaleOf(screenNearestTo(QCursor::pos()));
    if (look == m_cursorLook) {
        setViewCursor(m_viewCursor);
        return;
    }
    m_cursorLook = look;
    iconUiScale = look.scale;
    setViewCursor(paintedCursor(kind, look.angle));
}

void PaintScene::setViewCursor(const QCursor &cursor)
{
    m_viewCursor = cursor;
    if (m_view && m_view->viewport()) {
        QWidget *viewport = m_view->viewport();
        // Set from the event loop, after the current event. With the viewport as context, the call
        // is dropped if the viewport is destroyed before that; the cursor is captured by value.
        QTimer::singleShot(0, viewport, [viewport, cursor] { viewport->setCursor(cursor); });
    }
}
