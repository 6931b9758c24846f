#include "utils/files/pathutils.h"

#include "app/applog.h"
#include "app/commandtext.h"
#include "app/commandwords.h"
#include "app/constants.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/filenamepattern.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>
#include <QStandardPaths>

namespace {

const QString historySubfolder = QStringLiteral("/history");

QDir baseDir(const QString &base) { return QDir(base.isEmpty() ? QCoreApplication::applicationDirPath() : base); }

// Never empties the file first: what it held fits back into its place even when the disk is full.
bool overwrite(const QString &path, const QByteArray &content)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly | QIODevice::Unbuffered))
        return false;
    const QByteArray former = file.readAll();
    const auto put = [&](const QByteArray &bytes) {
        return file.seek(0) && file.write(bytes) == bytes.size() && file.resize(bytes.size());
    };
    const bool isWritten = put(content);
    if (!isWritten && !put(former))
        logging::warn("Failed to restore {}: {}", path, file.errorString());
    return isWritten;
}

} // namespace

QString existingFilePath(const QString &name, const QString &base)
{
    if (name.isEmpty())
        return {};
    const QFileInfo info(baseDir(base), name);
    return info.isFile() ? info.absoluteFilePath() : QString();
}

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
        if (chunk.isEmpty() || chunk != second.read(chunkSize))
            return false;
    }
    return second.atEnd();
}

bool fileStartsWithBytes(const QString &path, const QString &prefix)
{
    QFile file(path);
    const QByteArray bytes = prefix.toUtf8();
    return file.open(QFile::ReadOnly) && file.peek(bytes.size()) == bytes;
}

bool replaceFile(const QString &path, const QByteArray &content)
{
    QSaveFile file(path);
    if (file.open(QIODevice::WriteOnly)) {
        // On a full disk a part is written without an error at commit, and the stump would replace the old file.
        if (file.write(content) != content.size() || !file.flush())
            return false;
        if (file.commit())
            return true;
    }
    return overwrite(path, content);
}

QString homeConfigDir()
{
    static const QString dir =
        QStandardPaths::writableLocation(QStandardPaths::HomeLocation) + QStringLiteral("/.config/corvella");
    return dir;
}

QString historyFilePath()
{
    QString dir = Settings::instance()->value(keys::internalHistoryDir).toString();
    if (dir.isEmpty())
        dir = homeConfigDir() + historySubfolder;
    return dir + QLatin1Char('/') + historyHeaderFileName;
}

QString findPrefixedArgument()
{
    const QStringList arguments = QCoreApplication::arguments();
    for (const QString &argument : arguments) {
        if (argument.startsWith(commandwords::configOption))
            return unquoted(argument.mid(commandwords::configOption.size()));
    }
    return {};
}

void updateInternalDirs()
{
    Settings *settings = Settings::instance();
    QString historyDir = configDir + historySubfolder;
    const QString wanted = settings->value(keys::historyDir, QString()).toString();
    if (!wanted.isEmpty()) {
        const QString expanded = expandFileNamePattern(wanted, true, false, true, false);
        const QString found = expanded.isEmpty() ? QString() : existingDirPath(expanded, {});
        if (found.isEmpty()) {
            logging::warn("The history folder {} doesn't exist", wanted);
            logging::warn("Using the default history folder instead");
            settings->setValue(keys::historyDir, QString());
        } else {
            historyDir = found;
        }
    }
    settings->setValue(keys::internalHistoryDir, historyDir);
    settings->setValue(keys::internalTempDir, historyDir + QStringLiteral("/temp"));
    logging::info("History folder: {}", historyDir);
}
