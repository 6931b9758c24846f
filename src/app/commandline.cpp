/*
 * Turns the words of a command line into the fields of a CommandLine. A grammar is built whose
 * actions point at those fields; the words are repaired, matched against it, and the actions then
 * fill in the values. A valid line gets a finishing step that settles blocking, joins lists into
 * texts and translates messages. The same grammar, built but not matched, also yields the usage
 * forms and the help, so a command added to it shows up there as well.
 */
#include "app/commandline.h"

#include "app/commandtext.h"
#include "app/commandusage.h"
#include "app/commandwords.h"
#include "app/grammar/factories.h"
#include "app/grammar/matcher.h"
#include "app/grammar/usage.h"

#include <QCoreApplication>

#include <algorithm>
#include <cstdio>

using namespace grammar;

namespace {

// What the grammar fills while it is matched.
struct Parsed
{
    // The actions of the grammar write through references into this struct and its line, so both
    // must outlive run_actions().
    CommandLine &line;
    // Words of commands that take several: pasted files, a group's title or an external command.
    // finish() moves them on to the line.
    std::vector<std::string> list;
    std::string text;
    // Tells a bare "--block" from none at all, which the seconds alone can't.
    bool block = false;
};

parameter command(Parsed &parsed, const char *word, CmdMode mode)
{
    return make_command(word).on_match_assign(parsed.line.mode, mode);
}

// The word is read as a C string, so the constant behind it must end with a null.
parameter command(Parsed &parsed, QLatin1String word, CmdMode mode) { return command(parsed, word.data(), mode); }

parameter snipKind(Parsed &parsed, const char *option, SnipType type)
{
    return make_option({option}).on_match_assign(parsed.line.snipType, type);
}

parameter shadow(Parsed &parsed, const char *option, int width)
{
    return make_option({option}).on_match_assign(parsed.line.destination.decoration.shadowWidth, width);
}

param_group areaOptions(Parsed &parsed)
{
    CommandLine &line = parsed.line;
    // The values belong to the option in this order: "--area 10 20 300 400" gives x 10, y 20,
    // width 300 and height 400, with the type GivenArea.
    const param_group area =
        make_sequence(make_sequence(make_sequence(make_sequence(snipKind(parsed, "--area", SnipType::GivenArea),
                                                                make_integer("left", line.x)),
                                                  make_integer("top", line.y)),
                                    make_integer("width", line.width)),
                      make_integer("height", line.height));
    const param_group size =
        make_sequence(make_sequence(make_sequence(snipKind(parsed, "--size", SnipType::SizeAtCursor),
                                                  make_integer("width", line.width)),
                                    make_integer("height", line.height)),
                      make_option({"--keep_aspect_ratio"}).on_match_assign(line.keepAspectRatio, true));
    return make_alternatives(
        {snipKind(parsed, "--custom", SnipType::Custom), snipKind(parsed, "--full", SnipType::FullDesktop),
         snipKind(parsed, "--last", SnipType::LastArea), snipKind(parsed, "--active-window", SnipType::ActiveWindow),
         snipKind(parsed, "--active-screen", SnipType::ActiveScreen), area, size});
}

param_group snipCommand(Parsed &parsed)
{
    CommandLine &line = parsed.line;
    param_group shadows({shadow(parsed, "--shadow", 1), shadow(parsed, "--no-shadow", 0)});
    shadows.exclusive = true;
    shadows.scoped = false;
    const parameter output = make_greedy(make_value("targets")).on_match_call([&line](const char *text) {
        parseOutputList(QString::fromLocal8Bit(text), line.destination);
    });

    param_group group = combine(command(parsed, commandwords::snip, CmdMode::Snip), areaOptions(parsed));
    group = combine(std::move(group), make_sequence(make_option({"--delay"}), make_number("seconds", line.delay)));
    group = combine(std::move(group), std::move(shadows));
    group = combine(std::move(group), make_option({"--hold"}).on_match_assign(line.destination.hold, true));
    return combine(
        std::move(group),
        make_sequence(make_option({commandwords::outputOption.data(), commandwords::longOutputOption.data()}), output));
}

param_group pasteCommand(Parsed &parsed)
{
    CommandLine &line = parsed.line;
    // Plain text and HTML end up in the same string; only isHtml tells them apart later. Files go
    // to the list instead.
    const param_group sources = make_alternatives(
        {make_option({"--clipboard"}),
         make_sequence(make_option({"--plain"}), make_greedy(make_value("text", parsed.text))),
         make_sequence(make_option({"--html"}).on_match_assign(line.isHtml, true),
                       make_greedy(make_value("html", parsed.text))),
         make_sequence(make_option({commandwords::pastedFiles.data()}), make_value_list("file", parsed.list))});
    // hasPos is needed because 0, 0 is a position like any other and can't stand for "not given".
    const param_group position = make_sequence(
        make_sequence(make_option({"--pos"}).on_match_assign(line.hasPos, true), make_integer("left", line.x)),
        make_integer("top", line.y));
    return combine(combine(command(parsed, "paste", CmdMode::Paste), sources), position);
}

param_group whiteboardCommand(Parsed &parsed)
{
    // The color may come with or without its option. "whiteboard red" and "whiteboard --color red"
    // both leave "red" in the text.
    const param_group board =
        make_sequence(command(parsed, "whiteboard", CmdMode::Whiteboard), make_optional_value("color", parsed.text));
    const param_group color = make_sequence(make_option({"--color"}), make_value("color", parsed.text));
    return combine(combine(board, color), snipKind(parsed, "--active-screen", SnipType::ActiveScreen));
}

// A command whose text may be anything, also a word of this grammar.
param_group textCommand(Parsed &parsed, parameter word, const char *label)
{
    return make_sequence(std::move(word), make_greedy(make_value(label, parsed.text)));
}

param_group createGroupCommand(Parsed &parsed)
{
    parameter title(parameter::predicate_adapter{match::not_empty()}, "title");
    title.on_match_store(parsed.list);
    // The title may come as several words without quotes; finish() joins them with single spaces,
    // so "My" and "Group" become "My Group".
    title.repeatable = true;
    return make_sequence(command(parsed, commandwords::createGroup, CmdMode::CreateGroup),
                         make_greedy(std::move(title)));
}

param_group commands(Parsed &parsed)
{
    using enum CmdMode;
    namespace words = commandwords;
    // Each entry must begin with its command word: commandForms() takes the first word of an
    // entry's usage as the name, and commandHelp() starts a new command at it. Those with free
    // text or word lists take words greedily, as these may look like options.
    return make_alternatives({
        snipCommand(parsed),
        pasteCommand(parsed),
        whiteboardCommand(parsed),
        command(parsed, "pick-color", Snip).on_match_assign(parsed.line.snipType, SnipType::ColorPicking),
        command(parsed, "toggle-images", ToggleImages),
        command(parsed, "exit", Exit),
        command(parsed, "show-tray-menu", ShowTrayMenu),
        textCommand(parsed, command(parsed, words::translatedMessageBox, ShowTranslatedMessageBox), "message"),
        textCommand(parsed, command(parsed, words::translatedBubble, ShowTranslatedBubble), "message"),
        textCommand(parsed, command(parsed, words::bubble, ShowBubble), "message"),
        command(parsed, "toggle-click-through", ToggleClickThrough),
        command(parsed, "no-click-through", NoClickThrough),
        createGroupCommand(parsed),
        make_sequence(command(parsed, "switch-group", SwitchGroup), make_optional_value("title", parsed.text)),
        command(parsed, words::switchGroups, SwitchGroups),
        command(parsed, "empty-group", EmptyGroup),
        command(parsed, "hide-images", HideImages),
        command(parsed, "show-images", ShowImages),
        command(parsed, "transparent-whiteboard", TransparentWhiteboard),
        command(parsed, "switch-group-prev", SwitchGroupPrev),
        command(parsed, "disable-hotkeys", DisableHotkeys),
        command(parsed, words::enableHotkeys, EnableHotkeys),
        command(parsed, words::toggleHotkeys, ToggleHotkeys),
        command(parsed, "disable-hot-corners", DisableHotCorners),
        command(parsed, "enable-hot-corners", EnableHotCorners),
        command(parsed, "toggle-hot-corners", ToggleHotCorners),
        command(parsed, "clear-snip-history", ClearSnipHistory),
        command(parsed, "open-preferences", OpenPreferences),
        command(parsed, "paste-as-image", PasteAsImage),
        command(parsed, "paste-as-plain-text", PasteAsPlainText),
        command(parsed, "show-group-manager", ShowGroupManager),
        command(parsed, words::restart, Restart),
        command(parsed, "barcode-scan", BarcodeScan),
        textCommand(parsed, command(parsed, words::barcodeDecode, BarcodeDecode), "file"),
        command(parsed, "docs", Docs),
        make_sequence(command(parsed, words::external, External), make_greedy(make_value_list("word", parsed.list))),
    });
}

param_group completeGrammar(Parsed &parsed)
{
    // The option stands outside the alternatives, so it can go with each of the commands. What the
    // number becomes without a value is settled in finish().
    return combine(commands(parsed), make_sequence(make_option({"--block"}).on_match_assign(parsed.block, true),
                                                   make_optional_value("second", parsed.line.blockSeconds)));
}

bool isDigits(QStringView text)
{
    // Compares with 0 to 9 because QChar::isDigit() would also accept the digits of other scripts.
    return !text.isEmpty() &&
           std::all_of(text.begin(), text.end(), [](QChar c) { return c >= QChar(u'0') && c <= QChar(u'9'); });
}

void collectParameters(const param_group &group, std::vector<const parameter *> &found)
{
    // Goes depth first and from left to right, so the parameters keep the order in which they are
    // written. The pointers lead into the group and are valid only as long as it lives.
    for (const grammar_node &node : group.children) {
        if (const parameter *leaf = node.as_parameter())
            found.push_back(leaf);
        else
            collectParameters(*node.as_group(), found);
    }
}

// Some shells cut "1.5" into "1" and ".5".
void joinSplitNumbers(QStringList &words)
{
    // A split number needs three words: the option, the whole part and the fraction. With fewer
    // left there is nothing to join.
    for (qsizetype i = 0; i + 2 < words.size(); ++i) {
        const QString &option = words.at(i);
        // What follows these commands is free text, where "--delay" may be an ordinary word and
        // must stay untouched.
        if (option == commandwords::external || option == commandwords::createGroup)
            return;
        if (option != QLatin1String("--delay") && option != QLatin1String("--block"))
            continue;
        QStringView whole(words.at(i + 1));
        // The sign is left out for the check only; the word keeps it, so "-1" and ".5" become
        // "-1.5".
        if (whole.startsWith(QChar(u'-')) || whole.startsWith(QChar(u'+')))
            whole = whole.sliced(1);
        const QString &fraction = words.at(i + 2);
        // Only the first character behind the dot has to be a digit. A lone "." or "./file" is
        // thus left alone.
        if (isDigits(whole) && fraction.startsWith(QChar(u'.')) && isDigits(QStringView(fraction).mid(1, 1))) {
            words[i + 1] += fraction;
            words.removeAt(i + 2);
        }
    }
}

// As the program says it, in whichever part
QString translatedLine(const QString &line)
{
    static const QList<QByteArray> contexts = QByteArray("QObject," CORVELLA_TEXT_CONTEXTS).split(',');
    const QByteArray text = line.toUtf8();
    for (const QByteArray &context : contexts) {
        const QString translated = QCoreApplication::translate(context.constData(), text.constData());
        // translate() gives the source text back when it finds nothing, so a different text means
        // a hit, and the first context that has one wins. A translation equal to its source is
        // passed over, which leads to the same line in the end.
        if (translated != line)
            return translated;
    }
    return line;
}

QString translateLines(const QString &text)
{
    QString translated;
    // The separator is a backslash and an n, two characters as typed in a shell. Each part is
    // looked up by itself and closed with a line break, the last one too: two parts give two line
    // breaks.
    for (const QString &line : text.split(QLatin1String("\\n")))
        translated += translatedLine(line) + QChar(u'\n');
    return translated;
}

void finishMessage(CommandLine &line)
{
    switch (line.mode) {
    case CmdMode::ShowTranslatedBubble:
        line.text = translateLines(line.text);
        // The translated modes end here: whoever reads a parsed line sees only ShowBubble or
        // ShowMessageBox, with the text ready for display.
        line.mode = CmdMode::ShowBubble;
        break;
    case CmdMode::ShowTranslatedMessageBox:
        line.text = translateLines(line.text);
        line.mode = CmdMode::ShowMessageBox;
        break;
    case CmdMode::ShowBubble:
        line.text.replace(QLatin1String("\\n"), QLatin1String("\n"));
        break;
    default:
        break;
    }
}

// The title of a new group takes all words, but this option may stand behind every command.
void takeTrailingBlock(Parsed &parsed)
{
    std::vector<std::string> &words = parsed.list;
    const auto option = std::find(words.begin(), words.end(), "--block");
    // The option counts only as the last word or the last but one. With more behind it, it is part
    // of the title.
    if (option == words.end() || words.end() - option > 2)
        return;
    bool isNumber = true;
    // "Work --block 5" gives 5 seconds and the title "Work". In "Work --block plan" the conversion
    // fails and leaves 0, but the words stay in the title, and finish() sets the seconds to 0
    // anyway as block remains false.
    if (option + 1 != words.end())
        parsed.line.blockSeconds = QByteArray::fromStdString(option[1]).toDouble(&isNumber);
    if (!isNumber)
        return;
    parsed.block = true;
    words.erase(option, words.end());
}

void finish(Parsed &parsed)
{
    CommandLine &line = parsed.line;
    // Has to come first, since it decides both about blocking and about which words are left for
    // the title.
    if (line.mode == CmdMode::CreateGroup)
        takeTrailingBlock(parsed);
    // Afterwards 0 means not to block, and -1 that no time was given. "--block 0" becomes -1 too,
    // while "--block 2.5" stays 2.5.
    if (!parsed.block)
        line.blockSeconds = 0;
    else if (line.blockSeconds == 0)
        line.blockSeconds = -1;

    for (const std::string &word : parsed.list)
        line.args << QString::fromLocal8Bit(word);
    // These two commands want one text, so their words are moved out of args. Pasted files stay
    // there as a list.
    if (line.mode == CmdMode::External)
        line.text = joinCommand(std::exchange(line.args, {}));
    else if (line.mode == CmdMode::CreateGroup)
        line.text = std::exchange(line.args, {}).join(QChar(u' '));
    if (!parsed.text.empty())
        line.text = QString::fromLocal8Bit(parsed.text);
    // Comes last because it works on the text that was only just set.
    finishMessage(line);
}

} // namespace

QList<CommandForm> commandForms()
{
    // Only serves as a target for the actions, which never run here.
    CommandLine line;
    Parsed parsed{line};
    QList<CommandForm> forms;
    for (const grammar_node &command : commands(parsed).children) {
        const QString usage = QString::fromStdString(usage_of(command));
        forms << CommandForm{usage.section(u' ', 0, 0), usage};
    }
    return forms;
}

QList<CommandHelp> commandHelp()
{
    CommandLine line;
    Parsed parsed{line};
    std::vector<const parameter *> parameters;
    // Kept in a variable, because the collected pointers lead into it.
    const param_group grammar = commands(parsed);
    collectParameters(grammar, parameters);

    QList<CommandHelp> help;
    for (const parameter *each : parameters) {
        // A parameter without flags is a value and is written behind what came last, be it an
        // option or the command itself. So "--area" grows to "--area <left> <top> <width>
        // <height>", and "whiteboard" to "whiteboard <color>". The list can't be empty here, as
        // each command starts with its word.
        if (each->flags.empty()) {
            QString &last = help.last().options.isEmpty() ? help.last().command : help.last().options.last();
            last += QStringLiteral(" <%1>").arg(QString::fromStdString(each->label));
            continue;
        }
        // Only the first spelling of an option is shown. Among parameters with flags, the required
        // ones are command words and the others options of the latest command.
        const QString word = QString::fromStdString(each->flags.front());
        if (each->required)
            help << CommandHelp{word, {}};
        else
            help.last().options << word;
    }
    std::sort(help.begin(), help.end(),
              [](const CommandHelp &a, const CommandHelp &b) { return a.command < b.command; });
    return help;
}

CommandLine::CommandLine(CmdMode mode) : valid(true), mode(mode) {}

CommandLine::CommandLine(int argc, char **argv, bool printDiagnostics) { init(argc, argv, printDiagnostics); }

CommandLine::CommandLine(const QStringList &arguments, bool printDiagnostics)
{
    // The byte arrays own the characters that the pointers below refer to, so they have to stay
    // until init() returns.
    QList<QByteArray> texts;
    for (const QString &argument : arguments)
        texts << argument.toLocal8Bit();
    QList<char *> pointers;
    for (QByteArray &text : texts)
        pointers << text.data();
    // init() skips the first entry, so the list must begin with the program's name, as argv does.
    init(int(pointers.size()), pointers.data(), printDiagnostics);
}

void CommandLine::init(int argc, char **argv, bool printDiagnostics)
{
    QStringList words;
    for (int i = 1; i < argc; ++i)
        words << QString::fromLocal8Bit(argv[i]);
    // Both repairs come before the matching, so the grammar never sees the option removed here nor
    // the halves of a split number.
    words = withoutConfigOption(words);
    joinSplitNumbers(words);

    std::vector<std::string> arguments;
    // The grammar works on bytes in the local encoding, and finish() decodes them the same way.
    // Changing one side alone would garble text beyond ASCII.
    for (const QString &word : std::as_const(words))
        arguments.push_back(word.toLocal8Bit().toStdString());

    Parsed parsed{*this};
    const param_group root = completeGrammar(parsed);
    const parse_report report = match_args(arguments, root, 1);
    run_actions(report);
    // The actions have run by now even if the line is wrong, but finish() is left out then. The
    // other fields may be half filled, so valid has to be checked before they are used.
    valid = !report.has_error();
    if (valid) {
        finish(parsed);
    } else if (printDiagnostics) {
        std::fputs(describe(report).c_str(), stdout);
        std::fflush(stdout);
    }
}
