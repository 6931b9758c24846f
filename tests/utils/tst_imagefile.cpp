/*
 * Checks the way of pictures into files and back: free names, quality, metadata and failures when
 * saving, and orientation, colour profiles, icons and SVG when loading, with a few helpers at the
 * end. Most files lie in one temporary folder, which initTestCase also hands to the settings. It
 * is kept between the tests, so a name that one has taken is still taken for the next. Tests that
 * change a setting reset it. Failed writes are provoked with FullDisk and a read-only folder, and
 * the old file must survive them.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"
#include "utils/images/imagefile.h"

#include <QBuffer>
#include <QColorSpace>
#include <QFileInfo>
#include <QPainter>
#include <QProcess>
#include <QRandomGenerator>
#include <QStringEncoder>
#include <QTest>
#include <QtConcurrentRun>
#include <QtEndian>
#include <unistd.h>

class TestImageFile : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void quality_data();
    void quality();
    void numbersTakenNames();
    void savesAtOnceGetDifferentNames();
    void turnsPhotosUpright_data();
    void turnsPhotosUpright();
    void convertsToSrgb_data();
    void convertsToSrgb();
    void largestPictureOfAnIcon();
    void relativePaths();
    void alphaChannel_data();
    void alphaChannel();
    void namesSoftware();
    void failureKeepsTheOldFile_data();
    void failureKeepsTheOldFile();
    void readOnlyFolder();
    void loadsByContent();
    void loadsSvg();
    void drawsSvgAsItIs();
    void takesLinkedPicturesOfSvg();
    void keepsOtherFilesOutOfSvg_data();
    void keepsOtherFilesOutOfSvg();
    void supportedFiles();
    void encodings();
    void padding();

private:
    static QImage filled(const QColor &color, QImage::Format format = QImage::Format_ARGB32_Premultiplied)
    {
        QImage image(40, 30, format);
        image.fill(color);
        return image;
    }
    static QImage noise()
    {
        // Random pixels hardly shrink when encoded, so the file is sure to exceed the limits set
        // with FullDisk. The format has four bytes a pixel, hence one quint32 for each.
        QImage image(900, 700, QImage::Format_RGB32);
        for (int y = 0; y < image.height(); ++y)
            QRandomGenerator::global()->fillRange(reinterpret_cast<quint32 *>(image.scanLine(y)), image.width());
        return image;
    }
    QString path(const QString &name) const { return m_dir.filePath(name); }
    void write(const QString &name, const QByteArray &content = {}) const
    {
        QFile file(path(name));
        // A failed QVERIFY leaves only this helper. The calling test is marked as failed but goes
        // on.
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
    }

    QTemporaryDir m_dir;
};

void TestImageFile::initTestCase()
{
    initTestSettings(m_dir.path());
    guardWindows(false); // the program has other threads for all this
}

void TestImageFile::quality_data()
{
    QTest::addColumn<int>("common");
    QTest::addColumn<int>("jpg");
    QTest::addColumn<QString>("path");
    QTest::addColumn<int>("expected");

    // The quality for JPEG doesn't concern a PNG, so the common one applies.
    QTest::newRow("common") << 85 << 20 << "a.png" << 85;
    // With -1 for both nothing is chosen: JPEG then gets 70, whatever the case of its suffix, and
    // other formats keep -1.
    QTest::newRow("default of JPEG") << -1 << -1 << "a.JPG" << 70;
    QTest::newRow("default of the format") << -1 << -1 << "a.png" << -1;
    QTest::newRow("own") << -1 << 20 << "a.jpg" << 20;
    // Values above the range are cut to 100.
    QTest::newRow("own, too high") << -1 << 120 << "a.jpg" << 100;
}

void TestImageFile::quality()
{
    QFETCH(int, common);
    QFETCH(int, jpg);
    QFETCH(QString, path);
    Settings::instance()->setValue(keys::outputImageQuality, common);
    Settings::instance()->setValue(keys::outputImageQualityJpg, jpg);
    QTEST(imageQualityFor(path), "expected");
    Settings::instance()->reset(keys::outputImageQuality);
    Settings::instance()->reset(keys::outputImageQualityJpg);
}

void TestImageFile::numbersTakenNames()
{
    // The "%1" in the folder's name would be replaced if a path were ever used as a template for
    // arg(), so it must come through unchanged.
    QVERIFY(QDir(m_dir.path()).mkpath("a%1"));
    // The third argument asks for a free name. Without it, an existing file is replaced.
    const auto save = [&] { return saveImageToPath(filled(Qt::red), path("a%1/x.y.png"), true, false, false); };
    QCOMPARE(save(), path("a%1/x.y.png"));
    // The number goes before the last suffix only: "x.y.png" becomes "x.y_0.png" and then
    // "x.y_1.png".
    QCOMPARE(save(), path("a%1/x.y_0.png"));
    QCOMPARE(save(), path("a%1/x.y_1.png"));
    QCOMPARE(saveImageToPath(filled(Qt::blue), path("a%1/x.y.png"), false, false, false), path("a%1/x.y.png"));
    QCOMPARE(loadImageFile(path("a%1/x.y.png")).pixelColor(0, 0), QColor(Qt::blue));
    // Replacing the first file must leave the numbered ones alone.
    QCOMPARE(loadImageFile(path("a%1/x.y_1.png")).pixelColor(0, 0), QColor(Qt::red));

    QCOMPARE(saveImageToPath(filled(Qt::red), path("a%1/.png"), true, false, false), path("a%1/.png"));
    // Even a name that is nothing but a suffix gets its number in front of the dot.
    QCOMPARE(saveImageToPath(filled(Qt::red), path("a%1/.png"), true, false, false), path("a%1/_0.png"));

    // 251 + 4 = 255 characters, the longest name that common file systems take. Saving must
    // therefore not depend on a longer name for a temporary file.
    const QString longest = path(QString(251, 'x') + ".png");
    QCOMPARE(saveImageToPath(filled(Qt::red), longest, true, false, false), longest);
}

// Choosing a free name and taking it has to be a single step. Otherwise two of the 24 saves could
// find the same name free, and one picture would be lost.
void TestImageFile::savesAtOnceGetDifferentNames()
{
    constexpr int count = 24;
    QList<QFuture<QString>> saves;
    for (int i = 0; i < count; ++i) {
        // The folder doesn't exist yet, so the saves also compete in creating it. The red value i
        // tells afterwards whose picture a file holds.
        saves << QtConcurrent::run(
            [=, this] { return saveImageToPath(filled(QColor(i, 0, 0)), path("at once/s.png"), true, true, false); });
    }
    QSet<QString> names;
    for (int i = 0; i < count; ++i) {
        names << saves[i].result();
        QCOMPARE(loadImageFile(saves[i].result()).pixelColor(0, 0), QColor(i, 0, 0));
    }
    QCOMPARE(names.size(), count);
}

void TestImageFile::turnsPhotosUpright_data()
{
    QTest::addColumn<int>("orientation");
    QTest::addColumn<QPoint>("red"); // where the picture's first pixel is then
    QTest::newRow("mirrored") << 2 << QPoint(39, 0);
    QTest::newRow("upside down") << 3 << QPoint(39, 19);
    // A quarter turn clockwise takes the first pixel of the 40 x 20 picture to the upper right
    // corner, (19, 0) of 20 x 40.
    QTest::newRow("held upright") << 6 << QPoint(19, 0);
    QTest::newRow("and mirrored") << 7 << QPoint(19, 39);
    QTest::newRow("the other way") << 8 << QPoint(0, 39);
}

void TestImageFile::turnsPhotosUpright()
{
    QFETCH(int, orientation);
    QFETCH(QPoint, red);
    const auto encoded = [](const char *format) {
        QImage image(40, 20, QImage::Format_RGB32);
        image.fill(Qt::white);
        // A whole block is painted because lossy compression would blur a single pixel. The
        // painter is a temporary, so it has ended before the image is saved.
        QPainter(&image).fillRect(0, 0, 8, 8, Qt::red);
        QByteArray bytes;
        QBuffer buffer(&bytes);
        image.save(&buffer, format, 100);
        return bytes;
    };
    // The length is given because the data contains zero bytes, where a plain C string would end.
    QByteArray exif("MM\0\x2a\0\0\0\x08\0\1\x01\x12\0\3\0\0\0\1\0\0\0\0\0\0\0\0", 26);
    exif[19] = char(orientation);
    QByteArray jpeg = encoded("jpg");
    // Both parts go in at offset 2, so the one inserted last comes first in the file.
    jpeg.insert(2, exif).insert(2, QByteArray("\xff\xe1\0\x22\x45xif\0\0", 10));
    QByteArray webp = encoded("webp");
    webp.insert(12, QByteArray("VP8X\x0a\0\0\0\x08\0\0\0\x27\0\0\x13\0\0", 18)); // has Exif, 40 x 20
    webp += QByteArray("EXIF\x1a\0\0\0", 8) + exif;
    // The size in the file's header doesn't count the first 8 bytes. It has to be set last, after
    // everything else has been added.
    qToLittleEndian(quint32(webp.size() - 8), webp.data() + 4);

    for (const auto &[name, photo] : {std::pair("photo.jpg", jpeg), std::pair("photo.webp", webp)}) {
        QVERIFY(replaceFile(path(name), photo));
        const QImage image = loadImageFile(path(name));
        // Orientations above 4 include a quarter turn, which swaps width and height.
        QCOMPARE(image.size(), orientation > 4 ? QSize(20, 40) : QSize(40, 20));
        const QColor corner = image.pixelColor(red);
        // The bounds allow for the loss of JPEG and WebP.
        QVERIFY2(corner.red() > 200 && corner.green() < 100, name);
        // A picture taken from memory has to be turned just like one from a file.
        QCOMPARE(imageFromData(photo), image);
    }
}

void TestImageFile::convertsToSrgb_data()
{
    QTest::addColumn<QColorSpace>("space");
    QTest::addColumn<QColor>("expected");
    const QColor raw(200, 100, 50);
    QTest::newRow("none") << QColorSpace() << raw;
    QTest::newRow("sRGB") << QColorSpace(QColorSpace::SRgb) << raw;
    // A gamma of 2.2 is so close to the curve of sRGB that the values are expected to stay as they
    // are.
    QTest::newRow("nearly sRGB") << QColorSpace(QColorSpace::Primaries::SRgb, 2.2f) << raw;
    // Adobe RGB spans a wider range, so the same colour needs a stronger red in sRGB: 227 instead
    // of 200.
    QTest::newRow("Adobe RGB") << QColorSpace(QColorSpace::AdobeRgb) << QColor(227, 100, 42);
}

void TestImageFile::convertsToSrgb()
{
    QFETCH(QColorSpace, space);
    QFETCH(QColor, expected);
    QImage photo = filled(QColor(200, 100, 50), QImage::Format_RGB32);
    photo.setColorSpace(space);
    QVERIFY(photo.save(path("profile.png")));
    QCOMPARE(loadImageFile(path("profile.png")).pixelColor(0, 0), expected);
}

void TestImageFile::largestPictureOfAnIcon()
{
    // Each picture: its size, colours and place, then the picture itself
    QByteArray directory("\0\0\1\0\3\0", 6);
    QByteArray pictures;
    // The largest one is neither first nor last, so picking by position would give the wrong size.
    for (const int side : {16, 48, 32}) {
        QByteArray png;
        QBuffer buffer(&png);
        QVERIFY(filled(Qt::red, QImage::Format_ARGB32).scaled(side, side).save(&buffer, "png"));
        QDataStream stream(&directory, QIODevice::Append);
        // QDataStream writes big endian by default, but icon files are little endian.
        stream.setByteOrder(QDataStream::LittleEndian);
        // Each entry takes 1 + 1 + 2 + 2 + 2 + 4 + 4 = 16 bytes. The pictures follow the header of
        // 6 bytes and three entries, so the first starts at 54 and each later one after those
        // collected so far.
        stream << quint8(side) << quint8(side) << quint16(0) << quint16(1) << quint16(32) << quint32(png.size())
               << quint32(6 + 3 * 16 + pictures.size());
        pictures += png;
    }
    write("program.ico", directory + pictures);
    QCOMPARE(loadImageFile(path("program.ico")).size(), QSize(48, 48));
}

void TestImageFile::relativePaths()
{
    // With the fourth argument false nothing is saved and the result is empty. With true the path
    // is put into the test's folder, the missing "shots" is created and the "./" is gone from the
    // returned path.
    QCOMPARE(saveImageToPath(filled(Qt::red), "shots/./a.png", false, false, false), QString());
    QCOMPARE(saveImageToPath(filled(Qt::red), "shots/./a.png", false, true, false), path("shots/a.png"));
    QVERIFY(QFile::exists(path("shots/a.png")));
}

void TestImageFile::alphaChannel_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QColor>("color");
    QTest::addColumn<bool>("keepAlpha");
    QTest::addColumn<bool>("hasAlpha");
    QTest::addColumn<QColor>("expected");

    // A fully transparent red. The premultiplied format can't keep the colour of such a pixel, so
    // the red must not show up in the files.
    const QColor glass(255, 0, 0, 0);
    // An opaque picture loses its alpha channel unless it is to be kept.
    QTest::newRow("opaque") << "a.png" << QColor(Qt::red) << false << false << QColor(Qt::red);
    QTest::newRow("opaque, kept") << "b.png" << QColor(Qt::red) << true << true << QColor(Qt::red);
    QTest::newRow("translucent") << "c.png" << QColor(0, 0, 0, 0) << false << true << QColor(0, 0, 0, 0);
    // JPEG has no transparency, so the picture is put on white. Asking to keep the alpha channel
    // can't change that.
    QTest::newRow("JPEG") << "d.jpg" << glass << false << false << QColor(Qt::white);
    QTest::newRow("JPEG, kept") << "e.JPEG" << glass << true << false << QColor(Qt::white);
    QTest::newRow("BMP") << "f.bmp" << glass << false << false << QColor(Qt::white);
    // The comparison includes the colour of invisible pixels, which comes back from WebP as 1, 1,
    // 1. What counts is the alpha of 0.
    QTest::newRow("WebP") << "g.webp" << QColor(0, 0, 0, 0) << false << true << QColor(1, 1, 1, 0);
}

void TestImageFile::alphaChannel()
{
    QFETCH(QString, name);
    QFETCH(QColor, color);
    QFETCH(bool, keepAlpha);
    QVERIFY(writeImageFile(filled(color), path(name), keepAlpha));
    const QImage written = loadImageFile(path(name));
    QTEST(written.hasAlphaChannel(), "hasAlpha");
    QTEST(written.pixelColor(3, 3), "expected");
}

void TestImageFile::namesSoftware()
{
    QImage image = filled(Qt::red);
    image.setText("Author", "me");
    QVERIFY(writeImageFile(image, path("named.png"), false));
    // The program adds its name, and texts already in the image stay.
    QCOMPARE(QImage(path("named.png")).text("Software"), "Corvella");
    QCOMPARE(QImage(path("named.png")).text("Author"), "me");
    QVERIFY(writeImageFile(image, path("named.jpg"), false));
    QVERIFY(readFileContents(path("named.jpg")).contains("Corvella"));

    Settings::instance()->setValue(keys::miscSoftwareMetadata, false);
    QVERIFY(writeImageFile(image, path("anonymous.png"), false));
    QVERIFY(writeImageFile(image, path("anonymous.jpg"), false));
    // The raw bytes are searched, so the name would be found wherever in the file it was written.
    QVERIFY(!readFileContents(path("anonymous.png")).contains("Corvella"));
    QVERIFY(!readFileContents(path("anonymous.jpg")).contains("Corvella"));
    Settings::instance()->reset(keys::miscSoftwareMetadata);
}

void TestImageFile::failureKeepsTheOldFile_data()
{
    QTest::addColumn<QString>("name");
    for (const char *name : {"full.png", "full.jpg", "full.bmp"})
        QTest::newRow(name) << name;
}

void TestImageFile::failureKeepsTheOldFile()
{
    QFETCH(QString, name);
    QVERIFY(writeImageFile(filled(Qt::red), path(name), false));
    const QByteArray old = readFileContents(path(name));
    // Made outside the block so that only the writing falls under the limit.
    const QImage large = noise();
    {
        // The limit holds until the end of the block. The files are read and compared after that.
        const FullDisk disk(100000);
        QVERIFY(!writeImageFile(large, path(name), false));
        // Asking for a free name must not help either: the save fails, reports an empty path and
        // leaves no numbered file.
        QCOMPARE(saveImageToPath(large, path(name), true, false, false), QString());
    }
    QCOMPARE(readFileContents(path(name)), old);
    // "full.png" gives the filter "full*.png*", which finds numbered files as well as leftovers
    // with something added at the end. Only the old file may be there.
    QCOMPARE(QDir(m_dir.path()).entryList({name.chopped(4) + "*" + name.right(4) + "*"}, QDir::Files), {name});
}

void TestImageFile::readOnlyFolder()
{
    // Outside the test's own folder, which nobody else may enter
    const QTemporaryDir dir("/tmp/readonly.XXXXXX");
    const QString own = dir.filePath("own.png");
    QVERIFY(filled(Qt::blue).save(own));
    // Qt's flags have one hexadecimal digit each for owner, user, group and others: 6 is read and
    // write, 5 is read and enter. So this file can be written by everybody, but none can be added
    // to its folder.
    QVERIFY(QFile::setPermissions(own, QFile::Permissions(0x6666)));
    QVERIFY(QFile::setPermissions(dir.path(), QFile::Permissions(0x5555)));

    const uid_t user = geteuid();
    if (user == 0)
        QCOMPARE(seteuid(65534), 0); // permissions don't hold for the superuser
    const QString created = saveImageToPath(filled(Qt::red), dir.filePath("new.png"), true, true, false);
    // No temporary file can be made beside it, so the picture has to be written into the existing
    // file, which needs no right to change the folder.
    const bool replaced = writeImageFile(filled(Qt::red), own, false);
    const QByteArray old = readFileContents(own);
    bool isDiskFull = false;
    {
        // The limit is exactly the size of the old content, which therefore still fits when it is
        // put back, while the noise doesn't.
        const FullDisk disk(rlim_t(old.size()));
        isDiskFull = !writeImageFile(noise(), own, false);
    }
    // The checks wait until the user is restored. A failing one leaves the function at once, and
    // the remaining tests would then run with the wrong user.
    if (user == 0)
        QCOMPARE(seteuid(user), 0);

    // The folder must be writable again, or the temporary folder couldn't be removed with its
    // file.
    QVERIFY(QFile::setPermissions(dir.path(), QFile::Permissions(0x7700)));
    QCOMPARE(created, QString());
    QVERIFY(replaced && isDiskFull);
    QCOMPARE(loadImageFile(own).pixelColor(0, 0), QColor(Qt::red));
    QCOMPARE(readFileContents(own), old);
}

void TestImageFile::loadsByContent()
{
    // What is in a file decides, not its suffix: a PNG loads under the name of a JPEG, while text
    // named .png gives a null image.
    QVERIFY(filled(Qt::red).save(path("really.png")));
    QVERIFY(QFile::rename(path("really.png"), path("really.jpg")));
    QCOMPARE(loadImageFile(path("really.jpg")).size(), QSize(40, 30));
    write("text.png", "no image");
    QVERIFY(loadImageFile(path("text.png")).isNull());
    QVERIFY(loadImageFile(path("missing.svg")).isNull());
}

void TestImageFile::loadsSvg()
{
    write("drawing.SVG", R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10">
        <clipPath id="c"><g><rect width="20" height="10"/></g></clipPath>
        <rect x="10" width="10" height="10" fill="#00ff00"/></svg>)");
    QByteArray data;
    // The second argument receives the content of the file along with the picture.
    const QImage image = loadImageFile(path("drawing.SVG"), &data);
    QCOMPARE(image.size(), QSize(20, 10));
    QCOMPARE(image.pixelColor(15, 5), QColor(Qt::green));
    // Where nothing is drawn, the picture stays transparent.
    QCOMPARE(image.pixelColor(5, 5).alpha(), 0);
    QVERIFY(data.contains("<rect"));

    // At four bytes a pixel this would take 3.6 GB, so it is refused.
    write("huge.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="30000" height="30000"/>)");
    QVERIFY(loadImageFile(path("huge.svg")).isNull());
}

// Blanks between the parts of a text are part of it; no others are added.
void TestImageFile::drawsSvgAsItIs()
{
    // Each call overwrites the same file, which works because the picture has been drawn before
    // the next call.
    const auto drawn = [this](const QByteArray &text) {
        write("text.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='200' height='30'><clipPath/>"
                          "<text y='20' font-size='20'>" +
                              text + "</text></svg>");
        return loadImageFile(path("text.svg"));
    };
    const QImage apart = drawn("Co ffee");
    // Comparing two drawings with each other makes the test independent of the fonts installed.
    QCOMPARE(drawn("<tspan>Co</tspan><tspan>ffee</tspan>"), drawn("Coffee"));
    QCOMPARE(drawn("<tspan>Co</tspan> <tspan>ffee</tspan>"), apart);
}

void TestImageFile::takesLinkedPicturesOfSvg()
{
    QVERIFY(QDir(m_dir.path()).mkpath("drawing/my photos"));
    QVERIFY(filled(Qt::red).save(path("drawing/red.png")));
    QVERIFY(filled(Qt::green).save(path("drawing/my photos/a&b.png")));
    QVERIFY(filled(Qt::blue).save(path("secret.png")));
    QVERIFY(QFile::link(path("secret.png"), path("drawing/link.png")));
    // The first two lie in the drawing's folder. "%20" and "&amp;" have to be decoded to find "my
    // photos/a&b.png". The other three lead to secret.png outside: by "..", by a full path and by
    // a link within the folder.
    const QStringList links{"red.png", "my%20photos/a&amp;b.png", "../secret.png", path("secret.png"), "link.png"};
    QByteArray images;
    // Picture i starts at x = 10 * i, so 10 * i + 5 is its middle. The link is filled in last, as
    // its "%20" would otherwise be taken for a placeholder by the next arg().
    for (int i = 0; i < links.size(); ++i)
        images +=
            QString("<image width='10' x='%1' xlink:href=\"%2\" height='10'/>").arg(10 * i).arg(links[i]).toUtf8();
    const QString svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                        "width='50' height='10'>" +
                        images + "</svg>";

    // In UTF-16 a search through the plain bytes would find no links, so the text has to be
    // decoded first.
    for (const auto encoding : {QStringConverter::Utf8, QStringConverter::Utf16}) {
        QStringEncoder encode(encoding, QStringConverter::Flag::WriteBom);
        write("drawing/links.svg", encode(svg));
        const QImage image = loadImageFile(path("drawing/links.svg"));
        QCOMPARE(image.pixelColor(5, 5), QColor(Qt::red));
        QCOMPARE(image.pixelColor(15, 5), QColor(Qt::green));
        for (int i = 2; i < links.size(); ++i)
            QCOMPARE(image.pixelColor(10 * i + 5, 5).alpha(), 0);
    }
}

void TestImageFile::keepsOtherFilesOutOfSvg_data()
{
    QTest::addColumn<QByteArray>("svg");
    // The ">" in the quoted id doesn't end the tag. Whoever looks for the link must not stop
    // there.
    const QByteArray start = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                             "width='10' height='10'><image id='a>b' width='10' height='10' xlink:href='";
    const QByteArray end = "'/></svg>";
    const QByteArray plain = start + path("secret.png").toUtf8() + end;
    QTest::newRow("plain") << plain;
    // The path stands only in the entity, so the link shows it only after that has been expanded.
    QTest::newRow("entity") << "<!DOCTYPE svg [<!ENTITY file '" + path("secret.png").toUtf8() + "'>]>" + start +
                                   "&file;" + end;
    // The inner drawing is embedded as data, and its own link must be left out just the same.
    QTest::newRow("drawing in it") << start + "data:image/svg+xml;base64," + plain.toBase64() + end;

    QProcess gzip;
    gzip.start("gzip", {"-c"});
    gzip.write(plain);
    // gzip reads until its input ends, so without this it would not finish.
    gzip.closeWriteChannel();
    gzip.waitForFinished();
    QTest::newRow("packed") << gzip.readAllStandardOutput();
}

void TestImageFile::keepsOtherFilesOutOfSvg()
{
    QFETCH(QByteArray, svg);
    QVERIFY(filled(Qt::blue).save(path("secret.png")));
    QVERIFY(QDir(m_dir.path()).mkpath("drawing"));
    write("drawing/any.svg", svg);
    // The drawing itself must load, which its size shows, but without a trace of the blue picture.
    // This holds for files and for data in memory.
    for (const QImage &image : {loadImageFile(path("drawing/any.svg")), imageFromData(svg)}) {
        QCOMPARE(image.size(), QSize(10, 10));
        QCOMPARE(image.pixelColor(5, 5).alpha(), 0);
    }
}

void TestImageFile::supportedFiles()
{
    const auto create = [&](const QString &name, qint64 size) {
        write(name);
        // Resizing makes a large file without writing its content, so only name, size and kind of
        // file can decide here.
        QVERIFY(QFile::resize(path(name), size));
    };
    constexpr qint64 megabyte = 1024 * 1024;
    create("e.png", 30 * megabyte);
    create("e.raw", 30 * megabyte);
    create("f.raw", megabyte);
    create("e.PDF", 10);
    // A known picture suffix is accepted at 30 MB, an unknown one at 1 MB but not at 30. A PDF is
    // refused however small it is, as are folders and missing files.
    QVERIFY(isSupportedImageFile(path("e.png")) && isSupportedImageFile(path("f.raw")));
    QVERIFY(!isSupportedImageFile(path("e.raw")) && !isSupportedImageFile(path("e.PDF")));
    QVERIFY(!isSupportedImageFile(m_dir.path()) && !isSupportedImageFile(path("missing.png")));
}

void TestImageFile::encodings()
{
    const QImage image = filled(QColor(10, 200, 90, 128));
    const QByteArray raw = encodeImageData(image, DataEncoding::Raw);
    QCOMPARE(QImage::fromData(raw, "png").pixelColor(0, 0).alpha(), 128);
    QCOMPARE(QByteArray::fromBase64(encodeImageData(image, DataEncoding::Base64)), raw);
    const QByteArray percent = encodeImageAsync(image, DataEncoding::PercentEncodedBase64).result();
    // These characters of Base64 have a meaning of their own in web addresses, so each must be
    // written as a percent code.
    QVERIFY(!percent.contains('+') && !percent.contains('/') && !percent.contains('='));
    QCOMPARE(QByteArray::fromBase64(QByteArray::fromPercentEncoding(percent)), raw);
    // A value outside the enum gives the raw data.
    QCOMPARE(encodeImageData(image, DataEncoding(3)), raw);

    // All three files have the same size and start alike. Only the last of 5001 bytes differs, so
    // the whole content must be compared.
    write("one", QByteArray(5000, 'a') + "b");
    write("same", QByteArray(5000, 'a') + "b");
    write("other", QByteArray(5000, 'a') + "c");
    const auto same = [&](const char *a, const char *b) {
        return sameFileContents(QFileInfo(path(a)), QFileInfo(path(b)));
    };
    // A missing file isn't even the same as itself.
    QVERIFY(same("one", "same") && !same("one", "other") && !same("missing", "missing"));
}

void TestImageFile::padding()
{
    QImage image(10, 100, QImage::Format_RGB32);
    image.fill(Qt::green);
    image.setPixelColor(9, 99, Qt::red);
    // The width lacks 40 pixels, so 20 are added on each side. The same margin goes above and
    // below, although the height was enough: 100 + 40 = 140. The red pixel moves from (9, 99) to
    // (29, 119).
    const QImage padded = padImageToMinimum(image, 50, 50);
    QCOMPARE(padded.size(), QSize(50, 140));
    QCOMPARE(padded.pixelColor(0, 0), QColor(Qt::green));
    QCOMPARE(padded.pixelColor(29, 119), QColor(Qt::red));
    QCOMPARE(padImageToMinimum(image, 10, 20).size(), image.size());
}

QTEST_MAIN(TestImageFile)
#include "tst_imagefile.moc"
