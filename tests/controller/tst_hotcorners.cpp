/*
 * Checks the lookup of a corner from a point and the decision when a stay in a corner fires. Both
 * get plain values, so neither needs a real pointer or screen.
 */
#include "controller/hotcorners.h"

#include <QTest>

class TestHotCorners : public QObject
{
    Q_OBJECT

private slots:
    void findsTheCorner_data();
    void findsTheCorner();
    void firesOncePerVisit();
};

void TestHotCorners::findsTheCorner_data()
{
    QTest::addColumn<QPoint>("point");
    QTest::addColumn<int>("corner");

    QTest::newRow("top left") << QPoint(0, 0) << 0;
    // A square counts up to its diagonal: 4 + 0 is within its 5 pixels, 4 + 1 in the next row
    // isn't.
    QTest::newRow("on the diagonal") << QPoint(4, 0) << 0;
    QTest::newRow("inner half") << QPoint(4, 1) << -1;
    QTest::newRow("top right") << QPoint(99, 0) << 1;
    QTest::newRow("bottom left") << QPoint(0, 99) << 2;
    QTest::newRow("bottom right") << QPoint(99, 99) << 3;
    QTest::newRow("inner half at the bottom right") << QPoint(95, 95) << -1;
    QTest::newRow("second screen") << QPoint(100, 0) << 0;
    QTest::newRow("elsewhere") << QPoint(50, 0) << -1;
}

void TestHotCorners::findsTheCorner()
{
    QFETCH(QPoint, point);
    QFETCH(int, corner);
    // Four squares for each screen, in the order of the corners, so index 4 is corner 0 again.
    const QList<QRect> squares{{0, 0, 5, 5},   {95, 0, 5, 5},  {0, 95, 5, 5},   {95, 95, 5, 5},
                               {100, 0, 5, 5}, {195, 0, 5, 5}, {100, 95, 5, 5}, {195, 95, 5, 5}};
    const std::optional<ScreenCorner> found = cornerAt(point, squares);
    QCOMPARE(found ? int(*found) : -1, corner);
}

void TestHotCorners::firesOncePerVisit()
{
    constexpr int delay = 300;
    // At this delay the fourth tick in a row fires, so "iii" is too short and "iiiiiiii" fires
    // once. A visit right after c is skipped, but a tick outside in between ends the skipping.
    const QString visits = "iiiiiiii.iii.iiii.ciiiii.iiii.c.iiii"; // i: a tick in a corner, c: the end of a capture
    QString fired;
    CornerDwell dwell;
    for (const QChar tick : visits) {
        if (tick == 'c')
            dwell.skipVisit();
        fired += tick != 'c' && dwell.tick(tick == 'i', delay) ? 'F' : '.';
    }
    QCOMPARE(fired, "...F............F...........F......F");
}

QTEST_GUILESS_MAIN(TestHotCorners)
#include "tst_hotcorners.moc"
