#include "paintview/maskitem.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "snipper/areageometry.h"

// A thumbnail shows a part of the picture, just where it was on the screen.
void Paster::setThumbnail(bool on)
{
    if (on == m_pin.thumbnail && !m_loading)
        return;
    m_pin.thumbnail = on;
    if (!on) {
        leaveThumbnail();
        return;
    }
    updateMinSize();
    hidePaintBar(true, false, false);
    if (m_loading) {
        m_hoverAnchor = AnchorPos::Inside;
        resize(m_pin.thumbnailRect.size());
        applyThumbnailTransform();
        return;
    }
    m_pin.thumbnailTransform2 = transform().inverted() * viewportTransform();
    const QRect crop = m_selectionItem ? mapFromScene(m_selectionItem->maskRect()).boundingRect().adjusted(0, 0, -1, -1)
                                       : thumbnailRectAround(cursorPos());
    applyThumbnailRect(crop, {});
}

void Paster::leaveThumbnail()
{
    const QPoint topLeft = pos() - m_pin.thumbnailRect.topLeft();
    setGeometry({topLeft, pinGeometry().windowSize()});
    updateMinSize(); // it may be wider than the thumbnail
    updateViewRect(imageFrameRect());
    updateTransform(); // a window of the same size gets no resize event
    viewport()->update();
}

// The former thumbnail's size is kept.
QRect Paster::thumbnailRectAround(const QPoint &pos) const
{
    const int taken = 2 * (PinGeometry::shadowMargin() + PinGeometry::thumbnailFrameWidth());
    const PasterOptions *options = PasterOptions::instance();
    const QSize size = m_pin.thumbnailRect.isNull() ? QSize(options->thumbnailWidth, options->thumbnailHeight)
                                                    : m_pin.thumbnailRect.size() - QSize(taken, taken);
    return thumbnailCrop(this->size(), pos, size);
}

void Paster::applyThumbnailRect(const QRect &crop, const QPoint &offset)
{
    const QRect window = thumbnailWindowRect(crop, size());
    m_hoverAnchor = AnchorPos::Inside;
    m_pin.thumbnailRect = window.translated(offset);
    setGeometry(window.translated(pos()));
    updateThumbnailTransform();
    viewport()->update();
}

void Paster::updateThumbnailTransform()
{
    m_pin.thumbnailTransform1 =
        thumbnailTransform(pinGeometry().viewTransform(), m_pin.thumbnailTransform2, m_pin.thumbnailRect.topLeft());
    applyThumbnailTransform();
}

void Paster::applyThumbnailTransform()
{
    setTransformationAnchor(NoAnchor);
    setTransform(m_pin.thumbnailTransform1);
    setTransformationAnchor(AnchorViewCenter);
    resetScrollBars();
}

// The part that is shown follows the edge that is dragged.
void Paster::followResizedThumbnail()
{
    const QSize change = size() - m_pin.thumbnailRect.size();
    const Qt::Edges edges = edgesOfHandle(m_hoverAnchor);
    if (change.isNull() || !edges)
        return;
    const bool movesLeft = edges.testFlag(Qt::LeftEdge);
    const bool movesTop = edges.testFlag(Qt::TopEdge);
    m_pin.thumbnailRect.adjust(movesLeft ? -change.width() : 0, movesTop ? -change.height() : 0,
                               movesLeft ? 0 : change.width(), movesTop ? 0 : change.height());
    if (movesLeft || movesTop)
        updateThumbnailTransform();
}
