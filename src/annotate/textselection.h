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

// Where the caret goes when an undo or redo makes another text of the former one: behind what differs. The caret tells
// which of some equal letters have come or gone.
int placeOfChange(const QString &former, const QString &text, int caret);
