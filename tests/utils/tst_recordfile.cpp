/*
 * Checks the byte layout of record files, what a failed write leaves behind, and the order of
 * queued and direct writes. commitRecordData_async() queues a write in the background, while
 * writeRecordFile() writes at once and has to win over those still queued for the same path. The
 * tests tell from the last bytes of a file which write came through.
 */
#include "support/fulldisk.h"
#include "utils/async/pools.h"
#include "utils/files/recordfile.h"

#include <QSemaphore>
#include <QTest>

class TestRecordFile : public QObject
{
    Q_OBJECT

private slots:
    void layout();
    void supportedFormats();
    void failureKeepsTheOldFile();
    void writesKeepTheirOrder();
    void busyPoolDoesNotBlock();

private:
    // Gives an empty array if the file can't be opened, so a missing file fails the comparison
    // with what was expected.
    QByteArray content(const QString &name) const
    {
        QFile file(m_dir.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    QTemporaryDir m_dir;
};

void TestRecordFile::layout()
{
    const QString path = m_dir.filePath("layout");
    QVERIFY(writeRecordFile(path, "ab", "xyz", "a record"));
    // Numbers are big-endian: 4 bytes of UTF-16 text, "ab", the format 0xc9 = 201, then 3 bytes of
    // payload, "xyz". The last argument, "a record", doesn't appear in the file.
    QCOMPARE(content("layout").toHex(' '), "00 00 00 04 00 61 00 62 00 00 00 c9 00 00 00 03 78 79 7a");
    // The payload is empty but not null. QDataStream would write a null array with the length ff
    // ff ff ff instead of 0.
    QVERIFY(writeRecordFile(path, "a", QByteArray(""), {}));
    QCOMPARE(content("layout").toHex(' '), "00 00 00 02 00 61 00 00 00 c9 00 00 00 00");
}

void TestRecordFile::supportedFormats()
{
    // The supported range is checked at both ends: 100 and 201 belong to it, 99 and 202 don't.
    QVERIFY(isRecordFormatSupported(100) && isRecordFormatSupported(201));
    QVERIFY(!isRecordFormatSupported(99) && !isRecordFormatSupported(202) && !isRecordFormatSupported(-1));
}

void TestRecordFile::failureKeepsTheOldFile()
{
    const QString path = m_dir.filePath("full");
    QVERIFY(writeRecordFile(path, "tag", "old", {}));
    const QByteArray old = content("full");
    {
        const FullDisk disk(4096);
        // Both payloads exceed 4096 bytes, one slightly and one by far, and both times the call
        // has to report the failure.
        QVERIFY(!writeRecordFile(path, "tag", QByteArray(5000, 'x'), {}));
        QVERIFY(!writeRecordFile(path, "tag", QByteArray(200000, 'x'), {}));
    }
    QCOMPARE(content("full"), old);
    // Only the old file itself may match, so a failed write leaves no partial file beside it.
    QCOMPARE(QDir(m_dir.path()).entryList({"full*"}, QDir::Files).size(), 1);
    QVERIFY(!writeRecordFile(m_dir.filePath("missing/folder"), "tag", "x", {}));
}

void TestRecordFile::writesKeepTheirOrder()
{
    const QString path = m_dir.filePath("order");
    // Fills the payload with one byte value, so the end of the file tells the number of the write.
    const auto payload = [](int i) { return QByteArray(200000, char(i)); };
    for (int round = 0; round < 10; ++round) {
        QFuture<void> last;
        for (int i = 0; i < 20; ++i)
            last = commitRecordData_async(path, "tag", payload(i), {});
        // Odd rounds write directly after 20 queued writes, and number 20 must be in the file at
        // once. Even rounds only wait for the path and must find the last queued one, 19.
        if (round % 2) {
            QVERIFY(writeRecordFile(path, "tag", payload(20), {}));
            QVERIFY(content("order").endsWith(payload(20)));
        } else {
            waitForRecordFile(path);
            QVERIFY(content("order").endsWith(payload(19)));
        }
        const QByteArray written = content("order");
        last.waitForFinished();
        waitForBackground();
        // Queued writes that finish later must not put older data over what was already there.
        QCOMPARE(content("order"), written);
    }
}

void TestRecordFile::busyPoolDoesNotBlock()
{
    QSemaphore release;
    const auto busy = runInBackground(WaitsFor::History, [&] { release.acquire(); });
    const QFuture<void> pending = commitRecordData_async(m_dir.filePath("busy"), "tag", "1", {});
    // The background job for the history is still blocked here and is released further down, so a
    // direct write that waited for the queue would never return.
    QVERIFY(writeRecordFile(m_dir.filePath("busy"), "tag", "2", {}));
    QVERIFY(!pending.isFinished());
    release.release();
    waitForBackground();
    // The queued "1" had its turn after "2" was written and still must not replace it.
    QVERIFY(content("busy").endsWith('2'));
}

QTEST_GUILESS_MAIN(TestRecordFile)
#include "tst_recordfile.moc"
