/*
 * Handles the effect and its level, the font and the scale of the text, and takes over the
 * parameters of an item. Each effect has its own range of levels, and levels are bounded both when
 * read and when set. Effect changes apply to the current tool, while the font lies in m_memory for
 * the tools together. syncParamsFromItem runs through the same setters as the widgets, in an order
 * where the tool, the fill and the effect come before the values that depend on them.
 */
#include "paintbar/paintbar.h"

#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "ui_paintbar1.h"

#include <QFontInfo>
#include <QLocale>
#include <QScopedValueRollback>
#include <QSignalBlocker>

namespace {

// Both bounds belong to the range. The default of 0 to 0 turns the level of an effect without a
// range into 0.
struct LevelRange
{
    int min = 0;
    int max = 0;
    int step = 1;
};

LevelRange levelRange(Effect effect)
{
    switch (effect) {
    case Effect::Pixelate:
    case Effect::Blur:
        return {3, 24, 1};
    case Effect::SmoothMagnify:
    case Effect::PixelMagnify:
        return {100, 600, 20}; // percent
    default:
        return {};
    }
}

// A tool may keep one level for all its effects.
int levelIndex(const ToolParams &params)
{
    // With a single stored level, an effect numbered 2 falls back to index 0. An empty list also
    // gives 0, so callers have to check before they index it.
    const int index = int(params.effect);
    return index >= 0 && index < params.effectLevels.size() ? index : 0;
}

} // namespace

int PaintBar::currentEffectLevel() const { return effectLevelOf(currentParams()); }

int PaintBar::effectLevelOf(const ToolParams &p)
{
    const LevelRange range = levelRange(p.effect);
    return qBound(range.min, p.effectLevels.value(levelIndex(p), 0), range.max); // records may hold any number
}

QString PaintBar::effectLevelText() const
{
    const Effect effect = currentParams().effect;
    // The magnifier's level is a percentage shown as a factor: 150 reads 1.50, with the decimal
    // sign of the locale.
    if (effect == Effect::SmoothMagnify || effect == Effect::PixelMagnify)
        return QLocale().toString(currentEffectLevel() * 0.01, 'f', 2);
    return QString::number(currentEffectLevel());
}

void PaintBar::setEffect(Effect effect)
{
    if (!shapeHasEffect(m_currentShape) || effect == params().effect)
        return;
    params().effect = effect;
    // The order matters: the slider takes its new range on the first signal and its value on the
    // second.
    emit effectChanged(effect);
    emit effectLevelChanged(currentEffectLevel());
}

void PaintBar::switchEffect()
{
    switch (params().effect) {
    case Effect::Blur:
        setEffect(Effect::Pixelate);
        break;
    case Effect::SmoothMagnify:
        setEffect(Effect::PixelMagnify);
        break;
    case Effect::PixelMagnify:
        setEffect(Effect::SmoothMagnify);
        break;
    default:
        // Pixelate ends up here, and so does an effect not named above.
        setEffect(Effect::Blur);
        break;
    }
}

void PaintBar::setEffectLevel(int level)
{
    if (!shapeHasEffect(m_currentShape))
        return;
    const LevelRange range = levelRange(params().effect);
    level = qBound(range.min, level, range.max);
    // The check for an empty list protects the indexing below. The comparison uses the bounded
    // level, so asking Blur for 30 when it stands at 24 changes nothing.
    if (level == currentEffectLevel() || params().effectLevels.isEmpty())
        return;
    params().effectLevels[levelIndex(params())] = level;
    emit effectLevelChanged(level);
}

void PaintBar::increaseEffectLevel(int steps)
{
    // One step is 20 percent for the magnifier: 200 and three steps give 260, while 590 and one
    // step stop at 600.
    setEffectLevel(currentEffectLevel() + steps * levelRange(params().effect).step);
}

void PaintBar::updateEffectLevelWidget()
{
    const LevelRange range = levelRange(currentParams().effect);
    QSlider *slider = m_paramBarForm->hs_effectLevel;
    // setRange may clamp the old value and emit valueChanged, which would reach setEffectLevel and
    // overwrite the stored level.
    const QSignalBlocker blocker(slider);
    slider->setRange(range.min, range.max);
    slider->setSingleStep(range.step);
    slider->setPageStep(range.step);
}

void PaintBar::setFontFamily(const QString &family)
{
    // QFontInfo names the family really in use, which may be a substitute for the one requested.
    if (QFontInfo(m_memory.font).family() == family)
        return;
    m_memory.font.setFamily(family);
    emit fontChanged(m_memory.font);
}

void PaintBar::setFontBold(bool bold)
{
    // Weights above Medium count as bold, so a DemiBold font is left alone when bold is asked for.
    if (bold == (m_memory.font.weight() > QFont::Medium))
        return;
    m_memory.font.setWeight(bold ? QFont::Bold : QFont::Normal);
    emit fontChanged(m_memory.font);
}

void PaintBar::setFontItalic(bool italic)
{
    if (italic == (m_memory.font.style() != QFont::StyleNormal))
        return;
    m_memory.font.setStyle(italic ? QFont::StyleItalic : QFont::StyleNormal);
    emit fontChanged(m_memory.font);
}

// The scale counts the steps of the first pen width above its minimum, from 1.
void PaintBar::setFontScale(const QString &text)
{
    bool isNumber = false;
    const double scale = text.toDouble(&isNumber);
    // With a minimum of 10 and a step of 2, a scale of 3 gives 10 + (3 - 1) * 2 = 14. Text that is
    // no number is ignored.
    if (isNumber && (m_currentShape == Shape::Text || m_currentShape == Shape::Number))
        setPenWidthAt(m_currentShape, 0, minPenWidth(m_currentShape) + (scale - 1) * penWidthStep(m_currentShape));
}

void PaintBar::syncParamsFromItem(const PaintItem *item)
{
    if (!item)
        return;
    // The flag gets its former value back on leaving the function, by whatever way.
    const QScopedValueRollback syncing(m_syncingFromItem, true);
    const Shape tool = item->shapeCode();
    // The tool comes first, as most setters below act on the current one.
    if (tool != m_currentShape)
        setShape(tool);
    setPenRadius(item->penRadius());
    if (item->hasColor())
        setColor(item->color());
    setFillMode(item->fillMode());
    if (tool == Shape::Text) { // others hold a background colour too, but show none
        if (item->fillMode() == FillMode::CustomFill)
            setCustomBackgroundColor(item->backgroundColor());
        else if (item->fillMode() != FillMode::NoFill)
            setBackgroundColorAlpha(item->backgroundColor().alpha()); // the user's own colour stays
    }
    if (item->outlineMode() == OutlineMode::CustomOutline)
        setCustomOutlineColor(item->outlineColor());
    setOutlineMode(item->outlineMode());
    if (item->outlineMode() == OutlineMode::CustomOutline)
        setCustomOutlineColor(item->outlineColor()); // not taken above when the former outline looked the same
    setOutlineWidth(item->outlineWidth());
    setPenStyle(item->penStyle());
    // Asked only now because the answer may depend on the fill mode set above.
    if (usesPenWidth()) {
        const bool hasSlot = item->penSlot() >= 0 && item->penSlot() < params(tool).penWidths.size();
        // An item without a valid slot writes its width to the selected one. The width is stored
        // before selectPen, so the pen already has it when it is selected.
        const int slot = hasSlot ? item->penSlot() : params().penSlot;
        setPenWidthAt(tool, slot, item->penWidth());
        if (slot != params().penSlot)
            selectPen(slot);
    }
    if (item->hasSubShapes())
        setSubShape(item->subShape());
    setShapeStyles(tool, item->shapeStyles());
    setShapeFlags(tool, item->shapeFlags());
    if (tool == Shape::Text) {
        const QFont font = item->textFont();
        setFontBold(font.weight() > QFont::Medium);
        setFontItalic(font.style() != QFont::StyleNormal);
        setFontFamily(font.family());
    }
    if (shapeHasEffect(tool)) {
        // The effect has to be set before the level, which is bounded by the range of the current
        // effect.
        setEffect(item->effect());
        const PaintScene *scene = item->paintScene();
        setEffectLevel(scene ? scene->effectLevelFromPixels(item->effectLevel()) : item->effectLevel());
    }
    checkWidgetStates();
}
