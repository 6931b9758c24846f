#include "controller/menuentries.h"

#include "ui/widgets/cvmenu.h"

#include <QAction>
#include <QHash>

namespace {

class EntryAction : public QAction
{
public:
    EntryAction(const MenuEntry &entry, QMenu *menu) : QAction(menu)
    {
        setSeparator(entry.text.isEmpty());
        setShortcutContext(Qt::WidgetShortcut);
        if (!entry.entries.isEmpty()) {
            auto *subMenu = new CvMenu(menu);
            setMenu(subMenu);
            if (entry.setUp)
                entry.setUp(subMenu);
        }
        connect(this, &QAction::triggered, this, [this] {
            if (const auto command = run) // the entry may be gone before the command ends
                command();
        });
    }

    void show(const MenuEntry &entry)
    {
        run = entry.run;
        setText(entry.text);
        setEnabled(entry.isEnabled);
        setShortcut(entry.shortcut);
        setCheckable(entry.checked.has_value());
        setChecked(entry.checked.value_or(false));
        if (menu())
            showEntries(menu(), entry.entries);
    }

    std::function<void()> run;
};

QString uniqueId(const QString &id, int number) { return QStringLiteral("%1 #%2").arg(id).arg(number); }

// Two hotkeys may have the same command, and separators have no id of their own.
QStringList uniqueIds(const QList<MenuEntry> &entries)
{
    QStringList ids;
    QHash<QString, int> counts;
    for (const MenuEntry &entry : entries)
        ids << uniqueId(entry.id, ++counts[entry.id]);
    return ids;
}

} // namespace

void showEntries(QMenu *menu, const QList<MenuEntry> &entries)
{
    const QStringList ids = uniqueIds(entries);
    QHash<QString, EntryAction *> actions;
    for (QAction *action : menu->actions()) {
        const QString id = action->objectName();
        if (ids.contains(id)) {
            actions.insert(id, static_cast<EntryAction *>(action));
            continue;
        }
        menu->removeAction(action);
        if (action->menu())
            action->menu()->deleteLater(); // the click that leads here may come from it
        action->deleteLater();
    }
    for (int i = 0; i < entries.size(); ++i) {
        EntryAction *action = actions.value(ids.at(i));
        if (!action) {
            action = new EntryAction(entries.at(i), menu);
            action->setObjectName(ids.at(i));
        }
        action->show(entries.at(i));
        if (QAction *inPlace = menu->actions().value(i); inPlace != action)
            menu->insertAction(inPlace, action);
    }
}

void refreshEntry(QMenu *menu, const MenuEntry &entry)
{
    for (QAction *action : menu->actions()) {
        if (action->objectName() == uniqueId(entry.id, 1))
            static_cast<EntryAction *>(action)->show(entry);
    }
}
