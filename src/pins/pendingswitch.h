#pragma once

#include "pins/preparedgroup.h"

#include <QObject>
#include <QTimer>

// One wish to make a group the current one: reads all that it needs while the former windows stay. It ends once, either
// with the exchange of the windows or with nothing at all, and takes its pictures with it. Owned by the image groups.
class PendingSwitch : public QObject
{
    Q_OBJECT

public:
    PendingSwitch(const QString &folder, QObject *parent);

    QString targetId() const;
    void read();                                           // also once more, when the files of the group have changed
    PreparedGroup::Share group() const { return m_group; } // null until all is read

    bool removesFormer = false; // the group that is current until then

signals:
    void ready();
    void timedOut(); // a disk doesn't answer

private:
    void read(int tries);

    const QString m_folder;
    PreparedGroup::Share m_group;
    int m_reading = 0; // counts them: what an earlier one finds is outdated
    QTimer m_patience;
};
