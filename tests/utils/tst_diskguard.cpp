/*
 * Tests that a drive which once failed to answer isn't asked again until it recovers, while other
 * drives still are.
 */
#include "utils/files/diskguard.h"

#include <QSemaphore>
#include <QTemporaryDir>
#include <QTest>

class TestDiskGuard : public QObject
{
    Q_OBJECT

private slots:
    void asksNoSilentDriveAgain();
};

void TestDiskGuard::asksNoSilentDriveAgain()
{
    const QTemporaryDir folder;
    const auto answers = [](const QString &path) { return askDisk(path, [] { return true; }).has_value(); };
    QVERIFY(answers(folder.path()));

    // Shared with the question, which goes on blocking in the background after askDisk has given
    // up.
    const auto revival = std::make_shared<QSemaphore>();
    const auto hang = [revival] {
        revival->acquire();
        return true;
    };
    QVERIFY(!askDisk(folder.filePath("a"), hang));
    bool isAsked = false;
    // Another path on the same drive is refused without running its question.
    QVERIFY(!askDisk(folder.filePath("b/c"), [&isAsked] { return isAsked = true; }));
    QVERIFY(!isAsked);
    const auto later = askDiskLater(folder.path(), 60000, [] { return true; });
    QTRY_VERIFY(later.isFinished());
    QVERIFY(!later.result());
    // /proc is a file system of its own.
    QVERIFY(answers("/proc/self/status"));

    revival->release();
    QTRY_VERIFY(answers(folder.path()));
}

QTEST_GUILESS_MAIN(TestDiskGuard)
#include "tst_diskguard.moc"
