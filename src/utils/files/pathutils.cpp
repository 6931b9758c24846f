#include "utils/files/pathutils.h"

#include "app/applog.h"
#include "app/commandtext.h"
#include "app/commandwords.h"
#include "app/constants.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/folderlock.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>
#include <QStandardPaths>
#include <filesystem>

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

void makePrivateDir(const QString &path)
{
    if (ensureDirExists(path) && !QFileInfo(path).isSymLink()) // a link leads to a folder that the user has chosen
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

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

// The second and further ones are for instances that find the history in use.
static QString ownHistoryFolder(int number)
{
    const QString folder = configDir + historySubfolder;
    return number == 1 ? folder : folder + QStringLiteral("-of-instance-%1").arg(number);
}

static QString wantedHistoryFolder(const QString &setting)
{
    const QString expanded = expandFileNamePattern(setting, true, false, true, false);
    return expanded.isEmpty() ? QString() : existingDirPath(expanded, {});
}

// The whole folder is there under its new name, or nothing of it.
static bool moveFolder(const QString &from, const QString &to)
{
    if (QDir().rename(from, to))
        return true;
    // To another disk
    const auto copy = std::filesystem::path(QFile::encodeName(to + QStringLiteral(".copy")).constData());
    std::error_code error;
    std::filesystem::remove_all(copy, error);
    std::filesystem::copy(QFile::encodeName(from).constData(), copy, std::filesystem::copy_options::recursive, error);
    if (!error)
        std::filesystem::rename(copy, QFile::encodeName(to).constData(), error);
    return !error && QDir(from).removeRecursively();
}

// The next look at the history finds them there as groups that its header doesn't name.
static void bringGroupsBack(const QString &historyFolder)
{
    for (int number = 2; QFileInfo::exists(ownHistoryFolder(number)); ++number) {
        const QDir detour(ownHistoryFolder(number));
        FolderLock lock;
        if (!lock.take(detour.path(), 0))
            continue;
        for (const QString &group : detour.entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
            const QString target = historyFolder + QLatin1Char('/') + group;
            if (!detour.exists(group + QLatin1Char('/') + groupFilePrefix) || QFileInfo::exists(target))
                continue;
            const bool isMoved = moveFolder(detour.filePath(group), target);
            logging::info("{} {} back to the history", detour.filePath(group), isMoved ? "came" : "couldn't come");
        }
        QFile::remove(detour.filePath(historyHeaderFileName)); // it names groups that are gone
    }
}

HistoryDetour updateInternalDirs()
{
    constexpr int longestEnd = 1000; // of an instance with other settings, or of a child that is about to be a program
    static FolderLock lock;          // for the whole run
    HistoryDetour detour;
    Settings *settings = Settings::instance();
    const QString setting = settings->value(keys::historyDir, QString()).toString();
    QString historyDir = setting.isEmpty() ? QString() : wantedHistoryFolder(setting);
    if (historyDir.isEmpty()) {
        historyDir = ownHistoryFolder(1);
        makePrivateDir(historyDir);
        if (!setting.isEmpty())
            detour = {HistoryDetour::Missing, setting};
    }
    for (int number = 2; !lock.take(historyDir, longestEnd); ++number) {
        if (detour.reason == HistoryDetour::None)
            detour = {HistoryDetour::InUse, historyDir};
        historyDir = ownHistoryFolder(number);
        makePrivateDir(historyDir);
    }
    if (detour.reason == HistoryDetour::None)
        bringGroupsBack(historyDir);
    else
        logging::warn("The history folder {} is {}", detour.folder,
                      detour.reason == HistoryDetour::InUse ? "used by another instance" : "missing");
    settings->setValue(keys::internalHistoryDir, historyDir);
    settings->setValue(keys::internalTempDir, historyDir + QStringLiteral("/temp"));
    logging::info("History folder: {}", historyDir);
    return detour;
}
