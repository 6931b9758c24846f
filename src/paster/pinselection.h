#pragma once

#include <QHash>
#include <QList>
#include <QPoint>

#include <functional>

class Paster;

// The selected pinned windows, and whom an operation on a window reaches. Windows tell it themselves when they are
// selected; Paster::selectedWindows is the only one.
class PinSelection
{
public:
    bool isEmpty() const { return m_windows.isEmpty(); }
    int size() const { return int(m_windows.size()); }
    bool contains(const Paster *window) const { return m_windows.contains(const_cast<Paster *>(window)); }
    QList<Paster *> windows() const; // by stacking, the lowest first
    void setSelected(Paster *window, bool selected);

    // The bulk rule: with a selection an operation reaches the other selected windows first, then the window itself
    // when it is selected. Without one it reaches the window alone.
    QList<Paster *> reachedFrom(Paster *window) const;
    void apply(Paster *from, const std::function<void(Paster *)> &change) const;

    // A drag of one selected window takes the others along.
    void beginMove();
    void follow(const Paster *leader); // puts them where the leader has been moved to

private:
    QList<Paster *> m_windows;
    QHash<const Paster *, QPoint> m_moveStarts;
};
