/*
 * Keeps the handle items in step with the selected area and its border. Creation adds them to the
 * scene and then runs the same path as later moves: follow decides on visibility, places the
 * markers and refreshes radius and colour. The settings and the border item are read anew each
 * time, so no copies of them can go stale.
 */
#include "snipper/areamarkers.h"

#include "paintview/maskitem.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/axisitems.h"
#include "snipper/overlayorder.h"
#include "utils/system/screens.h"

#include <QGraphicsScene>

AreaMarkers::AreaMarkers(QGraphicsScene *scene, const MaskItem *border) : m_scene(scene), m_border(border) {}

void AreaMarkers::create(const QRect &area)
{
    if (!m_markers.isEmpty())
        return;
    // Needs the handles to be consecutive in AnchorPos, the four corners first and Left at the
    // end.
    for (int anchor = AnchorPos::TopLeft; anchor <= AnchorPos::Left; ++anchor) {
        auto *marker = new MarkerItem(AnchorPos(anchor));
        marker->setZValue(overlayorder::markers);
        marker->setInMagnifier(m_inMagnifier);
        m_scene->addItem(marker);
        m_markers.append(marker);
    }
    updateLook();
    follow(area, area);
}

void AreaMarkers::remove()
{
    qDeleteAll(m_markers);
    m_markers.clear();
}

void AreaMarkers::setInMagnifier(bool on)
{
    m_inMagnifier = on;
    for (MarkerItem *marker : std::as_const(m_markers))
        marker->setInMagnifier(on);
}

void AreaMarkers::follow(const QRect &shown, const QRect &area)
{
    if (m_markers.isEmpty())
        return;
    // Small areas have no room for markers.
    const int threshold = Settings::instance()->value(keys::snipAnchorsThreshold).toInt();
    const auto hasRoom = [threshold](const QRect &rect) {
        return rect.width() >= threshold && rect.height() >= threshold;
    };
    // On the way to another area they stay, but don't come up.
    const bool isVisible = hasRoom(shown) && (shown == area || (m_markers.last()->isVisible() && hasRoom(area)));
    setVisible(isVisible);
    if (!isVisible)
        return;
    for (MarkerItem *marker : std::as_const(m_markers))
        marker->updatePos(shown, m_border->borderWidth * 0.5);
    // Must follow the moves, as the radius depends on the screen at each marker's position.
    updateLook();
}

void AreaMarkers::setVisible(bool isVisible)
{
    for (MarkerItem *marker : std::as_const(m_markers)) {
        const bool isOnRoundedCorner = m_border->cornerRadius() > 0 && marker->anchor() <= AnchorPos::BottomLeft;
        marker->setVisible(isVisible && !isOnRoundedCorner);
    }
}

void AreaMarkers::updateLook()
{
    for (MarkerItem *marker : std::as_const(m_markers)) {
        // Taking off the offset gives the point on the area itself, which decides the screen.
        marker->setRadius(radiusAt((marker->pos() - marker->anchorOffset()).toPoint()));
        marker->setColor(m_border->borderColor);
    }
}

double AreaMarkers::radiusAt(const QPoint &globalPos) const
{
    constexpr double smallestRadius = 4.5;
    constexpr double radiusToBorder = 1.4;
    // At scale 1, a border of 2 gives 2.8, so 4.5 is used; a border of 4 gives 5.6.
    return qMax(smallestRadius * uiScaleOf(screenNearestTo(globalPos)), m_border->borderWidth * radiusToBorder);
}
