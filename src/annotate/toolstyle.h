#pragma once

#include "annotate/shape.h"

#include <QColor>
#include <QFont>

// What a new annotation of a tool looks like. The toolbar makes it from what it remembers for the tool.
struct ToolStyle
{
    int penSlot = 0; // the selected pen of the tool
    int penRadius = 0;
    int effectLevel = 0;   // in units of the interface; PaintScene::effectLevelToPixels()
    double penWidth = 0.0; // in pen units
    double outlineWidth = 0.0;
    Qt::PenStyle penStyle = Qt::SolidLine;
    ShapeStyles shapeStyles = 0;
    ShapeFlags shapeFlags;
    SubShape subShape = SubShape::Rectangle;
    FillMode fillMode = FillMode::NoFill;
    OutlineMode outlineMode = OutlineMode::NoOutline;
    Effect effect = Effect::NoEffect;
    QColor color;
    QColor backgroundColor; // as the fill mode says
    QColor outlineColor;    // as the outline mode says
    QFont font;
};
