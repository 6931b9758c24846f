#include "app/laterstart.h"

#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
#include "app/commandwords.h"
#include "app/constants.h"
#include "app/forwardedarguments.h"
#include "app/instancelink.h"
#include "app/outputnames.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDir>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <limits>

namespace {

QDeadlineTimer deadlineIn(double seconds)
{
    if (seconds < 0)
        return QDeadlineTimer(QDeadlineTimer::Forever);
    return QDeadlineTimer(qint64(std::min(seconds * 1000, double(std::numeric_limits<int>::max()))));
}

// False when that much hasn't come in time, or when the link ends before.
template <typename Condition>
bool waitForAnswers(InstanceLink &link, QByteArray &answers, const QDeadlineTimer &deadline,
                    const Condition &isComplete)
{
    while (!isComplete() && link.isOpen() && !deadline.hasExpired())
        answers += link.waitForReply(int(deadline.remainingTime()));
    return isComplete();
}

void tell(const QString &news) { std::fputs(qUtf8Printable(QStringLiteral("corvella: %1\n").arg(news)), stderr); }

// What became of a command that is done
int reportOutcome(InstanceLink &link, QByteArray outcome)
{
    constexpr int restTime = 1000;
    if (!outcome.startsWith(failedAnswer))
        return EXIT_SUCCESS;
    outcome.remove(0, failedAnswer.size());
    const auto isWhole = [&outcome] { return outcome.isEmpty() || outcome.endsWith('\0'); };
    waitForAnswers(link, outcome, QDeadlineTimer(restTime), isWhole);
    outcome.replace('\0', QByteArray());
    return refuseStart(outcome.isEmpty() ? QStringLiteral("the command wasn't done") : QString::fromUtf8(outcome));
}

std::optional<int> awaitOutcome(InstanceLink &link, const CommandLine &command)
{
    constexpr int longestTaking = 2000; // a busy instance comes to it later
    const QDeadlineTimer end = deadlineIn(command.blockSeconds);
    QByteArray answers;
    const auto isTaken = [&answers] { return !answers.isEmpty(); };
    if (!waitForAnswers(link, answers, std::max(end, QDeadlineTimer(longestTaking)), isTaken) && !link.isOpen())
        return std::nullopt;
    if (command.blockSeconds == 0)
        return EXIT_SUCCESS;
    const auto isDone = [&answers] { return answers.size() > takenAnswer.size(); };
    if (waitForAnswers(link, answers, end, isDone))
        return reportOutcome(link, answers.mid(takenAnswer.size()));
    const bool endsInstance = command.mode == CmdMode::Exit || command.mode == CmdMode::Restart;
    if (link.isOpen())
        tell(QStringLiteral("after %1 s the command isn't done; it goes on").arg(command.blockSeconds));
    if (link.isOpen() || endsInstance)
        return EXIT_SUCCESS;
    return refuseStart(QStringLiteral("the running instance has ended before the command was done"));
}

} // namespace

int refuseStart(const QString &reason)
{
    tell(reason);
    return EXIT_FAILURE;
}

QString problemOf(const QStringList &arguments)
{
    if (arguments.size() < 2)
        return {};
    const CommandLine command(arguments, false);
    if (!command.valid) {
        const QString usage = usageOfCommand(arguments.at(1));
        return usage.isEmpty()
                   ? QStringLiteral("there is no command \"%1\"; corvella --help lists them").arg(arguments.at(1))
                   : QStringLiteral("this command can't be understood\n\n") + usage;
    }
    if (command.mode != CmdMode::Snip)
        return {};
    const QStringList names = unusableOutputNames(arguments);
    if (names.isEmpty())
        return {};
    return QStringLiteral(
               "\"%1\" is neither a target nor a name for an image (%2; no ? * < > | : \" and no single $ or %)")
        .arg(names.first(), u'.' + outputImageSuffixes.join(QStringLiteral(", .")));
}

bool answerAboutProgram(const QStringList &arguments)
{
    QString answer;
    if (arguments.size() == 2 && arguments.at(1) == commandwords::versionOption)
        answer = QStringLiteral("Corvella %1\n").arg(QCoreApplication::applicationVersion());
    else if (arguments.size() == 2 && arguments.at(1) == commandwords::helpOption)
        answer = commandUsage();
    else if (arguments.size() == 3 && arguments.at(2) == commandwords::helpOption &&
             !CommandLine(arguments, false).valid) // else the command takes it as a text
        answer = usageOfCommand(arguments.at(1));
    std::fputs(answer.toLocal8Bit().constData(), stdout);
    return !answer.isEmpty();
}

std::optional<int> runLaterStart(InstanceLink &link, QStringList arguments)
{
    constexpr int sendTimeout = 5000;                      // a busy instance comes to it
    constexpr QLatin1String silentName("corvella-silent"); // in the program's path
    if (QCoreApplication::applicationFilePath().contains(silentName, Qt::CaseInsensitive))
        return EXIT_SUCCESS;
    const CommandLine command = arguments.size() > 1 ? CommandLine(arguments, false) : CommandLine();
    if (command.mode == CmdMode::Snip)
        arguments = withAbsoluteOutputNames(arguments, QDir::currentPath());
    else if (command.mode == CmdMode::Paste || command.mode == CmdMode::BarcodeDecode)
        arguments = withAbsoluteInputNames(arguments, QDir::currentPath());
    if (const QString problem = problemOf(arguments); !problem.isEmpty())
        return refuseStart(problem);
    arguments.first() = QDir::currentPath();
    if (link.send(packArguments(arguments), sendTimeout))
        return awaitOutcome(link, command);
    if (link.socket().state() == InstanceSocket::State::Closed)
        return std::nullopt;
    return refuseStart(QStringLiteral("the running instance doesn't answer"));
}
