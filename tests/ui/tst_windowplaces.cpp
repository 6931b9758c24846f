/*
 * Checks where windows end up on two monitors that lie side by side, the first from x = 0 to 799
 * and the second from 800 to 1279. Some cases only compute a place, others need a window manager
 * and change windows from outside with xdotool or xprop. The screen is divided in main() before
 * the application exists, as all expected positions depend on it.
 */
#include "support/monitors.h"
#include "ui/widgets/screenflashes.h"
#include "ui/widgets/smallwidgets.h"
#include "ui/windows/geometryguard.h"
#include "ui/windows/hostwindow.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/placement.h"

#include <QApplication>
#include <QCursor>
#include <QDialog>
#include <QMoveEvent>
#include <QProcess>
#include <QStyle>
#include <QTest>
#include <QTimer>
#include <QWindow>

// Two monitors of 800 x 800 and 480 x 800.
class TestWindowPlaces : public QObject
{
    Q_OBJECT

private slots:
    void besideRect_data();
    void besideRect();
    void besideTheWindowThatAsks();
    void dialogFitsOnItsScreen();
    void windowOnAnotherDesktopCoversNothing();
    void guardUndoesAMove();
    void guardDoesNotFightForEver();
    void hotCornerPreview();
};

void TestWindowPlaces::besideRect_data()
{
    QTest::addColumn<QPoint>("cursor");
    QTest::addColumn<QRect>("reference");
    QTest::addColumn<QSize>("size");
    QTest::addColumn<QPoint>("expected");

    // The window will get a title bar, so its height counts when the window is centred beside the
    // reference.
    const int title = QApplication::style()->pixelMetric(QStyle::PM_TitleBarHeight);
    const QPoint left(10, 10);
    const int middle = 399 / 2 - (120 + title) / 2;
    // On the right the window starts 30 pixels after the last column, at 299 + 30 = 329. On the
    // left it needs its own width and 40 more, so 600 - 140 = 460.
    QTest::newRow("more room on the right")
        << left << QRect(100, 100, 200, 200) << QSize(100, 100) << QPoint(299 + 30, 199 - (120 + title) / 2);
    QTest::newRow("touching the right edge")
        << left << QRect(600, 0, 200, 400) << QSize(100, 100) << QPoint(600 - 140, middle);
    // There are 300 free pixels on either side, and the right one wins.
    QTest::newRow("same room on both sides")
        << left << QRect(300, 0, 200, 400) << QSize(100, 100) << QPoint(499 + 30, middle);
    // There is no room to centre 2000 lines, so the window starts at the top.
    QTest::newRow("higher than the screen") << left << QRect(300, 0, 200, 400) << QSize(100, 2000) << QPoint(529, 0);
    // The pointer is on the second monitor and the reference on the first. The place beside it
    // would be x = 329, which is moved to 800, the nearest column of the pointer's monitor.
    QTest::newRow("on the screen of the pointer")
        << QPoint(900, 10) << QRect(100, 0, 200, 400) << QSize(100, 100) << QPoint(800, middle);
}

void TestWindowPlaces::besideRect()
{
    QFETCH(QPoint, cursor);
    QFETCH(QRect, reference);
    QFETCH(QSize, size);
    QCursor::setPos(cursor);
    QWidget widget;
    placeBesideRect(&widget, reference, size);
    QTEST(widget.pos(), "expected");
}

class Host : public QWidget, public HostWindow
{
public:
    // The same rectangle as the one given to placeBesideRect() below, so both ways must lead to
    // the same place.
    QRect dialogArea() const override { return {100, 100, 200, 200}; }
    bool isCaptureWindow() const override { return true; }
};

void TestWindowPlaces::besideTheWindowThatAsks()
{
    QCursor::setPos(10, 10);
    QWidget expected;
    placeBesideRect(&expected, QRect(100, 100, 200, 200), {50, 50});

    Host host;
    QWidget button(&host);
    QWidget bar(&host, Qt::Tool);
    // The button is a plain child, while the bar is a window of its own that only has the host as
    // its parent. The host must be found from both.
    for (QWidget *reference : QList<QWidget *>{&button, &bar}) {
        QWidget dialog;
        placeBesideParentWindow(&dialog, reference, {50, 50});
        QCOMPARE(dialog.pos(), expected.pos());
    }
}

void TestWindowPlaces::dialogFitsOnItsScreen()
{
    OpenWindows::instance();
    QCursor::setPos(900, 10);
    QDialog dialog;
    // Wider than the second monitor with its 480 pixels, so the dialog has to shrink.
    dialog.resize(600, 790);
    dialog.show();
    const QWindow *window = dialog.windowHandle(); // the widget may keep what it knew before it got its frame
    // The margins are zero until the window manager has added the frame; a check before that would
    // leave the frame out.
    QTRY_VERIFY(window->frameMargins().top() > 0);
    QTRY_VERIFY(QRect(800, 0, 480, 800).contains(window->frameGeometry()));
    // Only as much height may be lost as the frame needs.
    QVERIFY(dialog.height() > 700);
}

// GNOME tells of another desktop in this way, and leaves the windows as they are.
static void tellCurrentDesktop(const QString &number)
{
    const QString name = "_NET_CURRENT_DESKTOP";
    QCOMPARE(QProcess::execute("xprop", {"-root", "-f", name, "32c", "-set", name, number}), 0);
}

void TestWindowPlaces::windowOnAnotherDesktopCoversNothing()
{
    // A reference and not a copy, as the checks below wait for the list to change.
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    QDialog dialog;
    dialog.show();
    QTRY_COMPARE(windows.size(), 1);
    tellCurrentDesktop("1");
    QTRY_VERIFY(windows.isEmpty());
    tellCurrentDesktop("0");
    QTRY_COMPARE(windows.size(), 1);
}

void TestWindowPlaces::guardUndoesAMove()
{
    QWidget window(nullptr, Qt::FramelessWindowHint);
    auto *guard = new GeometryGuard(&window);
    const QRect wanted(50, 60, 300, 200);
    guard->setGeometry(wanted);
    window.show();
    QVERIFY(QTest::qWaitForWindowExposed(&window));
    QCOMPARE(window.geometry(), wanted);

    // Someone else moves and resizes it.
    const QString id = QString::number(window.winId());
    // A move and a change of size are tried one after the other, and each must be undone
    // completely.
    for (const QStringList &command : {QStringList{"windowmove", id, "200", "300"}, {"windowsize", id, "400", "100"}}) {
        QCOMPARE(QProcess::execute("xdotool", command), 0);
        // Without a pause the comparison could succeed before the change has even arrived.
        QTest::qWait(50); // the window manager may take longer
        QTRY_COMPARE(window.geometry(), wanted);
    }
}

// Answers each move of its window like a window manager that insists on its own place.
class StubbornManager : public QObject
{
public:
    using QObject::QObject;
    int answers = 0;

    bool eventFilter(QObject *watched, QEvent *event) override
    {
        auto *window = static_cast<QWidget *>(watched);
        // Its own move to 7, 7 also arrives here and must not be answered, or it would go on
        // without the guard.
        if (event->type() == QEvent::Move && window->pos() != QPoint(7, 7)) {
            ++answers;
            // Moves the window from the event loop and not in the middle of its move event. With
            // the window as context the call is dropped if the window is gone by then.
            QTimer::singleShot(0, window, [window] { window->move(7, 7); });
        }
        return false;
    }
};

void TestWindowPlaces::guardDoesNotFightForEver()
{
    QWidget window(nullptr, Qt::FramelessWindowHint);
    auto *guard = new GeometryGuard(&window);
    window.show();
    StubbornManager manager;
    // Installed before the geometry is set, so that the guard's first move is already answered.
    window.installEventFilter(&manager);
    guard->setGeometry({50, 60, 300, 200});
    QTest::qWait(700);
    // At least two answers mean that the guard tried again after the first one, fewer than twelve
    // that it gave up in time. The number is printed on failure.
    QVERIFY2(manager.answers >= 2 && manager.answers < 12, qPrintable(QString::number(manager.answers)));
}

static QList<CornerWidget *> shownMarkers()
{
    QList<CornerWidget *> markers;
    for (QWidget *widget : QApplication::topLevelWidgets())
        if (auto *marker = qobject_cast<CornerWidget *>(widget); marker && marker->isVisible())
            markers << marker;
    return markers;
}

void TestWindowPlaces::hotCornerPreview()
{
    previewHotCorners(20, 1);
    const QList<CornerWidget *> markers = shownMarkers();
    // Four corners on each of the two monitors.
    QCOMPARE(markers.size(), 8);
    QList<QPoint> red;
    for (const CornerWidget *marker : markers)
        if (marker->color.red() == 255)
            red << marker->pos();
    // The order of the markers isn't fixed, so they are compared from left to right.
    std::sort(red.begin(), red.end(), [](const QPoint &a, const QPoint &b) { return a.x() < b.x(); });
    // The chosen corner is the upper right one. Markers of 20 pixels start there at 800 - 20 = 780
    // and 1280 - 20 = 1260.
    QCOMPARE(red, QList<QPoint>({{780, 0}, {1260, 0}}));

    // Markers that were closed from outside must not disturb the next flashes.
    for (CornerWidget *marker : markers)
        marker->close(); // as when all windows are closed
    QTRY_VERIFY(shownMarkers().isEmpty());
    showScreenFlashes({{0, 0, 20, 20}, {50, 50, 20, 20}}, {0, 16}, {Qt::red, Qt::blue}, 100);
    QCOMPARE(shownMarkers().size(), 2);
    QTRY_VERIFY(shownMarkers().isEmpty());
    previewHotCorners(20, -1);
    // The lists are shorter than that of the rectangles here, and the time is zero; still nothing
    // may stay on the screen.
    showScreenFlashes({{0, 0, 20, 20}, {50, 50, 20, 20}}, {0}, {Qt::red}, 0);
    QTRY_VERIFY(shownMarkers().isEmpty());
}

// Takes the place of QTEST_MAIN, because the environment and the monitors must be ready before
// QApplication reads them. If the screen can't be divided, no case runs and the program ends with
// 1.
int main(int argc, char **argv)
{
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("XDG_CURRENT_DESKTOP", "GNOME");
    if (!splitIntoTwoMonitors(800, 480, 800))
        return 1;
    QApplication application(argc, argv);
    // The cases close their last window again and again, which must not end the application.
    application.setQuitOnLastWindowClosed(false);
    TestWindowPlaces test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_windowplaces.moc"
