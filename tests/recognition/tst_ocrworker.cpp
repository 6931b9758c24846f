/*
 * Sends pictures to the shared OcrWorker and checks the text, the errors, the tray status and the
 * arguments given to tesseract. Where the outcome must be known beforehand, useScript puts a shell
 * script in the program's place; it notes its arguments in a file that runs() reads back. Before
 * each test, init resets the settings for program and options and removes that file. Answers
 * arrive as futures, and waitFor keeps the event loop running until they are finished.
 */
#include "app/broadcaster.h"
#include "recognition/lettersize.h"
#include "recognition/ocrworker.h"
#include "recognition/tesseractocr.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/readableimages.h"
#include "support/testsettings.h"

#include <QApplication>
#include <QFile>
#include <QPainter>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

QImage picture(const QColor &color, const QSize &size = {40, 30})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

bool waitFor(const QFuture<OcrResult> &future, int timeoutMs = 60000)
{
    // Blocking on the future would stop the event loop, which the worker may need to finish. A
    // cancelled future can count as finished too.
    return QTest::qWaitFor([&] { return future.isFinished(); }, timeoutMs);
}

// What compares equal when only the spacing differs
QString words(const QString &text) { return text.simplified(); }

} // namespace

class TestOcrWorker : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        Settings::instance()->setValue(keys::ocrPlaySound, false);
    }

    // Qt Test calls this before each test and each row of its data, so neither a script nor noted
    // runs are left from the one before.
    void init()
    {
        Settings::instance()->setValue(keys::ocrTesseractExecutable, "");
        Settings::instance()->setValue(keys::ocrTesseractOptions, "");
        QFile::remove(log());
    }

    void readsScreenText_data()
    {
        QTest::addColumn<int>("pixelSize");
        QTest::addColumn<bool>("lightOnDark");
        for (const int size : {10, 11, 13, 16, 24}) {
            QTest::addRow("%d pixels, dark on light", size) << size << false;
            QTest::addRow("%d pixels, light on dark", size) << size << true;
        }
    }
    void readsScreenText()
    {
        QFETCH(int, pixelSize);
        QFETCH(bool, lightOnDark);
        const QString text = "The first line has 1299 numbers\n"
                             "Gr\u00fc\u00dfe aus K\u00f6ln f\u00fcr sch\u00f6ne F\u00fc\u00dfe\n"
                             "Open the file and close the window";
        const QFuture<OcrResult> reading = OcrWorker::instance()->recognize(textPage(text, pixelSize, lightOnDark));
        QVERIFY(waitFor(reading));
        // Line breaks count as plain spaces in this comparison, so the next line checks them: a
        // break has to exist and come after the first words. Without any, indexOf gives -1 and the
        // check fails.
        QCOMPARE(words(reading.result().text), words(text));
        QVERIFY(reading.result().text.indexOf("first") < reading.result().text.indexOf('\n'));
    }

    void knowsHowLargeLettersAre()
    {
        const QString text = QString("The quick brown fox jumps over the lazy dog near the river bank.\n").repeated(5);
        for (const int size : {9, 12, 16, 24}) {
            QImage page = textPage(text, size, size == 12);
            // Leaves 4 pixels free on each side. The long lines of the border must not be taken
            // for letters.
            QPainter(&page).drawRect(page.rect().adjusted(4, 4, -5, -5)); // a window's border
            const int found = letterSize(page);
            // The division is in whole numbers, so 9 may be off by 1, 12 by 2, 16 by 3 and 24 by
            // 4.
            QVERIFY2(std::abs(found - size) <= size / 5, qPrintable(QString::number(found)));
        }
        // A picture without any letters gives its own height.
        QCOMPARE(letterSize(picture(Qt::red, {40, 30})), 30);
    }

    void answersARepeatedRequestAtOnce()
    {
        // The script first reads its whole input, then prints spaces at both ends and a form feed,
        // as the answer must come without them but keep the break between the lines.
        useScript("cat >/dev/null; echo \"  two lines\"; echo \"of text \"; printf '\\f'");
        const QImage image = picture(Qt::red);
        const QFuture<OcrResult> first = OcrWorker::instance()->recognize(image);
        QVERIFY(waitFor(first));
        QCOMPARE(first.result().text, "two lines\nof text");
        const QFuture<OcrResult> second = OcrWorker::instance()->recognize(image);
        // No waiting here: the same image with the same settings must be answered from memory.
        QVERIFY(second.isFinished());
        QCOMPARE(second.result().text, "two lines\nof text");

        // Other options can give another text, so the remembered answer no longer holds. Three
        // requests thus lead to two runs.
        Settings::instance()->setValue(keys::ocrTesseractOptions, "--psm 6");
        QVERIFY(waitFor(OcrWorker::instance()->recognize(image)));
        QCOMPARE(runs(), QStringList({"stdin stdout -l deu+eng", "stdin stdout -l deu+eng --psm 6"}));
    }

    void leavesTheLanguageToTheOptions()
    {
        useScript("cat >/dev/null; echo text");
        Settings::instance()->setValue(keys::ocrTesseractOptions, "-l fra --user-words \"my words\"");
        QVERIFY(waitFor(OcrWorker::instance()->recognize(picture(Qt::cyan))));
        // The user's own -l keeps the worker from adding one. The script joins its arguments with
        // spaces, so the quotes around the two words are no longer seen.
        QCOMPARE(runs(), QStringList("stdin stdout -l fra --user-words my words"));
    }

    void choosesFromManyLanguages_data()
    {
        QTest::addColumn<QStringList>("installed");
        QTest::addColumn<QStringList>("user");
        QTest::addColumn<QStringList>("expected");
        const QStringList many{"afr", "amh", "deu", "eng", "fra", "ita"};
        // With few languages installed all are used, and the user's only decide the order; fra is
        // not installed and has no effect. With many, only the user's and English remain, each
        // once even if named twice.
        QTest::newRow("few") << QStringList{"deu", "eng"} << QStringList{"fra"} << QStringList{"eng", "deu"};
        QTest::newRow("own first") << QStringList{"deu", "eng"} << QStringList{"deu"} << QStringList{"deu", "eng"};
        QTest::newRow("many") << many << QStringList{"fra", "fra"} << QStringList{"fra", "eng"};
        QTest::newRow("none") << QStringList() << QStringList{"fra"} << QStringList();
    }
    void choosesFromManyLanguages()
    {
        QFETCH(QStringList, installed);
        QFETCH(QStringList, user);
        QTEST(TesseractOcr::languagesToRead(installed, user), "expected");
    }

    // The tray icon is busy until the newer image is read, whatever becomes of the older.
    void aNewerImageReplacesTheOlder()
    {
        // The script looks at the twentieth byte of its input to tell the two images apart and
        // sleeps for the older one. With exec the sleep takes over the shell's process, so ending
        // that process leaves no sleeper behind.
        useScript("if [ $(head -c 20 | od -An -tu1 -j19) = 200 ]; then exec sleep 60; fi; cat >/dev/null; echo newer");
        QList<TrayStatus> statuses;
        // Ties the connection to this test. It is declared after the list and destroyed before it,
        // so no later signal can reach a list that is gone.
        const QObject listener;
        connect(Broadcaster::instance(), &Broadcaster::trayStatusChanged, &listener,
                [&](TrayStatus status) { statuses.append(status); });
        const QFuture<OcrResult> older = OcrWorker::instance()->recognize(picture(Qt::red, {100, 30}));
        // The script notes its run before it sleeps, so from here on the older image is really
        // being read.
        QTRY_COMPARE(runs().size(), 1);
        statuses.clear(); // also the end of an earlier test's image
        const QFuture<OcrResult> newer = OcrWorker::instance()->recognize(picture(Qt::blue, {50, 30}));
        QVERIFY(waitFor(newer));
        QCOMPARE(newer.result().text, "newer");
        QVERIFY(older.isCanceled());
        // Normal may come only once, at the end. If cancelling the older image also reported it,
        // the icon would look idle while the newer one is read.
        QCOMPARE(statuses, QList<TrayStatus>({TrayStatus::Busy, TrayStatus::Normal}));
    }

    void aFailureIsShown_data()
    {
        QTest::addColumn<QString>("script");
        QTest::addColumn<QString>("message");
        QTest::newRow("message") << "cat >/dev/null; echo 'no such language' >&2; exit 1"
                                 << "no such language";
        // The script ends without touching its input, so writing to it breaks off. The script's
        // own message must win over that error.
        QTest::newRow("ends before it has read all") << "echo 'wrong option' >&2; exit 1"
                                                     << "wrong option";
        QTest::newRow("crash") << "kill -SEGV $$"
                               << "The program tesseract failed.";
    }
    void aFailureIsShown()
    {
        QFETCH(QString, script);
        QFETCH(QString, message);
        useScript(script);
        QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
        QSignalSpy statuses(Broadcaster::instance(), &Broadcaster::trayStatusChanged);
        // Noise can hardly be compressed, so the data stays large whatever format it is sent in.
        QImage noise(1200, 900, QImage::Format_RGB32); // more than a pipe holds
        for (int y = 0; y < noise.height(); ++y) {
            for (int x = 0; x < noise.width(); ++x)
                noise.setPixel(x, y, qHash(x * 5000 + y));
        }
        const QFuture<OcrResult> reading = OcrWorker::instance()->recognize(noise);
        QVERIFY(waitFor(reading));
        QCOMPARE(reading.result().errorMessage, message);
        QCOMPARE(bubbles.size(), 1);
        QCOMPARE(bubbles.first().first().value<Bubble>().message, message);
        QCOMPARE(statuses.last().first().value<TrayStatus>(), TrayStatus::Normal);
    }

    void saysWhatToInstall()
    {
        const QByteArray path = qgetenv("PATH");
        qputenv("PATH", "/nowhere");
        // No other test asks for this colour. A picture already read could be answered from
        // memory, without looking for the program.
        const QFuture<OcrResult> reading = OcrWorker::instance()->recognize(picture(Qt::magenta));
        QVERIFY(waitFor(reading));
        // Put back before the check, since QVERIFY2 leaves the function when it fails.
        qputenv("PATH", path);
        QVERIFY2(reading.result().errorMessage.contains("tesseract-ocr"), qPrintable(reading.result().errorMessage));
    }

private:
    QString log() const { return m_folder.filePath("runs"); }

    // Stands in for tesseract, with two languages.
    void useScript(const QString &commands)
    {
        QFile script(m_folder.filePath("tesseract.sh"));
        QVERIFY(script.open(QFile::WriteOnly));
        // The question for the languages is answered before the line that notes the arguments, so
        // runs() lists only the readings. Both placeholders are filled in one call, so a percent
        // sign in the commands is not replaced by mistake.
        script.write(QString("#!/bin/sh\n"
                             "if [ \"$1\" = --list-langs ]; then printf 'List (3):\\ndeu\\neng\\nosd\\n'; exit; fi\n"
                             "echo \"$*\" >>%1\n%2\n")
                         .arg(log(), commands)
                         .toUtf8());
        script.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        // Has to be closed before it is run: the text may still be in the buffer, and Linux
        // refuses to start a file that is open for writing.
        script.close();
        Settings::instance()->setValue(keys::ocrTesseractExecutable, script.fileName());
    }

    QStringList runs() const
    {
        QFile file(log());
        // Before the first run there is no file, which gives an empty list, so a test can poll
        // this until a run appears.
        return file.open(QFile::ReadOnly) ? QString(file.readAll()).split('\n', Qt::SkipEmptyParts) : QStringList();
    }

    // Holds the settings, the script and its notes, and removes the folder when the test object is
    // destroyed.
    QTemporaryDir m_folder;
};

int main(int argc, char **argv)
{
    // Set before the application exists, so that whatever reads the language at the start sees it.
    // This is why the file has its own main instead of QTEST_MAIN; the expected deu+eng depends on
    // it.
    qputenv("LANGUAGE", "de"); // decides in which order the languages are tried
    QApplication application(argc, argv);
    TestOcrWorker test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_ocrworker.moc"
