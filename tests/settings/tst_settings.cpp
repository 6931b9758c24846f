#include "app/broadcaster.h"
#include "settings/defaults.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/fulldisk.h"
#include "support/longtexts.h"

#include <QElapsedTimer>
#include <QFont>
#include <QJsonArray>
#include <QJsonObject>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>
#include <atomic>
#include <thread>
#include <unistd.h>

// Most tests begin with an empty settings file and the built-in values.
// The names of settings stand in the tables as texts.
static QTestData &operator<<(QTestData &row, const SettingKey &key) { return row << QString(key); }

class TestSettings : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void defaultsStandInOrder();
    void scaledDefaults();
    void lookups();
    void answersOtherThreads();
    void announcesRealChanges();
    void savesOncePerPause();
    void keepsValues_data();
    void keepsValues();
    void leavesOtherLinesAlone_data();
    void leavesOtherLinesAlone();
    void keepsItsLength();
    void removesDraftsOfAKilledProcess();
    void leavesTheFileToItsOwner();
    void keepsValuesWithinLimits_data();
    void keepsValuesWithinLimits();
    void readsTextsWithoutQuotes();
    void followsEditedFile();
    void keepsWhatHandlersChangeDuringReload();
    void keepsValuesWhileTheFileIsAway();
    void exportKeepsPendingChanges();
    void switchSavesToOldFile();
    void fullDiskLosesNothing();
    void readOnlyFileIsReported();
    void knowsHotkeysOfFile();
    void migrates_data();
    void migrates();
    void cleansEmptiedHotkeys();

private:
    QString newFile(const QByteArray &content);
    QByteArray content() const;
    bool waitForReload() const;
    void replaceContent(const QByteArray &content) const;

    Settings *m_settings = nullptr;
    int m_files = 0;
};

void TestSettings::initTestCase()
{
    uiScale = 1.25;
    configFilePath = newFile("");
    m_settings = Settings::instance();
    for (const SettingKey &key :
         {keys::config, keys::logLevel, keys::logFlushInterval, keys::logFile, keys::logRotate, keys::logRotateSizeMb})
        QVERIFY(m_settings->addDefault(key, "early"));
    bool reported = false;
    Settings::init([&] { reported = m_settings->contains(keys::outputImageQualityBmp); });
    QVERIFY(reported);
}

void TestSettings::init() { m_settings->load(newFile(""), true); }

QString TestSettings::newFile(const QByteArray &content)
{
    const QString path = QDir::temp().filePath(QStringLiteral("settings%1.ini").arg(++m_files));
    QFile file(path);
    if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
        qFatal("no test file");
    return path;
}

QByteArray TestSettings::content() const
{
    QFile file(m_settings->configPath);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// The next time that the program looks for edits of the file.
bool TestSettings::waitForReload() const
{
    const QTimer *reloadTimer = m_settings->findChildren<QTimer *>().last();
    return QSignalSpy(reloadTimer, &QTimer::timeout).wait();
}

void TestSettings::replaceContent(const QByteArray &content) const
{
    QFile file(m_settings->configPath);
    if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
        qFatal("can't edit the file");
}

void TestSettings::defaultsStandInOrder()
{
    const QStringList &keys = m_settings->keys;
    QCOMPARE(keys.indexOf(keys::config), 0);
    QCOMPARE(keys.indexOf(keys::outputAutoAlphaChannelRemoval), 6);
    QCOMPARE(keys.indexOf(keys::snipPresetSizes), keys.indexOf(keys::snipCustomSnipArgs) + 1);
    QCOMPARE(keys.indexOf(keys::outputImageQualityBmp), 273);
    QCOMPARE(allDefaults().size(), 268);
    QCOMPARE(QSet<QString>(keys.begin(), keys.end()).size(), keys.size());
    QVERIFY(!m_settings->addDefault(keys::snipMaxAreas, 3));
    QCOMPARE(m_settings->defaultValue(keys::snipMaxAreas), QVariant(8));
}

void TestSettings::scaledDefaults()
{
    QCOMPARE(m_settings->value(keys::snipBorderWidth).toInt(), 2);
    QCOMPARE(m_settings->value(keys::pasteTextMargin).toInt(), 12);
    QCOMPARE(m_settings->value(keys::pasteThumbnailWidth).toInt(), 62);
    QCOMPARE(m_settings->value(keys::pasteMaxTextLineWidth).toInt(), 750);
    QCOMPARE(m_settings->value(keys::snipAnchorsThreshold).toDouble(), 100.0);
    QCOMPARE(m_settings->value(keys::interfaceThemeColor).toString(), "#ff3c76f4");
    QCOMPARE(m_settings->value(keys::hotkeyModKeyForSuperSnip), QVariant(25LL));
    QCOMPARE(m_settings->value(keys::hotkey2MouseActionForThumbnail).typeId(), int(QMetaType::LongLong));
}

void TestSettings::lookups()
{
    m_settings->setValue(keys::snipMaxAreas, 3);
    QCOMPARE(m_settings->value(keys::snipMaxAreas, 99), QVariant(3));
    QCOMPARE(m_settings->defaultValue(keys::snipMaxAreas), QVariant(8));
    QVERIFY(!m_settings->contains("snip/max_areas"));
    QVERIFY(!m_settings->value("Snip/unknown").isValid());
    QCOMPARE(m_settings->value("Snip/unknown", 5), QVariant(5));
}

void TestSettings::answersOtherThreads()
{
    std::atomic_bool isOver = false;
    std::atomic_int wrong = 0;
    std::vector<std::thread> readers;
    for (int i = 0; i < 3; ++i) {
        readers.emplace_back([&] {
            while (!isOver)
                wrong += m_settings->value(keys::hotkeyAll).toStringList().value(0).size() != 4;
        });
    }
    for (int i = 0; i < 3000; ++i)
        m_settings->setValue(keys::hotkeyAll, QStringList{"snip", QString::number(i)});
    isOver = true;
    for (std::thread &reader : readers)
        reader.join();
    QCOMPARE(wrong, 0);
}

void TestSettings::announcesRealChanges()
{
    QSignalSpy updated(m_settings, &Settings::settingUpdated);
    QSignalSpy borderColor(m_settings, &Settings::borderColorForOutputChanged);
    m_settings->setValue(keys::outputBorderColor, "#000000"); // as it is
    m_settings->setValue(keys::internalTempDir, "/somewhere");
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("no setting"));
    m_settings->setValue("Snip/unknown", 1);
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("invalid value"));
    m_settings->setValue(keys::outputBorderColor, QVariant());
    QCOMPARE(updated.size(), 0);
    QCOMPARE(m_settings->value(keys::internalTempDir).toString(), "/somewhere");

    m_settings->setValue(keys::outputBorderColor, "#ff0000");
    QCOMPARE(updated.takeFirst().first().toString(), keys::outputBorderColor);
    QCOMPARE(borderColor.takeFirst().first().value<QColor>(), QColor(Qt::red));

    m_settings->quiet = true;
    m_settings->reset(keys::outputBorderColor);
    m_settings->quiet = false;
    QCOMPARE(updated.size(), 0);
    QCOMPARE(m_settings->value(keys::outputBorderColor).toString(), "#000000");
}

void TestSettings::savesOncePerPause()
{
    m_settings->setValue(keys::miscSaveConfigIntervalSec, 0.05);
    QElapsedTimer timer;
    timer.start();
    m_settings->setValue(keys::snipMaxAreas, 3);
    QTRY_VERIFY(content().contains("max_areas=3"));
    QVERIFY(timer.elapsed() >= 150); // at least, whatever is set

    m_settings->setValue(keys::miscSaveConfigIntervalSec, 1);
    for (int i = 0; i < 50; ++i) {
        m_settings->setValue(keys::outputShadowWidth, 100 + i);
        QCoreApplication::processEvents();
    }
    QVERIFY(!content().contains("shadow_width"));
    QTRY_VERIFY(content().contains("shadow_width=149"));
    QCOMPARE(QFile::permissions(m_settings->configPath) & 0x0fff, 0x0600);

    m_settings->reset(keys::outputShadowWidth);
    m_settings->dump();
    QVERIFY(!content().contains("shadow_width"));
    QCOMPARE(QDir::temp().entryList({QFileInfo(m_settings->configPath).fileName() + ".*"}), QStringList());
}

void TestSettings::keepsValues_data()
{
    QTest::addColumn<QString>("key");
    QTest::addColumn<QVariant>("value");

    QTest::newRow("text") << keys::ocrTesseractOptions << QVariant("-l \"deu, eng\" @x = äß \\n");
    QTest::newRow("text like a type") << keys::ocrTesseractOptions << QVariant("@Size(1 2)");
    QTest::newRow("bool") << keys::snipDetectWindows << QVariant(false);
    QTest::newRow("double") << keys::miscSaveConfigIntervalSec << QVariant(1.2);
    QTest::newRow("size") << keys::fontDialogSize << QVariant(QSize(640, 480));
    QTest::newRow("font") << keys::interfaceFont << QVariant(QFont("Monospace", 13, QFont::Bold, true));
    QTest::newRow("one text") << keys::hotkeyAll << QVariant(QStringList{"snip"});
    QTest::newRow("emptied list") << keys::hotkeyAll << QVariant(QStringList());
    QTest::newRow("empty texts") << keys::hotkeySnipData << QVariant(QStringList{"", "x, y", ""});
    QTest::newRow("values") << keys::snipCustomSnipArgs
                            << QVariant(QVariantList{true, QPoint(7, -8), false, QSize(3, 4), true, 1.5, 3});
    QTest::newRow("objects") << keys::outputCommands
                             << QVariant(QJsonArray{QJsonObject{{"name", "ä"}, {"command", "snip -o \"a b\";x"}}});
    QTest::newRow("no objects") << keys::outputCommands << QVariant(QJsonArray());
}

void TestSettings::keepsValues()
{
    QFETCH(QString, key);
    QFETCH(QVariant, value);

    m_settings->setValue(key, value);
    m_settings->dump();
    const QString path = m_settings->configPath;
    m_settings->load(newFile(""), true);
    QCOMPARE(m_settings->value(key), m_settings->defaultValue(key));
    m_settings->load(path, true);

    const QVariant restored = m_settings->value(key);
    if (value.typeId() == QMetaType::QStringList)
        QCOMPARE(restored.toStringList(), value.toStringList());
    else if (value.typeId() == QMetaType::QVariantList)
        QCOMPARE(restored.toList(), value.toList());
    else
        QCOMPARE(restored, value);

    const QByteArray before = content();
    const QDateTime time = QFileInfo(path).lastModified();
    m_settings->load(path, true); // finds nothing to change
    QCOMPARE(content(), before);
    QCOMPARE(QFileInfo(path).lastModified(), time);
}

void TestSettings::leavesOtherLinesAlone_data()
{
    QTest::addColumn<QByteArray>("before");
    QTest::addColumn<QByteArray>("after"); // border_width is 6 then, and max_areas isn't there any more
    QTest::addColumn<bool>("isCopyKept");

    const QByteArray foreign("# see http://wiki.example.org/page?id=3\n//comment=x\n/home/me=1\nno entry\n; don't\n");
    const QByteArray other("\n[Extension]\r\nx=a b\n");
    QTest::newRow("comments and foreign entries")
        << foreign + "[Snip]\nmax_areas=4\n[Output]\nborder_width=5\nfuture=1\n" + other
        << foreign + "[Output]\nborder_width=6\nfuture=1\n" + other << false;
    QTest::newRow("several times") << "[Output]\nborder_width=5\n[Output]\nborder_width=4" + other
                                   << "[Output]\nborder_width=6\n[Output]\n" + other.mid(1) << false;
    const QByteArray others("[Output/Sub]\nborder_width=1\n\n");
    QTest::newRow("section of a section") << others + "[Snip]\nmax_areas=4\n"
                                          << others + "[Output]\nborder_width=6\n"
                                          << false;
    QTest::newRow("no line end") << QByteArray("[Output]\nfuture=\"a\n[Snip]\"")
                                 << QByteArray("[Output]\nfuture=\"a\n[Snip]\"\nborder_width=6\n") << false;
    QTest::newRow("text behind a semicolon") << QByteArray("[Output]\nborder_width=5;7\nfuture=a;b\n")
                                             << QByteArray("[Output]\nborder_width=6\nfuture=a;b\n") << true;
    QTest::newRow("open quote") << QByteArray("[Output]\nfuture=1\nborder_width=\"5\n")
                                << QByteArray("[Output]\nborder_width=6\nfuture=1\n") << true;
}

void TestSettings::leavesOtherLinesAlone()
{
    QFETCH(QByteArray, before);
    QFETCH(QByteArray, after);
    QFETCH(bool, isCopyKept);

    const QString path = newFile(before);
    QFile::setPermissions(path, QFile::Permissions(0x6644));
    m_settings->load(path, true);
    QCOMPARE(content(), before);
    QCOMPARE(QFile::permissions(path) & 0x0fff, 0x0600);
    m_settings->setValue(keys::outputBorderWidth, 6);
    m_settings->reset(keys::snipMaxAreas);
    m_settings->dump();
    QCOMPARE(content(), after);
    QFile copy(path + ".damaged");
    QCOMPARE(copy.open(QFile::ReadOnly), isCopyKept);
    if (isCopyKept)
        QCOMPARE(copy.readAll(), before);
}

void TestSettings::keepsItsLength()
{
    m_settings->load(newFile("[General]\nfirst_run=false\n"), true);
    QSet<QByteArray> contents;
    for (int i = 0; i < 6; ++i) {
        m_settings->setValue(keys::hotkeyEnable, i % 2 == 1);
        m_settings->dump();
        contents << content();
    }
    QCOMPARE(contents.size(), 2);
}

void TestSettings::removesDraftsOfAKilledProcess()
{
    const QString path = newFile("[Output]\nborder_width=5\n");
    QVERIFY(QFile::copy(path, path + ".draft-1") && QFile::copy(path, path + ".20261231"));
    m_settings->load(path, true);
    QVERIFY(!QFile::exists(path + ".draft-1"));
    QVERIFY(QFile::exists(path + ".20261231"));
}

void TestSettings::leavesTheFileToItsOwner()
{
    if (geteuid() != 0)
        QSKIP("Only root can write the files of others");
    const uint owner = 65534;
    const QString path = newFile("[Output]\nborder_width=5\n");
    QCOMPARE(chown(qPrintable(path), owner, owner), 0);
    m_settings->load(path, true);
    m_settings->setValue(keys::outputBorderWidth, 6);
    m_settings->dump();
    QVERIFY(content().contains("border_width=6"));
    QCOMPARE(QFileInfo(path).ownerId(), owner);
}

void TestSettings::keepsValuesWithinLimits_data()
{
    QTest::addColumn<QString>("key");
    QTest::addColumn<QVariant>("wanted");
    QTest::addColumn<QVariant>("kept");

    QTest::newRow("usable") << keys::interfaceMagnifierPixelScale << QVariant(10) << QVariant(10);
    QTest::newRow("too large") << keys::interfaceMagnifierPixelScale << QVariant(3000) << QVariant(16);
    QTest::newRow("too small") << keys::snipCornerRadius << QVariant("-2147483648") << QVariant(-5000);
    QTest::newRow("beyond all numbers") << keys::snipMaxAreas << QVariant("1e99") << QVariant(100);
    QTest::newRow("no number") << keys::snipMaxAreas << QVariant("many") << QVariant(8);
    QTest::newRow("color") << keys::snipMaskColor << QVariant("#12345678") << QVariant("#12345678");
    QTest::newRow("no color") << keys::snipMaskColor << QVariant("nonsense") << QVariant("#8c000000");
    QTest::newRow("color of the theme") << keys::snipColorColor << QVariant("") << QVariant("");
    QTest::newRow("choice") << keys::ocrProvider << QVariant("4") << QVariant("4");
    QTest::newRow("no choice") << keys::ocrProvider << QVariant("9") << QVariant(2);
}

void TestSettings::keepsValuesWithinLimits()
{
    QFETCH(QString, key);
    QFETCH(QVariant, wanted);
    QFETCH(QVariant, kept);

    m_settings->setValue(key, wanted);
    QCOMPARE(m_settings->value(key), kept);

    m_settings->reset(key);
    const QStringList names = key.split('/');
    const QString line = QStringLiteral("[%1]\n%2=%3\n").arg(names.at(0), names.at(1), wanted.toString());
    m_settings->load(newFile(line.toUtf8()), true);
    QCOMPARE(m_settings->value(key).toString(), kept.toString());
}

void TestSettings::readsTextsWithoutQuotes()
{
    m_settings->load(newFile("[Hotkey]\npaste=16777266, 0\nall=snip, "
                             "paste\n[Interface]\ncolor_values=HEX,HSV\nfont=Monospace,13,-1,5,50,0,0,0,0,0\n"),
                     true);
    QCOMPARE(m_settings->value(keys::interfaceColorValues), "HEX,HSV");
    QCOMPARE(m_settings->value(keys::interfaceFont).value<QFont>().pointSize(), 13);
    QCOMPARE(m_settings->value(keys::hotkeyPaste), "16777266, 0");
    QCOMPARE(m_settings->value(keys::hotkeyAll).toStringList(), QStringList({"snip", "paste"}));

    m_settings->load(newFile("[Misc]\nallowed_url_schemes=\n"), true);
    QCOMPARE(m_settings->value(keys::miscAllowedUrlSchemes).toStringList(), QStringList());
}

void TestSettings::followsEditedFile()
{
    const QByteArray intervals("[Misc]\nreload_config_interval_sec=0.02\nsave_config_interval_sec=60\n");
    m_settings->load(newFile(intervals + "[Output]\nshadow_width=7\n"), true);
    m_settings->autoLoad();

    QSignalSpy updated(m_settings, &Settings::settingUpdated);
    replaceContent(intervals + "[Output]\nborder_width=11\n");
    QTRY_COMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 11);
    QCOMPARE(m_settings->value(keys::outputShadowWidth).toInt(), 32); // its line is gone
    QCOMPARE(updated.size(), 2);
    QCOMPARE(QFile::permissions(m_settings->configPath) & 0x0fff, 0x0600);

    m_settings->setValue(keys::outputBorderWidth, 10); // not saved yet: edits have to wait
    replaceContent(intervals + "[Output]\nborder_width=11\n[Snip]\nmax_areas=4\n");
    QVERIFY(waitForReload());
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 8);
    QCOMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 10);
    m_settings->dump();
    QTRY_COMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 4);
    QCOMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 10);
    m_settings->setValue(keys::miscReloadConfigIntervalSec, 0);
}

void TestSettings::keepsWhatHandlersChangeDuringReload()
{
    m_settings->setValue(keys::snipMaxAreas, 3); // has an entry in the file
    m_settings->setValue(keys::miscReloadConfigIntervalSec, 0.02);
    m_settings->dump();
    m_settings->autoLoad();
    const auto connection = connect(m_settings, &Settings::settingUpdated, this, [this](const QString &key) {
        if (key == keys::outputBorderWidth && m_settings->value(key).toInt() > 10) {
            m_settings->setValue(key, 10);
            m_settings->setValue(keys::outputCopyAsFileTrigger, 1); // stands before it
            m_settings->setValue(keys::snipMaxAreas, 2);            // comes after it
            m_settings->setValue(keys::snipMaxRecords, 5);          // the same without an entry
        }
    });
    QFile file(m_settings->configPath);
    QVERIFY(file.open(QFile::Append));
    file.write("\n[Output]\nborder_width=50\n");
    file.close();
    QTRY_COMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 10);
    disconnect(connection);

    m_settings->dump();
    m_settings->load(m_settings->configPath, true);
    QCOMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 10);
    QCOMPARE(m_settings->value(keys::outputCopyAsFileTrigger).toInt(), 1);
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 2);
    QCOMPARE(m_settings->value(keys::snipMaxRecords).toInt(), 5);
    m_settings->setValue(keys::miscReloadConfigIntervalSec, 0);
}

void TestSettings::keepsValuesWhileTheFileIsAway()
{
    const QByteArray interval("[Misc]\nreload_config_interval_sec=0.02\n");
    m_settings->load(newFile(interval + "[Output]\nborder_width=9\n"), true);
    m_settings->autoLoad();
    const QString path = m_settings->configPath;

    // Moved away by an editor that writes it anew, and something changes meanwhile
    QVERIFY(waitForReload());
    QVERIFY(QFile::remove(path));
    QVERIFY(waitForReload());
    QCOMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 9);
    m_settings->setValue(keys::snipMaxAreas, 4);
    m_settings->dump();
    QVERIFY(content().contains("border_width=9"));

    // Not readable for some time
    replaceContent(interval + "[Output]\nborder_width=12\n");
    QFile::setPermissions(path, {});
    const bool isRoot = geteuid() == 0; // whom permissions don't stop
    if (isRoot)
        QCOMPARE(seteuid(65534), 0);
    const bool hasLooked = waitForReload() && waitForReload();
    if (isRoot)
        QCOMPARE(seteuid(0), 0);
    QVERIFY(hasLooked);
    QCOMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 9);
    QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner);
    QTRY_COMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 12);

    QVERIFY(QFile::remove(path)); // for good
    QTRY_COMPARE(m_settings->value(keys::outputBorderWidth).toInt(), 1);
}

void TestSettings::exportKeepsPendingChanges()
{
    m_settings->setValue(keys::snipMaxAreas, 5);
    const QString copy = newFile("");
    m_settings->dump(copy);
    QVERIFY(!content().contains("max_areas"));
    m_settings->dump();
    QVERIFY(content().contains("max_areas=5"));
    m_settings->load(copy, true);
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 5);
}

void TestSettings::switchSavesToOldFile()
{
    const QString old = m_settings->configPath;
    m_settings->setValue(keys::snipMaxAreas, 5);
    m_settings->load(newFile("[Snip]\nmax_areas=6\n"), true);
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 6);
    m_settings->load(old, true);
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 5);
}

void TestSettings::fullDiskLosesNothing()
{
    m_settings->setValue(keys::ocrTesseractOptions, QString(3000, 'a'));
    m_settings->dump();
    const QByteArray old = content();
    m_settings->setValue(keys::ocrTesseractExecutable, QString(3000, 'b'));

    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    QByteArray during;
    {
        const FullDisk disk(4096);
        m_settings->dump();
        m_settings->dump();
        during = content();
    }
    QCOMPARE(during, old);
    QTRY_COMPARE(bubbles.size(), 1);
    QCOMPARE(QDir::temp().entryList({QFileInfo(m_settings->configPath).fileName() + ".*"}), QStringList());
    m_settings->dump(); // is still pending
    QVERIFY(content().contains("bbb"));
}

void TestSettings::readOnlyFileIsReported()
{
    QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
    m_settings->load(newFile("[Snip]\nmax_areas=3\n"), true);
    QCOMPARE(bubbles.size(), 0);

    const QByteArray locked("[Snip]\nmax_areas=6\n");
    const QString path = newFile(locked);
    QFile::setPermissions(path, QFile::Permissions(0x4444));
    m_settings->load(path, true);
    QCOMPARE(m_settings->value(keys::snipMaxAreas).toInt(), 6);
    LongTexts language; // comes after the settings, as at the start of the program
    QCoreApplication::installTranslator(&language);
    QTRY_COMPARE(bubbles.size(), 1);
    const auto bubble = bubbles.first().first().value<Bubble>();
    QCOMPARE(bubble.icon, 3);
    QCOMPARE(bubble.title, language.translate("Settings", "Settings can't be saved", nullptr, -1));
    m_settings->setValue(keys::snipMaxAreas, 7);
    m_settings->dump();
    QCOMPARE(content(), locked);
    QCOMPARE(QFile::permissions(path) & 0xf0ff, 0x4000); // for root, too
}

void TestSettings::knowsHotkeysOfFile()
{
    m_settings->load(newFile("[Hotkey]\nall=snip, custom_25\ncustom_25=Ctrl+F7\ncustom_25_data=Name, paste, \n"), true);
    QCOMPARE(m_settings->expandHotkeyIds(), QStringList({"Hotkey/snip", "Hotkey/custom_25"}));
    QCOMPARE(m_settings->value(hotkeyKey("custom_25")).toString(), "Ctrl+F7");
    QCOMPARE(m_settings->value(hotkeyDataKey("custom_25")).toStringList().value(1), "paste");
    QVERIFY(!m_settings->registerHotkey("custom_25"));
}

void TestSettings::migrates_data()
{
    QTest::addColumn<QByteArray>("file");
    QTest::addColumn<QString>("key");
    QTest::addColumn<QVariant>("value");

    QTest::newRow("moved") << QByteArray("[Snip]\nhistory_size=7\n") << keys::snipMaxRecords << QVariant(7);
    QTest::newRow("mouse action") << QByteArray("[Paste]\nhas_mouse_actions=1\nreset_modifier=33554432\n"
                                                "reset_gesture=4\n")
                                  << keys::hotkey2MouseActionForReset << QVariant(50);
    QTest::newRow("negated") << QByteArray("[Snip]\nshow_auxiliary_lines=false\n")
                             << QString(keys::snipDisableAuxiliaryLines) << QVariant(true);
    QTest::newRow("translucent colour") << QByteArray("[Interface]\ntray_color=#80102030\ntheme_follows_tray=true\n")
                                        << keys::interfaceThemeColor << QVariant("#ff102030");
    QTest::newRow("transparent colour") << QByteArray("[Interface]\ntray_color=#00102030\ntheme_follows_tray=true\n")
                                        << keys::interfaceThemeColor << QVariant("#ff3c76f4");
    QTest::newRow("two bits") << QByteArray("[Interface]\nshow_first_tip=false\nshow_second_tip=false\n")
                              << keys::readTips << QVariant(3);
    QTest::newRow("sizes") << QByteArray("[Snip]\nuse_preset_sizes=1\npreset_sizes=@Size(800 600), @Size(0 100)\n")
                           << keys::snipPresetRegions << QVariant("800 600");
    QTest::newRow("folder") << QByteArray("[Output]\nquick_save_folder=/x\nfile_name_pattern=%1.png\n")
                            << keys::outputQuickSavePath << QVariant("/x/%1.png");
    QTest::newRow("action 3") << QByteArray("[Snip]\nenter_key_action=3\n") << keys::snipEnterKeyOutput
                              << QVariant(0x20);
    QTest::newRow("action 7") << QByteArray("[Snip]\nenter_key_action=7\n") << keys::snipEnterKeyOutput << QVariant(0);
}

void TestSettings::migrates()
{
    QFETCH(QByteArray, file);
    QFETCH(QString, key);
    QFETCH(QVariant, value);

    const auto textOf = [this](const QString &key) {
        const QVariant value = m_settings->value(key);
        return value.typeId() == QMetaType::QStringList ? value.toStringList().join(',') : value.toString();
    };
    m_settings->load(newFile(file), true);
    QCOMPARE(textOf(key), value.toString());
    m_settings->load(m_settings->configPath, true); // the new entry is in the file
    QCOMPARE(textOf(key), value.toString());

    // A file that is edited to the old form while the program runs
    m_settings->load(newFile("[Misc]\nreload_config_interval_sec=0.02\n"), true);
    m_settings->autoLoad();
    QFile edited(m_settings->configPath);
    QVERIFY(edited.open(QFile::Append));
    edited.write("\n" + file);
    edited.close();
    QTRY_COMPARE(textOf(key), value.toString());
    m_settings->load(m_settings->configPath, true);
    QCOMPARE(textOf(key), value.toString());
    m_settings->setValue(keys::miscReloadConfigIntervalSec, 0);
}

void TestSettings::cleansEmptiedHotkeys()
{
    m_settings->load(newFile("hotkeys_cleared=true\n[Hotkey]\nsnip=\npaste=\n"), true);
    QCOMPARE(m_settings->value(keys::hotkeySnip).toString(), "F1");
    QCOMPARE(content(), "");
    m_settings->load(newFile("hotkeys_cleared=true\n[Hotkey]\nsnip=\npaste=F4\n"), true);
    QCOMPARE(m_settings->value(keys::hotkeySnip).toString(), "");

    m_settings->load(newFile("[OCR]\naccount=trial\nbaidu_api_key=secret\n"), true);
    QCOMPARE(m_settings->value(keys::ocrBaiduApiKey).toString(), "");
}

QTEST_MAIN(TestSettings)
#include "tst_settings.moc"
