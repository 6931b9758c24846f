#pragma once

#include <QDateTime>
#include <QString>
#include <functional>

// Makes a file name or path from a pattern: $yyyy-MM-dd$ is the time, %title%, %title:20% and
// %[before]title:20[after]% the title of the window in front, %NAME% an environment variable, $$ and %% the signs
// themselves. Empty when the result can't be a name.
QString expandFileNamePattern(const QString &pattern, bool allowPath, bool expandDateTime, bool expandVariables,
                              bool requireImageSuffix, const QDateTime &time = {});
QString expandOutputPath(const QString &pattern); // the file that the output option of a command names

// Puts the variables of a command, as the function writes their values. What is none, as in "date +%H%M", stays.
QString replaceVariables(const QString &command, const std::function<QString(const QString &value)> &write);

// The title of the window of another program that is in front, empty where none is known. Set by the start.
extern std::function<QString()> frontWindowTitle;

// What it was when the capture began; empty without one
void setRecordedWindowTitle(const QString &title);
