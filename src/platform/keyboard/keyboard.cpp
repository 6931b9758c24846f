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
    connect(&m_earlyKeys, &EarlyKeys::escapePressed, this, &Keyboard::heedEarlyEscape, Qt::QueuedConnection);
}

// Only a window manager lays other windows over this one.
Qt::WindowFlags Keyboard::pinFlags(bool isTopmost) const
{
    const Qt::WindowFlags flags = Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    return isTopmost ? flags | Qt::WindowStaysOnTopHint | Qt::X11BypassWindowManagerHint : flags;
}

bool Keyboard::isUnmanaged(const QWidget *window)
{
    return window && window->windowFlags().testFlag(Qt::X11BypassWindowManagerHint);
}

void Keyboard::takeEarly(QWidget *window)
{
    if (m_expected || m_owner == window)
        return;
    m_expected = window;
    m_ownerBefore = activeOwner();
    m_earlyKeys.open();
    giveEarly(m_earlyKeys.window());
}

void Keyboard::heedEarlyEscape()
{
    if (m_expected && m_owner != m_expected) // else it gets the key as all others
        emit escapedEarly();
}

void Keyboard::endEarly()
{
    m_expected = nullptr;
    m_earlyKeys.close();
}

void Keyboard::take(QWidget *window, Use use)
{
    const bool isNew = m_owner != window;
    if (isNew && use == Use::Pin && m_use == Use::Capture && m_owner && m_owner->isVisible()) {
        m_next = window; // desktops choose a window when the capture disappears
        return;
    }
    if (isNew && use != Use::Pin && window != m_expected)
        m_ownerBefore = activeOwner();
    if (isNew)
        setOwner(window);
    m_use = use;
    m_regained = 0;
    giveToOwner(isNew);
}

void Keyboard::adopt(QWidget *pin)
{
    if (m_owner == pin || (m_use != Use::Pin && m_owner && m_owner->isVisible()))
        return;
    setOwner(pin);
    m_use = Use::Pin;
}

void Keyboard::giveBack(QWidget *window)
{
    if (m_ownerBefore == window)
        m_ownerBefore = nullptr;
    if (m_owner != window) {
        if (m_expected == window) { // and didn't come
            endEarly();
            if (std::exchange(m_ownerBefore, nullptr))
                resume();
        }
        return;
    }
    release(window);
    if (m_expected == window)
        endEarly();
    setOwner(std::exchange(m_ownerBefore, nullptr));
    m_use = Use::Pin;
    if (m_owner)
        QTimer::singleShot(0, this, &Keyboard::resume);
    if (const QPointer<QWidget> next = std::exchange(m_next, nullptr))
        QTimer::singleShot(0, next, [this, next] {
            if (next->isVisible())
                take(next, Use::Pin);
        });
}

// Desktops find their own windows, but no pinned image that had the keyboard before.
void Keyboard::resume()
{
    if (!m_owner || !m_owner->isVisible())
        return;
    if (QApplication::activeModalWidget())
        m_isLent = true; // a dialog has opened meanwhile
    else
        giveToOwner(false);
}

QWidget *Keyboard::activeOwner() const { return m_owner && m_owner->isActiveWindow() ? m_owner.data() : nullptr; }

void Keyboard::setOwner(QWidget *window)
{
    if (m_owner)
        m_owner->removeEventFilter(this);
    if (window)
        window->installEventFilter(this);
    m_owner = window;
    m_regained = 0;
}

void Keyboard::giveToOwner(bool isNew)
{
    give(m_owner, isNew);
    // The framework takes note of a lost focus only after a while, and then misses that a window was hidden and shown
    // meanwhile. An open menu would close.
    if (QGuiApplication::focusWindow() == m_owner->windowHandle() && !m_owner->isActiveWindow() &&
        !QApplication::activePopupWidget()) {
        pretendFocus(m_otherWindow.winId());
        pretendFocus(m_owner->internalWinId());
    }
}

bool Keyboard::isActiveForDesktop(const QWidget *window)
{
    return window->isActiveWindow() && QWidget::find(activeWindowOfManager());
}

// A window that opens below the capture gets the keyboard, or one that the user turns to by a key, and what is typed
// would go there unseen. With the pointer somewhere else the user has chosen another window.
void Keyboard::regain()
{
    constexpr int mostTimes = 5; // the other window may insist
    constexpr int pause = 1000;  // ms, after which it has given up
    if (!m_owner || m_use != Use::Capture || !m_owner->isVisible() || QApplication::activePopupWidget() ||
        isTransparentForInput(m_owner) || !m_owner->geometry().contains(QCursor::pos()))
        return;
    QWidget *const dialog = QApplication::activeModalWidget();
    if (isWith(dialog ? dialog : m_owner.data()))
        return;
    if (m_insisting.hasExpired())
        m_regained = 0;
    if (m_regained >= mostTimes)
        return;
    ++m_regained;
    m_insisting.setRemainingTime(pause);
    if (dialog)
        requestActivateWindow(dialog);
    else
        giveToOwner(false);
}

// Of a window that gets it by a click for its menu, the framework doesn't hear.
bool Keyboard::hasKeyboard(const QWidget *window)
{
    return window->isActiveWindow() || windowWithKeyboard() == window->internalWinId();
}

bool Keyboard::eventFilter(QObject *watched, QEvent *event)
{
    if (watched != m_owner)
        return false;
    if (event->type() == QEvent::WindowActivate && m_expected == m_owner)
        m_earlyKeys.handOver(m_owner->internalWinId());
    else if (event->type() == QEvent::WindowDeactivate)
        regainSoon();
    else if (event->type() == QEvent::WindowBlocked) // by a dialog
        m_isLent = m_use == Use::Capture || hasKeyboard(m_owner);
    else if (event->type() == QEvent::WindowUnblocked && std::exchange(m_isLent, false))
        takeFromDialog();
    return false;
}
