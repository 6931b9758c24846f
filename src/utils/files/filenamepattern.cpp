/*
 * Expands patterns for file names and commands, with times between dollar signs and variables
 * between percent signs. expandFileNamePattern() needs its order: the suffix is checked first,
 * then come the times, the variables and the checks of the finished text, and an empty result
 * means failure. Doubled signs are hidden behind a placeholder meanwhile, so that a sign left over
 * shows a mistake. replaceVariables() shares the variables, but leaves unknown ones as they are.
 */
#include "utils/files/filenamepattern.h"

#include "app/commandtext.h"
#include "app/constants.h"
#include "utils/text/characters.h"

#include <QLocale>
#include <QRegularExpression>
#include <algorithm>

namespace {

constexpr QChar placeholder(0x7f); // stands for an escaped "$" or "%" while the pattern is expanded

const QString forbiddenCharacters = QStringLiteral("?*<>|\"\n\r\t\f") + QChar(0);
const QString pathCharacters = QStringLiteral(":/\\");
const QString programName = QStringLiteral("Corvella");

// While this isn't empty it goes before frontWindowTitle(); recording an empty title brings that
// one back.
QString recordedTitle;

bool containsAny(const QString &text, const QString &characters)
{
    return std::any_of(text.begin(), text.end(), [&](QChar c) { return characters.contains(c); });
}

QString without(QString text, const QString &characters)
{
    return text.removeIf([&](QChar c) { return characters.contains(c); });
}

bool endsInOutputSuffix(const QString &name)
{
    const qsizetype dot = name.lastIndexOf(u'.');
    return dot > 0 && outputImageSuffixes.contains(name.mid(dot + 1).toLower());
}

void insertTime(QString &text, const QDateTime &time)
{
    static const QLocale english(QLocale::English); // names of months don't depend on the system
    qsizetype from = 0;
    // The start needn't move on after a replacement: the format between two signs holds none, so
    // the next one found opens a new time.
    while ((from = text.indexOf(u'$', from)) >= 0) {
        const qsizetype to = text.indexOf(u'$', from + 1);
        if (to < 0)
            return;
        text.replace(from, to - from + 1, english.toString(time, text.mid(from + 1, to - from - 1)));
    }
}

// Short enough for a file system, with a date and a suffix behind it, and never the beginning of a hidden name.
QString titleForFileName()
{
    constexpr int longestTitle = 150; // bytes
    static const QRegularExpression start(QStringLiteral("^[.\\s]+"));
    QString title = recordedTitle.isEmpty() ? frontWindowTitle() : recordedTitle;
    if (title == windowTitleForKind(windowkind::pinned))
        title = programName;
    // A percent sign from the title would outlast the variables, and expandFileNamePattern() would
    // then refuse the whole name.
    title = without(title, forbiddenCharacters + pathCharacters + u'%').remove(start);
    title.truncate(startOfCharacter(title, longestTitle));
    // The limit is in bytes, and UTF-8 may need several for a letter: 150 Cyrillic ones take 300
    // bytes, so 75 stay.
    while (title.toUtf8().size() > longestTitle)
        title.truncate(startOfCharacter(title, title.size() - 1));
    return title.trimmed();
}

QString firstCharacters(const QString &text, int count)
{
    // Counts what a reader sees as one character, so an accent isn't cut from its letter. In a
    // text shorter than the count the position ends at -1, and the whole text is returned.
    QTextBoundaryFinder end(QTextBoundaryFinder::Grapheme, text);
    while (count-- > 0 && end.toNextBoundary() >= 0)
        ;
    return end.position() < 0 ? text : text.first(end.position());
}

QString valueOfVariable(const QRegularExpressionMatch &match)
{
    if (match.hasCaptured(QStringLiteral("title"))) {
        const QString title = titleForFileName();
        if (title.isEmpty())
            return {};
        QString text = match.captured(QStringLiteral("before")) + title;
        // The length covers the text before the title, too, but not the one after: "%[On
        // ]title:5%" with the title "Kitchen" gives "On Ki".
        if (match.hasCaptured(QStringLiteral("length")))
            text = firstCharacters(text, match.captured(QStringLiteral("length")).toInt());
        return without(text + match.captured(QStringLiteral("after")), forbiddenCharacters + pathCharacters);
    }
    const QString name = match.captured(QStringLiteral("name"));
    // Path signs may stay here, unlike in a title, so that "%HOME%/a.png" can name a folder. An
    // empty name means "%%".
    return name.isEmpty() ? QString(placeholder)
                          : without(qEnvironmentVariable(name.toLocal8Bit()), forbiddenCharacters);
}

// Without a title "Shot_%title%.png" is "Shot.png", and "%title% 5.png" is "5.png".
void removeTitle(QString &text, qsizetype start, qsizetype end)
{
    const auto isJoint = [](QChar c) { return c == u' ' || c == u'_' || c == u'-'; };
    // Joints go on one side only, so "a_%title%_b.png" keeps one and becomes "a_b.png". Behind a
    // slash a new name starts: "a/%title%_5.png" becomes "a/5.png".
    if (start == 0 || pathCharacters.contains(text.at(start - 1))) {
        while (end < text.size() && isJoint(text.at(end)))
            ++end;
    } else {
        while (start > 0 && isJoint(text.at(start - 1)))
            --start;
    }
    text.remove(start, end - start);
}

const QRegularExpression &anyVariable()
{
    // The title is tried first and case doesn't matter, so "%TITLE%" is never an environment
    // variable, while "%titles%" is one.
    static const QRegularExpression variable(
        QStringLiteral("%(?:(?:\\[(?<before>[^]%]*)\\])?(?<title>title)(?::(?<length>\\d+))?(?:\\[(?<after>[^]%]*)\\])?"
                       "|(?<name>[a-z_]\\w*)?)%"),
        QRegularExpression::CaseInsensitiveOption);
    return variable;
}

void insertVariables(QString &text)
{
    const QRegularExpression &variable = anyVariable();
    qsizetype from = 0;
    for (auto match = variable.match(text); match.hasMatch(); match = variable.match(text, from)) {
        const QString value = valueOfVariable(match);
        // Percent signs in the value of an environment variable aren't expanded in turn; they make
        // the name fail later.
        from = match.capturedStart() + value.size();
        if (value.isEmpty() && match.hasCaptured(QStringLiteral("title")))
            removeTitle(text, match.capturedStart(), match.capturedEnd());
        else
            text.replace(match.capturedStart(), match.capturedLength(), value);
    }
}

// A colon is sought from the first separator on: "C:/a.png" passes, "C:/a:b.png" and "a:b.png"
// don't.
bool isPathAllowed(const QString &path)
{
    const auto isSeparator = [](QChar c) { return c == u'/' || c == u'\\'; };
    const auto separator = std::find_if(path.begin(), path.end(), isSeparator);
    const bool hasSeparator = separator != path.end();
    if (path.startsWith(u'.') && !hasSeparator)
        return false;
    // Only a drive may have a colon.
    return path.indexOf(u':', hasSeparator ? separator - path.begin() : 0) < 0;
}

} // namespace

std::function<QString()> frontWindowTitle = [] { return QString(); };

QString expandFileNamePattern(const QString &pattern, bool allowPath, bool expandDateTime, bool expandVariables,
                              bool requireImageSuffix, const QDateTime &time)
{
    QString text = pattern.trimmed();
    // The suffix has to stand in the pattern itself; one that only a variable would bring doesn't
    // count.
    if (requireImageSuffix && !endsInOutputSuffix(text))
        return {};

    text.replace(QStringLiteral("$$"), placeholder);
    if (expandDateTime)
        insertTime(text, time.isValid() ? time : QDateTime::currentDateTime());
    // Either a sign lacks its partner, as in "a$b.png", or times aren't to be expanded.
    if (text.contains(u'$'))
        return {};
    // Has to come before the variables, which use the same placeholder for "%%"; later the two
    // couldn't be told apart.
    text.replace(placeholder, u'$');

    if (expandVariables)
        insertVariables(text);
    if (text.contains(u'%'))
        return {};
    text.replace(placeholder, u'%');

    // With nothing but its suffix it would be hidden.
    const qsizetype nameStart = text.lastIndexOf(u'/') + 1;
    if (requireImageSuffix && text.lastIndexOf(u'.') == nameStart)
        text.insert(nameStart, programName);

    if (containsAny(text, forbiddenCharacters))
        return {};
    // Checked after the expansion, as that may bring such signs: "$hh:mm$.png" fails by its colon.
    if (!allowPath)
        return text.startsWith(u'.') || containsAny(text, pathCharacters) ? QString() : text;
    if (!isPathAllowed(text))
        return {};
    return withHomeFolder(text);
}

QString replaceVariables(const QString &command, const std::function<QString(const QString &value)> &write)
{
    QString text = command;
    qsizetype from = 0;
    for (auto match = anyVariable().match(text); match.hasMatch(); match = anyVariable().match(text, from)) {
        const QString name = match.captured(QStringLiteral("name"));
        from = match.capturedEnd() - 1; // another one may begin with the last sign
        // In "%A%HOME%" with A unset, "%A%" stays, and its last sign opens "%HOME%". A variable
        // that is set but empty is still replaced.
        if (!name.isEmpty() && !qEnvironmentVariableIsSet(name.toLocal8Bit()))
            continue;
        const QString value = valueOfVariable(match);
        // A plain percent sign is no value, so it doesn't go through the function of the caller.
        const QString written = value == placeholder ? QStringLiteral("%") : write(value);
        text.replace(match.capturedStart(), match.capturedLength(), written);
        from = match.capturedStart() + written.size();
    }
    return text;
}

QString expandOutputPath(const QString &pattern) { return expandFileNamePattern(pattern, true, true, true, true); }

void setRecordedWindowTitle(const QString &title) { recordedTitle = title; }
