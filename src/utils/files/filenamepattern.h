#pragma once

#include <QDateTime>
#include <QString>

class QImage;

// Makes a file name or path from a pattern: $yyyy-MM-dd$ is the time, %title%, %title:20% and
// %[before]title:20[after]% the title of the window in front, %NAME% an environment variable, $$ and %% the signs
// themselves. Empty when the result can't be a name.
QString expandFileNamePattern(const QString &pattern, bool allowPath, bool expandDateTime, bool expandVariables,
                              bool requireImageSuffix, const QDateTime &time = {});

// The name of the configured pattern. The suffix may be empty: then a transparent image gets ".png".
QString defaultOutputFileName(const QImage &image, const QString &suffix);

// The title of the window that was in front when the capture began. Empty without a capture, and where none is known.
QString recordedWindowTitle();
void setRecordedWindowTitle(const QString &title);
