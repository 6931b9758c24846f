/*
 * Runs the path, folder and file helpers against a real temporary folder. Most history tests set
 * keys::historyDir, call updateInternalDirs() and then check both the detour it returns and the
 * folders in use that it leaves in the settings. The tests share m_folder, the one Settings
 * instance and the lock that the program holds on its current history, so what one test leaves
 * behind is still there for the next. The remaining tests cover lookup, links, limited reading and
 * comparison, mostly with small files made by write().
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/files/folderlock.h"
#include "utils/files/pathutils.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>
#include <sys/stat.h>
#include <unistd.h>

class TestPathUtils : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        guardWindows(false); // the program has other threads for all this
        // The rows "absolute" and "variable" expect no detour, which needs this folder to exist
        // beforehand. findsWhatExists() uses its parent "my" as well.
        QVERIFY(ensureDirExists(QDir(m_folder.filePath("my/history"))));
    }

    void derivesTheHistoryFolder_data()
    {
        QTest::addColumn<QString>("wanted");
        QTest::addColumn<QString>("expected"); // below the test's folder
        QTest::addColumn<HistoryDetour::Reason>("reason");
        QTest::newRow("none") << ""
                              << "history" << HistoryDetour::None;
        QTest::newRow("absolute") << m_folder.filePath("my/history") << "my/history" << HistoryDetour::None;
        // CORVELLA_TEST holds the path of "my" below m_folder, so this becomes the same folder as
        // in the row before.
        QTest::newRow("variable") << "%CORVELLA_TEST%/history"
                                  << "my/history" << HistoryDetour::None;
        // A chosen folder that doesn't exist is not created. The history moves to a folder of its
        // own, and the reason tells why.
        QTest::newRow("missing") << m_folder.filePath("nowhere") << "history-of-instance-2" << HistoryDetour::Missing;
        // A single percent sign encloses no variable name, so the text ends in the same detour as
        // a missing folder.
        QTest::newRow("no pattern") << "50%"
                                    << "history-of-instance-2" << HistoryDetour::Missing;
    }
    void derivesTheHistoryFolder()
    {
        QFETCH(QString, wanted);
        QFETCH(QString, expected);
        QFETCH(HistoryDetour::Reason, reason);
        qputenv("CORVELLA_TEST", m_folder.filePath("my").toUtf8());
        Settings *settings = Settings::instance();
        settings->setValue(keys::historyDir, wanted);
        QCOMPARE(updateInternalDirs().reason, reason);
        QCOMPARE(settings->value(keys::internalHistoryDir).toString(), m_folder.filePath(expected));
        // The temporary folder and the header file follow the folder in use, not the wanted one.
        // In the row "missing" both lie below history-of-instance-2.
        QCOMPARE(settings->value(keys::internalTempDir).toString(), m_folder.filePath(expected) + "/temp");
        QCOMPARE(historyFilePath(), m_folder.filePath(expected) + "/header.dat");
        QCOMPARE(settings->value(keys::historyDir).toString(), wanted); // the disk may be there next time
    }

    void leavesAHistoryInUseAlone_data()
    {
        QTest::addColumn<QString>("wanted");
        QTest::addColumn<QString>("history"); // below the test's folder
        QTest::newRow("usual") << ""
                               << "history";
        QTest::newRow("chosen") << m_folder.filePath("my/history") << "my/history";
    }
    void leavesAHistoryInUseAlone()
    {
        QFETCH(QString, wanted);
        QFETCH(QString, history);
        Settings *settings = Settings::instance();
        settings->setValue(keys::historyDir, wanted);
        updateInternalDirs();
        // The program holds the lock of its current history. Without this move to another folder,
        // the lock below could not be taken, as the program itself would still have it.
        settings->setValue(keys::historyDir, m_folder.path()); // leaves it
        updateInternalDirs();
        settings->setValue(keys::historyDir, wanted);

        FolderLock other;
        QVERIFY(other.take(m_folder.filePath(history), 0));
        const HistoryDetour detour = updateInternalDirs();
        QCOMPARE(detour.reason, HistoryDetour::InUse);
        // The detour names the folder that was wanted, while the settings name the one used
        // instead.
        QCOMPARE(detour.folder, m_folder.filePath(history));
        QCOMPARE(settings->value(keys::internalHistoryDir).toString(), m_folder.filePath("history-of-instance-2"));
        other.release();
        // The detour isn't final: as soon as the lock is free, the next call returns to the wanted
        // folder.
        QCOMPARE(updateInternalDirs().reason, HistoryDetour::None);
    }

    // An empty folder of the same name stands for the mount point of a drive that is away. Nothing
    // may be created in it, since files written there would be covered once the drive is mounted
    // again.
    void leavesThePlaceOfAnAbsentDriveEmpty()
    {
        const QString drive = m_folder.filePath("drive");
        const QString group = drive + "/history/abcdef";
        QVERIFY(ensureDirExists(drive + "/history"));
        Settings::instance()->setValue(keys::historyDir, drive + "/history");
        updateInternalDirs();
        QVERIFY(isHistoryThere() && ensureDirExists(group));

        QVERIFY(QFile::rename(drive, drive + "-away") && QDir().mkdir(drive));
        QVERIFY(!isHistoryThere() && !ensureDirExists(group));
        // Shows that the refused ensureDirExists() has not even made a part of the path, such as
        // "history".
        QVERIFY(QDir(drive).isEmpty());
        QVERIFY(QDir().rmdir(drive) && QFile::rename(drive + "-away", drive));
        QVERIFY(isHistoryThere());

        // Mounted anew, it has another lock file. Another machine may have taken it meanwhile.
        const QString lock = drive + "/history/.lock";
        // The program's lock belongs to the renamed file. The path has no lock file now, so
        // somebody else can take the folder although the program has never let go of its old lock.
        QVERIFY(QFile::rename(lock, lock + "-former"));
        FolderLock other;
        QVERIFY(other.take(drive + "/history", 0));
        QVERIFY(!isHistoryThere());
        other.release();
        // This call does more than look: with the other lock gone it takes the folder again, which
        // is why the next attempt to lock it fails.
        QVERIFY(isHistoryThere());
        QVERIFY(!other.take(drive + "/history", 0));

        // Somebody has tidied up.
        QVERIFY(QDir(drive).removeRecursively());
        // The call above left the path alone while an empty "drive" stood there. Here "drive"
        // itself is gone, and the whole path is made anew.
        QVERIFY(ensureDirExists(group));
    }

    // Where the user may write to the empty place of a drive, too.
    void knowsTheEmptyPlaceOfADrive()
    {
        const QString folder = m_folder.filePath("stick");
        QVERIFY(QDir().mkdir(folder));
        Settings::instance()->setValue(keys::historyDir, folder);
        QCOMPARE(updateInternalDirs().reason, HistoryDetour::None);
        const QString drive = m_folder.filePath("history-drive");
        // The file has the folder's path on two lines. With it in place, an empty folder counts as
        // a drive that is away, whereas the call before accepted the same empty folder.
        QVERIFY(
            replaceFile(drive, QFile::encodeName(folder) + '\n' + QFile::encodeName(folder))); // it was mounted there
        // The first call left its lock file here, and the folder has to be empty to look like an
        // unused mount point.
        QVERIFY(QFile::remove(folder + "/.lock"));
        QCOMPARE(updateInternalDirs().reason, HistoryDetour::Missing);
        // The detour must not leave a lock file behind either, or the place would no longer look
        // empty next time.
        QVERIFY(QDir(folder).isEmpty());
        write("stick/header.dat", "there it is");
        QCOMPARE(updateInternalDirs().reason, HistoryDetour::None);
        QVERIFY(QFile::remove(folder + "/header.dat")); // somebody has tidied up
        // Once the folder has been accepted, the loss of header.dat alone does not bring the
        // detour back.
        QCOMPARE(updateInternalDirs().reason, HistoryDetour::None);
    }

    // A history folder chosen by the user may hold other things, so only the program's own entries
    // lose their read rights for others. The files start out readable by others only if the umask
    // allows it, which the checks of the foreign ones rely on.
    void hidesOnlyWhatIsOwnFromOthers()
    {
        constexpr QFile::Permissions others = QFile::ReadGroup | QFile::ReadOther;
        const auto isOpen = [&](const QString &name) {
            return bool(QFile::permissions(m_folder.filePath(name)) & others);
        };
        const QString chosen = m_folder.filePath("chosen");

        // Left by an earlier version, beside what the user has there
        const QStringList own{"abcdef/group.dat", "abcdef/pin-1.png", "snip/00001.snip",
                              "header.dat",       "temp/snip.png",    "temp/.corvella-files"};
        // The name pin-up.jpg resembles the program's pin-1.png, but its folder holds nothing else
        // of the program, so neither may be touched.
        const QStringList foreign{"photos/pin-up.jpg", "photos/cat.jpg", "temp/letter.txt", "notes"};
        for (const QString &name : own + foreign) {
            QVERIFY(QDir(chosen).mkpath(QFileInfo(name).path()));
            // The content matters for temp/.corvella-files, where it names snip.png. That file
            // gets hidden below, while letter.txt beside it stays open.
            write("chosen/" + name, "snip.png\n");
        }
        QVERIFY(QDir().mkpath(m_folder.filePath("history")) && QDir().mkpath(chosen + "/movies"));
        // The empty string selects the default folder, so both kinds of history folder are
        // treated. New group folders have to be private in each.
        for (const QString &wanted : {chosen, QString()}) {
            Settings::instance()->setValue(keys::historyDir, wanted);
            updateInternalDirs();
            const QString group = QFileInfo(historyFilePath()).path() + "/uvwxyz";
            QVERIFY(ensureDirExists(group) && !(QFile::permissions(group) & others));
        }
        for (const QString name : {"abcdef", "snip", "header.dat", "temp/snip.png"})
            QVERIFY2(!isOpen("chosen/" + name), qPrintable(name));
        // The empty name is the chosen folder itself. It belongs to the user and stays open,
        // unlike the default history folder, which is closed as a whole.
        for (const QString name : {"", "movies", "photos", "photos/pin-up.jpg", "temp", "temp/letter.txt", "notes"})
            QVERIFY2(isOpen("chosen/" + name), qPrintable(name));
        QVERIFY(!isOpen("history"));
    }

    void findsWhatExists()
    {
        write("a", "same");
        QCOMPARE(existingFilePath("a", m_folder.path()), m_folder.filePath("a"));
        // An empty name is no file, but as a folder it means the base folder itself. A folder is
        // not accepted as a file, nor a file as a folder.
        QVERIFY(existingFilePath("", m_folder.path()).isEmpty());
        QVERIFY(existingFilePath("my", m_folder.path()).isEmpty());
        QCOMPARE(existingDirPath("my", m_folder.path()), m_folder.filePath("my"));
        QCOMPARE(existingDirPath("", m_folder.path()), m_folder.path());
        QVERIFY(existingDirPath("a", m_folder.path()).isEmpty());
        // Without a base folder the running program is found by its bare name, so this depends on
        // the executable being called tst_pathutils.
        QCOMPARE(existingFilePath("tst_pathutils", ""), QCoreApplication::applicationFilePath());
    }

    // Others lay them where everybody may write. To lay one for another user takes the rights of root.
    void followsNoLinksOfOthers()
    {
        if (::geteuid() != 0)
            QSKIP("only root can make links of others");
        constexpr uid_t other = 65534;
        const QString forAll = m_folder.filePath("for-all");
        QVERIFY(QDir().mkdir(forAll) && ::chmod(QFile::encodeName(forAll), 01777) == 0);
        const QString target = write("target", "mine");
        // Uses lchown() because it changes the owner of the link itself. chown() would follow the
        // link and change its target.
        const auto layLink = [&](const QString &name, const QString &to, uid_t owner) {
            const QString path = forAll + '/' + name;
            QFile::link(to, path);
            return ::lchown(QFile::encodeName(path), owner, owner) == 0 ? path : QString();
        };
        QVERIFY(!replaceFile(layLink("trap.png", target, other), "new"));
        // Here the link is not the last part of the path but a folder on the way, which has to be
        // noticed too.
        QVERIFY(!replaceFile(layLink("folder", m_folder.path(), other) + "/target", "new"));
        // The target doesn't exist. Following the link would create it, which the next check rules
        // out.
        QVERIFY(!replaceFile(layLink("nowhere.png", m_folder.filePath("none"), other), "new"));
        QVERIFY(fileStartsWithBytes(target, "mine") && !QFile::exists(m_folder.filePath("none")));
        // A link of the user's own is followed: the write goes through to the target, which then
        // has the new content.
        QVERIFY(replaceFile(layLink("own.png", target, 0), "new"));
        QVERIFY(fileStartsWithBytes(target, "new"));
        QVERIFY(replaceFile(forAll + "/plain.png", "new"));
    }

    void readsOnlyOrdinaryFiles()
    {
        const QString pipe = m_folder.filePath("pipe");
        // Opening a pipe for reading normally blocks until somebody writes, so a reader that
        // doesn't look at the kind of file first would hang here.
        QCOMPARE(::mkfifo(QFile::encodeName(pipe), 0600), 0);
        QVERIFY(readOrdinaryFile(pipe, 100).isEmpty());
        QVERIFY(readOrdinaryFile("/dev/zero", 100).isEmpty());
        QVERIFY(readOrdinaryFile(m_folder.path(), 100000).isEmpty());
        const QString file = write("a", "1234");
        // The limit is inclusive: four bytes pass a limit of 4. With a limit of 3 the result is
        // empty, not the first three bytes.
        QCOMPARE(readOrdinaryFile(file, 4), "1234");
        QVERIFY(readOrdinaryFile(file, 3).isEmpty());
    }

    void comparesFiles()
    {
        // The files differ only in their very last byte, or in length by one, so a comparison that
        // stops after the first block would call them equal.
        const QByteArray large(200000, 'x');
        const QString a = write("a", large + '1');
        QVERIFY(filesAreEqual(a, write("b", large + '1')));
        QVERIFY(!filesAreEqual(a, write("b", large + '2')));
        QVERIFY(!filesAreEqual(a, write("b", large)));
        QVERIFY(!filesAreEqual(a, m_folder.filePath("missing")));
        QVERIFY(filesAreEqual(write("a", ""), write("b", "")));
        QVERIFY(isSameFile(a, m_folder.filePath("my/../a")));

        QVERIFY(fileStartsWithBytes(write("a", "GIF89a"), "GIF8"));
        QVERIFY(!fileStartsWithBytes(write("a", "GI"), "GIF8"));
    }

private:
    // Overwrites the file and returns its full path, so that calls can be nested in a check. The
    // parent folder must exist. The file is closed on return, so its content is on disk before the
    // caller reads it. A failure ends the whole run, as the checks would mean nothing without
    // their data.
    QString write(const QString &name, const QByteArray &content)
    {
        QFile file(m_folder.filePath(name));
        if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
            qFatal("The test can't write");
        return file.fileName();
    }

    QTemporaryDir m_folder;
};

QTEST_MAIN(TestPathUtils)
#include "tst_pathutils.moc"
