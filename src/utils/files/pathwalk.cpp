/*
 * Resolves a path one component at a time, so that a callback sees each link before it is
 * followed. isTrap runs its ownership check on that walk.
 */
#include "utils/files/pathwalk.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStringList>
#include <sys/stat.h>
#include <unistd.h>

static QStringList partsOf(const QString &path)
{
    return QDir::cleanPath(QDir().absoluteFilePath(path)).split(u'/', Qt::SkipEmptyParts);
}

bool walkPath(const QString &path, const std::function<bool(const QString &place)> &mayEnter)
{
    constexpr int mostLinks = 40; // as the system has it
    QStringList rest = partsOf(path);
    QString place;
    for (int links = 0; !rest.isEmpty();) {
        const QString next = place + u'/' + rest.takeFirst();
        if (!mayEnter(next))
            return false;
        const QString target = links < mostLinks ? QFile::symLinkTarget(next) : QString();
        if (target.isEmpty()) {
            place = next;
            continue;
        }
        ++links;
        // The target is absolute, so the walk starts again at the root: with /a/l leading to /b,
        // the path /a/l/c goes on as /b/c.
        place.clear();
        rest = partsOf(target) + rest;
    }
    return true;
}

bool isTrap(const QString &path)
{
    const auto isTrusted = [](const QString &place) {
        struct stat link = {};
        struct stat folder = {};
        // A place that is missing, no link, or a link of this user or of root passes.
        if (::lstat(QFile::encodeName(place).constData(), &link) != 0 || !S_ISLNK(link.st_mode) ||
            link.st_uid == ::geteuid() || link.st_uid == 0)
            return true;
        const QByteArray parent = QFile::encodeName(QFileInfo(place).path());
        // A parent that can't be examined counts as a trap.
        return ::stat(parent.constData(), &folder) == 0 && !(folder.st_mode & S_IWOTH);
    };
    return !walkPath(path, isTrusted);
}
