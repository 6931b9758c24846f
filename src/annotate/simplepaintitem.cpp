#include "annotate/simplepaintitem.h"

#include "annotate/devicelayer.h"
#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "platform/x11/resolvedkey.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QGraphicsSceneMouseEvent>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QtMath>

#include <cmath>

SimplePaintItem::SimplePaintItem(bool rectMode) : PaintItem(this, rectMode) {}

void SimplePaintItem::prepareGeometryChange() { QGraphicsItem::prepareGeometryChange(); }

void SimplePaintItem::connectToScene(PaintScene *scene)
{
    connect(this, &SimplePaintItem::penWidthChanged, scene, &PaintScene::itemParamChanged);
    connect(this, &SimplePaintItem::penWidthChanged, scene, [this, scene](double width) {
        if (scene->canSyncToolbar() && scene->toolBox())
            scene->toolBox()->setPenWidth(shapeCode(), width);
        scene->updateCursor();
    });
    connect(this, &SimplePaintItem::penRadiusChanged, scene, [this, scene](int radius) {
        if (scene->canSyncToolbar() && scene->toolBox())
            scene->toolBox()->setPenRadius(shapeCode(), radius);
    });
    connect(this, &SimplePaintItem::undoCommandAdded, scene, [this, scene] { scene->pushModifiedItem(this); });
    connect(this, &SimplePaintItem::closeClicked, scene, &PaintScene::deleteSelected);
    connect(this, &SimplePaintItem::plusClicked, scene, &PaintScene::onItemPlusClicked);
    connect(this, &SimplePaintItem::minusClicked, scene, &PaintScene::onItemMinusClicked);
    connect(this, &SimplePaintItem::restartClicked, scene, &PaintScene::onItemRestartClicked);
}

// Bounds and decorations

QRectF SimplePaintItem::boundingRect() const
{
    if (!isValid())
        return {};

    QRectF box = rectMode() ? itemRect() : QPolygonF(m_points).boundingRect().adjusted(0, 0, 1, 1);
    const double margin = qMax(handleSize() / viewScale(), m_penWidth * penUnitScale(shapeCode()) * 0.5);
    box.adjust(-margin, -margin, margin, margin);

    if (showsRotationHandle())
        box |= rotationHandleRect();
    for (const QRectF &button : buttonRects())
        box |= button;
    return box;
}

QPainterPath SimplePaintItem::shape() const { return shapePath(); }

void SimplePaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *)
{
    if (isSelected() && !m_mouseHeld)
        paintSelection(painter, true);
}

// Parameters

void SimplePaintItem::setPenWidth(double width)
{
    const double former = m_penWidth;
    if (width == former)
        return;
    prepareGeometryChange();
    PaintItem::setPenWidth(width);
    if (m_penWidth != former)
        emit penWidthChanged(m_penWidth);
}

void SimplePaintItem::setPenRadius(int radius)
{
    const int former = m_penRadius;
    if (radius == former)
        return;
    PaintItem::setPenRadius(radius);
    if (m_penRadius != former)
        emit penRadiusChanged(m_penRadius);
}

void SimplePaintItem::setSubShape(SubShape subShape)
{
    if (!hasSubShapes())
        return;
    prepareGeometryChange();
    PaintItem::setSubShape(subShape);
}

// Life

void SimplePaintItem::setUp() { setAcceptHoverEvents(true); }

void SimplePaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    setPos(scenePos);
    m_points.append(QPointF());
    setFlag(ItemIsFocusable);
    setFocus(Qt::OtherFocusReason);

    const ToolStyle style = scene->toolBox()->toolStyle(shapeCode());
    m_penSlot = style.penSlot;
    m_color = style.color;
    setPenWidth(style.penWidth);
    setPenRadius(style.penRadius);
    setPenStyle(style.penStyle);
    m_backgroundColor = style.backgroundColor;
    m_outlineColor = style.outlineColor;
    setOutlineWidth(style.outlineWidth);
    setShapeStyles(style.shapeStyles);
    setShapeFlags(style.shapeFlags);
    if (hasSubShapes())
        setSubShape(style.subShape);
    if (shapeHasEffect(shapeCode())) {
        setEffect(style.effect);
        setEffectLevel(scene->effectLevelToPixels(style.effectLevel));
    }
    m_hovered = true;
}

void SimplePaintItem::extendTo(const QPointF &scenePos)
{
    if (m_points.isEmpty())
        return;
    prepareGeometryChange();
    const QPointF pos = mapFromScene(scenePos);
    if (m_points.size() == 1)
        m_points.append(pos);
    else if (m_anchor != AnchorPos::Move)
        m_points.last() = pos;
    if (isSelected())
        applyConstraints();
    else
        dragTo(pos);
}

void SimplePaintItem::finishEditing()
{
    prepareGeometryChange();
    PaintItem::finishEditing();
    setFlag(ItemIsFocusable, false);
    takeSnapshot();
}

void SimplePaintItem::resumeEditing()
{
    if (!m_finished)
        return;
    prepareGeometryChange();
    m_finished = false;
    m_modifiers = QGuiApplication::queryKeyboardModifiers();
}

bool SimplePaintItem::takeSnapshot()
{
    const bool changed = PaintItem::takeSnapshot();
    if (changed)
        emit undoCommandAdded();
    return changed;
}

// A new item gets the coordinates of the screen, so that it looks the same however
// far the view is zoomed or turned. From then on it changes with the image.
QVariant SimplePaintItem::itemChange(GraphicsItemChange change, const QVariant &value)
{
    if (change == ItemSceneChange && needsPlacement()) {
        auto *scene = qobject_cast<PaintScene *>(value.value<QGraphicsScene *>());
        if (scene && scene->view())
            placeInView(scene);
    }
    return QGraphicsItem::itemChange(change, value);
}

void SimplePaintItem::placeInView(PaintScene *scene)
{
    const QTransform view = scene->view()->viewportTransform();
    setViewTransform(view, scene->view()->rotationAngle());
    const QPointF viewPos = view.map(pos());
    setTransform(QTransform::fromTranslate(viewPos.x(), viewPos.y()) * transform() * view.inverted() *
                     sceneTransform().inverted(),
                 true);
}

// Editing with the mouse

bool SimplePaintItem::sceneEvent(QEvent *event)
{
    switch (event->type()) {
    case QEvent::GrabMouse:
        m_spaceMove = false; // Space that is held since before the drag means nothing to it
        break;
    case QEvent::UngrabMouse: // also when the item is set down or deleted in the middle of a drag
        m_mouseHeld = false;
        break;
    case QEvent::FocusIn: // keys may have been released elsewhere
        if (!m_finished)
            m_modifiers = QGuiApplication::queryKeyboardModifiers();
        break;
    default:
        break;
    }
    return QGraphicsItem::sceneEvent(event);
}

void SimplePaintItem::mousePressEvent(QGraphicsSceneMouseEvent *event)
{
    if (m_finished) {
        event->ignore();
        return;
    }
    prepareGeometryChange();
    beginDrag(event->pos());
    if (pressButton()) {
        event->accept();
        return;
    }
    QGraphicsItem::mousePressEvent(event);
    if (event->button() != Qt::LeftButton)
        return;
    if (m_anchor == AnchorPos::Rotate) {
        centerTransformOrigin();
        m_rotationOrigin = mapToScene(transformOriginPoint());
        m_pressRotation = rotation();
        m_lastPos = event->scenePos();
    }
    m_mouseHeld = true;
    update();
}

// True when the press was on a button of the item.
bool SimplePaintItem::pressButton()
{
    const auto isEnabled = [this](HandleFlag button) { return !(m_disabledButtons & button); };
    switch (m_anchor) {
    case AnchorPos::PlusButton:
        if (isEnabled(PlusFlag))
            emit plusClicked();
        return true;
    case AnchorPos::MinusButton:
        if (isEnabled(MinusFlag))
            emit minusClicked();
        return true;
    case AnchorPos::CloseButton:
        if (isEnabled(CloseFlag))
            emit closeClicked();
        return true;
    case AnchorPos::RestartButton:
        if (isEnabled(RestartFlag))
            emit restartClicked();
        return true;
    default:
        return false;
    }
}

void SimplePaintItem::mouseMoveEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->buttons() != Qt::LeftButton)
        return;
    prepareGeometryChange();
    if (m_anchor == AnchorPos::Rotate) {
        rotateTo(event->scenePos());
        return;
    }
    dragTo(event->pos());
    QGraphicsItem::mouseMoveEvent(event);
}

void SimplePaintItem::mouseReleaseEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->button() == Qt::LeftButton) {
        m_mouseHeld = false;
        update();
    }
    endDrag();
    QGraphicsItem::mouseReleaseEvent(event);
}

void SimplePaintItem::wheelEvent(QGraphicsSceneWheelEvent *) {}

void SimplePaintItem::rotateTo(const QPointF &scenePos)
{
    constexpr double snapDistance = 0.1;
    const double turn = turnAngle(m_lastPos - m_rotationOrigin, scenePos - m_rotationOrigin);
    setRotation(snappedAngle(m_pressRotation + turn, snapDistance));
}

double snappedAngle(double angle, double distance)
{
    for (int usualAngle : {0, 30, 45, 60, 90, 120, 135, 150, 180, 210, 225, 240, 270, 300, 315, 330}) {
        const double excess = std::remainder(angle - usualAngle, 360); // turning left goes below 0
        if (std::abs(excess) < distance)
            return std::round(angle - excess);
    }
    return angle;
}

double turnAngle(const QPointF &from, const QPointF &to)
{
    const double cross = from.x() * to.y() - from.y() * to.x();
    const double angle = qRadiansToDegrees(std::atan2(std::abs(cross), QPointF::dotProduct(from, to)));
    return cross > 0 ? angle : -angle;
}

void SimplePaintItem::centerTransformOrigin()
{
    const QPointF former = mapToScene(QPointF());
    setTransformOriginPoint(rect().center());
    setPos(pos() + former - mapToScene(QPointF()));
}

bool SimplePaintItem::setRect(const QRectF &rect)
{
    if (!rectMode() || m_points.size() != 2 || rect.width() <= 0 || rect.height() <= 0)
        return false;
    prepareGeometryChange();
    m_points = {rect.topLeft(), rect.bottomRight()};
    return true;
}

void SimplePaintItem::hoverEnterEvent(QGraphicsSceneHoverEvent *) { enterByPointer(); }

void SimplePaintItem::hoverMoveEvent(QGraphicsSceneHoverEvent *) { takeHover(); }

void SimplePaintItem::hoverLeaveEvent(QGraphicsSceneHoverEvent *) { leaveByPointer(); }

// Editing with keys. The scene and the view see the keys too, except those that move the item.

void SimplePaintItem::keyPressEvent(QKeyEvent *event)
{
    bool accepted = false;
    const int key = digitOrSizeKey(event); // Ctrl with a digit chooses a tool
    switch (key) {
    case Qt::Key_Space:
        if (!event->isAutoRepeat())
            m_spaceMove = startSpaceMove();
        break;
    case Qt::Key_Plus:
    case Qt::Key_Equal:
        if (!(m_disabledButtons & PlusFlag))
            emit plusClicked();
        break;
    case Qt::Key_Minus:
        if (!(m_disabledButtons & MinusFlag))
            emit minusClicked();
        break;
    case Qt::Key_Shift:
        applyModifier(Qt::ShiftModifier, true);
        break;
    case Qt::Key_Control:
        applyModifier(Qt::ControlModifier, true);
        break;
    default:
        accepted = moveByKey(key);
        break;
    }
    event->setAccepted(accepted);
}

void SimplePaintItem::keyReleaseEvent(QKeyEvent *event)
{
    switch (resolvedKey(event)) {
    case Qt::Key_Shift:
        applyModifier(Qt::ShiftModifier, false);
        break;
    case Qt::Key_Control:
        applyModifier(Qt::ControlModifier, false);
        break;
    case Qt::Key_Space:
        if (m_spaceMove && !event->isAutoRepeat()) {
            endSpaceMove();
            m_spaceMove = false;
        }
        break;
    default:
        break;
    }
    event->ignore();
}

void SimplePaintItem::applyModifier(Qt::KeyboardModifier modifier, bool pressed)
{
    if (m_finished)
        return; // a square stays one when Shift is released after the mouse
    m_modifiers.setFlag(modifier, pressed);
    if (pressed && !Settings::instance()->value(keys::annotateInstantUpdateOnKeyboardModifier).toBool())
        return;
    if (isSelected() && !m_mouseHeld)
        return;
    prepareGeometryChange();
    applyConstraints();
    update();
}

// Pictures of what lies below

ScenePicture SimplePaintItem::backgroundPicture() const
{
    const PaintScene *scene = paintScene();
    if (!scene || !scene->view() || scene->backgroundImage().isNull())
        return {};
    const QImage &image = scene->backgroundImage();
    return {image, QRectF(scene->view()->sceneRect().topLeft(), image.deviceIndependentSize())};
}

ScenePicture SimplePaintItem::pictureBelow(const QRectF &wanted) const
{
    PaintScene *scene = paintScene();
    return scene ? scene->pictureBelow(zValue(), wanted) : ScenePicture();
}

void SimplePaintItem::drawPicture(QPainter *painter, const QRectF &area,
                                  const std::function<void(QPainter *)> &drawMask, const ScenePicture &picture,
                                  bool smooth, const QTransform &zoom) const
{
    const PaintScene *scene = paintScene();
    if (!scene || !scene->view() || picture.image.isNull())
        return;
    DeviceLayer mask(painter, area);
    if (mask.isEmpty())
        return;
    mask.paint(drawMask);

    // Where the picture is transparent, the view's own background shows again.
    const bool isOpaque = !picture.image.hasAlphaChannel();
    const QTransform toScene = sceneTransform();
    DeviceLayer content(painter, area);
    content.paint([&](QPainter *p) {
        const QTransform toItem = toScene.inverted();
        if (!isOpaque && !scene->isRenderingBelow()) {
            const QTransform itemTransform = p->worldTransform();
            p->setWorldTransform(toItem, true);
            scene->view()->drawBackgroundLayer(p, toScene.mapRect(content.area()));
            p->setWorldTransform(itemTransform);
        }
        p->setWorldTransform(toItem * zoom, true);
        picture.draw(p, (zoom.inverted() * toScene).mapRect(content.area()), smooth);
    });
    content.keepInside(mask);
    if (isOpaque) {
        content.drawOn(painter, QPainter::CompositionMode_SourceOver);
    } else {
        mask.drawOn(painter, QPainter::CompositionMode_DestinationOut);
        content.drawOn(painter, QPainter::CompositionMode_Plus);
    }
}
