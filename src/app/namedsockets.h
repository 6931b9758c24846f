#pragma once

#include <QList>
#include <QString>

// A local socket whose name needs no file, and which waits for calls or is about to
struct NamedSocket
{
    QString name;
    uint userId = uint(-1); // nobody
};

// Those of all users whose names begin with this; none where the system doesn't tell.
QList<NamedSocket> namedSockets(const QString &start);
