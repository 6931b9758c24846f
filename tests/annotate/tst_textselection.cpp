/*
 * Runs doubleClickRange() on short texts and checks which characters a double click picks up. The
 * table keeps the marks inside each text, and the test strips them to get the plain text, the
 * click position and the range of the word before it makes the call. Positions count UTF-16 units,
 * and the end of a range lies behind its last character.
 */
#include "annotate/textselection.h"

#include <QTest>

// What a double click selects. In each row "|" is the click, and "[" and "]" hold the word that was found there.
class TestTextSelection : public QObject
{
    Q_OBJECT

private slots:
    void selects_data();
    void selects();
};

void TestTextSelection::selects_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("selected");
    const auto row = [](const char *name, const char *text, const char *selected) {
        QTest::newRow(name) << QString::fromUtf8(text) << QString::fromUtf8(selected);
    };
    row("word", "one [t|wo] three", "two");
    row("spaces behind a word", "[one]  |  two", "    ");
    row("dots at the end", "wait...|", "...");
    row("spaces at the end", "wait   |", "   ");
    row("other character at the end", "10€|", "€");
    row("spaces at the start", "|  wait", "  ");
    row("nothing at the start", "|wait", "");
    row("empty", "|", "");
    row("clause", "[今天下雨，我们不|去了。]好", "我们不去了");
    row("first clause", "[今|天下雨，我们不去了。]", "今天下雨");
    row("punctuation", "[他说：|“好”，走了]", "：“");
    row("punctuation at the end", "[今天下雨。！|]", "。！");
    row("last clause", "[今天下雨，不去|]", "不去");
    row("end of a word", "[好的，|] yes", "，");
}

void TestTextSelection::selects()
{
    QFETCH(QString, text);
    QFETCH(QString, selected);
    const auto take = [&text](QChar mark) {
        const int at = int(text.indexOf(mark));
        if (at >= 0)
            text.remove(at, 1);
        return at;
    };
    // Each mark is counted without those before it.
    int clicked = 0;
    TextRange word{-1, -1};
    // take() removes the mark at i, so i stays put and meets the next character there. "one [t|wo]
    // three" gives start 4, click 5 and end 7.
    for (int i = 0; i < text.size();) {
        const QChar c = text[i];
        if (c != u'|' && c != u'[' && c != u']') {
            ++i;
            continue;
        }
        (c == u'|' ? clicked : c == u'[' ? word.start : word.end) = take(c);
    }
    // A row without brackets has no word, which is passed as an empty range at the click:
    // "wait...|" gives {7, 7}.
    if (word.start < 0)
        word = {clicked, clicked};
    const TextRange range = doubleClickRange(text, clicked, word);
    QCOMPARE(text.mid(range.start, range.end - range.start), selected);
}

QTEST_GUILESS_MAIN(TestTextSelection)
#include "tst_textselection.moc"
