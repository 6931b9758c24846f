#pragma once

#include <QList>
#include <QRect>

// A part of the edge of a rectangle, in inclusive pixels.
struct EdgeSegment
{
    Qt::Orientation orientation = Qt::Horizontal;
    int line = 0;  // y of a horizontal segment, x of a vertical one
    int first = 0; // the ends along it
    int last = 0;
    bool leading = false; // the top or left edge

    bool operator==(const EdgeSegment &) const = default;
};

QList<EdgeSegment> edgesOf(const QRect &rect);

// The parts of the windows' edges that can be seen. The topmost window comes first.
QList<EdgeSegment> visibleEdges(const QList<QRect> &windows, const QRect &desktop);

// Where a picture belongs after a move that ended close to edges of windows or screens: flush with one or right beside
// it, and lined up with its end. The picture's own position when nothing is nearer than the threshold.
QPoint snapPosition(const QRect &image, const QList<QRect> &windows, const QList<QRect> &screens, int threshold);
