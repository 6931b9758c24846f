/*
 * Sends commands to a whole controller, mostly as a hotkey would, and checks the pinned windows
 * that come of them: their place, content, order, visibility and keyboard focus. Each test gets a
 * new controller from init() and works on the PinnedWindows object found inside it; cleanup()
 * destroys both and waits for background work. Where a result may come late, a test polls or waits
 * for the future, while a plain comparison right after a command demands that the result is there
 * on return. Clipboard, screen and Paster::pastersShown belong to the process, so they outlast a
 * single test.
 */
#include "app/broadcaster.h"
#include "app/forwardedarguments.h"
#include "controller/corvella.h"
#include "paster/paster.h"
#include "pins/pinnedwindows.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "support/clipboardowner.h"
#include "support/desktop.h"
#include "support/httpserver.h"
#include "support/testsettings.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QElapsedTimer>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMimeData>
#include <QPointer>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

#include <algorithm>
#include <functional>
#include <memory>

// Commands that pin something, in the whole program.
class TestPins : public QObject
{
    Q_OBJECT

private slots:
    // Runs once, ahead of the first init(), so the settings are prepared before any controller
    // exists.
    void initTestCase() { initTestSettings(QDir::tempPath()); }

    void init()
    {
        // Goes before the controller is built, so that it starts without the history and backups
        // of the previous test. A folder that does not exist counts as removed.
        QDir(QFileInfo(historyFilePath()).path()).removeRecursively();
        m_controller = std::make_unique<Corvella>();
        m_pins = m_controller->findChild<PinnedWindows *>();
    }
    void cleanup()
    {
        // The controller goes first, so that work still started by its end is waited for too. From
        // here until the next init(), m_pins dangles.
        m_controller.reset();
        waitForBackground(); // as at the end of the program
    }

    void pinsSnipWhereItWasTaken()
    {
        QLabel background;
        // Without the window manager there is no frame or placement policy, so the picture's
        // corner lands exactly on (300, 200).
        background.setWindowFlags(Qt::X11BypassWindowManagerHint);
        background.setPixmap(QPixmap::fromImage(picture({160, 90})));
        background.move(300, 200);
        background.show();
        // The area starts 10 pixels right of and below the background's corner, hence copy(10, 10,
        // 120, 60) as the expected pixels. Waiting for them keeps the snip from capturing the
        // screen before the background is drawn.
        const QRect area(310, 210, 120, 60);
        QTRY_COMPARE(screenAt(area), picture({160, 90}).copy(10, 10, 120, 60));

        m_controller->execCmd("snip --area 310 210 120 60 -o pin", CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_COMPARE(m_pins->windows().size(), 1);
        Paster *window = m_pins->windows().first();
        QTRY_VERIFY(window->isVisible());
        QCOMPARE(window->imageGlobalRect(), area);
        // With the source gone, only the pin can still supply these pixels.
        background.hide();
        QTRY_COMPARE(screenAt(area), picture({160, 90}).copy(10, 10, 120, 60));
        QTRY_VERIFY(QFile::exists(window->backupFilePath()));
    }

    void pinsClipboard()
    {
        auto *data = new QMimeData; // as another program would offer it
        data->setImageData(picture({160, 90}));
        // The clipboard takes ownership of the data, so the test must not delete it.
        QGuiApplication::clipboard()->setMimeData(data);
        m_controller->execCmd("paste --pos 200 100", CMD_TRIGGER_SOURCE::Hotkey);
        QCOMPARE(m_pins->windows().size(), 1);
        QCOMPARE(m_pins->windows().first()->imageGlobalRect(), QRect(QPoint(200, 100), picture({160, 90}).size()));
    }

    void findsWhatIsPinnedAlready_data()
    {
        QTest::addColumn<int>("opacity");
        QTest::newRow("opaque") << 100;
        QTest::newRow("translucent") << 70;
    }
    void findsWhatIsPinnedAlready()
    {
        // Neither the opacity of the window nor the format of the image may keep the second call
        // from finding the first pin. The image uses a palette, and fill(1) picks its second
        // colour, which has an alpha of 130 and so may be altered by a conversion for display.
        QFETCH(const int, opacity);
        m_pins->setProperty("default_opacity", opacity);
        QImage image(40, 30, QImage::Format_Indexed8);
        image.setColorTable({qRgba(0, 0, 0, 0), qRgba(255, 90, 0, 130)});
        image.fill(1);
        QMimeData data;
        data.setImageData(image);
        // result() blocks without running this thread's event loop, so a future that needed an
        // event from here would never finish.
        QVERIFY(m_pins->pinMimeData(&data, {.checkDuplicates = true}, m_pins->defaults).result().hasPinned);
        QVERIFY(!m_pins->pinMimeData(&data, {.checkDuplicates = true}, m_pins->defaults).result().hasPinned);
        QCOMPARE(m_pins->windows().size(), 1);
    }

    void pinsOnlyTheCopiedSnipWhereItWasTaken()
    {
        const QFuture<void> copying =
            m_controller->execCmd("snip --area 310 210 120 60 -o clipboard", CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_VERIFY(copying.isFinished());
        QVERIFY(m_pins->paste().result().isComplete);
        QCOMPARE(m_pins->windows().first()->imageGlobalRect(), QRect(310, 210, 120, 60));
        // New clipboard content has to end the link to the snip's area; otherwise the text would
        // be pinned at (310, 210) as well.
        Clipboard::instance()->setText("text");
        QTRY_VERIFY(!m_pins->isAnyPasterFlashing());
        QVERIFY(m_pins->paste().result().isComplete);
        QVERIFY(m_pins->windows().last()->imageGlobalRect().topLeft() != QPoint(310, 210));

        // After the conversion the clipboard holds an image again, as it did after the snip. A
        // place remembered for just any image would show up here.
        Clipboard::instance()->setText("text to be an image");
        const QFuture<void> converting = m_controller->execCmd("paste-as-image", CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_VERIFY(converting.isFinished() && !m_pins->isAnyPasterFlashing());
        QVERIFY(Clipboard::instance()->mimeData()->hasImage());
        QVERIFY(m_pins->paste().result().isComplete);
        QVERIFY(m_pins->windows().last()->imageGlobalRect().topLeft() != QPoint(310, 210));
    }

    void pinsFilesBesideEachOther()
    {
        const QString file = QDir::tempPath() + "/a picture.png";
        QVERIFY(picture({160, 90}).save(file));
        // Four arguments give two windows: the folder serves the bare name after it, the missing
        // file is skipped, and the full path names the same picture again. Within one command such
        // a repetition is pinned twice.
        const QString command = "paste --files %1/ \"a picture.png\" /missing.png \"%2\" --pos 100 100";
        m_controller->execCmd(command.arg(QDir::tempPath(), file), CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_COMPARE(m_pins->windows().size(), 2);
        // The second window is 20 pixels further right and down than the given (100, 100). The
        // missing file between them takes up no step.
        QCOMPARE(m_pins->windows().at(1)->imageGlobalRect().topLeft(), QPoint(120, 120));
        QTRY_VERIFY(inTest([&] { return filesAreEqual(m_pins->windows().at(1)->backupFilePath(), file); }));
    }

    // Pressed again while the file is still read, the key finds it pinned. What is pasted later comes later.
    void pinsInTheOrderOfRequests_data()
    {
        QTest::addColumn<QString>("command");
        QTest::newRow("clipboard") << "paste";
        QTest::newRow("file") << "paste --files \"" + QDir::tempPath() + "/large.png\"";
    }
    void pinsInTheOrderOfRequests()
    {
        QFETCH(const QString, command);
        const QString file = QDir::tempPath() + "/large.png";
        // The size makes reading slow enough for the later requests to arrive meanwhile.
        QVERIFY(picture({3000, 2000}).save(file));
        auto *copied = new QMimeData;
        copied->setUrls({QUrl::fromLocalFile(file)});
        QGuiApplication::clipboard()->setMimeData(copied);
        const auto run = [this](const QString &command) {
            return m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
        };
        // A braced list is evaluated from left to right, so the requests are made in this order.
        // The second finds the first one's file, the third has nothing to pin and the fourth is
        // quick, yet has to end up last: two windows remain.
        const QList<QFuture<void>> pastes{run(command), run(command), run("paste --files missing.png"),
                                          run("paste --plain later")};
        // Comes before any waiting, so a paste that looked at the clipboard only later would find
        // it empty.
        QGuiApplication::clipboard()->clear();
        QTRY_VERIFY(std::all_of(pastes.begin(), pastes.end(), std::mem_fn(&QFuture<void>::isFinished)));
        QCOMPARE(m_pins->windows().size(), 2);
        QCOMPARE(m_pins->windows().first()->sourcePath(), file);
        QCOMPARE(m_pins->windows().last()->sourceText(), "later");
        // The repeated request must not have hidden anything either.
        QCOMPARE(m_pins->visiblePasterCount(), 2);
    }

    void leavesKeyboardToWhoeverTypes_data()
    {
        QTest::addColumn<QStringList>("arguments");
        QTest::newRow("paste") << QStringList{"paste", "--plain", "text"};
        QTest::newRow("snip") << QStringList{"snip", "--area", "310", "210", "120", "60", "-o", "pin"};
    }
    void leavesKeyboardToWhoeverTypes()
    {
        QFETCH(const QStringList, arguments);
        QLineEdit letter;
        letter.move(50, 50); // pinned images leave room for the program's own windows
        letter.show();
        QVERIFY(QTest::qWaitForWindowActive(&letter));
        // Compares with the window that has the keyboard according to the system, not to Qt.
        // Unlike winId(), internalWinId() does not create a native window as a side effect.
        const auto hasKeyboard = [](const QWidget *window) { return windowWithKeyboard() == window->internalWinId(); };

        // Arrives as the arguments of a second start of the program. A pin made this way must
        // appear without taking the keyboard from the line edit.
        m_controller->parseArgsFromSecondInstance(0, packArguments(QStringList{"corvella"} + arguments));
        QTRY_VERIFY(m_pins->visiblePasterCount() == 1 && !m_pins->isCaptureInTheWay());
        // Lets pending focus changes arrive, so that a keyboard taken a moment later is noticed.
        QCoreApplication::processEvents();
        QVERIFY(hasKeyboard(&letter));

        // The counterpart: a real click does give a pin the keyboard, so the check above does not
        // pass merely because pins can never have it.
        m_controller->execCmd("paste --plain \"by hand\"", CMD_TRIGGER_SOURCE::Hotkey);
        const QPointer<Paster> pin = m_pins->windows().last();
        QTRY_VERIFY(pin->isVisible());
        const QPoint middle = pin->imageGlobalRect().center();
        xdotool({"mousemove", QString::number(middle.x()), QString::number(middle.y()), "click", "1"});
        QTRY_VERIFY(hasKeyboard(pin));

        HttpServer server;
        server.respond = [](const HttpRequest &) {
            return HttpResponse{.body = pngOf(picture()), .headers = {{"Content-Type", "image/png"}}};
        };
        // The user is back in the line edit before the picture is loaded. Replacing and then
        // hiding the pin must not move the keyboard, neither to the pin nor away from the line
        // edit.
        letter.activateWindow();
        QTRY_VERIFY(hasKeyboard(&letter) && !pin->isActiveWindow());
        QVERIFY(pin->replaceByUrl(server.url("/late.png").toString(), CV::PasterAction::Hide));
        QTRY_VERIFY(pin->isHidden());
        QCoreApplication::processEvents();
        QVERIFY(hasKeyboard(&letter));
    }

    void pinsPathOfAFile()
    {
        const QString picturePath = QDir::tempPath() + "/shown.png";
        const QString otherPath = QDir::tempPath() + "/other.dat";
        QVERIFY(picture().save(picturePath));
        QVERIFY(inTest([&] { return replaceFile(otherPath, "no picture"); }));
        // Pastes one path and returns an entry for each window then pinned, so every comparison
        // shows the whole state and not just what was added. Running out of time is not reported
        // here; the list then holds what is pinned so far.
        const auto paste = [this](const QString &path) {
            const QString command = QStringLiteral("paste --files \"%1\"").arg(path);
            const QFuture<void> pasting = m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
            [[maybe_unused]] const bool isDone = QTest::qWaitFor([&] { return pasting.isFinished(); });
            QStringList texts;
            for (const Paster *window : m_pins->windows())
                texts << (window->sourceKind() == PasteKind::Text ? window->sourceText() : "picture");
            return texts;
        };
        QCOMPARE(paste(picturePath), QStringList{"picture"});
        QSignalSpy notices(Broadcaster::instance(), &Broadcaster::requestBubble);
        // While paths are not to be pasted, a file that is no picture leaves the windows as they
        // are and causes one notice that ends with its path.
        QCOMPARE(paste(otherPath), QStringList{"picture"});
        QCOMPARE(notices.size(), 1);
        QVERIFY(notices.first().first().value<Bubble>().message.endsWith(otherPath));
        QCOMPARE(paste(picturePath), QStringList{"picture"}); // it is there
        m_pins->setProperty("do_not_paste_file_path", false);
        // The picture is pinned already, so pasting it again now adds its path as text. The other
        // file goes straight to its path. Once picture and path are both there, further pastes add
        // nothing, so the count stays at 3, and no second notice appears.
        QCOMPARE(paste(picturePath), (QStringList{"picture", picturePath}));
        QCOMPARE(paste(otherPath), (QStringList{"picture", picturePath, otherPath}));
        QCOMPARE(paste(picturePath).size(), 3);
        QCOMPARE(paste(otherPath).size(), 3);
        QCOMPARE(notices.size(), 1);
    }

    void keepsManyOnTheScreen()
    {
        // Heights from 20 to 28 make the nine pictures differ, so none is taken for a duplicate of
        // another.
        for (int i = 0; i < 9; ++i)
            QVERIFY(picture({30, 20 + i}).save(QString("%1/many%2.png").arg(QDir::tempPath()).arg(i)));
        const QRect screen = QGuiApplication::primaryScreen()->geometry();
        const QString command = "paste --files %1/ many%2.png --pos %3 %4";
        // Fits into many%2.png: the text before it completes the first name and the .png after it
        // the last one.
        const QString files = "0.png many1.png many2.png many3.png many4.png many5.png many6.png many7.png many8";
        // Steps of 20 pixels from 90 before the edge would leave the fifth picture only 11 columns
        // on the screen and put the sixth outside, so the windows have to be placed differently
        // there.
        m_controller->execCmd(command.arg(QDir::tempPath(), files).arg(screen.right() - 90).arg(screen.bottom() - 90),
                              CMD_TRIGGER_SOURCE::Hotkey);
        m_controller->execCmd("paste --plain \"far away\" --pos 9000 -4000", CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_COMPARE(m_pins->windows().size(), 10);
        QSet<QPoint> places;
        for (const Paster *window : m_pins->windows()) {
            const QRect seen = window->imageGlobalRect() & screen;
            // The smallest picture is 30 by 20, so it has to be in sight over its full height.
            QVERIFY2(seen.width() >= 20 && seen.height() >= 20, qPrintable(window->sourcePath()));
            places << seen.topLeft();
        }
        // Different corners mean that no window lies exactly where another one does.
        QCOMPARE(places.size(), 10);
    }

    void bringsWhatIsThereToTheGivenPlace()
    {
        const QString path = QDir::tempPath() + "/placed.png";
        QVERIFY(picture({80, 60}).save(path));
        // True once there is exactly one window and it is at the place. Pasting the same file
        // again therefore has to move the pin, or bring back the closed one, instead of adding a
        // second.
        const auto isAt = [&](const QPoint &place) {
            const QString command = "paste --files %1 --pos %2 %3";
            m_controller->execCmd(command.arg(path).arg(place.x()).arg(place.y()), CMD_TRIGGER_SOURCE::Hotkey);
            return QTest::qWaitFor([&] {
                const QList<Paster *> windows = m_pins->windows();
                return windows.size() == 1 && windows.first()->imageGlobalRect().topLeft() == place;
            });
        };
        QVERIFY(isAt({100, 100}));
        QVERIFY(isAt({300, 200}));
        m_pins->windows().first()->hide(); // closes it
        QVERIFY(isAt({500, 150}));
    }

    // Its owner may not answer.
    void pinsWithoutReadingTheClipboard()
    {
        constexpr int patience = 5000; // with such an owner
        ClipboardOwner owner("text");
        owner.hang();
        QElapsedTimer time;
        time.start();
        // If this asked the clipboard, it would wait for the hanging owner and use up the time
        // allowed below.
        QVERIFY(m_pins->pasteImage(picture(), {.pos = {200, 200}}));
        QVERIFY(time.elapsed() < patience);
    }

    void pinsOneCommandAfterTheOther()
    {
        for (const char *command : {"paste --plain one", "paste --plain two", "paste --html <b>three</b>"})
            m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
        // No events are processed between the commands, so each must have pinned its window by the
        // time it returns.
        QCOMPARE(m_pins->windows().size(), 3);
        QTRY_VERIFY(m_pins->isAnyPasterFlashing());
        // Flashing windows must not make a command with new content do anything but pin it.
        m_controller->execCmd("paste --plain four", CMD_TRIGGER_SOURCE::Hotkey);
        QCOMPARE(m_pins->windows().size(), 4);
        QVERIFY(m_pins->windows().last()->isVisible());
    }

    // Whatever else flashes, be it a new pin of a script or the windows of another group.
    void hidesAllOnlyWhenTheClipboardIsPastedAgain()
    {
        const auto run = [this](const char *command) { m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey); };
        Clipboard::instance()->setText("copied");
        run("paste --plain one");
        // Text given in the command is not the clipboard's. Repeating it while its pin flashes
        // adds nothing and hides nothing, however often it is done.
        for (int i = 0; i < 2; ++i) {
            run("paste --plain one"); // is there already
            m_pins->flashAfterSwitch();
            QTRY_VERIFY(m_pins->isAnyPasterFlashing());
            QVERIFY(Paster::pastersShown);
        }
        // The first paste pins "copied" as the second window; only the next one, which finds it
        // there, hides them all.
        run("paste");
        QCOMPARE(m_pins->windows().size(), 2);
        QVERIFY(Paster::pastersShown);
        run("paste");
        QVERIFY(!Paster::pastersShown);
        // pastersShown is static and would stay false for the tests after this one.
        m_pins->activatePasters(true);
    }

    void pinsAboveHiddenImages()
    {
        for (const int side : {60, 70, 80})
            QVERIFY(m_pins->pasteImage(picture({side, side}), {.pos = {200, 200}}));
        m_pins->activatePasters(false);
        // Inside all the images, since even the smallest covers 200 to 259 both ways. Only the
        // stacking order decides which window is found under the pointer.
        QCursor::setPos(230, 230);
        QSignalSpy allShown(m_pins, &PinnedWindows::allShown);
        QVERIFY(m_pins->pasteImage(picture({90, 90}), {.pos = {200, 200}}));
        Paster *pin = m_pins->windows().last();
        // The signal may have come during the call already, and wait() counts only later ones.
        QVERIFY(allShown.size() || allShown.wait());
        QTRY_COMPARE(QWidget::find(windowUnderPointer()), pin);
        QTRY_VERIFY(pin->isActiveWindow());
    }

    void reopensTheLastClosedOne()
    {
        m_pins->setProperty("max_hidden", 2);
        QList<QPointer<Paster>> pins;
        for (const int side : {30, 40, 50}) {
            QVERIFY(m_pins->pasteImage(picture({side, side}), {.pos = {200, 200}}));
            pins << m_pins->windows().last();
        }
        // Closing them in this order makes the one of size 50 the last closed and the one of size
        // 30 the first to be dropped. QPointer turns null when that one is deleted, which may
        // happen later.
        for (const QPointer<Paster> &pin : std::as_const(pins))
            pin->hide();
        QVERIFY(m_pins->windows().isEmpty());
        QTRY_VERIFY(!pins[0]); // there is room for two
        QVERIFY(m_pins->reopenLast());
        QCOMPARE(m_pins->windows(), {pins[2].data()});
        QVERIFY(pins[2]->isVisible());
        // Brings back the one of size 40. After that nothing closed is left, so the next call
        // returns false.
        QVERIFY(m_pins->reopenLast());
        QVERIFY(!m_pins->reopenLast());
    }

    // Where another monitor was
    void reopensWithinReach()
    {
        const QRect screen = QGuiApplication::primaryScreen()->geometry();
        QVERIFY(m_pins->pasteImage(picture({160, 90}), {.pos = {200, 200}}));
        Paster *pin = m_pins->windows().constFirst();
        pin->hide();
        // Moved while closed, so that only 10 of its 160 columns are on this screen. Reopening has
        // to bring the whole image back into it.
        pin->moveImageTo({screen.right() - 9, 200});
        QVERIFY(m_pins->reopenLast());
        QVERIFY(screen.contains(pin->imageGlobalRect()));
    }

    // Whatever runs in the window's name, it returns into a living one.
    // The others come back with the last window that is shown alone.
    void endsShowingOneAlone()
    {
        for (const int side : {30, 40, 50})
            QVERIFY(m_pins->pasteImage(picture({side, side}), {.pos = {200, 200}}));
        // A copy, because the list of the controller changes as windows are closed and destroyed
        // below.
        const QList<Paster *> pins = m_pins->windows();
        pins[0]->soloSelection();
        QVERIFY(!pins[1]->isVisible() && !pins[2]->isVisible());
        pins[0]->hide();
        QTRY_VERIFY(pins[1]->isVisible() && pins[2]->isVisible());
        pins[1]->soloSelection();
        QVERIFY(!pins[2]->isVisible());
        // Destroying is another way out than hiding, and it has to bring the others back as well.
        m_pins->destroy(pins[1]);
        QTRY_VERIFY(pins[2]->isVisible());
    }

    void keepsDestroyedWindowWhileItsMenuIsOpen()
    {
        QVERIFY(m_pins->pasteImage(picture({160, 90}), {.pos = {200, 200}}));
        const QPointer<Paster> pin = m_pins->windows().first();
        bool wasHidden = false;
        bool wasAlive = false;
        // Starts once the loop below runs. The captured locals stay valid, as exec() does not
        // return before quit().
        QTimer::singleShot(0, m_pins, [&] {
            auto menu = std::make_unique<QMenu>(pin);
            menu->addAction("Entry");
            // Fires inside the menu's own loop, so the window is asked to go while code that uses
            // it is still on the stack.
            QTimer::singleShot(0, m_pins, [&] { emit pin->requestDestroy(); });
            // Also the end of the window, which had the keyboard, may close it.
            connect(menu.get(), &QMenu::aboutToHide, m_pins, [&] { wasHidden = pin && !pin->isVisible(); });
            // Ends the menu if nothing else has. With the menu as context, the timer is dropped
            // when the menu is deleted earlier.
            QTimer::singleShot(200, menu.get(), &QMenu::close);
            menu->exec({210, 210});
            // The window is the menu's parent. Deleting it before this point would delete the menu
            // too, which the unique_ptr would then delete again.
            wasAlive = pin;
            QCoreApplication::quit();
        });
        QCoreApplication::exec(); // as in the program, the menu runs a loop within this one
        QVERIFY(wasHidden);
        QVERIFY(wasAlive);
        QVERIFY(m_pins->windows().isEmpty());
        // Only after the menu has returned may the window really be deleted.
        QTRY_VERIFY(!pin);
    }

private:
    std::unique_ptr<Corvella> m_controller;
    // Belongs to m_controller and is valid only from init() to cleanup().
    PinnedWindows *m_pins = nullptr;
};

// Creates the QApplication that the widgets need. The moc output is included below because the
// class is declared in a source file.
QTEST_MAIN(TestPins)
#include "tst_pins.moc"
