#include "controller/corvella.h"

#include "app/applog.h"
#include "controller/pinnedwindows.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "paintview/keybindings.h"
#include "paster/pasteroptions.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "ui/theme/themer.h"

#include <QJsonArray>
#include <QMetaProperty>

namespace {

// Those of its base classes are none of the settings'.
void setDeclaredProperty(QObject *object, const QByteArray &name, const QVariant &value)
{
    const QMetaObject *type = object->metaObject();
    const int index = type->indexOfProperty(name);
    if (index >= type->propertyOffset())
        type->property(index).write(object, value);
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
    const qsizetype slash = prop.indexOf('/');
    const QString group = prop.left(std::max<qsizetype>(slash, 0)).toLower();
    const QVariant value = Settings::instance()->value(prop);
    const QHash<QString, QObject *> owners{
        {QString(), this},
        {"interface", this},
        {"control", this},
        {"snip", m_snipper},
        {"paste", PasterOptions::instance()},
        {"hotkey2", PasterOptions::instance()},
        {"paste2", m_pinnedWindows},
    };

    if (prop == keys::interfaceHideTrayIcon) {
        if (!m_startingUp)
            m_trayIcon->setIconVisible(!value.toBool());
    } else if (QObject *owner = owners.value(group)) {
        setDeclaredProperty(owner, prop.mid(slash + 1).toLatin1(), value);
    } else if (group == QLatin1String("hotkey")) {
        applyHotkeySetting(prop);
    } else if (prop == keys::outputCommands) {
        buildKeyBindingTable(value.toJsonArray());
    } else if (prop == keys::logLevel && !m_startingUp) {
        AppLog::reload();
        logging::info("The log level is {} now", value.toInt());
    }
}

void Corvella::applyHotkeySetting(const QString &key)
{
    if (key == keys::hotkeyEnable)
        m_trayIcon->updateIcon();
    if (key != keys::hotkeySuperSnip && key != keys::hotkeyModKeyForSuperSnip)
        return;
    setSuperSnip(superSnipModifiers() ? Settings::instance()->value(keys::hotkeySuperSnip).toUInt() : 0);
}

bool Corvella::hasAutoBackup() const { return PasterOptions::isBackupEnabled(); }

void Corvella::setAutoBackup(bool on) { PasterOptions::setOption("backup", on); }

QColor Corvella::trayColor() const { return m_trayIcon->color(); }

void Corvella::setTrayColor(const QColor &color) { m_trayIcon->setColor(color); }

bool Corvella::hasEnhancedTrayMenu() const { return m_trayMenu->enhanced; }

void Corvella::setEnhancedTrayMenu(bool on) { m_trayMenu->enhanced = on; }

QColor Corvella::themeColor() const { return Themer::customThemeColor(); }

void Corvella::setThemeColor(const QColor &color) { Themer::setThemeColor(color); }

bool Corvella::hasAutoThemeColor() const { return Themer::autoThemeColor(); }

void Corvella::setAutoThemeColor(bool on) { Themer::setAutoThemeColor(on); }
