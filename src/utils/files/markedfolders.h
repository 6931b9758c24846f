#pragma once

#include <QStringList>

// The folders that file managers offer beside the files: the user's usual ones, those that the user has marked on
// desktops with GTK or on KDE, and drives that have been plugged in. Some may be gone, or on a drive that doesn't answer.
QStringList markedFolders();
