#include "paintbar/paintbar.h"

// What isn't built yet.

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

void PaintBar::enableUndo(bool) {}
void PaintBar::enableRedo(bool) {}
void PaintBar::setPenStyle(int) {}
void PaintBar::setArrowStartStyle(int) {}
void PaintBar::setArrowEndStyle(int) {}
void PaintBar::setMagnifyStyle(int) {}
void PaintBar::setShadowWidthForOutput(int) {}
void PaintBar::setBorderWidthForOutput(int) {}
void PaintBar::enableShadowForOutput(bool) {}
void PaintBar::enableBorderForOutput(bool) {}
void PaintBar::updateWidgetVisibility() {}
