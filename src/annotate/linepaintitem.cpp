/*
 * Draws the annotations that are strokes of a pen: lines through several points, arrows with
 * heads, and the highlighter, which may also be a filled box. The base class supplies the pen, the
 * stroking and the guide around a box, and the derived classes decide which points make a valid
 * item and how they are painted. Points are kept in item coordinates, so positions from the scene
 * are mapped before they are stored or compared. Each load() reads fields in the order in which
 * they were written, with extra ones for older format versions.
 */
#include "annotate/linepaintitem.h"

#include "annotate/paintscene.h"
#include "annotate/toolbox.h"
#include "ui/icons/arrowpath.h"

#include <QDataStream>
#include <QPainter>

#include <cmath>

LinePaintItem::LinePaintItem() : SimplePaintItem(false) {}

// Never changes the mode and only tells whether the wanted one is already set. startDrawing()
// therefore writes m_fillMode itself.
bool LinePaintItem::setFillMode(FillMode mode) { return mode == m_fillMode; }

bool LinePaintItem::isValid() const { return m_points.size() == 2 && m_points[0] != m_points[1]; }

void LinePaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    SimplePaintItem::startDrawing(scene, scenePos);
    m_fillMode = scene->toolBox()->toolStyle(shapeCode()).fillMode;
    m_rectMode = m_fillMode != FillMode::NoFill;
    update();
}

void LinePaintItem::setUpDone()
{
    // The flag is added to those already set, and the eraser is left out even when it is a box.
    if (m_fillMode != FillMode::NoFill && shapeCode() != Shape::Eraser)
        m_handleFlags |= RotateFlag;
}

double LinePaintItem::scenePenWidth() const { return m_penWidth * penUnitScale(shapeCode()); }

QPen LinePaintItem::strokePen(const QColor &color) const
{
    const double width = scenePenWidth();
    // A QPen of width 0 would still draw a line one pixel wide, so no width has to mean no pen.
    // drawPoints() tests for that style.
    return width > 0 ? QPen(color, width, m_penStyle, Qt::RoundCap, Qt::RoundJoin) : QPen(Qt::NoPen);
}

void LinePaintItem::drawPoints(QPainter *painter, const QPen &pen) const
{
    if (pen.style() == Qt::NoPen)
        return;
    QPainterPath line;
    line.addPolygon(m_points);
    strokeShape(painter, line, pen);
}

bool LinePaintItem::showsBoxGuide() const
{
    return m_rectMode && !m_finished && (!isSelected() || m_mouseHeld) &&
           !isItemSceneLacking(this, PaintScene::ShowDecorations);
}

void LinePaintItem::drawBoxGuide(QPainter *painter, const QRectF &box) const
{
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    // Difference keeps the outline visible on light and dark images: the gray of about 160 turns
    // white (255) into 95 and black (0) into 160. The pen width of 0 gives one device pixel at
    // every zoom.
    painter->setCompositionMode(QPainter::CompositionMode_Difference);
    strokeRectOrEllipse(painter, box, QPen(Qt::gray, 0, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin), m_subShape, 0);
    painter->restore();
}

// Lines through several points

bool LinestripPaintItem::isValid() const { return m_points.size() >= 2; }

bool LinestripPaintItem::endsTwice() const
{
    return m_points.size() > 1 && m_points.last() == m_points[m_points.size() - 2];
}

void LinestripPaintItem::extendTo(const QPointF &scenePos)
{
    // As long as there is only the first point, a pointer still resting on it doesn't extend the
    // line.
    const bool isStill = m_points.size() == 1 && mapFromScene(scenePos) == m_points.first();
    if (!isStill)
        SimplePaintItem::extendTo(scenePos);
}

void LinestripPaintItem::appendPoint(const QPointF &scenePos)
{
    // While the last two points coincide no other is added, so repeated calls in one place can't
    // pile up points.
    if (endsTwice())
        return;
    // The scene has to learn of the new bounds before the points change, or it would go on using
    // the old ones.
    prepareGeometryChange();
    m_points.append(mapFromScene(scenePos));
}

void LinestripPaintItem::removeLastPoint()
{
    if (m_points.isEmpty())
        return;
    prepareGeometryChange();
    m_points.removeLast();
}

bool LinestripPaintItem::isLongEnough() const
{
    if (m_points.size() != 2)
        return false;
    const QPointF offset = m_points[1] - m_points[0];
    // The longer of the two axis distances counts, not the diagonal. With a limit of 6, an offset
    // of (5, 5) is too short although its length is about 7.
    return std::max(std::abs(offset.x()), std::abs(offset.y())) > scaled(6);
}

void LinestripPaintItem::finishEditing()
{
    // Only a line finished for the first time loses a doubled last point; loaded ones keep theirs.
    // Two points in the same place become one, which isValid() then rejects.
    const bool isNew = m_finishTime == 0 && !m_loadedFromStream;
    if (isNew && endsTwice())
        removeLastPoint();
    LinePaintItem::finishEditing();
}

void LinestripPaintItem::drawLine(QPainter *painter) const
{
    // Thin upright lines are sharper without antialiasing.
    bool antialiased = scenePenWidth() >= 2;
    // One slanting segment is enough to smooth the whole line, and the loop stops there.
    for (qsizetype i = 1; i < m_points.size() && !antialiased; ++i)
        antialiased = m_points[i].x() != m_points[i - 1].x() && m_points[i].y() != m_points[i - 1].y();

    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHint(QPainter::Antialiasing, antialiased);
    drawPoints(painter, strokePen(m_color));
    painter->restore();
}

void LinestripPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;
    drawLine(painter);
    LinePaintItem::paint(painter, option, widget);
}

// Arrows. Their record ends with two doubles, the length factor and the width ratio of the heads.

ArrowPaintItem::ArrowPaintItem(bool legacyLine) : m_legacyLine(legacyLine) {}

QRectF ArrowPaintItem::boundingRect() const
{
    if (!isValid())
        return {};
    // The margin has to hold the largest of handle, head length and head width. With a pen of 4
    // and the default factors, the head is 18 long and the margin at least 19.
    const double head = scenePenWidth() * m_headLengthFactor;
    const double handle = isReeditable() ? handleSize() / viewScale() : 0.0;
    const double margin = std::max({handle, head, head * m_headWidthRatio}) + 1;
    return QPolygonF(m_points).boundingRect().adjusted(-margin, -margin, margin + 1, margin + 1);
}

void ArrowPaintItem::save(QDataStream &stream) const
{
    LinestripPaintItem::save(stream);
    stream << m_headLengthFactor << m_headWidthRatio;
}

void ArrowPaintItem::load(QDataStream &stream, int version)
{
    LinestripPaintItem::load(stream, version);
    // Such a record has no head fields, so the default factors stay. Only a snapshot with data
    // left is read on.
    if (m_legacyLine && (!m_loadedSnapshot || stream.atEnd())) {
        setShapeStyles(0);
        return;
    }

    // Read into locals first, so that infinite or NaN values never reach the members, from which
    // the bounds are calculated.
    double lengthFactor = 0;
    double widthRatio = 0;
    stream >> lengthFactor >> widthRatio;
    if (!std::isfinite(lengthFactor) || !std::isfinite(widthRatio)) {
        stream.setStatus(QDataStream::ReadCorruptData);
        return;
    }
    m_headLengthFactor = lengthFactor;
    m_headWidthRatio = widthRatio;

    // Up to 131 a bool follows, up to 179 an index; both must be read to keep the stream in step.
    // Up to 191 nothing follows, but m_shapeStyles itself still holds an old index. Later styles
    // are used as they are.
    if (version <= 131) {
        bool isFancy = false;
        stream >> isFancy;
        setShapeStyles(isFancy ? ArrowHeadFancy : ArrowHeadNormal);
    } else if (version <= 179) {
        qint32 index = 0;
        stream >> index;
        setShapeStyles(arrowStyleFromLegacyIndex(index));
    } else if (version <= 191) {
        setShapeStyles(arrowStyleFromLegacyIndex(m_shapeStyles));
    }
}

double ArrowPaintItem::shownWidth() const
{
    const double width = scenePenWidth();
    if (m_points.size() != 2)
        return width;
    double headsLength = 0;
    for (int head : {ArrowHeadNormal, ArrowHeadFancy, ArrowHeadHollow, ArrowHeadClean}) {
        const auto points = arrowHeadGeometry({}, {1, 0}, width, m_headLengthFactor, m_headWidthRatio, head);
        // Heads at the start use the same bits, shifted, so each kind counts for none, one or both
        // ends.
        const int ends = (m_shapeStyles & head ? 1 : 0) + (m_shapeStyles & (head << arrowStartShift) ? 1 : 0);
        headsLength += ends * (points.tip.x() - points.barbA.x());
    }
    const double length = QLineF(m_points[0], m_points[1]).length();
    // Heads of 18 at both ends need 36; on a line of 24 a pen of 4 shrinks to about 2.7, and the
    // heads with it. Without heads the sum is 0, which no length is below, so nothing is divided
    // by 0.
    return length < headsLength ? width * length / headsLength : width;
}

void ArrowPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (m_shapeStyles == 0) {
        LinestripPaintItem::paint(painter, option, widget);
        return;
    }
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;

    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHint(QPainter::Antialiasing);
    // Line and heads are filled as one path, so a translucent colour isn't doubled where they
    // meet.
    painter->fillPath(
        makeArrowPolylinePath(m_points, m_shapeStyles, m_penStyle, shownWidth(), m_headLengthFactor, m_headWidthRatio),
        m_color);
    painter->restore();
    LinePaintItem::paint(painter, option, widget);
}

// Highlighter

bool HightlightPaintItem::isValid() const
{
    if (m_rectMode)
        return rect().width() > 0 && rect().height() > 0;
    // Unlike other lines, a single point is valid here and is painted as a dot.
    return m_points.size() == 1 || m_points.size() == 2;
}

void HightlightPaintItem::load(QDataStream &stream, int version)
{
    LinePaintItem::load(stream, version);
    // Older records hold one more number, which is skipped so that the next read starts in the
    // right place.
    if (version < 138) {
        qint32 unused = 0;
        stream >> unused;
    }
}

void HightlightPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;

    // Only whole multiples of 90 degrees count as upright; 90.5 fails the first test and 45 the
    // second.
    const bool isUpright = rotation() == std::trunc(rotation()) && int(rotation()) % 90 == 0;
    const bool hasStraightEdges = m_rectMode && m_penRadius == 0 && m_subShape == SubShape::Rectangle && isUpright;
    painter->save();
    // Multiplying leaves black text black, while white takes on the full colour of the marker.
    painter->setCompositionMode(QPainter::CompositionMode_Multiply);
    painter->setRenderHint(QPainter::Antialiasing, !hasStraightEdges);
    if (m_rectMode) {
        fillRectOrEllipse(painter, itemRect(), m_color, m_subShape, 0);
    } else {
        painter->setPen(strokePen(m_color));
        if (m_points.size() == 2 && m_points[0] != m_points[1])
            painter->drawLine(m_points[0], m_points[1]);
        else
            painter->drawPoint(m_points.first());
    }
    painter->restore();

    if (showsBoxGuide())
        drawBoxGuide(painter, rect().adjusted(-1, -1, 1, 1));
    LinePaintItem::paint(painter, option, widget);
}
