#pragma once

#include <QStringList>

// Files that other programs get from the program's folder for temporary files. They go when the program ends, those of
// a run that crashed with the next one. Whatever else lies in that folder isn't the program's.
void rememberTemporaryFile(const QString &path); // on any thread
QStringList temporaryFilesIn(const QString &folder);
void removeTemporaryFiles();
