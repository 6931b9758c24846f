/*
 * Checks the arithmetic of screens against a fixed desktop: the left monitor covers x from 0 to
 * 799, the right one from 800 to 1279, both y from 0 to 799. main() sets up the scaling, the DPI
 * and the monitors before it creates the application, and the expected coordinates in the tables
 * follow from this layout.
 */
#include "support/monitors.h"
#include "utils/system/screens.h"

#include <QGuiApplication>
#include <QScreen>
#include <QTest>

// Two monitors of 800 x 800 and 480 x 800 with 120 DPI.
class TestScreens : public QObject
{
    Q_OBJECT

private slots:
    void scaleFollowsTheDpi_data();
    void scaleFollowsTheDpi();
    void nearestScreen_data();
    void nearestScreen();
    void rectStaysOnAScreen_data();
    void rectStaysOnAScreen();
    void corners();
};

void TestScreens::scaleFollowsTheDpi_data()
{
    QTest::addColumn<double>("dpi");
    QTest::addColumn<double>("expected");
    // The scale is DPI / 96 in steps of a quarter, and the exact middle goes down: 108 / 96 =
    // 1.125 gives 1, 109 gives 1.25. 180 / 96 = 1.875 still gives 1.75, and 181 gives 2. The value
    // 108.9 is cut to 108 by the cast in the test.
    const QList<std::pair<double, double>> limits{{96, 1},    {108.9, 1},  {109, 1.25}, {132, 1.25}, {133, 1.5},
                                                  {156, 1.5}, {157, 1.75}, {180, 1.75}, {181, 2}};
    for (const auto &[dpi, scale] : limits)
        QTest::newRow(qPrintable(QString::number(dpi))) << dpi << scale;
}

void TestScreens::scaleFollowsTheDpi()
{
    QFETCH(double, dpi);
    QTEST(dpiScaleFactor(int(dpi)), "expected");
    // Without a screen, the answer is the DPI that main() puts into the environment.
    QCOMPARE(logicalDpiOf(nullptr), 120.0);
    QCOMPARE(defaultSmallIconExtent(), 20);
}

void TestScreens::nearestScreen_data()
{
    QTest::addColumn<QPoint>("point");
    QTest::addColumn<int>("expectedLeft");

    // The columns 799 and 800 are the last of the left monitor and the first of the right one.
    // Points outside of both go to the closest, and the left edge identifies the monitor.
    QTest::newRow("on the left one") << QPoint(799, 10) << 0;
    QTest::newRow("on the right one") << QPoint(800, 10) << 800;
    QTest::newRow("below the left one") << QPoint(100, 900) << 0;
    QTest::newRow("right of all") << QPoint(5000, 10) << 800;
}

void TestScreens::nearestScreen()
{
    QFETCH(QPoint, point);
    QTEST(screenNearestTo(point)->geometry().left(), "expectedLeft");
}

void TestScreens::rectStaysOnAScreen_data()
{
    QTest::addColumn<QRect>("rect");
    QTest::addColumn<QPoint>("expected");

    QTest::newRow("inside") << QRect(100, 100, 100, 100) << QPoint(100, 100);
    // Columns 720 to 819 lie with 80 on the left monitor and 20 on the right, so the left one wins
    // and the rectangle moves to 800 - 100 = 700. At 790 it is 10 against 90, and the right one
    // wins.
    QTest::newRow("more on the left one") << QRect(720, 0, 100, 100) << QPoint(700, 0);
    QTest::newRow("more on the right one") << QRect(790, 0, 100, 100) << QPoint(800, 0);
    // The right monitor is the nearest: x becomes 1280 - 100 = 1180, and y is raised to 0.
    QTest::newRow("nowhere") << QRect(3000, -500, 100, 100) << QPoint(1180, 0);
    // The width still fits, so x becomes 1280 - 470 = 810. The height of 2000 doesn't, and then
    // the top edge is kept visible.
    QTest::newRow("larger than the screen") << QRect(900, 300, 470, 2000) << QPoint(810, 0);
}

void TestScreens::rectStaysOnAScreen()
{
    QFETCH(QRect, rect);
    QTEST(keepRectOnScreen(rect), "expected");
}

void TestScreens::corners()
{
    QCOMPARE(virtualDesktopRect(), QRect(0, 0, 1280, 800));
    QVERIFY(screensRegion().intersects(QRect(1279, 799, 10, 10)));
    QVERIFY(!screensRegion().intersects(QRect(1280, 0, 10, 10)));

    QVERIFY(hotCornerRects(0).isEmpty());
    // Each monitor has its own four corners, including those where the two meet. They come in the
    // order top left, top right, bottom left, bottom right, and the far ones start 5 pixels before
    // the edge: 1280 - 5 = 1275.
    const QList<QRect> expected{{0, 0, 5, 5},   {795, 0, 5, 5},  {0, 795, 5, 5},   {795, 795, 5, 5},
                                {800, 0, 5, 5}, {1275, 0, 5, 5}, {800, 795, 5, 5}, {1275, 795, 5, 5}};
    QCOMPARE(hotCornerRects(5), expected);

    // These are the last pixels inside the desktop, left side first, so 1279 and not 1280.
    const QList<QPoint> outer{{0, 0}, {0, 799}, {1279, 0}, {1279, 799}};
    QCOMPARE(outerDesktopCorners(), outer);
}

int main(int argc, char **argv)
{
    // Qt reads these variables while the application starts, so they have to be set before it.
    // Without scaling, Qt's coordinates are the pixels of the monitors.
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("QT_FONT_DPI", "120");
    if (!splitIntoTwoMonitors(800, 480, 800))
        return 1;
    QGuiApplication application(argc, argv);
    TestScreens test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_screens.moc"
