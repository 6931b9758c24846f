/*
 * Checks how an update feed is read: versions are put in order, the item that suits this computer
 * is picked, and the addresses of packages and release notes are built. The feeds are made in
 * memory, so no server is needed. Language, the wish for betas and the stored server come from the
 * shared Settings rather than from arguments, so a test sets them before it calls the code under
 * test.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "support/updateserver.h"
#include "updater/feedparser.h"

#include <QTemporaryDir>
#include <QTest>

class TestFeedParser : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void init();
    void ordersVersions();
    void choosesTheUpdate_data();
    void choosesTheUpdate();
    void readsElements();
    void refusesDamagedFeeds();
    void findsTheNotes_data();
    void findsTheNotes();
    void triesEachServerOnce_data();
    void triesEachServerOnce();

private:
    QTemporaryDir m_folder;
};

// Runs before each test and each data row, since a setting left by one row would change the result
// of the next.
void TestFeedParser::init()
{
    for (const SettingKey &key : {keys::language, keys::updateIncludeBeta, keys::updateLastUpack})
        Settings::instance()->reset(key);
}

void TestFeedParser::ordersVersions()
{
    // Text without a number ranks lowest, the stages rank a, b, RC and then the release, and
    // letter case doesn't count. Numbers compare as numbers: beta2 is below Beta10, and 2.11.3
    // below 2.11.10.
    const QStringList ascending{"nonsense",   "2.11",   "2.11.3-a9", "2.11.3-b1", "2.11.3-beta2", "2.11.3-Beta10",
                                "2.11.3-RC1", "2.11.3", "2.11.10",   "2.12-b1",   "2.12",         "10.0"};
    for (qsizetype i = 1; i < ascending.size(); ++i)
        QVERIFY2(parseVersion(ascending[i - 1]) < parseVersion(ascending[i]), qPrintable(ascending[i]));
    QVERIFY(parseVersion("2.12.0") == parseVersion("2.12"));
    QCOMPARE(parseVersion("2.11.3-b1x").stageNumber, 0);
    QCOMPARE(parseVersion("2.11.3-b99999").stageNumber, 0);
}

void TestFeedParser::choosesTheUpdate_data()
{
    QTest::addColumn<QList<FeedItem>>("items");
    QTest::addColumn<QString>("installed");
    QTest::addColumn<bool>("withBetas");
    QTest::addColumn<QString>("offered");

    const QString url = "https://host/p.deb";
    const FeedItem release{"2.12", url};
    const FeedItem beta{"2.13-b1", url};
    const FeedItem alpha{"2.13-a1", url};
    const FeedItem old{"2.11.1", url};
    const FeedItem forOthers{.version = "2.14", .urls = url, .platform = "Q_OS_WIN"};
    const FeedItem forNewer{.version = "2.14", .urls = url, .minimumVersion = "2.12"};
    const FeedItem oddPlatform{.version = "2.12", .urls = url, .platform = " q_os_linux "};

    QTest::newRow("nothing") << QList<FeedItem>{} << "2.11.3" << false << "";
    // The order of the feed decides, not the highest version: the first item is for another
    // platform, the alpha isn't wanted and 2.11.1 is older than 2.11.3, so 2.12 is offered
    // although 2.15 follows.
    QTest::newRow("the first that fits") << QList{forOthers, alpha, old, release, FeedItem{"2.15", url}} << "2.11.3"
                                         << false << "2.12";
    QTest::newRow("nothing newer") << QList{old, release} << "2.12" << false << "";
    QTest::newRow("beta, not wanted") << QList{beta} << "2.11.3" << false << "";
    QTest::newRow("beta, wanted") << QList{beta, release} << "2.11.3" << true << "2.13-b1";
    // Whoever runs a beta is offered the next one even with betas switched off.
    QTest::newRow("beta after beta") << QList{beta} << "2.12-b2" << false << "2.13-b1";
    QTest::newRow("too old for it") << QList{forNewer} << "2.11.3" << false << "";
    QTest::newRow("just new enough") << QList{forNewer} << "2.12.0" << false << "2.14";
    QTest::newRow("platform in other letters") << QList{oddPlatform} << "2.11.3" << false << "2.12";
}

void TestFeedParser::choosesTheUpdate()
{
    QFETCH(QList<FeedItem>, items);
    QFETCH(QString, installed);
    QFETCH(bool, withBetas);
    Settings::instance()->setValue(keys::updateIncludeBeta, withBetas);
    const auto update = parseFeed(feedOf(items), parseVersion(installed));
    // A feed without a fitting item is still read successfully. It gives an update with an empty
    // version, which isn't complete.
    QVERIFY(update);
    QTEST(update->version, "offered");
    QCOMPARE(update->isComplete(), !update->version.isEmpty());
}

// An item may do without the enclosure; the same rules hold.
void TestFeedParser::readsElements()
{
    const QByteArray item = "<r><item><version>2.12</version><platform>%1</platform><checksum>ab</checksum>"
                            "<url> http://a/1 ;; http://b/2 </url></item></r>";
    const auto update = parseFeed(QByteArray(item).replace("%1", "Q_OS_LINUX"), parseVersion("2.11"));
    QVERIFY(update && update->isComplete());
    QCOMPARE(update->packUrls, (QList{QUrl("http://a/1"), QUrl("http://b/2")}));
    QVERIFY(!parseFeed(QByteArray(item).replace("%1", "Q_OS_WIN"), parseVersion("2.11"))->isComplete());
    QVERIFY(!parseFeed(QByteArray(item).replace("%1", "Q_OS_LINUX"), parseVersion("2.12"))->isComplete());
}

void TestFeedParser::refusesDamagedFeeds()
{
    // In the last feed the item is never closed. Empty input is an error too, unlike a well-formed
    // feed without items.
    for (const QByteArray feed : {"", "not XML", "<rss>\n<item>\n</rss>"}) {
        QString error;
        QVERIFY(!parseFeed(feed, parseVersion("2.11"), &error));
        QVERIFY(!error.isEmpty());
    }
}

void TestFeedParser::findsTheNotes_data()
{
    QTest::addColumn<QString>("language");
    QTest::addColumn<QStringList>("versions");
    QTest::addColumn<QStringList>("addresses"); // those of one version in a line

    // The update is 3.2.1 and 3.1.0 is installed: 3.3 is too new, 3.1 equals the installed one and
    // 3.0.5 is older, which leaves 3.2.1 and 3.2.
    QTest::newRow("all after the installed one")
        << "en" << QStringList{"3.3", "3.2.1", "3.2", "3.1", "3.0.5"} << QStringList{"a/3.2.1 b/3.2.1", "a/3.2 b/3.2"};
    QTest::newRow("own language first") << "zh_CN" << QStringList{"3.2"}
                                        << QStringList{"a/zh_cn/3.2 b/zh_cn/3.2 a/3.2 b/3.2"};
    // The unreadable version comes first and keeps the 3.2 after it from being used, though 3.2
    // alone gives addresses in the row above.
    QTest::newRow("none") << "en" << QStringList{"?", "3.2"} << QStringList{};
}

void TestFeedParser::findsTheNotes()
{
    QFETCH(QStringList, versions);
    QFETCH(QString, language);
    Settings::instance()->setValue(keys::language, language);
    ProposedUpdate update{.version = "3.2.1"};
    // %1 becomes the version and %2 the language with a slash, or nothing: 3.2 gives a/3.2, and
    // for zh_CN a/zh_cn/3.2 ahead of it.
    update.releaseNotesUrlTemplates = "a/%2%1;; b/%2%1";
    update.releaseNotesVersions = versions;
    update.buildReleaseNotesUrls(parseVersion("3.1.0"));

    QStringList found;
    for (const QList<QUrl> &group : std::as_const(update.releaseNotesUrlGroups))
        found << QUrl::toStringList(group).join(' ');
    QTEST(found, "addresses");
}

void TestFeedParser::triesEachServerOnce_data()
{
    QTest::addColumn<QString>("language");
    QTest::addColumn<int>("first");
    QTest::addColumn<QString>("order");
    // With -1 the round starts at the second server, or at the first one for Chinese.
    QTest::newRow("usual") << "en" << -1 << "bca";
    QTest::newRow("from China") << "zh_cn" << -1 << "abc";
    // 5 is past the end of the three servers; 5 modulo 3 is 2, the index of c.
    QTest::newRow("given") << "en" << 5 << "cab";
}

void TestFeedParser::triesEachServerOnce()
{
    QFETCH(QString, language);
    QFETCH(int, first);
    Settings::instance()->setValue(keys::language, language);
    Settings::instance()->setValue(keys::updateLastUpack, first);
    ProposedUpdate update;
    update.setPackUrls("a;;b;;c");
    QString order;
    // An empty address says that the servers are used up; without it this loop wouldn't end.
    for (QUrl url = update.nextPackUrl(); !url.isEmpty(); url = update.nextPackUrl())
        order += url.toString();
    QTEST(order, "order");
}

QTEST_MAIN(TestFeedParser)
#include "tst_feedparser.moc"
