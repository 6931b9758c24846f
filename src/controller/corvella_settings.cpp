#include "controller/corvella.h"

#include "app/applog.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "paintview/keybindings.h"
#include "paster/pasteroptions.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "ui/theme/themer.h"
#include "updater/updatescheduler.h"
#include "utils/system/autostart.h"
#include "utils/text/translations.h"

#include <QApplication>
#include <QColor>
#include <QFont>
#include <QJsonArray>
#include <QMetaProperty>

namespace {

// Those of its base classes are none of the settings'.
void setDeclaredProperty(QObject *object, const QByteArray &name, const QVariant &value)
{
    const QMetaObject *type = object->metaObject();
    const int index = type->indexOfProperty(name);
    if (index < type->propertyOffset())
        return;
    const QMetaProperty property = type->property(index);
    const bool isColor = property.typeId() == QMetaType::QColor; // an empty text is none, which isn't converted
    property.write(object, isColor ? QVariant(QColor(value.toString())) : value);
}

} // namespace

void Corvella::updateSetting(const QString &key)
{
    updateProperty(key);
    updateTooltip();
}

void Corvella::updateAllSettings()
{
    const QStringList known = Settings::instance()->keys;
    for (const QString &key : known)
        updateProperty(key);
    updateTooltip();
}

// A key has the name of the property that follows it, and its group tells whose. A changed folder of the history acts
// at the next start: the images of this run lie in the old one.
void Corvella::updateProperty(const QString &prop)
{
    static const QHash<QString, void (Corvella::*)(const QVariant &)> actions{
        {keys::interfaceHideTrayIcon, &Corvella::hideTrayIcon},
        {keys::interfaceFont, &Corvella::applyInterfaceFont},
        {keys::language, &Corvella::applyLanguage},
        {keys::runOnStartup, &Corvella::launchAtLogin},
        {keys::hotkeyEnable, &Corvella::showHotkeySwitch},
        {keys::hotkeySuperSnip, &Corvella::applySuperSnip},
        {keys::hotkeyModKeyForSuperSnip, &Corvella::applySuperSnip},
        {keys::outputCommands, &Corvella::applyCommands},
        {keys::logLevel, &Corvella::applyLogLevel},
        {keys::updateCheckOnStart, &Corvella::planUpdateCheck},
        {keys::updateCheckEvery, &Corvella::planUpdateCheck},
        {keys::updateCheckInterval, &Corvella::planUpdateCheck},
    };
    const QHash<QString, QObject *> owners{
        {QString(), this},
        {"Interface", this},
        {"Control", this},
        {"Snip", m_snipper.get()},
        {"Paste", PasterOptions::instance()},
        {"Hotkey2", PasterOptions::instance()},
        {"Paste2", m_pinnedWindows},
    };
    const QVariant value = Settings::instance()->value(prop);
    const qsizetype slash = prop.indexOf('/');
    if (const auto action = actions.value(prop))
        (this->*action)(value);
    else if (QObject *owner = owners.value(prop.left(std::max<qsizetype>(slash, 0))))
        setDeclaredProperty(owner, prop.mid(slash + 1).toLatin1(), value);
}

// At the start the icon appears once all of its settings are known.
void Corvella::hideTrayIcon(const QVariant &isHidden)
{
    if (!m_startingUp)
        m_trayIcon->setIconVisible(!isHidden.toBool());
}

void Corvella::applyInterfaceFont(const QVariant &font)
{
    QFont interfaceFont;
    if (interfaceFont.fromString(font.toString()) && interfaceFont != QApplication::font())
        QApplication::setFont(interfaceFont);
}

// Of an edited or another settings file
void Corvella::applyLanguage(const QVariant &language)
{
    if (!m_startingUp && language.toString().toLower() != languageInUse() && loadTranslations({}))
        emit Themer::instance()->updateLanguage();
}

// Users may have made an entry with a tool of the desktop. Only who switches it off here means that one, too.
void Corvella::launchAtLogin(const QVariant &on)
{
    if (!on.toBool() && m_startingUp && !isOwnAutostartEntry())
        return;
    if (!setLaunchAtLogin(on.toBool()) && on.toBool())
        Settings::instance()->setValue(keys::runOnStartup, false);
}

void Corvella::showHotkeySwitch(const QVariant &) { m_trayIcon->updateIcon(); }

void Corvella::applySuperSnip(const QVariant &)
{
    setSuperSnip(superSnipModifiers() ? Settings::instance()->value(keys::hotkeySuperSnip).toUInt() : 0);
}

void Corvella::applyCommands(const QVariant &commands) { buildKeyBindingTable(commands.toJsonArray()); }

void Corvella::applyLogLevel(const QVariant &level)
{
    if (m_startingUp)
        return;
    AppLog::reload();
    logging::info("The log level is {} now", level.toInt());
}

// The first check is planned already.
void Corvella::planUpdateCheck(const QVariant &)
{
    if (!m_startingUp)
        Scheduler::checkForUpdate(-1);
}

bool Corvella::hasAutoBackup() const { return PasterOptions::isBackupEnabled(); }

void Corvella::setAutoBackup(bool on)
{
    if (on == hasAutoBackup())
        return;
    PasterOptions::setOption("backup", on);
    if (m_startingUp)
        return;
    m_groups->onBackupSwitched();
    saveHeaderSoon();
}

QColor Corvella::trayColor() const { return m_trayIcon->color(); }

void Corvella::setTrayColor(const QColor &color) { m_trayIcon->setColor(color); }

bool Corvella::hasEnhancedTrayMenu() const { return m_trayMenu->enhanced; }

void Corvella::setEnhancedTrayMenu(bool on) { m_trayMenu->enhanced = on; }

QColor Corvella::themeColor() const { return Themer::customThemeColor(); }

void Corvella::setThemeColor(const QColor &color) { Themer::setThemeColor(color); }

bool Corvella::hasAutoThemeColor() const { return Themer::autoThemeColor(); }

void Corvella::setAutoThemeColor(bool on) { Themer::setAutoThemeColor(on); }
