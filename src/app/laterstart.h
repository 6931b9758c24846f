#pragma once

#include <QStringList>
#include <optional>

class InstanceLink;

// Tells what is wrong with a command line; empty when nothing is.
QString problemOf(const QStringList &arguments);
int refuseStart(const QString &reason); // prints it; the exit code

// Prints what "--help" or "--version" asks for. False when the arguments are about something else.
bool answerAboutProgram(const QStringList &arguments);

// What a start beside a running instance does: it checks its command line, hands it over, waits as long as the command
// line asks, and ends with the code that this returns. Without any arguments that is a command too: the running
// instance then says where it is. Nothing is returned when the instance ends without taking the command.
std::optional<int> runLaterStart(InstanceLink &link, QStringList arguments);
