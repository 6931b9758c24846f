#include "paster/pastesources.h"

#include "paster/text2image.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/colorvalues.h"
#include "utils/images/imagefile.h"
#include "utils/system/mimemap.h"

#include <QFileInfo>
#include <QMimeData>
#include <QRegularExpression>
#include <QUrl>

namespace {

QImage textImage(const QString &text) { return renderTextAsImage(text, false, false, false); }

void append(QList<PasteCandidate> &candidates, const PasteCandidate &candidate)
{
    if (!candidate.image.isNull())
        candidates << candidate;
}

QList<PasteCandidate> localFiles(const QMimeData *data, const QList<QUrl> &urls)
{
    if (urls.isEmpty())
        return {};
    // A file that was downloaded for a pinned image is dropped with the address that it came from.
    const QString address = data->hasHtml() ? imageSourceOfHtml(data->html()) : QString();
    QList<PasteCandidate> candidates;
    for (const QUrl &url : urls) {
        const QString path = url.toLocalFile();
        if (path.isEmpty())
            continue;
        const bool isDownload = !address.isEmpty() && QFileInfo(path).baseName() == imageFileNameForUrl(address);
        candidates << PasteCandidate{nullptr, PasteKind::File, path, isDownload ? address : QString(), {}};
    }
    return candidates;
}

QList<PasteCandidate> imageData(const QMimeData *data)
{
    PasteCandidate candidate{data, PasteKind::Image, {}, {}, data->imageData().value<QImage>()};
    if (candidate.image.isNull())
        return {};
    candidate.text = data->hasHtml() ? data->html() : data->text();
    if (data->hasHtml())
        candidate.url = imageSourceOfHtml(candidate.text);
    if (!candidate.text.isEmpty())
        candidate.kind = PasteKind::ImageWithText;
    return {candidate};
}

QList<PasteCandidate> webLinks(const QList<QUrl> &urls)
{
    static const QStringList schemes{QStringLiteral("http"), QStringLiteral("https")};
    QList<PasteCandidate> candidates;
    for (const QUrl &url : urls) {
        const QString link = url.toString();
        if (schemes.contains(url.scheme()))
            append(candidates, {nullptr, PasteKind::Text, link, link, textImage(link)});
    }
    return candidates;
}

QList<PasteCandidate> html(const QMimeData *data, bool ignoreTextFormat)
{
    if (!data->hasHtml())
        return {};
    QList<PasteCandidate> candidates;
    const QString text = data->html();
    const QImage image = ignoreTextFormat && data->hasText() ? textImage(data->text())
                                                             : renderTextAsImage(text, true, ignoreTextFormat, false);
    // Also as plain text it stands for the HTML.
    const bool isColor = lastTextImageKind == PasteKind::Color;
    const PasteKind kind = isColor ? PasteKind::Color : PasteKind::Html;
    append(candidates, {data, kind, text, imageSourceOfHtml(text), image}); // the image itself is still to come
    return candidates;
}

QList<PasteCandidate> color(const QMimeData *data)
{
    const auto value = data->colorData().value<QColor>();
    if (!data->hasColor() || !value.isValid())
        return {};
    return {{data, PasteKind::Color, data->text(), {}, colorCardImage(value)}};
}

QList<PasteCandidate> plainText(const QMimeData *data)
{
    const QString text = data->text();
    if (!data->hasText() || text.trimmed().isEmpty())
        return {};
    QList<PasteCandidate> candidates;
    const QImage image = textImage(text);
    append(candidates, {data, lastTextImageKind.value_or(PasteKind::Text), text, {}, image});
    return candidates;
}

// The first image that the clipboard offers; of a file, the image in it, which takes a while to load. Without an image
// of the first file's path the next file is tried.
QImage imageForClipboard(const QList<PasteCandidate> &candidates, const QImage &firstPath)
{
    for (const PasteCandidate &candidate : candidates) {
        if (candidate.kind != PasteKind::File)
            return candidate.image;
        if (!isSupportedImageFile(candidate.text))
            return {};
        const QImage image = loadImageFile(candidate.text);
        if (!image.isNull())
            return image;
        if (!firstPath.isNull())
            return firstPath;
    }
    return {};
}

} // namespace

QList<PasteCandidate> pasteItemsFromMimeData(const QMimeData *data, bool ignoreTextFormat)
{
    if (!data)
        return {};
    const QList<QUrl> urls = data->urls(); // each question may have to wait for another program
    QList<PasteCandidate> candidates = localFiles(data, urls);
    if (candidates.isEmpty())
        candidates = imageData(data);
    if (candidates.isEmpty())
        candidates = webLinks(urls);
    if (candidates.isEmpty())
        candidates = html(data, ignoreTextFormat);
    if (candidates.isEmpty())
        candidates = color(data);
    if (candidates.isEmpty())
        candidates = plainText(data);
    return candidates;
}

QImage pathImage(const QString &path) { return textImage(path); }

QFuture<QImage> convertClipboardToImage()
{
    const bool ignoreTextFormat = Settings::instance()->value(keys::paste2IgnoreTextFormat).toBool();
    const QList<PasteCandidate> candidates =
        pasteItemsFromMimeData(Clipboard::instance()->mimeData(), ignoreTextFormat);
    const bool mayBePath = !candidates.isEmpty() && candidates.first().kind == PasteKind::File &&
                           !Settings::instance()->value(keys::paste2DoNotPasteFilePath).toBool();
    const QImage firstPath = mayBePath ? pathImage(candidates.first().text) : QImage();
    const auto choosing = runInBackground(WaitsFor::Others, imageForClipboard, candidates, firstPath);
    const auto put = [](const QImage &image) {
        Clipboard::Options options;
        options.copyAsWindowsBitmap = Settings::instance()->value(keys::outputCopyAsWindowsBitmapForPaste).toBool();
        const QFuture<void> copying = Clipboard::instance()->setImage(image, options);
        return FutureChain::observe(copying).subscribe([image] { return image; }).future();
    };
    return FutureChain::observe(choosing).subscribe(put).future();
}

bool convertClipboardHtmlToPlainText()
{
    const QMimeData *data = Clipboard::instance()->mimeData();
    if (!data || !data->hasHtml())
        return data && data->hasText();
    Clipboard::instance()->setText(htmlToPlainText(data->html()));
    return true;
}

QImage renderTextAsImage(const QString &text, bool isHtml, bool plainText, bool checkerBehindTranslucent)
{
    const auto setting = [](const QString &key) { return Settings::instance()->value(key); };
    QFont font;
    font.fromString(setting(keys::pasteTextFont).toString());
    return Text2Image::render(text, isHtml, plainText, checkerBehindTranslucent, font,
                              QColor(setting(keys::pasteTextBackgroudColor).toString()),
                              QColor(setting(keys::pasteTextColor).toString()),
                              setting(keys::pasteMaxTextLineWidth).toInt(), setting(keys::pasteTextMargin).toInt());
}

QImage textVariantToImage(const QVariantMap &map, bool ignoreFormat)
{
    if (ignoreFormat)
        return textImage(textFromMimeMap(map));
    return renderTextAsImage(htmlFromMimeMap(map), true, false, false);
}

QString imageSourceOfHtml(const QString &html)
{
    static const QRegularExpression source(QStringLiteral("<img[^>]*\\ssrc\\s*=\\s*[\"']([^\"']+)"),
                                           QRegularExpression::CaseInsensitiveOption);
    const QString address = source.match(html).captured(1);
    const QString text = address.isEmpty() ? QString() : htmlToPlainText(html).trimmed();
    if (!text.isEmpty() && text != QChar(QChar::ObjectReplacementCharacter))
        return {};
    return QString(address).replace(QStringLiteral("&amp;"), QStringLiteral("&"));
}

QString imageFileNameForUrl(const QString &url)
{
    return QStringLiteral("url_%1").arg(qChecksum(url.toLocal8Bit()), 4, 16, QLatin1Char('0'));
}
