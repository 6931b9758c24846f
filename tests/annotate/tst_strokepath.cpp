/*
 * Checks how SmoothMousePath turns pointer moves into points that lag behind the pointer, and how
 * simplifyPolyline() drops points that a line can do without. The path reports new points by a
 * signal, partly during moveTo() and partly later from the event loop.
 */
#include "annotate/strokepath.h"
#include "settings/globals.h"

#include <QLineF>
#include <QSignalSpy>
#include <QTest>

// How the moves of a hand become a line.
class TestStrokePath : public QObject
{
    Q_OBJECT

private slots:
    void followsPointerSmoothly();
    void catchesUpWhenPointerRests();
    void simplifiesLines_data();
    void simplifiesLines();
};

void TestStrokePath::followsPointerSmoothly()
{
    SmoothMousePath path;
    QList<QPointF> points;
    connect(&path, &SmoothMousePath::newPointsAvailable, [&points](const QList<QPointF> &more) { points += more; });
    path.moveTo({0.005, 0});
    QVERIFY(points.isEmpty());
    path.moveTo({10, 0});
    QCOMPARE(points.size(), 1);
    // The first step covers 0.104 of the way: 1.04 of 10 here, and 0.52 of 5 after the reset.
    QVERIFY(qAbs(points[0].x() - 1.04) < 1e-9);

    path.reset({10, 0}); // no speed is left
    path.moveTo({10, 5});
    QVERIFY(qAbs(points[1].x() - 10) < 1e-9);
    QVERIFY(qAbs(points[1].y() - 0.52) < 1e-9);
}

void TestStrokePath::catchesUpWhenPointerRests()
{
    SmoothMousePath path;
    path.start({0, 0}, 10);
    QSignalSpy spy(&path, &SmoothMousePath::newPointsAvailable);
    path.moveTo({100, 0});
    QCOMPARE(spy.size(), 1);
    // No more moves come; the path goes on by itself until it is near the pointer.
    QVERIFY(spy.wait());
    const auto points = spy.last().first().value<QList<QPointF>>();
    QVERIFY(points.size() > 3);
    QVERIFY(QLineF(points.last(), {100, 0}).length() < 2 * uiScale);

    path.moveTo({200, 0});
    path.stop(); // the rest is not drawn
    spy.clear();
    QVERIFY(!spy.wait(50));
}

void TestStrokePath::simplifiesLines_data()
{
    QTest::addColumn<QList<QPointF>>("points");
    QTest::addColumn<QList<QPointF>>("result");
    using Points = QList<QPointF>;
    QTest::newRow("two") << Points{{0, 0}, {0, 0}} << Points{{0, 0}, {0, 0}};
    QTest::newRow("straight") << Points{{0, 0}, {1, 1}, {5, 5}} << Points{{0, 0}, {5, 5}};
    // The limit is inclusive: a point 0.25 off the line is dropped, one 0.26 off is kept.
    QTest::newRow("at the tolerance") << Points{{0, 0}, {5, 0.25}, {10, 0}} << Points{{0, 0}, {10, 0}};
    QTest::newRow("beyond it") << Points{{0, 0}, {5, 0.26}, {10, 0}} << Points{{0, 0}, {5, 0.26}, {10, 0}};
    // (9, 0) is on the line through both ends but 6 beyond the nearer one, so distances must be
    // taken to the segment.
    QTest::newRow("back and forth") << Points{{0, 0}, {9, 0}, {3, 0}} << Points{{0, 0}, {9, 0}, {3, 0}};
    QTest::newRow("closed") << Points{{0, 0}, {5, 0}, {5, 5}, {5, 8}, {0, 0}} << Points{{0, 0}, {5, 0}, {5, 8}, {0, 0}};
}

void TestStrokePath::simplifiesLines()
{
    QFETCH(QList<QPointF>, points);
    QFETCH(QList<QPointF>, result);
    QCOMPARE(simplifyPolyline(points, 0.25), result);
}

QTEST_MAIN(TestStrokePath)
#include "tst_strokepath.moc"
