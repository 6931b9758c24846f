#include "pins/groupswitcher.h"

#include "pins/imagegroups.h"
#include "ui/windows/menubackdrop.h"
#include "utils/system/screens.h"

#include <QGuiApplication>
#include <QScreen>
#include <QTimer>

GroupSwitcher::GroupSwitcher(ImageGroups *groups, QWidget *parent)
    : CvMenu(parent), m_groups(groups), m_timer(new QTimer(this))
{
    ignoreOutsideMoves = true;
    MenuBackdrop::addTo(this);
    connect(this, &QMenu::aboutToHide, this, &QObject::deleteLater);
    connect(m_timer, &QTimer::timeout, this, &GroupSwitcher::chooseWhenReleased);
    addGroups();
}

void GroupSwitcher::addGroups()
{
    const GroupList &list = m_groups->list();
    for (int i = 0; i < list.size(); ++i) {
        const ImageGroup &group = list.groups().at(i);
        const QString title = ImageGroups::groupDisplayTitle(group).replace('&', QLatin1String("&&"));
        QAction *action = addAction(QStringLiteral("%1 (%2)").arg(title, QString::number(group.pasterCount)));
        action->setCheckable(i == list.current());
        action->setChecked(i == list.current());
        connect(action, &QAction::triggered, m_groups,
                [groups = m_groups, id = group.id] { groups->switchToGroup(groups->list().indexOf(id)); });
    }
}

// Without a key that is held, it waits for a while after each move of the mark.
void GroupSwitcher::startTimer()
{
    constexpr int heldInterval = 50;
    constexpr int hoverTime = 1000;
    const bool isKeyHeld = QGuiApplication::queryKeyboardModifiers() != Qt::NoModifier;
    m_timer->start(isKeyHeld ? heldInterval : hoverTime);
    if (!isKeyHeld)
        connect(this, &QMenu::hovered, m_timer, qOverload<>(&QTimer::start));
}

void GroupSwitcher::popupInCenter()
{
    const QRect screen = screenNearestTo({0, 0})->geometry();
    popup(screen.center() - QPoint(sizeHint().width() / 2, sizeHint().height() / 2));
    setActiveAction(actions().at((m_groups->list().current() + 1) % actions().size()));
    startTimer();
}

void GroupSwitcher::markNext()
{
    const QList<QAction *> entries = actions();
    const int active = activeAction() ? int(entries.indexOf(activeAction())) : m_groups->list().current();
    setActiveAction(entries.at((active + 1) % entries.size()));
}

void GroupSwitcher::chooseWhenReleased()
{
    if (QGuiApplication::queryKeyboardModifiers() != Qt::NoModifier)
        return;
    m_timer->stop();
    QAction *chosen = activeAction();
    hide();
    if (chosen)
        chosen->trigger();
}
