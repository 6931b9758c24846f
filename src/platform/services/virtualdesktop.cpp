/*
 * Translates the desktop interface into wishes kept by WindowRoles: pinning and unpinning both end
 * in moveTo(), which hands over a desktop number.
 */
#include "platform/services/virtualdesktop.h"

#include "platform/services/windowroles.h"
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
        // Only the sign counts: -1 pins the window, while 0 and 3 both put it on the desktop that
        // is current at the moment of the call.
        return desktop < 0 ? pinWindow(window) : unpinWindow(window);
    }
    bool canLeaveDesktops(QWidget *window) override { return canMoveToDesktop(window); }
    int isWindowOnAllDesktops(QWidget *) override { return 1; }
    bool pinWindow(QWidget *window) override { return moveTo(allDesktops, window); }
    bool unpinWindow(QWidget *window) override { return moveTo(currentDesktopNumber(), window); }

private:
    static constexpr int allDesktops = -1;

    static bool moveTo(int desktop, QWidget *window)
    {
        WindowRoles::instance()->setDesktop(window, desktop);
        // True means that the wish is recorded. A visible window is moved at once, a hidden one
        // when it is next shown.
        return true;
    }
};

VirtualDesktop::VirtualDesktop(QObject *parent) : QObject(parent) {}

VirtualDesktop *VirtualDesktop::instance()
{
    static auto *const virtualDesktop = new VirtualDesktop_linux(QCoreApplication::instance());
    return virtualDesktop;
}

#include "virtualdesktop.moc"
