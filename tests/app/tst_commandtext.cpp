/*
 * Tests the text helpers around the command line: splitting and unquoting, putting real paths into
 * commands, hiding private words before a line is shown, and sending arguments to another process.
 * Where the parsed result matters, the text goes through argumentsOfCommand into CommandLine. For
 * sending, packArguments builds a message, ForwardedMessageCollector puts it together from the
 * pieces that arrive, and unpackArguments gives back the words.
 */
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/forwardedarguments.h"

#include <QProcess>
#include <QTest>

class CommandTextTest : public QObject
{
    Q_OBJECT

private slots:
    void splitsLists();
    void splitsCommands();
    void removesQuotesFromArguments();
    void unquotes();
    void namesFilesInCommands_data();
    void namesFilesInCommands();
    void hidesSecrets_data();
    void hidesSecrets();
    void forwardsArguments_data();
    void forwardsArguments();
    void collectsMessagesOnce();
};

void CommandTextTest::splitsLists()
{
    // Quotes and parentheses protect the separator and remain part of the piece. Empty entries
    // vanish, so "a;;" yields one piece.
    QCOMPARE(splitQuotedList("a;;\"b;c\";(d;e);", ';'), QStringList({"a", "\"b;c\"", "(d;e)"}));
    // Within parentheses a quote has no meaning of its own, so the first piece ends at the closing
    // parenthesis. A quote that is never closed takes in the rest of the text.
    QCOMPARE(splitQuotedList("(a\";b);c;\"open;end", ';'), QStringList({"(a\";b)", "c", "\"open;end"}));
    QVERIFY(splitQuotedList(";;", ';').isEmpty());
}

void CommandTextTest::splitsCommands()
{
    // A no-break space separates words like any other white space. Text that touches a closing
    // quote still belongs to the same word.
    QCOMPARE(splitCommandArguments(" x \t\"a b\"c\u00a0(d \"e) f\n"), QStringList({"x", "\"a b\"c", "(d \"e)", "f"}));
    QCOMPARE(splitCommandArguments("a \"b c"), QStringList({"a", "\"b c"}));
}

void CommandTextTest::removesQuotesFromArguments()
{
    const auto parse = [](const char *text) { return CommandLine(argumentsOfCommand(text), false); };
    QCOMPARE(parse("switch-group \"My Group\"").text, "My Group");
    QCOMPARE(parse("paste --plain \"x y\"").text, "x y");
    QCOMPARE(parse("paste --files \"/a b.png\" c.png").args, QStringList({"/a b.png", "c.png"}));
    // The quotes are gone from the file name, but those inside exec(...) must stay, because the
    // command is split again later.
    QCOMPARE(parse("snip -o \"/a;b c.png\";exec(view \"x y\")").destination.files, QStringList("/a;b c.png"));
    QCOMPARE(parse("snip -o \"/a;b c.png\";exec(view \"x y\")").destination.command, "view \"x y\"");

    // Three quotes in a row stand for a literal one, as QProcess::splitCommand reads them. The -o
    // comes after external and so belongs to gimp.
    const char *external = "external gimp \"/a b.png\" --title=\"c d\" \"say \"\"\"hi\"\"\" now\" -o \"e\"";
    QCOMPARE(QProcess::splitCommand(parse(external).text),
             QStringList({"gimp", "/a b.png", "--title=c d", "say \"hi\" now", "-o", "e"}));
}

void CommandTextTest::namesFilesInCommands_data()
{
    QTest::addColumn<QString>("named");
    const auto row = [](const char *command, const char *named) { QTest::newRow(command) << named; };
    // Just a whole name is replaced: "small-a.png" contains a.png but stays as it is. The same
    // goes for copies/a.png and a.png.old in the next row.
    row("cp a.png /copies/small-a.png", "cp /x/a.png /copies/small-a.png");
    row("cp a.png copies/a.png a.png.old", "cp /x/a.png copies/a.png a.png.old");
    row("curl -F file=@a.png", "curl -F file=@/x/a.png");
    row("open file://a.png", "open file:///x/a.png");
    // The longer name "b a.png" wins over the a.png inside it. Its path has a space and gets
    // quotes, but no second pair where the command already had them.
    row("cp b a.png \"b a.png\" c", "cp \"/my x/b a.png\" \"/my x/b a.png\" c");
    row("a.png;a.png", "/x/a.png;/x/a.png");
}

void CommandTextTest::namesFilesInCommands()
{
    const QMap<QString, QString> paths{{"a.png", "/x/a.png"}, {"b a.png", "/my x/b a.png"}};
    QTEST(withPaths(QTest::currentDataTag(), paths), "named");
}

void CommandTextTest::unquotes()
{
    // Pairs are removed until the ends no longer match, so two pairs vanish, and of three quotes
    // one remains. unquoted below takes away a single pair.
    QCOMPARE(stripSurroundingChar("\"\"x\"\"", '"'), "x");
    QCOMPARE(stripSurroundingChar("\"\"\"", '"'), "\"");
    QCOMPARE(stripSurroundingChar("\"abc", '"'), "\"abc");
    QCOMPARE(unquoted("\"\"x\"\""), "\"x\"");
    QCOMPARE(unquoted("\""), "\"");
    // Doubling % and $ keeps them from being read as the start of a pattern.
    QCOMPARE(escapePattern("/100%/$a"), "/100%%/$$a");
}

void CommandTextTest::hidesSecrets_data()
{
    QTest::addColumn<QString>("shown");
    QTest::newRow("snip --full --block") << "snip --full --block";
    // Everything after notify counts as message, even what looks like an option: "secret --now"
    // makes two words.
    QTest::newRow("--block 2 notify secret --now") << "--block 2 notify (2 words)";
    QTest::newRow("message-tr secret") << "message-tr (1 words)";
    // An option with one value shows the length of that value, 6 for "secret", and the options
    // after it remain readable.
    QTest::newRow("paste --plain secret --pos 1 2") << "paste --plain (6 characters) --pos 1 2";
    // The name of the program remains visible while its arguments are just counted.
    QTest::newRow("external curl -u secret") << "external curl (2 words)";
    QTest::newRow("external gimp") << "external gimp";
    QTest::newRow("snip -o a.png;exec(curl -u secret) --full") << "snip -o a.png;exec(...) --full";
    // The command is hidden in the joined form and with a capital letter too, and the name is then
    // written in lowercase.
    QTest::newRow("snip --output=a.png;Exec(curl -u secret) --full") << "snip --output=a.png;exec(...) --full";
    QTest::newRow("paste --html=secret --pos 1 2") << "paste --html=(6 characters) --pos 1 2";
}
void CommandTextTest::hidesSecrets()
{
    QFETCH(QString, shown);
    QCOMPARE(withoutSecrets(argumentsOfCommand(QTest::currentDataTag())).join(' '), "corvella " + shown);
}

void CommandTextTest::forwardsArguments_data()
{
    QTest::addColumn<QStringList>("arguments");
    // A plain message is nothing but the words joined by line feeds. The other form is needed if a
    // word has a line feed of its own, which would look like a border between words, or if the
    // message is very long.
    QTest::addColumn<bool>("isPlain");
    QTest::newRow("program only") << QStringList{"/usr/bin/corvella"} << true;
    QTest::newRow("empty words") << QStringList{"corvella", "paste", "--plain", "", "ü", ""} << true;
    QTest::newRow("line feed") << QStringList{"corvella", "paste", "--html", "a\nb\n", ""} << false;
    QTest::newRow("long") << QStringList{"corvella", "paste", "--plain", QString(1'500'000, 'x')} << false;
}

void CommandTextTest::forwardsArguments()
{
    QFETCH(QStringList, arguments);
    QFETCH(bool, isPlain);
    const QByteArray message = packArguments(arguments);
    QCOMPARE(message == arguments.join('\n').toUtf8(), isPlain);

    ForwardedMessageCollector collector;
    QList<QByteArray> received;
    // A framed message is sent in three pieces: a size of 10 would give 10 / 3 + 1 = 4, so 4, 4
    // and 2 bytes. A plain one arrives whole.
    const qsizetype pieceSize = isPlain ? message.size() : message.size() / 3 + 1;
    for (qsizetype start = 0; start < message.size(); start += pieceSize) {
        // Runs before each piece is added, so a result that came before the last piece makes the
        // test fail.
        QVERIFY(received.isEmpty());
        received << collector.add(message.mid(start, pieceSize));
    }
    QCOMPARE(received.size(), 1);
    QCOMPARE(unpackArguments(received.first()), arguments);
}

void CommandTextTest::collectsMessagesOnce()
{
    const QByteArray framed = packArguments({"corvella", "a\nb"});
    ForwardedMessageCollector collector;
    // Four bytes aren't a complete message yet, so the collector has to keep them for the next
    // call.
    QVERIFY(collector.add(framed.first(4)).isEmpty());
    // One read may hold the end of one message, another whole one and a plain text. They come out
    // separately and in order.
    QCOMPARE(collector.add(framed.sliced(4) + framed + "corvella\nexit"),
             QList<QByteArray>({framed, framed, "corvella\nexit"}));
    QVERIFY(collector.add(QByteArray(9, '\0').replace(1, 8, QByteArray(8, '\xff'))).isEmpty()); // absurd length
    // After such a length the collector yields nothing for later data either.
    QVERIFY(collector.add("more").isEmpty());
}

QTEST_GUILESS_MAIN(CommandTextTest)
#include "tst_commandtext.moc"
