#include "ui/icons/arrowpath.h"
#include "utils/images/penmetrics.h"

#include <QTest>

namespace {

constexpr double headScale = 4.5;
constexpr double widthRatio = 0.5;

int atStart(int head) { return head << arrowStartShift; }

QPainterPath arrow(const QList<QPointF> &points, int styles, double width = 2)
{
    return makeArrowPolylinePath(points, styles, Qt::SolidLine, width, headScale, widthRatio);
}

} // namespace

class ArrowPathTest : public QObject
{
    Q_OBJECT

private slots:
    void headsHaveTheirMeasures();
    void degenerateArrowsStayFinite_data();
    void degenerateArrowsStayFinite();
    void filledArrowsHaveNoHoles_data();
    void filledArrowsHaveNoHoles();
    void headsFollowTheLine();
    void taperedHeadsStandAlone();
    void penWidthsFollowTheScreen();
};

void ArrowPathTest::headsHaveTheirMeasures()
{
    const auto normal = arrowHeadGeometry({0, 0}, {100, 0}, 2, headScale, widthRatio, ArrowHeadNormal);
    QCOMPARE(normal.tip, QPointF(100, 0));
    QCOMPARE(normal.barbA, QPointF(100 - 7.92, 3.4848));
    QCOMPARE(normal.barbB, QPointF(100 - 7.92, -3.4848));
    QCOMPARE(normal.notch, QPointF(100 - 6.4944, 0));

    const auto clean = arrowHeadGeometry({0, 0}, {100, 0}, 2, headScale, widthRatio, atStart(ArrowHeadClean));
    QCOMPARE(clean.barbA, QPointF(100 - 5.22, 7.569 / 2));

    QCOMPARE(qRound(arrowHeadLength(2, headScale) * 10000), 29125);
    QCOMPARE(qRound(arrowHeadLengthLarge(2, headScale) * 10000), 34949);
}

void ArrowPathTest::degenerateArrowsStayFinite_data()
{
    QTest::addColumn<int>("styles");
    for (int head : {1, 2, 4, 8, 16, 32, 64}) {
        QTest::addRow("end %d", head) << head;
        QTest::addRow("start %d", head) << atStart(head);
    }
    QTest::addRow("both ends") << (ArrowHeadNormal | atStart(ArrowHeadBar));
    QTest::addRow("none") << 0;
}

void ArrowPathTest::degenerateArrowsStayFinite()
{
    QFETCH(int, styles);
    const auto isFinite = [](const QPainterPath &path) {
        for (int i = 0; i < path.elementCount(); ++i) {
            if (!std::isfinite(path.elementAt(i).x) || !std::isfinite(path.elementAt(i).y))
                return false;
        }
        return true;
    };
    // The lengths at which a head is longer than its line, and one end dragged onto the other.
    for (double length = 0; length < 30; length += 0.25)
        QVERIFY2(isFinite(arrow({{7, 3}, {7 + length * 0.6, 3 + length * 0.8}}, styles, 5)),
                 qPrintable(QString::number(length)));
    QVERIFY(isFinite(arrow({{7, 3}, {7, 3}, {7, 3}}, styles)));
    QVERIFY(isFinite(arrow({{7, 3}, {7, 3}, {90, 3}, {90, 3}}, styles)));
    QVERIFY(arrow({{7, 3}}, styles).isEmpty());
}

void ArrowPathTest::filledArrowsHaveNoHoles_data()
{
    QTest::addColumn<int>("styles");
    for (int head : {ArrowHeadNormal, ArrowHeadFancy, ArrowHeadClean, ArrowHeadDot, ArrowHeadBar, ArrowHeadDiamond}) {
        QTest::addRow("end %d", head) << head;
        QTest::addRow("start %d", head) << atStart(head);
    }
}

void ArrowPathTest::filledArrowsHaveNoHoles()
{
    QFETCH(int, styles);
    const QPainterPath path = arrow({{0, 0}, {100, 0}}, styles, 6);
    for (double x = 2; x < 98; x += 0.5)
        QVERIFY2(path.contains(QPointF(x, 0)), qPrintable(QString::number(x)));
}

void ArrowPathTest::headsFollowTheLine()
{
    // The last points repeat: the head lies on the last segment that has a length.
    const QPainterPath path = arrow({{0, 0}, {100, 0}, {100, 80}, {100, 80}}, ArrowHeadNormal, 4);
    QVERIFY(path.contains(QPointF(106, 66)));
    QVERIFY(!path.contains(QPointF(106, 40)));
    QVERIFY(path.boundingRect().bottom() <= 80.01);

    const QPainterPath reversed = arrow({{0, 0}, {100, 0}}, atStart(ArrowHeadFancy), 4);
    QVERIFY(reversed.contains(QPointF(15, 4)));
    QVERIFY(!reversed.contains(QPointF(85, 4)));
}

void ArrowPathTest::taperedHeadsStandAlone()
{
    const QList<QPointF> line{{0, 0}, {100, 0}};
    QVERIFY(!arrow(line, ArrowHeadHollow).isEmpty());
    QVERIFY(!arrow(line, ArrowHeadHollow, 6).contains(QPointF(80, 0)));
    QVERIFY(arrow(line, ArrowHeadFancy | ArrowHeadNormal).isEmpty());
    QVERIFY(arrow(line, ArrowHeadFancy | atStart(ArrowHeadFancy)).isEmpty());
    QVERIFY(arrow(line, atStart(ArrowHeadFancy | ArrowHeadHollow)).isEmpty());
}

void ArrowPathTest::penWidthsFollowTheScreen()
{
    QCOMPARE(maxPenWidth(Shape::Text), 9.125);
    QCOMPARE(maxPenWidth(Shape::Number), 9.12);
    uiScale = 1.25;
    appDevicePixelRatio = 2;
    QCOMPARE(minPenWidth(Shape::Highlighter), 10.0);
    QCOMPARE(maxPenWidth(Shape::RectEllipse), 40.0);
    QCOMPARE(maxPenWidth(Shape::Pencil), 125.0);
    QCOMPARE(defaultPenWidth(Shape::Arrow), 6.0);
    QCOMPARE(defaultPenWidth(Shape::RectEllipse), 5.0);
    uiScale = 1.75;
    appDevicePixelRatio = 1;
    QCOMPARE(penWidthStep(Shape::Pencil), 1.0);
    QCOMPARE(maxPenWidth(Shape::Magnifier), 53.0);
    uiScale = 1;
}

QTEST_MAIN(ArrowPathTest)
#include "tst_arrowpath.moc"
