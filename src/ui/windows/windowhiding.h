#pragma once

// Makes all windows of the program invisible and lets clicks through them (false),
// or fades them back (true). The colour picker stays.
void hideOrRestoreTopLevelWindows(bool restore);
bool areTopLevelWindowsHidden();

// Hides every modal window that is open.
void hideModalWidgets();
