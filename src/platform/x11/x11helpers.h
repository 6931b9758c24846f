#pragma once

#include <QList>
#include <QMargins>
#include <QPixmap>
#include <QRect>
#include <QString>
#include <QWidget>
#include <optional>

// Talks to the X server and its window manager, so that no other header needs those of Xlib.
// Without an X11 display every function does nothing and returns a neutral value.

using Display = struct _XDisplay;
struct xcb_connection_t;

// A picture with its place, as the capture shows the pointer and snip records store it.
struct CursorImage
{
    int compositionMode = 0;
    QRectF target;
    QRect clip;
    QPixmap mask;
    QPixmap image;
};

Display *x11Display();
xcb_connection_t *x11Connection();
bool hasXFixes();

// When the server goes, the process ends as it usually does. The themes of some desktops would end it at once, with
// nothing saved.
void exitWithServer();

// Functions that take a display may be used on any thread, with a display of that thread.
std::optional<QList<quint32>> readWindowProperty32(Display *display, WId window, const char *name, long length);
QRect x11WindowGeometry(Display *display, WId window);
QMargins gtkFrameExtents(Display *display, WId window);

QRect x11WorkArea();
QRect nativeWindowGeometry(const QWidget *widget);
QMargins frameExtents(const QWidget *widget);
QRect visibleWindowRect(WId window); // without the shadow that it draws itself
QRect activeWindowRect();
int currentDesktopNumber();

// A window manager looks after the window. Before that, requests go into the window's own properties.
bool isTakenOver(const QWidget *widget);

bool hasNetWmState(WId window, const char *state);
bool changeNetWmState(WId window, bool add, unsigned long firstAtom, unsigned long secondAtom = 0);
bool setSkipTaskbar(QWidget *widget, bool on);
bool setStaysOnTop(QWidget *widget, bool on);
bool fillScreens(QWidget *widget, bool on); // all of them; only once a window manager looks after the window
bool clearMaximizedState(QWidget *widget);
bool remapWindowRaised(QWidget *widget);
void moveResizeNativeWindow(QWidget *widget, const QRect &rect);
// When the window gets another size, what it shows stays where it is on the screen until it is painted anew.
void keepContentInPlace(const QWidget *window);
bool setTransientFor(QWidget *widget, QWidget *parent);
bool canMoveToDesktop(const QWidget *widget); // there are others, and a window manager that moves it
bool moveWindowToDesktop(QWidget *widget, int desktop);
bool isOnOtherDesktop(WId window);           // than the one that is looked at
void bringToCurrentDesktop(QWidget *widget); // unless it is on all of them
bool startSystemMove(QWidget *widget);
bool requestActivateWindow(QWidget *widget);

// The one that the window manager takes for active; 0: none. The event tells of another.
WId activeWindowOfManager();
bool isActiveWindowChange(const void *event);

// For a shown window that no window manager controls. It has to give the keyboard back itself, too.
WId windowWithKeyboard();        // 0: none
bool giveKeyboardTo(WId window); // 0: to the window under the pointer
WId openUnseenWindow();          // outside the screen, for no window manager
void closeUnseenWindow(WId window);

// The window manager answers a question by a change of that window. What came before, it has seen by then.
WId createQuestionWindow();
void askWindowManager(WId questionWindow);

bool setWindowInputRegion(QWidget *widget, const QRect &outer, const QRegion &holes);
bool isTransparentForInput(const QWidget *widget);
void setTransparentForInput(QWidget *widget, bool on);
void pretendFocus(WId window, bool on = true); // the framework takes it for the one that has the keyboard
CursorImage grabCursorImage();

bool isCompositingActive(); // else windows can be neither translucent nor faded

int nativeKeyToQtKey(quint32 keysym);

// At this moment, whichever window has the keyboard and the mouse
bool isKeyDown(quint32 scanCode);
int pressedKeyCount();
bool isMouseButtonDown();
WId windowUnderPointer(); // with its frame; 0 above the desktop, or a Wayland window

// Questions that this platform always answers in the same way.
bool isHotCornerSuppressed();
void activateApplication();
QString currentFrontAppPath();
