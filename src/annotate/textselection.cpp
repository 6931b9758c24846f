/*
 * Works on plain strings and keeps no state. A double click inside a word is narrowed to the
 * clause around it, while one beside a word takes the run of like characters there. The caret's
 * place after a change comes from comparing both texts from the front and from the back.
 */
#include "annotate/textselection.h"

#include "utils/text/characters.h"

#include <algorithm>

namespace {

bool isSpace(QChar c) { return c.isSpace(); }

bool isLatinPunctuation(QChar c) { return QStringView(u".,/#!$%\\^&*;:{}=-_`~()").contains(c); }

bool isClausePunctuation(QChar c)
{
    return QStringView(u"。？！，、；：“”‘’（）《》〈〉【】『』「」﹃﹄〔〕…—～﹏￥").contains(c);
}

// The characters of one kind around a position
TextRange runAround(const QString &text, int pos, bool (*isKind)(QChar))
{
    TextRange run{pos, pos};
    while (run.start > 0 && isKind(text[run.start - 1]))
        --run.start;
    while (run.end < text.size() && isKind(text[run.end]))
        ++run.end;
    return run;
}

// Cuts the clause, or the punctuation, at a position out of a text without spaces.
TextRange clauseAt(const QString &text, int pos)
{
    // A click behind the last character counts as one on it. The text can't be empty, because
    // doubleClickRange() deals with empty words before it comes here.
    const QChar clicked = text[qMin(pos, int(text.size()) - 1)];
    if (isClausePunctuation(clicked))
        return runAround(text, pos, isClausePunctuation);
    return runAround(text, pos, [](QChar c) { return !isClausePunctuation(c); });
}

} // namespace

TextRange doubleClickRange(const QString &paragraph, int clicked, TextRange word)
{
    const int length = int(paragraph.size());
    if (word.start == word.end) {
        const int pos = word.start;
        if (length == 0 || (pos > 0 && pos < length))
            return word;
        if (pos == 0)
            return runAround(paragraph, 0, isSpace);
        // Only the end of a paragraph with text is left here. A last character that is neither a
        // space nor in the Latin list is taken alone.
        const QChar last = paragraph[length - 1];
        if (isSpace(last))
            return runAround(paragraph, length, isSpace);
        return isLatinPunctuation(last) ? runAround(paragraph, length, isLatinPunctuation)
                                        : TextRange{length - 1, length};
    }
    if (word.end < clicked)
        return runAround(paragraph, clicked, isSpace);

    const QString text = paragraph.mid(word.start, word.end - word.start);
    const TextRange clause = clauseAt(text, qBound(0, clicked - word.start, int(text.size())));
    return {word.start + clause.start, word.start + clause.end};
}

int placeOfChange(const QString &former, const QString &text, int caret)
{
    const auto same = std::mismatch(former.cbegin(), former.cend(), text.cbegin(), text.cend()).second - text.cbegin();
    const auto sameAtEnd =
        std::mismatch(former.crbegin(), former.crend(), text.crbegin(), text.crend()).second - text.crbegin();
    const qsizetype growth = text.size() - former.size();
    const qsizetype first = text.size() - sameAtEnd;
    // qBound() needs limits in order, hence the qMax() with first. When "aaa" becomes "aa" with
    // the caret at 2, same is 2, growth -1, first 0 and last 2, so 1 goes to startOfCharacter().
    const qsizetype last = qMax(first, same + qMax<qsizetype>(growth, 0));
    return int(startOfCharacter(text, qBound(first, caret + growth, last)));
}
