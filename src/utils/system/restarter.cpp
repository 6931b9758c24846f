/*
 * Collects what a restart needs and carries it out later. A request stores the action that starts
 * the new process, puts the text into an environment variable, which that process inherits, and
 * ends the program. Nothing starts until runIfRequested is called after that.
 */
#include "utils/system/restarter.h"

#include "app/commandwords.h"
#include "app/endrequests.h"
#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QProcess>

namespace {
const char restartVariable[] = "CORVELLA_RESTART";
}

namespace utils {

Restarter &Restarter::instance()
{
    static Restarter restarter;
    return restarter;
}

void Restarter::restart(const QString &text)
{
    instance().m_arguments.append(QStringLiteral("restart"));
    requestRestartAsChildProcess(text);
}

// The new process uses the same configuration file; no other argument is passed on.
void Restarter::requestRestartAsChildProcess(const QString &text)
{
    instance().m_arguments.append(QStringLiteral("as a child process"));
    QStringList arguments;
    const QString configFile = findPrefixedArgument();
    if (!configFile.isEmpty())
        arguments.append(commandwords::configOption + configFile);
    // Program, arguments and folder are settled now, not when the action runs.
    instance().m_action = [program = QCoreApplication::applicationFilePath(), arguments, folder = absolutePathOf({})] {
        QProcess::startDetached(program, arguments, folder);
    };
    requestRestart(text);
}

void Restarter::requestRestart(const QString &text)
{
    setRestartEnvironment(text);
    // Set before the program is told to end, as runIfRequested does nothing without it.
    instance().m_requested = true;
    endProgram(Successor::OwnProcess);
}

void Restarter::setRestartEnvironment(const QString &text)
{
    if (text.isEmpty()) {
        // Otherwise the new process would inherit a text from before.
        clearRestartEnvironment();
        return;
    }
    instance().m_arguments.append(QStringLiteral("with ") + text);
    qputenv(restartVariable, text.toUtf8());
}

bool Restarter::isRequested() { return instance().m_requested; }

void Restarter::runIfRequested()
{
    // Calling an empty std::function would throw.
    if (instance().m_requested && instance().m_action)
        instance().m_action();
}

QString Restarter::argumentsText() { return instance().m_arguments.join(QStringLiteral("; ")); }

} // namespace utils

// Once it is cleared, programs started later don't inherit the text.
void clearRestartEnvironment() { qunsetenv(restartVariable); }
