#pragma once

#include <QMap>
#include <QProcess>
#include <QString>
#include <QStringList>

// What a command of the user starts. It may hold variables such as %title% and %HOME%, and names that stand for other
// paths. Others choose what a window's title or a file is called: each value stays within its word, and where a word is
// code for a shell, the shell gets the values by variables of its own, which it never takes for code.
struct ProgramCall
{
    ProgramCall(const QString &command, const QMap<QString, QString> &pathsByName);

    QStringList words; // the program first
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
};
