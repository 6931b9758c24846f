#pragma once

#include "annotate/shape.h"

#include <QColor>
#include <QList>

// What the toolbar remembers for one tool.
struct ToolParams
{
    int penSlot = 0; // the selected entry of penWidths
    int penRadius = 0;
    double outlineWidth = 2.4;
    Qt::PenStyle penStyle = Qt::SolidLine;
    ShapeStyles shapeStyles = 0;
    ShapeFlags shapeFlags;
    FillMode fillMode = FillMode::NoFill;
    FillMode lastFillMode = FillMode::PenColorFill; // before the last change
    QColor penColor = Qt::transparent;
    OutlineMode outlineMode = OutlineMode::NoOutline;
    OutlineMode lastOutlineMode = OutlineMode::ContrastOutline; // before the last change
    QColor customOutlineColor = Qt::black;
    QColor customBackgroundColor = Qt::black; // its alpha is that of every background
    SubShape subShape = SubShape::Rectangle;
    QList<double> penWidths; // one for each pen button, in pen units
    Effect effect = Effect::NoEffect;
    QList<int> effectLevels; // by effect; a single entry serves them all
};
