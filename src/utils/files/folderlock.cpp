#include "utils/files/folderlock.h"

#include <QDeadlineTimer>
#include <QFile>
#include <QThread>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

bool FolderLock::take(const QString &folder, int timeoutMs)
{
    constexpr int pause = 20;
    release();
    const QByteArray path = QFile::encodeName(folder + QStringLiteral("/.lock"));
    m_file = ::open(path.constData(), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
    const QDeadlineTimer deadline(timeoutMs);
    while (m_file >= 0 && ::flock(m_file, LOCK_EX | LOCK_NB) != 0) {
        const bool isTaken = errno == EWOULDBLOCK || errno == EACCES; // the latter from some network file systems
        if (!isTaken && errno != EINTR)
            break;
        if (isTaken && deadline.hasExpired()) {
            release();
            return false;
        }
        QThread::msleep(pause);
    }
    return true;
}

void FolderLock::release()
{
    if (m_file >= 0)
        ::close(m_file);
    m_file = -1;
}
