#pragma once

struct Bubble;

// Shows a notice on a desktop that has no tray, or while the tray icon is hidden: by the desktop's own notices, else
// in a corner of the screen, where a click on it does nothing.
void showDesktopNotice(const Bubble &bubble);
