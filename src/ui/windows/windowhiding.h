#pragma once

#include <functional>

// Makes all windows of the program invisible and lets clicks through them (false),
// or fades them back (true). The colour picker stays. All but a capture are also back
// while the dialog that they make room for is minimized or on another desktop.
void hideOrRestoreTopLevelWindows(bool restore);
bool areTopLevelWindowsHidden();
bool isDialogElsewhere(); // they are only back because it is minimized or on another desktop

// Hides every modal window that is open.
void hideModalWidgets();

// Takes the notices that the desktop shows for the program from the screen; false when there are none any more. Set by
// the one that asked for them.
extern std::function<bool()> withdrawNotices;
