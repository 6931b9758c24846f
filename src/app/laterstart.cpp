#include "app/laterstart.h"

#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
#include "app/constants.h"
#include "app/forwardedarguments.h"
#include "app/instancelink.h"

#include <QCoreApplication>
#include <QDir>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>

static QByteArray waitForAnswer(InstanceLink &link, double seconds)
{
    const double milliseconds = std::trunc(seconds * 1000);
    if (seconds < 0)
        return link.waitForReply(-1);
    if (milliseconds >= 1)
        return link.waitForReply(int(std::min(milliseconds, double(std::numeric_limits<int>::max()))));
    return {};
}

int refuseStart(const QString &reason)
{
    std::fputs(qUtf8Printable(QStringLiteral("corvella: %1\n").arg(reason)), stderr);
    return EXIT_FAILURE;
}

QString problemOf(const QStringList &arguments, const ExpandName &expand)
{
    if (arguments.size() < 2)
        return {};
    const CommandLine command(arguments, false);
    if (!command.valid)
        return QStringLiteral("this command can't be understood\n\n") + QString::fromStdString(commandUsage());
    if (command.mode != CmdMode::Snip)
        return {};
    const QStringList names = unusableOutputNames(arguments, expand);
    if (names.isEmpty())
        return {};
    return QStringLiteral("\"%1\" is neither a target nor the name of an image (%2)")
        .arg(names.first(), outputImageSuffixes.join(QStringLiteral(", ")));
}

int runLaterStart(InstanceLink &link, QStringList arguments, const ExpandName &expand)
{
    constexpr int sendTimeout = 5000;                      // a busy instance comes to it
    constexpr QLatin1String silentName("corvella-silent"); // in the program's path
    if (QCoreApplication::applicationFilePath().contains(silentName, Qt::CaseInsensitive))
        return EXIT_SUCCESS;
    double blockSeconds = 0;
    if (const QString problem = problemOf(arguments, expand); !problem.isEmpty())
        return refuseStart(problem);
    if (arguments.size() > 1) {
        const CommandLine command(arguments, false);
        if (command.mode == CmdMode::Snip)
            arguments = withAbsoluteOutputNames(arguments, QDir::currentPath(), expand);
        else if (command.mode == CmdMode::Paste || command.mode == CmdMode::BarcodeDecode)
            arguments = withAbsoluteInputNames(arguments, QDir::currentPath());
        blockSeconds = command.blockSeconds;
    }
    if (!link.send(packArguments(arguments), sendTimeout))
        return refuseStart(QStringLiteral("the running instance doesn't answer"));
    return waitForAnswer(link, blockSeconds) == failedAnswer ? EXIT_FAILURE : EXIT_SUCCESS;
}
