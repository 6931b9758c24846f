/*
 * Keeps past areas, the newest last, and an index by which previous() and next() walk them;
 * startStepping() puts it one past the end, so the first previous() returns the newest.
 */
#include "snipper/earlierareas.h"

void EarlierAreas::startStepping()
{
    maintainLastAreas();
    m_index = m_areas.size();
}

QRect EarlierAreas::previous()
{
    if (m_index >= 1 && m_index <= m_areas.size())
        return stepTo(m_index - 1);
    // Looping needs two areas; with fewer the result is an invalid rectangle.
    return loops && m_areas.size() >= 2 ? stepTo(m_areas.size() - 1) : QRect();
}

QRect EarlierAreas::next()
{
    if (m_index >= 0 && m_index < m_areas.size() - 1)
        return stepTo(m_index + 1);
    return loops && m_areas.size() >= 2 ? stepTo(0) : QRect();
}

QRect EarlierAreas::stepTo(qsizetype index)
{
    m_index = index;
    return m_areas.at(index);
}

void EarlierAreas::remember(const QRect &area)
{
    if (!m_areas.isEmpty() && m_areas.constLast() == area)
        return;
    m_areas.append(area);
    maintainLastAreas();
}

// The setting may have changed since.
void EarlierAreas::maintainLastAreas()
{
    while (m_areas.size() > qsizetype(maximum))
        m_areas.removeFirst();
}
