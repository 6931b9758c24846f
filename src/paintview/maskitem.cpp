#include "paintview/maskitem.h"

#include "annotate/paintscene.h"
#include "paintview/paintview.h"
#include "settings/globals.h"
#include "utils/images/imagedecoration.h"

#include <QGraphicsScene>
#include <QPainter>
#include <QPainterPath>
#include <QPropertyAnimation>
#include <QtMath>

#include <utility>

namespace {

constexpr int transitionTime = 88; // ms
constexpr int outlineFillAlpha = 48;
constexpr int rubberBandFillAlpha = 96;

bool hasArea(const QRectF &rect) { return rect.width() > 0 && rect.height() > 0; }

QColor withAlpha(const QColor &color, int alpha) { return {color.red(), color.green(), color.blue(), alpha}; }

int effectiveRadius(int radius, const QRectF &rect)
{
    const QRect rounded = rect.toRect();
    return clampCornerRadius(radius, rounded.width(), rounded.height());
}

} // namespace

MaskItem::MaskItem(bool inScene) : m_inScene(inScene) { setFlag(ItemIgnoresTransformations, !inScene); }

QRectF MaskItem::boundingRect() const
{
    return m_inScene ? m_maskRect.adjusted(-uiScale, -uiScale, uiScale, uiScale) : QRectF(m_fullRect);
}

bool MaskItem::isAreaAboveMinimum() const
{
    if (!hasArea(m_maskRect))
        return false;
    QSizeF size = m_maskRect.size();
    if (const PaintView *view = viewOf(this))
        size = view->mapFromScene(m_maskRect).boundingRect().size();
    return size.width() * size.height() > minimumArea;
}

// Changes

void MaskItem::setAniRect(const QRectF &rect)
{
    if (rect == m_aniRect)
        return;
    m_aniRect = rect;
    emit animationRectChanged(rect);
}

void MaskItem::stopAnimation()
{
    if (!m_animation)
        return;
    m_animation->stop();
    m_animation->deleteLater();
    m_animation.clear();
}

void MaskItem::setMaskRect(const QRectF &rect, bool animated)
{
    if (rect == m_maskRect)
        return;
    if (m_inScene) {
        prepareGeometryChange();
        m_maskRect = rect;
        return;
    }
    stopAnimation();
    m_paintedRect = m_aniRect;
    if (!animated || !hasArea(rect) || !hasArea(m_aniRect)) {
        setAniRect(rect);
        refresh(); // still by the old area: without one everything is painted anew
        m_maskRect = rect;
        return;
    }
    m_maskRect = rect;
    m_animation = new QPropertyAnimation(this, "aniRect");
    m_animation->setDuration(transitionTime);
    m_animation->setStartValue(m_aniRect);
    m_animation->setEndValue(rect);
    m_animation->setEasingCurve(QEasingCurve::OutCirc);
    connect(m_animation, &QVariantAnimation::valueChanged, this, &MaskItem::refresh);
    connect(m_animation, &QAbstractAnimation::finished, this, &MaskItem::stopAnimation);
    m_animation->start();
}

void MaskItem::setFullRect(const QRect &rect)
{
    if (rect == m_fullRect)
        return;
    if (!m_inScene)
        prepareGeometryChange();
    m_fullRect = rect;
}

void MaskItem::setCornerRadius(int radius)
{
    radius = qMax(0, radius);
    if (radius == m_cornerRadius)
        return;
    updateRegion(cornerRegion(m_maskRect, qMax(radius, m_cornerRadius)));
    m_cornerRadius = radius;
}

void MaskItem::setGuideLines(GuideLineTypes lines)
{
    if (lines == m_guideLines)
        return;
    if (!m_inScene && m_bordersShown && isAreaAboveMinimum()) {
        updateRegion(
            borderBandRegion(m_maskRect, GuideLineType::HorizontalEdgeLines | GuideLineType::VerticalEdgeLines |
                                             GuideLineType::HorizontalCenterLine | GuideLineType::VerticalCenterLine));
    }
    m_guideLines = lines;
}

void MaskItem::showBorders(bool show)
{
    if (std::exchange(m_bordersShown, show) == show)
        return;
    QRegion changed = borderBandRegion(m_aniRect, m_guideLines);
    if (m_cornerRadius > 0)
        changed |= cornerRegion(m_aniRect, m_cornerRadius);
    updateRegion(changed);
}

void MaskItem::addBarcodeOutline(const QPolygon &polygon)
{
    if (!polygon.boundingRect().isValid())
        return;
    m_barcodeOutlines.append(polygon);
    updateOutline(polygon);
}

void MaskItem::clearBarcodeOutlines()
{
    for (const QPolygon &polygon : std::as_const(m_barcodeOutlines))
        updateOutline(polygon);
    m_barcodeOutlines.clear();
}

// Repaints. The item covers all screens, so only what has changed is painted again.

// An item unites its own updates to one rectangle, which would hold the whole area. The scene would keep them apart,
// but paints at once, before it has taken note of where other items were.
void MaskItem::updateRegion(const QRegion &region)
{
    if (!scene())
        return;
    for (const QGraphicsView *view : scene()->views()) {
        QRegion changed;
        for (const QRect &rect : region)
            changed |= view->mapFromScene(mapRectToScene(rect)).boundingRect();
        view->viewport()->update(changed);
    }
}

void MaskItem::updateOutline(const QPolygon &polygon)
{
    const double half = borderWidth / 2.0;
    update(QRectF(polygon.boundingRect()).adjusted(-half, -half, half, half));
}

void MaskItem::refresh()
{
    if (!hasArea(m_maskRect) || !hasArea(m_aniRect)) { // the dimming comes or goes everywhere
        m_paintedRect = m_aniRect;
        update();
        return;
    }
    QRegion changed = QRegion(m_aniRect.toAlignedRect()) ^ m_paintedRect.toAlignedRect();
    const QRegion bands = borderBandRegion(m_aniRect, m_guideLines);
    const QRegion formerBands = borderBandRegion(m_paintedRect, m_guideLines);
    changed |= m_guideLines ? bands | formerBands : bands ^ formerBands; // where lines crossed, their dashes differ
    if (m_cornerRadius > 0)
        changed |= cornerRegion(m_aniRect, m_cornerRadius) | cornerRegion(m_paintedRect, m_cornerRadius);
    m_paintedRect = m_aniRect;
    updateRegion(changed);
}

QRegion MaskItem::borderBandRegion(const QRectF &rect, GuideLineTypes lines) const
{
    const int band = borderWidth;
    if (band <= 0 || !hasArea(rect))
        return {};
    const QRect aligned = rect.toAlignedRect();
    if (!lines)
        return QRegion(aligned.adjusted(-band, -band, band, band)) - aligned;

    const QRect across =
        lines.testFlag(GuideLineType::HorizontalEdgeLines) ? m_fullRect : aligned.adjusted(-band, 0, band, 0);
    const QRect down =
        lines.testFlag(GuideLineType::VerticalEdgeLines) ? m_fullRect : aligned.adjusted(0, -band, 0, band);
    QRegion region(across.left(), aligned.top() - band, across.width(), band);
    region |= QRect(across.left(), aligned.bottom() + 1, across.width(), band);
    region |= QRect(aligned.left() - band, down.top(), band, down.height());
    region |= QRect(aligned.right() + 1, down.top(), band, down.height());
    const QPoint center((aligned.left() + aligned.right()) / 2, (aligned.top() + aligned.bottom()) / 2);
    if (lines.testFlag(GuideLineType::HorizontalCenterLine))
        region |= QRect(m_fullRect.left(), center.y() - band / 2, m_fullRect.width(), band);
    if (lines.testFlag(GuideLineType::VerticalCenterLine))
        region |= QRect(center.x() - band / 2, m_fullRect.top(), band, m_fullRect.height());
    return region;
}

QRegion MaskItem::cornerRegion(const QRectF &rect, int radius) const
{
    const int r = effectiveRadius(radius, rect);
    const QSizeF size(qMin(double(r), rect.width() / 2), qMin(double(r), rect.height() / 2));
    QRegion region;
    for (const double x : {rect.left(), rect.right() - size.width()}) {
        for (const double y : {rect.top(), rect.bottom() - size.height()})
            region |= QRectF(QPointF(x, y), size)
                          .toAlignedRect()
                          .adjusted(-borderWidth, -borderWidth, borderWidth, borderWidth);
    }
    return region;
}

// Painting. Without a widget the scene is being rendered, for the magnifier or for an output image.

void MaskItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    if (isItemSceneLacking(this, PaintScene::ShowMask))
        return;
    if (!isAreaAboveMinimum()) {
        if (!m_inScene)
            paintWithoutArea(painter);
        return;
    }
    const bool dims = !maskSuppressed && (widget || maskInMagnifier) && maskColor.alpha() > 0;
    const bool hasBorder =
        m_bordersShown && borderWidth > 0 && (widget || borderInMagnifier) && borderColor.alpha() > 0;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    if (dims)
        paintOutlines(painter);
    if (m_inScene) {
        if (dims)
            paintRubberBand(painter);
        painter->restore();
        return;
    }
    const int radius = effectiveRadius(m_cornerRadius, m_aniRect);
    if (dims)
        paintDimming(painter, radius);
    if (hasBorder) {
        drawRectShadow(painter, m_aniRect.toAlignedRect(), radius, borderWidth, borderColor);
        drawGuideLines(painter);
    }
    painter->restore();
}

void MaskItem::paintWithoutArea(QPainter *painter) const
{
    const auto *paintScene = qobject_cast<const PaintScene *>(scene());
    if (!paintScene || !paintScene->backgroundImage().isNull())
        return;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->setCompositionMode(QPainter::CompositionMode_Source);
    painter->fillRect(m_fullRect, Qt::transparent);
    painter->restore();
}

void MaskItem::paintOutlines(QPainter *painter) const
{
    if (m_barcodeOutlines.isEmpty())
        return;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(borderColor, borderWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter->setBrush(withAlpha(borderColor, outlineFillAlpha));
    for (const QPolygon &polygon : m_barcodeOutlines)
        painter->drawPolygon(polygon);
    painter->restore();
}

void MaskItem::paintRubberBand(QPainter *painter) const
{
    const PaintView *view = viewOf(this);
    const double zoom = view ? view->zoomFactor() : 1.0;
    const double half = 0.5 * uiScale / zoom;
    painter->setPen(QPen(withAlpha(maskColor, 255), 0));
    painter->setBrush(withAlpha(maskColor, rubberBandFillAlpha));
    painter->drawRect(m_maskRect.adjusted(-half, -half, half, half));
}

void MaskItem::paintDimming(QPainter *painter, int radius) const
{
    QPainterPath path;
    path.addRect(m_fullRect);
    path.addRoundedRect(m_aniRect.toAlignedRect(), radius, radius);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, radius > 0);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->fillPath(path, maskColor);
    painter->restore();
}

// Dashes on whole pixels: those of a pen depend on the part of a line that is painted.
void MaskItem::drawGuideLines(QPainter *painter) const
{
    QList<QRect> dashes;
    const int length = 5 * borderWidth;
    const int step = 7 * borderWidth;
    const auto addHorizontal = [&](int top) {
        for (int x = m_fullRect.left(); x <= m_fullRect.right(); x += step)
            dashes.append({x, top, length, borderWidth});
    };
    const auto addVertical = [&](int left) {
        for (int y = m_fullRect.top(); y <= m_fullRect.bottom(); y += step)
            dashes.append({left, y, borderWidth, length});
    };

    const QRect area = m_aniRect.toAlignedRect();
    if (m_guideLines.testFlag(GuideLineType::HorizontalEdgeLines)) {
        addHorizontal(area.top() - borderWidth);
        addHorizontal(area.bottom() + 1);
    }
    if (m_guideLines.testFlag(GuideLineType::VerticalEdgeLines)) {
        addVertical(area.left() - borderWidth);
        addVertical(area.right() + 1);
    }
    if (m_guideLines.testFlag(GuideLineType::HorizontalCenterLine))
        addHorizontal((area.top() + area.bottom()) / 2 - borderWidth / 2);
    if (m_guideLines.testFlag(GuideLineType::VerticalCenterLine))
        addVertical((area.left() + area.right()) / 2 - borderWidth / 2);
    painter->setPen(Qt::NoPen);
    painter->setBrush(borderColor);
    painter->drawRects(dashes);
}
