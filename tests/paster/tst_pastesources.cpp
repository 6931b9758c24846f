/*
 * Follows pasted data on its way to a picture. Mime data is first sorted into candidates with a
 * kind, a text, an address and an image; text and HTML are then cleaned up and rendered, with
 * limits on size and time. Other tests convert the clipboard in place or turn mime data into maps
 * and back. The settings, the clipboard and uiScale are shared by the whole program, so the tests
 * that change a setting or the scale put it back at their end.
 */
#include "paster/pastesources.h"
#include "paster/text2image.h"
#include "platform/clipboard/clipboard.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/system/mimemap.h"

#include <QImageReader>
#include <QMimeData>
#include <QTest>
#include <QUrl>
#include <sys/stat.h>

class TestPasteSources : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void candidates_data();
    void candidates();
    void imageSource_data();
    void imageSource();
    void downloadedFileKeepsItsAddress();
    void clipboardToImage();
    void clipboardToPlainText();
    void mimeMaps();
    void wrapsLongLines();
    void endlessTextEnds();
    void readsAnyPageSoon_data();
    void readsAnyPageSoon();
    void showsColumnsOfLetters();
    void htmlBackground();
    void showsPictureWithinHtml();
    void opensOnlyOrdinaryFiles();
    void scalesHtml();
    void dropsLastEmptyLines();
    void changesOnlyRealStyles();
    void closesPreformattedText();

private:
    // Holds the test settings and the files written here, and is deleted together with the test
    // object.
    QTemporaryDir m_dir;
};

// What a candidate should look like. Its image has no field, because whether there is one follows
// from the kind.
struct Expected
{
    PasteKind kind;
    QString text;
    QString url;
};
using ExpectedList = QList<Expected>;
// Lets QTest carry the list as a column of the data table.
Q_DECLARE_METATYPE(ExpectedList)

void TestPasteSources::initTestCase() { initTestSettings(m_dir.path()); }

void TestPasteSources::candidates_data()
{
    QTest::addColumn<QVariantMap>("content");
    QTest::addColumn<bool>("ignoreFormat");
    QTest::addColumn<ExpectedList>("expected");

    const QString urls = mimetypes::uriList;
    const QString html = mimetypes::html;
    const QString text = mimetypes::plainText;
    QImage picture(8, 8, QImage::Format_RGB32);
    picture.fill(Qt::red);
    const QVariant image = picture;
    // The address is written as an HTML attribute, so &amp; has to be read as & and the expected
    // address ends in a=1&b=2.
    const QString onlyImage = "<img alt='x' src=\"https://a.org/i.png?a=1&amp;b=2\">";

    using Map = QVariantMap;
    using List = ExpectedList;
    QTest::newRow("nothing") << Map() << false << List();
    // Of the three entries the two local files become candidates, with %20 read as a space. The
    // web address between them and the image are dropped.
    QTest::newRow("files win over an image")
        << Map{{urls, "file:///a%20b.png\r\nhttps://a.org\r\nfile:///c.txt"}, {mimetypes::image, image}} << false
        << List{{PasteKind::File, "/a b.png", ""}, {PasteKind::File, "/c.txt", ""}};
    // The link is kept as the text of the image, but not as its address.
    QTest::newRow("an image wins over links") << Map{{urls, "https://a.org"}, {mimetypes::image, image}} << false
                                              << List{{PasteKind::ImageWithText, "https://a.org", ""}};
    QTest::newRow("image alone") << Map{{mimetypes::image, image}} << false << List{{PasteKind::Image, "", ""}};
    // HTML that holds nothing but the image tells where the image comes from. The next row has a
    // word in front of the same tag, and then the address stays empty.
    QTest::newRow("image with its HTML") << Map{{mimetypes::image, image}, {html, onlyImage}} << false
                                         << List{{PasteKind::ImageWithText, onlyImage, "https://a.org/i.png?a=1&b=2"}};
    QTest::newRow("image with text") << Map{{mimetypes::image, image}, {html, "text " + onlyImage}} << false
                                     << List{{PasteKind::ImageWithText, "text " + onlyImage, ""}};
    // Two links give a single candidate, with the first link as both its text and its address.
    QTest::newRow("links") << Map{{urls, "https://a.org/x\r\nftp://b.org"}} << false
                           << List{{PasteKind::Text, "https://a.org/x", "https://a.org/x"}};
    QTest::newRow("HTML") << Map{{html, "<b>bold</b>"}, {text, "bold"}} << false
                          << List{{PasteKind::Html, "<b>bold</b>", ""}};
    QTest::newRow("HTML of an image") << Map{{html, onlyImage}} << false
                                      << List{{PasteKind::Html, onlyImage, "https://a.org/i.png?a=1&b=2"}};
    // The flag changes neither the kind nor the text of the candidate, which is the same as in the
    // row "HTML" above.
    QTest::newRow("HTML as text") << Map{{html, "<b>bold</b>"}, {text, "bold"}} << true
                                  << List{{PasteKind::Html, "<b>bold</b>", ""}};
    // The colour is looked for in the text within the tags, while the candidate keeps the whole
    // markup.
    QTest::newRow("colour in HTML") << Map{{html, "<b>#ff0000</b>"}} << false
                                    << List{{PasteKind::Color, "<b>#ff0000</b>", ""}};
    QTest::newRow("text") << Map{{text, "some text"}} << false << List{{PasteKind::Text, "some text", ""}};
    QTest::newRow("colour in text") << Map{{text, "255, 0, 10"}} << false << List{{PasteKind::Color, "255, 0, 10", ""}};
    // White space alone counts as nothing to paste, so the list is empty rather than holding an
    // empty picture.
    QTest::newRow("blank text") << Map{{text, " \n\t"}} << false << List();
}

void TestPasteSources::candidates()
{
    QFETCH(QVariantMap, content);
    QFETCH(bool, ignoreFormat);
    QFETCH(ExpectedList, expected);
    // The map is turned into a new object that belongs to the caller, hence the unique_ptr.
    const std::unique_ptr<QMimeData> data(mimeDataFromVariantMap(content));
    const QList<PasteCandidate> found = pasteItemsFromMimeData(data.get(), ignoreFormat);
    // Comes before the loop, as a difference ends the test here and both lists can then be read
    // with the same index.
    QCOMPARE(found.size(), expected.size());
    for (int i = 0; i < found.size(); ++i) {
        QCOMPARE(int(found[i].kind), int(expected[i].kind));
        QCOMPARE(found[i].text, expected[i].text);
        QCOMPARE(found[i].url, expected[i].url);
        // A file is passed on by its path without being read, whereas the other kinds must bring
        // their image with them.
        QCOMPARE(found[i].image.isNull(), expected[i].kind == PasteKind::File);
    }
}

void TestPasteSources::imageSource_data()
{
    QTest::addColumn<QString>("html");
    QTest::addColumn<QString>("address");
    // Capitals, spaces around the equals sign, single quotes and a meta tag in front must not hide
    // the address.
    QTest::newRow("image") << "<meta charset='utf-8'><IMG width=5 SRC = 'http://a.org/b'/>"
                           << "http://a.org/b";
    QTest::newRow("with text") << "<img src='http://a.org/b'>text"
                               << "";
    QTest::newRow("no image") << "<p></p>"
                              << "";
}

void TestPasteSources::imageSource()
{
    QFETCH(QString, html);
    QTEST(imageSourceOfHtml(html), "address");
}

void TestPasteSources::downloadedFileKeepsItsAddress()
{
    const QString address = "https://a.org/picture";
    QMimeData data;
    data.setHtml("<img src=\"" + address + "\">");
    // The name made from the address is what ties the first file to it. The second file has
    // another name and so gets no address, although it came with the same HTML. Neither file is
    // created here: the match is made by name.
    data.setUrls({QUrl::fromLocalFile("/tmp/" + imageFileNameForUrl(address) + ".png"), QUrl::fromLocalFile("/b.png")});
    const QList<PasteCandidate> found = pasteItemsFromMimeData(&data, false);
    QCOMPARE(found.size(), 2);
    QCOMPARE(found[0].url, address);
    QCOMPARE(found[1].url, QString());
}

void TestPasteSources::clipboardToImage()
{
    Clipboard *clipboard = Clipboard::instance();
    clipboard->setText("to be an image");
    convertClipboardToImage();
    // The image may arrive after the call has returned, so the event loop has to run while the
    // test waits.
    QTRY_VERIFY(!clipboard->image().isNull());

    // An unusual size, so that the comparison below can hardly be met by some other image.
    QImage picture(31, 17, QImage::Format_RGB32);
    picture.fill(Qt::green);
    QVERIFY(picture.save(m_dir.filePath("p.png")));
    const auto copyFile = [&](const QString &name) {
        auto *data = new QMimeData;
        data->setUrls({QUrl::fromLocalFile(m_dir.filePath(name))});
        clipboard->setMimeData(data);
    };
    copyFile("p.png");
    convertClipboardToImage();
    QTRY_COMPARE(clipboard->image().size(), picture.size());

    // There is no such file, so the clipboard must keep its link. That is already true before the
    // conversion, and a QTRY macro would pass at once; the fixed wait gives a late change time to
    // show.
    copyFile("missing.pdf");
    convertClipboardToImage();
    QTest::qWait(20);
    QVERIFY(clipboard->mimeData()->hasUrls());
}

void TestPasteSources::clipboardToPlainText()
{
    auto *data = new QMimeData;
    data->setHtml("<b>bold</b> and <i>not</i>");
    Clipboard::instance()->setMimeData(data);
    convertClipboardHtmlToPlainText();
    // Checked without waiting: this conversion has to be complete when the call returns.
    QVERIFY(!Clipboard::instance()->mimeData()->hasHtml());
    QCOMPARE(Clipboard::instance()->text(), "bold and not");
}

void TestPasteSources::mimeMaps()
{
    QMimeData data;
    data.setHtml("<b>x</b>");
    data.setData("other/type", "1");
    const QVariantMap map = variantMapFromMimeData(&data);
    // The unknown type is left out, and the plain text, which was not set, is derived from the
    // HTML.
    QCOMPARE(map, (QVariantMap{{"text/html", QByteArray("<b>x</b>")}, {"text/plain", "x"}}));
    QCOMPARE(textFromMimeMap(map), "x");
    QCOMPARE(textFromMimeMap({{"text/html", "<b>y</b>"}}), "y");
    // In ISO 8859-1 the bytes fc and df are ü and ß. As UTF-8 they would be invalid, so the
    // charset named in the HTML has to be followed.
    data.setData("text/html", "<meta charset=iso-8859-1>gr\xfc\xdf");
    QCOMPARE(textFromMimeMap(variantMapFromMimeData(&data)), "grüß");

    // Asked for as HTML, the entry keeps its two formats. Asked for as plain text, it gives the
    // markup itself as text, with no HTML beside it. A key that is not in the map gives an empty
    // object, not a null pointer.
    const std::unique_ptr<QMimeData> html(mimeDataForKey(map, "text/html", "text/html"));
    QCOMPARE(html->formats().size(), 2);
    const std::unique_ptr<QMimeData> source(mimeDataForKey(map, "text/html", "text/plain"));
    QCOMPARE(source->text(), "<b>x</b>");
    QVERIFY(!source->hasHtml());
    const std::unique_ptr<QMimeData> none(mimeDataForKey(map, "missing", {}));
    QVERIFY(none->formats().isEmpty());
}

void TestPasteSources::wrapsLongLines()
{
    const QString line = QString("word ").repeated(400);
    const auto render = [&](int width) {
        return Text2Image::render(line, false, false, false, QFont(), Qt::white, Qt::black, width, 10);
    };
    // A width of 0 means no wrapping, so the 2000 characters stay on one line.
    const QImage free = render(0);
    const QImage wrapped = render(200);
    QVERIFY(free.width() > 2000);
    QVERIFY(qAbs(wrapped.width() - 200) <= 10);
    // More than 2000 pixels of text need some ten rows of 200 pixels. Five times the height leaves
    // room for the border, which counts more in the image with a single line.
    QVERIFY(wrapped.height() > 5 * free.height());

    // With this setting even elements that forbid line breaks have to wrap. It is reset below so
    // that later tests render with the usual value.
    Settings::instance()->setValue(keys::pasteForceHtmlWrap, true);
    for (const QString page : {"<pre>%1</pre>", "<p style='white-space: nowrap'>%1</p>"}) {
        const QImage image =
            Text2Image::render(page.arg(line), true, false, false, QFont(), Qt::white, Qt::black, 200, 10);
        QVERIFY(qAbs(image.width() - 200) <= 10);
    }
    Settings::instance()->reset(keys::pasteForceHtmlWrap);
}

void TestPasteSources::endlessTextEnds()
{
    // U+0301 is an accent that is drawn onto the letter before it. Of the million in a row, 30
    // stay on the "a", and the "b" behind them must survive.
    const QString marks = QString(u'\u0301').repeated(1000000);
    QCOMPARE(Text2Image::tweakPlainText("a" + marks + "b"), "a" + marks.first(30) + "b");
    const QImage image = renderTextAsImage(QString("a line of a log\n").repeated(20000), false, false, false);
    // 20000 lines would fit only at 1.5 pixels each, so the image must have been cut at exactly
    // this height.
    QCOMPARE(image.height(), 30000);
    // 17 characters repeated 50000 times make 850000 without a single space, so the line has to be
    // broken within words, as plain text and as HTML.
    const QString data = QString("{\"name\":\"value\"},").repeated(50000); // in a single line
    QVERIFY(renderTextAsImage(data, false, false, false).height() > 5000);
    QVERIFY(renderTextAsImage("<pre style='white-space: pre-wrap'>" + data, true, false, false).height() > 5000);
    // 5000 letters a line are wider than the limit as soon as a letter takes more than 6 pixels.
    // The height must then give way as well: at four bytes a pixel one row takes 120000 bytes, and
    // a limit of 256 MB has room for about 2236 rows.
    const QString wideLog = "<pre>" + (QString(5000, 'x') + '\n').repeated(300) + "</pre>";
    const QImage wide = renderTextAsImage(wideLog, true, false, false);
    QCOMPARE(wide.width(), 30000);
    QVERIFY(wide.sizeInBytes() <= QImageReader::allocationLimit() * 1024LL * 1024LL); // its file can be read again
    // The rows have no end tags. 5000 of them would have to be lower than 6 pixels each to stay
    // below 30000.
    const QString row = "<tr>" + QString("<td>a</td>").repeated(20);
    QVERIFY(renderTextAsImage("<table>" + row.repeated(5000), true, false, false).height() < 30000);
}

// Each of these took minutes: the run ends there when one does so again.
void TestPasteSources::readsAnyPageSoon_data()
{
    QTest::addColumn<QString>("page");
    // Repeats the part up to about a million characters, rounded down: "<br" has 3, which gives
    // 333333 copies.
    const auto many = [](const char *part) { return QString(part).repeated(1000000 / int(qstrlen(part))); };
    QTest::newRow("style in a title") << "<p title=\"" + many("line-height:;") + "\">";
    QTest::newRow("style") << "<p style=\"" + many("font-family:") + "\">";
    QTest::newRow("tag without an end") << many("<br");
    QTest::newRow("nested elements") << many("<b>");
    QTest::newRow("wrong ends") << QString("<b>").repeated(100000) + many("</i>");
    QTest::newRow("nested tables") << QString("<table><tr><td>").repeated(1000);
    // 10000 rows that each claim 1000 columns describe a grid of ten million cells, though the
    // text is short.
    QTest::newRow("wide cells") << "<table>" + QString("<tr><td colspan=1000>").repeated(10000) + "</table>";
    QTest::newRow("list") << "<ul>" + many("<li>x</li>") + "</ul>";
    // 83333 rules meet 50000 paragraphs. Trying each rule on each paragraph would take more than
    // four billion steps.
    QTest::newRow("style rules") << "<style>" + many("p{color:red}") + "</style>" + QString("<p>x").repeated(50000);
    // A repetition adds two lines of about 81 units, so the path is some 161000 units long. Dashes
    // and gaps of 1 cut it into about 80000 pieces, each drawn 9000 wide.
    const QString drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='99' height='99'><path d='M0 0" +
                            QString("L90 70 10 80").repeated(1000) +
                            "' fill='none' stroke='red' stroke-width='9000' stroke-dasharray='1 1'/></svg>";
    QTest::newRow("drawing") << QString("<img src='data:image/svg+xml;base64,%1'>").arg(drawing.toUtf8().toBase64());
    QTest::newRow("marks") << "<p>a" + QString(u'\u0301').repeated(600000) + "</p>";
    QTest::newRow("style sheets") << many("<style>p{}</style>");
}

void TestPasteSources::readsAnyPageSoon()
{
    QFETCH(const QString, page);
    const QString text = QStringLiteral("<p>the text</p>");
    // The known paragraph stands in front, so it must be found even if the rest of the page is
    // cut. Drawing and conversion to text are both run, as each has to cope with the page.
    QVERIFY(!renderTextAsImage(text + page, true, false, false).isNull());
    QVERIFY(htmlToPlainText(text + page).startsWith("the text"));
}

// Newsletters put one table around the other. Only the outer ones may go, and only when there are many.
void TestPasteSources::showsColumnsOfLetters()
{
    const QString columns = "<table><tr><td>left</td><td>right</td></tr></table>";
    const auto within = [&columns](int tables) {
        // The layout tables have neither padding nor spacing, so leaving them out loses nothing
        // that can be seen.
        return QString("<table cellpadding=0 cellspacing=0><tr><td>").repeated(tables) + columns +
               QString("</td></tr></table>").repeated(tables);
    };
    const auto height = [](const QString &html) { return renderTextAsImage(html, true, false, false).height(); };
    // Less than one line may be added by 20 tables, and the two columns must stay side by side
    // instead of ending up below each other.
    QVERIFY(height(within(20)) < height(columns) + height("one line"));
    QCOMPARE(htmlToPlainText(within(20)).simplified(), "left right");
    // Seven tables in all are not many, so the outer one has to stay: its padding adds 20 pixels
    // above and 20 below, which makes the 40.
    const QString padded = "<table cellpadding=20><tr><td>" + within(5) + "</td></tr></table>";
    QVERIFY(height(padded) >= height(within(5)) + 40);
}

void TestPasteSources::htmlBackground()
{
    const auto render = [](const QString &html, const QColor &background, bool checkerBoard) {
        return Text2Image::render(html, true, false, checkerBoard, QFont(), background, Qt::yellow, 0, 10);
    };
    // The colour the page sets for itself wins over the white that is passed in. The pixel at (1,
    // 1) lies in the border, so the colour must fill the whole image and not just the area behind
    // the text.
    const QImage dark = render("<body bgcolor='#102030'>text</body>", Qt::white, false);
    QCOMPARE(dark.pixelColor(1, 1), QColor("#102030"));
    const QImage code = render("<div style=\"color: #fff; background-color: #1e1e1e;\">text</div>", Qt::white, false);
    QCOMPARE(code.pixelColor(1, 1), QColor("#1e1e1e"));
    const QImage own = render("text", Qt::blue, false);
    QCOMPARE(own.pixelColor(1, 1), QColor(Qt::blue));
    QCOMPARE(own.format(), QImage::Format_RGB32);
    // A background with an alpha of 100 needs a format that keeps transparency, while the opaque
    // blue above gives RGB32.
    QVERIFY(render("text", QColor(0, 0, 255, 100), true).format() == QImage::Format_ARGB32_Premultiplied);
}

// Like all others, it names no file that would be shown.
void TestPasteSources::showsPictureWithinHtml()
{
    const QTemporaryDir folder;
    const QString file = folder.filePath("secret.png");
    QImage secret(10, 10, QImage::Format_RGB32);
    secret.fill(Qt::blue);
    // The picture really exists and can be read, so a white pixel below means that it was refused,
    // not that it was missing.
    QVERIFY(secret.save(file));
    const QString svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                        "width='20' height='10'><rect width='10' height='10' fill='#ff0000'/>"
                        "<image x='10' width='10' height='10' xlink:href='%1'/></svg>";
    const QString html = "<img src=\"data:image/svg+xml;base64,%1\">";
    const QImage image = Text2Image::render(html.arg(svg.arg(file).toUtf8().toBase64()), true, false, false, QFont(),
                                            Qt::white, Qt::black, 0, 10);
    // The drawing starts 10 pixels in and is 20 wide: x = 15 is in its red left half, which proves
    // that the drawing itself is shown, and x = 25 is where the linked picture would be blue.
    QCOMPARE(image.pixelColor(15, 15), QColor(Qt::red));
    QCOMPARE(image.pixelColor(25, 15), QColor(Qt::white));
}

// A web page may name a pipe, which has no beginning, and the program would wait for it.
void TestPasteSources::opensOnlyOrdinaryFiles()
{
    const QTemporaryDir folder;
    const QString pipe = folder.filePath("pipe");
    QCOMPARE(::mkfifo(QFile::encodeName(pipe), 0600), 0);
    QImage red(60, 60, QImage::Format_RGB32);
    red.fill(Qt::red);
    QVERIFY(red.save(folder.filePath("red.png")));
    const QString html = QString("<head><link rel='stylesheet' href='%1'></head><body background='%1'>"
                                 "<img src='file://%2/red.png'><img src='%1'><img src='file://%1'></body>")
                             .arg(pipe, folder.path());
    const QImage image = Text2Image::render(html, true, false, false, QFont(), Qt::white, Qt::black, 0, 10);
    QCOMPARE(image.pixelColor(40, 40), QColor(Qt::red));
    QCOMPARE(image.pixelColor(1, 1), QColor(Qt::white));
    // Conversion to text reads the same page and must not wait for the pipe either.
    QVERIFY(!htmlToPlainText(html).contains("href"));
}

void TestPasteSources::scalesHtml()
{
    const double former = std::exchange(uiScale, 1.25);
    // At 1.25 the font size becomes 16.25, while the attributes are rounded to whole pixels: 13
    // gives 16 and 7, from 8.75, gives 9. The width in percent depends on the page and stays as it
    // is.
    const QString html = "<p style='font-size: 13px'><img src='a' width=\"13\" height=\"7\"><img width=50%></p>";
    QCOMPARE(Text2Image::tweakHtml(html),
             "<p style='font-size: 16.25px'><img src='a' width=\"16\" height=\"9\"><img width=50%></p>");
    uiScale = former;
}

void TestPasteSources::dropsLastEmptyLines()
{
    // Breaks at the very end go, however they are written and with the white space and comment
    // among them. Those between a and b are content and stay.
    QCOMPARE(Text2Image::tweakHtml("a<br><br>b<br>\n<BR/><!-- EndFragment --></body>"), "a<br><br>b</body>");
    QCOMPARE(Text2Image::tweakHtml("a<br>b<br></body>"), "a<br>b</body>");
    QCOMPARE(Text2Image::tweakHtml("<p>a<br>b</p><br class=\"Apple-interchange-newline\">"), "<p>a<br>b</p>");
}

void TestPasteSources::changesOnlyRealStyles()
{
    const double former = std::exchange(uiScale, 2.0);
    const QString text = "line-height: 1.5; font-size: 10px; font-family: monospace";
    // The words look like a style but stand in the text of the page, so not a letter of them may
    // change.
    QCOMPARE(Text2Image::tweakHtml("<pre>" + text + "</pre>"), "<pre>" + text + "</pre>");
    // In a real style the line height is removed and the font size doubled from 10 to 20 pixels.
    QCOMPARE(Text2Image::tweakHtml("<style>p {line-height: 2} b {font-size: 10px}</style>"),
             "<style>p {} b {font-size: 20px}</style>");
    // The quoted family stays with its entities, and the generic monospace has to be replaced by
    // another name.
    const QString code = Text2Image::tweakHtml("<p style=\"font-family: &quot;None&quot;, monospace\">");
    uiScale = former;
    QVERIFY(code.startsWith("<p style=\"font-family: &quot;None&quot;, ") && !code.contains("monospace"));
}

void TestPasteSources::closesPreformattedText()
{
    // The first element is closed and the second, long one is not, so finding some end tag in the
    // page is not enough.
    const QString code = "<html><body><pre>a</pre><pre>" + QString(200000, 'x');
    QCOMPARE(Text2Image::tweakHtml(code + "</body> </html>"), code + "</pre></body></html>");
    // An element that is already closed must not get a second end tag.
    QCOMPARE(Text2Image::tweakHtml(code + "</pre></body></html>"), code + "</pre></body></html>");
}

QTEST_MAIN(TestPasteSources)
#include "tst_pastesources.moc"
