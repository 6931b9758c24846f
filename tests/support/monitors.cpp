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

bool setResolutionOfTexts(int dpi)
{
    QProcess xrdb;
    xrdb.start("xrdb", {"-merge", "-nocpp"});
    xrdb.write(QString("Xft.dpi: %1\n").arg(dpi).toLatin1());
    xrdb.closeWriteChannel();
    return xrdb.waitForFinished() && xrdb.exitCode() == 0;
}

bool setScreenSize(int width, int height)
{
    const QString mode = QString("%1x%2").arg(width).arg(height);
    const QString w = QString::number(width);
    const QString h = QString::number(height);
    const auto xrandr = [](const QStringList &arguments) {
        QProcess process;
        process.start("xrandr", arguments);
        return process.waitForFinished() && process.exitCode() == 0;
    };
    xrandr({"--newmode", mode, "60", w, w, w, w, h, h, h, h}); // there may be one already
    xrandr({"--addmode", "screen", mode});
    return xrandr({"--output", "screen", "--mode", mode});
}
