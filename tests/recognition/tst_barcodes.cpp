/*
 * Draws codes with known contents, has them decoded and compares text, kind, number and place.
 * Small helpers make the pictures: a plain or a busy ground, a code laid on it, a code turned on a
 * page. Most tests call Barcodes::decodeImage and have the results at once. The last two go
 * through the shared BarcodeDecoder, which answers later with a signal, so they need a spy and a
 * running event loop.
 */
#include "recognition/barcodedecoder.h"
#include "support/readableimages.h"

#include <QPainter>
#include <QRandomGenerator>
#include <QSignalSpy>
#include <QTest>

#include <functional>

// Lets a test table hold functions as a column. The macro has to stand outside any namespace; the
// alias Change below is the same type and needs no declaration of its own.
Q_DECLARE_METATYPE(std::function<QImage(const QImage &)>)

namespace {

using Change = std::function<QImage(const QImage &)>;

// The background is taken by value, so the caller's picture stays as it was. The painter is a
// temporary that ends with its statement, before the picture is returned.
QImage on(QImage background, const QImage &code, const QPoint &pos)
{
    QPainter(&background).drawImage(pos, code);
    return background;
}

QImage plain(const QSize &size, const QColor &color = Qt::white)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

// Stripes, discs and letters in many colours
QImage busyPicture()
{
    QImage image = plain({900, 600});
    // The fixed seed gives the same picture on each run, so a failure can be repeated.
    QRandomGenerator random(7);
    QPainter painter(&image);
    for (int i = 0; i < 700; ++i) {
        painter.setBrush(QColor::fromRgb(random.generate()));
        const QPoint pos(random.bounded(900), random.bounded(600));
        if (i % 3 == 0)
            painter.drawEllipse(pos, 30, 20);
        else if (i % 3 == 1)
            painter.drawRect(QRect(pos, QSize(80, 9)));
        else
            painter.drawText(pos, "Words and more words");
    }
    return image;
}

QImage turned(const QImage &image, double angle)
{
    // The page has a fixed size. A code whose diagonal is longer than 400 pixels would lose its
    // corners when turned.
    QImage page = plain({400, 400});
    QPainter painter(&page);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.translate(200, 200);
    painter.rotate(angle);
    // The origin lies in the middle of the page by now. Half the size to the left and up puts the
    // middle of the code there, so it turns about its own centre.
    painter.drawImage(QPointF(-image.width() / 2.0, -image.height() / 2.0), image);
    return page;
}

} // namespace

class TestBarcodes : public QObject
{
    Q_OBJECT

private slots:
    void readsAllKinds_data()
    {
        QTest::addColumn<int>("kind");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("expected");
        QTest::addColumn<bool>("isMatrixCode");
        // An empty expected text means that the decoder returns what was encoded. Otherwise it
        // differs, mostly by a check digit: for 501234567890 the digits in odd places add up to 30
        // and the others to 20, 30 + 3 * 20 = 90 is a multiple of ten, and so a 0 is appended.
        const auto bars = [](const char *name, int kind, const QString &text, const QString &expected = {}) {
            QTest::newRow(name) << kind << text << (expected.isEmpty() ? text : expected) << false;
        };
        const auto matrix = [](const char *name, int kind, const QString &text) {
            QTest::newRow(name) << kind << text << text << true;
        };
        bars("Interleaved 2 of 5", 3, "12345678");
        bars("Code 39", 8, "CORVELLA 39");
        bars("EAN-13", 13, "501234567890", "5012345678900");
        bars("EAN-8", 13, "1234567", "12345670");
        bars("Codabar", 18, "A123456B");
        bars("Code 128", 20, "Corvella 128");
        bars("Code 93", 25, "CODE 93");
        bars("DataBar", 29, "1234567890123", "12345678901231");
        bars("DataBar Expanded", 31, "[01]12345678901231[10]ABC123", "(01)12345678901231(10)ABC123");
        bars("UPC-A", 34, "12345678901", "123456789012");
        bars("UPC-E", 37, "1234567", "12345670");
        matrix("PDF417", 55, "Corvella in rows");
        matrix("MaxiCode", 57, "Corvella in hexagons");
        matrix("QR code", 58, "Gr\u00fc\u00dfe von Corvella");
        matrix("Data Matrix", 71, "Corvella");
        matrix("Aztec", 92, "Corvella");
        matrix("Micro QR code", 97, "12345");
    }
    void readsAllKinds()
    {
        QFETCH(int, kind);
        QFETCH(QString, text);
        const QImage code = barcode(kind, text);
        QVERIFY2(!code.isNull(), "zint made no picture");
        // Leaves a white margin of 40 pixels on each side, since readers need a quiet zone around
        // a code.
        const auto results = Barcodes::decodeImage(on(plain(code.size() + QSize(80, 80)), code, {40, 40}), 1);
        // Checked before first() is called, which must not be done on an empty list.
        QCOMPARE(results.size(), 1);
        QString found = results.first().text;
        if (kind == 29)
            found.remove("(01)"); // the meaning of the number, which newer versions of the library add
        QTEST(found, "expected");
        QTEST(results.first().isMatrixCode, "isMatrixCode");
    }

    void readsWhatScreensShow_data()
    {
        QTest::addColumn<Change>("change");
        QTest::newRow("turned a little") << Change([](const QImage &code) { return turned(code, 14); });
        QTest::newRow("upside down") << Change([](const QImage &code) { return turned(code, 180); });
        QTest::newRow("mirrored") << Change([](const QImage &code) { return code.mirrored(true, false); });
        // The inverted code has a dark margin, which runs into the black ground without an edge.
        QTest::newRow("light on dark") << Change([](QImage code) {
            code = code.convertToFormat(QImage::Format_RGB32);
            code.invertPixels();
            return on(plain({600, 400}, Qt::black), code, {200, 100});
        });
        QTest::newRow("small") << Change([](const QImage &code) {
            // Scaling without smoothing drops whole rows and columns, so the modules of the code
            // become uneven: of 100 pixels 66 remain.
            const QSize size(code.width() * 2 / 3, code.height() * 2 / 3);
            return on(plain({600, 400}), code.scaled(size), {200, 100});
        });
        QTest::newRow("on a busy background") << Change([](const QImage &code) {
            return on(busyPicture(), code, {300, 200});
        });
        for (const QColor color : {Qt::black, Qt::white}) {
            QTest::addRow("%s on a transparent ground", qPrintable(color.name()))
                << Change([color](const QImage &code) {
                       // The picture has one colour throughout and the code exists only in its
                       // alpha channel. A black module is 0 in grey, 255 after the inversion and
                       // thus opaque; a white one becomes transparent. A decoder that ignored
                       // alpha would see an even area.
                       QImage dots = plain(code.size(), color).convertToFormat(QImage::Format_ARGB32);
                       QImage isDark = code.convertToFormat(QImage::Format_Grayscale8);
                       isDark.invertPixels();
                       dots.setAlphaChannel(isDark);
                       return dots;
                   });
        }
    }
    void readsWhatScreensShow()
    {
        QFETCH(Change, change);
        const auto results = Barcodes::decodeImage(change(qrCode("https://corvella.invalid/pins?id=42")), 1);
        QCOMPARE(results.size(), 1);
        QCOMPARE(results.first().text, "https://corvella.invalid/pins?id=42");
    }

    void findsNothingWhereThereIsNone()
    {
        QVERIFY(Barcodes::decodeImage(busyPicture(), 1).isEmpty());
        // A null image must give an empty list as well.
        QVERIFY(Barcodes::decodeImage(QImage(), 1).isEmpty());
    }

    void findsAsManyAsAskedFor()
    {
        QImage page = on(plain({600, 300}), qrCode("one"), {20, 20});
        page = on(page, qrCode("two"), {320, 20});
        // The second argument is the largest number of codes wanted, and 0 sets no limit.
        QCOMPARE(Barcodes::decodeImage(page, 1).size(), 1);
        QCOMPARE(Barcodes::decodeImage(page, 0).size(), 2);
    }

    // In a region of a picture with two pixels for each unit, as on a dense screen
    void tellsWhereTheCodeIs()
    {
        const QImage code = qrCode("here", 4); // with a margin of four modules
        QPixmap screenshot = QPixmap::fromImage(on(plain({1200, 800}, Qt::darkGray), code, {600, 400}));
        screenshot.setDevicePixelRatio(2);
        const QRect region(250, 150, 300, 200);
        // The spy has to listen before the request is made, or it could miss the answer.
        QSignalSpy answers(BarcodeDecoder::instance(), &BarcodeDecoder::newResult);
        BarcodeDecoder::instance()->decodePixmap(1, screenshot, region);
        QVERIFY(answers.wait());
        const auto answer = answers.first().first().value<BarcodeDecoder::Result>();
        QCOMPARE(answer.region, region);
        QCOMPARE(answer.results.size(), 1);
        // The code starts at pixel (600, 400), which is (300, 200) in units of two pixels. Its
        // margin of four modules with 4 pixels each is 16 pixels or 8 units, hence 308 and 208,
        // and 16 units less in width and height. The position counts from the corner of the
        // screenshot, not of the region.
        const QPolygon edges(QRect(308, 208, code.width() / 2 - 16, code.height() / 2 - 16));
        const QRect expected = edges.boundingRect(); // the last ones lie outside
        const QRect found = answer.results.first().position.boundingRect();
        // Up to two units of difference, across and down together, are accepted at each corner.
        QVERIFY2((found.topLeft() - expected.topLeft()).manhattanLength() <= 2, qPrintable(QDebug::toString(found)));
        QVERIFY2((found.bottomRight() - expected.bottomRight()).manhattanLength() <= 2,
                 qPrintable(QDebug::toString(found)));
    }

    void answersInOrderAndDropsOutdatedRequests()
    {
        QSignalSpy answers(BarcodeDecoder::instance(), &BarcodeDecoder::newResult);
        const auto ask = [](qulonglong id, const QString &text) {
            BarcodeDecoder::instance()->decodeImage(id, qrCode(text));
        };
        // The four requests are made without returning to the event loop. The second one with id 2
        // replaces the first, which gets no answer, and takes its turn after id 3, so three
        // answers come in the order 1, 3, 2.
        ask(1, "first");
        ask(2, "outdated");
        ask(3, "other");
        ask(2, "newer");
        QTRY_COMPARE(answers.size(), 3);
        QStringList texts;
        for (const QList<QVariant> &answer : answers) {
            const auto result = answer.first().value<BarcodeDecoder::Result>();
            texts.append(answer.last().toString() + ' ' + result.results.first().text);
        }
        QCOMPARE(texts, QStringList({"1 first", "3 other", "2 newer"}));
    }
};

QTEST_MAIN(TestBarcodes)
#include "tst_barcodes.moc"
