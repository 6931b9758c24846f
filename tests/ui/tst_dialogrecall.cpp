#include "support/desktop.h"
#include "ui/windows/dialogrecall.h"
#include "ui/windows/openwindows.h"

#include <QApplication>
#include <QDialog>
#include <QTest>

class TestDialogRecall : public QObject
{
    Q_OBJECT

private slots:
    void clickOnABlockedWindowBringsTheDialogBack()
    {
        new DialogRecall(qApp);
        QWidget window;
        window.setGeometry(100, 100, 200, 100);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window));
        QDialog dialog;
        dialog.setModal(true);
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        dialog.showMinimized();
        QTRY_VERIFY(OpenWindows::instance()->areas().size() == 1);

        const QPoint point = window.geometry().center();
        xdotool({"mousemove", QString::number(point.x()), QString::number(point.y()), "click", "1"});
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        QVERIFY(!dialog.isMinimized());
    }
};

QTEST_MAIN(TestDialogRecall)
#include "tst_dialogrecall.moc"
