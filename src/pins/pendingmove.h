#pragma once

#include "paster/pinpicture.h"

#include <QObject>
#include <QPointer>

class Paster;

// One wish to move windows to a group that isn't loaded. They can't be seen meanwhile. It ends once: with their records
// in the other group's file, or with the windows where they were. Owned by the image groups.
class PendingMove : public QObject
{
    Q_OBJECT

public:
    PendingMove(const QList<QPointer<Paster>> &windows, const QString &targetId, QObject *parent);

    const QList<QPointer<Paster>> windows;
    const QString targetId;

    void start(const QString &targetFolder, const QString &formerFolder);

signals:
    void ended(bool isMoved);

private:
    void end(bool isMoved);

    bool m_hasEnded = false;
};
