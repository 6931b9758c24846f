#pragma once

#include <QHash>
#include <QList>
#include <QRect>
#include <QString>

struct Monitor
{
    QString name;
    QRect geometry;

    bool operator==(const Monitor &) const = default;
};

// XWayland numbers its monitors, and gives one that was off a new number. Here each keeps its first name.
class MonitorNames
{
public:
    void replaceIn(QList<Monitor> &monitors); // those that are connected now
    QString firstNameOf(const QString &name) const { return m_firstNames.value(name, name); }

private:
    QHash<QString, QString> m_firstNames;
    QList<Monitor> m_known; // under their first names, as they were last
};
