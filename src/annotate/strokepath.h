#pragma once

#include <QList>
#include <QObject>
#include <QPointF>

#include <limits>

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
    void arrive(); // the path ends where the pointer is
    void stop();
    void setReach(double distance); // how far it may pass the places where the pointer turned

signals:
    void newPointsAvailable(const QList<QPointF> &points);

public slots:
    void catchUp();

private:
    bool step();
    bool isNearTarget(double distance) const;
    QList<QPointF> approach(double distance);

    double m_inertia;
    double m_reach = std::numeric_limits<double>::infinity();
    QPointF m_target;
    QPointF m_position;
    QPointF m_velocity;
    QTimer *m_catchUpTimer = nullptr;
};

// Drops the points that lie no further than the tolerance from the line between the others.
QList<QPointF> simplifyPolyline(const QList<QPointF> &points, double tolerance);
