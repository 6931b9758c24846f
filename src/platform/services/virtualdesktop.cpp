#include "platform/services/virtualdesktop.h"

#include <QCoreApplication>

// Where placing windows is left to the window manager: two desktops, so that the choice between one and all of them
// is offered.
class VirtualDesktop_linux : public VirtualDesktop
{
    Q_OBJECT

public:
    explicit VirtualDesktop_linux(QObject *parent) : VirtualDesktop(parent) {}

    int desktopCount() override { return 2; }
    int currentDesktop() override { return 0; }
    bool setWindowDesktop(QWidget *window, int desktop) override
    {
        if (desktop < 0)
            pinWindow(window);
        else
            unpinWindow(window);
        return true;
    }
    int isWindowOnAllDesktops(QWidget *) override { return 1; }
    bool pinWindow(QWidget *) override { return true; }
    bool unpinWindow(QWidget *) override { return true; }
};

VirtualDesktop::VirtualDesktop(QObject *parent) : QObject(parent) {}

VirtualDesktop *VirtualDesktop::instance()
{
    static auto *const virtualDesktop = new VirtualDesktop_linux(QCoreApplication::instance());
    return virtualDesktop;
}

#include "virtualdesktop.moc"
