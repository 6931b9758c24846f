/*
 * Drives real pinned windows on an X11 display, for the most part with xdotool's mouse and
 * keyboard input, and checks where they move, who has the keyboard and what closes. The shown()
 * helper creates a window with a 200 by 100 picture at a given place, and cleanup() destroys the
 * windows after each test. Input arrives asynchronously from another process, so expected changes
 * are awaited with the QTRY macros, while plain comparisons check what must hold by then. The
 * options, the selection, the pointer and the keyboard are shared by the tests, so a key pressed
 * down has to be released again.
 */
#include "hotkey/globalshortcut.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/pinmenu.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "support/dialogs.h"
#include "support/foreignwindow.h"
#include "support/testsettings.h"
#include "utils/system/mimemap.h"

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QMessageBox>
#include <QProcess>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

#include <functional>
#include <memory>

namespace {

// The pause of 110 ms is longer than the double click interval of 100 ms set in initTestCase().
// Without it, a click right after an earlier one could count as its second half.
QStringList moveTo(const QPoint &point)
{
    return {"mousemove", QString::number(point.x()), QString::number(point.y()), "sleep", "0.11"};
}

// In X11 the wheel is a pair of buttons too: 4 turns it up and 5 down. 2 is the middle button and
// 3 the right one.
void click(const QPoint &point, const QString &button = "1") { xdotool(moveTo(point) + QStringList{"click", button}); }

void clickWithCtrl(const QPoint &point)
{
    xdotool(moveTo(point) + QStringList{"keydown", "ctrl", "click", "1", "keyup", "ctrl"});
}

// The stop halfway gives the window a movement with the button held before the final one, as a
// hand would. All of it goes into one xdotool call, so the button is released at the end.
void drag(const QPoint &from, const QPoint &to, const QString &button = "1")
{
    xdotool(moveTo(from) + QStringList{"mousedown", button} + moveTo((from + to) / 2) + moveTo(to) +
            QStringList{"mouseup", button});
}

QStringList textsOf(const QMenu &menu)
{
    QStringList texts;
    const QList<QAction *> actions = menu.actions();
    for (const QAction *action : actions) {
        if (!action->isSeparator())
            texts << action->text();
    }
    return texts;
}

constexpr const char *activeWindow = "_NET_ACTIVE_WINDOW";

WId activeWindowForManager()
{
    // A property that can't be read and an empty one both end as 0: value_or() supplies an empty
    // list, and value(0) returns a default instead of failing on it.
    return readWindowProperty32(x11Display(), 0, activeWindow, 1).value_or(QList<quint32>()).value(0);
}

// Writes the property on the root window, where window managers announce the active window. This
// changes the announcement but doesn't move the keyboard focus. execute() waits for xprop to
// finish, so the value is in place on return.
void setActiveWindowForManager(WId window)
{
    QProcess::execute("xprop", {"-root", "-f", activeWindow, "32x", "-set", activeWindow, QString::number(window)});
}

} // namespace

// How one handles pinned windows with a real mouse and keyboard.
class TestPinInput : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        QApplication::setDoubleClickInterval(100); // the clicks of different steps are apart
        // The instance is shared, so these choices hold for the tests that follow, which rely on
        // them: the middle button resets, a double click closes, Ctrl turns the wheel into an
        // opacity control and Escape hides.
        PasterOptions *options = PasterOptions::instance();
        options->setShadowColor(Qt::gray);
        options->closeAction = {Qt::NoModifier, MouseGesture::LeftDoubleClick};
        options->resetAction = {Qt::NoModifier, MouseGesture::MiddlePress};
        options->opacityModifiers = Qt::ControlModifier;
        options->wheelForZoom = options->keyForZoom = options->wheelForOpacity = options->keyForOpacity = 1;
        options->mouseForSelectionThumbnail = 1;
        options->escAction = int(CV::PasterAction::Hide);
        options->shiftEscAction = int(CV::PasterAction::Destroy);
    }

    // Runs after each test and each data row, failed ones included. Destroying a window has to
    // take it out of the static selection too, or the next test would begin with a dangling entry.
    void cleanup()
    {
        m_windows.clear();
        QVERIFY(Paster::selectedWindows.isEmpty());
    }

    void movesTheSelectionTogether()
    {
        Paster *first = shown({100, 100});
        Paster *second = shown({400, 100});
        Paster *third = shown({700, 100});
        clickWithCtrl({150, 150});
        QTRY_VERIFY(first->isSelected());
        clickWithCtrl({450, 150});
        QTRY_VERIFY(second->isSelected());

        // The pointer travels by (30, 10), and both selected windows with it: 400 + 30 = 430 and
        // 100 + 30 = 130. The third one isn't selected and stays.
        drag({450, 150}, {480, 160});
        QTRY_COMPARE(second->imageGlobalRect().topLeft(), QPoint(430, 110));
        QTRY_COMPARE(first->imageGlobalRect().topLeft(), QPoint(130, 110));
        QCOMPARE(third->imageGlobalRect().topLeft(), QPoint(700, 100));
        QCOMPARE(Paster::selectedWindows.size(), 2);

        // The pointer moves by -115, which would leave the first window at 130 - 115 = 15. With
        // Shift it snaps to 0, and the second has to follow by the same -130, from 430 to 300, to
        // keep their distance.
        xdotool({"keydown", "shift"}); // to the edge of the screen
        drag({180, 160}, {65, 160});
        xdotool({"keyup", "shift"});
        QTRY_COMPARE(first->imageGlobalRect().topLeft(), QPoint(0, 110));
        QCOMPARE(second->imageGlobalRect().topLeft(), QPoint(300, 110));

        clickWithCtrl({450, 150});
        QTRY_VERIFY(!second->isSelected());
        // A click without Ctrl on a window outside the selection clears it.
        click({750, 150});
        QTRY_VERIFY(Paster::selectedWindows.isEmpty());
    }

    // The second press comes as a double click.
    void dragsRightAfterSelecting()
    {
        // The guard reads the interval before the next line changes it and restores it even if a
        // check fails and returns early.
        const auto interval =
            qScopeGuard([usual = QApplication::doubleClickInterval()] { QApplication::setDoubleClickInterval(usual); });
        // With a whole second, the click with Ctrl and the press that begins the drag surely fall
        // within one double click.
        QApplication::setDoubleClickInterval(1000);
        Paster *first = shown({100, 100});
        Paster *second = shown({400, 100});
        first->setSelected(true);
        xdotool(moveTo({450, 150}) + QStringList{"keydown", "ctrl", "click", "1", "keyup", "ctrl", "mousedown", "1"} +
                moveTo({470, 155}) + moveTo({480, 160}) + QStringList{"mouseup", "1"});
        QTRY_COMPARE(second->imageGlobalRect().topLeft(), QPoint(430, 110));
        QTRY_COMPARE(first->imageGlobalRect().topLeft(), QPoint(130, 110));
    }

    // Many of them don't see who has the keyboard. For them, the other window is still the active one.
    void givesTheKeyboardBackForTheWindowManager()
    {
        const ForeignWindow other("Other", {700, 300, 200, 200});
        const Paster *window = shown({300, 200});
        // Gives the pin the keyboard and then fakes a window manager that didn't notice. The wait
        // for 0 comes first, so that a late update can't overwrite the faked value.
        const auto beginLoan = [&] {
            click({480, 250});
            QTRY_COMPARE(windowWithKeyboard(), window->internalWinId());
            QTRY_VERIFY(activeWindowForManager() == 0);
            setActiveWindowForManager(other.id());
        };
        beginLoan();
        // Leaving the pin with the pointer is enough to end the loan.
        xdotool(moveTo({600, 600}));
        QTRY_COMPARE(windowWithKeyboard(), other.id());

        beginLoan();
        // A quarter turn makes the picture 100 wide, so the pointer at x = 480 is no longer over
        // it. That isn't the pointer leaving by itself, and the second key must still arrive.
        xdotool({"key", "2", "sleep", "0.2", "key", "2"}); // after the first one the pointer is beside it
        QTRY_COMPARE(window->rotationAngle(), 180);
        xdotool({"key", "2"});
        QTRY_COMPARE(window->rotationAngle(), 270);
        click(other.rect().center());
        QTRY_COMPARE(windowWithKeyboard(), other.id());
    }

    // Whoever writes with the pointer on an older image goes on writing.
    void leavesTheKeyboardWhenItComesBesideThePointer()
    {
        const ForeignWindow other("Other", {700, 300, 200, 200});
        shown({300, 200});
        click(other.rect().center());
        QTRY_COMPARE(windowWithKeyboard(), other.id());
        // The pointer rests on the older pin while the foreign window keeps the keyboard.
        xdotool(moveTo({400, 250}));

        const Paster *window = shown({100, 500});
        xdotool({"key", "2"});
        // Compared at once, since nothing should change: the key went to the foreign window and
        // the new pin, away from the pointer, wasn't turned.
        QCOMPARE(windowWithKeyboard(), other.id());
        QCOMPARE(window->rotationAngle(), 0);

        xdotool(moveTo({200, 550}));
        // This one opens under the pointer, at (200, 550) within 120 to 320 and 520 to 620, and so
        // takes the keyboard.
        const Paster *below = shown({120, 520});
        QTRY_COMPARE(windowWithKeyboard(), below->internalWinId());
        xdotool({"key", "2"});
        QTRY_COMPARE(below->rotationAngle(), 90);
    }

    // Wherever the pointer is, and whichever window the window manager chooses.
    void hasTheKeyboardAgainAfterItsDialog()
    {
        const ForeignWindow other("Other", {700, 300, 200, 200});
        Paster *window = shown({300, 200});
        const QStringList leftClick{"click", "1"};
        const QStringList useOfTheMenu{"click", "3", "sleep", "0.3", "key", "Escape"};
        for (int turns = 1; turns <= 3; ++turns) {
            click(other.rect().center());
            // The centre is asked for anew in each turn, because the rotation at the end of the
            // previous one changes the rectangle. The first turn gets the keyboard by a left
            // click, the later ones by opening the menu and leaving it with Escape.
            xdotool(moveTo(window->imageGlobalRect().center()) + (turns == 1 ? leftClick : useOfTheMenu));
            QTRY_COMPARE(windowWithKeyboard(), window->internalWinId());
            // Set up before the dialog is opened. It waits until the dialog has the keyboard, or
            // Escape would go elsewhere, and closes it with the pointer on the foreign window, so
            // the pin can't get the keyboard back just by lying under the pointer.
            whenOpen<QDialog>([&](QDialog *dialog) {
                waitForKeyboard(*dialog);
                xdotool(moveTo(other.rect().center()) + QStringList{"key", "Escape"});
            });
            window->showResizeDialog();
            QTRY_COMPARE(windowWithKeyboard(), window->internalWinId());
            xdotool({"sleep", "0.2", "key", "2"});
            // Each turn adds one quarter, so a key that was lost or came twice shows up here.
            QTRY_COMPARE(window->rotationAngle(), 90 * turns);
        }
    }

    void resizesByItsHandles()
    {
        Paster *window = shown({300, 200});
        // The pointer moves sideways only, yet the height follows to keep the proportions: 250 by
        // 125.
        drag({498, 298}, {548, 298}); // the bottom right corner
        QTRY_COMPARE(window->imageGlobalRect(), QRect(300, 200, 250, 125));
        // The right edge stays at 300 + 250 = 550. The smallest size is 40 by 20, the shorter side
        // being 20, so the left edge stops at 550 - 40 = 510.
        drag({301, 262}, {900, 262}); // the left edge, as far as it goes
        QTRY_COMPARE(window->imageGlobalRect(), QRect(510, 200, 40, 20));
    }

    void resizesToTheSizeOfItsZoom()
    {
        Paster *window = shown({300, 200});
        // Each drag starts from the size the previous one left, so uneven sizes build on one
        // another.
        for (const int offset : {-81, 33, 58}) {
            const QRect former = window->imageGlobalRect();
            const QPoint corner = former.bottomRight() - QPoint(1, 1);
            drag(corner, corner + QPoint(offset, offset));
            QTRY_VERIFY(window->imageGlobalRect() != former);
            const QRect resized = window->imageGlobalRect();
            // Setting the zoom it already has must not alter the rectangle: the size reached by
            // dragging has to be one that the zoom alone reproduces.
            window->setZoom(window->zoomFactor()); // as after a restart
            QCOMPARE(window->imageGlobalRect(), resized);
        }
    }

    void turnsTheWheel()
    {
        Paster *window = shown({300, 200});
        xdotool({"mousemove", "350", "250"});
        // The wheel goes to what is under the pointer, so the window has to have noticed the
        // pointer first.
        QTRY_VERIFY(window->underMouse());
        click({350, 250}, "4");
        QTRY_COMPARE(window->zoomFactor(), 1.1);
        QCOMPARE(window->imageGlobalRect().topLeft(), QPoint(300, 200));
        // Two notches with Ctrl take 0.05 each from the opacity and leave the zoom alone.
        xdotool({"keydown", "ctrl", "click", "5", "click", "5", "keyup", "ctrl"});
        QTRY_COMPARE(window->state().imageOpacity, 0.9);
        QCOMPARE(window->zoomFactor(), 1.1);
        // The middle button resets both zoom and opacity.
        click({350, 250}, "2");
        QTRY_COMPARE(window->zoomFactor(), 1.0);
        QCOMPARE(window->state().imageOpacity, 1.0);
    }

    // Its release goes nowhere.
    void turnsTheWheelAfterAPressOnAClosedWindow()
    {
        Paster *closed = shown({300, 200});
        Paster *window = shown({600, 200});
        // The drag by 10 shows that the press was really taken before the window is hidden with
        // the button still down. The other window must then react to the wheel as if no button
        // were held.
        xdotool(moveTo({350, 250}) + QStringList{"mousedown", "1"} + moveTo({360, 250}));
        QTRY_COMPARE(closed->imageGlobalRect().topLeft(), QPoint(310, 200));
        closed->hide();
        xdotool({"mouseup", "1"});
        click({650, 250}, "4");
        QTRY_COMPARE(window->zoomFactor(), 1.1);
    }

    void closesByTheSecondDoubleClick()
    {
        Paster *window = shown({300, 200});
        // 20 ms between the clicks is well within the interval of 100 ms. The first double click
        // shows a tip and leaves the window open; the second one closes it.
        xdotool(moveTo({350, 250}) + QStringList{"click", "--repeat", "2", "--delay", "20", "1"});
        QWidget *tip = nullptr;
        // The assignment is intended: the lookup is repeated until it returns something other than
        // null.
        QTRY_VERIFY(tip = openWindow("TipsDialog"));
        QVERIFY(window->isVisible());
        tip->close();
        xdotool(moveTo({380, 250}) + QStringList{"click", "--repeat", "2", "--delay", "20", "1"});
        QTRY_VERIFY(!window->isVisible());
        QVERIFY(window->closed);
    }

    void marksAThumbnail()
    {
        Paster *window = shown({300, 200});
        // Both end points belong to the marked area: 379 - 320 + 1 = 60 and 259 - 220 + 1 = 40.
        // The cut picture stays where it was on the screen.
        drag({320, 220}, {379, 259}, "3");
        QTRY_VERIFY(window->isThumbnail());
        QCOMPARE(window->imageRect().size(), QSize(60, 40));
        QCOMPARE(window->mapToGlobal(window->imageRect().topLeft()), QPoint(320, 220));
    }

    // Shift is also the key with which a moved window snaps to an edge.
    void keepsTheThumbnailInPlace()
    {
        PasterOptions::instance()->thumbnailAction = {Qt::ShiftModifier, MouseGesture::LeftDoubleClick};
        // At x = 8 the window is near enough to the screen's edge for a move with Shift to snap it
        // to 0.
        Paster *window = shown({8, 200});
        xdotool(moveTo({30, 250}) +
                QStringList{"keydown", "shift", "click", "--repeat", "2", "--delay", "20", "1", "keyup", "shift"});
        QTRY_VERIFY(window->isThumbnail());
        // One step to the right gives 9 only if the thumbnail was still at 8; from the edge it
        // would be 1.
        xdotool({"key", "Right"});
        QTRY_COMPARE(window->mapToGlobal(window->imageRect().topLeft()).x(), 9);
    }

    void answersKeys()
    {
        Paster *window = shown({300, 200});
        click({350, 250});
        QTRY_VERIFY(window->isActiveWindow());
        xdotool({"key", "Right", "key", "Down"});
        QTRY_COMPARE(window->imageGlobalRect().topLeft(), QPoint(301, 201));
        xdotool({"key", "equal"});
        QTRY_COMPARE(window->zoomFactor(), 1.1);
        xdotool({"key", "ctrl+KP_Subtract"});
        QTRY_COMPARE(window->state().imageOpacity, 0.95);
    }

    // Where digits and signs lie on Shift, or not
    void answersKeysOfOtherKeyboards_data()
    {
        QTest::addColumn<QString>("layout");
        QTest::addColumn<QStringList>("keys"); // 10 is the one for the digit 1, and so on
        QTest::addColumn<double>("rotation");
        QTest::addColumn<double>("zoom");
        // The row's name is made of the layout and the keys, which tells rows of the same layout
        // apart.
        const auto add = [](const char *layout, const QString &keys, double rotation, double zoom) {
            QTest::addRow("%s %s", layout, qPrintable(keys))
                << layout << QStringList(keys.split(u' ')) << rotation << zoom;
        };
        // The digit 2 turns to the right and 1 to the left, which is read as 270. On layouts with
        // digits on Shift, the key works with and without it.
        add("fr", "key 11", 90, 1);
        add("fr", "keydown shift key 11 keyup shift", 90, 1);
        add("fr", "key minus", 0, 0.9);
        add("cz", "key 11", 90, 1);
        add("cz", "key plus", 0, 1.1);
        add("cz", "keydown shift key 10 keyup shift", 270, 1);
        add("ru", "key 11", 90, 1);
        add("us", "key plus", 0, 1.1);
        // If Shift with the second key turned the picture too, the two turns would cancel out and
        // leave 0.
        add("us", "keydown shift key 11 keyup shift key 10", 270, 1); // the first one is another sign
    }
    void answersKeysOfOtherKeyboards()
    {
        QFETCH(const QString, layout);
        QFETCH(const QStringList, keys);
        QFETCH(const double, rotation);
        QFETCH(const double, zoom);
        const GlobalShortcut any; // it follows the layout
        // Declared before the layout is changed, so that "us" returns even when a check below
        // fails. It also runs before the shortcut object is destroyed, locals being destroyed in
        // reverse order.
        const auto usual = qScopeGuard([] { QProcess::execute("setxkbmap", {"us"}); });
        QCOMPARE(QProcess::execute("setxkbmap", {layout}), 0);
        Paster *window = shown({300, 200});
        click({400, 250});
        QTRY_VERIFY(window->isActiveWindow());
        xdotool(keys);
        QTRY_COMPARE(window->rotationAngle(), rotation);
        QTRY_COMPARE(window->zoomFactor(), zoom);
        xdotool({"key", "space"});
        QTRY_VERIFY(window->isPaintBarShown());
        // The key for the digit 3, sent by its code like those in the table. With Ctrl it has to
        // start editing whatever the layout puts on it.
        xdotool({"keydown", "ctrl", "key", "12", "keyup", "ctrl"});
        QTRY_VERIFY(window->isEditing());
    }

    // One thing at a time, the window last.
    void unwindsWithEscape()
    {
        Paster *window = shown({300, 200});
        click({350, 250});
        QTRY_VERIFY(window->isActiveWindow());
        xdotool({"key", "space"});
        QTRY_VERIFY(window->isPaintBarShown());
        xdotool({"key", "Escape"});
        QTRY_VERIFY(!window->isPaintBarShown());

        bool hasOpenedMenu = false; // since nothing is marked any more
        QTimer closer;
        // Polls every 20 ms, as the menu opens at an unknown moment after the button is released.
        // Once it is closed there is no popup left and the flag keeps its value. The timer is
        // declared after the flag it writes to and so is destroyed first.
        closer.callOnTimeout([&] {
            if (QWidget *menu = QApplication::activePopupWidget())
                hasOpenedMenu = menu->close();
        });
        closer.start(20);
        // Escape comes while the right button is still down and cancels the marking. The release
        // is then an ordinary right click, which opens the menu instead of cutting a thumbnail.
        xdotool(moveTo({320, 220}) + QStringList{"mousedown", "3"} + moveTo({379, 259}) +
                QStringList{"key", "Escape", "mouseup", "3"});
        QTRY_VERIFY(hasOpenedMenu);
        QVERIFY(!window->isThumbnail());
        QVERIFY(window->isVisible());

        xdotool({"key", "Escape"});
        QTRY_VERIFY(!window->isVisible());
    }

    void asksBeforeClosingSeveral_data()
    {
        QTest::addColumn<CV::PasterAction>("action");
        QTest::addColumn<bool>("isConfirmed");
        QTest::newRow("close, cancelled") << CV::PasterAction::Hide << false;
        QTest::newRow("close") << CV::PasterAction::Hide << true;
        QTest::newRow("destroy") << CV::PasterAction::Destroy << true;
    }
    void asksBeforeClosingSeveral()
    {
        QFETCH(const CV::PasterAction, action);
        QFETCH(const bool, isConfirmed);
        Paster *first = shown({300, 200});
        Paster *second = shown({600, 200});
        Paster::selectAllVisible();
        QSignalSpy destroyed(first, &Paster::requestDestroy);
        // Queued before the question is asked, since the modal dialog holds up the call below. The
        // dialog's own event loop runs this and presses the button; otherwise the test would wait
        // there for good.
        QTimer::singleShot(0, this, [isConfirmed] {
            auto *question = qobject_cast<QMessageBox *>(QApplication::activeModalWidget());
            question->button(isConfirmed ? QMessageBox::Ok : QMessageBox::Cancel)->click();
        });
        first->performDangerousBulkAction(action);
        // Destroying is only requested by a signal here and the windows stay visible, so hiding is
        // expected for a confirmed Hide alone.
        const bool isClosed = isConfirmed && action == CV::PasterAction::Hide;
        QCOMPARE(first->isVisible(), !isClosed);
        QCOMPARE(second->isVisible(), !isClosed);
        QCOMPARE(destroyed.size(), isConfirmed && action == CV::PasterAction::Destroy ? 1 : 0);
    }

    void asksOnEachWayToCloseSeveral()
    {
        const Paster *second = shown({600, 200});
        Paster *first = shown({300, 200});
        Paster::selectAllVisible();
        const PinMenu menu(first);
        const auto choose = [&menu](const QString &text) {
            const QList<QAction *> actions = menu.actions();
            for (QAction *action : actions) {
                // The shortcut follows the name after a tab, as in "Recognize text\tCtrl+Shift+T",
                // and is cut off for the comparison.
                if (action->text().section('\t', 0, 0) == text)
                    action->trigger();
            }
        };
        const std::function<void()> ways[] = {[&] { QTest::keyClick(first, Qt::Key_W, Qt::ControlModifier); },
                                              [&] { choose("Close"); }, [&] { choose("Destroy"); }};
        QSignalSpy destroyed(first, &Paster::requestDestroy);
        QStringList questions;
        for (const std::function<void()> &closeAll : ways) {
            // The timer's context lives for one round. If no question appears, its end cancels the
            // pending call, which would otherwise run in a later event loop and find no dialog
            // there.
            const QObject whileClosing;
            QTimer::singleShot(0, &whileClosing, [&questions] {
                auto *question = qobject_cast<QMessageBox *>(QApplication::activeModalWidget());
                questions << question->text();
                // Cancelling keeps both windows open for the next way, so the three rounds start
                // alike.
                question->button(QMessageBox::Cancel)->click();
            });
            closeAll();
        }
        QCOMPARE(questions.size(), 3);
        QVERIFY(first->isVisible() && second->isVisible());
        QVERIFY(destroyed.isEmpty());
    }

    void showsTheSelectionAlone()
    {
        Paster *alone = shown({100, 100});
        Paster *other = shown({400, 100});
        Paster *closed = shown({700, 100});
        closed->hide();
        alone->setSelected(true);
        alone->soloSelection();
        QVERIFY(alone->isVisible());
        QVERIFY(!other->isVisible());
        // Hidden for the time being isn't the same as closed, and this flag tells them apart.
        QVERIFY(!other->closed);
        alone->toggleSolo();
        QVERIFY(other->isVisible());
        // Leaving solo brings back what solo had hidden. This window was hidden before and stays
        // so.
        QVERIFY(!closed->isVisible());
    }

    void resetsTheSelection()
    {
        Paster *first = shown({100, 100});
        Paster *second = shown({500, 100});
        Paster::selectAllVisible();
        first->setZoom(2);
        second->setZoom(1.23);
        for (int i = 0; i < 2; ++i) { // the second time changes nothing
            // Called on one window, it resets the selected ones together. A repeated call must not
            // bring back the former zoom.
            first->resetBulk({50, 50});
            QCOMPARE(first->zoomFactor(), 1.0);
            QCOMPARE(second->zoomFactor(), 1.0);
        }
    }

    void offersTheColor()
    {
        const auto notations = colorNotations(QColor(255, 128, 0));
        QStringList values;
        for (const auto &[name, value] : notations)
            values << value;
        // Rounded values: 128 / 255 gives 0.50 and the hue 60 * 128 / 255 gives 30. Two notations
        // agree for this colour, so the same text is expected twice, in this order.
        QCOMPARE(values, (QStringList{"255, 128, 0", "1.00, 0.50, 0.00", "30, 100, 100", "30, 100, 50", "30, 100, 50",
                                      "#FF8000", "FF8000"}));
    }

    void offersWhatFits()
    {
        Paster *window = shown({100, 100});
        const QStringList usual = textsOf(PinMenu(window));
        // A single pin at its original size: there is nothing more to select, and a copy at 100 %
        // would be no different from the usual one.
        QVERIFY(usual.contains("Recognize text\tCtrl+Shift+T"));
        QVERIFY(usual.contains("Zoom"));
        QVERIFY(!usual.contains("Copy at 100 %"));
        QVERIFY(!usual.contains("Select all\tCtrl+A"));
        window->setZoom(2);
        QVERIFY(textsOf(PinMenu(window)).contains("Copy at 100 %"));

        // The zoom is still 2, so it is the thumbnail that removes the zoom and the copy at 100 %
        // from the menu.
        window->setThumbnail(true);
        const QStringList thumbnail = textsOf(PinMenu(window));
        QCOMPARE(thumbnail.first(), "Show the whole image");
        QVERIFY(!thumbnail.contains("Zoom"));
        QVERIFY(!thumbnail.contains("Copy at 100 %"));
    }

    void offersDesktopsThatItCanLeave()
    {
        // Builds a new menu for each question, as the entries depend on the window's state at that
        // moment.
        const auto offersThem = [](Paster *window) { return textsOf(PinMenu(window)).contains("Desktop"); };
        Paster *window = shown({100, 100});
        QVERIFY(!offersThem(window)); // above all others it is on each desktop
        window->setTopmost(false);
        QTRY_VERIFY(offersThem(window));
        const PinMenu menu(window);
        const QList<QMenu *> subMenus = menu.findChildren<QMenu *>();
        const auto desktops = std::find_if(subMenus.begin(), subMenus.end(),
                                           [](const QMenu *subMenu) { return subMenu->title() == "Desktop"; });
        QCOMPARE(textsOf(**desktops), (QStringList{"All desktops", "This desktop"}));
        // With one desktop there is nowhere else to go, so the entry disappears. The number is set
        // back to 4 for the tests that follow.
        xdotool({"set_num_desktops", "1"});
        QTRY_VERIFY(!offersThem(window));
        xdotool({"set_num_desktops", "4"});
    }

private:
    // The image's corner is placed at the point, not the window's, whose margin lies outside it.
    // Waiting for the exposure matters because xdotool's clicks would otherwise miss a window that
    // isn't on the screen yet. The result belongs to m_windows and is valid until cleanup();
    // growing the vector moves the owners, not the windows.
    Paster *shown(const QPoint &topLeft)
    {
        QImage image(200, 100, QImage::Format_RGB32);
        image.fill(Qt::darkCyan);
        auto window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_dir.path());
        window->setupView();
        window->setSourceImage(image, {});
        window->moveImageTo(topLeft);
        window->show();
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(window.get());
        return m_windows.emplace_back(std::move(window)).get();
    }

    // Finds a window by its class name through the meta-object, so the class itself needn't be
    // known here. Returns null while there is no visible one, which lets a caller repeat the call
    // until it appears.
    static QWidget *openWindow(const char *className)
    {
        const QWidgetList windows = QApplication::topLevelWidgets();
        for (QWidget *window : windows) {
            if (window->isVisible() && window->inherits(className))
                return window;
        }
        return nullptr;
    }

    // Declared before the windows, which are given its path, so the directory outlives them.
    QTemporaryDir m_dir;
    std::vector<std::unique_ptr<Paster>> m_windows;
};

QTEST_MAIN(TestPinInput)
#include "tst_pininput.moc"
