#pragma once

#include <QString>

struct TextRange
{
    int start = 0;
    int end = 0; // behind the last character
    bool operator==(const TextRange &) const = default;
};

// What a double click selects in a paragraph: not only words, but also runs of spaces or
// of punctuation, and in Chinese and Japanese the clause between two punctuation marks.
// The click was before the character at `clicked`; `word` is the word that was found
// there, empty without one.
TextRange doubleClickRange(const QString &paragraph, int clicked, TextRange word);
