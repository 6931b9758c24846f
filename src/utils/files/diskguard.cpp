/*
 * Keeps the thread that draws windows from waiting for a drive, and further looks from a drive
 * that keeps silent. begin() notes the drive of each place that walkPath() hands it, and end()
 * closes the visit. giveUp(), called by whoever has waited too long, counts the noted drive as
 * silent until that visit ends. One mutex guards both the counts and the state of the visits.
 */
#include "utils/files/diskguard.h"

#include "app/applog.h"
#include "utils/files/pathwalk.h"

#include <QFile>
#include <QHash>
#include <QMutex>
#include <QStringList>
#include <mntent.h>

#ifdef NDEBUG

void expectWaiting(const QString &) {}
void guardWindows(bool) {}
WaitingAllowed::WaitingAllowed(const char *) {}
WaitingAllowed::~WaitingAllowed() = default;

#else

static thread_local bool drawsWindows = false;
// Counted, so that an allowance within another one doesn't end the outer.
static thread_local int allowances = 0;

void expectWaiting(const QString &path)
{
    const bool isBuiltIn = path.isEmpty() || path.startsWith(u':');
    if (drawsWindows && allowances == 0 && !isBuiltIn)
        qFatal("The thread that draws the windows may have to wait for %s", qPrintable(path));
}

void guardWindows(bool isOn) { drawsWindows = isOn; }
WaitingAllowed::WaitingAllowed(const char *) { ++allowances; }
WaitingAllowed::~WaitingAllowed() { --allowances; }

#endif

QFileInfo lookAt(const QString &path)
{
    expectWaiting(path);
    return QFileInfo(path);
}

namespace {

struct Silence
{
    QMutex mutex;               // guards the visits, too
    QHash<QString, int> drives; // how many visits that were given up are still there
};

// Never destroyed: a visit may come back while the process ends.
Silence &silence()
{
    static auto *const known = new Silence;
    return *known;
}

// Nothing here waits for a drive.
QStringList mountPoints()
{
    QStringList points;
    FILE *const table = setmntent("/proc/self/mounts", "r");
    if (!table)
        return points;
    mntent entry;
    char texts[4096];
    while (getmntent_r(table, &entry, texts, sizeof texts))
        points << QFile::decodeName(entry.mnt_dir);
    endmntent(table);
    return points;
}

QString driveOf(const QString &path, const QStringList &mountPoints)
{
    QString drive = QStringLiteral("/");
    for (const QString &point : mountPoints) {
        // The added slashes keep "/mnt/ab" out of "/mnt/a", and the longest mount point wins:
        // "/mnt/a/b/x" lies on "/mnt/a/b".
        if (point.size() > drive.size() && (path + u'/').startsWith(point + u'/'))
            drive = point;
    }
    return drive;
}

} // namespace

bool DriveVisit::begin(const QString &path)
{
    return walkPath(path,
                    [this, points = mountPoints()](const QString &place) { return enter(driveOf(place, points)); });
}

bool DriveVisit::enter(const QString &drive)
{
    const QMutexLocker guard(&silence().mutex);
    // After giveUp() the noted drive has to stay the same, or end() would lower the count of
    // another.
    if (m_isGivenUp || silence().drives.contains(drive))
        return false;
    m_drive = drive;
    return true;
}

void DriveVisit::end()
{
    const QMutexLocker guard(&silence().mutex);
    m_hasEnded = true;
    // When two visits were given up on a drive, the first to end leaves 1, and the drive stays
    // barred.
    if (m_isGivenUp && --silence().drives[m_drive] == 0)
        silence().drives.remove(m_drive);
}

void DriveVisit::giveUp()
{
    const QMutexLocker guard(&silence().mutex);
    // Without a drive the visit may still be queued, and there is nothing to count.
    if (m_hasEnded || m_isGivenUp || m_drive.isEmpty())
        return;
    m_isGivenUp = true;
    ++silence().drives[m_drive];
    logging::warn("The drive {} doesn't answer", m_drive);
}
