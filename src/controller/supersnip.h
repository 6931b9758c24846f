#pragma once

#include <QPoint>
#include <optional>

// Held modifier keys are mostly the beginning of a hotkey. They are meant to start a capture when the pointer moves
// while nothing else is held.
class SuperSnipTrigger
{
public:
    enum class Held { Nothing, Modifiers, MoreThanThem };
    bool tick(Held held, const QPoint &pointer); // true when a capture is to start: once until all is released

private:
    std::optional<QPoint> m_start;
    bool m_isSpent = false;
};
