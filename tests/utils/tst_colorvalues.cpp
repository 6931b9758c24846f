/*
 * Tests how colours are turned into numbers and text and back: the list of formats to show, the
 * HSV, HSL and HSI values, the parsing of typed colours, the picture of a colour card and the
 * choice of a readable text colour. The functions under test keep no state between the tests, and
 * tables supply most of the cases.
 */
#include "utils/images/colorvalues.h"

#include <QTest>

class TestColorValues : public QObject
{
    Q_OBJECT

private slots:
    void formatsFromText_data();
    void formatsFromText();
    void numbers_data();
    void numbers();
    void parsedText_data();
    void parsedText();
    void card();
    void textColors();
};

void TestColorValues::formatsFromText_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QStringList>("expected");

    // Case is ignored and a repeated name counts once, at its first place.
    QTest::newRow("repeats") << "rgb,HEX,rgb" << QStringList{"RGB", "HEX"};
    QTest::newRow("at most four") << "RGB,HEX,HSV,HSL,HSI" << QStringList{"RGB", "HEX", "HSV", "HSL"};
    // Blanks aren't trimmed, so " HEX" is an unknown name and is left out.
    QTest::newRow("blank") << "RGB, HEX" << QStringList{"RGB"};
    QTest::newRow("empty") << "" << QStringList{};
}

void TestColorValues::formatsFromText()
{
    QFETCH(QString, text);
    QTEST(colorValueFormatNames(colorValueFormatsFromText(text)), "expected");
    // A value outside the known formats gives an empty name and keeps its place in the list.
    QCOMPARE(colorValueFormatNames({ColorValue::Rgb, ColorValue(7)}), QStringList({"RGB", ""}));
}

void TestColorValues::numbers_data()
{
    using Numbers = QList<int>;
    QTest::addColumn<QColor>("color");
    QTest::addColumn<Numbers>("hsv");
    QTest::addColumn<Numbers>("hsl");
    QTest::addColumn<Numbers>("hsi");

    // Greys have no hue, for which QColor itself gives -1; here 0 is expected.
    QTest::newRow("black") << QColor(0, 0, 0) << Numbers{0, 0, 0} << Numbers{0, 0, 0} << Numbers{0, 0, 0};
    QTest::newRow("white") << QColor(255, 255, 255) << Numbers{0, 0, 100} << Numbers{0, 0, 100} << Numbers{0, 0, 100};
    QTest::newRow("red") << QColor(255, 0, 0) << Numbers{0, 100, 100} << Numbers{0, 100, 50} << Numbers{0, 100, 33};
    // The largest channel is 255, the smallest 64 and the sum 447. HSV saturation is 191 / 255 =
    // 75 %, HSL lightness 319 / 510 = 63 %, HSI intensity 149 / 255 = 58 % and its saturation 1 -
    // 64 / 149 = 57 %.
    QTest::newRow("blue") << QColor(64, 128, 255) << Numbers{220, 75, 100} << Numbers{220, 100, 63}
                          << Numbers{220, 57, 58};
}

void TestColorValues::numbers()
{
    QFETCH(QColor, color);
    int h, s, x;
    toHsvValues(color, &h, &s, &x);
    QTEST(QList<int>({h, s, x}), "hsv");
    toHslValues(color, &h, &s, &x);
    QTEST(QList<int>({h, s, x}), "hsl");
    toHsiValues(color, &h, &s, &x);
    QTEST(QList<int>({h, s, x}), "hsi");
}

void TestColorValues::parsedText_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QColor>("expected");

    QTest::newRow("three digits") << "#1af" << QColor(0x11, 0xAA, 0xFF);
    // The alpha digits come first and are dropped: the expected colour is opaque although they say
    // 0.
    QTest::newRow("alpha and three digits") << "#01AF" << QColor(0x11, 0xAA, 0xFF);
    QTest::newRow("six digits") << "#12abEF" << QColor(0x12, 0xAB, 0xEF);
    QTest::newRow("alpha and six digits") << "#0012abef" << QColor(0x12, 0xAB, 0xEF);
    QTest::newRow("five digits") << "#12abe" << QColor();
    QTest::newRow("text behind it") << "#fff text" << QColor();
    QTest::newRow("line behind it") << "#fff\n" << QColor(Qt::white);
    // A fraction in one place makes all three numbers fractions: 0.5 * 255 = 127.5 becomes 128.
    // Slightly more than 1 is still taken as 255, but 1.002 is refused.
    QTest::newRow("fractions") << "0.5f, 0, 1.001" << QColor(128, 0, 255);
    QTest::newRow("fraction above 1") << "0.5, 0, 1.002" << QColor();
    // Without a decimal point 1 means 1 of 255, not the full channel.
    QTest::newRow("whole numbers") << "1, 0, 0" << QColor(1, 0, 0);
    QTest::newRow("brackets") << "rgb(255,128,0)" << QColor(255, 128, 0);
    QTest::newRow("256") << "256, 0, 0" << QColor();
    QTest::newRow("negative") << "-1, 0, 0" << QColor();
    QTest::newRow("too large for a number") << "1, 99999999999, 0" << QColor();
    QTest::newRow("word") << "red" << QColor();
}

void TestColorValues::parsedText()
{
    QFETCH(QString, text);
    QTEST(parseColorText(text), "expected");
}

void TestColorValues::card()
{
    const QImage card = colorCardImage(QColor(12, 34, 56));
    QCOMPARE(card.size(), QSize(158, 140));
    // Column 157 is the last one. The coloured band at the right edge ends with row 19, and white
    // begins at row 20.
    QCOMPARE(card.pixelColor(157, 19), QColor(12, 34, 56));
    QCOMPARE(card.pixelColor(157, 20), QColor(Qt::white));
}

void TestColorValues::textColors()
{
    QVERIFY(!isDarkColor(Qt::white));
    QVERIFY(isDarkColor(QColor(128, 128, 128)));
    // The alpha value is carried over to the text colour.
    QCOMPARE(contrastingTextColor(QColor(0, 0, 0, 128)), QColor(255, 255, 255, 128));
    QCOMPARE(contrastingTextColor(Qt::white), QColor(32, 32, 32));
    // Green and blue each have one full channel, yet they need different text colours, so the
    // channels can't be weighed alike.
    QCOMPARE(readableTextColor(QColor(0, 255, 0)), QColor(Qt::black));
    QCOMPARE(readableTextColor(QColor(0, 0, 255)), QColor(Qt::white));
}

QTEST_MAIN(TestColorValues)
#include "tst_colorvalues.moc"
