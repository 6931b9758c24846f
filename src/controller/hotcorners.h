#pragma once

#include <QList>
#include <QPoint>
#include <QRect>
#include <optional>

enum class ScreenCorner { TopLeft = 0, TopRight = 1, BottomLeft = 2, BottomRight = 3 };

// The corner in which the point lies. The squares are those of hotCornerRects(): four for each screen, of which only
// the half at the screen's corner counts.
std::optional<ScreenCorner> cornerAt(const QPoint &point, const QList<QRect> &squares);

// Counts how long the pointer rests in a corner, so that a corner fires once for each visit.
class CornerDwell
{
public:
    bool tick(bool isInCorner, int triggerDelayMs); // true when the corner is to fire now
    void skipVisit();                               // a pointer that is in a corner already must leave it first
    bool isAtRest() const { return m_dwellMs == 0 && !m_hasFired; } // a tick outside the corners changes nothing

private:
    int m_dwellMs = 0;
    bool m_hasFired = false;
};
