#include "utils/images/jpegencoder.h"

#include <QBuffer>
#include <QPainter>
#include <QRandomGenerator>
#include <QTest>
#include <cmath>

class TestJpegEncoder : public QObject
{
    Q_OBJECT

private slots:
    void decodesToTheSamePicture_data();
    void decodesToTheSamePicture();
    void header();
    void escapesMarkersInData();
    void readsAnyFormat_data();
    void readsAnyFormat();
    void refuses();
};

static QImage photo(int width, int height)
{
    QImage image(width, height, QImage::Format_RGB32);
    QPainter painter(&image);
    QConicalGradient gradient(width / 3.0, height / 2.0, 40);
    gradient.setColorAt(0, Qt::red);
    gradient.setColorAt(0.3, Qt::white);
    gradient.setColorAt(0.7, QColor(20, 120, 40));
    gradient.setColorAt(1, Qt::red);
    painter.fillRect(image.rect(), gradient);
    return image;
}

static QImage noise(int width, int height)
{
    QImage image(width, height, QImage::Format_RGB32);
    QRandomGenerator random(5);
    for (int y = 0; y < height; ++y)
        random.fillRange(reinterpret_cast<QRgb *>(image.scanLine(y)), width);
    return image.convertToFormat(QImage::Format_ARGB32).convertToFormat(QImage::Format_RGB32);
}

// Root of the mean squared difference of all colour values
static double difference(const QImage &a, const QImage &b)
{
    double sum = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            const QRgb p = a.pixel(x, y);
            const QRgb q = b.pixel(x, y);
            for (const int d : {qRed(p) - qRed(q), qGreen(p) - qGreen(q), qBlue(p) - qBlue(q)})
                sum += d * d;
        }
    }
    return std::sqrt(sum / (3.0 * a.width() * a.height()));
}

static QByteArray segment(const QByteArray &jpeg, int marker)
{
    const qsizetype start = jpeg.indexOf(QByteArray("\xff") + char(marker));
    const int length = quint8(jpeg[start + 2]) << 8 | quint8(jpeg[start + 3]);
    return jpeg.mid(start + 4, length - 2);
}

void TestJpegEncoder::decodesToTheSamePicture_data()
{
    QTest::addColumn<QImage>("image");
    QTest::addColumn<int>("quality");
    QTest::addColumn<bool>("downsample");
    QTest::addColumn<double>("tolerance");

    const QImage large = photo(257, 131);
    QTest::newRow("photo") << large << 90 << false << 2.0;
    QTest::newRow("photo, halved colours") << large << 90 << true << 6.0;
    QTest::newRow("low quality") << large << 10 << false << 12.0;
    QTest::newRow("noise, best quality") << noise(64, 40) << 100 << false << 1.0;
    QTest::newRow("one pixel") << photo(1, 1) << 95 << false << 2.0;
    QTest::newRow("edges") << photo(17, 9) << 95 << true << 7.0;
    QTest::newRow("grey") << large.convertToFormat(QImage::Format_Grayscale8) << 90 << true << 2.0;
}

void TestJpegEncoder::decodesToTheSamePicture()
{
    QFETCH(QImage, image);
    QFETCH(int, quality);
    QFETCH(bool, downsample);
    QFETCH(double, tolerance);
    const QByteArray jpeg = JpegEncoder::encode(image, quint8(quality), downsample, nullptr);
    const QImage decoded = QImage::fromData(jpeg, "jpeg");
    QCOMPARE(decoded.size(), image.size());
    QVERIFY2(difference(decoded, image) <= tolerance, qPrintable(QString::number(difference(decoded, image))));

    // As good as the common encoder at the same quality
    QByteArray reference;
    QBuffer buffer(&reference);
    image.save(&buffer, "jpeg", quality);
    QVERIFY(jpeg.size() <= reference.size() * 2 + 100);
}

void TestJpegEncoder::header()
{
    const QByteArray jpeg = JpegEncoder::encode(photo(20, 10), 50, false, "ab");
    QCOMPARE(jpeg.left(26).toHex(' '), "ff d8 ff e0 00 10 4a 46 49 46 00 01 01 00 00 01 00 01 00 00 ff fe 00 04 61 62");
    QCOMPARE(segment(jpeg, 0xdb).left(5).toHex(' '), "00 10 0b 0c 0e"); // the tables of the standard
    QCOMPARE(segment(jpeg, 0xc0).toHex(' '), "08 00 0a 00 14 03 01 11 00 02 11 01 03 11 01");
    QCOMPARE(segment(jpeg, 0xc4).left(17).toHex(' '), "00 00 01 05 01 01 01 01 01 01 00 00 00 00 00 00 00"); // likewise
    QVERIFY(jpeg.endsWith("\xff\xd9"));

    QCOMPARE(segment(JpegEncoder::encode(photo(20, 10), 100, false, nullptr), 0xdb).mid(1, 64), QByteArray(64, 1));
    QCOMPARE(JpegEncoder::encode(photo(20, 10), 0, false, ""), JpegEncoder::encode(photo(20, 10), 1, false, ""));
    QCOMPARE(
        segment(JpegEncoder::encode(photo(20, 10).convertToFormat(QImage::Format_Grayscale8), 9, true, nullptr), 0xc0)
            .size(),
        9);
}

void TestJpegEncoder::escapesMarkersInData()
{
    const QByteArray jpeg = JpegEncoder::encode(noise(200, 200), 95, false, nullptr);
    const qsizetype start = jpeg.indexOf("\xff\xda") + 14;
    int escaped = 0;
    for (qsizetype i = start; i < jpeg.size() - 2; ++i) {
        if (quint8(jpeg[i]) == 0xff) {
            QCOMPARE(int(jpeg[i + 1]), 0);
            ++escaped;
        }
    }
    QVERIFY(escaped > 0);
}

void TestJpegEncoder::readsAnyFormat_data()
{
    QTest::addColumn<int>("format");
    for (const auto format : {QImage::Format_RGB888, QImage::Format_RGB16, QImage::Format_RGBA8888,
                              QImage::Format_RGBA64, QImage::Format_ARGB32, QImage::Format_ARGB32_Premultiplied})
        QTest::addRow("%d", format) << int(format);
}

void TestJpegEncoder::readsAnyFormat()
{
    QFETCH(int, format);
    const QImage image = photo(33, 21);
    const QByteArray jpeg = JpegEncoder::encode(image.convertToFormat(QImage::Format(format)), 90, false, nullptr);
    QVERIFY(difference(QImage::fromData(jpeg), image) < 5);
}

void TestJpegEncoder::refuses()
{
    QVERIFY(JpegEncoder::encode({}, 70, false, nullptr).isEmpty());
    QVERIFY(JpegEncoder::encode(QImage(65501, 1, QImage::Format_RGB32), 70, false, nullptr).isEmpty());
    QImage longest(1, 65500, QImage::Format_RGB32);
    longest.fill(Qt::red);
    QCOMPARE(segment(JpegEncoder::encode(longest, 70, false, nullptr), 0xc0).mid(1, 2), "\xff\xdc");
    QVERIFY(!JpegEncoder::saveJpeg({}, photo(2, 2), 70, false, nullptr));
    QVERIFY(!JpegEncoder::saveJpeg("/missing/folder/a.jpg", photo(2, 2), 70, false, nullptr));
}

QTEST_GUILESS_MAIN(TestJpegEncoder)
#include "tst_jpegencoder.moc"
