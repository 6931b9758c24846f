#include "hotkey/hotkeyregistry.h"

#include "app/commandwords.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/session.h"
#include "utils/text/texthelpers.h"

namespace {

QVariant setting(const QString &key) { return Settings::instance()->value(key); }

QStringList splitIgnoredList(const QString &text)
{
    QStringList applications;
    for (QString name : text.split(',', Qt::SkipEmptyParts)) {
        name = name.trimmed().replace('\\', '/');
        if (!name.isEmpty())
            applications << name;
    }
    return applications;
}

bool isToBeHeld(const GlobalShortcut &hotkey)
{
    // Who switches the hotkeys off needs this one to switch them on again.
    if (hotkey.command.startsWith(commandwords::toggleHotkeys) ||
        hotkey.command.startsWith(commandwords::enableHotkeys))
        return true;
    return hotkeysEnabled() && isCommandAvailable(hotkey.command) &&
           !matchesAnyWildcard(currentFrontAppPath(), hotkey.ignoredList(), Qt::CaseSensitive);
}

QString textOf(const GlobalShortcut &hotkey)
{
    const QKeySequence keys = hotkey.wantedShortcut();
    return keys.isEmpty() ? QString() : QKeySequence(keys[0]).toString(QKeySequence::NativeText);
}

bool hasFailed(const GlobalShortcut &hotkey) { return hotkey.result() != Bound; }

} // namespace

bool isCommandAvailable(const QString &command)
{
    return command != commandwords::switchGroups || setting(keys::autoBackup).toBool();
}

bool hotkeysEnabled() { return setting(keys::hotkeyEnable).toBool(); }

void toggleHotkeys() { Settings::instance()->setValue(keys::hotkeyEnable, !hotkeysEnabled()); }

QKeySequence storedKeys(const QString &text)
{
    const QStringList parts = text.split(QStringLiteral(", "), Qt::SkipEmptyParts);
    if (parts.size() > 1)
        return {parts.at(0).toInt(), parts.at(1).toInt()};
    return QKeySequence(parts.value(0), QKeySequence::NativeText);
}

HotkeyRegistry::HotkeyRegistry(QObject *parent) : QObject(parent)
{
    m_settleTimer.setSingleShot(true);
    connect(&m_settleTimer, &QTimer::timeout, this, &HotkeyRegistry::settle);
    connect(Settings::instance(), &Settings::settingUpdated, this, &HotkeyRegistry::onSettingUpdated);
}

void HotkeyRegistry::load()
{
    readHotkeys();
    updateGlobalHotkeys(); // first, so that keys that are off aren't taken for a moment
    takeKeys();
    m_knownFailures = failedHotkeyTexts();
    emit loaded();
}

std::shared_ptr<GlobalShortcut> HotkeyRegistry::hotkey(const QString &id) const { return m_hotkeys.value(id); }

QString HotkeyRegistry::hotkeyText(const QString &id) const
{
    const auto found = hotkey(id);
    return found && !hasFailed(*found) && !isWaylandSession() ? textOf(*found) : QString();
}

QStringList HotkeyRegistry::failedHotkeyTexts() const
{
    QStringList texts;
    for (const QString &id : m_ids) {
        if (hasFailed(*m_hotkeys.value(id)))
            texts << textOf(*m_hotkeys.value(id));
    }
    return texts;
}

void HotkeyRegistry::updateGlobalHotkeys()
{
    for (const auto &hotkey : std::as_const(m_hotkeys))
        hotkey->setPaused(!isToBeHeld(*hotkey));
}

// Whoever records a key wants to see at once whether it can be had. All the rest waits until every change of an edited
// file is known: a key may have moved from one hotkey to another.
void HotkeyRegistry::onSettingUpdated(const QString &key)
{
    if (key == keys::hotkeyEnable || key == keys::autoBackup) {
        updateGlobalHotkeys();
        return;
    }
    const QStringList ids = setting(keys::hotkeyAll).toStringList();
    const auto isMeant = [&key](const QString &id) { return key == hotkeyKey(id) || key == hotkeyDataKey(id); };
    const auto id = std::find_if(ids.begin(), ids.end(), isMeant);
    if (id == ids.end() && key != keys::hotkeyAll && key != keys::hotkey2AllowSimpleHotkeys)
        return;
    if (key == keys::hotkey2AllowSimpleHotkeys) {
        for (const auto &hotkey : std::as_const(m_hotkeys))
            hotkey->setPaused(true); // until each key is judged anew
    }
    const QString text = setting(key).toString();
    if (id != ids.end() && key == hotkeyKey(*id) && m_hotkeys.contains(*id) && !text.startsWith(recordedKeysPrefix))
        m_hotkeys.value(*id)->setShortcut(storedKeys(text));
    m_settleTimer.start(0);
}

void HotkeyRegistry::settle()
{
    const QStringList known = m_knownFailures;
    load();
    QStringList news;
    std::copy_if(m_knownFailures.begin(), m_knownFailures.end(), std::back_inserter(news),
                 [&known](const QString &text) { return !known.contains(text); });
    if (!news.isEmpty() && !GlobalShortcut::areKeysLent()) // else the editor tells it
        emit failed(news);
}

void HotkeyRegistry::readHotkeys()
{
    enum Column { Name, Command, IgnoredPrograms };
    const auto former = std::exchange(m_hotkeys, {});
    m_ids.clear();
    for (const QString &id : setting(keys::hotkeyAll).toStringList()) {
        const QStringList data = setting(hotkeyDataKey(id)).toStringList();
        if (m_ids.contains(id) || data.size() <= Command)
            continue;
        const auto hotkey = former.contains(id) ? former.value(id) : createHotkey(id);
        hotkey->command = data.at(Command).trimmed();
        hotkey->setIgnoredList(splitIgnoredList(data.value(IgnoredPrograms)));
        m_ids << id;
        m_hotkeys.insert(id, hotkey);
    }
    for (auto hotkey = former.begin(); hotkey != former.end(); ++hotkey) {
        if (m_ids.contains(hotkey.key()))
            continue;
        hotkey.value()->disconnect(this);
        hotkey.value()->clearShortcut(); // an editor may have it still
    }
}

void HotkeyRegistry::takeKeys()
{
    QHash<QString, QKeySequence> wanted;
    for (const QString &id : std::as_const(m_ids)) {
        const QString text = setting(hotkeyKey(id)).toString();
        if (text.startsWith(recordedKeysPrefix))
            continue;
        wanted.insert(id, storedKeys(text));
        if (m_hotkeys.value(id)->wantedShortcut() != wanted.value(id))
            m_hotkeys.value(id)->clearShortcut();
    }
    for (const QString &id : std::as_const(m_ids)) {
        if (wanted.contains(id))
            m_hotkeys.value(id)->setShortcut(wanted.value(id));
    }
}

std::shared_ptr<GlobalShortcut> HotkeyRegistry::createHotkey(const QString &id)
{
    auto hotkey = std::make_shared<GlobalShortcut>();
    connect(hotkey.get(), &GlobalShortcut::activated, this,
            [this, sender = hotkey.get()] { emit activated(sender->command); });
    connect(hotkey.get(), &GlobalShortcut::changed, this, [this, id] { emit changed(id); });
    connect(hotkey.get(), &GlobalShortcut::bound, this,
            [this, sender = hotkey.get()] { m_knownFailures.removeOne(textOf(*sender)); });
    return hotkey;
}
