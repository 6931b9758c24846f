#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/inputhelpers.h"

#include <QCursor>
#include <QTest>
#include <QWheelEvent>

class TestInputHelpers : public QObject
{
    Q_OBJECT

private slots:
    void heldKeyMovesFaster();
    void keySets();
    void pointerStaysInBounds();
    void wheelSteps_data();
    void wheelSteps();
};

static QList<int> stepsWhileHeld(int repeats)
{
    QList<int> steps{arrowKeyOffset(Qt::Key_Right).x()};
    setKeyAutoRepeating(true);
    for (int i = 0; i < repeats; ++i)
        steps << arrowKeyOffset(Qt::Key_Right).x();
    setKeyAutoRepeating(false);
    return steps;
}

void TestInputHelpers::heldKeyMovesFaster()
{
    QCOMPARE(stepsWhileHeld(6), QList<int>({1, 1, 2, 3, 4, 6, 7}));
    appDevicePixelRatio = 2.0;
    QCOMPARE(stepsWhileHeld(5), QList<int>({1, 1, 1, 2, 2, 3}));
    appDevicePixelRatio = 1.0;
    QCOMPARE(arrowKeyOffset(Qt::Key_Up), QPoint(0, -1));
}

void TestInputHelpers::keySets()
{
    QCOMPARE(wasdKeyOffset(Qt::Key_A), QPoint(-1, 0));
    QCOMPARE(wasdKeyOffset(Qt::Key_Q), QPoint());
    QCOMPARE(moveOffsetForKey(Qt::Key_Down), QPoint(0, 1));
    QCOMPARE(moveOffsetForKey(Qt::Key_S), QPoint(0, 1));
}

void TestInputHelpers::pointerStaysInBounds()
{
    const QRect bounds(100, 100, 50, 50);
    QCursor::setPos(148, 120);
    QVERIFY(moveCursorWithin({1, 0}, bounds));
    QCOMPARE(QCursor::pos(), QPoint(149, 120));
    QVERIFY(!moveCursorWithin({1, 0}, bounds));
    QCOMPARE(QCursor::pos(), QPoint(149, 120));

    Settings::instance()->addDefault(keys::hotkey2ExchangeWasdAndArrowKeys, false);
    QVERIFY(moveCursorForKey(Qt::Key_D, false, {}));
    QVERIFY(!moveCursorForKey(Qt::Key_Right, false, {}));
    QVERIFY(moveCursorForKey(Qt::Key_Right, true, {}));
    QCOMPARE(QCursor::pos(), QPoint(151, 120));
}

void TestInputHelpers::wheelSteps_data()
{
    using Numbers = QList<int>;
    QTest::addColumn<Numbers>("deltas");
    QTest::addColumn<bool>("isTouchpad");
    QTest::addColumn<Numbers>("expected");
    QTest::addColumn<int>("remainder");

    QTest::newRow("wheel") << Numbers{120, -120} << false << Numbers{1, -1} << 0;
    QTest::newRow("touchpad") << Numbers{20, 20, 20} << true << Numbers{0, 0, 1} << 0;
    QTest::newRow("touchpad turns back") << Numbers{30, -10} << true << Numbers{0, 0} << -10;
}

void TestInputHelpers::wheelSteps()
{
    QFETCH(QList<int>, deltas);
    QFETCH(bool, isTouchpad);
    int accumulator = 0;
    QList<int> steps;
    for (const int delta : deltas) {
        const QWheelEvent event({}, {}, {}, {delta, 0}, {}, {}, Qt::NoScrollPhase, false,
                                isTouchpad ? Qt::MouseEventSynthesizedBySystem : Qt::MouseEventNotSynthesized);
        steps << wheelStepFromEvent(accumulator, &event);
    }
    QTEST(steps, "expected");
    QTEST(accumulator, "remainder");
}

QTEST_MAIN(TestInputHelpers)
#include "tst_inputhelpers.moc"
