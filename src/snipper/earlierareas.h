#pragma once

#include <QList>
#include <QRect>

// The areas of earlier outputs, and the place among them that a capture has stepped to.
class EarlierAreas
{
public:
    uint maximum = 1;
    bool loops = false; // from one end to the other

    void startStepping(); // behind the newest one
    void stopStepping() { m_index = -1; }
    bool isStepping() const { return m_index >= 0; }
    QRect previous(); // invalid at the end
    QRect next();

    void remember(const QRect &area);
    const QList<QRect> &all() const { return m_areas; } // the newest last
    void setAll(const QList<QRect> &areas) { m_areas = areas; }

private:
    QRect stepTo(qsizetype index);
    void maintainLastAreas();

    QList<QRect> m_areas;
    qsizetype m_index = -1;
};
