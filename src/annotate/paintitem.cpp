/*
 * Keeps the parameters, life cycle, hover state and placement of an annotation, and draws its
 * basic shapes. A new item passes through setUp(), startDrawing() and setUpDone(), a loaded one
 * through setUp(), load() and setUpDone(); the first three are empty here and left to subclasses.
 * Setters change a field and ask for a repaint, but record no state. Scene and view are looked up
 * through the graphics item at each call, so code that needs them copes with null. The fill and
 * stroke helpers at the end decide for themselves which pixels an edge covers, so that an item
 * painted in parts fits together.
 */
#include "annotate/paintitem.h"

#include "annotate/devicelayer.h"
#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/inputhelpers.h"

#include <QDateTime>
#include <QGraphicsItem>
#include <QGuiApplication>
#include <QPainter>
#include <QPainterPathStroker>

#include <cmath>

PaintItem::PaintItem(QGraphicsItem *item, bool rectMode) : m_rectMode(rectMode), m_graphicsItem(item) {}

// The graphics item is another base of the same object, so it isn't deleted here.
PaintItem::~PaintItem() = default;

// A cast across to the other base class, which needs the run-time type. Gives null for graphics
// items that are no annotations.
PaintItem *paintItemOf(QGraphicsItem *item) { return dynamic_cast<PaintItem *>(item); }

PaintScene *PaintItem::paintScene() const { return qobject_cast<PaintScene *>(m_graphicsItem->scene()); }

SceneView *PaintItem::sceneView() const
{
    const PaintScene *scene = paintScene();
    return scene ? scene->view() : nullptr;
}

// Only schedules a paint, so several setters in a row don't paint several times.
void PaintItem::repaint() const { m_graphicsItem->update(); }

// Parameters

QColor PaintItem::color() const { return m_color; }

void PaintItem::setColor(const QColor &color)
{
    m_color = color;
    repaint();
}

void PaintItem::setOutlineColor(const QColor &color)
{
    m_outlineColor = color;
    repaint();
}

void PaintItem::setBackgroundColor(const QColor &color)
{
    m_backgroundColor = color;
    repaint();
}

void PaintItem::setOutlineMode(OutlineMode mode)
{
    m_outlineMode = mode;
    repaint();
}

void PaintItem::setShapeStyles(ShapeStyles styles)
{
    m_shapeStyles = styles;
    repaint();
}

void PaintItem::setShapeFlag(ShapeFlag flag, bool on)
{
    m_shapeFlags.setFlag(flag, on);
    repaint();
}

void PaintItem::setShapeFlags(ShapeFlags flags)
{
    m_shapeFlags = flags;
    repaint();
}

bool PaintItem::setFillMode(FillMode mode)
{
    m_fillMode = mode;
    repaint();
    return true;
}

void PaintItem::setEffect(Effect effect)
{
    m_effect = effect;
    repaint();
}

void PaintItem::setEffectLevel(int level)
{
    m_effectLevel = level;
    repaint();
}

bool PaintItem::hasSubShapes() const { return false; }

void PaintItem::setSubShape(SubShape subShape)
{
    m_subShape = subShape;
    repaint();
}

// The limits depend on the shape, and a width outside them is moved to the nearer one. shapeCode()
// is pure virtual, so this can't be called from the constructor of this class.
void PaintItem::setPenWidth(double width)
{
    m_penWidth = qBound(minPenWidth(shapeCode()), width, maxPenWidth(shapeCode()));
    repaint();
}

void PaintItem::setPenRadius(int radius)
{
    m_penRadius = qBound(minPenRadius(), radius, maxPenRadius());
    repaint();
}

void PaintItem::setOutlineWidth(double width)
{
    m_outlineWidth = qBound(0.0, width, maxOutlineWidth);
    repaint();
}

void PaintItem::setPenStyle(Qt::PenStyle style)
{
    m_penStyle = style;
    repaint();
}

// What an item is and can do

bool PaintItem::isValid() const { return true; }

bool PaintItem::isReeditable() const { return true; }

bool PaintItem::isSelectable(bool) const { return true; }

bool PaintItem::hasColor() const { return true; }

bool PaintItem::doubleClickButton() { return false; }

bool PaintItem::isShiftConstrained() const { return m_modifiers.testFlag(Qt::ShiftModifier); }

bool PaintItem::isCtrlConstrained() const { return m_modifiers.testFlag(Qt::ControlModifier); }

double PaintItem::handleSize() const { return 8 * uiScale / appDevicePixelRatio; }

double PaintItem::cornerRadius() const { return 0.0; }

QRectF PaintItem::rect() const
{
    // While the second point is missing, the rectangle is empty.
    if (!m_rectMode || m_points.size() != 2)
        return {};
    // The second point may lie left of or above the first.
    return QRectF(m_points[0], m_points[1]).normalized();
}

QList<QRectF> PaintItem::sourceRects() const
{
    if (m_fillMode == FillMode::PenColorFill)
        return {itemRect()};
    // An outline lies half inside and half outside its rectangle: a width of 6 at a unit scale of
    // 1 adds 3 on each side.
    const double half = m_penWidth * penUnitScale(shapeCode()) * 0.5;
    return {itemRect().adjusted(-half, -half, half, half)};
}

void PaintItem::setUp() {}

void PaintItem::startDrawing(PaintScene *, const QPointF &) {}

void PaintItem::setUpDone() {}

void PaintItem::invalidateSource() {}

// Life

PaintItem *beginItemAt(PaintScene *scene, const QPointF &scenePos)
{
    PaintItem *item = createPaintItem(int(scene->currentTool()));
    if (item)
        item->initNewItem(scene, scenePos);
    return item;
}

void PaintItem::initNewItem(PaintScene *scene, const QPointF &scenePos)
{
    setUp();
    m_loadedFromStream = false;
    // Asked before startDrawing(), so that a key already held constrains the item from its first
    // point.
    m_modifiers = QGuiApplication::queryKeyboardModifiers();
    startDrawing(scene, scenePos);
    setUpDone();
}

void PaintItem::initLoadedItem(QDataStream &stream, int version)
{
    setUp();
    m_loadedFromStream = true;
    load(stream, version);
    setUpDone();
    // Comes last, as load() and setUpDone() can both change the look. Later changes are compared
    // with this one.
    m_recorded = appearance();
}

void PaintItem::ensureConnected(PaintScene *scene)
{
    if (m_connected)
        return;
    // An item that leaves the scene and returns by undo and redo must not be connected twice, or
    // its signals would arrive twice.
    m_connected = true;
    m_clampToView = !scene->isUnclipped();
    connectToScene(scene);
}

void PaintItem::finishEditing()
{
    m_finished = true;
    m_finishTime = QDateTime::currentMSecsSinceEpoch();
    // With the pointer still on the item, the highlight has to be won again through takeHover().
    m_hoverWaits = m_hovered;
    m_snapped = false;
    m_modifiers = Qt::NoModifier;
}

void PaintItem::resumeEditing() { m_finished = false; }

// Under the pointer

void PaintItem::enterByPointer()
{
    m_hovered = true;
    m_hoverWaits = true;
    takeHover();
    repaint();
}

bool PaintItem::canBePicked() const
{
    return !m_graphicsItem->isSelected() && isValid() && isSelectable(true) && isReeditable();
}

void PaintItem::takeHover()
{
    PaintScene *scene = paintScene();
    // setHoverItem() is asked last, since it may change the scene. If it refuses, m_hoverWaits
    // stays set and the next move of the pointer tries again.
    if (!m_hoverWaits || !canBePicked() || !scene || !scene->setHoverItem(this))
        return;
    m_hoverWaits = false;
    // The framework has to be told before the bounds change, and the highlight can change them.
    prepareGeometryChange();
    m_hoverHighlight = true;
    repaint();
}

void PaintItem::leaveByPointer()
{
    m_hovered = false;
    m_hoverWaits = false;
    // A selected item keeps its highlight as it is.
    if (!m_graphicsItem->isSelected()) {
        prepareGeometryChange();
        m_hoverHighlight = false;
    }
    repaint();
}

// Place and size

QRectF PaintItem::itemRect() const { return m_rectMode ? rect().adjusted(0, 0, 1, 1) : rect(); }

// For an item drawn at zoom 2 and unscaled since, this is 2 / 2 = 1. At zoom 4 it becomes 2, and 8
// pixels on screen are 4 units in the item.
double PaintItem::viewScale() const
{
    const SceneView *view = sceneView();
    return m_graphicsItem->scale() * (view ? view->zoomFactor() : 1.0) / m_recordedViewScale;
}

void PaintItem::setViewTransform(const QTransform &transform, double rotation)
{
    m_viewTransform = transform;
    // The root of the determinant is the scale whatever the rotation, and abs() allows for
    // mirroring. The transform must not be singular, as viewScale() divides by this.
    m_recordedViewScale = std::sqrt(std::abs(transform.determinant()));
    m_viewRotation = rotation;
    m_isPlaced = true;
}

// Undoes zoom and rotation of the view. At zoom 2 and a rotation of 90 degrees, an offset of (10,
// 0) becomes (0, -5) in the scene. Without a view the offset is taken as it is.
void PaintItem::moveBy(const QPointF &offset)
{
    QTransform toScene;
    if (const SceneView *view = sceneView()) {
        toScene.scale(1 / view->zoomFactor(), 1 / view->zoomFactor());
        toScene.rotate(-view->rotationAngle());
    }
    m_graphicsItem->setPos(m_graphicsItem->pos() + toScene.map(offset));
}

bool PaintItem::moveByKey(int key)
{
    const bool exchanged = Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool();
    const QPoint offset = exchanged ? wasdKeyOffset(key) : arrowKeyOffset(key);
    // Not one of the keys that move items at present; false tells the caller that nothing was
    // done.
    if (offset.isNull())
        return false;
    moveBy(offset);
    return true;
}

void PaintItem::drawRectOrEllipse(QPainter *painter, const QRectF &rect, SubShape subShape, double radius)
{
    if (subShape == SubShape::Ellipse)
        painter->drawEllipse(rect);
    else
        painter->drawRoundedRect(rect, radius, radius);
}

// An edge in the middle of a pixel lies behind it. The framework leaves that to chance in each part of the window.
static QRect wholePixels(const QRectF &rect)
{
    const auto edge = [](double position) {
        constexpr double rounding = 0.001;
        // An edge at 2.5 goes to 3, and so does one at 2.4995 that rounding errors have put just
        // short of it.
        return int(std::floor(position + 0.5 + rounding));
    };
    // The second corner of a QRect is its last pixel, hence the - 1: edges at 2.5 and 5.5 fill
    // pixels 3 to 5.
    return {QPoint(edge(rect.left()), edge(rect.top())), QPoint(edge(rect.right()) - 1, edge(rect.bottom()) - 1)};
}

void PaintItem::fillRectOrEllipse(QPainter *painter, const QRectF &rect, const QBrush &brush, SubShape subShape,
                                  double radius)
{
    const QTransform toDevice = painter->combinedTransform();
    // Unrotated or turned by a quarter, the rectangle is still one on the device, and mapRect()
    // gives it exactly. Otherwise it would give the larger bounding rectangle.
    const bool isUpright = toDevice.type() <= QTransform::TxScale || (toDevice.m11() == 0 && toDevice.m22() == 0);
    painter->save();
    if (subShape == SubShape::Rectangle && radius == 0 && isUpright &&
        !painter->testRenderHint(QPainter::Antialiasing)) {
        // toDevice was taken before this, so it still maps from the item's coordinates.
        usePixelCoordinates(painter);
        painter->fillRect(wholePixels(toDevice.mapRect(rect)), brush);
        painter->restore();
        return;
    }
    painter->setPen(Qt::NoPen);
    painter->setBrush(brush);
    drawRectOrEllipse(painter, rect, subShape, radius);
    painter->restore();
}

// An edge in the middle of a pixel lies behind it here, too.
static void fillWholePixels(QPainter *painter, const QPainterPath &path, const QBrush &brush)
{
    constexpr double rounding = 1.0 / 32; // above the framework's
    const double offset = rounding / painter->device()->devicePixelRatioF();
    const QTransform transform = painter->worldTransform();
    // Added after the item's own transform, so the shift has the same direction and size on the
    // device however the item is turned or scaled. At a pixel ratio of 2 it is 1/64 here and 1/32
    // of a pixel there.
    painter->setWorldTransform(transform * QTransform::fromTranslate(offset, offset));
    painter->fillPath(path, brush);
    painter->setWorldTransform(transform);
}

// The framework's own dashes begin elsewhere in each part, its thin slanted lines run beside each other, and thin
// frames lack corners.
void strokeShape(QPainter *painter, const QPainterPath &shape, const QPen &pen)
{
    constexpr double thinnest = 1.01; // in pixels
    const double scale = std::sqrt(std::abs(painter->combinedTransform().determinant()));
    const bool isThin = pen.widthF() * scale < thinnest;
    const bool isSmooth = painter->testRenderHint(QPainter::Antialiasing);
    // Only smooth, solid lines of sufficient width go to the framework; the outline of any other
    // is computed and filled as a shape.
    if (pen.style() == Qt::SolidLine && !isThin && isSmooth) {
        painter->strokePath(shape, pen);
        return;
    }
    constexpr double smoothness = 0.05; // also on an enlarged image
    QPainterPathStroker stroker(pen);
    stroker.setCurveThreshold(smoothness);
    if (isSmooth) {
        painter->fillPath(stroker.createStroke(shape), pen.brush());
        return;
    }
    // One pixel wide on the device: at scale 0.5 a pen of width 1 would cover half a pixel and
    // gets width 2. Smooth lines have returned above and keep their width.
    if (isThin)
        stroker.setWidth(1 / scale); // or it would be missing between the pixels
    fillWholePixels(painter, stroker.createStroke(shape), pen.brush());
}

void PaintItem::strokeRectOrEllipse(QPainter *painter, const QRectF &rect, const QPen &pen, SubShape subShape,
                                    double radius)
{
    painter->save();
    painter->setPen(pen);
    // Else the painter's current brush would fill the inside.
    painter->setBrush(Qt::NoBrush);
    drawRectOrEllipse(painter, rect, subShape, radius);
    painter->restore();
}
