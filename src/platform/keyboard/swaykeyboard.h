#pragma once

#include "platform/keyboard/keyboard.h"

#include <QElapsedTimer>

class QMouseEvent;

// sway and its like give the keyboard to any window that has just appeared, and back when it goes, but to none that
// asks for it. A small one that appears for that purpose gets the keys from there.
class SwayKeyboard : public Keyboard
{
    Q_OBJECT

public:
    SwayKeyboard();

    Qt::WindowFlags captureFlags() const override;
    Qt::WindowFlags pinFlags(bool isTopmost) const override;

protected:
    void give(QWidget *window, bool isNew) override;
    void release(QWidget *window) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void takeThroughHelper();
    void takeBack();
    void followDeactivation();
    void followPointer();
    void followToMonitor(const QMouseEvent *move);
    void setGrab(bool on);

    QPointer<QWidget> m_window;
    QPointer<QWidget> m_helper; // a child window
    bool m_isMenuOpen = false;  // when the pointer was last looked for
    QTimer m_pointerWatch;      // runs while the pointer is outside a pinned image
    const QScreen *m_lastMonitor = nullptr;
};
