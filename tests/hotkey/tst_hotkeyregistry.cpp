/*
 * Checks how the hotkeys in the settings become held keys and how they follow later changes. A
 * test writes settings, the HotkeyRegistry reacts, and isHeld(), the activated and failed signals
 * or a ShortcutEdit show the result. Several changes take effect only after a return to the event
 * loop, so those checks poll. By default "snip" has F1 and "paste" has F3, which many of the tests
 * build on.
 */
#include "hotkey/hotkeyregistry.h"
#include "hotkey/shortcutedit.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "support/testsettings.h"

#include <QDir>
#include <QLabel>
#include <QProcess>
#include <QSignalSpy>
#include <QTest>
#include <QVBoxLayout>

namespace {

void press(const QString &keys) { QCOMPARE(QProcess::execute("xdotool", {"key", keys}), 0); }

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }

} // namespace

// The hotkeys of the settings, on a real X server.
class TestHotkeyRegistry : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(QDir::tempPath()); }
    void init();
    // The registry goes before init() resets the settings for the next test, so it does not react
    // to that.
    void cleanup() { m_hotkeys.reset(); }

    void followsSwitches();
    void movesKeysBetweenHotkeys();
    void tellsOfTakenKeys();
    void forgetsRemovedHotkeys();
    void lendsKeysToEditors();
    void editorKeepsItsKeys_data();
    void editorKeepsItsKeys();
    void followsKeyboardLayout();

private:
    // Only for ids that the registry has, as hotkey() gives null for one that was removed.
    bool isHeld(const QString &id) const { return m_hotkeys->hotkey(id)->isBound(); }

    std::unique_ptr<HotkeyRegistry> m_hotkeys;
};

void TestHotkeyRegistry::init()
{
    // Settings outlast a single test, so what was changed must be back at its default before the
    // new registry loads.
    for (const QString &key : std::as_const(Settings::instance()->keys)) {
        if (key.startsWith("Hotkey/") || key == keys::autoBackup)
            Settings::instance()->reset(key);
    }
    m_hotkeys = std::make_unique<HotkeyRegistry>();
    m_hotkeys->load();
}

void TestHotkeyRegistry::followsSwitches()
{
    QVERIFY(isHeld("snip") && isHeld("toggle_hotkeys") && isHeld("switch_groups"));
    toggleHotkeys();
    QVERIFY(!hotkeysEnabled());
    // The hotkey that toggles the others must stay held, or no key could switch them on again.
    QVERIFY(!isHeld("snip") && isHeld("toggle_hotkeys") && !isHeld("switch_groups"));
    QCOMPARE(m_hotkeys->hotkeyText("snip"), "F1"); // only paused
    QVERIFY(m_hotkeys->failedHotkeyTexts().isEmpty());

    set(keys::autoBackup, false); // no groups to switch between
    toggleHotkeys();
    // Being switched on is not enough for this one: it also needs the backup setting, and follows
    // it without delay.
    QVERIFY(isHeld("snip") && !isHeld("switch_groups"));
    set(keys::autoBackup, true);
    QVERIFY(isHeld("switch_groups"));

    set(hotkeyKey("snip"), "G");
    QTRY_VERIFY(!isHeld("snip")); // or nobody could type it
    set(keys::hotkey2AllowSimpleHotkeys, true);
    QTRY_VERIFY(isHeld("snip") && isHeld("paste"));
    Settings::instance()->reset(keys::hotkey2AllowSimpleHotkeys);
    // Only the plain letter is given up again; F3 does not depend on this setting.
    QTRY_VERIFY(!isHeld("snip") && isHeld("paste"));
}

void TestHotkeyRegistry::movesKeysBetweenHotkeys()
{
    QSignalSpy failed(m_hotkeys.get(), &HotkeyRegistry::failed);
    QSignalSpy activated(m_hotkeys.get(), &HotkeyRegistry::activated);
    set(hotkeyKey("snip"), "F3"); // still held by the other one
    set(hotkeyKey("paste"), "F1");
    // The keys trade places. After the first line both hotkeys want F3, after the second "snip"
    // has F3 and "paste" F1. The registry must judge only the final state, as a failure reported
    // in between would show in the spy below.
    QTRY_VERIFY(isHeld("snip") && isHeld("paste"));
    press("F3");
    QTRY_COMPARE(activated.size(), 1);
    QCOMPARE(activated.first().first().toString(), "snip");
    QVERIFY(failed.isEmpty());
}

void TestHotkeyRegistry::tellsOfTakenKeys()
{
    QSignalSpy failed(m_hotkeys.get(), &HotkeyRegistry::failed);
    set(hotkeyKey("snip"), "F3");
    // Here "paste" keeps F3, so the same change is a real conflict and is reported once, with the
    // key as text.
    QTRY_COMPARE(failed.size(), 1);
    QCOMPARE(failed.first().first().toStringList(), QStringList("F3"));
    QCOMPARE(m_hotkeys->hotkeyText("snip"), "");
    set(hotkeyDataKey("snip"), QStringList{"Snip", "snip --full", ""}); // nothing new about the key
    QTRY_COMPARE(m_hotkeys->hotkey("snip")->command, "snip --full");
    // The command has changed but the refused key has not, so it must not be reported a second
    // time.
    QCOMPARE(failed.size(), 1);
}

void TestHotkeyRegistry::forgetsRemovedHotkeys()
{
    const auto paste = m_hotkeys->hotkey("paste"); // as an editor has it
    set(keys::hotkeyAll, QStringList{"snip", "snip", "unknown"});
    QTRY_VERIFY(!m_hotkeys->hotkey("paste"));
    QVERIFY(!paste->isBound());
    QVERIFY(isHeld("snip"));
}

// A key that a hotkey holds can be typed into the editor of another one, which then tells that it is in use.
void TestHotkeyRegistry::lendsKeysToEditors()
{
    QWidget window;
    auto *edit = new ShortcutEdit;
    edit->share(m_hotkeys->hotkey("paste"));
    QCOMPARE(edit->text(), "F3");
    (new QVBoxLayout(&window))->addWidget(edit);
    // Something else that can take the focus, so the editor can lose it while the window stays
    // active.
    auto *other = new QWidget;
    other->setFocusPolicy(Qt::StrongFocus);
    window.layout()->addWidget(other);
    window.show();
    QVERIFY(waitForKeyboard(window));

    edit->setFocus();
    QSignalSpy activated(m_hotkeys.get(), &HotkeyRegistry::activated);
    QSignalSpy typed(edit, &ShortcutEdit::keySequenceChangedByInput);
    press("F1");
    // F1 belongs to "snip", but while the editor has the focus it must arrive there as input and
    // activate nothing.
    QTRY_COMPARE(typed.size(), 1);
    QCOMPARE(typed.first().first().value<QKeySequence>(), QKeySequence("F1"));
    set(hotkeyKey("paste"), "F1");
    QCOMPARE(m_hotkeys->hotkey("paste")->result(), InUse);
    QVERIFY(edit->findChild<QLabel *>()->toolTip().contains("in use"));
    QVERIFY(activated.isEmpty());

    other->setFocus();
    // Without the focus the key works again, and still for "snip", since "paste" was refused it.
    press("F1");
    QTRY_COMPARE(activated.size(), 1);
    QCOMPARE(activated.first().first().toString(), "snip");
}

// The keys are arguments for xdotool and are pressed before F8. None of them may be recorded;
// Escape must also take the focus away. Plain numbers are key codes, which mean the same key in
// any layout.
void TestHotkeyRegistry::editorKeepsItsKeys_data()
{
    QTest::addColumn<QString>("layout");
    QTest::addColumn<QStringList>("keys");
    QTest::addColumn<bool>("isLeft");
    QTest::newRow("dead key") << "de" << QStringList{"key", "49"} << false;
    QTest::newRow("letter without a Latin one") << "ru" << QStringList{"keydown", "ctrl", "key", "54"} << false;
    QTest::newRow("only a modifier") << "us" << QStringList{"key", "ctrl"} << false;
    QTest::newRow("escape") << "us" << QStringList{"key", "Escape"} << true;
}

void TestHotkeyRegistry::editorKeepsItsKeys()
{
    QFETCH(const QString, layout);
    QFETCH(const QStringList, keys);
    QFETCH(const bool, isLeft);
    // Runs on early returns too, so neither the layout nor a Ctrl left down by a row reaches the
    // next test.
    const auto usual = qScopeGuard([] {
        QProcess::execute("xdotool", {"keyup", "ctrl"});
        QProcess::execute("setxkbmap", {"us"});
    });
    QCOMPARE(QProcess::execute("setxkbmap", {layout}), 0);
    ShortcutEdit edit;
    edit.setKeySequence(QKeySequence("F7"));
    edit.show();
    edit.setFocus();
    QVERIFY(waitForKeyboard(edit));
    QSignalSpy typed(&edit, &ShortcutEdit::keySequenceChangedByInput);
    QCOMPARE(QProcess::execute("xdotool", keys), 0);
    if (isLeft)
        QTRY_VERIFY(!edit.hasFocus());
    press("F8"); // the first key that counts
    QTRY_COMPARE(typed.size(), isLeft ? 0 : 1);
    // After Escape F8 no longer reaches the editor, so it keeps F7 with no signal; in the other
    // rows F8 is the one key recorded. Only key() is compared, because Ctrl may still be down.
    QCOMPARE(edit.keySequence()[0].key(), isLeft ? Qt::Key_F7 : Qt::Key_F8);
}

void TestHotkeyRegistry::followsKeyboardLayout()
{
    set(hotkeyKey("snip"), "Ctrl+Alt+Z");
    set(hotkeyKey("paste"), "Ctrl+Alt+Y");
    QTRY_VERIFY(isHeld("snip") && isHeld("paste"));
    QSignalSpy activated(m_hotkeys.get(), &HotkeyRegistry::activated);
    QSignalSpy bound(m_hotkeys->hotkey("snip").get(), &GlobalShortcut::bound);
    // The German layout swaps Y and Z, so each change puts "Z" on the key that "paste" held
    // before. A grab left on the old key would report "paste" instead of "snip". The way back to
    // "us" checks the other direction.
    for (const char *layout : {"de", "us"}) {
        activated.clear();
        QCOMPARE(QProcess::execute("setxkbmap", {layout}), 0);
        // The key is pressed only after the hotkey has been bound anew for the changed layout.
        QVERIFY(bound.wait());
        press("ctrl+alt+z");
        QTRY_COMPARE(activated.size(), 1);
        QCOMPARE(activated.first().first().toString(), "snip");
    }
}

QTEST_MAIN(TestHotkeyRegistry)
#include "tst_hotkeyregistry.moc"
