/*
 * Reports the pointer position in a single signal. The constructor either starts a 1 ms timer or
 * shows the invisible window with mouse tracking; a mouse move or the timer, whichever comes
 * first, then leads to end().
 */
#include "ui/windows/pointerfinder.h"

#include "platform/keyboard/keyboard.h"
#include "platform/services/swaycommand.h"
#include "platform/services/windowroles.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QCursor>
#include <QEvent>

#include <utility>

PointerFinder::PointerFinder()
{
    using namespace std::chrono_literals;
    m_giveUp.setSingleShot(true);
    m_giveUp.callOnTimeout(this, &PointerFinder::end);
    if (!isWaylandSession() || windowUnderPointer()) {
        // Emitting from the constructor would be too early: the caller of start() can connect only
        // once it has the pointer.
        m_giveUp.start(1ms);
        return;
    }
    m_giveUp.start(1500ms); // while a button is held, the desktop tells nothing
    m_asking.callOnTimeout(this, [] { tellSway("seat - cursor move 0 0"); }); // else it waits for a movement
    m_asking.start(25ms);
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setWindowFlags((Keyboard::instance()->pinFlags(true) & ~Qt::WindowType_Mask) | Qt::Tool);
    setMouseTracking(true);
    setGeometry(virtualDesktopRect());
    WindowRoles::instance()->setPlacedFreely(this, true);
    show();
}

PointerFinder *PointerFinder::start() { return new PointerFinder; }

bool PointerFinder::event(QEvent *event)
{
    if (event->type() == QEvent::MouseMove) // it is entered where the pointer was last
        end();
    return InvisibleWindow::event(event);
}

void PointerFinder::end()
{
    // A mouse move and the timer can both arrive before the deferred deletion.
    if (std::exchange(m_isOver, true))
        return;
    emit found(QCursor::pos());
    // event() still uses the object after end() returns, so it can't be deleted directly.
    deleteLater();
}
