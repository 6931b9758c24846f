#pragma once

#include <QAbstractNativeEventFilter>
#include <QHash>
#include <QObject>
#include <QPointer>

#include <optional>

class QWidget;

// What the program's windows are for the desktop: whether the taskbar lists them, on which virtual desktops they are
// and what they lie above. A window manager misses what is told while it takes a window over, and forgets everything
// when the window goes. So it is told each time before the window appears, and again once it has been taken over.
class WindowRoles : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    static WindowRoles *instance();

    void leaveOutOfTaskbar(QWidget *window);
    void setDesktop(QWidget *window, int number); // negative: all of them

    // Lets the window be anywhere and of any size. KWin pushes other windows into the screen and makes large ones fill
    // it. Windows placed freely lie above all others of the program, and above programs that fill the screen.
    void setPlacedFreely(QWidget *window, bool on);
    // None of the others is placed freely while this one is shown and isn't: they would lie above it.
    void keepOthersBelow(const QWidget *window) { m_highest = window; }

    // KWin minimizes a parent together with its modal dialog, and only the taskbar could bring it back. One without a
    // parent counts as part of all windows there, and afterwards a pinned image would get the keyboard.
    void keepApartFromOthers(QWidget *dialog);

    // The toolbar of a pinned window lies above other programs only when the window does. Hides it.
    void stackToolBar(QWidget *bar, bool isTopmost);

    // Above the others that are told of here. Wayland desktops only lay a window above others when it appears, unless
    // they manage it; the X server would give it clicks on what covers it. While a mouse button is down it stays where
    // it is: it would never get the release.
    void raise(QWidget *window);
    bool isCovered(const QWidget *window) const; // by one of them, and the desktop doesn't raise it by itself

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    struct Role
    {
        bool isInTaskbar = true;
        std::optional<int> desktop; // else the one that it appears on
        std::optional<bool> isFree; // else what its flags make of it
        bool isTakenOver = false;   // by the window manager
        bool isRaised = false;      // since it appeared
        bool hasOwnState = false;   // its parent isn't minimized with it
        bool isAlone = false;       // a dialog without a parent
        quint64 appearance = 0;     // the later the higher
    };

    explicit WindowRoles(QObject *parent);
    Role &roleOf(QWidget *window);
    bool isHighestFree() const;
    bool isFree(const QWidget *window) const;
    void tellLayer(QWidget *window) const;
    void updateLayer(QWidget *window) const;
    void updateLayers() const;
    void tellOfAll(QWidget *window);
    void review(QWidget *window);

    unsigned long m_stateAtom = 0;
    unsigned long m_typeAtom = 0;
    QHash<const QWidget *, Role> m_roles;
    quint64 m_appearances = 0;
    QPointer<const QWidget> m_highest;
};
