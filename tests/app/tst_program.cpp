/*
 * Judges the built program from outside, by exit codes, output, log, saved files and what /proc
 * tells. startFirst launches the instance that stays and waits until the log reports one more
 * start; run launches a later start, which passes its command on, and returns its exit code. Both
 * take m_environment as it is at that moment, so a test has to change it, or write settings,
 * before it starts the process concerned. The signals go to m_first, while a process that the
 * program started itself has to be looked for with runningPid. cleanup ends whatever is left
 * before the home folder goes.
 */
#include "support/readableimages.h"

#include <QDataStream>
#include <QDir>
#include <QDirIterator>
#include <QElapsedTimer>
#include <QFile>
#include <QImage>
#include <QProcess>
#include <QRegularExpression>
#include <QSettings>
#include <QTemporaryDir>
#include <QTest>
#include <csignal>

// Runs the real program, with a home folder and instances of its own in each test.
class TestProgram : public QObject
{
    Q_OBJECT

private slots:
    void init()
    {
        m_folder = std::make_unique<QTemporaryDir>(QDir::tempPath() + "/XXXXXX");
        // TMPDIR points to this folder below, so it has to exist before the program starts.
        QDir(m_folder->path()).mkpath("t");
        m_environment = QProcessEnvironment::systemEnvironment();
        m_environment.remove("QT_QPA_PLATFORM"); // the test's own
        m_environment.insert("HOME", m_folder->path());
        m_environment.insert("TMPDIR", m_folder->filePath("t"));
    }

    void cleanup()
    {
        run({"--block", "exit"}); // also what a restart has left running
        for (const auto &process : m_processes)
            process->waitForFinished();
        // Destroying a QProcess kills its program if it still runs, hence the wait before this.
        // m_first points into this list and may be used again after the next startFirst.
        m_processes.clear();
        // A process that came from a restart isn't in m_processes, so it has to be looked for in
        // the system.
        QTRY_COMPARE_WITH_TIMEOUT(runningPid(), 0, longestWait); // it would lock a folder that is gone
    }

    void endsAtOnceWhenToldToQuitFirst()
    {
        QCOMPARE(run({"exit"}), 0);
        QCOMPARE(run({"exit", "--block"}), 0);
        // With nothing running, the command must not set up an instance of its own, and so it
        // leaves no folder for settings behind.
        QVERIFY(!QFile::exists(configFolder()));
    }

    // The former instance is still saving while the next one starts.
    void startsAgainRightAfterTheEnd()
    {
        QVERIFY(startFirst());
        for (int i = 0; i < 3; ++i) {
            QCOMPARE(run({"exit"}), 0);
            QVERIFY(startFirst());
            // The log just tells that the new process has started. It must also have become the
            // lasting instance instead of handing over to the former one and ending.
            QCOMPARE(m_first->state(), QProcess::Running);
        }
    }

    // A command that came too late for the former instance isn't reported as done.
    void tellsThatACommandWasLost()
    {
        QVERIFY(startFirst());
        QCOMPARE(run({"exit"}), 0);
        const QString file = m_folder->filePath("none.png");
        // run came back without waiting for the end, so this start meets an instance that is about
        // to quit. Its snip is lost, but the new process stays and becomes the first instance.
        QVERIFY(startFirst({"snip", "--full", "-o", file}));
        QVERIFY(logText("cvlog.txt").contains("the command of this start isn't carried out"));
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        QVERIFY(!QFile::exists(file));
        // The loss is also told by the exit code, once this instance ends much later.
        QCOMPARE(m_first->exitCode(), 1);
    }

    void carriesOutCommandsAfterARestart()
    {
        QVERIFY(startFirst());
        QCOMPARE(run({"restart"}), 0);
        const QString file = m_folder->filePath("late.png");
        // The command may arrive at any moment of the restart and still has to be carried out.
        // With --block the picture must be there as soon as run returns, so it is checked without
        // waiting.
        QCOMPARE(run({"--block", "snip", "--full", "-o", file}), 0);
        QVERIFY(QFile::exists(file));
        // Two reported starts show that the restart really took place and the old instance didn't
        // do the work.
        QCOMPARE(startsIn("cvlog.txt"), 2);
    }

    void needsADisplay()
    {
        QProcess process;
        m_environment.remove("DISPLAY");
        process.setProcessEnvironment(m_environment);
        process.start(CORVELLA_PROGRAM, QStringList());
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitCode(), 3); // which tells scripts to bring one
        // One line feed means one line, so the reason comes without any further output.
        QCOMPARE(process.readAllStandardError().count('\n'), 1);
    }

    void laterStartsReportTheirOutcome()
    {
        QVERIFY(startFirst());
        // The rows run in this order against one instance, and some build on others:
        // switch-group-prev fails while there is no earlier group, and succeeds after Work was
        // created and entered. A new row may change the outcome of those below it.
        const struct
        {
            QStringList arguments;
            int code;
        } cases[] = {
            {{}, 0},
            {{"show-images"}, 0},
            {{"--config=other.ini", "show-images"}, 0},
            {{"--block", "show-images"}, 0}, // answered
            {{"no-such-command"}, 1},
            {{"show-images", "--full"}, 1},
            {{"snip", "--full", "-o", "shot.gif"}, 1},
            {{"snip", "--full", "-o", "what?.png"}, 1},
            {{"snip", "--full", "-o", "clipboard;$HH.png"}, 1},
            {{"--block", "snip", "--full", "-o", "/dev/null/shot.png"}, 1},
            {{"snip", "--size", "0", "100", "-o", "shot.png", "--block"}, 1},
            {{"snip", "--area", "99999", "0", "50", "50", "-o", "shot.png", "--block"}, 1},
            {{"snip", "--area", "100", "100", "-50", "-50", "-o", "shot.png", "--block"}, 1},
            {{"--block", "external", "/no/such/program"}, 1},
            {{"--block", "snip", "--full", "-o", "shot.png;exec(/no/such/program)"}, 1},
            {{"switch-group", "No such group", "--block"}, 1},
            {{"switch-group-prev", "--block"}, 1},
            {{"create-group", "Work", "--block"}, 0},
            {{"switch-group", "Work", "--block"}, 0},
            {{"switch-group-prev", "--block"}, 0},
            {{"barcode-decode", "missing.png", "--block"}, 1},
            {{"barcode-decode", "plain.png", "--block"}, 1},
            {{"paste", "--files", "missing.png", "--block"}, 1},
            {{"paste", "--files", "damaged.png", "--block"}, 1},
            {{"paste", "--files", "plain.png", "damaged.png", "--block"}, 1},
            {{"paste", "--files", "plain.png", "--block"}, 0},
        };
        // An intact picture without a barcode: pasting it succeeds and decoding it fails. The
        // bytes of damaged.png are no picture at all.
        QImage plain(40, 30, QImage::Format_RGB32);
        plain.fill(Qt::red);
        QVERIFY(plain.save(m_folder->filePath("plain.png")));
        QFile damaged(m_folder->filePath("damaged.png"));
        QVERIFY(damaged.open(QFile::WriteOnly) && damaged.write("nothing"));
        // close writes the buffered bytes to disk, so the program finds them when it reads the
        // file.
        damaged.close();
        for (const auto &[arguments, code] : cases)
            QVERIFY2(run(arguments) == code, qPrintable(arguments.join(' ')));
        // None of the failed commands may bring the first instance down.
        QCOMPARE(m_first->state(), QProcess::Running);
    }

    void tellsHowToCallIt_data()
    {
        QTest::addColumn<bool>("isRunning");
        QTest::newRow("without a display") << false;
        QTest::newRow("later start") << true;
    }
    void tellsHowToCallIt()
    {
        QFETCH(bool, isRunning);
        if (isRunning)
            QVERIFY(startFirst());
        else
            m_environment.remove("DISPLAY");
        // Help and version have to work both without a display and beside a running instance. The
        // line feed and two spaces in the first text make sure that the command begins a line of
        // the list.
        const std::pair<QStringList, QByteArray> cases[] = {{{"--help"}, "\n  paste-as-image "},
                                                            {{"snip", "--help"}, "Usage: corvella snip ["},
                                                            {{"--version"}, "Corvella 2."}};
        for (const auto &[arguments, output] : cases) {
            QProcess process;
            process.setProcessEnvironment(m_environment);
            process.start(CORVELLA_PROGRAM, arguments);
            QVERIFY(process.waitForFinished());
            QCOMPARE(process.exitCode(), 0);
            // The text that was asked for belongs on the standard output, with nothing on the
            // error channel.
            QCOMPARE(process.readAllStandardError(), "");
            const QByteArray text = process.readAllStandardOutput();
            QVERIFY2(text.contains(output), text);
        }
    }

    void tellsWhatWentWrong_data()
    {
        QTest::addColumn<QStringList>("arguments");
        QTest::addColumn<QByteArray>("reason");
        QTest::newRow("wrong option") << QStringList{"barcode-scan", "--full"}
                                      << QByteArray("Usage: corvella barcode-scan [--block");
        QTest::newRow("missing file") << QStringList{"paste", "--files", "nothere.png", "--block"}
                                      << QByteArray("nothere.png\n");
        QTest::newRow("no folder") << QStringList{"snip", "--full", "-o", "/dev/null/shot.png", "--block"}
                                   << QByteArray("Can't write the file: /dev/null/shot.png\n");
    }
    void tellsWhatWentWrong()
    {
        QVERIFY(startFirst());
        QFETCH(QStringList, arguments);
        // run gives just the exit code, and here the message matters too, so the process is
        // handled directly.
        QProcess process;
        process.setProcessEnvironment(m_environment);
        process.start(CORVELLA_PROGRAM, arguments);
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitCode(), 1);
        const QByteArray message = process.readAllStandardError();
        QFETCH(QByteArray, reason);
        QVERIFY2(message.contains(reason), message);
        QVERIFY2(!message.contains("snip ["), message); // only the command in question
    }

    void savesWhereTheCommandIsGiven()
    {
        QVERIFY(startFirst());
        // The name has a space, a percent sign and a dollar sign. They must be taken literally,
        // although the last two introduce patterns in output names.
        const QString folder = m_folder->filePath("my 100% $pictures");
        QDir().mkpath(folder);
        QProcess snip;
        snip.setProcessEnvironment(m_environment);
        // The first instance works in the home folder, so "shot.png" ends up here just if the name
        // is resolved against the folder of the caller.
        snip.setWorkingDirectory(folder);
        snip.start(CORVELLA_PROGRAM, {"--block", "snip", "--full", "-o", "shot.png;exec(cp shot.png copy.png)"});
        QVERIFY(snip.waitForFinished());
        QCOMPARE(snip.exitCode(), 0);
        // shot.png is written by the time the command returns, but cp is a program of its own and
        // may need a moment longer, so the check is repeated.
        for (const char *name : {"shot.png", "copy.png"})
            QTRY_VERIFY2(QFile::exists(folder + '/' + name), name);
    }

    // No shell replaces the "~" in the shortcuts of a desktop.
    void savesIntoTheHomeFolder()
    {
        QVERIFY(startFirst());
        // The folder "new" doesn't exist yet and has to be created. The name in the exec command
        // holds the same pattern and must lead to the very file that was saved.
        QCOMPARE(run({"--block", "snip", "--full", "-o", "~/new/$yyyy$.png;exec(cp ~/new/$yyyy$.png ~/copy.png)"}), 0);
        // $yyyy$ becomes the year, so the name begins with a 2.
        QCOMPARE(QDir(m_folder->filePath("new")).entryList({"2*.png"}).size(), 1);
        QTRY_VERIFY(QFile::exists(m_folder->filePath("copy.png")));
    }

    void keepsASnipInTheHistoryOnly()
    {
        QVERIFY(startFirst());
        QCOMPARE(run({"--block", "snip", "--area", "10", "20", "40", "30", "-o", "success"}), 0);
        // The target "success" writes no picture, and yet the history must get exactly one entry.
        QTRY_COMPARE(QDir(configFolder() + "/history/snip").entryList({"*.snip"}).size(), 1);
    }

    void findsFilesWhereTheCommandIsGiven()
    {
        QVERIFY(startFirst());
        QVERIFY(QDir(m_folder->path()).mkpath("pictures/more"));
        QImage picture(40, 30, QImage::Format_RGB32);
        for (const char *name : {"here.png", "pictures/more/there.png"}) {
            // The first letter sets the red part, 104 for "h" and 112 for "p", so the two pictures
            // differ.
            picture.fill(QColor(name[0], 100, 100));
            QVERIFY(picture.save(m_folder->filePath(name)));
        }
        // A word that ends in a slash sets the folder for the names after it: here.png is sought
        // in the working folder and there.png in pictures/more.
        QCOMPARE(run({"paste", "--files", "here.png", "pictures/more/", "there.png", "--block"}), 0);
        QVERIFY(barcode(58, "here").save(m_folder->filePath("code.png")));
        QCOMPARE(run({"barcode-decode", "code.png", "--block"}), 0);
        QCOMPARE(run({"paste", "--files", "there.png", "--block"}), 1);
        // Once a folder is given, the working folder isn't searched any more, so here.png isn't
        // found.
        QCOMPARE(run({"paste", "--files", "pictures/more/", "here.png", "--block"}), 1);
        QCOMPARE(run({"paste", "--files", "~/here.png", "--block"}), 0);
    }

    void tellsThatThereIsNoPicture()
    {
        QVERIFY(startFirst());
        const QString file = m_folder->filePath("none.png");
        // The area lies far to the right of the screen, so there is nothing to take. The same
        // command with an area on the screen then shows that the position was the cause.
        QCOMPARE(run({"--block", "snip", "--area", "50000", "0", "100", "100", "-o", file}), 1);
        QCOMPARE(run({"--block", "snip", "--area", "0", "0", "100", "100", "-o", file}), 0);
        QVERIFY(QFile::exists(file));
    }

    // The snip is still being saved when the program is told to end, as so often more than once.
    void finishesWhatWasBegun()
    {
        // Saving automatically goes to a.png and the command asks for b.png, so one snip has two
        // files to write before the end.
        writeSettings("config.ini", {{"Snip/auto_save", true}, {"Output/auto_save_path", m_folder->filePath("a.png")}});
        QVERIFY(startFirst());
        const QString list = QString("%1;exec(touch %2)").arg(m_folder->filePath("b.png"), m_folder->filePath("done"));
        QCOMPARE(run({"snip", "--full", "--hold", "-o", list}), 0);
        // The key goes to whatever has the focus, so it may be sent just after the capture has it.
        QTRY_VERIFY_WITH_TIMEOUT(logText("cvlog.txt").contains("The capture has the focus"), longestWait);
        QCOMPARE(QProcess::execute("xdotool", {"key", "Return"}), 0);
        // Return has accepted the snip a moment ago, and the signal arrives while the picture may
        // still be on its way to the disk.
        QVERIFY(signalFirst(SIGTERM));
        QVERIFY(m_first->waitForFinished());
        for (const char *name : {"a.png", "b.png"})
            QVERIFY2(QFile::exists(m_folder->filePath(name)), name);
        // The program started by exec may outlive the instance, so its file is waited for, while
        // the pictures have to be there already.
        QTRY_VERIFY(QFile::exists(m_folder->filePath("done")));
        QCOMPARE(QDir(configFolder() + "/history/snip").entryList({"*.snip"}).size(), 1);
    }

    // One snip waits for the notice to go, the other one for its time.
    void takesSnipsBeforeItEnds()
    {
        QVERIFY(startFirst());
        QCOMPARE(run({"notify", "Hello"}), 0);
        const QStringList files{m_folder->filePath("soon.png"), m_folder->filePath("later.png")};
        QCOMPARE(run({"snip", "--full", "-o", files[0]}), 0);
        QCOMPARE(run({"snip", "--full", "--delay", "1", "-o", files[1]}), 0);
        // Neither snip was asked to block, so both may still be waiting now. The pictures must
        // exist once the process has ended.
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        for (const QString &file : files)
            QVERIFY2(QFile::exists(file), qPrintable(file));
    }

    void tellsWhatItCannotFinish()
    {
        QVERIFY(startFirst());
        QProcess snip;
        snip.setProcessEnvironment(m_environment);
        const QString file = m_folder->filePath("none.png");
        // run would wait for this command, which can't return while its delay of 600 seconds
        // lasts, so it is started beside the test.
        snip.start(CORVELLA_PROGRAM, {"snip", "--full", "--delay", "600", "-o", file, "--block"});
        // The log shows that the command has arrived. Without this wait, exit could overtake it.
        QTRY_VERIFY_WITH_TIMEOUT(logText("cvlog.txt").contains("--delay"), longestWait);
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        QVERIFY(snip.waitForFinished());
        // The caller that is still waiting must get an answer, and a failure at that, instead of
        // hanging.
        QCOMPARE(snip.exitCode(), 1);
        QVERIFY(logText("cvlog.txt").contains("before this is done: snip --full --delay 600"));
    }

    void waitsAsLongAsAsked_data()
    {
        QTest::addColumn<QStringList>("arguments");
        QTest::addColumn<int>("shortest");
        QTest::newRow("not at all") << QStringList{"show-images"} << 0;
        // 0.7 seconds are 700 milliseconds, the least time that the call must take when no answer
        // comes.
        QTest::newRow("a while") << QStringList{"--block", "0.7", "show-images"} << 700;
    }
    void waitsAsLongAsAsked()
    {
        QFETCH(QStringList, arguments);
        QFETCH(int, shortest);
        QVERIFY(startFirst()); // can't answer
        // The stopped process can't answer but still exists, so the later start finds an instance
        // and has to rely on its own time limit.
        QVERIFY(signalFirst(SIGSTOP));
        QElapsedTimer timer;
        timer.start();
        const int code = run(arguments);
        const qint64 elapsed = timer.elapsed();
        // Goes on before any check, because a failed check leaves the function at once, and
        // cleanup would then wait for a process that is still stopped.
        QVERIFY(signalFirst(SIGCONT));
        // Running out of time isn't a failure: the command was handed over, and nobody has said
        // that it went wrong.
        QCOMPARE(code, 0);
        QVERIFY2(elapsed >= shortest, qPrintable(QString::number(elapsed)));
    }

    void waitsForTheEndOfACapture_data()
    {
        QTest::addColumn<QStringList>("output");
        QTest::addColumn<int>("code");
        // Escape ends the capture without a picture. That is fine if none was asked for, and a
        // failure if -o names a file.
        QTest::newRow("only looked") << QStringList() << 0;
        QTest::newRow("without the picture") << QStringList{"-o", "shot.png"} << 1;
    }
    void waitsForTheEndOfACapture()
    {
        QFETCH(QStringList, output);
        QVERIFY(startFirst());
        QProcess snip;
        snip.setProcessEnvironment(m_environment);
        snip.start(CORVELLA_PROGRAM, QStringList{"snip"} + output + QStringList{"--block"});
        QTRY_VERIFY_WITH_TIMEOUT(logText("cvlog.txt").contains("The capture has the focus"), longestWait);
        // The caller must still be waiting while the capture is open, or the exit code below would
        // tell nothing about its end.
        QCOMPARE(snip.state(), QProcess::Running);
        QCOMPARE(QProcess::execute("xdotool", {"key", "Escape"}), 0);
        QVERIFY(snip.waitForFinished());
        QTEST(snip.exitCode(), "code");
    }

    // The box waits for its answer, and what has changed is saved.
    void quitsDespiteAnOpenBox()
    {
        QVERIFY(startFirst());
        QCOMPARE(run({"disable-hotkeys"}), 0);
        // The box stays open, so the command comes back after half a second with 0 and without an
        // answer.
        QCOMPARE(run({"--block", "0.5", "message-tr", "Wait"}), 0);
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        QCOMPARE(m_first->exitCode(), 0);
        QVERIFY(!savedHotkeySwitch());
    }

    void savesWhenTheSystemEndsIt_data()
    {
        QTest::addColumn<int>("signal");
        QTest::newRow("end of the session") << SIGTERM;
        QTest::newRow("closed terminal") << SIGHUP;
    }
    void savesWhenTheSystemEndsIt()
    {
        QFETCH(int, signal);
        // With a minute between the regular saves, the change made below reaches the disk because
        // of the signal and not by the clock.
        writeSettings("config.ini", {{"Misc/save_config_interval_sec", 60}});
        QVERIFY(startFirst());
        // --block makes sure that the setting has changed before the signal is sent.
        QCOMPARE(run({"--block", "disable-hotkeys"}), 0);
        QVERIFY(signalFirst(signal));
        QVERIFY(m_first->waitForFinished());
        // A process that a signal kills outright counts as crashed, so this shows that the program
        // took the signal and ended by itself.
        QCOMPARE(m_first->exitStatus(), QProcess::NormalExit);
        QCOMPARE(m_first->exitCode(), 0);
        QVERIFY(!savedHotkeySwitch());
    }

    void savesWhenTheScreenIsGone()
    {
        // The test kills this server, so it must not be the display that the other tests use.
        QProcess server;
        // -displayfd 1 lets the server choose a free number and write it to its standard output,
        // so "99" there becomes the display ":99" below. The server is given the authority file
        // that the environment also names to the program.
        server.start("Xvfb", {"-displayfd", "1", "-nolisten", "tcp", "-auth", qgetenv("XAUTHORITY"),
                              "-noreset"}); // when its only client leaves
        QVERIFY(server.waitForReadyRead());
        m_environment.insert("DISPLAY", ':' + server.readLine().trimmed());
        // Some graphics drivers don't survive it while they load.
        writeSettings("config.ini", {{"Misc/save_config_interval_sec", 60}, {"gpu_acceleration", 0}});
        QVERIFY(startFirst());
        // Nor does the framework, until it has the system's certificates.
        QTRY_VERIFY(logText("cvlog.txt").contains("TLS configuration"));
        QCOMPARE(run({"--block", "disable-hotkeys"}), 0);
        const QString picture = m_folder->filePath("picture.png");
        QVERIFY(QImage(800, 600, QImage::Format_RGB32).save(picture));
        QCOMPARE(run({"--block", "paste", "--files", picture}), 0);
        const QStringList snip{"snip", "--area", "10", "20", "40", "30"};
        // Makes a new QDir at each call, so the count comes from the disk and not from an earlier
        // listing.
        const auto snips = [this] { return QDir(configFolder() + "/history/snip").entryList({"*.snip"}).size(); };
        QCOMPARE(run(QStringList("--block") + snip + QStringList{"-o", "success"}), 0);
        QTRY_COMPARE(snips(), 1);
        // Without -o the capture opens and waits for the user. The call returns at once because it
        // doesn't block.
        QCOMPARE(run(snip), 0); // it is still open
        QTRY_VERIFY(logText("cvlog.txt").contains("The capture is there"));
        server.kill();
        QVERIFY(server.waitForFinished());
        QVERIFY(m_first->waitForFinished());
        // Losing the display must not crash the program, but the exit code is left open here.
        QCOMPARE(m_first->exitStatus(), QProcess::NormalExit);
        QVERIFY(!savedHotkeySwitch());
        QVERIFY(holdsPinRecord());
        // One entry is from the finished snip, the other from the capture that was open when the
        // screen went away.
        QCOMPARE(snips(), 2);
    }

    void takesThePlaceOfAKilledInstance()
    {
        QVERIFY(startFirst());
        // The process gets no chance to tidy up, so whatever it leaves behind must not keep the
        // next one from becoming the first instance.
        m_first->kill();
        m_first->waitForFinished();
        QVERIFY(startFirst());
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        QCOMPARE(m_first->exitCode(), 0);
    }

    // The new process is asked to quit through the same channel, and its environment is the user's own.
    void restartsWithTheSameConfiguration()
    {
        // The settings give the log another name, so startFirst has to be told where to look for
        // the report.
        writeSettings("other.ini", {{"Log/file", "other.txt"}});
        // The program doesn't follow this variable itself, as measuresTheInterface shows, but has
        // to pass it on to its successor.
        m_environment.insert("QT_SCALE_FACTOR", "3");
        QVERIFY(startFirst({"--config=other.ini"}, "other.txt"));
        QCOMPARE(run({"restart"}), 0);
        QVERIFY(m_first->waitForFinished());
        QCOMPARE(m_first->exitCode(), 0);
        QTRY_COMPARE_WITH_TIMEOUT(startsIn("other.txt"), 2, longestWait);

        // The successor isn't a child of this test, so no QProcess knows it and /proc has to tell
        // its id.
        const int successor = runningPid();
        QVERIFY(successor > 0 && successor != m_first->processId());
        QFile commandLine(QString("/proc/%1/cmdline").arg(successor));
        QVERIFY(commandLine.open(QFile::ReadOnly));
        // The system separates the arguments by null bytes. The option for the settings is kept,
        // and the command "restart" isn't among them.
        QCOMPARE(commandLine.readAll(), QByteArray(CORVELLA_PROGRAM) + '\0' + "--config=other.ini" + '\0');
        QFile environment(QString("/proc/%1/environ").arg(successor));
        QVERIFY(environment.open(QFile::ReadOnly));
        // /proc shows the environment that the process was started with. What the old instance had
        // set for itself would appear here if it had been handed on.
        const QList<QByteArray> variables = environment.readAll().split('\0');
        QVERIFY(variables.contains("QT_SCALE_FACTOR=3"));
        QVERIFY(!variables.contains("QT_QPA_PLATFORM=xcb"));
    }

    void followsTheRedirectOfTheSettings()
    {
        writeSettings("config.ini", {{"config", m_folder->filePath("far.ini")}, {"Log/file", "near.txt"}});
        writeSettings(m_folder->filePath("far.ini"), {{"Log/file", "far.txt"}, {"language", "en"}});
        QVERIFY(startFirst({}, "far.txt"));
        // The first settings name a log of their own. It must not appear, so the redirect has to
        // be followed before any log is opened.
        QVERIFY(!QFile::exists(configFolder() + "/near.txt"));
        QVERIFY(logText("far.txt").contains("Configuration file: " + m_folder->filePath("far.ini")));
    }

    void keepsItsFilesInTheHistoryFolder()
    {
        writeSettings("config.ini", {{"Output/copy_as_file_trigger", 1}});
        QVERIFY(startFirst());
        QCOMPARE(run({"--block", "snip", "--area", "0", "0", "40", "30", "-o", "clipboard"}), 0);
        const QDir temporaryFiles(configFolder() + "/history/temp");
        // Copying leaves a picture in the folder for temporary files, which must be gone again
        // after a regular end.
        QCOMPARE(temporaryFiles.entryList({"*.png"}).size(), 1);
        QCOMPARE(run({"exit"}), 0);
        QVERIFY(m_first->waitForFinished());
        QCOMPARE(temporaryFiles.entryList({"*.png"}).size(), 0);
    }

    void measuresTheInterface_data()
    {
        QTest::addColumn<QString>("dpi");
        QTest::addColumn<QString>("scale");
        // The scale is the given DPI divided by 96, the usual value: 120 / 96 = 1.25, and 192 / 96
        // = 2 in the next row.
        QTest::newRow("120") << "120"
                             << "1.25";
        QTest::newRow("192") << "192"
                             << "2";
    }
    void measuresTheInterface()
    {
        QFETCH(QString, dpi);
        QFETCH(QString, scale);
        m_environment.insert("QT_FONT_DPI", dpi);
        m_environment.insert("QT_SCALE_FACTOR", "3"); // of no effect
        QVERIFY(startFirst());
        const QString log = logText("cvlog.txt");
        QVERIFY2(log.contains("Interface scale: " + scale + '\n'), qPrintable(log));
        // A ratio of 1 shows that the factor of 3 in the environment was ignored.
        QVERIFY(log.contains("Device pixel ratio: 1\n"));
    }

    void writesNoReportAboveItsLevel()
    {
        writeSettings("config.ini", {{"Log/level", 3}});
        QProcess first;
        first.setProcessEnvironment(m_environment);
        // startFirst waits for a report that this level may hold back, so the test starts the
        // process itself and waits for the log file to appear.
        first.start(CORVELLA_PROGRAM, QStringList());
        QTRY_VERIFY_WITH_TIMEOUT(QFile::exists(configFolder() + "/cvlog.txt"), longestWait);
        QCOMPARE(run({"--block", "exit"}), 0);
        QVERIFY(first.waitForFinished());
        QCOMPARE(logText("cvlog.txt").count(" [I] "), 0);
    }

    // On KDE Wayland a desktop entry of a crashed run must be written anew by a new process.
    void renewsALeftOverDesktopEntry()
    {
        enterKdeWayland();
        const QString entry = m_folder->filePath(".local/share/applications/_corvella.desktop");
        QDir().mkpath(QFileInfo(entry).path());
        QFile file(entry);
        QVERIFY(file.open(QFile::WriteOnly));
        file.write("left over");
        file.close();

        // This rule silences the logging categories of Qt. The program's own report of the restart
        // must reach the log regardless.
        m_environment.insert("QT_LOGGING_RULES", "*=false");
        QVERIFY(startFirst()); // the start that the log tells of is the second one
        QVERIFY(file.open(QFile::ReadOnly));
        QVERIFY(file.readAll().contains(QByteArray("Exec=\"") + CORVELLA_PROGRAM + '"'));
        QVERIFY(logText("cvlog.txt").contains("Restarting"));
        QCOMPARE(run({"--block", "exit"}), 0);
        // The instance that removes the entry isn't necessarily the process that startFirst
        // launched, so the file itself is watched.
        QTRY_VERIFY_WITH_TIMEOUT(!QFile::exists(entry), longestWait);
    }

    void startsDespiteAnEntryThatStays()
    {
        enterKdeWayland();
        // Makes the entry a folder with another folder inside, which can neither be overwritten
        // nor removed like a file. The program must then start anyway instead of trying again and
        // again.
        QDir().mkpath(m_folder->filePath(".local/share/applications/_corvella.desktop/full"));
        QVERIFY(startFirst());
        QCOMPARE(m_first->state(), QProcess::Running);
    }

private:
    static constexpr int longestWait = 20000; // for what comes at once unless the machine is busy

    // True when the record of a group names a picture that lies beside it.
    bool holdsPinRecord() const
    {
        QDirIterator records(configFolder() + "/history", {"group.dat"}, QDir::Files, QDirIterator::Subdirectories);
        while (records.hasNext()) {
            QFile record(records.next());
            const QStringList pictures = records.fileInfo().dir().entryList({"pin-*"});
            QByteArray name;
            QDataStream stream(&name, QIODevice::WriteOnly);
            // QDataStream writes a QString as its length and two bytes per character. The name is
            // searched for in that form, since its plain text wouldn't be found in the record.
            stream << pictures.value(0);
            // Without a picture the name is a null string, whose few bytes might turn up in the
            // record by chance, hence the first condition.
            if (!pictures.isEmpty() && record.open(QFile::ReadOnly) && record.readAll().contains(name))
                return true;
        }
        return false;
    }

    QString configFolder() const { return m_folder->filePath(".config/corvella"); }

    void enterKdeWayland()
    {
        m_environment.insert("XDG_SESSION_TYPE", "wayland");
        m_environment.insert("XDG_CURRENT_DESKTOP", "KDE");
    }

    void writeSettings(const QString &name, const QVariantMap &values)
    {
        QDir().mkpath(configFolder());
        // The values reach the disk when this object is destroyed at the end of the function, so
        // they are there before a test starts the program. An absolute name, as for far.ini, is
        // used as it is.
        QSettings file(QDir(configFolder()).filePath(name), QSettings::IniFormat);
        for (auto it = values.begin(); it != values.end(); ++it)
            file.setValue(it.key(), it.value());
    }

    bool savedHotkeySwitch() const
    {
        const QSettings settings(configFolder() + "/config.ini", QSettings::IniFormat);
        // The default is true, so a file that was never written counts as hotkeys still being on,
        // and the tests that expect false can't pass by accident.
        return settings.value("Hotkey/enable", true).toBool();
    }

    QString logText(const QString &name) const
    {
        QFile file(QDir(configFolder()).filePath(name));
        // A log that doesn't exist yet gives an empty text, so it can be polled from the very
        // start.
        return file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
    }
    // Counts the report that a start writes when it is complete. The log is kept from one run to
    // the next, so the number grows.
    int startsIn(const QString &log) const { return int(logText(log).count("Started in")); }

    bool startFirst(const QStringList &arguments = {}, const QString &log = "cvlog.txt")
    {
        // Taken before the launch, because earlier starts of the same test are still in the log:
        // with one of them there, the wait below is for the second.
        const int before = startsIn(log);
        m_processes.push_back(std::make_unique<QProcess>());
        m_first = m_processes.back().get();
        m_first->setProcessEnvironment(m_environment);
        m_first->setWorkingDirectory(m_folder->path());
        m_first->setProcessChannelMode(QProcess::ForwardedChannels);
        m_first->start(CORVELLA_PROGRAM, arguments);
        // False means that no start was reported in time. The report may also come from a
        // successor, in which case m_first has already ended.
        return QTest::qWaitFor([&] { return startsIn(log) > before; }, longestWait);
    }

    // A process that has ended has the id 0, which stands for the test itself and all that belongs to it.
    bool signalFirst(int signal) const
    {
        const qint64 id = m_first->processId();
        return id > 0 && ::kill(pid_t(id), signal) == 0;
    }

    int run(const QStringList &arguments) const
    {
        QProcess process;
        process.setProcessEnvironment(m_environment);
        process.setWorkingDirectory(m_folder->path());
        process.start(CORVELLA_PROGRAM, arguments);
        // -1 stands for a program that didn't start or didn't end in time. In the second case the
        // destructor of the QProcess kills it.
        return process.waitForFinished(longestWait) ? process.exitCode() : -1;
    }

    // The process that runs the program in this test's home folder.
    int runningPid() const
    {
        for (const QString &name : QDir("/proc").entryList(QDir::Dirs)) {
            const QFileInfo program("/proc/" + name + "/exe");
            QFile environment("/proc/" + name + "/environ");
            // Names such as "self" turn into 0 and are skipped. The home folder tells this test's
            // instance from others of the same program, and processes whose environment can't be
            // read are left out.
            if (name.toInt() > 0 && program.symLinkTarget() == CORVELLA_PROGRAM && environment.open(QFile::ReadOnly) &&
                environment.readAll().split('\0').contains("HOME=" + m_folder->path().toLocal8Bit()))
                return name.toInt();
        }
        // No process has the id 0, so it can say that none was found; cleanup waits for exactly
        // that.
        return 0;
    }

    // Declared before the processes and therefore destroyed after them, so the folder outlasts the
    // programs that use it.
    std::unique_ptr<QTemporaryDir> m_folder;
    QProcessEnvironment m_environment;
    // Holds pointers, so that m_first remains valid when another start makes the vector grow.
    std::vector<std::unique_ptr<QProcess>> m_processes;
    QProcess *m_first = nullptr; // the last one that was started to be the first instance
};

QTEST_GUILESS_MAIN(TestProgram)
#include "tst_program.moc"
