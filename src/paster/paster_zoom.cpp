#include "paster/paster.h"

void Paster::setZoom(double zoom, const Anchor &, bool)
{
    m_pin.zoom = pinGeometry().clampZoom(std::max(zoom, m_minZoom));
    resize(pinGeometry().windowSize());
    viewport()->update();
    emit stateChanged(false);
}

void Paster::deltaZoom(double delta, const Anchor &anchor, bool tips)
{
    setZoom(pinGeometry().steppedZoom(delta), anchor, tips);
}

void Paster::setZoomBulk(double zoom, const Anchor &anchor) { setZoom(zoom, anchor, true); }

void Paster::deltaZoomBulk(double delta, const Anchor &anchor) { deltaZoom(delta, anchor, true); }

void Paster::zoomBySteps(int, bool, const Anchor &) {}

double Paster::setImageOpacity(double opacity)
{
    m_pin.imageOpacity = qBound(PinState::lowestOpacity, opacity, 1.0);
    setOpacity(m_pin.imageOpacity);
    return m_pin.imageOpacity;
}

void Paster::deltaImageOpacity(double delta) { setImageOpacity(m_pin.imageOpacity + delta); }

void Paster::rotateImage(int) {}

void Paster::setMirroring(bool, bool) {}

void Paster::updateTransform()
{
    if (!m_pin.thumbnail)
        setTransform(pinGeometry().viewTransform());
}

void Paster::reset(const QPoint &) {}

void Paster::resetView(const QPointF &, double, double) {}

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
