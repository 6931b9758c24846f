/*
 * Writes a download into a temporary file and changes the folder whenever writing or the final
 * rename fails. useNextFolder takes a folder off the list and copies the bytes stored so far, so
 * write and keep simply try again until one works or the list is empty. Size and hash grow only
 * with data that was written in full, which lets copyBytes leave out a half-written rest.
 */
#include "updater/packagefile.h"

#include "settings/globals.h"
#include "updater/proposedupdate.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QTemporaryFile>
#include <QUrl>
#include <cstdio>

namespace {

// A full disk shows only when the data leaves the buffer.
bool writeAll(QFile &file, const QByteArray &data) { return file.write(data) == data.size() && file.flush(); }

bool copyBytes(const QString &path, qint64 count, QFile &target)
{
    constexpr qint64 chunkSize = 1 << 20;
    QFile source(path);
    if (!source.open(QFile::ReadOnly))
        return false;
    while (count > 0) {
        const QByteArray chunk = source.read(std::min(count, chunkSize));
        if (chunk.isEmpty() || !writeAll(target, chunk))
            return false;
        count -= chunk.size();
    }
    return true;
}

} // namespace

PackageFile::PackageFile(const QStringList &folders) : m_folders(folders), m_hash(QCryptographicHash::Sha1)
{
    useNextFolder();
}

PackageFile::~PackageFile() = default;

// What has arrived so far moves along.
bool PackageFile::useNextFolder()
{
    // m_file is empty from here on and stays so when no folder is left, which hasFailed reports.
    // The former file lives until the return, as its bytes are copied from it, and is then
    // deleted.
    const std::unique_ptr<QTemporaryFile> former = std::move(m_file);
    while (!m_folders.isEmpty()) {
        m_folder = m_folders.takeFirst();
        auto file = std::make_unique<QTemporaryFile>(m_folder + QStringLiteral("/Corvella-XXXXXX.part"));
        if (file->open() && (!former || copyBytes(former->fileName(), m_size, *file))) {
            m_file = std::move(file);
            return true;
        }
    }
    return false;
}

bool PackageFile::append(const QByteArray &data) { return m_file && writeAll(*m_file, data); }

bool PackageFile::write(const QByteArray &data)
{
    // With 3 MiB stored and a fourth cut off by a full disk, the next folder gets the 3 MiB and
    // then the whole fourth again.
    while (!append(data)) {
        if (!useNextFolder())
            return false;
    }
    m_hash.addData(data);
    m_size += data.size();
    return true;
}

bool PackageFile::moveTo(const QString &path)
{
    if (!m_file)
        return false;
    // Temporary files are readable by their owner alone.
    m_file->setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ReadGroup | QFile::ReadOther);
    m_file->close();
    if (std::rename(QFile::encodeName(m_file->fileName()), QFile::encodeName(path)) != 0)
        return false;
    // Only after the move, so that a package that can't be kept is still deleted.
    m_file->setAutoRemove(false);
    return true;
}

QString PackageFile::keep(const QString &name)
{
    for (;;) {
        const QString path = m_folder + '/' + name;
        if (moveTo(path))
            return path;
        if (!useNextFolder())
            return {};
    }
}

QStringList packageFolders()
{
    QStringList folders{QStandardPaths::writableLocation(QStandardPaths::DownloadLocation), configDir,
                        QStandardPaths::writableLocation(QStandardPaths::TempLocation)};
    // An empty folder name would put the file into the root directory.
    folders.removeAll(QString());
    folders.removeDuplicates();
    return folders;
}

// The texts come from a server: the name must not lead out of its folder.
QString packageFileName(const ProposedUpdate &update, const QUrl &url)
{
    static const QRegularExpression unsafe(QStringLiteral("[^A-Za-z0-9._-]"));
    const QString suffix = QFileInfo(url.path(QUrl::FullyDecoded)).suffix();
    // Q_OS_LINUX, 2.1 and a path ending in .zip give Corvella-Linux-2.1.zip; without a suffix the
    // last dot goes too.
    QString name = QStringLiteral("Corvella-%1-%2.%3").arg(platformName(update), update.version, suffix);
    if (suffix.isEmpty())
        name.chop(1);
    return name.replace(unsafe, QStringLiteral("_"));
}
