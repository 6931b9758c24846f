#pragma once

#include <QByteArray>
#include <QHash>
#include <QSet>
#include <QString>
#include <QVariant>

using IniEntries = QHash<QString, QVariant>;

// Writes the touched ones of these entries into an INI file, or takes them out of it when they aren't there any more.
// All other lines stay as they are; where a change costs text that somebody typed, a copy of the file is kept. True
// only when the new file is known to be whole; else the old one is untouched.
bool changeIniFile(const QString &target, const IniEntries &entries, const QSet<QString> &touched);

void removeLeftDrafts(const QString &path); // of a process that was killed while it changed the file

// What a value looks like once it is in the file: QSettings reads numbers back as text, a list of one text as that
// text and an empty list as nothing.
QByteArray storedForm(const QVariant &value);
