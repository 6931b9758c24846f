/*
 * Turns the hotkeys listed in the settings into global shortcut edits, bound through
 * SettingBinder. The set is rebuilt from scratch when the binder is about to apply settings, and
 * after single settings change. In the second case a zero timer gathers the changes, and reload()
 * also hands the switch and the keys to the binder itself.
 */
#include "controller/hotkeyholder.h"

#include "binding/hotkeystate.h"
#include "binding/settingbinder.h"
#include "hotkey/shortcutedit.h"
#include "settings/keys.h"
#include "settings/settings.h"

HotkeyHolder::HotkeyHolder(QWidget *parent) : QWidget(parent)
{
    followSwitch();
    connect(SettingBinder::instance(), &SettingBinder::aboutToApplySettings, this, &HotkeyHolder::rebuild);
    m_reloadTimer.setSingleShot(true);
    connect(&m_reloadTimer, &QTimer::timeout, this, &HotkeyHolder::reload);
    connect(Settings::instance(), &Settings::settingUpdated, this, &HotkeyHolder::onSettingUpdated);
}

HotkeyHolder::~HotkeyHolder()
{
    // The binder outlives this object's edits, so both the keys and the switch have to be unbound
    // here.
    clear();
    SettingBinder::unbind(keys::hotkeyEnable);
}

void HotkeyHolder::clear()
{
    // Bindings are dropped before the edits they refer to are deleted.
    for (const QString &id : std::as_const(m_ids))
        SettingBinder::unbind(hotkeyKey(id));
    m_ids.clear();
    qDeleteAll(findChildren<ShortcutEdit *>(Qt::FindDirectChildrenOnly));
}

// The binder applies the switch before the keys, so that keys that are off aren't taken for a moment.
void HotkeyHolder::followSwitch()
{
    SettingBinder::addOption(keys::hotkeyEnable, {nullptr, SettingBinder::Option::Bool, [](const QVariant &enable) {
                                                      SettingBinder::updateGlobalHotkeys(enable.toBool(), false);
                                                      return true;
                                                  }});
}

void HotkeyHolder::rebuild()
{
    clear();
    for (const QString &id : Settings::instance()->value(keys::hotkeyAll).toStringList()) {
        // An id listed twice is bound once, and one without usable data stays out of m_ids, so
        // clear() unbinds just what was bound.
        if (!m_ids.contains(id) && addHotkey(id))
            m_ids << id;
    }
}

void HotkeyHolder::onSettingUpdated(const QString &key)
{
    const QStringList ids = Settings::instance()->value(keys::hotkeyAll).toStringList();
    const auto isMeant = [&key](const QString &id) { return key == hotkeyKey(id) || key == hotkeyDataKey(id); };
    // Each start replaces a pending timeout, so a burst of updates ends in one reload.
    if (key == keys::hotkeyAll || key == keys::hotkey2AllowSimpleHotkeys ||
        std::any_of(ids.begin(), ids.end(), isMeant))
        m_reloadTimer.start(0);
}

// Once all changes of an edited settings file are known: a key may have moved from one hotkey to another.
void HotkeyHolder::reload()
{
    rebuild();
    SettingBinder::updateGlobalHotkeys(hotkeysEnabled(), false);
    // A copy, so that the loop keeps its list even if a call in it should lead to a rebuild.
    const QStringList ids = m_ids;
    for (const QString &id : ids)
        SettingBinder::setValue(hotkeyKey(id), Settings::instance()->value(hotkeyKey(id)));
    emit reloaded();
}

bool HotkeyHolder::addHotkey(const QString &id)
{
    enum Column { Name, Command, IgnoredPrograms };
    const QStringList data = Settings::instance()->value(hotkeyDataKey(id)).toStringList();
    // Name and command are required, so fewer than two entries are refused; a missing third one
    // just gives an empty ignore list.
    if (data.size() <= Command)
        return false;
    auto *edit = new ShortcutEdit(this);
    edit->setGlobal(true);
    edit->command = data.at(Command).trimmed();
    edit->setIgnoredList(data.value(IgnoredPrograms));
    connect(edit, &ShortcutEdit::activated, SettingBinder::instance(), &SettingBinder::hotkeyActivated);
    SettingBinder::bindShortcut(hotkeyKey(id), edit, nullptr);
    return true;
}
