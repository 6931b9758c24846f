/*
 * Takes commands in from hotkeys, the tray, hot corners and further starts of the program, and
 * carries them out. Words are parsed into a CommandLine, which gets a Work that gathers its steps
 * and the reasons for a failure. execCmd() adds one step for the whole command and calls
 * carryOut(), which puts off what depends on unsettled groups or an unsettled clipboard and then
 * chooses by mode; modes it has no case for go to execPinCommand(). The futures returned tell only
 * when a command is over, while its success is read from the Work. A further start gets its answer
 * from there, once no step is left.
 */
#include "controller/corvella.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/commandtext.h"
#include "app/endrequests.h"
#include "app/forwardedarguments.h"
#include "app/singleinstanceapp.h"
#include "app/work.h"
#include "controller/notices.h"
#include "controller/startupnotices.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "dialogs/helpdialog.h"
#include "hotkey/hotkeyregistry.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pastesources.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "platform/clipboard/clipboard.h"
#include "preferences/optionsdialog.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "ui/windows/messageboxes.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imagefile.h"
#include "utils/system/externalcommands.h"

#include <QClipboard>
#include <QDir>
#include <QThread>
#include <QTimer>

namespace {

constexpr int noticeTime = 5000;

// A command that can't be parsed is still returned. carryOut() turns it into a failure that the
// user and the sender get to see, so callers needn't check it here.
CommandLine readCommand(const QStringList &argv, CMD_TRIGGER_SOURCE source)
{
    logging::info("Command from source {}: {}", int(source), withoutSecrets(argv));
    CommandLine command(argv, true);
    if (!command.valid)
        logging::warn("A command wasn't understood: {}", withoutSecrets(argv));
    return command;
}

// The first word isn't part of the command, so it is left out of the description: {"/home/me",
// "docs"} gives "docs".
Work::Share beginCommand(const QStringList &argv) { return Work::begin(withoutSecrets(argv).mid(1).join(u' ')); }

// What it waits for may begin further parts of it.
void whenDone(const Work::Share &work, const std::function<void()> &then)
{
    // The list is only a snapshot. When everything in it has ended, the function looks again with
    // a new one, and "then" runs only after a look that finds no steps.
    const QList<QFuture<void>> steps = work->steps();
    if (steps.isEmpty()) {
        then();
        return;
    }
    // AllSettled goes on after failed steps, too. Otherwise one failure could keep the answer from
    // being sent.
    FutureChain::Combinator all(FutureChain::Combinator::AllSettled);
    for (const QFuture<void> &step : steps)
        all << step;
    const auto lookAgain = [work, then] { whenDone(work, then); };
    all.future().context(qApp, lookAgain, lookAgain);
}

// While the windows of one group make room for those of another, it would meet the wrong ones.
bool isAboutPins(CmdMode mode)
{
    // The modes that switch groups aren't among these, so carryOut() doesn't hold them back while
    // the groups are unsettled.
    switch (mode) {
    case CmdMode::Paste:
    case CmdMode::ShowImages:
    case CmdMode::HideImages:
    case CmdMode::ToggleImages:
    case CmdMode::RecoverImages:
    case CmdMode::EmptyGroup:
        return true;
    default:
        return false;
    }
}

bool readsClipboard(const CommandLine &cli)
{
    // Paste needs the clipboard only when the command brings neither a text nor file names. With
    // either of them it needn't wait for a copy that is under way.
    return (cli.mode == CmdMode::Paste && cli.text.isEmpty() && cli.args.isEmpty()) ||
           cli.mode == CmdMode::PasteAsImage || cli.mode == CmdMode::PasteAsPlainText;
}

} // namespace

QFuture<void> Corvella::finished(const CommandLine &command, bool isDone, const char *reason)
{
    // The general reason is used only if the work has none yet, so it doesn't join a more exact
    // one. The future is a finished one in both cases: whoever wants to know the outcome must ask
    // the work.
    const Work::Share &work = command.destination.work;
    if (!isDone && work)
        work->fail(work->reasons().isEmpty() ? QString::fromLatin1(reason) : QString());
    return makeFinishedFuture();
}

void Corvella::failCommand(const CommandLine &command, const QString &title, const QString &reason)
{
    // The failure goes two ways: to the destination as one line, "title: reason", and to the user
    // as a bubble.
    command.destination.reportFailure(title + QStringLiteral(": ") + reason);
    showBubble({title, reason, QSystemTrayIcon::Warning, noticeTime, {}});
}

QFuture<void> Corvella::execCmd(const QString &cmd, CMD_TRIGGER_SOURCE source)
{
    // Commands that come during the start are dropped, not kept for later. An empty one is no
    // failure: a hot corner without a command ends here silently.
    if (m_startingUp || cmd.isEmpty())
        return makeFinishedFuture();
    return parseArgs(argumentsOfCommand(cmd), source);
}

QFuture<void> Corvella::parseArgs(const QStringList &argv, CMD_TRIGGER_SOURCE source)
{
    CommandLine command = readCommand(argv, source);
    // The work must be set before execCmd() is called, which would otherwise begin one without a
    // description.
    command.destination.work = beginCommand(argv);
    return execCmd(command, source);
}

QFuture<void> Corvella::execCmd(CmdMode cmd, CMD_TRIGGER_SOURCE source) { return execCmd(CommandLine(cmd), source); }

// Its work isn't done before this has returned, whatever is handled meanwhile.
QFuture<void> Corvella::execCmd(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    CommandLine command = cli;
    // Commands made from a mere mode arrive without a work. From here on there is one, so the
    // steps below can rely on it.
    if (!command.destination.work)
        command.destination.work = Work::begin();
    auto whole = FutureChain::deferred<void>();
    // This step must be there before carryOut() runs. If a dialog in there runs an event loop of
    // its own, whenDone() could otherwise find no steps and answer too early.
    command.destination.work->await(whole.future());
    const QFuture<void> result = carryOut(command, source);
    // Ties the step to the result: it ends when the command's own future does, which for many
    // modes is at once.
    whole.complete(result);
    return result;
}

QFuture<void> Corvella::carryOut(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    if (!cli.valid) {
        failCommand(cli, tr("Invalid command"), tr("The command can't be understood. See the help about commands."));
        return makeFinishedFuture();
    }
    if (!cli.destination.isUsable()) {
        failCommand(cli, tr("Invalid command"),
                    tr("Its output names something that is neither a target nor an image file."));
        return makeFinishedFuture();
    }
    // After the wait carryOut() starts again from the top, so groups that have become unsettled
    // anew are waited for once more. The lambda copies the command, since the reference doesn't
    // outlive this call.
    if (const QFuture<void> settled = m_groups->whenSettled(); isAboutPins(cli.mode) && !settled.isFinished())
        return FutureChain::observe(settled).context(this, [=, this] { return carryOut(cli, source); }).future();
    // This comes second, so a plain Paste may wait twice: first for the groups, then for the
    // clipboard.
    if (const QFuture<void> copied = Clipboard::instance()->whenSettled(); readsClipboard(cli) && !copied.isFinished())
        return FutureChain::observe(copied).context(this, [=, this] { return carryOut(cli, source); }).future();
    switch (cli.mode) {
    case CmdMode::Snip:
        return snipByCommand(cli, source);
    case CmdMode::Paste:
        return FutureChain::observe(pasteByCommand(cli))
            .context(this,
                     [cli](const CV::PinAnswer &answer) {
                         return finished(cli, answer.isComplete, "there is nothing to pin");
                     })
            .future();
    case CmdMode::Whiteboard:
        // Here the text is the name of a colour. An empty or unknown name makes an invalid QColor,
        // which is passed on as it is.
        return captureWindow()->startWhiteboard(cli.snipType == SnipType::ActiveScreen, QColor(cli.text),
                                                cli.destination);
    case CmdMode::TransparentWhiteboard:
        return captureWindow()->startWhiteboard(false, Qt::transparent, cli.destination);
    case CmdMode::BarcodeScan:
        return captureWindow()->start(SnipType::BarcodeScan, cli.destination);
    case CmdMode::BarcodeDecode:
        return decodeBarcodes(cli);
    case CmdMode::DisableHotkeys:
    case CmdMode::EnableHotkeys:
    case CmdMode::ToggleHotkeys:
        switchHotkeys(cli.mode);
        break;
    case CmdMode::DisableHotCorners:
    case CmdMode::EnableHotCorners:
    case CmdMode::ToggleHotCorners:
        switchHotCorners(cli.mode);
        break;
    case CmdMode::ClearSnipHistory:
        captureWindow()->clearScenes();
        break;
    case CmdMode::ShowTrayMenu:
        m_trayMenu->popupForCommand(source == CMD_TRIGGER_SOURCE::TrayIcon && m_fromContextClick);
        break;
    case CmdMode::OpenPreferences:
        openPreferences();
        break;
    case CmdMode::Docs:
        HelpDialog::showHelp();
        break;
    case CmdMode::External:
        return FutureChain::observe(runOutputCommand(cli.text, cli.destination.commandFolder))
            .context(this, [cli](bool isStarted) { return finished(cli, isStarted, "there is no such program"); })
            .future();
    case CmdMode::PasteAsImage:
        return FutureChain::observe(m_pinnedWindows->turnClipboardIntoImage())
            .context(this,
                     [cli](bool isDone) { return finished(cli, isDone, "the clipboard holds nothing to change"); })
            .future();
    case CmdMode::PasteAsPlainText:
        return finished(cli, convertClipboardHtmlToPlainText(), "the clipboard holds nothing to change");
    case CmdMode::ShowBubble:
        if (!cli.text.isEmpty())
            showBubble({noticeTitle, cli.text, QSystemTrayIcon::Information, noticeTime, {}});
        break;
    case CmdMode::ShowMessageBox:
        if (!cli.text.isEmpty())
            showInfoBox(cli.text);
        break;
    case CmdMode::Restart:
        restartApp();
        break;
    case CmdMode::Exit:
        quit(source);
        break;
    case CmdMode::None:
        break;
    // A new mode without a case above ends up in execPinCommand(). If it has none there either, it
    // does nothing and still counts as done.
    default:
        return execPinCommand(cli, source);
    }
    return makeFinishedFuture();
}

void Corvella::onHotkeyActivated(const QString &cmd)
{
    // An untouched super snip gives way to the hotkey: it is put out first, and the command
    // follows by way of the event loop, after this handler has returned. The command's text is
    // copied for that, as the reference may be gone by then.
    if (!isUntouchedSuperSnip()) {
        execCmd(cmd, CMD_TRIGGER_SOURCE::Hotkey);
        return;
    }
    m_snipper->output(Destination(), true);
    QTimer::singleShot(0, this, [this, cmd] { execCmd(cmd, CMD_TRIGGER_SOURCE::AfterSuperSnip); });
    if (m_superSnipTimer)
        m_superSnipTimer->start();
}

// The menu and the click on the icon are over before the picture is taken.
QFuture<void> Corvella::snipByCommand(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    constexpr double trayDelay = 0.2;
    const bool isFromTray = source == CMD_TRIGGER_SOURCE::TrayIcon || source == CMD_TRIGGER_SOURCE::TrayMenu;
    if (source == CMD_TRIGGER_SOURCE::TrayIcon)
        m_trayMenu->close();
    // Only a snip from the tray without a delay of its own gets the short one. A delay given in
    // the command stands.
    if (!isFromTray || cli.delay != 0)
        return snip(cli);
    CommandLine delayed = cli;
    delayed.delay = trayDelay;
    // The future of this snip isn't passed on, so the command's own step ends at once. On the path
    // above, the caller gets the future of the snip itself.
    snip(delayed);
    return makeFinishedFuture();
}

QFuture<void> Corvella::decodeBarcodes(const CommandLine &cli)
{
    // Keeps a missing file apart from one that holds no readable image, as a null image alone
    // would look the same for both.
    struct Picture
    {
        bool isThere = false;
        QImage image;
    };
    // A relative name counts from the home folder, not from the folder the program runs in:
    // "code.png" becomes code.png in the home folder, while an absolute path stays as it is.
    const QString path = QDir::home().absoluteFilePath(withHomeFolder(cli.text));
    // Runs on a background thread, so it captures nothing but the path. The steps after it get
    // "this" as their context, since they use the clipboard, bubbles and members.
    const auto load = [path] { return Picture{QFileInfo::exists(path), loadImageFile(path)}; };
    const auto copy = [cli](const BarcodeDecoder::Result &result) {
        QGuiApplication::clipboard()->setText(result.results.value(0).text);
        return finished(cli, !result.results.isEmpty(), "there is no code in this picture");
    };
    // Both branches must return a future of the same type, hence the finished one after a failure.
    const auto decode = [this, cli, path, copy](const Picture &picture) {
        if (!picture.image.isNull())
            return FutureChain::observe(BarcodeDecoder::instance()->read(picture.image)).context(this, copy).future();
        failCommand(cli, picture.isThere ? tr("No image in this file") : tr("File not found"), path);
        return makeFinishedFuture();
    };
    return FutureChain::observe(runInBackground(WaitsFor::Others, load)).context(this, decode).future();
}

void Corvella::switchHotkeys(CmdMode mode)
{
    if (mode == CmdMode::ToggleHotkeys)
        toggleHotkeys();
    else
        Settings::instance()->setValue(keys::hotkeyEnable, mode == CmdMode::EnableHotkeys);
}

void Corvella::switchHotCorners(CmdMode mode)
{
    // The toggle reverses the present state. With the other two modes the state doesn't matter:
    // Enable gives true and Disable false.
    const bool isOn = mode == CmdMode::ToggleHotCorners ? !isHotCornerEnabled() : mode == CmdMode::EnableHotCorners;
    Settings::instance()->setValue(keys::controlEnableHotCorner, isOn);
}

// They are made anew for the next time, but not while somebody uses them or a window that belongs to them.
void Corvella::dropOutdatedPreferences()
{
    // A loop level above 1 means that a nested event loop is running, such as that of a modal
    // dialog. The code that started it may belong to the preferences and would return into a
    // deleted object.
    if (!m_arePreferencesOutdated || m_preferences->isVisible() || QThread::currentThread()->loopLevel() > 1)
        return;
    // A dialog opened from the preferences can still be visible when they themselves are hidden,
    // and deleting the parent would take it along.
    const QList<QDialog *> dialogs = m_preferences->findChildren<QDialog *>();
    if (std::any_of(dialogs.cbegin(), dialogs.cend(), std::mem_fn(&QWidget::isVisible)))
        return;
    m_arePreferencesOutdated = false;
    // The member is null before the destructor runs, so nothing called from there can reach the
    // dialog through it.
    delete std::exchange(m_preferences, nullptr);
}

void Corvella::openPreferences()
{
    // This comes before the test for null, so that a dropped dialog is replaced at once. One that
    // couldn't be dropped is shown again as it is.
    dropOutdatedPreferences();
    if (!m_preferences) {
        m_preferences = new OptionsDialog(*m_hotkeys, this);
        m_preferences->applyPalette = [this](const QList<QColor> &colors, bool pinned) {
            // The colours go either to the capture window or to the pinned windows, not to both.
            // Closed pinned windows are included, so they don't keep the old palette.
            QList<PaintView *> views{captureWindow()};
            if (pinned) {
                const QList<Paster *> windows = m_pinnedWindows->windows() + m_pinnedWindows->closedWindows();
                views = QList<PaintView *>(windows.begin(), windows.end());
            }
            for (const PaintView *view : std::as_const(views)) {
                // A view without a paint bar has nothing to change and is passed over.
                if (view->paintBar())
                    view->paintBar()->setCandidateColors(colors);
            }
        };
    }
    m_preferences->show();
}

void Corvella::quit(CMD_TRIGGER_SOURCE source)
{
    logging::info("Quit, asked by source {}", int(source));
    endProgram();
}

void Corvella::parseArgsFromSecondInstance(uint instanceId, const QByteArray &message)
{
    constexpr int replyTimeout = 100;
    auto *application = qobject_cast<SingleInstanceApp *>(qApp);
    if (application && !application->takeMessage(instanceId))
        return; // the program ends, and the other start takes its place
    const QStringList arguments = unpackArguments(message);
    // The work begins before the words are parsed, since each way out below answers with its
    // state.
    const Work::Share work = beginCommand(arguments);
    // The reasons are joined by line breaks and closed by a zero byte. A work that failed with the
    // reasons "a" and "b" sends failedAnswer, "a", a line break, "b" and the zero byte.
    const auto reply = [application, instanceId, work] {
        const QByteArray reasons = work->reasons().join(u'\n').toUtf8();
        if (application)
            application->sendReply(instanceId, work->hasFailed() ? failedAnswer + reasons + '\0' : doneAnswer,
                                   replyTimeout);
    };
    logging::info("Another start sent {} words", arguments.size());
    // With fewer than two words there is a folder at most, but no command. This returns before the
    // tray icon is brought back, so the bubble can still say that it is hidden.
    if (arguments.size() < 2) {
        showSingleInstanceBubble();
        reply();
        return;
    }
    // Any command from another start brings the tray icon back for good, even one that turns out
    // to be invalid. The hint in showSingleInstanceBubble() relies on this.
    Settings::instance()->setValue(keys::interfaceHideTrayIcon, false);
    m_trayIcon->setIconVisible(true);
    CommandLine command = readCommand(arguments, CMD_TRIGGER_SOURCE::SecondInstance);
    command.destination.work = work;
    // The first word is the folder of the sender, in which an external command is to run.
    command.destination.commandFolder = arguments.first();
    command.destination.leavesKeyboard = true;
    execCmd(command, CMD_TRIGGER_SOURCE::SecondInstance);
    // This must follow execCmd(), which adds the first step. Called earlier, it would find none
    // and report success at once.
    whenDone(work, reply);
}

void Corvella::showSingleInstanceBubble()
{
    const bool isHidden = Settings::instance()->value(keys::interfaceHideTrayIcon).toBool();
    QString message = tr("The program is already running. You find it in the system tray.");
    if (isHidden)
        message = tr("The program is already running and its tray icon is hidden. The command "
                     "\"corvella open-preferences\" brings it back.");
    else if (!m_trayIcon->isInPanel())
        message = tr("The program is already running.") + QLatin1Char('\n') + howToOpenMenu();
    showBubble({noticeTitle, message, QSystemTrayIcon::Warning, noticeTime, {}});
}
