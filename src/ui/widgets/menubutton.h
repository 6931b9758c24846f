#pragma once

#include "ui/widgets/wheelablebutton.h"

#include <QTimer>

class DropdownArrowStyle;

// A button with a menu below it, which can open when the mouse enters and close
// soon after it has left both. The owner installs the button as event filter on
// the menu, and on widgets whose wheel it is to take: such a widget may name the
// slider that the wheel moves in its property "WheelProxy".
class MenuButton : public WheelableButton
{
    Q_OBJECT

public:
    enum ArrowKind { BottomRightArrow = 0, TopRightCorner = 1 };

    explicit MenuButton(QWidget *parent = nullptr);

    bool showMenuOnHover = false;
    bool autoCloseMenu = false; // only with showMenuOnHover
    Qt::Alignment menuAlignment = Qt::AlignLeft;
    QPoint menuOffset;

    void setArrow(const QColor &color, const QPoint &offset = {}); // transparent: none
    void setArrowKind(int kind);

    bool eventFilter(QObject *watched, QEvent *event) override;

protected:
    bool event(QEvent *event) override;

private:
    void enterHover();
    void startWatch();
    void watchPointer();
    bool filterWheel(QObject *watched, QWheelEvent *event);
    bool filterMenuEvent(QEvent *event);
    bool passPressOn(const QMouseEvent *press);
    void placeMenu();

    bool m_hovered = false;
    bool m_openedByHover = false; // and not pressed since
    QTimer m_autoCloseTimer{this};
    DropdownArrowStyle *m_arrowStyle;
    int m_autoCloseCountdown = 0;
    int m_proxyWheelAccumulator = 0;
};
