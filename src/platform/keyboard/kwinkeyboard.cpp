#include "platform/keyboard/kwinkeyboard.h"

#include "platform/x11/x11helpers.h"

#include <QApplication>

#include <utility>

namespace {

bool isActiveWindowGone()
{
    const QWidget *active = QWidget::find(activeWindowOfManager());
    return active && !active->isVisible();
}

} // namespace

KwinKeyboard::KwinKeyboard()
{
    qApp->installNativeEventFilter(this); // the framework has asked for the root window's changes
}

// No tools: those belong together, and a pinned image would get the keyboard after the capture.
Qt::WindowFlags KwinKeyboard::pinFlags(bool isTopmost) const
{
    return Keyboard::pinFlags(isTopmost) & ~Qt::X11BypassWindowManagerHint;
}

// A clicked window has the keyboard without having asked for it.
QWidget *KwinKeyboard::activeOwner() const
{
    QWidget *active = QApplication::activeWindow();
    return active && active->isVisible() ? active : nullptr;
}

void KwinKeyboard::give(QWidget *window, bool isNew)
{
    if (isNew && use() == Use::Pin && !window->geometry().contains(QCursor::pos())) {
        m_isWaiting = false;
        return; // with the pointer elsewhere the user types there
    }
    m_isWaiting = isActiveWindowGone();
    if (!m_isWaiting)
        requestActivateWindow(window);
}

void KwinKeyboard::release(QWidget *) {}

bool KwinKeyboard::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    if (!isActiveWindowChange(message))
        return false;
    if (std::exchange(m_isWaiting, false) && owner() && owner()->isVisible())
        give(owner(), false);
    else
        regainSoon(); // KWin chooses a window itself when a dialog closes, maybe after it was asked for the capture
    return false;
}
