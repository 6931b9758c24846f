#include "paster/placekeeper.h"

#include "paster/paster.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"

#include <QEvent>
#include <QGuiApplication>
#include <QScreen>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Of the desktop's own rounding, for a scale such as 1.5
bool isNearly(const QRect &a, const QRect &b)
{
    constexpr int rounding = 2;
    return std::abs(a.left() - b.left()) <= rounding && std::abs(a.top() - b.top()) <= rounding &&
           std::abs(a.right() - b.right()) <= rounding && std::abs(a.bottom() - b.bottom()) <= rounding;
}

// By which a screen has got finer; 1 when it was only turned.
double growth(const QRect &former, const QRect &present)
{
    constexpr double rounding = 0.01;
    const double factor =
        std::sqrt(double(present.width()) * present.height() / (double(former.width()) * former.height()));
    return std::abs(factor - 1) < rounding ? 1.0 : factor;
}

QPoint scaledInto(const QRect &present, const QRect &former, const QPoint &point)
{
    const QPoint offset = point - former.topLeft();
    return present.topLeft() +
           QPoint(offset.x() * present.width() / former.width(), offset.y() * present.height() / former.height());
}

// Invalid when it is gone
QRect geometryOfScreen(const QString &name)
{
    const QList<QScreen *> screens = QGuiApplication::screens();
    const auto found = std::find_if(screens.cbegin(), screens.cend(),
                                    [&name](const QScreen *screen) { return screen->name() == name; });
    return found == screens.cend() ? QRect() : (*found)->geometry();
}

} // namespace

PlaceKeeper::PlaceKeeper(Paster *window) : QObject(window), m_window(window)
{
    using namespace std::chrono_literals;
    // The desktop takes several steps and doesn't tell which is the last one. A window that is brought back too early
    // comes back once more after the next step.
    m_rest.setInterval(300ms);
    m_rest.setSingleShot(true);
    m_rest.callOnTimeout(this, &PlaceKeeper::settle);
    m_rest.start();
    window->installEventFilter(this);
    whenScreensChange(this, [this] {
        m_isDisturbed = true;
        m_rest.start();
    });
}

bool PlaceKeeper::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Move || event->type() == QEvent::Resize)
        m_rest.start();
    return QObject::eventFilter(watched, event);
}

void PlaceKeeper::settle()
{
    if (std::exchange(m_isDisturbed, false) && m_place) {
        returnToPlace(*m_place);
        return;
    }
    m_window->ensureOnScreen(); // it may have been kept at another scale
    const QRect image = m_window->imageGlobalRect();
    const QScreen *screen = screenNearestTo(image.center());
    if (screen && !isNearly(image, m_returned))
        m_place = {image, m_window->state().zoom, screen->name(), screen->geometry()};
}

void PlaceKeeper::returnToPlace(const Place &place)
{
    const int margin = PinGeometry::shadowMargin();
    const QRect present = geometryOfScreen(place.screenName);
    const QRect screen = present.isValid() ? present : place.screen;
    if (m_window->isThumbnail())
        m_window->resize(place.image.marginsAdded({margin, margin, margin, margin}).size());
    else
        m_window->setZoom(place.zoom * growth(place.screen, screen), {}, false);
    m_window->move(scaledInto(screen, place.screen, place.image.topLeft()) - QPoint(margin, margin));
    m_window->ensureOnScreen();
    if (m_window->isVisible()) // KWin may have told another size than it gave the window
        moveResizeNativeWindow(m_window, m_window->geometry());
    m_returned = m_window->imageGlobalRect();
}
