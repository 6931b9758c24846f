#pragma once

#include <QKeySequenceEdit>
#include <QStringList>
#include <memory>

class GlobalShortcut;
class QLabel;
class QLineEdit;

// Edits one key combination. With setGlobal(true) it also holds the combination on the whole desktop, shows
// beside it whether that worked and sends its command when the keys are pressed.
class ShortcutEdit : public QKeySequenceEdit
{
    Q_OBJECT

public:
    explicit ShortcutEdit(QWidget *parent = nullptr);
    ~ShortcutEdit() override;

    QString command;    // sent with activated(); set by the owner
    int nativeCode = 0; // modifiers | scan code, valid only inside keySequenceChangedByInput

    void setGlobal(bool on);
    QString text() const;
    bool isShortcutValid() const; // the last registration succeeded
    bool releaseShortcut();
    bool isRegistrable() const; // false while suspended
    void setRegistered(bool on);
    void setLive(bool on);
    void setIgnoredList(const QString &text);
    QString ignoredList() const;
    QStringList ignoredApplications() const;
    void applyShortcut();
    void updateIcon();
    void updateIcon(bool registered);

signals:
    void activated(const QString &cmd);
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
    void onSequenceChanged(const QKeySequence &sequence);
    void showStatus(const QString &status);

    QLabel *m_iconLabel;
    QLineEdit *m_lineEdit = nullptr;
    std::unique_ptr<GlobalShortcut> m_global;
    bool m_registrable = true;
};
