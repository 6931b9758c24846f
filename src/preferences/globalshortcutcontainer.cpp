#include "preferences/globalshortcutcontainer.h"

#include "binding/settingbinder.h"
#include "hotkey/hotkeyregistry.h"
#include "hotkey/shortcutedit.h"
#include "preferences/hotkeyrow.h"
#include "settings/keys.h"
#include "settings/settings.h"

namespace {

enum Column { Name, Command, IgnoredPrograms, Explanation }; // of the data that a hotkey has in the settings

QStringList dataOf(const QString &id) { return Settings::instance()->value(hotkeyDataKey(id)).toStringList(); }

void storeCommand(const QString &id, const HotkeyRow::Command &command)
{
    const QStringList data{command.name, command.text, command.ignoredPrograms};
    Settings::instance()->setValue(hotkeyDataKey(id), data + dataOf(id).mid(Explanation));
}

void forgetHotkey(const QString &id)
{
    Settings *settings = Settings::instance();
    QStringList ids = settings->value(keys::hotkeyAll).toStringList();
    ids.removeAll(id);
    settings->setValue(keys::hotkeyAll, ids);
    settings->reset(hotkeyKey(id));
    settings->reset(hotkeyDataKey(id));
}

} // namespace

GlobalShortcutContainer::GlobalShortcutContainer(const HotkeyRegistry &hotkeys) : m_hotkeys(hotkeys)
{
    followHotkeys();
    connect(&hotkeys, &HotkeyRegistry::loaded, this, &GlobalShortcutContainer::followHotkeys);
    connect(Settings::instance(), &Settings::settingUpdated, this, [this](const QString &key) {
        if (key == keys::autoBackup)
            followHotkeys();
    });
}

void GlobalShortcutContainer::followHotkeys()
{
    const QStringList former = m_ids;
    const QStringList ids = m_hotkeys.ids();
    for (int i = int(m_ids.size()) - 1; i >= 0; --i) {
        if (!ids.contains(m_ids.at(i)))
            removeItem(i);
    }
    for (int i = 0; i < ids.size(); ++i) {
        while (i < m_ids.size() && m_ids.at(i) != ids.at(i))
            removeItem(int(m_ids.size()) - 1); // another order
        if (i == m_ids.size())
            addItem(ids.at(i));
        const QStringList data = dataOf(ids.at(i));
        m_rows.at(i)->setCommand({data.value(Name), data.value(Command), data.value(IgnoredPrograms)},
                                 data.value(Explanation));
    }
    if (m_ids.size() != former.size())
        emit itemNumberChanged();
}

void GlobalShortcutContainer::addItem(const QString &id)
{
    auto *row = new HotkeyRow(CommandDialog::HotkeyCommand);
    row->edit->share(m_hotkeys.hotkey(id));
    connect(row, &HotkeyRow::edited, this, [id](const HotkeyRow::Command &command) { storeCommand(id, command); });
    connect(row, &HotkeyRow::removed, this, [id] { forgetHotkey(id); });
    SettingBinder::bindShortcut(hotkeyKey(id), row->edit, nullptr);
    addRow(row, row->edit);
    m_ids << id;
    m_rows << row;
}

void GlobalShortcutContainer::removeItem(int index)
{
    SettingBinder::unbind(hotkeyKey(m_ids.takeAt(index)));
    m_rows.removeAt(index);
    removeRow(index);
}
