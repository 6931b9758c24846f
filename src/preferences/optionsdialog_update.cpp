#include "app/applog.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/keys.h"
#include "ui/widgets/tiplabel.h"
#include "ui_optionsdialog.h"
#include "updater/updatechecker.h"
#include "utils/system/externalcommands.h"

#include <QDesktopServices>
#include <QNetworkProxy>
#include <QTimer>
#include <QUrl>

void OptionsDialog::initUpdateOptions()
{
    const auto offerInterval = [this] { ui->sp_updateInterval->setEnabled(ui->cb_checkUpdatesEvery->isChecked()); };
    const auto offerProxy = [this] { updateProxyWidgets(); };
    const QList<Choice> proxies{
        {QNetworkProxy::NoProxy, QT_TR_NOOP("No proxy")},
        {QNetworkProxy::DefaultProxy, QT_TR_NOOP("System proxy")},
        {QNetworkProxy::HttpProxy, "HTTP"},
        {QNetworkProxy::Socks5Proxy, "SOCKS5"},
    };
    const SettingRow rows[]{
        {keys::updateCheckOnStart, ui->group_checkUpdateOnStartup},
        {keys::updateIncludeBeta, ui->cb_betaUpdate},
        SettingRow(keys::updateCheckEvery, ui->cb_checkUpdatesEvery).andThen(offerInterval),
        {keys::updateCheckInterval, ui->sp_updateInterval, 1, 100, Store::WhenDone},
        SettingRow(keys::updateProxyType, ui->cbb_proxyType, proxies).andThen(offerProxy),
        {keys::updateProxyServer, ui->le_proxyHostname},
        {keys::updateProxyPort, ui->sp_proxyPort, 0, 65535},
        SettingRow(keys::updateProxyAuth, ui->cb_proxyAuth).andThen(offerProxy),
        {keys::updateServerUsername, ui->le_proxyUsername},
        {keys::updateServerPassword, ui->le_proxyPassword},
    };
    bindRows(ui->pb_restoreUpdate, rows);

    const UpdateChecker *checker = UpdateChecker::instance();
    connect(ui->pb_checkUpdates, &QPushButton::clicked, checker, &UpdateChecker::checkForUpdatesNotSilent);
    connect(checker, &UpdateChecker::feedCheckingStarted, this, &OptionsDialog::showUpdateCheck);
    connect(checker, &UpdateChecker::finishedFeedChecking, this, &OptionsDialog::showUpdateCheck);
}

void OptionsDialog::showUpdateCheck()
{
    const bool isChecking = UpdateChecker::instance()->isCheckingFeed();
    ui->pb_checkUpdates->setText(isChecking ? tr("Checking for updates...") : tr("Check for updates"));
    ui->pb_checkUpdates->setEnabled(!isChecking);
}

void OptionsDialog::initLogOptions()
{
    constexpr int off = 6;
    const auto offerFile = [this] {
        ui->pb_openLogFile->setVisible(ui->cbb_logLevel->currentData() != off);
        QTimer::singleShot(0, this, [this] { // by then the log has followed the setting
            ui->pb_openLogFile->setToolTip(AppLog::instance()->filePath());
        });
    };
    const QList<Choice> levels{
        {off, QT_TR_NOOP("Off")},
        {int(logging::Level::Trace), QT_TR_NOOP("Trace")},
        {int(logging::Level::Debug), QT_TR_NOOP("Debug")},
        {int(logging::Level::Info), QT_TR_NOOP("Info")},
        {int(logging::Level::Warn), QT_TR_NOOP("Warnings")},
        {int(logging::Level::Error), QT_TR_NOOP("Errors")},
        {int(logging::Level::Critical), QT_TR_NOOP("Critical errors")},
    };
    const SettingRow rows[]{
        SettingRow(keys::logLevel, ui->cbb_logLevel, levels).andThen(offerFile),
    };
    bindRows(ui->pb_restoreGeneral, rows);
    connect(ui->pb_openLogFile, &QPushButton::clicked, this, &OptionsDialog::openLogFile);
}

void OptionsDialog::updateProxyWidgets()
{
    const QVariant type = ui->cbb_proxyType->currentData();
    const bool hasServer = type == QNetworkProxy::HttpProxy || type == QNetworkProxy::Socks5Proxy;
    for (QWidget *widget : {static_cast<QWidget *>(ui->le_proxyHostname), static_cast<QWidget *>(ui->sp_proxyPort)})
        widget->setEnabled(hasServer);
    for (QWidget *widget : {ui->le_proxyUsername, ui->le_proxyPassword})
        widget->setEnabled(hasServer && ui->cb_proxyAuth->isChecked());
}

void OptionsDialog::openLogFile()
{
    const QString path = AppLog::instance()->filePath();
    if (path.isEmpty())
        showTip(tr("There is no log file."));
    else if (QGuiApplication::queryKeyboardModifiers() & Qt::ShiftModifier)
        showInFileManager(path);
    else
        QDesktopServices::openUrl(QUrl::fromLocalFile(path));
}
