#include "paintview/keybindings.h"

#include "annotate/shape.h"
#include "app/applog.h"
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandwords.h"
#include "paintbar/paintbar.h"
#include "paintview/paintview.h"

#include <QHash>
#include <QJsonObject>

namespace {

QHash<QKeySequence, KeyBindingEntry> keyBindingTable;

bool isToolWord(const QString &word) { return word == commandwords::tool || word == commandwords::toolAlias; }

Destination outputOf(const QString &command) // without targets when it names none
{
    const CommandLine line(argumentsOfCommand(command), false);
    return line.valid ? line.destination : Destination();
}

} // namespace

KeyBindingEntry parseKeyBinding(const QJsonValue &value)
{
    const QJsonObject object = value.toObject();
    return {object.value(u"name").toString(), object.value(u"command").toString().trimmed(),
            QKeySequence::fromString(object.value(u"key").toString(), QKeySequence::PortableText)};
}

bool isSingleKeySequence(const QKeySequence &sequence) { return sequence.count() == 1; }

void buildKeyBindingTable(const QJsonArray &array)
{
    QHash<QKeySequence, KeyBindingEntry> table;
    for (const QJsonValue &value : array) {
        const KeyBindingEntry entry = parseKeyBinding(value);
        if (isSingleKeySequence(entry.key) && !table.contains(entry.key))
            table.insert(entry.key, entry);
    }
    keyBindingTable = table;
}

KeyBindingEntry lookupKeyBinding(int keyCombination) { return keyBindingTable.value(QKeySequence(keyCombination)); }

bool isKeyCommand(const QString &command)
{
    const QStringList words = command.split(u' ', Qt::SkipEmptyParts);
    if (words.value(0) == commandwords::snip)
        return outputOf(command).hasTargets();
    if (isToolWord(words.value(0)))
        return shapeFromName(words.value(1)).has_value();
    return words.size() == 1 && words.first() == commandwords::doNothing; // switches off what the key does otherwise
}

bool PaintView::execKeyBinding(int keyCombination)
{
    const QString command = lookupKeyBinding(keyCombination).command;
    const QStringList words = command.split(u' ', Qt::SkipEmptyParts);
    if (words.isEmpty())
        return false;
    if (words.first() == commandwords::snip)
        return outputByCommand(command);
    if (isToolWord(words.first()))
        return chooseTool(words.value(1));
    return isKeyCommand(command);
}

bool PaintView::outputByCommand(const QString &command)
{
    const Destination destination = outputOf(command);
    if (!destination.hasTargets()) {
        logging::warn("The command of a key names no output: {}", withoutSecrets(argumentsOfCommand(command)));
        return false;
    }
    output(destination);
    return true;
}

bool PaintView::chooseTool(const QString &name)
{
    const std::optional<::Shape> shape = shapeFromName(name);
    if (!shape)
        return false;
    if (!paintBar()->isShown())
        showPaintBar(true);
    paintBar()->setShape(*shape);
    return true;
}
