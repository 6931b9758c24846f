/*
 * Turns copied text or HTML into an image through a text editor widget that is never shown.
 * `render` makes an editor for one call, which cuts and tidies the text as a string, loads it into
 * its document, looks whether it is just the value of a colour, and else measures and paints the
 * document. The copied data may be of any size, so there are limits along the way: on characters,
 * tags, cells, marks, paragraphs, pictures, the time to read them and the sides of the image.
 * Pictures come in through `CustomDocument`, which the text engine asks while it reads or lays out
 * HTML.
 */
#include "paster/text2image.h"

#include "app/commandtext.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"
#include "utils/images/colorvalues.h"
#include "utils/images/imagedecoration.h"
#include "utils/images/imagefile.h"
#include "utils/system/mimemap.h"
#include "utils/text/htmlmarkup.h"

#include <QAbstractTextDocumentLayout>
#include <QDebug>
#include <QDir>
#include <QFontDatabase>
#include <QFontInfo>
#include <QImageReader>
#include <QPainter>
#include <QRegularExpression>
#include <QTextBlock>
#include <QUrl>
#include <cmath>
#include <functional>
#include <future>

std::optional<PasteKind> lastTextImageKind;

namespace {

// Holds for width and height, before the device pixel ratio is applied. `partThatFits` and
// `dropWhatDoesNotFit` also derive from it how many lines can be of use.
constexpr int maxSide = 30000; // a pasted log would otherwise take gigabytes
constexpr double tabWidth = 40;
// Beyond some millions of pixels in a row the text engine never comes to an end: copied data may be a single line.
constexpr int longestParagraph = 100000;
// `firstPartOf` counts only characters outside of tags against this, `dropWhatDoesNotFit` compares
// it with positions in the finished document.
constexpr int mostHtmlCharacters = 600000;

QRegularExpression htmlPattern(const char *pattern)
{
    return QRegularExpression(QString::fromLatin1(pattern), QRegularExpression::CaseInsensitiveOption |
                                                                QRegularExpression::DotMatchesEverythingOption);
}

// Replaces the first capture of each match.
void replaceNumbers(QString &text, const QRegularExpression &pattern, const std::function<QString(double)> &replacement)
{
    // Builds the result in one pass. In `font-size: 12px` with a scale of 1.5, the text before
    // `12` is copied, `18` is added, and `px` follows with the next piece since `end` stands right
    // behind the old number.
    QString result;
    qsizetype end = 0;
    for (const QRegularExpressionMatch &match : pattern.globalMatch(text)) {
        result += QStringView(text).sliced(end, match.capturedStart(1) - end);
        result += replacement(match.captured(1).toDouble());
        end = match.capturedEnd(1);
    }
    result += QStringView(text).sliced(end);
    text = result;
}

// The text engine takes minutes for a long text.
QString partThatFits(const QString &text, const QFont &font, int maxLineWidth)
{
    // Reckons with the narrowest letter, so that the estimate cuts late rather than early. A line
    // height of 20 gives 30000 / 20 + 1 = 1501 lines; an `i` of 4 pixels and a width of 400 give
    // 101 letters a line.
    const QFontMetricsF metrics(font);
    const double narrowest = std::max(1.0, metrics.horizontalAdvance(u'i'));
    const auto lines = qsizetype(maxSide / std::max(1.0, metrics.height())) + 1;
    const double lineWidth = maxLineWidth > 0 ? maxLineWidth : maxSide;
    const auto lineLength = qsizetype(lineWidth / narrowest) + 1;

    QStringList parts;
    qsizetype usedLines = 0;
    // With `<=` an empty last line counts too: "a" with a line break behind it gives two parts,
    // and joining them restores the break.
    for (qsizetype start = 0; start <= text.size() && usedLines < lines;) {
        qsizetype end = text.indexOf(u'\n', start);
        if (end < 0)
            end = text.size();
        // A wrapped paragraph may fill all the lines that are left. Without wrapping it is a
        // single line, of which nothing beyond `maxSide` is seen.
        const qsizetype longest = maxLineWidth > 0 ? (lines - usedLines) * lineLength : lineLength;
        parts << text.mid(start, std::min({end - start, longest, qsizetype(longestParagraph)}));
        // With 101 letters a line, a part of 250 letters counts as 1 + 250 / 102 = 3 lines, an
        // empty one as 1.
        usedLines += 1 + parts.constLast().size() / (lineLength + 1); // at least
        // Goes on behind the line break even if the paragraph was cut, so its rest is left out and
        // the next one still starts on its own line.
        start = end + 1;
    }
    return parts.join(u'\n');
}

// The program stands still while HTML is read and laid out. Ends before a tag, a cell or a character too many.
QString firstPartOf(const QString &html)
{
    constexpr int mostTags = 200000;
    constexpr int mostCells = 20000;
    int tags = 0;
    int cells = 0;
    int characters = 0;
    for (qsizetype i = 0; i < html.size();) {
        if (html.at(i) != u'<') {
            if (++characters > mostHtmlCharacters)
                return html.first(i);
            ++i;
            continue;
        }
        const QStringView tag = QStringView(html).sliced(i + 1);
        const auto isTag = [tag](const char *name) { return tag.startsWith(QLatin1String(name), Qt::CaseInsensitive); };
        // `th` needs the character behind it, or `<thead>` would count as a cell.
        if ((isTag("td") || isTag("th>") || isTag("th ")) && ++cells > mostCells)
            return html.first(i);
        if (++tags > mostTags)
            return html.first(i);
        i = endOfMarkup(html, i);
    }
    return html;
}

// All marks on a letter are laid out together. Nobody sees more than some of them.
const QRegularExpression &surplusMarks()
{
    // `\K` leaves the first 30 marks out of the match: of 50 marks in a row, the last 20 are
    // removed.
    static const QRegularExpression marks(QStringLiteral("\\p{M}{30}\\K\\p{M}++"));
    return marks;
}

// Has to work on the finished document, since marks written as character references, such as
// `&#769;`, become letters only when the HTML is read.
void dropSurplusMarks(QTextDocument &document)
{
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        const QString text = block.text();
        qsizetype dropped = 0;
        for (const QRegularExpressionMatch &marks : surplusMarks().globalMatch(text)) {
            QTextCursor cursor(block);
            // The matches refer to `text`, a copy from before the first removal. If 5 marks were
            // removed further ahead in the block, a match at 100 now lies at 95.
            cursor.setPosition(int(block.position() + marks.capturedStart() - dropped));
            cursor.setPosition(int(cursor.position() + marks.capturedLength()), QTextCursor::KeepAnchor);
            cursor.removeSelectedText();
            dropped += marks.capturedLength();
        }
    }
}

// Goes through the document before it is laid out, so lines are guessed from blocks: at 5 pixels
// each, 30000 / 5 = 6000 blocks fill the greatest height.
void dropWhatDoesNotFit(QTextDocument &document)
{
    constexpr int lowestLine = 5; // that can be read
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        QTextCursor cursor(block);
        const bool isUnseen = block.blockNumber() >= maxSide / lowestLine || block.position() > mostHtmlCharacters;
        if (isUnseen && !cursor.currentTable()) { // whose cells lie side by side
            // Selects from the start of this block to the end of the document. Nothing is left to
            // look at after the removal, hence the return.
            cursor.movePosition(QTextCursor::End, QTextCursor::KeepAnchor);
            cursor.removeSelectedText();
            return;
        }
        if (block.length() > longestParagraph) {
            cursor.setPosition(block.position() + longestParagraph);
            cursor.movePosition(QTextCursor::EndOfBlock, QTextCursor::KeepAnchor);
            cursor.removeSelectedText();
        }
    }
}

// A larger image couldn't be read from its file again.
int greatestHeight(int width)
{
    // Bytes of a pixel in memory. With a limit of 256 MB, a width of 1000 and a device pixel ratio
    // of 2, a row takes 16000 bytes and 16777 rows fit. A limit of 0 means none, so only `maxSide`
    // counts. The width must be above 0.
    constexpr double pixelSize = 4;
    const double limit = QImageReader::allocationLimit() * 1024.0 * 1024.0;
    const double rowSize = width * pixelSize * appDevicePixelRatio * appDevicePixelRatio;
    return limit > 0 ? int(std::min(limit / rowSize, double(maxSide))) : maxSide;
}

// Gives -1 if the tag doesn't occur, which sorts before any real place when two results are
// compared.
qsizetype lastPlaceOf(const QString &html, const char *tag)
{
    return html.lastIndexOf(QLatin1String(tag), -1, Qt::CaseInsensitive);
}

QByteArray contentOfAddress(const QUrl &address)
{
    // Decodes to bytes, not to a string, as the content may be binary. Without a comma `start`
    // becomes 0, and the whole address is taken as content that isn't encoded.
    const QByteArray data = QByteArray::fromPercentEncoding(address.toEncoded());
    const qsizetype start = data.indexOf(',') + 1;
    const QByteArray content = data.sliced(start);
    const bool isEncoded = data.first(start).endsWith(";base64,");
    return isEncoded ? QByteArray::fromBase64(content) : content;
}

// Gives empty bytes for a relative path, and also when `askDisk` comes back without a value.
QByteArray contentOfFile(const QUrl &name)
{
    constexpr qint64 longestFile = 50 * 1024 * 1024;
    const QString path = name.path(QUrl::FullyDecoded);
    const auto read = [path] { return readOrdinaryFile(path, longestFile); };
    return QDir::isAbsolutePath(path) ? askDisk(path, read).value_or(QByteArray()) : QByteArray();
}

// The sign that the framework has for it
QImage missingPicture()
{
    // The caller needs an image that isn't null, so a transparent pixel stands in if the
    // framework's resource isn't there.
    const QImage sign(QStringLiteral(":/qt-project.org/styles/commonstyle/images/file-16.png"));
    if (!sign.isNull())
        return sign;
    QImage nothing(1, 1, QImage::Format_ARGB32);
    nothing.fill(Qt::transparent);
    return nothing;
}

} // namespace

// Any web page may have written the HTML. What isn't read here isn't read at all.
QVariant CustomDocument::loadResource(int type, const QUrl &name)
{
    // A bare path counts as a file, but `//host/picture.png` has a host and doesn't. Pictures from
    // other addresses, such as those of the web, are treated as missing.
    const bool isPath = name.isLocalFile() || (name.scheme().isEmpty() && name.host().isEmpty());
    if (type != ImageResource)
        return isPath ? contentOfFile(name) : QByteArray();

    // The sum is compared before a picture is read, so the last one may go beyond it.
    constexpr qsizetype mostPictureBytes = 512 * 1024 * 1024; // a short text can hold any number
    const bool isWanted = m_pictureBytes < mostPictureBytes && m_patience > m_patience.zero();
    QImage image;
    if (isWanted && name.scheme() == QStringLiteral("data"))
        image = readPicture(contentOfAddress(name));
    else if (isWanted && isPath)
        image = readPicture(contentOfFile(name));
    m_pictureBytes += image.sizeInBytes();
    // Without a picture the document would open the file by itself, for which it may wait for ever. Those of
    // backgrounds it wants before there is a layout, and does without.
    if (image.isNull() && isLayoutEnabled())
        image = missingPicture();
    if (image.isNull())
        return {};
    // The sign for a missing picture is kept under the name as well, so a failed read isn't
    // repeated. The empty answer above isn't kept: the picture can be asked for again once there
    // is a layout.
    addResource(type, name, image); // or it would be read at each look
    return image;
}

// A drawing of a few lines can take minutes to paint. It is left to its thread then.
QImage CustomDocument::readPicture(const QByteArray &content)
{
    using Clock = std::chrono::steady_clock;
    // The task is shared because it can't be copied, and it holds its own copy of the bytes since
    // it may outlive this call. The future of a packaged task doesn't wait in its destructor,
    // unlike that of `std::async`, so giving up really returns at once.
    const auto reading = std::make_shared<std::packaged_task<QImage()>>([content] { return imageFromData(content); });
    std::future<QImage> image = reading->get_future();
    const Clock::time_point start = Clock::now();
    poolFor(WaitsFor::Others)->start([reading] { (*reading)(); });
    const bool isRead = image.wait_until(start + m_patience) == std::future_status::ready;
    // All pictures of the document draw on the same time: if one takes 1.5 of the 2 seconds, 0.5
    // are left for the rest. It may end a little below zero, after which `loadResource` reads no
    // more.
    m_patience -= Clock::now() - start;
    return isRead ? image.get() : QImage();
}

Text2Image::Text2Image(const QFont &font, const QColor &background, const QColor &textColor, int maxLineWidth,
                       int margin)
    : m_defaultTextColor(textColor)
{
    // Comes first because the margin set at the end belongs to the document and would be lost with
    // the old one.
    setDocument(new CustomDocument(this));
    setTextFont(font);
    setBackgroundColor(background);
    setTextColor(textColor);
    setMaxLineWidth(maxLineWidth);
    setFrameShape(QFrame::NoFrame);
    setTabStopDistance(tabWidth);
    setAcceptRichText(true);
    setWordWrapMode(QTextOption::WrapAnywhere);
    // Lines keep their natural length until `renderDocument` has measured them.
    setLineWrapMode(QTextEdit::NoWrap);
    setMaximumSize(10, 10);
    document()->setDocumentMargin(margin);
}

// The wrap width of the widget has two uses: until `renderDocument` it holds the caller's limit,
// from then on the final width of the image.
void Text2Image::setMaxLineWidth(int width) { setLineWrapColumnOrWidth(width == 0 ? -1 : width); }

// Only keeps the font. `showPlainText` applies it; HTML is shown without it.
void Text2Image::setTextFont(const QFont &font)
{
    m_textFont = font;
    m_textFont.setStyleStrategy(QFont::StyleStrategy(QFont::PreferQuality | QFont::PreferAntialias));
}

// An invalid colour leaves the background as it was.
void Text2Image::setBackgroundColor(const QColor &color)
{
    if (!color.isValid())
        return;
    QPalette colors = palette();
    colors.setColor(QPalette::Base, color);
    setPalette(colors);
}

QColor Text2Image::backgroundColor() const { return palette().color(QPalette::Base); }

// Each call gets a new editor, so colours taken from one HTML text and the limits used up by its
// pictures don't carry over to the next.
QImage Text2Image::render(const QString &text, bool isHtml, bool htmlAsPlainText, bool checkerBoard, const QFont &font,
                          const QColor &background, const QColor &textColor, int maxLineWidth, int margin)
{
    Text2Image editor(font, background, textColor, maxLineWidth, margin);
    return editor.renderContent(text, isHtml, htmlAsPlainText, checkerBoard);
}

QImage Text2Image::renderContent(const QString &text, bool isHtml, bool htmlAsPlainText, bool checkerBoard)
{
    // Reset before anything can return, so an empty text doesn't leave the kind of the one before.
    lastTextImageKind.reset();
    if (text.isEmpty())
        return {};

    if (isHtml && !htmlAsPlainText)
        showHtml(text);
    else
        showPlainText(isHtml ? htmlToPlainText(text) : text);
    // Looks at the loaded text rather than the source, so a colour value inside HTML is found
    // whatever tags surround it.
    const QColor color = parseColorText(toPlainText());
    if (color.isValid()) {
        lastTextImageKind = PasteKind::Color;
        return colorCardImage(color);
    }
    // HTML that is shown as plain text still counts as HTML. The kind is set even if no image can
    // be made afterwards.
    lastTextImageKind = isHtml ? PasteKind::Html : PasteKind::Text;
    return renderDocument(checkerBoard);
}

void Text2Image::showPlainText(const QString &text)
{
    // `setPlainText` takes over the current character format, so the font has to be set before.
    // The text is cut with the same font, or the estimate of its lines would be off.
    setCurrentFont(m_textFont);
    setPlainText(partThatFits(tweakPlainText(text), m_textFont, lineWrapColumnOrWidth()));
}

void Text2Image::showHtml(const QString &html)
{
    // Without a layout, `setHtml` only builds the document, and the two steps that shorten it cost
    // no new layout each time.
    document()->setLayoutEnabled(false); // until there is only what can be shown
    setHtml(tweakHtml(tamedHtml(firstPartOf(html))));
    dropSurplusMarks(*document());
    dropWhatDoesNotFit(*document());
    document()->setLayoutEnabled(true);
    // Qt writes the page's background into its exported HTML, where it is read from. If there is
    // one, the caller's text colour may be unreadable on it and is replaced; else both of the
    // caller's colours stay.
    const QColor background = backgroundColorFromHtml(toHtml());
    if (!background.isValid())
        return;
    setBackgroundColor(background);
    m_defaultTextColor = readableTextColor(background);
}

QImage Text2Image::renderDocument(bool checkerBoard)
{
    const auto layoutSize = [this] { return document()->size(); };
    int height = int(std::round(layoutSize().height()));
    int width = int(std::round(layoutSize().width())) + 1; // keeps the widest line from wrapping
    if (height <= 0 || width <= 0)
        return {};

    // Must be read before `setMaxLineWidth` below overwrites it.
    const int maxLineWidth = lineWrapColumnOrWidth();
    setLineWrapMode(QTextEdit::FixedPixelWidth);
    // Only a limit below the natural width needs a second measurement: text 900 wide with a limit
    // of 600 gets narrower and higher, text 300 wide keeps its size. The width is measured anew as
    // well, since a picture or table may be wider than the limit.
    if (maxLineWidth > 0 && maxLineWidth < width) {
        height = int(std::round(layoutSize().height()));
        width = int(std::round(layoutSize().width()));
    }
    width = std::min(width, maxSide);
    // Depends on the final width, so it follows the line above.
    height = std::min(height, greatestHeight(width));
    setMaxLineWidth(width);

    const QColor background = backgroundColor();
    const bool isOpaque = background.alpha() == 255;
    const QSize pixels(int(std::round(width * appDevicePixelRatio)), int(std::round(height * appDevicePixelRatio)));
    QImage image(pixels, isOpaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    if (image.isNull())
        return image;
    image.fill(Qt::transparent);
    // From here on the painter counts in units of the layout, so `area` uses `width` and `height`
    // and not `pixels`. At a ratio of 1.5, 300 units are 450 pixels.
    image.setDevicePixelRatio(appDevicePixelRatio);

    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    const QRect area(0, 0, width, height);
    // Must be painted before the background, through which it shines.
    if (checkerBoard && !isOpaque)
        painter.fillRect(area, QBrush(checkerBoardPixmap(scaled(8), false)));
    painter.fillRect(area, background);
    QAbstractTextDocumentLayout::PaintContext context;
    context.clip = area;
    // Applies to text without a colour of its own.
    context.palette.setColor(QPalette::Text, m_defaultTextColor);
    document()->documentLayout()->draw(&painter, context);
    painter.end();
    return image;
}

QString Text2Image::tweakPlainText(QString text)
{
    // Leaves out 09 and 0a, so tabs and line breaks stay.
    static const QRegularExpression controlCharacters(QStringLiteral("[\\x00-\\x08\\x0b-\\x1f\\x7f]"));
    // The lookbehind and the possessive `++` let a run of spaces be tried only from its start.
    // Otherwise a long run inside the text would be tried again from each of its spaces.
    static const QRegularExpression outerSpace(QStringLiteral("^\\s+|(?<!\\s)\\s++$"));
    text.remove(u'\r');
    text.remove(controlCharacters);
    text.remove(surplusMarks());
    // In several lines the space at the start may be the indentation of the first one, so only a
    // single line is trimmed.
    if (!text.contains(u'\n'))
        text.remove(outerSpace);
    return text;
}

QString Text2Image::tweakHtml(const QString &html)
{
    // Heights of lines don't grow with the font, and editors set them for their own screen.
    static const QRegularExpression lineHeight = htmlPattern("line-height:[^;\"'<>}]*;?");
    // Code editors colour the outermost element, which would leave a white margin.
    static const QRegularExpression outerBackground = htmlPattern(
        "^((?:\\s|<meta[^>]*>|<html>|<body>|<!--[^>]*-->)*)(<div style=\"[^\"]*?background-color:\\s*([^;\"]+))");
    // The text engine knows no generic families.
    static const QRegularExpression fontFamilies = htmlPattern("font-family:(?:&quot;|[^;\"<>}])*+");
    // Used inside the matches of `fontFamilies`: `Menlo, monospace` becomes `Menlo` and the name
    // of the system's fixed font.
    static const QRegularExpression monospace = htmlPattern("\\bmonospace\\b");
    static const QString fixedFamily = QFontInfo(QFontDatabase::systemFont(QFontDatabase::FixedFont)).family();
    // What programs copy often ends with empty lines. Others are passed over as a whole: to look at each of their
    // breaks again takes seconds in long texts.
    static const QRegularExpression lastBreaks =
        htmlPattern("(?:<br[^<>]*>\\s*)++(?:(?=<!--\\s*EndFragment|</body>|\\z)|(*SKIP)(*FAIL))");
    // Takes sizes in pixels only. The unit stays outside of the match, and sizes in points are
    // left alone.
    static const QRegularExpression fontSize = htmlPattern("font-size:\\s*(\\d+(?:\\.\\d+)?)(?=px)");
    // Each further side is found from where the last one ended, in the same tag.
    static const QRegularExpression imageSide =
        htmlPattern("(?:<img\\b|\\G(?!\\A))[^<>]*?\\s(?:width|height)=[\"']?(\\d+)(?![\\d%])");
    // The lookahead wants the end of the declaration, so `pre-wrap` isn't taken for `pre`.
    static const QRegularExpression noWrap = htmlPattern("white-space:\\s*(?:pre|nowrap)\\s*(?=[;\"'])");
    static const QRegularExpression fragmentComment = htmlPattern("<!--\\s*(?:Start|End)Fragment\\s*-->");
    static const QRegularExpression documentEnd = htmlPattern("</body>\\s*</html>");

    const bool isWrapped = Settings::instance()->value(keys::pasteForceHtmlWrap).toBool();
    const auto withOurStyle = [isWrapped](QString markup) {
        if (!markup.contains(QLatin1String("style"), Qt::CaseInsensitive))
            return markup; // the text itself may be about styles
        markup.remove(lineHeight);
        markup = replaceMatches(markup, fontFamilies, [](const QRegularExpressionMatch &families) {
            return families.captured().replace(monospace, fixedFamily);
        });
        if (uiScale > 1.0)
            replaceNumbers(markup, fontSize, [](double size) { return QString::number(size * uiScale); });
        if (isWrapped)
            markup.replace(noWrap, QStringLiteral("white-space: pre-wrap"));
        return markup;
    };
    QString result = withMarkupChanged(html, withOurStyle);
    // Puts a body with the colour of the outermost element before that element, so the whole page
    // gets it and `showHtml` finds it in the export.
    result.replace(outerBackground, QStringLiteral("\\1<body bgcolor=\"\\3\">\\2"));
    // Has to run while the comment that ends the fragment is still there, as it marks the end of
    // the content for the pattern.
    result.remove(lastBreaks);
    // At a scale of 1.5, `width="100" height="50"` becomes 150 and 75. Sides in percent don't
    // match.
    replaceNumbers(result, imageSide, [](double side) { return QString::number(std::lround(side * uiScale)); });
    // Comes after `outerBackground`, which is tied to the start of the text and wouldn't match
    // behind a style element.
    if (isWrapped)
        result.prepend(QLatin1String("<style>pre {white-space: pre-wrap}</style>"));
    result.remove(fragmentComment);
    // True if the last `<pre` is still open. It is closed then, provided the text has the usual
    // end of a document.
    if (lastPlaceOf(result, "<pre") > lastPlaceOf(result, "</pre>"))
        result.replace(documentEnd, QStringLiteral("</pre></body></html>"));

    if (Settings::instance()->value(keys::pasteDebugHtml).toBool()) {
        qDebug() << "Original html:";
        qDebug() << html;
        qDebug() << "Tweaked html:";
        qDebug() << result;
    }
    return result;
}

// Without a match the colour is invalid, which `showHtml` takes for no background.
QColor Text2Image::backgroundColorFromHtml(const QString &html)
{
    static const QRegularExpression background = htmlPattern("<body[^>]*\\sbgcolor=(\"|')([^\"']+)");
    return QColor(background.match(html).captured(2));
}
