/*
 * Gathers folders from the standard places, the bookmarks of GTK, the places of KDE and the
 * mounted drives, in this order. A source that can't be read adds nothing. Entries without a local
 * path come through as empty strings, and markedFolders() drops them at the end.
 */
#include "utils/files/markedfolders.h"

#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QUrl>
#include <QXmlStreamReader>

namespace {

QStringList usualFolders()
{
    QStringList folders{QDir::homePath()};
    for (const auto place : {QStandardPaths::DesktopLocation, QStandardPaths::DocumentsLocation,
                             QStandardPaths::DownloadLocation, QStandardPaths::PicturesLocation})
        folders << QStandardPaths::writableLocation(place);
    return folders;
}

// Each line is an address, and perhaps a name after a space.
QStringList gtkBookmarks()
{
    QFile file(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) +
               QStringLiteral("/gtk-3.0/bookmarks"));
    QStringList folders;
    if (file.open(QIODevice::ReadOnly)) {
        for (const QByteArray &line : file.readAll().split('\n'))
            folders << QUrl::fromEncoded(line.split(' ').constFirst()).toLocalFile();
    }
    return folders;
}

QStringList kdePlaces()
{
    QFile file(QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) +
               QStringLiteral("/user-places.xbel"));
    QStringList folders;
    if (!file.open(QIODevice::ReadOnly))
        return folders;
    // An error in the XML also counts as the end, so what was found before it is kept.
    for (QXmlStreamReader reader(&file); !reader.atEnd(); reader.readNext()) {
        if (!reader.isStartElement())
            continue;
        // Each bookmark adds an entry, even an empty one for an address that isn't local. So
        // removeLast() takes back the right one when IsHidden follows inside the bookmark.
        if (reader.name() == QLatin1String("bookmark"))
            folders << QUrl(reader.attributes().value(QLatin1String("href")).toString()).toLocalFile();
        else if (reader.name() == QLatin1String("IsHidden") && reader.readElementText() == QLatin1String("true") &&
                 !folders.isEmpty())
            folders.removeLast();
    }
    return folders;
}

QStringList drives()
{
    QStringList folders;
    for (const char *const place : {"/media/", "/run/media/"}) {
        // The last part of the home folder serves as the user's name: "/home/me" leads to
        // "/media/me".
        const QDir user(QLatin1String(place) + QDir::home().dirName());
        for (const QString &name : user.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
            folders << user.filePath(name);
    }
    return folders;
}

} // namespace

QStringList markedFolders()
{
    QStringList folders = usualFolders() + gtkBookmarks() + kdePlaces() + drives();
    folders.removeAll({});
    // The first of equal entries stays, so a usual folder that is also bookmarked keeps its early
    // place.
    folders.removeDuplicates();
    return folders;
}
