#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>

class TestPathUtils : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        QVERIFY(ensureDirExists(QDir(m_folder.filePath("my/history"))));
    }

    void derivesTheHistoryFolder_data()
    {
        QTest::addColumn<QString>("wanted");
        QTest::addColumn<QString>("expected"); // below the test's folder
        QTest::addColumn<bool>("kept");
        QTest::newRow("none") << ""
                              << "history" << true;
        QTest::newRow("absolute") << m_folder.filePath("my/history") << "my/history" << true;
        QTest::newRow("variable") << "%CORVELLA_TEST%/history"
                                  << "my/history" << true;
        QTest::newRow("missing") << m_folder.filePath("nowhere") << "history" << false;
        QTest::newRow("no pattern") << "50%"
                                    << "history" << false;
    }
    void derivesTheHistoryFolder()
    {
        QFETCH(QString, wanted);
        QFETCH(QString, expected);
        QFETCH(bool, kept);
        qputenv("CORVELLA_TEST", m_folder.filePath("my").toUtf8());
        Settings *settings = Settings::instance();
        settings->setValue(keys::historyDir, wanted);
        updateInternalDirs();
        QCOMPARE(settings->value(keys::internalHistoryDir).toString(), m_folder.filePath(expected));
        QCOMPARE(settings->value(keys::internalTempDir).toString(), m_folder.filePath(expected) + "/temp");
        QCOMPARE(historyFilePath(), m_folder.filePath(expected) + "/header.dat");
        QCOMPARE(settings->value(keys::historyDir).toString(), kept ? wanted : QString());
    }

    void findsWhatExists()
    {
        write("a", "same");
        QCOMPARE(existingFilePath("a", m_folder.path()), m_folder.filePath("a"));
        QVERIFY(existingFilePath("", m_folder.path()).isEmpty());
        QVERIFY(existingFilePath("my", m_folder.path()).isEmpty());
        QCOMPARE(existingDirPath("my", m_folder.path()), m_folder.filePath("my"));
        QCOMPARE(existingDirPath("", m_folder.path()), m_folder.path());
        QVERIFY(existingDirPath("a", m_folder.path()).isEmpty());
        QCOMPARE(existingFilePath("tst_pathutils", ""), QCoreApplication::applicationFilePath());
    }

    void comparesFiles()
    {
        const QByteArray large(200000, 'x');
        const QString a = write("a", large + '1');
        QVERIFY(filesAreEqual(a, write("b", large + '1')));
        QVERIFY(!filesAreEqual(a, write("b", large + '2')));
        QVERIFY(!filesAreEqual(a, write("b", large)));
        QVERIFY(!filesAreEqual(a, m_folder.filePath("missing")));
        QVERIFY(filesAreEqual(write("a", ""), write("b", "")));
        QVERIFY(isSameFile(a, m_folder.filePath("my/../a")));

        QVERIFY(fileStartsWithBytes(write("a", "GIF89a"), "GIF8"));
        QVERIFY(!fileStartsWithBytes(write("a", "GI"), "GIF8"));
    }

private:
    QString write(const QString &name, const QByteArray &content)
    {
        QFile file(m_folder.filePath(name));
        if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
            qFatal("The test can't write");
        return file.fileName();
    }

    QTemporaryDir m_folder;
};

QTEST_MAIN(TestPathUtils)
#include "tst_pathutils.moc"
