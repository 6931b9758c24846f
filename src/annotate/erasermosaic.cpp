#include "annotate/erasermosaic.h"

#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/filters/imagefilters.h"
#include "ui/gpu/effectsurfaces.h"

#include <QDataStream>
#include <QPainter>
#include <QRandomGenerator>
#include <QStyleOptionGraphicsItem>

#include <cmath>

bool EraserPaintItem::isValid() const
{
    if (m_rectMode)
        return rect().width() > 0 && rect().height() > 0;
    return !m_points.isEmpty() && m_penWidth > 0;
}

bool EraserPaintItem::isReeditable() const
{
    return m_rectMode && Settings::instance()->value(keys::interfaceReeditEraser).toBool();
}

QRectF EraserPaintItem::rect() const { return m_rectMode ? PencilPaintItem::rect() : strokeBounds(); }

QList<QRectF> EraserPaintItem::sourceRects() const
{
    return m_finished ? QList<QRectF>() : PencilPaintItem::sourceRects();
}

void EraserPaintItem::setPenWidth(double width)
{
    if (!scene() || !m_rectMode)
        PencilPaintItem::setPenWidth(width);
}

void EraserPaintItem::setUpDone()
{
    PencilPaintItem::setUpDone();
    if (m_fillMode != FillMode::NoFill)
        m_handleFlags |= RotateFlag | SelectionFrame;
}

void EraserPaintItem::drawMask(QPainter *painter, const QRectF &area, const QColor &color)
{
    if (m_rectMode)
        fillRectOrEllipse(painter, itemRect(), color, m_subShape, 0);
    else
        drawStroke(painter, area, color);
}

void EraserPaintItem::showPicture(QPainter *painter, const QRectF &area, const ScenePicture &picture, bool smooth)
{
    drawPicture(
        painter, area, [&](QPainter *p) { drawMask(p, area, color()); }, picture, smooth);
}

// An inverted line can't be seen where there is no image.
void EraserPaintItem::drawGuideOnNothing(QPainter *painter) const
{
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    QPen pen(Qt::white, 0, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin);
    strokeRectOrEllipse(painter, rect(), pen, m_subShape, 0);
    pen.setColor(Qt::black);
    pen.setDashPattern({4 * uiScale, 4 * uiScale});
    strokeRectOrEllipse(painter, rect(), pen, m_subShape, 0);
    painter->restore();
}

void EraserPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;
    const SceneView *view = sceneView();
    const ScenePicture background = backgroundPicture();
    showPicture(painter, option->exposedRect, background, view && view->smoothTransform());

    if (showsBoxGuide()) {
        const bool isSeeThrough = !background.image.isNull() && background.image.pixelColor(0, 0).alpha() <= 1;
        if (isSeeThrough)
            drawGuideOnNothing(painter);
        else
            drawBoxGuide(painter, rect());
    }
    SimplePaintItem::paint(painter, option, widget);
}

// Mosaic and blur. The record ends with the qint32 seed.

// A quick hand that goes back and forth hides all that it passes.
void MosaicPaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    EraserPaintItem::startDrawing(scene, scenePos);
    constexpr double coveredPart = 0.25; // of the stroke's width
    m_smoother.setReach(coveredPart * scenePenWidth());
}

// A drag that begins at the edge hides the next line of a text, and must not uncover this one.
QRectF MosaicPaintItem::handleFrame() const
{
    const QRectF r = rect();
    const double inset = 2 * shownHandleReach();
    const double x = qMin(inset, r.width() / 3);
    const double y = qMin(inset, r.height() / 3);
    return r.adjusted(x, y, -x, -y);
}

void MosaicPaintItem::setEffect(Effect effect)
{
    if (effect == m_effect)
        return;
    EraserPaintItem::setEffect(effect);
    changePattern();
}

void MosaicPaintItem::setEffectLevel(int level)
{
    if (level == m_effectLevel)
        return;
    EraserPaintItem::setEffectLevel(qMax(1, level));
    changePattern();
}

void MosaicPaintItem::changePattern()
{
    m_seed = int(QRandomGenerator64::global()->generate());
    invalidateSource();
}

void MosaicPaintItem::invalidateSource()
{
    m_sourceDirty = true;
    update();
}

void MosaicPaintItem::save(QDataStream &stream) const
{
    EraserPaintItem::save(stream);
    stream << qint32(m_seed);
}

void MosaicPaintItem::load(QDataStream &stream, int version)
{
    EraserPaintItem::load(stream, version);
    if (version <= 188) {
        bool isBlur = false;
        qint32 level = 0;
        stream >> isBlur >> level;
        setEffect(isBlur ? Effect::Blur : Effect::Pixelate);
        setEffectLevel(level);
    }
    m_seed = 1;
    if (version >= 188) {
        qint32 seed = 1;
        stream >> seed;
        m_seed = seed;
    }
    m_sourceDirty = true;
}

double MosaicPaintItem::strength() const { return m_effectLevel * std::sqrt(std::abs(transform().determinant())); }

double MosaicPaintItem::reach() const { return 3 * strength() + 4; }

MosaicPaintItem::Cover MosaicPaintItem::cover() const
{
    return {this, sceneTransform(), m_points, m_penWidth, m_subShape, m_effect, m_effectLevel, m_seed};
}

QRectF MosaicPaintItem::neededArea() const { return mapRectToScene(m_rectMode ? itemRect() : strokeBounds()); }

// A mosaic has its tiles for the whole view, and a pixel for each.
ScenePicture MosaicPaintItem::withEffect(const ScenePicture &picture) const
{
    const double strength = this->strength();
    PaintScene *scene = paintScene();
    const QImage &image = picture.image;
    if (m_effect == Effect::Pixelate) {
        MosaicSurface *surface = scene->mosaicSurface();
        if (surface) {
            surface->setImage(image, m_seed, strength, picture.part());
            if (surface->isValid()) {
                surface->render();
                if (const QImage tiles = surface->toImage(); !tiles.isNull())
                    return {tiles, picture.wholeArea};
            }
        }
        return {mosaicImage(image, true, m_seed, strength, picture.part()), picture.wholeArea};
    }

    if (m_effect == Effect::Blur) {
        BlurSurface *surface = scene->blurSurface();
        if (surface) {
            surface->setImage(image);
            surface->setRadius(qRound(strength / image.devicePixelRatio()));
            if (surface->isValid()) {
                surface->render();
                if (const QImage blurred = surface->toImage(); !blurred.isNull())
                    return {blurred, picture.area, picture.wholeArea};
            }
        }
    }
    return {applyImageEffect(image, int(m_effect), true, m_seed, strength), picture.area, picture.wholeArea};
}

// The part of the scene that the effect is made of: the whole view while a box may still move, so that moving costs
// nothing, for a stroke that is being drawn also what is around it, later only what is under the item.
QRectF MosaicPaintItem::areaToPrepare() const
{
    const QRectF needed = neededArea();
    if (m_finished)
        return needed;
    if (m_rectMode)
        return sceneView()->sceneRect();
    const double around = qMax(300.0, qMax(needed.width(), needed.height()));
    return needed.adjusted(-around, -around, around, around);
}

void MosaicPaintItem::updateEffectPicture()
{
    if (!sceneView())
        return;
    const bool isUpToDate = !m_sourceDirty && m_pictureEffect == m_effect && m_pictureLevel == m_effectLevel &&
                            m_picture.covers(neededArea());
    if (!isUpToDate) {
        const QRectF area = areaToPrepare();
        const double around = reach();
        const ScenePicture below = pictureBelow(area.adjusted(-around, -around, around, around));
        if (below.image.isNull())
            return;
        m_picture = withEffect(below);
        m_picture.keepOnly(area);
        m_pictureEffect = m_effect;
        m_pictureLevel = m_effectLevel;
        m_sourceDirty = false;
    }
    if (m_finished)
        m_picture.keepOnly(neededArea());
}

void MosaicPaintItem::paintEffect(QPainter *painter, const QRectF &area, const ScenePicture &picture, Effect effect)
{
    const bool hides = effect == Effect::Pixelate || effect == Effect::Blur;
    if (!picture.image.isNull() && hides) {
        showPicture(painter, area, picture, effect == Effect::Blur);
        return;
    }
    // What is to be hidden must not show while there is no picture yet, or when a record is damaged.
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    drawMask(painter, area, Qt::gray);
    painter->restore();
}

void MosaicPaintItem::hideIn(ScenePicture &picture)
{
    const QRectF area = boundingRect() & mapRectFromScene(picture.area);
    if (!isValid() || area.isEmpty())
        return;
    const ScenePicture hidden = withEffect(picture);
    QPainter painter(&picture.image);
    painter.setWorldTransform(sceneTransform() * QTransform::fromTranslate(-picture.area.left(), -picture.area.top()));
    paintEffect(&painter, area, hidden, m_effect);
}

void MosaicPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;
    updateEffectPicture();
    paintEffect(painter, option->exposedRect, m_picture, m_pictureEffect);

    if (showsBoxGuide())
        drawBoxGuide(painter, rect());
    SimplePaintItem::paint(painter, option, widget);
}
