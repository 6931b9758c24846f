/*
 * Runs the built program as a child process beside panels that come late, are not ready or are
 * there from the start, and checks that its icon and menu arrive and work. Each test starts the
 * process itself; init gives it a fresh home and cleanup ends it. What the program did is read
 * back from its log in that home and from what the panel object has received, so the checks poll
 * with time limits.
 */
#include "support/statuspanel.h"
#include "support/traypanel.h"

#include <QDBusConnectionInterface>
#include <QDBusVirtualObject>
#include <QDir>
#include <QFile>
#include <QProcess>
#include <QSystemTrayIcon>
#include <QTemporaryDir>
#include <QTest>

// Has its name on the bus, and answers nothing yet.
class StartingService : public QDBusVirtualObject
{
public:
    // A named connection of its own, which the destructor closes by the same name.
    StartingService() : m_bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, "starting"))
    {
        m_bus.registerVirtualObject("/StatusNotifierWatcher", this);
        m_bus.registerService("org.kde.StatusNotifierWatcher");
    }
    ~StartingService() override
    {
        m_bus.unregisterService("org.kde.StatusNotifierWatcher");
        QDBusConnection::disconnectFromBus("starting");
    }

    QString introspect(const QString &) const override { return {}; }
    // True tells Qt that the message is dealt with, so no error reply goes out and the caller is
    // left waiting.
    bool handleMessage(const QDBusMessage &, const QDBusConnection &) override { return true; }

private:
    QDBusConnection m_bus;
};

// The real program on a desktop whose panel shows icon and menu by itself.
class TestTrayPanel : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();

    void showsTheIconOnALaterPanel();
    void startsBesideAPanelThatIsNotReady();
    void runsEveryClickedEntry();
    void laysOutTheMenuBeforeItOpens();

private:
    QByteArray log() const;

    std::unique_ptr<QTemporaryDir> m_home;
    QProcess m_program;
};

void TestTrayPanel::init()
{
    // A new home for every test, so a "Started in" in the log cannot come from an earlier run.
    m_home = std::make_unique<QTemporaryDir>(QDir::tempPath() + "/XXXXXX");
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("HOME", m_home->path());
    environment.insert("TMPDIR", m_home->path());
    m_program.setProcessEnvironment(environment);
}

void TestTrayPanel::cleanup()
{
    // After a click on Exit the process is already gone, and waitForFinished() would then return
    // false.
    if (m_program.state() == QProcess::NotRunning)
        return;
    m_program.terminate();
    QVERIFY(m_program.waitForFinished());
}

QByteArray TestTrayPanel::log() const
{
    // A file that is not there yet reads as empty, so tests can poll from the moment of the start.
    QFile file(m_home->filePath(".config/corvella/cvlog.txt"));
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

void TestTrayPanel::showsTheIconOnALaterPanel()
{
    m_program.start(CORVELLA_PROGRAM, QStringList());
    QTRY_VERIFY_WITH_TIMEOUT(log().contains("Started in"), 20000);
    StatusPanel panel;
    QTRY_COMPARE(panel.items().size(), 1);
    QVERIFY(panel.openMenu().contains("Exit"));
}

void TestTrayPanel::startsBesideAPanelThatIsNotReady()
{
    auto tray = std::make_unique<TrayPanel>();
    QTRY_VERIFY(QSystemTrayIcon::isSystemTrayAvailable());
    auto service = std::make_unique<StartingService>();
    m_program.start(CORVELLA_PROGRAM, QStringList());
    QTRY_VERIFY_WITH_TIMEOUT(log().contains("Started in"), 20000);
    // Both go before the next panel comes, so the icon has to move there while the program runs
    // on.
    tray.reset();
    service.reset();
    const StatusPanel panel;
    QTRY_COMPARE(panel.items().size(), 1);
}

void TestTrayPanel::runsEveryClickedEntry()
{
    StatusPanel panel;
    m_program.start(CORVELLA_PROGRAM, QStringList());
    QTRY_COMPARE_WITH_TIMEOUT(panel.items().size(), 1, 20000);
    const QByteArray command = "Command from source 2"; // the tray menu
    for (int i = 1; i <= 8; ++i) {
        QVERIFY(panel.openMenu().contains("Paste"));
        QVERIFY(panel.click("Paste"));
        // The menu is opened anew each round, and click i must bring the count to i; a lost third
        // click would leave it at 2 until time runs out.
        QTRY_COMPARE(log().count(command), i);
    }
    QVERIFY(panel.openMenu().contains("Disable hotkeys"));
    QVERIFY(panel.click("Exit"));
    QVERIFY(m_program.waitForFinished());
    QCOMPARE(m_program.exitCode(), 0);
}

// Some panels tell only afterwards that the menu opens, and place it by its former size.
void TestTrayPanel::laysOutTheMenuBeforeItOpens()
{
    StatusPanel panel;
    m_program.start(CORVELLA_PROGRAM, QStringList());
    // Reads the menu without openMenu(), as the change must be there before any opening.
    QTRY_VERIFY_WITH_TIMEOUT(panel.readMenu().contains("Exit"), 20000);
    QVERIFY(!panel.readMenu().contains("Hide images"));
    QProcess command;
    // The same HOME and TMPDIR as the running program, whose menu is to change.
    command.setProcessEnvironment(m_program.processEnvironment());
    command.start(CORVELLA_PROGRAM, {"paste", "--plain", "text"});
    QVERIFY(command.waitForFinished());
    QTRY_VERIFY(panel.readMenu().contains("Hide images"));
}

QTEST_MAIN(TestTrayPanel)
#include "tst_traypanel.moc"
