#include "controller/corvella.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "controller/notices.h"
#include "controller/trayicon.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/restarter.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QScopedValueRollback>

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

void Corvella::onUpdateReport(const QString &msg, const QString &)
{
    constexpr int reportTime = 6000;
    showBubble({noticeTitle, msg, QSystemTrayIcon::Information, reportTime, {}});
}

void Corvella::checkForUpdates()
{
    logging::warn("Updates can't be checked in this version");
    showBubble({noticeTitle, tr("This version can't check for updates yet."), QSystemTrayIcon::Warning, 5000, {}});
}

void Corvella::copyDecodedResult(const BarcodeDecoder::Result &res, qulonglong id)
{
    if (id == qulonglong(this))
        QGuiApplication::clipboard()->setText(res.results.value(0).text);
}

void Corvella::restartApp()
{
    m_trayIcon->setIconVisible(false);
    utils::Restarter::restart({});
}
