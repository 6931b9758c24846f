#pragma once

#include <QString>
#include <functional>

// Unpacks the files of an archive into a folder and never outside it: all files, or those whose names contain the given
// text. Stops at damage and goes on when a file can't be written; false in both cases. The report gets a line for the
// user about each failure.
bool unzip(const QString &archivePath, const QString &folder, const QString &namePart,
           const std::function<void(const QString &)> &report);
