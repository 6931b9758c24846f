/*
 * Closes menus of other programs by sending Escape, one menu at a time. closeForeignMenus() first
 * rules out the cases where a key would do harm or nothing is open, then openMenu() finds the
 * uppermost menu and pressEscape() sends the key while holding the server. The next round starts
 * only when that menu has gone, so that no menu gets the key twice.
 */
#include "platform/x11/foreignmenus.h"

#include "platform/detect/windowtree.h"
#include "platform/x11/servergrab.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <algorithm>

#include <X11/Xlib.h>
#include <X11/keysym.h>
#include <xcb/xcbext.h>
#include <xcb/xproto.h>

namespace {

// By another program
bool isPointerTaken(Display *display)
{
    // X has no request that tells who holds the pointer, so this tries to grab it and lets go at
    // once on success. Failures other than AlreadyGrabbed don't count as taken.
    const int result = XGrabPointer(display, DefaultRootWindow(display), False, 0, GrabModeAsync, GrabModeAsync, None,
                                    None, CurrentTime);
    if (result == GrabSuccess)
        XUngrabPointer(display, CurrentTime);
    return result == AlreadyGrabbed;
}

bool isKeyboardTaken(Display *display)
{
    const int result =
        XGrabKeyboard(display, DefaultRootWindow(display), False, GrabModeAsync, GrabModeAsync, CurrentTime);
    if (result == GrabSuccess)
        XUngrabKeyboard(display, CurrentTime);
    return result == AlreadyGrabbed;
}

bool isMenu(Display *display, WId window)
{
    constexpr long mostTypes = 8;
    const auto types = readWindowProperty32(display, window, "_NET_WM_WINDOW_TYPE", mostTypes);
    // A window may list several types, and one of these is enough. The atoms are looked up only
    // once, as they stay the same while the server runs.
    return types && std::any_of(types->begin(), types->end(), [display](quint32 type) {
               static const QList<quint32> menus{
                   quint32(XInternAtom(display, "_NET_WM_WINDOW_TYPE_MENU", False)),
                   quint32(XInternAtom(display, "_NET_WM_WINDOW_TYPE_POPUP_MENU", False)),
                   quint32(XInternAtom(display, "_NET_WM_WINDOW_TYPE_DROPDOWN_MENU", False)),
                   quint32(XInternAtom(display, "_NET_WM_WINDOW_TYPE_COMBO", False))};
               return menus.contains(type);
           });
}

// The uppermost one, 0 when there is none or when something else lies over it, as a locked screen does
WId openMenu(Display *display, const WindowTree &tree)
{
    const QList<WId> windows = tree.topLevelWindows();
    const QList<QRect> geometries = tree.geometries(windows);
    QRegion covered;
    // The list runs from the lowest to the uppermost window, so this goes backwards and gathers
    // what lies above. A panel of 1920x30 at the top leaves a menu at y = 100 valid, while a
    // window over the full screen makes the result 0. The program's own windows are passed over
    // and cover nothing.
    for (qsizetype i = windows.size() - 1; i >= 0; --i) {
        if (geometries[i].isNull() || QWidget::find(windows[i]))
            continue;
        if (isMenu(display, windows[i]))
            return (covered & geometries[i]).isEmpty() ? windows[i] : 0;
        covered += geometries[i];
    }
    return 0;
}

// By the XTEST extension, as if it came from the keyboard
void pressKey(Display *display, KeySym key)
{
    // Laid out as the request goes over the wire: 1 + 1 + 2 + 1 + 1 + 30 = 36 bytes without gaps.
    // The library fills in the first three fields when sending.
    struct FakeInput
    {
        quint8 extension = 0;
        quint8 request = 0;
        quint16 length = 0;
        quint8 type = 0;
        quint8 keyCode = 0;
        quint8 unused[30] = {}; // no delay, the pointer stays
    };
    static xcb_extension_t extension{"XTEST", 0};
    constexpr quint8 fakeInput = 2;
    static const xcb_protocol_request_t protocol{1, &extension, fakeInput, true};
    xcb_connection_t *connection = x11Connection();
    const xcb_query_extension_reply_t *reply = xcb_get_extension_data(connection, &extension);
    if (!reply || !reply->present)
        return;
    // The release must follow, or the key would stay down for the server.
    for (const quint8 type : {XCB_KEY_PRESS, XCB_KEY_RELEASE}) {
        FakeInput input;
        input.type = type;
        input.keyCode = XKeysymToKeycode(display, key);
        iovec parts[3] = {{}, {}, {&input, sizeof input}}; // the library needs the first two for itself
        xcb_send_request(connection, 0, parts + 2, &protocol);
    }
    // Sending only queues the requests; the flush hands them to the server.
    xcb_flush(connection);
}

// While the server is ours, the menu can't close and leave the key to what lies below.
bool pressEscape(Display *display)
{
    const ServerGrab grab;
    // Checked again under the grab, as the menu may have closed since it was found. The keyboard
    // must be taken too, else Escape would go to the active window.
    if (!grab.isHeld() || !isPointerTaken(display) || !isKeyboardTaken(display))
        return false;
    pressKey(display, XK_Escape);
    return true;
}

} // namespace

void closeForeignMenus()
{
    constexpr int mostMenus = 8;   // one in the other
    constexpr int answerTime = 60; // ms
    Display *display = x11Display();
    // A held mouse button takes the pointer as well, without any menu. If the pointer is free, the
    // window tree needn't be read.
    if (!display || isWaylandSession() || QApplication::activePopupWidget() || isMouseButtonDown() ||
        pressedKeyCount() > 0 || !isPointerTaken(display))
        return;
    const WindowTree tree(DisplayString(display));
    for (int i = 0; i < mostMenus; ++i) {
        const WId menu = openMenu(display, tree);
        if (!menu || !pressEscape(display))
            return;
        // Each menu gets its own limit, so the waiting adds up to about 8 * 60 = 480 ms at most,
        // during which this thread handles no events.
        const QDeadlineTimer limit(answerTime);
        while (openMenu(display, tree) == menu) {
            // A menu that ignores Escape ends the whole attempt, as those below can't be reached
            // before it closes.
            if (limit.hasExpired())
                return;
            QThread::msleep(1);
        }
    }
}
