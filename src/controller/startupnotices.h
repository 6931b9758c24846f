#pragma once

#include <QStringList>

class HotkeyRegistry;
struct HistoryDetour;

void notifyFailedHotkeys(const QStringList &texts);

// Tells what is due: keys that couldn't be had, how to begin, a new version.
void showStartupNotices(const HotkeyRegistry &hotkeys, bool hasTrayIcon);

QString howToOpenMenu(); // where no tray icon does it

void notifyDetour(const HistoryDetour &detour);
