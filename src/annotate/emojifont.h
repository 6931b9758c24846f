#pragma once

#include <QSyntaxHighlighter>
#include <QTextCharFormat>

class QRawFont;

// Gives the emoji of a document a font that has them in colour, also where the font of the
// text has plain ones. Owned by the document.
class EmojiFont : public QSyntaxHighlighter
{
public:
    explicit EmojiFont(QTextDocument *document);

protected:
    void highlightBlock(const QString &text) override;

private:
    QTextCharFormat m_format;
};

// Letters of such a font can't be painted in another colour.
bool hasOwnColors(const QRawFont &font);
