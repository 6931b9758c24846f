#include "controller/groupfile.h"
#include "controller/housekeeping.h"
#include "controller/pinnedwindows.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/picturestore.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QFileInfo>

#include <algorithm>

namespace {

// Without a picture on the disk, that of the window whose place it took, or an empty one. The picture's name comes
// first.
QByteArray recordOf(Paster *window)
{
    QByteArray record;
    QDataStream stream(&record, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    if (!window->writeRecord(stream))
        return window->former.folder == window->folder() ? window->former.record : QByteArray();
    window->former = {};
    return record;
}

QString pictureNameIn(const QByteArray &record)
{
    QDataStream stream(record);
    QString name;
    stream >> name;
    return name;
}

QByteArray withPictureName(const QByteArray &record, const QString &name)
{
    QDataStream former(record);
    QString formerName;
    former >> formerName;
    QByteArray renamed;
    QDataStream stream(&renamed, QIODevice::WriteOnly);
    stream << name;
    return renamed + record.mid(former.device()->pos());
}

} // namespace

QString PinnedWindows::savingDetour()
{
    if (m_detour.isEmpty())
        m_detour = takeDetour() + u'/' + newGroupId(takeDetour());
    return m_detour;
}

// At the end, what its folder had no room for. False when there is none.
bool PinnedWindows::moveUnrecorded()
{
    bool isAnyMoved = false;
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (!m_recorded.contains(window->backupFileName())) {
            window->moveToFolder(savingDetour());
            isAnyMoved = true;
        }
    }
    return isAnyMoved;
}

QString PinnedWindows::savingFolder()
{
    const bool isThere = !PasterOptions::isBackupEnabled() || (!m_isRecordBlocked && isHistoryThere());
    const QString folder = isThere ? m_folder : savingDetour();
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (isThere || !m_recorded.contains(window->backupFileName()))
            window->moveToFolder(folder);
    }
    return folder;
}

void PinnedWindows::setRecorded(const QSet<QString> &pictures)
{
    m_recorded = pictures;
    const bool hasAll = std::all_of(m_live.begin(), m_live.end(), [&pictures](const std::unique_ptr<Paster> &window) {
        return pictures.contains(window->backupFileName());
    });
    if (m_detour.isEmpty() || !hasAll)
        return;
    moveClosedFrom(m_detour);
    QDir(std::exchange(m_detour, {})).removeRecursively();
}

PinnedWindows::Records PinnedWindows::records(const QString &folder) const
{
    GroupRecord group{Paster::pastersShown, {}};
    QSet<QString> pictures;
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (window->folder() != folder)
            continue;
        const QByteArray record = recordOf(window.get());
        const QString picture = pictureNameIn(record);
        if (record.isEmpty())
            continue; // its picture is still being written and asks for the next save
        if (pictures.contains(picture))
            continue; // several have taken the place of one
        group.windows << record;
        pictures << picture;
    }
    QSet<QString> released = PictureStore::instance()->released(folder);
    for (const std::unique_ptr<Paster> &window : m_closed) {
        if (window->folder() == folder)
            released << window->backupFileName();
    }
    return {group.toBody(), pictures, released};
}

bool PinnedWindows::keepPictures() const
{
    bool areKept = true;
    for (const std::unique_ptr<Paster> &window : m_live)
        areKept = window->backupImageFile() && areKept;
    return areKept;
}

QSet<QString> PinnedWindows::picturePaths() const
{
    QSet<QString> paths;
    for (const auto *windows : {&m_live, &m_closed}) {
        for (const std::unique_ptr<Paster> &window : *windows)
            paths << window->backupFilePath();
    }
    return paths;
}

GroupReading PinnedWindows::restore(const RecordContent &record)
{
    if (m_live.empty()) {
        Paster::lastZOrder = 1;
        Paster::lastTouched = nullptr;
    }
    bool isAnySolo = false;
    const GroupReading reading = readGroupRecord(record, [&](QDataStream &stream, int format, bool isAdded) {
        std::unique_ptr<Paster> window = createPaster(defaults);
        if (!window->readRecord(stream, format))
            return false;
        Paster *added = add(std::move(window));
        isAnySolo = isAnySolo || (added->isSolo() && !isAdded);
        if (isAdded) {
            added->touch(true);
            if (isAnySolo)
                added->joinSolo();
        }
        m_recorded << added->backupFileName();
        return true;
    });
    if (reading.shown) {
        Paster::pastersShown = true;
        showAllGradually();
        emit shownChanged();
    } else {
        activatePasters(false, true);
    }
    return reading;
}

void PinnedWindows::unload()
{
    for (std::unique_ptr<Paster> &window : std::exchange(m_live, {})) {
        if (window->folder() == m_folder)
            retire(std::move(window));
        else
            m_live.push_back(std::move(window)); // it waits in a detour until a group can take it
    }
}

void PinnedWindows::adoptFolder(const QString &folder)
{
    m_folder = folder;
    for (const std::unique_ptr<Paster> &window : m_live)
        window->moveToFolder(folder);
    for (const std::unique_ptr<Paster> &window : m_closed) {
        if (window->backupFileName().isEmpty())
            window->moveToFolder(folder); // its picture would come after the last save of the former group
    }
    emit saveNeeded();
}

void PinnedWindows::moveClosedFrom(const QString &folder)
{
    for (const std::unique_ptr<Paster> &window : m_closed) {
        if (window->folder() != folder)
            continue;
        window->moveToFolder(m_folder);
        emit saveNeeded();
    }
}

// The former one stays in the records until the pictures of the new ones are on the disk.
void PinnedWindows::replace(Paster *former, const QMimeData *data, const CV::PinOptions &pin,
                            const CV::PasterOptions &options, bool &ok)
{
    const QList<Paster *> others = windows();
    pinOK(data, pin, options, ok);
    const QByteArray record = recordOf(former);
    const bool isRecorded = former->former.record.isEmpty(); // else it has taken a place itself
    const Paster::Former kept = isRecorded ? Paster::Former{record, former->folder()} : former->former;
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (!others.contains(window.get()))
            window->former = kept;
    }
}

PinnedWindows::Copies PinnedWindows::copiesFor(const QList<Paster *> &windows, const QString &folder) const
{
    Copies copies;
    for (Paster *window : windows) {
        const QByteArray record = recordOf(window);
        const QString picture =
            record.isEmpty() ? QString() : PictureStore::instance()->link(window->backupFilePath(), folder);
        if (picture.isEmpty())
            continue;
        copies.records << withPictureName(record, QFileInfo(picture).fileName());
        copies.pictures << picture;
    }
    return copies;
}
