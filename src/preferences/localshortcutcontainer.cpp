#include "preferences/localshortcutcontainer.h"

#include "binding/settingbinder.h"
#include "hotkey/shortcutedit.h"
#include "paintview/keybindings.h"
#include "preferences/hotkeyrow.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QSet>

LocalShortcutContainer::LocalShortcutContainer()
{
    loadSettings();
    connect(Settings::instance(), &Settings::settingUpdated, this, [this](const QString &key) {
        if (key == keys::outputCommands)
            loadSettings();
    });
    connect(SettingBinder::instance(), &SettingBinder::settingsApplied, this, &LocalShortcutContainer::loadSettings);
    connect(Themer::instance(), &Themer::updateLanguage, this, &LocalShortcutContainer::updateIcons);
}

void LocalShortcutContainer::addItem(const QString &name, const QString &command)
{
    appendRow()->setCommand({name, command, {}});
    saveSettings();
    emit itemNumberChanged();
}

void LocalShortcutContainer::loadSettings()
{
    const QJsonArray stored = Settings::instance()->value(keys::outputCommands).toJsonArray();
    if (stored == commands())
        return; // they come from here
    while (rowCount() > 0)
        removeRow(rowCount() - 1);
    m_rows.clear();
    for (const QJsonValue &value : stored) {
        if (itemCount() == maxUserCommands)
            break;
        const KeyBindingEntry entry = parseKeyBinding(value);
        HotkeyRow *row = appendRow();
        row->setCommand({entry.name, entry.command, {}});
        row->edit->setKeySequence(entry.key);
    }
    updateIcons();
    emit itemNumberChanged();
}

void LocalShortcutContainer::saveSettings()
{
    Settings::instance()->setValue(keys::outputCommands, commands());
    updateIcons();
}

QJsonArray LocalShortcutContainer::commands() const
{
    QJsonArray array;
    for (const HotkeyRow *row : m_rows) {
        array << QJsonObject{{"name", row->command().name},
                             {"command", row->command().text},
                             {"key", row->edit->keySequence().toString(QKeySequence::PortableText)}};
    }
    return array;
}

HotkeyRow *LocalShortcutContainer::appendRow()
{
    auto *row = new HotkeyRow(CommandDialog::UserCommand);
    connect(row, &HotkeyRow::edited, this, [this, row](const HotkeyRow::Command &command) {
        row->setCommand(command);
        saveSettings();
    });
    // Later, since the row itself tells it.
    connect(
        row, &HotkeyRow::removed, this, [this, row] { removeItem(row); }, Qt::QueuedConnection);
    connect(row->edit, &ShortcutEdit::keySequenceChangedByInput, this, &LocalShortcutContainer::saveSettings);
    addRow(row, row->edit);
    m_rows << row;
    return row;
}

void LocalShortcutContainer::removeItem(HotkeyRow *row)
{
    const int index = int(m_rows.indexOf(row));
    if (index < 0)
        return;
    m_rows.removeAt(index);
    removeRow(index);
    saveSettings();
    emit itemNumberChanged();
}

// Of two commands with the same key the first one runs.
void LocalShortcutContainer::updateIcons()
{
    QSet<QKeySequence> taken;
    for (const HotkeyRow *row : std::as_const(m_rows)) {
        const QKeySequence key = row->edit->keySequence();
        const bool isTaken = taken.contains(key);
        const QString status = isTaken ? tr("The key already runs a command above.") : QString();
        row->edit->setStatus(isSingleKeySequence(key) && !isTaken, key.isEmpty() ? QString() : status);
        taken << key;
    }
}
