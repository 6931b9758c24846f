/*
 * Runs capture commands through the controller against a real desktop and checks when a capture
 * starts, what it yields and when it ends. The mouse and the keyboard are driven with xdotool, and
 * progress is read from the state of the capture window, which exists while idle too. Since the
 * input arrives asynchronously, a step waits for the state it needs before the next input is sent.
 * The last two tests replace the controller to see what survives in the history file.
 */
#include "app/broadcaster.h"
#include "controller/corvella.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "support/desktop.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QProcess>
#include <QSignalSpy>
#include <QTest>

namespace {

// Goes to the end by way of the middle, with a pause of 0.05 seconds after each move, so that the
// window sees a movement while the button is down. All steps go to one xdotool call and keep their
// order.
void drag(const QPoint &from, const QPoint &to)
{
    const auto moveTo = [](const QPoint &point) {
        return QStringList{"mousemove", QString::number(point.x()), QString::number(point.y()), "sleep", "0.05"};
    };
    xdotool(moveTo(from) + QStringList{"mousedown", "1"} + moveTo((from + to) / 2) + moveTo(to) +
            QStringList{"mouseup", "1"});
}

// Null until the controller has created the window. It is looked up again at each use, because a
// new controller brings a new window.
Snipper *captureWindow()
{
    for (QWidget *widget : QApplication::topLevelWidgets()) {
        if (auto *snipper = qobject_cast<Snipper *>(widget))
            return snipper;
    }
    return nullptr;
}

bool isCapturing()
{
    const Snipper *window = captureWindow();
    // The window alone proves nothing, since it also exists between captures.
    return window && window->state() != Snipper::State::Idle;
}

// Ready for the mouse and the keyboard
bool isSelecting()
{
    // isCapturing() comes first because it rules out a null window. The window must also be
    // active, or keys sent by xdotool would go elsewhere.
    return isCapturing() && captureWindow()->state() == Snipper::State::Hovering && captureWindow()->isActiveWindow();
}

} // namespace

// The controller and the real capture window.
class TestCaptureCommands : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(QDir::tempPath()); }
    void init();
    void cleanup();

    void capturesAnOpenMenu();
    void endsItsFutureWithTheCapture();
    void startsNothing_data();
    void startsNothing();
    void followsHeldKeys();
    void remembersAreas();
    void keepsWhatItCannotRead();

private:
    std::unique_ptr<Corvella> m_controller;
};

// The history is removed before the controller is created, so no area from an earlier test can be
// read. The window may appear later than the constructor returns, hence the wait.
void TestCaptureCommands::init()
{
    QVERIFY(inTest([&] { return ensureDirExists(QFileInfo(historyFilePath()).dir()); }));
    QFile::remove(historyFilePath());
    m_controller = std::make_unique<Corvella>();
    QTRY_VERIFY(captureWindow());
}

void TestCaptureCommands::cleanup() { m_controller.reset(); }

// The menu holds the mouse and the keyboard when the capture begins.
void TestCaptureCommands::capturesAnOpenMenu()
{
    xdotool({"mousemove", "100", "100"});
    m_controller->execCmd(CmdMode::ShowTrayMenu, CMD_TRIGGER_SOURCE::Hotkey);
    auto *menu = m_controller->findChild<TrayMenu *>();
    QTRY_VERIFY(menu->isVisible() && !menu->size().isEmpty());
    // Taken while the menu is open, because the area is dragged only after it has disappeared.
    const QRect rect(menu->pos(), menu->size());
    QTest::qWait(100); // until it is painted
    // Both pictures are brought to the same format, so that a different alpha channel can't make
    // equal pixels differ.
    const QImage picture = menu->grab().toImage().convertToFormat(QImage::Format_RGB32);

    xdotool({"key", "F1"});
    QTRY_VERIFY(isSelecting());
    QTRY_VERIFY(!menu->isVisible());
    // bottomRight() is the last pixel inside the rectangle, not the one behind it, so the
    // selection gets exactly the size of the menu.
    drag(rect.topLeft(), rect.bottomRight());
    QTRY_COMPARE(captureWindow()->state(), Snipper::State::Selected);
    xdotool({"key", "Return"});
    QTRY_VERIFY(!isCapturing());
    QTRY_COMPARE(QGuiApplication::clipboard()->image().size(), picture.size());
    const QImage copied = QGuiApplication::clipboard()->image().convertToFormat(QImage::Format_RGB32);
    // Leaves out the upper half, 20 pixels at either side and 10 at the bottom. A menu of 200 by
    // 300 is compared from (20, 150) with a size of 160 by 140.
    const QRect lowerEntries(20, picture.height() / 2, picture.width() - 40, picture.height() / 2 - 10);
    QCOMPARE(copied.copy(lowerEntries), picture.copy(lowerEntries));
}

void TestCaptureCommands::endsItsFutureWithTheCapture()
{
    // Started by a hotkey, the command stays unfinished until its capture ends. A second one in
    // the meantime is finished at once and leaves the first alone.
    const QFuture<void> snip = m_controller->execCmd("snip", CMD_TRIGGER_SOURCE::Hotkey);
    QTRY_VERIFY(isSelecting());
    QVERIFY(!snip.isFinished());
    QVERIFY(m_controller->execCmd("snip", CMD_TRIGGER_SOURCE::Hotkey).isFinished()); // one at a time
    xdotool({"key", "Escape"});
    QTRY_VERIFY(snip.isFinished());
    QTRY_VERIFY(!isCapturing());

    const QFuture<void> delayed = m_controller->execCmd("snip --delay 0.3", CMD_TRIGGER_SOURCE::TrayMenu);
    // A delay keeps the future open even for the tray menu, already before the window appears.
    QVERIFY(!isCapturing() && !delayed.isFinished());
    QTRY_VERIFY(isSelecting());
    xdotool({"key", "Escape"});
    QTRY_VERIFY(delayed.isFinished());
    QTRY_VERIFY(!isCapturing());

    // Whoever clicks in the tray doesn't wait, and the menu has time to go.
    QVERIFY(m_controller->execCmd("snip", CMD_TRIGGER_SOURCE::TrayMenu).isFinished());
    QVERIFY(!isCapturing());
    QTRY_VERIFY(isSelecting());
    xdotool({"key", "Escape"});
    QTRY_VERIFY(!isCapturing());
}

void TestCaptureCommands::startsNothing_data()
{
    QTest::addColumn<QString>("command");
    QTest::newRow("empty area") << "snip --area 0 0 0 0";
    QTest::newRow("area beside the screens") << "snip --area 50000 0 100 100";
    // Position and width are both the largest 32-bit int. Their sum, 4294967294, doesn't fit into
    // one, so the right edge can't be computed as an int.
    QTest::newRow("area out of range") << "snip --area 2147483647 0 2147483647 100";
    QTest::newRow("no active window") << "snip --active-window";
}

void TestCaptureCommands::startsNothing()
{
    QFETCH(QString, command);
    // Checked without waiting: the command must have been dropped by the time the call returns.
    QVERIFY(m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey).isFinished());
    QVERIFY(!isCapturing());
}

void TestCaptureCommands::followsHeldKeys()
{
    const auto polled = [](const QStringList &arguments) {
        xdotool(arguments);
        // The held keys are polled, so a state has to last for some time to be noticed at all.
        QTest::qWait(300); // some polls of the keys
    };
    const QStringList hold{"keydown", "shift", "keydown", "super"};
    const QStringList letGo{"keyup", "super", "keyup", "shift"};
    const QStringList move{"mousemove_relative", "20", "10"};

    // The keys alone may be the beginning of a hotkey.
    polled(hold + QStringList{"keydown", "x"});
    // With x pressed in between, Shift and Super were part of a hotkey. Moving the mouse must then
    // start nothing, although both are still held.
    polled(QStringList{"keyup", "x"} + move);
    polled(letGo);
    polled(hold);
    // Held alone, the keys aren't enough; the movement in the next step is what starts the
    // capture.
    QVERIFY(!isCapturing());
    xdotool(move);
    QTRY_VERIFY(isCapturing());
    QCOMPARE(captureWindow()->snipType(), SnipType::SuperSnip);
    polled(letGo);
    QTRY_VERIFY(!isCapturing());

    // A hotkey counts although these keys are held, which start nothing more until they are released.
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    auto *hotkeys = m_controller->findChild<HotkeyRegistry *>();
    polled(hold);
    xdotool(move);
    QTRY_VERIFY(isCapturing());
    // Stands for a pressed hotkey. Its command must run and also end the capture that the held
    // keys began.
    emit hotkeys->activated("notify pressed");
    QTRY_COMPARE(bubbles.size(), 1);
    QTRY_VERIFY(!isCapturing());
    polled(move);
    QVERIFY(!isCapturing());
    emit hotkeys->activated("snip");
    QTRY_VERIFY(isSelecting());
    QCOMPARE(captureWindow()->snipType(), SnipType::Normal);
    // Letting the keys go ends a capture that they started, but not this one, which came from a
    // command.
    polled(letGo);
    QVERIFY(isCapturing());
    captureWindow()->output(Destination(), true);
    QTRY_VERIFY(!isCapturing());
}

void TestCaptureCommands::remembersAreas()
{
    m_controller->execCmd("snip", CMD_TRIGGER_SOURCE::Hotkey);
    QTRY_VERIFY(isSelecting());
    drag({200, 150}, {499, 349});
    QTRY_COMPARE(captureWindow()->state(), Snipper::State::Selected);
    const QRect area = captureWindow()->area();
    xdotool({"key", "Return"});
    QTRY_VERIFY(!isCapturing());
    m_controller->saveData();

    // The new controller is built before the old one is destroyed by the assignment. Whatever the
    // old one saved on its way out would come too late for that, so saveData() is called first.
    m_controller = std::make_unique<Corvella>();
    QTRY_VERIFY(captureWindow());
    m_controller->execCmd("snip", CMD_TRIGGER_SOURCE::Hotkey);
    QTRY_VERIFY(isSelecting());
    QCOMPARE(captureWindow()->previousArea(), area);
    xdotool({"key", "Escape"});
    QTRY_VERIFY(!isCapturing());
}

void TestCaptureCommands::keepsWhatItCannotRead()
{
    const QDir folder = QFileInfo(historyFilePath()).dir();
    // The pattern asks for something behind "header.dat.", so the history file itself isn't
    // counted.
    const auto copies = [&folder] { return folder.entryList({"header.dat.*"}, QDir::Files).size(); };
    const QByteArray damaged[] = {"", "something else", QByteArray::fromHex("0000")};
    for (const QByteArray &content : damaged) {
        m_controller.reset();
        // A write that is still going on could replace the damaged content, so it must be over
        // before the file is opened here.
        waitForRecordFile(historyFilePath());
        for (const QString &name : folder.entryList({"header.dat.*"}))
            QVERIFY(QFile::remove(folder.filePath(name)));
        QFile file(historyFilePath());
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(content);
        file.close();
        m_controller = std::make_unique<Corvella>();
        // The unreadable file must have been copied when the constructor returns, before anything
        // new can be written over it.
        QCOMPARE(copies(), 1);
        QTRY_VERIFY(captureWindow()); // which has a part in it
        m_controller->saveData();
        // None of the damaged contents is this long; the longest has 14 bytes.
        QVERIFY(QFileInfo(historyFilePath()).size() > 30); // written anew
    }
    m_controller = std::make_unique<Corvella>();
    QTest::qWait(50);
    // Still the copy from the last round: a file that can be read isn't copied again.
    QCOMPARE(copies(), 1);
}

QTEST_MAIN(TestCaptureCommands)
#include "tst_capturecommands.moc"
