#include "paster/paster.h"
#include "pins/groupfolder.h"
#include "pins/grouprecord.h"
#include "pins/pinnedwindows.h"
#include "utils/files/recordfile.h"

#include <QDataStream>

GroupSnapshot PinnedWindows::snapshot() const
{
    GroupSnapshot group{Paster::pastersShown, m_absent};
    for (const std::unique_ptr<Paster> &window : m_live)
        group.pins << window->snapshot();
    return group;
}

void PinnedWindows::setKept(const QString &folder, const QSet<QString> &pictures)
{
    for (const std::unique_ptr<Paster> &window : m_live) {
        if (pictures.contains(window->picture().name))
            window->setKeptIn(folder);
    }
}

QSet<QString> PinnedWindows::pictures() const
{
    QSet<QString> names;
    for (const std::unique_ptr<Paster> &window : m_live)
        names << window->picture().name;
    return names;
}

// A window may stand in the record twice, after a sudden end while it came back from another disk.
GroupReading PinnedWindows::restore(const StoredGroup &group)
{
    if (m_live.empty()) {
        Paster::lastZOrder = 1;
        Paster::lastTouched = nullptr;
    }
    QSet<QString> present = pictures();
    bool isAnySolo = false;
    const GroupReading reading = readGroupRecord(group.record, [&](QDataStream &stream, int format, bool isAdded) {
        std::unique_ptr<Paster> window = createPaster(defaults);
        const qint64 start = stream.device()->pos();
        const bool isRead = window->readRecord(stream, format);
        const QString picture = window->picture().name;
        if (present.contains(picture))
            return true;
        if (!isRead && group.isGuest && format == recordFormat && stream.status() == QDataStream::Ok) {
            const qint64 end = stream.device()->pos();
            stream.device()->seek(start);
            m_absent << PinSnapshot{{.name = picture}, stream.device()->read(end - start), {}};
        }
        if (!isRead) // with a detour it may have been closed since
            return (group.isGuest || !group.detour.isEmpty()) && stream.status() == QDataStream::Ok;
        present << picture;
        Paster *added = add(std::move(window));
        isAnySolo = isAnySolo || (added->isSolo() && !isAdded);
        if (isAdded) {
            added->touch(true);
            if (isAnySolo)
                added->joinSolo();
        }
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
    m_absent.clear();
    for (std::unique_ptr<Paster> &window : std::exchange(m_live, {}))
        retire(std::move(window));
}

void PinnedWindows::adoptFolder(const QString &folder)
{
    m_folder = folder;
    emit saveNeeded();
}
