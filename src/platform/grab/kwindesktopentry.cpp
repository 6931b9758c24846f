/*
 * Writes a desktop entry into the user's applications folder that lets KWin hand screenshots to
 * this program, and removes it again. installKwinDesktopEntry() fills the state that
 * removeKwinDesktopEntry() later goes by.
 */
#include "platform/grab/kwindesktopentry.h"

#include "utils/files/pathutils.h"
#include "utils/system/autostart.h"
#include "utils/system/session.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>

namespace {

// KWin refuses an Exec line that holds more than the program's path.
const QString entryTemplate = QStringLiteral("[Desktop Entry]\n"
                                             "Type=Application\n"
                                             "Name=Corvella\n"
                                             "NoDisplay=true\n"
                                             "Exec=%1\n"
                                             "X-KDE-DBUS-Restricted-Interfaces=org.kde.KWin.ScreenShot2\n");

QString kwinDesktopEntryPath()
{
    return QDir::homePath() + QStringLiteral("/.local/share/applications/_corvella.desktop");
}

} // namespace

void installKwinDesktopEntry(KwinDesktopEntryState &state)
{
    state = {};
    if (!isWaylandSession() || !isKdeDesktop())
        return;
    state.kdeWayland = true;
    state.existed = kwinDesktopEntryExists();
    // An entry that is already there stays as it is; the state tells the caller about it.
    if (state.existed)
        return;

    QFile file(kwinDesktopEntryPath());
    ensureDirExists(QFileInfo(file).absoluteDir());
    if (file.open(QFile::WriteOnly))
        file.write(entryTemplate.arg(quotePathForCommand(QCoreApplication::applicationFilePath())).toLocal8Bit());
}

void removeKwinDesktopEntry(const KwinDesktopEntryState &state)
{
    // Set only by an install on KDE Wayland, so a default state deletes nothing. An entry from a
    // former run goes as well.
    if (state.kdeWayland)
        QFile::remove(kwinDesktopEntryPath());
}

bool kwinDesktopEntryExists() { return QFile::exists(kwinDesktopEntryPath()); }
