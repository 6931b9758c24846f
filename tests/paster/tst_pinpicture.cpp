/*
 * Checks that a PinPicture written to a folder comes back unchanged, whether it was made from an
 * image, a photo file or a drawing, and that PictureReader can load several of them in advance.
 * PinPicture::of() and ofFile() choose a file name, writeTo() puts the file into a folder under
 * that name, and pathOf() joins the two for reading. Each test function works in its own folder,
 * created in init().
 */
#include "paster/picturereader.h"
#include "paster/pinpicture.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"
#include "utils/images/imagefile.h"

#include <QDir>
#include <QImageReader>
#include <QTemporaryDir>
#include <QTest>

namespace {

// Neighbouring pixels differ in colour and opacity, so lost precision or a dropped alpha channel
// shows. Alpha runs from 255 down to 156 and then starts again, so no pixel is fully transparent,
// which could hide its colour.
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

} // namespace

// The files in which pinned windows keep their pictures.
class TestPinPicture : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        guardWindows(false); // the program has other threads for all this
    }
    void init()
    {
        m_folder = m_dir.filePath(QString(QTest::currentTestFunction()));
        QVERIFY(QDir().mkpath(m_folder));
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
        const PinPicture kept = PinPicture::of(image);
        QVERIFY(kept.writeTo(m_folder));
        const QImage read = QImageReader(pathOf(kept)).read();
        QCOMPARE(read.convertToFormat(QImage::Format_ARGB32), image);
        // Comparing two QImages ignores the ratio, so it is checked apart. Qt's reader takes it
        // from an "@2x" at the end of the base name, not from the pixels.
        QCOMPARE(read.devicePixelRatio(), ratio);
        // Two pictures of the same image get different names, so neither overwrites the file of
        // the other.
        QVERIFY(PinPicture::of(image).name != kept.name);
    }

    // Also when its own file has gone, and only the picture in the window is left.
    void keepsFileWithItsBytes()
    {
        const QString file = m_dir.filePath("Foto@2x.JPG");
        QVERIFY(picture().save(file));
        const PictureFile read = PictureReader::instance()->read(file);
        PinPicture kept = PinPicture::ofFile(file, {}, read.image, read.content);
        QVERIFY(kept.writeTo(m_folder));
        QVERIFY(filesAreEqual(pathOf(kept), file));
        // The suffix is put in lower case, while the mark for the pixel ratio stays.
        QVERIFY(kept.name.endsWith("@2x.jpg"));
        // Without the bytes, writeTo() has only the image to go by. It writes to the same path
        // again, and the pixels must match exactly, which another lossy encoding could not
        // promise.
        kept.content.clear();
        QVERIFY(kept.writeTo(m_folder));
        QCOMPARE(loadImageFile(pathOf(kept)).convertToFormat(QImage::Format_RGB32),
                 read.image.convertToFormat(QImage::Format_RGB32));
    }

    void keepsDrawingWithItsPictures()
    {
        const QString photo = m_dir.filePath("photo.png");
        const QString drawing = m_dir.filePath("drawing.svg");
        QVERIFY(picture().save(photo));
        const QByteArray svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                               "width='90' height='60'><image xlink:href='photo.png' width='90' height='60'/></svg>";
        QVERIFY(replaceFile(drawing, svg));
        const PictureFile read = PictureReader::instance()->read(drawing);
        // Makes sure that the linked photo was really drawn. A blank drawing would pass the
        // comparison at the end without proving anything.
        QVERIFY(read.image.pixelColor(30, 30).alpha() > 0);
        const PinPicture kept = PinPicture::ofFile(drawing, {}, read.image, read.content);
        QVERIFY(kept.writeTo(m_folder));
        // With the photo gone, the kept drawing can look the same only if it carries the photo
        // itself.
        QVERIFY(QFile::remove(photo));
        QCOMPARE(loadImageFile(pathOf(kept)), read.image);
    }

    void leavesNothingOfAFailedWrite()
    {
        const PinPicture large = PinPicture::of(picture(300));
        {
            // The limit lasts until the end of the block, so the same picture can be written in
            // full afterwards.
            const FullDisk disk(1000);
            QVERIFY(!large.writeTo(m_folder));
        }
        QVERIFY(QDir(m_folder).isEmpty());
        QVERIFY(large.writeTo(m_folder));
    }

    // A picture may lie in either of two folders.
    void readsAhead()
    {
        const PinPicture here = PinPicture::of(picture());
        const PinPicture there = PinPicture::of(picture(90));
        const QString other = m_dir.path();
        QVERIFY(here.writeTo(m_folder) && there.writeTo(other));
        // The last path names the first folder although its file lies in the other one. Results
        // are looked up by the path that was asked for, not by where the file was found.
        const QStringList paths{pathOf(here), m_folder + "/missing.png", pathOf(there)};
        PictureReader *reader = PictureReader::instance();
        const QFuture<void> reading = reader->prepare(paths, other);
        QTRY_VERIFY(reading.isFinished());
        // From here on the picture can only come from what was read ahead.
        QVERIFY(QFile::remove(pathOf(here)));
        QCOMPARE(reader->prepared(paths.first()).image.width(), 60);
        QVERIFY(reader->prepared(paths.at(1)).image.isNull());
        QCOMPARE(reader->prepared(paths.last()).image.width(), 90);
        reader->forget(paths);
        QVERIFY(reader->prepared(paths.last()).image.isNull());
    }

private:
    QString pathOf(const PinPicture &kept) const { return m_folder + '/' + kept.name; }

    QTemporaryDir m_dir;
    QString m_folder;
};

QTEST_MAIN(TestPinPicture)
#include "tst_pinpicture.moc"
