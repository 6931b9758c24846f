/*
 * Helpers that look up, compare and replace files by their paths. The lookups resolve a relative
 * name against a base folder, by default that of the program, and answer with an absolute path, or
 * with an empty string when nothing of the wanted kind is there.
 */
#include "utils/pathutils.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>
#include <QStandardPaths>

namespace {

QDir baseDir(const QString &base) { return QDir(base.isEmpty() ? QCoreApplication::applicationDirPath() : base); }

} // namespace

QString existingFilePath(const QString &name, const QString &base)
{
    if (name.isEmpty())
        return {};
    const QFileInfo info(baseDir(base), name);
    return info.isFile() ? info.absoluteFilePath() : QString();
}

// An empty name gives the base folder itself, whereas existingFilePath() finds nothing for it.
QString existingDirPath(const QString &name, const QString &base)
{
    const QFileInfo info(baseDir(base).filePath(name));
    return info.isDir() ? QDir(info.filePath()).absolutePath() : QString();
}

bool ensureDirExists(const QDir &dir) { return dir.exists() || dir.mkpath(QStringLiteral(".")); }

QString absolutePathOf(const QString &path) { return QDir(path).absolutePath(); }

bool isSameFile(const QString &a, const QString &b) { return QFileInfo(a) == QFileInfo(b); }

bool filesAreEqual(const QString &a, const QString &b)
{
    QFile first(a);
    QFile second(b);
    if (!first.open(QFile::ReadOnly) || !second.open(QFile::ReadOnly) || first.size() != second.size())
        return false;

    constexpr qint64 chunkSize = 65536;
    while (!first.atEnd()) {
        const QByteArray chunk = first.read(chunkSize);
        // An empty chunk before the end is a read error, on which the loop might otherwise go on
        // forever.
        if (chunk.isEmpty() || chunk != second.read(chunkSize))
            return false;
    }
    return second.atEnd();
}

// A file shorter than the prefix yields fewer bytes and so doesn't match; an empty prefix matches
// whatever file can be opened.
bool fileStartsWithBytes(const QString &path, const QString &prefix)
{
    QFile file(path);
    const QByteArray bytes = prefix.toUtf8();
    return file.open(QFile::ReadOnly) && file.peek(bytes.size()) == bytes;
}

bool replaceFile(const QString &path, const QByteArray &content)
{
    QSaveFile file(path);
    // Where no temporary file can be made beside the old one, the content is written straight into
    // the old one.
    file.setDirectWriteFallback(true);
    if (!file.open(QIODevice::WriteOnly))
        return false;
    // On a full disk a part is written without an error at commit, and the stump would replace the old file.
    if (file.write(content) != content.size() || !file.flush())
        file.cancelWriting();
    return file.commit();
}

QString homeConfigDir()
{
    static const QString dir =
        QStandardPaths::writableLocation(QStandardPaths::HomeLocation) + QStringLiteral("/.config/corvella");
    return dir;
}
