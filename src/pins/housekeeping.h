#pragma once

#include "pins/grouplist.h"

QString randomGroupId(); // the name of its folder

// What the folder of the history needs at each start, before anything in it is used. All of this waits for its disk.

struct FoundGroups
{
    GroupList list;            // with a current one
    QStringList withoutRecord; // folders of groups that nobody knew of
};

// All groups of the history, also those that the header doesn't name, and those that were made while the history was in
// use, full, or its drive away. What interrupted saves and removals have left behind goes; pictures go only with a
// group that was removed.
FoundGroups findGroups(const GroupList &saved, const QString &historyFolder);

// Adds the groups that the header doesn't name, though they have pictures or were there when backups were switched off:
// the header was damaged, couldn't be written, or was written since then.
GroupList withLostGroups(const GroupList &saved, const QString &historyFolder);

// Takes the folder of a removed group away at once. What its name stands for then is to be deleted.
QString markAsRemoved(const QString &groupFolder);
