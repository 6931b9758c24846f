/*
 * Runs a WindowPicker against a made-up desktop of one window, one pane and one button, and checks
 * which rectangle it offers. ThreadedWindowDetector wraps the made-up detector and answers through
 * signals, so the tests wait for results instead of reading them at once. Each found signal puts
 * its rectangle into m_shown, and each due signal makes the fixture call follow() again with the
 * last cursor and that rectangle. The picker thus depends on the fixture to keep asking.
 */
#include "platform/detect/threadedwindowdetector.h"
#include "snipper/windowpicker.h"

#include <QElapsedTimer>
#include <QSignalSpy>
#include <QTest>

namespace {

const QRect desktopRect(0, 0, 1000, 800);
const QRect windowRect(100, 100, 400, 300);
const QRect paneRect(100, 150, 200, 250);
const QRect buttonRect(120, 200, 60, 20);

// One window with a pane and a button in it.
class OneWindow : public WindowDetector
{
public:
    int levelCount() const override { return 1; }
    QRect levelRect(int) const override { return windowRect; }
    QRect subRectAt(int, const QPoint &, const QRect &) const override { return {}; }
    QString levelTitle(int) const override { return {}; }
    bool isPinnedLevel(int) const override { return false; }
    bool forcesDeepScan(int) const override { return false; }
    QRect elementRect(int, const QPoint &pos, const QRect &, bool *) override
    {
        // The pane is the answer for every place outside the button, so tests should keep to
        // points within the pane.
        return buttonRect.contains(pos) ? buttonRect : paneRect;
    }
    void prepare(const QRect &rect) override
    {
        WindowDetector::prepare(rect);
        // init() waits for the detector to become ready, so this has to be emitted on every
        // prepare().
        emit readyForQuery(true);
    }
    void clear() override { emit readyForQuery(false); }
};

} // namespace

// What is offered while the cursor moves over a window, without a capture.
class TestWindowPicker : public QObject
{
    Q_OBJECT

private slots:
    void init()
    {
        m_shown = {};
        m_picker.reset(); // before the detector that it may still ask
        m_detector = std::make_unique<ThreadedWindowDetector>([] { return new OneWindow; });
        m_detector->prepare(desktopRect);
        QTRY_VERIFY(m_detector->isReady());
        m_picker = std::make_unique<WindowPicker>(m_detector.get());
        connect(m_picker.get(), &WindowPicker::found, this, [this](const QRect &area) { m_shown = area; });
        connect(m_picker.get(), &WindowPicker::due, this, [this] { m_picker->follow(m_cursor, m_shown); });
    }

    void offersWindowsOrTheirElements()
    {
        // Started with false, the picker offers whole windows; with true, elements.
        // toggleElements() switches between the two without the cursor moving.
        m_picker->start(false);
        follow(buttonRect.center());
        QTRY_COMPARE(m_shown, windowRect);
        m_picker->toggleElements();
        QTRY_COMPARE(m_shown, buttonRect);
        // The corner is (299, 399), inside the pane but clear of the button.
        follow(paneRect.bottomRight());
        QTRY_COMPARE(m_shown, paneRect);
        m_picker->toggleElements();
        QTRY_COMPARE(m_shown, windowRect);
    }

    void stepsIntoTheWindow()
    {
        m_picker->start(false);
        follow(buttonRect.center());
        QTRY_COMPARE(m_shown, windowRect);
        QVERIFY(!m_picker->stepLevel(1)); // nothing lies around it
        // A step of -1 goes inwards, from the window to the element under the cursor; 1 goes
        // outwards and is refused at the window.
        QVERIFY(m_picker->stepLevel(-1));
        QTRY_COMPARE(m_shown, buttonRect);
    }

    void asksAgainWhenTheWindowsAreListedAnew()
    {
        m_picker->start(false);
        follow(buttonRect.center());
        QTRY_COMPARE(m_shown, windowRect);
        // Emptied so that the wait below can't be met by the old answer.
        m_shown = {};
        m_detector->prepare(desktopRect);
        QTRY_COMPARE(m_shown, windowRect);
    }

    void findsWhatAQuickHandClicks()
    {
        m_picker->start(true);
        follow(paneRect.bottomRight());
        QTRY_COMPARE(m_shown, paneRect);
        QSignalSpy answered(m_picker.get(), &WindowPicker::clickAnswered);
        // The cursor has not been followed to the button, so m_shown still holds the pane. By the
        // time the click is answered, found must have delivered the button, as the comparison
        // doesn't wait.
        m_picker->askForClick(buttonRect.center());
        QVERIFY(m_picker->isClickOpen());
        QVERIFY(answered.wait());
        QCOMPARE(m_shown, buttonRect);
    }

    // Until then it may be a menu that is about to close.
    void tellsTheFirstAreaAfterAWhile()
    {
        QSignalSpy first(m_picker.get(), &WindowPicker::foundFirstArea);
        QElapsedTimer sinceStart;
        sinceStart.start();
        m_picker->start(true);
        m_picker->askForFirstArea(buttonRect.center());
        QVERIFY(first.wait());
        // The window is reported although the picker was started for elements.
        QCOMPARE(first.first().first().toRect(), windowRect);
        QVERIFY(sinceStart.elapsed() >= 200);

        QSignalSpy answers(m_detector.get(), &ThreadedWindowDetector::gotRect);
        m_picker->start(true);
        m_picker->askForFirstArea(buttonRect.center());
        // The detector has answered by now, but the area is not announced yet. Starting again with
        // false must drop it, and 300 ms without a signal is longer than the 200 ms measured
        // above.
        QVERIFY(answers.wait());
        m_picker->start(false); // the capture has ended at once
        m_picker->askForFirstArea(buttonRect.center());
        QVERIFY(!first.wait(300));
    }

private:
    void follow(const QPoint &cursor)
    {
        m_cursor = cursor;
        m_picker->follow(cursor, m_shown);
    }

    // Declared before the picker, which keeps a plain pointer to it, so that the picker is
    // destroyed first.
    std::unique_ptr<ThreadedWindowDetector> m_detector;
    std::unique_ptr<WindowPicker> m_picker;
    QPoint m_cursor;
    QRect m_shown;
};

QTEST_MAIN(TestWindowPicker)
#include "tst_windowpicker.moc"
