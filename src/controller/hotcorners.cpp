/*
 * Finds the screen corner a point lies in and decides when a resting pointer fires it. CornerDwell
 * adds up time tick by tick, fires once, then stays spent until a tick reports the pointer
 * outside.
 */
#include "controller/hotcorners.h"

namespace {

constexpr int cornerCount = 4;
constexpr int msPerTick = 125; // whatever the timer's interval is

int squaredDistance(const QPoint &a, const QPoint &b)
{
    const QPoint difference = a - b;
    return QPoint::dotProduct(difference, difference);
}

QPoint vertexAt(const QRect &square, ScreenCorner corner)
{
    switch (corner) {
    case ScreenCorner::TopLeft:
        return square.topLeft();
    case ScreenCorner::TopRight:
        return square.topRight();
    case ScreenCorner::BottomLeft:
        return square.bottomLeft();
    case ScreenCorner::BottomRight:
        break;
    }
    return square.bottomRight();
}

// Relies on the enum's numbering: TopRight (1) gives 4 - 1 - 1 = 2, BottomLeft.
ScreenCorner opposite(ScreenCorner corner) { return ScreenCorner(cornerCount - 1 - int(corner)); }

} // namespace

std::optional<ScreenCorner> cornerAt(const QPoint &point, const QList<QRect> &squares)
{
    for (int i = 0; i < squares.size(); ++i) {
        const QRect &square = squares.at(i);
        const auto corner = ScreenCorner(i % cornerCount);
        // A point on the diagonal is equally far from both vertices and still counts.
        if (square.contains(point) && squaredDistance(point, vertexAt(square, opposite(corner))) >=
                                          squaredDistance(point, vertexAt(square, corner)))
            return corner;
    }
    return std::nullopt;
}

// With a delay of 300 ms, three ticks raise the dwell to 375 and the fourth fires.
bool CornerDwell::tick(bool isInCorner, int triggerDelayMs)
{
    // Staying after a shot keeps the flag set; the first tick outside clears it.
    if (m_hasFired || !isInCorner) {
        m_dwellMs = 0;
        m_hasFired = isInCorner;
        return false;
    }
    if (m_dwellMs < triggerDelayMs) {
        m_dwellMs += msPerTick;
        return false;
    }
    m_dwellMs = 0;
    m_hasFired = true; // before the command runs: a dialog of it may keep the pointer here for long
    return true;
}

void CornerDwell::skipVisit()
{
    m_dwellMs = 0;
    m_hasFired = true;
}
