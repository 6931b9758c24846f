/*
 * Checks bindings between settings and widgets in both directions: what a widget shows once a
 * stored value is applied, and what is stored once the widget changes. A test binds its widgets to
 * keys, changes one side and compares the other. Changes in the settings reach the bindings
 * through a signal that is connected once for the whole run, while init() supplies a fresh
 * settings file, hotkey registry and window. The hotkey tests send real key presses through
 * xdotool, so they need an X display and a window that has the keyboard.
 */
#include "binding/settingbinder.h"
#include "hotkey/hotkeyregistry.h"
#include "hotkey/mouseactionedit.h"
#include "hotkey/shortcutedit.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "support/desktop.h"

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QProcess>
#include <QPushButton>
#include <QRadioButton>
#include <QSignalSpy>
#include <QSpinBox>
#include <QStandardItemModel>
#include <QTest>
#include <QTimer>
#include <QVBoxLayout>

namespace {

// Reads past the binder, so a test can tell a value that was written from one that is merely
// displayed.
QVariant stored(const QString &key) { return Settings::instance()->value(key); }

// Returns once xdotool has exited, but the events may still be on their way, so callers wait with
// the QTRY macros. A failing QCOMPARE returns from this helper alone: the test is marked as failed
// and its body goes on.
void press(const QString &keys) { QCOMPARE(QProcess::execute("xdotool", {"key", keys}), 0); }

bool refuseAll(const QVariant &) { return false; }

} // namespace

// Each test binds its own widgets and begins with the built-in values.
class TestSettingBinder : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();
    void correctsStoredValues();
    void writesBack();
    void refusedSwitch();
    void unchecksRadioButton();
    void rebindingInsideCallback();
    void bindsOnce();
    void fontText();
    void hidesSecrets();
    void mouseAction();
    void nameInFolderPattern_data();
    void nameInFolderPattern();
    void browseForFolder();
    void recordsHotkey_data();
    void recordsHotkey();
    void defaultTakesKeyOver();
    void showsLateWidgets();

private:
    ShortcutEdit *addHotkey(const QString &id);

    // The editors share their hotkeys with this registry, so a key recorded in an editor can be
    // checked here as well.
    std::unique_ptr<HotkeyRegistry> m_hotkeys;
    // Parent of the hotkey editors, which are deleted with it unless a test deletes one sooner.
    QWidget *m_window = nullptr;
    int m_files = 0;
};

void TestSettingBinder::initTestCase()
{
    configFilePath = QDir::temp().filePath("config.ini");
    Settings::init({});
    // Made once for the run. In init() the connections would add up, and in the third test one
    // change would be delivered three times.
    connect(Settings::instance(), &Settings::settingUpdated, SettingBinder::instance(),
            &SettingBinder::onSettingUpdated);
}

void TestSettingBinder::init()
{
    // The counter is raised before use, so the first call loads config1.ini and the second
    // config2.ini. Qt Test calls init() for each data row too, so rows don't share a file either.
    configFilePath = QDir::temp().filePath(QStringLiteral("config%1.ini").arg(++m_files));
    Settings::instance()->load(configFilePath, true);
    m_hotkeys = std::make_unique<HotkeyRegistry>();
    m_hotkeys->load();
    m_window = new QWidget;
    new QVBoxLayout(m_window);
}

// The bindings go first, while the editors in the window still exist. The registry goes last,
// after the editors that share its hotkeys.
void TestSettingBinder::cleanup()
{
    SettingBinder::options.clear();
    delete m_window;
    m_hotkeys.reset();
}

// applyAll() corrects what doesn't fit the widget and stores the result: 50 in a range of 1 to 10
// becomes 10, and 5, whose entry is disabled, gives way to the first entry, 3.
void TestSettingBinder::correctsStoredValues()
{
    QSpinBox number;
    SettingBinder::bindNumber(keys::snipMaxAreas, 1, 10, false, &number, nullptr);
    QComboBox combo;
    SettingBinder::bindCombo(
        keys::snipDefaultShape, {0, 1, 4}, [](const QVariant &value) { return "Shape " + value.toString(); }, &combo,
        nullptr);
    QComboBox disabled;
    SettingBinder::bindCombo(
        keys::updateProxyType, {3, 5}, [](const QVariant &value) { return value.toString(); }, &disabled, nullptr);
    // A combo box has a QStandardItemModel unless it is given another, hence the cast. Without
    // flags the entry for 5 is still listed but disabled, which must be so before the value is
    // applied.
    qobject_cast<QStandardItemModel *>(disabled.model())->item(1)->setFlags({});

    Settings::instance()->setValue(keys::snipMaxAreas, 50);
    // The string has to match the number 4 in the list. The entry is found by its value, not by
    // its row, which is 2.
    Settings::instance()->setValue(keys::snipDefaultShape, "4"); // as it comes from the file
    Settings::instance()->setValue(keys::updateProxyType, 5);
    SettingBinder::applyAll({});
    QCOMPARE(SettingBinder::applyPhase, 2);
    QCOMPARE(number.value(), 10);
    QCOMPARE(stored(keys::snipMaxAreas).toInt(), 10);
    QCOMPARE(combo.currentText(), "Shape 4");
    QCOMPARE(disabled.currentIndex(), 0);
    QCOMPARE(stored(keys::updateProxyType).toInt(), 3);
}

void TestSettingBinder::writesBack()
{
    int changes = 0;
    QCheckBox box;
    QPushButton reset;
    SettingBinder::bindBoolInverted(keys::interfaceReeditEraser, &box, &reset, SettingBinder::acceptAll,
                                    [&] { ++changes; });
    // An unchecked box stands for true here, so checking it stores false.
    box.click();
    QCOMPARE(stored(keys::interfaceReeditEraser), QVariant(false));
    QCOMPARE(changes, 1);
    reset.click();
    QCOMPARE(stored(keys::interfaceReeditEraser), QVariant(true));
    QVERIFY(!box.isChecked());
    QCOMPARE(changes, 3); // the change comes back from the settings once more

    QSpinBox late;
    // With true as the fourth argument the value is written when editing ends, not at each step:
    // after stepUp() the box holds 21 while the settings still hold 20. Stepping from code doesn't
    // end an edit, so the signal is emitted by hand.
    SettingBinder::bindNumber(keys::snipMaxRecords, 0, 99, true, &late, nullptr);
    SettingBinder::applyAll({});
    late.stepUp();
    QCOMPARE(stored(keys::snipMaxRecords).toInt(), 20);
    emit late.editingFinished();
    QCOMPARE(stored(keys::snipMaxRecords).toInt(), 21);
}

// When the callback refuses while values are applied, false is stored but the box stays checked,
// so the two may differ after a refusal.
void TestSettingBinder::refusedSwitch()
{
    QCheckBox box;
    box.setChecked(true);
    SettingBinder::bindBool(keys::snipShowTips, &box, nullptr, refuseAll);
    SettingBinder::applyAll({});
    QVERIFY(box.isChecked());
    QCOMPARE(stored(keys::snipShowTips), QVariant(false));
}

// Qt can ignore setChecked(false) on the checked button of an exclusive group, and radio buttons
// are exclusive by default. The binding must uncheck this one nevertheless.
void TestSettingBinder::unchecksRadioButton()
{
    QRadioButton alone;
    alone.setChecked(true);
    SettingBinder::bindBool<QAbstractButton>(keys::snipShowTips, &alone, nullptr);
    Settings::instance()->setValue(keys::snipShowTips, false);
    QVERIFY(!alone.isChecked());
}

void TestSettingBinder::rebindingInsideCallback()
{
    QCheckBox box;
    bool wasCalled = false;
    SettingBinder::bindBool(
        keys::snipShowTips, &box, nullptr,
        [&, payload = QString("kept")](const QVariant &) {
            // Removes the binding whose callback is running. The captured text must outlive this
            // call, and the second callback must still be run afterwards, so neither may depend on
            // the entry that is removed here.
            SettingBinder::unbind(keys::snipShowTips);
            return payload == "kept";
        },
        [&, payload = QString("kept")] { wasCalled = payload == "kept"; });
    QVERIFY(SettingBinder::setValue(keys::snipShowTips, false));
    QVERIFY(wasCalled);
}

void TestSettingBinder::bindsOnce()
{
    QCheckBox first, second;
    // The first binding of a key wins. A second one and one for an unknown key are turned down
    // with false, and the caller has to notice that.
    QVERIFY(SettingBinder::addOption(keys::snipShowTips, {&first, SettingBinder::Option::Bool}));
    QVERIFY(!SettingBinder::addOption(keys::snipShowTips, {&second, SettingBinder::Option::Bool}));
    QVERIFY(!SettingBinder::addOption("Snip/unknown", {&second, SettingBinder::Option::Bool}));
    // True means here that nothing was refused, not that a value was written.
    QVERIFY(SettingBinder::setValue(keys::snipHide1x1, false)); // nothing bound: nothing stored
    QCOMPARE(stored(keys::snipHide1x1), QVariant(true));
}

void TestSettingBinder::fontText()
{
    QPushButton button;
    SettingBinder::bindFont(keys::pasteTextFont, &button, nullptr);
    // The stored form of a font is a list of fields separated by commas, of which the button shows
    // family and size.
    QVERIFY(SettingBinder::setValue(keys::pasteTextFont, QFont("Monospace", 13).toString()));
    QCOMPARE(button.text(), "Monospace, 13");
    // Not a font, so the call returns false and the button keeps showing the last good one.
    QVERIFY(!SettingBinder::setValue(keys::pasteTextFont, "a,b,c,d"));
    QCOMPARE(button.text(), "Monospace, 13");
}

void TestSettingBinder::hidesSecrets()
{
    QLineEdit open, secret;
    secret.setEchoMode(QLineEdit::Password);
    // The limit itself is refused: "abc" with 3 characters fails, "hidden" with 6 passes.
    const auto isLong = [](const QString &text) { return text.size() > 3; };
    SettingBinder::bindText(keys::updateServerUsername, &open, isLong, nullptr);
    SettingBinder::bindText(keys::updateServerPassword, &secret, isLong, nullptr);
    Settings::instance()->setValue(keys::updateServerUsername, "somebody");
    Settings::instance()->setValue(keys::updateServerPassword, "hidden");
    QCOMPARE(open.toolTip(), "somebody");
    QCOMPARE(secret.text(), "hidden");
    QCOMPARE(secret.toolTip(), "");

    open.setText("abc"); // refused: red, but stored
    QVERIFY(open.styleSheet().contains("red"));
    QCOMPARE(stored(keys::updateServerUsername).toString(), "abc");
}

void TestSettingBinder::mouseAction()
{
    MouseActionEdit edit;
    edit.setup(MouseActionPart::Modifier1 | MouseActionPart::Modifier2);
    // The second setup() adds no box: two remain, and they hold the modifiers.
    edit.setup(MouseActionPart::Action);
    SettingBinder::bindMouseAction(keys::hotkeyModKeyForSuperSnip, &edit, nullptr);
    SettingBinder::applyAll({});
    QCOMPARE(edit.count(), 2);
    QCOMPARE(edit.comboBox(0)->currentText() + edit.comboBox(1)->currentText(), "ShiftWin");
    QVERIFY(!(edit.comboBox(0)->model()->index(3, 0).flags() & Qt::ItemIsEnabled)); // not Win twice

    edit.comboBox(0)->setCurrentIndex(1);
    // Qt emits activated() for a choice by the user, not for setCurrentIndex(), so the signal is
    // sent by hand to have the choice stored.
    emit edit.comboBox(0)->activated(1);
    QCOMPARE(stored(keys::hotkeyModKeyForSuperSnip).toInt(), 14);       // Ctrl and Win
    // Written past the editor, whose lists rule out such a pair. The binding corrects it to 0 in
    // the settings too.
    Settings::instance()->setValue(keys::hotkeyModKeyForSuperSnip, 12); // Ctrl twice
    QCOMPARE(stored(keys::hotkeyModKeyForSuperSnip).toInt(), 0);
}

void TestSettingBinder::nameInFolderPattern_data()
{
    QTest::addColumn<QString>("pattern");
    // Index of the slash before the file name, 0 if there is no folder at all, or -1 if there is
    // no file name.
    QTest::addColumn<int>("start");

    QTest::newRow("empty") << "" << -1;
    QTest::newRow("no date") << "/home/me/a.png" << 8;
    // The slash inside the brackets belongs to a variable and doesn't separate folders, so the one
    // at 12 counts.
    QTest::newRow("variables") << "/home/%USER%/%[a/]title%_100%%.png" << 12;
    QTest::newRow("mere name") << "a.png" << 0;
    QTest::newRow("mere folder") << "/home/me/" << -1;
    QTest::newRow("date") << "/home/me/a_$yyyy$.png" << 8;
    // A folder that contains a date belongs to the pattern. The name therefore starts at 5, before
    // the first date, and not at the last slash, at 12.
    QTest::newRow("date folder") << "/home/$yyyy$/$MM$.png" << 5;
    // A doubled dollar sign is a literal one and opens no date, so the search goes on to the slash
    // at 10.
    QTest::newRow("escaped") << "/home/$$me/$yyyy$.png" << 10;
    QTest::newRow("date first") << "$yyyy$.png" << 0;
    // The dollar sign at the end has no partner and nothing behind it; it must neither open a date
    // nor lead past the end.
    QTest::newRow("last character") << "/home/a$" << 5;
}

void TestSettingBinder::nameInFolderPattern()
{
    QFETCH(QString, pattern);
    QFETCH(int, start);
    QCOMPARE(fileNamePatternStart(pattern), start);
}

void TestSettingBinder::browseForFolder()
{
    // Both characters have a meaning in patterns, so the chosen folder must come back with each of
    // them doubled, while the name behind it stays as it was.
    const QString folder = QDir::temp().filePath("100% $5");
    QVERIFY(QDir().mkpath(folder));
    QLineEdit edit;
    QPushButton browse;
    SettingBinder::bindPath(keys::outputQuickSavePath, &edit, true, true,
                            PathValidation::Pattern | PathValidation::ImageFileName, &browse, {}, nullptr, nullptr);
    SettingBinder::applyAll({});
    const auto chooseFolder = [&] {
        // The click below doesn't return until the dialog is closed. The timer is therefore
        // started first and fires in the event loop of the dialog.
        QTimer::singleShot(0, this, [&] {
            auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
            QVERIFY(dialog);
            dialog->selectFile(folder);
            dialog->findChild<QLineEdit *>("fileNameEdit")->setText(folder);
            // done() is protected in QFileDialog but public in QDialog. The cast makes it
            // callable, and being virtual it still runs the version of the file dialog.
            static_cast<QDialog *>(dialog)->done(QDialog::Accepted);
        });
        browse.click();
        return stored(keys::outputQuickSavePath).toString();
    };
    const QString chosen = QDir::temp().filePath("100%% $$5");
    QCOMPARE(chooseFolder(), chosen + "/Corvella_$yyyy-MM-dd_HH-mm-ss$.png");
    // This name has no slash before it, so one must be put between folder and name.
    edit.setText("$yyyy$.png");
    QCOMPARE(chooseFolder(), chosen + "/$yyyy$.png");
    QCOMPARE(edit.styleSheet(), "");

    edit.setText("/tmp/$yyyy$"); // no image name
    QVERIFY(edit.styleSheet().contains("red"));
}

ShortcutEdit *TestSettingBinder::addHotkey(const QString &id)
{
    auto *edit = new ShortcutEdit(m_window);
    m_window->layout()->addWidget(edit);
    edit->share(m_hotkeys->hotkey(id));
    SettingBinder::bindShortcut(hotkeyKey(id), edit, nullptr);
    return edit;
}

void TestSettingBinder::recordsHotkey_data()
{
    QTest::addColumn<QString>("keys"); // as xdotool calls them
    QTest::addColumn<QString>("text");

    QTest::newRow("named alike") << "ctrl+F8"
                                 << "Ctrl+F8";
    // The X name of a key and the text that Qt shows for it may differ, so both are given.
    QTest::newRow("named apart") << "ctrl+Delete"
                                 << "Ctrl+Del";
    QTest::newRow("punctuation") << "ctrl+comma"
                                 << "Ctrl+,";
    // Shift may turn the 1 into another character, yet the text must name the key itself.
    QTest::newRow("shifted") << "ctrl+alt+shift+1"
                             << "Ctrl+Alt+Shift+1";
}

void TestSettingBinder::recordsHotkey()
{
    QFETCH(QString, keys);
    QFETCH(QString, text);

    ShortcutEdit *edit = addHotkey("paste");
    const auto hotkey = m_hotkeys->hotkey("paste");
    QCOMPARE(edit->text(), "F3");
    QVERIFY(hotkey->isBound());

    m_window->show();
    // Without the keyboard the window would miss the key presses, and the comparison below would
    // time out.
    QVERIFY(waitForKeyboard(*m_window));
    edit->setFocus();
    press(keys);
    QTRY_COMPARE(edit->text(), text);
    QVERIFY(hotkey->isBound());
    QCOMPARE(edit->nativeCode, 0);
    QVERIFY(stored(hotkeyKey("paste")).toString().contains(", "));
    QCOMPARE(m_hotkeys->hotkeyText("paste"), text);

    // The next start reads it from the file, and no editor is needed.
    Settings::instance()->dump();
    // Unbound before the editor is deleted, so that applyAll() doesn't reach for a widget that is
    // gone.
    SettingBinder::unbind(hotkeyKey("paste"));
    delete edit;
    SettingBinder::applyAll(configFilePath);
    m_hotkeys->load();
    QSignalSpy activated(m_hotkeys.get(), &HotkeyRegistry::activated);
    press(keys);
    // The key must work from the stored text alone, and a single press must count once.
    QTRY_COMPARE(activated.size(), 1);
    QCOMPARE(activated.first().first().toString(), "paste");

    edit = addHotkey("paste");
    QCOMPARE(edit->text(), text);
    edit->setFocus();
    press("BackSpace");
    QTRY_COMPARE(stored(hotkeyKey("paste")).toString(), "");
    QVERIFY(!hotkey->isBound());
    press(keys);
    QTRY_COMPARE(edit->text(), text);
    edit->findChild<QLineEdit *>()->clear(); // the clear button
    QCOMPARE(stored(hotkeyKey("paste")).toString(), "");
    QVERIFY(!hotkey->isBound());
}

void TestSettingBinder::defaultTakesKeyOver()
{
    // Only "snip" has an editor; "paste" is changed through the settings and the registry. Both
    // want F1 in the end, and resetting "snip" to its built-in F1 must take the key from "paste".
    addHotkey("snip");
    const auto snip = m_hotkeys->hotkey("snip");
    const auto paste = m_hotkeys->hotkey("paste");
    Settings::instance()->setValue(hotkeyKey("snip"), "F5");
    Settings::instance()->setValue(hotkeyKey("paste"), "F1");
    QVERIFY(snip->isBound() && paste->isBound());
    QVERIFY(SettingBinder::resetToDefault(hotkeyKey("snip")));
    QVERIFY(snip->isBound() && !paste->isBound());
    QCOMPARE(m_hotkeys->failedHotkeyTexts(), QStringList("F1"));

    // Also when the hotkey shows its built-in key already, in vain
    SettingBinder::setValue(hotkeyKey("snip"), "F5");
    Settings::instance()->setValue(hotkeyKey("paste"), "F6");
    // Going through F6 makes this a real change, because F1 was already stored for "paste". It now
    // gets the key that "snip" has just left.
    Settings::instance()->setValue(hotkeyKey("paste"), "F1");
    SettingBinder::setValue(hotkeyKey("snip"), "F1");
    QVERIFY(paste->isBound() && !snip->isBound());
    QVERIFY(SettingBinder::resetToDefault(hotkeyKey("snip")));
    QVERIFY(snip->isBound() && !paste->isBound());
}

// Widgets bound after the values were set are only shown the corrected value: the box displays 10
// while 50 stays stored. applyAll(), in contrast, would write the 10 back.
void TestSettingBinder::showsLateWidgets()
{
    Settings::instance()->setValue(keys::snipMaxAreas, 50);
    Settings::instance()->setValue(keys::snipDefaultShape, 9);
    // Created after the two values are set, so their own signals don't count.
    QSignalSpy updated(Settings::instance(), &Settings::settingUpdated);
    bool isFollowed = false;
    QSpinBox number;
    SettingBinder::bindNumber(keys::snipMaxAreas, 1, 10, false, &number, nullptr, SettingBinder::acceptAll,
                              [&] { isFollowed = true; });
    QComboBox combo;
    SettingBinder::bindCombo(
        keys::snipDefaultShape, {1, 2}, [](const QVariant &value) { return value.toString(); }, &combo, nullptr);
    SettingBinder::showBound();
    QCOMPARE(number.value(), 10);
    QVERIFY(isFollowed);
    QCOMPARE(stored(keys::snipMaxAreas).toInt(), 50); // opening a window changes nothing
    QCOMPARE(stored(keys::snipDefaultShape).toInt(), 9);
    QVERIFY(updated.isEmpty());
    number.setValue(7);
    QCOMPARE(stored(keys::snipMaxAreas).toInt(), 7);
}

QTEST_MAIN(TestSettingBinder)
#include "tst_settingbinder.moc"
