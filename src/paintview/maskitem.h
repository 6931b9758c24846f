#pragma once

#include "paintview/guidelines.h"

#include <QColor>
#include <QGraphicsItem>
#include <QList>
#include <QObject>
#include <QPointer>
#include <QPolygon>
#include <QRegion>

class QPropertyAnimation;

// Makes a selected area visible. In the capture window it dims everything outside the area and draws the border,
// guide lines and outlines of barcodes; in a pinned window it is the rubber band of a drag.
class MaskItem : public QObject, public QGraphicsItem
{
    Q_OBJECT
    Q_INTERFACES(QGraphicsItem)
    Q_PROPERTY(QRectF aniRect READ aniRect WRITE setAniRect NOTIFY animationRectChanged)

public:
    explicit MaskItem(bool inScene); // true: the rubber band, in coordinates of the scene

    // These count from the next repaint on.
    QColor maskColor;   // of the dimming, or of the rubber band
    QColor borderColor; // also of guide lines and outlines
    int borderWidth = 2;
    bool borderInMagnifier = true;
    bool maskInMagnifier = true;
    bool maskSuppressed = false; // neither dimming nor outlines
    int minimumArea = 0;         // in pixels of the view; a smaller area counts as none

    QRectF maskRect() const { return m_maskRect; }
    void setMaskRect(const QRectF &rect, bool animated);
    QRect fullRect() const { return m_fullRect; }
    void setFullRect(const QRect &rect); // everything that can be dimmed
    int cornerRadius() const { return m_cornerRadius; }
    void setCornerRadius(int radius); // negative: square
    GuideLineTypes guideLines() const { return m_guideLines; }
    void setGuideLines(GuideLineTypes lines);
    void showBorders(bool show); // with the guide lines
    void addBarcodeOutline(const QPolygon &polygon);
    void clearBarcodeOutlines();
    bool isAreaAboveMinimum() const;

    QRectF aniRect() const { return m_aniRect; } // the area as drawn, on its way to maskRect()
    void setAniRect(const QRectF &rect);

    QRectF boundingRect() const override;
    QPainterPath shape() const override { return {}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

signals:
    void animationRectChanged(const QRectF &rect);

public slots:
    void refresh(); // repaints what has changed since the last time

private:
    QRegion borderBandRegion(const QRectF &rect, GuideLineTypes lines) const;
    QRegion cornerRegion(const QRectF &rect, int radius) const;
    void updateRegion(const QRegion &region);
    void updateOutline(const QPolygon &polygon);
    void stopAnimation();
    void paintWithoutArea(QPainter *painter) const;
    void paintOutlines(QPainter *painter) const;
    void paintRubberBand(QPainter *painter) const;
    void paintDimming(QPainter *painter, int radius) const;
    void drawGuideLines(QPainter *painter) const;

    bool m_inScene;
    QRectF m_maskRect;
    QRect m_fullRect;
    GuideLineTypes m_guideLines;
    bool m_bordersShown = true;
    int m_cornerRadius = 0;
    QRectF m_aniRect;
    QRectF m_paintedRect; // m_aniRect at the last repaint request
    QPointer<QPropertyAnimation> m_animation;
    QList<QPolygon> m_barcodeOutlines;
};
