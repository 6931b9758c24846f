#include "utils/system/session.h"

#include <QProcess>
#include <QRegularExpression>

namespace {

int askGnomeShellVersion()
{
    constexpr int longestWait = 30000;
    QProcess shell;
    shell.start(QStringLiteral("gnome-shell"), {QStringLiteral("--version")});
    shell.waitForFinished(longestWait);
    const QString answer = QString::fromUtf8(shell.readAllStandardOutput());

    static const QRegularExpression version(QStringLiteral("GNOME Shell (\\d+)"));
    bool isNumber = false;
    const int major = version.match(answer).captured(1).toInt(&isNumber);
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
    static const bool gnome =
        currentDesktopName().contains(QLatin1String("gnome")) || currentDesktopName().contains(QLatin1String("unity"));
    return gnome;
}

int gnomeShellVersion()
{
    static const int version = askGnomeShellVersion();
    return version;
}
