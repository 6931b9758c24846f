/*
 * Encodes pictures with PngEncoder and reads them back with Qt's own decoder, which thereby serves
 * as the judge of pixels, texts and colour space. The pictures come from two generators: desktop()
 * draws something like a screenshot, noise() gives pixels that hardly compress. Further tests
 * compare the size with Qt's own PNG writer and check that QDataStream can read what
 * PngEncoder::write() puts into a stream.
 */
#include "utils/images/pngencoder.h"

#include <QBuffer>
#include <QColorSpace>
#include <QDataStream>
#include <QPainter>
#include <QRandomGenerator>
#include <QTest>

namespace {

// Mixes a smooth gradient on the left with lines of text from a quarter of the width on, so the
// two overlap. A picture of 1 x 1 stays white: a third of its width is 0, and the first line of
// text would be at y = 12.
QImage desktop(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.fillRect(0, 0, size.width() / 3, size.height(), QGradient(QGradient::SunnyMorning));
    for (int y = 12; y < size.height(); y += 14)
        painter.drawText(size.width() / 4, y, QString("Line %1 of a page that fills the window").arg(y).repeated(9));
    return image;
}

// The fixed seed gives the same picture in each run. A pixel of this format is one 32-bit number,
// so filling a row takes as many numbers as the picture is wide, and the alpha values are random
// too.
QImage noise(const QSize &size)
{
    QImage image(size, QImage::Format_ARGB32);
    QRandomGenerator random(3);
    for (int y = 0; y < size.height(); ++y)
        random.fillRange(reinterpret_cast<quint32 *>(image.scanLine(y)), size.width());
    return image;
}

} // namespace

class TestPngEncoder : public QObject
{
    Q_OBJECT

private slots:
    void keepsEveryPixel_data()
    {
        QTest::addColumn<QImage>("image");
        const QImage page = desktop({1500, 900});
        QTest::newRow("one pixel") << desktop({1, 1});
        QTest::newRow("narrow") << desktop({1, 3000});
        QTest::newRow("several bands") << page;
        QTest::newRow("translucent noise") << noise({900, 700});
        QTest::newRow("premultiplied") << noise({90, 70}).convertToFormat(QImage::Format_ARGB32_Premultiplied);
        // The picture goes in with 16 bits per channel, but the test compares it after a
        // conversion to 8 bits, so finer losses would not show.
        QTest::newRow("16 bits") << page.copy(0, 0, 50, 50).convertToFormat(QImage::Format_RGBA64);
        QTest::newRow("grey") << page.copy(0, 0, 50, 50).convertToFormat(QImage::Format_Grayscale8);
    }
    void keepsEveryPixel()
    {
        QFETCH(const QImage, image);
        for (const int quality : {-1, 0, 80, 100}) {
            const QByteArray png = PngEncoder::encode(image, quality, "Test");
            const QImage decoded = QImage::fromData(png, "png");
            // The decoder may choose another pixel format than the source had, so both sides are
            // converted to the same one. Alpha takes part only if the source has a channel for it.
            const auto format = image.hasAlphaChannel() ? QImage::Format_ARGB32 : QImage::Format_RGB32;
            QCOMPARE(decoded.convertToFormat(format), image.convertToFormat(format));
            QCOMPARE(decoded.text("Software"), "Test");
            QCOMPARE(decoded.dotsPerMeterX(), image.dotsPerMeterX());
        }
    }

    void keepsWhatDescribesThePicture()
    {
        QImage image = desktop({300, 200});
        image.setText("Source", "Screen");
        // The title has characters beyond Latin-1, which the plain text chunk of PNG can't hold,
        // so it needs the international one.
        image.setText("Title", QString::fromUtf8("Bildschirm \u2013 \u5c4f\u5e55"));
        image.setText("Software", "Another program");
        image.setColorSpace(QColorSpace::AdobeRgb);
        const QImage decoded = QImage::fromData(PngEncoder::encode(image, -1, "Test"), "png");
        // Comparing images leaves their texts aside, hence the separate checks. "Software" is the
        // exception among the texts: the name given to encode() replaces the one in the image.
        QCOMPARE(decoded, image);
        QCOMPARE(decoded.text("Source"), image.text("Source"));
        QCOMPARE(decoded.text("Title"), image.text("Title"));
        QCOMPARE(decoded.text("Software"), "Test");
        QCOMPARE(decoded.colorSpace(), image.colorSpace());
    }

    void isAsSmallAsUsual()
    {
        const QImage image = desktop({1920, 1080});
        QByteArray reference;
        QBuffer buffer(&reference);
        image.save(&buffer, "png");
        const qsizetype size = PngEncoder::encode(image).size();
        // Five percent more than Qt's writer is accepted: a reference of 100000 bytes allows up to
        // 105000. On failure the message shows both sizes.
        QVERIFY2(size <= reference.size() * 1.05, qPrintable(QString("%1 %2").arg(size).arg(reference.size())));
    }

    void refusesNothing() { QVERIFY(PngEncoder::encode({}).isEmpty()); }

    void streamsReadIt()
    {
        QByteArray bytes;
        QDataStream writer(&bytes, QIODevice::WriteOnly);
        PngEncoder::write(writer, desktop({40, 30}));
        // A null image has to leave its mark in the stream as well. The number behind it comes out
        // as 7 only if both images took up exactly the bytes that the reader consumes.
        PngEncoder::write(writer, {});
        writer << 7;
        QDataStream reader(bytes);
        QImage image;
        QImage none;
        int behind = 0;
        reader >> image >> none >> behind;
        QCOMPARE(image, desktop({40, 30}));
        QVERIFY(none.isNull());
        QCOMPARE(behind, 7);
    }
};

QTEST_MAIN(TestPngEncoder)
#include "tst_pngencoder.moc"
