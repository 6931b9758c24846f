#pragma once

#include "annotate/toolstyle.h"

class PaintItem;
class QKeyEvent;

// What the annotation scene and its items ask of the toolbar, and what they change on it.
class ToolBox
{
public:
    virtual ~ToolBox() = default;

    // The tools
    virtual Shape currentShape() const = 0; // the current tool
    virtual ToolStyle toolStyle(Shape tool) const = 0;
    virtual bool isShown() const = 0;
    virtual bool usesPenWidth() const = 0;
    virtual bool currentShapeHasFill() const = 0; // a press starts a filled box
    virtual void setShape(Shape shape) = 0;
    virtual void setShapeByIndex(int index) = 0;
    virtual void setToNextShape(int step) = 0;
    virtual bool switchSubShape() = 0;

    // Their parameters
    virtual void setPenWidth(double width) = 0;
    virtual void setPenWidth(Shape tool, double width) = 0;
    virtual void stepPenWidth(bool increase) = 0;
    virtual void setPenRadius(Shape tool, int radius) = 0;
    virtual void setEffectLevel(int level) = 0;
    virtual void increaseEffectLevel(int steps) = 0;
    virtual void setLineMode(bool on) = 0;

    virtual void syncParamsFromItem(const PaintItem *item) = 0; // shows the parameters of a selected item
    virtual bool isSyncingFromItem() const = 0;                 // changes come from the selected item

    // Keys that the scene passes on; both answer false, so that it goes on with them.
    virtual bool handleKeyPress(QKeyEvent *event) = 0;
    virtual bool handleKeyRelease(QKeyEvent *event) = 0;
};
