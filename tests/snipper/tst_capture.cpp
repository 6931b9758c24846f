#include "annotate/paintscene.h"
#include "app/broadcaster.h"
#include "app/work.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "platform/clipboard/clipboard.h"
#include "platform/detect/threadedwindowdetector.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/customsnipdialog.h"
#include "snipper/sniprecord.h"
#include "support/capture.h"
#include "support/desktop.h"
#include "support/dialogs.h"
#include "support/foreignwindow.h"
#include "support/fulldisk.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"
#include "ui/widgets/tiplabel.h"
#include "ui/windows/windowhiding.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"

#include <QDialog>
#include <QFileDialog>
#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QScopeGuard>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

using State = Snipper::State;

// Captures of a real screen with known pixels.
class TestCapture : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void dragAndReturnCopyTheArea();
    void silentSnipEndsWithItsFile();
    void picturesShowNoTipsAndDialogs();
    void lateOutputLeavesTheNextCaptureAlone();
    void refusedStartsChangeNothing();
    void bringsFileDialogFromElsewhere();
    void goesOnAfterACancelledDialog();
    void captureEndedWhileItIsPreparedDoesNotAppear();
    void endsOnceWithTheFirstWish();
    void leavesNoTimerRunning();
    void keyboardGoesBack();
    void heldKeysStayWithTheCapture();
    void keyboardComesBackFromAWindowBelow();
    void keyboardComesBackToADialog();
    void startsWithTheAreaOfItsType_data();
    void startsWithTheAreaOfItsType();
    void lastAreaIsCutAtTheScreens_data();
    void lastAreaIsCutAtTheScreens();
    void startsAsTheDialogSays_data();
    void startsAsTheDialogSays();
    void dialogKeepsTheDestination();
    void whiteboardStaysWithASlipOfTheHand();
    void automaticOutputTakesTheArea();
    void automaticOutputComesOnce();
    void quickSnipsAreAllRecorded();
    void failedSnipIsNotLost_data();
    void failedSnipIsNotLost();
    void failedSnipComesInItsPlace();
    void heldDestinationIsServedToo();
    void outputThatStaysIsRecorded();
    void waitsForItsDialogs_data();
    void waitsForItsDialogs();
    void refreshShowsTheScreenAsItIsNow();
    void refreshFindsNewWindows();
    void refreshEndsWithTheFocus();
    void endOfARefreshMayBeTheEndOfTheCapture();
    void followsTheMonitors();
    void whiteboardLetsGoOfTheInput();
    void recordsComeBack();
    void recordsOfAGoneMonitorComeBack();
    void failedRecordsCostNothingElse();

private:
    static Destination destination(DestinationFlags flags)
    {
        Destination result;
        result.flags = flags;
        return result;
    }
    Destination fileDestination(const QString &name) const
    {
        Destination result = destination(DestinationFlag::Files);
        result.files = {m_dir.filePath(name)};
        result.notify = false;
        return result;
    }
    static QImage opaque(const QImage &image) { return image.convertToFormat(QImage::Format_RGB32); }
    static QImage copiedImage() { return opaque(Clipboard::instance()->image()); }
    void copyWithABoxOnIt(const QRect &area); // becomes the only record

    QTemporaryDir m_dir;
    std::unique_ptr<KnownDesktop> m_desktop;
    std::unique_ptr<DrivenSnipper> m_snipper;
};

void TestCapture::initTestCase()
{
    initTestSettings(m_dir.path());
    Settings::instance()->setValue(keys::snipDetectWindows, false);
    m_desktop = std::make_unique<KnownDesktop>();
}

void TestCapture::init()
{
    Clipboard::instance()->setText(QStringLiteral("before"));
    QVERIFY(m_desktop->waitUntilShown()); // the last capture has just gone from it
    m_snipper = std::make_unique<DrivenSnipper>();
}

void TestCapture::cleanup()
{
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    waitForBackground();
    QCoreApplication::processEvents(); // the last record is in its place
    m_snipper.reset();
}

void TestCapture::dragAndReturnCopyTheArea()
{
    const QRect area(QPoint(300, 200), QPoint(420, 290));
    const QFuture<void> capture = m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QVERIFY(!capture.isFinished());
    m_snipper->drag(area);
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), area);
    QTest::keyClick(m_snipper.get(), Qt::Key_Return);
    QTRY_VERIFY(capture.isFinished());
    QVERIFY(!m_snipper->isVisible());
    QCOMPARE(copiedImage(), m_desktop->picture(area));
}

void TestCapture::silentSnipEndsWithItsFile()
{
    const QRect area(10, 20, 200, 100);
    const Destination target = fileDestination(QStringLiteral("silent.png"));
    QSignalSpy ready(m_snipper.get(), &Snipper::ready);
    const QFuture<void> capture = m_snipper->start(area, target);
    QVERIFY(!capture.isFinished());
    QTRY_VERIFY(capture.isFinished());
    QCOMPARE(opaque(QImage(target.files.first())), m_desktop->picture(area));
    QCOMPARE(ready.size(), 0);
}

void TestCapture::picturesShowNoTipsAndDialogs()
{
    const QRect area(100, 100, 300, 200);
    QDialog dialog(nullptr, Qt::X11BypassWindowManagerHint); // above the desktop of this test
    dialog.setModal(true);
    dialog.setGeometry(area);
    TipLabel::showText(area.topLeft(), "A tip", m_desktop.get());
    dialog.show();
    QTRY_VERIFY(screenAt(area) != m_desktop->picture(area));

    const Destination target = fileDestination(QStringLiteral("clear.png"));
    const QFuture<void> silent = m_snipper->start(area, target);
    QTRY_VERIFY(silent.isFinished());
    QCOMPARE(opaque(QImage(target.files.first())), m_desktop->picture(area));
    QVERIFY(dialog.isVisible()); // somebody may be writing in it
    QTRY_VERIFY(screenAt(area) != m_desktop->picture(area));

    const QFuture<void> capture = m_snipper->start(area);
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->output(DestinationFlag::Clipboard, true);
    QTRY_VERIFY(capture.isFinished());
    QCOMPARE(copiedImage(), m_desktop->picture(area));
}

void TestCapture::lateOutputLeavesTheNextCaptureAlone()
{
    const QFuture<void> silent = m_snipper->start(QRect(0, 0, 900, 700), fileDestination(QStringLiteral("late.png")));
    QSignalSpy snipped(m_snipper.get(), &Snipper::snipped);
    const QFuture<void> capture = m_snipper->start();
    QTRY_VERIFY(silent.isFinished());
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QVERIFY(!capture.isFinished());
    QCOMPARE(snipped.size(), 0);
}

void TestCapture::refusedStartsChangeNothing()
{
    QVERIFY(m_snipper->start(destination(DestinationFlag::Invalid)).isFinished());
    QVERIFY(m_snipper->start(QSize(0, 100), false).isFinished());
    QCOMPARE(m_snipper->state(), State::Idle);

    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QVERIFY(m_snipper->start(SnipType::FullDesktop).isFinished());
    QCOMPARE(m_snipper->state(), State::Hovering);
    QCOMPARE(m_snipper->snipType(), SnipType::Normal);

    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    QVERIFY(m_snipper->start(SnipType::FullDesktop, destination(DestinationFlag::Clipboard)).isFinished());
    QCOMPARE(bubbles.size(), 1);
    QCOMPARE(Clipboard::instance()->text(), QString("before"));
}

// No capture begins while a file dialog hides the other windows. The user may have forgotten it.
void TestCapture::bringsFileDialogFromElsewhere()
{
    QWidget window;
    window.show();
    hideOrRestoreTopLevelWindows(false);
    const auto restore = qScopeGuard([] { hideOrRestoreTopLevelWindows(true); });
    QDialog dialog;
    dialog.open();
    const auto isOnDesktop = [&dialog](quint32 number) {
        return readWindowProperty32(x11Display(), dialog.winId(), "_NET_WM_DESKTOP", 1) == QList<quint32>{number};
    };
    QTRY_VERIFY(isTakenOver(&dialog) && isOnDesktop(0)); // else the window manager doesn't hear of the next step
    moveWindowToDesktop(&dialog, 1);
    QTRY_VERIFY(isOnDesktop(1));

    QVERIFY(m_snipper->start().isFinished());
    QTRY_VERIFY(isOnDesktop(0));

    dialog.showMinimized();
    QTRY_VERIFY(!areTopLevelWindowsHidden());
    QVERIFY(m_snipper->start().isFinished());
    QTRY_VERIFY(!dialog.isMinimized() && areTopLevelWindowsHidden());

    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    QVERIFY(m_snipper->start(SnipType::FullDesktop, destination(DestinationFlag::Clipboard)).isFinished());
    QCOMPARE(bubbles.size(), 1);
}

void TestCapture::goesOnAfterACancelledDialog()
{
    const QRect area(100, 100, 200, 100);
    m_snipper->start(area);
    QVERIFY(m_snipper->waitFor(State::Selected));
    bool isCancelled = false;
    whenOpen<QFileDialog>([&isCancelled](QFileDialog *dialog) {
        dialog->reject();
        isCancelled = true;
    });
    m_snipper->output(DestinationFlag::FileDialog, true);
    QTRY_VERIFY(isCancelled && m_snipper->childWindowCount() == 0);
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->area(), area);
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
}

void TestCapture::captureEndedWhileItIsPreparedDoesNotAppear()
{
    QTimer::singleShot(0, m_snipper.get(), [this] { m_snipper->output(DestinationFlags(), true); });
    QSignalSpy ready(m_snipper.get(), &Snipper::ready);
    const QFuture<void> capture = m_snipper->start();
    QTRY_VERIFY(capture.isFinished());
    QCOMPARE(ready.size(), 0);
    QVERIFY(!m_snipper->isVisible());
    QCOMPARE(m_snipper->state(), State::Idle);
}

// Further wishes to end it come too late, such as a second Esc.
void TestCapture::endsOnceWithTheFirstWish()
{
    m_snipper->clearScenes();
    QSignalSpy snipped(m_snipper.get(), &Snipper::snipped);
    m_snipper->start(QRect(50, 60, 70, 80));
    QVERIFY(m_snipper->waitFor(State::Selected));
    connect(m_snipper.get(), &Snipper::aboutToQuit, this, [this] {
        QTimer::singleShot(0, m_snipper.get(), [this] { m_snipper->output(DestinationFlags(), true); });
    });
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    m_snipper->output(DestinationFlags(), true);
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 1);
    QCOMPARE(snipped.size(), 1);
    QCOMPARE(m_snipper->previousArea(), QRect());
    m_snipper->start(SnipType::LastArea);
    QVERIFY(m_snipper->waitFor(State::Selected));
    QCOMPARE(m_snipper->area(), QRect(50, 60, 70, 80));
}

void TestCapture::leavesNoTimerRunning()
{
    const auto running = [this] {
        QStringList names;
        for (const QObject *parent : std::initializer_list<QObject *>{m_snipper.get(), getColorPicker()}) {
            for (const QTimer *timer : parent->findChildren<QTimer *>()) {
                if (timer->isActive())
                    names.append(
                        QString("%1, %2 ms").arg(timer->parent()->metaObject()->className()).arg(timer->interval()));
            }
        }
        return names;
    };
    m_snipper->start(SnipType::SuperSnip);
    QVERIFY(m_snipper->waitFor(State::Dragging));
    m_snipper->drag(QRect(100, 100, 200, 200));
    QTRY_VERIFY(!running().isEmpty());
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(running(), QStringList());
}

void TestCapture::keyboardGoesBack()
{
    QWidget other(nullptr, Qt::X11BypassWindowManagerHint); // no window manager gives it the keyboard
    other.show();
    QVERIFY(QTest::qWaitForWindowExposed(&other));
    giveKeyboardTo(other.winId());
    QTRY_COMPARE(windowWithKeyboard(), other.winId());
    m_snipper->start();
    QTRY_COMPARE(windowWithKeyboard(), m_snipper->winId());
    QSignalSpy focus(qGuiApp, &QGuiApplication::focusWindowChanged); // the window manager may move it on
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    const QVariantList isBack{QVariant::fromValue(other.windowHandle())};
    QTRY_VERIFY(focus.contains(isBack));
}

// The key that ends it is still down, and the X server repeats it.
void TestCapture::heldKeysStayWithTheCapture()
{
    QLineEdit below(nullptr);
    below.setWindowFlag(Qt::X11BypassWindowManagerHint);
    below.show();
    QVERIFY(QTest::qWaitForWindowExposed(&below));
    giveKeyboardTo(below.winId());
    QTRY_VERIFY(below.hasFocus());
    QSignalSpy returns(&below, &QLineEdit::returnPressed);
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTRY_COMPARE(windowWithKeyboard(), m_snipper->winId());

    QProcess::execute("xset", {"r", "rate", "100", "50"});
    const auto restore = qScopeGuard([] { QProcess::execute("xset", {"r", "rate"}); });
    const auto act = [](const QStringList &keys) { return QProcess::execute("xdotool", keys) == 0; };
    QVERIFY(act({"keydown", "Return"}));
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_VERIFY(below.hasFocus());
    QTest::qWait(300); // the key is held
    QVERIFY(act({"key", "x", "keyup", "Return"}));
    QTRY_COMPARE(below.text(), QString("x"));
    waitForBackground(); // the program knows of the release
    QCOMPARE(returns.size(), 0);
    QVERIFY(act({"key", "Return"}));
    QTRY_COMPARE(returns.size(), 1);
}

void TestCapture::keyboardComesBackFromAWindowBelow()
{
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTRY_VERIFY(m_snipper->hasFocus());
    const ForeignWindow other("other", QRect(100, 100, 200, 100));
    QSignalSpy focus(qGuiApp, &QGuiApplication::focusWindowChanged);
    giveKeyboardTo(other.id());
    QTRY_VERIFY(focus.contains(QVariantList{QVariant::fromValue<QWindow *>(nullptr)}));
    QTRY_VERIFY(m_snipper->hasFocus());
    QCOMPARE(windowWithKeyboard(), m_snipper->winId());
}

void TestCapture::keyboardComesBackToADialog()
{
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    bool isBack = false;
    whenOpen<QFileDialog>([&isBack](QFileDialog *dialog) {
        const QScopeGuard end([dialog] { dialog->reject(); });
        QVERIFY(waitForKeyboard(*dialog));
        const ForeignWindow other("other", QRect(100, 100, 200, 100));
        giveKeyboardTo(other.id());
        QCOMPARE(windowWithKeyboard(), other.id());
        isBack = waitForKeyboard(*dialog);
    });
    m_snipper->output(DestinationFlag::FileDialog, true);
    QTRY_COMPARE(m_snipper->childWindowCount(), 0);
    QVERIFY(isBack);
}

void TestCapture::startsWithTheAreaOfItsType_data()
{
    QTest::addColumn<SnipOptions>("options");
    QTest::addColumn<State>("state");
    QTest::addColumn<QRect>("area");
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    const QPoint cursor(100, 80); // see the test
    QTest::newRow("screen") << SnipOptions{.type = SnipType::FullDesktop} << State::Selected << screen;
    QTest::newRow("no last area") << SnipOptions{.type = SnipType::LastArea} << State::Hovering
                                  << QRect(cursor, cursor);
    QTest::newRow("size, cut at the edge") << SnipOptions{.type = SnipType::SizeAtCursor, .size = QSize(301, 41)}
                                           << State::Selected << QRect(0, 60, 251, 41);
    QTest::newRow("given, cut at the edge")
        << SnipOptions{.type = SnipType::GivenArea, .topLeft = QPoint(-10, 5), .size = QSize(30, 20)} << State::Selected
        << QRect(0, 5, 20, 20);
    QTest::newRow("given, outside") << SnipOptions{.type = SnipType::GivenArea,
                                                   .topLeft = QPoint(-100, 5),
                                                   .size = QSize(30, 20)}
                                    << State::Hovering << QRect(cursor, cursor);
    QTest::newRow("from a point") << SnipOptions{.type = SnipType::FromTopLeft, .topLeft = QPoint(20, 200)}
                                  << State::Dragging << QRect(QPoint(20, 80), QPoint(100, 200));
    QTest::newRow("from a point outside") << SnipOptions{.type = SnipType::FromTopLeft, .topLeft = QPoint(-50, 20)}
                                          << State::Dragging << QRect(QPoint(0, 20), QPoint(100, 80));
    QTest::newRow("whiteboard") << SnipOptions{.type = SnipType::Whiteboard, .color = Qt::white} << State::Drawing
                                << screen;
    QTest::newRow("colour") << SnipOptions{.type = SnipType::ColorPicking} << State::Hovering << QRect(cursor, cursor);
}

void TestCapture::startsWithTheAreaOfItsType()
{
    QFETCH(SnipOptions, options);
    QFETCH(State, state);
    QFETCH(QRect, area);
    QCursor::setPos(100, 80);
    m_snipper->start(options);
    QVERIFY(m_snipper->waitFor(state));
    QCOMPARE(m_snipper->area(), area);
}

void TestCapture::lastAreaIsCutAtTheScreens_data()
{
    QTest::addColumn<QRect>("snipped"); // when there were more of them
    QTest::addColumn<QRect>("offered");
    QTest::newRow("partly outside") << QRect(-30, 20, 100, 60) << QRect(0, 20, 70, 60);
    QTest::newRow("outside") << QRect(-500, 20, 100, 60) << QRect();
}

void TestCapture::lastAreaIsCutAtTheScreens()
{
    QFETCH(QRect, snipped);
    m_snipper->start(QRect(0, 0, 50, 50));
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->setSnipRect(snipped);
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTEST(m_snipper->previousArea(), "offered");
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));

    // A command that nobody attends takes no other one.
    Destination copy = destination(DestinationFlag::Clipboard);
    copy.work = Work::begin();
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    const QFuture<void> snip = m_snipper->start(SnipType::LastArea, copy);
    QTRY_VERIFY(snip.isFinished());
    QFETCH(QRect, offered);
    QCOMPARE(copy.work->hasFailed(), !offered.isValid());
    QCOMPARE(bubbles.size(), offered.isValid() ? 0 : 1);
    QCOMPARE(m_snipper->state(), State::Idle);
}

void TestCapture::startsAsTheDialogSays_data()
{
    QTest::addColumn<bool>("hasTopLeft");
    QTest::addColumn<bool>("hasSize");
    QTest::addColumn<State>("state");
    QTest::addColumn<QRect>("area");
    const QPoint cursor(300, 200); // see the test
    QTest::newRow("place and size") << true << true << State::Selected << QRect(20, 30, 101, 51);
    QTest::newRow("place") << true << false << State::Dragging << QRect(QPoint(20, 30), cursor);
    QTest::newRow("size") << false << true << State::Selected << QRect(250, 175, 101, 51);
    QTest::newRow("delay") << false << false << State::Hovering << QRect(cursor, cursor);
}

void TestCapture::startsAsTheDialogSays()
{
    QFETCH(bool, hasTopLeft);
    QFETCH(bool, hasSize);
    QFETCH(State, state);
    QFETCH(QRect, area);
    CustomSnipArgs args{hasTopLeft, hasSize, !hasTopLeft && !hasSize, QPoint(20, 30), QSize(101, 51)};
    args.delay = 0.1;
    Settings::instance()->setValue(keys::snipCustomSnipArgs, customSnipArgsToVariantList(args));
    QTimer::singleShot(0, m_snipper.get(), [this] {
        QVERIFY(m_snipper->startCustomSnip().isFinished()); // only raises the one that is open
        QApplication::activeModalWidget()->findChild<QPushButton *>("okButton")->click();
    });
    const QFuture<void> capture = m_snipper->startDelayed(-1);
    QCOMPARE(m_snipper->state(), State::Idle);
    QCursor::setPos(300, 200);
    QVERIFY(m_snipper->waitFor(state));
    QCOMPARE(m_snipper->area(), area);
    QVERIFY(!capture.isFinished());
    m_snipper->output(DestinationFlags(), true);
    QTRY_VERIFY(capture.isFinished());
}

void TestCapture::dialogKeepsTheDestination()
{
    const CustomSnipArgs args{true, true, false, QPoint(20, 30), QSize(101, 51)};
    Settings::instance()->setValue(keys::snipCustomSnipArgs, customSnipArgsToVariantList(args));
    QTimer::singleShot(0, m_snipper.get(),
                       [] { QApplication::activeModalWidget()->findChild<QPushButton *>("okButton")->click(); });
    const Destination target = fileDestination(QStringLiteral("custom.png"));
    const QFuture<void> capture = m_snipper->startDelayed(-1, target);
    QTRY_VERIFY(capture.isFinished());
    QCOMPARE(opaque(QImage(target.files.first())), m_desktop->picture(QRect(20, 30, 101, 51)));
}

// What was drawn on it is kept nowhere.
void TestCapture::whiteboardStaysWithASlipOfTheHand()
{
    m_snipper->start(QRect(10, 20, 30, 40)); // there is an earlier snip
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_VERIFY(!snipRecordFiles(snipRecordFolder()).isEmpty());

    m_snipper->startWhiteboard(false, Qt::white);
    QVERIFY(m_snipper->waitFor(State::Drawing));
    m_snipper->drag(QRect(200, 200, 300, 200));
    m_snipper->paintBar()->setShape(::Shape::NoShape);
    QVERIFY(m_snipper->waitFor(State::Selected));
    const QImage drawn = m_snipper->grabRegion({}).toImage();
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTest::keyClick(m_snipper.get(), Qt::Key_V);
    QCOMPARE(m_snipper->state(), State::Selected);
    QCOMPARE(m_snipper->grabRegion({}).toImage(), drawn);
}

void TestCapture::automaticOutputTakesTheArea()
{
    const QFuture<void> capture = m_snipper->startAndAutoCopy();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    m_snipper->drag(QRect(30, 40, 50, 60));
    QTRY_VERIFY(capture.isFinished());
    QCOMPARE(copiedImage(), m_desktop->picture(QRect(30, 40, 50, 60)));
}

void TestCapture::automaticOutputComesOnce()
{
    Destination target = fileDestination(QStringLiteral("once.png"));
    target.uniqueNames = true;
    const QFuture<void> capture = m_snipper->start(target);
    QVERIFY(m_snipper->waitFor(State::Hovering));
    m_snipper->drag(QRect(0, 0, 900, 700));
    m_snipper->press(QPoint(899, 699)); // the second half of a double click
    m_snipper->release();
    QTRY_VERIFY(capture.isFinished());
    waitForBackground();
    QCOMPARE(QDir(m_dir.path()).entryList({QStringLiteral("once*")}).size(), 1);
}

void TestCapture::quickSnipsAreAllRecorded()
{
    m_snipper->clearScenes();
    const QRect areas[] = {QRect(10, 20, 200, 100), QRect(50, 60, 300, 200)};
    for (const QRect &area : areas) {
        Destination target = fileDestination(QStringLiteral("quick%1.png").arg(area.x()));
        target.flags |= DestinationFlag::Success;
        m_snipper->start(area, target);
    }
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 2);
    for (const QRect &area : areas)
        QTRY_COMPARE(opaque(QImage(m_dir.filePath(QStringLiteral("quick%1.png").arg(area.x())))),
                     m_desktop->picture(area)); // a slow target gets it after the history

    m_snipper->start(QRect(70, 80, 90, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->output(DestinationFlag::Clipboard, true);
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTRY_COMPARE(m_snipper->area(), QRect(70, 80, 90, 100)); // may still be under way
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTRY_VERIFY(m_snipper->area() == areas[0] || m_snipper->area() == areas[1]);
    const qsizetype servedLast = m_snipper->area() == areas[0] ? 0 : 1;
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTRY_COMPARE(m_snipper->area(), areas[1 - servedLast]);
}

void TestCapture::failedSnipIsNotLost_data()
{
    QTest::addColumn<uint>("maximum");    // of earlier snips
    QTest::addColumn<bool>("isGivenUp");  // after the failure, which the user has seen
    QTest::addColumn<bool>("isFollowed"); // by another capture
    for (const uint maximum : {5u, 0u}) {
        const char *history = maximum == 0 ? ", without a history" : "";
        QTest::addRow("opened by the notice%s", history) << maximum << false << false;
        QTest::addRow("found in the next capture%s", history) << maximum << false << true;
        QTest::addRow("given up, opened by the notice%s", history) << maximum << true << false;
        QTest::addRow("given up, found in the next capture%s", history) << maximum << true << true;
    }
}

void TestCapture::failedSnipIsNotLost()
{
    QFETCH(uint, maximum);
    QFETCH(bool, isGivenUp);
    QFETCH(bool, isFollowed);
    const QRect area(200, 300, 160, 150);
    m_snipper->clearScenes();
    m_snipper->setMaxReplayNum(maximum);
    Destination nowhere = destination(DestinationFlag::Files);
    nowhere.files = {QStringLiteral("/proc/no/file.png")};
    nowhere.hold = true;
    m_snipper->start(area, isGivenUp ? Destination() : nowhere);
    QVERIFY(m_snipper->waitFor(State::Selected));
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    if (isGivenUp) {
        whenOpen<QFileDialog>([this](QFileDialog *dialog) {
            dialog->findChild<QListView *>("listView")->clearSelection();
            dialog->findChild<QLineEdit *>("fileNameEdit")->setText(QStringLiteral("/dev/null/unknown.png"));
            QMetaObject::invokeMethod(dialog, "accept", Qt::QueuedConnection);
        });
        m_snipper->output(DestinationFlag::FileDialog, true);
        QTRY_COMPARE(bubbles.size(), 1);
        const auto *notice = m_snipper->findChild<TipLabel *>(); // the desktop's lies below the capture
        QVERIFY(notice && notice->isVisible() && notice->text().startsWith("Image not saved"));
        QTRY_COMPARE(m_snipper->childWindowCount(), 0); // else it doesn't take the drag yet
    }
    m_snipper->paintBar()->setShape(::Shape::RectEllipse);
    m_snipper->drag(area.adjusted(30, 30, -60, -60));
    m_snipper->paintBar()->setShape(::Shape::NoShape);
    const QImage drawn = opaque(m_snipper->grabRegion(area).toImage());
    QVERIFY(drawn != m_desktop->picture(area));
    m_snipper->output(isGivenUp ? DestinationFlags() : DestinationFlag::Files, true);
    QVERIFY(!m_snipper->isVisible());
    if (isFollowed) {
        m_snipper->start();
        QVERIFY(m_snipper->waitFor(State::Hovering));
        QTRY_COMPARE(bubbles.size(), 1);
        QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    } else {
        QTRY_COMPARE(bubbles.size(), 1);
        QVERIFY(!m_snipper->isVisible()); // somebody may be typing
        bubbles.first().first().value<Bubble>().onClicked();
    }
    QVERIFY(m_snipper->waitFor(State::Selected));
    QCOMPARE(m_snipper->area(), area);
    m_snipper->output(DestinationFlag::Clipboard, true);
    QTRY_COMPARE(copiedImage(), drawn);
    QVERIFY(m_snipper->waitUntilSent());
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), maximum == 0 ? 0 : 1); // both are the same

    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTRY_COMPARE(m_snipper->state(), maximum == 0 ? State::Hovering : State::Selected);
}

void TestCapture::failedSnipComesInItsPlace()
{
    const QRect failed(200, 300, 160, 150);
    const QRect newer(50, 60, 70, 80);
    m_snipper->clearScenes();
    const auto send = [this](const QRect &area, const Destination &destination, int records) {
        m_snipper->start(area);
        QVERIFY(m_snipper->waitFor(State::Selected));
        m_snipper->output(destination, true);
        QVERIFY(m_snipper->waitUntilSent());
        QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), records);
    };
    Destination nowhere = destination(DestinationFlag::Files);
    nowhere.files = {QStringLiteral("/proc/no/file.png")};
    send(failed, nowhere, 1);
    send(newer, destination(DestinationFlag::Clipboard), 2);
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    for (const QRect &area : {newer, failed}) {
        QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
        QTRY_COMPARE(m_snipper->area(), area);
    }
}

void TestCapture::heldDestinationIsServedToo()
{
    Destination held = destination(DestinationFlag::Clipboard);
    held.hold = true;
    m_snipper->start(QRect(0, 0, 40, 30), held);
    QVERIFY(m_snipper->waitFor(State::Selected));
    const Destination file = fileDestination(QStringLiteral("held.png"));
    m_snipper->output(file, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(copiedImage(), m_desktop->picture(QRect(0, 0, 40, 30)));
    QTRY_COMPARE(QImage(file.files.first()).size(), QSize(40, 30));
}

void TestCapture::outputThatStaysIsRecorded()
{
    m_snipper->clearScenes();
    m_snipper->start(QRect(0, 0, 40, 30));
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->output(DestinationFlag::Clipboard, false);
    m_snipper->setSnipRect(QRect(50, 60, 70, 80)); // while the output is under way
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 1);
    QCOMPARE(m_snipper->state(), State::Selected);
    SnipRecord record;
    QCOMPARE(readSnipRecord(snipRecordFiles(snipRecordFolder()).first().filePath(), record), SnipRecordStatus::Read);
    QCOMPARE(record.area, QRect(0, 0, 40, 30));
    QCOMPARE(opaque(record.screenshot), m_desktop->picture(m_desktop->rect()));
}

void TestCapture::waitsForItsDialogs_data()
{
    QTest::addColumn<bool>("isHidden");
    QTest::newRow("output meanwhile") << false;
    QTest::newRow("window hidden") << true;
}

// What ends the capture while one of its dialogs is open takes effect when that is closed.
void TestCapture::waitsForItsDialogs()
{
    QFETCH(bool, isHidden);
    m_snipper->clearScenes();
    m_snipper->start(QRect(0, 0, 40, 30));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTimer::singleShot(0, m_snipper.get(), [&] {
        const auto close = qScopeGuard([] { QApplication::activeModalWidget()->close(); });
        if (isHidden) {
            m_snipper->hide();
        } else {
            m_snipper->output(DestinationFlag::Clipboard, true);
            QTRY_COMPARE(copiedImage().size(), QSize(40, 30));
        }
        QCOMPARE(m_snipper->state(), State::Selected);
    });
    QVERIFY(QMetaObject::invokeMethod(m_snipper.get(), "showSizeDialog"));
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), isHidden ? 0 : 1);
}

void TestCapture::refreshShowsTheScreenAsItIsNow()
{
    const QRect area(100, 100, 200, 100);
    m_snipper->start(area);
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_desktop->setPicture(KnownDesktop::pictureOf(m_desktop->size(), 100));
    QTest::keyPress(m_snipper.get(), Qt::Key_F5);
    QCOMPARE(m_snipper->state(), State::Refreshing);
    QTest::keyRelease(m_snipper.get(), Qt::Key_F5);
    QCOMPARE(m_snipper->state(), State::Selected);
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(copiedImage(), m_desktop->picture(area));
}

void TestCapture::refreshFindsNewWindows()
{
    m_snipper->setProperty("detect_windows", true);
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTest::keyPress(m_snipper.get(), Qt::Key_F5);
    QCOMPARE(m_snipper->state(), State::Refreshing);
    QWidget window(nullptr, Qt::Window | Qt::X11BypassWindowManagerHint);
    window.setGeometry(500, 300, 150, 120);
    window.show();
    QVERIFY(QTest::qWaitForWindowExposed(&window));
    QTest::keyRelease(m_snipper.get(), Qt::Key_F5);
    QCOMPARE(m_snipper->state(), State::Selected);

    auto *detector = ThreadedWindowDetector::instance();
    QTRY_VERIFY(detector->isReady());
    QSignalSpy answers(detector, &ThreadedWindowDetector::gotRect);
    detector->queryRectQueued(window.geometry().center(), false);
    QTRY_COMPARE(answers.size(), 1);
    QCOMPARE(answers.first().first().toRect(), window.geometry());
}

// The release of the key goes to whoever has the focus then.
void TestCapture::refreshEndsWithTheFocus()
{
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTRY_VERIFY(m_snipper->hasFocus());
    QTest::keyPress(m_snipper.get(), Qt::Key_F5);
    QCOMPARE(m_snipper->state(), State::Refreshing);
    QWidget other;
    other.show();
    other.activateWindow();
    QVERIFY(m_snipper->waitFor(State::Selected));
}

void TestCapture::endOfARefreshMayBeTheEndOfTheCapture()
{
    m_snipper->start(QRect(100, 100, 200, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QTest::keyPress(m_snipper.get(), Qt::Key_F5);
    QTimer::singleShot(20, m_snipper.get(), [this] { m_snipper->output(DestinationFlags(), true); });
    QTest::keyRelease(m_snipper.get(), Qt::Key_F5); // grabs the screens again, which takes longer
    QVERIFY(m_snipper->waitFor(State::Idle));
    QVERIFY(!m_snipper->paintBar()->isShown());
}

void TestCapture::followsTheMonitors()
{
    const auto xrandr = [](const QString &arguments) { QProcess::execute("xrandr", arguments.split(' ')); };
    const QRect before = m_desktop->geometry();
    m_snipper->start(SnipType::ColorPicking);
    QVERIFY(m_snipper->waitFor(State::Hovering));
    xrandr("--newmode small 0 1000 0 0 1000 700 0 0 700");
    xrandr("--addmode screen small");
    xrandr("--output screen --mode small");
    const auto restore = qScopeGuard([&] {
        xrandr(QString("--output screen --mode %1x%2").arg(before.width()).arg(before.height()));
        QTRY_COMPARE(QGuiApplication::primaryScreen()->geometry(), before);
    });
    QTRY_COMPARE(m_snipper->imageGeometry(), QRect(0, 0, 1000, 700));
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QCOMPARE(m_snipper->geometry(), QRect(0, 0, 1000, 700));
    QCOMPARE(m_snipper->snipType(), SnipType::ColorPicking);
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
}

void TestCapture::whiteboardLetsGoOfTheInput()
{
    QWidget other;
    other.show();
    QVERIFY(QTest::qWaitForWindowActive(&other));
    m_snipper->startWhiteboard(false, Qt::transparent);
    QVERIFY(m_snipper->waitFor(State::Drawing));
    QTRY_COMPARE(windowWithKeyboard(), m_snipper->winId());
    m_snipper->toggleClickThrough();
    QTRY_COMPARE(windowWithKeyboard(), other.winId());
    QVERIFY(m_snipper->isVisible());
    QVERIFY(m_snipper->windowFlags().testFlag(Qt::WindowTransparentForInput));
    QSignalSpy snipped(m_snipper.get(), &Snipper::snipped);
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(snipped.wait());
    QVERIFY(!m_snipper->isVisible());
    QVERIFY(!m_snipper->windowFlags().testFlag(Qt::WindowTransparentForInput));
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
}

void TestCapture::copyWithABoxOnIt(const QRect &area)
{
    m_snipper->clearScenes();
    m_snipper->start(area);
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->paintBar()->setShape(::Shape::RectEllipse);
    m_snipper->drag(area.adjusted(30, 30, -60, -60));
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 1);
    QTRY_COMPARE(copiedImage().size(), area.size());
}

void TestCapture::recordsComeBack()
{
    const QRect area(200, 300, 160, 150);
    copyWithABoxOnIt(area);
    const QImage former = copiedImage();
    QVERIFY(former != m_desktop->picture(area));

    m_desktop->setPicture(KnownDesktop::pictureOf(m_desktop->size(), 50));
    QVERIFY(m_desktop->waitUntilShown());
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    Clipboard::instance()->setText(QStringLiteral("none"));
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QTest::keyClick(m_snipper.get(), Qt::Key_Return); // for the snip that is still being read
    QTRY_COMPARE(copiedImage(), former);
    QVERIFY(m_snipper->waitFor(State::Idle));
}

// The monitor was at the right of the one that is left.
void TestCapture::recordsOfAGoneMonitorComeBack()
{
    copyWithABoxOnIt(QRect(200, 300, 160, 150));
    const QImage former = copiedImage();
    SnipRecord record;
    QCOMPARE(readSnipRecord(snipRecordFiles(snipRecordFolder()).first().filePath(), record), SnipRecordStatus::Read);
    const QPoint monitor(m_desktop->width(), 0);
    record.screenshot = record.screenshot.copy(QRect(-monitor, m_desktop->size() + QSize(m_desktop->width(), 0)));
    record.area.translate(monitor);
    TestPaintView view;
    QVERIFY(view.loadHistory(record.scene));
    view.paintScene()->moveHistory(monitor);
    record.scene = view.history();
    addSnipRecord(snipRecordFolder(), makeFinishedFuture(packSnipRecord(record)));
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 2);

    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
    QVERIFY(m_snipper->waitFor(State::Selected));
    QVERIFY(m_desktop->geometry().contains(m_snipper->area()));
    m_snipper->paintScene()->undo();
    m_snipper->paintScene()->redo();
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    QTRY_COMPARE(copiedImage(), former);
}

void TestCapture::failedRecordsCostNothingElse()
{
    const QRect area(10, 20, 30, 40);
    const auto copy = [&](const QRect &rect) {
        m_snipper->start(rect);
        QVERIFY(m_snipper->waitFor(State::Selected));
        m_snipper->output(DestinationFlag::Clipboard, true);
        QVERIFY(m_snipper->waitFor(State::Idle));
        QTRY_COMPARE(copiedImage(), m_desktop->picture(rect));
        constexpr int quietLooks = 5; // the steps follow each other until the capture window knows how the record fared
        for (int quiet = 0; quiet < quietLooks; ++quiet) {
            waitForBackground();
            QCoreApplication::processEvents();
            if (!Work::left().isEmpty())
                quiet = 0;
        }
    };
    m_snipper->clearScenes();
    copy(area);
    {
        const FullDisk disk(5000);
        copy(QRect(50, 60, 70, 80));
    }
    const auto expectWithComma = [&](int presses, const QRect &expected) {
        m_snipper->start();
        QVERIFY(m_snipper->waitFor(State::Hovering));
        for (int i = 0; i < presses; ++i)
            QTest::keyClick(m_snipper.get(), Qt::Key_Comma);
        QTRY_COMPARE(m_snipper->area(), expected);
        m_snipper->output(DestinationFlags(), true);
        QVERIFY(m_snipper->waitFor(State::Idle));
    };
    const QFileInfoList records = snipRecordFiles(snipRecordFolder());
    QCOMPARE(records.size(), 1);
    expectWithComma(1, QRect(50, 60, 70, 80)); // not on the disk, but not lost
    expectWithComma(2, area);
    copy(QRect(90, 100, 110, 120)); // there is room again
    QTRY_COMPARE(snipRecordFiles(snipRecordFolder()).size(), 3);

    // The newest one is damaged.
    QFile record(records.first().filePath());
    QVERIFY(record.open(QFile::ReadOnly));
    QFile damaged(snipRecordFolder() + "/00009.snip");
    QVERIFY(damaged.open(QFile::WriteOnly));
    damaged.write(record.readAll().chopped(20));
    damaged.close();
    expectWithComma(1, QRect(90, 100, 110, 120));
    expectWithComma(2, QRect(50, 60, 70, 80));
}

QTEST_MAIN(TestCapture)
#include "tst_capture.moc"
