/*
 * Checks where a toolbar and its parameter bar go around an area on a desktop of two screens. For
 * each data row, placesBars() picks the screen of the area, places the toolbar on it and then the
 * parameter bar beside the toolbar. Each step needs the result of the one before, so a wrong
 * screen shifts both bars.
 */
#include "paintbar/barplacement.h"

#include <QTest>

namespace {

const QRect leftScreen(0, 0, 1920, 1080);
const QRect rightScreen(1920, 0, 1280, 1024);

QRect screenRectAt(const QPoint &point) { return point.x() < rightScreen.left() ? leftScreen : rightScreen; }

constexpr int spacing = 2;
const QSize toolBarSize(400, 40);
const QSize paramBarSize(700, 40);

} // namespace

class BarPlacementTest : public QObject
{
    Q_OBJECT

private slots:
    void placesBars_data()
    {
        QTest::addColumn<QRect>("area");
        QTest::addColumn<QRect>("keptFree");
        QTest::addColumn<bool>("withParamBar");
        QTest::addColumn<BarSide>("side");
        QTest::addColumn<QPoint>("toolBar");
        QTest::addColumn<QPoint>("paramBar");

        const QRect none;
        const QRect high(100, 500, 800, 580);
        const QRect full = leftScreen;
        // The area's last row is 599, and 2 + 6 pixels further is 607. The right edges meet in
        // column 899, so x is 899 - 399 = 500. The parameter bar follows at 607 + 40 + 2 = 649.
        QTest::newRow("room below") << QRect(100, 100, 800, 500) << none << true << BarSide::Below << QPoint(500, 607)
                                    << QPoint(500, 649);
        QTest::newRow("room above") << high << none << true << BarSide::Above << QPoint(500, 452) << QPoint(500, 410);
        QTest::newRow("above what is kept free")
            << high << QRect(100, 470, 800, 25) << true << BarSide::Above << QPoint(500, 422) << QPoint(500, 380);
        QTest::newRow("no room above what is kept free")
            << high << QRect(100, 20, 800, 475) << true << BarSide::InsideTop << QPoint(500, 505) << QPoint(500, 463);
        QTest::newRow("inside at the top")
            << QRect(0, 30, 1920, 1050) << none << true << BarSide::InsideTop << QPoint(1520, 35) << QPoint(1219, 77);
        QTest::newRow("whole screen") << full << none << false << BarSide::InsideBottom << QPoint(1520, 1034)
                                      << QPoint();
        QTest::newRow("whole screen, with a tool")
            << full << none << true << BarSide::InsideBottom << QPoint(1520, 1034) << QPoint(1219, 992);
        // Both bars below the area would end at 1099, past the screen's height of 1080. The
        // toolbar alone fits, so the parameter bar goes above it: 1017 - 2 - 40 = 975.
        QTest::newRow("room below for one bar")
            << QRect(0, 30, 1920, 980) << none << true << BarSide::Below << QPoint(1520, 1017) << QPoint(1219, 975);
        QTest::newRow("narrow area at the left edge")
            << QRect(5, 100, 100, 100) << none << true << BarSide::Below << QPoint(0, 207) << QPoint(0, 249);
        // 120 columns of the area are on the left screen and 180 on the right one. Aligned with
        // the area the toolbar would start at 1700, so it's moved to 1920, where its screen
        // begins.
        QTest::newRow("more on the right screen")
            << QRect(1800, 100, 300, 100) << none << true << BarSide::Below << QPoint(1920, 207) << QPoint(1920, 249);
        QTest::newRow("more on the left screen")
            << QRect(1500, 100, 500, 100) << none << true << BarSide::Below << QPoint(1520, 207) << QPoint(1219, 249);
    }

    void placesBars()
    {
        QFETCH(QRect, area);
        QFETCH(QRect, keptFree);
        QFETCH(bool, withParamBar);
        const QRect screen = screenOfArea(area, screenRectAt);
        // The height reserved for the parameter bar includes the spacing, 40 + 2 = 42, and is 0
        // without that bar.
        const ToolBarPlace place = placeToolBar(toolBarSize, {area, 2, 6, keptFree, screen},
                                                withParamBar ? paramBarSize.height() + spacing : 0, screenRectAt);
        QTEST(place.side, "side");
        QTEST(place.geometry.topLeft(), "toolBar");
        QCOMPARE(place.geometry.size(), toolBarSize);
        if (withParamBar)
            QTEST(placeParamBar(paramBarSize, place, spacing, screen).topLeft(), "paramBar");
    }
};

QTEST_GUILESS_MAIN(BarPlacementTest)
#include "tst_barplacement.moc"
