/*
 * Keeps a role for each window it is told of and passes it to the window system through X
 * properties. Wishes are stored first; those for taskbar, desktop and layer are also passed on at
 * once if the window is visible. A show event makes eventFilter() tell the whole role, and a later
 * property change leads through nativeEventFilter() to review(), which tells it once more after
 * the takeover. Two shared values govern stacking: m_highest can keep the others out of the free
 * layer, and m_appearances numbers the showings for raise() and isCovered().
 */
#include "platform/services/windowroles.h"

#include "platform/keyboard/keyboard.h"
#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QEvent>

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <utility>
#include <xcb/xproto.h>

namespace {

constexpr const char *typeProperty = "_NET_WM_WINDOW_TYPE";

// The window manager looks after the others only on KDE.
bool hasLayers() { return isWaylandSession() && isKdeDesktop(); }

unsigned long typeFor(bool isFree)
{
    const char *name = isFree ? "_KDE_NET_WM_WINDOW_TYPE_CRITICAL_NOTIFICATION" : "_NET_WM_WINDOW_TYPE_NORMAL";
    return XInternAtom(x11Display(), name, False);
}

bool hasType(const QWidget *window, unsigned long type)
{
    constexpr long mostTypes = 16;
    // Unlike winId(), internalWinId() doesn't create a native window just for this question.
    const auto types = readWindowProperty32(x11Display(), window->internalWinId(), typeProperty, mostTypes);
    // The first type is the preferred one, so the rest of the list doesn't matter. A property that
    // can't be read counts as a different type.
    return types && types->value(0) == type;
}

void tellType(QWidget *window, bool isFree)
{
    const unsigned long type = typeFor(isFree);
    // Xlib takes items of format 32 as an array of long, even where long has 64 bits. That is why
    // the type is an unsigned long and not a quint32.
    XChangeProperty(x11Display(), window->winId(), XInternAtom(x11Display(), typeProperty, False), XA_ATOM, 32,
                    PropModeReplace, reinterpret_cast<const unsigned char *>(&type), 1);
    if (window->windowFlags().testFlag(Qt::WindowStaysOnTopHint)) { // only then does KWin notice
        setStaysOnTop(window, false);
        setStaysOnTop(window, true);
    }
}

// KWin asks a new window for a picture and shows it once that has come. The framework may have painted it just before,
// and paints no still one again: KWin would wait a second. Without this counter it takes any picture.
void appearWithAnyPicture(const QWidget *window)
{
    XDeleteProperty(x11Display(), window->winId(), XInternAtom(x11Display(), "_NET_WM_SYNC_REQUEST_COUNTER", False));
}

bool comesUpOnlyByAppearing(const QWidget *window)
{
    return isWaylandSession() && window->windowFlags().testFlag(Qt::X11BypassWindowManagerHint);
}

} // namespace

WindowRoles::WindowRoles(QObject *parent) : QObject(parent)
{
    // Without an X server both atoms stay 0 and no native events are watched.
    if (!x11Display())
        return;
    m_stateAtom = XInternAtom(x11Display(), "WM_STATE", False);
    m_typeAtom = XInternAtom(x11Display(), typeProperty, False);
    qApp->installNativeEventFilter(this); // the framework has asked for the changes of its windows
}

WindowRoles *WindowRoles::instance()
{
    static auto *const roles = new WindowRoles(qApp);
    return roles;
}

WindowRoles::Role &WindowRoles::roleOf(QWidget *window)
{
    // The event filter and the connection are set up just once, with the first entry. The entry
    // must go with the window, as the hash holds bare pointers and a later window could get the
    // same address.
    if (!m_roles.contains(window)) {
        window->installEventFilter(this);
        connect(window, &QObject::destroyed, this, [this, window] { m_roles.remove(window); });
    }
    return m_roles[window];
}

void WindowRoles::leaveOutOfTaskbar(QWidget *window)
{
    roleOf(window).isInTaskbar = false;
    if (window->isVisible())
        setSkipTaskbar(window, true);
}

void WindowRoles::setDesktop(QWidget *window, int number)
{
    roleOf(window).desktop = number;
    if (window->isVisible())
        moveWindowToDesktop(window, number);
}

void WindowRoles::setPlacedFreely(QWidget *window, bool on)
{
    // An empty optional equals neither true nor false, so the first call goes on even with false.
    // After that, repeating the same value does nothing.
    if (!hasLayers() || std::exchange(roleOf(window).isFree, on) == on)
        return;
    // A change of the highest window can alter the layer of all the others, any other change only
    // that of the window itself.
    if (window == m_highest)
        updateLayers();
    else
        updateLayer(window);
}

// Beside an active window that fills all screens, KWin opens nothing when the pointer touches a corner. Dialogs lie
// above the highest window only while it doesn't.
void WindowRoles::tellLayer(QWidget *window) const
{
    const bool isHighest = window == m_highest;
    // The window's rectangle must enclose all screens together: with two of 1920x1080 side by
    // side, one that covers 1920x1080 doesn't fill them.
    const bool fills = isHighest && isFree(window) && window->geometry().contains(virtualDesktopRect());
    tellType(window, isFree(window));
    if (isHighest)
        fillScreens(window, fills);
}

// No highest window, or one without a choice, counts as free here and so holds nobody back. In
// isFree() a missing choice means the opposite.
bool WindowRoles::isHighestFree() const { return m_roles.value(m_highest).isFree.value_or(true); }

bool WindowRoles::isFree(const QWidget *window) const
{
    // While a visible highest window was set to false, another one set to true still gets the
    // normal type. Its wish stays stored and takes effect when the highest one hides.
    const bool isBelow = window != m_highest && m_highest && m_highest->isVisible() && !isHighestFree();
    return m_roles.value(window).isFree.value_or(false) && !isBelow;
}

void WindowRoles::updateLayer(QWidget *window) const
{
    // Compares with the type that the server has now, so that the property is written and the
    // topmost flag toggled only when something differs.
    if (window->isVisible() && hasType(window, typeFor(true)) != isFree(window))
        tellLayer(window);
}

void WindowRoles::updateLayers() const
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    for (QWidget *window : windows) {
        // Asks whether a choice was made, not which: a window set to false is looked at too, one
        // without a choice keeps its type.
        if (m_roles.value(window).isFree)
            updateLayer(window);
    }
}

void WindowRoles::keepApartFromOthers(QWidget *dialog)
{
    if (!hasLayers())
        return;
    const QWidget *parent = dialog->parentWidget();
    // A parent that has no role counts as listed in the taskbar, so its dialog needs nothing
    // special. These marks are only stored here and take effect when the dialog is next shown.
    if (!parent)
        roleOf(dialog).isAlone = true;
    else if (!m_roles.value(parent->window()).isInTaskbar)
        roleOf(dialog).hasOwnState = true;
}

void WindowRoles::stackToolBar(QWidget *bar, bool isTopmost)
{
    leaveOutOfTaskbar(bar);
    setPlacedFreely(bar, false); // else it counts as a tool, and KWin hides it while another window is active
    const bool isUnmanaged = Keyboard::instance()->pinFlags(isTopmost).testFlag(Qt::X11BypassWindowManagerHint);
    bar->setWindowFlag(Qt::WindowStaysOnTopHint, isTopmost);
    bar->setWindowFlag(Qt::X11BypassWindowManagerHint, isUnmanaged);
    bar->hide(); // with other flags it counts as shown
}

void WindowRoles::raise(QWidget *window)
{
    // Windows without a role, and those the desktop can restack, are raised the usual way. The
    // others are mapped anew, and only if something covers them.
    if (!m_roles.contains(window) || !comesUpOnlyByAppearing(window)) {
        window->raise();
    } else if (!isMouseButtonDown() && isCovered(window)) {
        remapWindowRaised(window);
        // Counts as a new appearance, so that isCovered() finds none above it until another window
        // appears.
        m_roles[window].appearance = ++m_appearances;
    }
}

bool WindowRoles::isCovered(const QWidget *window) const
{
    if (!comesUpOnlyByAppearing(window))
        return false;
    const quint64 appearance = m_roles.value(window).appearance;
    for (auto it = m_roles.cbegin(); it != m_roles.cend(); ++it) {
        const QWidget *other = it.key();
        // With appearances 3 and 5 and overlapping rectangles, the window with 3 is covered and
        // the one with 5 isn't. Windows that have this one as their parent don't count.
        if (it->appearance > appearance && other->parentWidget() != window && other->isVisible() &&
            other->geometry().intersects(window->geometry()))
            return true;
    }
    return false;
}

void WindowRoles::tellOfAll(QWidget *window)
{
    // Runs before the window appears and again after the takeover, so each step must bear being
    // repeated.
    const Role role = m_roles.value(window);
    if (hasLayers())
        appearWithAnyPicture(window);
    if (!role.isInTaskbar)
        setSkipTaskbar(window, true);
    if (role.desktop)
        moveWindowToDesktop(window, *role.desktop);
    if (role.isFree)
        tellLayer(window);
    if (role.hasOwnState)
        changeNetWmState(window->winId(), false, XInternAtom(x11Display(), "_NET_WM_STATE_MODAL", False), 0);
    if (role.isAlone)
        XDeleteProperty(x11Display(), window->winId(), XA_WM_TRANSIENT_FOR);
}

bool WindowRoles::eventFilter(QObject *watched, QEvent *event)
{
    // A spontaneous show comes from the window system, as after minimizing, and is no new
    // appearance. Otherwise the marks of the last showing are cleared first, so that review()
    // waits for a new takeover.
    if (event->type() == QEvent::Show && !event->spontaneous()) {
        auto *const window = static_cast<QWidget *>(watched);
        roleOf(window).isTakenOver = false;
        roleOf(window).isRaised = false;
        roleOf(window).appearance = ++m_appearances;
        tellOfAll(window);
    }
    if (event->type() == QEvent::ZOrderChange)
        roleOf(static_cast<QWidget *>(watched)).isRaised = true;
    // The others leave the free layer when this window shows and may return to it when it hides.
    if (watched == m_highest && !isHighestFree() && (event->type() == QEvent::Show || event->type() == QEvent::Hide))
        updateLayers();
    return false;
}

bool WindowRoles::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) != XCB_PROPERTY_NOTIFY || (event->atom != m_stateAtom && event->atom != m_typeAtom))
        return false;
    QWidget *window = QWidget::find(event->window);
    // Windows of other programs give a null pointer, which has no role. The review is queued to
    // run after this event has been handled, and is dropped if the window is destroyed before.
    if (m_roles.contains(window))
        QMetaObject::invokeMethod(
            window, [this, window] { review(window); }, Qt::QueuedConnection);
    return false;
}

void WindowRoles::review(QWidget *window)
{
    Role &role = roleOf(window);
    // This branch is taken once per showing; later property changes can only lead to a check of
    // the type.
    if (!role.isTakenOver && window->isVisible() && isTakenOver(window)) {
        role.isTakenOver = true;
        tellOfAll(window);
        // KWin has just laid it below the active window. A visible highest one stays above.
        if (role.isRaised && hasLayers() && !(m_highest && m_highest->isVisible()))
            window->raise();
    } else if (role.isFree) {
        updateLayer(window); // the framework writes the type anew when the window's flags change
    }
}
