#pragma once

#include <QFlags>
#include <QHash>
#include <QObject>
#include <QPointer>
#include <QStringList>
#include <QVariant>
#include <functional>

class MouseActionEdit;
class QAbstractButton;
class QCheckBox;
class QComboBox;
class QLineEdit;
class QSpinBox;
class ShortcutEdit;

enum class PathValidation {
    MustExist = 0x1,    // names an existing file or folder; only looked at together with Pattern
    Pattern = 0x2,      // is expanded before it is checked, browsed or opened
    ImageFileName = 0x4 // ends in the name of an image file
};
Q_DECLARE_FLAGS(PathValidations, PathValidation)
Q_DECLARE_OPERATORS_FOR_FLAGS(PathValidations)

// Keeps preference widgets and settings in step, in both directions. The object only carries signals.
class SettingBinder : public QObject
{
    Q_OBJECT

public:
    using Validator = std::function<bool(const QVariant &)>;
    using Callback = std::function<void()>;

    // What is bound to one key. The widget may vanish before its binding does.
    struct Option
    {
        enum Type {
            None = 0,
            Bool = 1,
            InvertedBool = 2,
            Color = 3,
            Number = 4,
            Font = 5,
            Shortcut = 6,
            Path = 7,
            Combo = 8,
            MouseAction = 9,
            Text = 10
        };

        Option() = default;
        Option(QObject *widget, Type type, Validator validator = acceptAll, Callback onChanged = doNothing,
               QHash<QString, QVariant> extra = {});

        ShortcutEdit *shortcutEdit() const;

        QPointer<QObject> widget;
        Type type = None;
        Validator validator = acceptAll;
        Callback onChanged = doNothing;
        QHash<QString, QVariant> extra; // "min" and "max" of a Number
    };

    static bool acceptAll(const QVariant &) { return true; }
    static bool allow() { return true; }
    static void doNothing() {}

    static SettingBinder *instance();

    static bool addOption(const QString &key, const Option &option);
    static void unbind(const QString &key);
    static bool setValue(const QString &key, const QVariant &value);
    static bool resetToDefault(const QString &key);
    static void applyAll(const QString &configFile);
    static void showBound(); // for widgets that come later: nothing is stored by it
    static QVariant applyToWidget(const Option &option, const QVariant &value); // invalid: refused

    // The reset button, and every other widget, may be null.
    template <typename T> // QCheckBox, QAbstractButton or QGroupBox
    static void bindBool(const QString &key, T *widget, QAbstractButton *reset, const Validator &validator = acceptAll,
                         const Callback &onChanged = doNothing);
    template <typename T> // QCheckBox
    static void bindBoolInverted(const QString &key, T *widget, QAbstractButton *reset,
                                 const Validator &validator = acceptAll, const Callback &onChanged = doNothing);
    static void bindColor(const QString &key, QAbstractButton *button, QAbstractButton *reset, bool alpha,
                          const Validator &validator = acceptAll, const Callback &onChanged = doNothing);
    static void bindNumber(const QString &key, int minimum, int maximum, bool onEditingFinished, QSpinBox *box,
                           QAbstractButton *reset, const Validator &validator = acceptAll,
                           const Callback &onChanged = doNothing);
    static void bindFont(const QString &key, QAbstractButton *button, QAbstractButton *reset,
                         const Validator &validator = acceptAll, const Callback &onChanged = doNothing);
    static void bindShortcut(const QString &key, ShortcutEdit *edit, QAbstractButton *reset);
    static void bindPath(const QString &key, QLineEdit *edit, bool editable, bool isDirectory, PathValidations flags,
                         QAbstractButton *browse, const QString &filter, QAbstractButton *open, QAbstractButton *reset,
                         const Validator &validator = acceptAll, const std::function<bool()> &beforeBrowse = allow,
                         const Callback &onChanged = doNothing);
    static void bindCombo(const QString &key, const QList<QVariant> &values,
                          const std::function<QString(const QVariant &)> &text, QComboBox *box, QAbstractButton *reset,
                          const Validator &validator = acceptAll, const Callback &onChanged = doNothing);
    static void bindMouseAction(const QString &key, MouseActionEdit *edit, QAbstractButton *reset,
                                const Validator &validator = acceptAll, const Callback &onChanged = doNothing);
    static void bindText(const QString &key, QLineEdit *edit, const std::function<bool(const QString &)> &check,
                         QAbstractButton *reset, const Validator &validator = acceptAll,
                         const Callback &onChanged = doNothing);

    static QHash<QString, Option> options;
    static int applyPhase; // 0 before the first applyAll, 1 while it runs, 2 after it

signals:
    void aboutToApplySettings();
    void settingsApplied();

public slots:
    void onSettingUpdated(const QString &key);

private:
    SettingBinder() = default;
};

void setSetting(const QString &key, const QVariant &value); // stores it and touches no widget
int fileNamePatternStart(const QString &text);              // where the name begins behind its folder; -1 without one
