/*
 * Keeps the selected windows in the order of their selection and spreads operations and drags over
 * them. A drag needs beginMove() before the leader moves, since follow() measures from the
 * positions noted there.
 */
#include "paster/pinselection.h"

#include "paster/paster.h"

#include <algorithm>

QList<Paster *> PinSelection::windows() const
{
    QList<Paster *> sorted = m_windows;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [](const Paster *a, const Paster *b) { return a->zOrder() < b->zOrder(); });
    return sorted;
}

void PinSelection::setSelected(Paster *window, bool selected)
{
    // Removing first prevents duplicates. Without its start, a window reselected during a drag
    // stays put until the next beginMove().
    m_windows.removeOne(window);
    m_moveStarts.remove(window);
    if (selected)
        m_windows << window;
}

QList<Paster *> PinSelection::reachedFrom(Paster *window) const
{
    if (isEmpty())
        return {window};
    QList<Paster *> reached = windows();
    if (reached.removeOne(window))
        reached << window;
    return reached;
}

// The change may alter the selection.
void PinSelection::apply(Paster *from, const std::function<void(Paster *)> &change) const
{
    const QList<Paster *> reached = reachedFrom(from);
    for (Paster *window : reached)
        change(window);
}

void PinSelection::beginMove()
{
    m_moveStarts.clear();
    for (const Paster *window : std::as_const(m_windows))
        m_moveStarts.insert(window, window->pos());
}

void PinSelection::follow(const Paster *leader)
{
    const auto start = m_moveStarts.constFind(leader);
    if (start == m_moveStarts.constEnd())
        return;
    // Measured from the start, so repeated calls don't add up: a leader going from (10, 10) to
    // (15, 30) puts a window begun at (100, 50) at (105, 70).
    const QPoint offset = leader->pos() - *start;
    for (Paster *window : std::as_const(m_windows)) {
        if (window != leader && m_moveStarts.contains(window))
            window->move(m_moveStarts.value(window) + offset);
    }
}
