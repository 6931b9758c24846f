/*
 * Writes, recognises and removes the desktop entry that starts the program at login. The entry is
 * a filled-in template with a marker line, by which isOwnAutostartEntry() tells it from one that
 * something else put under the same name.
 */
#include "utils/system/autostart.h"

#include "app/commandtext.h"
#include "utils/files/diskguard.h"
#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>

namespace {

const QString ownerLine = QStringLiteral("X-Corvella-Autostart=true");
const QString entryTemplate = QStringLiteral("[Desktop Entry]\n"
                                             "Type=Application\n"
                                             "Name=Corvella\n"
                                             "Exec=%1\n") +
                              ownerLine + QLatin1Char('\n');

// An AppImage runs from a folder that exists only meanwhile; the file itself is what can be started again.
QString programToStart() { return qEnvironmentVariable("APPIMAGE", QCoreApplication::applicationFilePath()); }

// Desktop entries know two layers of escapes, one for quoted arguments and below it one for every value.
QString execText(QString path)
{
    // The backslash comes first, else those put before the other characters would be doubled in
    // this loop as well.
    for (const char character : {'\\', '"', '`', '$'})
        path.replace(QLatin1Char(character), QLatin1Char('\\') + QString(QLatin1Char(character)));
    // The second layer: a $ in the path is \$ after the loop and \\$ now, and a single backslash
    // has become four.
    path.replace(QLatin1Char('\\'), QLatin1String("\\\\"));
    path.replace(QLatin1Char('%'), QLatin1String("%%"));
    return quotePathForCommand(path);
}

} // namespace

QString autostartEntryPath() { return QDir::homePath() + QStringLiteral("/.config/autostart/Corvella.desktop"); }

bool isOwnAutostartEntry()
{
    QFile file(autostartEntryPath());
    return file.open(QFile::ReadOnly) && QString::fromUtf8(file.readAll()).split(QLatin1Char('\n')).contains(ownerLine);
}

bool writeAutostartEntry(bool enable)
{
    const QString path = autostartEntryPath();
    // An entry that was missing already counts as removed.
    if (!enable)
        return QFile::remove(path) || !QFile::exists(path);

    const WaitingAllowed allowed("the entry lies where the desktop wants it, not in a folder of the user's choice");
    return ensureDirExists(QFileInfo(path).absoluteDir()) &&
           replaceFile(path, entryTemplate.arg(execText(programToStart())).toUtf8());
}

bool setLaunchAtLogin(bool enable) { return writeAutostartEntry(enable); }

// An empty path stays empty instead of becoming a pair of quotes. Escapes are the caller's part,
// as in execText().
QString quotePathForCommand(const QString &path)
{
    return path.isEmpty() ? path : QStringLiteral("\"%1\"").arg(unquoted(path));
}
