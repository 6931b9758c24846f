/*
 * Lays out a pinned window around its picture and paints it. Margins and sizes are derived from a
 * PinGeometry that is built anew from m_pin at each call, while resizeEvent() goes the other way
 * and computes the zoom from the window's size. paintEvent() sets a flag that tells painting the
 * window from rendering into an image. The background layer lies below the picture, and
 * drawForeground() adds corners and frame. Where the window can't be translucent, opaqueArea()
 * gives its shape, and an edge and an opaque ground take the place of shadow and transparency.
 */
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
#include "utils/system/inputhelpers.h"
#include "utils/system/mimemap.h"
#include "utils/system/screens.h"

#include <QGuiApplication>
#include <QMovie>
#include <QPaintEvent>
#include <QPainter>
#include <QPainterPath>
#include <QScopedValueRollback>
#include <QScreen>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// What is repeated behind a picture that can be seen through
QImage backgroundTile(const PinState &pin)
{
    constexpr double boardCell = 20;
    if (pin.backgroundMode == 2 || pin.backgroundMode == 3)
        return checkerBoardPixmap(scaled(boardCell), pin.backgroundMode == 2).toImage();
    // One pixel will do for a uniform colour, since the brush repeats it.
    QImage tile(1, 1, QImage::Format_ARGB32);
    tile.fill(pin.backgroundMode == 4 ? pin.backgroundColor : QColor(0, 0, 0, 1)); // just enough to take clicks
    return tile;
}

// Only pixels that lie inside as a whole
QRegion roundedRegion(const QRect &rect, int radius)
{
    // Starts with the full-width rows between the corners, and the loop adds one row at the top
    // and one at the bottom each time. For radius 10, row 0 is inset by 10, and row 4 by 10 -
    // sqrt(100 - 36) = 2. The root is rounded down, which makes the inset larger rather than
    // smaller.
    QRegion region = rect.adjusted(0, radius, 0, -radius);
    for (int row = 0; row < radius; ++row) {
        const int height = radius - row; // above the centre of the circle
        const int inset = radius - int(std::sqrt(radius * radius - height * height));
        region += QRect(rect.x() + inset, rect.top() + row, rect.width() - 2 * inset, 1);
        region += QRect(rect.x() + inset, rect.bottom() - row, rect.width() - 2 * inset, 1);
    }
    return region;
}

int edgeWidth() { return scaled(1); }

// Keeps an outer line parallel to the corner: radius 10 with a width of 1 gives 11. Square corners
// stay square.
int radiusAround(int radius, int width) { return radius > 0 ? radius + width : 0; }

QImage shownAs(const PinState &pin, const QImage &image)
{
    // Grayscale wins if both are set, though processImage() turns one off when it turns on the
    // other.
    return pin.grayscale ? grayscaleImage(image) : pin.inverted ? invertImage(image) : image;
}

// On which the visible parts of the picture stand out
QColor contrastingColor(const QImage &picture)
{
    constexpr int middle = 127;
    // Scaling down to a single pixel averages the picture. A white one gives 255 and so the dark
    // ground, a black one gives 0 and so white.
    const QImage average = picture.scaled({1, 1}, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return qGray(average.pixelColor(0, 0).rgb()) > middle ? QColor(32, 32, 32) : QColor(Qt::white);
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
    // The size before zoom and rotation, in device-independent pixels and cut to integers: 301
    // pixels at ratio 2 give 150.
    const QSizeF size = m_image.deviceIndependentSize();
    return {0, 0, int(size.width()), int(size.height())};
}

QRect Paster::imageRect() const
{
    // This margin includes the frame of a thumbnail, unlike that in imageGlobalRect(), which
    // leaves off just the shadow.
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
    // thumbnailRect is the visible part in coordinates of the zoomed picture. With a margin of 10
    // and a part that begins at (30, 40), the whole picture begins at (-20, -30) in the window.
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
    // Matches QRect::center(), which rounds down: a picture 100 wide has its centre 49 to the
    // right of its left edge. The size comes from the pin's state, not from the window's present
    // size.
    moveImageTo(center - QPoint((size.width() - 1) >> 1, (size.height() - 1) >> 1));
}

void Paster::centerOnScreen()
{
    if (const QScreen *screen = screenNearestTo({0, 0}))
        moveImageCenterTo(screen->geometry().center());
}

// A single pixel on a screen is enough to count as visible; bringIntoReach() asks isInReach()
// instead, screen by screen.
bool Paster::isOffScreen() const { return !screensRegion().intersects(imageRect().translated(pos())); }

bool Paster::ensureOnScreen()
{
    if (!isOffScreen())
        return false;
    moveImageTo(keepRectOnScreen(imageRect().translated(pos())));
    return true;
}

void Paster::bringIntoReach()
{
    const QRect image = imageRect().translated(pos());
    const QList<QScreen *> screens = QGuiApplication::screens();
    if (std::none_of(screens.cbegin(), screens.cend(),
                     [&image](const QScreen *screen) { return isInReach(image, screen->geometry()); }))
        moveImageTo(keepRectOnScreen(image));
}

// The margin and the frame around the picture have another width now.
void Paster::followScale(double former)
{
    updateMinSize();
    setMaximumSize(pinGeometry().maxWindowSize());
    updateTransform();
    // The part is adapted even while the window isn't a thumbnail, so that it fits when it is used
    // again.
    if (m_pin.thumbnailRect.isNull())
        return;
    // The top left corner moves by the frame alone, since imageViewRect() adds the shadow margin
    // itself. If the frame grows from 4 to 8 and the margin from 10 to 20, (30, 40) becomes (26,
    // 36) and the size grows by 28. The picture then starts 14 further in, just as imageRect()
    // does, and the same part stays visible.
    const int frame = PinGeometry::thumbnailFrameWidth() - PinGeometry::thumbnailFrameWidth(former);
    const int around = frame + PinGeometry::shadowMargin() - PinGeometry::shadowMargin(former);
    m_pin.thumbnailRect = {m_pin.thumbnailRect.topLeft() - QPoint(frame, frame),
                           m_pin.thumbnailRect.size() + QSize(2 * around, 2 * around)};
    if (m_pin.thumbnail)
        updateThumbnailTransform();
}

void Paster::updateMinSize()
{
    m_minZoom = pinGeometry().minZoom();
    setMinimumSize(pinGeometry().minWindowSize());
}

void Paster::resizeEvent(QResizeEvent *event)
{
    // Set first, so that what follows in this event gets the new zoom from pinGeometry(). Resizing
    // a thumbnail changes the visible part and leaves the zoom alone.
    if (!m_pin.thumbnail)
        m_pin.zoom = pinGeometry().fitZoom(imageRect().size());
    PaintView::resizeEvent(event);
    updatePlacing();
    clearMaximizedState(this);
    if (m_pin.thumbnail) {
        followResizedThumbnail();
        return;
    }
    updateTransform();
    if (isPaintBarShown())
        updatePaintBar();
}

// Without a compositor the margin would be black, and what is cut off at the corners. An edge takes the place of the
// shadow: else a pinned image that lies where it was snipped couldn't be seen.
QRegion Paster::opaqueArea() const
{
    if (isCompositingActive())
        return rect();
    return roundedRegion(solidRect(), radiusAround(shownCornerRadius(), m_pin.shadowShown ? edgeWidth() : 0));
}

QRect Paster::solidRect() const
{
    // With the shadow on, the area is one edge wider than the picture on all sides. drawFrame()
    // fills that strip with the ring, so both have to use the same width.
    const int margin = PinGeometry::shadowMargin() - (m_pin.shadowShown ? edgeWidth() : 0);
    return rect().adjusted(margin, margin, -margin, -margin);
}

// The handle below the cursor. Beside the picture there are some only where a shadow shows that there is more to it.
void Paster::updateHoverAnchor(const QPoint &pos)
{
    constexpr double grabBand = 6;
    constexpr double innerGrabBand = 4;
    if (m_editing)
        return;
    const bool isFixed = Settings::instance()->value(keys::pasteDisableFrameResize).toBool();
    // When the window's shape leaves out its corner point, the margin can't be clicked. The band
    // for grabbing then reaches into the picture instead.
    const bool isCut = !mask().isEmpty() && !mask().contains(QPoint()); // there is nothing beside the picture
    const int inner = isCut ? scaled(innerGrabBand) : 0;
    const int outer = m_pin.shadowShown ? scaled(grabBand) : -1;
    m_hoverAnchor = isFixed ? AnchorPos::Inside : areaAnchorAt(imageRect(), pos, inner, outer);
    setCursor(cursorForAnchor(m_hoverAnchor));
}

bool Paster::isDragMove() const
{
    // With resizing disabled the anchor is Inside everywhere, so the window can be dragged from
    // its edges too.
    return !m_editing && (m_hoverAnchor == AnchorPos::Inside || m_hoverAnchor == AnchorPos::NoAnchor);
}

// Painting

void Paster::updateScenePicture(bool clearScene)
{
    // The ground was chosen for the former picture and tones. groundOnScreen() picks a new one at
    // the next painting that needs it.
    m_ground.reset();
    paintScene()->setBackgroundImage(shownAs(m_pin, m_image), clearScene);
    updateViewRect(imageFrameRect());
    viewport()->update();
}

// At its natural size a picture is drawn without smoothing, which could only blur its pixels.
bool Paster::smoothTransform() const { return m_pin.smoothScaling && isShownResized(); }

void Paster::drawBackgroundLayer(QPainter *painter, const QRectF &rect)
{
    const QColor ground = groundOnScreen();
    if (m_pin.backgroundMode == 0 && !ground.isValid())
        return;
    painter->save();
    // The picture of a thumbnail is larger than what is visible of it, so its background would
    // spill into frame and margin without the clip.
    painter->setClipRect(paintAreaInScene());
    // The ground takes precedence over the tile. The tile is given the tones of the picture, so an
    // inverted picture has an inverted background.
    if (ground.isValid())
        painter->fillRect(rect, ground);
    else
        painter->fillRect(rect, shownAs(m_pin, backgroundTile(m_pin)));
    painter->restore();
}

// Without a compositor nothing shines through the picture, it would be black there. Invalid when none is needed.
QColor Paster::groundOnScreen()
{
    constexpr int firstOpaqueMode = 2;
    constexpr QSize mostSamples(256, 256);
    // The flag is set during paintEvent() only, so rendered images keep their transparency. Modes
    // from 2 on bring a background of their own.
    if (!m_isPaintingScreen || testAttribute(Qt::WA_TranslucentBackground) || m_pin.backgroundMode >= firstOpaqueMode)
        return {};
    // An invalid colour is stored as well, so an opaque picture isn't searched for transparent
    // pixels at every painting. For a movie, the frame shown at that moment decides until the next
    // reset.
    if (!m_ground) {
        const QImage picture = isMovie() ? m_movieLabel->movie()->currentImage() : m_image;
        const QSize size = picture.size().boundedTo(mostSamples);
        m_ground = hasTransparentPixel(picture) ? contrastingColor(shownAs(m_pin, picture.scaled(size))) : QColor();
    }
    return *m_ground;
}

void Paster::paintEvent(QPaintEvent *event)
{
    const QScopedValueRollback painting(m_isPaintingScreen, true);
    PaintView::paintEvent(event);
    event->accept();
}

void Paster::drawForeground(QPainter *painter, const QRectF &rect)
{
    const bool isOnScreen = painter->device() == viewport() || painter->device() == this;
    // Has to happen before the frame is drawn, because the cleared squares reach one unit beyond
    // the picture and would take bits of the frame with them.
    if (!isOnScreen || testAttribute(Qt::WA_TranslucentBackground)) // else they aren't in the window's shape
        drawRoundedCorners(painter);
    if (isOnScreen) {
        painter->save();
        // The frame is measured in window coordinates and lies outside the picture, so neither the
        // view's transformation nor its clipping may apply.
        painter->resetTransform();
        painter->setClipping(false);
        drawFrame(painter);
        painter->restore();
    }
    PaintView::drawForeground(painter, rect);
}

void Paster::drawRoundedCorners(QPainter *painter) const
{
    const QRectF image = imageFrameRect();
    const int radius = isMovie() ? 0 : clampCornerRadius(m_pin.cornerRadius, int(image.width()), int(image.height()));
    if (radius <= 0)
        return;
    QPainterPath rounded;
    rounded.addRoundedRect(image, radius, radius);
    QPainterPath corners;
    // Covers the corners and a rim of one unit around them, so that no smoothed remains are left
    // at the edge. With radius 10 the first square runs from -1 to 10, where the curve meets the
    // straight side.
    const QSizeF square(radius + 1, radius + 1);
    const QRectF beyond = image.adjusted(-1, -1, 1, 1);
    for (const QPointF &topLeft : {beyond.topLeft(), QPointF(beyond.right() - square.width(), beyond.top()),
                                   QPointF(beyond.left(), beyond.bottom() - square.height()),
                                   QPointF(beyond.right() - square.width(), beyond.bottom() - square.height())})
        corners.addRect({topLeft, square});
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    // Clear erases the alpha whatever the colour of the fill, so the target needs an alpha
    // channel.
    painter->setCompositionMode(QPainter::CompositionMode_Clear);
    painter->fillPath(corners.subtracted(rounded), Qt::black);
    painter->restore();
}

int Paster::shownCornerRadius() const
{
    const QSize image = imageFrameRect().size();
    const int radius = isMovie() ? 0 : clampCornerRadius(m_pin.cornerRadius, image.width(), image.height());
    // In pixels of the window: radius 8 at zoom 1.5 gives 12. A thumbnail shows a part of the
    // picture, and that has square corners.
    return m_pin.thumbnail ? 0 : qRound(radius * m_pin.zoom);
}

void Paster::drawFrame(QPainter *painter)
{
    if (isFlashing())
        drawFlashFrame(painter);
    if (m_pin.shadowShown) {
        // A window that lets clicks through is drawn as inactive even when it has the focus.
        const bool isActive = isActiveWindow() && !m_pin.clickThrough;
        ImageDecoration decoration;
        decoration.shadowWidth = PinGeometry::shadowMargin();
        decoration.cornerRadius = shownCornerRadius();
        decoration.shadowColor = isActive ? Themer::themeColor() : Themer::shadowColor();
        if (testAttribute(Qt::WA_TranslucentBackground))
            drawDropShadow(painter, decoration);
        else
            drawRoundedRing(painter, solidRect(), edgeWidth(), decoration.shadowColor,
                            radiusAround(decoration.cornerRadius, edgeWidth()));
    }
    if (isSelected())
        drawSelectionMarker(painter);
    if (m_pin.thumbnail && !isFlashing())
        drawThumbnailFrame(painter);
}

void Paster::updateFrame()
{
    // Repaints the rim deep enough to include the rounded corners: with a shown radius of 12, the
    // outer 13 pixels of the picture are included.
    const int inside = std::max(scaled(1), shownCornerRadius()) + 1;
    viewport()->update(QRegion(rect()) - imageRect().adjusted(inside, inside, -inside, -inside));
}

void Paster::drawFlashFrame(QPainter *painter) const
{
    static const QList<QColor> colors{Qt::red, QColor(255, 201, 14), QColor(85, 213, 85)};
    // In a thumbnail the flash takes the place of the coloured frame, which drawFrame() leaves out
    // meanwhile. A step beyond the three colours draws transparently.
    const int thumbnailFrame = m_pin.thumbnail ? PinGeometry::thumbnailFrameWidth() : 0;
    const QRect frame = imageRect().adjusted(-thumbnailFrame, -thumbnailFrame, thumbnailFrame, thumbnailFrame);
    drawRoundedRing(painter, frame, std::max(thumbnailFrame, scaled(1)), colors.value(m_flashStep, Qt::transparent),
                    shownCornerRadius());
}

void Paster::drawSelectionMarker(QPainter *painter) const
{
    constexpr double leg = 20;
    const QRect image = imageRect();
    // Half the shorter side is the limit, so on a picture of 30 x 200 the legs are at most 15
    // long.
    const int side = std::min(scaled(leg), std::min(image.width(), image.height()) / 2);
    const QPoint corner = image.topLeft();
    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setPen(Qt::NoPen);
    painter->setBrush(Themer::themeColor());
    painter->drawPolygon(QPolygon{corner, corner + QPoint(side, 0), corner + QPoint(0, side)});
    painter->restore();
    if (!m_pin.thumbnail)
        drawRoundedRing(painter, image, scaled(1), Themer::themeColor(), shownCornerRadius());
}

// A colour shows itself, everything else four colours.
void Paster::drawThumbnailFrame(QPainter *painter) const
{
    const int margin = PinGeometry::shadowMargin();
    const QRect frame = rect().adjusted(margin, margin, -margin, -margin);
    const QSize half = frame.size() / 2;
    const QRect topLeft(frame.topLeft(), half);
    // The first pixel after the top left part. The other parts begin or end at it, so they meet
    // without gap or overlap even when the size is odd: for a frame from 10 to 109, the left parts
    // end at 59 and the right ones begin at 60.
    const QPoint center = topLeft.bottomRight() + QPoint(1, 1);
    QList<std::pair<QRect, QColor>> parts{
        {topLeft, QColor(77, 144, 254)},
        {QRect(QPoint(center.x(), frame.top()), QPoint(frame.right(), center.y() - 1)), QColor(255, 199, 0)},
        {QRect(center, frame.bottomRight()), QColor(128, 195, 66)},
        {QRect(QPoint(frame.left(), center.y()), QPoint(center.x() - 1, frame.bottom())), QColor(233, 66, 66)}};
    if (m_pin.sourceKind == PasteKind::Color)
        parts = {{frame, m_pin.mimeMap.value(mimetypes::color).value<QColor>()}};

    painter->save();
    // Leaves out the picture, which is painted already and would be covered by the four parts.
    painter->setClipRegion(QRegion(frame) - imageRect());
    for (auto &[part, color] : parts) {
        // Fades the frame along with the picture.
        color.setAlphaF(float(m_pin.imageOpacity));
        painter->fillRect(part, color);
    }
    painter->restore();
}

// What the colour picker shows: the picture without the frame, as it is on the screen.
QPixmap Paster::grabRegion(const QRect &rect)
{
    // An invalid rectangle stands for the whole picture.
    const QRect source = rect.isValid() ? rect : imageRect();
    if (source.isEmpty())
        return {};
    const double ratio = isMovie() ? 1.0 : m_image.devicePixelRatio();
    QPixmap pixmap((QSizeF(source.size()) * ratio).toSize());
    pixmap.setDevicePixelRatio(ratio);
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    painter.setRenderHints(renderHints());
    // A movie's frame is copied directly, so the region is shifted from window coordinates to
    // those of the frame. Other pictures go through render(), where drawForeground() leaves out
    // shadow and frame because the device is a pixmap.
    if (isMovie())
        painter.drawPixmap(QPoint(), m_movieLabel->movie()->currentPixmap(), source.translated(-imageRect().topLeft()));
    else
        render(&painter, QRectF(QPointF(), source.size()), source);
    return pixmap;
}
