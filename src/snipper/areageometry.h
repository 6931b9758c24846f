#pragma once

#include "utils/images/anchor.h"

#include <QList>
#include <QPoint>
#include <QRect>
#include <QSize>

#include <optional>

// How the selected area answers to the mouse and the keys. Everything is in global coordinates; the desktop holds
// all areas.

// Between two points in any order. QRect::normalized() would move the edges by a pixel.
QRect spannedArea(const QPoint &a, const QPoint &b);

// The edges that go along with the handle.
Qt::Edges edgesOfHandle(AnchorPos handle);

// An area or one of its handles on the way to the cursor.
struct AreaDrag
{
    AnchorPos handle = AnchorPos::Inside;
    QRect start; // the area when the drag began, valid
    QPoint press;
    QPoint cursor;
    double ratio = 0;        // width / height to keep, 0 for none
    bool isCentered = false; // the opposite side moves the other way
};
QRect resizedByDrag(const AreaDrag &drag, const QRect &desktop);

// How far the area goes along with the cursor; with one axis only the longer way counts.
QPoint moveOffset(const QPoint &press, const QPoint &cursor, bool oneAxis);

// From a point near the handle to the handle itself; (0, 0) for anything but the eight handles.
QPoint offsetToHandle(const QRect &area, AnchorPos handle, const QPoint &point);

// Every side moves outwards by the steps, inwards for negative ones. An area that is too small for that stays.
QRect grownOnAllSides(const QRect &area, int steps, double ratio, const QRect &desktop);

// An arrow key moves one edge by a pixel its way: the edge on its side outwards, or the opposite one inwards.
// The area stays where there is no room for that.
QRect stretchedByArrow(const QRect &area, Qt::Key arrow, bool outwards, double ratio, const QRect &desktop);

// The area with another position or size, or both, as entered by the user.
QRect placedArea(const QRect &area, const std::optional<QPoint> &topLeft, const std::optional<QSize> &size,
                 const QRect &desktop);

// The centre of a dialog of that size over the middle of the area: on the screen where it is nearest to the cursor.
QPoint dialogCenterOver(const QRect &area, const QSize &size, const QList<QRect> &screens, const QPoint &cursor);
