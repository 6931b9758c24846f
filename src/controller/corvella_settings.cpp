#include "controller/corvella.h"

#include "app/applog.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "paintview/keybindings.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "ui/theme/themer.h"

#include <QJsonArray>
#include <QMetaProperty>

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

// The groups of a key tells whom it concerns, its name is that of the property. A changed folder of the history acts
// at the next start: the images of this run lie in the old one.
void Corvella::updateProperty(const QString &prop)
{
    const qsizetype slash = prop.indexOf('/');
    const QString group = prop.left(std::max<qsizetype>(slash, 0)).toLower();
    const QString name = prop.mid(slash + 1);
    const QVariant value = Settings::instance()->value(prop);

    if (group == QLatin1String("snip")) {
        if (m_snipper)
            m_snipper->setProperty(name.toLatin1(), value);
    } else if (prop == keys::interfaceHideTrayIcon) {
        if (!m_startingUp)
            m_trayIcon->setIconVisible(!value.toBool());
    } else if (group.isEmpty() || group == QLatin1String("interface") || group == QLatin1String("control") ||
               group == QLatin1String("paste2")) {
        setDeclaredProperty(name, value);
    } else if (group == QLatin1String("hotkey")) {
        applyHotkeySetting(prop);
    } else if (prop == keys::outputCommands) {
        buildKeyBindingTable(value.toJsonArray());
    } else if (prop == keys::logLevel && !m_startingUp) {
        AppLog::reload();
        logging::info("The log level is {} now", value.toInt());
    }
}

void Corvella::setDeclaredProperty(const QString &name, const QVariant &value)
{
    const QByteArray latin1 = name.toLatin1();
    const int index = staticMetaObject.indexOfProperty(latin1);
    if (index >= staticMetaObject.propertyOffset()) // those of the widget are none of the settings'
        staticMetaObject.property(index).write(this, value);
}

void Corvella::applyHotkeySetting(const QString &key)
{
    if (key == keys::hotkeyEnable)
        m_trayIcon->updateIcon();
    if (key != keys::hotkeySuperSnip && key != keys::hotkeyModKeyForSuperSnip)
        return;
    setSuperSnip(superSnipModifiers() ? Settings::instance()->value(keys::hotkeySuperSnip).toUInt() : 0);
}

int Corvella::defaultOpacity() const { return qRound(m_pinOptions.opacity * 100); }

void Corvella::setDefaultOpacity(int percent) { m_pinOptions.opacity = percent / 100.0; }

QColor Corvella::trayColor() const { return m_trayIcon->color(); }

void Corvella::setTrayColor(const QColor &color) { m_trayIcon->setColor(color); }

bool Corvella::hasEnhancedTrayMenu() const { return m_trayMenu->enhanced; }

void Corvella::setEnhancedTrayMenu(bool on) { m_trayMenu->enhanced = on; }

QColor Corvella::themeColor() const { return Themer::customThemeColor(); }

void Corvella::setThemeColor(const QColor &color) { Themer::setThemeColor(color); }

bool Corvella::hasAutoThemeColor() const { return Themer::autoThemeColor(); }

void Corvella::setAutoThemeColor(bool on) { Themer::setAutoThemeColor(on); }
