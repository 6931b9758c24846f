#include "preferences/settingrow.h"

#include "preferences/optionsdialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGroupBox>
#include <QLineEdit>
#include <QPushButton>
#include <QSpinBox>

using Callback = SettingBinder::Callback;

SettingRow::SettingRow(const QString &key, QCheckBox *box)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          SettingBinder::bindBool(key, box, restore, SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, QGroupBox *box)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          SettingBinder::bindBool(key, box, restore, SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, QLineEdit *line)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          const auto acceptText = [](const QString &) { return true; };
          SettingBinder::bindText(key, line, acceptText, restore, SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, MouseActionEdit *edit)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          SettingBinder::bindMouseAction(key, edit, restore, SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, QSpinBox *box, int minimum, int maximum, Store store)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          SettingBinder::bindNumber(key, minimum, maximum, store == Store::WhenDone, box, restore,
                                    SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, QPushButton *swatch, Alpha alpha)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          SettingBinder::bindColor(key, swatch, restore, alpha == Alpha::Offered, SettingBinder::acceptAll, then);
      })
{
}

SettingRow::SettingRow(const QString &key, QComboBox *box, const QList<Choice> &choices)
    : m_bind([=](QAbstractButton *restore, const Callback &then) {
          QList<QVariant> values;
          for (const Choice &choice : choices)
              values << choice.value;
          const auto text = [choices](const QVariant &value) {
              const auto isMeant = [&value](const Choice &choice) { return choice.value == value; };
              const auto choice = std::find_if(choices.begin(), choices.end(), isMeant);
              return choice == choices.end() ? QString() : OptionsDialog::tr(choice->text);
          };
          SettingBinder::bindCombo(key, values, text, box, restore, SettingBinder::acceptAll, then);
      })
{
}

SettingRow &&SettingRow::andThen(Callback then) &&
{
    m_then = std::move(then);
    return std::move(*this);
}

void bindRows(QAbstractButton *restore, std::span<const SettingRow> rows)
{
    for (const SettingRow &row : rows)
        row.bind(restore);
}
