#pragma once

#include <QMap>
#include <QRegularExpression>
#include <QString>
#include <QStringList>
#include <functional>

// The items between the separators. Quotes and parentheses protect separators and stay in the items;
// there are no empty items.
QStringList splitQuotedList(const QString &text, QChar separator);

// The words of a command text as typed. White space inside quotes or parentheses belongs to the word, and so do
// the quotes and parentheses themselves.
QStringList splitCommandArguments(const QString &text);

// The argument list that a command text stands for, ready for CommandLine: a word for the program first, and
// quotes removed where they only held a word together.
QStringList argumentsOfCommand(const QString &command);

// One text that QProcess::splitCommand takes apart into the same words again.
QString joinCommand(const QStringList &words);

QStringList commandLineOf(int argc, char **argv); // before there is an application object

// The arguments without "--config=…", which only the first start of the program reads for itself.
QStringList withoutConfigOption(const QStringList &arguments);

// The arguments as the log may hold them: without texts, and without the words that other programs get.
QStringList withoutSecrets(QStringList arguments);

QString stripSurroundingChar(const QString &text, QChar character); // as many pairs as there are
QString unquoted(const QString &text);                              // one pair of double quotes at most
QString escapePattern(QString path);         // keeps "$" and "%" as they are in a file-name pattern
QString withHomeFolder(const QString &path); // in place of a "~" at its start

// Where a command names files, and not only parts of longer names
QRegularExpression wholeNames(QStringList names);
QString replaceMatches(const QString &text, const QRegularExpression &pattern,
                       const std::function<QString(const QRegularExpressionMatch &)> &replacement);
QString withPaths(const QString &command, const QMap<QString, QString> &pathsByName);
