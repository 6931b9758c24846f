#pragma once

#include "paster/pinpicture.h"
#include "pins/historyfiles.h"

#include <QSet>
#include <functional>

// The files of image groups. All of this waits for a disk: it runs on the thread of that disk.

// The pinned windows of a group at one moment
struct GroupSnapshot
{
    bool shown = true;
    PinSnapshots pins;
};

// What of them a folder holds now
struct KeptPins
{
    QSet<QString> pictures; // that the record names
    bool isWhole = false;   // all pins, each with its own picture
    bool isStopped = false; // for a newer snapshot
};

// Keeps the windows of one group in a folder: a file for each picture, and the record that names them. A picture is
// deleted once a record has been written that doesn't name it.
class GroupFolder
{
public:
    // The given pictures were named by a record or may be deleted. Others lie in another folder. A former record file
    // stays as it is: the windows are added to it.
    explicit GroupFolder(const QString &folder, const QSet<QString> &pictures = {}, const QByteArray &former = {})
        : m_folder(folder), m_former(former), m_pictures(pictures)
    {
    }

    const QString &folder() const { return m_folder; }
    void setElsewhere(const QSet<QString> &pictures); // named like those that lie here

    // The record is written between the pictures, too: on a slow disk each of them counts. A newer snapshot needn't
    // wait until all are there.
    // Before a record is written. The former one stays when there is no room.
    using Announce = std::function<void(const QByteArray &record, const QByteArray &former, bool isWhole)>;
    KeptPins write(const GroupSnapshot &group, const std::function<bool()> &isOutdated = {},
                   const Announce &announce = {});

private:
    KeptPins writeRecord(const GroupSnapshot &group, const QSet<QString> &there, const Announce &announce);

    QString m_folder;
    QByteArray m_former;
    QSet<QString> m_pictures;
    QSet<QString> m_elsewhere;
    QByteArray m_body; // of the last record
};

// All that is needed to show a group
struct StoredGroup
{
    QString folder;
    RecordContent record;
    bool hasRecord = false;     // else the group is new, or its record is lost
    bool isAway = false;        // the disk with the history
    bool isGuest = false;       // of a history that is away: some pictures are there
    bool hasKeptCopies = false; // of records that couldn't be read
    QStringList pictures;       // names of all files
    QSet<QString> released;     // of those that may go
    QString detour;             // a folder with more of them
    QStringList detourPictures;

    QStringList picturePaths() const; // as if all lay in one folder
};

StoredGroup readGroup(const QString &folder);

void removeGroupFolder(const QString &folder); // with what waits elsewhere
bool removeWhole(const QString &groupFolder);  // nobody ever finds a part of it
bool linkOrCopy(const QString &from, const QString &to);

// Adds windows to a group that isn't loaded. Their pictures may lie in the other folder.
bool addToGroup(const QString &folder, const PinSnapshots &pins, const QString &otherFolder);

int countOfKeptPictures(const QString &folder);  // of a group, also those that wait elsewhere
bool holdsNoWindows(const QString &folder);      // a group whose records can't be read only seems to be empty
QSet<QString> releasedIn(const QString &folder); // names of pictures that no window needs any more
