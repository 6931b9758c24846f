#pragma once

// The switches of all global hotkeys and of the hot corners.
bool hotkeysEnabled();
void toggleHotkeys();
void setHotCornerEnabled(bool enabled);
void toggleHotCorner();
