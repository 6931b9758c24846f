#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "ui/widgets/outputoptionswidget.h"
#include "ui_paintbar0.h"
#include "ui_paintbar1.h"

// What isn't built yet, or only as far as the widgets need it.

void PaintBar::setColor(const QColor &color)
{
    if (color.isValid() && color != currentParams().penColor)
        emit colorChanged(color);
}

void PaintBar::setAlpha(int alpha)
{
    QColor color = currentParams().penColor;
    color.setAlpha(qBound(0, alpha, 255));
    setColor(color);
}

void PaintBar::stepAlpha(bool increase) { setAlpha(currentParams().penColor.alpha() + (increase ? 5 : -5)); }

void PaintBar::pickCustomOutlineColor() {}
void PaintBar::pickCustomBackgroundColor() {}
void PaintBar::requestOutput(DestinationFlags) {}
void PaintBar::setPenStyle(int) {}
void PaintBar::setArrowStartStyle(int) {}
void PaintBar::setArrowEndStyle(int) {}
void PaintBar::setMagnifyStyle(int) {}
void PaintBar::setShadowWidthForOutput(int) {}
void PaintBar::setBorderWidthForOutput(int) {}
void PaintBar::enableShadowForOutput(bool) {}
void PaintBar::enableBorderForOutput(bool) {}

void PaintBar::enableUndo(bool on) { m_toolBarForm->pb_undo->setEnabled(on); }
void PaintBar::enableRedo(bool on) { m_toolBarForm->pb_redo->setEnabled(on); }

bool PaintBar::isShadowForOutputEnabled() const { return m_outputOptions && m_outputOptions->isShadowEnabled(); }
bool PaintBar::isBorderForOutputEnabled() const { return m_outputOptions && m_outputOptions->isBorderEnabled(); }

void PaintBar::updateEffectLevelWidget()
{
    QSlider *slider = m_paramBarForm->hs_effectLevel;
    const QSignalBlocker blocker(slider);
    const bool magnifies = m_currentShape == Shape::Magnifier;
    slider->setRange(magnifies ? 100 : 3, magnifies ? 600 : 24);
    slider->setSingleStep(magnifies ? 20 : 1);
    slider->setPageStep(magnifies ? 20 : 1);
}

void PaintBar::updateWidgetVisibility()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    QList<QWidget *> shown;
    switch (m_currentShape) {
    case Shape::RectEllipse:
    case Shape::LegacyEllipse:
        shown = {ui.group_pen, m_colorBoard, ui.pb_rectFill, ui.group_shapes, ui.group_combos, ui.cbb_penStyle};
        break;
    case Shape::LegacyLine:
    case Shape::Arrow:
        shown = {ui.group_pen,           m_colorBoard,    ui.pb_arrowToggle,    ui.group_combos,
                 ui.cbb_arrowStartStyle, ui.cbb_penStyle, ui.cbb_arrowEndStyle};
        break;
    case Shape::Pencil:
        shown = {ui.group_pen, m_colorBoard, ui.group_combos, ui.cbb_penStyle};
        break;
    case Shape::Highlighter:
        shown = {ui.group_pen, m_colorBoard, ui.pb_rectFill, ui.pb_ellipseFill};
        break;
    case Shape::Text:
        shown = {m_colorBoard, ui.group_font, ui.group_combos, ui.cbb_fontFamily, ui.cbb_fontScale};
        break;
    case Shape::Mosaic:
        shown = {ui.group_pen, ui.pb_rectFill, ui.pb_ellipseFill, ui.group_effect};
        break;
    case Shape::Eraser:
        shown = {ui.group_pen, ui.pb_rectFill, ui.pb_ellipseFill};
        break;
    case Shape::Number:
        shown = {m_colorBoard, ui.group_number, ui.group_combos, ui.cbb_fontScale};
        break;
    case Shape::Magnifier:
        shown = {ui.group_pen,       m_colorBoard,    ui.group_shapes,    ui.group_effect,
                 ui.pb_clearContent, ui.group_combos, ui.cbb_magnifyStyle};
        break;
    case Shape::NoShape:
        break;
    }
    const QList<QWidget *> all{ui.group_pen,      ui.pb_rectFill,     ui.pb_ellipseFill,  ui.pb_strokeFill,
                               ui.group_shapes,   ui.group_number,    ui.group_font,      ui.group_effect,
                               ui.pb_clearContent, ui.group_combos,   ui.cbb_fontFamily,  ui.cbb_fontScale,
                               ui.cbb_arrowStartStyle, ui.cbb_penStyle, ui.cbb_arrowEndStyle, ui.cbb_magnifyStyle,
                               ui.pb_arrowToggle, m_colorBoard};
    for (QWidget *widget : all)
        widget->setVisible(shown.contains(widget));
}
