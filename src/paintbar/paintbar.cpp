#include "paintbar/paintbar.h"

#include "paintbar/sharepalette.h"

#include <QKeyEvent>

// The toolbar without its windows: it keeps the state of the tools and tells about
// its changes. Whatever only touches a widget has nothing to do yet.

PaintBar::PaintBar(QWidget *host, Qt::WindowFlags) : QWidget(host), m_hostWidget(host), m_barScale(uiScale)
{
    Q_CHECK_PTR(host);
    setFixedSize(0, 0);
    initToolDefaults();
    for (ToolParams &p : m_toolParams)
        p.penColor = Qt::red;
    connect(this, &PaintBar::colorChanged, this, &PaintBar::updateCurrentColor);
}

PaintBar::~PaintBar() = default;

void PaintBar::keyPressEvent(QKeyEvent *event) { event->ignore(); }

void PaintBar::keyReleaseEvent(QKeyEvent *event) { event->ignore(); }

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

bool PaintBar::handleKeyPress(QKeyEvent *) { return false; }

bool PaintBar::handleKeyRelease(QKeyEvent *) { return false; }

bool PaintBar::isShown() const { return false; }

void PaintBar::hideBars(bool reset, bool)
{
    if (reset)
        resetShape();
}

void PaintBar::hide() { hideBars(true, false); }

void PaintBar::updatePaintRect(const QRect &global, int borderWidth, int gap, const QRect &avoidanceGeometry)
{
    m_paintRect = global;
    m_paintBorderWidth = borderWidth;
    m_barGap = gap;
    m_avoidanceGeometry = avoidanceGeometry;
}

void PaintBar::show(bool) {}
void PaintBar::adjustBarPositions() {}
void PaintBar::retranslateUi() {}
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
void PaintBar::checkWidgetStates() {}
void PaintBar::updateWidgetVisibility() {}
void PaintBar::updateSlidersStyle() {}
void PaintBar::updateFontScaleWidget() {}
void PaintBar::updatePenButton(int) {}
void PaintBar::showParamBar() {}
void PaintBar::hideParamBar() {}
