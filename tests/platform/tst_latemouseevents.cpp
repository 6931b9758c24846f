/*
 * Presses the mouse on a real X11 window, moves it and hides the window before the program has
 * read that move. The test object is also the window's event filter, which counts presses and
 * moves without swallowing them.
 */
#include "platform/x11/latemouseevents.h"

#include "support/desktop.h"

#include <QApplication>
#include <QMouseEvent>
#include <QProcess>
#include <QTest>
#include <QWindow>

class TestLateMouseEvents : public QObject
{
    Q_OBJECT

private slots:
    void aWindowThatDisappearsDuringADragGetsNoMoreOfIt()
    {
        LateMouseEvents filter(qApp);
        QWidget window(nullptr, Qt::X11BypassWindowManagerHint);
        window.setGeometry(100, 100, 200, 200);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window));
        window.windowHandle()->installEventFilter(this);
        xdotool({"mousemove", "150", "150", "mousedown", "1"});
        QTRY_COMPARE(m_presses, 1);

        // Only moves from here on count, since the one before the press was delivered rightly.
        m_moves = 0;
        QProcess::execute("xdotool", {"mousemove", "180", "170"}); // it is still to be read
        window.hide();
        xdotool({"mouseup", "1"});
        // Queued events need time to arrive, or zero moves would prove nothing.
        QTest::qWait(50);
        QCOMPARE(m_moves, 0);
    }

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        m_presses += event->type() == QEvent::MouseButtonPress;
        m_moves += event->type() == QEvent::MouseMove;
        return false;
    }

private:
    int m_presses = 0;
    int m_moves = 0;
};

QTEST_MAIN(TestLateMouseEvents)
#include "tst_latemouseevents.moc"
