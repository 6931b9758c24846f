#pragma once

#include "preferences/commanddialog.h"

#include <QPointer>
#include <QWidget>

class QLabel;
class QPushButton;
class ShortcutEdit;

// A command on its page: the button that opens its dialog, its name and what explains it. The editor of its key stands
// beside it. Owned by the page.
class HotkeyRow : public QWidget
{
    Q_OBJECT

public:
    struct Command
    {
        QString name; // not translated
        QString text;
        QString ignoredPrograms;
    };

    explicit HotkeyRow(CommandDialog::Kind kind);
    ~HotkeyRow() override;

    ShortcutEdit *const edit;

    const Command &command() const { return m_command; }
    void setCommand(const Command &command, const QString &explanation = {});

signals:
    void edited(const HotkeyRow::Command &command);
    void removed();

private:
    void showTexts();
    void openDialog();

    const CommandDialog::Kind m_kind;
    QPushButton *m_editButton;
    QLabel *m_name;
    QPushButton *m_helpButton;
    QPointer<CommandDialog> m_dialog;
    Command m_command;
    QString m_explanation; // not translated
};
