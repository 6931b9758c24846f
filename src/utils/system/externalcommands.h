#pragma once

#include <QFuture>
#include <QMap>
#include <QString>

// Starts a command of the user and doesn't wait for it. Variables such as %HOME% and the names of files are replaced;
// no shell is involved. False, with a notice, when there is no such program. An empty folder is the program's own.
QFuture<bool> runOutputCommand(const QString &command, const QString &folder = {},
                               const QMap<QString, QString> &pathsByName = {});

// Where the file manager can't show a single file, the folder opens; by default the one that the file is in.
void showInFileManager(const QString &path, const QString &folder = {});
