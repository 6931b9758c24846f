#include "utils/files/folderlock.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QThread>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

static QByteArray lockPath(const QString &folder) { return QFile::encodeName(folder + QStringLiteral("/.lock")); }

bool FolderLock::take(const QString &folder, int timeoutMs)
{
    constexpr int pause = 20;
    release();
    if (m_folder != folder) // else other threads may be reading it
        m_folder = folder;
    m_isOthers = false;
    m_file = ::open(lockPath(folder).constData(), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
    const QDeadlineTimer deadline(timeoutMs);
    while (m_file >= 0 && ::flock(m_file, LOCK_EX | LOCK_NB) != 0) {
        const bool isTaken = errno == EWOULDBLOCK || errno == EACCES; // the latter from some network file systems
        if (!isTaken && errno != EINTR)
            break;
        if (isTaken && deadline.hasExpired()) {
            release();
            m_isOthers = true;
            return false;
        }
        QThread::msleep(pause);
    }
    return true;
}

// A drive that comes back may be mounted anew, with another file or without the lock.
bool FolderLock::holds()
{
    struct stat own = {};
    struct stat found = {};
    if (m_file < 0 && !m_isOthers)
        return true; // nothing could be locked
    const bool isOpen = ::fstat(m_file, &own) == 0;
    const bool isThere = ::lstat(lockPath(m_folder).constData(), &found) == 0;
    if (isOpen && isThere && own.st_dev == found.st_dev && own.st_ino == found.st_ino)
        return true;
    const bool isDeleted = isOpen && own.st_nlink == 0;
    if (!isThere && !(isDeleted && QDir().mkpath(m_folder)))
        return false;
    return take(m_folder, 0);
}

void FolderLock::release()
{
    if (m_file >= 0)
        ::close(m_file);
    m_file = -1;
}
