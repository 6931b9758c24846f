/*
 * Checks a process-wide log against real files in a temporary folder. The source callback returns
 * a copy of m_settings, so a test changes that member and calls reload() to apply it. A running
 * log keeps its file, so init() switches it off before each test and prepares settings that take
 * effect at the next reload(). Two tests need a process that aborts or exits: they start this same
 * program with two arguments, and main() then logs and ends without running tests.
 */
#include "app/applog.h"

#include <QFile>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>
#include <spdlog/logger.h>
#include <thread>

class TestAppLog : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        AppLog::setSource([this] { return m_settings; });
    }

    void init()
    {
        m_settings = {};
        // Level 6 is off and ends the log of the previous test before the assignment to m_folder
        // deletes the folder it wrote to.
        m_settings.level = 6;
        AppLog::reload();
        m_folder = std::make_unique<QTemporaryDir>();
        // The new folder has no "logs" in it yet, so the log must create that itself.
        m_settings.file = m_folder->filePath("logs/corvella.txt");
        m_settings.level = 2;
    }

    void writesLinesWithLevelAndTime()
    {
        AppLog::reload();
        logging::warn("{} at {}", QStringLiteral("Größe"), QRect(1, 2, 3, 4));
        logging::debug("not this one");
        // The braces arrive as message text and must not be taken for a placeholder.
        qWarning("from the framework: %s", "{}");
        AppLog::instance()->flush();

        const QStringList lines = readLines(m_settings.file);
        QCOMPARE(lines.size(), 2);
        const QRegularExpression line("^\\[\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d\\.\\d{3}\\] \\[W\\] (.*)$");
        QCOMPARE(line.match(lines[0]).captured(1), "Größe at QRect(1, 2, 3 x 4)");
        QCOMPARE(line.match(lines[1]).captured(1), "from the framework: {}");
    }

    void formatsValues_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("expected");
        const auto add = [](const char *expected, const auto &value) {
            // The value is formatted here already, since its type differs from row to row and the
            // columns hold only strings.
            QTest::newRow(expected) << QString::fromStdString(fmt::format("{}", value)) << expected;
        };
        add("QRectF(0.5, 2, 3 x 1e+06)", QRectF(0.5, 2, 3, 1000000));
        add("QPoint(-1, 2)", QPoint(-1, 2));
        add("QPointF(0.333333, 2)", QPointF(1 / 3., 2));
        add("QSize(3, 4)", QSize(3, 4));
        add("QSizeF(3, 4.5)", QSizeF(3, 4.5));
        add("(a, b)", QStringList({"a", "b"}));
        add("()", QStringList());
    }
    void formatsValues()
    {
        QFETCH(QString, text);
        QTEST(text, "expected");
    }

    void changesOnlyTheLevelOfARunningLog()
    {
        AppLog::reload();
        const QString first = m_settings.file;
        // Level 4 lets errors through and drops warnings. The new path must wait until the log has
        // been off once, which level -1 brings about below.
        m_settings.level = 4;
        m_settings.file = m_folder->filePath("other.txt");
        AppLog::reload();
        QCOMPARE(AppLog::instance()->filePath(), first);
        QVERIFY(!logging::isEnabled(logging::Level::Warn));
        QVERIFY(logging::isEnabled(logging::Level::Error));

        m_settings.level = -1;
        AppLog::reload();
        QVERIFY(AppLog::instance()->filePath().isEmpty());
        QVERIFY(!logging::isEnabled(logging::Level::Critical));
        m_settings.level = 0;
        AppLog::reload();
        QCOMPARE(AppLog::instance()->filePath(), m_settings.file);
    }

    void rotatesAtTheSizeAndKeepsTheNumber()
    {
        m_settings.rotate = 2;
        // 0.01 MB is 10485.76 bytes. A line takes about 1031 (30 for time and level, 1000 for the
        // text, one line break), so ten fit into a file. The 60 lines would fill six files, of
        // which the current one and two older ones remain.
        m_settings.rotateSizeMb = 0.01;
        AppLog::reload();
        const QString text(1000, 'x');
        for (int i = 0; i < 60; ++i)
            logging::info("{}", text);
        AppLog::instance()->flush();
        const QDir folder(m_folder->filePath("logs"));
        QCOMPARE(folder.entryList(QDir::Files, QDir::Name),
                 QStringList({"corvella.1.txt", "corvella.2.txt", "corvella.txt"}));
        QVERIFY(QFileInfo(m_settings.file).size() <= 10486);
        QVERIFY(QFileInfo(folder, "corvella.1.txt").size() > 9000);
    }

    void appendsToAPlainFile()
    {
        m_settings.rotate = 0;
        for (int start = 0; start < 2; ++start) {
            m_settings.level = 2;
            AppLog::reload();
            logging::info("start {}", start);
            AppLog::instance()->flush();
            // Switching off between the rounds makes the second reload() open the file anew, and
            // it must append to the first line instead of replacing it.
            m_settings.level = 6;
            AppLog::reload();
        }
        QCOMPARE(readLines(m_settings.file).size(), 2);
    }

    void acceptsSizesBeyondTheLimit()
    {
        // 5000 MB is more bytes than an unsigned 32-bit number can hold, and the log must still
        // open.
        m_settings.rotateSizeMb = 5000;
        AppLog::reload();
        QCOMPARE(AppLog::instance()->filePath(), m_settings.file);
    }

    void staysSilentWithoutAWritableFile()
    {
        m_settings.file = m_folder->path(); // a folder
        AppLog::reload();
        QVERIFY(AppLog::instance()->filePath().isEmpty());
        logging::critical("nobody reads this");
        // logger() has to return a usable object even when no file is open.
        AppLog::instance()->logger()->critical("nor this");
    }

    // Readers on other threads get the old logger or the new one while it is replaced.
    void mayBeSwitchedWhileOthersWrite()
    {
        std::atomic<bool> stop = false;
        std::vector<std::thread> writers;
        for (int i = 0; i < 4; ++i) {
            writers.emplace_back([&] {
                while (!stop)
                    logging::info("line of {}", QSize(1, 2));
            });
        }
        for (int i = 0; i < 50; ++i) {
            // Even rounds open the log and odd ones close it, so the writers meet both changes.
            // They never touch m_settings, which stays with this thread.
            m_settings.level = i % 2 ? 6 : 2;
            AppLog::reload();
        }
        stop = true;
        // The writers use stop by reference, and destroying a thread that is still joinable would
        // end the program.
        for (std::thread &writer : writers)
            writer.join();
    }

    void keepsTheLastLinesBeforeAFatalMessage()
    {
        QProcess process;
        process.start(QCoreApplication::applicationFilePath(), {"--die", m_settings.file});
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitStatus(), QProcess::CrashExit);
        QVERIFY(process.readAllStandardError().contains("the end"));
        const QStringList lines = readLines(m_settings.file);
        QVERIFY(lines.size() > 50);
        // The child never flushes by itself, so its last lines are in the file only if the fatal
        // message writes out what was logged before the abort.
        QVERIFY(lines[lines.size() - 2].endsWith("line 499"));
        QVERIFY(lines.last().endsWith("[C] the end"));
    }

    void survivesItsEnd()
    {
        QProcess process;
        process.start(QCoreApplication::applicationFilePath(), {"--late", m_settings.file});
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitStatus(), QProcess::NormalExit);
        QCOMPARE(process.exitCode(), 0);
        // Only "in time" may arrive. The two calls from ~LateCaller come too late for the file but
        // must not crash the child.
        QCOMPARE(readLines(m_settings.file).size(), 1);
    }

private:
    static QStringList readLines(const QString &path)
    {
        QFile file(path);
        if (!file.open(QFile::ReadOnly))
            return {};
        // Skipping empty parts drops the one behind the final line break, so the size is the
        // number of lines.
        return QString::fromUtf8(file.readAll()).split('\n', Qt::SkipEmptyParts);
    }

    LogSettings m_settings;
    std::unique_ptr<QTemporaryDir> m_folder;
};

// Logs from its destructor while the program's static objects are being destroyed, but only if
// main() has enabled it.
struct LateCaller
{
    bool enabled = false;
    ~LateCaller()
    {
        if (!enabled)
            return;
        logging::critical("too late");
        AppLog::instance()->logger()->critical("too late as well");
    }
};

int main(int argc, char **argv)
{
    // Statics are destroyed in reverse order of construction. This one comes before the first use
    // of AppLog in main(), so it outlives whatever statics those calls create.
    static LateCaller lateCaller;
    if (argc == 3) {
        AppLog::setSource([file = QString::fromLocal8Bit(argv[2])] { return LogSettings{.file = file}; });
        AppLog::reload();
        if (!qstrcmp(argv[1], "--die")) {
            for (int i = 0; i < 500; ++i)
                logging::info("line {}", i);
            // qFatal() aborts, so the code for "--late" is not reached from here.
            qFatal("the end");
        }
        lateCaller.enabled = true;
        logging::info("in time");
        return 0;
    }
    QCoreApplication application(argc, argv);
    TestAppLog test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_applog.moc"
