#pragma once

#include "pins/grouplist.h"

QString newGroupId(const QString &historyFolder); // the name of its folder

// What the folder of the history needs at each start, before anything in it is used.

// Adds the groups that the header doesn't name, though they have pictures or were there when backups were switched off:
// the header was damaged, couldn't be written, or was written since then.
GroupList withLostGroups(const GroupList &saved, const QString &historyFolder);

// Adds the groups of a detour, with their names and in their order, and moves their folders. The one that was current
// there is the previous one here.
GroupList withGroupsOf(const QString &detour, const GroupList &own, const QString &historyFolder);
// Those whose windows come back to a group here move to the detour of this run, where they are found.
void gatherDetours(const QString &historyFolder);
void forgetGroupsOf(const QString &detour); // once the list that names them is saved

// Deletes what interrupted saves and removals have left behind. Pictures go only with a group that was removed.
void cleanHistory(const QString &historyFolder, const GroupList &groups);

// Takes the folder of a removed group away at once. What its name stands for then is to be deleted.
QString markAsRemoved(const QString &groupFolder);
