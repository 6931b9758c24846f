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

Destination destinationOf(const QString &item)
{
    Destination destination;
    parseOutputList(item, destination);
    return destination;
}

QString withAbsoluteNames(const QString &list, const QString &folder)
{
    QStringList items = splitQuotedList(list, separator);
    QMap<QString, QString> paths; // by the names as they were written
    for (QString &item : items) {
        const QString file = destinationOf(item).files.value(0);
        if (file.isEmpty() || QDir::isAbsolutePath(file))
            continue;
        const QString name = stripSurroundingChar(item, quote);
        paths.insert(name, escapePattern(folder) + QChar(u'/') + name.trimmed());
        item = quote + paths.value(name) + quote;
    }
    for (QString &item : items) {
        if (destinationOf(item).flags.testFlag(DestinationFlag::Command))
            item = withPaths(item, paths);
    }
    return items.join(separator);
}

} // namespace

QStringList withAbsoluteOutputNames(QStringList arguments, const QString &folder)
{
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        if (isOutputOption(arguments.at(i - 1)))
            arguments[i] = withAbsoluteNames(arguments.at(i), folder);
    }
    return arguments;
}

QStringList withAbsoluteInputNames(QStringList arguments, const QString &folder)
{
    const QDir current(folder);
    bool isName = false;
    bool isInNamedFolder = false;
    for (QString &word : arguments) {
        isName = isName && !word.startsWith(QLatin1String("--"));
        const bool isFolder = isName && word.endsWith(QChar(u'/'));
        isInNamedFolder = isInNamedFolder || isFolder;
        if (isName && (isFolder || !isInNamedFolder))
            word = current.absoluteFilePath(withHomeFolder(word));
        isName = isName || word == commandwords::pastedFiles || word == commandwords::barcodeDecode;
    }
    return arguments;
}

QStringList unusableOutputNames(const QStringList &arguments)
{
    QStringList names;
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        if (!isOutputOption(arguments.at(i - 1)))
            continue;
        for (const QString &item : splitQuotedList(arguments.at(i), separator)) {
            if (!destinationOf(item).isUsable())
                names << stripSurroundingChar(item, quote);
        }
    }
    return names;
}
