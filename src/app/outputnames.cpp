#include "app/outputnames.h"

#include "app/commandtext.h"
#include "app/commandwords.h"
#include "app/destination.h"

#include <QDir>
#include <QMap>

namespace {

constexpr QChar quote(u'"');
constexpr QChar separator(u';');

bool isOutputOption(const QString &word)
{
    return word == commandwords::outputOption || word == commandwords::longOutputOption;
}

bool has(const QString &item, DestinationFlag flag)
{
    Destination destination;
    parseOutputList(item, destination);
    return destination.flags.testFlag(flag);
}

// A command names a file as the list does.
QString inCommand(QString command, const QString &name, const QString &path)
{
    const bool needsQuotes = path.contains(QChar(u' ')) && !command.contains(quote);
    return command.replace(name, needsQuotes ? quote + path + quote : path);
}

QString withAbsoluteNames(const QString &list, const QString &folder, const ExpandName &expand)
{
    QStringList items = splitQuotedList(list, separator);
    QMap<QString, QString> paths; // by the names as they were written
    for (QString &item : items) {
        const QString name = stripSurroundingChar(item, quote);
        const QString expanded = has(item, DestinationFlag::Files) ? expand(name) : QString();
        if (expanded.isEmpty() || QDir::isAbsolutePath(expanded))
            continue;
        paths.insert(name, escapePattern(folder) + QChar(u'/') + name);
        item = quote + paths.value(name) + quote;
    }
    for (QString &item : items) {
        if (!has(item, DestinationFlag::Command))
            continue;
        for (auto path = paths.cbegin(); path != paths.cend(); ++path)
            item = inCommand(item, path.key(), path.value());
    }
    return items.join(separator);
}

} // namespace

QStringList withAbsoluteOutputNames(QStringList arguments, const QString &folder, const ExpandName &expand)
{
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        if (isOutputOption(arguments.at(i - 1)))
            arguments[i] = withAbsoluteNames(arguments.at(i), folder, expand);
    }
    return arguments;
}

QStringList withAbsoluteInputNames(QStringList arguments, const QString &folder)
{
    const QDir current(folder);
    bool isName = false;
    for (QString &word : arguments) {
        isName = isName && !word.startsWith(QLatin1String("--"));
        if (isName && current.exists(word))
            word = current.absoluteFilePath(word);
        isName = isName || word == commandwords::pastedFiles || word == commandwords::barcodeDecode;
    }
    return arguments;
}

QStringList unusableOutputNames(const QStringList &arguments, const ExpandName &expand)
{
    QStringList names;
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        if (!isOutputOption(arguments.at(i - 1)))
            continue;
        for (const QString &item : splitQuotedList(arguments.at(i), separator)) {
            const QString name = stripSurroundingChar(item, quote);
            if (has(item, DestinationFlag::Files) && expand(name).isEmpty())
                names << name;
        }
    }
    return names;
}
