#pragma once

#include <Qt>

class QKeyEvent;

// The Qt key of an event. While Russian, Greek or other letters are chosen, for which Qt knows no key, it is what the
// same key types in the user's Latin layout, or on a US keyboard; 0 when there is none.
int resolvedKey(const QKeyEvent *event);
int typedKey(const QKeyEvent *event); // 0 for such letters: no hotkey could be made of them

// French, Czech and other keyboards have the digits on Shift. A digit key counts there without it, too.
int digitOrKey(const QKeyEvent *event);
int digitOrSizeKey(const QKeyEvent *event); // the same, but + - = and _ keep their meaning, unless Ctrl is held

// Without a Shift that only serves to type the character.
Qt::KeyboardModifiers resolvedModifiers(const QKeyEvent *event);
