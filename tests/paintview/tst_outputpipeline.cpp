#include "app/broadcaster.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/readableimages.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QFileDialog>
#include <QLineEdit>
#include <QMimeData>
#include <QPrintDialog>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

#include <functional>

using Reader = std::function<QImage()>;
Q_DECLARE_METATYPE(Reader)
Q_DECLARE_METATYPE(DestinationFlags)
Q_DECLARE_METATYPE(Destination)

// What the future of an output says.
enum class Outcome { Image, Nothing, Failure };
Q_DECLARE_METATYPE(Outcome)

class TestOutputPipeline : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void deliversThePixels_data();
    void deliversThePixels();
    void decoratesOnce();
    void tellsTheOutcome_data();
    void tellsTheOutcome();
    void dialogsFollowEachOther();
    void failedDialogKeepsTheImage_data();
    void failedDialogKeepsTheImage();
    void survivesItsView_data();
    void survivesItsView();
    void namesCarryTheTimeOfTheSnip();
    void commandComesLast();
    void commandFindsTheRecognizedText();

private:
    QString path(const QString &name) const { return m_dir.filePath(name); }

    // Answers each dialog that opens until the test ends.
    void answerDialogs(const QString &saveTo, const QString &printTo);
    static Outcome outcome(const QFuture<QImage> &future);

    QTemporaryDir m_dir;
    QImage m_image{40, 30, QImage::Format_ARGB32_Premultiplied};
    std::unique_ptr<TestPaintView> m_view;
    std::unique_ptr<QTimer> m_answers;
    QStringList m_dialogs; // that were open, with the files that were there
};

static Destination to(DestinationFlags flags)
{
    Destination destination;
    destination.flags = flags;
    destination.notify = false;
    destination.sourceRect = QRect(100, 50, 40, 30);
    return destination;
}

void TestOutputPipeline::initTestCase()
{
    initTestSettings(m_dir.path());
    m_image.fill(QColor(200, 30, 60));
    m_image.setPixelColor(1, 2, QColor(10, 220, 30));
    m_image.setPixelColor(38, 27, Qt::transparent);
}

void TestOutputPipeline::init()
{
    Settings *settings = Settings::instance();
    settings->setValue(keys::lastSaveFolder, m_dir.path());
    settings->setValue(keys::outputQuickSavePath, path("quick.png"));
    settings->setValue(keys::outputQuickSaveNotification, false);
    settings->setValue(keys::outputCopyAsFileTrigger, 2);
    Clipboard::instance()->setText("before");
    m_view = std::make_unique<TestPaintView>();
    m_dialogs.clear();
}

void TestOutputPipeline::cleanup()
{
    m_answers.reset();
    m_view.reset();
    for (const QString &name : QDir(m_dir.path()).entryList({"*.png", "*.pdf", "*.txt"}, QDir::Files))
        QFile::remove(path(name));
}

void TestOutputPipeline::answerDialogs(const QString &saveTo, const QString &printTo)
{
    m_answers = std::make_unique<QTimer>();
    connect(m_answers.get(), &QTimer::timeout, this, [=, this] {
        auto *dialog = qobject_cast<QDialog *>(QApplication::activeModalWidget());
        if (!dialog || !dialog->isVisible() || dialog->property("answered").toBool())
            return;
        dialog->setProperty("answered", true);
        const bool printing = qobject_cast<QPrintDialog *>(dialog);
        m_dialogs.append((printing ? "print " : "save ") + QDir(m_dir.path()).entryList({"*.png"}).join(' '));
        const QString file = printing ? printTo : saveTo;
        if (file.isEmpty()) {
            dialog->reject();
            return;
        }
        dialog->findChild<QLineEdit *>(printing ? "filename" : "fileNameEdit")->setText(file);
        QMetaObject::invokeMethod(dialog, "accept", Qt::QueuedConnection);
    });
    m_answers->start(10);
}

Outcome TestOutputPipeline::outcome(const QFuture<QImage> &future)
{
    if (!QTest::qWaitFor([&] { return future.isFinished(); }))
        qFatal("The output doesn't end");
    if (future.isCanceled())
        return Outcome::Failure;
    return future.result().isNull() ? Outcome::Nothing : Outcome::Image;
}

void TestOutputPipeline::deliversThePixels_data()
{
    QTest::addColumn<Destination>("destination");
    QTest::addColumn<Reader>("read");
    QTest::addColumn<QColor>("transparent"); // what became of it

    const QColor clear(0, 0, 0, 0);
    Destination files = to(DestinationFlag::Files);
    files.files = QStringList{path("100%.png"), path("$a$ b.png")};
    QTest::newRow("first file") << files << Reader([this] { return QImage(path("100%.png")); }) << clear;
    QTest::newRow("second file") << files << Reader([this] { return QImage(path("$a$ b.png")); }) << clear;
    Destination named = to(DestinationFlag::Files);
    named.files = named.patternFiles = QStringList{path("100%.png"), path("100%.png")};
    QTest::newRow("taken name of a pattern") << named << Reader([this] { return QImage(path("100%_0.png")); }) << clear;
    QTest::newRow("quick save") << to(DestinationFlag::QuickSave)
                                << Reader([this] { return QImage(path("quick.png")); }) << clear;
    QTest::newRow("save dialog") << to(DestinationFlag::FileDialog)
                                 << Reader([this] { return QImage(path("chosen.png")); }) << clear;

    const Reader fromClipboard = [] { return Clipboard::instance()->image(); };
    const Reader fromCopiedFile = [] {
        return QImage(Clipboard::instance()->mimeData()->urls().value(0).toLocalFile());
    };
    Destination onWhite = to(DestinationFlag::Clipboard);
    onWhite.whiteClipboardBackground = true;
    QTest::newRow("clipboard") << to(DestinationFlag::Clipboard) << fromClipboard << clear;
    QTest::newRow("clipboard on white") << onWhite << fromClipboard << QColor(Qt::white);
    QTest::newRow("copied file") << to(DestinationFlag::Clipboard | DestinationFlag::CopyAsFile) << fromCopiedFile
                                 << clear;
    QTest::newRow("pinned") << to(DestinationFlag::Pin)
                            << Reader([this] { return m_view->property("pinned").value<QImage>(); }) << clear;
}

void TestOutputPipeline::deliversThePixels()
{
    QFETCH(Destination, destination);
    QFETCH(Reader, read);
    QFETCH(QColor, transparent);
    connect(m_view.get(), &PaintView::pinImageRequest, m_view.get(),
            [this](const QImage &image) { m_view->setProperty("pinned", image); });
    answerDialogs(path("chosen.png"), {});

    const QFuture<QImage> future = m_view->outputImageGeneral(m_image, destination);
    QCOMPARE(outcome(future), Outcome::Image);
    const QImage image = read();
    QCOMPARE(image.size(), m_image.size());
    QCOMPARE(image.pixelColor(0, 0), QColor(200, 30, 60));
    QCOMPARE(image.pixelColor(1, 2), QColor(10, 220, 30));
    QCOMPARE(image.pixelColor(38, 27), transparent);
}

void TestOutputPipeline::decoratesOnce()
{
    QSignalSpy pins(m_view.get(), &PaintView::pinImageRequest);
    QSignalSpy copies(m_view.get(), &PaintView::copied);
    Destination destination = to(DestinationFlag::Pin | DestinationFlag::Clipboard);
    destination.decoration = {.shadowWidth = 10, .borderWidth = 2, .cornerRadius = 8, .borderColor = Qt::blue};
    m_image.setDevicePixelRatio(2);
    const QFuture<QImage> future = m_view->outputImageGeneral(m_image, destination);
    m_image.setDevicePixelRatio(1);
    QCOMPARE(copies.size(), 0); // not before it is there
    QCOMPARE(outcome(future), Outcome::Image);

    QCOMPARE(pins.size(), 1);
    QCOMPARE(future.result().size(), QSize(40 + 48, 30 + 48));
    QCOMPARE(future.result().pixelColor(44, 22), QColor(Qt::blue));
    QCOMPARE(pins[0][0].value<QImage>(), future.result());
    QCOMPARE(pins[0][1].toPoint(), QPoint(88, 38));
    QCOMPARE(pins[0][2].toInt(), 10);
    QCOMPARE(copies.size(), 1);
    QCOMPARE(copies[0][0].toDouble(), 2.0);
    QCOMPARE(copies[0][1].toInt(), 10);
    QCOMPARE(copies[0][2].value<std::optional<QPoint>>(), QPoint(88, 38));
}

void TestOutputPipeline::tellsTheOutcome_data()
{
    QTest::addColumn<Destination>("destination");
    QTest::addColumn<Outcome>("expected");
    QTest::addColumn<bool>("warns");

    const auto row = [](const char *name, const Destination &destination, Outcome expected, bool warns = false) {
        QTest::newRow(name) << destination << expected << warns;
    };
    row("nothing asked", to({}), Outcome::Nothing);
    row("recorded only", to(DestinationFlag::Success), Outcome::Image);
    row("as file without clipboard", to(DestinationFlag::CopyAsFile), Outcome::Nothing);
    row("no files", to(DestinationFlag::Files), Outcome::Nothing);
    row("command without text", to(DestinationFlag::Command), Outcome::Nothing);
    row("cancelled dialog", to(DestinationFlag::FileDialog), Outcome::Nothing);
    row("cancelled dialog and clipboard", to(DestinationFlag::FileDialog | DestinationFlag::Clipboard), Outcome::Image);
    row("no share sheet", to(DestinationFlag::Share), Outcome::Nothing);
    row("nobody pins", to(DestinationFlag::Pin), Outcome::Failure, true);

    Destination nowhere = to(DestinationFlag::Pin);
    nowhere.sourceRect = QRect();
    row("pin without a place", nowhere, Outcome::Nothing);
    Destination unwritable = to(DestinationFlag::Files);
    unwritable.files = QStringList{"/proc/no/file.png"};
    row("unwritable file", unwritable, Outcome::Image, true); // the snip is kept in the history
}

void TestOutputPipeline::tellsTheOutcome()
{
    QFETCH(Destination, destination);
    answerDialogs({}, {});
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    QTEST(outcome(m_view->outputImageGeneral(m_image, destination)), "expected");
    QTEST(!bubbles.isEmpty(), "warns");
    QCOMPARE(outcome(m_view->outputImageGeneral(QImage(), destination)), Outcome::Nothing);
}

void TestOutputPipeline::dialogsFollowEachOther()
{
    answerDialogs(path("first.png"), path("then.pdf"));
    const auto dialogs = DestinationFlag::FileDialog | DestinationFlag::Printer | DestinationFlag::Share;
    const QFuture<QImage> future = m_view->outputImageGeneral(m_image, to(dialogs));
    QVERIFY(m_dialogs.isEmpty());
    QCOMPARE(outcome(future), Outcome::Image);
    QCOMPARE(m_dialogs, QStringList({"save ", "print first.png"}));
    QVERIFY(QFileInfo(path("then.pdf")).size() > 0);
}

void TestOutputPipeline::failedDialogKeepsTheImage_data()
{
    QTest::addColumn<DestinationFlags>("flags");
    QTest::newRow("save") << DestinationFlags(DestinationFlag::FileDialog);
    QTest::newRow("print") << DestinationFlags(DestinationFlag::Printer);
    QTest::newRow("save, then run a command") << (DestinationFlag::FileDialog | DestinationFlag::Command);
    QTest::newRow("save, then cancel printing") << (DestinationFlag::FileDialog | DestinationFlag::Printer);
}

void TestOutputPipeline::failedDialogKeepsTheImage()
{
    QFETCH(DestinationFlags, flags);
    const bool both = flags == (DestinationFlag::FileDialog | DestinationFlag::Printer);
    answerDialogs("/proc/x.png", both ? QString() : path("full.pdf"));
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    QDir().mkdir(path("full.pdf")); // in the way of the printer
    Destination destination = to(flags);
    destination.command = QStringLiteral("true");
    QCOMPARE(outcome(m_view->outputImageGeneral(m_image, destination)), Outcome::Failure);
    QDir().rmdir(path("full.pdf"));
    QCOMPARE(bubbles.size(), 1);
}

void TestOutputPipeline::survivesItsView_data()
{
    QTest::addColumn<int>("border");
    QTest::newRow("plain") << 0;
    QTest::newRow("with a border") << 5; // still being painted
}

void TestOutputPipeline::survivesItsView()
{
    QFETCH(int, border);
    answerDialogs(path("later.png"), {});
    const auto flags = DestinationFlag::FileDialog | DestinationFlag::Printer | DestinationFlag::Clipboard;
    Destination destination = to(flags);
    destination.decoration.borderWidth = border;
    const QFuture<QImage> future = m_view->outputImageGeneral(m_image, destination);
    m_view.reset();
    QCOMPARE(outcome(future), Outcome::Image);
    QCOMPARE(m_dialogs.size(), 2);
    QCOMPARE(Clipboard::instance()->image().size(), m_image.size() + QSize(2 * border, 2 * border));
    QVERIFY(QFile::exists(path("later.png")));
}

void TestOutputPipeline::namesCarryTheTimeOfTheSnip()
{
    Settings::instance()->setValue(keys::outputQuickSavePath, path("at $yyyy-MM-dd$.png"));
    Destination destination = to(DestinationFlag::QuickSave);
    destination.snipTime = QDateTime(QDate(2001, 2, 3), QTime(12, 0)).toMSecsSinceEpoch();
    QCOMPARE(outcome(m_view->outputImageGeneral(m_image, destination)), Outcome::Image);
    QVERIFY(QFile::exists(path("at 2001-02-03.png")));
}

void TestOutputPipeline::commandComesLast()
{
    answerDialogs(path("shot.png"), {});
    Destination destination = to(DestinationFlag::FileDialog | DestinationFlag::Command);
    destination.command = QStringLiteral("cp \"%1\" \"%2\"").arg(path("shot.png"), path("copy.txt"));
    QCOMPARE(outcome(m_view->outputImageGeneral(m_image, destination)), Outcome::Image);
    QTRY_COMPARE(QImage(path("copy.txt")).size(), m_image.size());
}

void TestOutputPipeline::commandFindsTheRecognizedText()
{
    Settings::instance()->setValue(keys::ocrPlaySound, false);
    Destination destination = to(DestinationFlag::OcrToClipboard | DestinationFlag::Command);
    destination.command = QStringLiteral("sh -c \"xclip -selection clipboard -o > '%1' && mv '%1' '%2'\"")
                              .arg(path("part"), path("text.txt"));
    QCOMPARE(outcome(m_view->outputImageGeneral(textPage("Read me aloud", 20), destination)), Outcome::Image);
    QTRY_VERIFY_WITH_TIMEOUT(QFile::exists(path("text.txt")), 60000);
    QFile file(path("text.txt"));
    QVERIFY(file.open(QFile::ReadOnly));
    QCOMPARE(file.readAll().trimmed(), "Read me aloud");
}

QTEST_MAIN(TestOutputPipeline)
#include "tst_outputpipeline.moc"
