#include "recognition/ocrresult.h"

namespace {

void addWord(OcrLine &line, const OcrWord &word)
{
    if (!line.words.isEmpty())
        line.text += QLatin1Char(' ');
    line.text += word.text;
    line.words.append(word);
    line.rect |= word.rect;
}

} // namespace

OcrResult OcrResult::fromText(const QString &text)
{
    OcrResult result;
    result.text = text;
    return result;
}

// The words come in reading order. One whose middle lies below the line begins the next; one without a place is a
// line of its own.
QList<OcrLine> OcrResult::mergeWordsIntoLines(const QList<OcrWord> &words)
{
    QList<OcrLine> lines;
    OcrLine current;
    for (const OcrWord &word : words) {
        if (word.text.isEmpty())
            continue;
        if (!word.rect.isValid()) {
            lines.append({word.text, QRect(), {word}});
            continue;
        }
        if (current.rect.isValid() && current.rect.bottom() < word.rect.center().y())
            lines.append(std::exchange(current, {}));
        addWord(current, word);
    }
    if (!current.words.isEmpty())
        lines.append(current);
    return lines;
}

void OcrResult::setLines(const QList<OcrLine> &newLines)
{
    lines = newLines;
    text.clear();
    for (const OcrLine &line : newLines) {
        if (!text.isEmpty())
            text += QLatin1Char('\n');
        text += line.text;
    }
}
