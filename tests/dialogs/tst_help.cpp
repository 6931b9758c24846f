/*
 * Compares the help pages, the naming rules and the licence window with the program itself:
 * documented commands must parse, documented defaults must match the settings, links must lead to
 * a page and sample names must come out as written. The pages are read from the built-in resources
 * and also through the one HelpDialog window, which helpWindow() finds among the top-level
 * widgets. Tests share that window and the default locale, so cleanup removes the first and resets
 * the second.
 */
#include "app/commandline.h"
#include "app/commandtext.h"
#include "app/commandusage.h"
#include "dialogs/helpdialog.h"
#include "dialogs/licensedialog.h"
#include "dialogs/namingrulesdialog.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "ui/theme/themer.h"
#include "utils/files/filenamepattern.h"

#include <QApplication>
#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QListWidget>
#include <QLocale>
#include <QRegularExpression>
#include <QScrollBar>
#include <QTableView>
#include <QTest>
#include <QTextBrowser>

class TestHelp : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void cleanup();
    void commandsAreThoseOfTheProgram_data();
    void commandsAreThoseOfTheProgram();
    void settingsAreThoseOfTheProgram_data();
    void settingsAreThoseOfTheProgram();
    void opensOneWindow();
    void keepsThePlaceOnEachPage();
    void followsLinksBetweenPages_data();
    void followsLinksBetweenPages();
    void speaksChinese();
    void followsTheLanguage();
    void examplesOfNamesAreTrue();
    void showsLicencesLetterForLetter();
};

// A page that cannot be opened gives an empty text, which the tests notice because they then find
// no commands or too few settings.
static QString pageText(const QString &file)
{
    QFile page(":/Corvella/wiki/" + file);
    return page.open(QFile::ReadOnly) ? QString::fromUtf8(page.readAll()) : QString();
}

// What stands between `backticks`
static QStringList codeOf(const QString &text)
{
    // Neither a backtick nor a line break may stand inside, so an unclosed backtick cannot pair
    // with one on a later line. "Use `copy` or `paste`" gives copy and paste.
    static const QRegularExpression code("`([^`\n]+)`");
    QStringList found;
    for (auto matches = code.globalMatch(text); matches.hasNext();)
        found << matches.next().captured(1);
    return found;
}

// Null when there is no help window and also when there are several, so a pointer proves that
// exactly one exists. Hidden windows count too.
static QWidget *helpWindow()
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    const auto isHelp = [](const QWidget *window) { return qobject_cast<const HelpDialog *>(window); };
    return std::count_if(windows.begin(), windows.end(), isHelp) == 1
               ? *std::find_if(windows.begin(), windows.end(), isHelp)
               : nullptr;
}

void TestHelp::initTestCase() { initTestSettings(QDir::tempPath()); }

void TestHelp::cleanup()
{
    // Deleted at once instead of closed, so the next test does not meet a window that is still on
    // its way out.
    if (QWidget *window = helpWindow())
        delete window;
    QLocale::setDefault(QLocale::c());
}

void TestHelp::commandsAreThoseOfTheProgram_data()
{
    QTest::addColumn<QString>("file");
    QTest::newRow("English") << "Command-Line-Options.md";
    QTest::newRow("Chinese") << "命令行选项.md";
}

void TestHelp::commandsAreThoseOfTheProgram()
{
    QFETCH(QString, file);
    const QStringList examples = codeOf(pageText(file));
    QString wordsOfExamples;
    // Spaces on both sides let the search below match whole words: " --pos " is not found in "
    // --position ".
    for (const QString &example : examples)
        wordsOfExamples += ' ' + example + ' ';

    QStringList commands;
    for (const CommandHelp &help : commandHelp()) {
        commands << help.command.section(' ', 0, 0);
        for (const QString &each : help.options + QStringList{help.command}) {
            // Only the first word has to be explained, so an option written with a value, such as
            // "--delay 5", is looked up as " --delay ".
            const QString word = ' ' + each.section(' ', 0, 0) + ' ';
            QVERIFY2(wordsOfExamples.contains(word), qPrintable("Not explained: " + word));
        }
    }
    for (const QString &example : examples) {
        // Code that does not begin with a command, such as a file name, is no example to parse.
        // Those starting with "message" and the bare "notify-tr" are left out as well.
        if (commands.contains(example.section(' ', 0, 0)) && !example.startsWith("message") &&
            example != "notify-tr")
            QVERIFY2(CommandLine(argumentsOfCommand(example), false).valid, qPrintable("No command: " + example));
    }
}

void TestHelp::settingsAreThoseOfTheProgram_data()
{
    QTest::addColumn<QString>("file");
    QTest::newRow("English") << "Advanced-Configs.md";
    QTest::newRow("Chinese") << "高级设置.md";
}

void TestHelp::settingsAreThoseOfTheProgram()
{
    QFETCH(QString, file);
    const QStringList keysOfTheLog{keys::logFile, keys::logRotate, keys::logRotateSizeMb}; // only main registers them
    int count = 0;
    for (const QString &line : pageText(file).split('\n')) {
        const QStringList cells = line.split('|');
        // A table row "| `key` | value | text |" splits into an empty cell 0, the key in cell 1
        // and the usual value in cell 2. Lines without a bar have no cell 1, and value() then
        // gives an empty string with no keys in it.
        for (const QString &key : codeOf(cells.value(1))) {
            if (keysOfTheLog.contains(key))
                continue;
            const Settings *settings = Settings::instance();
            QVERIFY2(settings->keys.contains(key), qPrintable("No setting: " + key));
            const QVariant value = settings->defaultValue(key);
            const bool isList = value.typeId() == QMetaType::QStringList;
            // A list is written in the page with commas, so {"a", "b"} has to stand there as "a,
            // b".
            const QString usual = isList ? value.toStringList().join(", ") : value.toString();
            QVERIFY2(usual == cells.value(2).trimmed(), qPrintable(key + " is usually " + usual));
            ++count;
        }
    }
    // Without this a missing page or another table layout would pass, as the loop would have
    // nothing to compare.
    QVERIFY(count > 20);
}

void TestHelp::opensOneWindow()
{
    HelpDialog::showHelp("key-bindings");
    QWidget *window = helpWindow();
    QVERIFY(window && QTest::qWaitForWindowActive(window));
    // The key bindings are shown in the table and the other pages in the text browser, so what is
    // visible tells which kind of page is open.
    QVERIFY(window->findChild<QTableView *>()->isVisible());
    QVERIFY(!window->findChild<QTextBrowser *>()->isVisible());

    window->showMinimized();
    QTRY_VERIFY(!window->isActiveWindow());
    // Called without a page, it has to bring back the same window and leave its page alone.
    HelpDialog::showHelp();
    QCOMPARE(helpWindow(), window);
    QTRY_VERIFY(!window->isMinimized() && window->isActiveWindow());
    QVERIFY(window->findChild<QTableView *>()->isVisible()); // still on its page
    window->close();
    // Waits until the object itself is gone, since a window that is only hidden would still be
    // found.
    QTRY_VERIFY(!helpWindow());
}

void TestHelp::keepsThePlaceOnEachPage()
{
    HelpDialog::showHelp("command-line-options");
    auto *bar = helpWindow()->findChild<QTextBrowser *>()->verticalScrollBar();
    // The bar must reach beyond 200 first, or setValue() would cut the value down to the maximum.
    QTRY_VERIFY(bar->maximum() > 200);
    bar->setValue(200);
    HelpDialog::showHelp("advanced-configs");
    // Both pages use the same browser and bar, so a page seen for the first time must start at 0
    // and the place of the former one be kept elsewhere.
    QCOMPARE(bar->value(), 0);
    HelpDialog::showHelp("command-line-options");
    QCOMPARE(bar->value(), 200);

    auto *list = helpWindow()->findChild<QListWidget *>();
    const int row = list->currentRow();
    QVERIFY(QTest::qWaitForWindowActive(helpWindow()));
    // The key goes to the list, which would by itself move its selection; it has to scroll the
    // page instead and leave the row as it is.
    QTest::keyClick(list, Qt::Key_PageDown);
    QCOMPARE(list->currentRow(), row);
    QVERIFY(bar->value() > 200);
}

void TestHelp::followsLinksBetweenPages_data()
{
    QTest::addColumn<QLocale>("locale");
    QTest::addColumn<bool>("isLatin");
    QTest::newRow("English") << QLocale::c() << true;
    QTest::newRow("Chinese") << QLocale("zh_CN") << false;
}

void TestHelp::followsLinksBetweenPages()
{
    QFETCH(QLocale, locale);
    QFETCH(bool, isLatin);
    QLocale::setDefault(locale);
    HelpDialog::showHelp();
    auto *browser = helpWindow()->findChild<QTextBrowser *>();
    const auto *list = helpWindow()->findChild<QListWidget *>();
    QStringList files = QDir(":/Corvella/wiki").entryList();
    // The first letter tells the language of a file: "C" is below 128 and "命" is not. Files where
    // this differs from isLatin are dropped, which must leave six in either language.
    files.removeIf([isLatin](const QString &file) { return (file.at(0) < QChar(128)) != isLatin; });
    QCOMPARE(files.size(), 6);
    // Captures the target in the parentheses, so "[Questions](FAQ.md)" gives FAQ.md.
    static const QRegularExpression link("\\]\\(([^)]*)\\)");
    for (const QString &file : files) {
        const QString text = pageText(file);
        for (auto matches = link.globalMatch(text); matches.hasNext();) {
            // Each link is followed from the changelog, so one that does nothing leaves the row
            // unchanged and is noticed.
            HelpDialog::showHelp("changelog");
            const int row = list->currentRow();
            const QString target = matches.next().captured(1);
            // Emitting the signal takes the place of a mouse click, so the link need not be on the
            // page that is shown.
            emit browser->anchorClicked(QUrl(target));
            QVERIFY2(list->currentRow() != row, qPrintable(file + " leads nowhere: " + target));
        }
    }
}

void TestHelp::speaksChinese()
{
    QLocale::setDefault(QLocale("zh_CN"));
    HelpDialog::showHelp();
    const auto *browser = helpWindow()->findChild<QTextBrowser *>();
    // The page shown at first and the five named below make six texts.
    QStringList first{browser->toPlainText()};
    for (const char *id : {"command-line-options", "advanced-configs", "faq", "troubleshooting", "changelog"}) {
        HelpDialog::showHelp(id);
        first << browser->toPlainText();
    }
    for (const QString &text : first)
        QVERIFY2(text.contains(QStringLiteral("的")), qPrintable(text.left(80)));
    // removeDuplicates() returns how many it removed; 0 means that all six differ, so an id that
    // left the former page in place would show up.
    QCOMPARE(first.removeDuplicates(), 0);
}

void TestHelp::followsTheLanguage()
{
    HelpDialog::showHelp("faq");
    const auto *browser = helpWindow()->findChild<QTextBrowser *>();
    const QString english = browser->toPlainText();
    QLocale::setDefault(QLocale("zh_CN"));
    // The window stays open while the locale changes, and this signal is what makes it load its
    // text again.
    emit Themer::instance()->updateLanguage();
    const QString chinese = browser->toPlainText();
    QVERIFY(chinese != english && chinese.contains(QStringLiteral("的")));
    // Rows count from 0, so the fifth entry must still be selected after the list was translated.
    QCOMPARE(helpWindow()->findChild<QListWidget *>()->currentRow(), 4);
    HelpDialog::showHelp("key-bindings");
    QVERIFY(helpWindow()->findChild<QTableView *>()->model()->rowCount() > 0);
}

void TestHelp::examplesOfNamesAreTrue()
{
    const NamingRulesDialog dialog;
    const QStringList lines = dialog.findChild<QTextBrowser *>()->toPlainText().split('\n');
    const QDateTime time({2025, 3, 2}, {14, 5, 9});
    // The title and the time above are fixed because the names in the dialog are written for just
    // these values.
    setRecordedWindowTitle("Letter to Anna");
    int count = 0;
    // Takes every line as a pattern and expects its expansion on the next line. Ordinary text
    // expands to itself or to nothing and is skipped; the loop starts at 1 because it looks back
    // one line.
    for (int i = 1; i < lines.size(); ++i) {
        const QString pattern = lines.at(i - 1).trimmed();
        const QString name = expandFileNamePattern(pattern, false, true, true, true, time);
        if (name.isEmpty() || name == pattern)
            continue;
        QCOMPARE(lines.at(i), name);
        ++count;
    }
    // Makes sure that the examples were recognised at all and not skipped as ordinary text.
    QCOMPARE(count, 3);
}

void TestHelp::showsLicencesLetterForLetter()
{
    const LicenseDialog dialog;
    const QString text = dialog.findChild<QTextBrowser *>()->toPlainText();
    const QDir folder(":/Corvella/notices");
    QVERIFY(text.startsWith("Qt "));
    for (const QString &name : folder.entryList()) {
        QFile file(folder.filePath(name));
        QVERIFY(file.open(QFile::ReadOnly));
        // section('\n', 3) leaves out the first three lines of a notice; the rest must appear in
        // the window unchanged, apart from blank space at both ends.
        QVERIFY2(text.contains(QString::fromUtf8(file.readAll()).section('\n', 3).trimmed()), qPrintable(name));
    }
}

QTEST_MAIN(TestHelp)
#include "tst_help.moc"
