#pragma once

#include <QStringList>
#include <functional>

// The name of an image that a name or pattern stands for; empty when it is none.
using ExpandName = std::function<QString(const QString &)>;

// For a command that another process carries out: the relative file names of its output list get the folder in front
// in which the command was given.
QStringList withAbsoluteOutputNames(QStringList arguments, const QString &folder, const ExpandName &expand);

// The same for the files that a command reads, where the folder holds them.
QStringList withAbsoluteInputNames(QStringList arguments, const QString &folder);

// The items of a command's output list that are neither a target nor a name for an image.
QStringList unusableOutputNames(const QStringList &arguments, const ExpandName &expand);
