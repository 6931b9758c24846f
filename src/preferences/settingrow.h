#pragma once

#include "binding/settingbinder.h"

#include <span>

class QGroupBox;
class QPushButton;

enum class Alpha { Opaque, Offered };
enum class Store { AtOnce, WhenDone }; // with each step, or when the box is left
struct Choice                          // of a combo box
{
    QVariant value;
    const char *text; // marked for translation
};

// A setting and its control, whose class decides how the two are bound.
class SettingRow
{
public:
    SettingRow(const QString &key, QCheckBox *box);
    SettingRow(const QString &key, QGroupBox *box);
    SettingRow(const QString &key, QLineEdit *line);
    SettingRow(const QString &key, MouseActionEdit *edit);
    SettingRow(const QString &key, QSpinBox *box, int minimum, int maximum, Store store = Store::AtOnce);
    SettingRow(const QString &key, QPushButton *swatch, Alpha alpha);
    SettingRow(const QString &key, QComboBox *box, const QList<Choice> &choices);

    // Runs with every value that is shown, also when the window is made.
    SettingRow &&andThen(SettingBinder::Callback then) &&;

    void bind(QAbstractButton *restore) const { m_bind(restore, m_then); }

private:
    std::function<void(QAbstractButton *restore, const SettingBinder::Callback &then)> m_bind;
    SettingBinder::Callback m_then = SettingBinder::doNothing;
};

void bindRows(QAbstractButton *restore, std::span<const SettingRow> rows); // the button may be null
