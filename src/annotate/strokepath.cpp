#include "annotate/strokepath.h"

#include "settings/globals.h"

#include <QTimer>

#include <utility>
#include <vector>

namespace {

constexpr double damping = 0.48;
constexpr double leastSquaredMove = 1e-4;

double squaredLength(const QPointF &vector) { return QPointF::dotProduct(vector, vector); }

double squaredSegmentDistance(const QPointF &p, const QPointF &a, const QPointF &b)
{
    const QPointF segment = b - a;
    const double squared = squaredLength(segment);
    if (squared == 0)
        return squaredLength(p - a);
    const double t = qBound(0.0, QPointF::dotProduct(p - a, segment) / squared, 1.0);
    return squaredLength(p - (a + segment * t));
}

} // namespace

SmoothMousePath::SmoothMousePath() : m_inertia(5 / appDevicePixelRatio) {}

void SmoothMousePath::start(const QPointF &pos, int intervalMs)
{
    reset(pos);
    if (!m_catchUpTimer) {
        m_catchUpTimer = new QTimer(this);
        m_catchUpTimer->setSingleShot(true);
        connect(m_catchUpTimer, &QTimer::timeout, this, &SmoothMousePath::catchUp);
    }
    m_catchUpTimer->setInterval(intervalMs);
}

void SmoothMousePath::reset(const QPointF &pos)
{
    m_target = pos;
    m_position = pos;
    m_velocity = {};
    if (m_catchUpTimer)
        m_catchUpTimer->stop();
}

void SmoothMousePath::moveTo(const QPointF &pos)
{
    QList<QPointF> points = approach(m_reach); // to where the pointer was, before it leads elsewhere
    m_target = pos;
    if (m_catchUpTimer)
        m_catchUpTimer->start();
    if (step())
        points.append(m_position);
    if (!points.isEmpty())
        emit newPointsAvailable(points);
}

void SmoothMousePath::arrive()
{
    catchUp();
    if (m_position == m_target)
        return;
    m_position = m_target;
    emit newPointsAvailable({m_position});
}

void SmoothMousePath::setReach(double distance) { m_reach = distance; }

void SmoothMousePath::stop()
{
    if (m_catchUpTimer)
        m_catchUpTimer->deleteLater();
    m_catchUpTimer = nullptr;
    reset({});
}

bool SmoothMousePath::step()
{
    const QPointF distance = m_target - m_position;
    if (squaredLength(distance) < leastSquaredMove)
        return false;
    m_velocity += distance / m_inertia;
    if (squaredLength(m_velocity) < leastSquaredMove)
        return false;
    m_velocity *= 1 - damping;
    m_position += m_velocity;
    return true;
}

bool SmoothMousePath::isNearTarget(double distance) const
{
    return squaredLength(m_target - m_position) < distance * distance;
}

QList<QPointF> SmoothMousePath::approach(double distance)
{
    QList<QPointF> points;
    while (!isNearTarget(distance) && step())
        points.append(m_position);
    return points;
}

void SmoothMousePath::catchUp()
{
    const QList<QPointF> points = approach(2 * uiScale);
    m_velocity = {};
    if (!points.isEmpty())
        emit newPointsAvailable(points);
}

QList<QPointF> simplifyPolyline(const QList<QPointF> &points, double tolerance)
{
    if (points.size() < 3)
        return points;

    // Ramer-Douglas-Peucker: the point farthest from a span's chord splits the span, until none is too far.
    std::vector<bool> kept(size_t(points.size()), false);
    kept.front() = kept.back() = true;
    std::vector<std::pair<qsizetype, qsizetype>> spans{{0, points.size() - 1}};
    while (!spans.empty()) {
        const auto [first, last] = spans.back();
        spans.pop_back();
        double farthest = tolerance * tolerance;
        qsizetype split = -1;
        for (qsizetype i = first + 1; i < last; ++i) {
            const double distance = squaredSegmentDistance(points[i], points[first], points[last]);
            if (distance > farthest) {
                farthest = distance;
                split = i;
            }
        }
        if (split < 0)
            continue;
        kept[size_t(split)] = true;
        spans.emplace_back(first, split);
        spans.emplace_back(split, last);
    }

    QList<QPointF> result;
    for (qsizetype i = 0; i < points.size(); ++i) {
        if (kept[size_t(i)])
            result.append(points[i]);
    }
    return result;
}
