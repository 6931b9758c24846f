#include "paster/placekeeper.h"

#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/desktoplayout.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QEvent>
#include <QScreen>

#include <cmath>

namespace {

// Of the desktop's own rounding, for a scale such as 1.5
bool isNearly(const QRect &a, const QRect &b)
{
    constexpr int rounding = 2;
    return std::abs(a.left() - b.left()) <= rounding && std::abs(a.top() - b.top()) <= rounding &&
           std::abs(a.right() - b.right()) <= rounding && std::abs(a.bottom() - b.bottom()) <= rounding;
}

// By which a monitor has got finer; 1 when it was only turned, or shows other pixels.
double growth(const QRect &former, const QRect &present)
{
    constexpr double rounding = 0.01;
    const double factor =
        std::sqrt(double(present.width()) * present.height() / (double(former.width()) * former.height()));
    return std::abs(factor - 1) < rounding || !isWaylandSession() ? 1.0 : factor;
}

QPoint scaledInto(const QRect &present, const QRect &former, const QPoint &point)
{
    const QPoint offset = point - former.topLeft();
    if (!isWaylandSession())
        return present.topLeft() + offset;
    return present.topLeft() +
           QPoint(offset.x() * present.width() / former.width(), offset.y() * present.height() / former.height());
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
    const QRect image = m_window->imageGlobalRect();
    if (!isNearly(image, m_returned))
        m_place = placeOf(image);
}

std::optional<PlaceKeeper::Place> PlaceKeeper::placeOf(const QRect &image) const
{
    const QScreen *screen = screenNearestTo(image.center());
    if (!screen)
        return std::nullopt;
    return Place{image, m_window->state().zoom, DesktopLayout::instance()->nameOf(screen), screen->geometry()};
}

// The margin around the picture has the size of the former scale. A picture on a monitor that is gone stays where it
// was, from where the tray menu brings it back; what Wayland desktops have moved is brought back at once.
void PlaceKeeper::followLayout(const ScreenLayout &former, const ScreenLayout &present)
{
    const double formerScale = dpiScaleFactor(int(former.dpi));
    if (!m_place) {
        const int margin = PinGeometry::shadowMargin(formerScale);
        m_place = placeOf(m_window->geometry() - QMargins(margin, margin, margin, margin));
    }
    if (formerScale != uiScale)
        m_window->followScale(formerScale);
    if (!m_place)
        return;
    const QRect monitor = present.geometryOf(m_place->monitor);
    const QRect screen = monitor.isValid() ? monitor : m_place->monitorGeometry;
    if (m_window->isThumbnail())
        m_window->resize(m_window->state().thumbnailRect.size());
    else
        m_window->setZoom(m_place->zoom * growth(m_place->monitorGeometry, screen));
    const int margin = PinGeometry::shadowMargin();
    m_window->move(scaledInto(screen, m_place->monitorGeometry, m_place->image.topLeft()) - QPoint(margin, margin));
    if (monitor.isValid() || isWaylandSession()) {
        if (isInReach(m_place->image, m_place->monitorGeometry))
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
