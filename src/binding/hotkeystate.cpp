#include "binding/hotkeystate.h"

#include "app/broadcaster.h"
#include "app/commandwords.h"
#include "binding/settingbinder.h"
#include "hotkey/shortcutedit.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/text/texthelpers.h"

#include <QCoreApplication>
#include <optional>

namespace {

enum UpdateStatus { NothingToReport = 0, JustUpdated = 2 };

ShortcutEdit *editOf(const QString &key)
{
    const auto option = SettingBinder::options.constFind(key);
    return option == SettingBinder::options.constEnd() ? nullptr : option->shortcutEdit();
}

// Whether a hotkey is to be held; nothing when it stays as it is.
std::optional<bool> wantedState(const QStringList &ignored, bool enable, const QString &frontApp,
                                const QString &previousFrontApp, bool frontAppChanged)
{
    if (!enable || matchesAnyWildcard(frontApp, ignored, Qt::CaseSensitive))
        return false;
    if (!frontAppChanged || matchesAnyWildcard(previousFrontApp, ignored, Qt::CaseSensitive))
        return true;
    return std::nullopt;
}

} // namespace

bool hotkeysEnabled() { return Settings::instance()->value(keys::hotkeyEnable).toBool(); }

void toggleHotkeys() { Settings::instance()->setValue(keys::hotkeyEnable, !hotkeysEnabled()); }

void setHotCornerEnabled(bool enabled) { Settings::instance()->setValue(keys::controlEnableHotCorner, enabled); }

void toggleHotCorner() { setHotCornerEnabled(!Settings::instance()->value(keys::controlEnableHotCorner).toBool()); }

void SettingBinder::updateGlobalHotkeys(bool enable, bool frontAppChanged)
{
    static QString previousFrontApp;
    if (!enable)
        previousFrontApp.clear();
    const QString frontApp = enable ? currentFrontAppPath() : QString();
    const bool hasKeptGroups = Settings::instance()->value(keys::autoBackup).toBool();

    for (const QString &key : Settings::instance()->expandHotkeyIds()) {
        ShortcutEdit *edit = editOf(key);
        if (!edit || (!hasKeptGroups && edit->command == commandwords::switchGroups))
            continue; // the second one follows the switch for backups
        const std::optional<bool> wanted =
            wantedState(edit->ignoredApplications(), enable, frontApp, previousFrontApp, frontAppChanged);
        if (wanted && *wanted != edit->isRegistrable())
            edit->setRegistered(*wanted);
    }
    if (enable && frontAppChanged)
        previousFrontApp = frontApp;
}

QString SettingBinder::hotkeyText(const QString &id) { return options.value(hotkeyKey(id)).shortcutText(); }

QStringList SettingBinder::failedHotkeyTexts()
{
    QStringList texts;
    for (const QString &key : Settings::instance()->expandHotkeyIds()) {
        const ShortcutEdit *edit = editOf(key);
        if (edit && edit->isRegistrable() && !edit->isShortcutValid() && !edit->text().isEmpty())
            texts << edit->text();
    }
    return texts;
}

void SettingBinder::showStartupNotices()
{
    notifyFailedHotkeys();
    notifyFirstRun();
    notifyUpdateReport();
}

bool SettingBinder::notifyFailedHotkeys()
{
    QString message;
    for (const QString &text : failedHotkeyTexts())
        message += tr("Hotkey:") + " " + text + "\n";
    if (message.isEmpty())
        return false;
    showBubble({tr("Some hotkeys couldn't be registered"), message, QSystemTrayIcon::Warning, 5000, {}});
    return true;
}

bool SettingBinder::notifyFirstRun()
{
    Settings *settings = Settings::instance();
    if (!settings->value(keys::firstRun).toBool())
        return false;
    settings->setValue(keys::firstRun, false);
    const QString snipKey = hotkeyText("snip");
    const QString message = snipKey.isEmpty()
                                ? tr("Click the tray icon to take a screenshot.")
                                : tr("Press %1 or click the tray icon to take a screenshot.").arg(snipKey);
    showBubble({tr("Corvella is running"), message, QSystemTrayIcon::Information, 6000, {}});
    return true;
}

bool SettingBinder::notifyUpdateReport()
{
    Settings *settings = Settings::instance();
    const bool isDue = settings->value(keys::updateStatus).toInt() == JustUpdated;
    Broadcaster *broadcaster = Broadcaster::instance();
    if (isDue && broadcaster) {
        const QString changelog = settings->value(keys::updateChangelog).toString();
        const QString version = tr("Corvella has been updated to %1.").arg(QCoreApplication::applicationVersion());
        const QString link = changelog.isEmpty() ? QString() : "\n" + tr("Click here to see what is new.");
        emit broadcaster->updateReport(version + link, changelog);
    }
    settings->setValue(keys::updateStatus, NothingToReport);
    settings->reset(keys::updateChangelog);
    return isDue;
}
