/*
 * Hands command lines to CommandLine and compares the fields it fills with what the words should
 * mean. Both parse helpers put the program name in front, so the tests write just the words that
 * follow it. In several data-driven tests the row name is itself the command line or output list,
 * so renaming a row changes the input. The last two tests check the help texts built from the same
 * commands. The tests share one piece of state, the global expandOutputName, which init clears
 * before each of them.
 */
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"

#include <QProcess>
#include <QTest>

#include <clocale>

namespace {

// The first word takes the place that the program name has in argv, so the parser's input starts
// with it.
CommandLine parse(const QStringList &words) { return CommandLine(QStringList("corvella") + words, false); }

// Splits at spaces and drops empty pieces, so "" gives no words beyond the program name. A word
// that holds a space itself needs the overload that takes a list.
CommandLine parse(const char *words) { return parse(QString(words).split(' ', Qt::SkipEmptyParts)); }

} // namespace

class CommandLineTest : public QObject
{
    Q_OBJECT

private slots:
    // The hook is global and expandsOutputNames replaces it. Clearing it here keeps output names
    // in the other tests as they were written, whatever the order of the tests.
    void init() { expandOutputName = {}; }

    void readsEveryCommand_data();
    void readsEveryCommand();
    void rejectsBadLines_data();
    void rejectsBadLines();
    void readsSnipOptions();
    void readsNumbersInEveryLocale();
    void readsBlock_data();
    void readsBlock();
    void readsPaste();
    void takesFreeTextThatLooksLikeACommand_data();
    void takesFreeTextThatLooksLikeACommand();
    void keepsWordsOfExternalPrograms();
    void joinsGroupTitles();
    void readsMessages();
    void ignoresConfigOption();
    void readsOutputLists_data();
    void readsOutputLists();
    void expandsOutputNames();
    void listsCommandsWithTheirOptions();
    void tellsWhatEachCommandIsFor();
};

void CommandLineTest::readsEveryCommand_data()
{
    QTest::addColumn<CmdMode>("mode");
    // The row name is the command word that readsEveryCommand parses, so it must be spelled as a
    // user would type it.
    const auto row = [](const char *word, CmdMode mode) { QTest::newRow(word) << mode; };
    row("snip", CmdMode::Snip);
    row("paste", CmdMode::Paste);
    row("whiteboard", CmdMode::Whiteboard);
    row("transparent-whiteboard", CmdMode::TransparentWhiteboard);
    row("show-images", CmdMode::ShowImages);
    row("hide-images", CmdMode::HideImages);
    row("empty-group", CmdMode::EmptyGroup);
    row("toggle-images", CmdMode::ToggleImages);
    row("switch-groups", CmdMode::SwitchGroups);
    row("switch-group-prev", CmdMode::SwitchGroupPrev);
    row("switch-group", CmdMode::SwitchGroup);
    row("create-group", CmdMode::CreateGroup);
    row("no-click-through", CmdMode::NoClickThrough);
    row("toggle-click-through", CmdMode::ToggleClickThrough);
    row("disable-hotkeys", CmdMode::DisableHotkeys);
    row("enable-hotkeys", CmdMode::EnableHotkeys);
    row("toggle-hotkeys", CmdMode::ToggleHotkeys);
    row("disable-hot-corners", CmdMode::DisableHotCorners);
    row("enable-hot-corners", CmdMode::EnableHotCorners);
    row("toggle-hot-corners", CmdMode::ToggleHotCorners);
    row("clear-snip-history", CmdMode::ClearSnipHistory);
    row("show-tray-menu", CmdMode::ShowTrayMenu);
    row("open-preferences", CmdMode::OpenPreferences);
    row("docs", CmdMode::Docs);
    row("exit", CmdMode::Exit);
    row("paste-as-image", CmdMode::PasteAsImage);
    row("paste-as-plain-text", CmdMode::PasteAsPlainText);
    row("show-group-manager", CmdMode::ShowGroupManager);
    row("barcode-scan", CmdMode::BarcodeScan);
    row("restart", CmdMode::Restart);
}

void CommandLineTest::readsEveryCommand()
{
    QFETCH(CmdMode, mode);
    const CommandLine line = parse(QTest::currentDataTag());
    QVERIFY(line.valid);
    QCOMPARE(line.mode, mode);
    // A bare command must leave the other fields at their defaults. An index of -1 means that no
    // group was given, and 0.0 seconds that --block was absent.
    QCOMPARE(line.snipType, SnipType::Normal);
    QCOMPARE(line.blockSeconds, 0.0);
    QCOMPARE(line.groupIndex, -1);
    QVERIFY(line.text.isEmpty() && line.args.isEmpty() && !line.destination.hasTargets());
}

void CommandLineTest::rejectsBadLines_data()
{
    // The lines break one rule each or a few at once: no command, two commands, options that
    // exclude each other, a repeated option, too few numbers (three of the four for --area), a
    // value that isn't a number, and an option that belongs to another command.
    const QStringList lines{"",
                            "fly",
                            "snip fly",
                            "snip paste",
                            "snip exit",
                            "exit exit",
                            "--full",
                            "snip --full --last",
                            "snip --full --full",
                            "snip --area 10 20 300",
                            "snip --area 10 20 300 x",
                            "snip --shadow --no-shadow",
                            "snip --delay",
                            "snip --delay soon",
                            "snip --delay .5",
                            "snip --delay 1 .",
                            "snip -o",
                            "paste --plain",
                            "paste --plain a --html b",
                            "paste --pos 5",
                            "whiteboard -o pin",
                            "external",
                            "barcode-decode",
                            "snip --block=2",
                            "snip --block soon",
                            "snip --block --full",
                            "snip --block --block",
                            "whiteboard red --block --active-screen fly"};
    QTest::addColumn<QString>("line");
    // The quotes in the row name make the empty line visible in the test's output. The line itself
    // travels in the column.
    for (const QString &line : lines)
        QTest::newRow(qPrintable('"' + line + '"')) << line;
}

void CommandLineTest::rejectsBadLines()
{
    QFETCH(QString, line);
    QVERIFY(!parse(qPrintable(line)).valid);
}

void CommandLineTest::readsSnipOptions()
{
    // 99999999999 doesn't fit into an int and becomes INT_MAX instead of making the line invalid.
    // The -20 is read as a coordinate although it begins like an option.
    const CommandLine area = parse("snip --area 10 -20 99999999999 200 --hold --no-shadow -o clipboard;pin");
    QVERIFY(area.valid);
    QCOMPARE(area.snipType, SnipType::GivenArea);
    QCOMPARE(QList<int>({area.x, area.y, area.width, area.height}), QList<int>({10, -20, INT_MAX, 200}));
    QVERIFY(area.destination.hold);
    QCOMPARE(area.destination.decoration.shadowWidth, 0);
    QCOMPARE(area.destination.flags, DestinationFlag::Clipboard | DestinationFlag::Pin);

    // The options may stand in another order than above. --shadow gives a width of 1, where
    // --no-shadow gave 0.
    const CommandLine size = parse("snip --shadow --size 300 200 --keep_aspect_ratio");
    QVERIFY(size.valid);
    QCOMPARE(size.snipType, SnipType::SizeAtCursor);
    QCOMPARE(QSize(size.width, size.height), QSize(300, 200));
    QVERIFY(size.keepAspectRatio);
    QCOMPARE(size.destination.decoration.shadowWidth, 1);
    // --keep_aspect_ratio is optional after --size, and leaving it out must not make the line
    // invalid.
    QVERIFY(!parse("snip --size 300 200").keepAspectRatio);
    QVERIFY(parse("snip --size 300 200").valid);

    QCOMPARE(parse("snip --custom").snipType, SnipType::Custom);
    QCOMPARE(parse("snip --full").snipType, SnipType::FullDesktop);
    QCOMPARE(parse("snip --last").snipType, SnipType::LastArea);
    QCOMPARE(parse("snip --active-window").snipType, SnipType::ActiveWindow);
    QCOMPARE(parse("snip --active-screen").snipType, SnipType::ActiveScreen);
    // This is a command of its own, yet it arrives as a snip with its own type.
    QCOMPARE(parse("pick-color").snipType, SnipType::ColorPicking);
    QCOMPARE(parse("whiteboard --active-screen").snipType, SnipType::ActiveScreen);
    // The colour may stand alone or follow --color; both ways end in the same field.
    QCOMPARE(parse("whiteboard red").text, "red");
    QCOMPARE(parse("whiteboard --color red").text, "red");
    QCOMPARE(parse("switch-group Work").text, "Work");
}

void CommandLineTest::readsNumbersInEveryLocale()
{
    // setlocale returns null if the system lacks this locale. The test then goes on with the
    // current one, where the comparisons must hold too. With a decimal comma, a parser that
    // follows the locale would stop at the point and read 1.5 as 1.
    if (!std::setlocale(LC_NUMERIC, "de_DE.UTF-8"))
        qInfo("No locale with a decimal comma here");
    QCOMPARE(parse("snip --delay 1.5").delay, 1.5);
    // The two words "1" and ".5" are put together again to 1.5.
    QCOMPARE(parse("snip --delay 1 .5").delay, 1.5);
    QCOMPARE(parse("snip --delay +2.5e-1").delay, 0.25);
    // The list keeps "1 000" in one word. A single space between digits groups them, so the value
    // is 1000 and not 1.
    QCOMPARE(parse(QStringList{"snip", "--delay", "1 000"}).delay, 1000.0);
    QCOMPARE(parse(QStringList{"snip", "--size", "1 000", "20"}).width, 1000);
    // The locale belongs to the whole process, so it is set back for the tests that follow.
    std::setlocale(LC_NUMERIC, "C");
}

void CommandLineTest::readsBlock_data()
{
    QTest::addColumn<double>("seconds");
    // Without a number, --block yields -1, and so does an explicit 0. Other numbers are taken as
    // they stand, even -3.
    QTest::newRow("snip --block") << -1.0;
    QTest::newRow("snip --block 2") << 2.0;
    QTest::newRow("snip --block 0") << -1.0;
    QTest::newRow("snip --block 2 .5") << 2.5;
    QTest::newRow("snip --block -3") << -3.0;
    QTest::newRow("snip --full --block 2") << 2.0;
    // The option may come before the command as well as after it.
    QTest::newRow("--block 2 snip") << 2.0;
    QTest::newRow("exit --block 1") << 1.0;
    QTest::newRow("--block 2 external sleep 1") << 2.0;
    // Words after external belong to the other program, so this --block isn't read and the seconds
    // stay 0. In the row above it stands before external and counts.
    QTest::newRow("external sleep --block 2") << 0.0;
    QTest::newRow("create-group --block") << -1.0;
    QTest::newRow("create-group Work --block") << -1.0;
    QTest::newRow("create-group Work --block 2") << 2.0;
    // "party" is no number, so --block isn't taken as the option here. The line remains valid and
    // there is no time to wait.
    QTest::newRow("create-group Work --block party") << 0.0;
}

void CommandLineTest::readsBlock()
{
    QFETCH(double, seconds);
    const CommandLine line = parse(QTest::currentDataTag());
    QVERIFY(line.valid);
    QCOMPARE(line.blockSeconds, seconds);
}

void CommandLineTest::readsPaste()
{
    // -6 has to be read as the second coordinate, not as an unknown option.
    const CommandLine html = parse(QStringList{"paste", "--html", "<b>x</b>\n<i>y</i>", "--pos", "5", "-6"});
    QVERIFY(html.valid && html.isHtml && html.hasPos);
    QCOMPARE(html.text, "<b>x</b>\n<i>y</i>");
    QCOMPARE(QPoint(html.x, html.y), QPoint(5, -6));

    // A number may be split as in "1 .5", but here ".2.png" must remain a file of its own after
    // "shot1". The list of files ends at --pos.
    const CommandLine files = parse("paste --files /shots/ shot1 .2.png Ü.png --pos 1 2");
    QVERIFY(files.valid && files.hasPos && !files.isHtml);
    QCOMPARE(files.args, QStringList({"/shots/", "shot1", ".2.png", "Ü.png"}));
}

void CommandLineTest::takesFreeTextThatLooksLikeACommand_data()
{
    // The last word of each row is the free text, and the test expects to find it unchanged in the
    // text field.
    QTest::addColumn<QStringList>("words");
    QTest::newRow("command word") << QStringList{"paste", "--plain", "exit"};
    QTest::newRow("option") << QStringList{"paste", "--plain", "--html"};
    // This is a single word with spaces in it whose beginning equals a command.
    QTest::newRow("begins like a command") << QStringList{"paste", "--plain", "external drive full"};
    QTest::newRow("html") << QStringList{"paste", "--html", "snip"};
    QTest::newRow("barcode file") << QStringList{"barcode-decode", "whiteboard.png"};
    QTest::newRow("message") << QStringList{"notify", "exit"};
}

void CommandLineTest::takesFreeTextThatLooksLikeACommand()
{
    QFETCH(QStringList, words);
    const CommandLine line = parse(words);
    QVERIFY(line.valid);
    QCOMPARE(line.text, words.last());

    // File names in a list get the same treatment: neither "external" nor "docs" at the start of a
    // name makes it a command.
    const CommandLine files = parse("paste --files external.png docs.png");
    QVERIFY(files.valid);
    QCOMPARE(files.args, QStringList({"external.png", "docs.png"}));
}

void CommandLineTest::keepsWordsOfExternalPrograms()
{
    // The words are picked to upset careless quoting: quotes inside a word, two spaces in a row, a
    // lone quote, a tab, and words that look like this program's own options or like split
    // numbers.
    const QStringList words{"sh", "-c", "echo \"a  b\"", "--delay",    "1",
                            ".5", "\"", "tab\there",     "--config=x", "plain"};
    const CommandLine line = parse(QStringList("external") + words);
    QVERIFY(line.valid);
    // Splitting the text again must give back the very same words, so the test doesn't depend on
    // how they are quoted in between.
    QCOMPARE(QProcess::splitCommand(line.text), words);
    QVERIFY(line.args.isEmpty());
    // Words without spaces or quotes are joined without any quoting.
    QCOMPARE(parse("external notepad a.txt").text, "notepad a.txt");
}

void CommandLineTest::joinsGroupTitles()
{
    // Two words and one word with a space lead to the same title, with nothing left over in args.
    QCOMPARE(parse("create-group My Group").text, "My Group");
    const CommandLine line = parse(QStringList{"create-group", "My Group"});
    QCOMPARE(line.text, "My Group");
    QVERIFY(line.args.isEmpty());
}

void CommandLineTest::readsMessages()
{
    // The parser receives a backslash followed by an n, since the backslash is escaped here, and
    // turns the two into a line feed.
    const CommandLine bubble = parse("notify a\\nb");
    QCOMPARE(bubble.mode, CmdMode::ShowBubble);
    QCOMPARE(bubble.text, "a\nb");
    // The translated form ends its text with a line feed, which plain notify doesn't add.
    const CommandLine translated = parse("notify-tr a\\nb");
    QCOMPARE(translated.mode, CmdMode::ShowBubble);
    QCOMPARE(translated.text, "a\nb\n");
    QCOMPARE(parse("message-tr a").mode, CmdMode::ShowMessageBox);
}

void CommandLineTest::ignoresConfigOption()
{
    // --config is accepted but doesn't count as a command, so a line with nothing else is invalid.
    const CommandLine line = parse("--config=other.ini snip --full");
    QVERIFY(line.valid);
    QCOMPARE(line.snipType, SnipType::FullDesktop);
    QVERIFY(!parse("--config=other.ini").valid);
}

void CommandLineTest::readsOutputLists_data()
{
    using Flag = DestinationFlag;
    QTest::addColumn<DestinationFlags>("flags");
    QTest::addColumn<QStringList>("files");
    QTest::addColumn<QString>("command");
    // The row name is the list itself. It is passed on as one word, so spaces inside it reach the
    // parser.
    const auto row = [](const char *list, DestinationFlags flags, const QStringList &files = {},
                        const QString &command = {}) { QTest::newRow(list) << flags << files << command; };
    // Case doesn't matter for the names of targets.
    row("PIN;Clipboard", Flag::Clipboard | Flag::Pin);
    row("file-dialog;printer;quick-save;ocr_clipboard;success",
        Flag::FileDialog | Flag::Printer | Flag::QuickSave | Flag::OcrToClipboard | Flag::Success);
    // These two are switches and not targets, so no flag is set. readsOutputLists looks at their
    // own fields, notify and noAutoSave.
    row("silent;no-auto-save", {});
    row("exec(a;b)", Flag::Command, {}, "a;b");
    // Spaces around the command are cut off, and of two commands the first one stays.
    row("Exec(  run x  );exec(c)", Flag::Command, {}, "run x");
    row("exec()", {});
    // Without the closing parenthesis it is no command, so the piece is taken for a file name.
    row("exec(a", Flag::Files, {"exec(a"});
    // The quotes keep the semicolon inside the first name. A name given twice is listed twice as
    // long as no hook expands it.
    row("\"a;b c.png\";d.png;d.png;pin", Flag::Files | Flag::Pin, {"a;b c.png", "d.png", "d.png"});
    // The leading space keeps this from being the target pin, which makes it a file name.
    row(" pin", Flag::Files, {" pin"});
}

void CommandLineTest::readsOutputLists()
{
    QFETCH(DestinationFlags, flags);
    QFETCH(QStringList, files);
    QFETCH(QString, command);
    const Destination destination = parse(QStringList{"snip", "-o", QTest::currentDataTag()}).destination;
    QCOMPARE(destination.flags, flags);
    QCOMPARE(destination.files, files);
    QCOMPARE(destination.command, command);
    // Just the row with the two switches may have both in effect; in any other row at least one of
    // them must be at rest.
    const bool isQuiet = QLatin1String(QTest::currentDataTag()) == "silent;no-auto-save";
    QCOMPARE(!destination.notify && destination.noAutoSave, isQuiet);
}

void CommandLineTest::expandsOutputNames()
{
    // An empty result tells the parser that a name can't be expanded. Here that happens to names
    // ending in "bad".
    expandOutputName = [](const QString &name) {
        return name.endsWith("bad") ? QString() : QString(name).replace("%HOME%", "/home/me");
    };
    const Destination destination =
        parse(QStringList{"snip", "--output", "%HOME%/a.png;/home/me/a.png;exec(view %HOME%/a.png);%HOME%/a.png"})
            .destination;
    // Once expanded, the three names are the same path, and it is kept once.
    QCOMPARE(destination.files, QStringList("/home/me/a.png"));
    // The command keeps the name as it was written, and this map leads from there to the expanded
    // path.
    QCOMPARE(destination.commandFiles.value("%HOME%/a.png"), "/home/me/a.png");

    // Only what a pattern has named gets a number when the name is taken, unless a command is to find it.
    const QStringList names{"snip", "-o",
                            "%HOME%/a.png;100%%.png;$HH$.png;%X%.png;%HOME%$mm$.png;exec(view %HOME%$mm$.png)"};
    QCOMPARE(parse(names).destination.patternFiles, (QStringList{"$HH$.png", "%X%.png"}));

    // One name that can't be expanded spoils the whole destination, so the clipboard isn't a
    // target any more either. The line itself still counts as valid, and isUsable has to be asked
    // separately.
    const CommandLine bad = parse("snip -o clipboard;bad");
    QVERIFY(bad.valid);
    QVERIFY(!bad.destination.isUsable() && !bad.destination.hasTargets());
}

void CommandLineTest::listsCommandsWithTheirOptions()
{
    QHash<QString, QStringList> options;
    for (const CommandHelp &each : commandHelp())
        options.insert(each.command, each.options);
    QVERIFY(options.contains("pick-color") && options.contains("notify <message>"));
    // The options stand for the different kinds: a plain flag, one value, several values and a
    // short name.
    for (const char *option : {"--full", "--delay <seconds>", "--area <left> <top> <width> <height>", "-o <targets>"})
        QVERIFY2(options.value("snip").contains(option), option);
    QCOMPARE(options.value("whiteboard <color>"), (QStringList{"--color <color>", "--active-screen"}));
}

void CommandLineTest::tellsWhatEachCommandIsFor()
{
    constexpr int width = 60;
    const QStringList lines = commandUsage(width).split('\n');
    // The limit holds for continuation lines too, so a long description has to be wrapped.
    for (const QString &line : lines)
        QVERIFY2(line.size() <= width, qPrintable(line));
    for (const CommandForm &form : commandForms()) {
        // QStringList compares the pattern with the entire line. So a line has to begin with two
        // spaces and the command, and end in a lowercase letter, which a command without a
        // description or a description with a full stop would not do.
        const QRegularExpression described("^  " + form.command + " .*[a-z]");
        QVERIFY2(lines.indexOf(described) >= 0, qPrintable(form.command));
    }
}

QTEST_GUILESS_MAIN(CommandLineTest)
#include "tst_commandline.moc"
