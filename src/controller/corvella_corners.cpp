/*
 * Looks at the pointer at regular intervals and runs the command of a screen corner once the
 * pointer has stayed there long enough. A timer that exists means that hot corners are on; it is
 * stopped, but kept, while the front application is on the blacklist. Each tick passes the corner,
 * if there is one, to m_cornerDwell, which keeps count of the visit. The command then takes the
 * same way through execCmd() as those from other sources.
 */
#include "controller/corvella.h"

#include "hotkey/hotkeyregistry.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/screens.h"
#include "utils/text/texthelpers.h"

#include <QCursor>
#include <QGuiApplication>
#include <QScreen>
#include <QTimer>

namespace {

// The pointer, moved onto the nearest screen: between screens of different sizes it may lie on none.
QPoint pointerOnScreen()
{
    const QPoint pointer = QCursor::pos();
    const QScreen *screen = screenNearestTo(pointer);
    if (!screen)
        return pointer;
    // right() and bottom() of a QRect still lie inside it. On a screen 1920 wide that begins at 0,
    // an x of 1925 becomes 1919.
    const QRect area = screen->geometry();
    return {std::clamp(pointer.x(), area.left(), area.right()), std::clamp(pointer.y(), area.top(), area.bottom())};
}

QString commandOf(ScreenCorner corner)
{
    // The order must match the values of ScreenCorner, which serve as the index.
    const QString cornerKeys[] = {keys::controlHotCornerTopLeftCommand, keys::controlHotCornerTopRightCommand,
                                  keys::controlHotCornerBottomLeftCommand, keys::controlHotCornerBottomRightCommand};
    return Settings::instance()->value(cornerKeys[int(corner)]).toString();
}

} // namespace

void Corvella::removeTimer(QTimer *&timer)
{
    // Taking the pointer by reference lets the caller's member become null here. The timer is
    // deleted later because the request may come from its own timeout, when a corner's command
    // turns the corners off.
    if (!timer)
        return;
    timer->stop();
    timer->deleteLater();
    timer = nullptr;
}

void Corvella::enableHotCorner(bool on)
{
    if (!on) {
        removeTimer(m_hotCornerTimer);
        return;
    }
    if (m_hotCornerTimer)
        return;
    m_hotCornerTimer = new QTimer(this);
    connect(m_hotCornerTimer, &QTimer::timeout, this, &Corvella::checkHotCorner);
    m_hotCornerTimer->start(m_hotCornerInterval);
}

void Corvella::setHotCornerInterval(int ms)
{
    constexpr int shortestInterval = 10;
    // Shorter intervals are raised, so 3 becomes 10. The value is kept even without a timer, for
    // enableHotCorner() to use.
    m_hotCornerInterval = std::max(ms, shortestInterval);
    if (m_hotCornerTimer)
        m_hotCornerTimer->setInterval(m_hotCornerInterval);
}

void Corvella::checkHotCorner()
{
    const std::optional<ScreenCorner> corner = cornerAt(pointerOnScreen(), hotCornerRects(m_hotCornerSize));
    if (!corner && m_cornerDwell.isAtRest())
        return; // as nearly always: the X server needn't tell which keys are held
    // Returns without a tick, so the visit is neither counted on nor ended while a key is held.
    if (QGuiApplication::queryKeyboardModifiers() || isHotCornerSuppressed())
        return;
    // The corner is dereferenced below without a test of its own: tick() must not return true when
    // told that there is no corner.
    if (corner && isMouseButtonDown()) // something is being dragged there
        m_cornerDwell.skipVisit();
    else if (m_cornerDwell.tick(corner.has_value(), m_hotCornerDelay))
        execCmd(commandOf(*corner), CMD_TRIGGER_SOURCE::HotCorner);
}

void Corvella::setHotCornerBlackList(const QString &blackList)
{
    m_hotCornerBlackList.clear();
    // For example, " /opt/a* , ,b\c" gives the patterns "/opt/a*" and "b/c". An empty pattern
    // isn't kept.
    for (QString pattern : blackList.split(',')) {
        pattern = pattern.trimmed().replace('\\', '/');
        if (!pattern.isEmpty())
            m_hotCornerBlackList << pattern;
    }
    // Applies the new list to the application in front now, without waiting for the next change.
    updateHotCornerStatus(currentFrontAppPath());
}

QString Corvella::hotCornerBlacklist() const { return m_hotCornerBlackList.join(','); }

void Corvella::updateHotCornerStatus(const QString &frontAppPath)
{
    // Without a timer the corners are off, and a change of application mustn't turn them on.
    // start() without an argument keeps the interval set before.
    if (!m_hotCornerTimer)
        return;
    if (matchesAnyWildcard(frontAppPath, m_hotCornerBlackList, Qt::CaseSensitive))
        m_hotCornerTimer->stop();
    else if (!m_hotCornerTimer->isActive())
        m_hotCornerTimer->start();
}

void Corvella::onFrontAppChanged(const QString &newAppPath, const QString &)
{
    updateHotCornerStatus(newAppPath);
    m_hotkeys->updateGlobalHotkeys();
}
