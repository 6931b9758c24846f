#pragma once

#include <Qt>

class QKeyEvent;

// The Qt key of an event. On keyboards with other letters, where Qt knows no key for
// it, this is the key in the same place of the X server's layout; 0 when there is none.
int resolvedKey(const QKeyEvent *event);

// French, Czech and other keyboards have the digits on Shift. A digit key counts there without it, too.
int digitOrKey(const QKeyEvent *event);
int digitOrSizeKey(const QKeyEvent *event); // the same, but + - = and _ keep their meaning, unless Ctrl is held

// Without a Shift that only serves to type the character.
Qt::KeyboardModifiers resolvedModifiers(const QKeyEvent *event);
