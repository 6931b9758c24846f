#include "utils/files/pathutils.h"

#include "app/applog.h"
#include "app/commandtext.h"
#include "app/commandwords.h"
#include "app/constants.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/folderlock.h"
#include "utils/files/historyprivacy.h"
#include "utils/files/pathwalk.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QMutex>
#include <QSaveFile>
#include <QScopeGuard>
#include <QStandardPaths>
#include <QStorageInfo>
#include <atomic>
#include <chrono>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

const QString historySubfolder = QStringLiteral("/history");
constexpr int firstDetour = 2;
constexpr QFile::Permissions ownerOnly = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;

// Keeps the history for this instance during the whole run. Never destroyed: the thread pool may still write while the
// process ends.
std::atomic<FolderLock *> takenHistory = new FolderLock;

FolderLock &historyLock() { return *takenHistory; }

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
    const QFileInfo info = lookAt(baseDir(base).filePath(name));
    return info.isFile() ? info.absoluteFilePath() : QString();
}

QString existingDirPath(const QString &name, const QString &base)
{
    const QFileInfo info = lookAt(baseDir(base).filePath(name));
    return info.isDir() ? QDir(info.filePath()).absolutePath() : QString();
}

bool isHistoryThere()
{
    expectWaiting(historyLock().folder());
    static QMutex mutex;
    const QMutexLocker guard(&mutex);
    return historyLock().holds();
}

static std::atomic<bool> historyIsOnOtherDisk = false;

bool isHistoryOnOtherDisk() { return historyIsOnOtherDisk; }

static bool isInFolder(const QString &folder, const QString &path)
{
    return !folder.isEmpty() && (path + u'/').startsWith(folder + u'/');
}

bool isAwayWithHistory(const QString &path) { return isInFolder(historyLock().folder(), path) && !isHistoryThere(); }

// For the owner alone, and never the outer folder itself: a history may go away at this moment.
static bool ensureDirBelow(const QString &outer, const QString &path)
{
    return QFileInfo(path).isDir() ||
           (path != outer && ensureDirBelow(outer, QFileInfo(path).path()) && QDir().mkdir(path, ownerOnly));
}

bool ensureDirExists(const QDir &dir)
{
    const QString history = historyLock().folder(); // without the mutex, which a drive that doesn't answer may hold
    const QString path = dir.absolutePath();
    expectWaiting(path);
    if (isInFolder(history, path))
        return isHistoryThere() && ensureDirBelow(history, path);
    if (isInFolder(configDir, path)) // also the groups of a detour, which come to the history as they are
        return QDir().mkpath(configDir) && ensureDirBelow(configDir, path);
    return dir.exists() || dir.mkpath(QStringLiteral("."));
}

void makePrivateDir(const QString &path)
{
    if (ensureDirExists(path) && !QFileInfo(path).isSymLink()) // a link leads to a folder that the user has chosen
        QFile::setPermissions(path, ownerOnly);
}

QString absolutePathOf(const QString &path) { return QDir(path).absolutePath(); }

bool isSameFile(const QString &a, const QString &b) { return lookAt(a) == lookAt(b); }

bool filesAreEqual(const QString &a, const QString &b)
{
    expectWaiting(a);
    expectWaiting(b);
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
    expectWaiting(path);
    QFile file(path);
    const QByteArray bytes = prefix.toUtf8();
    return file.open(QFile::ReadOnly) && file.peek(bytes.size()) == bytes;
}

QByteArray readOrdinaryFile(const QString &path, qint64 longest)
{
    expectWaiting(path);
    // It is held without being opened, which alone does something to some devices, and then opened for certain.
    const int held = ::open(QFile::encodeName(path).constData(), O_PATH | O_CLOEXEC);
    if (held < 0)
        return {};
    const auto close = qScopeGuard([held] { ::close(held); });
    struct stat status = {};
    if (::fstat(held, &status) != 0 || !S_ISREG(status.st_mode) || status.st_size > longest)
        return {};
    QFile file(QStringLiteral("/proc/self/fd/%1").arg(held));
    return file.open(QFile::ReadOnly | QFile::Unbuffered) ? file.read(status.st_size) : QByteArray();
}

bool claimName(const QString &path)
{
    expectWaiting(path);
    return QFile(path).open(QIODevice::WriteOnly | QIODevice::NewOnly);
}

static bool writeWhole(const QString &path, const QByteArray &content)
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

bool replaceFile(const QString &path, const QByteArray &content)
{
    expectWaiting(path);
    // Once the name is taken, nobody can lay a link there.
    const bool isForAll = QFile::permissions(QFileInfo(path).path()).testFlag(QFile::WriteOther);
    const bool isClaimed = isForAll && claimName(path);
    const bool isLinkOfOther = isTrap(path);
    if (isLinkOfOther)
        logging::warn("Another user's link leads from {} to another place", path);
    const bool isWritten = !isLinkOfOther && writeWhole(path, content);
    if (isClaimed && !isWritten)
        QFile::remove(path);
    return isWritten;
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

static QString detourFolder(int number)
{
    return configDir + historySubfolder + QStringLiteral("-of-instance-%1").arg(number);
}

// Beside the settings: the folder of the last history, and in a second line where its drive was mounted
static QString drivePath() { return configDir + QStringLiteral("/history-drive"); }

static QByteArray driveOf(const QString &folder)
{
    return QFile::encodeName(folder) + '\n' + QFile::encodeName(QStorageInfo(folder).rootPath());
}

// The place of a drive that is away may be an empty folder, even one where the user may write. What is put there would
// lie below the drive.
static bool isPlaceOfDrive(const QString &folder)
{
    QFile file(drivePath());
    const QByteArray former = file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    const bool isOfSameFolder = former.startsWith(QFile::encodeName(folder) + '\n');
    return QDir(folder).isEmpty() && (!QFileInfo(folder).isWritable() || (isOfSameFolder && former != driveOf(folder)));
}

// A history that the user has chosen, with whatever has to be asked of its drive
struct ChosenHistory
{
    QString folder; // empty: it is missing
    FolderLock *lock = new FolderLock;
    bool isTaken = false;
    bool isOnOtherDisk = false;
};

static ChosenHistory takeChosenHistory(const QString &path, int longestEnd)
{
    ChosenHistory history;
    const QString folder = path.isEmpty() ? QString() : existingDirPath(path, {});
    if (folder.isEmpty() || isPlaceOfDrive(folder))
        return history;
    history.folder = folder;
    history.isTaken = history.lock->take(folder, longestEnd);
    history.isOnOtherDisk = QStorageInfo(folder) != QStorageInfo(configDir);
    if (history.isTaken) {
        hideHistoryFromOthers(folder);
        replaceFile(drivePath(), driveOf(folder));
    }
    return history;
}

QStringList detourFolders()
{
    QStringList folders;
    for (int number = firstDetour; QFileInfo::exists(detourFolder(number)); ++number)
        folders << detourFolder(number);
    return folders;
}

static QString takeFreeDetour(FolderLock &lock, int timeoutMs)
{
    for (int number = firstDetour;; ++number) {
        const QString folder = detourFolder(number);
        makePrivateDir(folder);
        if (lock.take(folder, timeoutMs))
            return folder;
    }
}

QString takeDetour()
{
    static QMutex mutex;
    static FolderLock lock;
    const QMutexLocker guard(&mutex);
    return lock.folder().isEmpty() ? takeFreeDetour(lock, 0) : lock.folder();
}

HistoryDetour updateInternalDirs()
{
    constexpr int longestEnd = 1000; // of an instance with other settings, or of a child that is about to be a program
    constexpr std::chrono::seconds longestAnswer(3); // of a drive
    HistoryDetour detour;
    Settings *settings = Settings::instance();
    const QString setting = settings->value(keys::historyDir, QString()).toString();
    QString historyDir = configDir + historySubfolder;
    historyLock().release();
    if (setting.isEmpty()) {
        makePrivateDir(historyDir);
        if (!historyLock().take(historyDir, longestEnd))
            detour = {HistoryDetour::InUse, historyDir};
    } else {
        const QString path = expandFileNamePattern(setting, true, false, true, false);
        auto asked = DiskQuestion::ask(path, [path] { return takeChosenHistory(path, longestEnd); });
        const ChosenHistory chosen = DiskQuestion(longestAnswer).answer(std::move(asked)).value_or(ChosenHistory());
        historyDir = chosen.folder;
        if (historyDir.isEmpty())
            detour = {HistoryDetour::Missing, setting};
        else if (!chosen.isTaken)
            detour = {HistoryDetour::InUse, historyDir};
        takenHistory = chosen.lock;
        historyIsOnOtherDisk = chosen.isTaken && chosen.isOnOtherDisk;
    }
    if (detour.reason != HistoryDetour::None) {
        logging::warn("The history folder {} is {}", detour.folder,
                      detour.reason == HistoryDetour::InUse ? "used by another instance" : "missing");
        historyDir = takeFreeDetour(historyLock(), longestEnd);
    }
    settings->setValue(keys::internalHistoryDir, historyDir);
    settings->setValue(keys::internalTempDir, historyDir + QStringLiteral("/temp"));
    logging::info("History folder: {}", historyDir);
    return detour;
}
