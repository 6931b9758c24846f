#include "paster/placekeeper.h"

#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/desktoplayout.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QEvent>

#include <cmath>

namespace {

// Of the desktop's own rounding, for a scale such as 1.5
bool isNearly(const QRect &a, const QRect &b)
{
    constexpr int rounding = 2;
    return std::abs(a.left() - b.left()) <= rounding && std::abs(a.top() - b.top()) <= rounding &&
           std::abs(a.right() - b.right()) <= rounding && std::abs(a.bottom() - b.bottom()) <= rounding;
}

// By which the pixels of the program have got smaller there
double growth(const Monitor &former, const Monitor &present)
{
    constexpr double rounding = 0.01; // of the desktop, for a scale such as 1.5
    const double factor = former.pixelSize / present.pixelSize;
    return std::abs(factor - 1) < rounding ? 1.0 : factor;
}

// KWin may take a window for as large as it is about to be, and leave it as it is then.
void insistOnGeometry(QWidget *window)
{
    constexpr int difference = 8;
    if (!window->isVisible())
        return;
    if (isWaylandSession() && isKdeDesktop())
        moveResizeNativeWindow(window, window->geometry().adjusted(0, 0, difference, difference));
    moveResizeNativeWindow(window, window->geometry());
}

} // namespace

PlaceKeeper::PlaceKeeper(Paster *window) : QObject(window), m_window(window)
{
    window->installEventFilter(this);
    connect(DesktopLayout::instance(), &DesktopLayout::rested, this, &PlaceKeeper::notePlace);
    connect(DesktopLayout::instance(), &DesktopLayout::changed, this, &PlaceKeeper::followLayout);
    DesktopLayout::instance()->expectMore();
}

bool PlaceKeeper::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Move || event->type() == QEvent::Resize)
        DesktopLayout::instance()->expectMore();
    return QObject::eventFilter(watched, event);
}

void PlaceKeeper::notePlace()
{
    if (isWaylandSession())
        m_window->ensureOnScreen(); // it may have been kept at another scale
    m_place = place();
}

std::optional<PinPlace> PlaceKeeper::place() const
{
    const QRect image = m_window->imageGlobalRect();
    const bool isMovedByDesktop = DesktopLayout::instance()->isChanging() || isNearly(image, m_returned);
    std::optional<PinPlace> place = m_place && isMovedByDesktop ? m_place : placeOf(image);
    if (place)
        place->interfaceScale = uiScale;
    return place;
}

std::optional<PinPlace> PlaceKeeper::placeOf(const QRect &image) const
{
    const Monitor *const monitor = DesktopLayout::instance()->layout().nearestTo(image.center());
    if (!monitor)
        return std::nullopt;
    return PinPlace{image, m_window->state().zoom, *monitor};
}

void PlaceKeeper::followLayout(const ScreenLayout &former, const ScreenLayout &)
{
    const double formerScale = dpiScaleFactor(int(former.dpi));
    if (!m_place) {
        const int margin = PinGeometry::shadowMargin(formerScale);
        m_place = placeOf(m_window->geometry() - QMargins(margin, margin, margin, margin));
    }
    if (formerScale != uiScale)
        m_window->followScale(formerScale);
    bringBack();
}

void PlaceKeeper::bringBackTo(const PinPlace &place)
{
    m_place = place;
    if (place.interfaceScale != uiScale)
        m_window->followScale(place.interfaceScale);
    bringBack();
}

// The margin around the picture may have another size now. A picture on a monitor that is gone stays where it was, from
// where the tray menu brings it back; on Wayland desktops, which move it, it is brought back at once.
void PlaceKeeper::bringBack()
{
    if (!m_place)
        return;
    const Monitor *const monitor = DesktopLayout::instance()->layout().find(m_place->monitor.name);
    const Monitor &present = monitor ? *monitor : m_place->monitor;
    const double factor = growth(m_place->monitor, present);
    if (m_window->isThumbnail())
        m_window->resize(m_window->state().thumbnailRect.size());
    else
        m_window->setZoom(m_place->zoom * factor);
    const QPoint offset = m_place->image.topLeft() - m_place->monitor.geometry.topLeft();
    const int margin = PinGeometry::shadowMargin();
    m_window->move(present.geometry.topLeft() + offset * factor - QPoint(margin, margin));
    if (monitor || isWaylandSession()) {
        if (isInReach(m_place->image, m_place->monitor.geometry))
            m_window->bringIntoReach();
        else
            m_window->ensureOnScreen();
    }
    m_returned = m_window->imageGlobalRect();
    insistOnGeometry(m_window);
    if (!m_window->isPaintBarShown())
        return;
    m_window->updatePaintBar();
    insistOnGeometry(m_window->paintBar()->toolBarWindow());
    insistOnGeometry(m_window->paintBar()->paramBarWindow());
}
