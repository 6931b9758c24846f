/*
 * Checks the frame drawn around a picture, the search for transparent pixels, the program's icon
 * and the drawing of SVG files. The tests mostly fill a small picture with plain colours, call one
 * function and read back single pixels, whose places follow from the widths given. Colours that
 * matter to a check are passed in, except where the settings are to supply them.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/images/appicon.h"
#include "utils/images/imagedecoration.h"

#include <QPainter>
#include <QTemporaryDir>
#include <QTest>
#include <QtConcurrentMap>

class TestImageDecoration : public QObject
{
    Q_OBJECT

private slots:
    void plainImageStays();
    void backgroundFillsBehind();
    void shadowAndBorder();
    void keepsPictureWithoutRoomForFrame();
    void colorsOfTheSettings();
    void shadowsOnManyThreads();
    void transparentPixels_data();
    void transparentPixels();
    void appIcon();
    void svgKeepsItsProportions();
};

static QImage filled(const QSize &size, const QColor &color, QImage::Format format = QImage::Format_ARGB32)
{
    QImage image(size, format);
    image.fill(color);
    return image;
}

void TestImageDecoration::plainImageStays()
{
    const QImage image = filled({20, 10}, Qt::red);
    // Equal cache keys mean the same pixel data, so nothing was copied or converted. A background
    // changes nothing either when each pixel is opaque, even though the format has an alpha
    // channel.
    QCOMPARE(addBorderAndShadow(image, {}).cacheKey(), image.cacheKey());
    QCOMPARE(addBorderAndShadow(image, {.backgroundColor = Qt::white}).cacheKey(), image.cacheKey());
}

void TestImageDecoration::backgroundFillsBehind()
{
    QImage image = filled({20, 10}, Qt::red);
    image.setPixelColor(5, 5, Qt::transparent);
    const QImage result = addBorderAndShadow(image, {.backgroundColor = Qt::white});
    QCOMPARE(result.size(), image.size());
    QCOMPARE(result.pixelColor(5, 5), QColor(Qt::white));
    QCOMPARE(result.pixelColor(4, 5), QColor(Qt::red));
}

void TestImageDecoration::shadowAndBorder()
{
    QImage image = filled({200, 100}, Qt::green, QImage::Format_RGB32);
    image.setDevicePixelRatio(2);
    const QImage result = addBorderAndShadow(
        image,
        {.shadowWidth = 10, .borderWidth = 2, .cornerRadius = 6, .shadowColor = Qt::blue, .borderColor = Qt::red});
    // The widths are scaled with the pixel ratio: (10 + 2) * 2 = 24 pixels on each side give 200 +
    // 48 and 100 + 48.
    QCOMPARE(result.size(), QSize(248, 148));
    QCOMPARE(result.devicePixelRatio(), 2.0);
    // Column 124 is the middle. Upwards from the picture's first row, 24, come four rows of
    // border, 20 to 23, and from 19 on the shadow.
    QCOMPARE(result.pixelColor(124, 24), QColor(Qt::green)); // first row of the image
    QCOMPARE(result.pixelColor(124, 22), QColor(Qt::red));
    QCOMPARE(result.pixelColor(124, 20), QColor(Qt::red));

    // The shadow has one colour and fades out towards the edge.
    const QColor inner = result.pixelColor(124, 19);
    const QColor outer = result.pixelColor(124, 4);
    QVERIFY(inner.alpha() > outer.alpha() && outer.alpha() > 0);
    QVERIFY(inner.blue() > 250 && inner.red() < 5);
    QVERIFY(result.pixelColor(0, 0).alpha() < 3);
    QVERIFY(result.pixelColor(24, 24) != QColor(Qt::green)); // round corner
}

void TestImageDecoration::colorsOfTheSettings()
{
    Settings::instance()->addDefault(keys::outputBorderColor, "#123456");
    // No border colour is given, so the one of the settings is used. The size is 20 + 2 * 3 = 26,
    // and row 1 lies within the border.
    const QImage result = addBorderAndShadow(filled({20, 20}, Qt::white), {.borderWidth = 3});
    QCOMPARE(result.size(), QSize(26, 26));
    QCOMPARE(result.pixelColor(13, 1), QColor("#123456"));
}

void TestImageDecoration::shadowsOnManyThreads()
{
    const QImage image = filled({300, 200}, Qt::white);
    QList<int> widths;
    // The widths 1 to 20 repeat ten times, so entries i and i + 180 ask for the same shadow. Their
    // pictures must be equal, whichever threads drew them at the same time.
    for (int i = 0; i < 200; ++i)
        widths << 1 + i % 20;
    const auto decorate = [&](int width) {
        return addBorderAndShadow(image, {.shadowWidth = width, .shadowColor = Qt::black});
    };
    const QList<QImage> images = QtConcurrent::blockingMapped<QList<QImage>>(widths, decorate);
    for (int i = 0; i < 20; ++i)
        QCOMPARE(images[i], images[i + 180]);
}

void TestImageDecoration::transparentPixels_data()
{
    QTest::addColumn<QImage::Format>("format");
    QTest::newRow("32 bits") << QImage::Format_ARGB32;
    QTest::newRow("32 bits premultiplied") << QImage::Format_ARGB32_Premultiplied;
    QTest::newRow("bytes") << QImage::Format_RGBA8888;
    QTest::newRow("64 bits") << QImage::Format_RGBA64;
    // Two bits of alpha leave little choice, but 80 of 255 still becomes 1 of 3, which isn't
    // opaque.
    QTest::newRow("10 bits a colour") << QImage::Format_A2RGB30_Premultiplied;
    QTest::newRow("16 bits") << QImage::Format_ARGB4444_Premultiplied;
}

void TestImageDecoration::transparentPixels()
{
    QFETCH(QImage::Format, format);
    QImage image = filled({31, 7}, QColor(10, 20, 30), format);
    QVERIFY(!hasTransparentPixel(image));
    // Just the very last pixel is changed, so a search that leaves out the end of a row or the
    // last row would miss it.
    image.setPixelColor(30, 6, QColor(10, 20, 30, 80));
    QVERIFY(hasTransparentPixel(image));
    QVERIFY(!hasTransparentPixel(image.convertToFormat(QImage::Format_RGB32)));
}

void TestImageDecoration::appIcon()
{
    const QImage icon = appIconPixmap(16).toImage();
    QCOMPARE(icon.pixelColor(2, 0), QColor("#4D90FE"));
    QCOMPARE(icon.pixelColor(8, 0), QColor("#FFC700"));
    // A transparent gap between the blue and the yellow part.
    QCOMPARE(icon.pixelColor(7, 0).alpha(), 0);
    QCOMPARE(icon.pixelColor(5, 7), QColor("#E94242"));
    QCOMPARE(icon.pixelColor(9, 7), QColor("#80C342"));
    QCOMPARE(icon.pixelColor(2, 15).alpha(), 0);

    const QImage tinted = appIconEx(Qt::black, false, false, true).pixmap(32).toImage();
    // The given colour replaces the blue: (5, 1) in 32 pixels is about where (2, 0) is in 16.
    QCOMPARE(tinted.pixelColor(5, 1), QColor(Qt::black));
    QCOMPARE(tinted.pixelColor(24, 18), QColor("#E94242"));
    QCOMPARE(tinted.pixelColor(24, 24), QColor(Qt::white));
}

void TestImageDecoration::svgKeepsItsProportions()
{
    QTemporaryDir folder;
    const QString path = folder.filePath("bar.svg");
    QFile file(path);
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write("<svg xmlns='http://www.w3.org/2000/svg' width='16' height='8'>"
               "<rect width='16' height='8' fill='#ff0000'/></svg>");
    file.close();
    // The drawing is twice as wide as it is high, so the result is 64 x 32 and not a square. The
    // pixel near the far corner shows that the drawing was scaled up to fill it.
    const QPixmap pixmap = svgToPixmap(path, 32, -1);
    QCOMPARE(pixmap.size(), QSize(64, 32));
    QCOMPARE(pixmap.devicePixelRatio(), 2.0);
    QCOMPARE(pixmap.toImage().pixelColor(60, 30), QColor(Qt::red));
    QVERIFY(svgToPixmap(folder.filePath("none.svg"), 32, -1).isNull());
}

void TestImageDecoration::keepsPictureWithoutRoomForFrame()
{
    // Such a border would need an image of about a billion pixels each way, which can't be
    // created. The picture has to come back as it was, not empty.
    const QImage image = filled({3, 2}, Qt::red);
    QCOMPARE(addBorderAndShadow(image, {.borderWidth = 500'000'000}), image);
}

QTEST_MAIN(TestImageDecoration)
#include "tst_imagedecoration.moc"
