/*
 * Takes a command apart into a program, its arguments and an environment. Values are first swapped
 * for numbered marks, then the command is split into words, and only then do the values come back,
 * so that no space or quote in them can change the split. In a word that is code for a shell, a
 * mark becomes a reference to an environment variable instead of the value itself.
 */
#include "utils/system/programcall.h"

#include "app/commandtext.h"
#include "utils/files/filenamepattern.h"

#include <QFileInfo>
#include <QRegularExpression>

namespace {

// Stands for a value while the command is taken apart. No text holds these characters.
constexpr QChar markStart(0xfdd0);
constexpr QChar markEnd(0xfdd1);

// The captured number is the index of the value in the constructor's list.
const QRegularExpression &anyMark()
{
    static const QRegularExpression mark(markStart + QStringLiteral("(\\d+)") + markEnd);
    return mark;
}

// The word that a shell among the words is to run, as in sh -c "…"; -1 when there is none
qsizetype placeOfShellCode(const QStringList &words)
{
    static const QStringList shells{QStringLiteral("sh"),  QStringLiteral("bash"), QStringLiteral("dash"),
                                    QStringLiteral("zsh"), QStringLiteral("ksh"),  QStringLiteral("mksh"),
                                    QStringLiteral("ash"), QStringLiteral("fish")};
    // Matches -c and joined options such as -lc, but not --rcfile, as the second dash is no word
    // character.
    static const QRegularExpression runsCode(QStringLiteral("^-\\w*c\\w*$"));
    static const QRegularExpression takesValue(QStringLiteral("^[-+]o$"));
    // True from the shell's name on, while its options follow. In bash -o pipefail -c code, -o
    // skips pipefail, -c sets isCode, and index 4 is returned. In sh script -c code, the script
    // ends the options, so the result is -1.
    bool isOption = false;
    bool isCode = false;
    for (qsizetype i = 0; i < words.size(); ++i) {
        const QString &word = words.at(i);
        if (isOption && takesValue.match(word).hasMatch())
            ++i;
        else if (isOption && (word.startsWith(u'-') || word.startsWith(u'+')))
            isCode = isCode || runsCode.match(word).hasMatch();
        else if (isCode)
            return i;
        else
            isOption = shells.contains(QFileInfo(word).fileName());
    }
    return -1;
}

// The quotes that are open at a place of a shell's code, those of each $(…) by themselves
class OpenQuotes
{
public:
    // Reads forward only, so places have to be asked for in ascending order.
    QString at(qsizetype place, QStringView code)
    {
        while (m_place < place)
            read(code);
        return m_levels.constLast();
    }

private:
    void read(QStringView code)
    {
        const QChar character = code.at(m_place++);
        QString &open = m_levels.last();
        const bool isQuote = character == u'"' || character == u'\'';
        // Between single quotes a shell takes everything literally, even a backslash, up to the
        // next single quote.
        if (open == QChar(u'\'')) {
            if (character == u'\'')
                open.clear();
        } else if (character == u'\\') {
            // The escaped character is skipped, so a quote after a backslash neither opens nor
            // closes anything.
            ++m_place;
        } else if (character == u'$' && m_place < code.size() && code.at(m_place) == u'(') {
            ++m_place;
            // Also within double quotes: the code in $(…) starts with no quotes open, and those
            // outside hold again after its end.
            m_levels << QString();
        } else if (character == u')' && open.isEmpty() && m_levels.size() > 1) {
            m_levels.removeLast();
        } else if (isQuote && open.isEmpty()) {
            open = character;
        } else if (open == character) {
            open.clear();
        }
    }

    QStringList m_levels{QString()};
    qsizetype m_place = 0;
};

} // namespace

ProgramCall::ProgramCall(const QString &command, const QMap<QString, QString> &pathsByName)
{
    QStringList values;
    const auto mark = [&values](const QString &value) {
        values << value;
        return markStart + QString::number(values.size() - 1) + markEnd;
    };
    QString marked = command;
    if (!pathsByName.isEmpty()) {
        const auto markPath = [&](const auto &name) { return mark(pathsByName.value(name.captured())); };
        // Names are replaced before variables, so a name that occurs in a variable's value is left
        // alone.
        marked = replaceMatches(command, wholeNames(pathsByName.keys()), markPath);
    }
    words = QProcess::splitCommand(replaceVariables(marked, mark));

    if (const qsizetype place = placeOfShellCode(words); place >= 0) {
        const QString code = words.at(place);
        OpenQuotes quotes;
        words[place] = replaceMatches(code, anyMark(), [&](const QRegularExpressionMatch &match) {
            const QString name = QStringLiteral("CORVELLA_VALUE_") + match.captured(1);
            environment.insert(name, values.value(match.captured(1).toInt()));
            const QString open = quotes.at(match.capturedStart(), code);
            // Closes the quote that is open, adds the variable in double quotes and opens the
            // quote again. With title as value 0, '%title%' becomes ''"$CORVELLA_VALUE_0"''.
            return open + QStringLiteral("\"$%1\"").arg(name) + open;
        });
    }
    // The shell's code holds no marks by now, so this puts values into the other words only.
    const auto valueOfMark = [&values](const auto &match) { return values.value(match.captured(1).toInt()); };
    for (QString &word : words)
        word = withHomeFolder(replaceMatches(word, anyMark(), valueOfMark));
}
