/*
 * Shows, hides and places the two bars of the toolbar, and takes the keys that act on the selected
 * tool. updatePaintRect stores the surroundings, adjustBarPositions finds the screen for them, and
 * layoutBars then places the tool bar before the parameter bar, whose place is worked out from the
 * tool bar's rectangle and side. The parameter bar takes part only while a tool is selected.
 * Rectangles are handled in global coordinates throughout, whether a bar is a window or a child
 * widget.
 */
#include "paintbar/paintbar.h"

#include "platform/services/windowroles.h"
#include "platform/x11/resolvedkey.h"
#include "ui/windows/windowfade.h"
#include "utils/system/screens.h"

#include <QCursor>
#include <QFrame>
#include <QKeyEvent>
#include <QLayout>
#include <QScreen>

namespace {

// Takes effect at once.
constexpr FadeOptions fadeAtOnce(FadeOptions::Kind kind) { return {kind, 0, true, -1}; }

// The size for the widgets that are shown from now on. Layouts inside others would
// tell of a change only after the next turn of the event loop.
QSize currentSizeHint(const QWidget *bar)
{
    // findChildren() lists a frame before the frames inside it, so walking backwards activates the
    // inner layouts first and the outer ones then add up fresh sizes.
    const QList<QFrame *> frames = bar->findChildren<QFrame *>();
    for (auto frame = frames.rbegin(); frame != frames.rend(); ++frame) {
        if (QLayout *layout = (*frame)->layout())
            layout->activate();
    }
    return bar->sizeHint();
}

// A widget without a parent is a window, so the branch for child widgets can count on
// parentWidget().
QRect globalRect(const QWidget *bar)
{
    return bar->isWindow() ? bar->geometry() : QRect(bar->parentWidget()->mapToGlobal(bar->pos()), bar->size());
}

// The reverse of globalRect(): only the corner is mapped, the size is the same in both systems.
void setGlobalRect(QWidget *bar, const QRect &rect)
{
    bar->setGeometry(bar->isWindow() ? rect : QRect(bar->parentWidget()->mapFromGlobal(rect.topLeft()), rect.size()));
}

} // namespace

// Showing

void PaintBar::show(bool)
{
    startOpacityAnimation(m_toolBar, fadeAtOnce(FadeOptions::FadeIn));
    if (m_currentShape != Shape::NoShape)
        startOpacityAnimation(m_paramBar, fadeAtOnce(FadeOptions::FadeIn));
    m_paramBar->resize(currentSizeHint(m_paramBar));
}

void PaintBar::hide() { hideBars(true, false); }

void PaintBar::hideBars(bool reset, bool)
{
    startOpacityAnimation(m_toolBar, fadeAtOnce(FadeOptions::FadeOut));
    startOpacityAnimation(m_paramBar, fadeAtOnce(FadeOptions::FadeOut));
    // Without a reset the tool stays selected, so a later show() brings the parameter bar back as
    // well.
    if (reset)
        resetShape();
}

void PaintBar::finishBarFades()
{
    startOpacityAnimation(m_toolBar, fadeAtOnce(FadeOptions::Blink));
    if (m_currentShape != Shape::NoShape)
        startOpacityAnimation(m_paramBar, fadeAtOnce(FadeOptions::Blink));
    if (isWanted && !isShown())
        show(false);
}

void PaintBar::showParamBar()
{
    // A visible parameter bar is only put in place again. Otherwise both bars are laid out, since
    // the tool bar must now leave room for the other one.
    if (isWidgetFullyFadedIn(m_paramBar)) {
        placeParamBar();
        return;
    }
    layoutBars();
    // While the tool bar is hidden the parameter bar stays hidden too; show() fades it in later if
    // a tool is still selected.
    if (isShown())
        startOpacityAnimation(m_paramBar, fadeAtOnce(FadeOptions::FadeIn));
}

void PaintBar::hideParamBar()
{
    if (isWidgetFullyFadedIn(m_paramBar))
        startOpacityAnimation(m_paramBar, fadeAtOnce(FadeOptions::FadeOut));
}

void PaintBar::raiseBars()
{
    if (!isShown())
        return;
    WindowRoles::instance()->raise(m_toolBar);
    if (isWidgetFullyFadedIn(m_paramBar))
        WindowRoles::instance()->raise(m_paramBar);
}

void PaintBar::setBarsOpacity(double opacity)
{
    m_toolBar->setWindowOpacity(opacity);
    m_paramBar->setWindowOpacity(opacity);
}

bool PaintBar::isShown() const { return isWidgetFullyFadedIn(m_toolBar); }

bool PaintBar::containsCursor() const
{
    // A hidden bar keeps its geometry, so each rectangle counts only together with the check that
    // its bar is shown.
    const QPoint cursor = QCursor::pos();
    return (isShown() && toolBarGlobalRect().contains(cursor)) ||
           (isWidgetFullyFadedIn(m_paramBar) && paramBarGlobalRect().contains(cursor));
}

QRect PaintBar::toolBarGlobalRect() const { return globalRect(m_toolBar); }

QRect PaintBar::paramBarGlobalRect() const { return globalRect(m_paramBar); }

// Placement

void PaintBar::updatePaintRect(const QRect &global, int borderWidth, int gap, const QRect &avoidanceGeometry)
{
    // Kept as members because layoutBars() also runs later, from showParamBar(), without new
    // surroundings.
    m_surroundings.area = global;
    m_surroundings.borderWidth = borderWidth;
    m_surroundings.gap = gap;
    m_surroundings.keptFree = avoidanceGeometry;
    adjustBarPositions();
}

QRect PaintBar::screenRectAt(const QPoint &point) const
{
    const QScreen *screen = screenNearestTo(point);
    if (!screen)
        return {};
    return useAvailableGeometry ? screen->availableGeometry() : screen->geometry();
}

void PaintBar::adjustBarPositions()
{
    // Must come first: both the placement and the scale are derived from this screen.
    m_surroundings.screen =
        screenOfArea(m_surroundings.area, [this](const QPoint &point) { return screenRectAt(point); });
    layoutBars();
    setBarScale(uiScaleOf(screenNearestTo(m_surroundings.screen.center())));
}

void PaintBar::layoutBars()
{
    const bool withParamBar = m_currentShape != Shape::NoShape;
    placeToolBar(withParamBar);
    if (withParamBar)
        placeParamBar();
}

void PaintBar::placeToolBar(bool withParamBar)
{
    // The gap counts as well: with a spacing of 2 and a parameter bar 30 high, 32 are reserved.
    const int paramBarSpace = withParamBar ? barSpacing() + currentSizeHint(m_paramBar).height() : 0;
    // The leading :: is needed, as the plain name would find the member function.
    const ToolBarPlace place = ::placeToolBar(currentSizeHint(m_toolBar), m_surroundings, paramBarSpace,
                                              [this](const QPoint &point) { return screenRectAt(point); });
    m_barSide = place.side;
    setGlobalRect(m_toolBar, place.geometry);
}

void PaintBar::placeParamBar()
{
    setGlobalRect(m_paramBar, ::placeParamBar(currentSizeHint(m_paramBar), {toolBarGlobalRect(), m_barSide},
                                              barSpacing(), m_surroundings.screen));
}

// The 0.01 makes halves round down: a scale of 1.25 gives 2.49 and so 2, where 2.5 would give 3.
// The device pixel ratio is applied after rounding and its fraction cut off.
int PaintBar::barSpacing() const { return int(qRound(2 * m_barScale - 0.01) * appDevicePixelRatio); }

// Keys

bool PaintBar::handleKeyRelease(QKeyEvent *event)
{
    if (resolvedKey(event) == Qt::Key_Shift)
        emit shiftModifierChanged(false);
    return false;
}

bool PaintBar::handleKeyPress(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    if (key == Qt::Key_Shift) {
        emit shiftModifierChanged(true);
        return false;
    }
    // The modifiers must be Ctrl alone, so Ctrl+Shift+B does nothing here. Auto-repeat is left
    // out, or a held key would flip the setting again and again.
    if (m_currentShape != Shape::Text || event->isAutoRepeat() || event->modifiers() != Qt::ControlModifier)
        return false;
    if (key == Qt::Key_I)
        setFontItalic(!m_memory.font.italic());
    else if (key == Qt::Key_O)
        toggleOutline();
    else if (key == Qt::Key_B)
        setFontBold(m_memory.font.weight() <= QFont::Medium);
    else
        return false;
    checkWidgetStates();
    // A handled key is marked by accept() alone; the result is false on every path.
    event->accept();
    return false;
}
