#pragma once

#include <QList>
#include <QStringList>

// How to call the program, made from the grammar. Lines break at the width, which is that of the terminal by default.
QString commandUsage(int width = 0);
QString usageOfCommand(const QString &command, int width = 0); // empty for an unknown one

// What may be written for a command: "whiteboard [<color>] [--color <color>] [--active-screen]"
struct CommandForm
{
    QString command;
    QString usage;
};
QList<CommandForm> commandForms();

// The same for menus. Both have the names of their values: "--delay <seconds>"
struct CommandHelp
{
    QString command;
    QStringList options;
};
QList<CommandHelp> commandHelp(); // in alphabetical order
