#pragma once

#include <QFont>
#include <QGraphicsItem>
#include <QList>
#include <QPixmap>
#include <QRect>

// The panel in a corner of the screen that lists the keys of the moment.
class CornerTipItem : public QGraphicsItem
{
public:
    enum TipType : int {
        MovePointer = 0x1,
        MoveArea = 0x2,
        SwitchDetection = 0x4, // windows or their elements
        ChangePenWidth = 0x8,
        StepThroughElements = 0x10,
        ResizeArea = 0x20,
        FrameElement = 0x40,
        SelectScreen = 0x80,
        EarlierAreas = 0x100,
        EarlierSnips = 0x200,
        ShowPointer = 0x400,
        Refresh = 0x800
    };

    // The picture of a row. The rows of a panel are lined up at the end of their keys.
    struct Row
    {
        QPixmap pixmap;
        double keysWidth = 0.0;

        QSizeF size() const { return pixmap.deviceIndependentSize(); }
        bool operator==(const Row &other) const { return pixmap.cacheKey() == other.pixmap.cacheKey(); }
    };

    explicit CornerTipItem(const QFont &font);

    void setTipTypes(int types);
    void setArea(const QRect &area);         // chooses the screen
    void setAvoidArea(bool b);               // hides the panel where it would cover the area; call layout() afterwards
    void setControls(const QRect &controls); // of the area: the panel moves above them; call layout() afterwards
    void setWindowsAbove(const QList<QRect> &windows); // the panel isn't shown half covered
    QRect place() const { return m_place; }            // on the screen, also while windows above take it; null for none
    void layout();
    void updateHover(const QPointF &scenePos); // nothing is painted under the pointer

    QRectF boundingRect() const override { return {QPointF(), m_size}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    QFont rowFont() const;
    bool isCovered() const;

    int m_tipTypes = 0;
    QFont m_font;
    double m_scale = 1.0;
    bool m_avoidArea = false;
    bool m_hovered = false;
    QRect m_area;
    QRect m_controls;
    QList<QRect> m_windowsAbove;
    QRect m_place;
    QSizeF m_size;
    QList<Row> m_rows;
    double m_keyColumnWidth = 0.0;
};
