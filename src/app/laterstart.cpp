#include "app/laterstart.h"

#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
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

// The answers are one byte each. False when they don't come in time, or when the link ends before.
bool waitForAnswers(InstanceLink &link, QByteArray &answers, qsizetype count, const QDeadlineTimer &deadline)
{
    while (answers.size() < count && link.isOpen() && !deadline.hasExpired())
        answers += link.waitForReply(int(deadline.remainingTime()));
    return answers.size() >= count;
}

// What becomes of a command that was sent
std::optional<int> awaitOutcome(InstanceLink &link, const CommandLine &command)
{
    constexpr int longestTaking = 2000; // a busy instance comes to it later
    const QDeadlineTimer end = deadlineIn(command.blockSeconds);
    QByteArray answers;
    if (!waitForAnswers(link, answers, 1, std::max(end, QDeadlineTimer(longestTaking))) && !link.isOpen())
        return std::nullopt;
    if (command.blockSeconds == 0)
        return EXIT_SUCCESS;
    if (waitForAnswers(link, answers, 2, end))
        return answers.endsWith(failedAnswer) ? EXIT_FAILURE : EXIT_SUCCESS;
    const bool endsInstance = command.mode == CmdMode::Exit || command.mode == CmdMode::Restart;
    if (link.isOpen() || endsInstance)
        return EXIT_SUCCESS;
    return refuseStart(QStringLiteral("the running instance has ended before the command was done"));
}

} // namespace

int refuseStart(const QString &reason)
{
    std::fputs(qUtf8Printable(QStringLiteral("corvella: %1\n").arg(reason)), stderr);
    return EXIT_FAILURE;
}

QString problemOf(const QStringList &arguments)
{
    if (arguments.size() < 2)
        return {};
    const CommandLine command(arguments, false);
    if (!command.valid)
        return QStringLiteral("this command can't be understood\n\n") + QString::fromStdString(commandUsage());
    if (command.mode != CmdMode::Snip)
        return {};
    const QStringList names = unusableOutputNames(arguments);
    if (names.isEmpty())
        return {};
    return QStringLiteral(
               "\"%1\" is neither a target nor a name for an image (%2; no ? * < > | : \" and no single $ or %)")
        .arg(names.first(), u'.' + outputImageSuffixes.join(QStringLiteral(", .")));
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
