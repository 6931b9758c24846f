/*
 * Keeps the pen, background and outline colours of the tools and works out which colours their
 * modes lead to. A new pen colour goes to the colour board, comes back through updateCurrentColor
 * and is stored in m_memory. A setting decides whether a change of colour reaches the current tool
 * or the whole of m_memory.tools. Background and outline are derived from the mode, the custom
 * colour and the pen colour, so the setters compare the derived colour before and after a change
 * to decide whether to emit a signal.
 */
#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/colordialogs.h"
#include "utils/images/colorvalues.h"

#include <QPointer>

namespace {

// Read anew at each call, so a change of the setting counts from the next colour change on.
bool hasSeparateColors() { return Settings::instance()->value(keys::interfaceSeparateColorsForShapes).toBool(); }

// The alpha of the custom colour serves as the opacity of the other fills too: with a custom alpha
// of 128, WhiteFill gives white at 128. The user thus keeps one opacity when switching modes.
QColor backgroundColorOf(const ToolParams &p)
{
    const int alpha = p.customBackgroundColor.alpha();
    switch (p.fillMode) {
    case FillMode::NoFill:
        return Qt::transparent;
    case FillMode::WhiteFill:
        return withAlpha(Qt::white, alpha);
    case FillMode::BlackFill:
        return withAlpha(Qt::black, alpha);
    case FillMode::CustomFill:
        return p.customBackgroundColor;
    default:
        return withAlpha(contrastingTextColor(p.penColor), alpha);
    }
}

// White, black and custom outlines take their alpha from the pen, and the custom colour's own
// alpha is dropped: a custom outline of alpha 255 with a pen of alpha 100 comes out at 100.
QColor outlineColorOf(const ToolParams &p)
{
    const int alpha = p.penColor.alpha();
    switch (p.outlineMode) {
    case OutlineMode::NoOutline:
        return Qt::transparent;
    case OutlineMode::WhiteOutline:
        return withAlpha(Qt::white, alpha);
    case OutlineMode::BlackOutline:
        return withAlpha(Qt::black, alpha);
    case OutlineMode::CustomOutline:
        return withAlpha(p.customOutlineColor, alpha);
    default:
        return contrastingTextColor(p.penColor);
    }
}

} // namespace

// The colour board holds the current colour; its changes come back to updateCurrentColor.

void PaintBar::setColor(const QColor &color) { m_colorBoard->setCurrentColor(color); }

void PaintBar::setAlpha(int alpha) { m_colorBoard->setAlpha(alpha); }

void PaintBar::stepAlpha(bool increase) { m_colorBoard->stepAlpha(increase); }

// With shared colours the tools hold the same pen colour, alpha included, so the highlighter's
// alpha is remembered apart from that of the other tools.
int PaintBar::currentAlpha() const
{
    if (hasSeparateColors())
        return currentParams().penColor.alpha();
    return m_currentShape == Shape::Highlighter ? m_memory.highlighterAlpha : m_memory.penAlpha;
}

void PaintBar::setColorWithAutoAlpha(const QColor &color) { setColor(withAlpha(color, currentAlpha())); }

void PaintBar::updateCurrentColor(const QColor &color)
{
    if (color == params().penColor)
        return;
    // Both may depend on the pen colour, so they are taken before it is overwritten.
    const QColor formerBackground = currentBackgroundColor();
    const QColor formerOutline = currentOutlineColor();
    if (hasSeparateColors()) {
        params().penColor = color;
    } else {
        for (ToolParams &p : m_memory.tools)
            p.penColor = color;
    }
    (m_currentShape == Shape::Highlighter ? m_memory.highlighterAlpha : m_memory.penAlpha) = color.alpha();
    // The new pen colour matters to the background only if there is one and its derived colour
    // really differs; the same goes for the outline below.
    if (params().fillMode != FillMode::NoFill && currentBackgroundColor() != formerBackground)
        emit backgroundColorChanged(currentBackgroundColor());
    if (params().outlineMode != OutlineMode::NoOutline && currentOutlineColor() != formerOutline)
        emit outlineColorChanged(currentOutlineColor());
}

void PaintBar::setCandidateColors(const QList<QColor> &colors)
{
    if (colors.isEmpty())
        return;
    QList<QColor> shown = colors;
    // The first candidate takes the current opacity; the others keep their own.
    shown.first().setAlpha(currentAlpha());
    if (!m_colorBoard->setCandidateColors(shown) || !hasSeparateColors())
        return;
    // With separate colours the tools share the new hue but keep their own alpha: a tool at 100
    // stays at 100.
    for (ToolParams &p : m_memory.tools)
        p.penColor = withAlpha(colors.first(), p.penColor.alpha());
}

void PaintBar::setFillMode(FillMode mode)
{
    ToolParams &p = params();
    if (mode == p.fillMode)
        return;
    // Both fields are written before the signals, so receivers see the final state. Going from
    // CustomFill to NoFill leaves CustomFill in lastFillMode, which the background button brings
    // back.
    p.lastFillMode = std::exchange(p.fillMode, mode);
    emit fillModeChanged(mode);
    emit backgroundColorChanged(currentBackgroundColor());
}

void PaintBar::setOutlineMode(OutlineMode mode)
{
    ToolParams &p = params();
    if (mode == p.outlineMode)
        return;
    p.lastOutlineMode = std::exchange(p.outlineMode, mode);
    emit outlineModeChanged(mode);
    emit outlineColorChanged(currentOutlineColor());
}

// setOutlineMode swaps the two modes, so two calls lead back: from WhiteOutline to NoOutline, then
// to WhiteOutline again.
void PaintBar::toggleOutline()
{
    const ToolParams &p = params();
    setOutlineMode(p.outlineMode == OutlineMode::NoOutline ? p.lastOutlineMode : OutlineMode::NoOutline);
}

// Takes a snapshot for a given tool, not just the current one. Background and outline are given as
// derived colours and the effect level within its range, while the font is shared by the tools.
ToolStyle PaintBar::toolStyle(Shape tool) const
{
    constexpr int selectedSlot = -1;
    const ToolParams &p = toolParams(tool);
    ToolStyle style;
    style.penSlot = p.penSlot;
    style.penRadius = p.penRadius;
    style.effectLevel = effectLevelOf(p);
    style.penWidth = penWidthAt(tool, selectedSlot);
    style.outlineWidth = p.outlineWidth;
    style.penStyle = p.penStyle;
    style.shapeStyles = p.shapeStyles;
    style.shapeFlags = p.shapeFlags;
    style.subShape = p.subShape;
    style.fillMode = p.fillMode;
    style.outlineMode = p.outlineMode;
    style.effect = p.effect;
    style.color = p.penColor;
    style.backgroundColor = backgroundColorOf(p);
    style.outlineColor = outlineColorOf(p);
    style.font = m_memory.font;
    return style;
}

QColor PaintBar::currentBackgroundColor() const { return backgroundColorOf(currentParams()); }

QColor PaintBar::currentOutlineColor() const { return outlineColorOf(currentParams()); }

void PaintBar::setCustomOutlineColor(const QColor &color)
{
    const QColor former = currentOutlineColor();
    // The comparison is with the outline as it looks now, not with the stored custom colour. A
    // colour equal to it is therefore not stored, even in another outline mode.
    if (color == former)
        return;
    if (hasSeparateColors()) {
        params().customOutlineColor = color;
    } else {
        for (ToolParams &p : m_memory.tools)
            p.customOutlineColor = color;
    }
    if (currentOutlineColor() != former)
        emit outlineColorChanged(currentOutlineColor());
}

void PaintBar::setCustomBackgroundColor(const QColor &color)
{
    if (color == params().customBackgroundColor)
        return;
    const QColor former = currentBackgroundColor();
    if (hasSeparateColors()) {
        params().customBackgroundColor = color;
    } else {
        for (ToolParams &p : m_memory.tools)
            p.customBackgroundColor = color;
    }
    // The signal may also be due outside CustomFill: in WhiteFill a new custom alpha changes the
    // opacity of the white.
    if (currentBackgroundColor() != former)
        emit backgroundColorChanged(currentBackgroundColor());
}

void PaintBar::setBackgroundColorAlpha(int alpha)
{
    setCustomBackgroundColor(withAlpha(params().customBackgroundColor, alpha));
}

void PaintBar::pickCustomOutlineColor()
{
    pickColor(tr("Outline Color"), currentOutlineColor(), &PaintBar::setCustomOutlineColor);
}

void PaintBar::pickCustomBackgroundColor()
{
    pickColor(tr("Background Color"), currentBackgroundColor(), &PaintBar::setCustomBackgroundColor);
}

// Each colour is applied while the dialog is open, the former one when it is cancelled.
void PaintBar::pickColor(const QString &title, const QColor &former, void (PaintBar::*apply)(const QColor &))
{
    emit pickingColor(true);
    // The bar may be destroyed while the dialog is open. The pointer is then null, and no member
    // may be touched any more.
    const QPointer<PaintBar> self(this);
    const QColor chosen = getColorFromDialog(former, m_toolBar, title, false, {}, this,
                                             [this, apply](const QColor &color) { (this->*apply)(color); });
    if (!self)
        return;
    (this->*apply)(chosen.isValid() ? chosen : former);
    emit pickingColor(false);
}

// Text, number and magnifier use the width whatever their fill; the other tools only while they
// have none.
bool PaintBar::usesPenWidth() const
{
    switch (m_currentShape) {
    case Shape::Text:
    case Shape::Number:
    case Shape::Magnifier:
        return true;
    default:
        return currentParams().fillMode == FillMode::NoFill;
    }
}

bool PaintBar::currentShapeHasFill() const
{
    if (isBroadPen(m_currentShape))
        return currentParams().fillMode != FillMode::NoFill;
    return m_currentShape == Shape::RectEllipse || m_currentShape == Shape::Magnifier;
}
