#include "binding/settingbinder.h"

#include "app/commandtext.h"
#include "hotkey/mouseactionedit.h"
#include "hotkey/shortcutedit.h"
#include "settings/globals.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/windows/colordialogs.h"
#include "ui/windows/filedialog.h"
#include "utils/async/futurechain.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"
#include "utils/system/externalcommands.h"
#include "utils/system/soundplayer.h"

#include <QAbstractItemView>
#include <QCheckBox>
#include <QComboBox>
#include <QDesktopServices>
#include <QFont>
#include <QGroupBox>
#include <QLineEdit>
#include <QSpinBox>
#include <QUrl>
#include <type_traits>

namespace {

using Option = SettingBinder::Option;

QString storedText(const QString &key) { return Settings::instance()->value(key).toString(); }

void connectReset(const QString &key, QAbstractButton *reset)
{
    if (reset)
        QObject::connect(reset, &QAbstractButton::clicked, reset, [key] { SettingBinder::resetToDefault(key); });
}

void markInvalid(QLineEdit *edit, bool isInvalid) { edit->setStyleSheet(isInvalid ? "QLineEdit {color: red;}" : ""); }

// What a bound path stands for.
struct PathKind
{
    bool isDirectory = false;
    PathValidations flags;

    bool hasNamePart() const { return isDirectory && (flags & PathValidation::ImageFileName); }
    bool isPattern() const { return flags & PathValidation::Pattern; }
    bool mustExist() const { return isPattern() && (flags & PathValidation::MustExist); }
    bool isSound() const { return mustExist() && !isDirectory; } // the only file of this kind

    // Empty when the text can't be a path.
    QString pathOf(const QString &text) const
    {
        if (!isPattern())
            return text;
        return isSound() ? soundPath(text)
                         : expandFileNamePattern(text, true, true, true, flags.testFlag(PathValidation::ImageFileName));
    }

    // The path when something is there, else empty. On any thread but that of the windows.
    QString existing(const QString &path) const
    {
        return isDirectory ? existingDirPath(path, homeConfigDir()) : existingFilePath(path, homeConfigDir());
    }

    // The existing folder or file to begin at; tail takes the name part of a folder pattern.
    QString locate(QString text, QString *tail = nullptr) const
    {
        const int cut = hasNamePart() ? fileNamePatternStart(text) : -1;
        if (cut >= 0) {
            if (tail)
                *tail = text.mid(cut);
            text.truncate(cut);
        }
        const QString path = hasNamePart() ? expandFileNamePattern(text, true, true, true, false) : pathOf(text);
        return askDisk(path, [*this, path] { return existing(path); }).value_or(QString());
    }
};

void showValidity(const PathKind &kind, QLineEdit *edit, QAbstractButton *open)
{
    const QString text = edit->text();
    const QString path = kind.pathOf(text);
    const auto show = [edit, text, open = QPointer(open)](bool isValid) {
        if (edit->text() != text)
            return; // the user types on
        if (open)
            open->setEnabled(isValid);
        markInvalid(edit, !isValid);
    };
    if (path.isEmpty() || !kind.mustExist())
        show(!path.isEmpty());
    else // nothing that the end of the program would wait for
        FutureChain::observe(runIn(poolFor(WaitsFor::Others), [=] {
            return !kind.existing(path).isEmpty();
        })).context(edit, show);
}

void browse(const QString &key, const PathKind &kind, QLineEdit *edit, bool isEditable, QWidget *window,
            const QString &filter)
{
    QString tail;
    const QString start = kind.locate(storedText(key), &tail);
    const QPointer<QLineEdit> guard(edit);
    QString chosen = kind.isDirectory ? chooseFolder(window, SettingBinder::tr("Choose a folder"), start)
                                      : chooseFile(window, SettingBinder::tr("Choose a file"), start,
                                                   SettingBinder::tr(qUtf8Printable(filter)));
    if (chosen.isEmpty())
        return;
    if (kind.flags & PathValidation::Pattern)
        chosen = escapePattern(chosen);
    if (tail.isEmpty() && kind.hasNamePart()) {
        const QString builtIn = Settings::instance()->defaultValue(key).toString();
        const int cut = fileNamePatternStart(builtIn);
        tail = cut < 0 ? QString() : builtIn.mid(cut);
    }
    if (!tail.isEmpty() && !tail.startsWith('/'))
        chosen += '/'; // the pattern was a mere name
    chosen += tail;

    if (guard) {
        if (guard->text() == chosen)
            guard->clear(); // so that the change is seen
        guard->setText(chosen);
    }
    if (!guard || !isEditable)
        setSetting(key, chosen);
}

void openPath(const QString &key, const PathKind &kind)
{
    const QString path = kind.locate(storedText(key));
    if (kind.isDirectory)
        showInFileManager(path, path);
    else if (!QDesktopServices::openUrl(QUrl::fromLocalFile(path)))
        showInFileManager(path);
}

} // namespace

int fileNamePatternStart(const QString &text)
{
    qsizetype start = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar c = text.at(i);
        const bool isEscaped = text.mid(i + 1, 1) == c;
        if (c == '/')
            start = i;
        else if (c == '$' && !isEscaped && i + 1 < text.size())
            return int(start); // a date may make folders of its own
        else if ((c == '$' || c == '%') && isEscaped)
            ++i;
        else if (const qsizetype end = text.indexOf('%', i + 1); c == '%' && end > 0)
            i = end; // a variable may hold slashes
    }
    return start + 1 < text.size() ? int(start) : -1;
}

template <typename T>
void SettingBinder::bindBool(const QString &key, T *widget, QAbstractButton *reset, const Validator &validator,
                             const Callback &onChanged)
{
    if (!addOption(key, {widget, Option::Bool, validator, onChanged}))
        return;
    if (widget)
        connect(widget, &T::clicked, widget, [key](bool checked) { setSetting(key, checked); });
    connectReset(key, reset);
}

template <typename T>
void SettingBinder::bindBoolInverted(const QString &key, T *widget, QAbstractButton *reset, const Validator &validator,
                                     const Callback &onChanged)
{
    if (!addOption(key, {widget, Option::InvertedBool, validator, onChanged}))
        return;
    if (widget)
        connect(widget, &T::clicked, widget, [key](bool checked) { setSetting(key, !checked); });
    connectReset(key, reset);
}

template void SettingBinder::bindBool(const QString &, QCheckBox *, QAbstractButton *, const Validator &,
                                      const Callback &);
template void SettingBinder::bindBool(const QString &, QAbstractButton *, QAbstractButton *, const Validator &,
                                      const Callback &);
template void SettingBinder::bindBool(const QString &, QGroupBox *, QAbstractButton *, const Validator &,
                                      const Callback &);
template void SettingBinder::bindBoolInverted(const QString &, QCheckBox *, QAbstractButton *, const Validator &,
                                              const Callback &);

void SettingBinder::bindColor(const QString &key, QAbstractButton *button, QAbstractButton *reset, bool alpha,
                              const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {button, Option::Color, validator, onChanged}))
        return;
    if (button) {
        button->setIconSize(QSize(scaled(15), scaled(15)));
        connect(button, &QAbstractButton::clicked, button, [=] {
            const QColor color = getColorFromDialog(QColor(storedText(key)), button->window(), tr("Choose a color"),
                                                    alpha, {}, nullptr, {});
            if (color.isValid())
                setSetting(key, color.name(QColor::HexArgb));
        });
    }
    connectReset(key, reset);
}

void SettingBinder::bindNumber(const QString &key, int minimum, int maximum, bool onEditingFinished, QSpinBox *box,
                               QAbstractButton *reset, const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {box, Option::Number, validator, onChanged, {{"min", minimum}, {"max", maximum}}}))
        return;
    if (box) {
        box->setRange(minimum, maximum);
        if (box->toolTip().isEmpty())
            box->setToolTip(QStringLiteral("%1 - %2").arg(minimum).arg(maximum));
        box->setContextMenuPolicy(Qt::NoContextMenu);
        if (onEditingFinished)
            connect(box, &QSpinBox::editingFinished, box, [=] { setSetting(key, box->value()); });
        else
            connect(box, &QSpinBox::valueChanged, box, [key](int value) { setSetting(key, value); });
    }
    connectReset(key, reset);
}

void SettingBinder::bindFont(const QString &key, QAbstractButton *button, QAbstractButton *reset,
                             const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {button, Option::Font, validator, onChanged}))
        return;
    if (button) {
        connect(button, &QAbstractButton::clicked, button, [=] {
            QFont font;
            font.fromString(storedText(key));
            bool isAccepted = false;
            font = getFontFromDialog(font, button->window(), tr("Choose a font"), &isAccepted);
            if (isAccepted)
                setSetting(key, font.toString());
        });
    }
    connectReset(key, reset);
}

void SettingBinder::bindShortcut(const QString &key, ShortcutEdit *edit, QAbstractButton *reset)
{
    if (!addOption(key, {edit, Option::Shortcut}))
        return;
    if (edit) {
        connect(edit, &ShortcutEdit::keySequenceChangedByInput, edit, [key](const QKeySequence &sequence) {
            setSetting(key, "::" + sequence.toString(QKeySequence::PortableText));
        });
    }
    connectReset(key, reset);
}

void SettingBinder::bindPath(const QString &key, QLineEdit *edit, bool editable, bool isDirectory,
                             PathValidations flags, QAbstractButton *browseButton, const QString &filter,
                             QAbstractButton *open, QAbstractButton *reset, const Validator &validator,
                             const std::function<bool()> &beforeBrowse, const Callback &onChanged)
{
    if (!addOption(key, {edit, Option::Path, validator, onChanged}))
        return;
    const PathKind kind{isDirectory, flags};
    const QPointer<QLineEdit> line(edit);
    if (edit) {
        edit->setContextMenuPolicy(Qt::NoContextMenu);
        edit->setReadOnly(!editable);
        connect(instance(), &SettingBinder::settingsApplied, edit, [edit] { edit->setCursorPosition(0); });
        if (editable) {
            const QPointer<QAbstractButton> openButton(open);
            connect(edit, &QLineEdit::textChanged, edit, [=](const QString &text) {
                if (kind.flags)
                    showValidity(kind, edit, openButton);
                setSetting(key, text);
            });
        }
    }
    if (browseButton) {
        connect(browseButton, &QAbstractButton::clicked, browseButton, [=] {
            if (beforeBrowse())
                browse(key, kind, line, editable, browseButton->window(), filter);
        });
    }
    if (open)
        connect(open, &QAbstractButton::clicked, open, [=] { openPath(key, kind); });
    connectReset(key, reset);
}

void SettingBinder::bindCombo(const QString &key, const QList<QVariant> &values,
                              const std::function<QString(const QVariant &)> &text, QComboBox *box,
                              QAbstractButton *reset, const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {box, Option::Combo, validator, onChanged}))
        return;
    if (box) {
        box->setMinimumContentsLength(1);
        box->view()->setTextElideMode(Qt::ElideNone);
        box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
        for (const QVariant &value : values)
            box->addItem(text(value), value);
        connect(box, &QComboBox::activated, box, [=](int index) { setSetting(key, box->itemData(index)); });
        if (text) {
            connect(Themer::instance(), &Themer::updateLanguage, box, [=] {
                for (int i = 0; i < box->count(); ++i)
                    box->setItemText(i, text(box->itemData(i)));
            });
        }
    }
    connectReset(key, reset);
}

void SettingBinder::bindMouseAction(const QString &key, MouseActionEdit *edit, QAbstractButton *reset,
                                    const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {edit, Option::MouseAction, validator, onChanged}))
        return;
    if (edit) {
        connect(edit, &MouseActionEdit::activated, edit, [key](qlonglong code) { setSetting(key, int(code)); });
        connect(Themer::instance(), &Themer::updateLanguage, edit, &MouseActionEdit::retranslateUi);
    }
    connectReset(key, reset);
}

void SettingBinder::bindText(const QString &key, QLineEdit *edit, const std::function<bool(const QString &)> &check,
                             QAbstractButton *reset, const Validator &validator, const Callback &onChanged)
{
    if (!addOption(key, {edit, Option::Text, validator, onChanged}))
        return;
    if (edit) {
        edit->setContextMenuPolicy(Qt::NoContextMenu);
        connect(edit, &QLineEdit::textChanged, edit, [=](const QString &text) {
            markInvalid(edit, !check(text));
            setSetting(key, text);
        });
    }
    connectReset(key, reset);
}
