#pragma once

#include <QString>
#include <functional>

// Follows a path from the root to its end, and the links in it. The function gets each place before it is looked at,
// the links themselves among them. False when the function wants to go no further.
bool walkPath(const QString &path, const std::function<bool(const QString &place)> &mayEnter);

// Whether the path leads through a link that another user has laid into a folder where everybody may write.
bool isTrap(const QString &path);
