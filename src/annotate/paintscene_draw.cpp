/*
 * Paints what lies behind and in front of the annotations, renders parts of the stack into images,
 * and keeps the GPU surfaces for effects. pictureBelow() repeats the painting of the scene by
 * hand, with drawBackground() and the items from itemsBelow(); pictureForLens() builds on it and
 * adds the mosaics lying higher. While they work, m_renderingSource keeps the timing, the clip and
 * the foreground of the normal repaint out of it. Surfaces are made at first use and initialised
 * again by a timer that each further use restarts.
 */
#include "annotate/paintscene.h"

#include "annotate/erasermosaic.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "app/applog.h"
#include "ui/gpu/effectsurfaces.h"
#include "utils/images/emptyimage.h"

#include <QGraphicsItem>
#include <QPainter>
#include <QScopedValueRollback>
#include <QStyleOptionGraphicsItem>
#include <QTimer>

#include <algorithm>
#include <utility>

void PaintScene::drawBackground(QPainter *painter, const QRectF &)
{
    // The clock runs until the end of drawForeground(). Pictures rendered for items in between
    // must not restart it, so their time is counted in.
    if (!m_renderingSource)
        m_paintTimer.start();
    if (!m_view)
        return;
    // Set before the save() below, so the clip outlasts this method and holds for the items
    // painted next.
    if (!m_unclipped && !m_renderingSource)
        painter->setClipRect(m_view->paintAreaInScene(), Qt::ReplaceClip);
    if (m_background.isNull())
        return;

    painter->save();
    painter->setRenderHint(QPainter::SmoothPixmapTransform, m_view->smoothTransform());
    // One scene unit is one device-independent pixel of the image: 3000 x 2000 pixels with a ratio
    // of 2 cover 1500 x 1000 units from here.
    const QPointF origin = m_view->mapToScene(m_view->imageViewRect()).boundingRect().topLeft();
    // All of it, whatever is to be painted: parts that are enlarged one by one don't fit together.
    painter->drawImage(QRectF(origin, m_background.deviceIndependentSize()), m_background);
    painter->restore();

    // Drawn with the background, the cursor lies under the annotations and also gets into the
    // pictures that effects start from.
    if (m_showCursorLayer && hasCursorImage())
        drawCursorLayer(painter);
}

void PaintScene::drawCursorLayer(QPainter *painter) const
{
    const CursorImage &cursor = m_cursorImage;
    painter->save();
    if (cursor.clip.isValid())
        painter->setClipRect(cursor.clip, Qt::IntersectClip);
    painter->setRenderHint(QPainter::SmoothPixmapTransform);
    // The mask is combined bit by bit with what is there: white keeps it, black blanks it. It has
    // to precede the image, which it would otherwise cut as well.
    if (!cursor.mask.isNull()) {
        painter->setCompositionMode(QPainter::RasterOp_SourceAndDestination);
        painter->drawPixmap(cursor.target, cursor.mask, cursor.mask.rect());
    }
    painter->setCompositionMode(QPainter::CompositionMode(cursor.compositionMode));
    painter->drawPixmap(cursor.target, cursor.image, cursor.image.rect());
    painter->restore();
}

void PaintScene::drawForeground(QPainter *painter, const QRectF &)
{
    if (m_renderingSource)
        return;
    if (m_hoverItem && m_hoverItem->hoverHighlight())
        m_hoverItem->paintHoverDecoration(painter);
    else
        m_hoverItem = nullptr;

    if (!m_holes.isEmpty() && (m_displayFlags & ShowDecorations)) { // not in pictures that are put out meanwhile
        constexpr double radius = 6;
        // The clip from drawBackground() may still be in force, and a hole may lie outside it.
        painter->setClipping(false);
        // Clear makes the covered pixels transparent whatever the brush colour is, but without a
        // brush nothing would be filled.
        painter->setCompositionMode(QPainter::CompositionMode_Clear);
        painter->setPen(Qt::NoPen);
        painter->setBrush(Qt::white);
        for (const QRectF &hole : m_holes)
            painter->drawRoundedRect(hole, radius, radius);
    }
    m_paintTime = m_paintTimer.isValid() ? int(m_paintTimer.elapsed()) : 0;
}

void PaintScene::setViewRects(const QList<QRectF> &rects)
{
    if (rects == m_holes)
        return;
    // The old places have to be filled again and the new ones cut out, so both need a repaint.
    for (const QRectF &rect : rects + m_holes)
        update(rect);
    m_holes = rects;
}

namespace {

// Without an index, the scene's own lists aren't in this order.
template <typename Item> void sortLowestFirst(QList<Item *> &items)
{
    std::stable_sort(items.begin(), items.end(),
                     [](const Item *a, const Item *b) { return a->zValue() < b->zValue(); });
}

} // namespace

QList<QGraphicsItem *> PaintScene::itemsBelow(double zLimit, PictureContent content) const
{
    QList<QGraphicsItem *> found;
    for (QGraphicsItem *item : items()) {
        const bool isWanted = content == PictureContent::Annotations || dynamic_cast<EraserPaintItem *>(item);
        // The limit itself is excluded, so an item that passes its own z value isn't in the
        // picture it asks for.
        if (item->zValue() < zLimit && item->isVisible() && !(item->flags() & QGraphicsItem::ItemHasNoContents) &&
            isWanted)
            found.append(item);
    }
    sortLowestFirst(found);
    return found;
}

QList<MosaicPaintItem *> PaintScene::mosaicsOver(const QRectF &sceneRect) const
{
    QList<MosaicPaintItem *> found;
    for (QGraphicsItem *item : items()) {
        auto *mosaic = dynamic_cast<MosaicPaintItem *>(item);
        if (mosaic && mosaic->isValid() && mosaic->sceneBoundingRect().intersects(sceneRect))
            found.append(mosaic);
    }
    sortLowestFirst(found);
    return found;
}

ScenePicture PaintScene::pictureForLens(double zValue, const QRectF &wanted, PictureContent content)
{
    const QList<MosaicPaintItem *> mosaics = mosaicsOver(wanted);
    double around = 0;
    // A mosaic at the edge needs pixels from beyond it. With reaches of 8 and 20, a wanted 100 x
    // 50 grows to 140 x 90, so the result may cover more than was asked for.
    for (const MosaicPaintItem *mosaic : mosaics)
        around = qMax(around, mosaic->reach());
    ScenePicture picture = pictureBelow(zValue, wanted.adjusted(-around, -around, around, around), content);
    if (picture.image.isNull())
        return {};
    // pictureBelow() has already restored the flag on its return, and the mosaics need it again.
    const QScopedValueRollback rendering(m_renderingSource, true);
    for (MosaicPaintItem *mosaic : mosaics) {
        if (mosaic->zValue() > zValue)
            mosaic->hideIn(picture);
    }
    return picture;
}

// Items call this while they are being painted, when the scene's own render() would leave out those that
// the outer painting has already passed.
ScenePicture PaintScene::pictureBelow(double zLimit, const QRectF &wanted, PictureContent content)
{
    if (!m_view || !m_view->isViewRectUpToDate())
        return {};
    const double ratio = backgroundPixelRatio();
    const QRect view = m_view->mapToScene(m_view->imageViewRect()).boundingRect().toRect();
    const QRect allPixels(0, 0, qRound(view.width() * ratio), qRound(view.height() * ratio));
    QRect pixels = allPixels;
    if (!wanted.isNull()) {
        const QRectF inView = wanted.translated(-view.topLeft());
        // Rounds outwards to whole pixels. With a ratio of 2, a range from 10.3 to 20.3 in the
        // view becomes 20.6 to 40.6, then pixels 20 to 41; areaOf() turns these back into 10 to
        // 20.5, which is the area reported to the caller.
        pixels &= QRectF(inView.topLeft() * ratio, inView.size() * ratio).toAlignedRect();
        if (pixels.isEmpty())
            pixels = QRect(0, 0, 1, 1); // nothing of it is in the view, which is ready all the same
    }
    const auto areaOf = [&](const QRect &part) {
        return QRectF(view.topLeft() + QPointF(part.topLeft()) / ratio, QSizeF(part.size()) / ratio);
    };
    const QRectF area = areaOf(pixels);

    QImage image = emptyImage(pixels.size());
    if (image.isNull())
        return {};
    image.setDevicePixelRatio(ratio);

    const QScopedValueRollback rendering(m_renderingSource, true);
    // Masks out decorations and mask but doesn't turn annotations on if they were off. Both
    // rollbacks also undo themselves when a nested call ends, so the outer painting goes on with
    // its own values.
    const QScopedValueRollback flags(m_displayFlags, m_displayFlags & ShowAnnotations);
    QPainter painter(&image);
    painter.setRenderHints(m_view->renderHints());
    painter.translate(-area.topLeft());
    // Holds the shift to the area but not the pixel ratio, which the painter applies by itself for
    // this image.
    const QTransform toImage = painter.worldTransform();
    drawBackground(&painter, area);
    for (QGraphicsItem *item : itemsBelow(zLimit, content)) {
        QStyleOptionGraphicsItem option;
        option.exposedRect = item->boundingRect() & item->mapRectFromScene(area);
        if (option.exposedRect.isEmpty())
            continue;
        option.rect = option.exposedRect.toRect();
        painter.save();
        // sceneTransform() and effectiveOpacity() include those of the parents, so children can be
        // painted from the flat list without their parents' painter state.
        painter.setWorldTransform(item->sceneTransform() * toImage);
        painter.setOpacity(item->effectiveOpacity());
        item->paint(&painter, &option, nullptr);
        painter.restore();
    }
    return {image, area, areaOf(allPixels)};
}

// Surfaces on the graphics card

template <typename Surface> Surface *PaintScene::surface(std::unique_ptr<Surface> &surface)
{
    // Emptied before it is called, so it runs once at most. It may change gpuEffectsEnabled, which
    // is therefore read afterwards.
    if (enableGpuEffects)
        std::exchange(enableGpuEffects, {})();
    if (!gpuEffectsEnabled) {
        dropSurfaces(); // another scene has found that they don't work
        return nullptr;
    }
    if (!surface) {
        surface = std::make_unique<Surface>();
        surface->initialise();
        // This drops the surfaces, including the one just made, so null is returned below.
        if (!surface->isValid())
            disableOpenGL();
    }
    if (m_surfaceTimer)
        m_surfaceTimer->start();
    return surface.get();
}

BlurSurface *PaintScene::blurSurface() { return surface(m_blurSurface); }

MosaicSurface *PaintScene::mosaicSurface() { return surface(m_mosaicSurface); }

ShadowSurface *PaintScene::shadowSurface() { return surface(m_shadowSurface); }

void PaintScene::disableOpenGL()
{
    if (!gpuEffectsEnabled)
        return;
    gpuEffectsEnabled = false;
    logging::warn("Disabled OpenGL support");
    dropSurfaces();
}

void PaintScene::dropSurfaces()
{
    if (m_surfaceTimer)
        m_surfaceTimer->deleteLater();
    // Cleared at once, though the timer itself lives until the event loop deletes it;
    // scheduleResetSurfaces() then makes a new one.
    m_surfaceTimer = nullptr;
    m_blurSurface.reset();
    m_mosaicSurface.reset();
    m_shadowSurface.reset();
}

void PaintScene::resetSurfaces()
{
    if (m_currentItem) {
        // Waits for another full interval, and so on until there is no current item. Called
        // directly, this may run without a timer.
        if (m_surfaceTimer)
            m_surfaceTimer->start(); // it may need them; later
        return;
    }
    const std::initializer_list<OffscreenSurface *> surfaces{m_blurSurface.get(), m_mosaicSurface.get(),
                                                             m_shadowSurface.get()};
    for (OffscreenSurface *surface : surfaces) {
        if (surface)
            surface->initialise();
    }
}

void PaintScene::scheduleResetSurfaces(int ms)
{
    // A value of 0 or less doesn't stop a timer that is already running.
    if (ms <= 0 || !gpuEffectsEnabled)
        return;
    if (!m_surfaceTimer) {
        m_surfaceTimer = new QTimer(this);
        m_surfaceTimer->setSingleShot(true);
        m_surfaceTimer->setTimerType(Qt::PreciseTimer);
        connect(m_surfaceTimer, &QTimer::timeout, this, &PaintScene::resetSurfaces);
    }
    // The interval is remembered: start() without an argument, in surface() and resetSurfaces(),
    // uses it again.
    m_surfaceTimer->start(ms);
}

// The toolbar counts the levels of blur and mosaic in units of the interface, items in pixels of the image.

double PaintScene::effectLevelScale() const
{
    // Without a toolbar there is no effect to ask for, and levels pass unchanged.
    const Effect effect = toolBox() ? toolBox()->toolStyle(currentTool()).effect : Effect::NoEffect;
    const bool inPixels = effect == Effect::Pixelate || effect == Effect::Blur;
    return inPixels ? uiScale * backgroundPixelRatio() : 1.0;
}

int PaintScene::effectLevelToPixels(int level) const { return qRound(level * effectLevelScale()); }

// Rounding can lose pixels on the way back and forth: at a scale of 1.5 * 2 = 3, level 10 is 30
// pixels, but 31 pixels also give level 10.
int PaintScene::effectLevelFromPixels(int pixels) const { return qRound(pixels / effectLevelScale()); }
