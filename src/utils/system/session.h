#pragma once

#include <QString>

// What kind of desktop session this is, read once from the environment.
bool isWaylandSession();
QString currentDesktopName(); // lower case
bool isKdeDesktop();
bool isGnomeDesktop();   // GNOME or Unity
int gnomeShellVersion(); // asks the program gnome-shell, which may take a moment; -1 without one
