#pragma once

#include <QList>
#include <QObject>
#include <QSet>

class NumberPaintItem;

struct NumberGroup
{
    QSet<NumberPaintItem *> items;
    int start = 1; // first number
};

// Gives the numbered markers of a scene their numbers, in groups that each count
// on their own. A group's id is its index; groups are not removed. Owned by the scene.
class NumberCounter : public QObject
{
    Q_OBJECT

public:
    NumberCounter();

    int groupCount() const { return int(m_groups.size()); }
    bool isValidGroup(int id) const;
    int groupStart(int id) const;
    int groupSize(int id) const;
    int nextNumber(int id) const;
    int currentGroupId() const { return m_currentGroupId; }
    int effectiveGroupId() const; // the group that a new marker joins
    void setCurrentGroupId(int id);
    void beginBatch(); // changes of the current group wait until endBatch()
    void endBatch();
    void dropEmptyCurrentGroup();
    NumberPaintItem *representativeItem(int id) const;
    void reset(); // back to one empty group

    void addItem(NumberPaintItem *marker);
    void removeItem(NumberPaintItem *marker);
    void increase(NumberPaintItem *marker);
    void decrease(NumberPaintItem *marker);
    void adjustNumber(NumberPaintItem *marker, int value, int start);
    void moveToGroup(NumberPaintItem *marker, int id, int start);

signals:
    void numbersAdjusted();
    void currentGroupIdChanged(int newGroupId);

private:
    void setGroupStart(int id, int start);
    void recomputeStart(int id);
    void renumber(NumberPaintItem *marker);
    void putIntoGroup(NumberPaintItem *marker, int id);
    void takeFromGroup(NumberPaintItem *marker);

    QList<NumberGroup> m_groups;
    int m_currentGroupId = -1;
    bool m_batching = false;
    int m_pendingGroupId = -1;
};
