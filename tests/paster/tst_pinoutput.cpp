/*
 * Drives real pinned windows and checks what leaves them: rendered images, written files and
 * clipboard contents. The tests with a Change column apply that function to a window and compare
 * the outcome with an expectation built separately. shown() builds a window, places it and waits
 * for it on screen, while emptyWindow() stops before there is a picture. Some output arrives after
 * the call that asks for it, so those results are polled with QTRY macros. Rows of one test
 * function share m_folder, and files left by one row are still there for the next.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "support/dialogs.h"
#include "support/testsettings.h"
#include "ui/filters/imagefilters.h"
#include "utils/files/pathutils.h"
#include "utils/system/mimemap.h"

#include <QDir>
#include <QFileDialog>
#include <QLineEdit>
#include <QMimeData>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

#include <functional>
#include <memory>

namespace {

// Positive degrees turn clockwise, and a quarter turn swaps the sides, so 120x80 becomes 80x120.
QImage turned(const QImage &image, int degrees) { return image.transformed(QTransform().rotate(degrees)); }

// The rectangle covers 30 to 69 across and 30 to 59 down. Pixel (5, 5) lies well outside it, which
// lets a test check that the rest of the picture stays as it was.
void annotate(Paster &window)
{
    window.paintBar()->setShape(Shape::RectEllipse);
    window.paintScene()->addQuickRectItem(QRect(30, 30, 40, 30), PaintScene::quickRectRequest);
}

using Change = std::function<void(Paster &)>;

} // namespace

// What pinned windows give away.
class TestPinOutput : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        Settings::instance()->setValue(keys::internalTempDir, m_dir.filePath("temp"));
    }
    // Runs before each data row too, but only names the folder. Tests that write into it have to
    // create it first.
    void init() { m_folder = m_dir.filePath(QString(QTest::currentTestFunction())); }

    void rendersWhatIsShown_data()
    {
        QTest::addColumn<Change>("change");
        QTest::addColumn<QImage>("expected");
        const auto add = [](const char *name, const QImage &expected, const Change &change) {
            QTest::newRow(name) << change << expected;
        };
        add("plain", picture(), [](Paster &) {});
        add("turned", turned(picture(), 90), [](Paster &window) { window.processImage(Paster::NextOrRight); });
        add("mirrored", picture().mirrored(true, false),
            [](Paster &window) { window.processImage(Paster::MirrorHorizontally); });
        // The order counts: turning first and mirroring afterwards would give another image, so
        // the expectation mirrors and turns in the same order as the window.
        add("turned and mirrored", turned(picture().mirrored(true, false), 90), [](Paster &window) {
            window.processImage(Paster::MirrorHorizontally);
            window.processImage(Paster::NextOrRight);
        });
        add("grey", grayscaleImage(picture()), [](Paster &window) { window.processImage(Paster::ToggleGrayscale); });
        // The expectation is inverted from the coloured picture, so inverting has to replace the
        // grey, not build on it.
        add("inverted after grey", invertImage(picture()), [](Paster &window) {
            window.processImage(Paster::ToggleGrayscale);
            window.processImage(Paster::ToggleInverted);
        });
        // Grey is switched on and off again, which makes the window work out its picture anew
        // while the board is set. The result must still be the plain picture.
        add("over a board that isn't part of it", picture(), [](Paster &window) {
            window.setBackgroundModeBulk(2);
            window.processImage(Paster::ToggleGrayscale);
            window.processImage(Paster::ToggleGrayscale);
        });
    }
    void rendersWhatIsShown()
    {
        QFETCH(const Change, change);
        QFETCH(const QImage, expected);
        const auto window = shown(picture());
        change(*window);
        const QImage image = window->renderImage();
        // QImage counts a different format as a different image, so both sides are brought to
        // RGB32 before they are compared.
        QCOMPARE(image.convertToFormat(QImage::Format_RGB32), expected.convertToFormat(QImage::Format_RGB32));
        // Half opacity is 0.5 * 255 = 127.5, which rounds to 128.
        QCOMPARE(window->renderImage(true, 0.5).pixelColor(5, 5).alpha(), 128);
    }

    void rendersInShownSize()
    {
        const auto window = shown(picture());
        window->setZoom(2.0);
        // Twice 120x80. The image is rendered in the size on screen, not in that of the source.
        QCOMPARE(window->renderImage().size(), QSize(240, 160));
        QVERIFY(!window->hasSameImage(picture()));
        QVERIFY(window->hasSameImage(window->renderImage()));
        // Back to the original size, or the size alone would make the annotated image differ from
        // the picture.
        window->setZoom(1.0);
        QVERIFY(window->hasSameImage(picture()));
        annotate(*window);
        QVERIFY(!window->hasSameImage(picture()));
        const QImage annotated = window->renderImage();
        QCOMPARE(annotated.size(), picture().size());
        QVERIFY(annotated.convertToFormat(QImage::Format_RGB32) != picture());
        QCOMPARE(annotated.pixelColor(5, 5), picture().pixelColor(5, 5));
        QVERIFY(window->detectionRects().size() == 2);
    }

    void roundsCornersInShownSize()
    {
        const auto window = shown(picture({60, 40}));
        // For 60x40 the limit is 20, which zoom 2 turns into 40 pixels on screen.
        window->setCornerRadius(50); // at most half of the smaller side
        window->setZoom(2.0);
        const QString path = m_dir.filePath("round.png");
        // Without shadow and border nothing is added around the picture, so the file measures
        // exactly 120x80.
        window->output(Destination{
            .flags = DestinationFlag::Files, .decoration = {.shadowWidth = 0, .borderWidth = 0}, .files = {path}});
        QTRY_COMPARE(QImage(path).size(), QSize(120, 80));
        const QImage image(path);
        // The corner is a circle of radius 40 around (40, 40). Pixel (20, 1) is about 43 away from
        // there and so transparent; with a radius left at 20 it would be opaque. Pixel (45, 1)
        // lies past the end of the curve.
        QCOMPARE(image.pixelColor(20, 1).alpha(), 0);
        QCOMPARE(image.pixelColor(45, 1).alpha(), 255);
    }

    // The file of the picture is copied with all its frames and in its own format.
    void copiesTheFileOfAnUnchangedPicture_data()
    {
        QTest::addColumn<Change>("change");
        QTest::addColumn<bool>("isSameFile");
        QTest::newRow("playing") << Change([](Paster &) {}) << true;
        QTest::newRow("paused") << Change([](Paster &window) { window.processImage(Paster::TogglePause); }) << false;
        QTest::newRow("with a shadow") << Change([](Paster &window) { window.paintBar()->enableShadowForOutput(true); })
                                       << false;
    }
    void copiesTheFileOfAnUnchangedPicture()
    {
        QFETCH(const Change, change);
        const QString path = m_dir.filePath("animation.gif");
        // Needs the convert tool of ImageMagick on the search path. It makes a GIF of two frames,
        // so a copy that holds a single frame can't equal the file.
        QCOMPARE(
            QProcess::execute("convert", {"-delay", "5", "-size", "60x40", "xc:red", "xc:green", "-loop", "0", path}),
            0);
        const auto window = emptyWindow();
        QVERIFY(inTest([&] { return window->loadImageFile(path); }));
        window->show();
        // The window is told that its picture is kept in the folder only after the file was really
        // written there.
        QVERIFY(QDir().mkpath(m_folder) && inTest([&] { return window->picture().writeTo(m_folder); }));
        window->setKeptIn(m_folder);
        // Switched off before the change is applied, because the row with a shadow switches it on
        // again.
        window->paintBar()->enableShadowForOutput(false);
        window->paintBar()->enableBorderForOutput(false);
        change(*window);
        // The row before leaves its URLs on the clipboard. Without this, the wait below could end
        // at once with the old copy.
        Clipboard::instance()->setText({});
        window->output(DestinationFlag::Clipboard | DestinationFlag::CopyAsFile);
        QTRY_VERIFY(Clipboard::instance()->mimeData()->hasUrls());
        const QString copy = Clipboard::instance()->mimeData()->urls().first().toLocalFile();
        QTEST(inTest([&] { return filesAreEqual(copy, path); }), "isSameFile");
    }

    void exportsTheSelection_data()
    {
        QTest::addColumn<QString>("chosen");
        QTest::addColumn<QStringList>("written");
        // The test puts a shot_0.png into the folder beforehand, so numbering has to go on at 1
        // and leave that file alone. In jo.doe the name is free and counting starts at 0.
        QTest::newRow("usual") << "shot.png" << QStringList{"shot_1.png", "shot_2.png"};
        // The %1 must stay in the name as it is, and the number goes before the suffix. Filling in
        // the number with QString::arg() on the chosen name would replace it.
        QTest::newRow("with a placeholder") << "a %1.png" << QStringList{"a %1_0.png", "a %1_1.png"};
        QTest::newRow("in a folder with a dot")
            << "jo.doe/shot.png" << QStringList{"jo.doe/shot_0.png", "jo.doe/shot_1.png"};
    }
    void exportsTheSelection()
    {
        QFETCH(const QString, chosen);
        QFETCH(const QStringList, written);
        const QDir folder(m_folder);
        // Creates the parent folder as well, which saving shot_0.png needs.
        QVERIFY(folder.mkpath("jo.doe"));
        QVERIFY(picture().save(folder.filePath("shot_0.png")));
        const auto first = shown(picture());
        const auto second = shown(picture({40, 40}));
        first->setSelected(true);
        second->setSelected(true);
        // Has to be set up before exportSelected() opens the dialog. The line edit is found by the
        // object name it has in Qt's own file dialog, so a native dialog wouldn't do.
        whenOpen<QFileDialog>([&](QFileDialog *dialog) {
            dialog->findChild<QLineEdit *>("fileNameEdit")->setText(folder.filePath(chosen));
            // accept() is protected in QFileDialog but public in QDialog. It is virtual, so the
            // version of the file dialog still runs.
            static_cast<QDialog *>(dialog)->accept();
        });
        first->exportSelected();
        for (const QString &name : written)
            QTRY_VERIFY(!QImage(folder.filePath(name)).isNull());
    }

    void copiesText_data()
    {
        QTest::addColumn<QString>("type");
        QTest::addColumn<QVariantMap>("copied");
        const QString html = "<b>bold</b>";
        // The data holds only HTML, so the plain text "bold" has to be derived from it. Asking for
        // the path gives the same text here.
        QTest::newRow("usual") << QString() << QVariantMap{{"text/plain", "bold"}};
        QTest::newRow("path") << copiedtext::path << QVariantMap{{"text/plain", "bold"}};
        QTest::newRow("html") << copiedtext::html << QVariantMap{{"text/plain", "bold"}, {"text/html", html}};
        QTest::newRow("source") << copiedtext::htmlSource << QVariantMap{{"text/plain", html}};
    }
    void copiesText()
    {
        QFETCH(const QString, type);
        QFETCH(const QVariantMap, copied);
        // Declared before the window, so it outlives the window that gets its address.
        QMimeData data;
        data.setHtml("<b>bold</b>");
        const auto window = shown(picture(), {&data, PasteKind::Html, data.html(), {}, {}});
        window->copyText(type);
        const QMimeData *clipboard = Clipboard::instance()->mimeData();
        QCOMPARE(clipboard->hasHtml(), copied.contains(mimetypes::html));
        QCOMPARE(clipboard->text(), copied.value(mimetypes::plainText).toString());

        // With a text item in the scene, the same call must give the text of the note instead of
        // the pasted one.
        window->paintBar()->setShape(Shape::Text);
        auto *note = new TextPaintItem;
        window->paintScene()->addPaintItem(note);
        note->setPlainText("note");
        window->copyText();
        QCOMPARE(Clipboard::instance()->text(), "note");
    }

    void readsTextOfAPicture()
    {
        QImage page(400, 80, QImage::Format_RGB32);
        page.fill(Qt::white);
        QPainter painter(&page);
        QFont font = painter.font();
        font.setPixelSize(24);
        painter.setFont(font);
        painter.drawText(page.rect(), Qt::AlignCenter, "Close the window");
        // Ends painting before the page is handed to a window.
        painter.end();
        const auto window = shown(page);
        window->copyText();
        // The text has to be recognised from the pixels, which takes a while and finishes after
        // copyText() has returned, hence the long timeout.
        QTRY_COMPARE_WITH_TIMEOUT(Clipboard::instance()->text(), "Close the window", 20000);
    }

    void changesTheSelectionAlike()
    {
        const auto first = shown(picture());
        const auto second = shown(picture());
        // Stays unselected and must not follow the change made through the first window.
        const auto other = shown(picture());
        first->setSelected(true);
        second->setSelected(true);
        first->processImageBulk(Paster::ToggleGrayscale);
        QVERIFY(first->state().grayscale && second->state().grayscale && !other->state().grayscale);
    }

private:
    std::unique_ptr<Paster> emptyWindow()
    {
        auto window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder);
        window->setupView();
        return window;
    }

    std::unique_ptr<Paster> shown(const QImage &image, const PasterSource &source = {})
    {
        auto window = emptyWindow();
        window->setSourceImage(image, source);
        window->moveImageTo({300, 200});
        window->show();
        // The result is ignored on purpose: if the window isn't exposed in time, the test goes on
        // and its own checks decide.
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(window.get());
        return window;
    }

    // Deletes its folder with the test object, after the last test has run.
    QTemporaryDir m_dir;
    QString m_folder;
};

QTEST_MAIN(TestPinOutput)
#include "tst_pinoutput.moc"
