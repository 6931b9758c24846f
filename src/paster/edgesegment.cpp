#include "paster/edgesegment.h"

#include <QRegion>

#include <algorithm>
#include <cstdlib>

namespace {

// The pieces that are left of a segment; each keeps the end that it shares with the gap.
QList<EdgeSegment> withoutPart(const EdgeSegment &segment, int first, int last)
{
    if (first >= segment.last || last <= segment.first)
        return {segment};
    QList<EdgeSegment> pieces;
    EdgeSegment before = segment;
    before.last = first;
    EdgeSegment behind = segment;
    behind.first = last;
    if (before.first < before.last)
        pieces << before;
    if (behind.first < behind.last)
        pieces << behind;
    return pieces;
}

// Cuts away where a window in front goes on beyond the edge.
QList<EdgeSegment> withoutCovered(const EdgeSegment &edge, const QRegion &covered)
{
    const int beyond = edge.leading ? edge.line - 1 : edge.line + 1;
    QList<EdgeSegment> parts{edge};
    for (const QRect &rect : covered) {
        const bool isHorizontal = edge.orientation == Qt::Horizontal;
        const int nearSide =
            isHorizontal ? (edge.leading ? rect.bottom() : rect.top()) : (edge.leading ? rect.right() : rect.left());
        if (nearSide != beyond)
            continue;
        QList<EdgeSegment> left;
        for (const EdgeSegment &part : std::as_const(parts))
            left += isHorizontal ? withoutPart(part, rect.left(), rect.right())
                                 : withoutPart(part, rect.top(), rect.bottom());
        parts = left;
    }
    return parts;
}

// One axis of the picture: where it begins, how long it is, and the nearest position found so far
struct Axis
{
    int first;
    int length;
    int distance; // to `best`
    int best = first;

    int distanceTo(int position) const { return std::abs(position - first); }
    void offer(int position)
    {
        if (distanceTo(position) < distance) {
            distance = distanceTo(position);
            best = position;
        }
    }
};

void snapTo(const EdgeSegment &edge, Axis &across, Axis &along, int threshold)
{
    const bool isBeside = along.length > 1 && edge.first - threshold < along.first + along.length - 1 &&
                          edge.last + threshold > along.first;
    const int behind = edge.leading ? edge.line : edge.line + 1; // the first pixel on the far side of the edge
    const int ends[] = {behind, behind - across.length};
    const bool isNear = std::any_of(std::begin(ends), std::end(ends),
                                    [&](int position) { return across.distanceTo(position) <= threshold; });
    if (!isBeside || !isNear)
        return;
    for (const int position : ends)
        across.offer(position);
    for (const int position : {edge.first, edge.first - along.length, edge.last + 1, edge.last - along.length + 1})
        along.offer(position);
}

} // namespace

QList<EdgeSegment> edgesOf(const QRect &rect)
{
    return {{Qt::Horizontal, rect.bottom(), rect.left(), rect.right(), false},
            {Qt::Horizontal, rect.top(), rect.left(), rect.right(), true},
            {Qt::Vertical, rect.left(), rect.top(), rect.bottom(), true},
            {Qt::Vertical, rect.right(), rect.top(), rect.bottom(), false}};
}

QList<EdgeSegment> visibleEdges(const QList<QRect> &windows, const QRect &desktop)
{
    QList<EdgeSegment> visible;
    QRegion inFront;
    for (const QRect &window : windows) {
        const QRect shown = window & desktop;
        if (shown.isEmpty())
            continue;
        const QRegion covered = inFront - shown;
        for (const EdgeSegment &edge : edgesOf(shown))
            visible += withoutCovered(edge, covered);
        inFront += shown;
    }
    return visible;
}

QPoint snapPosition(const QRect &image, const QList<QRect> &windows, const QList<QRect> &screens, int threshold)
{
    QRegion desktop;
    for (const QRect &screen : screens)
        desktop += screen;
    QList<EdgeSegment> edges = visibleEdges(windows, desktop.boundingRect());
    for (const QRect &screen : screens)
        edges += edgesOf(screen);

    Axis x{image.left(), image.width(), threshold};
    Axis y{image.top(), image.height(), threshold};
    for (const EdgeSegment &edge : std::as_const(edges)) {
        if (edge.orientation == Qt::Vertical)
            snapTo(edge, x, y, threshold);
        else
            snapTo(edge, y, x, threshold);
    }
    const QPoint position(x.best, y.best);
    return desktop.intersects(QRect(position, image.size())) ? position : image.topLeft();
}
