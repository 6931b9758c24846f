/*
 * Operates the hotkey and command pages of the preferences like a user, with keys sent through the
 * X server, and compares the rows shown, the stored settings and the registered hotkeys. For each
 * test, init() resets the settings concerned and builds a new registry and dialog. A test then
 * calls showPage(), on which rows() and shownNames() depend. Changes are tried in both directions:
 * from the page into the settings, and from the settings into a page that is already open.
 */
#include "binding/settingbinder.h"
#include "hotkey/hotkeyregistry.h"
#include "hotkey/shortcutedit.h"
#include "preferences/commanddialog.h"
#include "preferences/hotkeyrow.h"
#include "preferences/optionsdialog.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "support/testsettings.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonObject>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QPlainTextEdit>
#include <QPointer>
#include <QProcess>
#include <QPushButton>
#include <QSignalSpy>
#include <QTabBar>
#include <QTabWidget>
#include <QTest>
#include <QTimer>
#include <QTranslator>

namespace {

// The key goes to whatever has the keyboard, and a registered hotkey is triggered by it too. A
// failed check leaves only this function, not the test that called it.
void press(const QString &keys) { QCOMPARE(QProcess::execute("xdotool", {"key", keys}), 0); }

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }
QVariant setting(const QString &key) { return Settings::instance()->value(key); }

// The dialog must not be null, so callers check the result of openDialog() first.
void fillIn(CommandDialog *dialog, const QString &name, const QString &command)
{
    dialog->findChild<QLineEdit *>("le_name")->setText(name);
    dialog->findChild<QPlainTextEdit *>("le_command")->setPlainText(command);
    dialog->findChild<QPushButton *>("pb_ok")->click();
}

// An entry as it is stored in the list of commands. An empty key means that the command has none.
QJsonObject command(const QString &name, const QString &text, const QString &key)
{
    return {{"name", name}, {"command", text}, {"key", key}};
}

} // namespace

// The pages of the preferences for hotkeys and for commands, on a real X server.
class TestHotkeyPages : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void ordersFocus();
    void recordsHotkeys();
    void addsAndRemovesHotkeys();
    void followsHotkeysOfTheFile();
    void keepsTranslatableNames();
    void recordsKeysOfCommands();
    void followsCommandsOfTheFile();
    void limitsCommands();

private:
    void showPage(int index);
    // Looks at the page last chosen by showPage(), which must have been called before.
    QList<HotkeyRow *> rows() const { return m_page->findChildren<HotkeyRow *>(); }
    QStringList shownNames() const;
    CommandDialog *openDialog(QAbstractButton *button);
    static bool isAccepted(const HotkeyRow *row);

    // Declared before the window, which is given a reference to it and so has to be destroyed
    // first.
    std::unique_ptr<HotkeyRegistry> m_hotkeys;
    std::unique_ptr<OptionsDialog> m_window;
    // Belongs to m_window and is valid only until cleanup() destroys that.
    QWidget *m_page = nullptr;
};

void TestHotkeyPages::initTestCase()
{
    Settings::instance()->addDefault(keys::config, "config.ini");
    Settings::instance()->addDefault(keys::logLevel, 2);
    initTestSettings(QDir::tempPath());
    connect(Settings::instance(), &Settings::settingUpdated, SettingBinder::instance(),
            &SettingBinder::onSettingUpdated);
}

void TestHotkeyPages::init()
{
    // Hotkeys and commands left by the test before would otherwise change the rows that the next
    // one counts on. This has to happen before the registry loads them.
    for (const QString &key : std::as_const(Settings::instance()->keys)) {
        if (key.startsWith("Hotkey/") || key == keys::outputCommands)
            Settings::instance()->reset(key);
    }
    m_hotkeys = std::make_unique<HotkeyRegistry>();
    m_hotkeys->load();
    m_window = std::make_unique<OptionsDialog>(*m_hotkeys);
    m_window->show();
    // xdotool types into the window that has the keyboard, so without it the keys would go
    // elsewhere.
    QVERIFY(waitForKeyboard(*m_window));
}

void TestHotkeyPages::cleanup()
{
    m_window.reset();
    m_hotkeys.reset();
}

void TestHotkeyPages::showPage(int index)
{
    auto *pages = m_window->findChild<QTabWidget *>("tw_hotkey");
    m_window->findChild<QTabWidget *>("tw_options")->setCurrentWidget(pages->parentWidget());
    pages->setCurrentIndex(index);
    m_page = pages->currentWidget();
    // The page counts as ready only when it is visible and no graphics effect is left on it.
    QTRY_VERIFY(m_page->isVisible() && !m_page->graphicsEffect());
}

QStringList TestHotkeyPages::shownNames() const
{
    QStringList names;
    for (const HotkeyRow *row : rows())
        names << row->findChild<QLabel *>()->text();
    return names;
}

// Returns null unless there is exactly one dialog. One that is still being closed counts as well,
// so a test that opens a second dialog has to wait until the first is gone.
CommandDialog *TestHotkeyPages::openDialog(QAbstractButton *button)
{
    button->click();
    button->click(); // doesn't open a second one
    const QList<CommandDialog *> dialogs = m_window->findChildren<CommandDialog *>();
    return dialogs.size() == 1 ? dialogs.first() : nullptr;
}

// Shown by the icon beside the key
bool TestHotkeyPages::isAccepted(const HotkeyRow *row)
{
    const QImage icon = row->edit->findChild<QLabel *>()->pixmap(Qt::ReturnByValue).toImage();
    int green = 0;
    int red = 0;
    for (int y = 0; y < icon.height(); ++y) {
        for (int x = 0; x < icon.width(); ++x) {
            // Every pixel adds its opacity to one side, so transparent ones don't count. A pixel
            // with green 150, red 40 and alpha 200 adds 200 to green; equal parts go to red. An
            // empty icon leaves both at 0 and isn't accepted.
            const QColor color = icon.pixelColor(x, y);
            (color.green() > color.red() ? green : red) += color.alpha();
        }
    }
    return green > red;
}

// From the titles of the pages to those of the inner ones and then from row to row
void TestHotkeyPages::ordersFocus()
{
    showPage(0);
    m_window->findChild<QTabWidget *>("tw_options")->tabBar()->setFocus();
    const QWidget *expected[]{m_window->findChild<QTabWidget *>("tw_hotkey")->tabBar(),
                              rows().first()->findChild<QPushButton *>(), rows().first()->edit};
    for (const QWidget *widget : expected) {
        press("Tab");
        // The key takes its way through the X server, so the focus moves some time after press()
        // has returned.
        QTRY_COMPARE(m_window->focusWidget(), widget);
    }
}

void TestHotkeyPages::recordsHotkeys()
{
    showPage(0);
    QSignalSpy activated(m_hotkeys.get(), &HotkeyRegistry::activated);
    ShortcutEdit *edit = rows().at(2)->edit;
    QCOMPARE(edit->text(), "F3");
    edit->setFocus();
    // A key that is taken is shown all the same, and only the tool tip says that it can't be used.
    press("F1"); // that of another row
    QTRY_COMPARE(edit->text(), "F1");
    QTRY_VERIFY(edit->findChild<QLabel *>()->toolTip().contains("in use"));
    press("ctrl+F9");
    QTRY_COMPARE(edit->text(), "Ctrl+F9");
    QTRY_VERIFY(m_hotkeys->hotkey("paste")->isBound());
    // Typing a key into the field must record it and not set off the hotkey.
    QVERIFY(activated.isEmpty());

    // With the focus away from the field, the same key is no longer recorded and has to act as a
    // hotkey.
    m_window->findChild<QPushButton *>("pb_addHotkey")->setFocus();
    press("ctrl+F9");
    QTRY_COMPARE(activated.size(), 1);
    QCOMPARE(activated.first().first().toString(), "paste");
    QVERIFY(storedKeys(setting(hotkeyKey("paste")).toString())[0].key() == Qt::Key_F9);
}

void TestHotkeyPages::addsAndRemovesHotkeys()
{
    showPage(0);
    const int height = m_window->height();
    const QStringList former = setting(keys::hotkeyAll).toStringList();
    CommandDialog *dialog = openDialog(m_window->findChild<QPushButton *>("pb_addHotkey"));
    QVERIFY(dialog);
    // The spaces at both ends are there to be removed: the command is compared without them below.
    fillIn(dialog, "Save all", " snip --full -o quick-save ");
    QTRY_COMPARE(rows().size(), former.size() + 1);
    QCOMPARE(shownNames().last(), "Save all:");
    QCOMPARE(setting(keys::hotkeyAll).toStringList(), former + QStringList("custom_0"));
    QTRY_VERIFY(m_window->height() > height);

    m_window->activateWindow();
    m_window->findChild<QPushButton *>("pb_addHotkey")->setFocus();
    press("shift+Tab"); // to the key of the new one
    press("ctrl+F7");
    QTRY_VERIFY(m_hotkeys->hotkey("custom_0")->isBound());
    QCOMPARE(m_hotkeys->hotkey("custom_0")->command, "snip --full -o quick-save");

    QTRY_VERIFY(!m_window->findChild<CommandDialog *>());
    dialog = openDialog(rows().last()->findChild<QPushButton *>());
    QVERIFY(dialog);
    // Set up before the click on Remove, as that may not return until the question is answered.
    // The timer then fires while the message box is open and confirms it.
    QTimer::singleShot(0, dialog, [dialog] { dialog->findChild<QMessageBox *>()->button(QMessageBox::Yes)->click(); });
    const int heightWithRow = m_window->height();
    dialog->findChild<QPushButton *>("pb_remove")->click();
    QTRY_COMPARE(rows().size(), former.size());
    QCOMPARE(setting(keys::hotkeyAll).toStringList(), former);
    // Removing takes the key out of the settings too, not just the name out of the list.
    QCOMPARE(setting(hotkeyKey("custom_0")).toString(), "");
    QTRY_VERIFY(m_window->height() < heightWithRow);
}

void TestHotkeyPages::followsHotkeysOfTheFile()
{
    showPage(0);
    // Becomes null if the row is deleted, which shows below whether the page kept the row or built
    // a new one.
    const QPointer<HotkeyRow> paste = rows().at(2);
    set(keys::hotkeyAll, QStringList{"snip", "paste", "switch_groups"});
    set(hotkeyDataKey("paste"), QStringList{"Mine", "paste", ""});
    set(hotkeyKey("paste"), "F8");
    QTRY_COMPARE(shownNames(), (QStringList{"Snip:", "Mine:", "Switch to another image group:"}));
    QVERIFY(paste); // somebody may be typing there
    QCOMPARE(paste->edit->text(), "F8");
    set(keys::hotkeyAll, QStringList{"switch_groups", "snip"});
    QTRY_COMPARE(shownNames(), (QStringList{"Switch to another image group:", "Snip:"}));
}

void TestHotkeyPages::keepsTranslatableNames()
{
    class Translator : public QTranslator
    {
    public:
        // Without a loaded file the base class calls itself empty, and installing it wouldn't
        // announce a change of language.
        bool isEmpty() const override { return false; }
        QString translate(const char *context, const char *text, const char *, int) const override
        {
            const bool isMeant = !qstrcmp(context, "GlobalShortcutContainer") && !qstrcmp(text, "Paste");
            // A null string means that there is no translation, and the source text is shown.
            return isMeant ? "Einfügen" : QString();
        }
    } translator;
    QCoreApplication::installTranslator(&translator);
    m_window->retranslateUi();
    set(hotkeyDataKey("paste"), QStringList{"Paste", "paste", "", "Help"});
    showPage(0);
    QTRY_COMPARE(shownNames().at(2), "Einfügen:");
    CommandDialog *dialog = openDialog(rows().at(2)->findChild<QPushButton *>());
    QVERIFY(dialog);
    // The name is handed back just as it was shown, so it wasn't changed by the user. The settings
    // must keep the source text "Paste", or the name would stay German in every other language.
    fillIn(dialog, "Einfügen", "paste --clipboard");
    QCOMPARE(setting(hotkeyDataKey("paste")).toStringList(), (QStringList{"Paste", "paste --clipboard", "", "Help"}));
}

void TestHotkeyPages::recordsKeysOfCommands()
{
    set(keys::outputCommands, QJsonArray{command("One", "snip -o pin", "Ctrl+D"), command("Two", "none", "")});
    showPage(1);
    QVERIFY(isAccepted(rows().at(0)));
    rows().at(1)->edit->setFocus();
    // The first command has this key already. The second shows it but is marked, while the first
    // stays accepted.
    press("ctrl+d");
    QTRY_COMPARE(rows().at(1)->edit->text(), "Ctrl+D");
    QVERIFY(isAccepted(rows().at(0)) && !isAccepted(rows().at(1)));
    QVERIFY(!rows().at(1)->edit->findChild<QLabel *>()->toolTip().isEmpty());
    press("F1"); // a hotkey may have it too
    QTRY_VERIFY(isAccepted(rows().at(1)));
    QCOMPARE(setting(keys::outputCommands).toJsonArray(),
             (QJsonArray{command("One", "snip -o pin", "Ctrl+D"), command("Two", "none", "F1")}));
}

// What somebody else has stored meanwhile isn't written over.
void TestHotkeyPages::followsCommandsOfTheFile()
{
    showPage(1);
    set(keys::outputCommands, QJsonArray{command("Other", "none", "F2")});
    // Compared without waiting: the page has to follow before set() returns.
    QCOMPARE(shownNames(), QStringList("Other:"));
    CommandDialog *dialog = openDialog(m_window->findChild<QPushButton *>("pb_newActionCommand"));
    QVERIFY(dialog);
    fillIn(dialog, "New", "tool text");
    // The new command is added to the list as it is stored now, so the one that came from outside
    // is still there.
    QCOMPARE(setting(keys::outputCommands).toJsonArray(),
             (QJsonArray{command("Other", "none", "F2"), command("New", "tool text", "")}));
}

void TestHotkeyPages::limitsCommands()
{
    showPage(1);
    QJsonArray commands;
    // Nine commands leave room for one more. The tenth, added below, switches the button off.
    for (int i = 0; i < 9; ++i)
        commands << command(QString::number(i), "none", "");
    set(keys::outputCommands, commands);
    const auto *add = m_window->findChild<QPushButton *>("pb_newActionCommand");
    QVERIFY(add->isEnabled());
    m_window->addOutputCommand("Last", "none");
    QVERIFY(!add->isEnabled());
}

QTEST_MAIN(TestHotkeyPages)
#include "tst_hotkeypages.moc"
