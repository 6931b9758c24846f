#pragma once

// KWin takes screenshots only for programs that a desktop entry names. The program keeps one for itself while it
// runs on KDE Wayland.
struct KwinDesktopEntryState
{
    bool kdeWayland = false; // only then anything is written or removed
    bool existed = false;    // a former run has left the entry behind
};

void installKwinDesktopEntry(KwinDesktopEntryState &state);
void removeKwinDesktopEntry(const KwinDesktopEntryState &state);
bool kwinDesktopEntryExists();
