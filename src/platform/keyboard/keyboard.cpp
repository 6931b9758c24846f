#include "platform/keyboard/keyboard.h"

#include "platform/keyboard/gnomekeyboard.h"
#include "platform/keyboard/kwinkeyboard.h"
#include "platform/keyboard/swaykeyboard.h"
#include "platform/keyboard/x11keyboard.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QEvent>

#include <utility>

namespace {

Keyboard *makeKeyboard()
{
    if (!isWaylandSession())
        return new X11Keyboard;
    if (isKdeDesktop())
        return new KwinKeyboard;
    if (isGnomeDesktop())
        return new GnomeKeyboard;
    return new SwayKeyboard;
}

} // namespace

Keyboard *Keyboard::instance()
{
    static Keyboard *const keyboard = makeKeyboard(); // windows may give it back until the very end
    return keyboard;
}

Keyboard::Keyboard()
{
    m_regaining.setSingleShot(true);
    m_regaining.setInterval(settlingTime);
    connect(&m_regaining, &QTimer::timeout, this, &Keyboard::regain);
}

void Keyboard::take(QWidget *window, Use use)
{
    const bool isNew = m_owner != window;
    if (isNew && use != Use::Pin)
        m_ownerBefore = m_owner && m_owner->isActiveWindow() ? m_owner : nullptr;
    if (isNew)
        setOwner(window);
    m_use = use;
    give(window, isNew);
}

void Keyboard::giveBack(QWidget *window)
{
    if (m_ownerBefore == window)
        m_ownerBefore = nullptr;
    if (m_owner != window) {
        if (m_owner)
            followOther();
        return;
    }
    release(window);
    setOwner(std::exchange(m_ownerBefore, nullptr));
    m_use = Use::Pin;
}

void Keyboard::setOwner(QWidget *window)
{
    if (m_owner)
        m_owner->removeEventFilter(this);
    if (window)
        window->installEventFilter(this);
    m_owner = window;
    m_regained = 0;
}

// A window that opens below the owner gets the keyboard, and what the user types would go there unseen. With the
// pointer somewhere else the user has chosen another window.
void Keyboard::regain()
{
    constexpr int mostTimes = 5; // the other window may insist
    if (!m_owner || m_use != Use::Capture || !m_owner->isVisible() || m_owner->isActiveWindow() ||
        QApplication::activeModalWidget() || QApplication::activePopupWidget() || isTransparentForInput(m_owner) ||
        !m_owner->geometry().contains(QCursor::pos()) || m_regained >= mostTimes)
        return;
    ++m_regained;
    give(m_owner, false);
}

bool Keyboard::eventFilter(QObject *watched, QEvent *event)
{
    if (watched != m_owner)
        return false;
    if (event->type() == QEvent::WindowDeactivate)
        m_regaining.start();
    else if (event->type() == QEvent::WindowBlocked) // by a dialog
        m_isLent = m_owner->isActiveWindow();
    else if (event->type() == QEvent::WindowUnblocked && std::exchange(m_isLent, false))
        give(m_owner, false);
    return false;
}
