#pragma once

#include <QKeySequence>
#include <QList>
#include <functional>
#include <optional>

class QMenu;

// What a menu is to show. An entry without a text is a separator.
struct MenuEntry
{
    QString id; // the same command in every state of the menu
    QString text;
    std::function<void()> run;
    QKeySequence shortcut;              // is only shown
    std::optional<bool> checked;        // checkable when it is given
    QList<MenuEntry> entries;           // of a sub-menu
    std::function<void(QMenu *)> setUp; // of a new sub-menu
    bool isEnabled = true;
};

// Changes the menu only where it differs. A panel that shows the menu by itself has read it before, and what a user
// clicks there must still exist.
void showEntries(QMenu *menu, const QList<MenuEntry> &entries);

// Shows the new state of one entry, also while the menu is open.
void refreshEntry(QMenu *menu, const MenuEntry &entry);
