#include "hotkey/mouseactionedit.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/commandtables.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "ui/widgets/screenflashes.h"
#include "ui_optionsdialog.h"

#include <QApplication>
#include <QMenu>

// The mouse on pinned images
void OptionsDialog::initHotkey2Options()
{
    constexpr int twoModifiers = MouseActionPart::Modifier1 | MouseActionPart::Modifier2;
    ui->mae_zoom->setup(twoModifiers);
    ui->mae_opacity->setup(twoModifiers);
    ui->mae_selectionThumbnail->setup(MouseActionPart::Modifier1);
    for (MouseActionEdit *edit : {ui->mae_close, ui->mae_reset, ui->mae_thumbnail, ui->mae_textCopy})
        setupImageAction(edit);

    const QList<Choice> wheel{{0, QT_TR_NOOP("None")}, {1, QT_TR_NOOP("Mouse wheel")}};
    const QList<Choice> plusMinus{{0, QT_TR_NOOP("None")}, {1, "+/-"}};
    const QList<Choice> drag{{0, QT_TR_NOOP("None")}, {1, QT_TR_NOOP("Right button drag")}};
    const SettingRow rows[]{
        {keys::hotkey2MouseActionForZoom, ui->mae_zoom},
        {keys::hotkey2WheelForZoom, ui->cbb_zoomWheel, wheel},
        {keys::hotkey2KeyForZoom, ui->cbb_zoomKey, plusMinus},
        {keys::hotkey2MouseActionForOpacity, ui->mae_opacity},
        {keys::hotkey2WheelForOpacity, ui->cbb_opacityWheel, wheel},
        {keys::hotkey2KeyForOpacity, ui->cbb_opacityKey, plusMinus},
        {keys::hotkey2MouseActionForClose, ui->mae_close},
        {keys::hotkey2MouseActionForReset, ui->mae_reset},
        {keys::hotkey2MouseActionForThumbnail, ui->mae_thumbnail},
        {keys::hotkey2ModForSelectionThumbnail, ui->mae_selectionThumbnail},
        {keys::hotkey2MouseForSelectionThumbnail, ui->cbb_selectionThumbnailMouse, drag},
        {keys::hotkey2MouseActionForTextCopy, ui->mae_textCopy},
        {keys::controlTrayLeftClick, ui->le_trayLeftClick},
        {keys::controlTrayMiddleClick, ui->le_trayMiddleClick},
        {keys::controlTrayRightClick, ui->le_trayRightClick},
    };
    bindRows(ui->pb_restoreMouse, rows);
}

// Without these clicks an image couldn't be moved, selected or asked for its menu.
void OptionsDialog::setupImageAction(MouseActionEdit *edit)
{
    constexpr int parts = MouseActionPart::Modifier1 | MouseActionPart::Action;
    edit->setup(parts);
    edit->excludeValue(encodeMouseAction(parts, Qt::NoModifier, MouseGesture::LeftPress));
    edit->excludeValue(encodeMouseAction(parts, Qt::NoModifier, MouseGesture::RightRelease));
    edit->excludeValue(encodeMouseAction(parts, Qt::ControlModifier, MouseGesture::LeftPress));
    edit->excludeValue(encodeMouseAction(parts, Qt::ShiftModifier, MouseGesture::LeftPress));
}

void OptionsDialog::initControlOptions()
{
    const SettingRow rows[]{
        SettingRow(keys::controlEnableHotCorner, ui->cb_enableHotCorner).andThen([this] { updateHotCornerWidgets(); }),
        {keys::controlHotCornerSize, ui->sp_hotCornerSize, 1, scaled(100)},
        {keys::controlHotCornerTriggerDelay, ui->sp_hotCornerDelay, 10, 2000},
        {keys::controlHotCornerTimerInterval, ui->sp_hotCornerTimerInterval, 10, 2000},
        {keys::controlHotCornerBlackList, ui->le_hotCornersIgnoredList},
        {keys::controlHotCornerTopLeftCommand, ui->le_hotCornerTopLeft},
        {keys::controlHotCornerTopRightCommand, ui->le_hotCornerTopRight},
        {keys::controlHotCornerBottomLeftCommand, ui->le_hotCornerBottomLeft},
        {keys::controlHotCornerBottomRightCommand, ui->le_hotCornerBottomRight},
    };
    bindRows(ui->pb_restoreHotcorner, rows);
    connect(ui->sp_hotCornerSize, &QSpinBox::valueChanged, this, [this] { updateHotCornerPreview(focusWidget()); });
    connect(qApp, &QApplication::focusChanged, this,
            [this](QWidget *, QWidget *focused) { updateHotCornerPreview(focused); });
}

// Switched off, everything else on the page is grey, but for the button that restores it.
void OptionsDialog::updateHotCornerWidgets()
{
    const QWidget *spared[]{ui->cb_enableHotCorner, ui->pb_restoreHotcorner};
    const QList<QWidget *> widgets = ui->tab_hotkey_hotCorner->findChildren<QWidget *>();
    for (QWidget *widget : widgets) {
        const auto holds = [widget](const QWidget *other) { return widget == other || widget->isAncestorOf(other); };
        if (std::none_of(std::begin(spared), std::end(spared), holds))
            widget->setEnabled(ui->cb_enableHotCorner->isChecked());
    }
}

// Shows where the corners are while their size or one of their commands is edited.
void OptionsDialog::updateHotCornerPreview(const QWidget *focused)
{
    const QList<const QWidget *> commands{ui->le_hotCornerTopLeft, ui->le_hotCornerTopRight, ui->le_hotCornerBottomLeft,
                                          ui->le_hotCornerBottomRight};
    const int corner = int(commands.indexOf(focused)); // -1: all alike
    if (isVisible() && focused && (corner >= 0 || focused == ui->sp_hotCornerSize))
        previewHotCorners(ui->sp_hotCornerSize->value(), corner);
    else
        showScreenFlashes({}, {}, {}, 0);
}

void OptionsDialog::updateCommandPresetMenus()
{
    const std::pair<QPushButton *, QLineEdit *> fields[]{{ui->pb_trayLeftClick, ui->le_trayLeftClick},
                                                         {ui->pb_trayMiddleClick, ui->le_trayMiddleClick},
                                                         {ui->pb_trayRightClick, ui->le_trayRightClick},
                                                         {ui->pb_hotCornerTopLeft, ui->le_hotCornerTopLeft},
                                                         {ui->pb_hotCornerTopRight, ui->le_hotCornerTopRight},
                                                         {ui->pb_hotCornerBottomLeft, ui->le_hotCornerBottomLeft},
                                                         {ui->pb_hotCornerBottomRight, ui->le_hotCornerBottomRight}};
    const QList<QStringList> templates = commandTemplates();
    for (const auto &[button, line] : fields) {
        if (!button->menu())
            button->setMenu(new QMenu(this));
        button->menu()->clear();
        for (const QStringList &entry : templates) {
            const QString command = entry.at(0);
            if (command.isEmpty())
                button->menu()->addSeparator();
            else
                button->menu()->addAction(entry.at(1), line, [line = line, command] { line->setText(command); });
        }
    }
}
