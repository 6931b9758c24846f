#include "annotate/paintitem.h"

#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "ui/theme/themer.h"

#include <QGraphicsItem>
#include <QPainter>
#include <QPainterPathStroker>

#include <cmath>

namespace {

constexpr PaintItem::HandleFlag allButtons[] = {
    PaintItem::CloseFlag,       PaintItem::PlusFlag,       PaintItem::MinusFlag,   PaintItem::RestartFlag,
    PaintItem::BottomRightGrip, PaintItem::BottomLeftGrip, PaintItem::TopLeftGrip,
};

// The larger of the horizontal and the vertical distance
double reach(const QPointF &a, const QPointF &b) { return std::max(std::abs(a.x() - b.x()), std::abs(a.y() - b.y())); }

QPainterPath strokeOf(const QPainterPath &path, double width)
{
    QPainterPathStroker stroker;
    stroker.setWidth(width);
    stroker.setCapStyle(Qt::RoundCap);
    return stroker.createStroke(path);
}

QRectF squareAt(const QPointF &center, double half)
{
    return {center.x() - half, center.y() - half, 2 * half, 2 * half};
}

// The handle whose border zone of the given width holds the point
AnchorPos zoneAt(const QRectF &rect, const QPointF &pos, double width)
{
    const double leftDepth = rect.left() + width - pos.x();
    const double rightDepth = pos.x() - (rect.right() - width);
    const double topDepth = rect.top() + width - pos.y();
    const double bottomDepth = pos.y() - (rect.bottom() - width);
    const bool left = leftDepth >= 0 && (rightDepth < 0 || leftDepth > rightDepth);
    const bool right = rightDepth >= 0 && !left;
    const bool bottom = bottomDepth >= 0 && (topDepth < 0 || bottomDepth >= topDepth);
    const bool top = topDepth >= 0 && !bottom;

    if (left)
        return top ? AnchorPos::TopLeft : bottom ? AnchorPos::BottomLeft : AnchorPos::Left;
    if (right)
        return top ? AnchorPos::TopRight : bottom ? AnchorPos::BottomRight : AnchorPos::Right;
    return top ? AnchorPos::Top : bottom ? AnchorPos::Bottom : AnchorPos::Inside;
}

QPointF cornerPoint(const QRectF &rect, AnchorPos corner)
{
    switch (corner) {
    case AnchorPos::TopLeft:
        return rect.topLeft();
    case AnchorPos::TopRight:
        return rect.topRight();
    case AnchorPos::BottomLeft:
        return rect.bottomLeft();
    default:
        return rect.bottomRight();
    }
}

// The corner that stays while a handle is dragged
AnchorPos fixedCorner(AnchorPos handle)
{
    switch (handle) {
    case AnchorPos::TopLeft:
        return AnchorPos::BottomRight;
    case AnchorPos::TopRight:
    case AnchorPos::Top:
        return AnchorPos::BottomLeft;
    case AnchorPos::BottomLeft:
    case AnchorPos::Left:
        return AnchorPos::TopRight;
    default:
        return AnchorPos::TopLeft;
    }
}

// Gives the rectangle between a corner and the moving one the largest size of its ratio that the constraint allows.
template <typename Constraint>
QRectF resizeRectFByAnchor(const QRectF &rect, const QPointF &fixed, const Constraint &constraint)
{
    if (rect.width() <= 0 || rect.height() <= 0)
        return rect;
    const double signX = fixed.x() > rect.center().x() ? -1 : 1;
    const double signY = fixed.y() > rect.center().y() ? -1 : 1;
    const QPointF wanted = fixed + QPointF(signX * rect.width(), signY * rect.height());
    const QPointF allowed = constraint(wanted);
    if (qFuzzyCompare(wanted.x(), allowed.x()) && qFuzzyCompare(wanted.y(), allowed.y()))
        return QRectF(fixed, wanted).normalized();

    const double ratio = rect.width() / rect.height();
    double width = std::abs(allowed.x() - fixed.x());
    double height = std::abs(allowed.y() - fixed.y());
    if (width / ratio <= height)
        height = width / ratio;
    else
        width = ratio * height;
    return QRectF(fixed, fixed + QPointF(signX * width, signY * height)).normalized();
}

} // namespace

// Handles and buttons

double PaintItem::rotationHandleSize() const { return std::max(handleSize(), 6 * uiScale); }

QPointF PaintItem::rotationHandlePos() const
{
    const QRectF r = rect();
    return {r.left() + r.width() / 2, r.top() - 16 * uiScale / viewScale()};
}

QRectF PaintItem::rotationHandleRect() const
{
    return squareAt(rotationHandlePos(), rotationHandleSize() / viewScale());
}

QRectF PaintItem::rotationDisc() const { return squareAt(rotationHandlePos(), 6 * uiScale / viewScale()); }

bool PaintItem::showsHandles() const
{
    const PaintScene *scene = paintScene();
    return m_graphicsItem->isSelected() && !m_finished && !m_hoverHighlight && !(scene && scene->isPicking(this)) &&
           !isItemSceneLacking(m_graphicsItem, PaintScene::ShowDecorations);
}

double PaintItem::shownHandleReach() const { return 3 * uiScale / viewScale(); }

// A mosaic may begin close to anything: that must not move or resize what is there, least of all another mosaic.
double PaintItem::mouseReach() const
{
    const PaintScene *scene = paintScene();
    const bool isAmongMosaics = shapeCode() == Shape::Mosaic || (scene && scene->currentTool() == Shape::Mosaic);
    return isAmongMosaics ? shownHandleReach() : handleSize() / viewScale();
}

QList<QRectF> PaintItem::handleRects(int mask, double half) const
{
    QList<QRectF> rects;
    const QList<QPointF> points = rectHandlePoints(handleFrame());
    for (int i = 0; i < points.size(); ++i) {
        if (mask & (1 << i))
            rects.append(squareAt(points[i], half));
    }
    return rects;
}

QRectF PaintItem::buttonRect(HandleFlag button) const
{
    const double unit = uiScale / viewScale();
    const double size = 16 * unit;
    const double overlap = size / 2 + 2 * unit; // over the corner of the item
    const double middleGap = 6 * unit;          // keeps the buttons of a small item apart
    const QRectF r = rect();
    const QPointF center = r.center();

    const double leftColumn = std::min(r.left() - overlap, center.x() - middleGap - size);
    const double rightColumn = std::max(r.right() + 2 * unit - size / 2, center.x() + middleGap);
    const double upperRow = std::min(r.top() - overlap, center.y() - middleGap - size);
    const double lowerRow = r.bottom() + 2 * unit - size / 2;

    double left = leftColumn;
    double top = upperRow;
    switch (button) {
    case MinusFlag:
        top = upperRow + size;
        break;
    case CloseFlag:
        left = rightColumn;
        break;
    case BottomRightGrip:
        left = rightColumn;
        top = std::max(lowerRow, center.y() + middleGap);
        break;
    case BottomLeftGrip:
    case RestartFlag:
        top = std::max(lowerRow, m_handleFlags & MinusFlag ? upperRow + 2 * size : center.y() + middleGap);
        break;
    default:
        break;
    }
    return {left, top, size, size};
}

QList<QRectF> PaintItem::buttonRects() const
{
    QList<QRectF> rects;
    for (HandleFlag button : allButtons) {
        if (showsButton(button))
            rects.append(buttonRect(button));
    }
    return rects;
}

// What lies under a point

QPainterPath PaintItem::shownControls() const
{
    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    if (!showsHandles())
        return path;
    const double reach = mouseReach();
    if (m_rectMode) {
        for (const QRectF &handle : shownHandles())
            path.addRect(squareAt(handle.center(), reach));
        if (showsRotationHandle())
            path.addRect(reach > shownHandleReach() ? rotationHandleRect() : rotationDisc());
        for (const QRectF &button : buttonRects())
            path.addRect(button);
    } else if (isReeditable()) {
        for (const QPointF &point : m_points)
            path.addRect(squareAt(point, reach));
    }
    return path;
}

QPainterPath PaintItem::shapePath() const
{
    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    if (!isValid())
        return path;
    path.addPath(shownControls());

    // A hairline can be hit, and a broad one be drawn upon.
    const double halfPen = m_penWidth * penUnitScale(shapeCode()) / 2;
    const double besideLine = m_rectMode ? mouseReach() / 2 : mouseReach();
    const double reach = std::max({shownHandleReach(), besideLine, std::min(halfPen, handleSize() / viewScale())});
    if (!m_rectMode) {
        QPainterPath line;
        line.addPolygon(m_points);
        if (m_points.size() == 1)
            path.addRect(squareAt(m_points.first(), reach));
        else
            path.addPath(strokeOf(line, 2 * reach));
        return path;
    }

    QPainterPath outline;
    if (m_subShape == SubShape::Ellipse)
        outline.addEllipse(handleFrame());
    else
        outline.addRect(handleFrame());
    path.addPath(m_fillMode == FillMode::NoFill ? strokeOf(outline, 2 * reach) : outline);
    return path;
}

AnchorPos PaintItem::hitTest(const QPointF &pos) const
{
    const double pixel = 1 / viewScale();
    QPainterPath point;
    point.addRect(QRectF(pos, QSizeF(pixel, pixel)));
    if (!m_graphicsItem->collidesWithPath(point, Qt::IntersectsItemShape))
        return AnchorPos::NoAnchor;
    if (m_rectMode)
        return handleAt(pos);

    if (m_points.size() > 1 && showsHandles() && isReeditable()) {
        for (const QPointF &p : m_points) {
            if (reach(p, pos) <= handleSize() / viewScale())
                return AnchorPos::Top;
        }
    }
    return AnchorPos::Move;
}

AnchorPos PaintItem::handleAt(const QPointF &pos, QPointF *grabOffset) const
{
    if (!showsHandles())
        return AnchorPos::Move;

    const double scale = viewScale();
    const QRectF r = rect();
    const QRectF point(pos, QSizeF(1 / scale, 1 / scale));
    const auto grabbed = [&](AnchorPos anchor, const QPointF &handle) {
        if (grabOffset)
            *grabOffset = pos - handle;
        return anchor;
    };

    static constexpr struct
    {
        HandleFlag flag;
        AnchorPos anchor;
        AnchorPos corner;
    } buttons[] = {
        {CloseFlag, AnchorPos::CloseButton, AnchorPos::NoAnchor},
        {PlusFlag, AnchorPos::PlusButton, AnchorPos::NoAnchor},
        {MinusFlag, AnchorPos::MinusButton, AnchorPos::NoAnchor},
        {BottomRightGrip, AnchorPos::BottomRight, AnchorPos::BottomRight},
        {BottomLeftGrip, AnchorPos::BottomLeft, AnchorPos::BottomLeft},
        {TopLeftGrip, AnchorPos::TopLeft, AnchorPos::TopLeft},
        {RestartFlag, AnchorPos::RestartButton, AnchorPos::BottomLeft},
    };
    for (const auto &button : buttons) {
        if (!showsButton(button.flag) || !buttonRect(button.flag).intersects(point))
            continue;
        return button.corner == AnchorPos::NoAnchor ? button.anchor
                                                    : grabbed(button.anchor, cornerPoint(r, button.corner));
    }

    const QList<QPointF> handles = rectHandlePoints(r);
    double nearest = (handleSize() + 1) / scale;
    int candidate = -1;
    for (int i = 0; i < handles.size(); ++i) {
        if (!(m_handleFlags & (1 << i)) || reach(handles[i], pos) >= nearest)
            continue;
        if (candidate >= 0)
            return AnchorPos::Move; // the handles of a tiny item overlap: it can still be moved
        candidate = i;
        nearest = reach(handles[i], pos);
    }
    if (candidate >= 0)
        return grabbed(AnchorPos(candidate), handles[candidate]);

    if (showsRotationHandle() && rotationHandleRect().contains(pos))
        return grabbed(AnchorPos::Rotate, rotationHandlePos());
    return AnchorPos::Move;
}

AnchorPos PaintItem::anchorAtPosition(const QPointF &scenePos) const
{
    const QPointF pos = m_graphicsItem->mapFromScene(scenePos);
    const QRectF r = rect();
    if ((m_handleFlags & ResizeHandles) == ResizeHandles)
        return zoneAt(r, pos, handleSize() / viewScale());
    if ((m_handleFlags & ResizeHandles) == CornerHandles) {
        const bool top = pos.y() < r.center().y();
        if (pos.x() <= r.center().x())
            return top ? AnchorPos::TopLeft : AnchorPos::BottomLeft;
        return top ? AnchorPos::TopRight : AnchorPos::BottomRight;
    }
    return AnchorPos::NoAnchor;
}

// Dragging

QPointF PaintItem::clampToViewScene(const QPointF &scenePos) const
{
    const SceneView *view = sceneView();
    if (!m_clampToView || !view)
        return scenePos;
    const QPoint pos = view->mapFromScene(scenePos);
    const QRect area = view->paintableRect();
    if (area.isEmpty() || area.contains(pos))
        return scenePos;
    return view->mapToScene(
        QPoint(qBound(area.left(), pos.x(), area.right()), qBound(area.top(), pos.y(), area.bottom())));
}

QPointF PaintItem::clampToViewItem(const QPointF &pos) const
{
    if (!m_clampToView || !sceneView())
        return pos;
    const QPointF scenePos = m_graphicsItem->mapToScene(pos);
    const QPointF clamped = clampToViewScene(scenePos);
    return clamped == scenePos ? pos : m_graphicsItem->mapFromScene(clamped);
}

void PaintItem::beginDrag(const QPointF &pos)
{
    m_grabOffset = {};
    if (m_rectMode) {
        if (m_points.size() != 2)
            return;
        m_anchor = handleAt(pos, &m_grabOffset);
        m_pressRect = rect();
    } else {
        grabPoints(pos);
    }
    m_pressPos = pos;
    m_pressScenePos = m_graphicsItem->mapToScene(pos);
    m_pressItemPos = m_graphicsItem->pos();
    m_lastPos = pos;
}

void PaintItem::grabPoints(const QPointF &pos)
{
    m_grabbedPoints.clear();
    const double tolerance = handleSize() / viewScale();
    if (isReeditable()) {
        for (int i = 0; i < m_points.size() && m_grabbedPoints.isEmpty(); ++i) {
            if (reach(m_points[i], pos) <= tolerance) {
                m_grabbedPoints = {i};
                m_grabOffset = pos - m_points[i];
                m_anchor = AnchorPos::Top;
            }
        }
    }
    if (!m_grabbedPoints.isEmpty())
        return;
    if (m_points.size() == 2) {
        m_grabbedPoints = {0, 1};
        return;
    }
    for (int i = 0; i + 1 < m_points.size(); ++i) {
        QPainterPath segment(m_points[i]);
        segment.lineTo(m_points[i + 1]);
        if (strokeOf(segment, 2 * tolerance).contains(pos)) {
            m_grabbedPoints = {i, i + 1};
            return;
        }
    }
}

void PaintItem::dragTo(const QPointF &pos)
{
    if (m_rectMode) {
        m_lastPos = pos;
        const bool drawing = m_anchor == AnchorPos::NoAnchor && m_pressRect.width() == 0 && m_pressRect.height() == 0;
        if (drawing) {
            if (m_points.size() != 2 || m_points[0] == m_points[1])
                return;
            m_anchor = AnchorPos::BottomRight;
            m_pressPos = m_points[0];
            m_pressScenePos = m_graphicsItem->mapToScene(m_pressPos);
            m_pressRect = QRectF(m_pressPos, QSizeF(1, 1));
        }
        handleResizing_rect();
        return;
    }

    m_lastPos = pos;
    if (m_grabbedPoints.size() > 1) {
        moveByDrag();
        return;
    }
    if (m_grabbedPoints.size() == 1)
        m_points[m_grabbedPoints.first()] = clampToViewItem(pos - m_grabOffset);
    m_snapped = false;
    applyConstraints();
}

void PaintItem::endDrag() { m_snapped = false; }

QPointF PaintItem::alongOneAxis(const QPointF &offset) const
{
    if (!m_modifiers.testFlag(Qt::ShiftModifier))
        return offset;
    return std::abs(offset.x()) > std::abs(offset.y()) ? QPointF(offset.x(), 0) : QPointF(0, offset.y());
}

void PaintItem::moveByDrag()
{
    const QPointF scenePos = clampToViewScene(m_graphicsItem->mapToScene(m_lastPos));
    m_graphicsItem->setPos(m_pressItemPos + alongOneAxis(scenePos - m_pressScenePos));
    m_lastPos = m_graphicsItem->mapFromScene(scenePos);
}

void PaintItem::handleResizing_rect()
{
    if (m_points.size() != 2)
        return;
    if (m_anchor == AnchorPos::Move) {
        moveByDrag();
        return;
    }
    if (!isResizing())
        return;

    const QPointF handlePos = clampToViewItem(m_lastPos - m_grabOffset);
    double ratio = 0; // free
    if (isShiftConstrained()) {
        const bool isFlat = m_pressRect.width() < 1 || m_pressRect.height() < 1; // it would grow without end
        ratio = isFlat ? 1 : m_pressRect.width() / m_pressRect.height();
    }
    const QRectF resized =
        isCtrlConstrained() ? resizedAroundCentre(handlePos, ratio) : resizedFromCorner(handlePos, ratio);
    m_points = {resized.topLeft(), resized.bottomRight()};
}

QRectF PaintItem::resizedAroundCentre(const QPointF &handlePos, double ratio) const
{
    const bool movesLeft =
        m_anchor == AnchorPos::TopLeft || m_anchor == AnchorPos::BottomLeft || m_anchor == AnchorPos::Left;
    const bool movesTop =
        m_anchor == AnchorPos::TopLeft || m_anchor == AnchorPos::TopRight || m_anchor == AnchorPos::Top;
    const bool movesX = m_anchor != AnchorPos::Top && m_anchor != AnchorPos::Bottom;
    const bool movesY = m_anchor != AnchorPos::Left && m_anchor != AnchorPos::Right;

    const QPointF moved = handlePos - (m_pressPos - m_grabOffset);
    const double growX = movesX ? (movesLeft ? -moved.x() : moved.x()) : 0;
    const double growY = movesY ? (movesTop ? -moved.y() : moved.y()) : 0;
    const QSizeF size = adjustSizeFForAspectRatio(
        QSizeF(std::abs(m_pressRect.width() + 2 * growX), std::abs(m_pressRect.height() + 2 * growY)), m_anchor,
        QSizeF(-1, -1), ratio);
    QRectF resized({}, size);
    resized.moveCenter(m_pressRect.center());
    return resized;
}

QRectF PaintItem::resizedFromCorner(const QPointF &handlePos, double ratio) const
{
    const QPointF fixed = cornerPoint(m_pressRect, fixedCorner(m_anchor));
    QPointF moving = handlePos;
    if (m_anchor == AnchorPos::Top || m_anchor == AnchorPos::Bottom)
        moving.setX(m_pressRect.right());
    else if (m_anchor == AnchorPos::Left || m_anchor == AnchorPos::Right)
        moving.setY(m_pressRect.bottom());
    const QRectF spanned = QRectF(fixed, moving).normalized();
    if (ratio <= 0)
        return spanned;

    // The side of the fixed corner on which the dragged rectangle lies stays the same.
    const QSizeF size = adjustSizeFForAspectRatio(spanned.size(), m_anchor, QSizeF(-1, -1), ratio);
    QRectF wanted({}, size);
    wanted.moveLeft(fixed.x() > spanned.center().x() ? fixed.x() - size.width() : fixed.x());
    wanted.moveTop(fixed.y() > spanned.center().y() ? fixed.y() - size.height() : fixed.y());
    return resizeRectFByAnchor(wanted, fixed, [this](const QPointF &pos) { return clampToViewItem(pos); });
}

void PaintItem::applyConstraints()
{
    if (m_rectMode)
        handleResizing_rect();
    else if (m_points.size() < 2)
        return;
    else if (m_grabbedPoints.size() > 1)
        moveByDrag();
    else
        constrainPoint();
}

// With Shift, a segment is horizontal, vertical or diagonal.
void PaintItem::constrainPoint()
{
    const int count = int(m_points.size());
    const int index = m_grabbedPoints.size() == 1 ? m_grabbedPoints.first() : count - 1;
    if (!m_modifiers.testFlag(Qt::ShiftModifier)) {
        if (m_snapped)
            m_points[index] = m_unsnappedPoint;
        m_snapped = false;
        return;
    }
    if (m_snapped)
        return;

    const QPointF reference = m_points[index > 0 ? index - 1 : 1];
    QPointF offset = m_points[index] - reference;
    const double x = std::abs(offset.x());
    const double y = std::abs(offset.y());
    if (std::max(x, y) >= 2 * std::min(x, y))
        x < y ? offset.setX(0) : offset.setY(0);
    else if (x > y)
        offset.setX(std::copysign(y, offset.x()));
    else
        offset.setY(std::copysign(x, offset.y()));

    m_unsnappedPoint = m_points[index];
    if (reference + offset != m_points[index]) {
        m_points[index] = reference + offset;
        m_snapped = true;
    }
}

bool PaintItem::startSpaceMove()
{
    if (!isResizing())
        return false;
    m_pressRect = rect();
    const AnchorPos handle = zoneAt(m_pressRect.toRect(), m_lastPos.toPoint(), int(handleSize()));
    m_savedAnchor = handle == AnchorPos::Inside ? m_anchor : handle; // a small handle can be held beside its zone
    m_pressScenePos = m_graphicsItem->mapToScene(m_lastPos);
    m_pressItemPos = m_graphicsItem->pos();
    m_anchor = AnchorPos::Move;
    return true;
}

void PaintItem::endSpaceMove()
{
    if (m_anchor != AnchorPos::Move)
        return;
    m_anchor = m_savedAnchor;
    m_pressPos = m_lastPos;
    m_pressScenePos = m_graphicsItem->mapToScene(m_lastPos);
    m_pressItemPos = m_graphicsItem->pos();
    m_pressRect = rect();
}

// Decorations

void drawGuide(QPainter *painter, bool dashed, const std::function<void()> &draw)
{
    const auto drawWith = [&](const QColor &color, double width, QPainter::CompositionMode mode) {
        QPen pen(color, width, Qt::SolidLine, dashed ? Qt::FlatCap : Qt::SquareCap, Qt::MiterJoin);
        pen.setCosmetic(true);
        if (dashed)
            pen.setDashPattern({4 * uiScale / width, 4 * uiScale / width});
        painter->setCompositionMode(mode);
        painter->setPen(pen);
        draw();
    };
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->setBrush(Qt::NoBrush);
    drawWith(QColor(153, 153, 153), 3, QPainter::CompositionMode_ColorBurn);
    drawWith(Qt::white, 1, QPainter::CompositionMode_Difference);
    painter->restore();
}

void drawInContrast(QPainter *painter, QPen pen, const std::function<void()> &draw)
{
    const std::pair<QPainter::CompositionMode, QColor> steps[] = {
        {QPainter::CompositionMode_Difference, Qt::white},
        {QPainter::CompositionMode_ColorBurn, QColor(128, 128, 128)},
        {QPainter::CompositionMode_ColorDodge, Qt::white},
    };
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    for (const auto &[mode, color] : steps) {
        pen.setColor(color);
        painter->setCompositionMode(mode);
        painter->setPen(pen);
        draw();
    }
    painter->restore();
}

void PaintItem::paintSelection(QPainter *painter, bool dashed)
{
    if (isItemSceneLacking(m_graphicsItem, PaintScene::ShowDecorations))
        return;

    if (m_rectMode)
        paintRotationHandle(painter);

    drawGuide(painter, false, [&] {
        if (!showsHandles())
            return;
        if (m_rectMode) {
            painter->drawRects(shownHandles());
        } else if (isReeditable()) {
            for (const QPointF &point : std::as_const(m_points))
                painter->drawRect(squareAt(point, shownHandleReach()));
        }
    });
    drawGuide(painter, dashed, [&] {
        if (m_rectMode)
            paintFrame(painter);
        else if (m_hoverHighlight)
            painter->drawPolyline(m_points);
    });

    if (m_rectMode && m_hovered && m_graphicsItem->isSelected())
        paintButtons(painter);
}

void PaintItem::paintHoverDecoration(QPainter *painter)
{
    if (!m_hoverHighlight)
        return;
    painter->save();
    painter->setTransform(m_graphicsItem->sceneTransform(), true);
    paintSelection(painter, true);
    painter->restore();
}

void PaintItem::paintRotationHandle(QPainter *painter) const
{
    if (!showsRotationHandle())
        return;
    const double unit = uiScale / viewScale();
    const QRectF disc = rotationDisc();
    if (disc.intersects(areaWithoutHandles()))
        return;

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setPen(QPen(Themer::markerBorderColor(), 1.2 * unit, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
    painter->setBrush(Themer::themeColor());
    painter->drawEllipse(disc);
    painter->setBrush(Qt::NoBrush);
    painter->drawPolyline(spiralPoints(disc.center(), 25, 0.4, 0.55 * unit));
    painter->restore();
}

QList<QRectF> PaintItem::shownHandles() const
{
    QList<QRectF> handles = handleRects(m_handleFlags, shownHandleReach());
    handles.removeIf([area = areaWithoutHandles()](const QRectF &handle) { return handle.intersects(area); });
    return handles;
}

void PaintItem::paintFrame(QPainter *painter) const
{
    const bool shown = (m_handleFlags & SelectionFrame) || ((m_handleFlags & HoverFrame) && m_hoverHighlight);
    if (!shown)
        return;

    const QRectF r = rect();
    const double margin = std::ceil(1 / viewScale());
    QPainterPath clip;
    clip.addRect(r.adjusted(-margin, -margin, margin, margin));
    QPainterPath covered;
    covered.setFillRule(Qt::WindingFill);
    if (!m_hoverHighlight) {
        for (const QRectF &handle : shownHandles())
            covered.addRect(handle);
    }

    painter->save();
    painter->setClipPath(clip.subtracted(covered), Qt::IntersectClip);
    drawRectOrEllipse(painter, r, m_subShape, cornerRadius());
    painter->restore();
}

namespace {

void drawCross(QPainter *painter, const QRectF &r)
{
    painter->drawLine(r.topLeft(), r.bottomRight());
    painter->drawLine(r.topRight(), r.bottomLeft());
}

void drawHorizontal(QPainter *painter, const QRectF &r)
{
    painter->drawLine(QPointF(r.left(), r.center().y()), QPointF(r.right(), r.center().y()));
}

void drawVertical(QPainter *painter, const QRectF &r)
{
    painter->drawLine(QPointF(r.center().x(), r.top()), QPointF(r.center().x(), r.bottom()));
}

void drawRestart(QPainter *painter, const QRectF &r, double headLength)
{
    constexpr int startAngle = 60;
    constexpr int sweep = -300;
    painter->drawArc(r, startAngle * 16, sweep * 16);
    QPainterPath arc;
    arc.arcMoveTo(r, startAngle + sweep);
    const QPointF end = arc.currentPosition();
    painter->drawPolyline(QPolygonF({end - QPointF(headLength, 0), end, end + QPointF(0, headLength)}));
}

// A double-headed arrow from one corner to the opposite one
void drawGrip(QPainter *painter, const QPointF &from, const QPointF &to, double headLength)
{
    painter->drawLine(from, to);
    const QPointF x(std::copysign(headLength, to.x() - from.x()), 0);
    const QPointF y(0, std::copysign(headLength, to.y() - from.y()));
    painter->drawPolyline(QPolygonF({from + x, from, from + y}));
    painter->drawPolyline(QPolygonF({to - x, to, to - y}));
}

// With the painter's pen, in the width that suits the glyph
void drawGlyph(QPainter *painter, PaintItem::HandleFlag button, const QRectF &box, double unit)
{
    const double size = box.width();
    const auto inside = [&](double part) {
        const double margin = part * size;
        return box.adjusted(margin, margin, -margin, -margin);
    };
    const auto setPenWidth = [&](double width) {
        QPen pen = painter->pen();
        pen.setWidthF(width * unit);
        painter->setPen(pen);
    };
    const QRectF grip = inside(0.28);
    switch (button) {
    case PaintItem::CloseFlag:
        setPenWidth(1.8);
        drawCross(painter, inside(0.3));
        break;
    case PaintItem::PlusFlag:
        setPenWidth(1.8);
        drawHorizontal(painter, inside(0.3));
        drawVertical(painter, inside(0.3));
        break;
    case PaintItem::MinusFlag:
        setPenWidth(1.8);
        drawHorizontal(painter, inside(0.35));
        break;
    case PaintItem::RestartFlag:
        setPenWidth(1.4);
        drawRestart(painter, inside(0.2), 0.15 * size);
        break;
    case PaintItem::BottomLeftGrip:
        setPenWidth(1);
        drawGrip(painter, grip.bottomLeft(), grip.topRight(), 0.2 * size);
        break;
    default:
        drawGrip(painter, grip.topLeft(), grip.bottomRight(), 0.2 * size);
        break;
    }
}

} // namespace

void PaintItem::paintButtons(QPainter *painter) const
{
    const double unit = uiScale / viewScale();
    const double inset = 1.1 * unit;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    for (HandleFlag button : allButtons) {
        if (!showsButton(button))
            continue;
        const QRectF box = buttonRect(button).adjusted(inset, inset, -inset, -inset);
        const double radius = 0.2 * box.width();
        painter->setPen(QPen(Themer::markerBorderColor(), 1.2 * unit, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        painter->setBrush(m_disabledButtons & button ? QColor(Qt::gray) : Themer::themeColor());
        painter->drawRoundedRect(box, radius, radius);
        painter->setBrush(Qt::NoBrush);
        drawGlyph(painter, button, box, unit);
    }
    painter->restore();
}
