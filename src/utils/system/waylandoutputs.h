#pragma once

#include <QList>
#include <QSize>
#include <QString>

// A monitor as a Wayland desktop describes it to its own programs
struct WaylandOutput
{
    QString name; // of the connector; older desktops don't tell it
    QSize pixels; // that it has, whatever the scale
};

QList<WaylandOutput> waylandOutputs(); // the earliest first; empty without such a desktop
