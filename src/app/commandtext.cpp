#include "app/commandtext.h"

#include "app/commandwords.h"

#include <QDir>
#include <QProcess>
#include <algorithm>

namespace {

constexpr QChar quote(u'"');

// Position behind the section that the quote or parenthesis at `start` opens.
qsizetype endOfSection(const QString &text, qsizetype start)
{
    const QChar closing = text.at(start) == quote ? quote : QChar(u')');
    const qsizetype end = text.indexOf(closing, start + 1);
    return end < 0 ? text.size() : end + 1;
}

bool opensSection(QChar character) { return character == quote || character == QChar(u'('); }

template <typename IsSeparator> QStringList splitOutsideSections(const QString &text, IsSeparator isSeparator)
{
    QStringList items;
    QString item;
    for (qsizetype i = 0; i < text.size();) {
        if (isSeparator(text.at(i))) {
            if (!item.isEmpty())
                items << item;
            item.clear();
            ++i;
            continue;
        }
        const qsizetype end = opensSection(text.at(i)) ? endOfSection(text, i) : i + 1;
        item += QStringView(text).sliced(i, end - i);
        i = end;
    }
    if (!item.isEmpty())
        items << item;
    return items;
}

// A word for another program follows the rules of QProcess, unless parentheses hold it together.
QString wordForProgram(const QString &word)
{
    const QStringList words = QProcess::splitCommand(word);
    return words.size() == 1 ? words.first() : unquoted(word);
}

bool isOutputOption(const QString &word)
{
    return word == commandwords::outputOption || word == commandwords::longOutputOption;
}

const QStringList textOptions{QStringLiteral("--plain"), QStringLiteral("--html")};

// A word as the log may hold it, behind the one before it. An option and its value may also be one word.
QString withoutSecret(const QString &former, const QString &word)
{
    constexpr QLatin1String programCall("exec(");
    if (textOptions.contains(former))
        return QStringLiteral("(%1 characters)").arg(word.size());
    if (isOutputOption(former)) {
        const qsizetype call = word.indexOf(programCall, 0, Qt::CaseInsensitive);
        return call < 0 ? word : word.first(call) + programCall + QStringLiteral("...)");
    }
    for (const QString &option :
         textOptions + QStringList{commandwords::longOutputOption, commandwords::outputOption}) {
        if (!word.startsWith(option) || word == option)
            continue;
        const qsizetype value = option.size() + (word.at(option.size()) == QChar(u'=') ? 1 : 0);
        return word.first(value) + withoutSecret(option, word.sliced(value));
    }
    return word;
}

} // namespace

QStringList splitQuotedList(const QString &text, QChar separator)
{
    return splitOutsideSections(text, [separator](QChar character) { return character == separator; });
}

QStringList splitCommandArguments(const QString &text)
{
    return splitOutsideSections(text, [](QChar character) { return character.isSpace(); });
}

QStringList argumentsOfCommand(const QString &command)
{
    QStringList arguments{commandwords::program};
    bool forProgram = false;
    bool isOutputList = false; // its quotes belong to file names in the list
    for (const QString &word : splitCommandArguments(command)) {
        if (forProgram)
            arguments << wordForProgram(word);
        else
            arguments << (isOutputList ? word : unquoted(word));
        isOutputList = !forProgram && isOutputOption(word);
        forProgram = forProgram || word == commandwords::external;
    }
    return arguments;
}

QString joinCommand(const QStringList &words)
{
    QStringList parts;
    for (QString word : words) {
        const bool hasQuote = word.contains(quote);
        const bool hasSpace = std::any_of(word.cbegin(), word.cend(), [](QChar c) { return c.isSpace(); });
        word.replace(quote, QLatin1String("\"\"\""));
        parts << (hasQuote || hasSpace ? quote + word + quote : word);
    }
    return parts.join(QChar(u' '));
}

QStringList commandLineOf(int argc, char **argv)
{
    QStringList arguments;
    for (int i = 0; i < argc; ++i)
        arguments << QString::fromLocal8Bit(argv[i]);
    return arguments;
}

QStringList withoutConfigOption(const QStringList &arguments)
{
    QStringList kept;
    bool forProgram = false;
    for (const QString &argument : arguments) {
        if (forProgram || !argument.startsWith(commandwords::configOption))
            kept << argument;
        forProgram = forProgram || argument == commandwords::external;
    }
    return kept;
}

QStringList withoutSecrets(QStringList arguments)
{
    static const QStringList textCommands{commandwords::bubble, commandwords::translatedBubble,
                                          commandwords::translatedMessageBox};
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        QString &word = arguments[i];
        word = withoutSecret(arguments.at(i - 1), word);
        const qsizetype known = i + (word == commandwords::external ? 2 : 1); // words that tell no secret
        const bool isLast = word == commandwords::external || textCommands.contains(word);
        if (isLast && known < arguments.size())
            return arguments.first(known) << QStringLiteral("(%1 words)").arg(arguments.size() - known);
    }
    return arguments;
}

QString stripSurroundingChar(const QString &text, QChar character)
{
    QStringView rest(text);
    while (rest.size() > 1 && rest.front() == character && rest.back() == character)
        rest = rest.sliced(1, rest.size() - 2);
    return rest.toString();
}

QString unquoted(const QString &text)
{
    if (text.size() > 1 && text.startsWith(quote) && text.endsWith(quote))
        return text.sliced(1, text.size() - 2);
    return text;
}

QString escapePattern(QString path)
{
    return path.replace(QChar(u'$'), QLatin1String("$$")).replace(QChar(u'%'), QLatin1String("%%"));
}

QString withHomeFolder(const QString &path)
{
    return path.startsWith(QLatin1String("~/")) ? QDir::homePath() + path.sliced(1) : path;
}

QRegularExpression wholeNames(QStringList names)
{
    std::sort(names.begin(), names.end(), [](const QString &a, const QString &b) { return a.size() > b.size(); });
    for (QString &name : names)
        name = QRegularExpression::escape(name);
    const QString partOfName = QStringLiteral("[\\w./~$%+-]");
    return QRegularExpression(QStringLiteral("(?:(?<!%1)|(?<=://))(?:%2)(?!%1)").arg(partOfName, names.join(u'|')),
                              QRegularExpression::UseUnicodePropertiesOption);
}

QString replaceMatches(const QString &text, const QRegularExpression &pattern,
                       const std::function<QString(const QRegularExpressionMatch &)> &replacement)
{
    QString result;
    qsizetype end = 0;
    for (const QRegularExpressionMatch &match : pattern.globalMatch(text)) {
        result += QStringView(text).sliced(end, match.capturedStart() - end);
        result += replacement(match);
        end = match.capturedEnd();
    }
    return result += QStringView(text).sliced(end);
}

QString withPaths(const QString &command, const QMap<QString, QString> &pathsByName)
{
    if (pathsByName.isEmpty())
        return command;
    return replaceMatches(command, wholeNames(pathsByName.keys()), [&](const QRegularExpressionMatch &name) {
        const QString path = pathsByName.value(name.captured());
        const bool isQuoted = QStringView(command).first(name.capturedStart()).count(quote) % 2 != 0;
        return !isQuoted && path.contains(QChar(u' ')) ? quote + path + quote : path;
    });
}
