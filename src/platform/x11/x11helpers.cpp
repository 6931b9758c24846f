#include "platform/x11/x11helpers.h"

#include "platform/x11/eventtype.h"
#include "utils/system/screens.h"

#include <QCursor>
#include <QGuiApplication>
#include <QScreen>
#include <QWindow>
#include <algorithm>
#include <array>
#include <bitset>
#include <cstdlib>
#include <vector>

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <X11/extensions/Xfixes.h>
#include <X11/extensions/shapeconst.h>
#include <X11/keysym.h>
#include <xcb/xproto.h>

namespace {

constexpr long stateLength = 64;
constexpr const char *activeWindowProperty = "_NET_ACTIVE_WINDOW"; // of the root window
constexpr long managerEvents = SubstructureRedirectMask | SubstructureNotifyMask;

Atom atom(Display *display, const char *name) { return XInternAtom(display, name, False); }

// Values of 32 bits arrive and leave as longs.
QList<quint32> takeValues(unsigned char *data, unsigned long count)
{
    QList<quint32> values;
    if (data) {
        const auto *items = reinterpret_cast<const unsigned long *>(data);
        values.reserve(qsizetype(count));
        for (unsigned long i = 0; i < count; ++i)
            values.append(quint32(items[i]));
        XFree(data);
    }
    return values;
}

QList<quint32> readValues(Display *display, WId window, Atom property, Atom type, long length)
{
    Atom actualType = 0;
    int format = 0;
    unsigned long count = 0;
    unsigned long remaining = 0;
    unsigned char *data = nullptr;
    if (XGetWindowProperty(display, window, property, 0, length, False, type, &actualType, &format, &count, &remaining,
                           &data) != Success)
        return {};
    if (format != 32)
        count = 0;
    return takeValues(data, count);
}

QMargins readExtents(Display *display, WId window, const char *name)
{
    const QList<quint32> values = readValues(display, window, atom(display, name), AnyPropertyType, 4);
    if (values.size() < 4)
        return {};
    return {int(values[0]), int(values[2]), int(values[1]), int(values[3])};
}

bool isManaged(Display *display, WId window)
{
    const auto state = readWindowProperty32(display, window, "WM_STATE", stateLength);
    XWindowAttributes attributes;
    if (!state || state->isEmpty() || !XGetWindowAttributes(display, window, &attributes) ||
        attributes.override_redirect)
        return false;
    // Some window managers say so of windows on other desktops, too.
    return state->first() != WithdrawnState || attributes.map_state != IsUnmapped;
}

bool sendToManager(Display *display, WId window, const char *message, const std::array<long, 5> &data,
                   long eventMask = managerEvents)
{
    XEvent event = {};
    event.xclient.type = ClientMessage;
    event.xclient.window = window;
    event.xclient.message_type = atom(display, message);
    event.xclient.format = 32;
    std::copy(data.begin(), data.end(), event.xclient.data.l);
    return XSendEvent(display, DefaultRootWindow(display), False, eventMask, &event) != 0;
}

bool changeState(QWidget *widget, bool add, const char *first, const char *second)
{
    Display *display = x11Display();
    return display && changeNetWmState(widget->winId(), add, atom(display, first), atom(display, second));
}

XRectangle toXRectangle(const QRect &rect)
{
    return {short(rect.x()), short(rect.y()), static_cast<unsigned short>(rect.width()),
            static_cast<unsigned short>(rect.height())};
}

} // namespace

Display *x11Display()
{
    const auto *x11 = qGuiApp ? qGuiApp->nativeInterface<QNativeInterface::QX11Application>() : nullptr;
    return x11 ? x11->display() : nullptr;
}

xcb_connection_t *x11Connection()
{
    const auto *x11 = qGuiApp ? qGuiApp->nativeInterface<QNativeInterface::QX11Application>() : nullptr;
    return x11 ? x11->connection() : nullptr;
}

void exitWithServer()
{
    XSetIOErrorHandler([](Display *) -> int { std::exit(EXIT_FAILURE); });
}

bool hasXFixes()
{
    static const bool available = [] {
        Display *display = x11Display();
        int firstEvent = 0;
        int firstError = 0;
        return display && XFixesQueryExtension(display, &firstEvent, &firstError);
    }();
    return available;
}

std::optional<QList<quint32>> readWindowProperty32(Display *display, WId window, const char *name, long length)
{
    if (!display)
        return std::nullopt;
    const Atom property = XInternAtom(display, name, True);
    if (!property)
        return std::nullopt;

    Atom type = 0;
    int format = 0;
    unsigned long count = 0;
    unsigned long remaining = 0;
    unsigned char *data = nullptr;
    if (XGetWindowProperty(display, window ? window : DefaultRootWindow(display), property, 0, length, False,
                           AnyPropertyType, &type, &format, &count, &remaining, &data) != Success)
        return std::nullopt;
    if (type == 0 || format != 32 || remaining != 0) {
        XFree(data);
        return std::nullopt;
    }
    return takeValues(data, count);
}

QRect x11WindowGeometry(Display *display, WId window)
{
    XWindowAttributes attributes;
    if (!XGetWindowAttributes(display, window, &attributes) || attributes.map_state == IsUnmapped)
        return {};
    int x = 0;
    int y = 0;
    Window child = 0;
    if (!XTranslateCoordinates(display, window, XRootWindow(display, 0), 0, 0, &x, &y, &child))
        return {};
    return {x, y, attributes.width, attributes.height};
}

QMargins gtkFrameExtents(Display *display, WId window) { return readExtents(display, window, "_GTK_FRAME_EXTENTS"); }

QRect x11WorkArea()
{
    Display *display = x11Display();
    if (!display)
        return {};
    const auto values = readWindowProperty32(display, XRootWindow(display, 0), "_NET_WORKAREA", 1024);
    if (!values || values->size() < 4)
        return {};
    return {int(values->at(0)), int(values->at(1)), int(values->at(2)), int(values->at(3))};
}

QRect nativeWindowGeometry(const QWidget *widget)
{
    Display *display = x11Display();
    return display ? x11WindowGeometry(display, widget->winId()) : QRect();
}

QMargins frameExtents(const QWidget *widget)
{
    Display *display = x11Display();
    return display ? readExtents(display, widget->winId(), "_NET_FRAME_EXTENTS") : QMargins();
}

QRect visibleWindowRect(WId window)
{
    Display *display = x11Display();
    return x11WindowGeometry(display, window).marginsRemoved(gtkFrameExtents(display, window));
}

QRect activeWindowRect()
{
    const WId active = activeWindowOfManager();
    return active ? visibleWindowRect(active) : QRect();
}

int currentDesktopNumber()
{
    const auto values = readWindowProperty32(x11Display(), 0, "_NET_CURRENT_DESKTOP", stateLength);
    return values && !values->isEmpty() ? int(values->first()) : -1;
}

bool isTakenOver(const QWidget *widget)
{
    Display *display = x11Display();
    return display && isManaged(display, widget->internalWinId());
}

bool hasNetWmState(WId window, const char *state)
{
    Display *display = x11Display();
    const auto states = readWindowProperty32(display, window, "_NET_WM_STATE", stateLength);
    return states && states->contains(quint32(atom(display, state)));
}

bool changeNetWmState(WId window, bool add, unsigned long firstAtom, unsigned long secondAtom)
{
    Display *display = x11Display();
    if (!display)
        return false;
    if (isManaged(display, window))
        return sendToManager(display, window, "_NET_WM_STATE", {add, long(firstAtom), long(secondAtom), 0, 0});

    static const Atom property = atom(display, "_NET_WM_STATE");
    if (add) {
        const Atom added[] = {firstAtom, secondAtom};
        XChangeProperty(display, window, property, XA_ATOM, 32, PropModeAppend,
                        reinterpret_cast<const unsigned char *>(added), secondAtom ? 2 : 1);
        return true;
    }
    const auto states = readWindowProperty32(display, window, "_NET_WM_STATE", stateLength);
    if (!states)
        return false;
    std::vector<Atom> kept;
    for (quint32 state : *states) {
        if (state != firstAtom && state != secondAtom)
            kept.push_back(state);
    }
    XChangeProperty(display, window, property, XA_ATOM, 32, PropModeReplace,
                    reinterpret_cast<const unsigned char *>(kept.data()), int(kept.size()));
    return true;
}

bool setSkipTaskbar(QWidget *widget, bool on)
{
    return changeState(widget, on, "_NET_WM_STATE_SKIP_TASKBAR", "_NET_WM_STATE_SKIP_PAGER");
}

bool setStaysOnTop(QWidget *widget, bool on)
{
    return changeState(widget, on, "_NET_WM_STATE_ABOVE", "_NET_WM_STATE_STAYS_ON_TOP");
}

bool fillScreens(QWidget *widget, bool on)
{
    constexpr long mostScreens = 4;
    constexpr long fromApplication = 1;
    Display *display = x11Display();
    const long count = QGuiApplication::screens().size();
    if (!display || !isManaged(display, widget->internalWinId()) || count > mostScreens)
        return false;
    // The manager wants the numbers of the screens at the four sides, and unites them.
    if (on && !sendToManager(display, widget->internalWinId(), "_NET_WM_FULLSCREEN_MONITORS",
                             {0, 1 % count, 2 % count, 3 % count, fromApplication}))
        return false;
    return changeNetWmState(widget->internalWinId(), on, atom(display, "_NET_WM_STATE_FULLSCREEN"));
}

bool clearMaximizedState(QWidget *widget)
{
    return changeState(widget, false, "_NET_WM_STATE_MAXIMIZED_HORZ", "_NET_WM_STATE_MAXIMIZED_VERT");
}

bool remapWindowRaised(QWidget *widget)
{
    Display *display = x11Display();
    if (!display)
        return false;
    XUnmapWindow(display, widget->winId());
    XMapRaised(display, widget->winId());
    return true;
}

void moveResizeNativeWindow(QWidget *widget, const QRect &rect)
{
    if (Display *display = x11Display())
        XMoveResizeWindow(display, widget->winId(), rect.left(), rect.top(), unsigned(rect.width()),
                          unsigned(rect.height()));
}

void keepContentInPlace(const QWidget *window)
{
    Display *display = x11Display();
    if (!display)
        return;
    XSetWindowAttributes attributes{};
    attributes.bit_gravity = StaticGravity;
    XChangeWindowAttributes(display, window->winId(), CWBitGravity, &attributes);
}

bool setTransientFor(QWidget *widget, QWidget *parent)
{
    Display *display = x11Display();
    return display && XSetTransientForHint(display, widget->winId(), parent->winId());
}

bool canMoveToDesktop(const QWidget *widget)
{
    Display *display = x11Display();
    if (!display || !isManaged(display, widget->winId()))
        return false;
    const auto count = readWindowProperty32(display, 0, "_NET_NUMBER_OF_DESKTOPS", stateLength);
    return count && !count->isEmpty() && count->first() > 1;
}

bool moveWindowToDesktop(QWidget *widget, int desktop)
{
    Display *display = x11Display();
    if (!display)
        return false;
    constexpr const char *property = "_NET_WM_DESKTOP";
    if (isManaged(display, widget->winId()))
        return sendToManager(display, widget->winId(), property, {desktop, 1, 0, 0, 0});
    const long wanted = desktop;
    XChangeProperty(display, widget->winId(), atom(display, property), XA_CARDINAL, 32, PropModeReplace,
                    reinterpret_cast<const unsigned char *>(&wanted), 1);
    return true;
}

bool isOnOtherDesktop(WId window)
{
    constexpr quint32 allDesktops = 0xffffffff;
    const int current = currentDesktopNumber();
    const auto own = readWindowProperty32(x11Display(), window, "_NET_WM_DESKTOP", stateLength);
    return current >= 0 && own && !own->isEmpty() && own->first() != allDesktops && int(own->first()) != current;
}

void bringToCurrentDesktop(QWidget *widget)
{
    if (isOnOtherDesktop(widget->winId()))
        moveWindowToDesktop(widget, currentDesktopNumber());
}

bool startSystemMove(QWidget *widget)
{
    Display *display = x11Display();
    if (!display)
        return false;
    constexpr long moveAction = 8;
    const QPoint pos = QCursor::pos();
    XUngrabPointer(display, CurrentTime);
    const bool sent =
        sendToManager(display, widget->winId(), "_NET_WM_MOVERESIZE", {pos.x(), pos.y(), moveAction, Button1, 1});
    XFlush(display);
    return sent;
}

bool requestActivateWindow(QWidget *widget)
{
    Display *display = x11Display();
    if (!display)
        return false;
    constexpr long byUser = 2; // what programs want by themselves may be refused
    const bool sent =
        sendToManager(display, widget->winId(), activeWindowProperty, {byUser, 0, 0, 0, 0}, SubstructureRedirectMask);
    XFlush(display);
    return sent;
}

WId activeWindowOfManager()
{
    Display *display = x11Display();
    if (!display)
        return 0;
    return readValues(display, DefaultRootWindow(display), atom(display, activeWindowProperty), AnyPropertyType, 1)
        .value(0);
}

bool isActiveWindowChange(const void *event)
{
    static const Atom property = atom(x11Display(), activeWindowProperty);
    return x11EventType(event) == XCB_PROPERTY_NOTIFY &&
           static_cast<const xcb_property_notify_event_t *>(event)->atom == property;
}

WId windowWithKeyboard()
{
    Display *display = x11Display();
    if (!display)
        return 0;
    Window window = 0;
    int revertTo = 0;
    XGetInputFocus(display, &window, &revertTo);
    return window == PointerRoot || window == DefaultRootWindow(display) ? 0 : window;
}

// Qt asks with the time of its last input. The X server refuses that when another window has got the focus since.
bool giveKeyboardTo(WId window)
{
    Display *display = x11Display();
    if (!display)
        return false;
    XSetInputFocus(display, window ? window : WId(PointerRoot), RevertToParent, CurrentTime);
    XFlush(display);
    return true;
}

void pretendFocus(WId window, bool on)
{
    Display *display = x11Display();
    if (!display)
        return;
    XEvent event = {};
    event.xfocus.type = on ? FocusIn : FocusOut;
    event.xfocus.window = window;
    event.xfocus.mode = NotifyNormal;
    event.xfocus.detail = NotifyNonlinear;
    XSendEvent(display, window, False, NoEventMask, &event); // to this program only
    XFlush(display);
}

WId openUnseenWindow()
{
    Display *display = x11Display();
    if (!display)
        return 0;
    XSetWindowAttributes attributes{};
    attributes.override_redirect = True;
    constexpr int outside = -1;
    const Window window = XCreateWindow(display, DefaultRootWindow(display), outside, outside, 1, 1, 0, CopyFromParent,
                                        InputOutput, CopyFromParent, CWBackPixel | CWOverrideRedirect, &attributes);
    XMapWindow(display, window);
    return window;
}

void closeUnseenWindow(WId window)
{
    XDestroyWindow(x11Display(), window);
    XFlush(x11Display());
}

WId createQuestionWindow()
{
    Display *display = x11Display();
    if (!display)
        return 0;
    const Window window = XCreateSimpleWindow(display, DefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
    XSelectInput(display, window, PropertyChangeMask);
    return window;
}

void askWindowManager(WId questionWindow)
{
    Display *display = x11Display();
    if (!display)
        return;
    sendToManager(display, questionWindow, "_NET_REQUEST_FRAME_EXTENTS", {});
    XFlush(display);
}

bool setWindowInputRegion(QWidget *widget, const QRect &outer, const QRegion &holes)
{
    Display *display = x11Display();
    if (!outer.isValid() || !display || !hasXFixes())
        return false;
    if (holes.isEmpty()) {
        XFixesSetWindowShapeRegion(display, widget->winId(), ShapeInput, 0, 0, 0);
        return true;
    }
    QList<XRectangle> rects;
    for (const QRect &rect : QRegion(outer) - holes)
        rects.append(toXRectangle(rect));
    const XserverRegion region = XFixesCreateRegion(display, rects.data(), int(rects.size()));
    XFixesSetWindowShapeRegion(display, widget->winId(), ShapeInput, 0, 0, region);
    XFixesDestroyRegion(display, region);
    return true;
}

bool isTransparentForInput(const QWidget *widget)
{
    return widget && widget->windowFlags().testFlag(Qt::WindowTransparentForInput);
}

void setTransparentForInput(QWidget *widget, bool on)
{
    if (!widget || isTransparentForInput(widget) == on)
        return;
    QWindow *window = widget->windowHandle();
    if (!window || widget->isHidden()) {
        widget->setWindowFlag(Qt::WindowTransparentForInput, on);
        widget->show();
        return;
    }
    // The widget would hide itself for the change. A busy window manager loses windows that come back at once.
    widget->overrideWindowFlags(widget->windowFlags().setFlag(Qt::WindowTransparentForInput, on));
    window->setFlag(Qt::WindowTransparentForInput, on);
}

bool isCompositingActive()
{
    Display *display = x11Display();
    if (!display)
        return true; // without X the compositor is the display server
    const QByteArray manager = "_NET_WM_CM_S" + QByteArray::number(DefaultScreen(display));
    return XGetSelectionOwner(display, atom(display, manager.constData())) != 0;
}

CursorImage grabCursorImage()
{
    XFixesCursorImage *cursor = hasXFixes() ? XFixesGetCursorImage(x11Display()) : nullptr;
    if (!cursor)
        return {};

    CursorImage result;
    const QPoint pos(cursor->x, cursor->y);
    result.target = QRectF(pos - QPoint(cursor->xhot, cursor->yhot), QSizeF(cursor->width, cursor->height));
    if (const QScreen *screen = screenNearestTo(pos))
        result.clip = screen->geometry();
    if (cursor->pixels) {
        QImage image(cursor->width, cursor->height, QImage::Format_ARGB32_Premultiplied);
        for (int y = 0; y < image.height(); ++y) {
            const unsigned long *row = cursor->pixels + size_t(y) * cursor->width; // one pixel in each long
            std::copy_n(row, image.width(), reinterpret_cast<QRgb *>(image.scanLine(y)));
        }
        result.image = QPixmap::fromImage(image);
    }
    XFree(cursor);
    return result;
}

namespace {

constexpr int keyCodeCount = 256;

std::bitset<keyCodeCount> pressedKeys()
{
    std::bitset<keyCodeCount> pressed;
    std::array<char, keyCodeCount / 8> bytes = {};
    if (Display *display = x11Display())
        XQueryKeymap(display, bytes.data());
    for (size_t code = 0; code < keyCodeCount; ++code)
        pressed[code] = bytes[code / 8] >> (code % 8) & 1;
    return pressed;
}

struct Pointer
{
    Window window = 0;
    uint buttons = 0;
};

Pointer queryPointer()
{
    Pointer pointer;
    Window root = 0;
    int rootX = 0;
    int rootY = 0;
    int x = 0;
    int y = 0;
    if (Display *display = x11Display())
        XQueryPointer(display, DefaultRootWindow(display), &root, &pointer.window, &rootX, &rootY, &x, &y,
                      &pointer.buttons);
    return pointer;
}

} // namespace

bool isKeyDown(quint32 scanCode) { return scanCode < keyCodeCount && pressedKeys()[scanCode]; }

int pressedKeyCount() { return int(pressedKeys().count()); }

bool isMouseButtonDown() { return queryPointer().buttons & (Button1Mask | Button2Mask | Button3Mask); }

WId windowUnderPointer() { return queryPointer().window; }

int nativeKeyToQtKey(quint32 keysym)
{
    const auto isBetween = [keysym](quint32 first, quint32 last) { return keysym >= first && keysym <= last; };
    if (keysym == XK_space || isBetween(XK_asterisk, XK_minus) || isBetween(XK_slash, XK_9) || isBetween(XK_A, XK_Z))
        return int(keysym);
    if (isBetween(XK_F1, XK_F24))
        return Qt::Key_F1 + int(keysym - XK_F1);

    switch (keysym) {
    case XK_BackSpace:
        return Qt::Key_Backspace;
    case XK_Tab:
        return Qt::Key_Tab;
    case XK_Clear:
        return Qt::Key_Clear;
    case XK_Return:
        return Qt::Key_Return;
    case XK_Pause:
        return Qt::Key_Pause;
    case XK_Escape:
        return Qt::Key_Escape;
    case XK_Home:
        return Qt::Key_Home;
    case XK_Left:
        return Qt::Key_Left;
    case XK_Up:
        return Qt::Key_Up;
    case XK_Right:
        return Qt::Key_Right;
    case XK_Down:
        return Qt::Key_Down;
    case XK_Prior:
        return Qt::Key_PageUp;
    case XK_Next:
        return Qt::Key_PageDown;
    case XK_End:
        return Qt::Key_End;
    case XK_Print:
        return Qt::Key_Print;
    case XK_Insert:
        return Qt::Key_Insert;
    case XK_Delete:
        return Qt::Key_Delete;
    default:
        return 0;
    }
}

bool isHotCornerSuppressed() { return false; }

void activateApplication() {}

QString currentFrontAppPath() { return {}; }
