#include "platform/x11/uncoveredwindow.h"

#include "platform/x11/framewatch.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <X11/Xlib.h>
#include <X11/extensions/Xfixes.h>
#include <X11/extensions/shapeconst.h>

namespace {

// 0 for a rectangle, which is to follow the size of the window.
XserverRegion shapeOf(Display *display, WId window)
{
    const XserverRegion shape = XFixesCreateRegionFromWindow(display, window, WindowRegionBounding);
    int count = 0;
    if (XRectangle *parts = XFixesFetchRegion(display, shape, &count))
        XFree(parts);
    if (count > 1)
        return shape;
    XFixesDestroyRegion(display, shape);
    return 0;
}

} // namespace

UncoveredWindow::UncoveredWindow(QWidget *widget) : m_widget(widget), m_formerOpacity(widget->windowOpacity())
{
    if (isWaylandSession()) {
        widget->setWindowOpacity(0);
        return;
    }
    Display *display = x11Display();
    if (!display || !hasXFixes())
        return;
    m_frame = x11FrameOf(widget->winId());
    if (!m_frame)
        return;
    m_formerShape = shapeOf(display, m_frame);
    const XserverRegion nothing = XFixesCreateRegion(display, nullptr, 0);
    XFixesSetWindowShapeRegion(display, m_frame, ShapeBounding, 0, 0, nothing);
    XFixesDestroyRegion(display, nothing);
    XFlush(display);
}

UncoveredWindow::~UncoveredWindow()
{
    if (isWaylandSession() && m_widget)
        m_widget->setWindowOpacity(m_formerOpacity);
    Display *display = x11Display();
    if (!display || !m_frame)
        return;
    XFixesSetWindowShapeRegion(display, m_frame, ShapeBounding, 0, 0, m_formerShape);
    if (m_formerShape)
        XFixesDestroyRegion(display, m_formerShape);
    XFlush(display);
}
