/*
 * Tells which desktop the program runs on, from environment variables and, for the version of
 * GNOME Shell, from the shell itself. Each public function keeps its first answer in a static
 * variable, so later changes to the environment go unnoticed. The version is asked over D-Bus
 * first and from the program only if that gives no number.
 */
#include "utils/system/session.h"

#include <QDBusConnection>
#include <QDBusReply>
#include <QDBusVariant>
#include <QProcess>
#include <QRegularExpression>

namespace {

// The running shell answers at once.
QString askGnomeShell()
{
    constexpr int longestWait = 1000;
    const QString name = QStringLiteral("org.gnome.Shell");
    QDBusMessage call =
        QDBusMessage::createMethodCall(name, QStringLiteral("/org/gnome/Shell"),
                                       QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
    call << name << QStringLiteral("ShellVersion");
    // The property comes wrapped in a D-Bus variant, which is unpacked below. An error or a
    // timeout gives an empty string, which sends the caller on to the program.
    const QDBusReply<QDBusVariant> reply = QDBusConnection::sessionBus().call(call, QDBus::Block, longestWait);
    return reply.isValid() ? reply.value().variant().toString() : QString();
}

QString askGnomeProgram()
{
    constexpr int longestWait = 3000;
    QProcess shell;
    shell.start(QStringLiteral("gnome-shell"), {QStringLiteral("--version")});
    // If the program can't be started, this returns early and the output is empty.
    shell.waitForFinished(longestWait);
    return QString::fromUtf8(shell.readAllStandardOutput());
}

int askGnomeShellVersion()
{
    static const QRegularExpression ofShell(QStringLiteral("^(\\d+)"));
    static const QRegularExpression ofProgram(QStringLiteral("GNOME Shell (\\d+)"));
    QRegularExpressionMatch version = ofShell.match(askGnomeShell());
    if (!version.hasMatch())
        version = ofProgram.match(askGnomeProgram());
    bool isNumber = false;
    // "45.2" gives 45. Without a match the captured text is empty, which is no number and so gives
    // -1.
    const int major = version.captured(1).toInt(&isNumber);
    return isNumber ? major : -1;
}

} // namespace

bool isWaylandSession()
{
    static const bool wayland = qEnvironmentVariable("XDG_SESSION_TYPE") == QLatin1String("wayland") ||
                                qEnvironmentVariable("WAYLAND_DISPLAY").contains(QLatin1String("wayland"));
    return wayland;
}

QString currentDesktopName()
{
    static const QString name = qEnvironmentVariable("XDG_CURRENT_DESKTOP").toLower();
    return name;
}

bool isKdeDesktop()
{
    static const bool kde = currentDesktopName().contains(QLatin1String("kde"));
    return kde;
}

bool isGnomeDesktop()
{
    // The variable may hold a list such as "ubuntu:GNOME", hence the search within it.
    static const bool gnome =
        currentDesktopName().contains(QLatin1String("gnome")) || currentDesktopName().contains(QLatin1String("unity"));
    return gnome;
}

int gnomeShellVersion()
{
    // A failure is kept too. The first call may block for about four seconds, one for D-Bus and
    // three for the program.
    static const int version = askGnomeShellVersion();
    return version;
}
