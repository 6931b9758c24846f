#include "utils/files/pathwalk.h"

#include <QDir>
#include <QFile>
#include <QStringList>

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
        place.clear();
        rest = partsOf(target) + rest;
    }
    return true;
}
