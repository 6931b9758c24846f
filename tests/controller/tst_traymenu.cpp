/*
 * Builds the tray menu from settings, hotkeys and image groups and compares it with what a user
 * should read in it. The menu asks for groups and images through signals, which the test answers
 * from its members, so a test changes these and calls updateContent to see the effect. Entries are
 * found by their text and triggered, and spies catch the resulting commands. Each test gets a new
 * menu, but the settings are shared, so init resets those that would disturb the next test.
 */
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/menus.h"
#include "support/testsettings.h"
#include "support/updateserver.h"
#include "ui/widgets/cvmenu.h"
#include "updater/updatechecker.h"

#include <QContextMenuEvent>
#include <QDesktopServices>
#include <QDir>
#include <QProcess>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>
#include <QUrl>

namespace {

// The entries as a user reads them, with "-" for a separator, and of a sub-menu its entries in brackets.
QString textOf(const QMenu *menu)
{
    QStringList texts;
    for (const QAction *action : menu->actions()) {
        QString text = action->isSeparator() ? "-" : action->text();
        if (action->isChecked())
            text += '*';
        if (action->menu())
            text += '[' + textOf(action->menu()) + ']';
        texts << text;
    }
    return texts.join('|');
}

// The first entry that begins with the text is taken, so a count or a shortened name doesn't
// matter. Sub-menus aren't searched, and nullptr means that there is none.
QAction *entry(const QMenu *menu, const QString &text)
{
    for (QAction *action : menu->actions()) {
        if (action->text().startsWith(text))
            return action;
    }
    return nullptr;
}

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }

} // namespace

// Lets a QVariant hold the type, which is how a QSignalSpy keeps the arguments it has recorded.
Q_DECLARE_METATYPE(CommandLine)

// Takes the place of the program that opens files.
class UrlCatcher : public QObject
{
    Q_OBJECT

public:
    QUrl url;

public slots:
    // QDesktopServices calls this by its name, so it has to be a slot with this signature.
    void open(const QUrl &opened) { url = opened; }
};

class TestTrayMenu : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        Settings::instance()->addDefault(keys::config, "config.ini");
        initTestSettings(QDir::tempPath());
    }
    void init();
    void cleanup() { delete m_menu; }

    void offersTheCommands();
    void offersTheHotkeysOnDemand();
    void keepsTypedTexts();
    void removesGroupAfterTheMenu();
    void opensConfigFileAnywhere();
    void checksForUpdatesOnce();

private:
    HotkeyRegistry m_hotkeys;
    TrayMenu *m_menu = nullptr;
    QList<ImageGroupInfo> m_groups;
    TrayMenu::PinnedImages m_images;
};

void TestTrayMenu::init()
{
    for (const SettingKey &key : {keys::autoBackup, keys::miscDevMode, keys::hotkeyAll, keys::config})
        Settings::instance()->reset(key);
    m_groups = {{"Work", 2, true}};
    m_images = {};
    m_menu = new TrayMenu(m_hotkeys);
    // The slot fills the list that the menu has passed by reference, so it has to run before the
    // signal returns. It reads m_groups at that time, and later changes to the member are seen by
    // the next updateContent.
    connect(m_menu, &TrayMenu::requestImageGroupsInfo, this,
            [this](QList<ImageGroupInfo> &groups) { groups = m_groups; });
    connect(m_menu, &TrayMenu::requestPinnedImages, this,
            [this](TrayMenu::PinnedImages &images) { images = m_images; });
}

void TestTrayMenu::offersTheCommands()
{
    m_menu->updateContent();
    QCOMPARE(textOf(m_menu), "Snip|Paste|Clear snip history|-|Disable hotkeys|-|"
                             "Image groups[Work (2)*|-|New group...|-|Group manager...]|Hide images|-|"
                             "Preferences...|Help|Check for updates|-|Exit");

    // An empty group brings the entry that removes such groups. Hidden images turn "Hide" into
    // "Show", and the three outside the screen get an entry of their own.
    m_groups << ImageGroupInfo{"Home", 0, false};
    m_images = {.areShown = false, .offScreenCount = 3};
    set(keys::updateStatus, 1);
    m_menu->updateContent();
    QCOMPARE(textOf(m_menu),
             "Snip|Paste|Clear snip history|-|Disable hotkeys|-|"
             "Image groups[Work (2)*|Home (0)|-|Remove empty groups|New group...|-|Group manager...]|"
             "Move off-screen images back (3)|Show images|-|Preferences...|Help|New version available|-|Exit");

    QSignalSpy commands(m_menu, &TrayMenu::commandTriggered);
    entry(entry(m_menu, "Image groups")->menu(), "Home")->trigger();
    QCOMPARE(commands.size(), 1);
    const auto command = commands.first().first().value<CommandLine>();
    // The index is the position in the list that was handed over, so "Home" as the second group is
    // 1.
    QVERIFY(command.valid && command.mode == CmdMode::SwitchGroup && command.groupIndex == 1);

    set(keys::autoBackup, false);
    set(keys::updateStatus, 0);
    // A single group without name and images, together with the backup turned off, leaves no use
    // for these entries. The search for "mages" matches both "Images" and "images".
    m_groups = {{{}, 0, true}};
    m_menu->updateContent();
    QVERIFY(!textOf(m_menu).contains("mages")); // neither groups nor anything to hide
}

void TestTrayMenu::offersTheHotkeysOnDemand()
{
    const auto add = [](const QString &id, const QString &name, const QString &command) {
        set(hotkeyDataKey(id), QStringList{name, command, QString()});
    };
    // A hotkey without a name and one with a blank command are expected to add no entry. The third
    // is shown with each ampersand doubled, as a single one would mark a shortcut key, and its
    // command is trimmed.
    add("custom_0", "", "snip");
    add("custom_1", "Blank", "  ");
    add("custom_2", "My && own & key", " snip --full ");
    set(keys::hotkeyAll, QStringList{"snip", "toggle_hotkeys", "custom_0", "custom_1", "custom_2"});
    m_menu->enhanced = true;
    m_menu->updateContent();
    QVERIFY2(textOf(m_menu).startsWith("Snip|My &&&& own && key|-|Disable hotkeys"), qPrintable(textOf(m_menu)));
    QVERIFY(textOf(m_menu).endsWith("|-|Restart|Exit"));
    QVERIFY(!textOf(m_menu).contains("Hide images"));

    QSignalSpy commands(m_menu, &TrayMenu::commandTextTriggered);
    entry(m_menu, "My")->trigger();
    QCOMPARE(commands.first().first().toString(), "snip --full");

    // A held Shift key has the same effect, but not when it belongs to the hotkey that opens the menu.
    m_menu->enhanced = false;
    // The key is pressed in the X server itself, because an event sent to the menu wouldn't change
    // the state of the keyboard that it asks for.
    QCOMPARE(QProcess::execute("xdotool", {"keydown", "shift"}), 0);
    m_menu->updateContent();
    QVERIFY(entry(m_menu, "Restart"));
    // The content is built anew as the menu opens, while Shift is still down, so this tells a menu
    // opened by command from the plain update above.
    connect(m_menu, &QMenu::aboutToShow, m_menu, &TrayMenu::updateContent);
    m_menu->popupForCommand(false);
    QTRY_VERIFY(m_menu->isVisible());
    // Released before the last check, which would otherwise leave the key pressed for other tests
    // when it fails.
    QCOMPARE(QProcess::execute("xdotool", {"keyup", "shift"}), 0);
    QVERIFY(!entry(m_menu, "Restart"));
}

void TestTrayMenu::keepsTypedTexts()
{
    // "%2" would be taken for a placeholder if the name were filled in before the count, and the
    // ampersands have to be doubled to be seen.
    m_groups = {{"R%2D & R&D", 3, false}};
    m_menu->updateContent();
    QCOMPARE(entry(m_menu, "Image groups")->menu()->actions().first()->text(), "R%2D && R&&D (3)");
}

// The tray menu is built anew while the small menu of a group is open.
void TestTrayMenu::removesGroupAfterTheMenu()
{
    m_groups << ImageGroupInfo{"Home", 1, false};
    m_menu->updateContent();
    connect(m_menu, &QMenu::aboutToShow, m_menu, &TrayMenu::updateContent);
    m_menu->popup({100, 100});
    QTRY_COMPARE(QGuiApplication::focusWindow(), m_menu->windowHandle()); // it would come before the other menus
    QMenu *groups = entry(m_menu, "Image groups")->menu();
    groups->popup({300, 100});

    QSignalSpy commands(m_menu, &TrayMenu::commandTriggered);
    // Set up before the event is sent, so that it runs even if the handler doesn't return until
    // the small menu closes.
    QTimer::singleShot(200, this, [this] {
        auto *actions = qobject_cast<QMenu *>(QApplication::activePopupWidget());
        QVERIFY(actions);
        const QAction *remove = entry(actions, "Remove");
        QVERIFY(remove);
        // Replaces the entries under the open small menu. It has to survive this, and its entry
        // must still mean the group it was opened for.
        m_menu->updateContent();
        clickEntry(actions, remove);
    });
    // The groups come first in the sub-menu, so its entry 1 is "Home", which is also the group
    // index expected below.
    const QPoint pos = groups->actionGeometry(groups->actions().at(1)).center();
    QContextMenuEvent event(QContextMenuEvent::Mouse, pos, groups->mapToGlobal(pos));
    QApplication::sendEvent(groups, &event);
    QVERIFY(commands.isEmpty()); // not inside the menu's event
    QTRY_COMPARE(commands.size(), 1);
    const auto command = commands.first().first().value<CommandLine>();
    QVERIFY(command.mode == CmdMode::RemoveGroup && command.groupIndex == 1);
    // Choosing the entry closes the tray menu as well, not just the small one.
    QVERIFY(!m_menu->isVisible());
}

void TestTrayMenu::opensConfigFileAnywhere()
{
    // The file is created with an absolute path in the temporary folder, so the entry has to use
    // the path from the settings as it is.
    QFile file(QDir::temp().filePath("far.ini"));
    QVERIFY(file.open(QFile::WriteOnly));
    set(keys::config, file.fileName());
    set(keys::miscDevMode, true);
    m_menu->updateContent();
    const QMenu *developer = entry(m_menu, "Developer")->menu();
    QVERIFY(developer);
    QCOMPARE(textOf(developer), "Open config file");
    UrlCatcher catcher;
    QDesktopServices::setUrlHandler("file", &catcher, "open");
    developer->actions().first()->trigger();
    // Removed before the comparison, which returns on failure and would leave the handler pointing
    // to a destroyed object.
    QDesktopServices::unsetUrlHandler("file");
    QCOMPARE(catcher.url, QUrl::fromLocalFile(file.fileName()));
}

// The menu stays open meanwhile.
void TestTrayMenu::checksForUpdatesOnce()
{
    HttpServer server;
    // The answer comes after 100 ms, so the state in between can be seen. Version 99 stands for
    // one newer than the running program.
    server.respond = [&server](const HttpRequest &) {
        return HttpResponse{.body = feedOf({{"99", server.url().toString()}}), .delayMs = 100};
    };
    UpdateChecker::instance()->feedUrls = {server.url()};
    m_menu->updateContent();
    UpdateChecker::instance()->checkForUpdatesSilent();
    // The content isn't updated again from here on, so the entry itself has to follow the check.
    // It is disabled meanwhile, which prevents a second check.
    QVERIFY(!entry(m_menu, "Checking for updates...")->isEnabled());
    QTRY_VERIFY(entry(m_menu, "New version available"));
    QVERIFY(entry(m_menu, "New version available")->isEnabled());
}

QTEST_MAIN(TestTrayMenu)
#include "tst_traymenu.moc"
