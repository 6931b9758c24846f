#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui_optionsdialog.h"
#include "utils/files/filenamepattern.h"

#include <QFileInfo>

void OptionsDialog::initOutputOptions()
{
    const SettingRow rows[]{
        {keys::outputImageQuality, ui->sp_outputQuality, -1, 100},
        {keys::outputRememberImageExtension, ui->cb_rememberLastUsedImageExtension},
        {keys::outputQuickSaveNotification, ui->cb_showQSNotification},
        {keys::snipAutoSave, ui->group_autoSave},
    };
    bindRows(ui->pb_restoreOutput_file, rows);
    const auto showPreviews = [this] { updateNamePreviews(); };
    const auto bindFolder = [&](const QString &key, QLineEdit *line, QPushButton *browse, QPushButton *open) {
        SettingBinder::bindPath(key, line, true, true, PathValidation::Pattern | PathValidation::ImageFileName, browse,
                                {}, open, ui->pb_restoreOutput_file, SettingBinder::acceptAll, SettingBinder::allow,
                                showPreviews);
    };
    bindFolder(keys::outputQuickSavePath, ui->le_quickSave, ui->pb_changeQSFolder, ui->pb_openQSFolder);
    bindFolder(keys::outputAutoSavePath, ui->le_autoSave, ui->pb_changeASFolder, ui->pb_openASFolder);
    SettingBinder::bindText(
        keys::outputFileNamePattern, ui->le_fileName, [this](const QString &text) { return checkFileName(text); },
        ui->pb_restoreOutput_file, SettingBinder::acceptAll, showPreviews);
    connect(ui->pb_restoreOutput_file, &QPushButton::clicked, this,
            [] { Settings::instance()->reset(keys::lastSaveSuffix); });       // it belongs to the name
    connect(ui->tw_options, &QTabWidget::currentChanged, this, showPreviews); // the time has gone on

    follow(keys::outputCopyAsFileTrigger, [this] {
        const int trigger = Settings::instance()->value(keys::outputCopyAsFileTrigger).toInt();
        QRadioButton *button = trigger == 1   ? ui->rb_copyAsFile_always
                               : trigger == 2 ? ui->rb_copyAsFile_shortcut
                                              : ui->rb_copyAsFile_off;
        button->setChecked(true);
    });
    for (QRadioButton *button : {ui->rb_copyAsFile_always, ui->rb_copyAsFile_shortcut, ui->rb_copyAsFile_off})
        connect(button, &QRadioButton::clicked, this, &OptionsDialog::updateCopyAsFileTrigger);
    connect(ui->pb_restoreOutput_clipboard, &QPushButton::clicked, this,
            [] { Settings::instance()->reset(keys::outputCopyAsFileTrigger); });
}

void OptionsDialog::updateCopyAsFileTrigger()
{
    const int trigger = ui->rb_copyAsFile_always->isChecked() ? 1 : ui->rb_copyAsFile_shortcut->isChecked() ? 2 : 0;
    setSetting(keys::outputCopyAsFileTrigger, trigger);
}

// A name that the user types also chooses the format that the next save begins with.
bool OptionsDialog::checkFileName(const QString &pattern)
{
    const QString name = expandFileNamePattern(pattern, false, true, true, true);
    if (!name.isEmpty() && ui->le_fileName->hasFocus() && ui->cb_rememberLastUsedImageExtension->isChecked())
        setSetting(keys::lastSaveSuffix, QFileInfo(name).suffix());
    return !name.isEmpty();
}

void OptionsDialog::updateNamePreviews()
{
    const auto show = [](QLineEdit *preview, const QLineEdit *source, bool isPath) {
        preview->setText(expandFileNamePattern(source->text(), isPath, true, true, true));
        preview->setToolTip(preview->text());
        preview->setCursorPosition(0);
    };
    show(ui->le_fileNamePreview, ui->le_fileName, false);
    show(ui->le_quickSavePreview, ui->le_quickSave, true);
    show(ui->le_autoSavePreview, ui->le_autoSave, true);
}
