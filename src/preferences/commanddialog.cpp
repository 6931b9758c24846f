/*
 * Lets the user write or change one command: its name, its text and, for hotkey commands, an
 * ignored list. The caller builds the dialog, hands an existing command to setFields and listens
 * for commandReady or commandRemoved. The kind given at construction decides which rows are
 * visible and what the presets menu offers. That menu writes into the same fields as the user, and
 * it is rebuilt whenever the language changes.
 */
#include "preferences/commanddialog.h"

#include "app/commandrunner.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
#include "dialogs/helpdialog.h"
#include "paintview/keybindings.h"
#include "settings/commandtables.h"
#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/helpbutton.h"
#include "ui/windows/messageboxes.h"
#include "ui/windows/placement.h"
#include "ui/windows/widgethelpers.h"
#include "ui_commanddialog.h"

#include <QMenu>

namespace {

void explainCommands() { HelpDialog::showHelp(QStringLiteral("command-line-options")); }

void limitRows(MultiRowLineEdit *line, int rows)
{
    line->maxRows = rows;
    line->setFixedHeight(0); // it grows to what the text needs
    line->updateHeight();
}

} // namespace

CommandDialog::CommandDialog(QWidget *parent, Kind kind, bool removable)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint | Qt::CustomizeWindowHint |
                          Qt::WindowCloseButtonHint),
      m_kind(kind), ui(std::make_unique<Ui_commanddialog>()), m_presetsMenu(new QMenu(this))
{
    constexpr int commandRows = 6;
    constexpr int ignoredListRows = 5;
    // The dialog deletes itself once closed, so it has to be created with new, and nobody may keep
    // a plain pointer to it beyond that.
    setAttribute(Qt::WA_DeleteOnClose);
    ui->setupUi(this);
    setButtonIcon(ui->pb_help, icons::help());
    ui->pb_help->setMinimumSize(ui->pb_help->iconSize());
    setupHelpButton(ui->pb_ignoredListHint);
    limitRows(ui->le_command, commandRows);
    limitRows(ui->le_ignoredList, ignoredListRows);

    connect(Themer::instance(), &Themer::updateLanguage, this, &CommandDialog::retranslateUi);
    connect(ui->pb_ok, &QPushButton::clicked, this, &CommandDialog::onOK);
    connect(ui->pb_cancel, &QPushButton::clicked, this, &CommandDialog::close);
    connect(ui->pb_test, &QPushButton::clicked, this, &CommandDialog::testCmd);
    connect(ui->pb_remove, &QPushButton::clicked, this, &CommandDialog::remove);
    connect(ui->pb_help, &QPushButton::clicked, this, &explainCommands);
    connect(ui->le_command, &MultiRowLineEdit::textChanged, this, &CommandDialog::validateInput);

    ui->pb_presets->setMenu(m_presetsMenu);
    setupPresets();
    ui->lb_status->setVisible(kind == UserCommand);
    ui->pb_test->setVisible(kind == HotkeyCommand);
    ui->formLayout->setRowVisible(ui->hlayout_ignoreList, kind == HotkeyCommand);
    ui->formLayout->setRowVisible(ui->hlayout_remove, removable);
    setMinimumWidth(int(width() * uiScale));
    // Only after the rows are hidden, so that the size leaves no gap for them. The placement below
    // then works with the new size.
    resize(sizeHint());
    placeBesideParentWindow(this, parent);
}

// Defined here because the unique_ptr needs the complete Ui_commanddialog, which the header only
// declares.
CommandDialog::~CommandDialog() = default;

// The name is kept before retranslateUi runs, as the window title is made from it. With an empty
// name the title stays that of the form.
void CommandDialog::setFields(const QString &name, const QString &command, const QString &ignoredList)
{
    m_editedName = name;
    ui->le_name->setText(name);
    ui->le_command->setPlainText(command);
    ui->le_ignoredList->setPlainText(ignoredList);
    retranslateUi();
}

void CommandDialog::retranslateUi()
{
    ui->retranslateUi(this);
    if (!m_editedName.isEmpty())
        setWindowTitle(tr("Edit command: %1").arg(m_editedName));
    setupPresets();
}

// Each entry carries translated text, so the menu is emptied and filled again. Each preset is a
// list of at least two strings, the command and then its title.
void CommandDialog::setupPresets()
{
    clearMenuDeep(m_presetsMenu);
    const QList<QStringList> presets = m_kind == HotkeyCommand ? commandTemplates() : commandPresets();
    for (const QStringList &preset : presets)
        addPresetAction(preset.at(0), preset.at(1));
    m_presetsMenu->addSeparator();
    if (m_kind == HotkeyCommand)
        addCommandMenus();
    m_presetsMenu->addAction(tr("Commands explained"), this, &explainCommands);
}

void CommandDialog::addPresetAction(const QString &command, const QString &title)
{
    // An entry without a command marks a dividing line between groups of presets.
    if (command.isEmpty()) {
        m_presetsMenu->addSeparator();
        return;
    }
    m_presetsMenu->addAction(title, this, [this, command, title] {
        ui->le_name->setText(title);
        ui->le_command->setPlainText(command);
    });
}

// For what no preset does: every command, and the options of the one that stands in the field
void CommandDialog::addCommandMenus()
{
    const QList<CommandHelp> help = commandHelp();
    QMenu *commands = m_presetsMenu->addMenu(tr("All commands"));
    for (const CommandHelp &each : help) {
        // With the field cleared first, appendWord puts the command at the start instead of behind
        // the old text.
        commands->addAction(each.command, this, [this, each] {
            ui->le_command->clear();
            appendWord(each.command);
        });
    }

    QMenu *options = m_presetsMenu->addMenu(tr("Add an option"));
    // The options depend on what the field holds at that moment, so they are looked up at each
    // opening. This listens to the outer menu because a submenu that is still disabled could not
    // be opened to fill itself. As options is the context, the connection ends with that submenu.
    connect(m_presetsMenu, &QMenu::aboutToShow, options, [this, options, help] {
        // With fewer than two words value(1) gives an empty string, where at(1) would be out of
        // range.
        const QString word = argumentsOfCommand(ui->le_command->toPlainText()).value(1);
        const auto isMeant = [&word](const CommandHelp &each) { return each.command.section(' ', 0, 0) == word; };
        const auto found = std::find_if(help.begin(), help.end(), isMeant);
        options->clear();
        if (found != help.end()) {
            for (const QString &option : found->options)
                options->addAction(option, this, [this, option] { appendWord(option); });
        }
        options->setEnabled(!options->isEmpty());
    });
}

// The values behind it are left to the user.
void CommandDialog::appendWord(const QString &usage)
{
    // Only the first word of the usage is inserted. With "a b" in the field, the usage "--x N"
    // gives "a b --x " with the cursor behind the space, ready for the value; a plain "--x" gets
    // no space.
    const QString former = ui->le_command->toPlainText().trimmed();
    const QString word = usage.section(' ', 0, 0);
    ui->le_command->setPlainText(former.isEmpty() ? word : former + ' ' + word);
    // setPlainText leaves the cursor at the start, so without this the space would land in front
    // of the text.
    ui->le_command->moveCursor(QTextCursor::End);
    ui->le_command->insertPlainText(usage == word ? QString() : QStringLiteral(" "));
    ui->le_command->setFocus();
}

void CommandDialog::validateInput()
{
    // Spaces alone count as empty and get a blank icon instead of a verdict.
    const QString command = ui->le_command->toPlainText().trimmed();
    if (command.isEmpty())
        setLabelIcon(ui->lb_status, icons::blank());
    else
        showVerdict(ui->lb_status, isKeyCommand(command));
}

// Runs the text as it stands in the field, before anything is handed to the caller.
void CommandDialog::testCmd() { runCommand(ui->le_command->toPlainText(), CMD_TRIGGER_SOURCE::TestRun); }

// A missing name or command brings a warning and leaves the dialog open with its input. Otherwise
// the result is sent before the dialog closes.
void CommandDialog::onOK()
{
    const QString name = ui->le_name->text();
    const QString command = ui->le_command->toPlainText();
    if (name.isEmpty()) {
        QMessageBox::warning(this, tr("No name"), tr("Give the command a name first."));
    } else if (command.isEmpty()) {
        QMessageBox::warning(this, tr("No command"), tr("Enter a command, or choose one of the presets."));
    } else {
        emit commandReady(name, command.trimmed(), ui->le_ignoredList->toPlainText());
        close();
    }
}

void CommandDialog::remove()
{
    // Asks with the name given to setFields, even if the name field has been edited since.
    if (!askConfirmation(tr("Remove command"), tr("Remove \"%1\" and its key?").arg(m_editedName), {}, {},
                         QMessageBox::No, this))
        return;
    close();
    // Still possible after close, since the deletion waits until control is back in the event
    // loop.
    emit commandRemoved();
}
