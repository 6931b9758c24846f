#pragma once

#include <QList>
#include <QObject>
#include <QPointF>

class QTimer;

// Follows the pointer like a weight on a spring and so smooths what is drawn by hand.
// Each freehand stroke owns one.
class SmoothMousePath : public QObject
{
    Q_OBJECT

public:
    SmoothMousePath();

    void start(const QPointF &pos, int intervalMs); // a rest of that length lets it catch up
    void reset(const QPointF &pos);
    void moveTo(const QPointF &pos);
    void stop();

signals:
    void newPointsAvailable(const QList<QPointF> &points);

public slots:
    void catchUp();

private:
    bool step();
    bool isNearTarget() const;

    double m_inertia;
    QPointF m_target;
    QPointF m_position;
    QPointF m_velocity;
    QTimer *m_catchUpTimer = nullptr;
};

// Drops the points that lie no further than the tolerance from the line between the others.
QList<QPointF> simplifyPolyline(const QList<QPointF> &points, double tolerance);
