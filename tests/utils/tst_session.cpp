/*
 * Checks how the kind of session, the desktop and the version of GNOME Shell are recognised. The
 * program plays two roles: run normally it is the test, but with a single argument that starts
 * with two dashes it prints an answer and ends. ask() starts the same executable in the second
 * role with a changed environment, and the tests compare its output with the expected text.
 */
#include "utils/system/session.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>
#include <iostream>

// The answers are read once in a process, so each row asks a new one.
class TestSession : public QObject
{
    Q_OBJECT

private slots:
    void readsTheEnvironment_data()
    {
        QTest::addColumn<QString>("type");
        QTest::addColumn<QString>("display");
        QTest::addColumn<QString>("desktop");
        QTest::addColumn<QString>("expected");
        QTest::newRow("x11") << "x11"
                             << ""
                             << "XFCE"
                             << "xfce";
        // The expected text lists "wayland", "kde" and "gnome" as far as they apply, followed by
        // the desktop's name in lower case. Hence "kde" twice.
        QTest::newRow("wayland by type") << "wayland"
                                         << ""
                                         << "KDE"
                                         << "wayland kde kde";
        // The display alone is enough for Wayland, even against the type x11. A list such as
        // ubuntu:GNOME counts as GNOME, and its name is kept whole.
        QTest::newRow("wayland by display") << "x11"
                                            << "wayland-1"
                                            << "ubuntu:GNOME"
                                            << "wayland gnome ubuntu:gnome";
        // Neither the capitalised type nor a display named wl-0 makes it a Wayland session. Unity
        // counts as a GNOME desktop.
        QTest::newRow("other display") << "Wayland"
                                       << "wl-0"
                                       << "Unity"
                                       << "gnome unity";
        QTest::newRow("neither") << ""
                                 << ""
                                 << "X-Cinnamon"
                                 << "x-cinnamon";
    }
    void readsTheEnvironment()
    {
        QFETCH(QString, type);
        QFETCH(QString, display);
        QFETCH(QString, desktop);
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("XDG_SESSION_TYPE", type);
        environment.insert("WAYLAND_DISPLAY", display);
        environment.insert("XDG_CURRENT_DESKTOP", desktop);
        QTEST(ask("--session", environment), "expected");
    }

    void asksGnomeShellForItsVersion_data()
    {
        QTest::addColumn<QByteArray>("script");
        QTest::addColumn<QString>("expected");
        // Only the number before the first dot counts: 43.9 gives 43, and 3.38.6 gives 3.
        QTest::newRow("new") << QByteArray("echo GNOME Shell 43.9") << "43";
        QTest::newRow("old") << QByteArray("echo GNOME Shell 3.38.6") << "3";
        QTest::newRow("strange") << QByteArray("echo version unknown; exit 1") << "-1";
        // An empty script means that no program is created at all, so the search in PATH finds
        // nothing and the answer is -1.
        QTest::newRow("missing") << QByteArray() << "-1";
    }
    void asksGnomeShellForItsVersion()
    {
        QFETCH(QByteArray, script);
        const QTemporaryDir folder;
        // The file is closed at the end of this block, which writes out the script before it is
        // run. Linux also usually refuses to execute a file that is still open for writing.
        if (!script.isEmpty()) {
            QFile program(folder.filePath("gnome-shell"));
            QVERIFY(program.open(QFile::WriteOnly));
            program.write("#!/bin/sh\n" + script + '\n');
            program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        }
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        // Replaces the whole search path, so a gnome-shell installed on the machine can't answer
        // instead. The script manages without PATH, as echo and exit are built into the shell.
        environment.insert("PATH", folder.path());
        QTEST(ask("--gnome-version", environment), "expected");
    }

private:
    // Gives whatever the new process printed. If it doesn't start, that is an empty text, which
    // matches none of the expected ones.
    static QString ask(const QString &question, const QProcessEnvironment &environment)
    {
        QProcess process;
        process.setProcessEnvironment(environment);
        process.start(QCoreApplication::applicationFilePath(), {question});
        process.waitForFinished();
        return QString::fromUtf8(process.readAllStandardOutput());
    }
};

// Prints no line end, since the tests compare the output as it is.
static void answer(const QByteArray &question)
{
    if (question == "--gnome-version") {
        std::cout << gnomeShellVersion();
        return;
    }
    std::cout << (isWaylandSession() ? "wayland " : "") << (isKdeDesktop() ? "kde " : "")
              << (isGnomeDesktop() ? "gnome " : "") << currentDesktopName().toStdString();
}

int main(int argc, char **argv)
{
    QCoreApplication application(argc, argv);
    // The options of Qt Test start with a single dash, so they still reach the tests.
    if (argc == 2 && QByteArray(argv[1]).startsWith("--")) {
        answer(argv[1]);
        return 0;
    }
    TestSession test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_session.moc"
