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
            QTRY_VERIFY(isKnownOn(desktop, window));
            window.hide();
        }
        window.show(); // the window manager has forgotten it
        QTRY_VERIFY(isKnownOn(-1, window));
    }

private:
    // While the window manager takes the window over, its properties may be right for a moment.
    static bool isKnownOn(int desktop, const QWidget &window)
    {
        const auto isTold = [&] {
            const auto values = readWindowProperty32(x11Display(), window.winId(), "_NET_WM_DESKTOP", 1);
            return isTakenOver(&window) && values == QList{quint32(desktop)} &&
                   hasNetWmState(window.winId(), "_NET_WM_STATE_SKIP_TASKBAR");
        };
        return isTold() && hasWindowManagerHeard() && isTold();
    }

    // all that it was told until now
    static bool hasWindowManagerHeard()
    {
        const WId question = createQuestionWindow();
        askWindowManager(question);
        const bool isAnswered = QTest::qWaitFor([question] {
            const auto answer = readWindowProperty32(x11Display(), question, "_NET_FRAME_EXTENTS", 4);
            return answer && !answer->isEmpty();
        });
        closeUnseenWindow(question);
        return isAnswered;
    }
};

QTEST_MAIN(TestWindowRoles)
#include "tst_windowroles.moc"
