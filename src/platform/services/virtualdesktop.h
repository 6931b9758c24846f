#pragma once

#include <QObject>

class QWidget;

// Places windows on the desktops of the session. Negative desktop numbers mean all desktops.
class VirtualDesktop : public QObject
{
    Q_OBJECT

public:
    static VirtualDesktop *instance();

    virtual int desktopCount() = 0;
    virtual int currentDesktop() = 0;
    virtual bool setWindowDesktop(QWidget *window, int desktop) = 0;
    virtual bool canLeaveDesktops(QWidget *window) = 0; // else it is on all of them, whatever is asked for
    virtual int isWindowOnAllDesktops(QWidget *window) = 0;
    virtual bool pinWindow(QWidget *window) = 0;
    virtual bool unpinWindow(QWidget *window) = 0;

protected:
    explicit VirtualDesktop(QObject *parent);
};
