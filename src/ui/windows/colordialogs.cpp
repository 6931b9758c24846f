#include "ui/windows/colordialogs.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/placement.h"
#include "utils/images/colorvalues.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QColorDialog>
#include <QFontDialog>
#include <QFontInfo>
#include <QPointer>
#include <QPushButton>

namespace {
constexpr int ownColorSpace = 1;
constexpr int dialogColorSpace = 2;

// The dialog lists no aliases such as "Sans", and finds a style by its name alone.
QFont listedFont(QFont font)
{
    const QFontInfo info(font);
    font.setFamily(info.family());
    font.setStyleName(info.styleName());
    return font;
}

// A font that names its style has no bold letters. Few styles, such as narrow ones, need a name.
QFont withoutNeedlessName(const QFont &font)
{
    QFont unnamed = font;
    unnamed.setStyleName({});
    return QFontInfo(unnamed).styleName() == QFontInfo(font).styleName() ? unnamed : font;
}

// An open one has the keyboard, and takes the first click.
void closePopups()
{
    while (QWidget *popup = QApplication::activePopupWidget()) {
        if (!popup->close())
            return;
    }
}

// Wayland desktops show their screen to no X11 program: the dialog would pick black, and keep the pointer.
void hideScreenPicker(const QColorDialog *dialog)
{
    constexpr const char *text = "&Pick Screen Color"; // translated by the framework
    const QString label = QColorDialog::tr(text);
    for (QPushButton *button : dialog->findChildren<QPushButton *>()) {
        if (button->text() == label)
            button->hide();
    }
}
} // namespace

QColor getColorFromDialog(const QColor &initial, QWidget *parent, const QString &title, bool showAlpha,
                          const QColor &custom, QObject *context, const std::function<void(const QColor &)> &onChange)
{
    const QPointer<QColorDialog> dialog = new QColorDialog;
    QColor color = convertColorSpace(initial, ownColorSpace, dialogColorSpace);
    if (!showAlpha)
        color.setAlpha(255);
    dialog->setOption(QColorDialog::ShowAlphaChannel, showAlpha);
    dialog->setCurrentColor(color);
    dialog->setWindowTitle(title);
    dialog->setWindowFlag(Qt::Tool);
    if (isWaylandSession())
        hideScreenPicker(dialog);
    if (custom.isValid())
        QColorDialog::setCustomColor(0, convertColorSpace(custom, ownColorSpace, dialogColorSpace));
    if (context)
        QObject::connect(dialog, &QColorDialog::currentColorChanged, context, [onChange](const QColor &changed) {
            onChange(convertColorSpace(changed, dialogColorSpace, ownColorSpace));
        });
    placeBesideParentWindow(dialog, parent, dialog->sizeHint());
    dialog->setWindowFlag(Qt::WindowStaysOnTopHint);
    closePopups();

    const bool isAccepted = dialog->exec() == QDialog::Accepted && dialog;
    const QColor chosen =
        isAccepted ? convertColorSpace(dialog->selectedColor(), dialogColorSpace, ownColorSpace) : QColor();
    delete dialog;
    return chosen;
}

QFont getFontFromDialog(const QFont &initial, QWidget *parent, const QString &title, bool *accepted)
{
    // On the heap, since the parent may be closed by a hotkey while the dialog is open.
    const QPointer<QFontDialog> dialog = new QFontDialog(listedFont(initial), parent);
    dialog->setWindowTitle(title);
    const QSize size = Settings::instance()->value(keys::fontDialogSize, QSize(-1, -1)).toSize();
    if (size.width() >= 0 && size.height() >= 0)
        dialog->resize(size);
    placeBesideParentWindow(dialog, parent, size);

    const bool isAccepted = dialog->exec() == QDialog::Accepted && dialog;
    if (accepted)
        *accepted = isAccepted;
    const QFont chosen = isAccepted ? withoutNeedlessName(dialog->selectedFont()) : initial;
    if (dialog)
        Settings::instance()->setValue(keys::fontDialogSize, dialog->size());
    delete dialog;
    return chosen;
}
