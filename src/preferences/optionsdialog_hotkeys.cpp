#include "hotkey/mouseactionedit.h"
#include "preferences/commanddialog.h"
#include "preferences/globalshortcutcontainer.h"
#include "preferences/localshortcutcontainer.h"
#include "preferences/optionsdialog.h"
#include "preferences/settingrow.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/windows/placement.h"
#include "ui_keybindingdialog.h"
#include "ui_optionsdialog.h"

void OptionsDialog::initGlobalHotkeyOptions()
{
    auto *hotkeys = new GlobalShortcutContainer(m_hotkeys);
    ui->vlayout_hotkey_global->insertLayout(0, hotkeys);
    // Later, when new rows are shown and count
    connect(hotkeys, &GlobalShortcutContainer::itemNumberChanged, this, &OptionsDialog::fitSize, Qt::QueuedConnection);
    setButtonIcon(ui->pb_addHotkey, icons::plus());
    connect(ui->pb_addHotkey, &QPushButton::clicked, this, &OptionsDialog::showAddHotkeyDialog);

    ui->mae_superSnip->setup(MouseActionPart::Modifier1 | MouseActionPart::Modifier2);
    const QList<Choice> outputs{{0, QT_TR_NOOP("Off")},
                                {1, QT_TR_NOOP("Pin")},
                                {2, QT_TR_NOOP("Copy")},
                                {4, QT_TR_NOOP("Copy and pin")},
                                {3, QT_TR_NOOP("Annotate")}};
    const SettingRow rows[]{
        {keys::hotkeySuperSnip, ui->cbb_superSnip, outputs},
        {keys::hotkeyModKeyForSuperSnip, ui->mae_superSnip},
    };
    bindRows(ui->pb_restoreGlobalHotkeys, rows);
}

void OptionsDialog::initLocalHotkeyOptions()
{
    m_userCommands = new LocalShortcutContainer;
    ui->vlayout_keyboardCommand->insertLayout(0, m_userCommands);
    const auto updateAddButton = [this] {
        ui->pb_newActionCommand->setEnabled(m_userCommands->itemCount() < LocalShortcutContainer::maxUserCommands);
    };
    updateAddButton();
    connect(m_userCommands, &LocalShortcutContainer::itemNumberChanged, this, updateAddButton);
    connect(m_userCommands, &LocalShortcutContainer::itemNumberChanged, this, &OptionsDialog::fitSize,
            Qt::QueuedConnection);
    setButtonIcon(ui->pb_newActionCommand, icons::plus());
    connect(ui->pb_newActionCommand, &QPushButton::clicked, this, &OptionsDialog::showAddOutputCommmandDialog);
    connect(ui->pb_keybindings, &QPushButton::clicked, this, &OptionsDialog::showKeyBindings);
}

void OptionsDialog::showAddHotkeyDialog()
{
    if (bringToFront(m_addHotkeyDialog))
        return;
    m_addHotkeyDialog = new CommandDialog(this, CommandDialog::HotkeyCommand, false);
    connect(m_addHotkeyDialog, &CommandDialog::commandReady, this, &OptionsDialog::addCommand);
    m_addHotkeyDialog->show();
}

void OptionsDialog::addCommand(const QString &name, const QString &cmd, const QString &ignoredList)
{
    Settings *settings = Settings::instance();
    const QStringList ids = settings->value(keys::hotkeyAll).toStringList();
    QString id;
    for (int i = 0; id.isEmpty() || ids.contains(id); ++i)
        id = QStringLiteral("custom_%1").arg(i);
    settings->registerHotkey(id);
    settings->setValue(hotkeyDataKey(id), QStringList{name, cmd, ignoredList});
    settings->setValue(keys::hotkeyAll, ids + QStringList(id));
}

void OptionsDialog::showAddOutputCommmandDialog()
{
    if (bringToFront(m_addUserCommandDialog))
        return;
    m_addUserCommandDialog = new CommandDialog(this, CommandDialog::UserCommand, false);
    connect(m_addUserCommandDialog, &CommandDialog::commandReady, this, &OptionsDialog::addOutputCommand);
    m_addUserCommandDialog->show();
}

void OptionsDialog::addOutputCommand(const QString &name, const QString &cmd) { m_userCommands->addItem(name, cmd); }

void OptionsDialog::showKeyBindings()
{
    if (bringToFront(m_keyBindingDialog))
        return;
    m_keyBindingDialog =
        new QDialog(this, Qt::Window | Qt::WindowTitleHint | Qt::WindowMinimizeButtonHint | Qt::WindowStaysOnTopHint |
                              Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint);
    m_keyBindingDialog->setAttribute(Qt::WA_DeleteOnClose);
    Ui_keybindingdialog form;
    form.setupUi(m_keyBindingDialog);
    form.tableView->setFocusPolicy(Qt::StrongFocus); // to scroll it with keys
    const auto fitWidth = [this, view = form.tableView] {
        m_keyBindingDialog->setFixedWidth(view->preferredWidth() + 2 * layout()->contentsMargins().left());
    };
    fitWidth();
    connect(Themer::instance(), &Themer::updateLanguage, m_keyBindingDialog, [this, form, fitWidth]() mutable {
        form.retranslateUi(m_keyBindingDialog);
        form.tableView->retranslateUi();
        fitWidth();
    });
    m_keyBindingDialog->resize(m_keyBindingDialog->width(), scaled(600));
    placeBesideParentWindow(m_keyBindingDialog, this);
    m_keyBindingDialog->show();
}
