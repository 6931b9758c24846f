/*
 * Checks with real processes that one instance becomes the primary, that the others reach it with
 * messages, and that its place passes on when it ends. The first argument decides in main whether
 * the process runs the tests, is an instance, or holds the name as another user. A test writes a
 * line to a child's input, obey carries it out on the application object, and the result comes
 * back as a line of output. The first line an instance prints is its id, "0" for the primary, so a
 * test has to read that before it reads any answer.
 */
#include "app/forwardedarguments.h"
#include "app/instanceplace.h"
#include "app/laterstart.h"
#include "app/singleinstanceapp.h"

#include <QDataStream>
#include <QElapsedTimer>
#include <QProcess>
#include <QSet>
#include <QSocketNotifier>
#include <QTemporaryDir>
#include <QTest>
#include <csignal>
#include <iostream>

// The test starts itself again as the instances: each tells its role, then does what the lines of its input say.
class Instance : public QProcess
{
public:
    explicit Instance(const QByteArray &variable = {}, const QString &folder = {})
    {
        // The child inherits the environment of the test with at most one variable changed, so two
        // plain instances share home and temporary folder and compete for the same place.
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        if (!variable.isEmpty())
            environment.insert(variable, folder);
        setProcessEnvironment(environment);
        start(QCoreApplication::applicationFilePath(), {"--instance"});
    }
    ~Instance() override
    {
        // Killing and waiting here also covers a test that returns early from a failed check.
        // Otherwise the instance could still be the primary when the next test starts.
        kill();
        waitForFinished();
    }
    QByteArray nextLine()
    {
        // Output can arrive without a complete line, hence the loop. The ten seconds count for
        // each wait, not for the whole line. When time runs out or the process has ended, the text
        // "nothing" comes back, which matches no expected line and isn't "0" either.
        while (!canReadLine()) {
            if (!waitForReadyRead(10000))
                return "nothing";
        }
        return readLine().trimmed();
    }
    void say(const QByteArray &line)
    {
        write(line + '\n');
        // No event loop runs between the steps of a test, so the line has to be pushed into the
        // pipe here.
        waitForBytesWritten();
    }
    QByteArray ask(const QByteArray &line)
    {
        say(line);
        return nextLine();
    }
};

// Every slot starts its own instances and leaves none behind, since the order of destruction ends
// them all. The slots ending in _data supply the rows for the slot of the same name.
class TestSingleInstance : public QObject
{
    Q_OBJECT

private slots:
    void oneOfManySimultaneousStartsIsThePrimary()
    {
        for (int round = 0; round < 5; ++round) {
            std::vector<std::unique_ptr<Instance>> instances;
            // All eight are started before any role is read, so that they really compete. Reading
            // each role at once would let the first settle in before the second starts.
            for (int i = 0; i < 8; ++i)
                instances.push_back(std::make_unique<Instance>());
            QList<QByteArray> roles;
            for (const auto &instance : instances)
                roles.append(instance->nextLine());
            QCOMPARE(roles.count("0"), 1);
            // Ids must differ too, because answers are addressed by them. Two instances that fail
            // would both give "nothing" and shrink the set to 7.
            QCOMPARE(QSet(roles.begin(), roles.end()).size(), 8);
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
        QVERIFY(second.nextLine() != "0");
        if (killed)
            first.kill();
        else
            first.say("end");
        // The third may start only when the first is gone, or it could rightly find a living
        // primary. In the last row the second stays alive, and the third must still become the
        // primary instead of it.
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
            // The start may still find the old primary and get another id. It is then replaced and
            // tried again, until one start takes over.
            while (successor->nextLine() != "0")
                successor = std::make_unique<Instance>();
            // Only after the old process has finished is everything done that its closing does to
            // the socket. A message sent earlier would not show whether the successor's socket
            // survived that.
            QVERIFY(first->waitForFinished());
            Instance sender;
            sender.nextLine();
            QCOMPARE(sender.ask("send hello"), "sent");
            QCOMPARE(successor->nextLine(), "got hello");
            first = std::move(successor);
        }
    }

    // Shells for development have temporary folders of their own. With a home folder of its own an instance has
    // settings and pinned images of its own.
    void hasOnePrimaryForEachHome()
    {
        const QTemporaryDir folder;
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        // Another HOME gives a second primary beside the first, while another TMPDIR below still
        // leads to the first.
        Instance stranger("HOME", folder.path());
        QCOMPARE(stranger.nextLine(), "0");
        Instance second("TMPDIR", folder.path());
        QVERIFY(second.nextLine() != "0");
        QCOMPARE(second.ask("send hello"), "sent");
        QCOMPARE(primary.nextLine(), "got hello");
    }

    // What it saves at its end must be there for the next one. Whoever comes meanwhile finds nobody who would take a
    // message and forget it.
    void waitsForTheEndOfTheFormerPrimary()
    {
        Instance former;
        QCOMPARE(former.nextLine(), "0");
        Instance second;
        second.nextLine();
        QCOMPARE(second.ask("send hello"), "sent");
        QCOMPARE(former.nextLine(), "got hello");
        // After leaving, the process goes on running, which stands for a primary still busy with
        // saving.
        QCOMPARE(former.ask("leave"), "left");
        // An empty answer prints as "answer " and nextLine trims the space. The wait without an
        // answer must end because the primary left, though its process still lives.
        QCOMPARE(second.ask("wait -1"), "answer");
        QVERIFY(second.ask("send late") != "sent");

        Instance next;
        InstanceSocket socket(m_key);
        // The connection shows that the name is being listened at again. An instance prints its id
        // only once its application object is constructed, so the missing line means that next
        // still waits for former to end.
        QTRY_COMPARE(socket.connect(), InstanceSocket::State::Connected);
        QVERIFY(!next.canReadLine());
        former.kill();
        QCOMPARE(next.nextLine(), "0");
    }

    void findsItsOwnUserBesideOthers_data()
    {
        QTest::addColumn<int>("queue");
        // The number is the queue length for takeName: -1 binds the name without listening, 100
        // lets callers connect though nobody accepts them, and 0 leaves a queue that is filled up
        // beforehand.
        QTest::newRow("never answers") << -1;
        QTest::newRow("answers") << 100;
        QTest::newRow("has a full queue") << 0;
    }
    void findsItsOwnUserBesideOthers()
    {
        QFETCH(int, queue);
        if (::geteuid() != 0)
            QSKIP("Only root can be another user");
        QProcess stranger;
        stranger.start(QCoreApplication::applicationFilePath(), {"--stranger", m_key, QString::number(queue)});
        // The stranger prints only after it has bound the name, so the primary is sure to start
        // with the name already in use.
        QVERIFY(stranger.waitForReadyRead());

        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        Instance second;
        QVERIFY(second.nextLine() != "0");
        QCOMPARE(second.ask("send hello"), "sent");
        QCOMPARE(primary.nextLine(), "got hello");
        stranger.kill();
        QVERIFY(stranger.waitForFinished());
        // With the stranger gone, a new start must still find the primary that began beside it,
        // and after the primary's end the place must be free again.
        Instance third;
        QVERIFY(third.nextLine() != "0");
        primary.kill();
        QVERIFY(primary.waitForFinished());
        Instance next;
        QCOMPARE(next.nextLine(), "0");
    }

    void tellsWhatBecameOfACommand_data()
    {
        QTest::addColumn<QByteArray>("command");
        QTest::addColumn<bool>("isTaken");
        QTest::addColumn<QByteArray>("outcome");
        QTest::newRow("lost") << QByteArray("run show-images") << false << QByteArray("outcome none");
        QTest::newRow("lost while waited for")
            << QByteArray("run --block show-images") << false << QByteArray("outcome none");
        QTest::newRow("taken") << QByteArray("run show-images") << true << QByteArray("outcome 0");
        QTest::newRow("never done") << QByteArray("run --block show-images") << true << QByteArray("outcome 1");
    }
    void tellsWhatBecameOfACommand()
    {
        QFETCH(QByteArray, command);
        QFETCH(bool, isTaken);
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        Instance second;
        const QByteArray id = second.nextLine();
        second.say(command);
        QVERIFY(primary.nextLine().startsWith("got"));
        // Taking the message is what separates the rows: the same command that ends with "none"
        // when untaken ends with a number once it was taken.
        if (isTaken)
            QCOMPARE(primary.ask("take " + id), "taken");
        QCOMPARE(primary.ask("leave"), "left");
        // In the rows that are not taken the former primary stays alive, so the outcome has to
        // follow from its leaving alone and not from the end of its process.
        if (isTaken)
            primary.kill();
        QTEST(second.nextLine(), "outcome");
    }

    void carriesMessagesAndAnswers()
    {
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");
        Instance second;
        const QByteArray secondId = second.nextLine();
        Instance third;
        const QByteArray thirdId = third.nextLine();

        QCOMPARE(second.ask("send one"), "sent");
        QCOMPARE(primary.nextLine(), "got one");
        QCOMPARE(third.ask("send two"), "sent");
        QCOMPARE(primary.nextLine(), "got two");

        // The answers go out in the opposite order of the messages, so each must find its receiver
        // by id. The next but one line relies on 1 being the id of neither instance.
        QCOMPARE(primary.ask("answer " + thirdId + " b"), "answered");
        QCOMPARE(primary.ask("answer " + secondId + " a"), "answered");
        QCOMPARE(primary.ask("answer 1 c"), "not answered");
        QCOMPARE(second.ask("wait -1"), "answer a");
        QCOMPARE(third.ask("wait -1"), "answer b");
        // The answer was handed out once, so asking again without waiting gives an empty one.
        QCOMPARE(third.ask("wait 0"), "answer");

        QElapsedTimer timer;
        timer.start();
        QCOMPARE(third.ask("wait 300"), "answer");
        // The limit is 50 ms below the wait asked for, to allow for coarse timers.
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
        // The three arguments are "program", "--plain" and the text. One character of the text is
        // replaced by a line feed, which keeps the length at 1500000 and makes 2 lines.
        QCOMPARE(primary.nextLine(), "got 3 arguments, the last of 1500000 characters in 2 lines");
        // If the long message came twice, its repetition would be read here in place of "got
        // next".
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
            // The sum covers everything written to the bytes so far, so it must come last. An
            // error of 1 gives a body that is right except for its sum.
            stream << quint16(qChecksum(QByteArrayView(bytes), Qt::ChecksumIso3309) + checksumError);
            return bytes;
        };
        // Puts the length as 8 bytes before the body and a message behind it. Were a handshake
        // accepted, the primary would print "got forged", and the last check of the test would
        // read that line first.
        const auto framed = [](qint64 length, const QByteArray &bytes) {
            QByteArray header;
            QDataStream(&header, QIODevice::WriteOnly) << length;
            return header + bytes + "forged";
        };
        // None of these lengths fits the 100 bytes of filling. For example 5000 promises more than
        // the 106 bytes that follow, and 1 << 62 must not lead to an attempt to reserve that much.
        for (const qint64 length : {qint64(0), qint64(1), qint64(-1), qint64(10), qint64(5000), qint64(1) << 62})
            QTest::addRow("length %lld", length) << framed(length, QByteArray(100, 'x'));
        const QByteArray wrongKey = body("somebody else");
        QTest::newRow("key") << framed(wrongKey.size(), wrongKey);
        const QByteArray wrongSum = body(m_key.toLatin1(), 1);
        QTest::newRow("checksum") << framed(wrongSum.size(), wrongSum);
        // Promises 100 bytes but sends 20 and the 6 of "forged". The body has 11 bytes besides the
        // key, so the key needs at least 9 characters for the cut.
        QTest::newRow("cut off") << framed(100, body(m_key.toLatin1()).first(20));
        QTest::newRow("noise") << QByteArray(100000, '\x7f');
    }
    void refusesForeignConnections()
    {
        QFETCH(QByteArray, bytes);
        Instance primary;
        QCOMPARE(primary.nextLine(), "0");

        InstanceSocket socket(m_key);
        QCOMPARE(socket.connect(), InstanceSocket::State::Connected);
        socket.write(bytes, 1000);
        // True for all rows but "cut off". There the test hangs up in the middle of the handshake,
        // while in the others the primary must close the connection itself.
        if (qstrcmp(QTest::currentDataTag(), "cut off")) {
            socket.read(10000);
            QCOMPARE(socket.state(), InstanceSocket::State::Closed);
        }
        socket.close();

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

        InstanceSocket socket(m_key);
        QCOMPARE(socket.connect(), InstanceSocket::State::Connected);
        // The first cut falls inside the 8 bytes of the length, the second after 8 + 15 = 23
        // bytes, inside the body. The last piece holds the rest of the body together with the
        // message, which must not be lost with it.
        for (const QByteArray &piece : {bytes.first(3), bytes.mid(3, 20), bytes.mid(23)}) {
            socket.write(piece, 1000);
            // The pause lets the primary read each piece by itself before the next arrives.
            QTest::qWait(20);
        }
        QCOMPARE(primary.nextLine(), "got piecemeal");
    }

private:
    // Made from the same options that runInstance passes on, so that the sockets of the test reach
    // the instances.
    const QString m_key = instanceKey(instanceOptions);
};

// The flush of std::endl matters: output to a pipe is buffered, and the test would wait for a line
// that is still held back.
static void say(const QByteArray &text) { std::cout << text.constData() << std::endl; }

static void obey(SingleInstanceApp &application, const QByteArray &line)
{
    const QByteArray word = line.split(' ').first();
    // The rest keeps its spaces, so "send still there" sends "still there". For a lone word such
    // as "leave" it is empty.
    const QByteArray rest = line.mid(word.size() + 1);
    if (word == "send") {
        say(application.sendMessage(rest, 200) ? "sent" : "not sent");
    } else if (word == "send-long") {
        QString text(rest.toInt(), 'x');
        // Needs a length of at least 6 in the command.
        text[5] = '\n';
        say(application.sendMessage(packArguments({"program", "--plain", text}), 2000) ? "sent" : "not sent");
    } else if (word == "answer") {
        // Splits "7 b" into the id 7 and the answer "b", so an answer is a single word and both
        // parts must be given.
        const QList<QByteArray> parts = rest.split(' ');
        say(application.sendReply(parts[0].toUInt(), parts[1], 100) ? "answered" : "not answered");
    } else if (word == "run") {
        QStringList arguments{"program"};
        for (const QByteArray &argument : rest.split(' '))
            arguments << argument;
        // The link is opened under the instance's own id, the one the test names in "take".
        application.link()->open(1000, handshake::Kind::Resume, application.instanceId());
        const std::optional<int> code = runLaterStart(*application.link(), arguments);
        say("outcome " + (code ? QByteArray::number(*code) : QByteArray("none")));
    } else if (word == "take") {
        say(application.takeMessage(rest.toUInt()) ? "taken" : "not taken");
    } else if (word == "leave") {
        application.leave(Successor::Anybody);
        say("left");
    } else if (word == "wait") {
        say("answer " + application.waitForReply(rest.toInt()));
    } else {
        // Any other word ends the instance in the regular way; the tests use "end".
        application.quit();
    }
}

static int runInstance(int &argc, char **argv)
{
    SingleInstanceApp application(argc, argv, true, instanceOptions, {}, 1000);
    QObject::connect(&application, &SingleInstanceApp::receivedMessage, [](uint, const QByteArray &message) {
        const QStringList arguments = unpackArguments(message);
        // Plain words from "send" unpack to one argument and are printed as they came. Packed
        // arguments are only summed up, which keeps a long text and its line feeds out of the
        // line-by-line output.
        if (arguments.size() == 1) {
            say("got " + message);
            return;
        }
        say("got " + QByteArray::number(arguments.size()) + " arguments, the last of " +
            QByteArray::number(arguments.last().size()) + " characters in " +
            QByteArray::number(arguments.last().count('\n') + 1) + " lines");
    });
    // Printed after the receiver is connected, since the test may send as soon as it has read the
    // id.
    say(QByteArray::number(application.instanceId()));

    QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, [&] {
        std::string line;
        // One line is read for each activation, and further ones may stay in the buffer of
        // std::cin unnoticed. A test therefore waits for the answer before it sends the next line.
        if (std::getline(std::cin, line))
            obey(application, QByteArray::fromStdString(line));
        else
            application.quit();
    });
    return application.exec();
}

// Another user's program that has the name of the instances
static int takeName(const char *name, int queue)
{
    constexpr uid_t nobody = 65534;
    // The user has to change before the socket is made, so that it belongs to the other user.
    if (::setuid(nobody) != 0)
        return 1;
    const InstanceAddress address(name);
    const int file = ::socket(AF_UNIX, SOCK_STREAM, 0);
    if (::bind(file, address.data(), address.size) != 0 || (queue >= 0 && ::listen(file, queue) != 0))
        return 1;
    // Fills the queue of length 0 with callers that are neither accepted nor closed. They don't
    // block, as a connect to a full queue would otherwise hang here.
    for (int i = 0; queue == 0 && i < 3; ++i) {
        const int caller = ::socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0);
        (void)::connect(caller, address.data(), address.size);
    }
    say("taken");
    // Keeps the name and all sockets open until the test kills the process.
    return ::pause();
}

int main(int argc, char **argv)
{
    // Both roles are chosen before an application object exists, because runInstance creates its
    // own and a process may have only one.
    if (argc > 3 && !qstrcmp(argv[1], "--stranger"))
        return takeName(argv[2], atoi(argv[3]));
    if (argc > 1 && !qstrcmp(argv[1], "--instance"))
        return runInstance(argc, argv);
    QCoreApplication application(argc, argv);
    TestSingleInstance test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_singleinstance.moc"
