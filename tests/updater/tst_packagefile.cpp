/*
 * Checks how a downloaded package gets its name, how it is written to disk and how an archive is
 * unpacked. PackageFile takes a list of folders, collects the data with write() and gives the file
 * its final name with keep(). The tests for unzip() build small archives with pack() and compare
 * what unpacked() finds below out/. Everything happens in a temporary folder that is new for each
 * test and data row.
 */
#include "support/fulldisk.h"
#include "updater/packagefile.h"
#include "updater/proposedupdate.h"
#include "updater/unzip.h"
#include "utils/files/pathutils.h"

#include <QDirIterator>
#include <QTemporaryDir>
#include <QTest>
#include <quazip/quazip.h>
#include <quazip/quazipfile.h>

#include <sys/mount.h>

// Packages of updates on the disk
class TestPackageFile : public QObject
{
    Q_OBJECT

private slots:
    // Assigning a new folder deletes the former one with its content, so file names can be used
    // again in the next row.
    void init() { m_folder = std::make_unique<QTemporaryDir>(); }
    void names_data();
    void names();
    void movesOnWhenTheDiskIsFull();
    void leavesNothingBehind();
    void unpacks_data();
    void unpacks();
    void unpacksDamagedArchives();

private:
    QString path(const QString &name) const { return m_folder->filePath(name); }
    QString pack(const QStringList &names) const;
    QStringList unpacked() const; // names below out/

    std::unique_ptr<QTemporaryDir> m_folder;
};

void TestPackageFile::names_data()
{
    QTest::addColumn<QString>("version");
    QTest::addColumn<QString>("url");
    QTest::addColumn<QString>("name");
    // Only the last suffix of the path is used, so .tar is dropped, and so is the query after the
    // question mark.
    QTest::newRow("usual") << "2.12.1"
                           << "https://host/x/any.tar.AppImage?a=b"
                           << "Corvella-Linux-2.12.1.AppImage";
    QTest::newRow("without a suffix") << "2.12"
                                      << "https://host/get"
                                      << "Corvella-Linux-2.12";
    // Slashes in the version become underscores, so the name can't lead into another folder. A
    // suffix with a slash or space in it is left out.
    QTest::newRow("hostile") << "2.12/../../.bashrc"
                             << "https://host/a.b%2Fc d"
                             << "Corvella-Linux-2.12_.._.._.bashrc";
}

void TestPackageFile::names()
{
    QFETCH(QString, version);
    QFETCH(QString, url);
    QTEST(packageFileName({.version = version, .platform = "Q_OS_LINUX"}, QUrl(url)), "name");
}

void TestPackageFile::movesOnWhenTheDiskIsFull()
{
    const QByteArray mountPoint = QFile::encodeName(path("small"));
    QDir(m_folder->path()).mkpath("small");
    QDir(m_folder->path()).mkpath("large");
    if (mount("tmpfs", mountPoint.constData(), "tmpfs", 0, "size=64k") != 0)
        QSKIP("only root can make a small disk");

    // The small disk holds 65536 bytes: the first part of 50000 fits and the second doesn't. The
    // package then has to go on in the large folder, with the first part carried over, which the
    // comparison with three parts below proves.
    const QByteArray part(50000, 'x');
    QString saved;
    {
        PackageFile package({path("missing"), path("small"), path("large")});
        for (int i = 0; i < 3; ++i)
            QVERIFY(package.write(part));
        saved = package.keep("package");
    }
    // Looked up before unmounting, as the files on the small disk are out of reach afterwards. The
    // result is checked only after umount(), because a failing QVERIFY leaves the function and the
    // disk would stay mounted.
    const bool isSmallEmpty = QDir(path("small")).isEmpty(QDir::Files | QDir::Hidden);
    umount(mountPoint.constData());
    QVERIFY(isSmallEmpty);
    QCOMPARE(saved, path("large/package"));
    QFile file(saved);
    QVERIFY(file.open(QFile::ReadOnly));
    QCOMPARE(file.readAll(), part + part + part);
    QCOMPARE(QDir(path("large")).count(), 3u); // with . and ..
}

void TestPackageFile::leavesNothingBehind()
{
    // An earlier package of 6 bytes under the same name has to survive the failed one.
    QVERIFY(replaceFile(path("package"), "former"));
    {
        const FullDisk disk(1000);
        PackageFile package({m_folder->path()});
        // 900 bytes fit into the 1000 that are allowed, 1800 don't.
        QVERIFY(package.write(QByteArray(900, 'x')));
        QVERIFY(!package.write(QByteArray(900, 'x')));
        QVERIFY(package.hasFailed());
        QCOMPARE(package.keep("package"), "");
    }
    QCOMPARE(QDir(m_folder->path()).entryList(QDir::Files | QDir::Hidden), QStringList("package"));
    QCOMPARE(QFileInfo(path("package")).size(), 6);
}

QString TestPackageFile::pack(const QStringList &names) const
{
    QuaZip archive(path("archive.zip"));
    archive.open(QuaZip::mdCreate);
    for (const QString &name : names) {
        // The entry is closed at the end of each round, which has to happen before the next one
        // can be opened in the same archive.
        QuaZipFile entry(&archive);
        entry.open(QIODevice::WriteOnly, QuaZipNewInfo(name), nullptr, 0, 0); // stored as it is
        entry.write("content of " + name.toUtf8());
    }
    return archive.getZipName();
}

QStringList TestPackageFile::unpacked() const
{
    QStringList names;
    for (QDirIterator it(path("out"), QDir::Files, QDirIterator::Subdirectories); it.hasNext();)
        names << QDir(path("out")).relativeFilePath(it.next());
    // QDirIterator promises no order, so the names are sorted to be comparable.
    names.sort();
    return names;
}

void TestPackageFile::unpacks_data()
{
    QTest::addColumn<QStringList>("names");
    QTest::addColumn<QString>("part");
    QTest::addColumn<bool>("isFine");
    QTest::addColumn<QStringList>("files");
    QTest::newRow("all") << QStringList{"docs/", "docs/ä.txt", "b"} << "" << true << QStringList{"b", "docs/ä.txt"};
    // The part may stand anywhere in the name, not only at its start.
    QTest::newRow("some") << QStringList{"bin/app", "readme", "tools/bin.txt"} << "bin" << true
                          << QStringList{"bin/app", "tools/bin.txt"};
    // An entry that leads out of the folder ends the unpacking: a was written before it, and b
    // after it isn't.
    QTest::newRow("outside") << QStringList{"a", "../evil", "b"} << "" << false << QStringList{"a"};
    QTest::newRow("outside, hidden") << QStringList{"a/../../evil"} << "" << false << QStringList{};
    // The path of outside begins with the same letters as that of out, so comparing the beginnings
    // of the paths alone would let it through.
    QTest::newRow("beside") << QStringList{"../outside/evil"} << "" << false << QStringList{};
    QTest::newRow("absolute") << QStringList{"/evil"} << "" << true << QStringList{"evil"};
    // The file a stands where a/b needs a folder. Such an entry spoils the result, but c is still
    // unpacked.
    QTest::newRow("one can't be written") << QStringList{"a", "a/b", "c"} << "" << false << QStringList{"a", "c"};
}

void TestPackageFile::unpacks()
{
    QFETCH(QStringList, names);
    QFETCH(QString, part);
    QFETCH(bool, isFine);
    QStringList reports;
    const bool isUnpacked = unzip(pack(names), path("out"), part, [&reports](const QString &text) { reports << text; });
    QCOMPARE(isUnpacked, isFine);
    QCOMPARE(reports.size(), 1);
    QTEST(unpacked(), "files");
    // An entry such as ../evil would land here, next to the archive.
    QCOMPARE(QDir(m_folder->path()).entryList(QDir::Files), QStringList("archive.zip"));
}

void TestPackageFile::unpacksDamagedArchives()
{
    const QString archive = pack({"first", "second"});
    QFile file(archive);
    QVERIFY(file.open(QFile::ReadWrite));
    QByteArray content = file.readAll();
    // Both texts have the same length, so sizes and offsets in the archive stay right and only the
    // checksum of the second entry fails. This relies on pack() storing the content uncompressed;
    // otherwise the text wouldn't be found.
    content.replace("content of second", "content of s_cond");
    file.seek(0);
    file.write(content);
    file.close();
    const auto ignore = [](const QString &) {};
    QVERIFY(!unzip(archive, path("out"), {}, ignore));
    QVERIFY(unpacked().contains("first"));
    QVERIFY(!unzip(path("missing"), path("out"), {}, ignore));
}

QTEST_MAIN(TestPackageFile)
#include "tst_packagefile.moc"
