#pragma once

#include "controller/grouplist.h"

// What the folder of the history needs at each start, before anything in it is used.

// Adds the groups that the header doesn't name, though there are pictures and a record of them: the header was damaged,
// couldn't be written, or was written while backups were off.
GroupList withLostGroups(const GroupList &saved, const QString &historyFolder);

// Deletes what interrupted saves and removals have left behind. No picture that a record names is among it.
void cleanHistory(const QString &historyFolder, const GroupList &groups);
