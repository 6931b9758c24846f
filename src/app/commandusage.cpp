#include "app/commandusage.h"

#include <QRegularExpression>

#include <algorithm>
#include <sys/ioctl.h>
#include <unistd.h>

namespace {

struct Purpose
{
    const char *command;
    const char *text;
};

constexpr Purpose purposes[] = {
    {"snip", "Take a picture of the screen"},
    {"pick-color", "Copy the color of a pixel"},
    {"barcode-scan", "Read QR codes and barcodes on the screen"},
    {"barcode-decode", "Copy what the code in a picture file says"},
    {"whiteboard", "Stop the screen and draw all over it"},
    {"transparent-whiteboard", "Draw while the screen goes on"},
    {"clear-snip-history", "Forget all former snips"},
    {"paste", "Pin the clipboard, a text or files to the screen"},
    {"paste-as-image", "Replace a text on the clipboard by a picture of it"},
    {"paste-as-plain-text", "Take fonts and colors away from the text on the clipboard"},
    {"show-images", "Show all pinned images"},
    {"hide-images", "Hide all pinned images"},
    {"toggle-images", "Show or hide all pinned images"},
    {"toggle-click-through", "Let clicks go through the image under the pointer, or take them again"},
    {"no-click-through", "Make all images take clicks again"},
    {"create-group", "Make an image group"},
    {"switch-group", "Switch to this image group, or to the next one"},
    {"switch-group-prev", "Switch back to the group before"},
    {"switch-groups", "Choose an image group"},
    {"empty-group", "Destroy all images of the current group"},
    {"show-group-manager", "Open the list of all groups"},
    {"open-preferences", "Open the preferences"},
    {"docs", "Open the help"},
    {"show-tray-menu", "Open the menu of the tray icon at the pointer"},
    {"enable-hotkeys", "Switch the global hotkeys on"},
    {"disable-hotkeys", "Switch the global hotkeys off"},
    {"toggle-hotkeys", "Switch the global hotkeys on or off"},
    {"enable-hot-corners", "Switch the hot corners on"},
    {"disable-hot-corners", "Switch the hot corners off"},
    {"toggle-hot-corners", "Switch the hot corners on or off"},
    {"external", "Start another program"},
    {"notify", "Show a notice"},
    {"notify-tr", "Show a notice in your language"},
    {"message-tr", "Show a message in your language"},
    {"restart", "Start Corvella anew"},
    {"exit", "End Corvella"},
};

int terminalWidth()
{
    constexpr int usualWidth = 80;
    constexpr int leastWidth = 40;
    winsize size{};
    if (::ioctl(STDOUT_FILENO, TIOCGWINSZ, &size) != 0 && ::ioctl(STDERR_FILENO, TIOCGWINSZ, &size) != 0)
        return usualWidth;
    return size.ws_col == 0 ? usualWidth : std::max<int>(size.ws_col, leastWidth);
}

// Each line begins with the indentation. An option stays together with its value.
QString wrapped(const QString &text, int indentation, int width)
{
    static const QRegularExpression breaks(QStringLiteral(" (?!\\[?<)"));
    const QString margin(indentation, u' ');
    QString lines;
    QString line = margin;
    for (const QString &word : text.split(breaks)) {
        if (line.size() > indentation && line.size() + 1 + word.size() > width) {
            lines += line + u'\n';
            line = margin;
        }
        line += (line.size() > indentation ? QStringLiteral(" ") : QString()) + word;
    }
    return lines + line + u'\n';
}

QString describe(const CommandForm &form, const QString &purpose, int width)
{
    constexpr int formIndentation = 2;
    constexpr int purposeColumn = 26;
    constexpr int optionIndentation = 6;
    const QString description = wrapped(purpose, purposeColumn, width);
    const QString command = QString(formIndentation, u' ') + form.usage;
    if (command.size() + 1 < purposeColumn)
        return command + description.mid(command.size());
    const QString options = form.usage.mid(form.command.size() + 1);
    const QString word = QString(formIndentation, u' ') + form.command;
    return word + (word.size() < purposeColumn ? description.mid(word.size()) : u'\n' + description) +
           wrapped(options, optionIndentation, width);
}

} // namespace

QString commandUsage(int width)
{
    if (width <= 0)
        width = terminalWidth();
    const QList<CommandForm> forms = commandForms();
    QString text =
        wrapped(QStringLiteral("Usage: corvella [--config=<file>] [<command>] [--block [<seconds>]]"), 0, width) +
        u'\n' +
        wrapped(QStringLiteral("The first start opens the program. Later ones hand their command to it; "
                               "--block waits until it is done. --help and --version start nothing."),
                0, width) +
        QStringLiteral("\nCommands:\n");
    for (const Purpose &purpose : purposes) {
        const auto isMeant = [&purpose](const CommandForm &form) {
            return form.command == QLatin1String(purpose.command);
        };
        const auto form = std::find_if(forms.begin(), forms.end(), isMeant);
        if (form != forms.end())
            text += describe(*form, QString::fromLatin1(purpose.text), width);
    }
    return text;
}

QString usageOfCommand(const QString &command, int width)
{
    constexpr int indentation = 7; // below the command
    for (const CommandForm &form : commandForms()) {
        if (form.command != command)
            continue;
        const QString usage = QStringLiteral("corvella %1 [--block [<seconds>]]").arg(form.usage);
        return QStringLiteral("Usage: ") + wrapped(usage, indentation, width > 0 ? width : terminalWidth()).trimmed() +
               u'\n';
    }
    return {};
}
