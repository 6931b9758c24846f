/*
 * Drives pinned windows with files, web images, drops, HTML and colours, and checks what they
 * show, record and ask for. The windows come from emptyWindow, which answers their requests for a
 * new pin in place of the controller: it notes them in m_requests and agrees or refuses as
 * m_isPinning says. init resets both before each test and each data row. Drags are made by xdotool
 * in a process of its own, and for a slow drag source the program starts itself a second time.
 */
#include "annotate/paintscene.h"
#include "paster/imagedownload.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/pastesources.h"
#include "paster/picturereader.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/colordialog.h"
#include "support/desktop.h"
#include "support/httpserver.h"
#include "support/slowsource.h"
#include "support/testsettings.h"
#include "ui/widgets/movielabel.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/images/colorvalues.h"
#include "utils/images/imageencoding.h"
#include "utils/system/mimemap.h"

#include <QApplication>
#include <QDataStream>
#include <QDir>
#include <QGraphicsProxyWidget>
#include <QMimeData>
#include <QMovie>
#include <QProcess>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QTextEdit>

#include <memory>

namespace {

// What a window asked for, in place of the controller
struct Request
{
    QList<QUrl> urls;
    QString html;
    QString text;
    QImage image;
    CV::PinOptions pin;
    CV::PasterOptions look;
};

} // namespace

// What pinned windows take in.
class TestPinContent : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        QVERIFY(QDir().mkpath(m_dir.path()));
        // Makes three frames of 60x40 that loop for ever, with 5 hundredths of a second between
        // them. ImageMagick has to be installed, or the tests stop here.
        QCOMPARE(QProcess::execute("convert", {"-delay", "5", "-size", "60x40", "xc:red", "xc:green", "xc:blue",
                                               "-loop", "0", m_dir.filePath("animation.gif")}),
                 0);
        // The ending is wrong on purpose here and for still.gif: whether a file is a movie has to
        // be decided by its content.
        QVERIFY(QFile::copy(m_dir.filePath("animation.gif"), m_dir.filePath("animation.jpg")));
        QVERIFY(picture().save(m_dir.filePath("still.png")));
        QVERIFY(QFile::copy(m_dir.filePath("still.png"), m_dir.filePath("still.gif")));
        // 60 bytes still hold the PNG signature and the header with the size, 33 bytes together,
        // but not the whole picture. The file is recognised and then fails to load.
        QVERIFY(inTest([&] { return replaceFile(m_dir.filePath("broken.png"), pngOf(picture()).left(60)); }));
    }
    void init()
    {
        m_folder = m_dir.filePath(QString(QTest::currentTestFunction()));
        m_requests.clear();
        m_isPinning = true;
    }

    void loadsFiles_data()
    {
        QTest::addColumn<bool>("isLoaded");
        QTest::addColumn<bool>("isMovie");
        QTest::addColumn<QSize>("size");
        // The name of a row is also the name of the file it loads.
        QTest::newRow("still.png") << true << false << QSize(120, 80);
        QTest::newRow("still.gif") << true << false << QSize(120, 80);
        QTest::newRow("animation.gif") << true << true << QSize(60, 40);
        QTest::newRow("animation.jpg") << true << true << QSize(60, 40);
        QTest::newRow("broken.png") << false << false << QSize(0, 0);
        QTest::newRow("missing.png") << false << false << QSize(0, 0);
    }
    void loadsFiles()
    {
        QFETCH(const QSize, size);
        const QString path = m_dir.filePath(QTest::currentDataTag());
        const auto window = emptyWindow();
        QTEST(inTest([&] { return window->loadImageFile(path); }), "isLoaded");
        QTEST(window->isMovie(), "isMovie");
        QCOMPARE(window->imageFrameRect().size(), size);
        // A file that failed to load leaves a window without a picture, and there is nothing more
        // to compare.
        if (size.isEmpty())
            return;
        QCOMPARE(window->imageGlobalRect().size(), size);
        QCOMPARE(window->sourcePath(), path);
        QCOMPARE(window->picture().content, inTest([&] { return readFileContents(path); })); // not encoded anew
    }

    void keepsAnimationInItsRecord()
    {
        const auto window = emptyWindow();
        QVERIFY(inTest([&] { return window->loadImageFile(m_dir.filePath("animation.gif")); }));
        // The changed speed and the pause are states that differ from a fresh animation, so the
        // record has to carry them.
        window->deltaMovieSpeed(150);
        window->processImage(Paster::NextOrRight); // pauses it
        // Writes the picture into m_folder before the record is taken. The restored window is
        // created with the same folder.
        keep(*window);
        const QByteArray record = recordOf(*window);
        QDataStream stream(record);
        // The layout of a QDataStream depends on its version, so the reader has to set the one
        // that belongs to the record.
        stream.setVersion(recordStreamVersion);
        const auto restored = emptyWindow();
        QVERIFY(restored->readRecord(stream, recordFormat));
        QVERIFY(restored->isMovie());
        QCOMPARE(restored->geometry(), window->geometry());
        // Comparing the whole records covers whatever a window stores about itself, without naming
        // the values one by one.
        QCOMPARE(recordOf(*restored), record);
    }

    void hiddenAnimationRests()
    {
        const auto window = emptyWindow();
        QVERIFY(inTest([&] { return window->loadImageFile(m_dir.filePath("animation.gif")); }));
        keep(*window);
        const auto state = [](const std::unique_ptr<Paster> &pin) { return pin->movieLabel()->movie()->state(); };
        window->show();
        QVERIFY(QTest::qWaitForWindowExposed(window.get()));
        QCOMPARE(state(window), QMovie::Running);
        const QByteArray record = recordOf(*window);
        window->hide();
        QTRY_COMPARE(state(window), QMovie::Paused);
        // The rest while hidden is not a pause by the user. If it got into the record, the
        // animation would stand still when it is restored.
        QCOMPARE(recordOf(*window), record);
        window->show();
        QTRY_COMPARE(state(window), QMovie::Running);
        window->setTopmost(false);
        QVERIFY(QTest::qWaitForWindowExposed(window.get()));
        // Here the window manager takes the window away and hide is not called, so the window has
        // to notice by itself that it can't be seen.
        xdotool({"windowminimize", "--sync", QString::number(window->winId())}); // as on another desktop
        QTRY_COMPARE(state(window), QMovie::Paused);

        const auto restored = emptyWindow();
        QDataStream stream(record);
        stream.setVersion(recordStreamVersion);
        QVERIFY(restored->readRecord(stream, recordFormat));
        // The record was taken while the animation ran, yet it may start only when the restored
        // window is shown.
        QCOMPARE(state(restored), QMovie::Paused);
        restored->show();
        QTRY_COMPARE(state(restored), QMovie::Running);
    }

    void asksForReplacement_data()
    {
        QTest::addColumn<CV::PasterAction>("action");
        QTest::addColumn<QPoint>("offset");
        // A new window beside the old one is moved by 20 pixels both ways, so that the old one is
        // not covered exactly. One that takes its place gets the same position.
        QTest::newRow("beside") << CV::PasterAction::None << QPoint(20, 20);
        QTest::newRow("in its place") << CV::PasterAction::Hide << QPoint();
    }
    void asksForReplacement()
    {
        QFETCH(const CV::PasterAction, action);
        QFETCH(const QPoint, offset);
        const auto window = shown(picture());
        window->showShadow(false);
        window->setImageOpacity(0.5);

        // The request is made but refused, so the window must stay visible even when it was meant
        // to be hidden.
        m_isPinning = false;
        window->replaceByFile(m_dir.filePath("still.png"), action);
        QCOMPARE(m_requests.size(), 1);
        QVERIFY(window->isVisible());
        // An empty path asks for nothing, so the count stays at 1.
        window->replaceByFile({}, action);
        QCOMPARE(m_requests.size(), 1);

        m_isPinning = true;
        window->replaceByFile(m_dir.filePath("still.png"), action);
        QCOMPARE(window->isVisible(), action == CV::PasterAction::None);
        const Request &request = m_requests.last();
        QCOMPARE(request.urls, {QUrl::fromLocalFile(m_dir.filePath("still.png"))});
        // shown puts the image at (300, 200), so the row "beside" expects (320, 220).
        QCOMPARE(request.pin.pos, QPoint(300, 200) + offset);
        // The new pin takes over the look of the old one, here the missing shadow and the opacity
        // of one half.
        QVERIFY(!request.look.shadow && request.look.opacity == 0.5);
    }

    void downloadsWebImage_data()
    {
        // The server answers a HEAD request with the first column and the one for the content with
        // the second. Most rows spoil just one of them, which shows where the download is refused.
        QTest::addColumn<HttpResponse>("head");
        QTest::addColumn<HttpResponse>("body");
        QTest::addColumn<bool>("isPinned");
        const QMap<QByteArray, QByteArray> png{{"Content-Type", "image/PNG"}};
        const QByteArray small = pngOf(picture());
        // 2 << 20 adds two mebibytes behind a valid picture, which is well over the limit of 1 MB
        // set in the test.
        const QByteArray large = small + QByteArray(2 << 20, 'x');
        const auto add = [](const char *name, const HttpResponse &head, const HttpResponse &body, bool isPinned) {
            QTest::newRow(name) << head << body << isPinned;
        };
        const HttpResponse good{.body = small, .headers = png};
        add("plain", good, good, true);
        add("slow", {.body = small, .headers = png, .delayMs = 300}, {.body = small, .headers = png, .delayMs = 300},
            true);
        // A missing length in the first answer is no reason to refuse. The size then has to be
        // watched as the content arrives.
        add("without a length", {.headers = png, .claimedLength = ""}, good, true);
        // The redirection leads to /other, which the server below answers with a picture whatever
        // the row says.
        add("redirected", {.status = 302, .headers = {{"Location", "/other"}}}, good, true);
        // The content would be small enough, so the refusal must come from the length in the first
        // answer. The next row is the reverse: a harmless announcement and too much content.
        add("too large", {.body = large, .headers = png}, good, false);
        add("larger than it said", good, {.body = large, .headers = png}, false);
        // Neither answer warns of the size here, so the received bytes themselves have to be
        // counted.
        add("larger, without a length", good, {.body = large, .headers = png, .claimedLength = "", .closes = true},
            false);
        // 50 of the 5000 bytes arrive before the connection closes. A part of a picture must not
        // be pinned.
        add("broken off", good, {.body = small.left(50), .headers = png, .claimedLength = "5000", .closes = true},
            false);
        // The declared type is not believed: the content has to be a picture as well.
        add("a page that is called an image", good, {.body = "<html></html>", .headers = png}, false);
        add("a page", {.headers = {{"Content-Type", "text/html"}}}, good, false);
        add("not there", {.status = 404}, good, false);
    }
    void downloadsWebImage()
    {
        QFETCH(const HttpResponse, head);
        QFETCH(const HttpResponse, body);
        QFETCH(const bool, isPinned);
        Settings::instance()->setValue(keys::miscAutoDownloadMaxImageSizeMb, 1);
        HttpServer server;
        server.respond = [&](const HttpRequest &request) {
            if (request.target == "/other")
                return HttpResponse{.body = pngOf(picture()), .headers = {{"Content-Type", "image/png"}}};
            return request.method == "HEAD" ? head : body;
        };
        // Smaller than the 120x80 of the downloaded picture, so the two can't be confused.
        const auto window = shown(picture({30, 30}));
        // The & has to survive being written into HTML and read back, which the comparison of the
        // address below relies on.
        const QString url = server.url("/a?b=1&c=2").toString();
        QVERIFY(window->replaceByUrl(url, CV::PasterAction::Hide));
        // The download is a child of the window and goes away when it is over, whether it
        // succeeded or not. This makes its disappearance the sign to wait for in all rows.
        QTRY_COMPARE(window->findChildren<ImageDownload *>().size(), 0);
        QCOMPARE(m_requests.size(), int(isPinned));
        QCOMPARE(window->isVisible(), !isPinned);
        if (!isPinned)
            return;
        // Hands the request on as pasted data, so that the file name and the HTML have to lead
        // back to the address.
        QMimeData data;
        data.setUrls(m_requests.first().urls);
        data.setHtml(m_requests.first().html);
        const QList<PasteCandidate> items = pasteItemsFromMimeData(&data, false);
        QCOMPARE(items.size(), 1);
        QCOMPARE(items.first().url, url); // so that it isn't downloaded again
        QCOMPARE(m_requests.first().image, picture());
        // The file serves just to pass the picture on and is removed afterwards. The request
        // handler has loaded it by then.
        QTRY_VERIFY(!QFile::exists(items.first().text));
    }

    void stopsDownloadWithTheWindow()
    {
        HttpServer server;
        // The answer never comes, so a download can end only by being stopped.
        server.respond = [](const HttpRequest &) { return HttpResponse{.hangs = true}; };
        auto hidden = shown(picture());
        QVERIFY(hidden->replaceByUrl(server.url().toString(), CV::PasterAction::Hide));
        auto deleted = shown(picture());
        QVERIFY(deleted->replaceByUrl(server.url().toString(), CV::PasterAction::Hide));
        // Both requests must have arrived first, or the windows would go before there is anything
        // to stop.
        QTRY_COMPARE(server.requests.size(), 2);
        hidden->hide();
        QTRY_COMPARE(hidden->findChildren<ImageDownload *>().size(), 0);
        // The window is deleted while its request is still open, and nothing that belongs to it
        // may be used after that.
        deleted.reset();
        // A local address is refused at once, as the return value tells.
        QVERIFY(!hidden->replaceByUrl("file:///etc/hostname", CV::PasterAction::Hide));
    }

    // An editor deletes the text that is moved out of it.
    void leavesDroppedTextInItsEditor()
    {
        QTextEdit editor("dragged");
        editor.setGeometry(20, 20, 200, 60);
        editor.selectAll();
        editor.show();
        const auto window = shown(picture());
        QVERIFY(QTest::qWaitForWindowExposed(&editor));
        // After selectAll the cursor is at the end of the text, so 15 pixels to its left is within
        // the selection. Pressing there starts a drag; beside the selection it would start a new
        // one.
        const QPoint text = editor.viewport()->mapToGlobal(editor.cursorRect().center() - QPoint(15, 0));
        QProcess hand;
        drag(hand, text, window->imageGlobalRect().center());
        QTRY_COMPARE(m_requests.size(), 1);
        QTRY_COMPARE(hand.state(), QProcess::NotRunning);
        // The drop has to be accepted as a copy. Had it been a move, the editor would be empty
        // now.
        QCOMPARE(editor.toPlainText(), "dragged");
        QVERIFY(m_requests.first().pin.centerOnPos);
        QVERIFY(!window->isVisible());
    }

    void waitsForSlowDropsWithoutStandingStill()
    {
        QProcess source;
        // Starts this same program again, and main turns it into the drag source. Its first output
        // is the sign that it is ready.
        source.start(QCoreApplication::applicationFilePath(), {"source"});
        QVERIFY(source.waitForReadyRead());
        source.readAll();
        const auto window = shown(picture());
        // The source writes a line and waits for the answer given here, which needs a running
        // event loop. If the window blocked while it fetched the dropped data, the answer would
        // never be sent.
        connect(&source, &QProcess::readyRead, this, [&source] {
            source.readAll();
            source.write("\n"); // only a running program can answer
        });
        QProcess hand;
        drag(hand, {20, 20}, window->imageGlobalRect().center());
        // Allows more time than the usual 5 seconds, as the source is slow on purpose.
        QTRY_COMPARE_WITH_TIMEOUT(m_requests.size(), 1, 10000);
        QCOMPARE(m_requests.first().text, "slow");
        source.kill();
        source.waitForFinished();
        QTRY_COMPARE(hand.state(), QProcess::NotRunning);
    }

    void rendersTextWithoutItsFormat()
    {
        QMimeData data;
        data.setHtml("<p style='font-size: 60px'>text</p>");
        PasterSource item = pasteItemsFromMimeData(&data, false).value(0);
        const auto window = shown(item.image, item);
        const int height = window->imageGlobalRect().height();
        window->setIgnoreFormat(true);
        // At 60 pixels the letters are far larger than in the usual font, so without the format
        // the image must be less than half as high.
        QVERIFY(window->imageGlobalRect().height() < height / 2);
        window->setIgnoreFormat(false);
        QCOMPARE(window->imageGlobalRect().height(), height);

        QVERIFY(inTest([&] { return window->loadImageFile(m_dir.filePath("still.png")); }));
        // The loaded file has replaced the text, and the option must not bring the text back or
        // draw the picture anew.
        window->setIgnoreFormat(true); // is no text
        QCOMPARE(window->image(), picture());
    }

    void takesAnotherColor()
    {
        QMimeData data;
        data.setText("#ff8000");
        const PasterSource item = pasteItemsFromMimeData(&data, false).value(0);
        const auto window = shown(item.image, item);
        QCOMPARE(colorFromMimeMap(window->state().mimeMap), QColor("#ff8000"));
        // Prepared before the call, because the dialog is answered while editPinnedColor is at
        // work.
        answerColorDialog(Qt::blue, true);
        window->editPinnedColor();
        // The stored data and the image have to change together: a later copy would otherwise give
        // another colour than the one shown.
        QCOMPARE(colorFromMimeMap(window->state().mimeMap), QColor(Qt::blue));
        QCOMPARE(window->image(), colorCardImage(Qt::blue));
    }

private:
    std::unique_ptr<Paster> emptyWindow()
    {
        // Has no parent, so the unique_ptr alone decides when the window is deleted.
        auto window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder);
        window->setupView();
        connect(window.get(), &Paster::requestNewPaster, this,
                [this](const QMimeData *data, const CV::PinOptions &pin, const CV::PasterOptions &look,
                       QFuture<CV::PinAnswer> &answer) {
                    Request request{data->urls(), data->html(), data->text(), data->imageData().value<QImage>(),
                                    pin,          look};
                    // Loads the file at once, since the one a download leaves behind is deleted
                    // after the answer.
                    if (!request.urls.isEmpty())
                        request.image.load(request.urls.first().toLocalFile());
                    m_requests << request;
                    // The answer is handed back through the reference, so it has to be set before
                    // the signal returns. A finished future spares the window any waiting.
                    answer = makeFinishedFuture(CV::PinAnswer{.hasPinned = m_isPinning});
                });
        return window;
    }

    // Presses at one point and releases at the other, with pauses so that the programs can follow.
    // The first 30 pixels are more than the distance at which Qt starts a drag, and the last 5
    // give the target one more move before the drop. The call returns at once: the caller has to
    // keep its event loop running and wait for the process.
    static void drag(QProcess &hand, const QPoint &from, const QPoint &to)
    {
        const auto move = [](const QPoint &to) {
            return QStringList{"mousemove", QString::number(to.x()), QString::number(to.y()), "sleep", "0.1"};
        };
        hand.start("xdotool", move(from) + QStringList{"mousedown", "1", "sleep", "0.1"} + move(from + QPoint(30, 0)) +
                                  move(to) + move(to + QPoint(5, 5)) + QStringList{"mouseup", "1"});
    }

    std::unique_ptr<Paster> shown(const QImage &image, const PasterSource &source = {})
    {
        auto window = emptyWindow();
        window->setSourceImage(image, source);
        window->moveImageTo({300, 200});
        window->show();
        // The result is not checked here, as a helper that returns a window can't end the test
        // with QVERIFY. Tests see the effect in their own comparisons.
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(window.get());
        return window;
    }

    // The order matters: the picture is written, then the window is told where it is kept, and
    // then backupFilePath can name the file to read ahead. A failed check leaves just this helper,
    // though the test is still marked as failed.
    void keep(Paster &window) const
    {
        QVERIFY(QDir().mkpath(m_folder) && inTest([&] { return window.picture().writeTo(m_folder); }));
        window.setKeptIn(m_folder);
        const QFuture<void> reading = PictureReader::instance()->prepare({window.backupFilePath()});
        QTRY_VERIFY(reading.isFinished());
    }

    static QByteArray recordOf(Paster &window) { return window.snapshot().record; }

    QTemporaryDir m_dir;
    QString m_folder;
    QList<Request> m_requests;
    bool m_isPinning = true;
};

int main(int argc, char **argv)
{
    // Comes before the QApplication, since the drag source gets the arguments itself and runs in
    // place of the tests. QTEST_MAIN has no room for this branch, so main is written out.
    if (argc > 1 && qstrcmp(argv[1], "source") == 0)
        return runSlowSource(argc, argv);
    const QApplication app(argc, argv);
    TestPinContent test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_pincontent.moc"
