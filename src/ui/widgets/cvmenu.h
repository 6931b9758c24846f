#pragma once

#include <QMenu>
#include <QSet>

// A menu whose entries may have context menus of their own, stay open when they are
// chosen and be triggered by Space.
class CvMenu : public QMenu
{
    Q_OBJECT

public:
    using QMenu::QMenu;

    QSet<QAction *> keepOpenActions; // choosing them leaves the menu open
    bool ignoreOutsideMoves = false; // the active entry stays when the pointer leaves

signals:
    void contextMenuRequested(const QPoint &pos, int index); // global; -1: no entry

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    bool m_contextMenuActive = false;
};

// Names that the user typed may hold the mark of a mnemonic.
QString asMenuText(QString text);
