#pragma once

#include <QFuture>
#include <QImage>
#include <QList>
#include <QString>
#include <QVariantMap>

class QMimeData;

enum class PasteKind : int { Image = 0, Text = 1, Html = 2, File = 3, ImageWithText = 4, Color = 5 };

// An image that pasted or dropped data offers. Also describes the source of a pinned window.
struct PasteCandidate
{
    const QMimeData *mimeData = nullptr; // not owned
    PasteKind kind = PasteKind::Image;
    QString text; // path, link, HTML or plain text
    QString url;
    QImage image; // none for a file: it is loaded, or its path is drawn with pathImage
};
using PasterSource = PasteCandidate;

QList<PasteCandidate> pasteItemsFromMimeData(const QMimeData *data, bool ignoreTextFormat);

QImage pathImage(const QString &path);

QFuture<QImage> convertClipboardToImage(); // the one that is there then; null when there was nothing to convert
bool convertClipboardHtmlToPlainText();    // false without a text

// Texts as images, drawn with the settings for pinned text
QImage renderTextAsImage(const QString &text, bool isHtml, bool plainText, bool checkerBehindTranslucent);
QImage textVariantToImage(const QVariantMap &map, bool ignoreFormat);

QString imageSourceOfHtml(const QString &html); // empty when the HTML shows more than an image

// The name, without suffix, of the file to which the image at the address is downloaded
QString imageFileNameForUrl(const QString &url);
