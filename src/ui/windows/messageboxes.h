#pragma once

#include <QMessageBox>
#include <QString>

class QWidget;

void showInfoBox(const QString &text);

// Asks a question; true for Yes or OK. With a settings key the user can switch the
// question off for good, and it then counts as confirmed.
bool askConfirmation(const QString &title, const QString &text, const QString &informativeText,
                     const QString &settingsKey, QMessageBox::StandardButton defaultButton, QWidget *parent);
