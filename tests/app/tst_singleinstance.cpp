#include "app/forwardedarguments.h"
#include "app/singleinstanceapp.h"

#include <QDataStream>
#include <QDir>
#include <QElapsedTimer>
#include <QLocalSocket>
#include <QProcess>
#include <QSocketNotifier>
#include <QTemporaryDir>
#include <QTest>
#include <csignal>
#include <iostream>
#include <unistd.h>

// The test starts itself again as the instances: each tells its role, then does what the lines of its input say.
class Instance : public QProcess
{
public:
    explicit Instance(const QString &temporaryFolder = QDir::tempPath())
    {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("TMPDIR", temporaryFolder);
        setProcessEnvironment(environment);
        start(QCoreApplication::applicationFilePath(), {"--instance"});
    }
    ~Instance() override
    {
        kill();
        waitForFinished();
    }
    QByteArray nextLine()
    {
        while (!canReadLine()) {
            if (!waitForReadyRead(10000))
                return "nothing";
        }
        return readLine().trimmed();
    }
    void say(const QByteArray &line)
    {
        write(line + '\n');
        waitForBytesWritten();
    }
    QByteArray ask(const QByteArray &line)
    {
        say(line);
        return nextLine();
    }
};

class TestSingleInstance : public QObject
{
    Q_OBJECT

private slots:
    // The primary's socket is the only one in the folder for temporary files.
    void initTestCase()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        const QStringList names = QDir::temp().entryList(QDir::System);
        QCOMPARE(names.size(), 1);
        m_key = names.first();
    }

    void oneOfManySimultaneousStartsIsThePrimary()
    {
        for (int round = 0; round < 5; ++round) {
            std::vector<std::unique_ptr<Instance>> instances;
            for (int i = 0; i < 8; ++i)
                instances.push_back(std::make_unique<Instance>());
            QList<QByteArray> roles;
            for (const auto &instance : instances)
                roles.append(instance->nextLine());
            std::sort(roles.begin(), roles.end());
            QCOMPARE(roles, QList<QByteArray>({"0", "1", "2", "3", "4", "5", "6", "7"}));
        }
    }

    void aNewStartTakesThePlaceOfAnEndedPrimary_data()
    {
        QTest::addColumn<bool>("killed");
        QTest::addColumn<bool>("secondStays");
        QTest::newRow("ended") << false << false;
        QTest::newRow("killed") << true << false;
        QTest::newRow("killed beside a waiting second start") << true << true;
    }
    void aNewStartTakesThePlaceOfAnEndedPrimary()
    {
        QFETCH(bool, killed);
        QFETCH(bool, secondStays);
        Instance first;
        QCOMPARE(first.nextLine(), "0");
        Instance second;
        QCOMPARE(second.nextLine(), "1");
        if (killed)
            first.kill();
        else
            first.say("end");
        QVERIFY(first.waitForFinished());
        if (!secondStays) {
            second.say("end");
            QVERIFY(second.waitForFinished());
        }

        Instance third;
        QCOMPARE(third.nextLine(), "0");
        Instance fourth;
        fourth.nextLine();
        QCOMPARE(fourth.ask("send snip"), "sent");
        QCOMPARE(third.nextLine(), "got snip");
    }

    // A start that takes over while the old primary is still closing must stay reachable.
    void aQuickSuccessorKeepsItsSocket()
    {
        auto first = std::make_unique<Instance>();
        QCOMPARE(first->nextLine(), "0");
        for (int i = 0; i < 10; ++i) {
            first->say("end");
            auto successor = std::make_unique<Instance>();
            while (successor->nextLine() != "0")
                successor = std::make_unique<Instance>();
            QVERIFY(first->waitForFinished());
            Instance sender;
            sender.nextLine();
            QCOMPARE(sender.ask("send hello"), "sent");
            QCOMPARE(successor->nextLine(), "got hello");
            first = std::move(successor);
        }
    }

    // Old files in the folder for temporary files are cleaned away on many systems.
    void findsThePrimaryWithoutItsKeyFiles()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        const QDir folder = QDir::temp();
        for (const QString &name : folder.entryList({"qipc_*"}, QDir::Files)) {
            QFile successor(folder.filePath("new"));
            QVERIFY(successor.open(QFile::WriteOnly)); // beside the old one, so that it is another file for sure
            QVERIFY(QFile::remove(folder.filePath(name)) && successor.rename(folder.filePath(name)));
        }
        Instance second;
        QVERIFY(second.nextLine() != "0");
        QCOMPARE(second.ask("send hello"), "sent");
        QCOMPARE(primary.nextLine(), "got hello");

        primary.say("end");
        QVERIFY(primary.waitForFinished());
        Instance next;
        QCOMPARE(next.nextLine(), "0");
    }

    // The number of a shared memory is made of a few bits of its key file's: two files can lead to the same.
    void isThePrimaryInItsFolderDespiteAForeignMemory()
    {
        Instance stranger;
        QCOMPARE(stranger.nextLine(), "0");
        const QTemporaryDir folder;
        for (const QString &name : QDir::temp().entryList({"qipc_*"}, QDir::Files))
            QCOMPARE(::link(qPrintable(QDir::temp().filePath(name)), qPrintable(folder.filePath(name))), 0);

        Instance primary(folder.path());
        QCOMPARE(primary.nextLine(), "0");
        for (const auto &[receiver, path] : {std::pair(&stranger, QDir::tempPath()), {&primary, folder.path()}}) {
            Instance second(path);
            QVERIFY(second.nextLine() != "0");
            QCOMPARE(second.ask("send hello"), "sent");
            QCOMPARE(receiver->nextLine(), "got hello");
        }
    }

    // The memory of a killed one stays when its key file is cleaned away, and the next file may get the same number.
    void startsDespiteALeftOverMemory()
    {
        for (int i = 0; i < 10; ++i) {
            Instance killed;
            QCOMPARE(killed.nextLine(), "0");
            killed.kill();
            QVERIFY(killed.waitForFinished());
            for (const QString &name : QDir::temp().entryList({"qipc_sharedmemory_*"}, QDir::Files))
                QVERIFY(QFile::remove(QDir::temp().filePath(name)));
            Instance next;
            QCOMPARE(next.nextLine(), "0");
            next.say("end");
            QVERIFY(next.waitForFinished());
        }
    }

    void carriesMessagesAndAnswers()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        Instance second;
        QCOMPARE(second.nextLine(), "1");
        Instance third;
        QCOMPARE(third.nextLine(), "2");

        QCOMPARE(second.ask("send one"), "sent");
        QCOMPARE(primary.nextLine(), "got one");
        QCOMPARE(third.ask("send two"), "sent");
        QCOMPARE(primary.nextLine(), "got two");

        QCOMPARE(primary.ask("answer 2 b"), "answered");
        QCOMPARE(primary.ask("answer 1 a"), "answered");
        QCOMPARE(primary.ask("answer 3 c"), "not answered");
        QCOMPARE(second.ask("wait -1"), "answer a");
        QCOMPARE(third.ask("wait -1"), "answer b");
        QCOMPARE(third.ask("wait 0"), "answer");

        QElapsedTimer timer;
        timer.start();
        QCOMPARE(third.ask("wait 300"), "answer");
        QVERIFY(timer.elapsed() >= 250);

        third.say("wait -1"); // ends with the primary
        primary.kill();
        QVERIFY(primary.waitForFinished());
        QCOMPARE(third.nextLine(), "answer");
        QCOMPARE(second.ask("send late"), "not sent");
    }

    // A message beyond the socket's buffer, and one with line feeds, arrive whole and once.
    void deliversLongMessagesOnce()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        Instance second;
        second.nextLine();
        QCOMPARE(second.ask("send-long 1500000"), "sent");
        QCOMPARE(primary.nextLine(), "got 3 arguments, the last of 1500000 characters in 2 lines");
        QCOMPARE(second.ask("send next"), "sent");
        QCOMPARE(primary.nextLine(), "got next");
    }

    void refusesForeignConnections_data()
    {
        QTest::addColumn<QByteArray>("bytes");
        const auto body = [](const QByteArray &key, int checksumError = 0) {
            QByteArray bytes;
            QDataStream stream(&bytes, QIODevice::WriteOnly);
            stream << key << qint8(3) << qint32(9);
            stream << quint16(qChecksum(QByteArrayView(bytes), Qt::ChecksumIso3309) + checksumError);
            return bytes;
        };
        const auto framed = [](qint64 length, const QByteArray &bytes) {
            QByteArray header;
            QDataStream(&header, QIODevice::WriteOnly) << length;
            return header + bytes + "forged";
        };
        for (const qint64 length : {qint64(0), qint64(1), qint64(-1), qint64(10), qint64(5000), qint64(1) << 62})
            QTest::addRow("length %lld", length) << framed(length, QByteArray(100, 'x'));
        const QByteArray wrongKey = body("somebody else");
        QTest::newRow("key") << framed(wrongKey.size(), wrongKey);
        const QByteArray wrongSum = body(m_key.toLatin1(), 1);
        QTest::newRow("checksum") << framed(wrongSum.size(), wrongSum);
        QTest::newRow("cut off") << framed(100, body(m_key.toLatin1()).first(20));
        QTest::newRow("noise") << QByteArray(100000, '\x7f');
    }
    void refusesForeignConnections()
    {
        QFETCH(QByteArray, bytes);
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");

        QLocalSocket socket;
        socket.connectToServer(m_key);
        QVERIFY(socket.waitForConnected());
        socket.write(bytes);
        socket.flush();
        if (qstrcmp(QTest::currentDataTag(), "cut off"))
            QTRY_COMPARE(socket.state(), QLocalSocket::UnconnectedState);
        socket.abort();

        Instance second;
        second.nextLine();
        QCOMPARE(second.ask("send still there"), "sent");
        QCOMPARE(primary.nextLine(), "got still there");
    }

    void readsAHandshakeInPieces()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        QByteArray body;
        QDataStream stream(&body, QIODevice::WriteOnly);
        stream << m_key.toLatin1() << qint8(3) << qint32(9);
        stream << qChecksum(QByteArrayView(body), Qt::ChecksumIso3309);
        QByteArray bytes;
        QDataStream(&bytes, QIODevice::WriteOnly) << qint64(body.size());
        bytes += body + "piecemeal";

        QLocalSocket socket;
        socket.connectToServer(m_key);
        for (const QByteArray &piece : {bytes.first(3), bytes.mid(3, 20), bytes.mid(23)}) {
            socket.write(piece);
            socket.flush();
            QTest::qWait(20);
        }
        QCOMPARE(primary.nextLine(), "got piecemeal");
    }

private:
    QString m_key;
};

static void say(const QByteArray &text) { std::cout << text.constData() << std::endl; }

static void obey(SingleInstanceApp &application, const QByteArray &line)
{
    const QByteArray word = line.left(line.indexOf(' '));
    const QByteArray rest = line.mid(word.size() + 1);
    if (word == "send") {
        say(application.sendMessage(rest, 200) ? "sent" : "not sent");
    } else if (word == "send-long") {
        QString text(rest.toInt(), 'x');
        text[5] = '\n';
        say(application.sendMessage(packArguments({"program", "--plain", text}), 2000) ? "sent" : "not sent");
    } else if (word == "answer") {
        const QList<QByteArray> parts = rest.split(' ');
        say(application.sendReply(parts[0].toUInt(), parts[1], 100) ? "answered" : "not answered");
    } else if (word == "wait") {
        say("answer " + application.waitForReply(rest.toInt()));
    } else {
        application.quit();
    }
}

static int runInstance(int &argc, char **argv)
{
    SingleInstanceApp application(argc, argv, true, PerUser | IgnoreVersion | IgnoreExecutablePath, {}, 1000);
    QObject::connect(&application, &SingleInstanceApp::receivedMessage, [](uint, const QByteArray &message) {
        const QStringList arguments = unpackArguments(message);
        if (arguments.size() == 1) {
            say("got " + message);
            return;
        }
        say("got " + QByteArray::number(arguments.size()) + " arguments, the last of " +
            QByteArray::number(arguments.last().size()) + " characters in " +
            QByteArray::number(arguments.last().count('\n') + 1) + " lines");
    });
    say(QByteArray::number(application.instanceId()));

    QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, [&] {
        std::string line;
        if (std::getline(std::cin, line))
            obey(application, QByteArray::fromStdString(line));
        else
            application.quit();
    });
    return application.exec();
}

int main(int argc, char **argv)
{
    if (argc > 1 && !qstrcmp(argv[1], "--instance"))
        return runInstance(argc, argv);
    QCoreApplication application(argc, argv);
    TestSingleInstance test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_singleinstance.moc"
