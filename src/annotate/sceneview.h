#pragma once

#include <QGraphicsView>

class ToolBox;

// What the annotation scene and its items ask of the view that shows them.
class SceneView : public QGraphicsView
{
public:
    using QGraphicsView::QGraphicsView;

    virtual ToolBox *toolBox() const = 0; // null as long as nothing has needed it
    virtual ToolBox *neededToolBox() = 0; // made when there is none yet
    virtual bool isColorPickerShown() const = 0;

    virtual bool isDoubleClickCommand() const = 0; // takes back the annotation that the first click made
    virtual bool keepsOwnCursor() const = 0;       // while no tool is selected
    virtual bool showAnnotationContextMenu() { return false; }

    virtual QRectF paintAreaInScene() const = 0;
    virtual QRect paintableRect() const = 0; // the paint area in view coordinates
    virtual QRect imageViewRect() const = 0;
    virtual double rotationAngle() const { return 0.0; }
    virtual double zoomFactor() const { return 1.0; }
    virtual bool smoothTransform() const { return false; }
    virtual void drawBackgroundLayer(QPainter *painter, const QRectF &rect) = 0;

    bool isViewRectUpToDate() const { return m_viewRectUpToDate; } // the image is in place, effects may read it
    void updateViewRect(const QRectF &rect)
    {
        setSceneRect(rect);
        m_viewRectUpToDate = true;
    }
    void setViewRectOutdated() { m_viewRectUpToDate = false; }

private:
    bool m_viewRectUpToDate = false;
};
