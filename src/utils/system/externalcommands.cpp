/*
 * Starts the user's commands as independent programs and shows files in the file manager. A
 * command is turned into a ProgramCall and started in the background, with a notice if that fails,
 * and the future tells whether it started. Showing a file asks the file manager over D-Bus through
 * dbus-send, and opens just the folder if that fails.
 */
#include "utils/system/externalcommands.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/system/programcall.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QFileInfo>
#include <QProcess>
#include <QUrl>

// The program and the folder may lie on any drive.
static bool startProgram(const ProgramCall &call, const QString &folder)
{
    QProcess process;
    if (lookAt(folder).isDir()) // it may be gone
        process.setWorkingDirectory(folder);
    // value() gives an empty text when the command has no words, and the test below then treats it
    // as not started.
    process.setProgram(call.words.value(0));
    process.setArguments(call.words.mid(1));
    process.setProcessEnvironment(call.environment);
    // The program runs on by itself, so true says only that it was started, not how it ended.
    if (!process.program().isEmpty() && process.startDetached()) {
        logging::info("Started the program {}", process.program());
        return true;
    }
    logging::warn("Can't start the program {}", process.program());
    constexpr int noticeTime = 5000;
    showBubble({QCoreApplication::translate("Corvella", "Command not started"),
                QCoreApplication::translate("Corvella", "There is no program \"%1\".").arg(process.program()),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
    return false;
}

QFuture<bool> runOutputCommand(const QString &command, const QString &folder, const QMap<QString, QString> &pathsByName)
{
    if (command.isEmpty())
        return makeFinishedFuture(true);
    // The ProgramCall is built on the calling thread; only startProgram() runs in the background.
    return runInBackground(WaitsFor::Others, startProgram, ProgramCall(command, pathsByName), folder);
}

void showInFileManager(const QString &path, const QString &folder)
{
    // dbus-send takes a comma for the end of an element.
    const QByteArray address = QUrl::fromLocalFile(path).toEncoded().replace(",", "%2C");
    auto *request = new QProcess(QCoreApplication::instance());
    // Simple file managers don't offer this service.
    const QString opened = folder.isEmpty() ? QFileInfo(path).absolutePath() : folder;
    // Holds a copy of the path, as it runs after the function has returned.
    const auto openFolder = [opened] { QDesktopServices::openUrl(QUrl::fromLocalFile(opened)); };
    QObject::connect(request, &QProcess::finished, request, [request, openFolder](int exitCode) {
        if (exitCode != EXIT_SUCCESS)
            openFolder();
        request->deleteLater();
    });
    // A request that didn't start never emits finished(), so the folder is opened and the object
    // deleted here instead. Both signals are connected before start(), which may already report
    // the error.
    QObject::connect(request, &QProcess::errorOccurred, request, [request, openFolder](QProcess::ProcessError error) {
        if (error != QProcess::FailedToStart)
            return; // it finishes
        openFolder();
        request->deleteLater();
    });
    // With --print-reply dbus-send waits for the answer, so its exit code tells whether the call
    // worked.
    request->start(QStringLiteral("dbus-send"),
                   {QStringLiteral("--session"), QStringLiteral("--print-reply"),
                    QStringLiteral("--dest=org.freedesktop.FileManager1"),
                    QStringLiteral("/org/freedesktop/FileManager1"),
                    QStringLiteral("org.freedesktop.FileManager1.ShowItems"),
                    QStringLiteral("array:string:") + QString::fromLatin1(address), QStringLiteral("string:")});
}
