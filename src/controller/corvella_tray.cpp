#include "controller/corvella.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "controller/notices.h"
#include "controller/trayicon.h"
#include "hotkey/hotkeyregistry.h"
#include "paster/pastesources.h"
#include "pins/pinnedwindows.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "updater/updatechecker.h"
#include "updater/updatescheduler.h"
#include "utils/system/restarter.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QRandomGenerator>
#include <QScopedValueRollback>
#include <QTextDocument>

namespace {

QString commandKeyOfClick(QSystemTrayIcon::ActivationReason reason)
{
    switch (reason) {
    case QSystemTrayIcon::Trigger:
        return keys::controlTrayLeftClick;
    case QSystemTrayIcon::MiddleClick:
        return keys::controlTrayMiddleClick;
    case QSystemTrayIcon::Context:
        return keys::controlTrayRightClick;
    default:
        return {};
    }
}

} // namespace

void Corvella::onTrayIconClicked(QSystemTrayIcon::ActivationReason reason)
{
    logging::debug("The tray icon was clicked: {}", int(reason));
    const QString key = commandKeyOfClick(reason);
    if (key.isEmpty())
        return;
    const QScopedValueRollback guard(m_fromContextClick, reason == QSystemTrayIcon::Context);
    execCmd(Settings::instance()->value(key).toString(), CMD_TRIGGER_SOURCE::TrayIcon);
}

void Corvella::updateTooltip()
{
    QStringList lines{tr("Corvella %1").arg(QCoreApplication::applicationVersion())};
    const auto addKey = [this, &lines](const QString &line, const QString &hotkeyId) {
        if (const QString key = m_hotkeys->hotkeyText(hotkeyId); !key.isEmpty())
            lines << line.arg(key);
    };
    if (hotkeysEnabled()) {
        addKey(tr("Snip: %1"), "snip");
        addKey(tr("Paste: %1"), "paste");
    } else {
        lines << tr("Hotkeys are disabled");
    }
    lines << pinSummary();
    m_trayIcon->setToolTip(lines.join('\n'));
}

void Corvella::retranslateUi() { updateTooltip(); }

void Corvella::connectUpdater()
{
    constexpr int earliestCheck = 60 * 1000;
    constexpr int latestCheck = 3 * 60 * 60 * 1000;
    const UpdateChecker *checker = UpdateChecker::instance();
    connect(checker, &UpdateChecker::usingLatestVersion, this, [] {
        showBubble({noticeTitle, tr("You have the latest version."), QSystemTrayIcon::Information, 1000, {}});
    });
    connect(checker, &UpdateChecker::newVersionAvailable, this, [this](const QString &version) {
        const QString message = tr("Version %1 is available.").arg(version);
        if (!isCaptureActive())
            showBubble({noticeTitle, message, QSystemTrayIcon::Information, 2000, {}});
    });
    Scheduler::isCaptureActive = [this] { return isCaptureActive(); };
    Scheduler::checkForUpdate(QRandomGenerator::global()->bounded(earliestCheck, latestCheck));
}

void Corvella::onUpdateReport(const QString &msg, const QString &changelog)
{
    constexpr int reportTime = 6000;
    std::function<void()> pinChangelog;
    if (!changelog.isEmpty()) {
        pinChangelog = [this, changelog] {
            m_pinnedWindows->pasteImage(renderTextAsImage(changelog, Qt::mightBeRichText(changelog), false, false));
        };
    }
    showBubble({noticeTitle, msg, QSystemTrayIcon::Information, reportTime, pinChangelog});
}

void Corvella::restartApp()
{
    m_trayIcon->setIconVisible(false);
    utils::Restarter::restart({});
}
