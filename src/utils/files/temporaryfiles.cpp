/*
 * Keeps a list of file names inside the temporary folder itself, so that a later run can find what
 * an earlier one left. Each new file is appended to the list, and the cleanup deletes only what is
 * listed, then the list.
 */
#include "utils/files/temporaryfiles.h"

#include "app/applog.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/diskguard.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

QString listPath(const QDir &folder)
{
    return folder.filePath(QStringLiteral(".corvella-files"));
} // a name in each line

} // namespace

void rememberTemporaryFile(const QString &path)
{
    QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner); // the folder may be an older one of the user
    const QFileInfo file(path);
    QFile list(listPath(file.dir()));
    // Unbuffered, so that a failed write shows in the result of write() and the name is handed to
    // the system at once.
    if (!list.open(QIODevice::Append | QIODevice::Unbuffered) || list.write(file.fileName().toUtf8() + '\n') < 0)
        logging::warn("{} will stay when the program ends", path);
}

QStringList temporaryFilesIn(const QString &path)
{
    const QDir folder(path);
    QFile list(listPath(folder));
    QStringList files;
    if (!list.open(QIODevice::ReadOnly))
        return files;
    for (const QByteArray &line : list.readAll().split('\n')) {
        const QString name = QString::fromUtf8(line);
        // The newline at the end leaves an empty last piece. A name with a slash could lead out of
        // the folder.
        if (!name.isEmpty() && !name.contains(u'/') && folder.exists(name))
            files << folder.filePath(name);
    }
    return files;
}

static void removeFilesIn(const QString &folder)
{
    // An empty path would mean the current directory to QDir.
    if (folder.isEmpty() || !QFile::exists(listPath(folder)))
        return;
    qsizetype removed = 0;
    for (const QString &file : temporaryFilesIn(folder))
        removed += QFile::remove(file);
    // Last, so that the names are still on disk if the process ends midway.
    QFile::remove(listPath(folder));
    logging::info("Removed {} temporary files from {}", removed, folder);
}

// They lie in the history, whose drive may not answer: then they go with the next run.
void removeTemporaryFiles()
{
    const QString folder = Settings::instance()->value(keys::internalTempDir).toString();
    askDisk(folder, [folder] {
        removeFilesIn(folder);
        return true;
    });
}
