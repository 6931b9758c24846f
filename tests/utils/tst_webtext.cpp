/*
 * Checks the telling of web addresses, random names and the Markdown of help texts. The rows for
 * web addresses carry the address as their name, so the tag is both the input and the label of a
 * failure.
 */
#include "utils/text/markdown.h"
#include "utils/text/webtext.h"

#include <QRegularExpression>
#include <QTest>
#include <QTextDocument>

class TestWebText : public QObject
{
    Q_OBJECT

private slots:
    void tellsWebAddresses_data()
    {
        QTest::addColumn<bool>("expected");
        QTest::newRow("https://example.org/a?b=c#d") << true;
        QTest::newRow("mailto:somebody@example.org") << true; // whether it may be opened is the caller's question
        QTest::newRow("www.example.org") << true;
        QTest::newRow("example.org/pictures/1.png") << true;
        QTest::newRow("") << false;
        QTest::newRow("notes.txt") << false;
        QTest::newRow("two words") << false;
        QTest::newRow("http://example.org/with blank") << false;
        QTest::newRow("file:///etc/passwd") << false;
        QTest::newRow("/usr/share/doc") << false;
    }
    void tellsWebAddresses()
    {
        QFETCH(bool, expected);
        QCOMPARE(isWebUrl(QTest::currentDataTag()), expected);
    }

    void reportsTheScheme()
    {
        // Filled beforehand, so that the last check shows the scheme being cleared for an address
        // without one.
        QString scheme = "old";
        QVERIFY(isWebUrl("ftp://example.org", &scheme));
        QCOMPARE(scheme, "ftp");
        QVERIFY(isWebUrl("www.example.org", &scheme));
        QVERIFY(scheme.isEmpty());
    }

    void makesRandomNames()
    {
        QVERIFY(randomAlphabetString(0).isEmpty());
        const QString name = randomAlphabetString(2000);
        QVERIFY(QRegularExpression("^[a-z]{2000}$").match(name).hasMatch());
        // A given letter is missing from 2000 even draws with a chance of (25 / 26)^2000, about
        // 1e-34.
        QCOMPARE(QSet<QChar>(name.begin(), name.end()).size(), 26);
    }

    void rendersHelpTexts()
    {
        QTextDocument document;
        document.setHtml(markdownToHtml("# Größe\n\n`a_b_c` ~~old~~ & **new**\n\n|x|y|\n|---|---|\n|1|2|\n\n"
                                        "```sh\na <b>\n\nc\n```\n\n```\nd\n```\nend"));
        QString text = document.toPlainText().trimmed();
        // Each run of line ends becomes one "|": blank lines do not count, but blocks, table cells
        // and code lines must stay apart.
        text.replace(QRegularExpression("\n+"), "|");
        QCOMPARE(text, "Größe|a_b_c old & new|x|y|1|2|a <b>|c|d|end");
    }
};

QTEST_MAIN(TestWebText)
#include "tst_webtext.moc"
