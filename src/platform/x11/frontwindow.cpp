#include "platform/x11/frontwindow.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <xcb/xcb.h>

namespace {

constexpr const char *activeWindowProperty = "_NET_ACTIVE_WINDOW"; // of the root window

}

FrontWindow *FrontWindow::instance()
{
    static FrontWindow window;
    return &window;
}

FrontWindow::FrontWindow()
{
    Display *display = x11Display();
    if (!display)
        return;
    m_activeWindowAtom = XInternAtom(display, activeWindowProperty, False);
    qApp->installNativeEventFilter(this); // the framework has asked for the root window's changes
    update();
}

bool FrontWindow::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) == XCB_PROPERTY_NOTIFY && event->atom == m_activeWindowAtom)
        update();
    return false;
}

// A window that no manager controls, such as a pinned image, has the keyboard while none is active.
void FrontWindow::update()
{
    constexpr long mostValues = 2; // some managers add one
    const auto values = readWindowProperty32(x11Display(), 0, activeWindowProperty, mostValues);
    const WId active = values ? values->value(0) : 0;
    if (!QWidget::find(active ? active : windowWithKeyboard()))
        m_window = active;
}

QString FrontWindow::title() const
{
    Display *display = x11Display();
    for (const char *name : {"_NET_WM_NAME", "WM_NAME"}) {
        XTextProperty text;
        if (!m_window || !XGetTextProperty(display, m_window, &text, XInternAtom(display, name, False)))
            continue;
        char **lines = nullptr;
        int count = 0;
        Xutf8TextPropertyToTextList(display, &text, &lines, &count);
        const QString title = count > 0 ? QString::fromUtf8(lines[0]) : QString();
        XFreeStringList(lines);
        XFree(text.value);
        if (!title.isEmpty())
            return title;
    }
    return {};
}
