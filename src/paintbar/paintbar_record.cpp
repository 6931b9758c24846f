/*
 * Collects the settings of all tools into one ToolMemory and takes such a record back, to save and
 * load them or to copy them from another toolbar. Whatever comes in passes through takeMemory,
 * which fits it to the limits of this toolbar.
 */
#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "ui/widgets/outputoptionswidget.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <utility>

ToolMemory PaintBar::memory() const
{
    // m_memory alone is not complete: the tool, the candidate colours and the two output choices
    // are held elsewhere and filled in here.
    ToolMemory memory = m_memory;
    memory.currentTool = m_currentShape;
    memory.candidateColors = m_colorBoard->candidates();
    memory.hasShadow = m_outputOptions->isShadowChosen();
    memory.hasBorder = m_outputOptions->isBorderChosen();
    return memory;
}

ToolMemory PaintBar::memoryForPin() const
{
    ToolMemory copy = memory();
    copy.hasShadow = isShadowForOutputEnabled();
    copy.hasBorder = isBorderForOutputEnabled();
    copy.currentTool = Shape::NoShape;
    return copy;
}

void PaintBar::takeMemory(const ToolMemory &memory)
{
    // Keeps the setters that check this flag from emitting signals; the former value returns when
    // the function is left.
    const QScopedValueRollback loading(m_loadingParams, true);
    for (int i = 0; i < ToolMemory::toolCount; ++i)
        takeToolParams(Shape(i), memory.tool(Shape(i)));
    m_colorBoard->setCandidates(memory.candidateColors);
    m_memory.font = memory.font;
    m_memory.penAlpha = memory.penAlpha;
    m_memory.highlighterAlpha = memory.highlighterAlpha;
    m_memory.lastLineStyles = memory.lastLineStyles;
    m_memory.decorationChoice = memory.decorationChoice;
    enableShadowForOutput(memory.hasShadow);
    enableBorderForOutput(memory.hasBorder);
    // Comes last, because setShape() sets up the widgets from the parameters taken above.
    setShape(memory.currentTool);
}

// The number of pens and of effect levels is that of this toolbar.
void PaintBar::takeToolParams(Shape tool, const ToolParams &params)
{
    ToolParams &own = m_memory.tool(tool);
    const ToolParams former = std::exchange(own, params);
    own.penRadius = qBound(minPenRadius(), params.penRadius, maxPenRadius());
    own.outlineWidth = qBound(0.0, params.outlineWidth, maxOutlineWidth);

    // With three pens here and five in the record, three widths are taken and a penSlot of 4
    // becomes 2. With two in the record, the third pen keeps its own width. An empty list leads to
    // slot 0.
    own.penWidths = former.penWidths;
    const qsizetype penCount = qMin(params.penWidths.size(), own.penWidths.size());
    own.penSlot = qBound(0, params.penSlot, qMax(0, int(penCount) - 1));
    for (qsizetype slot = 0; slot < penCount; ++slot)
        own.penWidths[slot] = qBound(minPenWidth(tool), params.penWidths[slot], maxPenWidth(tool));

    own.effectLevels = former.effectLevels;
    std::copy_n(params.effectLevels.cbegin(), qMin(params.effectLevels.size(), own.effectLevels.size()),
                own.effectLevels.begin());
}

void PaintBar::saveParams(QDataStream &stream) const { writeToolMemory(stream, memory()); }

void PaintBar::loadParams(QDataStream &stream, uint version)
{
    // Read into a copy, so a failed read changes nothing in the toolbar.
    ToolMemory read = memory();
    if (readToolMemory(stream, version, read))
        takeMemory(read);
}

void PaintBar::copyParamsFrom(const PaintBar *source, bool resetTool)
{
    if (!source)
        return;
    ToolMemory memory = source->memoryForPin();
    // memoryForPin() has cleared the tool, so it is put back if it shall be kept.
    if (!resetTool)
        memory.currentTool = source->currentShape();
    takeMemory(memory);
}
