/*
 * Computes where a window goes and moves it there, in global coordinates. placeBesideParentWindow
 * only picks the rectangle to avoid and leaves the arithmetic to placeBesideRect. fitOnScreen
 * corrects a geometry that is already set, and bringToFront changes none. Room for the frame is an
 * estimate.
 */
#include "ui/windows/placement.h"

#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "ui/windows/hostwindow.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QCursor>
#include <QScreen>
#include <QStyle>
#include <QWidget>

namespace {

int gapBeside() { return scaled(20); }
int sideFrame() { return scaled(10); } // more than most desktops add to a window

bool isLeftWider(const QRect &reference, const QRect &screen)
{
    return reference.left() - screen.left() > screen.right() - reference.right();
}

} // namespace

void placeBesideRect(QWidget *widget, const QRect &reference, const QSize &size)
{
    const QScreen *screen = screenNearestTo(QCursor::pos());
    if (!widget || !screen)
        return;
    const QRect limits = screen->geometry();
    const QSize wanted = size.width() < 0 || size.height() < 0 ? widget->size() : size;
    const int frame = sideFrame();
    const int margin = gapBeside();
    // If scaled() leaves the values as they are, a widget 300 wide counts as 320. Beside a
    // reference from 1000 to 1299 on a screen from 0 to 1919, the left has more room (1000 against
    // 620), so x is 1000 - 320 - 20 = 660.
    const int width = wanted.width() + 2 * frame;
    const int height = wanted.height() + 2 * frame + QApplication::style()->pixelMetric(QStyle::PM_TitleBarHeight);

    const int x =
        isLeftWider(reference, limits) ? reference.left() - width - margin : reference.right() + margin + frame;
    const int y = (reference.top() + reference.bottom()) / 2 - height / 2;

    // A window larger than the screen keeps its top-left corner visible.
    widget->move(qMax(limits.left(), qMin(x, limits.right() - width)),
                 qMax(limits.top(), qMin(y, limits.bottom() - height)));
}

void placeBesideParentWindow(QWidget *widget, QWidget *reference, const QSize &size)
{
    if (!reference)
        return;
    const QWidget *window = reference->window();
    // The window may itself be a dialog of the host, so its parent is tried too. Without a host on
    // either level, the plain window geometry is avoided.
    const auto *host = dynamic_cast<const HostWindow *>(window);
    if (!host)
        host = dynamic_cast<const HostWindow *>(window->parent());
    placeBesideRect(widget, host ? host->dialogArea() : window->geometry(), size);
}

QMargins expectedFrame() { return {scaled(4), scaled(34), scaled(4), scaled(6)}; }

void fitOnScreen(QWidget *window)
{
    const QScreen *screen = screenNearestTo(window->geometry().center());
    if (!screen || window->windowFlags().testFlag(Qt::FramelessWindowHint) ||
        window->windowState() & (Qt::WindowMaximized | Qt::WindowFullScreen))
        return;
    const QRect room = screen->availableGeometry().marginsRemoved(expectedFrame());
    // The minimum size wins over the room: with 1000 free, a window 1200 wide with a minimum of
    // 1100 becomes 1100.
    QRect fitting(window->geometry().topLeft(),
                  window->size().boundedTo(room.size()).expandedTo(window->minimumSize()));
    if (fitting.size() != window->size())
        window->resize(fitting.size());
    // Position 0,0 without an explicit move counts as not placed yet.
    const bool isPlaced = window->testAttribute(Qt::WA_Moved) || !window->pos().isNull(); // else the desktop does it
    if (const QPoint place = positionInside(fitting, room); isPlaced && place != fitting.topLeft())
        window->move(place);
}

bool bringToFront(QWidget *window)
{
    if (!window)
        return false;
    bringToCurrentDesktop(window);
    // Only the minimized bit goes, so a maximized window stays maximized.
    window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
    window->raise();
    requestActivateWindow(window); // GNOME refuses the other one when the user last clicked elsewhere
    window->activateWindow();
    return true;
}
