/*
 * Copies the state of the screens, the X display and this program's windows into a plain value,
 * which the detection thread can read without touching a widget. take() must run on the GUI
 * thread, and later changes need a new snapshot.
 */
#include "platform/detect/windowsnapshot.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QScreen>
#include <algorithm>

#include <X11/Xlib.h>

WindowSnapshot WindowSnapshot::take()
{
    WindowSnapshot snapshot;
    if (Display *display = x11Display())
        snapshot.displayName = DisplayString(display);
    for (const QScreen *screen : QGuiApplication::screens())
        snapshot.screens.append({screen->geometry(), screen->availableGeometry()});
    if (const QScreen *primary = QGuiApplication::primaryScreen())
        snapshot.virtualGeometry = primary->virtualGeometry();
    snapshot.devicePixelRatio = appDevicePixelRatio;
    snapshot.shadowMargin = PinnedWindow::shadowMargin();

    for (QWidget *widget : QApplication::topLevelWidgets()) {
        if (!widget->isVisible()) {
            // internalWinId() is needed because winId() would create a native window for a widget
            // that has none.
            snapshot.hiddenWindows.insert(widget->internalWinId()); // 0 for one that was never shown
        } else if (const auto *pinned = dynamic_cast<const PinnedWindow *>(widget)) {
            snapshot.pinnedWindows.insert(widget->winId(), {pinned->imageGlobalRect(), pinned->detectionRects()});
        }
    }
    return snapshot;
}

const WindowSnapshot::Screen *WindowSnapshot::screenNearestTo(const QPoint &pos) const
{
    // Equal distances give the screen listed first. The pointer is good as long as the snapshot's
    // list is unchanged.
    const auto nearest = std::min_element(screens.begin(), screens.end(), [&pos](const Screen &a, const Screen &b) {
        return distanceTo(a.geometry, pos) < distanceTo(b.geometry, pos);
    });
    return nearest == screens.end() ? nullptr : &*nearest;
}
