#pragma once

#include "settings/globals.h"

#include <QByteArray>
#include <QHash>
#include <QList>
#include <QRect>
#include <QSet>
#include <QWidget>

// What window detection asks a pinned image window.
struct PinnedWindow
{
    virtual ~PinnedWindow() = default;
    virtual QRect imageGlobalRect() const = 0;
    virtual QList<QRect> detectionRects() const = 0;
    static int shadowMargin() { return scaled(12); }
};

// What window detection needs to know of this process and its screens. The GUI thread takes it, so that the
// detection thread never touches a window or a screen.
struct WindowSnapshot
{
    struct Screen
    {
        QRect geometry;
        QRect availableGeometry;
    };
    struct Pinned
    {
        QRect imageRect;
        QList<QRect> detectionRects;
    };

    QByteArray displayName; // of the X server; empty without one
    QList<Screen> screens;  // the primary one first
    QRect virtualGeometry;
    double devicePixelRatio = 1.0;
    int shadowMargin = 0;
    QHash<WId, Pinned> pinnedWindows;
    QSet<WId> hiddenWindows; // of this process; what comes up later belongs to the capture

    static WindowSnapshot take();
    const Screen *screenNearestTo(const QPoint &pos) const; // null without screens
};
