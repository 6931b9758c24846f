/*
 * Runs the whole way of an update against servers on this computer: finding the feeds, checking,
 * showing the notes, downloading and saving. UpdateChecker is a single object that outlives the
 * tests, so init() gives it a new HTTP server, pages and settings, and cleanup() waits until it is
 * idle. Most tests put pages into m_pages, start a check or click a button in the dialog, wait for
 * a signal and then look at the requests, windows, settings and files that resulted.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/dialogs.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "support/updateserver.h"
#include "ui/theme/themer.h"
#include "updater/updatechecker.h"
#include "updater/updaterdialog.h"
#include "updater/updatescheduler.h"

#include <QDir>
#include <QLabel>
#include <QMessageBox>
#include <QProgressBar>
#include <QPushButton>
#include <QSignalSpy>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>
#include <QTextBrowser>
#include <QUdpSocket>

// Answers every question with one TXT record for each list of texts.
class NameServer : public QUdpSocket
{
    Q_OBJECT

public:
    // Port 53 is usually open to root only. When bind() fails, the state of the socket tells, and
    // findsFeedsByName() is skipped.
    NameServer()
    {
        connect(this, &QUdpSocket::readyRead, this, &NameServer::answer);
        bind(QHostAddress("127.0.0.7"), 53);
    }

    // The outer list holds the records, the inner one the texts of a record. A text may have at
    // most 255 bytes, since its length is sent in one byte.
    QList<QByteArrayList> records;

private:
    void answer()
    {
        QByteArray question(int(pendingDatagramSize()), 0);
        QHostAddress host;
        quint16 port = 0;
        readDatagram(question.data(), question.size(), &host, &port);
        // The name starts after the 12 bytes of the DNS header and ends with a zero byte. Type and
        // class follow with two bytes each, hence the 5 below: with the zero at 30, the 23 bytes
        // from 12 to 34 are copied.
        const qsizetype nameEnd = question.indexOf('\0', 12);
        QByteArray reply = question.left(2) + QByteArray::fromHex("818000010000") + QByteArray(4, '\0') +
                           question.mid(12, nameEnd + 5 - 12);
        // The number of answers takes two bytes of the header, and this is the lower one, so up to
        // 255 records can be announced.
        reply[7] = char(records.size());
        for (const QByteArrayList &texts : std::as_const(records)) {
            QByteArray data;
            for (const QByteArray &text : texts)
                data += char(text.size()) + text;
            // The length of the data goes out as two bytes, the higher one first: 300 bytes become
            // 1 and 44.
            reply += QByteArray::fromHex("c00c0010000100000001") + char(data.size() >> 8) + char(data.size()) + data;
        }
        writeDatagram(reply, host, port);
    }
};

class TestUpdateChecker : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void findsFeedsByName_data();
    void findsFeedsByName();
    void asksOneFeedAfterTheOther_data();
    void asksOneFeedAfterTheOther();
    void reportsTheCheck_data();
    void reportsTheCheck();
    void downloads_data();
    void downloads();
    void tellsWhenTheDiskIsFull();
    void showsTheNotes();
    void checksAgainWhileNotesLoad();
    void asksBeforeItCloses();
    void downloadsWithoutTheWindow();
    void checksOnSchedule();

private:
    HttpResponse respond(const HttpRequest &request) const;
    QStringList requested() const;
    void proposeUpdate(const QStringList &mirrors); // and opens the window
    QString mirrors(const QStringList &paths) const;
    UpdaterDialog *window() const;
    // Needs an open window, as window() returns null otherwise; the same holds for notes().
    QPushButton *button(const char *name) const { return window()->findChild<QPushButton *>(name); }
    QString notes() const { return window()->findChild<QTextBrowser *>()->toPlainText(); }
    static QMessageBox *messageBox();

    QTemporaryDir m_folder;
    UpdateChecker *m_checker = nullptr;
    // Made anew in init(), so the list of requests starts empty in each test.
    std::unique_ptr<HttpServer> m_server;
    // What the server answers, by the request's target including the query. It is looked up when a
    // request arrives, so a test can change pages while the server runs.
    QMap<QByteArray, HttpResponse> m_pages;
    // Large enough to arrive in many pieces. The claimed length of the page /cut in downloads()
    // has to match this size.
    const QByteArray m_package = QByteArray(5000000, 'p');
};

// The environment has to be ready before the checker is created and before the first look at the
// standard folders. Downloads are led into the temporary folder by a user-dirs.dirs file, which
// QStandardPaths reads from XDG_CONFIG_HOME.
void TestUpdateChecker::initTestCase()
{
    // A proxy from the environment could stand between the checker and the local server.
    qunsetenv("http_proxy");
    qputenv("CORVELLA_DNS_SERVER", "127.0.0.7");
    qputenv("XDG_CONFIG_HOME", m_folder.path().toLocal8Bit());
    QFile places(m_folder.filePath("user-dirs.dirs"));
    QVERIFY(places.open(QFile::WriteOnly));
    places.write("XDG_DOWNLOAD_DIR=\"" + m_folder.filePath("downloads").toLocal8Bit() + "\"\n");
    // Closing writes the buffered text to the disk, where the next line expects it.
    places.close();
    QCOMPARE(QStandardPaths::writableLocation(QStandardPaths::DownloadLocation), m_folder.filePath("downloads"));
    // The installed version for all tests here, so the 2.12 in their feeds is newer.
    QCoreApplication::setApplicationVersion("2.11.3");
    initTestSettings(m_folder.path());
    m_checker = UpdateChecker::instance();
}

void TestUpdateChecker::init()
{
    QVERIFY(QDir(m_folder.path()).mkpath("downloads"));
    m_server = std::make_unique<HttpServer>();
    m_server->respond = [this](const HttpRequest &request) { return respond(request); };
    m_pages = {{"/package", {.body = m_package}},
               {"/notes?2.12", {.body = "<p>All is new</p>"}},
               {"/none", {.body = feedOf({})}}};
    m_checker->feedUrls = {m_server->url("/feed")};
    for (const SettingKey &key : {keys::updateForceFeed, keys::updateLastFeed, keys::language})
        Settings::instance()->reset(key);
    // Starts with the first mirror, so the servers are asked in the order in which a test lists
    // them.
    Settings::instance()->setValue(keys::updateLastUpack, 0);
}

// Also runs after a failed test. A check or download still under way would otherwise reach into
// the next test, which shares the checker.
void TestUpdateChecker::cleanup()
{
    QTRY_VERIFY_WITH_TIMEOUT(!m_checker->isCheckingFeed() && !m_checker->isUpdating(), 15000);
    m_checker->cancelUpdate();
    // There may be no box; deleting null does nothing.
    delete messageBox();
    QDir(m_folder.filePath("downloads")).removeRecursively();
}

HttpResponse TestUpdateChecker::respond(const HttpRequest &request) const
{
    // Pages that a test didn't define, such as /missing, are answered with 404.
    return m_pages.value(request.target, {.status = 404, .body = "no such page"});
}

QStringList TestUpdateChecker::requested() const
{
    QStringList targets;
    for (const HttpRequest &request : std::as_const(m_server->requests))
        targets << request.target;
    return targets;
}

QString TestUpdateChecker::mirrors(const QStringList &paths) const
{
    QStringList addresses;
    for (const QString &path : paths)
        addresses << m_server->url(path).toString();
    return addresses.join(";;");
}

// Brings the checker to the point where an update can be installed: the feed is read, the window
// is open and the notes have arrived. %1 becomes the version and %2 is empty for the usual
// language, so the notes are asked for as /notes?2.12.
void TestUpdateChecker::proposeUpdate(const QStringList &paths)
{
    m_pages["/feed"].body = feedOf({{"2.12", mirrors(paths), m_package, m_server->url("/notes").toString() + "?%1%2"}});
    QVERIFY(m_checker->checkForUpdatesNotSilent());
    QTRY_VERIFY(window() && button("pb_install")->isEnabled());
}

// Only a visible dialog counts, so null also means that the window was closed or hidden.
UpdaterDialog *TestUpdateChecker::window() const
{
    for (QWidget *widget : QApplication::topLevelWidgets()) {
        auto *dialog = qobject_cast<UpdaterDialog *>(widget);
        if (dialog && dialog->isVisible())
            return dialog;
    }
    return nullptr;
}

QMessageBox *TestUpdateChecker::messageBox()
{
    for (QWidget *widget : QApplication::allWidgets()) {
        auto *box = qobject_cast<QMessageBox *>(widget);
        if (box && box->isVisible())
            return box;
    }
    return nullptr;
}

void TestUpdateChecker::findsFeedsByName_data()
{
    QTest::addColumn<QList<QByteArrayList>>("records");
    QTest::addColumn<QString>("feeds");
    // Each address misses one condition: the known name is only the end of a longer word or stands
    // before another domain, the scheme isn't https, or it is no address at all. None is left, so
    // the built-in feeds are used.
    const QList<QByteArrayList> forged{{"https://evil-corvella.invalid/a", "https://corvella.invalid.evil.org/a"},
                                       {"http://corvella.invalid/a", "file:///etc/passwd", "nonsense"}};
    // Addresses are gathered from both records in their order, and the one on an unknown host is
    // dropped.
    QTest::newRow("known hosts") << QList<QByteArrayList>{{"https://a.corvella.invalid/1", "https://b.org/2"},
                                                          {"https://corvella-mirror2.invalid/3"}}
                                 << "https://a.corvella.invalid/1 https://corvella-mirror2.invalid/3";
    QTest::newRow("forged") << forged << "built-in";
    QTest::newRow("none") << QList<QByteArrayList>{} << "built-in";
}

void TestUpdateChecker::findsFeedsByName()
{
    QFETCH(QString, feeds);
    QFETCH(QList<QByteArrayList>, records);
    NameServer names;
    if (names.state() != QUdpSocket::BoundState)
        QSKIP("only root can answer for names");
    names.records = records;
    // Without feeds the checker has to look them up by name first.
    m_checker->feedUrls.clear();
    m_checker->defaultFeedUrls = {m_server->url("/none")};

    QSignalSpy finished(m_checker, &UpdateChecker::finishedFeedChecking);
    m_checker->checkForUpdatesSilent();
    QVERIFY(m_checker->isCheckingFeed());
    // The list is filled once the name server has answered or the checker has given up on it.
    QTRY_VERIFY_WITH_TIMEOUT(!m_checker->feedUrls.isEmpty(), 10000);
    if (feeds == "built-in") {
        QCOMPARE(m_checker->feedUrls, m_checker->defaultFeedUrls);
        QTRY_COMPARE(finished.size(), 1);
        QCOMPARE(requested(), QStringList("/none"));
    } else {
        QCOMPARE(QUrl::toStringList(m_checker->feedUrls).join(' '), feeds);
        // These hosts don't exist. Ending one request may lead on to the next feed, so this is
        // repeated until the check is over.
        while (m_checker->isCheckingFeed())
            m_checker->cancelFeed();
    }
}

void TestUpdateChecker::asksOneFeedAfterTheOther_data()
{
    QTest::addColumn<int>("last");
    QTest::addColumn<int>("forced");
    QTest::addColumn<QString>("order");
    QTest::addColumn<int>("stored");
    // Four feeds are set below, and 9 modulo 4 is 1, so the round starts at /damaged. After three
    // failures it comes to /none at index 0, which is stored as the good one.
    QTest::newRow("from the last good one") << 9 << -1 << "/damaged /missing /endless /none" << 0;
    QTest::newRow("the good one first") << 0 << -1 << "/none" << 0;
    // A forced feed is the only one asked, even if it fails, and the stored index stays as it was.
    QTest::newRow("a single one") << 0 << 1 << "/damaged" << 0;
}

void TestUpdateChecker::asksOneFeedAfterTheOther()
{
    QFETCH(int, last);
    QFETCH(int, forced);
    m_pages["/damaged"].body = "<rss>";
    // The feed itself is in order and spaces may follow it, so only its size of more than 10 MiB
    // can make the checker move on.
    m_pages["/endless"].body = feedOf({}) + QByteArray(10 << 20, ' ');
    m_checker->feedUrls = {m_server->url("/none"), m_server->url("/damaged"), m_server->url("/missing"),
                           m_server->url("/endless")};
    Settings::instance()->setValue(keys::updateLastFeed, last);
    Settings::instance()->setValue(keys::updateForceFeed, forced);

    QSignalSpy finished(m_checker, &UpdateChecker::finishedFeedChecking);
    QVERIFY(m_checker->checkForUpdatesNotSilent());
    QVERIFY(!m_checker->checkForUpdatesNotSilent()); // one at a time
    QVERIFY(finished.wait());
    QTEST(requested().join(' '), "order");
    QTEST(Settings::instance()->value(keys::updateLastFeed).toInt(), "stored");
    // Only with the forced feed does the check end without a readable one, and the user is told.
    QCOMPARE(messageBox() != nullptr, forced == 1);
}

void TestUpdateChecker::reportsTheCheck_data()
{
    QTest::addColumn<bool>("isSilent");
    QTest::addColumn<QString>("feed");
    QTest::addColumn<QString>("outcome");
    // A silent check reports a new version by signal only and says nothing of failures. One that
    // the user asked for opens the window, says that the version is the latest or shows a message.
    QTest::newRow("silent, found") << true << "/feed"
                                   << "signal 2.12";
    QTest::newRow("silent, none") << true << "/none"
                                  << "";
    QTest::newRow("silent, failed") << true << "/missing"
                                    << "";
    QTest::newRow("asked, found") << false << "/feed"
                                  << "window";
    QTest::newRow("asked, none") << false << "/none"
                                 << "latest";
    QTest::newRow("asked, failed") << false << "/missing"
                                   << "message 404";
    QTest::newRow("asked, broken") << false << "/broken"
                                   << "message 500";
}

void TestUpdateChecker::reportsTheCheck()
{
    QFETCH(bool, isSilent);
    QFETCH(QString, feed);
    // The package's host doesn't have to exist, as nothing is downloaded here.
    m_pages["/feed"].body = feedOf({{"2.12", "http://host/package"}});
    m_pages["/broken"] = {.status = 500};
    m_checker->feedUrls = {m_server->url(feed)};
    QSignalSpy finished(m_checker, &UpdateChecker::finishedFeedChecking);
    QSignalSpy found(m_checker, &UpdateChecker::newVersionAvailable);
    QSignalSpy latest(m_checker, &UpdateChecker::usingLatestVersion);
    QVERIFY(m_checker->checkForUpdates(isSilent));
    QVERIFY(finished.wait());

    // Gathers whatever happened, so that a second, unwanted report shows up in the comparison as
    // well.
    QStringList outcome;
    if (!found.isEmpty())
        outcome << "signal " + found.first().first().toString();
    if (!latest.isEmpty())
        outcome << "latest";
    if (window())
        outcome << "window";
    // The last word of the message is the HTTP status, such as 404.
    if (messageBox())
        outcome << "message " + messageBox()->text().section(' ', -1);
    QTEST(outcome.join(','), "outcome");
    // 1 is stored if a new version was found, and 0 for no update as well as for a failed check.
    QCOMPARE(Settings::instance()->value(keys::updateStatus).toInt(), int(feed == "/feed"));
}

void TestUpdateChecker::downloads_data()
{
    QTest::addColumn<QStringList>("servers");
    QTest::addColumn<QStringList>("asked");
    QTest::addColumn<bool>("isSaved");
    QTest::newRow("at once") << QStringList{"/package"} << QStringList{"/package"} << true;
    // Each of the first four servers fails in its own way, and the package still has to come from
    // the fifth.
    QTest::newRow("from the last one") << QStringList{"/missing", "/cut", "/other", "/empty", "/package"}
                                       << QStringList{"/missing", "/cut", "/other", "/empty", "/package"} << true;
    QTest::newRow("moved") << QStringList{"/moved"} << QStringList{"/moved", "/package"} << true;
    // The empty list leaves the requests unchecked, since how often a circle is followed isn't
    // this test's concern.
    QTest::newRow("in circles") << QStringList{"/circle", "/package"} << QStringList() << true;
    QTest::newRow("only broken ones") << QStringList{"/cut", "/other"} << QStringList{"/cut", "/other"} << false;
}

void TestUpdateChecker::downloads()
{
    QFETCH(QStringList, servers);
    QFETCH(QStringList, asked);
    QFETCH(bool, isSaved);
    // Announces 5000000 bytes, sends 100000 and hangs up.
    m_pages["/cut"] = {.body = m_package.left(100000), .claimedLength = "5000000", .closes = true};
    // Arrives whole but with more than the feed promised, so size and checksum differ.
    m_pages["/other"].body = m_package + "and a virus";
    m_pages["/empty"] = {};
    m_pages["/moved"] = {.status = 302, .headers = {{"Location", "/package"}}};
    m_pages["/circle"] = {.status = 302, .headers = {{"Location", "/circle"}}};
    proposeUpdate(servers);
    // Forgets the requests for feed and notes, so that only those of the download are compared.
    m_server->requests.clear();

    QSignalSpy finished(m_checker, &UpdateChecker::updateFinished);
    button("pb_install")->click();
    // Neither a second download nor a new check may be started from the window while one is
    // running.
    QVERIFY(!button("pb_install")->isEnabled() && !button("pb_recheck")->isEnabled());
    QTRY_COMPARE(finished.size(), 1);
    QCOMPARE(finished.first().first().toBool(), isSaved);
    if (!asked.isEmpty())
        QCOMPARE(requested().join(" "), asked.join(" "));

    const QDir folder(m_folder.filePath("downloads"));
    // Hidden files are listed too, so that remains of failed attempts would be noticed.
    const QStringList files = folder.entryList(QDir::Files | QDir::Hidden);
    QCOMPARE(files, isSaved ? QStringList("Corvella-Linux-2.12") : QStringList());
    QVERIFY(messageBox());
    QCOMPARE(messageBox()->informativeText(), isSaved ? folder.filePath(files.first()) : QString());
    // The window goes away after success and stays after a failure, so that the user can try
    // again.
    QCOMPARE(window() == nullptr, isSaved);
    if (isSaved) {
        QFile file(folder.filePath(files.first()));
        QVERIFY(file.open(QFile::ReadOnly));
        QVERIFY(file.readAll() == m_package);
        // The saved package must not be executable for its owner.
        QVERIFY(!(file.permissions() & QFile::ExeOwner));
    }
}

void TestUpdateChecker::tellsWhenTheDiskIsFull()
{
    proposeUpdate({"/package"});
    QSignalSpy finished(m_checker, &UpdateChecker::updateFinished);
    {
        // The package has 5000000 bytes, so writing fails early. The limit ends with the block,
        // before the results are looked at.
        const FullDisk disk(100000);
        button("pb_install")->click();
        QTRY_COMPARE(finished.size(), 1);
    }
    QVERIFY(!finished.first().first().toBool());
    QVERIFY(messageBox());
    QVERIFY(notes().contains(QDir::tempPath())); // the last place that was tried
    QVERIFY(QDir(m_folder.filePath("downloads")).isEmpty(QDir::Files | QDir::Hidden));
    QVERIFY(button("pb_install")->isEnabled());
}

// Each version's notes from the first address that has them. Pictures in them aren't loaded.
void TestUpdateChecker::showsTheNotes()
{
    // The file exists and can be read, so a browser that loaded pictures would show red pixels.
    QImage picture(50, 50, QImage::Format_RGB32);
    picture.fill(Qt::red);
    const QString file = m_folder.filePath("picture.png");
    QVERIFY(picture.save(file));
    const QString server = m_server->url("/").toString();
    // The first address is useless for both versions. The second has only the notes of 2.11.9, so
    // those of 2.12 have to come from the third.
    const QStringList addresses{"no-host/%2%1", server + "a/%2%1", server + "b/%2%1"};
    FeedItem item{"2.12", "http://host/package", {}, addresses.join(";;")};
    // Adds an older version with notes of its own. 2.11.9 lies between the installed 2.11.3 and
    // the offered 2.12, so its notes are shown too.
    m_pages["/feed"].body = feedOf({item}).replace("<enclosure", "<notesVersion>2.11.9</notesVersion><enclosure");
    m_pages["/b/2.12"].body = "<a href='https://host'>link</a> <b>Second</b> <img src='" + file.toUtf8() + "'>";
    m_pages["/a/2.11.9"].body = "First < other";
    QVERIFY(m_checker->checkForUpdatesNotSilent());
    QTRY_VERIFY(window() && button("pb_install")->isEnabled());

    auto *browser = window()->findChild<QTextBrowser *>();
    // The newest version comes first. A missing text has the index -1 and would pass the
    // comparison, hence the check that it is there.
    QVERIFY(notes().indexOf("Second") < notes().indexOf("First < other") && notes().contains("Second"));
    QVERIFY(Settings::instance()->value(keys::updateChangelog).toString().contains("Second"));
    const QImage shown = browser->grab().toImage();
    for (int y = 0; y < shown.height(); ++y) {
        for (int x = 0; x < shown.width(); ++x)
            QVERIFY(shown.pixelColor(x, y) != Qt::red);
    }

    // The colour of links is written into the HTML, so the notes have to be built again when the
    // theme changes.
    const QColor light = Themer::linkColor();
    QVERIFY(browser->toHtml().contains(light.name()));
    Themer::setAppDarkMode(true);
    emit Themer::instance()->appDarkModeChanged(true);
    QVERIFY(Themer::linkColor() != light);
    QTRY_VERIFY(browser->toHtml().contains(Themer::linkColor().name()));
    // The theme is shared with the tests that follow.
    Themer::setAppDarkMode(false);
}

void TestUpdateChecker::checksAgainWhileNotesLoad()
{
    proposeUpdate({"/package"});
    // Set after the window has opened, so only the checks below get their notes late.
    m_pages["/notes?2.12"].delayMs = 500;
    QSignalSpy finished(m_checker, &UpdateChecker::finishedFeedChecking);
    button("pb_recheck")->click();
    QVERIFY(finished.wait());
    QVERIFY(!button("pb_install")->isEnabled()); // the notes are on their way
    // This check starts while the notes of the one before are loading. Those mustn't be added to
    // the new ones, which is why the text is counted below.
    button("pb_recheck")->click();
    QVERIFY(finished.wait());
    QVERIFY(button("pb_recheck")->isEnabled());
    QCOMPARE(window()->findChild<QLabel *>("lb_latestVersion")->text(), "2.12");
    QTRY_VERIFY(button("pb_install")->isEnabled());
    QCOMPARE(notes().count("All is new"), 1);

    m_checker->feedUrls = {m_server->url("/none")};
    button("pb_recheck")->click();
    QVERIFY(finished.wait());
    QTRY_VERIFY(notes() != "All is new");
    QVERIFY(!button("pb_install")->isEnabled()); // there is nothing to install any more
}

void TestUpdateChecker::asksBeforeItCloses()
{
    proposeUpdate({"/package"});
    for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
        // Has to be arranged before the key is pressed, as the question appears while the key is
        // being handled and needs its answer there.
        whenOpen<QMessageBox>([answer](QMessageBox *box) { box->button(answer)->click(); });
        QTest::keyClick(window(), Qt::Key_Escape);
        QCOMPARE(window() != nullptr, answer == QMessageBox::No);
    }
    // Closing the window with Yes also drops the update that was offered.
    QVERIFY(!m_checker->proposedUpdate.isComplete());
}

void TestUpdateChecker::downloadsWithoutTheWindow()
{
    proposeUpdate({"/package"});
    // Keeps the download going while the window is closed, opened and closed again.
    m_pages["/package"].delayMs = 500;
    QVERIFY(!m_checker->checkForUpdatesSilent()); // doesn't disturb the open window
    button("pb_install")->click();
    // During a download this button only hides the window; the download goes on.
    button("pb_cancel")->click();
    QVERIFY(!window());
    QVERIFY(!m_checker->checkForUpdatesNotSilent()); // shows it again
    QVERIFY(window() && window()->findChild<QProgressBar *>()->isVisible());
    window()->close();
    // Without a window, the message is how the user learns of the end. Its informative text isn't
    // empty, so the package was saved, as downloads() shows.
    QTRY_VERIFY(messageBox());
    QVERIFY(!messageBox()->informativeText().isEmpty());
}

void TestUpdateChecker::checksOnSchedule()
{
    Settings *settings = Settings::instance();
    m_checker->feedUrls = {m_server->url("/none")};
    // The checks are tried one condition at a time: first a capture is running, then checking on
    // start is switched off, and at last nothing stands in the way.
    bool isCapturing = true;
    Scheduler::isCaptureActive = [&isCapturing] { return isCapturing; };
    Scheduler::checkForUpdate(0);
    QVERIFY(!m_checker->isCheckingFeed());

    isCapturing = false;
    settings->setValue(keys::updateCheckOnStart, false);
    Scheduler::checkForUpdate(0);
    QVERIFY(!m_checker->isCheckingFeed());

    settings->setValue(keys::updateCheckOnStart, true);
    Scheduler::checkForUpdate(1000);
    // The delay of 1000 ms hasn't passed yet.
    QVERIFY(!m_checker->isCheckingFeed());
    // Exactly one request also proves that the two calls before sent none.
    QTRY_COMPARE(requested(), QStringList("/none"));
    // The function refers to a local variable and mustn't be called after this test has ended.
    Scheduler::isCaptureActive = nullptr;
}

QTEST_MAIN(TestUpdateChecker)
#include "tst_updatechecker.moc"
