#include "monitors.h"

#include <QProcess>

static bool addMonitor(const QString &name, int x, int width, int height, const QString &output)
{
    const QString geometry = QString("%1/%1x%2/%2+%3+0").arg(width).arg(height).arg(x);
    return QProcess::execute("xrandr", {"--setmonitor", name, geometry, output}) == 0;
}

bool splitIntoTwoMonitors(int leftWidth, int rightWidth, int height)
{
    return addMonitor("left", 0, leftWidth, height, "screen") &&
           addMonitor("right", leftWidth, rightWidth, height, "none");
}
