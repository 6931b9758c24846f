#include "ui/windows/openwindows.h"

#include "app/constants.h"
#include "platform/services/windowroles.h"
#include "platform/x11/framewatch.h"
#include "platform/x11/x11helpers.h"
#include "ui/windows/menubackdrop.h"
#include "ui/windows/placement.h"

#include <QApplication>
#include <QEvent>
#include <QWidget>
#include <QWindow>

namespace {

// Menus, tips and the like come up above all others. Pinned images and their toolbars that needn't stay on top may be
// covered.
bool isManaged(const QWindow *window)
{
    constexpr Qt::WindowFlags unmanaged =
        Qt::X11BypassWindowManagerHint | Qt::WindowTransparentForInput | Qt::WindowDoesNotAcceptFocus;
    return window->isTopLevel() && window->type() != Qt::Popup && window->type() != Qt::ToolTip &&
           !(window->flags() & unmanaged) && window->title() != windowTitleForKind(windowkind::pinned) &&
           window->title() != windowTitleForKind(windowkind::capture);
}

bool isInvisible(const QWindow *window)
{
    return dynamic_cast<const InvisibleWindow *>(QWidget::find(window->winId()));
}

void prepareToOpen(const QWindow *window)
{
    QWidget *widget = isManaged(window) ? QWidget::find(window->winId()) : nullptr;
    if (!widget)
        return;
    fitOnScreen(widget);
    if (!window->isModal())
        return;
    setStaysOnTop(widget, true); // else those of other programs could cover it
    WindowRoles::instance()->keepApartFromOthers(widget);
}

} // namespace

OpenWindows::OpenWindows(QObject *parent) : QObject(parent), m_frames(new FrameWatch(this))
{
    connect(m_frames, &FrameWatch::changed, this, &OpenWindows::update);
    qApp->installEventFilter(this);
    connect(qApp, &QGuiApplication::focusWindowChanged, this, &OpenWindows::update);
    update();
}

OpenWindows *OpenWindows::instance()
{
    static auto *const windows = new OpenWindows(qApp);
    return windows;
}

bool OpenWindows::eventFilter(QObject *watched, QEvent *event)
{
    switch (event->type()) {
    case QEvent::Show:
        if (watched->isWindowType())
            prepareToOpen(static_cast<QWindow *>(watched));
        break;
    case QEvent::Expose: // also when the window manager takes the window away, as on another desktop
    case QEvent::Hide:
    case QEvent::Move:
    case QEvent::Resize:
    case QEvent::WindowStateChange:
        if (watched->isWindowType() && isManaged(static_cast<QWindow *>(watched)))
            update();
        break;
    default:
        break;
    }
    return false;
}

void OpenWindows::leaveOut(const QList<const QWidget *> &windows)
{
    if (windows == m_leftOut)
        return;
    m_leftOut = windows;
    update();
}

void OpenWindows::update()
{
    QList<Area> areas;
    const QWindowList windows = QGuiApplication::topLevelWindows();
    for (const QWindow *window : windows) {
        const bool isOpen = window->isVisible() && !(window->windowStates() & Qt::WindowMinimized);
        if (!isOpen || !isManaged(window) || isInvisible(window) || m_leftOut.contains(QWidget::find(window->winId())))
            continue;
        const QRect area = window->frameGeometry() & m_frames->shownArea(window->winId());
        if (!area.isEmpty())
            areas << Area{area, window->isModal(), window->isActive()};
    }
    if (areas == m_areas)
        return;
    m_areas = areas;
    emit changed();
}
