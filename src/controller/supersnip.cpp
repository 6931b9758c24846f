#include "controller/supersnip.h"

bool SuperSnipTrigger::tick(Held held, const QPoint &pointer)
{
    constexpr int restlessness = 3; // of a hand that lies on the mouse
    if (held == Held::Nothing) {
        *this = {};
        return false;
    }
    if (!m_start)
        m_start = pointer;
    if (m_isSpent)
        return false;
    const bool hasMoved = (pointer - *m_start).manhattanLength() > restlessness;
    m_isSpent = hasMoved || held == Held::MoreThanThem;
    return hasMoved && held == Held::Modifiers;
}
