#pragma once

#include <QList>
#include <QStringList>

// A group of pinned windows. In the history header its members stand in the order id, title, pasterCount.
struct ImageGroup
{
    QString id; // the name of its folder
    int pasterCount = 0;
    QString title; // empty: the default title is shown

    bool operator==(const ImageGroup &) const = default;
};

// The image groups in the order in which they are shown, with the current one. Every id is one plain folder name and
// stands for one group only; an index beyond the list does nothing.
class GroupList
{
public:
    GroupList() = default;
    GroupList(const QList<ImageGroup> &groups, int current, const QString &previousId); // as a file tells them

    const QList<ImageGroup> &groups() const { return m_groups; }
    int size() const { return int(m_groups.size()); }
    bool contains(int index) const { return index >= 0 && index < size(); }
    int indexOf(const QString &id) const; // -1 when there is none

    int current() const { return m_current; } // -1 before one was chosen
    QString currentId() const { return idAt(m_current); }
    QString previousId() const { return m_previousId; } // empty when there is none
    void setCurrent(int index);

    int append(const ImageGroup &group);  // its index, or -1: the id can't be used
    void remove(int index);               // in place of the current group comes the previous one, else the first
    bool reorder(const QStringList &ids); // false when the order stays; groups that aren't named come last
    void setTitle(int index, const QString &title);
    void setPasterCount(int index, int count);

    bool operator==(const GroupList &) const = default;

private:
    QString idAt(int index) const { return contains(index) ? m_groups.at(index).id : QString(); }

    QList<ImageGroup> m_groups;
    int m_current = -1;
    QString m_previousId;
};
