/*
 * Checks the X11 helpers against a running X server and window manager, by what the server or a
 * second client really sees. A second Display connection or a ForeignWindow plays the other
 * program, and xdotool makes the clicks. Since each connection is served on its own, the tests
 * call XSync before another client has to see a change, and use the QTRY macros where the effect
 * comes later. The expected numbers need a screen of 1280x800 without panels.
 */
#include "platform/x11/foreignmenus.h"
#include "platform/x11/frontwindow.h"
#include "platform/x11/resolvedkey.h"
#include "platform/x11/servergrab.h"
#include "platform/x11/x11helpers.h"

#include "support/foreignwindow.h"

#include <QApplication>
#include <QMouseEvent>
#include <QTest>

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <X11/keysym.h>

namespace {

// The window manager neither frames nor moves it, so the screen position of a click follows
// directly from the given rect.
class ClickCounter : public QWidget
{
public:
    explicit ClickCounter(const QRect &rect) : QWidget(nullptr, Qt::X11BypassWindowManagerHint) { setGeometry(rect); }
    int clicks = 0;

protected:
    void mousePressEvent(QMouseEvent *) override { ++clicks; }
};

quint32 atom(const char *name) { return quint32(XInternAtom(x11Display(), name, False)); }

// A missing property gives an empty list. The 64 is an upper limit: fewer values are fine, but a
// longer property would be refused as a whole and look empty too.
QList<quint32> states(const QWidget &widget)
{
    return readWindowProperty32(x11Display(), widget.winId(), "_NET_WM_STATE", 64).value_or(QList<quint32>());
}

void click(const QPoint &pos)
{
    QProcess::execute("xdotool", {"mousemove", QString::number(pos.x()), QString::number(pos.y()), "click", "1"});
}

} // namespace

class TestX11Helpers : public QObject
{
    Q_OBJECT

private slots:
    // Whatever its holder does, other programs are served again after a second.
    void heldServerIsGivenBack()
    {
        const std::unique_ptr<Display, decltype(&XCloseDisplay)> otherProgram(XOpenDisplay(nullptr), XCloseDisplay);
        const ServerGrab grab;
        QVERIFY(grab.isHeld());
        // The server answers nobody else while one client holds it, so returning at all is the
        // proof. This thread waits in here meanwhile, so neither its event loop nor the destructor
        // of grab can end the hold.
        QVERIFY(XSync(otherProgram.get(), False)); // the answer
    }

    // Before the window is shown, the new states are in its property at once, so the checks
    // compare directly. Afterwards the window manager changes the property in its own time, and
    // the checks have to wait.
    void statesGoToTheWindowManagerOnceItLooksAfterTheWindow()
    {
        QWidget widget;
        widget.resize(200, 100);
        QVERIFY(!clearMaximizedState(&widget)); // there is no state yet
        QVERIFY(setStaysOnTop(&widget, true));
        QVERIFY(setSkipTaskbar(&widget, true));
        QVERIFY(setStaysOnTop(&widget, true));
        // Adding doesn't look for an entry that is already there, so switching on twice leaves
        // two. Switching off has to remove both.
        QCOMPARE(states(widget).count(atom("_NET_WM_STATE_ABOVE")), 2);
        QVERIFY(setStaysOnTop(&widget, false));
        QCOMPARE(states(widget),
                 QList<quint32>({atom("_NET_WM_STATE_SKIP_TASKBAR"), atom("_NET_WM_STATE_SKIP_PAGER")}));

        widget.show();
        QTRY_VERIFY(readWindowProperty32(x11Display(), widget.winId(), "WM_STATE", 2));
        QTRY_VERIFY(frameExtents(&widget).top() > 0);
        QVERIFY(!states(widget).contains(atom("_NET_WM_STATE_ABOVE")));
        QVERIFY(setStaysOnTop(&widget, true));
        QTRY_VERIFY(states(widget).contains(atom("_NET_WM_STATE_ABOVE")));
        QVERIFY(setStaysOnTop(&widget, false));
        QTRY_VERIFY(!states(widget).contains(atom("_NET_WM_STATE_ABOVE")));

        QVERIFY(moveWindowToDesktop(&widget, -1));
        QTRY_COMPARE(readWindowProperty32(x11Display(), widget.winId(), "_NET_WM_DESKTOP", 1).value().first(),
                     0xffffffffu);
    }

    void incompletePropertiesAreNotRead()
    {
        QWidget widget;
        // Xlib takes data of format 32 as an array of long, even where a long has 64 bits, so an
        // array of quint32 would be misread.
        const long values[] = {1, 2};
        XChangeProperty(x11Display(), widget.winId(), atom("_NET_FRAME_EXTENTS"), XA_CARDINAL, 32, PropModeReplace,
                        reinterpret_cast<const unsigned char *>(values), 2);
        QCOMPARE(frameExtents(&widget), QMargins());
        // Two values exceed the limit of one, and then nothing is returned, not even the first.
        QVERIFY(!readWindowProperty32(x11Display(), widget.winId(), "_NET_FRAME_EXTENTS", 1));
        QVERIFY(!readWindowProperty32(x11Display(), widget.winId(), "_CORVELLA_NOBODY_KNOWS_THIS", 1));
        QVERIFY(!readWindowProperty32(nullptr, widget.winId(), "_NET_FRAME_EXTENTS", 4));
    }

    void findsAndChangesTheActiveWindow()
    {
        const ForeignWindow window("other", QRect(300, 300, 200, 150));
        QTRY_COMPARE(activeWindowRect(), x11WindowGeometry(x11Display(), window.id()));
        QWidget widget;
        widget.setGeometry(50, 60, 120, 90);
        // Otherwise showing the widget might already activate it, and requestActivateWindow()
        // would prove nothing.
        widget.setAttribute(Qt::WA_ShowWithoutActivating);
        widget.show();
        QVERIFY(QTest::qWaitForWindowExposed(&widget));
        QVERIFY(requestActivateWindow(&widget));
        QTRY_COMPARE(activeWindowRect(), nativeWindowGeometry(&widget));
        QCOMPARE(x11WorkArea(), QRect(0, 0, 1280, 800));
        QCOMPARE(currentDesktopNumber(), 0);
    }

    void knowsWhichOtherProgramIsInFront()
    {
        const ForeignWindow window("letter", QRect(300, 300, 200, 150));
        QTRY_COMPARE(FrontWindow::instance()->title(), "letter");
        // The title changes after the first check, so one remembered from then would be out of
        // date. The size counts bytes: the 14 characters take 15 in UTF-8.
        const QByteArray title("Brief für Anna");
        XChangeProperty(x11Display(), window.id(), atom("_NET_WM_NAME"), atom("UTF8_STRING"), 8, PropModeReplace,
                        reinterpret_cast<const unsigned char *>(title.constData()), int(title.size()));
        QWidget managed;
        managed.setWindowTitle("Help");
        managed.show();
        QTRY_COMPARE(activeWindowRect(), nativeWindowGeometry(&managed));
        QCOMPARE(FrontWindow::instance()->title(), "Brief für Anna");

        QWidget unmanaged(nullptr, Qt::X11BypassWindowManagerHint);
        unmanaged.show();
        QVERIFY(QTest::qWaitForWindowExposed(&unmanaged));
        // The window manager doesn't look after this window, so with the keyboard there it reports
        // no active window. FrontWindow must still know the letter then.
        giveKeyboardTo(unmanaged.winId());
        QTRY_VERIFY(activeWindowRect().isNull()); // the window manager's answer
        QCOMPARE(FrontWindow::instance()->title(), "Brief für Anna");
        QCOMPARE(FrontWindow::instance()->rect(), x11WindowGeometry(x11Display(), window.id()));
    }

    // A key is expected only for a window that has the type of a menu and isn't covered. In the
    // last row the type is right, but a window over the whole screen lies on top.
    void closesOnlyMenusOfOthers_data()
    {
        QTest::addColumn<QByteArray>("type");
        QTest::addColumn<bool>("isCovered");
        QTest::addColumn<bool>("isClosed");
        QTest::newRow("menu") << QByteArray("_NET_WM_WINDOW_TYPE_POPUP_MENU") << false << true;
        QTest::newRow("password prompt") << QByteArray("_NET_WM_WINDOW_TYPE_DIALOG") << false << false;
        QTest::newRow("locked screen") << QByteArray("_NET_WM_WINDOW_TYPE_POPUP_MENU") << true << false;
    }

    void closesOnlyMenusOfOthers()
    {
        QFETCH(QByteArray, type);
        QFETCH(bool, isCovered);
        Display *other = XOpenDisplay(nullptr);
        const auto end = qScopeGuard([other] { XCloseDisplay(other); });
        const auto open = [other](int x, int y, unsigned width, unsigned height) {
            XSetWindowAttributes attributes = {};
            // Mapped without the window manager, so it is viewable as soon as the server handles
            // the request. A grab on a window that isn't viewable fails.
            attributes.override_redirect = True;
            attributes.event_mask = KeyPressMask;
            const Window window = XCreateWindow(other, DefaultRootWindow(other), x, y, width, height, 0, CopyFromParent,
                                                InputOutput, nullptr, CWOverrideRedirect | CWEventMask, &attributes);
            XMapRaised(other, window);
            return window;
        };
        const Window menu = open(300, 200, 150, 200);
        const Atom value = atom(type);
        XChangeProperty(other, menu, atom("_NET_WM_WINDOW_TYPE"), XA_ATOM, 32, PropModeReplace,
                        reinterpret_cast<const unsigned char *>(&value), 1);
        if (isCovered)
            open(0, 0, 1280, 800);
        XSync(other, False);
        QCOMPARE(XGrabPointer(other, menu, True, 0, GrabModeAsync, GrabModeAsync, None, None, CurrentTime),
                 GrabSuccess);
        QCOMPARE(XGrabKeyboard(other, menu, True, GrabModeAsync, GrabModeAsync, CurrentTime), GrabSuccess);

        closeForeignMenus();
        // The round trip brings in what the server sent before its answer. XCheckTypedEvent()
        // doesn't wait, so the key could be missed without it.
        XSync(other, False);
        XEvent event;
        const bool hasKey = XCheckTypedEvent(other, KeyPress, &event);
        QTEST(hasKey, "isClosed");
        QVERIFY(!hasKey || XLookupKeysym(&event.xkey, 0) == XK_Escape);
    }

    void clicksGoThroughTheHole()
    {
        // Both windows cover 100 to 299 in each direction. The hole is counted from the corner of
        // the upper one and lies at 150 to 199 on the screen, so the click at 170 falls through
        // and the one at 110 doesn't.
        ClickCounter lower(QRect(100, 100, 200, 200));
        ClickCounter upper(QRect(100, 100, 200, 200));
        lower.show();
        QVERIFY(QTest::qWaitForWindowExposed(&lower));
        upper.show();
        upper.raise();
        QVERIFY(QTest::qWaitForWindowExposed(&upper));
        QVERIFY(!setWindowInputRegion(&upper, QRect(), QRect(0, 0, 5, 5)));
        QVERIFY(setWindowInputRegion(&upper, upper.rect(), QRect(50, 50, 50, 50)));
        // xdotool has a connection of its own, so the server must have handled the new region
        // before the click is sent.
        XSync(x11Display(), False);
        click(QPoint(170, 170));
        QTRY_COMPARE(lower.clicks, 1);
        click(QPoint(110, 110));
        QTRY_COMPARE(upper.clicks, 1);
        QVERIFY(setWindowInputRegion(&upper, upper.rect(), QRect()));
        XSync(x11Display(), False);
        click(QPoint(170, 170));
        QTRY_COMPARE(upper.clicks, 2);
        QCOMPARE(lower.clicks, 1);

        setTransparentForInput(&upper, true);
        XSync(x11Display(), False);
        click(QPoint(170, 170));
        QTRY_COMPARE(lower.clicks, 2);
        setTransparentForInput(&upper, false);
        XSync(x11Display(), False);
        click(QPoint(170, 170));
        QTRY_COMPARE(upper.clicks, 3);
    }

    void cursorImageLiesAtThePointer()
    {
        QWidget widget(nullptr, Qt::X11BypassWindowManagerHint);
        widget.setGeometry(400, 300, 200, 200);
        QPixmap picture(10, 8);
        picture.fill(Qt::red);
        widget.setCursor(QCursor(picture, 3, 2));
        widget.show();
        QVERIFY(QTest::qWaitForWindowExposed(&widget));
        QCursor::setPos(500, 400);
        // The picture starts at the pointer minus the hot spot: 500 - 3 and 400 - 2 give (497,
        // 398).
        QTRY_COMPARE(grabCursorImage().target, QRectF(497, 398, 10, 8));
        const CursorImage cursor = grabCursorImage();
        QCOMPARE(cursor.image.toImage().pixelColor(5, 5), QColor(Qt::red));
        QCOMPARE(cursor.clip, QRect(0, 0, 1280, 800));
        QVERIFY(cursor.mask.isNull());
    }

    void keysymsBecomeKeys_data()
    {
        // A key of 0 stands for a keysym that isn't translated, such as the lower-case letter or
        // the full stop.
        QTest::addColumn<uint>("keysym");
        QTest::addColumn<int>("key");
        QTest::newRow("letter") << uint(XK_Q) << int(Qt::Key_Q);
        QTest::newRow("lower-case letter") << uint(XK_q) << 0;
        QTest::newRow("comma") << uint(XK_comma) << int(Qt::Key_Comma);
        QTest::newRow("full stop") << uint(XK_period) << 0;
        QTest::newRow("F24") << uint(XK_F24) << int(Qt::Key_F24);
        QTest::newRow("Page Up") << uint(XK_Page_Up) << int(Qt::Key_PageUp);
        QTest::newRow("Clear") << uint(XK_Clear) << int(Qt::Key_Clear);
    }
    void keysymsBecomeKeys()
    {
        QFETCH(uint, keysym);
        QFETCH(int, key);
        QCOMPARE(nativeKeyToQtKey(keysym), key);
    }

    void keysOfOtherAlphabetsBecomeLatinOnes_data()
    {
        // The same keycode means different letters in different layouts: 24 is A on a French
        // keyboard and Q on an English one. Without a Latin layout a letter is still found, but a
        // sign gives 0.
        QTest::addColumn<QString>("layouts");
        QTest::addColumn<int>("keycode");
        QTest::addColumn<int>("key");
        QTest::newRow("beside an English layout") << "ru,us" << 54 << int(Qt::Key_C);
        QTest::newRow("sign") << "ru,us" << 59 << int(Qt::Key_Comma);
        QTest::newRow("beside a French layout") << "ru,fr" << 24 << int(Qt::Key_A);
        QTest::newRow("alone") << "gr" << 54 << int(Qt::Key_C);
        QTest::newRow("sign alone") << "ru" << 47 << 0;
    }
    void keysOfOtherAlphabetsBecomeLatinOnes()
    {
        QFETCH(QString, layouts);
        QFETCH(int, keycode);
        QFETCH(int, key);
        // The layout belongs to the server and outlives the test, so it is put back even if a
        // check below returns early.
        const auto usual = qScopeGuard([] { QProcess::execute("setxkbmap", {"us"}); });
        QCOMPARE(QProcess::execute("setxkbmap", {layouts}), 0);
        // Xlib keeps a copy of the keyboard mapping. This made-up event makes it fetch a new one,
        // or keycodes would be looked up in the former layout.
        XMappingEvent refresh{};
        refresh.type = MappingNotify;
        refresh.display = x11Display();
        refresh.request = MappingKeyboard;
        XRefreshKeyboardMapping(&refresh); // as the hotkeys do
        const QKeyEvent event(QEvent::ShortcutOverride, 0x0436, {}, quint32(keycode), XK_Cyrillic_zhe, 0);
        QCOMPARE(resolvedKey(&event), key);
    }
};

QTEST_MAIN(TestX11Helpers)
#include "tst_x11helpers.moc"
