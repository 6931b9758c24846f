#pragma once

#include <QStringList>

// For a command that another process carries out: the relative file names of its output list get the folder in front
// in which the command was given.
QStringList withAbsoluteOutputNames(QStringList arguments, const QString &folder);

// The same for the files that a command reads, where the folder holds them. Those behind the name of a folder are
// there.
QStringList withAbsoluteInputNames(QStringList arguments, const QString &folder);

// The items of a command's output list that are neither a target nor a name for an image.
QStringList unusableOutputNames(const QStringList &arguments);
