/*
 * Tests the small grammar library that matches arguments against a tree of parameters. Factories
 * build the parameters and groups, match_args assigns the arguments to them and returns a report,
 * and run_actions then carries out what the matched parameters ask for. The helpers turn spans and
 * reports into short strings, so a test can compare a whole result at a glance. Variables given to
 * the factories are referred to and not copied, so they must outlive the matching and the actions.
 */
#include "app/grammar/factories.h"
#include "app/grammar/matcher.h"

#include <QTest>

using namespace grammar;

namespace {

parameter option(const char *flag) { return make_option({flag}); }

// Writes a span as "position,length", for example "0,8", or "none" when nothing was found.
QString found(const match_span &span)
{
    return span.position == match_span::npos ? QStringLiteral("none")
                                             : QStringLiteral("%1,%2").arg(span.position).arg(span.length);
}

// Each argument's pieces with their parameters; "!" marks an error.
QString matched(const std::vector<std::string> &arguments, const param_group &root)
{
    // The 1 is the number that the first argument gets, which leaves 0 for the program name as in
    // argv.
    const parse_report report = match_args(arguments, root, 1);
    QStringList parts;
    for (const arg_binding &binding : report.bindings) {
        // An argument that fits nothing has no parameter and is shown as "?". Values have no
        // flags, so their label is shown instead.
        const parameter *parameter = binding.matched();
        const std::string name = !parameter                 ? "?"
                                 : parameter->flags.empty() ? parameter->label
                                                            : parameter->flags.front();
        parts << QString::number(binding.index) + ':' + QString::fromStdString(name) + '=' +
                     QString::fromStdString(binding.text) + (binding.has_error() ? "!" : "");
    }
    for (const missing_param &missing : report.missing)
        parts << "missing after " + QString::number(missing.after);
    return parts.join(' ');
}

} // namespace

class GrammarTest : public QObject
{
    Q_OBJECT

private slots:
    void scansNumbers_data();
    void scansNumbers();
    void matchesLongestFlag();
    void buildsTrees();
    void splitsJoinedFlags();
    void splitsAnOptionFromItsValue();
    void findsConflictsAndRepeats();
    void repeatsGroups();
    void reportsMissingValues();
    void runsActionsOfGoodArguments();
};

void GrammarTest::scansNumbers_data()
{
    QTest::addColumn<QString>("integer");
    QTest::addColumn<QString>("number");
    const auto row = [](const char *text, const char *integer, const char *number) {
        QTest::newRow(text) << integer << number;
    };
    row("42", "0,2", "0,2");
    row("-7", "0,2", "0,2");
    row("+", "none", "none");
    row("", "none", "none");
    // One space between digits groups them, so the span covers the five characters of "1 000". Two
    // spaces in a row end the number after the 1.
    row("1 000", "0,5", "0,5");
    row("1  000", "0,2", "0,2");
    row("12a", "0,2", "0,2");
    row("a12", "1,2", "1,2");
    // The space in front isn't counted, so the span equals that of "12". A letter in front, as in
    // the row above, moves the position instead.
    row(" 12 ", "0,2", "0,2");
    row("1.5", "0,1", "0,3");
    row("1.5e-3", "0,1", "0,6");
    row("2E10", "0,1", "0,4");
    // The exponent mark belongs to the span even with no digits after it. A second one ends the
    // number, as the next row shows.
    row("1e", "0,1", "0,2");
    row("1e5e6", "0,1", "0,3");
    row("1.2.3", "0,1", "0,3");
    // A number can't begin with the point, so the match starts at the 5.
    row(".5", "1,1", "1,1");
    row(".", "none", "none");
}

void GrammarTest::scansNumbers()
{
    const std::string text = QTest::currentDataTag();
    QTEST(found(scan_integer(text, ' ')), "integer");
    QTEST(found(scan_number(text, ' ', '.', 'e')), "number");
}

void GrammarTest::matchesLongestFlag()
{
    // Spaces are removed from flags, and a flag that consists of nothing else is dropped.
    const parameter output = make_option({" -o", "--out put", "  "});
    QCOMPARE(output.flags, std::vector<std::string>({"-o", "--output"}));
    QCOMPARE(found(output.match("--output")), "0,8");
    // A flag needs to match just the beginning: of nine characters, eight are the flag, and what
    // follows may be a value.
    QCOMPARE(found(output.match("--outputx")), "0,8");
    QCOMPARE(found(output.match("-ofile")), "0,2");
    QCOMPARE(found(output.match("x")), "none");
    QCOMPARE(found(output.match("")), "none");
    // A parameter without flags or a matcher of its own must not match any text.
    QCOMPARE(found(parameter().match("x")), "none");
}

void GrammarTest::buildsTrees()
{
    int value = 0;
    // A sequence inside a sequence is dissolved, so the result has the three children -a, n and -b
    // rather than two.
    const param_group sequence = make_sequence(make_sequence(option("-a"), make_integer("n", value)), option("-b"));
    QCOMPARE(sequence.children.size(), 3u);
    QVERIFY(sequence.scoped && sequence.all_blocking());

    // combine keeps each scoped sequence as one child, but extends a group that it has made
    // itself. So the third sequence joins the first two instead of enclosing them.
    const param_group together = combine(combine(sequence, sequence), sequence);
    QCOMPARE(together.children.size(), 3u);
    QVERIFY(!together.scoped && together.children.front().as_group());
    QCOMPARE(combine(option("-c"), together).children.size(), 4u);
    // The sequence is scoped, so it counts as one child beside -c. In the line above, the unscoped
    // group gave its three children and the total was four.
    QCOMPARE(combine(option("-c"), sequence).children.size(), 2u);

    const param_group mixed = make_sequence(make_alternatives({option("-a"), option("-b")}), option("-c"));
    // Being part of a sequence makes the alternatives blocking too.
    QVERIFY(mixed.children.front().as_group()->blocking);
}

void GrammarTest::splitsJoinedFlags()
{
    param_group flags({option("-a"), option("-b"), option("-c")});
    flags.joinable = true;
    QCOMPARE(flags.flag_prefix(), "-");
    QCOMPARE(matched({"-abc"}, flags), "1:-a=-a 1:-b=-b 1:-c=-c");
    // If one letter is unknown, the whole argument is left unmatched; -a and -b aren't taken from
    // it.
    QCOMPARE(matched({"-abx"}, flags), "1:?=-abx!");
    QCOMPARE(matched({"-c", "-ab"}, flags), "1:-c=-c 2:-a=-a 2:-b=-b");
}

void GrammarTest::splitsAnOptionFromItsValue()
{
    std::string file;
    int width = 0;
    // The options are separate sequences, so either may come first, but each value has to follow
    // its own option.
    const param_group root = combine(make_sequence(make_option({"-o"}), make_value("file", file)),
                                     make_sequence(make_option({"-w"}), make_integer("width", width)));
    // The flag and its value come from one argument and therefore share the number 1.
    QCOMPARE(matched({"-ofile", "-w", "3"}, root), "1:-o=-o 1:file=file 2:-w=-w 3:width=3");
    QCOMPARE(matched({"-w30", "-o", "x"}, root), "1:-w=-w 1:width=30 2:-o=-o 3:file=x");
    QCOMPARE(matched({"-w3x"}, root), "1:file=-w3x!"); // no width, and a file name must follow -o
}

void GrammarTest::findsConflictsAndRepeats()
{
    const param_group root = combine(make_alternatives({option("--one"), option("--two")}),
                                     combine(option("-v"), param_group({option("-x")})));
    QCOMPARE(matched({"--one", "-v"}, root), "1:--one=--one 2:-v=-v");
    // Of two alternatives that exclude each other both are marked, whereas a repetition marks just
    // the second one.
    QCOMPARE(matched({"--one", "--two"}, root), "1:--one=--one! 2:--two=--two!");
    QCOMPARE(matched({"-v", "-v"}, root), "1:-v=-v 2:-v=-v!");
}

void GrammarTest::repeatsGroups()
{
    std::vector<std::string> names;
    std::vector<std::string> files;
    // The parameter refers to this element of the vector. A vector that grows may move its
    // elements, so nothing may be added to names after this.
    param_group pair = make_sequence(make_option({"--name"}), make_value("name", names.emplace_back()));
    pair.repeatable = true;
    const param_group root = combine(pair, make_sequence(make_option({"--files"}), make_value_list("file", files)));
    // Without repeatable, the second --name would be a repetition like that of -v above.
    QCOMPARE(matched({"--name", "a", "--name", "b"}, root), "1:--name=--name 2:name=a 3:--name=--name 4:name=b");
    QCOMPARE(matched({"--files", "a", "b", "--name", "c"}, root),
             "1:--files=--files 2:file=a 3:file=b 4:--name=--name 5:name=c");
    // The match above had the same files in it but left the list alone. Values are stored here,
    // when the actions run, so each file appears once.
    run_actions(match_args({"--files", "a", "b"}, root, 1));
    QCOMPARE(files, std::vector<std::string>({"a", "b"}));
}

void GrammarTest::reportsMissingValues()
{
    std::string text;
    const param_group root = make_sequence(make_command("say"), make_value("text", text));
    // Both the command and its value are required, so an empty line yields an entry for each of
    // them.
    QCOMPARE(matched({}, root), "missing after 0 missing after 0");
    QCOMPARE(matched({"say"}, root), "1:say=say missing after 0");
    QCOMPARE(matched({"say", "hello"}, root), "1:say=say 2:text=hello");
    QCOMPARE(QString::fromStdString(describe(match_args({"what"}, param_group({make_command("say")}), 1))),
             "#1 what ->  [unmapped]\nsay \t [missing after 0]\n");
}

void GrammarTest::runsActionsOfGoodArguments()
{
    bool verbose = false;
    int calls = 0;
    int missingAfter = -1;
    parameter needed = make_command("run");
    needed.missing_actions.push_back([&missingAfter](int after) { missingAfter = after; });
    const parameter chatty = option("-v").on_match_assign(verbose, true).on_match_call([&calls] { ++calls; });
    const param_group root = combine(param_group({needed}), chatty);

    // The second -v is an error and its action is skipped, so the call is counted once. The
    // command that is absent reports itself with 0, since there was no argument to come after.
    run_actions(match_args({"-v", "-v"}, root, 1));
    QVERIFY(verbose);
    QCOMPARE(calls, 1);
    QCOMPARE(missingAfter, 0);
}

QTEST_GUILESS_MAIN(GrammarTest)
#include "tst_grammar.moc"
