#include "ui/windows/menubackdrop.h"

#include "platform/keyboard/keyboard.h"
#include "platform/services/windowroles.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QEvent>

void MenuBackdrop::addTo(QMenu *menu)
{
    if (isWaylandSession())
        new MenuBackdrop(menu);
}

MenuBackdrop::MenuBackdrop(QMenu *menu) : QObject(menu)
{
    m_window.setAttribute(Qt::WA_TranslucentBackground);
    menu->installEventFilter(this);
}

bool MenuBackdrop::eventFilter(QObject *, QEvent *event)
{
    if (event->type() == QEvent::Show)
        show(); // first: the menu lies above it
    else if (event->type() == QEvent::Hide)
        hide();
    return false;
}

void MenuBackdrop::hide()
{
    Keyboard::instance()->giveBack(&m_window);
    m_window.hide();
}

void MenuBackdrop::show()
{
    if (QGuiApplication::focusWindow() && Keyboard::instance()->isLossSeen())
        return; // the menu has the keys, and closes when another program gets them
    // Some desktops give the keyboard to each new window that isn't a tool. A clicked pinned window has it already.
    const Qt::WindowType type = QApplication::activeWindow() ? Qt::Tool : Qt::Window;
    m_window.setWindowFlags((Keyboard::instance()->pinFlags(true) & ~Qt::WindowType_Mask) | type);
    m_window.setGeometry(virtualDesktopRect());
    WindowRoles::instance()->setPlacedFreely(&m_window, true);
    m_window.show();
    Keyboard::instance()->take(&m_window, Keyboard::Use::Menu);
}
