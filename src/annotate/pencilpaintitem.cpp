#include "annotate/pencilpaintitem.h"

#include "annotate/devicelayer.h"
#include "annotate/paintscene.h"

#include <QDataStream>
#include <QPainter>
#include <QStyleOptionGraphicsItem>

namespace {

constexpr double simplifyTolerance = 0.25;

QRectF boundsOf(const QPointF *points, qsizetype count)
{
    if (count == 0)
        return {};
    double left = points[0].x(), right = left;
    double top = points[0].y(), bottom = top;
    for (qsizetype i = 1; i < count; ++i) {
        left = qMin(left, points[i].x());
        right = qMax(right, points[i].x());
        top = qMin(top, points[i].y());
        bottom = qMax(bottom, points[i].y());
    }
    return {QPointF(left, top), QPointF(right, bottom)};
}

// Unlike the union of Qt, this one counts rectangles without a size.
QRectF united(const QRectF &a, const QRectF &b)
{
    return {QPointF(qMin(a.left(), b.left()), qMin(a.top(), b.top())),
            QPointF(qMax(a.right(), b.right()), qMax(a.bottom(), b.bottom()))};
}

} // namespace

PencilPaintItem::PencilPaintItem()
{
    setFlag(ItemUsesExtendedStyleOption); // tells which part to paint
    connect(&m_smoother, &SmoothMousePath::newPointsAvailable, this, &PencilPaintItem::appendPoints);
}

// Drawing

void PencilPaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    LinePaintItem::startDrawing(scene, scenePos);
    constexpr int restInterval = 100; // ms
    m_smoother.start({}, restInterval);
    m_cache.setGrowing(true);
}

void PencilPaintItem::setUpDone()
{
    LinePaintItem::setUpDone();
    setAcceptHoverEvents(m_rectMode); // strokes can't be picked and don't hide what can
}

void PencilPaintItem::feedPosition(const QPointF &scenePos)
{
    if (!m_rectMode)
        m_smoother.moveTo(mapFromScene(scenePos));
}

void PencilPaintItem::appendPoints(const QList<QPointF> &points)
{
    if (points.isEmpty())
        return;
    m_isStraight = false;
    const qsizetype last = qMax<qsizetype>(m_points.size() - 1, 0);
    m_points.append(points);
    updateStrokeFrom(last);
    simplifyNewPoints();
}

void PencilPaintItem::extendTo(const QPointF &scenePos)
{
    if (m_rectMode) {
        LinePaintItem::extendTo(scenePos);
        return;
    }
    if (m_points.isEmpty())
        return;
    if (!m_isStraight)
        m_points.append(m_points.last());
    m_isStraight = true;
    const qsizetype start = m_points.size() - 2;
    updateStrokeFrom(start);
    m_points.last() = mapFromScene(scenePos);
    updateStrokeFrom(start);
    m_smoother.reset(m_points.last());
}

// Without Shift, the stroke goes on freely from the end of the straight part.
void PencilPaintItem::applyConstraints()
{
    if (m_rectMode)
        LinePaintItem::applyConstraints();
    else if (!m_modifiers.testFlag(Qt::ShiftModifier))
        m_isStraight = false;
}

void PencilPaintItem::finishEditing()
{
    if (m_finished)
        return;
    m_smoother.arrive();
    m_smoother.stop();
    m_cache.setGrowing(false);
    if (m_rectMode) {
        LinePaintItem::finishEditing(); // with a first state, so that changes of the box can be undone
        return;
    }
    prepareGeometryChange();
    PaintItem::finishEditing();
    setFlag(ItemIsFocusable, false);
    m_isStraight = false;
    replacePoints(simplifyPolyline(m_points, simplifyTolerance));
}

void PencilPaintItem::replacePoints(const QList<QPointF> &points)
{
    prepareGeometryChange();
    m_points = points;
    m_pointBounds = boundsOf(m_points.constData(), m_points.size());
    m_simplifiedIndex = qMax<qsizetype>(m_points.size() - 1, 0);
    m_cache.clear();
    update();
}

// Thins what has come since the last time, so that the work for each move stays the same.
void PencilPaintItem::simplifyNewPoints()
{
    constexpr qsizetype batch = 255;
    const bool isKept = m_cache.drawnCount() > 0;
    const qsizetype end = isKept ? m_cache.drawnCount() : m_points.size();
    if (end - m_simplifiedIndex <= batch)
        return;
    const QList<QPointF> thinned =
        simplifyPolyline(m_points.mid(m_simplifiedIndex, end - m_simplifiedIndex), simplifyTolerance);
    const auto next = std::copy(thinned.cbegin(), thinned.cend(), m_points.begin() + m_simplifiedIndex);
    m_points.erase(next, m_points.begin() + end);
    if (isKept)
        m_cache.setDrawnCount(m_simplifiedIndex + thinned.size());
    m_simplifiedIndex += thinned.size() - 1;
}

// Bounds

QRectF PencilPaintItem::boundingRect() const
{
    if (m_rectMode)
        return LinePaintItem::boundingRect();
    if (m_points.isEmpty())
        return {};
    const double margin = scenePenWidth() / 2 + 1;
    return m_pointBounds.adjusted(-margin, -margin, margin, margin);
}

QPainterPath PencilPaintItem::shape() const
{
    if (m_rectMode)
        return LinePaintItem::shape();
    QPainterPath path; // exact enough for what can't be picked
    path.addRect(boundingRect());
    return path;
}

QRectF PencilPaintItem::strokeBounds() const
{
    if (m_points.isEmpty())
        return {};
    const double margin = scenePenWidth() / 2;
    return boundsOf(m_points.constData(), m_points.size()).adjusted(-margin, -margin, margin, margin);
}

// The bounds grow without prepareGeometryChange(), which would repaint the whole stroke at every move. The
// scene keeps no index of its items and asks for their bounds when it paints.
void PencilPaintItem::updateStrokeFrom(qsizetype first)
{
    const QRectF box = boundsOf(m_points.constData() + first, m_points.size() - first);
    m_pointBounds = united(m_pointBounds, box);
    const double margin = scenePenWidth() / 2 + 1;
    update(box.adjusted(-margin, -margin, margin, margin));
}

// Painting

void PencilPaintItem::drawStroke(QPainter *painter, const QRectF &area, const QColor &color)
{
    const QPen pen = strokePen(color);
    constexpr int shortStroke = 7;
    constexpr double largestScale = 1.5; // the picture of a whole stroke grows with the square of it
    qsizetype drawn = 0;
    if (m_points.size() > shortStroke && m_penStyle == Qt::SolidLine && viewScale() <= largestScale) {
        const qsizetype settled = m_isStraight ? m_points.size() - 1 : m_points.size();
        drawn = m_cache.draw(painter, area, m_points, settled, pen);
    }

    painter->setPen(pen);
    const qsizetype next = qMax<qsizetype>(drawn - 1, 0);
    if (m_points.size() == 1)
        painter->drawPoint(m_points.first());
    else if (m_penStyle != Qt::SolidLine) // dashes count from the start
        drawPoints(painter, pen);
    else if (drawn < m_points.size())
        strokeShape(painter, partIn(area, next), pen);
}

QPainterPath PencilPaintItem::partIn(const QRectF &area, qsizetype first) const
{
    const double margin = scenePenWidth() / 2 + 1;
    const QRectF reach = area.adjusted(-margin, -margin, margin, margin);
    QPainterPath path;
    bool isOpen = false;
    for (qsizetype i = first; i + 1 < m_points.size(); ++i) {
        const QPointF &from = m_points[i];
        const QPointF &to = m_points[i + 1];
        const bool isInside = qMax(from.x(), to.x()) >= reach.left() && qMin(from.x(), to.x()) <= reach.right() &&
                              qMax(from.y(), to.y()) >= reach.top() && qMin(from.y(), to.y()) <= reach.bottom();
        if (isInside) {
            if (!isOpen)
                path.moveTo(from);
            path.lineTo(to);
        }
        isOpen = isInside;
    }
    return path;
}

void PencilPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    if (m_finished || m_color.alpha() == 255) {
        drawStroke(painter, option->exposedRect, m_color);
    } else {
        // A growing stroke is drawn in parts, and a translucent colour must not add up where they meet.
        DeviceLayer layer(painter, option->exposedRect);
        if (!layer.isEmpty()) {
            layer.paint([&](QPainter *p) {
                p->setCompositionMode(QPainter::CompositionMode_Source);
                drawStroke(p, option->exposedRect, m_color);
            });
            layer.drawOn(painter, QPainter::CompositionMode_SourceOver);
        }
    }
    painter->restore();
    LinePaintItem::paint(painter, option, widget);
}

// Records

void PencilPaintItem::load(QDataStream &stream, int version)
{
    LinePaintItem::load(stream, version);
    m_isStraight = false;
    if (stream.status() == QDataStream::Ok && !m_rectMode && !m_points.isEmpty() && version <= 168 &&
        shapeCode() == Shape::Pencil)
        loadCurves(stream, version);
    replacePoints(m_points);
}

// Old strokes are curves: runs of points of which each three more are one cubic curve. Format 144 on
// tells where the runs end. They become lines, as all strokes are now.
void PencilPaintItem::loadCurves(QDataStream &stream, int version)
{
    const qsizetype count = m_points.size();
    QList<qsizetype> runEnds;
    if (version >= 144) {
        quint32 runCount = 0;
        stream >> runCount;
        for (quint32 i = 0; i < runCount && stream.status() == QDataStream::Ok; ++i) {
            qint32 end = 0;
            stream >> end;
            if (end > (runEnds.isEmpty() ? 0 : runEnds.last()) && end <= count)
                runEnds.append(end);
        }
        if (stream.status() != QDataStream::Ok) {
            stream.resetStatus(); // the points are all there
            runEnds.clear();
        }
    }
    if (runEnds.isEmpty() || runEnds.last() != count)
        runEnds.append(count);

    QPainterPath path(m_points.first());
    qsizetype start = 0;
    for (qsizetype end : std::as_const(runEnds)) {
        if (end - start > 3) {
            for (qsizetype k = start + 3; k < end; k += 3)
                path.cubicTo(m_points[k - 2], m_points[k - 1], m_points[k]);
        } else {
            for (qsizetype k = start + 1; k < end; ++k)
                path.lineTo(m_points[k]);
        }
        if (end < count)
            path.lineTo(m_points[end]);
        start = end;
    }

    constexpr double precision = 8; // curves are split to whole units
    const QList<QPolygonF> lines = path.toSubpathPolygons(QTransform::fromScale(precision, precision));
    if (!lines.isEmpty())
        m_points = QTransform::fromScale(1 / precision, 1 / precision).map(lines.first());
}
