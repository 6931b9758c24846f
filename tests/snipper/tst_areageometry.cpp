#include "snipper/areageometry.h"

#include <QTest>

namespace {

const QRect desktop(0, 0, 1920, 1080);

QRect corners(int left, int top, int right, int bottom) { return QRect(QPoint(left, top), QPoint(right, bottom)); }

} // namespace

class TestAreaGeometry : public QObject
{
    Q_OBJECT

private slots:
    void drag_data();
    void drag();
    void lockedRatioAtDesktopEdge();
    void moveOnOneAxis();
    void handleUnderCursor_data();
    void handleUnderCursor();
    void growing_data();
    void growing();
    void growingToTheDesktop();
    void arrows_data();
    void arrows();
    void entered_data();
    void entered();
    void dialogPlace_data();
    void dialogPlace();
};

void TestAreaGeometry::drag_data()
{
    QTest::addColumn<AreaDrag>("drag");
    QTest::addColumn<QRect>("result");
    const QRect start = corners(100, 100, 299, 199);

    QTest::newRow("corner") << AreaDrag{AnchorPos::BottomRight, start, {299, 199}, {350, 250}}
                            << corners(100, 100, 350, 250);
    QTest::newRow("corner past the opposite one")
        << AreaDrag{AnchorPos::BottomRight, start, {299, 199}, {50, 60}} << corners(50, 60, 100, 100);
    QTest::newRow("edge ignores the other axis")
        << AreaDrag{AnchorPos::Left, start, {100, 150}, {120, 900}} << corners(120, 100, 299, 199);
    QTest::newRow("edge past the opposite one")
        << AreaDrag{AnchorPos::Top, start, {150, 100}, {150, 300}} << corners(100, 199, 299, 300);
    QTest::newRow("beyond the desktop") << AreaDrag{AnchorPos::TopRight, start, {299, 100}, {2500, -40}}
                                        << corners(100, 0, 1919, 199);
    QTest::newRow("square") << AreaDrag{AnchorPos::BottomRight, start, {299, 199}, {399, 219}, 1}
                            << corners(100, 100, 399, 399);
    QTest::newRow("locked ratio, right edge")
        << AreaDrag{AnchorPos::Right, start, {299, 150}, {499, 150}, 2} << corners(100, 100, 499, 299);
    QTest::newRow("centred corner") << AreaDrag{AnchorPos::BottomRight, start, {299, 199}, {309, 204}, 0, true}
                                    << corners(90, 95, 309, 204);
    QTest::newRow("centred edge") << AreaDrag{AnchorPos::Top, start, {150, 100}, {700, 90}, 0, true}
                                  << corners(100, 90, 299, 209);
    QTest::newRow("centred, past the middle")
        << AreaDrag{AnchorPos::Left, start, {100, 150}, {309, 150}, 0, true} << corners(90, 100, 309, 199);
    const int right = desktop.right();
    QTest::newRow("centred on the right edge of the desktop")
        << AreaDrag{AnchorPos::BottomRight, corners(right, 100, right, 100), {right, 100}, {right - 5, 120}, 0, true}
        << corners(right, 80, right, 120);
    QTest::newRow("centred on the left edge of the desktop")
        << AreaDrag{AnchorPos::BottomRight, corners(0, 100, 0, 100), {0, 100}, {5, 120}, 0, true}
        << corners(0, 80, 0, 120);
}

void TestAreaGeometry::drag()
{
    QFETCH(AreaDrag, drag);
    QFETCH(QRect, result);
    QCOMPARE(resizedByDrag(drag, desktop), result);
}

void TestAreaGeometry::lockedRatioAtDesktopEdge()
{
    const AreaDrag drag{AnchorPos::TopLeft, corners(100, 100, 299, 199), {100, 100}, {-300, 0}, 2};
    const QRect area = resizedByDrag(drag, desktop);
    QVERIFY(desktop.contains(area));
    QCOMPARE(area.bottomRight(), drag.start.bottomRight());
    QVERIFY(qAbs(area.width() - 2 * area.height()) <= 2);
}

void TestAreaGeometry::moveOnOneAxis()
{
    QCOMPARE(moveOffset({10, 10}, {40, -5}, false), QPoint(30, -15));
    QCOMPARE(moveOffset({10, 10}, {40, -5}, true), QPoint(30, 0));
    QCOMPARE(moveOffset({10, 10}, {5, -50}, true), QPoint(0, -60));
}

void TestAreaGeometry::handleUnderCursor_data()
{
    QTest::addColumn<int>("handle");
    QTest::addColumn<QPoint>("offset");
    QTest::newRow("top left") << int(AnchorPos::TopLeft) << QPoint(-50, -20);
    QTest::newRow("right") << int(AnchorPos::Right) << QPoint(149, 0);
    QTest::newRow("bottom") << int(AnchorPos::Bottom) << QPoint(0, 79);
    QTest::newRow("the whole area") << int(AnchorPos::Move) << QPoint();
}

void TestAreaGeometry::handleUnderCursor()
{
    QFETCH(int, handle);
    QFETCH(QPoint, offset);
    QCOMPARE(offsetToHandle(corners(100, 100, 299, 199), AnchorPos(handle), {150, 120}), offset);
}

void TestAreaGeometry::growing_data()
{
    QTest::addColumn<QRect>("area");
    QTest::addColumn<int>("steps");
    QTest::addColumn<QRect>("result");
    QTest::newRow("grows on all sides") << corners(100, 100, 199, 149) << 1 << corners(99, 99, 200, 150);
    QTest::newRow("two pixels stay") << corners(100, 100, 101, 149) << -1 << corners(100, 100, 101, 149);
    QTest::newRow("three pixels become one") << corners(100, 100, 102, 149) << -1 << corners(101, 101, 101, 148);
    QTest::newRow("whole desktop") << desktop << 1 << desktop;
}

void TestAreaGeometry::growing()
{
    QFETCH(QRect, area);
    QFETCH(int, steps);
    QFETCH(QRect, result);
    QCOMPARE(grownOnAllSides(area, steps, 0, desktop), result);
}

void TestAreaGeometry::growingToTheDesktop()
{
    QRect grown = corners(0, 500, 100, 520);
    for (int i = 0; i < 4000 && grown != desktop; ++i) {
        grown = grownOnAllSides(grown, 1, 0, desktop);
        QVERIFY(desktop.contains(grown));
    }
    QCOMPARE(grown, desktop);
}

void TestAreaGeometry::arrows_data()
{
    QTest::addColumn<QRect>("area");
    QTest::addColumn<int>("key");
    QTest::addColumn<bool>("outwards");
    QTest::addColumn<double>("ratio");
    QTest::addColumn<QRect>("result");
    const QRect area = corners(100, 100, 299, 199);
    QTest::newRow("out, left") << area << int(Qt::Key_Left) << true << 0.0 << corners(99, 100, 299, 199);
    QTest::newRow("out, down") << area << int(Qt::Key_Down) << true << 0.0 << corners(100, 100, 299, 200);
    QTest::newRow("in, left") << area << int(Qt::Key_Left) << false << 0.0 << corners(100, 100, 298, 199);
    QTest::newRow("in, down") << area << int(Qt::Key_Down) << false << 0.0 << corners(100, 101, 299, 199);
    QTest::newRow("at the edge of the desktop")
        << corners(100, 100, 1919, 199) << int(Qt::Key_Right) << true << 0.0 << corners(100, 100, 1919, 199);
    QTest::newRow("one pixel wide") << corners(100, 100, 100, 199) << int(Qt::Key_Right) << false << 0.0
                                    << corners(100, 100, 100, 199);
    QTest::newRow("locked ratio, the width follows")
        << area << int(Qt::Key_Down) << true << 2.0 << corners(100, 100, 301, 200);
    QTest::newRow("locked ratio, no room for the width")
        << corners(1720, 100, 1919, 199) << int(Qt::Key_Down) << true << 2.0 << corners(1720, 100, 1919, 200);
}

void TestAreaGeometry::arrows()
{
    QFETCH(QRect, area);
    QFETCH(int, key);
    QFETCH(bool, outwards);
    QFETCH(double, ratio);
    QFETCH(QRect, result);
    QCOMPARE(stretchedByArrow(area, Qt::Key(key), outwards, ratio, desktop), result);
}

void TestAreaGeometry::entered_data()
{
    QTest::addColumn<std::optional<QPoint>>("topLeft");
    QTest::addColumn<std::optional<QSize>>("size");
    QTest::addColumn<QRect>("result");
    using Point = std::optional<QPoint>;
    using Size = std::optional<QSize>;
    QTest::newRow("size") << Point() << Size({50, 40}) << QRect(1700, 900, 50, 40);
    QTest::newRow("size that doesn't fit there") << Point() << Size({400, 300}) << QRect(1520, 780, 400, 300);
    QTest::newRow("place") << Point({10, 20}) << Size() << QRect(10, 20, 100, 100);
    QTest::newRow("place beyond the desktop") << Point({5000, -20}) << Size() << QRect(1919, 0, 1, 100);
    QTest::newRow("both, cut off at the desktop") << Point({1900, 20}) << Size({100, 50}) << QRect(1900, 20, 20, 50);
}

void TestAreaGeometry::entered()
{
    QFETCH(std::optional<QPoint>, topLeft);
    QFETCH(std::optional<QSize>, size);
    QFETCH(QRect, result);
    QCOMPARE(placedArea(QRect(1700, 900, 100, 100), topLeft, size, desktop), result);
}

void TestAreaGeometry::dialogPlace_data()
{
    QTest::addColumn<QRect>("area");
    QTest::addColumn<QPoint>("cursor");
    QTest::addColumn<QPoint>("center");
    QTest::newRow("middle of the area") << corners(200, 200, 600, 500) << QPoint(0, 0) << QPoint(400, 350);
    QTest::newRow("between screens, cursor left")
        << corners(900, 200, 1100, 500) << QPoint(950, 300) << QPoint(900, 350);
    QTest::newRow("between screens, cursor right")
        << corners(900, 200, 1100, 500) << QPoint(1050, 300) << QPoint(1099, 350);
}

void TestAreaGeometry::dialogPlace()
{
    QFETCH(QRect, area);
    QFETCH(QPoint, cursor);
    QFETCH(QPoint, center);
    const QList<QRect> screens{QRect(0, 0, 1000, 800), QRect(1000, 0, 1000, 800)};
    const QPoint found = dialogCenterOver(area, {200, 100}, screens, cursor);
    QVERIFY2((found - center).manhattanLength() <= 1, qPrintable(QString("%1, %2").arg(found.x()).arg(found.y())));
}

QTEST_APPLESS_MAIN(TestAreaGeometry)
#include "tst_areageometry.moc"
