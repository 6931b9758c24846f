#pragma once

#include <QList>
#include <QRect>

class MarkerItem;
class MaskItem;
class QGraphicsScene;

// The eight handles on the border of the selected area, which look like the border. The scene owns the items.
class AreaMarkers
{
public:
    AreaMarkers(QGraphicsScene *scene, const MaskItem *border);

    void create(const QRect &area); // unless they are there
    void remove();
    void setInMagnifier(bool on);
    void follow(const QRect &shown, const QRect &area); // the shown area may still be on its way
    void updateLook();                                  // after a change of the border
    double radiusAt(const QPoint &globalPos) const;

private:
    void setVisible(bool isVisible);

    QGraphicsScene *m_scene;
    const MaskItem *m_border;
    QList<MarkerItem *> m_markers; // none or eight, by AnchorPos
    bool m_inMagnifier = true;
};
