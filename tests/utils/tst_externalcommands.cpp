/*
 * Tests how the program deals with things outside its own control: commands set by the user, the
 * file manager on the session bus, temporary files and threads that won't stop. Small helper
 * classes play the other side and record what reaches them. The tests of the file manager need a
 * session bus on which its name is free, and they depend on their order, as the second one
 * withdraws the service that the first has registered.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/temporaryfiles.h"
#include "utils/system/diagnostics.h"
#include "utils/system/externalcommands.h"

#include <QDBusConnection>
#include <QDesktopServices>
#include <QDir>
#include <QPointer>
#include <QSemaphore>
#include <QTemporaryDir>
#include <QTest>
#include <QThread>

class FileManager : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.FileManager1")

public:
    QStringList shown;

public slots:
    // Qt D-Bus exports the slot under its own name and derives the signature from the parameters,
    // so both have to stay as the interface defines them.
    void ShowItems(const QStringList &addresses, const QString &) { shown = addresses; }
};

class FolderOpener : public QObject
{
    Q_OBJECT

public:
    QUrl opened;

public slots:
    // QDesktopServices calls this by name, so it has to remain a slot that takes a QUrl.
    void open(const QUrl &address) { opened = address; }
};

// Ends when it is asked to, or never.
class Worker : public QThread
{
public:
    explicit Worker(bool isStuck) : m_isStuck(isStuck) {}

protected:
    void run() override
    {
        setTerminationEnabled(true);
        // A stuck worker never reaches exec(), so quit() has no effect on it and only termination
        // ends it.
        while (m_isStuck)
            msleep(1);
        exec();
    }

private:
    bool m_isStuck;
};

// Can't be terminated.
class StubbornWorker : public QThread
{
public:
    using QThread::QThread;

    QSemaphore stubborn;
    QSemaphore release;

protected:
    void run() override
    {
        setTerminationEnabled(false);
        // Released after termination is switched off; the test waits for this, or it could still
        // end the thread by force.
        stubborn.release();
        release.acquire();
    }
};

class ExternalCommandsTest : public QObject
{
    Q_OBJECT

private slots:
    void startsCommands_data();
    void startsCommands();
    void tellsWhichCommandsCannotStart();
    void showsFilesInTheFileManager();
    void opensTheFolderWithoutAFileManager();
    void removesOnlyItsOwnTemporaryFiles();
    void stopsThreads();
    void leavesAThreadThatCannotBeStopped();
};

namespace {

void writeFile(const QString &path, const QByteArray &content = {})
{
    QFile file(path);
    QVERIFY(file.open(QFile::WriteOnly));
    file.write(content);
}

QByteArray readFile(const QString &path)
{
    QFile file(path);
    // A missing file reads as empty, so a test can poll for a result that isn't written yet.
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

} // namespace

void ExternalCommandsTest::startsCommands_data()
{
    QTest::addColumn<QString>("command");
    QTest::addColumn<QString>("received");
    // Each argument the script receives is written with a | behind it. SCRIPT, TITLE and PATH are
    // replaced by the real values in the test.
    QTest::newRow("quoted") << "SCRIPT \"a  b\" c"
                            << "a  b|c|";
    QTest::newRow("variables") << "SCRIPT %SHOT_NAME%.png 100%%"
                               << "shot.png|100%|";
    // No shell is involved, so $1 stays as it is, and so do percent signs that enclose no known
    // name.
    QTest::newRow("no variables") << "SCRIPT $1 50% 50%x50% +%H%M"
                                  << "$1|50%|50%x50%|+%H%M|";
    // The limit of 4 includes the text in brackets: "a b" takes three characters, which leaves "N"
    // of "News".
    QTest::newRow("title") << "SCRIPT -T %title% %[a b]title:4% end"
                           << "-T|TITLE|a bN|end|";
    QTest::newRow("path") << "SCRIPT ~/a b.png \"file:~/a b.png\" small-~/a"
                          << "PATH|file:PATH|small-~/a|";
    // Inside code for a shell the title has to stay plain text under each kind of quoting. Three
    // double quotes in a row stand for one literal quote.
    QTest::newRow("title in code") << "sh -c \"SCRIPT %title% '%title%' \"\"\"%title%\"\"\" $(echo '%title%' | wc -l)\""
                                   << "TITLE|TITLE|TITLE|1|";
    QTest::newRow("path in code")
        << "bash -o posix -ec \"SCRIPT ~/a b.png \"\"\"$(echo \"\"\"~/a b.png\"\"\")\"\"\" \"\"\"$0\"\"\"\" %title%"
        << "PATH|PATH|TITLE|";
}

// A web page chooses its title, and an archive the names in it.
void ExternalCommandsTest::startsCommands()
{
    QFETCH(QString, command);
    QFETCH(QString, received);
    const QString title = "News  -e $(touch x) `y` 'z; \u2003&";
    const QString path = "/x/a  $(touch x)';b.png";
    QTemporaryDir folder;
    const QString script = folder.filePath("script");
    const QString result = folder.filePath("result");
    // Written under another name and then renamed, so that the polling below can't read half a
    // result.
    writeFile(script, "#!/bin/sh\nprintf '%s|' \"$@\" > " + result.toUtf8() + ".new\nmv " + result.toUtf8() + ".new " +
                          result.toUtf8());
    QFile::setPermissions(script, QFile::ReadOwner | QFile::ExeOwner);
    qputenv("SHOT_NAME", "shot");
    setRecordedWindowTitle(title);

    runOutputCommand(command.replace("SCRIPT", script), {}, {{"~/a b.png", path}});
    QTRY_COMPARE(readFile(result), received.replace("TITLE", title).replace("PATH", path).toUtf8());
}

void ExternalCommandsTest::tellsWhichCommandsCannotStart()
{
    for (const char *command : {"  ", "\"\"", "/no/such/program x"})
        QVERIFY2(!runOutputCommand(command).result(), command);
}

void ExternalCommandsTest::showsFilesInTheFileManager()
{
    FileManager manager;
    QDBusConnection bus = QDBusConnection::sessionBus();
    QVERIFY(bus.registerObject("/org/freedesktop/FileManager1", &manager, QDBusConnection::ExportAllSlots));
    // The name is taken after the object is in place, so a call can't arrive too early.
    QVERIFY(bus.registerService("org.freedesktop.FileManager1"));

    // The blank, the percent sign, the # and the umlaut all need encoding in an address; a bare #
    // would cut off the rest.
    const QString path = "/tmp/a, b/100% #1 ü.png";
    showInFileManager(path);
    QTRY_COMPARE(manager.shown.size(), 1);
    QCOMPARE(QUrl(manager.shown.first()).toLocalFile(), path);
}

void ExternalCommandsTest::opensTheFolderWithoutAFileManager()
{
    FolderOpener opener;
    QDesktopServices::setUrlHandler("file", &opener, "open");
    QDBusConnection::sessionBus().unregisterService("org.freedesktop.FileManager1");
    showInFileManager("/tmp/a/100% ü.png");
    QTRY_COMPARE(opener.opened, QUrl::fromLocalFile("/tmp/a"));
    // The handler points to an object on the stack and has to go before it does.
    QDesktopServices::unsetUrlHandler("file");
}

void ExternalCommandsTest::removesOnlyItsOwnTemporaryFiles()
{
    QTemporaryDir folder;
    const QDir dir(folder.path());
    for (const char *name : {"made.png", "of the user.png"})
        writeFile(dir.filePath(name));
    rememberTemporaryFile(dir.filePath("made.png"));

    Settings::instance()->addDefault(keys::internalTempDir, QString());
    removeTemporaryFiles();
    Settings::instance()->setValue(keys::internalTempDir, folder.path());
    removeTemporaryFiles();
    // Hidden files are listed too, so nothing else may be left behind in the folder.
    QCOMPARE(dir.entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot), QStringList("of the user.png"));
}

void ExternalCommandsTest::stopsThreads()
{
    for (const bool isStuck : {false, true}) {
        Worker worker(isStuck);
        worker.start();
        // The idle worker ends through its event loop. The stuck one has to be terminated, since
        // destroying a running QThread aborts the program.
        quitThreadOrTerminate("test", &worker, isStuck ? 50 : -1);
        QVERIFY(worker.isFinished());
    }
    quitThreadOrTerminate("none", nullptr, -1);
}

// A running thread must not go down with its parent.
void ExternalCommandsTest::leavesAThreadThatCannotBeStopped()
{
    auto owner = std::make_unique<QObject>();
    const QPointer<StubbornWorker> worker = new StubbornWorker(owner.get());
    worker->start();
    worker->stubborn.acquire();
    // The thread outlasts this call, which therefore has to free it from its parent; otherwise
    // owner.reset() would delete it while it runs.
    quitThreadOrTerminate("test", worker, 20);
    owner.reset();
    // The QPointer becomes null if the thread has been deleted, so this check doesn't touch freed
    // memory.
    QVERIFY(worker && worker->isRunning());
    worker->release.release();
    QVERIFY(worker->wait());
    // With its parent gone, the thread belongs to the test, which may delete it only once it has
    // ended.
    delete worker;
}

QTEST_GUILESS_MAIN(ExternalCommandsTest)
#include "tst_externalcommands.moc"
