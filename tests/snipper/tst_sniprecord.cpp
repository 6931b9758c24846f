/*
 * Round-trips capture records through a temporary folder and checks what the reader makes of older
 * formats and damaged input, then how record files are numbered, cleared and pruned. oldRecord()
 * builds the bytes of a given format number, and the reading tests hand them to readSnipRecord()
 * through a file or a buffer. The folder tests let addSnipRecord() choose the names and compare
 * the listing that names() returns. All tests share one folder, which cleanup() empties after
 * each, so the same file names can be used again.
 */
#include "snipper/sniprecord.h"
#include "utils/async/futurechain.h"

#include <QBuffer>
#include <QDataStream>
#include <QDir>
#include <QPicture>
#include <QPixmap>
#include <QTemporaryDir>
#include <QTest>

#include <limits>

namespace {

const QString tag = QStringLiteral("Corvella snip");
const QRect area(10, 20, 30, 40);
const QByteArray scene("scene");

// The single yellow pixel lies off centre, so a shifted or mirrored copy no longer equals the
// picture.
QImage picture()
{
    QImage image(8, 6, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    image.setPixelColor(3, 2, Qt::yellow);
    return image;
}

void writeFile(const QString &path, const QByteArray &content = "x")
{
    QFile file(path);
    QVERIFY(file.open(QFile::WriteOnly));
    file.write(content);
}

// A record as earlier versions of the program wrote it.
struct Fields
{
    double ratio = 1.5;
    QRect snipped = area;
    int compositionMode = 7;
    QRectF pointer{1, 2, 3, 4};
};
// The fields between the screenshot and the area depend on the format. Format 185, for example,
// gets the screenshot, a flag with mode, pointer rectangle and two pixmaps, then ratio, area and
// scene. Format 201 has no pointer fields but adds a corner radius before the scene.
QByteArray oldRecord(qint32 format, const Fields &fields = {})
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << tag << format;
    // Fixed so that the pixmaps and everything after them are encoded alike whichever Qt runs the
    // test.
    stream.setVersion(17);
    stream << QPixmap::fromImage(picture());
    if (format >= 135 && format <= 177)
        stream << true << QPicture();
    else if (format >= 178 && format <= 190)
        stream << true << qint32(fields.compositionMode) << fields.pointer << QPixmap()
               << QPixmap::fromImage(picture());
    if (format >= 171)
        stream << fields.ratio;
    stream << fields.snipped;
    if (format >= 198)
        stream << qint32(-9);
    stream << scene;
    return bytes;
}

} // namespace

class TestSnipRecord : public QObject
{
    Q_OBJECT

private slots:
    // When this check fails, Qt Test skips the test function, so none works without a folder.
    void init() { QVERIFY(m_folder.isValid()); }
    void cleanup()
    {
        QDir folder(m_folder.path());
        for (const QString &name : folder.entryList(QDir::Files))
            folder.remove(name);
    }

    void comesBackAsItWas()
    {
        SnipRecord written;
        written.screenshot = picture();
        written.aspectRatio = 2.5;
        written.area = area;
        written.cornerRadius = -8;
        written.scene = scene;
        QVERIFY(writeSnipRecord(path("00000.snip"), packSnipRecord(written)));

        SnipRecord read;
        QCOMPARE(readSnipRecord(path("00000.snip"), read), SnipRecordStatus::Read);
        QCOMPARE(read.format, 201);
        // QImage only compares equal when the pixel formats match too, hence the conversion before
        // the comparison.
        QCOMPARE(read.screenshot.convertToFormat(QImage::Format_RGB32), picture());
        QCOMPARE(read.aspectRatio, 2.5);
        QCOMPARE(read.area, area);
        QCOMPARE(read.cornerRadius, -8);
        QCOMPARE(read.scene, scene);
        QVERIFY(!read.cursor);
    }

    void readsOldFormats_data()
    {
        QTest::addColumn<int>("format");
        // The numbers stand on both sides of each change in the layout: 134 and 135, 170 and 171,
        // 177 and 178, 190 and 191, 197 and 198. Add such a pair when the layout changes again.
        for (const int format : {100, 134, 135, 170, 171, 177, 178, 190, 191, 197, 198, 201})
            QTest::addRow("%d", format) << format;
    }
    void readsOldFormats()
    {
        QFETCH(int, format);
        writeFile(path("00001.snip"), oldRecord(format));
        SnipRecord record;
        QCOMPARE(readSnipRecord(path("00001.snip"), record), SnipRecordStatus::Read);
        QCOMPARE(record.area, area);
        QCOMPARE(record.scene, scene);
        QCOMPARE(record.aspectRatio.has_value(), format > 170);
        QCOMPARE(record.cornerRadius.has_value(), format >= 198);
        // A cursor is expected for each format up to 190, also for 100 and 134, whose records
        // carry no pointer fields.
        QCOMPARE(record.cursor.has_value(), format <= 190);
        if (format >= 178 && format <= 190)
            QCOMPARE(record.cursor->image.size(), picture().size());
    }

    void tellsBadFilesApart()
    {
        SnipRecord record;
        writeFile(path("1.snip"), "something else");
        QCOMPARE(readSnipRecord(path("1.snip"), record), SnipRecordStatus::Foreign);
        // One above 201, the number that packSnipRecord() writes: a record from a newer format
        // counts as foreign, not as broken.
        writeFile(path("2.snip"), oldRecord(202));
        QCOMPARE(readSnipRecord(path("2.snip"), record), SnipRecordStatus::Foreign);
        // The scene comes last, as a length and its bytes. Without the final three, the length
        // still says 5 but only "sc" is left.
        writeFile(path("3.snip"), oldRecord(201).chopped(3));
        QCOMPARE(readSnipRecord(path("3.snip"), record), SnipRecordStatus::Broken);
        // This file was never written; a missing file is reported as broken too.
        QCOMPARE(readSnipRecord(path("4.snip"), record), SnipRecordStatus::Broken);
    }

    void refusesWhatNoCaptureWrites_data()
    {
        QTest::addColumn<QByteArray>("content");
        const double none = std::numeric_limits<double>::quiet_NaN();
        const int most = std::numeric_limits<int>::max();
        QTest::newRow("ratio") << oldRecord(201, {.ratio = none});
        QTest::newRow("negative ratio") << oldRecord(201, {.ratio = -1});
        // The edges fit into int but the width does not: 2147483647 + 2147483647 + 1.
        QTest::newRow("area") << oldRecord(201, {.snipped = QRect(QPoint(-most, 0), QPoint(most, 5))});
        // Format 190 is the last that stores a pointer rectangle; in 201 the bad value would not
        // be written at all.
        QTest::newRow("pointer") << oldRecord(190, {.pointer = QRectF(0, 0, none, 4)});
    }
    void refusesWhatNoCaptureWrites()
    {
        QFETCH(QByteArray, content);
        QBuffer file(&content);
        file.open(QIODevice::ReadOnly);
        SnipRecord record;
        QCOMPARE(readSnipRecord(file, record), SnipRecordStatus::Broken);
    }

    void drawsPointerOfUnknownMode()
    {
        writeFile(path("1.snip"), oldRecord(190, {.compositionMode = 1000}));
        SnipRecord record;
        QCOMPARE(readSnipRecord(path("1.snip"), record), SnipRecordStatus::Read);
        // An unknown mode falls back to 0 and leaves the rest of the record readable, unlike the
        // values that make a record broken.
        QCOMPARE(record.cursor->compositionMode, 0);
        QCOMPARE(record.cursor->image.size(), picture().size());
    }

    // No record takes the place of another, whatever lies in the folder and is still being written.
    void numbersFollowEachOther()
    {
        SnipRecord record;
        record.screenshot = picture();
        const auto add = [&](int cornerRadius) {
            record.cornerRadius = cornerRadius;
            return addSnipRecord(m_folder.path(), makeFinishedFuture(packSnipRecord(record)));
        };
        // Both are added before either is waited for, so the second must get a new number while
        // the first may not be on the disk yet.
        QList<QFuture<QString>> writes = {add(1), add(2)};
        waitFor(writes);
        QCOMPARE(names(), QStringList({"00001.snip", "00000.snip"}));

        // Names count in base 36: 0000z is 35, so the next record is 36, written 00010. The name
        // "zzz copy" is no such number; it is listed but doesn't influence the next one.
        writeFile(path("0000z.snip"));
        writeFile(path("zzz copy.snip"));
        writes = {add(3)};
        waitFor(writes);
        QCOMPARE(names(), QStringList({"zzz copy.snip", "00010.snip", "0000z.snip", "00001.snip", "00000.snip"}));
    }

    void clearsWhatIsBeingWritten()
    {
        SnipRecord record;
        record.screenshot = picture();
        const QFuture<QString> write = addSnipRecord(m_folder.path(), makeFinishedFuture(packSnipRecord(record)));
        clearSnipRecords(m_folder.path());
        // Without waiting, the list could be empty just because the write had not happened yet.
        waitFor({write});
        QCOMPARE(names(), QStringList());
    }

    void keepsTheNewest()
    {
        // Each file holds its own name, so these four differ in content.
        for (const char *name : {"00000.snip", "00001.snip", "00002.snip", "00003.snip"})
            writeFile(path(name), name);
        writeFile(path("00004.snip"), "00003.snip"); // a replay that changed nothing
        writeFile(path("00002.snip.Xa3f"));
        pruneSnipRecords(m_folder.path(), 2);
        // 00004 goes because it repeats 00003, and the leftover with the longer suffix goes as
        // well. Of the three distinct records besides 00003, only 00002 fits into the limit of
        // two. The whole folder is listed here, since names() might not show a leftover.
        QCOMPARE(QDir(m_folder.path()).entryList(QDir::Files), QStringList({"00002.snip", "00003.snip"}));
        pruneSnipRecords(m_folder.path(), 0);
        QCOMPARE(names(), QStringList());
    }

private:
    QString path(const char *name) const { return m_folder.filePath(QLatin1String(name)); }

    // Keeps the order of snipRecordFiles(), which the tests expect to be descending by name.
    QStringList names() const
    {
        QStringList names;
        for (const QFileInfo &file : snipRecordFiles(m_folder.path()))
            names.append(file.fileName());
        return names;
    }

    // QTRY_VERIFY runs the event loop between its checks, so work that depends on events can go
    // on.
    static void waitFor(const QList<QFuture<QString>> &futures)
    {
        for (const QFuture<QString> &future : futures)
            QTRY_VERIFY(future.isFinished());
    }

    QTemporaryDir m_folder;
};

QTEST_MAIN(TestSnipRecord)
#include "tst_sniprecord.moc"
