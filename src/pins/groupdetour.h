#pragma once

#include "pins/groupfolder.h"

#include <QHash>
#include <QMutex>
#include <optional>

// A group while its history is full, away or slow: its pins wait in a folder beside the settings, and come back at once
// or at a later start. There is one folder for each group, and every run goes on with it.
class GroupDetour
{
public:
    // Until the group is loaded, whatever an earlier run has left there stays, and windows are added to it.
    explicit GroupDetour(const QString &groupId) : m_groupId(groupId) {}
    // Then all of it are windows, or may go.
    GroupDetour(const QString &groupId, const QSet<QString> &pictures) : m_groupId(groupId), m_pictures(pictures) {}

    KeptPins write(const GroupSnapshot &group, int number, const QSet<QString> &atHome);
    // On the thread of the history: this record is about to be written there, newer than what waits here.
    void announceReturn(int number, const QByteArray &record, const QByteArray &former, bool isWhole);
    void remove();

private:
    bool begin(const QString &folder, int number);
    void finish(const QString &folder, int number);
    KeptPins writeFiles(const QString &folder, const GroupSnapshot &group, const QSet<QString> &atHome);

    const QString m_groupId;
    const std::optional<QSet<QString>> m_pictures; // none while windows are only added
    std::optional<GroupFolder> m_files;            // once something was written
    QMutex m_mutex;                                // guards the rest
    int m_begun = 0;                               // the last snapshot
    int m_written = 0;                             // the last that is here as a whole
    QHash<QByteArray, int> m_returned;             // digests of records that were announced, and their snapshots
};

QString detourOf(const QString &groupId); // its folder, empty when nothing waits there
// What the group consists of: its own record with what waits on the detour
RecordContent withDetour(const RecordContent &own, const QString &detour);

// For the start, which brings all that waits into one place
QString homeOfDetour(const QString &groupFolder); // the id of the group whose windows wait there, or nothing
bool sendHome(const QString &groupFolder, const QString &id); // a group of a run that didn't have the history
bool joinDetours(const QString &from, const QString &to);     // of the same group; false when the first one stays
void openDetour(const QString &groupFolder);                  // a run without the history goes on with it
