#include "annotate/paintscene.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/x11/servergrab.h"
#include "platform/x11/x11helpers.h"
#include "ui/widgets/movielabel.h"
#include "utils/system/screens.h"

#include <optional>
#include <utility>

namespace {

int percent(double factor) { return qRound(100 * factor); }

QString zoomLine(double zoom) { return Paster::tr("Zoom: %1 %").arg(percent(zoom)); }

QString opacityLine(double opacity) { return Paster::tr("Opacity: %1 %").arg(percent(opacity)); }

} // namespace

// Zoom

void Paster::setZoom(double zoom, const Anchor &anchor, bool tips)
{
    if (m_pin.thumbnail)
        return;
    m_pin.zoom = pinGeometry().clampZoom(std::max(zoom, m_minZoom));
    setGeometry({anchor ? anchoredPosition(*anchor) : positionOnScreen(), pinGeometry().windowSize()});
    viewport()->update();
    if (tips)
        showTip(zoomLine(m_pin.zoom));
    emit stateChanged(false);
}

// Zooms in quick succession keep the first one's point, also when the pointer moves a little.
QPoint Paster::anchoredPosition(const QPointF &anchor)
{
    constexpr int pause = 500; // ms
    const int margin = PinGeometry::shadowMargin();
    if (!m_zoomAnchor || m_zoomAnchor->lastUse.hasExpired(pause)) {
        const QSizeF shown = imageRect().size();
        m_zoomAnchor = ZoomAnchor{pos() + anchor.toPoint(), QPointF((anchor.x() - margin) / shown.width(),
                                                                    (anchor.y() - margin) / shown.height())};
    }
    m_zoomAnchor->lastUse.start();
    const QSizeF size = pinGeometry().scaledSizeRounded();
    return m_zoomAnchor->global - QPoint(margin + qRound(size.width() * m_zoomAnchor->inImage.x()),
                                         margin + qRound(size.height() * m_zoomAnchor->inImage.y()));
}

QPoint Paster::positionOnScreen() const
{
    const QPoint margin(PinGeometry::shadowMargin(), PinGeometry::shadowMargin());
    const QRect image(pos() + margin, pinGeometry().scaledSizeRounded());
    return m_loading || screensRegion().intersects(image) ? pos() : keepRectOnScreen(image) - margin;
}

void Paster::deltaZoom(double delta, const Anchor &anchor, bool tips)
{
    setZoom(pinGeometry().steppedZoom(delta), anchor, tips);
}

void Paster::setZoomBulk(double zoom, const Anchor &anchor)
{
    zoomSelection(anchor, [zoom](Paster *window, const Anchor &own) { window->setZoom(zoom, own, true); });
}

void Paster::deltaZoomBulk(double delta, const Anchor &anchor)
{
    zoomSelection(anchor, [delta](Paster *window, const Anchor &own) { window->deltaZoom(delta, own, true); });
}

// The other windows zoom around their own centres when this one does around a point.
void Paster::zoomSelection(const Anchor &anchor, const std::function<void(Paster *, const Anchor &)> &zoom)
{
    const QList<Paster *> windows = isSelected() ? selectedWindows.reachedFrom(this) : QList<Paster *>{this};
    for (Paster *window : windows) {
        if (window->isMovie() || window->isThumbnail())
            continue;
        const bool keepsPoint = anchor && PasterOptions::instance()->zoomAtCursor;
        const Anchor center = keepsPoint ? Anchor(window->rect().center()) : Anchor();
        zoom(window, window == this ? anchor : center);
    }
}

// One notch of the wheel, or one press of a key
void Paster::zoomBySteps(int steps, bool changeOpacity, const Anchor &anchor)
{
    constexpr double opacityStep = 0.05;
    constexpr double speedStep = 50; // percent
    constexpr double zoomStep = 0.1;
    if (steps == 0)
        return;
    if (changeOpacity) {
        if (!isFlashing())
            selectedWindows.apply(this, [=](Paster *window) { window->deltaImageOpacity(opacityStep * steps); });
    } else if (isMovie()) {
        selectedWindows.apply(this, [=](Paster *window) { window->deltaMovieSpeed(speedStep * steps); });
    } else if (!m_pin.thumbnail) {
        deltaZoomBulk(zoomStep * steps, anchor);
    }
}

// Opacity

double Paster::setImageOpacity(double opacity)
{
    m_pin.imageOpacity = qBound(PinState::lowestOpacity, opacity, 1.0);
    setOpacity(m_pin.imageOpacity);
    return m_pin.imageOpacity;
}

void Paster::deltaImageOpacity(double delta)
{
    setImageOpacity(m_pin.imageOpacity + delta);
    showTip(opacityLine(m_pin.imageOpacity));
}

// Turning

void Paster::rotateImage(int delta)
{
    m_pin.rotation = (m_pin.rotation + delta + 360) % 360;
    std::optional<ServerGrab> grab;      // nobody sees the former picture in the turned window
    if (paintScene()->items().isEmpty()) // effects may ask the X server on a connection of their own
        grab.emplace();
    setMinimumSize(1, 1);
    QRect turned(QPoint(), pinGeometry().windowSize());
    turned.moveCenter(geometry().center());
    setGeometry(turned);
    if (!m_loading)
        ensureOnScreen();
    emit rotationChanged();
    viewport()->repaint();
    grab.reset();
    emit stateChanged(false);
}

void Paster::setMirroring(bool x, bool y)
{
    if (!m_loading && m_pin.mirroredX == x && m_pin.mirroredY == y)
        return;
    m_pin.mirroredX = x;
    m_pin.mirroredY = y;
    emit mirroringChanged();
    emit stateChanged(false);
}

void Paster::updateTransform()
{
    if (!m_pin.thumbnail)
        setTransform(pinGeometry().viewTransform());
}

// Reset

// Back to the default view; from there to what was before.
void Paster::reset(const QPoint &clickPos)
{
    if (m_pin.thumbnail) {
        if (PasterOptions::instance()->resetOnThumbnail)
            setThumbnail(false);
        return;
    }
    if (m_pin.zoom == m_pin.defaultZoom) {
        resetView(clickPos, m_pin.zoomBeforeReset, m_pin.opacityBeforeReset);
        return;
    }
    m_pin.zoomBeforeReset = m_pin.zoom;
    m_pin.opacityBeforeReset = m_pin.imageOpacity;
    resetView(clickPos, -1, -1);
}

void Paster::resetView(const QPointF &anchor, double zoom, double opacity)
{
    QStringList changes;
    if (isMovie()) {
        m_movieLabel->resetSpeed();
        changes << tr("Speed: %1 %").arg(100);
    } else {
        setMirroring(false, false);
    }
    if (zoom < 0)
        setZoom(m_pin.defaultZoom, anchor);
    else if (zoom != m_pin.zoom)
        deltaZoom(zoom - m_pin.zoom, anchor);
    changes << zoomLine(m_pin.zoom);
    const double wantedOpacity = opacity < 0 ? 1.0 : opacity;
    if (isFlashing())
        m_pin.imageOpacity = wantedOpacity; // the end of the flash applies it
    else
        setImageOpacity(wantedOpacity);
    changes << opacityLine(m_pin.imageOpacity);
    showTip(changes.join(QLatin1Char('\n')));
    emit stateChanged(true);
}

// A new picture begins as it is.
void Paster::reset()
{
    m_pin.mirroredX = false;
    m_pin.mirroredY = false;
    m_pin.rotation = 0;
    m_pin.defaultZoom = 1.0;
    setImageOpacity(1.0);
    setMinimumSize(1, 1);
    m_minZoom = pinGeometry().minZoom();
    setZoom(m_pin.defaultZoom);
    updateMinSize();
    updateTransform();
}
