/*
 * Checks how SharePalette reads, derives and writes its palettes, which it keeps in a map from the
 * number of colours to the colours, the current colour first. The helpers build texts in the
 * stored form, a compressed QDataStream in Base64, both through the class itself and by hand.
 * Writing by hand gives the tests the older format and damaged input that toText() wouldn't
 * produce. A damaged text must leave the palettes already held as they were.
 */
#include "paintbar/sharepalette.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"

#include <QDataStream>
#include <QTemporaryDir>
#include <QTest>

namespace {

// qCompress() puts the unpacked length in four bytes ahead of the data, and the whole is then
// turned into Base64. unpacked() undoes both steps in reverse order.
QString packed(const QByteArray &data) { return QString::fromLatin1(qCompress(data, 9).toBase64()); }

QByteArray unpacked(const QString &text) { return qUncompress(QByteArray::fromBase64(text.toLatin1())); }

// QColor::name() leaves out the alpha, so comparisons of names see only red, green and blue.
QStringList names(const QList<QColor> &colors)
{
    QStringList names;
    for (const QColor &color : colors)
        names.append(color.name());
    return names;
}

// The gray value equals the index, so a derived palette shows which places its colours were taken
// from.
QList<QColor> grays(int count)
{
    QList<QColor> colors;
    for (int i = 0; i < count; ++i)
        colors.append(QColor(i, i, i));
    return colors;
}

QString palettesOf(const QList<QColor> &colors)
{
    // Braces, because with parentheses this line would declare a function.
    SharePalette palette{QString()};
    palette.setPalette(colors);
    return palette.toText();
}

// A text that goes on with these numbers after the format, the type and the current size.
QString textOfFormat2(const QList<qint32> &numbers)
{
    QByteArray data;
    QDataStream stream(&data, QIODevice::WriteOnly);
    // The integer types fix the layout: 1 + 4 + 4 bytes, big-endian as QDataStream writes by
    // default. A plain int literal for the first number would take four bytes and shift the rest.
    stream << qint8(2) << qint32(1) << qint32(5);
    for (const qint32 number : numbers)
        stream << number;
    return packed(data);
}

} // namespace

class SharePaletteTest : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void readsTheBuiltInPalettes()
    {
        const SharePalette palette; // the setting's default
        QCOMPARE(palette.palettes.keys(), (QList<int>{5, 6, 7, 8, 21}));
        QCOMPARE(palette.currentSize, 21);
        QVERIFY(palette.isValid());
        QCOMPARE(names(palette.find(21).first(3)), (QStringList{"#ed1c24", "#000000", "#7f7f7f"}));
        QCOMPARE(names(palette.find(5)), (QStringList{"#ed1c24", "#000000", "#ed1c24", "#fff200", "#00a2e8"}));
        QCOMPARE(palette.currentColor(), QColor("#ed1c24"));
    }

    void derivesMissingPalettesFromTheLargest()
    {
        SharePalette palette(SharePalette::defaultPaletteText());
        QVERIFY(!palette.ensurePalette(10)); // 9 candidates don't fill two rows
        QVERIFY(palette.ensurePalette(11));
        // 11 colours are the current one and two rows of five. The 21 have rows of ten, so the
        // left half of each is taken: indexes 0, 1 to 5 and 11 to 15.
        QCOMPARE(names(palette.find(11)), (QStringList{"#ed1c24", "#000000", "#7f7f7f", "#880015", "#ed1c24", "#ff7f27",
                                                       "#ffffff", "#c3c3c3", "#b97a57", "#ffaec9", "#ffc90e"}));

        palette.setPalette(grays(21));
        QVERIFY(palette.ensurePalette(9));
        // Eight candidates make two rows of four: indexes 1 to 4 from the upper row and 11 to 14
        // from the lower.
        QCOMPARE(palette.find(9),
                 (QList<QColor>{QColor(0, 0, 0), QColor(1, 1, 1), QColor(2, 2, 2), QColor(3, 3, 3), QColor(4, 4, 4),
                                QColor(11, 11, 11), QColor(12, 12, 12), QColor(13, 13, 13), QColor(14, 14, 14)}));

        palette.palettes.clear();
        QVERIFY(palette.ensurePalette(6)); // without one the built-in colours serve
        QCOMPARE(names(palette.find(6)).last(), QString("#ff7f27"));
    }

    void keepsPalettesThroughText()
    {
        SharePalette palette(SharePalette::defaultPaletteText());
        // Seven colours replace the built-in palette of that size. The first has an alpha of 4, to
        // see that transparency survives the text.
        palette.setPalette({QColor(1, 2, 3, 4), Qt::white, Qt::black, Qt::red, Qt::green, Qt::blue, Qt::cyan});
        palette.setPalette(grays(4)); // no palette has so few colours
        palette.currentSize = 7;
        const SharePalette copy(palette.toText());
        QCOMPARE(copy.palettes, palette.palettes);
        QCOMPARE(copy.currentSize, 7);
        QCOMPARE(copy.currentColor(), QColor(1, 2, 3, 4));

        SharePalette merged(SharePalette::defaultPaletteText());
        // Reading a text into a filled object merges: the palette of 5 is replaced, the other
        // sizes stay, and the current size goes from 21 to 5.
        merged.fromText(palettesOf(grays(5)));
        QCOMPARE(merged.palettes.keys(), (QList<int>{5, 6, 7, 8, 21}));
        QCOMPARE(merged.find(merged.currentSize), grays(5));
    }

    void readsTheFirstFormat()
    {
        QByteArray data;
        QDataStream stream(&data, QIODevice::WriteOnly);
        // In this format the third number is the count of the colours that follow, each as one
        // 32-bit value, and there is just one palette.
        stream << qint8(1) << qint32(1) << qint32(8);
        for (const QColor &color : grays(8))
            stream << quint32(color.rgba());
        const SharePalette palette(packed(data));
        QCOMPARE(palette.palettes, (QMap<int, QList<QColor>>{{8, grays(8)}}));
    }

    void refusesDamagedTexts_data()
    {
        QTest::addColumn<QString>("text");
        QTest::newRow("nothing") << QString();
        QTest::newRow("no Base64") << "palette";
        // The same nine bytes that begin textOfFormat2(), but with type 2 instead of 1.
        QTest::newRow("other type") << packed(QByteArray::fromHex("020000000200000005"));
        // The length at the front claims 4294967295 bytes while seven bytes follow, so it can't be
        // taken as a size to allocate.
        QTest::newRow("announces 4 GB") << QString::fromLatin1(
            QByteArray::fromHex("ffffffff789c0300000001").toBase64());
        // Begins with a valid palette of 5 grays; if it were accepted, the comparison with the
        // built-in palette of 5 would fail.
        QTest::newRow("unpacks to a megabyte") << packed(unpacked(palettesOf(grays(5))) + QByteArray(1 << 20, '\0'));
        // In this row and the next two, 0x7fffffff stands where at most three more numbers follow,
        // so a reader that trusted it as a count would run far past the end of the data.
        QTest::newRow("endless colours") << textOfFormat2({1, 0x7fffffff, 1, 2, 3});
        QTest::newRow("endless palettes") << textOfFormat2({0x7fffffff, 0, 0, 0});
        QTest::newRow("endless palette") << textOfFormat2({1, 1, -1, 0x7fffffff, 0});
    }

    void refusesDamagedTexts()
    {
        QFETCH(QString, text);
        SharePalette palette(SharePalette::defaultPaletteText());
        // A copy, not a reference: it has to keep the state from before fromText().
        const auto palettes = palette.palettes;
        palette.fromText(text);
        QCOMPARE(palette.palettes, palettes);
    }

private:
    QTemporaryDir m_folder;
};

QTEST_MAIN(SharePaletteTest)
#include "tst_sharepalette.moc"
