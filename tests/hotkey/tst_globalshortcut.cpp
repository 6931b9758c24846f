/*
 * Tries GlobalShortcut against a running X server: xdotool sends real key presses, and signal
 * spies count what the shortcut makes of them. Competitor and canGrab() open connections of their
 * own, so the server treats them as other programs, and a key held by one connection is refused to
 * the next. Signals arrive through the event loop after the press, so the tests poll for them, and
 * wait a moment where nothing more may come.
 */
#include "hotkey/globalshortcut.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QAbstractNativeEventFilter>
#include <QProcess>
#include <QSignalSpy>
#include <QTest>

#include <memory>

#include <X11/Xlib.h>
#include <X11/keysym.h>

namespace {

// Returns once xdotool has ended. A failure is recorded for the running test but leaves only this
// function, so the test goes on.
void press(const QString &keys) { QCOMPARE(QProcess::execute("xdotool", {"key", keys}), 0); }

// Another program that holds a key.
class Competitor
{
public:
    Competitor(KeySym symbol, uint modifiers) : m_display(XOpenDisplay(nullptr))
    {
        XGrabKey(m_display, XKeysymToKeycode(m_display, symbol), modifiers, DefaultRootWindow(m_display), False,
                 GrabModeAsync, GrabModeAsync);
        // Xlib buffers requests. Without the sync the test could ask for the key before the server
        // has seen this grab.
        XSync(m_display, False);
    }
    // The server drops the grabs of a connection when it closes, which frees the key.
    ~Competitor() { XCloseDisplay(m_display); }

private:
    Display *m_display;
};

bool canGrab(KeySym symbol, uint modifiers)
{
    // Xlib takes a plain function as error handler, so the lambda cannot capture anything and
    // reaches only a static variable. It is set on a line of its own because an initializer would
    // run only in the first call.
    static bool isFree;
    isFree = true;
    Display *display = XOpenDisplay(nullptr);
    // Xlib's own handler would end the program when the grab is refused.
    const auto previous = XSetErrorHandler([](Display *, XErrorEvent *) {
        isFree = false;
        return 0;
    });
    XGrabKey(display, XKeysymToKeycode(display, symbol), modifiers, DefaultRootWindow(display), False, GrabModeAsync,
             GrabModeAsync);
    // The refusal comes back later than the request. The sync waits for it, so the former handler
    // may return only afterwards.
    XSync(display, False);
    XSetErrorHandler(previous);
    // Closing also gives up the grab just tried, so asking does not keep the key from anyone.
    XCloseDisplay(display);
    return isFree;
}

} // namespace

class TestGlobalShortcut : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void firesWithAnyLock();
    void firesOnceWhileHeld();
    void firesOnceWhateverItStarts();
    void keyOfAnotherProgram();
    void takesKeyOnceItIsFree();
    void competesInsideTheProgram();
    void signalsOfChanges();
    void simpleKeys_data();
    void simpleKeys();
    void recordedKeyCode();
    void survivesTheFirstOne();
};

void TestGlobalShortcut::initTestCase() { Settings::instance()->addDefault(keys::hotkey2AllowSimpleHotkeys, false); }

// X compares the modifiers of a grab exactly, and Caps Lock and Num Lock count among them. The
// presses go through no lock, Caps, both and Num alone, and each must add one activation.
void TestGlobalShortcut::firesWithAnyLock()
{
    GlobalShortcut shortcut(QKeySequence("Ctrl+F9"));
    QVERIFY(shortcut.isBound());
    QSignalSpy activated(&shortcut, &GlobalShortcut::activated);
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 1);
    press("Caps_Lock");
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 2);
    press("Num_Lock");
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 3);
    press("Caps_Lock");
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 4);
    press("Num_Lock");

    // Shift makes it another key, and a disabled shortcut stays silent, so the count must remain
    // 4.
    press("ctrl+shift+F9");
    shortcut.setEnabled(false);
    press("ctrl+F9");
    QTest::qWait(50);
    QCOMPARE(activated.size(), 4);
    QVERIFY(!canGrab(XK_F9, ControlMask)); // still held
}

void TestGlobalShortcut::firesOnceWhileHeld()
{
    const GlobalShortcut shortcut(QKeySequence("Ctrl+F9"));
    QSignalSpy activated(&shortcut, &GlobalShortcut::activated);
    // Repeats begin after 100 ms and come 50 times a second, so holding the key for 0.4 s makes
    // about 15 of them. All count as one activation, and the separate press after it as the
    // second.
    QCOMPARE(QProcess::execute("xset", {"r", "rate", "100", "50"}), 0);
    QCOMPARE(QProcess::execute("xdotool", {"keydown", "ctrl+F9", "sleep", "0.4", "keyup", "ctrl+F9"}), 0);
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 2);
    QTest::qWait(50);
    QCOMPARE(activated.size(), 2);
}

// Such as a copy, which follows what other programs ask for.
void TestGlobalShortcut::firesOnceWhateverItStarts()
{
    struct : QAbstractNativeEventFilter
    {
        bool nativeEventFilter(const QByteArray &, void *, qintptr *) override { return false; }
    } filter;
    GlobalShortcut shortcut(QKeySequence("Ctrl+F9"));
    QSignalSpy spy(&shortcut, &GlobalShortcut::activated);
    // Installing a filter changes the list of native filters while a key event is being passed
    // along it, so the same event may come by twice. Two presses must still give two signals.
    connect(&shortcut, &GlobalShortcut::activated, this, [&filter] { qApp->installNativeEventFilter(&filter); });
    press("ctrl+F9");
    press("ctrl+F9");
    QTRY_VERIFY(spy.size() >= 2);
    // Leaves time for surplus signals, which the wait for at least two would not notice.
    QTest::qWait(50);
    QCOMPARE(spy.size(), 2);
}

void TestGlobalShortcut::keyOfAnotherProgram()
{
    GlobalShortcut shortcut;
    {
        const Competitor competitor(XK_F8, ControlMask | LockMask); // only while Caps Lock is on
        // The key without Caps Lock was free to take, but one refused variant makes the whole
        // shortcut fail, and those already taken must be given back.
        QCOMPARE(shortcut.setShortcut(QKeySequence("Ctrl+F8")), int(GrabFailed));
        QVERIFY(!shortcut.isBound());
        QVERIFY(canGrab(XK_F8, ControlMask)); // and nothing is left behind
    }
    QCOMPARE(shortcut.setShortcut(QKeySequence("Ctrl+F8")), int(Bound));
    QVERIFY(!canGrab(XK_F8, ControlMask));
    shortcut.clearShortcut();
    QVERIFY(canGrab(XK_F8, ControlMask));
}

void TestGlobalShortcut::takesKeyOnceItIsFree()
{
    auto competitor = std::make_unique<Competitor>(XK_F8, ControlMask);
    const GlobalShortcut shortcut(QKeySequence("Ctrl+F8"));
    QCOMPARE(shortcut.result(), GrabFailed);
    competitor.reset();
    // The test does not set the shortcut again; it has to retry by itself when an event reaches
    // it.
    press("shift"); // any sign of life
    QTRY_VERIFY(shortcut.isBound());
}

void TestGlobalShortcut::competesInsideTheProgram()
{
    GlobalShortcut first(QKeySequence("Ctrl+F9"));
    GlobalShortcut second;
    QSignalSpy firstActivated(&first, &GlobalShortcut::activated);
    QSignalSpy secondActivated(&second, &GlobalShortcut::activated);
    // X does not refuse a second grab by the same program, so this conflict must be found inside
    // it and has its own result.
    QCOMPARE(second.setShortcut(QKeySequence("Ctrl+F9")), int(InUse));
    press("ctrl+F9");
    QTRY_COMPARE(firstActivated.size(), 1);

    QSignalSpy unbound(&first, &GlobalShortcut::unbound);
    // No key is passed: the second shortcut still knows the one it was refused. The first must
    // report its loss once and stay silent afterwards.
    QCOMPARE(second.takeOver(), int(Bound));
    QCOMPARE(unbound.size(), 1);
    press("ctrl+F9");
    QTRY_COMPARE(secondActivated.size(), 1);
    QCOMPARE(firstActivated.size(), 1);
}

void TestGlobalShortcut::signalsOfChanges()
{
    GlobalShortcut shortcut(QKeySequence("Ctrl+F9"));
    QSignalSpy bound(&shortcut, &GlobalShortcut::bound);
    QSignalSpy unbound(&shortcut, &GlobalShortcut::unbound);
    QCOMPARE(shortcut.setShortcut(QKeySequence("Ctrl+F9")), int(Bound)); // as it is
    QCOMPARE(bound.size() + unbound.size(), 0);
    shortcut.setDisabled();
    // After setDisabled() the same key is a real change again, giving one unbound and one bound
    // signal in all.
    QCOMPARE(shortcut.setShortcut(QKeySequence("Ctrl+F9")), int(Bound));
    QCOMPARE(bound.size(), 1);
    QCOMPARE(unbound.size(), 1);
    QCOMPARE(shortcut.setShortcut(QKeySequence("Ctrl+Del")), int(Unrecognized)); // X knows it by another name
    QVERIFY(shortcut.shortcut().isEmpty());
    // An unusable key also gives up the former one, which is the second loss.
    QCOMPARE(unbound.size(), 2);
}

void TestGlobalShortcut::simpleKeys_data()
{
    QTest::addColumn<int>("keys");
    QTest::addColumn<bool>("isSimple");

    QTest::newRow("A") << int(Qt::Key_A) << true;
    QTest::newRow("5") << int(Qt::Key_5) << true;
    QTest::newRow("Tab") << int(Qt::Key_Tab) << true;
    QTest::newRow("Left") << int(Qt::Key_Left) << true;
    QTest::newRow("Shift+A") << int(Qt::SHIFT) + Qt::Key_A << true;
    QTest::newRow("keypad Left") << int(Qt::KeypadModifier) + Qt::Key_Left << true;
    // Qt uses the Unicode value of a letter as its key code.
    QTest::newRow("Cyrillic letter") << 0x424 << true;
    QTest::newRow("Ctrl+A") << int(Qt::CTRL) + Qt::Key_A << false;
    QTest::newRow("F1") << int(Qt::Key_F1) << false;
    QTest::newRow("Home") << int(Qt::Key_Home) << false;
}

void TestGlobalShortcut::simpleKeys()
{
    QFETCH(int, keys);
    QFETCH(bool, isSimple);
    GlobalShortcut shortcut;
    // Only TooSimple matters here; whether the key could be grabbed does not.
    QCOMPARE(shortcut.setShortcut(QKeySequence(keys)) == TooSimple, isSimple);
    Settings::instance()->setValue(keys::hotkey2AllowSimpleHotkeys, true);
    QVERIFY(shortcut.setShortcut(QKeySequence(keys)) != TooSimple);
    // Back to the default of false, on which the first comparison of the next row depends.
    Settings::instance()->reset(keys::hotkey2AllowSimpleHotkeys);
}

void TestGlobalShortcut::recordedKeyCode()
{
    const int keyCode = XKeysymToKeycode(x11Display(), XK_Delete);
    GlobalShortcut shortcut;
    // The second part is no further key to press: it carries the real modifiers together with the
    // X key code. Here the first part says Ctrl+Del and the second Alt, and the result is Alt+Del.
    QCOMPARE(shortcut.setShortcut(QKeySequence(int(Qt::CTRL) + Qt::Key_Delete, int(Qt::AltModifier) | keyCode)),
             int(Bound));
    QCOMPARE(shortcut.shortcut(), QKeySequence("Alt+Del"));
    QSignalSpy activated(&shortcut, &GlobalShortcut::activated);
    press("alt+Delete");
    QTRY_COMPARE(activated.size(), 1);
}

void TestGlobalShortcut::survivesTheFirstOne()
{
    auto first = std::make_unique<GlobalShortcut>(QKeySequence("Ctrl+F8"));
    GlobalShortcut second(QKeySequence("Ctrl+F9"));
    // Whatever the shortcuts share must outlive the one created first, or the second would no
    // longer hear its key.
    first.reset();
    QVERIFY(canGrab(XK_F8, ControlMask));
    QSignalSpy activated(&second, &GlobalShortcut::activated);
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 1);
}

QTEST_MAIN(TestGlobalShortcut)
#include "tst_globalshortcut.moc"
