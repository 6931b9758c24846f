/*
 * Changes the selected tool and its parameters, and keeps the widgets in step. setShape is the
 * centre: it announces the change, switches the tool, prepares the parameter bar for it and then
 * shows or hides that bar. The parameter setters mostly work alike: they bring the value into
 * range where there is one, return if nothing changes, store it and emit a signal. Several of them
 * stay silent while m_loadingParams is set. Overloads without a tool act on the current one.
 */
#include "paintbar/paintbar.h"

#include "app/applog.h"
#include "paintbar/colorboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/windowfade.h"
#include "ui_paintbar0.h"
#include "ui_paintbar1.h"

#include <algorithm>

namespace {

// The upper 16 bits hold the head at the start, the lower 16 the one at the end.
constexpr int startHeads = int(0xFFFF0000); // of an arrow's style word
constexpr int endHeads = 0xFFFF;

// setShape() turns whatever lies outside this range into NoShape, so an unknown number passed as
// int switches the tool off.
bool isDrawingTool(Shape shape) { return shape > Shape::NoShape && shape <= Shape::Magnifier; }

} // namespace

// Tools

void PaintBar::setKeepTool(bool on) { m_keepTool = on; }

void PaintBar::setShape(int shape) { setShape(Shape(shape)); }

void PaintBar::resetShape() { setShape(Shape::NoShape); }

void PaintBar::setShape(Shape shape)
{
    logging::trace("Annotation tool {}", int(shape));
    if (!isDrawingTool(shape))
        shape = Shape::NoShape;
    if (shape == m_currentShape) {
        if (shape == Shape::NoShape || m_keepTool)
            return;
        shape = Shape::NoShape; // choosing a tool again switches it off
    }

    const Shape former = m_currentShape;
    // Emitted while m_currentShape is still the former tool, so receivers can still read its
    // parameters.
    emit shapeAboutToChange(shape);
    // Only for a step between no tool and some tool; going from arrow to text does not emit it.
    if (former == Shape::NoShape || shape == Shape::NoShape)
        emit editToggled(shape != Shape::NoShape);
    m_currentShape = shape;
    const int index = int(shapeToolOrder.indexOf(int(shape)));
    // A tool missing from the order has index -1, for which value() returns null, and no button is
    // checked.
    if (QPushButton *button = m_toolButtons.value(index))
        button->setChecked(true);

    if (shape != Shape::NoShape) {
        // The widgets must be switched before showParamBar(), which measures the bar by those that
        // are visible.
        updateWidgetVisibility();
        setLineMode(false);
        updateSlidersStyle();
        checkWidgetStates();
        showParamBar();
        emit shiftModifierChanged(false);
    } else {
        hideParamBar();
    }
    emit shapeChanged(shape);

    // The highlighter has an opacity of its own. If all tools share one colour, it is set again on
    // entering or leaving the highlighter, so that the opacity fits the new tool.
    const bool usesHighlighterAlpha = former == Shape::Highlighter || shape == Shape::Highlighter;
    if (usesHighlighterAlpha && !Settings::instance()->value(keys::interfaceSeparateColorsForShapes).toBool())
        setColorWithAutoAlpha(params().penColor);
}

void PaintBar::setShapeByIndex(int index)
{
    // An index past the end is ignored, a negative one means the first tool.
    if (index < shapeToolOrder.size())
        setShape(shapeToolOrder[qMax(0, index)]);
}

void PaintBar::setToNextShape(int step)
{
    const int count = int(shapeToolOrder.size());
    const int index = int(shapeToolOrder.indexOf(int(m_currentShape)));
    // The remainder can be negative in C++, hence the added count: with 10 tools, index 0 and step
    // -1, (-1 + 10) % 10 gives 9. A current tool that is not in the order stays as it is.
    if (step != 0 && index >= 0)
        setShapeByIndex(((index + step) % count + count) % count);
}

// Returns false if the current tool has nothing to switch, in which case nothing was changed.
bool PaintBar::switchSubShape()
{
    const ToolParams &p = params();
    const SubShape other = p.subShape == SubShape::Ellipse ? SubShape::Rectangle : SubShape::Ellipse;
    switch (m_currentShape) {
    case Shape::Arrow:
        // Switches between no heads and the last ones used, which setShapeStyles() remembers when
        // the styles become 0.
        setShapeStyles(Shape::Arrow, p.shapeStyles ? 0 : m_memory.lastLineStyles);
        break;
    case Shape::Text:
        return false;
    case Shape::Number:
        // Goes round 0, 1, 2, 0; other values are left alone.
        if (p.shapeStyles < 0 || p.shapeStyles > 2)
            return false;
        setShapeStyles((p.shapeStyles + 1) % 3);
        break;
    case Shape::RectEllipse:
    case Shape::Magnifier:
        setSubShape(other);
        break;
    default:
        // The remaining tools have a sub-shape to switch only while they fill.
        if (p.fillMode == FillMode::NoFill)
            return false;
        setSubShape(other);
        break;
    }
    checkWidgetStates();
    return true;
}

// Pens

double PaintBar::penWidthAt(Shape tool, int slot) const
{
    const ToolParams &p = toolParams(tool);
    const bool exists = slot >= 0 && slot < p.penWidths.size();
    // A slot that does not exist stands for the tool's selected pen; without any pens the width is
    // 0.
    return p.penWidths.value(exists ? slot : p.penSlot, 0.0);
}

void PaintBar::selectPen(int slot)
{
    if (slot < 0 || slot >= params().penWidths.size())
        return;
    params().penSlot = slot;
    // Choosing a pen means drawing strokes again, so a fill ends here, except the translucent one.
    if (params().fillMode != FillMode::TranslucentFill)
        setFillMode(FillMode::NoFill);
    emit penSlotChanged(slot);
    emit penWidthChanged(penWidthAt(m_currentShape, slot));
}

void PaintBar::setPenWidthAt(Shape tool, int slot, double width)
{
    ToolParams &p = params(tool);
    if (slot < 0 || slot >= p.penWidths.size())
        return;
    // Limited before the comparison, so stepping on at the limit is no change and emits nothing.
    width = qBound(minPenWidth(tool), width, maxPenWidth(tool));
    if (width != p.penWidths[slot]) {
        p.penWidths[slot] = width;
        if (!m_loadingParams && slot == params().penSlot)
            emit penWidthChanged(width);
    }
    // The widgets show the current tool only, so a width stored for another one needs no update.
    if (m_loadingParams || tool != m_currentShape)
        return;
    // These two have no pen buttons; their width is shown in the font scale box.
    if (tool == Shape::Text || tool == Shape::Number)
        updateFontScaleWidget();
    else
        updatePenButton(slot);
}

void PaintBar::setPenWidth(double width) { setPenWidthAt(m_currentShape, params().penSlot, width); }

void PaintBar::setPenWidth(Shape tool, double width) { setPenWidthAt(tool, params().penSlot, width); }

void PaintBar::stepPenWidth(bool increase)
{
    const double step = penWidthStep(m_currentShape);
    setPenWidth(penWidthAt(m_currentShape, params().penSlot) + (increase ? step : -step));
}

// Other parameters

void PaintBar::setPenRadius(int radius) { setPenRadius(m_currentShape, radius); }

void PaintBar::setPenRadius(Shape tool, int radius)
{
    radius = qBound(minPenRadius(), radius, maxPenRadius());
    if (radius == params(tool).penRadius)
        return;
    params(tool).penRadius = radius;
    if (!m_loadingParams)
        emit penRadiusChanged(radius);
}

void PaintBar::stepPenRadius(bool increase)
{
    setPenRadius(params().penRadius + (increase ? penRadiusStep() : -penRadiusStep()));
}

void PaintBar::setOutlineWidth(double width) { setOutlineWidth(m_currentShape, width); }

void PaintBar::setOutlineWidth(Shape tool, double width)
{
    width = qBound(0.0, width, maxOutlineWidth);
    if (width == params(tool).outlineWidth)
        return;
    params(tool).outlineWidth = width;
    if (!m_loadingParams)
        emit outlineWidthChanged(width);
}

void PaintBar::setPenStyle(Qt::PenStyle style) { setPenStyle(m_currentShape, style); }

void PaintBar::setPenStyle(Shape tool, Qt::PenStyle style)
{
    if (style == params(tool).penStyle)
        return;
    params(tool).penStyle = style;
    if (!m_loadingParams)
        emit penStyleChanged(style);
}

void PaintBar::setPenStyle(int index)
{
    // The index counts entries, the style is in their data. An index without an entry gives 0,
    // which is Qt::NoPen.
    setPenStyle(Qt::PenStyle(m_paramBarForm->cbb_penStyle->itemData(index).toInt()));
}

void PaintBar::setSubShape(int subShape) { setSubShape(SubShape(subShape)); }

void PaintBar::setSubShape(SubShape subShape) { setSubShape(m_currentShape, subShape); }

void PaintBar::setSubShape(Shape tool, SubShape subShape)
{
    if (subShape == params(tool).subShape)
        return;
    params(tool).subShape = subShape;
    emit subShapeChanged(subShape);
}

void PaintBar::setShapeFlag(ShapeFlag flag, bool on)
{
    // Only the given flag is set or cleared, the others keep their state.
    setShapeFlags(on ? params().shapeFlags | flag : params().shapeFlags & ~ShapeFlags(flag));
}

void PaintBar::setShapeFlags(ShapeFlags flags) { setShapeFlags(m_currentShape, flags); }

void PaintBar::setShapeFlags(Shape tool, ShapeFlags flags)
{
    if (flags == params(tool).shapeFlags)
        return;
    params(tool).shapeFlags = flags;
    emit shapeFlagsChanged(flags);
}

void PaintBar::setShapeStyles(int styles) { setShapeStyles(m_currentShape, styles); }

void PaintBar::setShapeStyles(Shape tool, ShapeStyles styles)
{
    if (styles == params(tool).shapeStyles)
        return;
    // Has to happen before the styles are overwritten, or switchSubShape() would have no heads to
    // return to.
    if (styles == 0 && tool == Shape::Arrow)
        m_memory.lastLineStyles = params(tool).shapeStyles;
    params(tool).shapeStyles = styles;
    if (m_loadingParams)
        return;
    emit shapeStylesChanged(styles);
    checkWidgetStates();
}

void PaintBar::setArrowStartStyle(int index)
{
    setArrowHeads(m_paramBarForm->cbb_arrowStartStyle->itemData(index).toInt(), true);
}

void PaintBar::setArrowEndStyle(int index)
{
    setArrowHeads(m_paramBarForm->cbb_arrowEndStyle->itemData(index).toInt(), false);
}

// Fancy and hollow heads have no room for another one.
void PaintBar::setArrowHeads(int heads, bool atStart)
{
    constexpr int lonelyHeads = 0x6000006;
    // The head at the other end, which stays unless one of the two must stand alone.
    const int others = params(Shape::Arrow).shapeStyles & (atStart ? endHeads : startHeads);
    const bool alone = (others & lonelyHeads) || (heads & lonelyHeads);
    // The newly chosen head wins: if the end holds 0x2, which is among the lonely bits, choosing a
    // start head drops the end. With 0x1 at the end both are kept.
    setShapeStyles(Shape::Arrow, alone ? heads : heads | others);
}

void PaintBar::setMagnifyStyle(int index)
{
    setShapeStyles(Shape::Magnifier, m_paramBarForm->cbb_magnifyStyle->itemData(index).toInt());
}

void PaintBar::setLineMode(bool on)
{
    if (on == m_lineMode)
        return;
    m_lineMode = on;
    emit lineModeChanged(on);
}

// Widgets

void PaintBar::enableUndo(bool on) { m_toolBarForm->pb_undo->setEnabled(on); }

void PaintBar::enableRedo(bool on) { m_toolBarForm->pb_redo->setEnabled(on); }

// A widget hidden explicitly stays hidden when its parent is shown, so the button does not come
// back with the bar.
void PaintBar::hideCancelButton() { m_toolBarForm->pb_cancel->hide(); }

void PaintBar::hidePinButton() { m_toolBarForm->pb_pin->hide(); }

void PaintBar::hideDoneButton() { m_toolBarForm->pb_done->hide(); }

QList<QRect> PaintBar::barGeometries() const
{
    // Holds no, one or two global rectangles, the tool bar's first. Hidden bars are left out,
    // although they still have a geometry.
    QList<QRect> rects;
    if (isShown())
        rects.append(toolBarGlobalRect());
    if (isWidgetFullyFadedIn(m_paramBar))
        rects.append(paramBarGlobalRect());
    return rects;
}

// Each tool shows only the widgets that mean something to it.
void PaintBar::updateWidgetVisibility()
{
    // Changes the size hint of the bar, so the bar has to be placed again afterwards, as
    // setShape() does through showParamBar().
    const Ui_paintbar1 &ui = *m_paramBarForm;
    const Shape tool = m_currentShape;
    const auto isOneOf = [tool](std::initializer_list<Shape> tools) {
        return std::find(tools.begin(), tools.end(), tool) != tools.end();
    };
    const bool isBox = isOneOf({Shape::RectEllipse, Shape::LegacyEllipse});
    const bool isLine = isOneOf({Shape::Arrow, Shape::LegacyLine});
    const bool isText = tool == Shape::Text;
    const bool isNumber = tool == Shape::Number;
    const bool isMagnifier = tool == Shape::Magnifier;

    ui.group_pen->setVisible(!isText && !isNumber);
    ui.pb_rectFill->setVisible(isBox || isBroadPen(tool));
    ui.pb_ellipseFill->setVisible(isBroadPen(tool));
    ui.pb_strokeFill->hide();
    ui.group_shapes->setVisible(isBox || isMagnifier);
    ui.pb_arrowToggle->setVisible(isLine);
    ui.group_number->setVisible(isNumber);
    ui.group_font->setVisible(isText);
    ui.group_effect->setVisible(shapeHasEffect(tool));
    ui.pb_clearContent->setVisible(isMagnifier);

    ui.group_combos->setVisible(!isBroadPen(tool));
    ui.cbb_arrowStartStyle->setVisible(isLine);
    ui.cbb_penStyle->setVisible(isBox || isLine || tool == Shape::Pencil);
    ui.cbb_arrowEndStyle->setVisible(isLine);
    ui.cbb_fontFamily->setVisible(isText);
    ui.cbb_fontScale->setVisible(isText || isNumber);
    ui.cbb_magnifyStyle->setVisible(isMagnifier);
    m_colorBoard->setVisible(!isOneOf({Shape::Mosaic, Shape::Eraser}));
}
