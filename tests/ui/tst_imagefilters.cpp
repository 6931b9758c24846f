/*
 * Checks the image filters against slow reference code and numbers worked out by hand. Blurs are
 * compared byte by byte with two calls of slowPass, along the rows and then along the columns, on
 * the pattern that colorful paints. Other tests run a filter on a small image with a known outcome
 * and look at pixels, sizes, formats or pixel ratios. Slots ending in _data fill a table, and Qt
 * Test calls the slot of the same name once for each of its rows.
 */
#include "ui/filters/imagefilters.h"

#include <QPainter>
#include <QTest>
#include <cmath>

namespace {

QImage colorful(const QSize &size, QImage::Format format)
{
    QImage image(size, QImage::Format_ARGB32);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, qRgba(x * 7 % 256, y * 5 % 256, (x * y + 90) % 256, 255 - (x + y) % 200));
    }
    return image.convertToFormat(format);
}

// Holds just for formats with 4 bytes a pixel, as do slowPass and largestDifference. Which colour
// a channel number means depends on the byte order, but the callers treat all four alike.
int byteAt(const QImage &image, int x, int y, int channel) { return image.constScanLine(y)[x * 4 + channel]; }

// One pass as it is defined: weights from radius + 1 down to 1 on both sides, edge pixels going on beyond the edge.
QImage slowPass(const QImage &source, int radius, bool across)
{
    QImage result = source.copy();
    for (int y = 0; y < source.height(); ++y) {
        for (int x = 0; x < source.width(); ++x) {
            for (int channel = 0; channel < 4; ++channel) {
                int sum = 0;
                for (int i = -radius; i <= radius; ++i) {
                    // Clamping repeats the edge pixel: at x = 0 with a radius of 2, columns 0, 0,
                    // 0, 1, 2 are read. It also lets the radius exceed the image.
                    const int fromX = std::clamp(x + (across ? i : 0), 0, source.width() - 1);
                    const int fromY = std::clamp(y + (across ? 0 : i), 0, source.height() - 1);
                    sum += (radius + 1 - std::abs(i)) * byteAt(source, fromX, fromY, channel);
                }
                // The weights add up to (radius + 1)²: for a radius of 1 they are 1, 2, 1,
                // together 4. A radius of 0 gives a plain copy. Even with 254 the sum stays within
                // 255 * 255 * 255, which fits an int.
                result.scanLine(y)[x * 4 + channel] = uchar(sum / ((radius + 1) * (radius + 1)));
            }
        }
    }
    return result;
}

int largestDifference(const QImage &a, const QImage &b)
{
    int difference = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int i = 0; i < a.width() * 4; ++i)
            difference = std::max(difference, std::abs(a.constScanLine(y)[i] - b.constScanLine(y)[i]));
    }
    return difference;
}

} // namespace

class TestImageFilters : public QObject
{
    Q_OBJECT

private slots:
    void blurIsTheWeightedMean_data()
    {
        QTest::addColumn<QSize>("size");
        QTest::addColumn<double>("radius");
        // The whole radius that stackBlur has to arrive at, which is handed to slowPass: 0.4
        // becomes 0, 0.5 becomes 1, and 1000 is cut to 254.
        QTest::addColumn<int>("pixelRadius");
        QTest::newRow("rounded down to nothing") << QSize(20, 9) << 0.4 << 0;
        QTest::newRow("rounded up") << QSize(20, 9) << 0.5 << 1;
        QTest::newRow("wider than the image") << QSize(37, 5) << 12.0 << 12;
        QTest::newRow("one pixel") << QSize(1, 1) << 3.0 << 3;
        QTest::newRow("one column") << QSize(1, 50) << 4.0 << 4;
        QTest::newRow("on several threads") << QSize(701, 301) << 3.0 << 3;
        QTest::newRow("beyond the largest radius") << QSize(30, 40) << 1000.0 << 254;
    }
    void blurIsTheWeightedMean()
    {
        QFETCH(QSize, size);
        QFETCH(double, radius);
        QFETCH(int, pixelRadius);
        const QImage source = colorful(size, QImage::Format_ARGB32_Premultiplied);
        QImage blurred = source;
        stackBlur(blurred, radius);
        const QImage expected = slowPass(slowPass(source, pixelRadius, true), pixelRadius, false);
        QCOMPARE(blurred.format(), source.format());
        QVERIFY(largestDifference(blurred, expected) <= 2); // each pass may round up once
    }

    void blurKeepsPlainColorsInEveryFormat_data()
    {
        QTest::addColumn<QImage::Format>("format");
        QTest::newRow("RGB32") << QImage::Format_RGB32;
        QTest::newRow("ARGB32") << QImage::Format_ARGB32;
        QTest::newRow("RGB888") << QImage::Format_RGB888;
        QTest::newRow("Grayscale8") << QImage::Format_Grayscale8;
        QTest::newRow("RGBA64") << QImage::Format_RGBA64;
        QTest::newRow("RGB30") << QImage::Format_RGB30;
    }
    void blurKeepsPlainColorsInEveryFormat()
    {
        QFETCH(QImage::Format, format);
        QImage image(33, 17, format);
        image.fill(QColor(200, 200, 200));
        image.setDevicePixelRatio(2);
        // An even colour must survive at the corners too, though 80 exceeds both sides of the
        // image. Weights that don't add up to their divisor would darken or brighten it.
        const QImage blurred = blurImage(image, 80);
        QCOMPARE(blurred.devicePixelRatio(), 2.0);
        for (const QPoint &pos : {QPoint(0, 0), QPoint(16, 8), QPoint(32, 16)})
            QCOMPARE(blurred.pixel(pos), image.pixel(pos));
    }

    void blurMeasuresInLogicalPixels()
    {
        QImage source = colorful({40, 30}, QImage::Format_RGB32);
        QImage expected = source;
        // stackBlur runs before the ratio is set and counts in pixels. At a ratio of 2, an amount
        // of 6 for blurImage has to match a pixel radius of 3.
        stackBlur(expected, 3);
        source.setDevicePixelRatio(2);
        expected.setDevicePixelRatio(2);
        QCOMPARE(blurImage(source, 6), expected);
    }

    // Transparent pixels have a colour too, which must not shine through.
    void translucentPixelsDontTaintTheirNeighbours()
    {
        QImage image(40, 40, QImage::Format_ARGB32);
        image.fill(qRgba(255, 0, 0, 0));
        QPainter painter(&image);
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.fillRect(0, 0, 20, 40, Qt::blue);
        painter.end();
        // Column 20 is the first transparent one beside the blue half, so roughly half the weight
        // falls on blue and alpha lands in the middle range. Averaging colours without regard to
        // alpha would mix in the red of the transparent side.
        const QColor blurred = blurImage(image, 4).pixelColor(20, 20);
        QVERIFY(blurred.alpha() > 50 && blurred.alpha() < 200);
        QVERIFY(blurred.red() < 8 && blurred.blue() > 247);
        const QColor tile = mosaicImage(image, false, 0, 40).pixelColor(0, 0);
        QVERIFY(tile.alpha() > 50 && tile.alpha() < 200);
        QVERIFY(tile.red() < 8 && tile.blue() > 247);
    }

    void mosaicAveragesAroundTheMiddleOfEachTile()
    {
        const QImage source = colorful({100, 50}, QImage::Format_RGB32);
        // Each tile becomes one pixel, and a started tile counts: 100 / 8 = 12.5 gives 13, and 50
        // / 8 = 6.25 gives 7.
        const QImage mosaic = mosaicImage(source, false, 5, 8);
        QCOMPARE(mosaic.size(), QSize(13, 7));
        QCOMPARE(mosaic.format(), QImage::Format_ARGB32);
        // Tile (6, 3): its middle is (50, 25), and tiles of 8 pixels take 5 × 5 of them.
        int red = 0;
        // The 13 × 7 tiles span 104 × 56 pixels, centred on the image, so the middle tile (6, 3)
        // has its middle at that of the image. The samples reach two pixels from there each way.
        for (int y = 23; y <= 27; ++y) {
            for (int x = 48; x <= 52; ++x)
                red += qRed(source.pixel(x, y));
        }
        QCOMPARE(qRed(mosaic.pixel(6, 3)), red / 25);
        // Without the flag the third argument makes no difference. With it, equal numbers must
        // give equal mosaics, and 5 and 6 different ones.
        QCOMPARE(mosaic, mosaicImage(source, false, 6, 8));
        QCOMPARE(mosaicImage(source, true, 5, 8), mosaicImage(source, true, 5, 8));
        QVERIFY(mosaicImage(source, true, 5, 8) != mosaicImage(source, true, 6, 8));
        QCOMPARE(mosaicImage(source, false, 5, 1e-4).size(), source.size()); // no tile is smaller than a pixel
    }

    void unusableAmountsGiveACopy_data()
    {
        QTest::addColumn<int>("kind");
        QTest::addColumn<double>("amount");
        QTest::newRow("tiles of nothing") << 1 << 0.0;
        QTest::newRow("negative tiles") << 1 << -3.0;
        // Ordered comparisons with NaN are false, so a check such as amount <= 0 would let it
        // through.
        QTest::newRow("not a number") << 1 << std::nan("");
        QTest::newRow("blur of nothing") << 2 << 0.0;
        QTest::newRow("blur without a number") << 2 << std::nan("");
        QTest::newRow("magnified to nothing") << 4 << 0.0;
        QTest::newRow("as large as it is") << 4 << 1.0;
        QTest::newRow("unknown effect") << 3 << 5.0;
    }
    void unusableAmountsGiveACopy()
    {
        QFETCH(int, kind);
        QFETCH(double, amount);
        const QImage source = colorful({30, 20}, QImage::Format_ARGB32);
        QCOMPARE(applyImageEffect(source, kind, true, 1, amount), source);
    }

    void magnifyShowsTheMiddle()
    {
        QImage source(80, 80, QImage::Format_RGB32);
        source.fill(Qt::white);
        source.setDevicePixelRatio(2);
        for (int y = 20; y < 60; ++y) {
            for (int x = 20; x < 60; ++x)
                source.setPixelColor(x, y, x < 40 ? Qt::red : Qt::green);
        }
        const QImage result = applyImageEffect(source, 4, false, 0, 2);
        QCOMPARE(result.size(), source.size());
        QCOMPARE(result.devicePixelRatio(), 2.0);
        // Doubling spreads the middle 40 × 40 pixels, just the coloured square, over the whole
        // image. Pixel (1, 1) comes from about 20 + 1 / 2, barely inside the red, and (78, 78)
        // from about 59, the last green column. White would mean that the cut-out is off centre.
        QCOMPARE(result.pixelColor(1, 1), QColor(Qt::red));
        QCOMPARE(result.pixelColor(78, 78), QColor(Qt::green));
    }

    void grayAndInvertedColors_data()
    {
        QTest::addColumn<QImage::Format>("format");
        QTest::newRow("RGB32") << QImage::Format_RGB32;
        QTest::newRow("ARGB32") << QImage::Format_ARGB32;
        QTest::newRow("premultiplied") << QImage::Format_ARGB32_Premultiplied;
        QTest::newRow("24 bits") << QImage::Format_RGB888;
        QTest::newRow("64 bits") << QImage::Format_RGBA64;
        QTest::newRow("palette") << QImage::Format_Indexed8;
    }
    void grayAndInvertedColors()
    {
        QFETCH(QImage::Format, format);
        // Half transparency shows whether alpha is kept and colours survive premultiplying. A new
        // palette image has no colours yet and counts as opaque.
        const int alpha = QImage(1, 1, format).hasAlphaChannel() ? 128 : 255;
        QImage colors(3, 1, QImage::Format_ARGB32);
        colors.setPixel(0, 0, qRgba(255, 0, 0, alpha));
        colors.setPixel(1, 0, qRgba(0, 255, 0, alpha));
        colors.setPixel(2, 0, qRgba(0, 0, 255, alpha));
        const QImage source = colors.convertToFormat(format);
        const QImage gray = grayscaleImage(source);
        const QImage inverted = invertImage(source);
        QCOMPARE(gray.format(), format);
        QCOMPARE(inverted.format(), format);
        // As qGray weighs them, (11 * red + 16 * green + 5 * blue) / 32 rounded down: 255 * 11 /
        // 32 = 87, 255 * 16 / 32 = 127 and 255 * 5 / 32 = 39.
        const int grayValues[] = {87, 127, 39};
        for (int x = 0; x < 3; ++x) {
            const QColor color = gray.pixelColor(x, 0);
            QCOMPARE(color.alpha(), alpha);
            QVERIFY(std::abs(color.red() - grayValues[x]) <= 1 && color.red() == color.blue());
            const QColor original = source.pixelColor(x, 0);
            const QColor opposite = inverted.pixelColor(x, 0);
            QCOMPARE(opposite.alpha(), alpha);
            // Building the colours anew from 8-bit parts leaves out alpha and the finer steps of
            // the 64-bit format, which comparing QColor directly would include.
            QCOMPARE(QColor(opposite.red(), opposite.green(), opposite.blue()),
                     QColor(255 - original.red(), 255 - original.green(), 255 - original.blue()));
        }
    }

    void cropsToTheBrightPart_data()
    {
        QTest::addColumn<QSize>("size");
        QTest::addColumn<QRect>("bright");
        QTest::addColumn<QSize>("expected");
        QTest::newRow("a block") << QSize(200, 100) << QRect(60, 30, 50, 20) << QSize(50, 20);
        QTest::newRow("in the corner") << QSize(200, 100) << QRect(150, 80, 50, 20) << QSize(50, 20);
        QTest::newRow("everything") << QSize(200, 100) << QRect(0, 0, 200, 100) << QSize(200, 100);
        QTest::newRow("nothing") << QSize(200, 100) << QRect() << QSize(200, 100);
        QTest::newRow("narrow image") << QSize(10, 200) << QRect(2, 20, 8, 50) << QSize(10, 200);
    }
    void cropsToTheBrightPart()
    {
        QFETCH(QSize, size);
        QFETCH(QRect, bright);
        QFETCH(QSize, expected);
        QImage image(size, QImage::Format_ARGB32);
        image.fill(Qt::black);
        QPainter painter(&image);
        painter.fillRect(bright, Qt::white);
        painter.end();
        const QImage cropped = cropToContent(image, 0.4, 0.05);
        QCOMPARE(cropped.size(), expected);
        // The first pixel shows that the cut begins at the bright part, which the size alone can't
        // tell. Images left whole may begin with black.
        if (expected != size) {
            QCOMPARE(cropped.pixelColor(0, 0), QColor(Qt::white));
            QCOMPARE(cropped.format(), QImage::Format_RGB32);
        }
    }
};

QTEST_APPLESS_MAIN(TestImageFilters)
#include "tst_imagefilters.moc"
