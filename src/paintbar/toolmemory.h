#pragma once

#include "paintbar/toolparams.h"

#include <QFont>

#include <array>

class QDataStream;

// All that a toolbar remembers, as plain values. Pinned windows and the history keep it as a record, and a view
// keeps it for a toolbar that it hasn't needed yet.
struct ToolMemory
{
    static constexpr int toolCount = 12; // codes of Shape

    std::array<ToolParams, toolCount> tools; // by Shape
    Shape currentTool = Shape::NoShape;
    QList<QColor> candidateColors;
    QFont font;         // of texts
    int penAlpha = 255; // of shared colours
    int highlighterAlpha = 128;
    ShapeStyles lastLineStyles = 1; // of the line tool, before they were switched off
    bool hasShadow = false;         // images that are put out
    bool hasBorder = false;
    int decorationChoice = 1; // for Ctrl-clicks: 1 shadow, 2 border, 3 both

    ToolParams &tool(Shape shape) { return tools[size_t(shape)]; }
    const ToolParams &tool(Shape shape) const { return tools[size_t(shape)]; }
};

ToolMemory defaultToolMemory(); // of a new toolbar, as the settings are now
int penSlotCount();             // of a new toolbar

// The record in the current format; the stream has recordStreamVersion.
void writeToolMemory(QDataStream &stream, const ToolMemory &memory);
// Reads a record of any format back to 100. What its format lacks stays as it is in `memory`, and all of it when the
// record is damaged: then the answer is false and the stream has failed.
bool readToolMemory(QDataStream &stream, uint version, ToolMemory &memory);
