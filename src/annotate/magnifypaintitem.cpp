/*
 * Shows a part of the scene enlarged in a lens, with a border and a line that link it to its
 * source. Only the centre of the source is stored, in item coordinates; its size follows from the
 * lens and the zoom. While a new lens is being drawn, source and lens are the same rectangle, and
 * finishing it fixes the centre and enlarges the lens around it. Both are painted from one cached
 * picture, which is fetched in paint() when it is marked as stale or no longer fits. Whatever
 * moves the lens has to correct the stored centre too, or the source would move along in the
 * scene.
 */
#include "annotate/magnifypaintitem.h"

#include "annotate/devicelayer.h"
#include "annotate/paintscene.h"
#include "annotate/sceneview.h"

#include <QDataStream>
#include <QGraphicsSceneMouseEvent>
#include <QPainter>
#include <QStyleOptionGraphicsItem>

#include <cmath>
#include <utility>

MagnifyPaintItem::MagnifyPaintItem() : SimplePaintItem(true)
{
    setFlag(ItemUsesExtendedStyleOption); // tells which part to paint
}

bool MagnifyPaintItem::isValid() const { return rect().width() > 0 && rect().height() > 0; }

double MagnifyPaintItem::borderWidth() const { return m_penWidth * penUnitScale(shapeCode()); }

QRectF MagnifyPaintItem::sourceRect() const
{
    const QRectF lens = itemRect();
    // m_sourceCenter isn't settled before the first finish, so the lens itself is the source until
    // then.
    if (m_finishTime == 0)
        return lens;
    // A lens of 200 by 100 at zoom 2 has a source of 100 by 50.
    QRectF source(QPointF(), lens.size() / zoom());
    source.moveCenter(m_sourceCenter);
    return source;
}

bool MagnifyPaintItem::isSourceApart() const
{
    const QRectF lens = itemRect();
    const QRectF source = sourceRect();
    const QPointF offset = lens.topLeft() - source.topLeft();
    // The source is worked out by a division, so corners that should coincide may differ by a
    // trace. Without this tolerance a lens at zoom 1 above its own source could count as apart.
    constexpr double rounding = 0.01;
    return !qFuzzyCompare(lens.width(), source.width()) || !qFuzzyCompare(lens.height(), source.height()) ||
           std::abs(offset.x()) >= rounding || std::abs(offset.y()) >= rounding;
}

// Life

void MagnifyPaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    SimplePaintItem::startDrawing(scene, scenePos);
    setFillMode(FillMode::TranslucentFill);
}

void MagnifyPaintItem::setUpDone()
{
    // This replaces all the flags instead of adding to them. paint() adds SelectionFrame later,
    // when there is no border.
    m_handleFlags = ResizeHandles | HoverFrame;
    invalidateSource();
}

void MagnifyPaintItem::finishEditing()
{
    prepareGeometryChange();
    const PaintScene *scene = paintScene();
    // What was drawn becomes the source: 100 by 50 at zoom 2 gives a lens of 200 by 100 around the
    // same centre. The centre must be stored before the lens is resized. While the scene is
    // loading nothing grows, since the record already holds the enlarged lens.
    if (m_finishTime == 0 && isValid() && scene && !scene->isLoading()) {
        m_sourceCenter = itemRect().center();
        resizeLens(zoom());
    }
    SimplePaintItem::finishEditing();
}

void MagnifyPaintItem::resizeLens(double factor)
{
    prepareGeometryChange();
    const QRectF former = itemRect();
    QRectF lens(QPointF(), former.size() * factor);
    lens.moveCenter(former.center());
    // The second point lies one unit inside the corner: a lens of 200 by 100 at the origin gets
    // (0, 0) and (199, 99).
    m_points = {lens.topLeft(), lens.bottomRight() - QPointF(1, 1)};
}

void MagnifyPaintItem::setEffectLevel(int level)
{
    level = qMax(1, level);
    if (level == m_effectLevel)
        return;
    // Taken before the base call, while the former level is still known. Going from 2 to 3 makes a
    // lens 1.5 times as large, around its centre. A lens that is still being drawn keeps its size,
    // as finishEditing() applies the zoom.
    const double factor = double(level) / m_effectLevel;
    SimplePaintItem::setEffectLevel(level);
    if (m_finishTime != 0 && isValid())
        resizeLens(factor);
}

void MagnifyPaintItem::setShapeStyles(ShapeStyles styles)
{
    SimplePaintItem::setShapeStyles(styles);
    invalidateSource();
}

// The record ends with the centre of the source, from format 190 on.

void MagnifyPaintItem::save(QDataStream &stream) const
{
    SimplePaintItem::save(stream);
    // A record of the look alone has no place in the scene, so it goes without the centre.
    if (m_savedContent != Content::Look)
        stream << m_sourceCenter;
}

QPolygonF MagnifyPaintItem::keyPoints() const { return SimplePaintItem::keyPoints() << m_sourceCenter; }

void MagnifyPaintItem::load(QDataStream &stream, int version)
{
    SimplePaintItem::load(stream, version);
    // The middle of the lens serves for records before 190 and stays if the centre that is read is
    // refused.
    m_sourceCenter = itemRect().center();
    if (version >= 190) {
        QPointF center;
        stream >> center;
        // Checked in item and in scene coordinates, since the item's transform can carry an
        // acceptable point too far away.
        if (isWithinReach(center) && isWithinReach(mapToScene(center)))
            m_sourceCenter = center;
        else
            stream.setStatus(QDataStream::ReadCorruptData);
    }
}

// Editing

AnchorPos MagnifyPaintItem::hitTest(const QPointF &pos) const
{
    // The pointer counts as a square of one view pixel, converted to item units.
    const double pixel = 1 / viewScale();
    const bool isOnSource = isSourceApart() && sourceRect().intersects(QRectF(pos, QSizeF(pixel, pixel))) &&
                            !outlineOf(itemRect(), m_penRadius).contains(pos); // the lens lies above it
    // MoveAll stands for dragging the source alone here, which is what moveSource() looks for.
    return isOnSource ? AnchorPos::MoveAll : SimplePaintItem::hitTest(pos);
}

void MagnifyPaintItem::mousePressEvent(QGraphicsSceneMouseEvent *event)
{
    if (m_finished) {
        // An ignored press goes on to the items below.
        event->ignore();
        return;
    }
    if (event->button() != Qt::LeftButton)
        return;
    const QPointF pos = event->pos();
    if (hitTest(pos) == AnchorPos::MoveAll) {
        m_anchor = AnchorPos::MoveAll;
        // The centre and the pointer at the time of the press are kept, as moveSource() calculates
        // from them. beginDrag() isn't called for the source, so the release skips endDrag() as
        // well.
        m_pressSourceCenter = m_sourceCenter;
        m_sourcePressPos = pos;
        m_dragPos = pos;
    } else {
        beginDrag(pos);
    }
    QGraphicsItem::mousePressEvent(event);
    m_mouseHeld = true;
    update();
}

// False when something else is being dragged.
bool MagnifyPaintItem::moveSource()
{
    if (m_anchor != AnchorPos::MoveAll)
        return false;
    // The anchor stays at MoveAll after the release. The answer is still true then, so callers
    // leave the lens alone, but the centre no longer follows the pointer.
    if (!m_mouseHeld)
        return true;
    // The offset counts from the press and not from the last event, so clamping leaves no error
    // behind. With the centre at (50, 50) and a press at (10, 10), a pointer at (30, 10) gives
    // (70, 50).
    m_sourceCenter = m_pressSourceCenter + alongOneAxis(clampToViewItem(m_dragPos) - m_sourcePressPos);
    return true;
}

void MagnifyPaintItem::mouseMoveEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->buttons() != Qt::LeftButton)
        return;
    m_dragPos = event->pos();
    prepareGeometryChange();
    if (!moveSource()) {
        // Both are taken before dragTo(), which changes the lens or the place of the item.
        const QPointF formerCenter = itemRect().center();
        const QPointF sourceInScene = mapToScene(m_sourceCenter);
        dragTo(event->pos());
        // The source grows along with the lens and keeps the matching edge in place. At zoom 2, a
        // lens widened from 200 to 240 has its centre moved by 20; the source moves by 10 and
        // widens from 100 to 120, so its left edge stays.
        if (isResizing())
            m_sourceCenter += (itemRect().center() - formerCenter) / zoom();
        else if (m_anchor == AnchorPos::Move)
            m_sourceCenter = mapFromScene(sourceInScene);
    }
    QGraphicsItem::mouseMoveEvent(event);
}

void MagnifyPaintItem::mouseReleaseEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->button() == Qt::LeftButton) {
        m_mouseHeld = false;
        update();
    }
    if (m_anchor != AnchorPos::MoveAll)
        endDrag();
    QGraphicsItem::mouseReleaseEvent(event);
}

void MagnifyPaintItem::applyConstraints()
{
    if (moveSource())
        return;
    // Constraints may shift the lens, but the source has to stay in its place in the scene, so its
    // position is remembered there and mapped back.
    const QPointF sourceInScene = mapToScene(m_sourceCenter);
    SimplePaintItem::applyConstraints();
    m_sourceCenter = mapFromScene(sourceInScene);
}

// Bounds

QPainterPath MagnifyPaintItem::shape() const
{
    QPainterPath path = shapePath();
    // The source belongs to the shape, so that the mouse can reach it outside the lens.
    const QRectF source = sourceRect();
    if (source.width() > 0 && source.height() > 0)
        path.addRect(source);
    return path;
}

QRectF MagnifyPaintItem::boundingRect() const
{
    if (!isValid())
        return {};
    const double border = borderWidth();
    const double margin = qMax(handleSize() / viewScale(), border);
    QRectF box = rect().adjusted(-margin, -margin, margin + 1, margin + 1);
    for (const QRectF &button : buttonRects())
        box |= button;
    // The connector needs no room of its own: it runs between two centres inside this box, and so
    // lies within it. The border is drawn outside the edges, hence the margin around the source.
    return box | sourceRect().adjusted(-border, -border, border, border);
}

QList<QRectF> MagnifyPaintItem::sourceRects() const
{
    const double border = borderWidth();
    QList<QRectF> rects;
    if (m_shapeStyles == Outline)
        rects.append(sourceRect().adjusted(-border, -border, border, border));
    rects.append(itemRect().adjusted(-border, -border, border, border));
    return rects;
}

// Painting

void MagnifyPaintItem::invalidateSource()
{
    // Only marks the picture as stale; the next paint fetches a new one.
    m_sourceDirty = true;
    update();
}

// While the item may still change it has a picture of the whole view, afterwards only of its source.
QRectF MagnifyPaintItem::areaToPrepare() const
{
    constexpr int neighbours = 4; // for smooth edges
    const QRectF needed = mapRectToScene(sourceRect());
    // With the whole view at hand, a source dragged within it needs no new picture for each move.
    return m_finished || !sceneView() ? needed.adjusted(-neighbours, -neighbours, neighbours, neighbours)
                                      : sceneView()->sceneRect();
}

QList<MosaicPaintItem::Cover> MagnifyPaintItem::covers() const
{
    QList<MosaicPaintItem::Cover> found;
    if (const PaintScene *scene = paintScene()) {
        // Copies of the settings are collected, so that a later comparison notices any change to a
        // mosaic, and also one that came or went.
        for (const MosaicPaintItem *mosaic : scene->mosaicsOver(areaToPrepare()))
            found.append(mosaic->cover());
    }
    return found;
}

void MagnifyPaintItem::updateSourcePicture()
{
    PaintScene *scene = paintScene();
    if (!scene)
        return;
    const QRectF needed = mapRectToScene(sourceRect());
    const QList<MosaicPaintItem::Cover> covers = this->covers();
    const bool withAnnotations = m_shapeFlags.testFlag(ShapeFlag::MagnifyAnnotations);
    // A new picture is needed when it was marked stale, when the flags or the mosaics changed, or
    // when the source has left the part that is held.
    if (m_sourceDirty || m_pictureFlags != m_shapeFlags || m_covers != covers || !m_picture.covers(needed)) {
        const auto content =
            withAnnotations ? PaintScene::PictureContent::Annotations : PaintScene::PictureContent::Mosaics;
        // A mosaic over the source has only that part painted anew, and not what shows the lens in turn.
        if (std::exchange(m_covers, covers) != covers)
            scene->refreshSourcesOver(this);
        // With neither annotations nor mosaics to show, the background will do and nothing has to
        // be rendered.
        m_picture = withAnnotations || !covers.isEmpty() ? scene->pictureForLens(zValue(), areaToPrepare(), content)
                                                         : backgroundPicture();
        // An empty picture stays marked as stale, so the next paint tries again.
        m_sourceDirty = m_picture.image.isNull();
        m_pictureFlags = m_shapeFlags;
    }
    if (m_finished && (withAnnotations || !m_covers.isEmpty())) // else the scene has the picture anyway
        m_picture.keepOnly(needed);
}

QPainterPath MagnifyPaintItem::outlineOf(const QRectF &rect, double radius) const
{
    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    if (m_subShape == SubShape::Ellipse)
        path.addEllipse(rect);
    else
        path.addRoundedRect(rect, radius, radius);
    return path;
}

// Shows the source in the target, which decides how much it is enlarged.
void MagnifyPaintItem::drawSource(QPainter *painter, const QRectF &area, const QRectF &target, double radius,
                                  bool smooth) const
{
    const QRectF source = sourceRect();
    // The steps apply to a point in reverse order. For a source of 100 by 50 at (40, 40) and a
    // target of 200 by 100 at the origin, (50, 50) becomes (10, 10) and then (20, 20). With the
    // source itself as target, nothing moves.
    QTransform enlarged;
    enlarged.translate(target.x(), target.y());
    enlarged.scale(target.width() / source.width(), target.height() / source.height());
    enlarged.translate(-source.x(), -source.y());
    const auto drawShape = [&](QPainter *p) { p->fillPath(outlineOf(target, radius), Qt::black); };
    drawPicture(painter, area & target.adjusted(-1, -1, 1, 1), drawShape, m_picture, smooth, enlarged);
}

void MagnifyPaintItem::drawBorderAndConnector(QPainter *painter, const QRectF &area) const
{
    const double border = borderWidth();
    if (border <= 0)
        return;
    // Clearing the inside directly on the painter would wipe out the image as well. On a separate
    // layer it removes only parts of the border and the connector.
    DeviceLayer layer(painter, area);
    if (layer.isEmpty())
        return;

    const QRectF lens = itemRect();
    const QRectF source = sourceRect();
    const bool isLinked = m_finishTime != 0;
    layer.paint([&](QPainter *p) {
        p->setCompositionMode(QPainter::CompositionMode_Source); // a translucent colour doesn't add up
        const QPen pen(m_color, border, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
        QPen outline = pen;
        // For a border of 3 the pen is 6 wide along the edge; 3 inside are cleared and 3 outside
        // remain.
        outline.setWidthF(2 * border); // the inner half is cut away
        const auto cutOut = [p](const QPainterPath &path) {
            p->setCompositionMode(QPainter::CompositionMode_Clear);
            p->fillPath(path, Qt::black);
            p->setCompositionMode(QPainter::CompositionMode_Source);
        };

        // The order matters: each shape cuts away what was drawn inside it before. The connector
        // comes first and so ends at the edges, and the lens comes last and lies above the source.
        if (isLinked) {
            QPainterPath connector(lens.center());
            connector.lineTo(source.center());
            strokeShape(p, connector, pen);
        }
        if (isLinked && m_shapeStyles == Dot) {
            // Thin lines get a dot that is large for them.
            const double growth = 2 / (1 + std::exp(-6 * border / maxPenWidth(shapeCode()))) - 1;
            const double radius = border + 1.8 * (1 + 0.2 * growth);
            p->setPen(Qt::NoPen);
            p->setBrush(m_color);
            p->drawEllipse(source.center(), radius, radius);
            p->setBrush(Qt::NoBrush);
        } else if (isLinked && m_shapeStyles == Outline) {
            // The corners shrink with the source: a radius of 10 at zoom 2 becomes 5, which looks
            // the same once enlarged.
            const QPainterPath shape = outlineOf(source, m_penRadius / zoom());
            strokeShape(p, shape, outline);
            cutOut(shape);
        }
        const QPainterPath shape = outlineOf(lens, m_penRadius);
        strokeShape(p, shape, outline);
        cutOut(shape);
    });
    layer.drawOn(painter, QPainter::CompositionMode_SourceOver);
}

// Links a lens without a border while it is selected or under the mouse.
void MagnifyPaintItem::drawConnectorGuide(QPainter *painter) const
{
    const bool isShown = m_hoverHighlight || (isSelected() && borderWidth() <= 0);
    if (!isShown || isItemSceneLacking(this, PaintScene::ShowDecorations))
        return;
    const QRectF lens = itemRect();
    const QRectF source = sourceRect();
    QPainterPath outside;
    outside.addRect(boundingRect());
    // Lens and source are cut out of the clip, so the guide shows only between them and doesn't
    // cross either picture.
    outside = outside.subtracted(outlineOf(lens, m_penRadius)).subtracted(outlineOf(source, m_penRadius / zoom()));
    painter->save();
    painter->setClipPath(outside, Qt::IntersectClip);
    drawGuide(painter, true, [&] { painter->drawLine(lens.center(), source.center()); });
    painter->restore();
}

void MagnifyPaintItem::drawGuideFrame(QPainter *painter, bool dashed) const
{
    if (isItemSceneLacking(this, PaintScene::ShowDecorations))
        return;
    const QPainterPath frame = outlineOf(sourceRect(), m_penRadius / zoom());
    drawGuide(painter, dashed, [&] { painter->drawPath(frame); });
}

void MagnifyPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;
    const bool hasBorder = borderWidth() > 0;
    // Set anew at each paint, because the border can change at any time; a visible one takes the
    // place of the selection frame.
    m_handleFlags = hasBorder ? m_handleFlags & ~SelectionFrame : m_handleFlags | SelectionFrame;

    // Has to come before drawSource(), which only reads the cached picture.
    updateSourcePicture();
    const QRectF area = option->exposedRect;
    const SceneView *view = sceneView();
    // The source is painted in its own place from the same picture, so that it matches the lens,
    // which is drawn after it and covers it where they overlap.
    drawSource(painter, area, sourceRect(), m_penRadius / zoom(), view && view->smoothTransform());
    drawSource(painter, area, itemRect(), m_penRadius, m_effect == Effect::SmoothMagnify);
    drawBorderAndConnector(painter, area);
    drawConnectorGuide(painter);

    const bool isApart = isSourceApart();
    const bool isNew = m_finishTime == 0;
    if (!m_finished && !isNew) {
        painter->save();
        if (hasBorder && m_shapeStyles == Outline) // leaves the outline of the source alone
            painter->setClipPath(outlineOf(itemRect(), 0), Qt::IntersectClip);
        drawGuideFrame(painter, true);
        painter->restore();
    } else if (isNew && !hasBorder) {
        drawGuideFrame(painter, false);
    }

    if (isSelected() && !m_mouseHeld) {
        // Where lens and source coincide, no selection is painted, nor is it while the mouse
        // button is held.
        if (isApart)
            paintSelection(painter, false);
    } else if (m_hoverHighlight && isApart) {
        drawGuideFrame(painter, true);
    }
}
