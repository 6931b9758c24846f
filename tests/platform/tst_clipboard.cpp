/*
 * Checks what the program's clipboard gives to other programs and takes from them, and how it
 * copes with answers that come late, never or for something already replaced. The tests share one
 * Clipboard and run in the order of their declaration, so each begins with what the former left.
 * copy() sets an image and waits for its future, while pasted() asks through a process of its own
 * and keeps the event loop here running to answer it. The file name pattern and the folder set at
 * the start decide which names the file tests expect.
 */
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/clipboardowner.h"
#include "support/testsettings.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"

#include <QClipboard>
#include <QMimeData>
#include <QProcess>
#include <QSemaphore>
#include <QSignalSpy>
#include <QTest>
#include <QThread>
#include <QTimer>

// The other program is xclip.
class TestClipboard : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void picturesFollowEachOther(); // first: histories of desktops behave otherwise once they hold a text
    void textBothWays();
    void imageToOthers_data();
    void imageToOthers();
    void imageIsOfferedInFewFormats();
    void ownCopyIsKnownWhoeverHoldsIt();
    void imageFromOthers();
    void silentProgramDoesNotStopThisOne();
    void otherFormatsStayBesideAnImage();
    void nullImageChangesNothing();
    // Needs a temp folder without files of this name, so it comes before the other tests that copy
    // files.
    void asFile();
    void oldFilesGo();
    void existingFileKeepsItsBytes();
    void failedFileLeavesTheImage();
    void earlyPasteDoesNotStopTheProgram();
    void replacedPictureLeavesNobodyWaiting();
    void expectedPictureIsWaitedFor_data();
    void expectedPictureIsWaitedFor();

private:
    // The program goes on meanwhile: it is the one that answers.
    static QByteArray pasted(const QString &target)
    {
        QProcess xclip;
        xclip.start("xclip", {"-selection", "clipboard", "-t", target, "-o"});
        // Waiting with waitForFinished() would block the event loop that has to answer xclip, and
        // both would wait for each other. After 10 s the text returned instead makes the
        // comparison fail with its reason.
        const bool ended = QTest::qWaitFor([&] { return xclip.state() == QProcess::NotRunning; }, 10000);
        return ended ? xclip.readAllStandardOutput() : QByteArray("xclip hangs");
    }

    // True only if the future ends within the time of qWaitFor and wasn't cancelled.
    static bool copy(const QImage &image, const Clipboard::Options &options)
    {
        const QFuture<void> future = Clipboard::instance()->setImage(image, options);
        return QTest::qWaitFor([&] { return future.isFinished(); }) && !future.isCanceled();
    }

    static QImage filled(const QColor &color)
    {
        // The format has an alpha channel even when the colour is opaque, on which the rows of
        // imageToOthers() rely. Many tests compare with this size.
        QImage image(40, 30, QImage::Format_ARGB32_Premultiplied);
        image.fill(color);
        return image;
    }

    QTemporaryDir m_dir;
};

void TestClipboard::initTestCase()
{
    initTestSettings(m_dir.path());
    // The umlaut shows whether names survive the encoding of URLs, and the suffix whether the
    // format follows the picture.
    Settings::instance()->setValue(keys::outputFileNamePattern, "clip ä.jpg");
}

void TestClipboard::picturesFollowEachOther()
{
    for (const QColor &color : {Qt::red, Qt::green, Qt::blue, Qt::white}) {
        QVERIFY(copy(filled(color), {}));
        QTest::qWait(1000); // histories take their time
        QCOMPARE(QImage::fromData(pasted("image/png")).pixelColor(1, 1), color);
    }
}

void TestClipboard::textBothWays()
{
    Clipboard *clipboard = Clipboard::instance();
    clipboard->setText("grün");
    QCOMPARE(clipboard->text(), "grün");
    // The text can be read back at once, but the ownership may come a little later.
    QTRY_VERIFY(clipboard->ownsClipboard());
    QCOMPARE(pasted("UTF8_STRING"), "grün");

    QProcess xclip;
    // With -quiet xclip stays in the foreground, so killing this process really ends the owner of
    // the clipboard.
    xclip.start("xclip", {"-selection", "clipboard", "-quiet"});
    // 5 letters times 1048576 make 5 MiB.
    const QString large = QString("blau ").repeated(1 << 20); // comes in parts
    xclip.write(large.toUtf8());
    xclip.closeWriteChannel();
    QTRY_VERIFY(clipboard->text() == large);
    QVERIFY(!clipboard->ownsClipboard());
    xclip.kill();
    xclip.waitForFinished();
    // An empty text takes the clipboard over like any other.
    clipboard->setText("");
    QTRY_VERIFY(clipboard->ownsClipboard());
    QCOMPARE(clipboard->text(), "");
}

void TestClipboard::imageToOthers_data()
{
    QTest::addColumn<QColor>("color");
    QTest::addColumn<bool>("removeAlpha");
    QTest::addColumn<bool>("hasAlpha");
    // An opaque picture keeps its alpha channel unless the option removes it. In the last row the
    // option is on, but the alpha of 0 is in use and so the channel must stay.
    QTest::newRow("opaque") << QColor(200, 10, 20) << false << true;
    QTest::newRow("opaque, alpha removed") << QColor(200, 10, 20) << true << false;
    QTest::newRow("translucent") << QColor(200, 10, 20, 0) << true << true;
}

void TestClipboard::imageToOthers()
{
    QFETCH(QColor, color);
    QFETCH(bool, removeAlpha);
    Clipboard::Options options;
    options.autoAlphaChannelRemoval = removeAlpha;
    QVERIFY(copy(filled(color), options));
    QTEST(Clipboard::instance()->image().hasAlphaChannel(), "hasAlpha");

    const QImage received = QImage::fromData(pasted("image/png"), "png");
    QCOMPARE(received.size(), QSize(40, 30));
    // Only the alpha is compared, since a premultiplied pixel with alpha 0 keeps no colour.
    QCOMPARE(received.pixelColor(1, 1).alpha(), color.alpha());
    QCOMPARE(QImage::fromData(pasted("image/bmp"), "bmp").size(), QSize(40, 30));
}

// Some clipboard managers ask at once for all that is offered.
void TestClipboard::imageIsOfferedInFewFormats()
{
    QVERIFY(copy(filled(Qt::red), {}));
    const QList<QByteArray> targets = pasted("TARGETS").split('\n');
    // Counts all image formats, so that an additional one is noticed too.
    QCOMPARE(std::count_if(targets.begin(), targets.end(), [](const auto &name) { return name.startsWith("image/"); }),
             2);
    QVERIFY(targets.contains("image/png") && targets.contains("image/bmp"));
}

// They take the clipboard over as well.
void TestClipboard::ownCopyIsKnownWhoeverHoldsIt()
{
    Clipboard *clipboard = Clipboard::instance();
    // The manager offers the mark of the red copy. In the first turn that is the last copy and
    // counts as the program's own. In the second a blue one was made after it, so the same mark is
    // out of date.
    for (const bool isLast : {true, false}) {
        QVERIFY(copy(filled(Qt::red), {}));
        const QByteArray mark = pasted("corvella/copy");
        if (!isLast)
            QVERIFY(copy(filled(Qt::blue), {}));
        QProcess manager;
        manager.start("xclip", {"-selection", "clipboard", "-t", "corvella/copy", "-quiet"});
        manager.write(mark);
        manager.closeWriteChannel();
        // For Qt the clipboard belongs to xclip in both turns. Only the mark can tell whose copy
        // it is.
        QTRY_VERIFY(!QGuiApplication::clipboard()->ownsClipboard());
        QTRY_COMPARE(clipboard->mimeData() ? clipboard->mimeData()->data("corvella/copy") : QByteArray(), mark);
        QCOMPARE(clipboard->ownsClipboard(), isLast);
        manager.kill();
        manager.waitForFinished();
    }
}

void TestClipboard::imageFromOthers()
{
    QProcess xclip;
    xclip.start("xclip", {"-selection", "clipboard", "-t", "image/png", "-quiet"});
    xclip.write(encodeImageData(filled(Qt::blue), DataEncoding::Raw));
    xclip.closeWriteChannel();
    // Own pictures have the same size, so the check of the size means something only once the
    // clipboard belongs to xclip.
    QTRY_VERIFY(!Clipboard::instance()->ownsClipboard());
    QTRY_COMPARE(Clipboard::instance()->image().size(), QSize(40, 30));
    QCOMPARE(Clipboard::instance()->image().pixelColor(2, 2), QColor(Qt::blue));
    xclip.kill();
    xclip.waitForFinished();
}

// It offers something and then hangs.
void TestClipboard::silentProgramDoesNotStopThisOne()
{
    ClipboardOwner owner("text");
    owner.hang();

    // Ticks every 100 ms, but only while mimeData() below lets events through.
    int turns = 0; // of the event loop
    QTimer tick;
    tick.callOnTimeout([&] { ++turns; });
    tick.start(100);
    QSignalSpy changes(QGuiApplication::clipboard(), &QClipboard::dataChanged);
    QProcess other; // copies something meanwhile, which is read at once
    // Set up before the clipboard is read, because it has to fire during that call. The newer text
    // is then read while the first reading still waits for the hanging program.
    QTimer::singleShot(100, this, [&] {
        other.start("xclip", {"-selection", "clipboard", "-quiet"});
        other.write("newer");
        other.closeWriteChannel();
        QVERIFY(changes.wait());
        QCOMPARE(Clipboard::instance()->text(), "newer");
    });
    // The interrupted reading gives nothing, not even the newer data. The next one gets it.
    QVERIFY(!Clipboard::instance()->mimeData());
    QCOMPARE(Clipboard::instance()->text(), "newer");
    // At least six ticks, so the event loop went on for more than half a second during the wait.
    QVERIFY2(turns > 5, qPrintable(QString::number(turns)));
    other.kill();
    other.waitForFinished();
}

void TestClipboard::otherFormatsStayBesideAnImage()
{
    auto *data = new QMimeData;
    data->setText("#123456");
    // Nobody adds a PNG here, but xclip asks for one at the end and gets it made from this image.
    data->setImageData(filled(QColor("#123456")));
    data->setColorData(QColor("#123456"));
    data->setUrls({QUrl("https://a.org/x"), QUrl("https://a.org/y")});
    Clipboard::instance()->setMimeData(data);
    const QMimeData *copied = Clipboard::instance()->mimeData();
    QCOMPARE(copied->text(), "#123456");
    QCOMPARE(copied->colorData().value<QColor>(), QColor("#123456"));
    QCOMPARE(copied->urls().size(), 2);
    QCOMPARE(pasted("UTF8_STRING"), "#123456");
    QCOMPARE(QImage::fromData(pasted("image/png")).pixelColor(0, 0), QColor("#123456"));
}

void TestClipboard::nullImageChangesNothing()
{
    Clipboard::instance()->setText("kept");
    const QFuture<void> future = Clipboard::instance()->setImage({}, {});
    // Finished at once and not cancelled, so for copy() this would count as a success.
    QVERIFY(future.isFinished() && !future.isCanceled());
    QCOMPARE(Clipboard::instance()->text(), "kept");
}

void TestClipboard::asFile()
{
    Clipboard::Options options;
    options.copyAsFile = true;
    // The list ends with a line break and its URLs are percent-encoded, so it is trimmed and
    // decoded before it becomes a path.
    const auto pastedFile = [&] { return QUrl::fromEncoded(pasted("text/uri-list").trimmed()).toLocalFile(); };

    QVERIFY(copy(filled(Qt::green), options));
    const QString first = pastedFile();
    QCOMPARE(first, m_dir.filePath("temp/clip ä.jpg"));
    QCOMPARE(QImage(first).size(), QSize(40, 30));
    QCOMPARE(pasted("x-special/gnome-copied-files"),
             "copy\n" + QUrl::fromLocalFile(first).toEncoded(QUrl::FullyEncoded));
    // The ä appears as its two UTF-8 bytes, C3 and A4.
    QVERIFY(pasted("x-special/gnome-copied-files").contains("clip%20%C3%A4.jpg"));
    QCOMPARE(QImage::fromData(pasted("image/png")).size(), QSize(40, 30));

    // The first file is still there, so the second gets a number.
    QVERIFY(copy(filled(Qt::red), options));
    QCOMPARE(pastedFile(), m_dir.filePath("temp/clip ä_0.jpg"));
    // JPEG has no transparency, so the file becomes a PNG. That name is still free and needs no
    // number.
    QVERIFY(copy(filled(Qt::transparent), options));
    QCOMPARE(pastedFile(), m_dir.filePath("temp/clip ä.png"));
}

void TestClipboard::oldFilesGo()
{
    Clipboard::Options options;
    options.copyAsFile = true;
    QVERIFY(copy(filled(Qt::green), options));
    const QString oldest = QUrl::fromEncoded(pasted("text/uri-list").trimmed()).toLocalFile();
    // Makes 100 copies together with the first, which is still there then. The 101st pushes it
    // out.
    for (int i = 0; i < 99; ++i)
        QVERIFY(copy(filled(Qt::green), options));
    QVERIFY(QFile::exists(oldest));
    QVERIFY(copy(filled(Qt::green), options));
    QVERIFY(!QFile::exists(oldest));
}

void TestClipboard::existingFileKeepsItsBytes()
{
    // The file is green while the image given with it is red, so a file encoded from the image
    // would differ. The suffix comes from this file too, not from the pattern.
    const QString source = m_dir.filePath("source.webp");
    QVERIFY(filled(Qt::green).save(source));
    Clipboard::Options options;
    options.copyAsFile = true;
    options.fileName = source;
    for (const char *name : {"temp/clip ä.webp", "temp/clip ä_0.webp"}) {
        QVERIFY(copy(filled(Qt::red), options));
        QCOMPARE(QUrl::fromEncoded(pasted("text/uri-list").trimmed()).toLocalFile(), m_dir.filePath(name));
        QVERIFY(inTest([&] { return filesAreEqual(m_dir.filePath(name), source); }));
        QCOMPARE(Clipboard::instance()->image().pixelColor(0, 0), QColor(Qt::red));
    }
}

void TestClipboard::failedFileLeavesTheImage()
{
    // A plain file where the temp folder should be, so no file can be created in it.
    QFile blocker(m_dir.filePath("blocker"));
    QVERIFY(blocker.open(QIODevice::WriteOnly));
    Settings::instance()->setValue(keys::internalTempDir, blocker.fileName());
    Clipboard::instance()->setText("old");
    Clipboard::Options options;
    options.copyAsFile = true;
    // The copy still succeeds, with the picture but without a URL.
    QVERIFY(copy(filled(Qt::red), options));
    QVERIFY(!Clipboard::instance()->mimeData()->hasUrls());
    QCOMPARE(Clipboard::instance()->image().size(), QSize(40, 30));
    Settings::instance()->setValue(keys::internalTempDir, m_dir.filePath("temp"));
}

// Other programs ask for a picture as PNG before it is encoded, and this one goes on meanwhile.
void TestClipboard::earlyPasteDoesNotStopTheProgram()
{
    // Starts without permits, so every job below waits until release() is called.
    QSemaphore isFree;
    // Also runs when a check fails. The jobs refer to isFree, so they must have ended before it is
    // destroyed, which the order of the two declarations ensures. Permits left over do no harm.
    const auto letGo = qScopeGuard([&isFree] {
        isFree.release(QThread::idealThreadCount());
        waitForBackground();
    });
    // One job for each thread leaves none to encode the picture.
    for (int i = 0; i < QThread::idealThreadCount(); ++i) // all that encode
        std::ignore = runInBackground(WaitsFor::Nothing, [&isFree] { isFree.acquire(); });
    auto *data = new QMimeData;
    data->setImageData(filled(Qt::red));
    Clipboard::instance()->setMimeData(data);

    QProcess xclip;
    xclip.start("xclip", {"-selection", "clipboard", "-t", "image/png", "-o"});
    QVERIFY(xclip.waitForStarted());
    QTest::qWait(500);
    // After half a second xclip still waits, neither refused nor answered with something empty.
    QCOMPARE(xclip.state(), QProcess::Running);
    isFree.release(QThread::idealThreadCount());
    QTRY_COMPARE(xclip.state(), QProcess::NotRunning);
    QCOMPARE(QImage::fromData(xclip.readAllStandardOutput()).size(), QSize(40, 30));
}

// Whoever waits for a picture gets what is there instead.
void TestClipboard::replacedPictureLeavesNobodyWaiting()
{
    // With over 8 million pixels encoding takes much longer than for the small one, so the second
    // copy can arrive while xclip is still waiting.
    QImage screen(3840, 2160, QImage::Format_RGB32);
    screen.fill(Qt::red);
    QVERIFY(copy(screen, {}));
    QProcess xclip;
    xclip.start("xclip", {"-selection", "clipboard", "-t", "image/png", "-o"});
    QVERIFY(xclip.waitForStarted());
    QVERIFY(copy(filled(Qt::blue), {}));
    // It matters only that xclip ends. What it received depends on the timing and isn't checked.
    QTRY_COMPARE(xclip.state(), QProcess::NotRunning);
    QCOMPARE(QImage::fromData(pasted("image/png")).size(), QSize(40, 30));
}

void TestClipboard::expectedPictureIsWaitedFor_data()
{
    QTest::addColumn<bool>("comes");
    QTest::addColumn<QString>("copiedMeanwhile");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QSize>("size");
    QTest::newRow("it comes") << true << QString() << QString() << QSize(40, 30);
    // A size of 0, 0 is that of a null image. The old text doesn't come back here either.
    QTest::newRow("it doesn't come") << false << QString() << QString() << QSize(0, 0);
    // The picture arrives after the newer text and must not replace it, though copy() still
    // reports success.
    QTest::newRow("something else is copied") << true << QString("newer") << QString("newer") << QSize(0, 0);
}

void TestClipboard::expectedPictureIsWaitedFor()
{
    QFETCH(bool, comes);
    QFETCH(QString, copiedMeanwhile);
    Clipboard::instance()->setText("old");
    Clipboard::Options options;
    // From here until expected is reset, whoever asks for a picture is kept waiting.
    options.expected = Clipboard::instance()->expectImage();
    const QFuture<void> settled = Clipboard::instance()->whenSettled();
    QProcess xclip;
    xclip.start("xclip", {"-selection", "clipboard", "-t", "image/png", "-o"});
    QVERIFY(xclip.waitForStarted());
    QTest::qWait(200);
    QCOMPARE(xclip.state(), QProcess::Running);
    QVERIFY(!settled.isFinished());

    if (!copiedMeanwhile.isEmpty())
        Clipboard::instance()->setText(copiedMeanwhile);
    if (comes)
        QVERIFY(copy(filled(Qt::red), options));
    // Gives up the expectation. If no picture came and nothing else was copied, this is what lets
    // xclip end and whenSettled() finish.
    options.expected.reset();
    QTRY_COMPARE(xclip.state(), QProcess::NotRunning);
    QTEST(QImage::fromData(xclip.readAllStandardOutput()).size(), "size");
    if (qgetenv("SESSION") != "plasma-x11") // its history fills an empty clipboard
        QTEST(Clipboard::instance()->text(), "text");
    QTRY_VERIFY(settled.isFinished());
}

QTEST_MAIN(TestClipboard)
#include "tst_clipboard.moc"
