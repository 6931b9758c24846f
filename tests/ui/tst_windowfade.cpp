/*
 * Checks how windows and child widgets fade in, out, to a given opacity or in a blink, and what is
 * left afterwards. The cases start a fade with startOpacityAnimation() and wait until
 * opacityAnimatorOf() gives null, which means that nothing runs any more. The result of the start
 * tells whether a new animation began: it is false if there is nothing to do, if the change
 * happens at once or if a running fade merely turns back.
 */
#include "ui/windows/windowfade.h"

#include <QPropertyAnimation>
#include <QSignalSpy>
#include <QTest>

class TestWindowFade : public QObject
{
    Q_OBJECT

private slots:
    void fadeInAndOut();
    void turnsBackOnTheWay_data();
    void turnsBackOnTheWay();
    void blink_data();
    void blink();
    void fadeToTarget_data();
    void fadeToTarget();
    void atOnce_data();
    void atOnce();
    void childWidget();
    void widgetDiesWhileFading();
};

// Long enough to look at a fade on its way, short enough to wait for its end many times.
static constexpr int fadeMs = 80;

// Fades until nothing runs any more.
static void fadeCompletely(QWidget &widget, const FadeOptions &options)
{
    startOpacityAnimation(&widget, options);
    // On failure the macro leaves only this function, and the calling case goes on with its own
    // checks.
    QTRY_VERIFY(!opacityAnimatorOf(&widget));
}

void TestWindowFade::fadeInAndOut()
{
    QWidget window;
    // A hidden window has nothing to fade out.
    QVERIFY(!startOpacityAnimation(&window, {.kind = FadeOptions::FadeOut, .duration = fadeMs}));
    QVERIFY(startOpacityAnimation(&window, {.kind = FadeOptions::FadeIn, .duration = fadeMs}));
    QVERIFY(window.isVisible());
    QVERIFY(window.windowOpacity() < 0.5);
    // The target is known at once, while the opacity itself is still on its way.
    QCOMPARE(fadeTargetOpacity(&window), 1.0);
    QTRY_COMPARE(window.windowOpacity(), 1.0);

    QVERIFY(startOpacityAnimation(&window, {.kind = FadeOptions::FadeOut, .duration = fadeMs}));
    QVERIFY(window.isVisible() && !isWidgetFullyFadedIn(&window));
    QCOMPARE(fadeTargetOpacity(&window), 0.0);
    QTRY_VERIFY(window.isHidden());
    window.show();
    QCOMPARE(window.windowOpacity(), 1.0); // a plain show brings it back
}

void TestWindowFade::turnsBackOnTheWay_data()
{
    QTest::addColumn<int>("duration");
    QTest::newRow("slowly") << 3 * fadeMs;
    QTest::newRow("at once") << 0;
}

void TestWindowFade::turnsBackOnTheWay()
{
    QFETCH(int, duration);
    QWidget window;
    window.show();
    // Three times as long as elsewhere, so that the fade can be caught below 0.7 before the window
    // is hidden.
    QVERIFY(startOpacityAnimation(&window, {.kind = FadeOptions::FadeOut, .duration = 3 * fadeMs}));
    QTRY_VERIFY(window.windowOpacity() < 0.7);
    // False, because the fade that already runs changes its direction and no second one starts.
    QVERIFY(!startOpacityAnimation(&window, {.kind = FadeOptions::FadeIn, .duration = duration}));
    // True although a slow return is still far from opaque: what counts is where the fade leads.
    QVERIFY(isWidgetFullyFadedIn(&window));
    QTRY_VERIFY(!opacityAnimatorOf(&window));
    QVERIFY(window.isVisible());
    QCOMPARE(window.windowOpacity(), 1.0);
}

void TestWindowFade::blink_data()
{
    QTest::addColumn<bool>("isShown");
    QTest::newRow("shown window stays") << true;
    QTest::newRow("hidden window goes again") << false;
}

void TestWindowFade::blink()
{
    QFETCH(bool, isShown);
    QWidget window;
    window.setVisible(isShown);
    // A blink ends as it began, with a hidden window hidden again. In both cases the opacity must
    // be back at 1 for the next show.
    fadeCompletely(window, {.kind = FadeOptions::Blink, .duration = fadeMs});
    QCOMPARE(window.isVisible(), isShown);
    QCOMPARE(window.windowOpacity(), 1.0);
}

void TestWindowFade::fadeToTarget_data()
{
    QTest::addColumn<double>("target");
    QTest::addColumn<bool>("isVisible");
    QTest::newRow("translucent") << 0.4 << true;
    QTest::newRow("opaque") << 1.0 << true;
    // Fading to nothing also hides the window, so its opacity isn't compared below.
    QTest::newRow("invisible") << 0.0 << false;
}

void TestWindowFade::fadeToTarget()
{
    QFETCH(double, target);
    QWidget window;
    window.show();
    // A start that is none of the targets, so that each row has to change something.
    window.setWindowOpacity(0.8);
    fadeCompletely(window, {.kind = FadeOptions::FadeTo, .duration = fadeMs, .target = target});
    QTEST(window.isVisible(), "isVisible");
    // Qt keeps the opacity of a window in 255 steps, so it can differ from the wanted value by up
    // to 0.004.
    if (window.isVisible())
        QVERIFY(qAbs(window.windowOpacity() - target) < 0.01);
}

void TestWindowFade::atOnce_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<bool>("isVisible");
    QTest::addColumn<double>("opacity");
    QTest::newRow("in") << int(FadeOptions::FadeIn) << true << 1.0;
    // The window is hidden and yet at 1.0, ready for a plain show.
    QTest::newRow("out") << int(FadeOptions::FadeOut) << false << 1.0;
    QTest::newRow("to") << int(FadeOptions::FadeTo) << true << 0.4;
}

void TestWindowFade::atOnce()
{
    QFETCH(int, kind);
    QWidget window;
    window.show();
    window.setWindowOpacity(0.7);
    // Without a duration everything is done when the call returns, so the checks below don't wait.
    QVERIFY(!startOpacityAnimation(&window, {.kind = kind, .target = 0.4}));
    QTEST(window.isVisible(), "isVisible");
    QFETCH(double, opacity);
    QVERIFY(qAbs(window.windowOpacity() - opacity) < 0.01);
}

void TestWindowFade::childWidget()
{
    QWidget window;
    QWidget child(&window);
    window.show();
    // A child has no window opacity of its own and is faded by a graphics effect. The effect must
    // be gone after each fade, in either direction.
    QVERIFY(startOpacityAnimation(&child, {.kind = FadeOptions::FadeOut, .duration = fadeMs, .fromCurrent = true}));
    QCOMPARE(currentOpacity(&child), 1.0);
    QTRY_VERIFY(child.isHidden());
    QVERIFY(!child.graphicsEffect());
    fadeCompletely(child, {.kind = FadeOptions::FadeIn, .duration = fadeMs});
    QVERIFY(child.isVisible() && !child.graphicsEffect());
}

void TestWindowFade::widgetDiesWhileFading()
{
    auto *window = new QWidget;
    QVERIFY(startOpacityAnimation(window, {.kind = FadeOptions::FadeIn, .duration = fadeMs}));
    // The animation is destroyed only later by the event loop: wait() notices just the signals
    // that come after it was called.
    QSignalSpy ended(opacityAnimatorOf(window)->animation, &QObject::destroyed);
    delete window;
    QVERIFY(ended.wait());
}

QTEST_MAIN(TestWindowFade)
#include "tst_windowfade.moc"
