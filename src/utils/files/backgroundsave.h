#pragma once

#include "app/broadcaster.h"
#include "app/work.h"

#include <QDateTime>
#include <QImage>
#include <QString>

// Saves on the thread pool to a path that may be a pattern; its time is now unless one is given. Yields whether
// the file was written. `notify` announces a success too; a failure is always shown. Without a command that it
// belongs to it is a work of its own.
QFuture<bool> backgroundSave(const QImage &image, const QString &path, bool avoidOverwrite, bool notify,
                             const QDateTime &time = {}, const Work::Share &command = {},
                             const ShowBubble &showFailure = showBubble);

void showSaveFailure(const QString &path, const Work::Share &command = {}, const ShowBubble &show = showBubble);
