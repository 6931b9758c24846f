#pragma once

class QWidget;

// When the window gets another size, what it shows stays where it is on the screen until it is painted anew.
void keepContentInPlace(const QWidget *window);

// Lets a pinned window be anywhere and of any size, before it appears. KWin pushes other windows into the screen and
// makes large ones fill it. Windows placed freely lie above all others of the program.
void setPlacedFreely(QWidget *window, bool on);

// The toolbar of such a window lies above other programs only when the window does. Hides it.
void stackToolBar(QWidget *bar, bool isTopmost);
