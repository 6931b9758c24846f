/*
 * Drives the save and print dialogs as a user would and checks the chosen paths, the remembered
 * settings, the written files and the messages. The calls under test open their dialog themselves,
 * so each test first hands whenOpen a callback that fills in, accepts, rejects or destroys the
 * dialog, and then makes the call. Folder, suffix and name pattern are set anew before each test,
 * while the temporary folder and the files in it are shared by all of them.
 */
#include "app/broadcaster.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/dialogs.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "ui/windows/hostwindow.h"
#include "ui/windows/imagesavedialog.h"
#include "ui/windows/printing.h"
#include "ui/windows/saveprompt.h"
#include "utils/files/pathutils.h"

#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QListView>
#include <QMessageBox>
#include <QPrintDialog>
#include <QPushButton>
#include <QSettings>
#include <QSignalSpy>
#include <QStandardPaths>
#include <QTest>

// Stands for the window that covers all screens while a capture is going on.
class CaptureWindow : public QWidget, public HostWindow
{
public:
    QRect dialogArea() const override { return geometry(); }
    bool isCaptureWindow() const override { return true; }
};

class TestSaveDialogs : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void proposesAndRemembers();
    void beginsInAFolderThatIsThere();
    void offersMarkedFolders();
    void showsTheNameInLargeLetters();
    void suffixComesBeforeTheQuestion();
    void vanishedParentCancels();
    void captureWindowGetsAnAnchor();
    void savesWithPrompt();
    void printedSizes_data();
    void printedSizes();
    void prints();
    void vanishedParentCancelsPrinting();

private:
    QString path(const QString &name) const { return m_dir.filePath(name); }

    // A file that is selected in the list counts more than a name that comes before the field has the keyboard.
    static void type(QFileDialog *dialog, const QString &name)
    {
        // Both object names belong to Qt's own file dialog, so these tests depend on it being used
        // rather than one of the platform.
        dialog->findChild<QListView *>("listView")->clearSelection();
        dialog->findChild<QLineEdit *>("fileNameEdit")->setText(name);
        // accept is protected in QFileDialog but can be invoked by name. Queued, it runs after the
        // callback has returned, so a question that it opens doesn't nest inside the callback.
        QMetaObject::invokeMethod(dialog, "accept", Qt::QueuedConnection);
    }

    QTemporaryDir m_dir;
    QImage m_image{40, 30, QImage::Format_RGB32};
};

void TestSaveDialogs::initTestCase()
{
    initTestSettings(m_dir.path());
    m_image.fill(Qt::red);
}

// Qt Test calls this before each test function, so what one test makes the program remember
// doesn't reach the next. The suffix differs from that of the pattern on purpose: the proposed
// name has to be s_1.webp.
void TestSaveDialogs::init()
{
    Settings *settings = Settings::instance();
    settings->setValue(keys::lastSaveFolder, m_dir.path());
    settings->setValue(keys::lastSaveSuffix, "webp");
    settings->setValue(keys::outputFileNamePattern, "s_1.png");
}

void TestSaveDialogs::proposesAndRemembers()
{
    QVERIFY(QDir(m_dir.path()).mkpath("sub"));
    QString proposed;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        // Read before type replaces the proposal.
        proposed = dialog->selectedFiles().value(0);
        type(dialog, path("sub/g.PNG"));
    });
    QVERIFY(QTest::qWaitFor([saving = saveImageWithPrompt(m_image, nullptr)] { return saving.isFinished(); }));
    QVERIFY(QFile::exists(path("sub/g.PNG")));
    QCOMPARE(proposed, path("s_1.webp"));
    // The suffix is remembered as typed, in capitals.
    QCOMPARE(Settings::instance()->value(keys::lastSaveSuffix).toString(), "PNG");
    QCOMPARE(lastSaveFolder(), path("sub"));

    // /dev/null is no folder, so nothing can be created below it. The failure must leave the
    // suffix and folder of the last successful save in place.
    whenOpen<QFileDialog>([&](QFileDialog *dialog) { type(dialog, "/dev/null/h.bmp"); }); // can't be written
    QVERIFY(QTest::qWaitFor([saving = saveImageWithPrompt(m_image, nullptr)] { return saving.isFinished(); }));
    QCOMPARE(Settings::instance()->value(keys::lastSaveSuffix).toString(), "PNG");
    QCOMPARE(lastSaveFolder(), path("sub"));

    whenOpen<QFileDialog>([&](QFileDialog *dialog) { dialog->reject(); });
    QCOMPARE(getImageSavePath(nullptr), QString());
}

void TestSaveDialogs::beginsInAFolderThatIsThere()
{
    // The folder to fall back on is the setting's default. It is created here because it has to
    // exist, while "gone" never does.
    const QString usual = Settings::instance()->defaultValue(keys::lastSaveFolder).toString();
    QVERIFY(QDir().mkpath(usual));
    Settings::instance()->setValue(keys::lastSaveFolder, path("gone"));
    QString proposed;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        proposed = dialog->selectedFiles().value(0);
        dialog->reject();
    });
    QCOMPARE(getImageSavePath(nullptr), QString());
    QCOMPARE(proposed, usual + "/s_1.webp");
}

void TestSaveDialogs::offersMarkedFolders()
{
    // All four folders exist, so "hidden" can be missing from the sidebar just because of its
    // mark, and /gone just because it isn't there.
    for (const QString name : {"of gtk", "named", "of kde", "hidden"})
        QVERIFY(QDir(m_dir.path()).mkpath(name));
    const QString place = QUrl::fromLocalFile(m_dir.path()).toString();
    // GTK keeps one address a line, with an optional name after a space; spaces within the address
    // are written as %20.
    const QByteArray bookmarks =
        "file:///gone Gone\n" + place.toUtf8() + "/of%20gtk\n" + place.toUtf8() + "/named My name\n";
    const QString places = "<xbel><bookmark href='trash:/'><info><metadata><IsHidden>true</IsHidden></metadata></info>"
                           "</bookmark><bookmark href='%1/of%20kde'/><bookmark href='%1/hidden'><info><metadata>"
                           "<IsHidden>true</IsHidden></metadata></info></bookmark></xbel>";
    const QString config = QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation);
    const QString data = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
    QVERIFY(QDir().mkpath(config + "/gtk-3.0") && QDir().mkpath(data));
    QVERIFY(inTest([&] {
        return replaceFile(config + "/gtk-3.0/bookmarks", bookmarks) &&
               replaceFile(data + "/user-places.xbel", QString(places).replace("%1", place).toUtf8());
    }));

    QList<QUrl> offered;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        offered = dialog->sidebarUrls();
        dialog->reject();
    });
    getImageSavePath(nullptr);
    for (const char *folder : {"of gtk", "named", "of kde"})
        QVERIFY2(offered.contains(QUrl::fromLocalFile(path(folder))), folder);
    QVERIFY(!offered.contains(QUrl::fromLocalFile(path("hidden"))));
    QVERIFY(!offered.contains(QUrl("file:///gone")));
    // What is offered in the sidebar must not end up in this shared list. Searching for "of" finds
    // "of gtk" and "of kde" whether their space is encoded or not.
    const QSettings kept(QSettings::UserScope, "QtProject"); // by the framework, for the dialogs of all programs
    QVERIFY(!kept.value("FileDialog/shortcuts").toStringList().join(u' ').contains("of"));
}

void TestSaveDialogs::showsTheNameInLargeLetters()
{
    const QFont usual = QApplication::font();
    QFont large = usual;
    large.setPointSizeF(2 * usual.pointSizeF());
    QApplication::setFont(large);
    setInterfaceScale(2, 1);
    const QString name = "Corvella_2000-01-01_00-00-00.png";
    int room = 0;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        const auto *field = dialog->findChild<QLineEdit *>("fileNameEdit");
        // Pixels left over when the whole name is drawn in the field's own font; zero or less
        // means that it is cut off.
        room = field->width() - field->fontMetrics().horizontalAdvance(name);
        dialog->reject();
    });
    getImageSavePath(nullptr);
    // Scale and font are put back before the check, since a failing QVERIFY2 leaves the function
    // at once and later tests would run with large letters.
    setInterfaceScale(1, 1);
    QApplication::setFont(usual);
    QVERIFY2(room > 0, qPrintable(QString::number(room)));
}

void TestSaveDialogs::suffixComesBeforeTheQuestion()
{
    QVERIFY(m_image.save(path("f.png")));
    bool asked = false;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        dialog->selectNameFilter("PNG (*.png)");
        // Selecting a filter from code doesn't emit this signal, which a user's choice would.
        emit dialog->filterSelected("PNG (*.png)");
        // The dialog pointer is captured by value: accept is queued, so the outer callback and its
        // parameter are gone when the question opens. The question appears just because "f" has
        // become "f.png", which exists, before the check for existing files.
        whenOpen<QMessageBox>([&, dialog](QMessageBox *question) {
            asked = true;
            question->button(QMessageBox::No)->click();
            type(dialog, "new");
        });
        type(dialog, "f");
    });
    QCOMPARE(getImageSavePath(nullptr), path("new.png"));
    QVERIFY(asked);

    Settings::instance()->setValue(keys::lastSaveSuffix, "jpg");
    // A dot alone doesn't make a suffix: "2", "Miller" and "txt" name no image format here, so
    // "notes.txt" becomes "notes.txt.jpg". "WebP" below is recognised in spite of its capitals and
    // kept.
    for (const QString name : {"Version 1.2", "Mr.Miller", "notes.txt"}) {
        whenOpen<QFileDialog>([&](QFileDialog *dialog) { type(dialog, name); });
        QCOMPARE(getImageSavePath(nullptr), path(name + ".jpg"));
    }
    whenOpen<QFileDialog>([&](QFileDialog *dialog) { type(dialog, "other.WebP"); });
    QCOMPARE(getImageSavePath(nullptr), path("other.WebP"));

    QVERIFY(m_image.save(path("Version 1.2.jpg")));
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        whenOpen<QMessageBox>([&](QMessageBox *question) {
            // Here a file dialog opens once more after No, so its callback has to be in place
            // before the click.
            whenOpen<QFileDialog>([&](QFileDialog *again) { type(again, "Version 1.3"); });
            question->button(QMessageBox::No)->click();
        });
        type(dialog, "Version 1.2");
    });
    QCOMPARE(getImageSavePath(nullptr), path("Version 1.3.jpg"));
}

void TestSaveDialogs::vanishedParentCancels()
{
    // On the heap, because the callback deletes it while getImageSavePath is still waiting. The
    // call must then come back with an empty path and not touch the widget again.
    auto *parent = new QWidget;
    parent->show();
    whenOpen<QFileDialog>([&](QFileDialog *) { delete parent; });
    QCOMPARE(getImageSavePath(parent), QString());
}

void TestSaveDialogs::captureWindowGetsAnAnchor()
{
    CaptureWindow window;
    window.resize(300, 200);
    window.show();
    QSize anchorSize;
    whenOpen<QFileDialog>([&](QFileDialog *dialog) {
        // For a capture window the dialog's parent has to be a widget of 1 × 1 pixels, not the
        // window of 300 × 200 itself.
        anchorSize = dialog->parentWidget()->size();
        dialog->reject();
    });
    getImageSavePath(&window);
    QCOMPARE(anchorSize, QSize(1, 1));
    // Waits, as the deletion may need another turn of the event loop. Nothing may be left behind
    // in the window.
    QTRY_VERIFY(window.findChildren<QWidget *>().isEmpty());
}

void TestSaveDialogs::savesWithPrompt()
{
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    const auto saveAs = [&](const QString &name) {
        whenOpen<QFileDialog>([=](QFileDialog *dialog) { name.isEmpty() ? dialog->reject() : type(dialog, name); });
        const QFuture<bool> future = saveImageWithPrompt(m_image, nullptr);
        // result() would block the thread that runs the dialog, so it is asked only once the
        // future has finished.
        return QTest::qWaitFor([&] { return future.isFinished(); }) && future.result();
    };
    QVERIFY(!saveAs(""));
    QVERIFY(saveAs("prompted.png"));
    QVERIFY(QFile::exists(path("prompted.png")));
    // Neither cancelling nor a successful save shows a bubble; only the failure below adds one.
    QCOMPARE(bubbles.size(), 0);
    QVERIFY(!saveAs("/dev/null/prompted.png"));
    QCOMPARE(bubbles.size(), 1);
}

void TestSaveDialogs::printedSizes_data()
{
    QTest::addColumn<QSize>("image");
    QTest::addColumn<QSize>("expected");
    QTest::newRow("fits") << QSize(700, 1000) << QSize(700, 1000);
    // The page is 767 × 1097. Here the width decides, 1534 / 2 = 767 and 1600 / 2 = 800; in the
    // next row the height does, 2194 / 2 = 1097 and 100 / 2 = 50. Smaller images aren't enlarged.
    QTest::newRow("too wide") << QSize(1534, 1600) << QSize(767, 800);
    QTest::newRow("too high") << QSize(100, 2194) << QSize(50, 1097);
}

void TestSaveDialogs::printedSizes()
{
    QFETCH(QSize, image);
    QTEST(printedSize(image, QSize(767, 1097)), "expected");
}

void TestSaveDialogs::prints()
{
    const auto print = [&](const QImage &image, const QString &name) {
        whenOpen<QPrintDialog>([=, this](QPrintDialog *dialog) {
            dialog->findChild<QLineEdit *>("filename")->setText(path(name));
            dialog->accept();
        });
        const QFuture<bool> printing = printImage(image, nullptr);
        return QTest::qWaitFor([&] { return printing.isFinished(); }) && !printing.isCanceled();
    };
    const auto mediaBox = [&](const QString &name) {
        QFile file(path(name));
        if (!file.open(QIODevice::ReadOnly))
            return QSizeF();
        // Reads the page size from the PDF's text. An unreadable file or one without a match gives
        // equal width and height, so it fails both comparisons below.
        const auto match = QRegularExpression("MediaBox \\[0 0 ([0-9.]+) ([0-9.]+)").match(file.readAll());
        return QSizeF(match.captured(1).toDouble(), match.captured(2).toDouble());
    };
    // The image is 40 × 30, so its page has to lie on its side; turned by 90 degrees it needs an
    // upright one.
    QVERIFY(print(m_image, "wide.pdf"));
    QVERIFY(print(m_image.transformed(QTransform().rotate(90)), "high.pdf"));
    QVERIFY(mediaBox("wide.pdf").width() > mediaBox("wide.pdf").height());
    QVERIFY(mediaBox("high.pdf").width() < mediaBox("high.pdf").height());

    const QSizeF former = mediaBox("wide.pdf");
    {
        const FullDisk disk(1000);
        // The turned image would give an upright page, so an unchanged page size afterwards shows
        // that the failed print left the former file in place.
        QVERIFY(!print(m_image.transformed(QTransform().rotate(90)), "wide.pdf"));
    }
    QCOMPARE(mediaBox("wide.pdf"), former);

    whenOpen<QPrintDialog>([](QPrintDialog *dialog) { dialog->reject(); });
    // result() is called without running the event loop, so after a rejected dialog the future
    // must already hold false.
    QVERIFY(!printImage(m_image, nullptr).result());
}

void TestSaveDialogs::vanishedParentCancelsPrinting()
{
    auto *parent = new QWidget;
    parent->show();
    // As with saving, the parent goes while the dialog is open, and printing has to end with false
    // instead of using it.
    whenOpen<QPrintDialog>([&](QPrintDialog *) { delete parent; });
    QVERIFY(!printImage(m_image, parent).result());
}

QTEST_MAIN(TestSaveDialogs)
#include "tst_savedialogs.moc"
