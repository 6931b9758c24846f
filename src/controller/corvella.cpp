#include "controller/corvella.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/commandtext.h"
#include "app/forwardedarguments.h"
#include "app/singleinstanceapp.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/futurechain.h"
#include "utils/restarter.h"

namespace {

const QString noticeTitle = QStringLiteral("Corvella");
constexpr int warningIcon = 2;
constexpr int noticeTime = 5000;

void showNotice(const QString &message)
{
    emit Broadcaster::instance()->requestBubble(
        {.title = noticeTitle, .message = message, .icon = warningIcon, .msecs = noticeTime});
}

} // namespace

Corvella::Corvella(QWidget *parent) : QWidget(parent, Qt::WindowStaysOnTopHint)
{
    if (auto *application = qobject_cast<SingleInstanceApp *>(qApp)) {
        connect(application, &SingleInstanceApp::receivedMessage, this, &Corvella::parseArgsFromSecondInstance,
                Qt::QueuedConnection);
    }
    connect(qApp, &QGuiApplication::commitDataRequest, this, [this] { saveData(); });
}

void Corvella::updateTrayIconVisibility() {}

QFuture<void> Corvella::execCmd(const QString &cmd, CMD_TRIGGER_SOURCE source)
{
    return cmd.isEmpty() ? makeFinishedFuture() : parseArgs(argumentsOfCommand(cmd), source);
}

QFuture<void> Corvella::parseArgs(const QStringList &argv, CMD_TRIGGER_SOURCE source)
{
    return execCmd(CommandLine(argv, false), source);
}

QFuture<void> Corvella::execCmd(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    if (!cli.valid) {
        logging::warn("A command wasn't understood");
        showNotice(tr("This command isn't valid."));
        return makeFinishedFuture();
    }
    switch (cli.mode) {
    case CmdMode::Exit:
        logging::info("Quit, asked by source {}", int(source));
        QCoreApplication::exit(0);
        break;
    case CmdMode::Restart:
        restartApp();
        break;
    default:
        logging::warn("Command {} isn't available yet", int(cli.mode));
    }
    return makeFinishedFuture();
}

void Corvella::parseArgsFromSecondInstance(uint instanceId, const QByteArray &message)
{
    constexpr int replyTimeout = 100;
    const auto reply = [instanceId] {
        if (auto *application = qobject_cast<SingleInstanceApp *>(qApp))
            application->sendReply(instanceId, "0", replyTimeout);
    };

    const QStringList arguments = unpackArguments(message);
    logging::info("Another start sent {} words", arguments.size());
    if (arguments.size() < 2) {
        showSingleInstanceBubble();
        reply();
        return;
    }
    Settings::instance()->setValue(keys::interfaceHideTrayIcon, false);
    FutureChain::observe(parseArgs(arguments, CMD_TRIGGER_SOURCE::SecondInstance)).subscribe(reply);
}

void Corvella::showSingleInstanceBubble() { showNotice(tr("The program is already running.")); }

void Corvella::restartApp() { utils::Restarter::restart({}); }

void Corvella::saveData() { Settings::instance()->dump(); }
