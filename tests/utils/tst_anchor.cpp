/*
 * Tests the geometry of dragging and resizing a rectangle: which edge or corner a point takes hold
 * of, how a dragged area keeps to its ratio and bounds, and how a size is fitted to a ratio. The
 * functions under test get all they need as arguments, so the tests share no state. Where a slot
 * ending in _data exists, it fills a table, and Qt Test runs the slot of the same name once for
 * each row.
 */
#include "utils/images/anchor.h"

#include <QTest>

class TestAnchor : public QObject
{
    Q_OBJECT

private slots:
    void handleUnderPoint_data();
    void handleUnderPoint();
    void draggedArea_data();
    void draggedArea();
    void keptRatioStopsAtTheConstraint();
    void centredArea_data();
    void centredArea();
    void confinedRect_data();
    void confinedRect();
    void aspectRatio_data();
    void aspectRatio();
    void aspectRatioOfRealSizes();
};

// QRect counts both corner points as part of the area, so span(0, 0, 9, 9) is 10 wide and 10 high.
// The expected values below rely on this.
static QRect span(int x1, int y1, int x2, int y2) { return QRect(QPoint(x1, y1), QPoint(x2, y2)); }

void TestAnchor::handleUnderPoint_data()
{
    QTest::addColumn<QPoint>("point");
    QTest::addColumn<int>("outerMargin");
    QTest::addColumn<AnchorPos>("expected");

    // The rectangle covers 10 to 109 on both axes. Column 10 is still the edge and 11 is inside;
    // outwards a margin of 6 reaches 10 - 6 = 4, and 3 is beyond it.
    QTest::newRow("one pixel inside") << QPoint(11, 11) << 6 << AnchorPos::Inside;
    QTest::newRow("on the left edge") << QPoint(10, 50) << 6 << AnchorPos::Left;
    QTest::newRow("at the outer margin") << QPoint(4, 50) << 6 << AnchorPos::Left;
    QTest::newRow("beyond the outer margin") << QPoint(3, 50) << 6 << AnchorPos::NoAnchor;
    // An outer margin of -1 sets no limit, so even a distant point gets a side or a corner.
    QTest::newRow("far away without a margin") << QPoint(500, 500) << -1 << AnchorPos::BottomRight;
    QTest::newRow("above") << QPoint(50, -70) << -1 << AnchorPos::Top;
    QTest::newRow("below") << QPoint(50, 300) << -1 << AnchorPos::Bottom;
    QTest::newRow("top left corner") << QPoint(10, 10) << 6 << AnchorPos::TopLeft;
    QTest::newRow("top right corner") << QPoint(109, 10) << 6 << AnchorPos::TopRight;
    QTest::newRow("bottom left corner") << QPoint(10, 109) << 6 << AnchorPos::BottomLeft;
}

void TestAnchor::handleUnderPoint()
{
    QFETCH(QPoint, point);
    QFETCH(int, outerMargin);
    QTEST(areaAnchorAt(QRect(10, 10, 100, 100), point, 1, outerMargin), "expected");
}

void TestAnchor::draggedArea_data()
{
    QTest::addColumn<QRect>("rect");
    QTest::addColumn<double>("ratio");
    QTest::addColumn<AnchorPos>("anchor");
    QTest::addColumn<QSize>("maximum");
    QTest::addColumn<QRect>("expected");

    const QSize any(-1, -1);
    QTest::newRow("free, held inside the bounds")
        << span(-5, 3, 299, 199) << 0.0 << AnchorPos::TopLeft << any << span(0, 3, 299, 199);
    // A corner takes the larger size that has the ratio: 100 by 100 becomes 200 by 100. The left
    // edge moves, because the opposite corner has to stay at 299, 199.
    QTest::newRow("ratio, top left keeps the bottom right")
        << span(200, 100, 299, 199) << 2.0 << AnchorPos::TopLeft << any << span(100, 100, 299, 199);
    // On the right edge the width leads: 100 wide gives 50 high, so the bottom becomes 100 + 50 -
    // 1 = 149.
    QTest::newRow("ratio, right edge keeps the top left")
        << span(100, 100, 199, 199) << 2.0 << AnchorPos::Right << any << span(100, 100, 199, 149);
    // From 100 to the last column 1919 there are 1820 pixels, which gives 910 rows and a bottom of
    // 1009. Cutting the width alone would lose the ratio.
    QTest::newRow("ratio at the border of the screen")
        << span(100, 100, 3099, 1599) << 2.0 << AnchorPos::BottomRight << any << span(100, 100, 1919, 1009);
    QTest::newRow("not larger than the maximum")
        << span(100, 100, 899, 499) << 2.0 << AnchorPos::BottomRight << QSize(400, 400) << span(100, 100, 499, 299);
}

void TestAnchor::draggedArea()
{
    QFETCH(QRect, rect);
    QFETCH(double, ratio);
    QFETCH(AnchorPos, anchor);
    QFETCH(QSize, maximum);
    QTEST(getModifiedRect(rect, ratio, anchor, span(100, 100, 299, 199), QRect(0, 0, 1920, 1080), maximum), "expected");
}

void TestAnchor::keptRatioStopsAtTheConstraint()
{
    // Holds back x alone, so the right height can only come from the ratio of 100 by 50. Columns
    // 10 to 60 are 51 pixels, and 51 / 2 = 25.5 becomes 25 rows, 10 to 34.
    const auto upTo60 = [](const QPoint &point) { return QPoint(qMin(point.x(), 60), point.y()); };
    QCOMPARE(resizeRectByAnchor(span(0, 0, 99, 49), upTo60, true, AnchorPos::BottomRight, {10, 10}),
             span(10, 10, 60, 34));
}

void TestAnchor::centredArea_data()
{
    QTest::addColumn<QRect>("bounds");
    QTest::addColumn<bool>("keepRatio");
    QTest::addColumn<QRect>("expected");

    // Bounds that begin at 2 cut the left side, and the right side gives way as well, from 9 to 5,
    // though nothing limits it there.
    QTest::newRow("over the left edge") << span(2, 0, 100, 100) << false << span(2, 0, 5, 9);
    QTest::newRow("over the right edge") << span(0, 0, 7, 100) << false << span(2, 0, 7, 9);
    QTest::newRow("inside") << span(0, 0, 100, 100) << true << span(0, 0, 9, 9);
    // The same cut leaves 4 columns, and a square has to stay a square, so the height shrinks to 4
    // too.
    QTest::newRow("with its ratio") << span(2, 0, 100, 100) << true << span(2, 2, 5, 5);
    QTest::newRow("invalid bounds") << QRect() << false << span(0, 0, 9, 9);
}

void TestAnchor::centredArea()
{
    QFETCH(QRect, bounds);
    QFETCH(bool, keepRatio);
    QTEST(clampCentredArea(span(0, 0, 9, 9), bounds, keepRatio), "expected");
}

void TestAnchor::confinedRect_data()
{
    QTest::addColumn<QRect>("rect");
    QTest::addColumn<QRect>("expected");

    QTest::newRow("too large") << QRect(-50, 10, 300, 200) << span(0, 0, 199, 99);
    // An area that fits is moved and keeps its size: 180 goes back to 200 - 50 = 150. Only one
    // larger than the bounds is cut, as in the row before.
    QTest::newRow("over the corner") << QRect(180, 90, 50, 50) << span(150, 50, 199, 99);
    QTest::newRow("inside") << QRect(10, 10, 50, 50) << QRect(10, 10, 50, 50);
}

void TestAnchor::confinedRect()
{
    QFETCH(QRect, rect);
    confineRect(rect, QRect(0, 0, 200, 100));
    QTEST(rect, "expected");
}

void TestAnchor::aspectRatio_data()
{
    QTest::addColumn<QSize>("size");
    QTest::addColumn<int>("anchor");
    QTest::addColumn<QSize>("maximum");
    QTest::addColumn<double>("ratio");
    QTest::addColumn<QSize>("expected");

    const QSize any(-1, -1);
    QTest::newRow("fits") << QSize(100, 50) << 0 << any << 2.0 << QSize(100, 50);
    // For 100 by 80 the ratio allows 100 by 50 or 160 by 80, and anchor 0 takes the larger. Anchor
    // 5 derives the height from the width, and 4 the width from the height.
    QTest::newRow("corner takes the larger size") << QSize(100, 80) << 0 << any << 2.0 << QSize(160, 80);
    QTest::newRow("width leads") << QSize(120, 70) << 5 << any << 2.0 << QSize(120, 60);
    QTest::newRow("height leads") << QSize(120, 70) << 4 << any << 2.0 << QSize(140, 70);
    // 101 / 2 = 50.5 is rounded up to 51, and the width then follows to 102, so that whole pixels
    // have the exact ratio.
    QTest::newRow("odd width") << QSize(101, 50) << 5 << any << 2.0 << QSize(102, 51);
    QTest::newRow("no ratio") << QSize(100, 30) << 0 << QSize(80, 40) << 0.0 << QSize(80, 30);
    QTest::newRow("inside the maximum") << QSize(20000, 5000) << 5 << QSize(12000, 12000) << 2.0 << QSize(12000, 6000);
    QTest::newRow("high inside the maximum")
        << QSize(5000, 20000) << 4 << QSize(12000, 12000) << 0.5 << QSize(6000, 12000);
}

void TestAnchor::aspectRatio()
{
    QFETCH(QSize, size);
    QFETCH(int, anchor);
    QFETCH(QSize, maximum);
    QFETCH(double, ratio);
    QTEST(adjustSizeForAspectRatio(size, anchor, maximum, ratio), "expected");
}

void TestAnchor::aspectRatioOfRealSizes()
{
    const QSizeF any(-1, -1);
    // Real sizes aren't rounded, so the width of 101 stays and the height is 50.5.
    QCOMPARE(adjustSizeFForAspectRatio({101, 50}, 5, any, 2), QSizeF(101, 50.5));
    QCOMPARE(adjustSizeFForAspectRatio({100, 80}, 0, any, 2), QSizeF(160, 80));
    QCOMPARE(adjustSizeFForAspectRatio({300, 10}, 5, {100, 100}, 2), QSizeF(100, 50));
}

QTEST_APPLESS_MAIN(TestAnchor)
#include "tst_anchor.moc"
