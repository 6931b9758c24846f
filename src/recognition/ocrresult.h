#pragma once

#include <QList>
#include <QRect>
#include <QString>

struct OcrWord
{
    QString text;
    QRect rect; // in pixels of the image, invalid when the service gave none
};

struct OcrLine
{
    QString text;
    QRect rect;
    QList<OcrWord> words;
};

// What was read in an image: its text, or the reason why it couldn't be read. Both are empty when there is no text.
struct OcrResult
{
    OcrResult() = default;
    explicit OcrResult(const QString &error) : errorMessage(error) {}
    explicit OcrResult(const QList<OcrWord> &words) { setWords(words); }

    static OcrResult fromText(const QString &text);
    static QList<OcrLine> mergeWordsIntoLines(const QList<OcrWord> &words);

    void setWords(const QList<OcrWord> &words) { setLines(mergeWordsIntoLines(words)); }
    void setLines(const QList<OcrLine> &lines); // and the text with them

    QList<OcrLine> lines;
    QString text;
    QString errorMessage;
};
