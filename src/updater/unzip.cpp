/*
 * Goes through the entries of an archive, picks those whose names fit and copies each in chunks
 * below the given folder. copyEntry tells two failures apart: a damaged entry ends the run, one
 * that can't be written is reported and the rest still follows. Only a run without either reports
 * success at the end.
 */
#include "updater/unzip.h"

#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <quazip/quazip.h>
#include <quazip/quazipfile.h>

namespace {

enum class Outcome { Done, NotWritten, Damaged };

QString unpackingError(const QString &text, int code)
{
    return QCoreApplication::translate("UpdateChecker", "Can't unpack the update: %1 (error %2)")
        .arg(text, QString::number(code));
}

// An archive can hold far more than fits into memory.
Outcome copyEntry(QuaZipFile &entry, const QString &path)
{
    constexpr qint64 chunkSize = 1 << 20;
    QFile target(path);
    bool isWritten = ensureDirExists(QFileInfo(path).dir()) && target.open(QFile::WriteOnly);
    // Reads on even when nothing can be written, because the checksum needs the whole entry.
    while (!entry.atEnd()) {
        const QByteArray chunk = entry.read(chunkSize);
        // An empty chunk before the end would repeat forever.
        if (chunk.isEmpty() || entry.getZipError() != UNZ_OK)
            return Outcome::Damaged;
        isWritten = isWritten && target.write(chunk) == chunk.size();
    }
    return isWritten && target.flush() ? Outcome::Done : Outcome::NotWritten;
}

} // namespace

bool unzip(const QString &archivePath, const QString &folder, const QString &namePart,
           const std::function<void(const QString &)> &report)
{
    QuaZip archive(archivePath);
    archive.setFileNameCodec("UTF-8");
    const auto fail = [&](const QString &name, int code) {
        report(unpackingError(name, code));
        return false;
    };
    if (!archive.open(QuaZip::mdUnzip))
        return fail(archivePath, archive.getZipError());

    bool isComplete = true;
    // The slash at the end matters: below /tmp/new the entry ../newer/x becomes /tmp/newer/x,
    // which starts with /tmp/new but not with /tmp/new/.
    const QString root = QDir::cleanPath(QDir(folder).absolutePath()) + '/';
    for (bool hasEntry = archive.goToFirstFile(); hasEntry; hasEntry = archive.goToNextFile()) {
        const QString name = archive.getCurrentFileName();
        // An empty namePart is contained in every name. Folders need no entry of their own, as
        // copyEntry creates them.
        if (!name.contains(namePart) || name.endsWith('/') || name.endsWith('\\'))
            continue;
        const QString path = QDir::cleanPath(root + name);
        if (!path.startsWith(root))
            return fail(name, UNZ_PARAMERROR);

        QuaZipFile entry(&archive);
        if (!entry.open(QIODevice::ReadOnly))
            return fail(name, entry.getZipError());
        const Outcome outcome = copyEntry(entry, path);
        entry.close(); // compares the checksum
        if (outcome == Outcome::Damaged || entry.getZipError() != UNZ_OK)
            return fail(name, entry.getZipError());
        if (outcome == Outcome::NotWritten)
            isComplete = fail(path, UNZ_ERRNO);
    }
    // goToNextFile gives false at the end and on an error; only the code tells which.
    if (archive.getZipError() != UNZ_OK)
        return fail(archivePath, archive.getZipError());
    if (isComplete)
        report(QCoreApplication::translate("UpdateChecker", "The update has been unpacked."));
    return isComplete;
}
