#pragma once

#include <QMenu>
#include <QWidget>

class InvisibleWindow : public QWidget
{
};

// On Wayland a click on another program isn't seen here and leaves a menu open, and the keys go on to that program. An
// invisible window below the menu gets both. The menu owns it.
class MenuBackdrop : public QObject
{
public:
    static void addTo(QMenu *menu);

protected:
    bool eventFilter(QObject *menu, QEvent *event) override;

private:
    explicit MenuBackdrop(QMenu *menu);
    void show();
    void hide();

    InvisibleWindow m_window;
};
