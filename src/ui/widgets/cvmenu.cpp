#include "ui/widgets/cvmenu.h"

#include <QContextMenuEvent>
#include <QPointer>

void CvMenu::contextMenuEvent(QContextMenuEvent *event)
{
    const QPointer<CvMenu> self(this);
    m_contextMenuActive = true;
    emit contextMenuRequested(event->globalPos(), int(actions().indexOf(actionAt(event->pos()))));
    if (self)
        m_contextMenuActive = false;
}

// The entry stays active while its context menu is open.
void CvMenu::leaveEvent(QEvent *event)
{
    if (!m_contextMenuActive)
        QMenu::leaveEvent(event);
}

void CvMenu::mousePressEvent(QMouseEvent *event)
{
    const QPoint pos = event->position().toPoint();
    // Presses outside come with the position (0, 0) at times.
    const bool isInside = rect().contains(pos) && (!pos.isNull() || event->globalPosition().toPoint().isNull());
    if (event->button() == Qt::RightButton && isInside)
        return;
    QMenu::mousePressEvent(event);
}

void CvMenu::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() == Qt::RightButton)
        return;
    const QPointer<QAction> action = activeAction();
    if (!action || !action->isEnabled() || !keepOpenActions.contains(action)) {
        QMenu::mouseReleaseEvent(event);
        return;
    }
    action->setEnabled(false); // a disabled entry doesn't close the menu
    QMenu::mouseReleaseEvent(event);
    if (!action)
        return;
    action->setEnabled(true);
    action->activate(QAction::Trigger);
}

void CvMenu::mouseMoveEvent(QMouseEvent *event)
{
    if (!ignoreOutsideMoves || rect().contains(event->position().toPoint()))
        QMenu::mouseMoveEvent(event);
}

void CvMenu::keyPressEvent(QKeyEvent *event)
{
    const QPointer<CvMenu> self(this);
    QMenu::keyPressEvent(event);
    if (!self || event->key() != Qt::Key_Space || event->isAccepted())
        return;
    const QList<QAction *> entries = actions();
    const auto entry = std::find_if(entries.begin(), entries.end(),
                                    [](const QAction *action) { return action->text().endsWith("\tSpace"); });
    if (entry == entries.end())
        return;
    const QPointer<QAction> action(*entry);
    event->accept();
    close();
    if (action)
        action->trigger();
}

QString asMenuText(QString text) { return text.replace('&', "&&"); }
