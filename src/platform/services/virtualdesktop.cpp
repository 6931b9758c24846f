#include "platform/services/virtualdesktop.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

// Knows one desktop, the one that is looked at: a window is there or on all of them.
class VirtualDesktop_linux : public VirtualDesktop
{
    Q_OBJECT

public:
    explicit VirtualDesktop_linux(QObject *parent) : VirtualDesktop(parent) {}

    int desktopCount() override { return 1; }
    int currentDesktop() override { return 0; }
    bool setWindowDesktop(QWidget *window, int desktop) override
    {
        if (desktop < 0)
            pinWindow(window);
        else
            unpinWindow(window);
        return true;
    }
    bool canLeaveDesktops(QWidget *window) override { return canMoveToDesktop(window); }
    int isWindowOnAllDesktops(QWidget *) override { return 1; }
    bool pinWindow(QWidget *window) override { return moveWindowToDesktop(window, allDesktops); }
    bool unpinWindow(QWidget *window) override { return moveWindowToDesktop(window, currentDesktopNumber()); }

private:
    static constexpr int allDesktops = -1;
};

VirtualDesktop::VirtualDesktop(QObject *parent) : QObject(parent) {}

VirtualDesktop *VirtualDesktop::instance()
{
    static auto *const virtualDesktop = new VirtualDesktop_linux(QCoreApplication::instance());
    return virtualDesktop;
}

#include "virtualdesktop.moc"
