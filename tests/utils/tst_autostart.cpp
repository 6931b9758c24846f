/*
 * Tests the entry that starts the program at login, by writing it into the .config folder of the
 * current home and reading or launching it again. The path of the program comes in through the
 * environment variable APPIMAGE, which outlives a test, so a test that needs it unset has to clear
 * it.
 */
#include "support/fulldisk.h"
#include "utils/files/pathutils.h"
#include "utils/system/autostart.h"

#include <QFile>
#include <QProcess>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>
#include <unistd.h>

class TestAutostart : public QObject
{
    Q_OBJECT

private slots:
    // Runs before each test and deletes the whole .config folder, so HOME has to point to a
    // disposable folder.
    void init() { QDir(QDir::homePath() + "/.config").removeRecursively(); }

    // A desktop's own reader of entries must find the program behind all the quoting.
    void startsTheProgramWhateverItsName_data()
    {
        QTest::addColumn<QString>("name");
        QTest::newRow("plain") << "Corvella.AppImage";
        QTest::newRow("blanks") << "my own program";
        // In this raw string \n is a backslash and an n, not a line break.
        QTest::newRow("signs") << R"("odd" $HOME `x` \n é.AppImage)";
    }
    void startsTheProgramWhateverItsName()
    {
        QFETCH(QString, name);
        if (QStandardPaths::findExecutable("gio").isEmpty())
            QSKIP("gio is not installed");

        const QTemporaryDir folder;
        QFile program(folder.filePath(name));
        QVERIFY(program.open(QFile::WriteOnly));
        program.write("#!/bin/sh\ntouch '" + folder.filePath("started").toUtf8() + "'\n");
        // Closed before the launch, since Linux refuses to execute a file that is still open for
        // writing.
        program.close();
        program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);

        qputenv("APPIMAGE", program.fileName().toUtf8());
        QVERIFY(setLaunchAtLogin(true));
        QVERIFY(isOwnAutostartEntry());
        QCOMPARE(QProcess::execute("gio", {"launch", autostartEntryPath()}), 0);
        // The exit code of gio tells only of the launch. The script leaves its mark a little
        // later, so the file is polled for.
        QTRY_VERIFY(QFile::exists(folder.filePath("started")));
    }

    void removesTheEntry()
    {
        qunsetenv("APPIMAGE");
        QVERIFY(setLaunchAtLogin(true)); // from an installed program too
        QVERIFY(setLaunchAtLogin(false));
        QVERIFY(!QFile::exists(autostartEntryPath()));
        // Removing an entry that isn't there counts as success.
        QVERIFY(setLaunchAtLogin(false));
    }

    void knowsTheEntriesOfOthers()
    {
        QVERIFY(ensureDirExists(QFileInfo(autostartEntryPath()).absoluteDir()));
        QFile file(autostartEntryPath());
        QVERIFY(file.open(QFile::WriteOnly));
        file.write("[Desktop Entry]\nType=Application\nName=Mine\nExec=true\n");
        file.close();
        QVERIFY(!isOwnAutostartEntry());
    }

    void reportsAnEntryThatCannotBeWritten()
    {
        QFile blocker(QDir::homePath() + "/.config"); // a file where a folder should be
        QVERIFY(blocker.open(QFile::WriteOnly));
        QVERIFY(!setLaunchAtLogin(true));
        // Without this the next call would fail because of the blocker and not because of the full
        // disk.
        blocker.remove();
        const FullDisk disk(20);
        QVERIFY(!setLaunchAtLogin(true));
        // A failed write must not leave a partial entry behind.
        QVERIFY(!QFile::exists(autostartEntryPath()));
    }

    void quotesAPathOnce()
    {
        QCOMPARE(quotePathForCommand("/a b"), "\"/a b\"");
        // Quotes that are already there aren't doubled, so quoting twice does no harm.
        QCOMPARE(quotePathForCommand("\"/a b\""), "\"/a b\"");
        QCOMPARE(quotePathForCommand(""), "");
    }
};

QTEST_GUILESS_MAIN(TestAutostart)
#include "tst_autostart.moc"
