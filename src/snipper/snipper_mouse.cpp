/*
 * Turns mouse, wheel and modifier input into the captured area, and passes what belongs to a
 * drawing tool on to PaintView. While the left button is up, a new cursor position also settles
 * which edge or corner is under it; a press freezes that choice and stores the starting point and
 * area. Moves then recompute the area from that start, and setSnipRect passes the result to the
 * mask, the bars and the listeners. A left release leads to the Selected state, at once or after a
 * short wait for window detection. All of this shares m_capture, so the order of its updates
 * matters.
 */
#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "platform/keyboard/keyboard.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "snipper/areageometry.h"
#include "snipper/cornertipitem.h"
#include "snipper/windowpicker.h"
#include "utils/system/inputhelpers.h"

#include <QCoreApplication>
#include <QCursor>
#include <QMouseEvent>
#include <QTimer>
#include <QWheelEvent>
#include <QWindow>

namespace {

constexpr int handleAlone = 1;          // px: inner margin of an area whose handles lie on its outermost pixels
constexpr double handleReach = 4;       // outside them, while the inside belongs to the drawing tool
constexpr double dragThreshold = 2;     // a shorter way is a click
constexpr double snapReach = 25 * 0.33; // from which the cursor jumps onto a handle
constexpr int longestDetection = 200;    // ms, of what was clicked on
constexpr QSize singlePixel(1, 1);
constexpr QSize noMaximum(-1, -1);

// The right and bottom of a QRect are its last pixels: with bounds of 1920 x 1080 at the origin, x
// = 1920 becomes 1919.
QPoint clampedTo(const QRect &bounds, const QPoint &point)
{
    // qBound needs a minimum that is not above its maximum, which an invalid rectangle cannot
    // give.
    if (!bounds.isValid())
        return point;
    return {qBound(bounds.left(), point.x(), bounds.right()), qBound(bounds.top(), point.y(), bounds.bottom())};
}

// Relies on the order of the enumerators: those up to Left are edges and corners. Other tests
// compare with Move to tell gestures on the area from those for the drawing tool.
bool isHandle(AnchorPos anchor) { return anchor <= AnchorPos::Left; }

bool isDiagonal(Qt::CursorShape shape) { return shape == Qt::SizeFDiagCursor || shape == Qt::SizeBDiagCursor; }

} // namespace

// Buttons

void Snipper::mousePressEvent(QMouseEvent *event)
{
    // The flag comes last, so a press that is refused for another reason doesn't use it up.
    if (!m_capture->active || m_capture->childWindowCount > 0 || std::exchange(m_capture->ignoreNextClick, false))
        return;
    if (!Keyboard::instance()->isWith(this))
        takeFocus();
    if (m_capture->options.type == SnipType::SuperSnip)
        m_capture->touched = true;
    // Must come before the button is recorded below: with the left button up this still updates
    // resizeType, which then says what the press has grabbed.
    setCursorPos(event->globalPosition().toPoint());
    // These presses never enter pressedButtons, so their releases are ignored.
    if (m_capture->options.type == SnipType::ColorPicking) {
        if (event->button() == Qt::LeftButton)
            m_capture->hasCopiedText = getColorPicker()->sendColorToClipboard();
        if (event->button() == Qt::LeftButton || event->button() == Qt::RightButton)
            closeWithoutOutput();
        return;
    }

    logging::trace("Button {} pressed, held {}, state {}, source {}", int(event->button()),
                   int(m_capture->pressedButtons), int(m_state), int(event->source()));
    // From here until the left button's release, updateCursorShape no longer recomputes
    // resizeType, and the drag keeps its handle even if the pointer leaves it.
    m_capture->pressedButtons |= event->button();
    if (m_state == State::Drawing)
        pressWhileDrawing(event);
    else
        pressOnArea(event);
}

void Snipper::pressWhileDrawing(QMouseEvent *event)
{
    bool isTaken = false;
    // Beyond Move the press lies on the drawing, not on the frame, and the tool gets it. On the
    // frame a left press resizes or moves the area without leaving the Drawing state.
    if (m_capture->resizeType > AnchorPos::Move) {
        PaintView::mousePressEvent(event);
        isTaken = event->isAccepted();
    } else if (event->button() == Qt::LeftButton) {
        beginDrag();
        reviseCursorPosForResizing();
        dragSnipRect();
    }
    // The middle button triggers output unless PaintView has accepted the press for itself.
    if (event->button() == Qt::MiddleButton && !isTaken)
        output(DestinationFlags(m_settings.middleClickOutput), m_settings.quitAfterMiddleClick);
}

void Snipper::pressOnArea(QMouseEvent *event)
{
    switch (event->button()) {
    case Qt::RightButton:
        if (m_state == State::Hovering)
            closeWithoutOutput();
        else if (m_state == State::Selected && !m_capture->isWhiteboard()) // that has no other area
            hoverAtCursor();
        return;
    case Qt::MiddleButton:
        output(DestinationFlags(m_settings.middleClickOutput), m_settings.quitAfterMiddleClick);
        return;
    case Qt::LeftButton:
        break;
    default:
        return;
    }

    // A click that still waits for detection is completed first, since it may change the state
    // that the lines below depend on.
    finishClick();
    beginDrag();
    // The release looks at whether this question is still open, and if so waits for the answer.
    if (m_state == State::Hovering && isWindowDetectionActive())
        m_windowPicker->askForClick(m_capture->cursorPos);
    // Without Ctrl the flag keeps its value; it is cleared when Ctrl is released or the area is
    // moved.
    if (event->modifiers().testFlag(Qt::ControlModifier))
        m_capture->centerResize = m_state == State::Hovering || m_state == State::Selected;
    // A press while hovering changes no state yet: only the way the pointer goes from here tells a
    // click from a drag. On a selected area the controls have the first claim.
    if (m_state != State::Selected || m_controls->handleMousePress(mapToScene(event->position().toPoint())))
        return;
    reviseCursorPosForResizing();
    setState(State::Adjusting);
    dragSnipRect();
}

// Drags measure from this pair and not from the previous step, so rounding and clamping don't add
// up over many moves.
void Snipper::beginDrag()
{
    m_capture->areaAtPress = m_capture->area;
    m_capture->pressPos = m_capture->cursorPos;
}

void Snipper::mouseReleaseEvent(QMouseEvent *event)
{
    // A release counts only if its press was recorded, which leaves out presses that were ignored
    // or went to another window.
    if (m_capture->childWindowCount > 0 || !m_capture->pressedButtons.testFlag(event->button()))
        return;
    // The scene gets the end of each gesture that it got the start of, wherever that ends.
    const bool wasOnHandle = m_capture->resizeType <= AnchorPos::Move;
    if (m_capture->spaceMove && event->button() == Qt::LeftButton)
        endSpaceMove();
    // With the left button cleared, setCursorPos may choose a new resizeType. That is why
    // wasOnHandle is read before, while the value still describes the gesture that is ending.
    m_capture->pressedButtons.setFlag(event->button(), false);
    setCursorPos(event->globalPosition().toPoint());
    if (m_state == State::Drawing) {
        if (!wasOnHandle)
            PaintView::mouseReleaseEvent(event);
    } else if (event->button() == Qt::LeftButton) {
        m_controls->handleMouseRelease(mapToScene(event->position().toPoint()));
        // The picker may still be looking for what was clicked on. Selecting is then put off until
        // the timer or the next press calls finishClick.
        m_capture->isClickOpen = m_state == State::Hovering && m_windowPicker->isClickOpen();
        if (m_capture->isClickOpen)
            QTimer::singleShot(longestDetection, this, &Snipper::finishClick);
        else
            onLeftButtonReleased();
    }
    updateWindowPicker();
}

// Once it is known what lies under the pointer, or takes too long to find out
void Snipper::finishClick()
{
    // Taking the flag back makes this run once per open click, however many callers arrive.
    if (std::exchange(m_capture->isClickOpen, false))
        onLeftButtonReleased();
}

void Snipper::onLeftButtonReleased()
{
    switch (m_state) {
    case State::Hovering:
        // A click takes the area as detected, with its own proportions, so an earlier lock no
        // longer fits.
        resetAspectRatio();
        break;
    case State::Dragging:
    case State::Adjusting:
    case State::Refreshing:
        break;
    // In other states, such as Selected after a press on a control, the release has nothing to
    // complete.
    default:
        return;
    }

    const bool isNewArea = m_state != State::Adjusting;
    // An adjustment that left the area as it was at the press was really a click on its inside or
    // its frame.
    const bool isClick = !isNewArea && m_capture->area == m_capture->areaAtPress;
    if (m_state != State::Refreshing && isNewArea && m_capture->options.type == SnipType::SuperSnip) {
        setCursorPos(QCursor::pos());
        dragSnipRect();
        // Without an automatic destination the capture goes on as a normal one, so later presses
        // no longer mark it as touched.
        if (!m_capture->autoDestination.flags)
            m_capture->options.type = SnipType::Normal;
    }
    // The change of state can be refused, and then neither the paint bar nor an annotation may
    // react.
    if (!setState(State::Selected))
        return;
    if (isNewArea)
        maybeShowPaintBar(true);
    else if (isClick)
        clickAnnotation(mapFromGlobal(m_capture->cursorPos));
}

void Snipper::mouseDoubleClickEvent(QMouseEvent *event)
{
    // Qt sends this event in place of the second press, so it repeats the checks and the
    // bookkeeping of mousePressEvent.
    if (!m_capture->active || m_capture->childWindowCount > 0 || std::exchange(m_capture->ignoreNextClick, false))
        return;
    setCursorPos(event->globalPosition().toPoint());
    m_capture->pressedButtons |= event->button();
    if (event->button() == Qt::LeftButton)
        beginDrag(); // the second press may be held
    // The tool comes first; output follows only if it leaves the event unaccepted.
    if (m_state == State::Drawing) {
        PaintView::mouseDoubleClickEvent(event);
        if (event->isAccepted())
            return;
    }
    if (event->button() != Qt::LeftButton)
        return;
    if (m_state == State::Selected && m_controls->handleMousePress(mapToScene(event->position().toPoint())))
        return;

    const bool isOnArea =
        (m_state == State::Drawing || m_state == State::Selected) && m_capture->area.contains(m_capture->cursorPos);
    // A whiteboard is not output by a double click if that would also close it.
    if (isOnArea && !(m_capture->isWhiteboard() && m_settings.quitAfterDoubleClick))
        output(DestinationFlags(m_settings.doubleClickOutput), m_settings.quitAfterDoubleClick);
}

// Back from a fixed area to the choice of a window
void Snipper::hoverAtCursor()
{
    // Comes before the question to the picker, because showPickedArea drops answers outside
    // Hovering.
    setState(State::Hovering);
    hidePaintBar(true, false, false);
    m_windowPicker->askAgain(clampedTo(m_capture->desktopRect, QCursor::pos()));
}

// Moves

void Snipper::setCursorPos(const QPoint &globalPos)
{
    // Stored first, since the updates below work from this position.
    m_capture->cursorPos = clampedTo(m_capture->desktopRect, globalPos);
    updateCrossLinePositions();
    updateCursorShape();
    updateColorPicker(false);
}

void Snipper::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_capture->active)
        return; // a late one of the last capture must not change the first area of this one
    const QPointF scenePos = mapToScene(event->position().toPoint());
    emit cursorScenePosChanged(scenePos);
    // Takes the pointer's present place instead of the event's, so that the area doesn't trail
    // behind when moves have queued up.
    setCursorPos(QCursor::pos());
    if (m_cornerTips)
        m_cornerTips->updateHover(m_capture->cursorPos);

    switch (m_state) {
    case State::Hovering:
        moveWhileHovering();
        break;
    case State::Dragging:
    case State::Adjusting:
        dragSnipRect();
        break;
    case State::Drawing:
        // The same split as at the press: the tool gets moves inside the area, while a held left
        // button on the frame drags the area. During a space move the tool gets none, or it would
        // go on drawing.
        if (m_capture->resizeType > AnchorPos::Move) {
            if (!m_capture->spaceMove)
                PaintView::mouseMoveEvent(event);
        } else if (m_capture->pressedButtons.testFlag(Qt::LeftButton)) {
            dragSnipRect();
        }
        break;
    case State::Selected:
        m_controls->handleMouseMove(scenePos);
        // The controls have only now learned the new position, so the shape chosen in setCursorPos
        // may belong to the button hovered before.
        updateCursorShape();
        break;
    default:
        break;
    }
}

// While another program has a menu open, it gets all that the mouse does.
void Snipper::catchUpWithCursor()
{
    checkDesktop();
    const bool isFree = m_state == State::Hovering && m_capture->childWindowCount == 0;
    // Both sides are clamped; otherwise a pointer outside the desktop would differ each time and
    // cause an event on each call.
    if (isFree && clampedTo(m_capture->desktopRect, QCursor::pos()) != m_capture->cursorPos)
        postSyntheticMouseEvent(this, Qt::NoButton, QEvent::MouseMove);
}

// The press that closes such a menu never comes here, and Qt drops what follows a press that it doesn't know.
void Snipper::makeUpForMissedPress(const QMouseEvent *move)
{
    // Left held according to the event but not in pressedButtons means that the press was missed.
    if (m_state != State::Hovering || m_capture->childWindowCount > 0 || m_capture->pressedButtons ||
        move->buttons() != Qt::LeftButton)
        return;
    QMouseEvent press(QEvent::MouseButtonPress, move->position(), move->globalPosition(), Qt::LeftButton,
                      Qt::LeftButton, move->modifiers());
    // Sent to the window rather than to this widget, so that Qt itself registers the press and
    // delivers the release. The call is synchronous: the press has been handled when it returns.
    QCoreApplication::sendEvent(windowHandle(), &press);
}

void Snipper::moveWhileHovering()
{
    const QPoint way = m_capture->cursorPos - m_capture->pressPos;
    // The longer of the two axes counts: at a scale of 1, a way of (2, 2) is still a click and (3,
    // 0) is a drag. With centerResize set, a drag starts without any way.
    const bool isDrag = m_capture->centerResize || qMax(qAbs(way.x()), qAbs(way.y())) > scaled(dragThreshold);
    if (m_capture->pressedButtons.testFlag(Qt::LeftButton) && isDrag) {
        // The state has to change first, because updateResizeType turns Inside into BottomRight
        // only while Dragging.
        setState(State::Dragging);
        setSnipRect(spannedArea(m_capture->pressPos, m_capture->cursorPos));
        // Replaces the start stored at the press, which may be a detected window, by the small
        // area just spanned.
        m_capture->areaAtPress = m_capture->area;
        // Called directly, since updateCursorShape skips it while the left button is held.
        updateResizeType();
        dragSnipRect();
        return;
    }
    const bool showsDetectedArea =
        isWindowDetectionActive() && m_capture->area.isValid() && m_capture->area.size() != singlePixel;
    // Both corners are the same point, which gives an area of one pixel. That size stands for
    // "nothing detected" and follows the cursor.
    if (!showsDetectedArea && !m_capture->historyPaused)
        setSnipRect(QRect(m_capture->cursorPos, m_capture->cursorPos));
}

// The area follows the cursor.
void Snipper::dragSnipRect()
{
    const bool isHeld = m_capture->pressedButtons.testFlag(Qt::LeftButton);
    // A whiteboard keeps its area. The second test stops calls that come after the button is up
    // but before the state has changed.
    if (m_capture->isWhiteboard() || (m_state == State::Dragging && !isHeld))
        return;
    if (m_capture->resizeType == AnchorPos::Move) {
        m_capture->centerResize = false;
        moveSnipRect(moveOffset(m_capture->pressPos, m_capture->cursorPos, heldModifiers().testFlag(Qt::ShiftModifier)),
                     true);
        return;
    }
    // Resizing needs a valid start, so a missing one becomes the pixel that was pressed.
    if (!m_capture->areaAtPress.isValid())
        m_capture->areaAtPress = QRect(m_capture->pressPos, singlePixel);
    const AreaDrag drag{m_capture->resizeType, m_capture->areaAtPress, m_capture->pressPos,
                        m_capture->cursorPos,  effectiveAspectRatio(), m_capture->centerResize};
    // The ratio has already gone into the drag, with the right anchor; a second check would apply
    // it again from BottomRight.
    setSnipRect(resizedByDrag(drag, m_capture->desktopRect), false);
}

// By an edge or a corner
bool Snipper::isResizing() const
{
    // While drawing, resizeType also changes under a pointer that merely passes over the frame, so
    // the held button is needed as proof.
    const bool isDrawnOn = m_state == State::Drawing && m_capture->pressedButtons.testFlag(Qt::LeftButton);
    return isHandle(m_capture->resizeType) && (m_state == State::Dragging || m_state == State::Adjusting || isDrawnOn);
}

void Snipper::moveSnipRect(const QPoint &offset, bool fromPressRect)
{
    // From the press the offset is the whole way, else one step. With left = 100 and whole ways of
    // 10 and then 15, the results are 110 and 115; added to the current area they would give 110
    // and 125.
    QRect moved = (fromPressRect ? m_capture->areaAtPress : m_capture->area).translated(offset);
    confineRect(moved, m_capture->desktopRect);
    setSnipRect(moved);
}

// The cursor goes onto the grabbed edge, so that the drag starts without a jump.
void Snipper::reviseCursorPosForResizing()
{
    if (m_capture->guideToggle || !isX11Session() || !isHandle(m_capture->resizeType))
        return;
    const QPoint offset = offsetToHandle(m_capture->area, m_capture->resizeType, m_capture->pressPos);
    // At a uiScale of 1 the reach of 8.25 is cut to 8, so a pointer 8 px away jumps and one 9 px
    // away stays.
    if (offset.isNull() || qMax(qAbs(offset.x()), qAbs(offset.y())) > int(snapReach * uiScale))
        return;
    const QPoint target = m_capture->pressPos + offset;
    QCursor::setPos(target);
    // The start of the drag moves along with the cursor. Otherwise the jump itself would count as
    // a drag and resize the area.
    m_capture->cursorPos = m_capture->pressPos = target;
}

// Inside means different things by state: the corner being pulled while Dragging, a move of the
// whole area once it is fixed, and the tool's ground while Drawing.
void Snipper::updateResizeType()
{
    if (m_state != State::Drawing) {
        m_capture->resizeType = areaAnchorAt(m_capture->area, m_capture->cursorPos, handleAlone, -1);
        if (m_capture->resizeType == AnchorPos::Inside)
            m_capture->resizeType = m_state == State::Dragging ? AnchorPos::BottomRight : AnchorPos::Move;
    } else if (m_capture->isWhiteboard()) {
        m_capture->resizeType = AnchorPos::Inside;
    } else if (!paintScene()->isDrawing()) {
        // Left alone during a stroke, so that crossing the frame doesn't turn drawing into
        // resizing.
        m_capture->resizeType = areaAnchorAt(m_capture->area, m_capture->cursorPos, handleAlone, scaled(handleReach));
    }
}

// Runs on the next pass of the event loop, after the current handler has finished.
void Snipper::updateCursorShapeLater() { QTimer::singleShot(0, this, &Snipper::updateCursorShape); }

void Snipper::updateCursorShape()
{
    const auto show = [this](Qt::CursorShape shape) { paintScene()->cursorFor(shape); };
    switch (m_state) {
    case State::Hovering: {
        // The cross lines already mark the position, so the pointer itself is hidden.
        const bool hasCrossLines = m_settings.autoCrossLines && m_capture->options.type != SnipType::SuperSnip;
        return show(hasCrossLines ? Qt::BlankCursor : Qt::CrossCursor);
    }
    case State::Refreshing:
        return show(Qt::PointingHandCursor);
    case State::Idle:
    case State::Quitting:
        return show(Qt::ArrowCursor);
    default:
        break;
    }

    if (m_controls->isVisible() && m_controls->hoveredButton())
        return show(m_controls->hoveredButton()->cursorShape());
    if (m_capture->pressedButtons.testFlag(Qt::LeftButton))
        return updateDragCursorShape();
    updateResizeType();
    // Inside the area while drawing, the shape is left to the tool.
    if (m_state != State::Drawing || m_capture->resizeType <= AnchorPos::Move)
        show(m_capture->area.isValid() ? cursorForAnchor(m_capture->resizeType) : Qt::CrossCursor);
}

void Snipper::updateDragCursorShape()
{
    Qt::CursorShape shape = m_capture->spaceMove ? Qt::SizeAllCursor : cursorForAnchor(m_capture->resizeType);
    // The anchor is looked up for display only; resizeType stays as grabbed, since the drag is
    // computed from the area at the press.
    if (isDiagonal(shape)) // a corner that has passed the opposite one is another corner
        shape = cursorForAnchor(areaAnchorAt(m_capture->area, m_capture->cursorPos, handleAlone, -1));
    else if (paintScene()->isBusy() || shape == Qt::ArrowCursor)
        return;
    paintScene()->cursorFor(shape);
}

// The area

void Snipper::setSnipRect(const QRect &rect, bool checkRatio)
{
    // Stops repeated calls from sending signals and restarting the mask for an unchanged area.
    if (rect == m_capture->area)
        return;
    const bool isRunning = m_state != State::Idle && m_state != State::Quitting;
    QRect area = rect;
    // A running capture never stores an invalid area here but one pixel instead; while Idle or
    // Quitting an invalid one is kept and so clears the area.
    if (!rect.isValid() && isRunning)
        area = QRect(rect.topLeft(), singlePixel);
    else if (rect.isValid() && checkRatio && m_aspectRatio > 0 && m_state != State::Hovering)
        area = getModifiedRect(rect, m_aspectRatio, AnchorPos::BottomRight, rect, m_capture->desktopRect, noMaximum);

    // Only a change from one area to another while hovering is animated; one that follows the
    // pointer has to keep up with it.
    const bool isAnimated = m_state == State::Hovering && m_capture->area.isValid() && area.isValid() &&
                            area.size() != singlePixel &&
                            Settings::instance()->value(keys::snipAnimatedRegionTransition).toBool();
    // Stored before the signal and the updates, which may read it from m_capture.
    m_capture->area = area;
    emit snipRectChanged(area);
    updateBarcodeDetection();
    m_mask->setMaskRect(area, isAnimated);
    updateCursorShape();
    updateColorPicker(true);
    updateShownBars();
}

void Snipper::resizeSnipRect(const QSize &size)
{
    if (size.isEmpty())
        return;
    QRect resized(m_capture->area.topLeft(), size);
    confineRect(resized, m_capture->desktopRect);
    // The ratio check is off, or the old lock would override the size just entered. With a lock of
    // 1.5, a size of 400 x 200 is kept and the lock then becomes 2.
    setSnipRect(resized, false);
    followAspectRatio();
}

double Snipper::effectiveAspectRatio() const
{
    // Zero means free proportions. The first drag of a SuperSnip is always free, then a lock wins,
    // and Shift alone gives a square.
    if (m_capture->options.type == SnipType::SuperSnip && m_state == State::Dragging)
        return 0;
    if (m_aspectRatio != 0)
        return m_aspectRatio;
    return heldModifiers().testFlag(Qt::ShiftModifier) ? 1 : 0;
}

void Snipper::setAspectRatio(double ratio, bool updateControl)
{
    m_aspectRatio = ratio;
    retranslateUi(); // the button tells whether the ratio is locked
    if (updateControl && m_controls->lockAspectRatio->isCheckable())
        m_controls->lockAspectRatio->setChecked(ratio != 0);
}

// Takes the proportions that the user has just entered for the locked ones.
void Snipper::followAspectRatio()
{
    // Read from the area and not from the entered size, because confining to the desktop may have
    // changed it.
    if (m_aspectRatio != 0)
        setAspectRatio(double(m_capture->area.width()) / m_capture->area.height());
}

void Snipper::resetAspectRatio() { setAspectRatio(0, true); }

// By the button, which has already changed its look
void Snipper::toggleAspectRatio()
{
    // An existing lock is released. Otherwise the present proportions are locked, such as 1.5 for
    // 300 x 200; without a valid area there are none to take, and the ratio stays 0.
    setAspectRatio(m_aspectRatio != 0 || !m_capture->area.isValid()
                       ? 0
                       : double(m_capture->area.width()) / m_capture->area.height());
}

// Wheel

void Snipper::wheelEvent(QWheelEvent *event)
{
    // Accepted even if nothing uses it, so that it doesn't travel on to a parent.
    event->accept();
    if (m_settings.disableMouseScroll || handleWheelStep(wheelStepFromEvent(m_capture->wheelAccumulator, event)))
        return;
    // During a drag of the frame the wheel must not reach the tool as well.
    const bool isResizing =
        m_capture->resizeType <= AnchorPos::Move && m_capture->pressedButtons.testFlag(Qt::LeftButton);
    if (m_state == State::Drawing && !isResizing)
        PaintView::wheelEvent(event);
}

bool Snipper::handleWheelStep(int steps)
{
    // Too little movement for a whole step counts as unhandled, so while drawing PaintView still
    // gets the event.
    if (steps == 0)
        return false;
    if (m_controls->isVisible() && m_controls->hoveredButton()) {
        m_controls->forwardWheel(steps);
        return true;
    }
    if (heldModifiers().testFlag(Qt::ControlModifier) && Settings::instance()->value(keys::miscDevMode).toBool()) {
        constexpr double opacityStep = 0.1;
        // The lower bound keeps the window from vanishing: one step down from 0.1 stays at 0.1.
        setWindowOpacity(qBound(opacityStep, windowOpacity() + opacityStep * steps, 1.0));
        return true;
    }
    if (m_state == State::Selected) {
        setSnipRect(grownOnAllSides(m_capture->area, steps, m_aspectRatio, m_capture->desktopRect), false);
        return true;
    }
    // stepLevel stands last because it changes the picker's level, which may happen only while
    // hovering with detection on.
    if (m_state != State::Hovering || !isWindowDetectionActive() || !m_windowPicker->stepLevel(steps))
        return false;
    updateWindowPicker();
    return true;
}

// Windows and their elements under the cursor

bool Snipper::isWindowDetectionActive() const
{
    if (!m_settings.detectWindows || m_capture->historyPaused)
        return false;
    switch (m_capture->options.type) {
    case SnipType::Whiteboard:
    case SnipType::TransparentWhiteboard:
    case SnipType::ColorPicking:
        return false;
    // If selecting leads straight to output, this type leaves detection off.
    case SnipType::SuperSnip:
        return !m_capture->outputsWhenSelected();
    default:
        return true;
    }
}

// Runs again and again while the capture hovers.
void Snipper::updateWindowPicker()
{
    const bool isPicking = m_state == State::Hovering && isWindowDetectionActive();
    // Pauses while the left button is held, so that the area under a press doesn't change before
    // it proves to be a click or a drag.
    if (isPicking && !m_capture->pressedButtons.testFlag(Qt::LeftButton))
        m_windowPicker->follow(m_capture->cursorPos, m_capture->area);
}

void Snipper::showPickedArea(const QRect &area)
{
    if (m_state == State::Hovering && !m_capture->historyPaused) // else a late answer
        setSnipRect(area);
}

void Snipper::showFirstArea(const QRect &area)
{
    // Gives way to an area that is already there, whoever set it.
    if (m_state == State::Hovering && !m_capture->area.isValid())
        setSnipRect(area);
}

void Snipper::handleDetectedRect(const QRect &rect, int requestId)
{
    // An answer that arrives after drawing has ended is dropped.
    if (m_state == State::Drawing)
        paintScene()->addQuickRectItem(rect, requestId);
}

// Modifiers

void Snipper::handleModiferChange(Qt::KeyboardModifier modifier, bool pressed)
{
    // True only if no other modifier is held, so Alt within a combination doesn't toggle the guide
    // lines.
    const bool isAlone = heldModifiers() == modifier;
    switch (modifier) {
    case Qt::ControlModifier:
        // Pressing Ctrl during a drag doesn't start resizing from the centre; releasing it ends
        // that.
        if (!pressed)
            m_capture->centerResize = false;
        break;
    case Qt::ShiftModifier:
        break;
    case Qt::AltModifier:
        if (pressed && isAlone)
            toggleGuideLines();
        return;
    default:
        return;
    }
    // Shift and Ctrl change the result without any movement, so the area is computed again for the
    // same cursor position.
    if (m_state == State::Dragging || m_state == State::Adjusting || isResizing())
        dragSnipRect();
}

void Snipper::toggleClickThrough()
{
    if (windowOpacity() <= 0)
        return;
    // Read from the window itself, so there is no separate flag to keep in step.
    const bool isOn = !isTransparentForInput(this);
    setTransparentForInput(this, isOn);
    if (isOn) {
        // A window that lets clicks through gives the keyboard back too; when it takes input again
        // it is raised and focused.
        returnKeyboard();
    } else {
        raise();
        takeFocus();
    }
}
