/*
 * Drives the capture, pinned pictures and the clipboard on a live desktop and checks what other
 * programs see of them. m_user is a process that takes lines such as "move 300 300" and answers
 * "done"; m_other shows a known picture and tells of its focus and keys; m_snipper is the capture
 * that the tests share. initTestCase() starts them and waits until the picture is on the screen,
 * because the tests compare grabs and pastes with screenPicture(). A test has to leave the capture
 * idle and the answers of m_user read, since the next one builds on both.
 */
#include "paintview/colorpicker.h"
#include "paster/paster.h"
#include "platform/clipboard/waylandclipboard.h"
#include "platform/grab/screengrabber.h"
#include "support/capture.h"
#include "support/dialogs.h"
#include "support/testsettings.h"
#include "ui/windows/colordialogs.h"
#include "utils/images/imageencoding.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QClipboard>
#include <QColorDialog>
#include <QDialog>
#include <QMimeData>
#include <QProcess>
#include <QPushButton>
#include <QScreen>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QtTest>

#include <linux/input-event-codes.h>

// Runs in a real Wayland desktop, with the window of another program below. Keys and clicks come from outside, as those
// of a user do: the desktop decides who gets them.
class TestWaylandDesktop : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void cleanupTestCase();
    void pictureHasThePixelsOfTheScreen();
    void savesSnipsThatComeTogether();
    void captureHasTheKeyboard();
    void keysBeforeTheCaptureAreForIt();
    void enterCopiesTheArea();
    void quickDragChoosesTheWholeArea();
    void newWindowsLeaveTheKeyboardToTheCapture();
    void clipboardBothWays();
    void expectedPictureIsWaitedFor();
    void textOfAnOwnFieldReachesOthers();
    void colorDialogLeavesTheScreenAlone();
    void pinIsWhereItIsPut();
    void pinHasTheKeyboardAfterAClick();
    void clickedPinLiesAboveOthers();
    void newPinLiesAboveTheClickedOne();
    void pinLiesBelowACaptureWithADialog();
    void keyboardGoesBackAfterADialog();
    void windowChosenByAKeyHasTheKeyboardBesideAPin();
    void pinKeepsItsPlaceWhenTheScaleChanges();
    // It leaves the scale at 1.25. The next test goes through 1.5 and ends at 1, so the two belong
    // together in this order.
    void scaledDesktopKeepsItsPixels();
    void captureKeepsTheKeyboardWhenTheScaleChanges();
    // The second monitor stays afterwards, so tests that reckon with a single screen have to come
    // before this one.
    void captureHasTheKeyboardOnBothMonitors();
    void copyStaysWhenItsProgramEnds(); // the last one: its helper takes the place of the others'

private:
    // The picture that the other program shows
    static QImage screenPicture()
    {
        // Must be the same formula as in the other program. Red and green repeat every 256 pixels
        // and blue tells the blocks apart: (300, 200) is qRgb(44, 200, 16). A picture that is
        // shifted or scaled therefore does not match.
        QImage image(QGuiApplication::primaryScreen()->size(), QImage::Format_RGB32);
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x)
                image.setPixel(x, y, qRgb(x % 256, y % 256, 16 * (x / 256) + y / 256));
        }
        return image;
    }

    // Sends one action at a time and waits for its "done" with events running, so that this
    // program can react meanwhile. The next line that arrives is taken for the answer: whoever
    // writes to m_user directly has to read the answers too, or a later act() goes on too early.
    void act(const QByteArrayList &actions)
    {
        for (const QByteArray &action : actions) {
            m_user.write(action + '\n');
            QVERIFY(QTest::qWaitFor([this] { return m_user.canReadLine(); }));
            QCOMPARE(m_user.readLine(), "done\n");
        }
    }
    void actSlowly(const QByteArrayList &actions) // windows follow a hand, not a program
    {
        for (const QByteArray &action : actions) {
            act({action});
            QTest::qWait(50);
        }
    }
    // Takes a code of linux/input-event-codes.h, while the other program reports the same key as a
    // Qt::Key.
    static QByteArray key(int code) { return "key " + QByteArray::number(code); }

    // The area comes back through the parameter, because QVERIFY and its like return without a
    // value and so need a void function.
    void copyAreaByEnter(QRect &area);
    std::unique_ptr<Paster> shownPin(const QRect &rect);
    bool othersGet(int code, Qt::Key key);

    // Gathers the output since m_seen was last cleared. Tests clear it before they look for a
    // word, or an old "focus" or "key" would count.
    QByteArray otherProgramHas()
    {
        m_seen += m_other.readAllStandardOutput();
        return m_seen;
    }

    static QByteArray pasted(const QString &type)
    {
        QProcess process;
        process.start("wl-paste", {"-n", "-t", type});
        // Events have to run during the wait: the text or picture may come from this very program,
        // in one test from a timer that fires only now. A blocking wait would hold that up.
        const bool ended = QTest::qWaitFor([&] { return process.state() == QProcess::NotRunning; }, 10000);
        return ended ? process.readAllStandardOutput() : QByteArray("wl-paste hangs");
    }
    static QImage pastedPicture()
    {
        // Data that is no picture gives a null image, which expectedPictureIsWaitedFor() relies
        // on. The format is that of screenPicture(), so that the two can be compared.
        return QImage::fromData(pasted("image/png")).convertToFormat(QImage::Format_RGB32);
    }
    static void copyElsewhere(const QString &type, const QByteArray &data)
    {
        QProcess process;
        process.start("wl-copy", {"-t", type});
        process.write(data);
        // wl-copy reads to the end of its input. It then goes on serving the data in the
        // background, so the end of the process started here means that the copy is made.
        process.closeWriteChannel();
        QVERIFY(QTest::qWaitFor([&] { return process.state() == QProcess::NotRunning; }, 10000));
    }

    QTemporaryDir m_folder;
    QProcess m_user;
    QProcess m_other;
    QByteArray m_seen;
    std::unique_ptr<DrivenSnipper> m_snipper;
};

void TestWaylandDesktop::initTestCase()
{
    initTestSettings(m_folder.path());
    m_user.start(USER_INPUT, QStringList());
    m_other.start(NATIVE_WINDOW, QStringList());
    const QRect desktop = QGuiApplication::primaryScreen()->virtualGeometry();
    // The other program paints (99, 99) as qRgb(99, 99, 0), so this colour shows that its window
    // covers the screen.
    const auto isCovered = [&] {
        return ScreenGrabber::instance()->grab(desktop).toImage().pixelColor(99, 99) == QColor(99, 99, 0);
    };
    QTRY_VERIFY_WITH_TIMEOUT(isCovered(), 20000);
    // The click gives the other program the keyboard, from which the focus tests start.
    act({"move 300 300", "press", "release"});
    QTRY_VERIFY(otherProgramHas().contains("focus"));
    m_snipper = std::make_unique<DrivenSnipper>();
}

void TestWaylandDesktop::cleanupTestCase()
{
    m_snipper.reset();
    for (QProcess *process : {&m_user, &m_other}) {
        process->kill();
        process->waitForFinished();
    }
}

void TestWaylandDesktop::pictureHasThePixelsOfTheScreen()
{
    const QRect desktop = QGuiApplication::primaryScreen()->virtualGeometry();
    const QImage expected = screenPicture();
    // The pointer is put into the bottom right corner. A desktop may draw it into the picture, so
    // the lowest 9 rows are not compared.
    const auto withoutCorner = [](const QImage &image) { return image.copy(0, 0, image.width(), image.height() - 9); };
    act({"move " + QByteArray::number(desktop.right()) + ' ' + QByteArray::number(desktop.bottom())});
    QTRY_COMPARE(withoutCorner(ScreenGrabber::instance()->grab(desktop).toImage()), withoutCorner(expected));
    // The part has to be cut at its own place: its first pixel is qRgb(45, 77, 16), from 301 %
    // 256, 77 and 16 * (301 / 256).
    const QRect part(301, 77, 211, 133);
    QCOMPARE(ScreenGrabber::instance()->grab(part).toImage(), expected.copy(part));
}

// Events go on while the desktop takes a picture: then the next snip begins.
void TestWaylandDesktop::savesSnipsThatComeTogether()
{
    constexpr int count = 12; // more than a desktop hands over at once
    const auto snip = [this](int number) {
        m_snipper->start(SnipType::FullDesktop, {.flags = DestinationFlag::Files,
                                                 .files = {m_folder.filePath(QString("together/%1.png").arg(number))},
                                                 .notify = false});
    };
    // Nothing starts before QTRY_COMPARE lets events in, and then all timers are due at once. The
    // number is copied into each, because the loop is over by then.
    for (int i = 0; i < count; ++i)
        QTimer::singleShot(0, m_snipper.get(), [snip, i] { snip(i); });
    // A folder that is not there yet counts as 0 files, so the wait covers its creation as well.
    QTRY_COMPARE(QDir(m_folder.filePath("together")).entryList({"*.png"}).size(), count);
}

void TestWaylandDesktop::captureHasTheKeyboard()
{
    // The second round shows that the capture can take the keyboard again after it gave it back.
    for (int round = 0; round < 2; ++round) {
        m_seen.clear();
        m_snipper->start();
        QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
        QTRY_VERIFY(m_snipper->isActiveWindow());
        QTRY_VERIFY(otherProgramHas().contains("left"));
        QTest::qWait(300); // the desktop moves the focus in several steps
        act({key(KEY_ESC)});
        QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
        // The last change counts, as the focus may go to and fro several times. A missing word has
        // the index -1, so without any "focus" this does not hold.
        QTRY_VERIFY(otherProgramHas().lastIndexOf("focus") > otherProgramHas().lastIndexOf("left"));
        act({key(KEY_B)});
        QTRY_VERIFY(otherProgramHas().contains("key " + QByteArray::number(Qt::Key_B)));
        // Keys arrive in order: once B is there, an Escape that went astray would be there too.
        QVERIFY(!otherProgramHas().contains("key " + QByteArray::number(Qt::Key_Escape)));
    }
}

void TestWaylandDesktop::keysBeforeTheCaptureAreForIt()
{
    // Makes sure that the other program has the keyboard, or its "left" would not come.
    QVERIFY(othersGet(KEY_B, Qt::Key_B));
    m_seen.clear();
    // The handler sends these as soon as the other program has told "left". std::exchange empties
    // them, so they are sent once however often output arrives.
    QByteArray keys;
    // The desktop may have the picture by then, or still be at it.
    const auto press = connect(&m_other, &QProcess::readyRead, this, [&] {
        if (otherProgramHas().contains("left"))
            m_user.write(std::exchange(keys, {}));
    });
    // 29 is the left Ctrl key, held down around 30, the A key.
    const QByteArray selectAll = "down 29\nkey 30\nup 29\n";
    // The first round ends the capture by Escape. The second selects everything and copies it by
    // Enter, so the pasted picture has to be as large as the whole desktop.
    for (const QByteArray &typed : {key(KEY_ESC) + '\n', selectAll + key(KEY_ENTER) + '\n'}) {
        m_seen.clear();
        keys = typed;
        m_snipper->start();
        // Hovering is not awaited here, as the keys may end the capture before the test could see
        // that state.
        QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
        QTRY_VERIFY(otherProgramHas().lastIndexOf("focus") > otherProgramHas().lastIndexOf("left"));
        QVERIFY(!otherProgramHas().contains("key"));
    }
    disconnect(press);
    QTRY_COMPARE(pastedPicture().size(), QGuiApplication::primaryScreen()->virtualSize());
    // The handler wrote without reading the answers. They have to go, or the next act() would take
    // one of them for its own.
    m_user.readAll();
}

void TestWaylandDesktop::copyAreaByEnter(QRect &area)
{
    act({"move 900 600"}); // some desktops have the pointer in their pictures
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    QTRY_VERIFY(m_snipper->isActiveWindow());
    // m_user counts in a screen 1280 wide, Qt in its own units. With a width of 1024 the scale is
    // 0.8, and (200, 150) becomes (160, 120).
    const double scale = QGuiApplication::primaryScreen()->size().width() / 1280.0;
    const QPoint start = QPoint(200, 150) * scale;
    // The desktop shows the window when it likes, and the X server adds an old way of the pointer to a press that
    // follows the first move there.
    const auto isOverCapture = [&] {
        // Two steps, so that the pointer moves on every try, even if it already rests at the
        // second place.
        act({"move 198 148", "move 199 149"});
        return QCursor::pos() == QPoint(199, 149) * scale;
    };
    QTRY_VERIFY(isOverCapture());
    QTest::qWait(300); // the magnifier makes way
    act({"move 200 150"});
    // The press has to wait for this: the area begins where the pointer is then.
    QTRY_COMPARE(QCursor::pos(), start);
    act({"press"});
    for (int i = 0; i <= 200; i += 10) // a larger step could end on the magnifier
        act({"move " + QByteArray::number(200 + i) + ' ' + QByteArray::number(150 + i)});
    act({"release"});
    QVERIFY(m_snipper->waitFor(Snipper::State::Selected));
    // Read while the area is still selected, since Enter ends the capture.
    area = m_snipper->area();
    QCOMPARE(area.topLeft(), start);
    act({key(KEY_ENTER)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
}

void TestWaylandDesktop::enterCopiesTheArea()
{
    QRect area;
    copyAreaByEnter(area);
    // The drag goes over 200 pixels each way. Its end is not checked exactly: the picture is
    // compared with the area that the capture reports.
    QVERIFY(area.width() > 150 && area.height() > 150);
    QTRY_COMPARE(pastedPicture(), screenPicture().copy(area));
}

// The pointer jumps onto the place where the magnifier was.
void TestWaylandDesktop::quickDragChoosesTheWholeArea()
{
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    const auto isOverCapture = [&] {
        act({"move 199 199", "move 200 200"});
        return QCursor::pos() == QPoint(200, 200);
    };
    QTRY_VERIFY(isOverCapture());
    // The magnifier has to be there, or the jump would not meet the case in question.
    QTRY_VERIFY(getColorPicker()->isVisible());
    act({"press"});
    for (const QPoint &corner : {QPoint(300, 300), QPoint(600, 450)}) {
        act({"move " + QByteArray::number(corner.x()) + ' ' + QByteArray::number(corner.y())});
        // A QRect made of two points contains both, so the first jump gives 200 to 300, 101 pixels
        // each way. Waiting for each area shows that no jump was lost.
        QTRY_COMPARE(m_snipper->area(), QRect(QPoint(200, 200), corner));
    }
    act({"release"});
    QVERIFY(m_snipper->waitFor(Snipper::State::Selected));
    act({key(KEY_ESC)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
}

void TestWaylandDesktop::newWindowsLeaveTheKeyboardToTheCapture()
{
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    QTRY_VERIFY(m_snipper->isActiveWindow());
    QProcess newWindow;
    newWindow.start(NATIVE_WINDOW, QStringList());
    QByteArray seen;
    // Gathers the output of the new window in the same way as otherProgramHas() does for the first
    // one.
    const auto hasTold = [&](const char *word) { return (seen += newWindow.readAllStandardOutput()).contains(word); };
    QTRY_VERIFY(hasTold("painted"));
    if (!qEnvironmentVariableIsSet("SWAYSOCK")) // there it may lose the keyboard before it notices that it had it
        QTRY_VERIFY(hasTold("left"));
    // Either it never had the keyboard, or it lost it after it last got it.
    const auto hasNoKeyboard = [&] { return !hasTold("focus") || seen.lastIndexOf("left") > seen.lastIndexOf("focus"); };
    QTRY_VERIFY(m_snipper->isActiveWindow() && hasNoKeyboard());
    QTest::qWait(300); // the desktop moves the focus in several steps
    // The proof: Escape ends the capture only if the key still reaches it.
    act({key(KEY_ESC)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
    newWindow.kill();
    newWindow.waitForFinished();
}

void TestWaylandDesktop::clipboardBothWays()
{
    Clipboard *clipboard = Clipboard::instance();
    // The "ü" shows that the text goes out as UTF-8.
    clipboard->setText("grün");
    QTRY_COMPARE(pasted("text/plain;charset=utf-8"), "grün");
    QCOMPARE(clipboard->text(), "grün");
    QVERIFY(clipboard->ownsClipboard());

    copyElsewhere("text/plain;charset=utf-8", "blau");
    QTRY_COMPARE(clipboard->text(), "blau");
    // After a copy by another program the clipboard has to notice that it is no longer the owner,
    // not merely return the new text.
    QVERIFY(!clipboard->ownsClipboard());

    const QImage picture = screenPicture().copy(0, 0, 60, 40);
    copyElsewhere("image/png", encodeImageData(picture, DataEncoding::Raw));
    QTRY_COMPARE(clipboard->image().convertToFormat(QImage::Format_RGB32), picture);

    // One copy in three forms: another program reads the text, and picture and colour have to come
    // back from the same clipboard.
    auto *data = new QMimeData;
    data->setText("#123456");
    data->setImageData(picture);
    data->setColorData(QColor("#123456"));
    clipboard->setMimeData(data);
    QTRY_COMPARE(pasted("text/plain;charset=utf-8"), "#123456");
    QCOMPARE(clipboard->image().size(), picture.size());
    QCOMPARE(clipboard->mimeData()->colorData().value<QColor>(), QColor("#123456"));
}

void TestWaylandDesktop::expectedPictureIsWaitedFor()
{
    Clipboard *clipboard = Clipboard::instance();
    const QImage picture = screenPicture().copy(0, 0, 60, 40);
    // Passing the expectation along ties the picture to it, so that the clipboard can tell a late
    // picture from a new copy.
    const auto copyLater = [&](const std::shared_ptr<ExpectedImage> &expected) {
        clipboard->setImage(picture, {.fileName = {}, .expected = expected});
    };
    clipboard->setText("old");
    auto expected = clipboard->expectImage();
    QTimer::singleShot(300, clipboard, [&] { copyLater(expected); });
    // No retry here: the first paste has to wait for the 300 ms and bring the picture, not the old
    // text or nothing.
    QCOMPARE(pastedPicture(), picture);

    expected = clipboard->expectImage();
    // Giving up the expectation without a picture has to end the wait as well. The paste then
    // brings no image.
    QTimer::singleShot(300, clipboard, [&] { expected.reset(); });
    QVERIFY(pastedPicture().isNull());

    // A newer copy by another program wins: the picture that comes after it must not replace the
    // text.
    expected = clipboard->expectImage();
    copyElsewhere("text/plain;charset=utf-8", "newer");
    QTRY_COMPARE(pasted("text/plain;charset=utf-8"), "newer");
    copyLater(expected);
    expected.reset();
    QTRY_VERIFY(clipboard->whenSettled().isFinished());
    QCOMPARE(clipboard->text(), "newer");
}

// Text fields copy through the framework.
void TestWaylandDesktop::textOfAnOwnFieldReachesOthers()
{
    QGuiApplication::clipboard()->setText("of a field");
    QTRY_COMPARE(Clipboard::instance()->text(), "of a field");
    QCOMPARE(pasted("text/plain;charset=utf-8"), "of a field");
}

// Shows the upper left part of the known picture as a pin at the given place. Returns it only when
// the desktop displays it, or null after 10 s.
std::unique_ptr<Paster> TestWaylandDesktop::shownPin(const QRect &rect)
{
    const QImage picture = screenPicture().copy(QRect(QPoint(), rect.size()));
    auto pin = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder.path());
    pin->setupView();
    pin->setSourceImage(picture, {});
    pin->moveImageTo(rect.topLeft());
    pin->leaveKeyboardOnNextShow(true); // as after a command
    pin->show();
    // Only what the desktop shows gets clicks.
    const QRect part(rect.center(), QSize(9, 9));
    // Compares 9 x 9 pixels at the centre. For {300, 200, 300, 200} that is (449, 299), where the
    // pin shows pixel (149, 99) of the picture and the window below its own (449, 299), so the two
    // cannot be confused.
    const auto isOnScreen = [&] {
        return ScreenGrabber::instance()->grab(part).toImage().convertToFormat(QImage::Format_RGB32) ==
               picture.copy(part.translated(-rect.topLeft()));
    };
    return QTest::qWaitFor(isOnScreen, 10000) ? std::move(pin) : nullptr;
}

// Forgets former output first, so that only this press counts, and gives up when the key does not
// arrive in time.
bool TestWaylandDesktop::othersGet(int code, Qt::Key key)
{
    m_seen.clear();
    act({TestWaylandDesktop::key(code)});
    return QTest::qWaitFor([&] { return otherProgramHas().contains("key " + QByteArray::number(key)); });
}

// The framework would pick black from it.
void TestWaylandDesktop::colorDialogLeavesTheScreenAlone()
{
    QStringList offered;
    // Set up before the dialog opens, because the call below returns only when the dialog has
    // ended, here by reject().
    whenOpen<QColorDialog>([&](QColorDialog *dialog) {
        for (const QPushButton *button : dialog->findChildren<QPushButton *>()) {
            if (button->isVisible())
                offered << button->text();
        }
        dialog->reject();
    });
    getColorFromDialog(Qt::red, nullptr, "Color", true, {}, nullptr, {});
    // Without any button found, the next check would hold for no reason.
    QVERIFY(!offered.isEmpty());
    QCOMPARE(offered.filter("Screen"), QStringList());
}

// Window managers like to keep windows within the screen, and to make the large ones fill it.
void TestWaylandDesktop::pinIsWhereItIsPut()
{
    const QSize screen = QGuiApplication::primaryScreen()->size();
    act({"move 1000 700"});
    // At the left edge, partly beyond the upper left corner, and as large as the screen but
    // shifted.
    for (const QRect &rect : {QRect(0, 100, 300, 200), QRect(-70, -30, 300, 200), QRect({-3, 5}, screen)}) {
        const std::unique_ptr<Paster> pin = shownPin(rect);
        QVERIFY(pin);
        // Lies within all three pins. For the one at (-70, -30) its first pixel is (73, 140) of
        // the picture.
        const QRect part(3, 110, 150, 30);
        QTRY_COMPARE(ScreenGrabber::instance()->grab(part).toImage().convertToFormat(QImage::Format_RGB32),
                     screenPicture().copy(part.translated(-rect.topLeft())));
        QCOMPARE(pin->imageGlobalRect(), rect);
    }

    const std::unique_ptr<Paster> pin = shownPin({20, 300, 300, 200});
    QVERIFY(pin);
    actSlowly({"move 199 399", "move 200 400", "press", "move 150 390", "move 100 380", "release"});
    // From the press at (200, 400) to (100, 380) the pin goes by (-100, -20), so (20, 300) becomes
    // (-80, 280), beyond the edge.
    QTRY_COMPARE(pin->imageGlobalRect().topLeft(), QPoint(-80, 280));
}

void TestWaylandDesktop::pinHasTheKeyboardAfterAClick()
{
    const std::unique_ptr<Paster> pin = shownPin({300, 200, 300, 200});
    QVERIFY(pin);
    QVERIFY(othersGet(KEY_B, Qt::Key_B)); // until the click
    // The key 2 turns the pin by 90 degrees. The angle is the sum so far, so each call expects 90
    // more than the last, and the other program must not see the key.
    const auto turnPin = [&](int angle) {
        m_seen.clear();
        act({key(KEY_2)});
        QTRY_COMPARE(pin->rotationAngle(), angle);
        QVERIFY(!otherProgramHas().contains("key"));
    };

    actSlowly({"move 399 299", "move 400 300", "press", "release"});
    QTRY_VERIFY(pin->isActiveWindow());
    QTRY_VERIFY(otherProgramHas().contains("left"));
    QTest::qWait(300); // the desktop moves the focus in several steps
    turnPin(90);

    // The menu may hold up the test while it is open, so a timer looks for it and presses Escape.
    // It stops first, to send the key once, and leaves the answer of m_user to be read below.
    bool hadMenu = false;
    QTimer closer;
    closer.callOnTimeout([&] {
        if (!QApplication::activePopupWidget())
            return;
        hadMenu = true;
        closer.stop();
        m_user.write(key(KEY_ESC) + '\n');
    });
    closer.start(500);
    act({"press " + QByteArray::number(BTN_RIGHT), "release " + QByteArray::number(BTN_RIGHT)});
    // hadMenu is needed too: a menu that never opened would also be gone.
    QTRY_VERIFY(hadMenu && !QApplication::activePopupWidget());
    QTRY_VERIFY(m_user.canReadLine());
    m_user.readLine();
    QTest::qWait(300);
    turnPin(180);

    // The pin had the keyboard before this capture, so it has to get it back, not the program
    // below.
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    QTRY_VERIFY(m_snipper->isActiveWindow());
    QTest::qWait(300);
    act({key(KEY_ESC)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
    QTest::qWait(300);
    turnPin(270);

    // A click beside the pin gives the keyboard to the other program again.
    actSlowly({"move 899 599", "move 900 600", "press", "release"});
    QTRY_VERIFY(!pin->isActiveWindow());
    QVERIFY(othersGet(KEY_B, Qt::Key_B));
}

void TestWaylandDesktop::clickedPinLiesAboveOthers()
{
    const std::unique_ptr<Paster> lower = shownPin({300, 200, 300, 200});
    const std::unique_ptr<Paster> upper = shownPin({450, 300, 300, 200});
    QVERIFY(lower && upper);
    actSlowly({"move 349 249", "move 350 250", "press", "release"});
    // Both pins cover this part. The lower one shows it from pixel (200, 130) of the picture, the
    // upper one from (50, 30), and the click at (350, 250) met the lower one only.
    const QRect common(500, 330, 60, 40);
    QTRY_COMPARE(ScreenGrabber::instance()->grab(common).toImage().convertToFormat(QImage::Format_RGB32),
                 screenPicture().copy(common.translated(-300, -200)));
}

void TestWaylandDesktop::newPinLiesAboveTheClickedOne()
{
    const std::unique_ptr<Paster> clicked = shownPin({300, 200, 300, 200});
    QVERIFY(clicked);
    actSlowly({"move 349 249", "move 350 250", "press", "release"});
    QTRY_VERIFY(clicked->isActiveWindow());
    QTest::qWait(300); // the desktop moves the focus in several steps
    // The new pin lies wholly within the clicked one. shownPin() returns it only when its own
    // pixels are on the screen, which shows that it is on top.
    const std::unique_ptr<Paster> added = shownPin({400, 260, 100, 80});
    QVERIFY(added);
    // Being on top must not take the keyboard from the clicked pin.
    QVERIFY(clicked->isActiveWindow());
}

void TestWaylandDesktop::pinLiesBelowACaptureWithADialog()
{
    const std::unique_ptr<Paster> pin = shownPin({900, 500, 200, 100});
    QVERIFY(pin);
    act({"move 300 300"});
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    QTRY_VERIFY(m_snipper->isActiveWindow());
    m_snipper->drag({100, 100, 300, 200});
    QVERIFY(m_snipper->waitFor(Snipper::State::Selected));
    QDialog dialog(m_snipper.get());
    dialog.setModal(true);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowActive(&dialog));
    QTest::qWait(300); // the desktop stacks the windows in several steps
    const QRect part(950, 530, 60, 40);
    const QImage pinned = screenPicture().copy(part.translated(-900, -500));
    // Kept until the end: a check that fails here would leave the capture open and spoil the tests
    // that follow.
    const bool isBelow = QTest::qWaitFor([&] {
        return ScreenGrabber::instance()->grab(part).toImage().convertToFormat(QImage::Format_RGB32) != pinned;
    });
    dialog.close();
    QTRY_VERIFY(m_snipper->isActiveWindow());
    QTest::qWait(300); // the desktop moves the focus in several steps
    act({key(KEY_ESC)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
    QVERIFY(isBelow);
}

void TestWaylandDesktop::keyboardGoesBackAfterADialog()
{
    const std::unique_ptr<Paster> pin = shownPin({300, 200, 300, 200});
    QVERIFY(pin);
    // Opens a modal dialog, ends it by Escape and gives the desktop time to hand the keyboard on.
    // Who gets it is for the caller to check.
    const auto endDialog = [this](QWidget *parent) {
        QDialog dialog(parent);
        dialog.setModal(true);
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        QTest::qWait(300); // the desktop moves the focus in several steps
        act({key(KEY_ESC)});
        QTRY_VERIFY(!dialog.isVisible());
        QTest::qWait(300);
    };
    actSlowly({"move 399 299", "move 400 300", "press", "release"});
    QTRY_VERIFY(pin->isActiveWindow());
    // The pin had the keyboard and is the parent, so the next key has to turn it.
    endDialog(pin.get());
    act({key(KEY_2)});
    QTRY_COMPARE(pin->rotationAngle(), 90);

    actSlowly({"move 899 599", "move 900 600", "press", "release"});
    QTRY_VERIFY(!pin->isActiveWindow());
    // Now the other program had the keyboard, and the pin must not take it although it is still
    // shown.
    endDialog(nullptr);
    QVERIFY(othersGet(KEY_B, Qt::Key_B));
}

void TestWaylandDesktop::windowChosenByAKeyHasTheKeyboardBesideAPin()
{
    if (!qEnvironmentVariableIsSet("SWAYSOCK"))
        QSKIP("Only sway chooses a window by a command");
    QProcess newWindow;
    newWindow.start(NATIVE_WINDOW, QStringList());
    QTRY_VERIFY(newWindow.bytesAvailable() > 0); // it is shown
    const std::unique_ptr<Paster> pin = shownPin({300, 200, 300, 200});
    QVERIFY(pin);
    actSlowly({"move 399 299", "move 400 300", "press", "release"});
    QTRY_VERIFY(pin->isActiveWindow());
    QTest::qWait(300); // the desktop moves the focus in several steps
    // This leads to the window of m_other, which has to get the B below; a pin that held on to the
    // keyboard would swallow it.
    QCOMPARE(QProcess::execute("swaymsg", {"-q", "focus left"}), 0);
    QTRY_VERIFY(!pin->isActiveWindow());
    QVERIFY(othersGet(KEY_B, Qt::Key_B));
    newWindow.kill();
    newWindow.waitForFinished();
}

// The X server counts half as many pixels on the same screen.
void TestWaylandDesktop::pinKeepsItsPlaceWhenTheScaleChanges()
{
    if (!qEnvironmentVariableIsSet("SWAYSOCK"))
        QSKIP("Only sway changes its scale by a command");
    const QRect rect(900, 560, 300, 200);
    const std::unique_ptr<Paster> pin = shownPin(rect);
    QVERIFY(pin);
    QTest::qWait(500); // it is there to stay
    QCOMPARE(QProcess::execute("swaymsg", {"-q", "output * scale 2"}), 0);
    // At scale 2 the same place has half the numbers: (900, 560) becomes (450, 280), and 300 x 200
    // becomes 150 x 100.
    QTRY_COMPARE(pin->imageGlobalRect(), QRect(450, 280, 150, 100));
    QCOMPARE(QProcess::execute("swaymsg", {"-q", "output * scale 1"}), 0);
    QTRY_COMPARE(pin->imageGlobalRect(), rect);
    // The zoom has to return to exactly 1, or every change of scale would leave the picture a
    // little different.
    QCOMPARE(pin->state().zoom, 1.0);
    // Another resolution shows more or less of the same size.
    for (const char *size : {"1024x768", "1280x800"}) {
        // Made before the command, so that the change cannot be missed. At 1024x768 the pin
        // reaches to x = 1199, beyond the screen, and still must not move. 1280x800 then brings
        // back the size that the later tests count on.
        QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
        QCOMPARE(QProcess::execute("swaymsg", {"-q", "output", "*", "resolution", size}), 0);
        QVERIFY(changes.wait());
        QCOMPARE(pin->imageGlobalRect(), rect);
    }
    // 1900 is wholly outside a screen 1280 wide, so here the pin does have to come back.
    pin->moveImageTo({1900, 100}); // where a former session on a larger desktop had it
    QTRY_VERIFY(!pin->isOffScreen());
}

void TestWaylandDesktop::scaledDesktopKeepsItsPixels()
{
    if (!qEnvironmentVariableIsSet("SWAYSOCK"))
        QSKIP("Only sway changes its scale by a command");
    QCOMPARE(QProcess::execute("swaymsg", {"-q", "output * scale 1.25"}), 0);
    // 1280x800 divided by 1.25.
    const QRect desktop(0, 0, 1024, 640);
    QTRY_COMPARE(QGuiApplication::primaryScreen()->geometry(), desktop);
    QTRY_COMPARE(ScreenGrabber::instance()->grab(desktop).devicePixelRatio(), 1.25);
    act({"move 900 600"});
    // The other program may paint anew when the capture gives it the keyboard back.
    QImage screen;
    // Two pictures in a row have to be equal. The first try compares with an empty image and so
    // never passes.
    const auto isAtRest = [&] {
        const QImage former = std::exchange(screen, ScreenGrabber::instance()->grab(desktop).toImage());
        return screen == former;
    };
    QTRY_VERIFY(isAtRest());
    screen.setDevicePixelRatio(1);
    QRect area;
    copyAreaByEnter(area);
    QVERIFY(area.width() > 100 && area.height() > 100);
    // Edges are rounded, not sizes: an area from 162 with the width 2 goes from 203 to 205, 2
    // pixels, where 2 * 1.25 alone would round to 3.
    const auto pixel = [](int edge) { return qRound(edge * 1.25); };
    const QPoint start(pixel(area.left()), pixel(area.top()));
    const QPoint end(pixel(area.left() + area.width()), pixel(area.top() + area.height()));
    // The end is the first pixel outside, and a QRect of two points contains both, hence one less.
    QTRY_COMPARE(pastedPicture(), screen.copy(QRect(start, end - QPoint(1, 1))));
}

void TestWaylandDesktop::captureKeepsTheKeyboardWhenTheScaleChanges()
{
    if (!qEnvironmentVariableIsSet("SWAYSOCK"))
        QSKIP("Only sway changes its scale by a command");
    // The last scale is 1, which the tests after this one count on.
    for (const char *scale : {"1.5", "1"}) {
        m_snipper->start();
        QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
        QTRY_VERIFY(m_snipper->isActiveWindow());
        const QSize former = QGuiApplication::primaryScreen()->size();
        QCOMPARE(QProcess::execute("swaymsg", {"-q", "output", "*", "scale", scale}), 0);
        // Without a real change of size, Escape would reach a capture that had nothing to cope
        // with.
        QTRY_VERIFY(QGuiApplication::primaryScreen()->size() != former);
        QTest::qWait(600); // the program waits until the desktop has come to rest
        act({key(KEY_ESC)});
        QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
    }
}

void TestWaylandDesktop::captureHasTheKeyboardOnBothMonitors()
{
    if (!qEnvironmentVariableIsSet("SWAYSOCK"))
        QSKIP("Only sway gets another monitor by a command");
    // The monitor has to exist before both get the same size and are put side by side.
    for (const char *command : {"create_output", "output * resolution 1280x800 scale 1", "output HEADLESS-1 pos 0 0",
                                "output HEADLESS-2 pos 1280 0"})
        QCOMPARE(QProcess::execute("swaymsg", {"-q", command}), 0);
    const QRect desktop(0, 0, 2560, 800);
    QTRY_COMPARE(QGuiApplication::primaryScreen()->virtualGeometry(), desktop);
    QTRY_COMPARE(ScreenGrabber::instance()->grab(desktop).size(), desktop.size());
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(Snipper::State::Hovering));
    QTRY_VERIFY(m_snipper->isActiveWindow());
    // m_user now counts 1280 across both monitors, so its 600 is x = 1200 on the first and its 700
    // is x = 1400 on the second.
    const auto isOver = [&](int x) {
        act({"move " + QByteArray::number(x / 2) + " 300"}); // of both monitors
        return QCursor::pos().x() == x;
    };
    // Crosses the border at 1280 and comes back, so that the focus may follow the pointer from one
    // monitor to the other.
    for (int x : {1200, 1400, 1200}) {
        QTRY_VERIFY(isOver(x));
        QTest::qWait(300); // the desktop moves the focus in several steps
    }
    // One window is marked. Else a key of the desktop would close all.
    QCOMPARE(QProcess::execute("swaymsg", {"-q", "[con_id=__focused__] nop"}), 0);
    act({key(KEY_ESC)});
    QVERIFY(m_snipper->waitFor(Snipper::State::Idle));
    // Each try presses B again, as an earlier one may come before the keyboard is back.
    QTRY_VERIFY(othersGet(KEY_B, Qt::Key_B));
}

void TestWaylandDesktop::copyStaysWhenItsProgramEnds()
{
    // An object of its own, apart from Clipboard::instance(), can be destroyed here in place of a
    // program that ends. The text then has to outlive it.
    auto clipboard = std::make_unique<WaylandClipboard>(nullptr);
    clipboard->setText("kept");
    QTRY_COMPARE(pasted("text/plain;charset=utf-8"), "kept");
    clipboard.reset();
    QTest::qWait(300); // so that its helper notices
    QCOMPARE(pasted("text/plain;charset=utf-8"), "kept");
}

QTEST_MAIN(TestWaylandDesktop)
#include "tst_waylanddesktop.moc"
