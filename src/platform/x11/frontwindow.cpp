#include "platform/x11/frontwindow.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <X11/Xlib.h>
#include <X11/Xutil.h>

FrontWindow *FrontWindow::instance()
{
    static FrontWindow window;
    return &window;
}

FrontWindow::FrontWindow()
{
    if (!x11Display())
        return;
    qApp->installNativeEventFilter(this); // the framework has asked for the root window's changes
    update();
}

bool FrontWindow::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    if (isActiveWindowChange(message))
        update();
    return false;
}

// A window that no manager controls, such as a pinned image, has the keyboard while none is active.
void FrontWindow::update()
{
    const WId active = activeWindowOfManager();
    if (!QWidget::find(active ? active : windowWithKeyboard()))
        m_window = active;
}

QRect FrontWindow::rect() const
{
    const bool isShown = m_window && !hasNetWmState(m_window, "_NET_WM_STATE_HIDDEN") && !isOnOtherDesktop(m_window);
    return isShown ? visibleWindowRect(m_window) : QRect();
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
