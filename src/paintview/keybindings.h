#pragma once

#include <QJsonArray>
#include <QKeySequence>
#include <QString>

// A key that runs a command inside the capture window and the pinned windows.
struct KeyBindingEntry
{
    QString name; // the user's label
    QString command;
    QKeySequence key; // empty: nothing is bound
};

KeyBindingEntry parseKeyBinding(const QJsonValue &value); // an empty entry when the value is malformed
bool isSingleKeySequence(const QKeySequence &sequence);   // one key with its modifiers
bool isKeyCommand(const QString &command);                // whether a key can run it

// Replaces all bindings. Of two entries with the same key the first one counts.
void buildKeyBindingTable(const QJsonArray &array);
KeyBindingEntry lookupKeyBinding(int keyCombination);
