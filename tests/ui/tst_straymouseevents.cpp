/*
 * Checks with the real X11 pointer, moved by xdotool, that clicks and moves end up where they
 * should when a window is blocked or disappears. One StrayMouseEvents object, made before the
 * first case, serves both. The test object is itself an event filter that counts what reaches the
 * second window.
 */
#include "support/desktop.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/straymouseevents.h"

#include <QApplication>
#include <QDialog>
#include <QProcess>
#include <QTest>
#include <QWindow>

class TestStrayMouseEvents : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { new StrayMouseEvents(qApp); }

    void clickOnABlockedWindowBringsTheDialogBack()
    {
        QWidget window;
        window.setGeometry(100, 100, 200, 100);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window));
        QDialog dialog;
        dialog.setModal(true);
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        dialog.showMinimized();
        // Only the blocked window still covers something once the dialog is minimized; clicking
        // earlier could be too soon.
        QTRY_VERIFY(OpenWindows::instance()->areas().size() == 1);

        const QPoint point = window.geometry().center();
        xdotool({"mousemove", QString::number(point.x()), QString::number(point.y()), "click", "1"});
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        QVERIFY(!dialog.isMinimized());
    }

    void aWindowThatDisappearsDuringADragGetsNoMoreOfIt()
    {
        // No window manager moves or frames it, so 150, 150 is surely inside.
        QWidget window(nullptr, Qt::X11BypassWindowManagerHint);
        window.setGeometry(100, 100, 200, 200);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window));
        window.windowHandle()->installEventFilter(this);
        xdotool({"mousemove", "150", "150", "mousedown", "1"});
        QTRY_COMPARE(m_presses, 1);

        m_moves = 0;
        // No event loop runs until hide(), so the move waits in the queue for a window that is
        // then gone.
        QProcess::execute("xdotool", {"mousemove", "180", "170"}); // it is still to be read
        window.hide();
        xdotool({"mouseup", "1"});
        // That nothing comes can only be seen by waiting a little.
        QTest::qWait(50);
        QCOMPARE(m_moves, 0);
    }

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        m_presses += event->type() == QEvent::MouseButtonPress;
        m_moves += event->type() == QEvent::MouseMove;
        // Counts only; the window still gets its events.
        return false;
    }

private:
    int m_presses = 0;
    int m_moves = 0;
};

QTEST_MAIN(TestStrayMouseEvents)
#include "tst_straymouseevents.moc"
