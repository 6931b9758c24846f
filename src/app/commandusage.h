#pragma once

#include <QList>
#include <QStringList>
#include <string>

// How to call the program: a line for each command with its options, made from the grammar.
std::string commandUsage();

// The same for menus. Both have the names of their values: "--delay <seconds>"
struct CommandHelp
{
    QString command;
    QStringList options;
};
QList<CommandHelp> commandHelp(); // in alphabetical order
