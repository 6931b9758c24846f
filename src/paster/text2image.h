#pragma once

#include "paster/pastesources.h"

#include <QColor>
#include <QFont>
#include <QImage>
#include <QTextDocument>
#include <QTextEdit>
#include <chrono>
#include <optional>

// What the latest Text2Image::render made: PasteKind::Text, Html or Color, none for an empty text
extern std::optional<PasteKind> lastTextImageKind;

class CustomDocument : public QTextDocument
{
    Q_OBJECT

public:
    using QTextDocument::QTextDocument;

protected:
    QVariant loadResource(int type, const QUrl &name) override;

private:
    QImage readPicture(const QByteArray &content);

    qsizetype m_pictureBytes = 0;
    std::chrono::nanoseconds m_patience = std::chrono::seconds(2); // for all pictures
};

// Draws text or HTML into an image of just the needed size. The editor is never shown: it does the layout.
class Text2Image : public QTextEdit
{
    Q_OBJECT

public:
    Text2Image(const QFont &font, const QColor &background, const QColor &textColor, int maxLineWidth, int margin);

    // A text that is the value of a colour becomes a card of that colour.
    static QImage render(const QString &text, bool isHtml, bool htmlAsPlainText, bool checkerBoard, const QFont &font,
                         const QColor &background, const QColor &textColor, int maxLineWidth, int margin);

    static QString tweakPlainText(QString text);
    static QString tweakHtml(const QString &html);
    static QColor backgroundColorFromHtml(const QString &html); // as Qt exports it

public slots:
    void setMaxLineWidth(int width); // 0: no limit

private:
    QImage renderContent(const QString &text, bool isHtml, bool htmlAsPlainText, bool checkerBoard);
    QImage renderDocument(bool checkerBoard);
    void showPlainText(const QString &text);
    void showHtml(const QString &html);
    void setTextFont(const QFont &font);
    void setBackgroundColor(const QColor &color);
    QColor backgroundColor() const;

    QFont m_textFont;
    QColor m_defaultTextColor; // of HTML that doesn't set one
};
