/*
 * Runs the whole controller on a desktop with a tray panel and checks how settings, hotkeys, tray
 * clicks and the hot corner lead to commands. Commands are mostly bound to "notify", so that the
 * bubble requested from the broadcaster shows which one has run. A test stores its settings first
 * and then calls start(), which creates the controller, begins to record the bubbles and waits for
 * the tray icon. From then on the list of notices grows until cleanup(), so comparisons cover
 * everything since the start.
 */
#include "app/broadcaster.h"
#include "controller/corvella.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "pins/pinnedwindows.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "support/testsettings.h"
#include "support/traypanel.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QElapsedTimer>
#include <QLabel>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>

#include <X11/Xlib.h>
#include <X11/keysym.h>
#undef None

namespace {

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }

// In a balloon or a tip
bool isShown(const QString &text)
{
    // Finds a balloon wherever it belongs in the widget tree. Hidden labels are passed over, since
    // one may still hold the text of an earlier notice.
    for (const QWidget *widget : QApplication::allWidgets()) {
        const auto *label = qobject_cast<const QLabel *>(widget);
        if (label && label->isVisible() && label->text().contains(text))
            return true;
    }
    return false;
}

// A hotkey or a click is bound to a notice, which tells that the command has run.
void bindNotice(const QString &hotkeyId, const QString &text)
{
    set(hotkeyDataKey(hotkeyId), QStringList{text, "notify " + text, QString()});
}

} // namespace

// The controller with all that it makes use of, in a desktop with a tray.
class TestCorvella : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void runsCommandsOfHotkeys();
    void tellsOnceOfATakenKey();
    void switchesHotkeys();
    void followsEditedHotkeys();
    void answersEveryCommand_data();
    void answersEveryCommand();
    void runsCommandsOfTrayClicks();
    void showsAllNoticesOfTheStart();
    void showsNoticesWithoutIcon();
    void handsSettingsToProperties();
    void firesHotCorner();

private:
    void start();
    QStringList notices() const;
    QPoint trayIconCenter() const { return m_controller->findChild<TrayIcon *>()->geometry().center(); }

    // Lives as long as the test object, so the tray is there before the first controller and stays
    // between tests.
    const TrayPanel m_tray;
    std::unique_ptr<Corvella> m_controller;
    std::unique_ptr<QSignalSpy> m_bubbles;
};

void TestCorvella::initTestCase()
{
    initTestSettings(QDir::tempPath());
    QTRY_VERIFY(QSystemTrayIcon::isSystemTrayAvailable());
}

// Puts the settings back to their built-in values, apart from the internal ones. The two values
// set at the end have to follow the loop, which would undo them.
void TestCorvella::init()
{
    for (const QString &key : std::as_const(Settings::instance()->keys)) {
        if (!key.startsWith("Internal/"))
            Settings::instance()->reset(key);
    }
    set(keys::firstRun, false);
    set(keys::hotkeySuperSnip, 0);
}

void TestCorvella::cleanup()
{
    m_bubbles.reset();
    m_controller.reset();
}

// Expects the settings to be in place. Bubbles requested inside the constructor of the controller
// aren't recorded, because the spy is created after it.
void TestCorvella::start()
{
    m_controller = std::make_unique<Corvella>();
    m_bubbles = std::make_unique<QSignalSpy>(Broadcaster::instance(), &Broadcaster::requestBubble);
    m_controller->updateTrayIconVisibility();
    // An icon within about 30 pixels of the lower edge has arrived in the panel. On a screen 768
    // pixels high, bottom() is 767 and the icon must be below 737. Before that its position is of
    // no use for clicks.
    const int panelTop = QGuiApplication::primaryScreen()->geometry().bottom() - 30;
    QTRY_VERIFY(m_controller->findChild<TrayIcon *>()->geometry().top() > panelTop);
}

QStringList TestCorvella::notices() const
{
    QStringList texts;
    // Reads the spy without emptying it, so the texts of earlier steps stay in the result.
    for (const QList<QVariant> &arguments : *m_bubbles)
        texts << arguments.first().value<Bubble>().message;
    return texts;
}

void TestCorvella::runsCommandsOfHotkeys()
{
    bindNotice("snip", "pressed");
    start();
    // X tells a key with a lock on from the same key without it. F1 is therefore pressed three
    // times: with no lock, with Caps Lock, and with both.
    for (const char *lock : {"Caps_Lock", "Num_Lock"}) {
        xdotool({"key", "F1"});
        xdotool({"key", lock});
    }
    xdotool({"key", "F1"});
    QTRY_COMPARE(notices(), QStringList({"pressed", "pressed", "pressed"}));
    // The locks belong to the X server and would stay on for the tests that follow.
    xdotool({"key", "Num_Lock", "Caps_Lock"});

    // An open menu takes all keys. The one that its entry shows must not count twice.
    m_controller->execCmd(CmdMode::ShowTrayMenu, CMD_TRIGGER_SOURCE::Hotkey);
    const auto *menu = m_controller->findChild<TrayMenu *>();
    QTRY_VERIFY(menu->isVisible());
    QCOMPARE(menu->actions().first()->shortcut(), QKeySequence("F1"));
    xdotool({"key", "F1"});
    QTRY_COMPARE(notices().size(), 4);
    // A second count would arrive late, so the number is compared again after a pause.
    QTest::qWait(300);
    QCOMPARE(notices().size(), 4);
}

void TestCorvella::tellsOnceOfATakenKey()
{
    Display *other = XOpenDisplay(nullptr);
    // A grab through a connection of its own acts like another program: X refuses the same key to
    // a second client. F3 stays free and mustn't be reported.
    XGrabKey(other, XKeysymToKeycode(other, XK_F1), 0, DefaultRootWindow(other), False, GrabModeAsync, GrabModeAsync);
    // Xlib buffers requests. Without this the controller could ask for F1 before the grab has
    // reached the server.
    XSync(other, False);
    start();
    // Closing the connection gives F1 back, which other tests need.
    XCloseDisplay(other);
    QTRY_COMPARE(notices().size(), 1);
    QVERIFY(notices().first().contains("F1"));
    QVERIFY(!notices().first().contains("F3"));
}

void TestCorvella::switchesHotkeys()
{
    bindNotice("snip", "pressed");
    set(keys::hotkeyEnable, false);
    start();
    const auto *icon = m_controller->findChild<TrayIcon *>();
    const QImage disabled = icon->icon().pixmap(16).toImage();
    QVERIFY(icon->toolTip().contains("disabled"));
    xdotool({"key", "F1"});
    xdotool({"key", "ctrl+shift+F1"}); // switches them on, and is never off itself
    QTRY_VERIFY(hotkeysEnabled());
    // The keys arrive in order, so once the second one has had its effect, the first would have
    // shown its notice too.
    QVERIFY(notices().isEmpty());
    QVERIFY(icon->icon().pixmap(16).toImage() != disabled);
    QVERIFY(icon->toolTip().contains("F1"));
    xdotool({"key", "F1"});
    QTRY_COMPARE(notices(), QStringList("pressed"));

    // Whoever changes the settings, the icon follows.
    set(hotkeyKey("snip"), "F5");
    QVERIFY(icon->toolTip().contains("F5"));
    set(keys::hotkeyEnable, false);
    QCOMPARE(icon->icon().pixmap(16).toImage(), disabled);
    for (const bool isHidden : {true, false}) {
        set(keys::interfaceHideTrayIcon, isHidden);
        QCOMPARE(icon->isVisible(), !isHidden);
    }
}

// As when the settings file is edited while the program runs
void TestCorvella::followsEditedHotkeys()
{
    bindNotice("snip", "old");
    bindNotice("paste", "second");
    // Starts with F1 for "snip" and F3 for "paste", then swaps them. In between both want F3, and
    // this passing conflict mustn't cost either of them its key.
    start();
    set(hotkeyKey("snip"), "F3"); // still held by the other one
    set(hotkeyKey("paste"), "F1");
    bindNotice("snip", "first");
    // The edited keys take effect a little later than they are set; the tooltip tells when.
    QTRY_VERIFY(m_controller->findChild<TrayIcon *>()->toolTip().contains("F3"));
    xdotool({"key", "F3"});
    xdotool({"key", "F1"});
    QTRY_COMPARE(notices(), QStringList({"first", "second"}));

    set(keys::hotkeyEnable, false);
    // The command is changed while the hotkeys are off. It must neither bring the key back early
    // nor be forgotten when they are switched on.
    bindNotice("snip", "third");
    QTest::qWait(50);
    xdotool({"key", "F3"});
    set(keys::hotkeyEnable, true);
    xdotool({"key", "F3"});
    QTRY_COMPARE(notices(), QStringList({"first", "second", "third"}));

    set(hotkeyKey("snip"), "A");
    // The fourth notice comes from the refused key, not from a command.
    QTRY_COMPARE(notices().size(), 4);
    QVERIFY2(notices().last().contains("A"), qPrintable(notices().last())); // a letter alone isn't allowed yet
    set(keys::hotkey2AllowSimpleHotkeys, true);
    QTest::qWait(50);
    xdotool({"key", "a"});
    QTRY_COMPARE(notices().size(), 5);
    QCOMPARE(notices().last(), "third");
}

void TestCorvella::answersEveryCommand_data()
{
    QTest::addColumn<QString>("command");
    QTest::addColumn<QString>("notice"); // a word of it
    QTest::newRow("not a command") << "snop"
                                   << "understood";
    QTest::newRow("not an option") << "paste --nowhere"
                                   << "understood";
    QTest::newRow("message") << "notify \"two words\""
                             << "two words";
}

void TestCorvella::answersEveryCommand()
{
    QFETCH(QString, command);
    QFETCH(QString, notice);
    start();
    // The command has to be finished, and its one notice requested, when the call returns; hence
    // no waiting.
    QVERIFY(m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey).isFinished());
    QCOMPARE(notices().size(), 1);
    QVERIFY2(notices().first().contains(notice), qPrintable(notices().first()));
}

void TestCorvella::runsCommandsOfTrayClicks()
{
    set(keys::controlTrayLeftClick, "notify left");
    set(keys::controlTrayMiddleClick, "show-tray-menu");
    start();
    // Valid because start() has waited until the icon is in the panel.
    const QPoint pos = trayIconCenter();
    xdotool({"mousemove", QString::number(pos.x()), QString::number(pos.y()), "click", "1"});
    QTRY_COMPARE(notices(), QStringList("left"));
    auto *menu = m_controller->findChild<TrayMenu *>();
    // Button 2 runs the command set above, while button 3 opens the menu without any setting. The
    // mouse still rests on the icon from the first click.
    for (const char *button : {"2", "3"}) {
        xdotool({"click", button});
        QTRY_VERIFY(menu->isVisible());
        QVERIFY(!menu->actions().isEmpty());
        menu->close();
        // Time for a menu that would wrongly open once more after being closed.
        QTest::qWait(100);
        QVERIFY(!menu->isVisible());
    }
}

// Balloons replace each other.
void TestCorvella::showsAllNoticesOfTheStart()
{
    start();
    for (const char *text : {"first", "second"})
        emit Broadcaster::instance()->requestBubble({"Title", text, 1, 700, {}});
    QTRY_VERIFY(isShown("first"));
    // Both were requested at once for 700 ms each; the second has to wait instead of replacing the
    // first.
    QVERIFY(!isShown("second"));
    QTRY_VERIFY(isShown("second"));
    QVERIFY(!isShown("first"));

    // One that comes later leaves a warning its time.
    emit Broadcaster::instance()->requestBubble({"Title", "warning", QSystemTrayIcon::Warning, 700, {}});
    QTRY_VERIFY(isShown("warning"));
    QElapsedTimer time;
    time.start();
    emit Broadcaster::instance()->requestBubble({"Title", "later", 1, 700, {}});
    QTRY_VERIFY(isShown("later"));
    // The clock starts when the warning is seen, slightly after it appeared, so less than the full
    // 700 ms is asked for.
    QVERIFY2(time.elapsed() > 500, qPrintable(QString::number(time.elapsed())));
}

void TestCorvella::showsNoticesWithoutIcon()
{
    set(keys::interfaceHideTrayIcon, true);
    // start() can't be used here: it waits for the icon to reach the panel, where a hidden one
    // doesn't arrive.
    m_controller = std::make_unique<Corvella>();
    m_controller->updateTrayIconVisibility();
    QVERIFY(!m_controller->findChild<TrayIcon *>()->isVisible());
    m_controller->execCmd("notify seen", CMD_TRIGGER_SOURCE::Hotkey);
    QTRY_VERIFY(isShown("seen"));
}

void TestCorvella::handsSettingsToProperties()
{
    set(keys::paste2MaxHidden, 7);
    start();
    const QObject *pins = m_controller->findChild<PinnedWindows *>();
    QCOMPARE(pins->property("max_hidden").toInt(), 7);

    // The rows are applied in order to one running controller and build on each other:
    // "super_snip" needs both the switch and a key to hold, so it goes on, off, on and off again.
    // An interval of 3 is raised to 10. In the list of programs, blanks and the empty entry are
    // dropped and backslashes become slashes. The font expected is the one read while this table
    // is built.
    const struct
    {
        QString key;
        QVariant value;
        const char *property;
        QVariant expected;
    } cases[] = {
        {keys::paste2DefaultOpacity, 50, "default_opacity", 50},
        {keys::paste2ShowShadow, "false", "show_shadow", false}, // as it comes from the file
        {keys::controlHotCornerTimerInterval, 3, "hot_corner_timer_interval", 10},
        {keys::controlHotCornerBlackList, " a.exe , ,D:\\tools\\*", "hot_corner_black_list", "a.exe,D:/tools/*"},
        {keys::controlEnableHotCorner, true, "enable_hot_corner", true},
        {keys::controlEnableHotCorner, false, "enable_hot_corner", false},
        {keys::interfaceTrayColor, "#ff112233", "tray_color", QColor("#112233")},
        {keys::interfaceEnhancedTrayMenu, true, "enhanced_tray_menu", true},
        {keys::hotkeySuperSnip, 1, "super_snip", true},
        {keys::hotkeyModKeyForSuperSnip, 0, "super_snip", false}, // no keys to hold
        {keys::hotkeyModKeyForSuperSnip, 25, "super_snip", true},
        {keys::hotkeySuperSnip, 0, "super_snip", false},
        {keys::autoBackup, false, "auto_backup", false},
        {keys::interfaceFont, "Sans,20", "font", m_controller->property("font")}, // the widget's own
    };
    for (const auto &[key, value, property, expected] : cases) {
        set(key, value);
        // Keys beginning with "Paste2/" end up in the pinned windows, the others in the
        // controller. The property is read right after the setting is changed, so it must follow
        // without delay.
        const QObject *owner = key.startsWith("Paste2/") ? pins : m_controller.get();
        QVERIFY2(owner->property(property) == expected, property);
    }
}

void TestCorvella::firesHotCorner()
{
    set(keys::controlHotCornerTopLeftCommand, "notify corner");
    set(keys::controlHotCornerTimerInterval, 20);
    set(keys::controlEnableHotCorner, true);
    // Away from the corner before the start, so that going there later counts as entering it.
    xdotool({"mousemove", "300", "300"});
    start();
    xdotool({"mousemove", "0", "0"});
    QTRY_COMPARE(notices(), QStringList("corner"));
    // About 15 intervals of 20 ms: the corner fires on arrival, and not again while the mouse
    // stays there.
    QTest::qWait(300);
    QCOMPARE(notices().size(), 1);
}

QTEST_MAIN(TestCorvella)
#include "tst_corvella.moc"
