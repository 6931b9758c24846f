#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/configfile.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/messageboxes.h"
#include "ui_optionsdialog.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"
#include "utils/system/externalcommands.h"

#include <QFile>
#include <QSettings>

namespace {

// Settings written into anything else would destroy it.
bool canHoldSettings(const QString &path)
{
    constexpr qint64 sampleSize = 1 << 16;
    QFile file(path);
    if (!file.open(QFile::ReadOnly) || file.read(sampleSize).contains('\0'))
        return false;
    const QSettings settings(path, QSettings::IniFormat);
    settings.allKeys(); // reads the file
    return settings.status() == QSettings::NoError;
}

} // namespace

void OptionsDialog::initGeneralOptions()
{
    const SettingRow rows[]{
        {keys::runOnStartup, ui->cb_startup},
        {keys::autoBackup, ui->cb_autoBackup},
        {keys::interfaceEnhancedTrayMenu, ui->cb_enhancedTrayMenu},
    };
    bindRows(ui->pb_restoreGeneral, rows);
    connect(ui->cbb_language, &QComboBox::activated, this, &OptionsDialog::updateLanguage);

    SettingBinder::bindPath(
        keys::config, ui->le_configFile, false, false, PathValidation::Pattern, ui->pb_changeConfigFile, {},
        ui->pb_openConfigFile, nullptr, SettingBinder::acceptAll, [this] { return confirmConfigFileSwitch(); },
        [this] { applyConfigFileLocation(); });
    connect(ui->pb_revealConfigFile, &QPushButton::clicked, this, [] { showInFileManager(configFilePath); });
}

bool OptionsDialog::confirmConfigFileSwitch()
{
    const QString text = tr(
        "Note: you are going to switch to another configuration file. The settings in it be applied and all your "
        "current settings will be overridden.\n\nBesides, you should not delete the default configuration file after "
        "this operation, because it records where to find your new configuration file.\n\nAre you sure you want to "
        "switch to another configuration file?");
    return askConfirmation(tr("Another configuration file"), text, {}, {}, QMessageBox::No, this);
}

void OptionsDialog::applyConfigFileLocation()
{
    const WaitingAllowed allowed("the settings are read and written on this thread");
    const QString text = Settings::instance()->value(keys::config).toString();
    const QString path = existingFilePath(expandFileNamePattern(text, true, false, true, false), homeConfigDir());
    if (path.isEmpty() || isSameFile(path, configFilePath))
        return;
    if (!canHoldSettings(path)) {
        setSetting(keys::config, configPathText);
        QMessageBox::warning(this, windowTitle(), tr("This isn't a configuration file. It was left as it is."));
        return;
    }

    ConfigFile redirect(defaultConfigFilePath);
    redirect.setValue(keys::config, text);
    if (!redirect.save()) {
        QMessageBox::warning(this, windowTitle(),
                             tr("The new place couldn't be noted in %1. The next start will use the former file again.")
                                 .arg(defaultConfigFilePath));
    }
    configPathText = text;
    configFilePath = path;
    ui->le_configFile->setToolTip(path);
    SettingBinder::applyAll(path);
}
