#include "annotate/strokecache.h"

#include "annotate/devicelayer.h"
#include "annotate/paintitem.h"

#include <QPainter>

#include <cmath>

namespace {

constexpr int tileSize = 32;
constexpr qsizetype tileBytes = qsizetype(tileSize) * tileSize * 4;
constexpr qsizetype maxTileCount = 128 * 1024 * 1024 / tileBytes; // of all strokes
constexpr int idleTime = 1000;                                    // ms after which a picture may go

qsizetype tileCount = 0;
QList<StrokeCache *> caches; // that hold a picture, the least recently painted first

int tileIndex(double position) { return int(std::floor(position / tileSize)); }

QRect tilesIn(const QRectF &pixels)
{
    return QRect(QPoint(tileIndex(pixels.left()), tileIndex(pixels.top())),
                 QPoint(tileIndex(pixels.right()), tileIndex(pixels.bottom())));
}

// Whether a line of some width comes near a tile that its bounds touch
bool meetsTile(const QPointF &from, const QPointF &to, double halfWidth, const QPoint &tile)
{
    const QPointF line = to - from;
    const double length = std::hypot(line.x(), line.y());
    if (length <= tileSize)
        return true;
    const QPointF toCenter = QPointF(tile.x() + 0.5, tile.y() + 0.5) * tileSize - from;
    const double distance = std::abs(line.x() * toCenter.y() - line.y() * toCenter.x()) / length;
    constexpr double tileReach = 0.71 * tileSize; // half the diagonal
    return distance <= halfWidth + tileReach;
}

// Splits the way to the device into whole pixels and the rest, which decides how edges are smoothed.
QPoint takeWholePixels(QTransform &transform)
{
    constexpr double steps = 16;
    const double x = std::round(transform.dx() * steps) / steps;
    const double y = std::round(transform.dy() * steps) / steps;
    const QPoint whole(int(std::floor(x)), int(std::floor(y)));
    transform.setMatrix(transform.m11(), transform.m12(), 0, transform.m21(), transform.m22(), 0, x - whole.x(),
                        y - whole.y(), 1);
    return whole;
}

} // namespace

bool StrokeCache::Key::operator==(const Key &other) const
{
    return qFuzzyCompare(transform, other.transform) && pen == other.pen;
}

StrokeCache::~StrokeCache() { clear(); }

void StrokeCache::clear()
{
    tileCount -= m_tiles.size();
    m_tiles.clear();
    m_drawnCount = 0;
    caches.removeOne(this);
}

// Pictures that are on screen stay: else strokes that don't all fit would push each other out at every paint.
bool StrokeCache::takeRoom()
{
    while (tileCount >= maxTileCount && !caches.isEmpty() && caches.first()->m_lastUse.hasExpired(idleTime))
        caches.first()->clear();
    return m_isGrowing || tileCount < maxTileCount;
}

qsizetype StrokeCache::draw(QPainter *painter, const QRectF &area, const QList<QPointF> &points, qsizetype count,
                            const QPen &pen)
{
    Key key{painter->combinedTransform(), pen};
    if (!key.transform.isAffine())
        return 0;
    const QPoint origin = takeWholePixels(key.transform);
    if (m_drawnCount == 0 || !(key == m_key)) {
        const bool isWantedAgain = key == m_wantedKey;
        m_wantedKey = key;
        if (!isWantedAgain || !takeRoom())
            return 0;
        clear();
        m_key = key;
    }
    m_wantedKey = m_key;

    caches.removeOne(this);
    caches.append(this);
    m_lastUse.start();
    constexpr qsizetype batch = 64;
    if (count - m_drawnCount >= batch || (!m_isGrowing && count > m_drawnCount)) {
        drawTiles(points, qMax<qsizetype>(m_drawnCount - 1, 0), count);
        m_drawnCount = count;
    }

    painter->save();
    usePixelCoordinates(painter);
    const QRect exposed = tilesIn(m_key.transform.mapRect(area));
    const auto drawTileAt = [&](const QPoint &tile, const QImage &image) {
        painter->drawImage(origin + tile * tileSize, image);
    };
    if (qint64(exposed.width()) * exposed.height() < m_tiles.size()) {
        for (int y = exposed.top(); y <= exposed.bottom(); ++y) {
            for (int x = exposed.left(); x <= exposed.right(); ++x) {
                const auto tile = m_tiles.constFind(QPoint(x, y));
                if (tile != m_tiles.cend())
                    drawTileAt(tile.key(), *tile);
            }
        }
    } else {
        for (auto tile = m_tiles.cbegin(); tile != m_tiles.cend(); ++tile) {
            if (exposed.contains(tile.key()))
                drawTileAt(tile.key(), *tile);
        }
    }
    painter->restore();
    return m_drawnCount;
}

void StrokeCache::drawTiles(const QList<QPointF> &points, qsizetype first, qsizetype count)
{
    // Which parts of the line pass through each tile, as the points at their ends
    QHash<QPoint, QList<std::pair<qsizetype, qsizetype>>> runs;
    const double scale = std::sqrt(std::abs(m_key.transform.determinant()));
    const double margin = m_key.pen.widthF() * scale / 2 + 1;
    for (qsizetype i = first; i + 1 < count; ++i) {
        const QPointF from = m_key.transform.map(points[i]);
        const QPointF to = m_key.transform.map(points[i + 1]);
        const QRect tiles = tilesIn(QRectF(from, to).normalized().adjusted(-margin, -margin, margin, margin));
        for (int y = tiles.top(); y <= tiles.bottom(); ++y) {
            for (int x = tiles.left(); x <= tiles.right(); ++x) {
                if (!meetsTile(from, to, margin, QPoint(x, y)))
                    continue;
                auto &tileRuns = runs[QPoint(x, y)];
                if (!tileRuns.isEmpty() && tileRuns.last().second == i)
                    tileRuns.last().second = i + 1;
                else
                    tileRuns.append({i, i + 1});
            }
        }
    }
    for (auto tile = runs.cbegin(); tile != runs.cend(); ++tile)
        drawTile(tile.key(), *tile, points);
}

void StrokeCache::drawTile(const QPoint &tile, const QList<std::pair<qsizetype, qsizetype>> &runs,
                           const QList<QPointF> &points)
{
    QImage &image = m_tiles[tile];
    if (image.isNull()) {
        image = QImage(tileSize, tileSize, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        ++tileCount;
    }
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setCompositionMode(QPainter::CompositionMode_Source); // translucent parts don't add up
    painter.setWorldTransform(m_key.transform * QTransform::fromTranslate(-tile.x() * tileSize, -tile.y() * tileSize));
    for (const auto &[first, last] : runs) {
        QPainterPath line;
        line.addPolygon(points.mid(first, last - first + 1));
        strokeShape(&painter, line, m_key.pen);
    }
}
