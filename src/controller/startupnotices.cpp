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

void notifyFirstRun(const QString &snipKey)
{
    if (!Settings::instance()->value(keys::firstRun).toBool())
        return;
    Settings::instance()->setValue(keys::firstRun, false);
    QString message = Corvella::tr("Press %1 or click the tray icon to take a screenshot.").arg(snipKey);
    if (isWaylandSession()) // keys of most windows don't reach the program there
        message = Corvella::tr("Click the tray icon to take a screenshot, or let a key of your desktop run this "
                               "command: corvella snip");
    else if (snipKey.isEmpty())
        message = Corvella::tr("Click the tray icon to take a screenshot.");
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

void showStartupNotices(const HotkeyRegistry &hotkeys)
{
    notifyFailedHotkeys(hotkeys.failedHotkeyTexts());
    notifyFirstRun(hotkeys.hotkeyText("snip"));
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
        message = Corvella::tr("The folder %1 is missing. Its images come back with it at a later start. Until then the "
                               "usual folder is used.");
    const QString title = Corvella::tr("Pinned images aren't available");
    showBubble({title, message.arg(detour.folder), QSystemTrayIcon::Warning, noticeTime, {}});
}
