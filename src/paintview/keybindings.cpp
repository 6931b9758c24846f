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

static QHash<QKeySequence, KeyBindingEntry> keyBindingTable;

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

bool PaintView::execKeyBinding(int keyCombination)
{
    const QString command = lookupKeyBinding(keyCombination).command;
    const QStringList words = command.split(u' ', Qt::SkipEmptyParts);
    if (words.isEmpty())
        return false;
    if (words.first() == commandwords::snip)
        return outputByCommand(command);
    if (words.first() == commandwords::tool || words.first() == commandwords::toolAlias)
        return chooseTool(words.value(1));
    return words.size() == 1 && words.first() == commandwords::doNothing; // switches off what the key does otherwise
}

bool PaintView::outputByCommand(const QString &command)
{
    const CommandLine line(argumentsOfCommand(command), false);
    if (!line.valid || !line.destination.hasTargets()) {
        logging::warn("The command of a key names no output: {}", command);
        return false;
    }
    output(line.destination);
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
