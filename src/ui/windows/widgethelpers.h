#pragma once

#include <QVariant>

class QComboBox;
class QLabel;
class QMenu;
class QTextEdit;

// Clears the menu and deletes its sub-menus, which QMenu::clear leaves alive.
void clearMenuDeep(QMenu *menu);

void setComboBoxItemDisabled(QComboBox *box, int row, bool disabled);
void setComboBoxItemDisabledByData(QComboBox *box, const QVariant &data, bool disabled);
bool isComboBoxItemEnabled(const QComboBox *box, int row);

void showVerdict(QLabel *label, bool isGood); // a green tick or a red cross

// Makes the edit wide enough for its longest line.
void fitTextEditToContent(QTextEdit *edit);

void quitApplication(bool immediately);
