#pragma once

#include <QString>
#include <QTextBoundaryFinder>

// Where the character that the position lies in begins: an emoji with its skin tone is one, as is a letter with its
// accents.
inline qsizetype startOfCharacter(const QString &text, qsizetype position)
{
    if (position >= text.size())
        return text.size();
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    finder.setPosition(position);
    return finder.isAtBoundary() ? position : qMax<qsizetype>(0, finder.toPreviousBoundary());
}
