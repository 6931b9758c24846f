#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/filters/imagefilters.h"
#include "ui/theme/themer.h"
#include "ui/widgets/movielabel.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/screens.h"

#include <QDateTime>
#include <QMovie>
#include <QPaintEvent>
#include <QPainter>
#include <QScreen>

#include <utility>

namespace {

// What is repeated behind a picture that can be seen through
QImage backgroundTile(const PinState &pin)
{
    constexpr double boardCell = 20;
    if (pin.backgroundMode == 2 || pin.backgroundMode == 3)
        return checkerBoardPixmap(scaled(boardCell), pin.backgroundMode == 2).toImage();
    QImage tile(1, 1, QImage::Format_ARGB32);
    tile.fill(pin.backgroundMode == 4 ? pin.backgroundColor : QColor(0, 0, 0, 1)); // just enough to take clicks
    return tile;
}

QImage shownAs(const PinState &pin, const QImage &image)
{
    return pin.grayscale ? grayscaleImage(image) : pin.inverted ? invertImage(image) : image;
}

} // namespace

// Geometry

PinGeometry Paster::pinGeometry() const
{
    const int wanted = Settings::instance()->value(keys::pasteMaxWindowSize).toInt();
    return {imageFrameRect().size(),
            m_pin.zoom,
            m_pin.rotation,
            m_pin.mirroredX,
            m_pin.mirroredY,
            m_pin.thumbnail,
            std::max(wanted, PinGeometry::smallestSide())};
}

QRect Paster::imageFrameRect() const
{
    if (isMovie())
        return m_movieLabel->movie()->frameRect();
    const QSizeF size = m_image.deviceIndependentSize();
    return {0, 0, int(size.width()), int(size.height())};
}

QRect Paster::imageRect() const
{
    const int margin = pinGeometry().margin();
    return rect().adjusted(margin, margin, -margin, -margin);
}

QRect Paster::imageGlobalRect() const
{
    const int margin = PinGeometry::shadowMargin();
    return geometry().adjusted(margin, margin, -margin, -margin);
}

// In a thumbnail the whole picture reaches beyond the window.
QRect Paster::imageViewRect() const
{
    if (!m_pin.thumbnail)
        return imageRect();
    const int margin = PinGeometry::shadowMargin();
    return {QPoint(margin, margin) - m_pin.thumbnailRect.topLeft(), pinGeometry().scaledSizeRounded()};
}

QRectF Paster::paintAreaInScene() const { return mapToScene(imageRect()).boundingRect(); }

void Paster::moveImageTo(const QPoint &topLeft)
{
    const int margin = pinGeometry().margin();
    move(topLeft - QPoint(margin, margin));
}

void Paster::moveImageCenterTo(const QPoint &center)
{
    const QSize size = pinGeometry().scaledSizeRounded();
    moveImageTo(center - QPoint((size.width() - 1) >> 1, (size.height() - 1) >> 1));
}

void Paster::centerOnScreen()
{
    if (const QScreen *screen = screenNearestTo({0, 0}))
        moveImageCenterTo(screen->geometry().center());
}

bool Paster::isOffScreen() const { return !screensRegion().intersects(imageRect().translated(pos())); }

bool Paster::ensureOnScreen()
{
    if (!isOffScreen())
        return false;
    moveImageTo(keepRectOnScreen(imageRect().translated(pos())));
    return true;
}

void Paster::updateMinSize()
{
    m_minZoom = pinGeometry().minZoom();
    setMinimumSize(pinGeometry().minWindowSize());
}

void Paster::resizeEvent(QResizeEvent *event)
{
    PaintView::resizeEvent(event);
    clearMaximizedState(this);
    m_lastMoveTime = QDateTime::currentMSecsSinceEpoch();
    if (m_pin.thumbnail)
        return;
    m_pin.zoom = pinGeometry().fitZoom(imageRect().size());
    updateTransform();
    if (isPaintBarShown())
        updatePaintBar();
}

void Paster::updateHoverAnchor() { m_hoverAnchor = AnchorPos::Inside; }

bool Paster::isDragMove() const
{
    return !m_editing && (m_hoverAnchor == AnchorPos::Inside || m_hoverAnchor == AnchorPos::NoAnchor);
}

// Painting

void Paster::updateScenePicture(bool clearScene)
{
    paintScene()->setBackgroundImage(shownAs(m_pin, m_image), clearScene);
    updateViewRect(imageFrameRect());
    viewport()->update();
}

bool Paster::smoothTransform() const { return m_pin.smoothScaling && isShownResized(); }

void Paster::drawBackgroundLayer(QPainter *painter, const QRectF &rect)
{
    if (m_pin.backgroundMode == 0)
        return;
    painter->save();
    painter->setClipRect(paintAreaInScene());
    painter->fillRect(rect, shownAs(m_pin, backgroundTile(m_pin)));
    painter->restore();
}

void Paster::paintEvent(QPaintEvent *event)
{
    PaintView::paintEvent(event);
    event->accept();
}

void Paster::drawForeground(QPainter *painter, const QRectF &rect)
{
    drawRoundedCorners(painter);
    const bool isOnScreen = painter->device() == viewport() || painter->device() == this;
    if (isOnScreen) {
        painter->save();
        painter->resetTransform();
        painter->setClipping(false);
        drawFrame(painter);
        painter->restore();
    }
    PaintView::drawForeground(painter, rect);
}

void Paster::drawRoundedCorners(QPainter *) const {}

void Paster::drawFrame(QPainter *painter)
{
    if (m_pin.shadowShown) {
        const bool isActive = isActiveWindow() && !m_pin.clickThrough;
        ImageDecoration decoration;
        decoration.shadowWidth = PinGeometry::shadowMargin();
        decoration.cornerRadius = m_pin.thumbnail ? 0 : qRound(m_pin.cornerRadius * m_pin.zoom);
        decoration.shadowColor = isActive ? Themer::themeColor() : Themer::shadowColor();
        drawDropShadow(painter, decoration);
    }
    if (isSelected())
        drawSelectionMarker(painter);
    if (m_pin.thumbnail && !isFlashing())
        drawThumbnailFrame(painter);
}

void Paster::drawSelectionMarker(QPainter *) const {}

void Paster::drawThumbnailFrame(QPainter *) const {}

QPixmap Paster::grabRegion(const QRect &rect) { return grab(rect.isValid() ? rect : imageRect()); }
