#pragma once

#include <QMargins>
#include <QRect>
#include <QSize>

class QWidget;

// Moves the widget beside the rectangle, on the screen under the mouse pointer. An
// invalid size means the widget's own.
void placeBesideRect(QWidget *widget, const QRect &reference, const QSize &size = {});

// Moves the widget beside the window of the reference widget, or beside the area
// that this window wants to keep free.
void placeBesideParentWindow(QWidget *widget, QWidget *reference, const QSize &size = {});

// Moves and shrinks a window that is about to open, as far as its frame would lie outside the screen.
void fitOnScreen(QWidget *window);
QMargins expectedFrame(); // that the desktop adds to a window

// Also from the task bar and from another desktop; false when there is no window
bool bringToFront(QWidget *window);
