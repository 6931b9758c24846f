#include "platform/x11/workarea.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/desktoplayout.h"
#include "utils/system/session.h"

#include <QTimer>
#include <array>

#include <X11/Xatom.h>
#include <X11/Xlib.h>

namespace {

// KWin tells the size of the desktop together with that place, and doesn't correct it either.
bool isInFormerScale()
{
    Display *display = x11Display();
    const auto told = readWindowProperty32(display, 0, "_NET_DESKTOP_GEOMETRY", 2);
    const QSize size = x11WindowGeometry(display, DefaultRootWindow(display)).size();
    return told && told->size() == 2 && QSize(int(told->at(0)), int(told->at(1))) != size;
}

// A tiny panel that reserves a part of the edge that no screen has
void showPanelForAMoment()
{
    constexpr int duration = 500; // ms
    constexpr long beyondScreens = 60000;
    constexpr std::array<long, 12> reserved = {0, 0, 0, 1, 0, 0, 0, 0, 0, 0, beyondScreens, beyondScreens + 1};
    auto *panel =
        new QWidget(nullptr, Qt::FramelessWindowHint | Qt::WindowDoesNotAcceptFocus | Qt::WindowTransparentForInput);
    panel->setAttribute(Qt::WA_X11NetWmWindowTypeDock);
    panel->setAttribute(Qt::WA_ShowWithoutActivating);
    panel->setAttribute(Qt::WA_TranslucentBackground);
    panel->setFixedSize(1, 1);
    XChangeProperty(x11Display(), panel->winId(), XInternAtom(x11Display(), "_NET_WM_STRUT_PARTIAL", False),
                    XA_CARDINAL, 32, PropModeReplace, reinterpret_cast<const unsigned char *>(reserved.data()),
                    int(reserved.size()));
    panel->show();
    QTimer::singleShot(duration, panel, &QObject::deleteLater);
}

void refreshWorkArea()
{
    if (isInFormerScale())
        showPanelForAMoment();
}

} // namespace

void keepWorkAreaInScale(QObject *watcher)
{
    if (!x11Display() || !isWaylandSession() || !isKdeDesktop())
        return;
    QObject::connect(DesktopLayout::instance(), &DesktopLayout::screensChanging, watcher, &refreshWorkArea);
    refreshWorkArea();
}
