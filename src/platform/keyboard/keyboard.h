#pragma once

#include "platform/keyboard/earlykeys.h"

#include <QDeadlineTimer>
#include <QPointer>
#include <QTimer>
#include <QWidget>
#include <QWindow>

// The keyboard, as those of the program's windows have it that a window manager doesn't look after, or not soon enough:
// the capture, pinned images, the window below a menu. One of them has it at a time. A window says that it wants the
// keyboard and that it is done; what a desktop needs for that is known by the class that is made for it.
class Keyboard : public QObject
{
    Q_OBJECT

public:
    enum class Use {
        Capture, // keeps it, whatever opens meanwhile
        Pin,     // until the user turns to something else
        Menu,    // the window below it, while it is open
    };

    static Keyboard *instance(); // that of this desktop

    // What a window has to be to get the keyboard
    virtual Qt::WindowFlags captureFlags() const { return pinFlags(true); }
    virtual Qt::WindowFlags pinFlags(bool isTopmost) const;

    // Before the window of a capture is there. Not before its picture has been taken: programs show whether they have
    // the keyboard, and close their menus without it.
    void takeEarly(QWidget *window);
    void take(QWidget *window, Use use); // which is shown
    void adopt(QWidget *pin);            // which has it without having asked: the desktop chose it
    void giveBack(QWidget *window);      // before it disappears; nothing if another one has the keyboard by now
    virtual void reviewSoon() {}         // the user may have turned away
    virtual bool isWith(const QWidget *window) const { return window->isActiveWindow(); }
    // When a clicked window takes it. Activated by the press, it would get no release on Wayland.
    virtual QEvent::Type takingClick() const { return QEvent::MouseButtonRelease; }
    virtual bool isLossSeen() const { return true; } // when another program gets it

signals:
    void escapedEarly();   // the user doesn't want the capture that is yet to come
    void otherActivated(); // the capture keeps the keyboard all the same, and sees no loss

protected:
    // A window manager moves the keyboard in several steps, and tells nobody which one is the last.
    static constexpr int settlingTime = 100; // ms

    Keyboard();
    QWidget *owner() const { return m_owner; }
    Use use() const { return m_use; }
    static bool isUnmanaged(const QWidget *window); // by a window manager
    virtual QWidget *activeOwner() const;           // gets it back after a capture
    bool eventFilter(QObject *watched, QEvent *event) override;

    virtual void give(QWidget *window, bool isNew) = 0; // new: it wasn't the owner before
    virtual void release(QWidget *window) = 0;
    virtual void takeFromDialog() { giveToOwner(false); } // one of the owner's, which the user is done with
    virtual void resume();                                // the owner, once the window above it is gone
    void regain();                                        // for the capture, when another window got it
    virtual void giveEarly(WId) {}                        // to the window of the early keys
    virtual void endEarly();
    void regainSoon() { m_regaining.start(); }
    // On Wayland the desktop may send the keys to another program than the framework thinks.
    static bool isActiveForDesktop(const QWidget *window);
    EarlyKeys *earlyKeys() { return &m_earlyKeys; }

private:
    static bool hasKeyboard(const QWidget *window);
    void heedEarlyEscape();
    void setOwner(QWidget *window);
    void giveToOwner(bool isNew);

    QPointer<QWidget> m_owner;
    QPointer<QWidget> m_ownerBefore; // a pinned image below the capture
    EarlyKeys m_earlyKeys;
    QPointer<QWidget> m_expected; // the capture that they are for
    QPointer<QWidget> m_next;     // one that came up meanwhile
    Use m_use = Use::Pin;
    bool m_isLent = false; // to a dialog
    QWindow m_otherWindow; // is never shown
    QTimer m_regaining;
    int m_regained = 0; // times
    QDeadlineTimer m_insisting; // the window that it was regained from
};
