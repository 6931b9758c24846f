/*
 * Turns mouse, wheel, key and focus events into drawing, selecting and changing annotations. A
 * left press goes to the highlighted item, else to the selected one, else it starts a new item,
 * which moves extend and the release finishes; texts and lines set click by click stay open after
 * it. m_lineState tells a dragged line from a clicked one, and m_dragging holds back snapshots
 * until the button is up. A key is offered to the toolbar, then to the item, then to the scene's
 * own shortcuts, with the event's accepted flag saying whether it was taken.
 */
#include "annotate/paintscene.h"

#include "annotate/numbercounter.h"
#include "annotate/paintcommand.h"
#include "annotate/sceneview.h"
#include "annotate/simplepaintitem.h"
#include "annotate/textpaintitem.h"
#include "annotate/toolbox.h"
#include "platform/detect/threadedwindowdetector.h"
#include "platform/x11/resolvedkey.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/inputhelpers.h"

#include <QApplication>
#include <QDateTime>
#include <QGraphicsSceneMouseEvent>
#include <QKeyEvent>
#include <QScopeGuard>
#include <QTimer>
#include <QUndoStack>

#include <cmath>
#include <utility>

namespace {

SimplePaintItem *asSimple(PaintItem *item) { return dynamic_cast<SimplePaintItem *>(item); }

// Gives null for no item, for other kinds of item and for simple items that aren't polylines, so
// callers need just one test.
SimplePaintItem *asPolyline(PaintItem *item)
{
    SimplePaintItem *simple = asSimple(item);
    return simple && simple->isPolyline() ? simple : nullptr;
}

bool selectsNewItems() { return Settings::instance()->value(keys::annotateAutoSelectOnCreation).toBool(); }

} // namespace

bool PaintScene::isInsideArea(const QPointF &scenePos) const
{
    return m_view && m_view->paintableRect().contains(m_view->mapFromScene(scenePos));
}

Shape PaintScene::currentTool() const { return toolBox() ? toolBox()->currentShape() : Shape::NoShape; }

// Also true without a chosen tool as long as the toolbar is shown, so that Ctrl and a digit can
// choose the first one.
bool PaintScene::isToolActive() const { return toolBox() && (currentTool() != Shape::NoShape || toolBox()->isShown()); }

// Tab is a key like any other here.
bool PaintScene::event(QEvent *event)
{
    // QGraphicsScene::event() would use Tab and Backtab to move the focus between items, so key
    // presses go around it.
    if (event->type() != QEvent::KeyPress)
        return QGraphicsScene::event(event);
    keyPressEvent(static_cast<QKeyEvent *>(event));
    return true;
}

// Popups can take the focus twice, and then Qt has forgotten which item had it.
void PaintScene::focusInEvent(QFocusEvent *event)
{
    QGraphicsScene::focusInEvent(event);
    if (isCurrentItemSelected() && !focusItem())
        m_currentItem->graphicsItem()->setFocus(event->reason());
}

void PaintScene::focusOutEvent(QFocusEvent *event)
{
    if (isDrawing())
        finish();
    // The release may never arrive here once the focus is gone. With the flag left on,
    // pushSelectedItemState() would go on skipping its snapshots.
    m_dragging = false;
    checkUndoRedoAvailability();
    QGraphicsScene::focusOutEvent(event);
}

bool PaintScene::setHoverItem(PaintItem *item)
{
    // A negative budget is the distance the pointer must still travel before anything may be
    // highlighted; followPointer() pays it off.
    if (!item || isDrawing() || m_hoverBudget < 0)
        return false;
    // On a line or a magnifier, people write, erase and hide as anywhere else. And what is hidden stays hidden.
    const Shape tool = currentTool();
    const bool isHiding = item->shapeCode() == Shape::Mosaic && tool != Shape::NoShape;
    // With these tools, or without free selection, only items of the tool's own kind light up: the
    // text tool finds another text but not a line. A mosaic item is found by the mosaic tool or,
    // with free selection, when no tool is chosen.
    const bool isOwnKindOnly = isHiding || tool == Shape::Eraser || tool == Shape::Text || tool == Shape::Mosaic ||
                               !Settings::instance()->value(keys::interfaceFreeSelect).toBool();
    if (isOwnKindOnly && item->shapeCode() != tool)
        return false;
    m_hoverItem = item;
    return true;
}

// Mouse

void PaintScene::mousePressEvent(QGraphicsSceneMouseEvent *event)
{
    if (!m_view)
        return;
    // Skipped while an item holds the mouse, since that item would take the extra move for a part
    // of its drag.
    if (!mouseGrabberItem() && (event->screenPos() != m_pointerPos || !m_currentItem))
        hoverBeforePress(event);
    switch (event->button()) {
    case Qt::RightButton:
        pressRight(event);
        break;
    case Qt::MiddleButton:
        pressMiddle(event);
        break;
    case Qt::LeftButton:
        pressLeft(event);
        break;
    default:
        break;
    }
    updateCursorAt(event->scenePos());
}

// Counts before the items see the move: a finger jumps onto the next one and doesn't move there.
void PaintScene::followPointer(const QPoint &screenPos)
{
    // The longer of the two directions counts. With a budget of -10, a move by (3, -6) leaves -4,
    // and a further 5 pixels make it 1, which allows highlighting again.
    const QPoint moved = screenPos - std::exchange(m_pointerPos, screenPos);
    if (m_hoverBudget < 0)
        m_hoverBudget += qMax(std::abs(moved.x()), std::abs(moved.y()));
}

// A finger presses without having moved there, and what lies below a mouse may have been left since its last move.
void PaintScene::hoverBeforePress(QGraphicsSceneMouseEvent *event)
{
    const Qt::MouseButtons buttons = event->buttons();
    const bool isAccepted = event->isAccepted();
    // Without buttons the scene treats this as a plain hover move. The base class is called
    // directly, so that nothing being drawn is extended, and the buttons and the accepted flag are
    // restored for the press that follows.
    event->setButtons(Qt::NoButton);
    followPointer(event->screenPos());
    QGraphicsScene::mouseMoveEvent(event);
    event->setButtons(buttons);
    event->setAccepted(isAccepted);
}

// Sets down what is selected or highlighted, else makes a box of what lies under the mouse.
void PaintScene::pressRight(QGraphicsSceneMouseEvent *event)
{
    // One press does one thing: while something is selected or highlighted, it is only set down,
    // and no menu or box appears.
    if (isCurrentItemSelected()) {
        finish();
        clearHoverItem();
        return;
    }
    if (m_hoverItem && m_hoverItem->hoverHighlight()) {
        clearHoverItem();
        return;
    }
    clearHoverItem();
    if (m_view->showAnnotationContextMenu() || !toolBox() || !toolBox()->currentShapeHasFill())
        return;

    ThreadedWindowDetector *detector = ThreadedWindowDetector::instance();
    // Outside the area, or while the detector isn't ready, an empty rectangle goes on at once
    // under the same request.
    if (isInsideArea(event->scenePos()) && detector->isReady())
        detector->queryRectQueued(event->screenPos(), true, quickRectRequest);
    else
        addQuickRectItem({}, quickRectRequest);
}

// Pastes into a text.
void PaintScene::pressMiddle(QGraphicsSceneMouseEvent *event)
{
    // hitTest() works in the item's own coordinates, hence the mapping.
    const bool isOnText =
        m_currentItem && m_currentItem->shapeCode() == Shape::Text &&
        m_currentItem->hitTest(m_currentItem->graphicsItem()->mapFromScene(event->scenePos())) != AnchorPos::NoAnchor;
    if (isOnText)
        QGraphicsScene::mousePressEvent(event);
    event->setAccepted(isOnText);
}

void PaintScene::pressLeft(QGraphicsSceneMouseEvent *event)
{
    m_pressDeletedItem = false;
    if (m_hoverItem && m_hoverItem->hoverHighlight()) {
        PaintItem *item = m_hoverItem;
        setCurrentItem(item);
        m_isPicking = true;
        // Selecting may leave a different current item or none, so the press is passed on only if
        // the wanted one is there.
        if (m_currentItem == item && !passPressToItem(event))
            clearHoverItem();
        return;
    }
    clearHoverItem();

    m_numberCounter->beginBatch();
    // The guard ends the batch on each way out, the early returns below included.
    const auto endBatch = qScopeGuard([this] { m_numberCounter->endBatch(); });
    m_dragging = false;
    checkUndoRedoAvailability();

    const bool isInside = isInsideArea(event->scenePos());
    // The selected item is asked first. If it doesn't want the press, it is finished, and the same
    // press goes on to draw. An unclipped item can be grabbed outside the area as well.
    if (isCurrentItemSelected() && (m_unclipped || isInside)) {
        if (passPressToItem(event))
            return;
        finish();
    }
    if (m_drawOutside || isInside)
        drawAt(event->scenePos());
}

// Needs a current item. Returns whether the press was taken; if not, the caller decides what
// becomes of the selection.
bool PaintScene::passPressToItem(QGraphicsSceneMouseEvent *event)
{
    // Comes first, so that the hit test and the press below deal with whatever is current after
    // the copy was made.
    duplicateCurrentItem(event->scenePos());
    if (m_currentItem->hitTest(m_currentItem->graphicsItem()->mapFromScene(event->scenePos())) != AnchorPos::NoAnchor)
        raiseCurrentItem();
    QGraphicsScene::mousePressEvent(event);
    if (!event->isAccepted())
        return false;
    // The press may have removed the item, for instance by its own button, so the pointer is
    // tested again. mouseDoubleClickEvent() needs to know this.
    m_pressDeletedItem = !m_currentItem;
    m_dragging = true;
    checkUndoRedoAvailability();
    return true;
}

void PaintScene::drawAt(const QPointF &scenePos)
{
    // While an item is being drawn, a further press never starts another. It adds a point to a
    // line and does nothing for other kinds.
    if (isDrawing()) {
        if (SimplePaintItem *line = asPolyline(m_currentItem))
            line->appendPoint(scenePos);
        return;
    }
    if (currentTool() == Shape::Text) {
        openTextBox(static_cast<TextPaintItem *>(beginItemAt(this, scenePos)));
        return;
    }
    // Built before it is pushed, because any push discards what can be redone. The stack owns the
    // command from the push on.
    auto command = std::make_unique<AddCommand>(this, scenePos);
    if (command->isObsolete())
        return; // no tool; what can be redone stays
    m_undoStack->push(command.release());
    // A new line starts undecided: extendCurrentItem() makes it a dragged one, or
    // finishDrawnItem() a clicked one.
    if (currentTool() == Shape::Arrow)
        m_lineState = LineState::None;
    m_lastCreationTime = QDateTime::currentMSecsSinceEpoch();
}

// With Ctrl, a drag leaves the item where it is and moves a copy.
bool PaintScene::duplicateCurrentItem(const QPointF &scenePos)
{
    // Ctrl must be the only modifier, and the pointer must be where the item is moved, not on one
    // of its handles.
    if (m_executing || !m_currentItem || !m_currentItem->isValid() ||
        QGuiApplication::queryKeyboardModifiers() != Qt::ControlModifier ||
        m_currentItem->hitTest(m_currentItem->graphicsItem()->mapFromScene(scenePos)) != AnchorPos::Move)
        return false;
    // The copy is made by writing the item out and adding it from that data. The zero offset puts
    // it exactly on the original, and as a command it can be undone.
    m_undoStack->push(new AddCommand(this, writePaintItems({m_currentItem}), QPointF()));
    return true;
}

void PaintScene::mouseMoveEvent(QGraphicsSceneMouseEvent *event)
{
    followPointer(event->screenPos());
    // Picking lasts only as long as the left button stays down, even if its release was missed.
    m_isPicking = m_isPicking && event->buttons().testFlag(Qt::LeftButton);
    QGraphicsScene::mouseMoveEvent(event);
    updateCursorAt(event->scenePos());
    if (isDrawing())
        extendCurrentItem(event->scenePos());
}

void PaintScene::extendCurrentItem(const QPointF &scenePos)
{
    SimplePaintItem *item = asSimple(m_currentItem);
    if (!item)
        return;
    switch (item->shapeCode()) {
    case Shape::Number:
        item->setPos(scenePos);
        break;
    case Shape::Pencil:
    case Shape::Mosaic:
    case Shape::Eraser:
        // Freehand shapes collect each position. As a rectangle, or held straight with Shift, they
        // only need their end moved.
        if (item->rectMode() || item->isShiftConstrained())
            item->extendTo(scenePos);
        else
            item->feedPosition(scenePos);
        break;
    default:
        item->extendTo(scenePos);
        break;
    }
    // A line becomes a dragged one only once it is long enough, so that a shaky click still counts
    // as a click. The state then differs from None, which keeps this from running twice, and a
    // clicked line never gets here.
    if (item->isPolyline() && m_lineState == LineState::None && item->isLongEnough()) {
        toolBox()->setLineMode(true);
        m_lineState = LineState::Dragged;
    }
}

void PaintScene::mouseReleaseEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->button() == Qt::RightButton) {
        endPolyline();
    } else if (event->button() == Qt::LeftButton) {
        m_dragging = false;
        m_isPicking = false;
        checkUndoRedoAvailability();
        if (isDrawing()) {
            extendCurrentItem(event->scenePos()); // quick hands release far from the last move
            finishDrawnItem();
        }
    }

    m_toolbarSync = true;
    // By now a drawn item is finished and m_dragging is off, so the snapshot in the next line can
    // record what the drag did.
    QGraphicsScene::mouseReleaseEvent(event);
    pushSelectedItemState();
    // The position is copied because the event no longer exists when the timer fires. With the
    // scene as its context, the call is dropped if the scene goes first.
    QTimer::singleShot(1, this, [this, pos = event->scenePos()] { updateCursorAt(pos); });
    emit itemParamChanged();
}

void PaintScene::finishDrawnItem()
{
    if (m_currentItem->shapeCode() == Shape::Text)
        return; // now it is typed
    if (asPolyline(m_currentItem)) {
        // Released before the line grew long enough, the state is still None: it becomes Clicked,
        // and the line stays open for further presses. A dragged line is complete with this
        // release.
        if (m_lineState != LineState::Dragged) {
            m_lineState = LineState::Clicked; // each click adds a point
            return;
        }
        toolBox()->setLineMode(false);
    }
    m_currentItem->finishEditing();
    selectCurrentItem(m_currentItem->isValid() && selectsNewItems());
}

// The end of a clicked line that follows the mouse was never set.
void PaintScene::removeFloatingPoint()
{
    // A dragged line keeps its end, since that is where the button was released.
    SimplePaintItem *line = isDrawing() && m_lineState == LineState::Clicked ? asPolyline(m_currentItem) : nullptr;
    if (line)
        line->removeLastPoint();
}

// That is being drawn, if any
bool PaintScene::endPolyline()
{
    SimplePaintItem *line = isDrawing() ? asPolyline(m_currentItem) : nullptr;
    if (!line)
        return false;
    // Has to come before the line is finished, because it acts only while the scene is drawing.
    removeFloatingPoint();
    toolBox()->setLineMode(false);
    endPolyline(line);
    return true;
}

void PaintScene::endPolyline(SimplePaintItem *line)
{
    line->finishEditing();
    // After a single click and the removal of the floating end, one point is left, which isn't
    // worth selecting.
    selectCurrentItem(line->points().size() >= 2 && selectsNewItems());
}

void PaintScene::mouseDoubleClickEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->button() == Qt::RightButton) {
        finish();
        event->accept();
        return;
    }
    if (event->button() == Qt::LeftButton) {
        // The first click hit something that removed the item, so the second belongs to that click
        // and must not reach the view.
        if (m_pressDeletedItem) {
            event->accept(); // no command to the view
            return;
        }
        if (currentTool() == Shape::Text) {
            QGraphicsScene::mouseDoubleClickEvent(event);
            if (!event->isAccepted())
                finish();
            return;
        }
        if (m_currentItem && m_currentItem->doubleClickButton()) {
            event->accept();
            return;
        }
        if (SimplePaintItem *line = asPolyline(m_currentItem)) {
            // Unlike Escape, a double click keeps the end that follows the mouse, as this is where
            // it was set. With fewer than two points there is no line, and the event is left to
            // the view.
            const bool isLine = line->points().size() >= 2;
            endPolyline(line);
            event->setAccepted(isLine);
            return;
        }
        // The first click of the pair may have drawn something; it goes before the ignored event
        // reaches the view.
        removeJustDrawnItem();
    }
    event->ignore();
}

// A double click that means something to the view leaves no annotation behind.
void PaintScene::removeJustDrawnItem()
{
    // With an interval of 400 ms, an item begun 250 ms ago is removed and one begun 500 ms ago
    // stays.
    if (!m_view->isDoubleClickCommand() ||
        QDateTime::currentMSecsSinceEpoch() - m_lastCreationTime > QApplication::doubleClickInterval())
        return;
    const PaintItem *item = lastDrawnItem();
    // The finish time shows that the last added item is the one begun by this click and not an
    // older one. It is dropped for good, so redo can't bring it back.
    if (item && item->finishTime() >= m_lastCreationTime)
        undoAndDrop();
}

void PaintScene::wheelEvent(QGraphicsSceneWheelEvent *event)
{
    // Only the sign of the step counts, and 0 changes nothing.
    if (const int step = wheelStepFromSceneEvent(m_wheelAccumulator, event))
        stepToolParameter(step > 0);
    QGraphicsScene::wheelEvent(event);
}

// Steps of the tool's parameters

bool PaintScene::stepToolParameter(bool up)
{
    if (!toolBox())
        return false;
    SimplePaintItem *item = asSimple(m_currentItem);
    // With Shift and a simple item, the wheel is meant for its size alone, so a refusal doesn't
    // fall through to level or width.
    if (item && QGuiApplication::queryKeyboardModifiers().testFlag(Qt::ShiftModifier))
        return growCurrentItem(item, up);
    // The width is stepped only if the tool has no effect level to change.
    return stepEffectLevel(up) || stepPenWidth(up);
}

bool PaintScene::growCurrentItem(SimplePaintItem *item, bool up)
{
    const QRectF rect = item->rect();
    // Each side moves by one pixel and the centre stays: 100 x 50 becomes 102 x 52 or 98 x 48.
    // Below 2 pixels, shrinking would turn the rectangle inside out.
    if (!item->isSelected() || rect.width() < 2 || rect.height() < 2)
        return false;
    const int growth = up ? 1 : -1;
    if (!item->setRect(rect.adjusted(-growth, -growth, growth, growth)))
        return false;
    pushSelectedItemState();
    return true;
}

bool PaintScene::stepEffectLevel(bool up)
{
    ToolBox *bar = toolBox();
    if (!shapeHasEffect(currentTool()))
        return false;
    const ToolStyle style = bar->toolStyle(currentTool());
    if (style.fillMode == FillMode::NoFill)
        return false;
    const bool isItemLeading =
        m_currentItem && shapeHasEffect(m_currentItem->shapeCode()) && m_currentItem->fillMode() != FillMode::NoFill;
    // The toolbar first takes over the item's level, so that the step starts from what is seen and
    // not from the tool's last setting. The comparison is in pixels, the unit the item uses.
    if (isItemLeading && effectLevelToPixels(style.effectLevel) != m_currentItem->effectLevel())
        bar->setEffectLevel(effectLevelFromPixels(m_currentItem->effectLevel()));
    bar->increaseEffectLevel(up ? 1 : -1);
    return true;
}

bool PaintScene::stepPenWidth(bool up)
{
    ToolBox *bar = toolBox();
    // handleKey() calls this directly, so the toolbar is checked here again.
    if (!bar || currentTool() == Shape::NoShape)
        return false;
    if (bar->usesPenWidth()) {
        // As with the level, the item's own width is the starting point. The result is true even
        // for a tool without a width.
        if (m_currentItem && m_currentItem->penWidth() != bar->toolStyle(currentTool()).penWidth)
            bar->setPenWidth(m_currentItem->penWidth());
        bar->stepPenWidth(up);
    }
    if (!m_currentItem && m_cursorLook.tool != Shape::NoShape)
        updateCursor();
    return true;
}

// Keys

void PaintScene::keyPressEvent(QKeyEvent *event)
{
    if (!m_view)
        return;
    setKeyAutoRepeating(event->isAutoRepeat());
    const int key = resolvedKey(event);
    const Qt::KeyboardModifiers modifiers = event->modifiers();
    // Key events start out accepted, so the flag is cleared before anyone is asked; afterwards it
    // shows whether the toolbar took the key.
    event->ignore();
    if (toolBox())
        toolBox()->handleKeyPress(event);
    const bool isTakenByToolbar = event->isAccepted();

    const bool ctrl = modifiers.testFlag(Qt::ControlModifier);
    // Ctrl is enough to keep the keys from moving the pointer, while Shift does so only with the
    // setting on. In a busy scene they move the pointer regardless.
    const bool movesItems = (ctrl || modifiers.testFlag(Qt::ShiftModifier)) &&
                            (ctrl || Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool()) &&
                            !isBusy();
    const bool movesPointer = !movesItems;
    // With the colour picker open, the pointer keys come before the item and work even if the
    // toolbar has taken the key.
    if (movesPointer && m_view->isColorPickerShown()) {
        if (moveCursorForKey(key, false, {})) {
            event->accept();
            return;
        }
        if (key == Qt::Key_C) {
            event->ignore(); // copies the colour
            return;
        }
    }

    bool updatesCursor = true;
    if (!isTakenByToolbar) {
        passKeyToItem(event);
        if (event->isAccepted()) {
            if (asSimple(m_currentItem))
                pushSelectedItemState(); // a move by keys can be undone without the drag that follows
        } else {
            KeyResult result = handleKey(digitOrSizeKey(event), resolvedModifiers(event), event->isAutoRepeat());
            // Moving the pointer is the last resort, after the item and the shortcuts have refused
            // the key.
            if (result == KeyResult::Ignored && movesPointer && moveCursorForKey(key, false, {}))
                result = KeyResult::Accepted;
            event->setAccepted(result != KeyResult::Ignored);
            // Choosing a tool or stepping its width reports AcceptedKeepCursor, which skips the
            // update below.
            updatesCursor = result != KeyResult::AcceptedKeepCursor;
        }
    }
    if (updatesCursor && !event->isAutoRepeat())
        updateCursor();
}

// While a menu of the toolbar is open, it has the focus, but the keys are still for the item.
void PaintScene::passKeyToItem(QKeyEvent *event)
{
    if (!isCurrentItemSelected() || focusItem()) {
        QGraphicsScene::keyPressEvent(event);
        return;
    }
    event->accept(); // items ignore what they don't want
    // Sent straight to the item, because the scene would deliver the key only to an item with
    // focus, and here none has it.
    sendEvent(m_currentItem->graphicsItem(), event);
}

PaintScene::KeyResult PaintScene::handleKey(int key, Qt::KeyboardModifiers modifiers, bool autoRepeat)
{
    // Tool keys go first; what they ignore falls through to the shortcuts below.
    const KeyResult toolResult = handleToolKey(key, modifiers, autoRepeat);
    if (toolResult != KeyResult::Ignored)
        return toolResult;

    ToolBox *bar = toolBox();
    const bool isBarShown = bar && bar->isShown();
    const bool hasTool = currentTool() != Shape::NoShape;
    const bool ctrl = modifiers.testFlag(Qt::ControlModifier);
    const auto acceptedIf = [](bool done) { return done ? KeyResult::Accepted : KeyResult::Ignored; };

    switch (key) {
    case Qt::Key_C:
    case Qt::Key_V:
        if (!hasTool || modifiers != (Qt::ControlModifier | Qt::ShiftModifier))
            return KeyResult::Ignored;
        key == Qt::Key_C ? copySelected() : paste();
        return KeyResult::Accepted;
    case Qt::Key_Z:
        // Outside a text, Ctrl+Shift+Z goes to onUndo(), where Shift deletes everything.
        if (ctrl && modifiers.testFlag(Qt::ShiftModifier) && isWriting())
            onRedo(); // as in any other text
        else if (ctrl)
            onUndo();
        return acceptedIf(ctrl);
    case Qt::Key_BracketLeft:
    case Qt::Key_BracketRight:
        if (!hasTool || modifiers != Qt::NoModifier)
            return KeyResult::Ignored;
        stepPenWidth(key == Qt::Key_BracketRight);
        return KeyResult::Accepted;
    case Qt::Key_Escape:
        // Escape first ends an open line, then an open text. Otherwise it stays unaccepted for
        // others to use.
        if (endPolyline())
            return KeyResult::Accepted;
        if (!m_currentItem || m_currentItem->shapeCode() != Shape::Text)
            return KeyResult::Ignored;
        finish();
        return KeyResult::Accepted;
    case Qt::Key_Tab:
        // Plain Tab switches within the tool once per press, and if there is nothing to switch, it
        // remains unaccepted. With Ctrl it walks through the tools, also while held down.
        if (bar && modifiers == Qt::NoModifier && !autoRepeat && bar->switchSubShape())
            return KeyResult::Accepted;
        if (isBarShown && ctrl)
            bar->setToNextShape(1);
        return acceptedIf(isBarShown && ctrl);
    case Qt::Key_Backtab:
        if (isBarShown && ctrl)
            bar->setToNextShape(-1);
        return acceptedIf(isBarShown && ctrl);
    case Qt::Key_Backspace:
    case Qt::Key_Delete:
        if (hasTool)
            deleteSelected();
        // With a tool chosen the key is used up even if nothing was selected.
        return acceptedIf(hasTool);
    default:
        return KeyResult::Ignored;
    }
}

// Keys that choose a tool, and 1 and 2, which change its width or level
PaintScene::KeyResult PaintScene::handleToolKey(int key, Qt::KeyboardModifiers modifiers, bool autoRepeat)
{
    ToolBox *bar = toolBox();
    const bool isFresh = isToolActive() && !autoRepeat;

    if (key >= Qt::Key_0 && key <= Qt::Key_9) {
        const bool isStepKey = key == Qt::Key_1 || key == Qt::Key_2;
        if (isToolActive() && modifiers == Qt::ControlModifier) {
            // A held key must not choose the tool again and again, whereas the width steps further
            // down may repeat.
            if (autoRepeat)
                return KeyResult::Ignored;
            bar->setShapeByIndex(key - Qt::Key_0);
            return KeyResult::AcceptedKeepCursor;
        }
        // Other modifiers aren't refused here, so Shift with 1 or 2 gets through to
        // stepToolParameter(), which then resizes a selected item.
        if (!isStepKey || currentTool() == Shape::NoShape)
            return KeyResult::Ignored;
        stepToolParameter(key == Qt::Key_2);
        return KeyResult::AcceptedKeepCursor;
    }

    // An active tool implies a toolbar, so bar can be used below without another check.
    if (!isFresh || modifiers != Qt::NoModifier)
        return KeyResult::Ignored;
    switch (key) {
    case Qt::Key_B:
        bar->setShape(Shape::Pencil);
        return KeyResult::AcceptedKeepCursor;
    case Qt::Key_E:
        bar->setShape(Shape::Eraser);
        return KeyResult::AcceptedKeepCursor;
    case Qt::Key_T:
        bar->setShape(Shape::Text);
        return KeyResult::AcceptedKeepCursor;
    default:
        return KeyResult::Ignored;
    }
}

void PaintScene::keyReleaseEvent(QKeyEvent *event)
{
    setKeyAutoRepeating(false);
    if (toolBox())
        toolBox()->handleKeyRelease(event);
    QGraphicsScene::keyReleaseEvent(event);
    // Ctrl decides whether a drag copies, so the cursor may look different once it is up. Releases
    // that belong to auto-repeat don't count.
    if (!event->isAutoRepeat() && resolvedKey(event) == Qt::Key_Control)
        updateCursor();
}
