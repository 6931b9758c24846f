/*
 * Times the download of an update and the parsing of its feed, each against a bare counterpart:
 * curl for the download, a plain XML reader for the feed. The packages come from a local server
 * whose thread limits their rate, so both downloads face the same line. The download also records
 * how long the event loop was held up, by means of a timer that ticks every millisecond.
 */
#include "process.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/updateserver.h"
#include "updater/feedparser.h"
#include "updater/updatechecker.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QMessageBox>
#include <QNetworkProxy>
#include <QProcess>
#include <QStandardPaths>
#include <QTcpSocket>
#include <QThread>
#include <QTimer>
#include <QXmlStreamReader>
#include <atomic>

namespace {

// Sends the same package to everyone, as fast as a line of 800 Mbit/s, from a thread of its own.
class PackageServer : public QThread
{
public:
    PackageServer()
    {
        start();
        // run() sets the port once it listens, so url() is valid as soon as the constructor is
        // done.
        while (!m_port)
            yieldCurrentThread();
    }
    ~PackageServer() override
    {
        requestInterruption();
        // The thread uses the members, so it must have ended before they go. A transfer under way
        // is finished first.
        wait();
    }

    QString url() const { return QStringLiteral("http://127.0.0.1:%1/package.deb").arg(int(m_port)); }

    // 60 MiB, never changed after construction, so both threads may read it without a lock.
    const QByteArray package = QByteArray(60 << 20, 'p');

private:
    void run() override
    {
        // Made in run() so that it belongs to this thread, where the blocking waits take the place
        // of an event loop.
        QTcpServer server;
        server.listen(QHostAddress::LocalHost);
        m_port = server.serverPort();
        while (!isInterruptionRequested()) {
            // The short wait lets a request to stop be noticed within about 50 ms.
            if (server.waitForNewConnection(50))
                send(*std::unique_ptr<QTcpSocket>(server.nextPendingConnection()));
        }
    }

    void send(QTcpSocket &socket)
    {
        // 102400 bytes per ms are 819 Mbit/s, so the package takes at least 614 ms.
        constexpr qsizetype bytesPerMs = 100 << 10;
        socket.waitForReadyRead();
        socket.write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + QByteArray::number(package.size()) +
                     "\r\n\r\n");
        QElapsedTimer timer;
        timer.start();
        for (qsizetype sent = 0; sent < package.size() && socket.state() == QTcpSocket::ConnectedState;) {
            // Sends what the elapsed time allows beyond what has gone: after 10 ms 1024000 bytes
            // are allowed, so with 900000 sent, 124000 follow. Time lost is caught up with.
            const qsizetype count = std::min(package.size() - sent, timer.elapsed() * bytesPerMs - sent);
            if (count <= 0) {
                usleep(200);
                continue;
            }
            socket.write(package.constData() + sent, count);
            while (socket.bytesToWrite() > 0 && socket.waitForBytesWritten())
                ;
            sent += count;
        }
        socket.disconnectFromHost();
        // The socket may already be closed, and waiting for that once more would only give a
        // warning.
        if (socket.state() != QTcpSocket::UnconnectedState)
            socket.waitForDisconnected();
    }

    std::atomic<quint16> m_port = 0;
};

void download_reference(benchmark::State &state)
{
    const PackageServer server;
    const QString file = QDir::tempPath() + "/bench-package";
    for (auto _ : state)
        QProcess::execute("curl", {"--silent", "--noproxy", "*", "--output", file, server.url()});
    QFile::remove(file);
}

// `pause` is the longest time for which the windows stood still.
void download(benchmark::State &state)
{
    initSettings();
    Settings::instance()->setValue(keys::updateProxyType, int(QNetworkProxy::NoProxy));
    const PackageServer server;
    UpdateChecker *checker = UpdateChecker::instance();
    const auto proposal = parseFeed(feedOf({{"99", server.url(), server.package}}), parseVersion("1"));
    qint64 pause = 0;
    QElapsedTimer sinceTick;
    QTimer ticks;
    // A tick comes late when the event loop is blocked, so the longest gap between two ticks is
    // the longest pause.
    QObject::connect(&ticks, &QTimer::timeout, &ticks, [&] { pause = std::max(pause, sinceTick.restart()); });
    ticks.start(1);
    bool isSaved = false;
    // The checker outlives this function. With the timer as context the connection ends with it,
    // before the captured locals are used again.
    QObject::connect(checker, &UpdateChecker::updateFinished, &ticks, [&](bool success) { isSaved = success; });
    for (auto _ : state) {
        checker->proposedUpdate = *proposal;
        isSaved = false;
        // Starts afresh, so that the clearing up between passes does not count as a pause.
        sinceTick.start();
        checker->downloadAndInstallUpdate();
        // Sleeps until something happens; the ticks make sure that isUpdating() is soon asked
        // again.
        while (checker->isUpdating())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        if (!isSaved)
            state.SkipWithError("not downloaded");
        state.PauseTiming();
        // The cast gives null for other widgets, and deleting null does nothing.
        for (QWidget *box : QApplication::topLevelWidgets())
            delete qobject_cast<QMessageBox *>(box);
        checker->removeZipFile();
        state.ResumeTiming();
    }
    state.counters["pause_ms"] = double(pause);
}

// All for another platform, so that each is looked at
QByteArray longFeed()
{
    QList<FeedItem> items;
    for (int i = 0; i < 1000; ++i) {
        // Counts down from 3.1000 to 3.1, all above the installed 2.11.3, so the version alone
        // rules out none.
        const QString version = QStringLiteral("3.%1").arg(1000 - i);
        items << FeedItem{.version = version,
                          .urls = "https://a.host/package;;https://b.host/package",
                          .notesUrl = "https://host/notes/%2%1.html",
                          .platform = "Q_OS_WIN"};
    }
    return feedOf(items);
}

void feed_reference(benchmark::State &state)
{
    const QByteArray feed = longFeed();
    for (auto _ : state) {
        QXmlStreamReader reader(feed);
        while (!reader.atEnd())
            reader.readNext();
    }
}

void feed(benchmark::State &state)
{
    initSettings();
    const QByteArray feed = longFeed();
    const VersionInfo installed = parseVersion("2.11.3");
    for (auto _ : state)
        benchmark::DoNotOptimize(parseFeed(feed, installed));
}

} // namespace

// Real time, because the work is done by another process and the server's thread, which this
// thread's CPU time would miss.
BENCHMARK(download_reference)->Name("BM_downloadUpdate_reference")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(download)->Name("BM_downloadUpdate")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(feed_reference)->Name("BM_parseFeed_reference")->Unit(benchmark::kMillisecond);
BENCHMARK(feed)->Name("BM_parseFeed")->Unit(benchmark::kMillisecond);
