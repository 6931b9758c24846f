#pragma once

#include <QObject>

// After a change of the scale, KWin names the place that panels leave free in the former scale, until a panel changes.
// Menus keep to that place, and a click on the desktop snips it. So this has KWin reckon anew, as long as watcher
// lives.
void keepWorkAreaInScale(QObject *watcher);
