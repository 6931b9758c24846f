#include "utils/system/externalcommands.h"

#include "app/applog.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"

#include <QProcess>
#include <QUrl>

void runOutputCommand(const QString &command)
{
    if (command.isEmpty())
        return;
    QString expanded = expandFileNamePattern(command, true, false, true, false);
    if (expanded.isEmpty())
        expanded = command;

    QStringList words = QProcess::splitCommand(expanded);
    QProcess process;
    process.setWorkingDirectory(absolutePathOf(QString()));
    if (!words.isEmpty()) {
        process.setProgram(words.takeFirst());
        process.setArguments(words);
    }
    if (!process.program().isEmpty() && process.startDetached())
        logging::info("Started the command: {}", expanded);
    else
        logging::info("Can't start the command: {}", expanded);
}

void showInFileManager(const QString &path)
{
    // dbus-send takes a comma for the end of an element.
    const QByteArray address = QUrl::fromLocalFile(path).toEncoded().replace(",", "%2C");
    QProcess::startDetached(QStringLiteral("dbus-send"),
                            {QStringLiteral("--session"), QStringLiteral("--dest=org.freedesktop.FileManager1"),
                             QStringLiteral("--type=method_call"), QStringLiteral("/org/freedesktop/FileManager1"),
                             QStringLiteral("org.freedesktop.FileManager1.ShowItems"),
                             QStringLiteral("array:string:") + QString::fromLatin1(address),
                             QStringLiteral("string:")});
}
