#pragma once

#include <QByteArray>
#include <QFuture>
#include <QProcess>
#include <QStringList>

struct ProgramOutcome
{
    int exitCode = -1; // also when it crashed or didn't start
    QProcess::ProcessError error = QProcess::UnknownError;
    QByteArray output;
    QByteArray errors;
};

// Runs a program that reads the input when it is there. Cancelling the future kills the program, and so does the
// end of the owner.
QFuture<ProgramOutcome> runProgram(const QString &program, const QStringList &arguments,
                                   const QFuture<QByteArray> &input, QObject *owner);
