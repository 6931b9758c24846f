#include "ui/windows/messageboxes.h"

#include "settings/settings.h"

#include <QCheckBox>
#include <QCoreApplication>
#include <QPointer>

void showInfoBox(const QString &text)
{
    const QPointer<QMessageBox> box = new QMessageBox;
    box->setWindowFlags(Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint |
                        Qt::WindowCloseButtonHint);
    box->setIcon(QMessageBox::Information);
    box->setWindowTitle("Corvella");
    box->setText(text);
    box->exec();
    delete box;
}

bool askConfirmation(const QString &title, const QString &text, const QString &informativeText,
                     const QString &settingsKey, QMessageBox::StandardButton defaultButton, QWidget *parent)
{
    if (!settingsKey.isEmpty() && !Settings::instance()->value(settingsKey).toBool())
        return true;

    const bool isYesNo = defaultButton == QMessageBox::Yes || defaultButton == QMessageBox::No;
    const QMessageBox::StandardButtons buttons =
        isYesNo ? QMessageBox::Yes | QMessageBox::No : QMessageBox::Ok | QMessageBox::Cancel;
    // On the heap, since the parent may be closed by a hotkey while the question is open.
    const QPointer<QMessageBox> box = new QMessageBox(QMessageBox::Question, title, text, buttons, parent);
    Qt::WindowFlags flags = Qt::Dialog | Qt::MSWindowsFixedSizeDialogHint;
    box->setWindowFlags(parent ? flags : flags | Qt::WindowStaysOnTopHint);
    box->setDefaultButton(defaultButton);
    box->setInformativeText(informativeText);
    if (!settingsKey.isEmpty())
        box->setCheckBox(new QCheckBox(QCoreApplication::translate("Corvella", "Don't ask again")));

    const int answer = box->exec();
    if (!box)
        return false;
    const bool isConfirmed = answer == QMessageBox::Ok || answer == QMessageBox::Yes;
    if (isConfirmed && box->checkBox() && box->checkBox()->isChecked())
        Settings::instance()->setValue(settingsKey, false);
    delete box;
    return isConfirmed;
}
