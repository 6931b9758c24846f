/*
 * Tests saving pictures in the background: the future tells whether the file was written, and a
 * bubble from the Broadcaster tells the user. The tests share one temporary folder and one
 * picture, so each uses file names of its own. Waiting is done with the QTRY macros, which keep
 * the event loop running while they poll.
 */
#include "app/broadcaster.h"
#include "support/testsettings.h"
#include "utils/async/pools.h"
#include "utils/files/backgroundsave.h"

#include <QScopeGuard>
#include <QSemaphore>
#include <QSignalSpy>
#include <QTest>
#include <QThread>

class TestBackgroundSave : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void savesAndTells_data();
    void savesAndTells();
    void tellsOnceOfARow();
    void numbersOrReplaces();
    void carriesTheGivenTime();
    void savesBesideADiskThatHangs();

private:
    QString path(const QString &name) const { return m_dir.filePath(name); }

    QTemporaryDir m_dir;
    QImage m_image{40, 30, QImage::Format_RGB32};
};

void TestBackgroundSave::initTestCase()
{
    initTestSettings(m_dir.path());
    // A new QImage has uninitialized pixels, so it is filled before the first save.
    m_image.fill(Qt::red);
}

void TestBackgroundSave::savesAndTells_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<bool>("notify");
    QTest::addColumn<bool>("saved");
    QTest::addColumn<int>("icon"); // 0: no bubble

    QTest::newRow("quiet") << "a/b/quiet.png" << false << true << 0;
    QTest::newRow("announced") << "a/b/told.png" << true << true << 1;
    // A failure shows its bubble even when notify is false; only success can be silent.
    QTest::newRow("refused name") << "no suffix" << false << false << 2;
    // The test creates "file" as a plain file, so no folder of that name can be made. The missing
    // folders a/b of the first rows, however, are created by the save.
    QTest::newRow("no folder") << "file/x.png" << false << false << 2;
}

void TestBackgroundSave::savesAndTells()
{
    QFETCH(QString, name);
    QFETCH(bool, notify);
    QFETCH(bool, saved);
    QFETCH(int, icon);
    QFile blocker(path("file"));
    QVERIFY(blocker.open(QIODevice::WriteOnly));

    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    const QFuture<bool> future = backgroundSave(m_image, path(name), true, notify);
    QTRY_VERIFY(future.isFinished());
    QCOMPARE(future.result(), saved);
    QCOMPARE(QFile::exists(path(name)), saved);
    QTRY_COMPARE(bubbles.size(), icon ? 1 : 0);
    if (icon) {
        const auto bubble = bubbles[0][0].value<Bubble>();
        QCOMPARE(bubble.icon, icon);
        QVERIFY(bubble.message.contains(path(name)));
    }
}

// A script that saves one picture after the other
void TestBackgroundSave::tellsOnceOfARow()
{
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    for (int i = 0; i < 20; ++i)
        backgroundSave(m_image, path(QString("row/%1.png").arg(i)), true, true);
    // Counts files because the futures were dropped; dropping a QFuture neither cancels its work
    // nor waits for it.
    const auto saved = [this] { return QDir(path("row")).entryList({"*.png"}).size(); };
    QTRY_COMPARE(saved(), 20);
    QTRY_VERIFY(!bubbles.isEmpty());
    // Twenty saves in quick succession have to share a few bubbles.
    QVERIFY(bubbles.size() < 5);
}

void TestBackgroundSave::numbersOrReplaces()
{
    QList<QFuture<bool>> saves;
    for (const bool avoidOverwrite : {true, true, true})
        saves << backgroundSave(m_image, path("same.png"), avoidOverwrite, false);
    QTRY_VERIFY(saves[0].isFinished() && saves[1].isFinished() && saves[2].isFinished());
    // The three saves were started without waiting in between, so two of them must not settle on
    // the same free name. The list doesn't depend on which save got which name.
    QCOMPARE(QDir(m_dir.path()).entryList({"same*"}), (QStringList{"same.png", "same_0.png", "same_1.png"}));
    const auto replaced = backgroundSave(m_image, path("same.png"), false, false);
    QTRY_VERIFY(replaced.isFinished());
    QCOMPARE(QDir(m_dir.path()).entryList({"same*"}).size(), 3);
}

void TestBackgroundSave::carriesTheGivenTime()
{
    const QDateTime time(QDate(2020, 1, 2), QTime(3, 4, 5));
    // The pattern between the dollar signs is filled from the time passed in, not from the time of
    // the save.
    const auto future = backgroundSave(m_image, path("$yyyy-MM-dd HH-mm-ss$.png"), true, false, time);
    QTRY_VERIFY(future.isFinished());
    QVERIFY(QFile::exists(path("2020-01-02 03-04-05.png")));
}

void TestBackgroundSave::savesBesideADiskThatHangs()
{
    // More blocked jobs than the processor has threads, enough to fill a pool of the usual size. A
    // save that shared such a pool with them would never start.
    const int hanging = 4 * QThread::idealThreadCount();
    QSemaphore answer;
    // Also runs when a check fails and returns early. It is declared after the semaphore and so
    // runs before that is destroyed; without the wait, jobs could still be using it.
    const auto restore = qScopeGuard([&] {
        answer.release(hanging);
        waitForBackground();
    });
    for (int i = 0; i < hanging; ++i)
        std::ignore = runInBackground(WaitsFor::Others, [&answer] { answer.acquire(); });
    const auto future = backgroundSave(m_image, path("alive.png"), true, false);
    QTRY_VERIFY(future.isFinished());
    QVERIFY(future.result());
}

QTEST_MAIN(TestBackgroundSave)
#include "tst_backgroundsave.moc"
