#pragma once

#include <QHash>
#include <QList>
#include <QRect>
#include <QString>

struct Monitor
{
    QString name;
    QRect geometry;
    double pixelSize = 1.0; // how wide a pixel of the program is in those of the monitor
    QString connector;      // as Wayland desktops call it

    bool operator==(const Monitor &) const = default;
};

// XWayland numbers its monitors, and gives one that was off a new number. Here each has the name of its connector, else
// it keeps its first one.
class MonitorNames
{
public:
    void replaceIn(QList<Monitor> &monitors); // those that are connected now
    QString firstNameOf(const QString &name) const { return m_firstNames.value(name, name); }

private:
    QHash<QString, QString> m_firstNames;
    QList<Monitor> m_known; // under their first names, as they were last
};
