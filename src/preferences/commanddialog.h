#pragma once

#include <QDialog>
#include <memory>

class QMenu;
class Ui_commanddialog;

// In which a command gets its name and its text. It stores nothing: whoever opened it takes the result.
class CommandDialog : public QDialog
{
    Q_OBJECT

public:
    enum Kind { HotkeyCommand = 1, UserCommand = 2 }; // a user command only works inside the program's own windows

    CommandDialog(QWidget *parent, Kind kind, bool removable);
    ~CommandDialog() override;

    void setFields(const QString &name, const QString &command, const QString &ignoredList);

signals:
    void commandReady(const QString &name, const QString &cmd, const QString &ignoredList);
    void commandRemoved();

private:
    void retranslateUi();
    void setupPresets();
    void addPresetAction(const QString &command, const QString &title);
    void addCommandMenus();
    void appendWord(const QString &usage);
    void validateInput();
    void testCmd();
    void onOK();
    void remove();

    const Kind m_kind;
    std::unique_ptr<Ui_commanddialog> ui;
    QMenu *m_presetsMenu;
    QString m_editedName; // of the command that is changed
};
