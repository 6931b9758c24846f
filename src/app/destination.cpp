#include "app/destination.h"

#include "app/commandtext.h"

#include <QMap>

std::function<QString(const QString &)> expandOutputName;

namespace {

using ExpandedNames = QMap<QString, QString>; // file names by the way they were written

struct TargetWord
{
    const char *word;
    DestinationFlag flag;
};
constexpr TargetWord targetWords[] = {
    {"clipboard", DestinationFlag::Clipboard},  {"pin", DestinationFlag::Pin},
    {"quick-save", DestinationFlag::QuickSave}, {"file-dialog", DestinationFlag::FileDialog},
    {"printer", DestinationFlag::Printer},      {"ocr_clipboard", DestinationFlag::OcrToClipboard},
    {"success", DestinationFlag::Success},
};

bool isWord(const QString &item, const char *word)
{
    return item.compare(QLatin1String(word), Qt::CaseInsensitive) == 0;
}

bool applyWord(const QString &item, Destination &destination)
{
    for (const TargetWord &target : targetWords) {
        if (isWord(item, target.word)) {
            destination.flags |= target.flag;
            return true;
        }
    }
    if (isWord(item, "no-auto-save"))
        destination.noAutoSave = true;
    else if (isWord(item, "silent"))
        destination.notify = false;
    else
        return false;
    return true;
}

// The first command wins.
bool applyCommand(const QString &item, Destination &destination)
{
    constexpr QLatin1String opening("exec(");
    if (!item.startsWith(opening, Qt::CaseInsensitive) || !item.endsWith(QChar(u')')))
        return false;
    const QString command = item.sliced(opening.size(), item.size() - opening.size() - 1).trimmed();
    if (!destination.flags.testFlag(DestinationFlag::Command) && !command.isEmpty()) {
        destination.flags |= DestinationFlag::Command;
        destination.command = command;
    }
    return true;
}

// Whether the file may be called otherwise the next time. A variable can also stand for its folder alone.
bool isPattern(const QString &path)
{
    QString name = path.mid(path.lastIndexOf(u'/') + 1);
    name.remove(QStringLiteral("$$")).remove(QStringLiteral("%%")); // the signs themselves
    return name.contains(u'$') || name.contains(u'%');
}

void applyFileName(const QString &item, Destination &destination, ExpandedNames &names)
{
    const QString written = stripSurroundingChar(item, QChar(u'"'));
    if (names.contains(written))
        return;
    const QString expanded = expandOutputName ? expandOutputName(written) : written;
    if (expanded.isEmpty()) {
        destination.flags |= DestinationFlag::Invalid;
        return;
    }
    if (names.values().contains(expanded))
        return;
    if (expanded != written)
        names.insert(written, expanded);
    destination.commandFiles.insert(written, expanded);
    destination.flags |= DestinationFlag::Files;
    destination.files << expanded;
    if (isPattern(written))
        destination.patternFiles << expanded;
}

void applyOutputItem(const QString &item, Destination &destination, ExpandedNames &names)
{
    if (!applyWord(item, destination) && !applyCommand(item, destination))
        applyFileName(item, destination, names);
}

} // namespace

void parseOutputList(const QString &list, Destination &destination)
{
    ExpandedNames names;
    for (const QString &item : splitQuotedList(list, QChar(u';')))
        applyOutputItem(item, destination, names);

    // A command names a file as the list does and gets the path that is really used.
    if (destination.flags.testFlag(DestinationFlag::Command)) {
        for (auto it = names.cbegin(); it != names.cend(); ++it) {
            if (destination.command.contains(wholeNames({it.key()})))
                destination.patternFiles.removeOne(it.value());
        }
    }
}
