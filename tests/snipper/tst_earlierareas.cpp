/*
 * Checks how the areas of former outputs are remembered and stepped through. Stepping begins
 * beyond the newest area, so startStepping() comes after the last remember(), and a step that
 * leads nowhere gives an empty rectangle, seen here as width 0.
 */
#include "snipper/earlierareas.h"

#include <QTest>

// The areas of earlier outputs, here squares told apart by their size.
class TestEarlierAreas : public QObject
{
    Q_OBJECT

private slots:
    void stepsToTheEnds_data();
    void stepsToTheEnds();
    void keepsTheNewestOnes();

private:
    static QRect square(int side) { return {0, 0, side, side}; }
};

void TestEarlierAreas::stepsToTheEnds_data()
{
    QTest::addColumn<int>("count");
    QTest::addColumn<bool>("loops");
    QTest::addColumn<QString>("steps"); // < to the previous one, > to the next
    QTest::addColumn<QList<int>>("sides");
    QTest::newRow("none") << 0 << true << "<>" << QList<int>{0, 0};
    QTest::newRow("back to the oldest") << 3 << false << "<<<<" << QList<int>{3, 2, 1, 0};
    QTest::newRow("and to the newest") << 3 << false << "<<<>>>" << QList<int>{3, 2, 1, 2, 3, 0};
    // After 3, 2, 1 the fourth step back wraps to 3, and the next step forward wraps to 1.
    QTest::newRow("around") << 3 << true << "<<<<>>" << QList<int>{3, 2, 1, 3, 1, 2};
    // With a single area, looping doesn't offer the same one again.
    QTest::newRow("around one") << 1 << true << "<<>" << QList<int>{1, 0, 0};
}

void TestEarlierAreas::stepsToTheEnds()
{
    QFETCH(int, count);
    QFETCH(bool, loops);
    QFETCH(QString, steps);
    EarlierAreas areas;
    areas.maximum = 5;
    areas.loops = loops;
    for (int side = 1; side <= count; ++side)
        areas.remember(square(side));
    areas.startStepping();
    QList<int> sides;
    for (const QChar step : steps)
        sides.append((step == u'<' ? areas.previous() : areas.next()).width());
    QTEST(sides, "sides");
}

void TestEarlierAreas::keepsTheNewestOnes()
{
    EarlierAreas areas;
    areas.maximum = 3;
    // The second 4 isn't stored twice, and 1 is dropped as the oldest.
    for (const int side : {1, 2, 3, 4, 4})
        areas.remember(square(side));
    QCOMPARE(areas.all(), QList<QRect>({square(2), square(3), square(4)}));
    areas.maximum = 1; // changed by the user
    // The lower maximum applies to areas stored before it: only 4 can still be reached.
    areas.startStepping();
    QCOMPARE(areas.previous(), square(4));
    QCOMPARE(areas.previous(), QRect());
}

QTEST_APPLESS_MAIN(TestEarlierAreas)
#include "tst_earlierareas.moc"
