#include "binding/settingbinder.h"

#include "app/applog.h"
#include "hotkey/hotkeyregistry.h"
#include "hotkey/mouseactionedit.h"
#include "hotkey/shortcutedit.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/widgethelpers.h"
#include "utils/images/imagedecoration.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QDebug>
#include <QFont>
#include <QGroupBox>
#include <QKeySequence>
#include <QLineEdit>
#include <QRadioButton>
#include <QScopedValueRollback>
#include <QSpinBox>
#include <cmath>

QHash<QString, SettingBinder::Option> SettingBinder::options;
int SettingBinder::applyPhase = 0;

namespace {

using Option = SettingBinder::Option;

const QString pairTemplate = "%1, %2"; // a font's button text, and the two key codes of a hotkey
bool isShowing = false;                // widgets are brought up to date and must not write back

void setChecked(QObject *widget, bool checked)
{
    if (auto *radio = qobject_cast<QRadioButton *>(widget); radio && !checked) {
        radio->setAutoExclusive(false); // the last one of a group couldn't be unchecked
        radio->setChecked(false);
        radio->setAutoExclusive(true);
    } else if (auto *button = qobject_cast<QAbstractButton *>(widget)) {
        button->setChecked(checked);
    } else if (auto *group = qobject_cast<QGroupBox *>(widget)) {
        group->setChecked(checked);
    }
}

QVariant applyBool(const Option &option, const QVariant &value)
{
    QVariant accepted = value;
    if (!option.validator(accepted)) {
        accepted = !accepted.toBool();
        if (!option.validator(accepted))
            return false;
    }
    setChecked(option.widget, accepted.toBool() != (option.type == Option::InvertedBool));
    return accepted;
}

QVariant applyColor(const Option &option, const QVariant &value)
{
    if (auto *button = qobject_cast<QAbstractButton *>(option.widget)) {
        const QSize size = button->iconSize();
        const int cell = int(std::round(0.2 * size.width()));
        button->setIcon(maskedCheckerBoardPixmap(size, QColor(value.toString()), cell, false));
    }
    option.validator(value);
    return value;
}

QVariant applyNumber(const Option &option, const QVariant &value)
{
    const int number =
        std::max(std::min(value.toInt(), option.extra.value("max").toInt()), option.extra.value("min").toInt());
    if (auto *box = qobject_cast<QSpinBox *>(option.widget); box && box->value() != number)
        box->setValue(number);
    option.validator(number);
    return number;
}

QVariant applyFont(const Option &option, const QVariant &value)
{
    QFont font;
    if (!font.fromString(value.toString()))
        return {};
    if (auto *button = qobject_cast<QAbstractButton *>(option.widget)) {
        button->setText(pairTemplate.arg(font.family()).arg(font.pointSize()));
        emit button->windowTitleChanged(value.toString());
    }
    option.validator(value);
    return value;
}

QVariant applyShortcut(const Option &option, const QVariant &value)
{
    auto *edit = qobject_cast<ShortcutEdit *>(option.widget);
    QString text = value.toString();
    if (text.startsWith(recordedKeysPrefix)) {
        const QKeySequence recorded(text.mid(recordedKeysPrefix.size()), QKeySequence::NativeText);
        const int nativeCode = edit ? edit->nativeCode : 0;
        text = recorded.isEmpty() ? QString() : pairTemplate.arg(recorded[0].toCombined()).arg(nativeCode);
    }
    if (edit)
        edit->setKeySequence(storedKeys(text));
    return text;
}

QVariant applyLine(const Option &option, const QVariant &value)
{
    const QString text = value.toString();
    if (auto *edit = qobject_cast<QLineEdit *>(option.widget); edit && edit->text() != text) {
        edit->setText(text);
        if (!edit->hasFocus())
            edit->setCursorPosition(0); // else a long one shows its end
        const bool isSecret = edit->echoMode() != QLineEdit::Normal;
        if (!isSecret && (option.type == Option::Text || edit->toolTip().isEmpty()))
            edit->setToolTip(edit->text());
    }
    option.validator(value);
    return value;
}

QVariant applyCombo(const Option &option, const QVariant &value)
{
    QVariant accepted = value;
    if (auto *box = qobject_cast<QComboBox *>(option.widget)) {
        int index = box->findData(value);
        if (index < 0 || !isComboBoxItemEnabled(box, index)) {
            index = 0;
            accepted = box->itemData(0);
        }
        box->setCurrentIndex(index);
    }
    option.validator(accepted);
    return accepted;
}

QVariant applyMouseAction(const Option &option, const QVariant &value)
{
    QVariant accepted = value;
    if (auto *edit = qobject_cast<MouseActionEdit *>(option.widget); edit && !edit->setValue(value.toInt()))
        accepted = edit->value();
    option.validator(accepted);
    return accepted;
}

} // namespace

SettingBinder::Option::Option(QObject *widget, Type type, Validator validator, Callback onChanged,
                              QHash<QString, QVariant> extra)
    : widget(widget), type(type), validator(std::move(validator)), onChanged(std::move(onChanged)),
      extra(std::move(extra))
{
}

ShortcutEdit *SettingBinder::Option::shortcutEdit() const
{
    return type == Shortcut ? qobject_cast<ShortcutEdit *>(widget) : nullptr;
}

void setSetting(const QString &key, const QVariant &value)
{
    if (!isShowing)
        Settings::instance()->setValue(key, value);
}

SettingBinder *SettingBinder::instance()
{
    static SettingBinder binder;
    return &binder;
}

bool SettingBinder::addOption(const QString &key, const Option &option)
{
    if (!Settings::instance()->contains(key)) {
        logging::error("Can't bind {}: there is no such setting", key);
        return false;
    }
    if (options.contains(key)) {
        logging::error("Can't bind {}: it is bound already", key);
        return false;
    }
    options.insert(key, option);
    return true;
}

void SettingBinder::unbind(const QString &key) { options.remove(key); }

bool SettingBinder::setValue(const QString &key, const QVariant &value)
{
    const auto bound = options.constFind(key);
    if (bound == options.constEnd())
        return true;
    const Option option = *bound; // a validator or callback may bind everything anew
    const QVariant accepted = applyToWidget(option, value);
    if (!accepted.isValid())
        return false;
    setSetting(key, accepted);
    option.onChanged();
    return true;
}

QVariant SettingBinder::applyToWidget(const Option &option, const QVariant &value)
{
    switch (option.type) {
    case Option::Bool:
    case Option::InvertedBool:
        return applyBool(option, value);
    case Option::Color:
        return applyColor(option, value);
    case Option::Number:
        return applyNumber(option, value);
    case Option::Font:
        return applyFont(option, value);
    case Option::Shortcut:
        return applyShortcut(option, value);
    case Option::Path:
    case Option::Text:
        return applyLine(option, value);
    case Option::Combo:
        return applyCombo(option, value);
    case Option::MouseAction:
        return applyMouseAction(option, value);
    case Option::None:
        break;
    }
    return {};
}

bool SettingBinder::resetToDefault(const QString &key)
{
    if (!options.contains(key))
        return false;
    const QPointer<ShortcutEdit> edit = options.value(key).shortcutEdit();
    const bool isAccepted = setValue(key, Settings::instance()->defaultValue(key));
    if (edit && edit->hotkey())
        edit->hotkey()->takeOver();
    return isAccepted;
}

void SettingBinder::applyAll(const QString &configFile)
{
    Settings *settings = Settings::instance();
    if (!configFile.isEmpty())
        settings->load(configFile, true);
    emit instance()->aboutToApplySettings();

    logging::info("Applying all settings");
    applyPhase = 1;
    settings->quiet = true;
    const QStringList known = settings->keys;
    for (const QString &key : known) {
        const QVariant value = settings->value(key);
        if (!setValue(key, value))
            qWarning() << "The setting" << key << "can't be" << value;
    }
    settings->quiet = false;
    applyPhase = 2;
    logging::info("All settings are applied");
    emit instance()->settingsApplied();
}

void SettingBinder::showBound()
{
    const QScopedValueRollback showing(isShowing, true);
    const QStringList known = Settings::instance()->keys;
    for (const QString &key : known) {
        const Option option = options.value(key);
        applyToWidget(option, Settings::instance()->value(key));
        option.onChanged();
    }
}

void SettingBinder::onSettingUpdated(const QString &key) { setValue(key, Settings::instance()->value(key)); }
