#pragma once

#include <QElapsedTimer>
#include <QObject>
#include <QTimer>
#include <QWidget>

class QMouseEvent;

// Gives the keyboard to a window that no window manager looks after. Wayland desktops don't do it by themselves, and
// each needs its own detour. The window owns it.
class KeyboardHold : public QObject
{
    Q_OBJECT

public:
    explicit KeyboardHold(QWidget *window);

    void take();               // the window is shown
    void takeWithPointer();    // where the desktop gives it to no such window: while the pointer is above the program
    void giveBack(WId former); // 0: to the window under the pointer
    static bool isGivenBackHidden();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void takeFromWindowManager();
    void takeFromGnome();
    void takeThroughHelper();
    void followHelper();
    void followDeactivation();
    void takeBack();
    void followPointer();
    void followToMonitor(const QMouseEvent *move);
    void letGo();
    void grab();
    void release();

    QWidget *m_window;
    QWidget *m_helper = nullptr; // a child window
    bool m_isHeld = false;
    bool m_endsWithPointer = false;
    bool m_isMenuOpen = false; // when the pointer was last looked for
    QElapsedTimer m_sinceGrab; // with the present helper
    QTimer m_pointerWatch;     // runs while the pointer is outside the window
    const QScreen *m_lastMonitor = nullptr;
};
