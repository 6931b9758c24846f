#pragma once

#include <QKeySequenceEdit>
#include <QStringList>
#include <memory>

class GlobalShortcut;
class QLabel;
class QLineEdit;

// Edits one key combination. When it is shared with a hotkey, it also shows whether that one holds its keys.
class ShortcutEdit : public QKeySequenceEdit
{
    Q_OBJECT

public:
    explicit ShortcutEdit(QWidget *parent = nullptr);
    ~ShortcutEdit() override;

    int nativeCode = 0; // modifiers | scan code, valid only inside keySequenceChangedByInput

    // The hotkey keeps its keys when the editor goes. What is typed reaches it through the settings.
    void share(const std::shared_ptr<GlobalShortcut> &hotkey);
    const std::shared_ptr<GlobalShortcut> &hotkey() const { return m_hotkey; }

    QString text() const;
    void setStatus(bool isAccepted, const QString &text); // for keys that aren't those of a hotkey

signals:
    void keySequenceChangedByInput(const QKeySequence &sequence);

public slots:
    void retranslateUi();
    void updateIconLater();

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void adoptLineEdit();
    void onTextChanged(const QString &text);
    void followHotkey();
    void updateIcon();
    void updateIcon(bool registered);
    void showStatus();

    QLabel *m_iconLabel;
    QLineEdit *m_lineEdit = nullptr;
    std::shared_ptr<GlobalShortcut> m_hotkey;
};
