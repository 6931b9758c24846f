/*
 * Checks that the windows of the application can be put out of sight and brought back as they
 * were. hideOrRestoreTopLevelWindows(false) makes them fully transparent and lets input through,
 * but they stay shown for Qt; true gives them their earlier opacity and input back. Whether they
 * are hidden is one state for the whole application, so a case that hides them has to restore them
 * before it ends.
 */
#include "platform/x11/x11helpers.h"
#include "ui/windows/windowfade.h"
#include "ui/windows/windowhiding.h"

#include <QApplication>
#include <QDialog>
#include <QTest>

namespace {
// Q_OBJECT gives it a class name of its own; without that it would pass for a plain QWidget.
// Hiding is expected to leave it alone.
class ColorPicker : public QWidget
{
    Q_OBJECT
};
} // namespace

class TestWindowHiding : public QObject
{
    Q_OBJECT

private slots:
    void windowsComeBackAsTheyWere();
    void closedWindowIsForgotten();
    void windowHiddenMeanwhileStaysHidden();
    void windowsAreBackWhileTheDialogIsMinimized();
    void modalWindowsAreHidden();
};

void TestWindowHiding::windowsComeBackAsTheyWere()
{
    QWidget normal, translucent, clickThrough;
    ColorPicker picker;
    for (QWidget *window : QList<QWidget *>{&translucent, &clickThrough, &picker, &normal}) {
        window->show();
        QVERIFY(QTest::qWaitForWindowExposed(window));
    }
    translucent.setWindowOpacity(0.5);
    setTransparentForInput(&clickThrough, true);
    normal.activateWindow();
    QVERIFY(QTest::qWaitForWindowActive(&normal));

    hideOrRestoreTopLevelWindows(false);
    // If the second call saved the state again, it would keep an opacity of 0 as the one to
    // restore.
    hideOrRestoreTopLevelWindows(false); // changes nothing
    QVERIFY(areTopLevelWindowsHidden());
    QCOMPARE(normal.windowOpacity(), 0.0);
    QCOMPARE(translucent.windowOpacity(), 0.0);
    QCOMPARE(picker.windowOpacity(), 1.0);
    QVERIFY(isTransparentForInput(&normal));

    // Another window becomes active in the meantime. At the end the focus must still go to the one
    // that had it before the hiding.
    translucent.activateWindow();
    QVERIFY(QTest::qWaitForWindowActive(&translucent));
    hideOrRestoreTopLevelWindows(true);
    QVERIFY(!areTopLevelWindowsHidden());
    QTRY_COMPARE(normal.windowOpacity(), 1.0);
    // The window comes back in a fade, so its final opacity can be compared only when that is
    // over.
    QTRY_VERIFY(!opacityAnimatorOf(&translucent));
    QVERIFY(qAbs(translucent.windowOpacity() - 0.5) < 0.01);
    QVERIFY(!isTransparentForInput(&normal));
    // It let input through before it was hidden, so restoring must not take that away.
    QVERIFY(isTransparentForInput(&clickThrough));
    QTRY_COMPARE(QApplication::activeWindow(), &normal);
}

void TestWindowHiding::closedWindowIsForgotten()
{
    auto *window = new QWidget;
    window->show();
    hideOrRestoreTopLevelWindows(false);
    // The window dies while it is hidden; restoring must not touch it any more.
    delete window;
    hideOrRestoreTopLevelWindows(true);
    QVERIFY(!areTopLevelWindowsHidden());
}

void TestWindowHiding::windowHiddenMeanwhileStaysHidden()
{
    QWidget window;
    window.show();
    hideOrRestoreTopLevelWindows(false);
    window.hide();
    hideOrRestoreTopLevelWindows(true);
    // Restoring gives back opacity and input, but doesn't show a window that was hidden on
    // purpose.
    QVERIFY(window.isHidden());
    QCOMPARE(window.windowOpacity(), 1.0);
    QVERIFY(!isTransparentForInput(&window));
}

void TestWindowHiding::windowsAreBackWhileTheDialogIsMinimized()
{
    QWidget window;
    window.show();
    QVERIFY(QTest::qWaitForWindowExposed(&window));
    hideOrRestoreTopLevelWindows(false);
    QDialog dialog;
    dialog.setModal(true);
    // The second round shows that hiding works again after the windows have been back once.
    for (int round = 0; round < 2; ++round) {
        dialog.showNormal();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        QTRY_COMPARE(window.windowOpacity(), 0.0);
        QVERIFY(areTopLevelWindowsHidden());
        QVERIFY(isTransparentForInput(&window));

        // Minimizing the modal dialog brings the windows back, and showing it again hides them,
        // both without a call from here.
        dialog.showMinimized();
        QTRY_COMPARE(window.windowOpacity(), 1.0);
        QVERIFY(!areTopLevelWindowsHidden());
        QVERIFY(!isTransparentForInput(&window));
    }
    dialog.showNormal();
    QTRY_VERIFY(areTopLevelWindowsHidden());
    // Closing is not like minimizing: the windows stay away until they are explicitly restored.
    dialog.close();
    QVERIFY(areTopLevelWindowsHidden()); // another dialog may follow
    hideOrRestoreTopLevelWindows(true);
    QTRY_COMPARE(window.windowOpacity(), 1.0);
}

void TestWindowHiding::modalWindowsAreHidden()
{
    // One dialog belongs to the other, and a single call must hide both.
    QDialog first, second(&first);
    first.setModal(true);
    second.setModal(true);
    first.show();
    second.show();
    hideModalWidgets();
    QVERIFY(first.isHidden() && second.isHidden());
}

QTEST_MAIN(TestWindowHiding)
#include "tst_windowhiding.moc"
