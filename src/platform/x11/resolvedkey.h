#pragma once

class QKeyEvent;

// The Qt key of an event. On keyboards with other letters, where Qt knows no key for
// it, this is the key in the same place of the X server's layout; 0 when there is none.
int resolvedKey(const QKeyEvent *event);
