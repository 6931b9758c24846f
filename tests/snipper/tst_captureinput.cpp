/*
 * Drives a capture with xdotool and checks the state it reaches, the area it holds and what lands
 * on the clipboard. main() splits the screen into two monitors before the application exists, and
 * one KnownDesktop, kept for the whole run, supplies the picture that copied areas are compared
 * with. init() puts cursor, clipboard and window detection back to known values; a test then makes
 * its own snipper, often through startHovering() or select(), and cleanup() releases keys and ends
 * the capture. Expected areas count the last pixel: a QRect made of two points includes both, so
 * 300 to 499 is 200 wide.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "platform/clipboard/clipboard.h"
#include "platform/detect/threadedwindowdetector.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/capture.h"
#include "support/desktop.h"
#include "support/foreignwindow.h"
#include "support/monitors.h"
#include "support/testsettings.h"
#include "ui/widgets/tiplabel.h"

#include <QTest>
#include <QTimer>

#include <X11/Xlib.h>

using State = Snipper::State;

// The capture under real keys and a real mouse, sent by another program through the X server.
class TestCaptureInput : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test calls these three by name: the first once before the tests, the others around each
    // test, also when a check in it fails.
    void initTestCase();
    void init();
    void cleanup();

    void selectsChangesAndCopiesAnArea();
    void shortWayIsAClick();
    void worksOverTheMenuOfAnotherProgram();
    void centredAndSquareDrags();
    void spaceMovesDuringAResize();
    void keysMoveAndResizeTheArea();
    void wheelGrowsTheArea();
    void movesPaintOnlyWhatChanges();
    void selectsOneScreenThenAll();
    void doubleClickSendsTheArea();
    void drawingLeavesTheEdgesInReach();
    void clickChangesWhatWasDrawn();
    void picksAColor();
    void offersTheWindowUnderTheCursor();
    void earlierAreas();
    void simulatedCopyIsIgnored();
    void whiteboardClosesOnTwoPresses();
    void questionBeforeItCloses();
    void sizeDialogOpensOncePerClick();
    void clickThroughLeavesTheWhiteboard();
    void whiteboardKeepsItsAreaWithoutATool();

private:
    // Splits at single spaces, so no argument can contain one: typed text uses an underscore
    // instead, and two spaces in a row would send an empty argument.
    void input(const QString &commands);
    // Call it before the input that opens the dialog: that input() does not return while the
    // dialog is open, so nothing after it could answer.
    void answerNextDialog(const QString &commands);
    void startHovering();
    void drag(const QPoint &from, const QPoint &to);
    void select(const QRect &area);

    QTemporaryDir m_dir;
    std::unique_ptr<KnownDesktop> m_desktop;
    // Null until a test creates one, which is why cleanup() checks it.
    std::unique_ptr<DrivenSnipper> m_snipper;
    // Raised just before an answer is sent, and back to 0 for each test.
    int m_dialogsAnswered = 0;
};

void TestCaptureInput::initTestCase()
{
    initTestSettings(m_dir.path());
    m_desktop = std::make_unique<KnownDesktop>();
    m_desktop->lower(); // below the dialogs
}

void TestCaptureInput::init()
{
    // Tests wait for the clipboard to change. Without this text, what an earlier test copied could
    // satisfy the comparison at once.
    Clipboard::instance()->setText("before");
    QCursor::setPos(5, 5);
    m_dialogsAnswered = 0;
    Settings::instance()->setValue(keys::snipDetectWindows, false);
    QVERIFY(m_desktop->waitUntilShown()); // the last capture has just gone from it
}

void TestCaptureInput::cleanup()
{
    // A failed check leaves the test at once, perhaps with a key or the button down. The X server
    // would keep it down for the next test.
    input("keyup space keyup ctrl keyup shift keyup Escape mouseup 1");
    if (m_snipper) {
        // No destination is given, so this only ends the capture. It has to be idle before it is
        // destroyed.
        m_snipper->output(DestinationFlags(), true);
        QVERIFY(m_snipper->waitFor(State::Idle));
    }
    m_snipper.reset();
}

// Returns when the program that sends the input has ended and its events have been handled.
void TestCaptureInput::input(const QString &commands) { xdotool(commands.split(' ')); }

// A dialog runs its own event loop inside the input that opens it. One that the answer leaves open is closed in the
// end, and the test fails instead of standing still.
void TestCaptureInput::answerNextDialog(const QString &commands)
{
    // The timer also fires inside the dialog's own event loop, while the input() that opened the
    // dialog is still waiting.
    auto *timer = new QTimer(this);
    const QDeadlineTimer limit(10000);
    connect(timer, &QTimer::timeout, this, [this, timer, limit, commands, isAnswered = false]() mutable {
        QWidget *dialog = QApplication::activeModalWidget();
        if (limit.hasExpired() && dialog)
            dialog->close();
        // After the answer the timer runs on until the dialog is gone, so that one which stays
        // open still meets the limit.
        if (limit.hasExpired() || (isAnswered && !dialog)) {
            timer->stop();
            // Keys go to the window with the focus. Sent before the dialog is active, they would
            // end up elsewhere.
            timer->deleteLater();
        } else if (!isAnswered && dialog && dialog->isActiveWindow()) {
            // Set before input(), which handles events: the timer can fire again in there and
            // would answer a second time.
            isAnswered = true;
            ++m_dialogsAnswered;
            input(commands);
        }
    });
    timer->start(20);
}

void TestCaptureInput::startHovering()
{
    // A test may have hidden the desktop on purpose, and waiting for it to show would then fail.
    QVERIFY(m_desktop->isHidden() || m_desktop->waitUntilShown());
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    // Hovering can be reached before the window has the focus, and keys sent too early would be
    // lost.
    QTRY_VERIFY(m_snipper->hasFocus());
}

void TestCaptureInput::drag(const QPoint &from, const QPoint &to)
{
    // Three separate calls, so that the capture has handled the press before the move, and the
    // move before the release.
    input(QString("mousemove %1 %2 mousedown 1").arg(from.x()).arg(from.y()));
    input(QString("mousemove %1 %2").arg(to.x()).arg(to.y()));
    input("mouseup 1");
}

void TestCaptureInput::select(const QRect &area)
{
    startHovering();
    // bottomRight() is the last pixel inside: QRect(300, 200, 100, 50) is dragged to 399, 249 and
    // must come back the same size.
    drag(area.topLeft(), area.bottomRight());
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), area);
}

void TestCaptureInput::selectsChangesAndCopiesAnArea()
{
    select(QRect(QPoint(300, 200), QPoint(499, 349)));

    // An edge, grabbed from two pixels outside, a corner, and the whole area
    drag({501, 260}, {540, 100});
    // The edge jumps to the cursor at 540. Had it kept the two pixels of distance, it would be at
    // 538. The way up to 100 has no effect on a side edge.
    QCOMPARE(m_snipper->area(), QRect(QPoint(300, 200), QPoint(540, 349)));
    drag({300, 200}, {280, 190});
    QCOMPARE(m_snipper->area(), QRect(QPoint(280, 190), QPoint(540, 349)));
    // Inside, the area moves with the drag, by 10 and 20: 280, 190 becomes 290, 210 and 540, 349
    // becomes 550, 369.
    drag({400, 300}, {410, 320});
    const QRect area(QPoint(290, 210), QPoint(550, 369));
    QCOMPARE(m_snipper->area(), area);

    input("key Return");
    QVERIFY(m_snipper->waitFor(State::Idle));
    // Images of different formats are never equal in Qt, hence the conversion.
    QTRY_COMPARE(Clipboard::instance()->image().convertToFormat(QImage::Format_RGB32), m_desktop->picture(area));
}

void TestCaptureInput::shortWayIsAClick()
{
    startHovering();
    // Two across and one down is still a click, three across is a drag. Both add up to 3, so the
    // sum of the two ways can't be the measure.
    input("mousemove 100 100 mousedown 1 mousemove 102 101");
    QCOMPARE(m_snipper->state(), State::Hovering);
    input("mousemove 103 100");
    QCOMPARE(m_snipper->state(), State::Dragging);
    QCOMPARE(m_snipper->area(), QRect(100, 100, 4, 1));
    // The first right click drops the area, the second ends the capture.
    input("mouseup 1 click 3");
    QCOMPARE(m_snipper->state(), State::Hovering);
    input("sleep 0.5 click 3"); // not a double click
    QVERIFY(m_snipper->waitFor(State::Idle));
}

void TestCaptureInput::worksOverTheMenuOfAnotherProgram()
{
    // A second connection is another client to the X server, and its pointer grab is what an open
    // menu holds.
    Display *menu = XOpenDisplay(nullptr);
    const auto closeMenu = qScopeGuard([menu] { XCloseDisplay(menu); });
    QCOMPARE(XGrabPointer(menu, DefaultRootWindow(menu), False, ButtonPressMask, GrabModeAsync, GrabModeAsync, None,
                          None, CurrentTime),
             GrabSuccess);
    startHovering();
    input("mousemove 300 200");
    // The grab keeps pointer events from other clients, yet the area has to follow the cursor.
    QTRY_COMPARE(m_snipper->area(), QRect(300, 200, 1, 1));

    input("mousedown 1"); // closes it
    XUngrabPointer(menu, CurrentTime);
    // Xlib only queues the ungrab. This waits until the server has carried it out, before the next
    // moves are sent.
    XSync(menu, False);
    // The press went to the owner of the grab, so the drag begins at the first move seen with the
    // button down: the area starts at 301, not 300.
    for (const char *way : {"301 200", "350 260", "400 300"})
        input(QString("mousemove %1").arg(way));
    input("mouseup 1");
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), QRect(QPoint(301, 200), QPoint(400, 300)));
}

void TestCaptureInput::centredAndSquareDrags()
{
    startHovering();
    // Ctrl grows the area to both sides of the press: columns 401 to 450 are matched by 351 to
    // 400, rows 301 to 320 by 281 to 300.
    input("mousemove 400 300 keydown ctrl mousedown 1 mousemove 401 301");
    input("mousemove 450 320");
    QCOMPARE(m_snipper->area(), QRect(QPoint(351, 281), QPoint(450, 320)));
    // The key alone must change the area, here and with Shift: the mouse does not move in between.
    input("keyup ctrl");
    QCOMPARE(m_snipper->area().bottomRight(), QPoint(450, 320));
    input("keydown shift");
    QCOMPARE(m_snipper->area().width(), m_snipper->area().height());
    input("keyup shift mouseup 1");
    QCOMPARE(m_snipper->state(), State::Selected);
}

void TestCaptureInput::spaceMovesDuringAResize()
{
    startHovering();
    input("mousemove 300 200 mousedown 1 mousemove 250 180"); // to the top left
    input("mousemove 200 150 keydown space");
    // With Space down the area of 200, 150 to 300, 200 moves by 10 and 20 and keeps its size.
    // After the release only the dragged corner follows the cursor, and 310, 220 stays.
    input("mousemove 210 170");
    QCOMPARE(m_snipper->area(), QRect(QPoint(210, 170), QPoint(310, 220)));
    input("keyup space mousemove 190 160");
    QCOMPARE(m_snipper->area(), QRect(QPoint(190, 160), QPoint(310, 220)));

    // The end of the drag ends the move too: other keys work again, whatever happens to Space.
    input("keydown space mouseup 1");
    QCOMPARE(m_snipper->state(), State::Selected);
    input("key Right");
    QCOMPARE(m_snipper->area(), QRect(QPoint(191, 160), QPoint(311, 220)));
}

void TestCaptureInput::keysMoveAndResizeTheArea()
{
    select(QRect(300, 200, 100, 50));
    input("key Right key Down key Down");
    QCOMPARE(m_snipper->area(), QRect(301, 202, 100, 50));
    // Ctrl pushes the edge on that side out by one: left goes from 301 to 300, width to 101. Shift
    // with Down pulls the top edge in: top goes from 202 to 203, height to 49.
    input("key ctrl+Left");
    QCOMPARE(m_snipper->area(), QRect(300, 202, 101, 50));
    input("key shift+Down");
    QCOMPARE(m_snipper->area(), QRect(300, 203, 101, 49));
    input("key v");
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(Clipboard::instance()->text(), "101 x 49");
}

void TestCaptureInput::wheelGrowsTheArea()
{
    select(QRect(300, 200, 100, 50));
    // Buttons 4 and 5 are the wheel, up and down. A step moves all four edges by one, so 100 x 50
    // becomes 102 x 52, and two steps back make it 98 x 48.
    input("mousemove 350 220 click 4");
    QCOMPARE(m_snipper->area(), QRect(299, 199, 102, 52));
    input("click 5 click 5");
    QCOMPARE(m_snipper->area(), QRect(301, 201, 98, 48));
}

void TestCaptureInput::movesPaintOnlyWhatChanges()
{
    select(QRect(300, 200, 700, 400));
    for (const char *grabbed : {"999 599", "650 400"}) { // a corner, the whole area
        input(QString("mousemove %1 mousedown 1").arg(grabbed));
        PaintCounter counter(m_snipper->viewport());
        input("mousemove_relative 5 5");
        // The first move may repaint more, as the drag begins. Only what the second one paints is
        // measured.
        QTRY_VERIFY(counter.pixels > 0);
        counter.pixels = 0;
        input("mousemove_relative 5 5");
        QTRY_VERIFY(counter.pixels > 0);
        // The area has 700 x 400 = 280000 pixels, so painting it whole would exceed the limit.
        QVERIFY2(counter.pixels < 100000, qPrintable(QString::number(counter.pixels)));
        input("mouseup 1");
    }
}

void TestCaptureInput::selectsOneScreenThenAll()
{
    startHovering();
    input("mousemove 900 300");
    // It equals the second screen but is only offered. Taken for a selected screen, it would make
    // the first Ctrl+A go straight to both.
    m_snipper->setSnipRect(QRect(800, 0, 480, 800)); // offered, like a window
    input("key ctrl+a");
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), QRect(800, 0, 480, 800));
    input("key ctrl+a");
    QCOMPARE(m_snipper->area(), QRect(0, 0, 1280, 800));
}

void TestCaptureInput::doubleClickSendsTheArea()
{
    const QRect area(700, 200, 200, 50); // on both screens
    select(area);
    input("mousemove 750 220 click --repeat 2 --delay 50 1");
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(Clipboard::instance()->image().convertToFormat(QImage::Format_RGB32), m_desktop->picture(area));
}

void TestCaptureInput::drawingLeavesTheEdgesInReach()
{
    select(QRect(300, 200, 200, 100));
    m_snipper->paintBar()->setShape(Shape::RectEllipse);
    QCOMPARE(m_snipper->state(), State::Drawing);
    // The right edge is at 499. Just inside it a drag draws, four pixels outside it resizes, and
    // at 555, five outside the new edge at 550, it does nothing to the area.
    drag({498, 250}, {450, 220}); // one pixel inside
    QCOMPARE(m_snipper->area(), QRect(300, 200, 200, 100));
    QVERIFY(m_snipper->paintScene()->currentItem());
    drag({503, 250}, {550, 250}); // four pixels outside
    QCOMPARE(m_snipper->area(), QRect(QPoint(300, 200), QPoint(550, 299)));
    drag({555, 250}, {600, 250});
    QCOMPARE(m_snipper->area(), QRect(QPoint(300, 200), QPoint(550, 299)));
    QCOMPARE(m_snipper->state(), State::Drawing);

    // The second press of a double click begins a drag like any other.
    m_snipper->setSnipRect(QRect(300, 200, 100, 50));
    // The edge is at 399, so the click at 397 draws and the press at 401 grabs the edge. Qt
    // reports such a quick second press as a double click, not as a press.
    input("mousemove 397 225 click 1 mousemove 401 225 mousedown 1 mousemove 430 225 mouseup 1");
    QCOMPARE(m_snipper->area(), QRect(QPoint(300, 200), QPoint(430, 249)));
}

// Before a tool is chosen, as after an older snip was brought back
void TestCaptureInput::clickChangesWhatWasDrawn()
{
    select({200, 200, 400, 300});
    input("key ctrl+6 mousemove 300 300 click 1 type two_words");
    const auto *text = dynamic_cast<const TextPaintItem *>(m_snipper->paintScene()->currentItem());
    QVERIFY(text);
    // The same key again puts the tool away, and the state goes back from Drawing to Selected.
    input("key ctrl+6");
    QCOMPARE(m_snipper->state(), State::Selected);
    drag({310, 300}, {330, 300}); // still moves the area
    QCOMPARE(m_snipper->area(), QRect(220, 200, 400, 300));
    QCOMPARE(m_snipper->state(), State::Selected);

    // On the text itself a double click opens it for editing without a tool, and what is typed
    // replaces the old words instead of adding to them.
    input("mousemove 302 300 click --repeat 2 --delay 20 1 type 2");
    QCOMPARE(m_snipper->state(), State::Drawing);
    QCOMPARE(text->toPlainText(), "2");
}

void TestCaptureInput::picksAColor()
{
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->start(SnipType::ColorPicking);
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTRY_VERIFY(m_snipper->hasFocus());
    input("mousemove 300 200 key Right key s");
    // One click is enough here: it ends the capture and copies the color as text, with no area to
    // confirm.
    input("click 1");
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(Clipboard::instance()->text(), "45, 201, 16");
}

void TestCaptureInput::offersTheWindowUnderTheCursor()
{
    Settings::instance()->setValue(keys::snipDetectWindows, true);
    m_desktop->hide();
    // Runs after a failed check too, since init() of the next test waits for the desktop to show.
    const auto showAgain = qScopeGuard([this] { m_desktop->show(); });
    const ForeignWindow window("other", QRect(200, 150, 300, 200));
    const QRect rect = window.rect();
    startHovering();
    input(QString("mousemove %1 %2").arg(rect.center().x()).arg(rect.center().y()));
    QTRY_COMPARE(m_snipper->area(), rect);

    // Its elements, and what lies around them
    const QRect inner = window.innerRect();
    // Tab switches from whole windows to the elements inside them and back. In between, the wheel
    // goes out to what surrounds the element and in again.
    input(QString("mousemove %1 %2 key Tab").arg(inner.center().x()).arg(inner.center().y()));
    QTRY_COMPARE(m_snipper->area(), inner);
    input("click 4");
    QTRY_VERIFY(m_snipper->area() != inner && m_snipper->area().contains(inner));
    input("click 5");
    QTRY_COMPARE(m_snipper->area(), inner);
    input("key Tab");
    QTRY_COMPARE(m_snipper->area(), rect);
    input("click 1");
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), rect);
}

void TestCaptureInput::earlierAreas()
{
    const QRect older(300, 200, 100, 50);
    const QRect newer(100, 400, 60, 70);
    select(older);
    input("key Return");
    QVERIFY(m_snipper->waitFor(State::Idle));
    // Started with an area, the capture goes straight to Selected. Confirming it makes this area
    // the latest one.
    m_snipper->start(newer);
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTRY_VERIFY(m_snipper->hasFocus());
    input("key Return");
    QVERIFY(m_snipper->waitFor(State::Idle));

    m_snipper->setProperty("default_shape", 1); // then the area is only shown, until a click fixes it
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTRY_VERIFY(m_snipper->hasFocus());
    input("key r");
    QCOMPARE(m_snipper->area(), newer);
    // A late answer of the window detector must not replace the area that was brought back.
    emit ThreadedWindowDetector::instance()->gotRect(QRect(10, 10, 50, 50), 1); // asked for before
    QCOMPARE(m_snipper->area(), newer);
    // A second r goes one further back, and the mouse move must not drop the area. At the oldest
    // one r stays put, and Shift+R returns to the newer.
    input("key r mousemove 20 20");
    QCOMPARE(m_snipper->area(), older);
    input("key r");
    QCOMPARE(m_snipper->area(), older);
    input("key shift+r click 1");
    QCOMPARE(m_snipper->area(), newer);
    // With a default shape the click may lead on to drawing, so both states are accepted.
    QVERIFY(m_snipper->state() == State::Selected || m_snipper->state() == State::Drawing);
}

void TestCaptureInput::simulatedCopyIsIgnored()
{
    Settings::instance()->setValue(keys::snipCtrlCMinInterval, 100);
    select(QRect(300, 200, 100, 50));
    // Without a delay C follows Ctrl faster than the interval allows, as from a program, and
    // nothing is copied. The 0.15 seconds below are long enough.
    input("key --delay 0 ctrl+c");
    QCOMPARE(m_snipper->state(), State::Selected);
    input("keydown ctrl sleep 0.15 key c keyup ctrl");
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(Clipboard::instance()->image().size(), QSize(100, 50));
}

void TestCaptureInput::whiteboardClosesOnTwoPresses()
{
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->startWhiteboard(false, Qt::white);
    QVERIFY(m_snipper->waitFor(State::Drawing));
    QTRY_VERIFY(m_snipper->hasFocus());
    // Half a second apart, two presses do not count as a pair.
    input("key Escape sleep 0.5 key Escape");
    input("sleep 0.5 keydown Escape sleep 1 keyup Escape"); // held, it repeats
    QTest::qWait(50);
    QVERIFY(m_snipper->isVisible());
    QTRY_VERIFY(m_snipper->findChild<TipLabel *>()); // that says how to leave

    // The capture hears of the first press only when the second has begun.
    QTest::qWait(500);
    // Unlike input(), this blocks without handling events, so both presses are waiting when the
    // capture looks. The second stays down until cleanup().
    QProcess::execute("xdotool", {"key", "Escape", "keydown", "Escape"});
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_VERIFY(!m_snipper->findChild<TipLabel *>());
}

void TestCaptureInput::questionBeforeItCloses()
{
    Settings::instance()->setValue(keys::snipAskForConfirmOnEsc, true);
    select(QRect(300, 200, 100, 50));
    answerNextDialog("key Escape"); // no
    input("key Escape");
    // Can be checked at once, as input() returned only after the dialog had closed.
    QCOMPARE(m_dialogsAnswered, 1);
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->childWindowCount(), 0);

    QTRY_VERIFY(m_snipper->hasFocus());
    // Alt+D ticks the box that turns the question off, which the setting shows at the end.
    answerNextDialog("key alt+d sleep 0.3 key Return"); // yes, and never ask again
    input("key Escape");
    QVERIFY(m_snipper->waitFor(State::Idle));
    QCOMPARE(m_dialogsAnswered, 2);
    QCOMPARE(Settings::instance()->value(keys::snipAskForConfirmOnEsc).toBool(), false);
}

void TestCaptureInput::sizeDialogOpensOncePerClick()
{
    select(QRect(300, 200, 300, 150));
    answerNextDialog("key 1 key 2 key 0 key Return");
    // Ten pixels above the top edge at 200. Only the width is typed over, 300 to 120, and the
    // height stays 150.
    input("mousemove 315 190 click 1"); // the size above the area
    QCOMPARE(m_dialogsAnswered, 1);
    QCOMPARE(m_snipper->area(), QRect(300, 200, 120, 150));

    // The press that opened the dialog is over: the next one grabs the area.
    QTRY_VERIFY(m_snipper->hasFocus());
    drag({360, 270}, {370, 275});
    QCOMPARE(m_snipper->area(), QRect(310, 205, 120, 150));
    // Back in Hovering, a move would start a drag if the press that opened the dialog still
    // counted as held.
    input("click 3");
    input("mousemove 500 500");
    QCOMPARE(m_snipper->state(), State::Hovering); // no button counts as held
}

void TestCaptureInput::whiteboardKeepsItsAreaWithoutATool()
{
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->startWhiteboard(false, Qt::white);
    QVERIFY(m_snipper->waitFor(State::Drawing));
    QTRY_VERIFY(m_snipper->hasFocus());
    const QRect area = m_snipper->area();
    input("key ctrl+0");
    QCOMPARE(m_snipper->state(), State::Selected);
    // In an ordinary capture a right click drops the area and the next move offers another. The
    // whiteboard has to keep its own.
    input("mousemove 300 200 click 3 mousemove 310 210");
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), area);
}

void TestCaptureInput::clickThroughLeavesTheWhiteboard()
{
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->startWhiteboard(false, Qt::transparent);
    QVERIFY(m_snipper->waitFor(State::Drawing));
    m_snipper->toggleClickThrough();
    QTest::qWait(50);
    QVERIFY(m_snipper->isVisible());
    QCOMPARE(m_snipper->state(), State::Drawing);
    m_snipper->toggleClickThrough();
    // Switching it off has to bring the focus back, or the Escapes would not arrive.
    QTRY_VERIFY(m_snipper->hasFocus());
    input("key Escape key Escape");
    QVERIFY(m_snipper->waitFor(State::Idle));
}

int main(int argc, char **argv)
{
    // 800 and 480 wide, 800 high, side by side: together the 1280 x 800 that the tests expect. It
    // comes before QApplication, which reads the screens when it starts.
    if (!splitIntoTwoMonitors(800, 480, 800))
        return 1;
    QApplication application(argc, argv);
    // Windows come and go between tests, and closing the last one would otherwise ask the
    // application to quit.
    application.setQuitOnLastWindowClosed(false);
    // Declared after the application, so its windows are destroyed first.
    TestCaptureInput test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_captureinput.moc"
