/*
 * Lays out a row of buttons next to an area of the screen, paints it, and turns mouse events in
 * scene coordinates into signals of the single buttons. Changes of titles and visibility lead to
 * adjust(), which measures the buttons, places the row and then finds the hovered button anew. The
 * last pointer position is kept in the row's own coordinates and has to be corrected when the row
 * moves. From press to release the hovered button is frozen, so that a held button keeps its
 * signals even if the pointer leaves it. A press goes to the button hovered before it, so moves
 * have to be reported first.
 */
#include "paintview/buttoncontaineritem.h"

#include "annotate/paintscene.h"
#include "paintview/paintview.h"
#include "settings/globals.h"
#include "utils/system/screens.h"

#include <QPainter>
#include <QStyleOptionGraphicsItem>
#include <QTimer>
#include <QtMath>

#include <cmath>

namespace {

// A button held for one second reports a long press after 500, 650, 800 and 950 ms.
constexpr int longPressDelay = 500;    // ms
constexpr int longPressInterval = 150; // ms

} // namespace

// No layout gives a negative size, so the first adjust() with a valid area sees a change and
// announces the geometry to the scene.
ButtonContainerItem::ButtonContainerItem() : m_size(-1, -1) { setAcceptHoverEvents(true); }

void ButtonContainerItem::addButton(BaseGraphicsButton *button)
{
    if (!button)
        return;
    // The button gets its place in the row only with the next adjust().
    button->m_container = this;
    m_buttons.append(button);
    connect(button, &BaseGraphicsButton::tooltipChanged, this, &ButtonContainerItem::updateTooltips);
    connect(button, &BaseGraphicsButton::titleChanged, this, &ButtonContainerItem::adjust);
    connect(button, &BaseGraphicsButton::visibilityChanged, this, &ButtonContainerItem::adjust);
    connect(button, &BaseGraphicsButton::updateRequest, this, [this](const QRectF &rect) { update(rect); });
}

void ButtonContainerItem::setButtonsVisible(bool visible)
{
    for (BaseGraphicsButton *button : std::as_const(m_buttons))
        button->setVisible(visible);
}

void ButtonContainerItem::setButtonsEnabled(bool enabled)
{
    for (BaseGraphicsButton *button : std::as_const(m_buttons))
        button->setEnabled(enabled);
}

// Takes effect with the next adjust(), where it widens the gap between row and area.
void ButtonContainerItem::setSpacingMode(int borderWidth) { m_borderWidth = borderWidth; }

// Layout

void ButtonContainerItem::adjust()
{
    if (m_adjusting)
        return; // a button has answered to new metrics with another title: it is measured below
    // Without an area there is nothing to stand beside: the row stays where it is, and paint()
    // draws nothing.
    if (!m_area.isValid()) {
        reset();
        return;
    }
    m_adjusting = true;
    const QScreen *screen = screenNearestTo(m_area.bottomLeft());
    // Without a screen the area itself is the limit, at scale 1.
    const QRect screenRect = screen ? screen->geometry() : m_area;
    // Has to come before measuring, as the buttons may answer with other titles.
    setDeviceMetrics(screen ? screen->devicePixelRatio() : 1.0, uiScaleOf(screen));
    double fontHeight = 0;
    // Hidden buttons count too, so the row keeps its height when buttons come and go.
    for (const BaseGraphicsButton *button : std::as_const(m_buttons))
        fontHeight = qMax(fontHeight, std::ceil(button->fontHeight()));
    updateStyle(fontHeight);
    const QSizeF size = layOutButtons(fontHeight);
    const QPointF formerPos = pos();
    setPos(positionFor(size, screenRect).toPoint()); // on whole pixels, for sharp icons and lines
    // If the row moves from x 100 to 140, a point at 50 in the row becomes 10. During a press it
    // is left alone, and the release sets it afresh.
    if (m_lastPoint && !m_pressing)
        *m_lastPoint += formerPos - pos(); // the pointer hasn't moved along
    if (size != m_size) {
        // The scene has to hear of it while the old size still holds, or its index of items goes
        // wrong.
        prepareGeometryChange();
        m_size = size;
    }
    update();
    // Cleared before the hover and the signal below, so that a title changed in answer to them
    // starts a new layout.
    m_adjusting = false;
    updateHover(); // the row may have moved to or from the pointer
    emit geometryChanged();
}

void ButtonContainerItem::setDeviceMetrics(double devicePixelRatio, double uiScale)
{
    if (devicePixelRatio == m_devicePixelRatio && uiScale == m_uiScale)
        return;
    m_devicePixelRatio = devicePixelRatio;
    m_uiScale = uiScale;
    for (BaseGraphicsButton *button : std::as_const(m_buttons))
        button->setDeviceMetrics(devicePixelRatio, uiScale);
}

void ButtonContainerItem::updateStyle(double fontHeight)
{
    // An odd number goes up to the next even one: scale 1 gives 6, scale 1.25 gives 8, and scale
    // 1.5 turns 9 into 10.
    const int sidePadding = (qCeil(6 * m_uiScale) + 1) / 2 * 2; // even, so that icons stay sharp
    m_style.lineWidth = m_uiScale;
    m_style.innerMargin = 2 * m_uiScale;
    m_style.iconSize = 1.2 * fontHeight;
    m_style.spacing = scaled(4, m_uiScale);
    m_style.paddings = QMarginsF(sidePadding, 5 * m_uiScale, sidePadding, 5 * m_uiScale);
}

QSizeF ButtonContainerItem::layOutButtons(double fontHeight)
{
    double x = 0.5 * m_uiScale;
    double height = 0;
    for (BaseGraphicsButton *button : std::as_const(m_buttons)) {
        // A hidden button keeps its old rectangle, so isShown() has to be asked before rect() is
        // used.
        if (!button->isShown())
            continue;
        double width = button->titleWidth();
        if (const int icons = button->iconCount(); icons > 0) {
            // A title is one more piece to set apart: two icons alone have one gap, two icons with
            // a title have two.
            const int gaps = button->title().isEmpty() ? icons - 1 : icons;
            width += icons * m_style.iconSize + gaps * m_style.spacing;
        }
        const QRectF content(x, 0.5 * m_uiScale, std::ceil(width), fontHeight);
        // The paddings only add to the size, and the corner stays at x. A title 40.3 wide with
        // paddings of 6 makes a button of 41 + 12 = 53.
        button->m_rect = QRectF(content.topLeft(), content.marginsAdded(m_style.paddings).size());
        x += button->m_rect.width();
        height = qMax(height, button->m_rect.height());
    }
    // At scale 1 a single button 53 wide gives a row of 0.5 + 53 + 1 = 54.5.
    return {x + int(1 + 0.5 * m_uiScale), height + int(m_uiScale)};
}

// Above the area, else beside it, below it or at last inside it.
QPointF ButtonContainerItem::positionFor(const QSizeF &size, const QRect &screen) const
{
    const int gap = scaled(4, m_uiScale) + m_borderWidth;
    const QRect &area = m_area;
    // Stays like this if no side has room, which puts the row inside the area.
    QPointF pos = area.topLeft();
    if (area.top() - screen.top() > size.height())
        pos.setY(area.top() - size.height() - gap);
    else if (area.left() - screen.left() >= size.width() + gap)
        pos.setX(area.left() - gap - size.width());
    else if (screen.right() - area.right() >= size.width() + gap)
        pos.setX(area.right() + gap);
    else if (screen.bottom() - area.bottom() >= size.height() + gap)
        pos.setY(area.bottom() + gap);
    // Little room above an area is enough for the row, and an area may begin on another screen.
    const auto kept = [](double pos, double length, int first, int last) {
        // The first edge wins: a row longer than the screen begins at that edge and runs over the
        // other. A row 30 high above an area at 32, with a gap of 4, would start at -2 and is
        // moved to 0.
        return qMax(qMin(pos, last - length), double(first));
    };
    return {kept(pos.x(), size.width(), screen.left(), screen.right()),
            kept(pos.y(), size.height(), screen.top(), screen.bottom())};
}

QRect ButtonContainerItem::globalGeometry() const
{
    const PaintView *view = viewOf(this);
    if (!isVisible() || !view)
        return {};
    // Only the corner is mapped by the view; the size is that of the rectangle in the scene.
    const QRect rect = sceneBoundingRect().toRect();
    return {view->mapToGlobal(view->mapFromScene(rect.topLeft())), rect.size()};
}

void ButtonContainerItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    // The scene sees the pointer itself only while the user draws, and then the row is in the way.
    if (!widget || option->state.testFlag(QStyle::State_MouseOver) || !m_area.isValid())
        return;
    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setClipRect(boundingRect(), Qt::IntersectClip);
    // Gathers the rectangles of the shown buttons for the frame, which is drawn after them and so
    // lies on top.
    QRectF row;
    for (BaseGraphicsButton *button : std::as_const(m_buttons)) {
        if (!button->isShown())
            continue;
        button->paint(painter, m_style);
        row |= button->rect();
    }
    m_style.paintLine(painter, row.topLeft(), row.topRight());
    m_style.paintLine(painter, row.bottomLeft(), row.bottomRight());
    m_style.paintLine(painter, row.topLeft(), row.bottomLeft());
    m_style.paintLine(painter, row.topRight(), row.bottomRight());
    // The first enabled button has no separator, and disabled ones are passed over: of three with
    // the second disabled, only the third paints one.
    bool isFirst = true;
    for (BaseGraphicsButton *button : std::as_const(m_buttons)) {
        if (!button->isShown() || !button->isEnabled())
            continue;
        if (!isFirst)
            button->paintSeparator(painter, m_style);
        isFirst = false;
    }
    painter->restore();
}

// Mouse

void ButtonContainerItem::trackPoint(const QPointF &scenePos) { m_lastPoint = mapFromScene(scenePos); }

BaseGraphicsButton *ButtonContainerItem::buttonAt(const QPointF &point) const
{
    if (!isVisible() || !contains(point))
        return nullptr;
    for (BaseGraphicsButton *button : m_buttons) {
        // A disabled button is never found, so it gets neither hover nor press.
        if (button->isShown() && button->isEnabled() && button->rect().contains(point))
            return button;
    }
    return nullptr;
}

void ButtonContainerItem::setHoveredButton(BaseGraphicsButton *button)
{
    if (button != m_hoveredButton) {
        // The former button is told before the member changes, the new one after it.
        if (m_hoveredButton)
            emit m_hoveredButton->hovered(false);
        m_hoveredButton = button;
        if (button)
            emit button->hovered(true);
    }
    // Comes with every call, also when the button is still the same.
    if (m_hoveredButton && m_hoveredButton->hasMouseTracking())
        emit m_hoveredButton->mouseMoved();
    updateTooltips();
}

void ButtonContainerItem::updateHover()
{
    if (!m_pressing)
        setHoveredButton(m_lastPoint ? buttonAt(*m_lastPoint) : nullptr);
}

// A hidden row leaves no tooltip behind.
QVariant ButtonContainerItem::itemChange(GraphicsItemChange change, const QVariant &value)
{
    // Qt sends this after the change, so buttonAt() already sees the row as hidden and finds
    // nothing.
    if (change == ItemVisibleHasChanged)
        updateHover();
    return QGraphicsItem::itemChange(change, value);
}

void ButtonContainerItem::handleMouseMove(const QPointF &scenePos)
{
    trackPoint(scenePos);
    updateHover();
}

bool ButtonContainerItem::handleMousePress(const QPointF &scenePos)
{
    // Set even if the press hits no button: the hover stays frozen until the release.
    m_pressing = true;
    trackPoint(scenePos);
    if (!m_hoveredButton)
        return false;
    clearTooltips();
    // Comes before the signal, so that an answer to pressed() that leads to reset() also stops the
    // timer.
    startLongPress();
    m_pressedButton = m_hoveredButton;
    emit m_pressedButton->pressed();
    return true;
}

void ButtonContainerItem::handleMouseRelease(const QPointF &scenePos)
{
    stopLongPress();
    m_pressing = false;
    // The member is emptied before the signal, so one press gives one release. It goes to the
    // pressed button wherever the pointer is now, even after a reset() in between.
    if (BaseGraphicsButton *button = std::exchange(m_pressedButton, nullptr))
        emit button->released();
    trackPoint(scenePos);
    updateHover();
}

void ButtonContainerItem::forwardWheel(int delta)
{
    if (m_hoveredButton)
        emit m_hoveredButton->mouseWheeled(delta);
}

void ButtonContainerItem::reset()
{
    stopLongPress();
    // Called directly, because updateHover() does nothing during a press.
    setHoveredButton(nullptr);
    m_pressing = false;
    // Without a point no button is hovered until the next mouse event.
    m_lastPoint.reset();
}

void ButtonContainerItem::updateTooltips()
{
    // The empty list takes away the tooltips of the button that was left.
    if (auto *paintScene = qobject_cast<PaintScene *>(scene()))
        paintScene->setTooltips(m_hoveredButton ? m_hoveredButton->tooltips() : QStringList());
}

// A held button

void ButtonContainerItem::startLongPress()
{
    if (m_longPressTimer)
        return;
    m_longPressSpeed = 1.0;
    m_longPressTimer = new QTimer(this);
    // The first wait is longer than the later ones, so each timeout starts the next.
    m_longPressTimer->setSingleShot(true);
    connect(m_longPressTimer, &QTimer::timeout, this, &ButtonContainerItem::repeatLongPress);
    m_longPressTimer->start(longPressDelay);
}

void ButtonContainerItem::repeatLongPress()
{
    if (!m_hoveredButton)
        return;
    // The speed grows before it is sent: an acceleration of 1.1 gives 1.1, 1.21, 1.331.
    m_longPressSpeed *= m_hoveredButton->longPressAcceleration();
    emit m_hoveredButton->longPressed(m_longPressSpeed);
    if (m_longPressTimer) // the answer may have ended the press
        m_longPressTimer->start(longPressInterval);
}

void ButtonContainerItem::stopLongPress()
{
    if (!m_longPressTimer)
        return;
    m_longPressTimer->stop();
    // This may run inside the timer's own timeout, where deleting it at once would destroy the
    // sender of the signal. The null pointer tells repeatLongPress() not to go on.
    m_longPressTimer->deleteLater();
    m_longPressTimer = nullptr;
}
