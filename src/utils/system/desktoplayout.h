#pragma once

#include "utils/system/monitornames.h"

#include <QObject>
#include <QTimer>

class QScreen;

// What lies where on the desktop, and how large: its monitors, and the resolution that texts and with them the
// program's windows are drawn for.
struct ScreenLayout
{
    static ScreenLayout current();
    const Monitor *find(const QString &name) const;      // null when there is none of that name
    const Monitor *nearestTo(const QPoint &point) const; // null without monitors

    QList<Monitor> monitors;
    double dpi = 96;

    bool operator==(const ScreenLayout &) const = default;
};

// Tells of each change of the desktop's layout once it has settled: desktops take several steps, and don't say which is
// the last one. By then the sizes of settings/globals.h and the fonts of all widgets are those of the new layout.
class DesktopLayout : public QObject
{
    Q_OBJECT

public:
    static DesktopLayout *instance();

    const ScreenLayout &layout() const { return m_layout; } // the last one that has settled
    bool isChanging() const { return m_isChanging; }
    void expectMore(); // something that belongs to a change may be under way, such as a window that the desktop moves

signals:
    void screensChanging(); // at each step
    void scaleChanged();    // whatever was made for the former one is outdated
    // Both are the same when a change was taken back, though windows may have been moved by it.
    void changed(const ScreenLayout &former, const ScreenLayout &present);
    void rested(); // after expectMore() without any change

private:
    explicit DesktopLayout(QObject *parent);
    ScreenLayout currentLayout();
    void watch(const QScreen *screen);
    void noticeChange();
    void settle();

    MonitorNames m_names;
    ScreenLayout m_layout = currentLayout();
    bool m_isChanging = false;
    QTimer m_rest;
};
