/*
 * Keeps the markers of a group numbered without gaps from the group's start. A marker carries its
 * own number and group id while the group holds the set of markers and the start, so both sides
 * have to change together. Removal leaves number and id on the marker, and addItem() uses them to
 * put it back where it was. New markers join the effective group, which falls back to an earlier
 * choice when no valid current group is set.
 */
#include "annotate/numbercounter.h"

#include "annotate/numberpaintitem.h"

#include <algorithm>

namespace {

// Highest id that moveToGroup() accepts, which bounds how far it can grow the list of groups.
constexpr int maxGroupId = 255;

}

NumberCounter::NumberCounter() : m_groups(1) {}

void NumberCounter::reset()
{
    m_groups = QList<NumberGroup>(1);
    m_currentGroupId = -1;
    m_pendingGroupId = -1;
}

// Groups

bool NumberCounter::isValidGroup(int id) const { return id >= 0 && id < m_groups.size(); }

int NumberCounter::groupStart(int id) const { return isValidGroup(id) ? m_groups[id].start : 1; }

void NumberCounter::setGroupStart(int id, int start)
{
    // A start of 0 or less leaves the old one in place; moveToGroup() gets -1 when a restart is
    // done.
    if (isValidGroup(id) && start > 0)
        m_groups[id].start = start;
}

int NumberCounter::groupSize(int id) const { return isValidGroup(id) ? int(m_groups[id].items.size()) : 0; }

int NumberCounter::nextNumber(int id) const { return groupStart(id) + groupSize(id); }

int NumberCounter::effectiveGroupId() const
{
    if (isValidGroup(m_currentGroupId))
        return m_currentGroupId;
    // With group sizes 2, 3, 0 the result is 1. Group 0 needs no test, being the fallback.
    for (int id = groupCount() - 1; id > 0; --id) {
        if (groupSize(id) > 0)
            return id;
    }
    return 0;
}

void NumberCounter::setCurrentGroupId(int id) { (m_batching ? m_pendingGroupId : m_currentGroupId) = id; }

void NumberCounter::beginBatch()
{
    if (m_batching)
        return;
    // Copied first, so a batch in which no group is set ends with the current one unchanged.
    m_pendingGroupId = m_currentGroupId;
    m_batching = true;
}

void NumberCounter::endBatch()
{
    if (!m_batching)
        return;
    m_batching = false;
    m_currentGroupId = m_pendingGroupId;
}

void NumberCounter::dropEmptyCurrentGroup()
{
    if (!isValidGroup(m_currentGroupId) || groupSize(m_currentGroupId) > 0)
        return;
    // At this point it is the empty group itself. If that is group 0 and no other group has
    // markers, it stays effective and no signal is sent.
    const int former = effectiveGroupId();
    if (m_pendingGroupId == m_currentGroupId)
        m_pendingGroupId = -1; // or a batch would end with the dropped one
    m_currentGroupId = -1;
    if (effectiveGroupId() != former)
        emit currentGroupIdChanged(effectiveGroupId());
}

NumberPaintItem *NumberCounter::representativeItem(int id) const
{
    if (!isValidGroup(id))
        return nullptr;
    const QSet<NumberPaintItem *> &items = m_groups[id].items;
    return items.isEmpty() ? nullptr : *items.cbegin();
}

void NumberCounter::recomputeStart(int id)
{
    const QSet<NumberPaintItem *> &items = m_groups[id].items;
    const auto smallest =
        std::min_element(items.cbegin(), items.cend(),
                         [](const NumberPaintItem *a, const NumberPaintItem *b) { return a->number() < b->number(); });
    setGroupStart(id, smallest == items.cend() ? 1 : (*smallest)->number());
}

void NumberCounter::putIntoGroup(NumberPaintItem *marker, int id)
{
    m_groups[id].items.insert(marker);
    marker->setGroupId(id);
}

// Closes the gap that the marker leaves.
void NumberCounter::takeFromGroup(NumberPaintItem *marker)
{
    const int id = marker->groupId();
    m_groups[id].items.remove(marker);
    // When 2 leaves 1, 2, 3, the 3 becomes 2. The leaving marker keeps its number and group id,
    // which addItem() needs to bring it back.
    for (NumberPaintItem *other : std::as_const(m_groups[id].items)) {
        if (other->number() > marker->number())
            other->setNumber(other->number() - 1);
    }
    recomputeStart(id);
}

// Markers

void NumberCounter::addItem(NumberPaintItem *marker)
{
    if (!marker)
        return;
    if (marker->number() <= 0 || !isValidGroup(marker->groupId())) {
        const int id = effectiveGroupId();
        // nextNumber() counts the markers present, so it has to be asked before this one is in the
        // set.
        marker->setNumber(nextNumber(id));
        putIntoGroup(marker, id);
        return;
    }
    // Brought back: the others make room for it again.
    putIntoGroup(marker, marker->groupId());
    recomputeStart(marker->groupId());
    // A 2 that returns to 1, 2 stays 2 and the other 2 becomes 3, whichever of the equal numbers
    // is sorted first.
    renumber(marker);
}

void NumberCounter::removeItem(NumberPaintItem *marker)
{
    if (!marker || !isValidGroup(marker->groupId()))
        return;
    takeFromGroup(marker);
    emit numbersAdjusted();
}

void NumberCounter::increase(NumberPaintItem *marker)
{
    if (marker)
        adjustNumber(marker, marker->number() + 1, -1);
}

void NumberCounter::decrease(NumberPaintItem *marker)
{
    if (marker)
        adjustNumber(marker, marker->number() - 1, -1);
}

// A lone marker counts freely and takes its group along; in a larger group the
// marker changes places with its neighbour.
void NumberCounter::adjustNumber(NumberPaintItem *marker, int value, int start)
{
    if (!marker || !marker->scene())
        return;
    const int formerGroup = effectiveGroupId();
    const int id = marker->groupId();
    const int former = marker->number();
    if (start <= 0) {
        start = groupStart(id);
        // Without a given start the value is limited: a lone 5 can become 6, but in a group of 1
        // to 3 the count ends at 3. Undo passes the former start and skips the limit.
        const int last = groupSize(id) > 1 ? start + groupSize(id) - 1 : start + 1;
        value = qMax(1, qMin(value, last));
    }
    if (value == former)
        return;
    // When the first of 3, 4 goes down to 2, the start becomes 2 and the other marker 3.
    setGroupStart(id, groupSize(id) < 2 ? value : std::min(start, value));
    marker->setNumber(value);
    renumber(marker);
    if (effectiveGroupId() != formerGroup)
        emit currentGroupIdChanged(effectiveGroupId());
}

void NumberCounter::moveToGroup(NumberPaintItem *marker, int id, int start)
{
    if (!marker || !marker->scene() || marker->groupId() == id || id < 0 || id > maxGroupId)
        return;
    // Needs the marker's old number and id, so it comes before either is set.
    if (isValidGroup(marker->groupId()))
        takeFromGroup(marker);
    if (isValidGroup(id)) {
        // A group left empty has its start back at 1, so undo hands in the former one: with 5, a
        // lone marker becomes 5 again.
        setGroupStart(id, start);
        marker->setNumber(nextNumber(id));
    } else {
        m_groups.resize(id + 1);
        marker->setNumber(1);
    }
    putIntoGroup(marker, id);
    setCurrentGroupId(id);
    renumber(marker);
}

// Numbers the marker's group from its start on; the marker itself keeps its number.
void NumberCounter::renumber(NumberPaintItem *marker)
{
    const NumberGroup &group = m_groups[marker->groupId()];
    QList<NumberPaintItem *> markers(group.items.cbegin(), group.items.cend());
    std::sort(markers.begin(), markers.end(),
              [](const NumberPaintItem *a, const NumberPaintItem *b) { return a->number() < b->number(); });

    int next = group.start;
    for (NumberPaintItem *other : std::as_const(markers)) {
        // The marker's number is left out for the others. After a move from 2 to 3 with start 1,
        // the others, at 1 and 3, get 1 and 2.
        if (next == marker->number())
            ++next;
        if (other != marker)
            other->setNumber(next++);
    }
    emit numbersAdjusted();
}
