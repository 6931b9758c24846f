/*
 * Opens the windows of the program in one language, switches to another and compares their texts
 * with those of windows made in the new language from the start. The texts are collected from the
 * widgets through their properties, models, tabs and actions, so a new widget is covered without
 * being listed here. OpenWindows holds the program while this happens and closes the windows at
 * its end. Two smaller tests check the names of keys and the translation of notices that scripts
 * ask for. The loaded translation is shared by the whole process, so each test loads the language
 * it needs first.
 */
#include "app/commandline.h"
#include "controller/corvella.h"
#include "dialogs/licensedialog.h"
#include "dialogs/namingrulesdialog.h"
#include "preferences/optionsdialog.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "support/testsettings.h"
#include "ui/theme/themer.h"
#include "updater/updaterdialog.h"
#include "utils/text/texthelpers.h"
#include "utils/text/translations.h"

#include <QAbstractItemView>
#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QJsonArray>
#include <QJsonObject>
#include <QMetaProperty>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>
#include <QTemporaryDir>
#include <QTest>

namespace {

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }

QStringList textsOf(const QAbstractItemModel &model)
{
    QStringList texts;
    // Without a parent index this reads the top level of a model, not the children of its rows.
    for (int row = 0; row < model.rowCount(); ++row) {
        for (int column = 0; column < model.columnCount(); ++column)
            texts << model.index(row, column).data().toString();
    }
    return texts;
}

// All that the widget itself shows or could show
QStringList textsOf(const QWidget *widget)
{
    QStringList texts;
    // Titles, tooltips, labels and placeholders are all string properties, so the meta-object
    // finds them without knowing the class. The object name is one too, but no user sees it.
    for (int i = 0; i < widget->metaObject()->propertyCount(); ++i) {
        const QMetaProperty property = widget->metaObject()->property(i);
        if (property.typeId() == QMetaType::QString && qstrcmp(property.name(), "objectName") != 0)
            texts << property.read(widget).toString();
    }
    // The entries of a closed list aren't properties of the box, which has just its current text
    // as one.
    if (const auto *box = qobject_cast<const QComboBox *>(widget))
        texts << textsOf(*box->model());
    if (const auto *view = qobject_cast<const QAbstractItemView *>(widget); view && view->model())
        texts << textsOf(*view->model());
    if (const auto *pages = qobject_cast<const QTabWidget *>(widget)) {
        for (int i = 0; i < pages->count(); ++i)
            texts << pages->tabText(i);
    }
    // The native form of a shortcut contains translated key names, so it can be left behind just
    // like a text.
    const QList<QAction *> actions = widget->actions();
    for (const QAction *action : actions)
        texts << action->text() << action->shortcut().toString(QKeySequence::NativeText);
    texts.removeAll(QString());
    return texts;
}

QStringList textsOfAllWindows()
{
    // Hidden widgets are included, since their texts have to be right when they are shown later.
    QStringList texts;
    const QWidgetList widgets = QApplication::allWidgets();
    for (const QWidget *widget : widgets) {
        if (qobject_cast<const QTabBar *>(widget->parent()))
            continue; // the arrows at its ends, which the framework names once
        // Class and object name go in front, so that a word left in one widget isn't excused by
        // the same word in a widget of another class or name. All three are filled in by one call,
        // which leaves a "%1" inside a text as it is.
        for (const QString &text : textsOf(widget))
            texts << QStringLiteral("%1 %2: %3").arg(widget->metaObject()->className(), widget->objectName(), text);
    }
    return texts;
}

// The program with all windows that may be open while somebody changes the language
class OpenWindows
{
public:
    // The commands come first, because the buttons are looked up in the preferences dialog that
    // the first of them creates. It is used at once, without waiting for events.
    OpenWindows()
    {
        for (const char *command : {"open-preferences", "docs", "show-group-manager"})
            m_controller.execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
        const auto *preferences = m_controller.findChild<OptionsDialog *>();
        for (const char *button : {"pb_addHotkey", "pb_newActionCommand", "pb_keybindings"})
            preferences->findChild<QPushButton *>(button)->click();
        NamingRulesDialog::showDialog();
        LicenseDialog::showDialog();
    }
    // Runs before the members are destroyed, so the windows are closed while the controller and
    // the updater dialog still exist.
    ~OpenWindows() { QApplication::closeAllWindows(); }

    // Has to be awaited before texts are collected. Otherwise the capture window could be in one
    // of the two collections and not in the other.
    bool areComplete() const
    {
        const QWidgetList windows = QApplication::topLevelWidgets(); // the capture window comes later
        return std::any_of(windows.begin(), windows.end(),
                           [](const QWidget *window) { return qobject_cast<const Snipper *>(window); });
    }

private:
    Corvella m_controller;
    UpdaterDialog m_updater;
};

} // namespace

// After a change of the language every window says what it says when it is made in that language.
class TestLanguages : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void windowsFollow_data();
    void windowsFollow();
    void keysHaveTheNamesOnThem();
    void noticesOfScriptsUseTheCatalogue();

private:
    QTemporaryDir m_folder;
};

void TestLanguages::initTestCase()
{
    Settings::instance()->addDefault(keys::config, "config.ini");
    Settings::instance()->addDefault(keys::logLevel, 2);
    initTestSettings(m_folder.path());
    // A path with the time in it could give one text when the expected ones are collected and
    // another one later, which would look like a text left behind.
    for (const SettingKey &key : {keys::outputFileNamePattern, keys::outputQuickSavePath, keys::outputAutoSavePath})
        set(key, "/without/the/time.png");
    set(keys::interfaceColorValues, "");
    set(keys::ocrTesseractOptions, "-l eng"); // the program isn't asked for its languages, which takes a while
    // Both commands have the same key, so the refusal of the second one brings its own message
    // into the comparison.
    const QJsonObject command{{"name", "Copy"}, {"command", "snip -o clipboard"}, {"key", "Ctrl+Shift+D"}};
    set(keys::outputCommands, QJsonArray{command, command}); // the second one is refused
}

void TestLanguages::windowsFollow_data()
{
    QTest::addColumn<QString>("former");
    QTest::addColumn<QString>("language");
    // The rows form a ring, en to de to zh_cn to en, so each language is left once and entered
    // once.
    QTest::newRow("English to German") << "en"
                                       << "de";
    QTest::newRow("German to Chinese") << "de"
                                       << "zh_cn";
    QTest::newRow("Chinese to English") << "zh_cn"
                                        << "en";
}

void TestLanguages::windowsFollow()
{
    QFETCH(const QString, former);
    QFETCH(const QString, language);
    QSet<QString> expected;
    // The language is loaded before the windows are made, so these texts come from their
    // construction and not from an update. The block ends their life before the second set is
    // opened; otherwise both sets would be among the widgets that are read below.
    loadTranslations(language);
    {
        const OpenWindows windows;
        QTRY_VERIFY(windows.areComplete());
        const QStringList texts = textsOfAllWindows();
        expected = {texts.begin(), texts.end()};
    }
    loadTranslations(former);
    const OpenWindows windows;
    QTRY_VERIFY(windows.areComplete());
    loadTranslations(language);
    // Loading the translation comes first, since windows that answer this signal fetch their texts
    // anew and would get the former language again.
    emit Themer::instance()->updateLanguage();
    // A line is left behind when no window made in the new language had the same class, object
    // name and text. An empty result means that all have followed.
    const auto leftBehind = [&expected] {
        QStringList texts = textsOfAllWindows();
        texts.removeIf([&expected](const QString &text) { return expected.contains(text); });
        return texts.join('\n');
    };
    // Tried repeatedly, as some texts may follow later through posted events. The message is cut
    // to 3000 characters.
    QTRY_VERIFY2(leftBehind().isEmpty(), qPrintable(leftBehind().left(3000)));
}

void TestLanguages::keysHaveTheNamesOnThem()
{
    // The sequence holds key codes, so it can be made before the language is loaded. The names are
    // looked up when it is turned into text.
    const QKeySequence keys("Ctrl+Shift+Del");
    loadTranslations("es");
    QCOMPARE(keys.toString(QKeySequence::NativeText), "Ctrl+Mayús+Supr");
    QCOMPARE(localizedKeys("Ctrl+Shift+Del"), "Ctrl+Mayús+Supr");
    QCOMPARE(QKeySequence("Ctrl+Shift+Del", QKeySequence::NativeText), keys); // as the settings hold them
}

void TestLanguages::noticesOfScriptsUseTheCatalogue()
{
    loadTranslations("es");
    // A text that the catalogue lacks comes back in English, so finding the notice itself in the
    // result means that its translation is missing.
    for (const char *notice : {"Image not saved", "Pinned images not saved", "Settings can't be saved"}) {
        const QString text = CommandLine({"corvella", "notify-tr", notice}, false).text;
        QVERIFY2(!text.isEmpty() && !text.contains(notice), notice); // each is told by another part of the program
    }
}

QTEST_MAIN(TestLanguages)
#include "tst_languages.moc"
