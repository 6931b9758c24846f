#include "controller/startupnotices.h"

#include "app/broadcaster.h"
#include "controller/corvella.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/pathutils.h"
#include "utils/system/session.h"

#include <QCoreApplication>

namespace {

enum UpdateStatus { NothingToReport = 0, JustUpdated = 2 };

QString howToSnip(const QString &snipKey)
{
    if (isWaylandSession()) // keys of most windows don't reach the program there
        return Corvella::tr("Click the tray icon to take a screenshot, or let a key of your desktop run this "
                            "command: corvella snip");
    if (snipKey.isEmpty())
        return Corvella::tr("Click the tray icon to take a screenshot.");
    return Corvella::tr("Press %1 or click the tray icon to take a screenshot.").arg(snipKey);
}

QString howToSnipWithoutTray(const QString &snipKey)
{
    if (isWaylandSession() || snipKey.isEmpty())
        return Corvella::tr("Let a key of your desktop run this command to take a screenshot: corvella snip");
    return Corvella::tr("Press %1 to take a screenshot.").arg(snipKey);
}

void notifyFirstRun(const QString &snipKey, bool hasTrayIcon)
{
    if (!Settings::instance()->value(keys::firstRun).toBool())
        return;
    Settings::instance()->setValue(keys::firstRun, false);
    const QString message =
        hasTrayIcon ? howToSnip(snipKey) : howToSnipWithoutTray(snipKey) + QLatin1Char('\n') + howToOpenMenu();
    showBubble({Corvella::tr("Corvella is running"), message, QSystemTrayIcon::Information, 6000, {}});
}

void notifyUpdateReport()
{
    Settings *settings = Settings::instance();
    if (settings->value(keys::updateStatus).toInt() == JustUpdated) {
        const QString changelog = settings->value(keys::updateChangelog).toString();
        const QString version =
            Corvella::tr("Corvella has been updated to %1.").arg(QCoreApplication::applicationVersion());
        const QString link = changelog.isEmpty() ? QString() : "\n" + Corvella::tr("Click here to see what is new.");
        emit Broadcaster::instance()->updateReport(version + link, changelog);
    }
    settings->setValue(keys::updateStatus, NothingToReport);
    settings->reset(keys::updateChangelog);
}

} // namespace

void notifyFailedHotkeys(const QStringList &texts)
{
    QString message;
    for (const QString &text : texts)
        message += Corvella::tr("Hotkey:") + " " + text + "\n";
    if (!message.isEmpty())
        showBubble({Corvella::tr("Some hotkeys couldn't be registered"), message, QSystemTrayIcon::Warning, 5000, {}});
}

QString howToOpenMenu() { return Corvella::tr("This command opens the menu: corvella show-tray-menu"); }

void showStartupNotices(const HotkeyRegistry &hotkeys, bool hasTrayIcon)
{
    notifyFailedHotkeys(hotkeys.failedHotkeyTexts());
    notifyFirstRun(hotkeys.hotkeyText("snip"), hasTrayIcon);
    notifyUpdateReport();
}

void notifyDetour(const HistoryDetour &detour)
{
    constexpr int noticeTime = 10000;
    if (detour.reason == HistoryDetour::None)
        return;
    QString message =
        Corvella::tr("Another Corvella is using those in %1. What you pin now comes back later as a group of its own.");
    if (detour.reason == HistoryDetour::Missing)
        message =
            Corvella::tr("The folder %1 is missing. Its images come back with it at a later start, and what you pin "
                         "now as a group of its own.");
    const QString title = Corvella::tr("Pinned images aren't available");
    showBubble({title, message.arg(detour.folder), QSystemTrayIcon::Warning, noticeTime, {}});
}
