#include "platform/services/windowroles.h"
#include "platform/x11/x11helpers.h"

#include <QTest>
#include <QWidget>

class TestWindowRoles : public QObject
{
    Q_OBJECT

private slots:
    // The window manager may be taking the window over, and misses it.
    void tellsAgainWhatIsChangedWhileTheWindowAppears()
    {
        QWidget window;
        window.resize(200, 100);
        WindowRoles::instance()->leaveOutOfTaskbar(&window);
        for (const int desktop : {-1, 0, -1}) {
            window.show();
            WindowRoles::instance()->setDesktop(&window, desktop);
            QTRY_COMPARE(desktopOf(window), desktop);
            QTRY_VERIFY(hasNetWmState(window.winId(), "_NET_WM_STATE_SKIP_TASKBAR"));
            window.hide();
        }
        window.show(); // the window manager has forgotten it
        QTRY_VERIFY(isTakenOver(&window));
        QTRY_COMPARE(desktopOf(window), -1);
        QTRY_VERIFY(hasNetWmState(window.winId(), "_NET_WM_STATE_SKIP_TASKBAR"));
    }

private:
    static std::optional<int> desktopOf(const QWidget &window)
    {
        const auto values = readWindowProperty32(x11Display(), window.winId(), "_NET_WM_DESKTOP", 1);
        return values && !values->isEmpty() && isTakenOver(&window) ? std::optional(int(values->first()))
                                                                    : std::nullopt;
    }
};

QTEST_MAIN(TestWindowRoles)
#include "tst_windowroles.moc"
