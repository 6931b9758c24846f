/*
 * Checks the drawing of outlined text by the pixels it leaves in an image, the outline and line
 * places of a QTextLayout, and the matching of wildcards. inkOf() reduces a drawing to the
 * rectangle around its painted pixels, which the tests compare with font metrics or with another
 * drawing instead of a stored picture.
 */
#include "utils/images/outlinedtext.h"
#include "utils/text/texthelpers.h"

#include <QFontMetrics>
#include <QPainter>
#include <QTest>

class TestTexts : public QObject
{
    Q_OBJECT

private slots:
    void outlinedParagraphs();
    void longWordsBreak();
    void outlineOfALayout();
    void wildcards_data();
    void wildcards();
};

static QFont testFont()
{
    QFont font("Sans Serif");
    font.setPixelSize(20);
    return font;
}

// The rows and columns that hold anything, from a text drawn at (10, 10).
static QRect inkOf(const QString &text, const QSizeF &size, double outlineWidth)
{
    QImage image(400, 400, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    drawTextWithOutline(&painter, text, QRectF(QPointF(10, 10), size), Qt::white, testFont(), Qt::black, outlineWidth);
    painter.end();
    QRegion ink;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qAlpha(image.pixel(x, y)) > 0)
                ink += QRect(x, y, 1, 1);
    return ink.boundingRect();
}

void TestTexts::outlinedParagraphs()
{
    const QFontMetrics metrics(testFont());
    const int line = metrics.height() + metrics.leading();
    const QRect one = inkOf("H", {300, 10}, 2);
    const QRect three = inkOf("H\n\nH", {300, 10}, 2); // goes on below the rectangle
    QCOMPARE(three.top(), one.top());
    // The second "H" stands two lines lower, as the empty paragraph counts for one; 2 pixels are
    // left for rounding.
    QVERIFY(qAbs(three.bottom() - one.bottom() - 2 * line) <= 2);
    const QRect plain = inkOf("H", {300, 100}, 0);
    // An outline 2 wide is centred on the edge of the letter, so 1 pixel of it lies outside on
    // each side.
    QVERIFY(one.contains(plain.adjusted(-1, -1, 1, 1))); // on all sides
}

void TestTexts::longWordsBreak()
{
    for (const double outlineWidth : {0.0, 2.0}) {
        const QRect ink = inkOf(QString(20, 'M'), {100, 300}, outlineWidth);
        // The rectangle ends at x = 110, and 2 pixels more are left for the outline.
        QVERIFY(ink.right() <= 112);
        QVERIFY(ink.height() > 2 * QFontMetrics(testFont()).height());
    }
}

void TestTexts::outlineOfALayout()
{
    QTextLayout layout("First line" + QString(QChar::LineSeparator) + "second", testFont());
    // 10 characters, the separator and 6 more make the 17 of the range.
    applySingleFormatRange(&layout, {0, 17, {}}, Qt::red, false, 3);
    QCOMPARE(layout.lineCount(), 2);
    QCOMPARE(layout.lineAt(1).y(), layout.lineAt(0).height());
    QCOMPARE(layout.formats().value(0).format.textOutline().widthF(), 3.0);
    // With true in place of false the same range loses its outline, though the width of 3 is
    // passed again.
    applySingleFormatRange(&layout, layout.formats().value(0), Qt::red, true, 3);
    QCOMPARE(layout.formats().value(0).format.textOutline().style(), Qt::NoPen);
    QCOMPARE(layoutTextSize(layout).height(), 2 * layout.lineAt(0).height());
}

void TestTexts::wildcards_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("pattern");
    QTest::addColumn<Qt::CaseSensitivity>("sensitivity");
    QTest::addColumn<bool>("expected");
    const QString title = "Terminal - home";
    QTest::newRow("any case") << title << "term*" << Qt::CaseInsensitive << true;
    QTest::newRow("exact case") << title << "term*" << Qt::CaseSensitive << false;
    QTest::newRow("in the middle") << title << "home" << Qt::CaseSensitive << true;
    // Even "*" finds nothing in an empty text.
    QTest::newRow("no text") << ""
                             << "*" << Qt::CaseSensitive << false;
}

void TestTexts::wildcards()
{
    QFETCH(QString, text);
    QFETCH(QString, pattern);
    QFETCH(Qt::CaseSensitivity, sensitivity);
    // "nothing" fits none of the texts, so a match has to come from the second pattern.
    QTEST(matchesAnyWildcard(text, {"nothing", pattern}, sensitivity), "expected");
}

QTEST_MAIN(TestTexts)
#include "tst_texts.moc"
