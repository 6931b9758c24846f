#pragma once

#include <QDateTime>
#include <QFuture>
#include <QImage>
#include <QString>

// Saves on the thread pool to a path that may be a pattern; its time is now unless one is given. Yields whether
// the file was written. `notify` announces a success too; a failure is always shown.
QFuture<bool> backgroundSave(const QImage &image, const QString &path, bool avoidOverwrite, bool notify,
                             const QDateTime &time = {});

void showSaveFailure(const QString &path);
