/*
 * Checks the life of picture files in the store: pictures and files are written in the background,
 * linked into other folders, read ahead and deleted once they are no longer needed. Deleting takes
 * two steps, as release marks a picture and recorded, called with the names a new record holds,
 * removes the marked ones that are not among them. The tests share the single store, so init gives
 * each test function folders of its own.
 */
#include "app/broadcaster.h"
#include "paster/picturestore.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"
#include "utils/images/imagefile.h"

#include <QDir>
#include <QFileInfo>
#include <QImageReader>
#include <QPainter>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

// Neighbouring pixels differ in colour and transparency, so a loss in either shows up in a
// comparison. Alpha stays between 156 and 255: a fully transparent pixel could lose its colour
// unnoticed.
QImage picture(int side = 60, double ratio = 1)
{
    QImage image(side, side, QImage::Format_ARGB32);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x)
            image.setPixelColor(x, y, QColor(x * 31 % 256, y * 17 % 256, x * y % 256, 255 - x % 100));
    }
    image.setDevicePixelRatio(ratio);
    return image;
}

// Keeps the event loop running while it waits. A write that doesn't end in time gives the same
// empty string as one that failed.
QString resultOf(const QFuture<QString> &future)
{
    return QTest::qWaitFor([&] { return future.isFinished(); }) ? future.result() : QString();
}

} // namespace

class TestPictureStore : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_dir.path()); }
    void init()
    {
        m_folder = m_dir.filePath(QString(QTest::currentTestFunction()) + "/abcdef");
        m_other = m_dir.filePath(QString(QTest::currentTestFunction()) + "/ghijkl");
    }

    void keepsPictureAsItIs_data()
    {
        QTest::addColumn<double>("ratio");
        QTest::newRow("usual screen") << 1.0;
        QTest::newRow("fine screen") << 2.0;
    }
    void keepsPictureAsItIs()
    {
        QFETCH(const double, ratio);
        const QImage image = picture(60, ratio);
        const QString path = resultOf(m_store->add(image, m_folder));
        const QImage read = QImageReader(path).read();
        // The reader may choose another pixel format, and images of different formats are not
        // equal, so the format is aligned first.
        QCOMPARE(read.convertToFormat(QImage::Format_ARGB32), image);
        QCOMPARE(read.devicePixelRatio(), ratio);
        // Adding the same picture again must give a file of its own, not the path of the first.
        QVERIFY(resultOf(m_store->add(image, m_folder)) != path);
    }

    void copiesFileWithItsBytes()
    {
        const QString file = m_dir.filePath("Foto@2x.JPG");
        QVERIFY(picture().save(file));
        const QString path = resultOf(m_store->addFile(file, m_folder));
        QVERIFY(filesAreEqual(path, file));
        // The ending is put in lower case, but @2x has to stay, since Qt takes the pixel ratio of
        // an image from it.
        QVERIFY(path.endsWith("@2x.jpg"));
        QVERIFY(resultOf(m_store->addFile(m_dir.filePath("missing.png"), m_folder)).isEmpty());
        // Who made the file may have deleted it as soon as it was pinned.
        const QString written = resultOf(m_store->addFile(m_dir.filePath("missing.bmp"), m_folder, {}, picture()));
        // The file can't be read, so the picture that was passed along has to be written in its
        // place.
        QCOMPARE(QImage(written).convertToFormat(QImage::Format_ARGB32), picture());
    }

    void keepsDrawingWithItsPictures()
    {
        const QString photo = m_dir.filePath("photo.png");
        const QString drawing = m_dir.filePath("drawing.svg");
        QVERIFY(picture().save(photo));
        const QByteArray svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                               "width='90' height='60'><image xlink:href='photo.png' width='90' height='60'/></svg>";
        QVERIFY(replaceFile(drawing, svg));
        const QString path = resultOf(m_store->addFile(drawing, m_folder));
        const QImage shown = loadImageFile(drawing);
        // Makes sure that the photo is drawn at all. Otherwise two empty images would be equal
        // below and prove nothing.
        QVERIFY(shown.pixelColor(30, 30).alpha() > 0);
        // From here on the stored drawing can show the photo only if it has taken it in, as the
        // original names it by a relative path.
        QVERIFY(QFile::remove(photo));
        QCOMPARE(loadImageFile(path), shown);
    }

    // Neither a stump nor a name for it is left, and the user is told once.
    void leavesNothingOfAFailedWrite()
    {
        const QString file = m_dir.filePath("large.png");
        QVERIFY(picture(300).save(file));
        QVERIFY(!resultOf(m_store->add(picture(), m_other)).isEmpty());
        QSignalSpy notices(Broadcaster::instance(), &Broadcaster::requestBubble);
        {
            // Lasts until the end of the block. The source file is written before it and the last
            // picture after it, which shows that the store works again once there is room.
            const FullDisk disk(1000);
            QVERIFY(resultOf(m_store->add(picture(300), m_folder)).isEmpty());
            QVERIFY(resultOf(m_store->addFile(file, m_folder)).isEmpty());
        }
        QVERIFY(QDir(m_folder).isEmpty());
        // Two writes failed, but one message is enough. It may come late, hence the wait.
        QTRY_COMPARE(notices.size(), 1);
        QVERIFY(!resultOf(m_store->add(picture(300), m_folder)).isEmpty());
    }

    void readsAhead()
    {
        // The missing file stands in the middle, so that an error there would keep the last
        // picture from being read.
        const QStringList paths{resultOf(m_store->add(picture(), m_folder)), m_folder + "/missing.png",
                                resultOf(m_store->add(picture(90), m_folder))};
        const QFuture<void> reading = m_store->prepare(paths);
        QTRY_VERIFY(reading.isFinished());
        // With the file gone, the picture can come only from what was read ahead. Its width of 90
        // tells it from the first one, which has 60.
        QVERIFY(QFile::remove(paths.last()));
        QCOMPARE(m_store->take(paths.last()).image.width(), 90);
    }

    void linksIntoAnotherFolder()
    {
        const QString path = resultOf(m_store->add(picture(), m_folder));
        const QString linked = m_store->link(path, m_other);
        QCOMPARE(QFileInfo(linked).path(), m_other);
        // Releases the original and records its folder as empty, which deletes it. The linked file
        // must not depend on it.
        m_store->release(path);
        m_store->recorded(m_folder, {});
        QVERIFY(!QFile::exists(path));
        QCOMPARE(QImage(linked).convertToFormat(QImage::Format_ARGB32), picture());
        QVERIFY(m_store->link(m_folder + "/missing.png", m_other).isEmpty());
    }

    // A record may name a released picture until the next one is written.
    void deletesOnlyWhatNoRecordNames()
    {
        const QString path = resultOf(m_store->add(picture(), m_folder));
        const QString needed = resultOf(m_store->add(picture(), m_folder));
        m_store->release(path);
        QVERIFY(QFile::exists(path));
        // The released picture survives as long as the record of its own folder names it; a record
        // of another folder says nothing about it.
        m_store->recorded(m_folder, {QFileInfo(path).fileName()});
        QVERIFY(QFile::exists(path));
        m_store->recorded(m_other, {});
        QVERIFY(QFile::exists(path));

        QCOMPARE(m_store->released(m_folder), QSet<QString>{QFileInfo(path).fileName()});
        m_store->recorded(m_folder, {});
        QVERIFY(!QFile::exists(path));
        // This one was never released, so it stays although the last record doesn't name it.
        QVERIFY(QFile::exists(needed));
    }

    void deletesWhatWasDiscardedWhileItWasWritten()
    {
        // A larger picture takes longer to write, so that discard is likely to come before the
        // end. The future still gives the path, and the file disappears some time after that.
        const QFuture<QString> writing = m_store->add(picture(600), m_folder);
        m_store->discard(writing);
        const QString path = resultOf(writing);
        QVERIFY(!path.isEmpty());
        QTRY_VERIFY(!QFile::exists(path));
    }

private:
    QTemporaryDir m_dir;
    PictureStore *m_store = PictureStore::instance();
    QString m_folder;
    QString m_other;
};

QTEST_MAIN(TestPictureStore)
#include "tst_picturestore.moc"
