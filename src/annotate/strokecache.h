#pragma once

#include <QElapsedTimer>
#include <QHash>
#include <QImage>
#include <QPen>
#include <QPoint>
#include <QTransform>

class QPainter;

// Keeps a long stroke as it is on screen, so that drawing on costs only what is new and
// painting only what is exposed. The picture is kept in tiles, for strokes are thin. All
// strokes share one budget of memory; what has no room is drawn from its points.
class StrokeCache
{
public:
    StrokeCache() = default;
    ~StrokeCache();
    Q_DISABLE_COPY_MOVE(StrokeCache)

    // Draws the line through the first `count` points, or through fewer, and returns their number. The picture
    // is made when it is wanted for the second time, and grows by many points at once: edges that are smoothed
    // again and again lose their smoothness.
    qsizetype draw(QPainter *painter, const QRectF &area, const QList<QPointF> &points, qsizetype count,
                   const QPen &pen);

    qsizetype drawnCount() const { return m_drawnCount; }         // points that the picture holds
    void setDrawnCount(qsizetype count) { m_drawnCount = count; } // after some were left out as needless
    void clear();
    // A stroke that is being drawn has room in any case.
    void setGrowing(bool on) { m_isGrowing = on; }

private:
    struct Key
    {
        QTransform transform; // to the pixels of the device, less whole pixels
        QPen pen;
        bool operator==(const Key &other) const;
    };

    bool takeRoom();
    void drawTiles(const QList<QPointF> &points, qsizetype first, qsizetype count);
    void drawTile(const QPoint &tile, const QList<std::pair<qsizetype, qsizetype>> &runs, const QList<QPointF> &points);

    Key m_key;
    Key m_wantedKey;
    QHash<QPoint, QImage> m_tiles;
    qsizetype m_drawnCount = 0;
    bool m_isGrowing = false;
    QElapsedTimer m_lastUse;
};
