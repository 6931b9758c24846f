/*
 * Tests how WindowDetector chooses a rectangle, using a fixed list of levels instead of real
 * windows. hover() and step() send one query each and take the answer from gotRect, which has to
 * come during the call. The tests cover what lies under the pointer, steps to larger and smaller
 * rectangles, and the shadow of pinned images. A detector remembers its steps, so the order of
 * calls matters within a test.
 */
#include "platform/detect/windowdetector.h"

#include <QSignalSpy>
#include <QTest>

namespace {

// Levels are listed from the topmost down.
struct Level
{
    QRect rect;
    QList<QRect> elements; // the first around the current rectangle, else the first under the point
    bool isPinned = false;
    bool coversDesktop = false;
};

class LevelDetector : public WindowDetector
{
public:
    explicit LevelDetector(QList<Level> levels, int screenCount = 1) : m_levels(std::move(levels))
    {
        WindowSnapshot snapshot;
        // Screens stand side by side, each 1000 pixels wide. The second rectangle is the work
        // area, which leaves out the upper 50 pixels.
        for (int i = 0; i < screenCount; ++i)
            snapshot.screens.append({QRect(i * 1000, 0, 1000, 1000), QRect(i * 1000, 50, 1000, 950)});
        snapshot.virtualGeometry = QRect(0, 0, screenCount * 1000, 1000);
        snapshot.shadowMargin = 12;
        setSnapshot(snapshot);
        updateDesktop(snapshot.virtualGeometry);
    }

    int levelCount() const override { return int(m_levels.size()); }
    QRect levelRect(int index) const override { return m_levels[index].rect; }
    QRect subRectAt(int, const QPoint &, const QRect &) const override { return {}; }
    QString levelTitle(int) const override { return {}; }
    bool isPinnedLevel(int index) const override { return m_levels[index].isPinned; }
    bool forcesDeepScan(int) const override { return false; }
    QRect elementRect(int index, const QPoint &pos, const QRect &currRect, bool *coversDesktop) override
    {
        *coversDesktop = m_levels[index].coversDesktop;
        for (const QRect &rect : m_levels[index].elements) {
            // The first match counts, so elements have to be listed from the innermost outwards.
            // With {button, pane, window} and the button as current rectangle, the button is
            // skipped as equal and the pane is returned.
            if (currRect.isValid() ? rect != currRect && rect.contains(currRect) : rect.contains(pos))
                return rect;
        }
        return {};
    }
    void clear() override {}

private:
    QList<Level> m_levels;
};

// A missing, repeated or wrongly numbered answer gives (-9, -9, 1, 1). It can't be mistaken for
// the null rectangle, which is a proper answer meaning that there is nothing to select.
QRect hover(WindowDetector &detector, const QPoint &pos, bool deep, const WindowDetector::ResultChecker &condition = {})
{
    QSignalSpy answers(&detector, &WindowDetector::gotRect);
    detector.queryRect(pos, deep, 7, condition);
    return answers.size() == 1 && answers[0][1] == 7 ? answers[0][0].toRect() : QRect(-9, -9, 1, 1);
}

// Outward asks for the next larger rectangle around the current one, otherwise for the next
// smaller one.
QRect step(WindowDetector &detector, const QPoint &pos, const QRect &current, bool outward)
{
    QSignalSpy answers(&detector, &WindowDetector::gotRect);
    if (outward)
        detector.queryParentRect(pos, current, 7);
    else
        detector.queryChildRect(pos, current, 7);
    return answers.size() == 1 && answers[0][1] == 7 ? answers[0][0].toRect() : QRect(-9, -9, 1, 1);
}

} // namespace

class TestWindowDetector : public QObject
{
    Q_OBJECT

private slots:
    void hoverFindsTheTopmostLevel_data()
    {
        QTest::addColumn<QList<Level>>("levels");
        QTest::addColumn<int>("screenCount");
        QTest::addColumn<QPoint>("pos");
        QTest::addColumn<bool>("deep");
        QTest::addColumn<QRect>("expected");
        const QRect upper(100, 100, 300, 300);
        const QRect lower(200, 200, 400, 400);
        const QRect element(220, 220, 50, 50);
        const QList<Level> windows = {{upper, {element}}, {lower}};
        QTest::newRow("overlap") << windows << 1 << QPoint(250, 250) << false << upper;
        QTest::newRow("element") << windows << 1 << QPoint(230, 230) << true << element;
        // The point lies in both windows but outside the element, which ends at 269, so the upper
        // window itself is taken.
        QTest::newRow("no element") << windows << 1 << QPoint(390, 390) << true << upper;
        QTest::newRow("lower") << windows << 1 << QPoint(500, 500) << false << lower;
        QTest::newRow("work area") << windows << 2 << QPoint(1500, 500) << false << QRect(1000, 50, 1000, 950);
        // No window is there and y = 20 is above the work area, so just the pixel under the
        // pointer remains.
        QTest::newRow("panel") << windows << 1 << QPoint(700, 20) << false << QRect(700, 20, 1, 1);
        // Of the 300 pixels from 900 on, only 100 lie on the desktop.
        QTest::newRow("beyond the edge") << QList<Level>{{QRect(900, 900, 300, 300)}} << 1 << QPoint(950, 950) << false
                                         << QRect(900, 900, 100, 100);
        const QRect desktop(0, 0, 2000, 1000);
        // A window over the whole desktop is cut down to the work area of the screen with the
        // pointer.
        QTest::newRow("over both screens")
            << QList<Level>{{desktop}} << 2 << QPoint(500, 500) << false << QRect(0, 50, 1000, 950);
        // The top level reports that its element covers the desktop. The deep search passes over
        // it and finds the window below.
        QTest::newRow("transparent cover")
            << QList<Level>{{desktop, {desktop}, false, true}, {lower}} << 2 << QPoint(500, 500) << true << lower;
    }
    void hoverFindsTheTopmostLevel()
    {
        QFETCH(QList<Level>, levels);
        QFETCH(int, screenCount);
        QFETCH(QPoint, pos);
        QFETCH(bool, deep);
        QFETCH(QRect, expected);
        LevelDetector detector(levels, screenCount);
        QCOMPARE(hover(detector, pos, deep), expected);
        // Even if the condition rejects every rectangle there has to be one answer, a null one.
        QCOMPARE(hover(detector, pos, deep, [](const QRect &) { return false; }), QRect());
    }

    void stepsOutwardAndBack()
    {
        const QRect window(0, 50, 800, 800);
        const QRect pane(100, 100, 400, 400);
        const QRect button(120, 120, 40, 20);
        const QPoint pos(130, 130);
        // All steps below use this one detector, and each builds on the steps before it.
        LevelDetector detector({{window, {button, pane, window}}});
        const QRect first = hover(detector, pos, true);
        QCOMPARE(first, button);
        const QRect second = step(detector, pos, first, true);
        QCOMPARE(second, pane);
        QCOMPARE(hover(detector, pos, true), QRect()); // inside what the user stepped to
        const QRect third = step(detector, pos, second, true);
        QCOMPARE(third, window);
        QCOMPARE(step(detector, pos, third, true), window); // nothing further out
        // The way back leads through the rectangles stepped over before: from the window to the
        // pane, then to the button.
        QCOMPARE(step(detector, pos, third, false), pane);
        QCOMPARE(step(detector, pos, pane, false), button);
        // (700, 700) is outside the button and the pane but inside the window.
        QCOMPARE(step(detector, QPoint(700, 700), button, false), window); // the pointer has left
        // With the steps undone, hovering gives an answer again.
        QCOMPARE(hover(detector, pos, false), window);
    }

    void pinnedImageGrowsByItsShadow()
    {
        const QRect image(5, 100, 300, 200);
        LevelDetector detector({{image, {image}, true}});
        // The margin of 12 is added on each side and the result cut at the desktop edge. From x =
        // 5 the left side would reach -7, so it becomes 0 and the width 5 + 300 + 12 = 317; the
        // height is 200 + 24 = 224.
        QCOMPARE(step(detector, QPoint(50, 150), image, true), QRect(0, 88, 317, 224));
    }
};

QTEST_MAIN(TestWindowDetector)
#include "tst_windowdetector.moc"
