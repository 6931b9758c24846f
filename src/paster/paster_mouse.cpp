/*
 * Turns the mouse into drags, resizing, selection, thumbnails, menus and zoom. While m_editing is
 * set, the buttons, moves and wheel go to PaintView instead. Otherwise the left button leads from
 * pressLeft through dragTo to releaseLeft, with the state in m_drag, and the right one from
 * pressRight through stretchRubberBand to finishRubberBand, with the state in m_selectionItem.
 * Whether one of these is set decides what a move means, and a move without the matching button
 * clears both. Gestures that the user can choose are all matched in doMouseAction.
 */
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/maskitem.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/keyboard/keyboard.h"
#include "platform/services/windowroles.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "snipper/areageometry.h"
#include "ui/theme/themer.h"
#include "ui/widgets/tipbadge.h"
#include "ui/widgets/tipsdialog.h"
#include "utils/system/inputhelpers.h"

#include <QApplication>
#include <QMouseEvent>

#include <limits>

// While a tool is chosen the mouse draws.

void Paster::mousePressEvent(QMouseEvent *event)
{
    activateByClick(event);
    if (m_editing) {
        PaintView::mousePressEvent(event);
        emit stateChanged(true);
        return;
    }
    // A press ends the colour picker's turn that Alt has begun.
    m_pickerModifierHeld = false;
    cancelRubberBand();
    if (event->button() == Qt::LeftButton)
        pressLeft(event);
    else if (event->button() == Qt::MiddleButton)
        doMouseAction(event->modifiers(), MouseGesture::MiddlePress, event->position().toPoint());
    else if (event->button() == Qt::RightButton)
        pressRight(event);
    emit stateChanged(true);
}

void Paster::activateByClick(const QMouseEvent *event)
{
    // Both press and release call this, but only the one that Keyboard names does anything, so a
    // click activates once.
    if (event->type() != Keyboard::instance()->takingClick())
        return;
    const bool isCovered = WindowRoles::instance()->isCovered(this);
    const bool hasKeyboard = Keyboard::instance()->isWith(this);
    // Other buttons leave a covered window where it lies and at most give it the keyboard. The
    // left button brings it up, and an uncovered window is activated by any button if it lacks the
    // keyboard.
    if (isCovered && event->button() != Qt::LeftButton) {
        if (!hasKeyboard)
            takeKeyboard(); // the menu that follows would close if the window came up now
    } else if (isCovered || !hasKeyboard) {
        raiseAndActivate();
    }
}

void Paster::mouseMoveEvent(QMouseEvent *event)
{
    if (m_editing) {
        PaintView::mouseMoveEvent(event);
    } else if (m_selectionItem && event->buttons().testFlag(Qt::RightButton)) {
        stretchRubberBand(event->position().toPoint());
    } else if (m_drag && event->buttons().testFlag(Qt::LeftButton)) {
        dragTo(event->globalPosition().toPoint());
    } else {
        cancelRubberBand(); // whose release went elsewhere
        endDrag();
        updateHoverAnchor();
    }
    updateColorPicker(false);
}

void Paster::mouseReleaseEvent(QMouseEvent *event)
{
    activateByClick(event);
    // Comes first, because a release of the right button may open a menu, which would otherwise
    // run under the grab.
    disableMouseGrab();
    if (m_editing)
        PaintView::mouseReleaseEvent(event);
    else if (event->button() == Qt::LeftButton)
        releaseLeft(event);
    else if (event->button() == Qt::RightButton)
        releaseRight(event);
    updateHoverAnchor();
    emit stateChanged(true);
}

void Paster::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (m_editing) {
        PaintView::mouseDoubleClickEvent(event);
        // A double click that nothing in the drawing has taken brings back the paint bar.
        if (!isPaintBarShown() && !event->isAccepted())
            showPaintBar(true);
    } else if (event->button() == Qt::LeftButton) {
        // A click with Ctrl selects. What comes right after it, or means nothing as a double click, may begin a drag.
        const bool isDoubleClick = event->modifiers() == m_pressModifiers;
        // The modifiers are compared with those of the first press: after a click with Ctrl, a
        // second one without it is an ordinary press.
        if (!isDoubleClick || !doMouseAction(event->modifiers(), MouseGesture::LeftDoubleClick))
            pressLeft(event);
    }
}

bool Paster::doMouseAction(Qt::KeyboardModifiers mod, int mouse, const QPoint &clickPos)
{
    const PasterOptions *options = PasterOptions::instance();
    const PasterOptions::MouseAction action{mod, mouse};
    // Modifiers and gesture must both match. If two actions share a gesture, the earlier one in
    // this order wins. False tells the caller to go on with its default, such as the menu or a
    // drag.
    if (action == options->closeAction)
        return closeByMouse(!mod && mouse == MouseGesture::LeftDoubleClick);
    if (action == options->resetAction)
        resetBulk(clickPos);
    else if (action == options->thumbnailAction)
        setThumbnail(!m_pin.thumbnail);
    else if (action == options->textCopyAction)
        copyText();
    else
        return false;
    return true;
}

bool Paster::closeByMouse(bool isPlainDoubleClick)
{
    constexpr Tip closingTip = 32;
    // The first gesture closes only the paint bar, and it takes another to hide the image.
    if (isPaintBarShown()) {
        hidePaintBar();
    } else if (isPlainDoubleClick && TipBadge::isTipUnread(closingTip)) {
        TipBadge::markTipRead(closingTip);
        TipsDialog::popup(tr("A double click closes an image. This one stays until the next double click."), this);
        // Nothing was closed, so mouseDoubleClickEvent treats the click as a press.
        return false;
    } else {
        hide();
    }
    return true;
}

// The left button selects windows, and moves or resizes them.

void Paster::pressLeft(QMouseEvent *event)
{
    m_pressModifiers = event->modifiers();
    // Ctrl on an unselected window only selects it and begins no drag. On a selected one a drag
    // begins, and releaseLeft takes it out of the selection if the mouse hasn't moved.
    const bool selects = event->modifiers().testFlag(Qt::ControlModifier) && !isSelected();
    if (selects) {
        setSelected(true);
        // Null if the active window is not a pinned one.
        auto *active = qobject_cast<Paster *>(QApplication::activeWindow());
        if (active && Settings::instance()->value(keys::pasteIncludeActiveWindowForMultiselection).toBool())
            active->setSelected(true);
    } else {
        // A press on a window outside the selection ends the selection, else the others would move
        // along.
        if (!isSelected())
            unselectBulk();
        updateHoverAnchor(event->position().toPoint()); // the pointer may have gone on since
        // Keeps the state at the press, from which dragTo reckons every position.
        m_drag = Drag{event->globalPosition().toPoint(), pos(), imageRect().translated(pos())};
    }
    doMouseAction(event->modifiers(), MouseGesture::LeftPress);
}

void Paster::dragTo(const QPoint &cursor)
{
    // Counted from the press and not from the last event, so rounding can't add up.
    const QPoint offset = cursor - m_drag->cursor;
    if (!m_drag->hasMoved) {
        // Until the pointer leaves its first pixel this is still a click.
        if (offset.isNull())
            return;
        m_drag->hasMoved = true;
        m_drag->hadPaintBar = isPaintBarShown();
        // endDrag() shows the bar again, at the new place.
        if (m_drag->hadPaintBar)
            hidePaintBar(false, false, true);
        // Done once per drag, before the first moveBulk().
        selectedWindows.beginMove();
        enableMouseGrab();
    }
    if (!isDragMove()) {
        resizeImage(offset);
        return;
    }
    // A window at (100, 50) whose pointer went from (300, 300) to (310, 295) goes to (110, 45).
    move(m_drag->window + offset);
    moveBulk();
}

// The picture keeps its proportions. A thumbnail shows more or less of it instead.
void Paster::resizeImage(const QPoint &offset)
{
    // The sums are done on the image alone, so the margin comes off the limits here and is put
    // around the result at the end. With a margin of 10, an image of 200×100 has a window of
    // 220×120.
    const int margin = pinGeometry().margin();
    const QSize margins(2 * margin, 2 * margin);
    const QRect &start = m_drag->image;
    QRect image = draggedByHandle(start, m_hoverAnchor, offset, minimumSize() - margins);
    if (m_pin.thumbnail) {
        // A thumbnail can't be pulled beyond the image that it is a part of.
        image &= imageViewRect().translated(pos());
    } else {
        image = getModifiedRect(image, double(start.width()) / start.height(), m_hoverAnchor, start, QRect(),
                                maximumSize() - margins);
        // Exactly as its zoom, which is stored, makes it again
        const PinGeometry geometry = pinGeometry();
        // The size goes to the zoom that fits it and back, with the side opposite to the dragged
        // handle left to resizedByHandle.
        image = resizedByHandle(image, m_hoverAnchor, geometry.sizeAtZoom(geometry.fitZoom(image.size())));
    }
    setGeometry(image.adjusted(-margin, -margin, margin, margin));
}

void Paster::endDrag()
{
    // Emptied before the bar is shown. Without a drag nothing happens, so mouseMoveEvent can call
    // this at every move.
    const std::optional<Drag> drag = std::exchange(m_drag, {});
    if (drag && drag->hadPaintBar)
        showPaintBar(true);
}

void Paster::releaseLeft(QMouseEvent *event)
{
    if (!m_drag)
        return; // the press has selected the window
    // Must be read before endDrag() clears m_drag.
    const bool isClick = !m_drag->hasMoved;
    endDrag();
    if (isClick && event->modifiers().testFlag(Qt::ControlModifier))
        toggleSeleted();
    else if (isClick)
        unselectBulk();
    if (isClick && isPaintBarShown() && event->modifiers() == Qt::NoModifier)
        clickAnnotation(event->position().toPoint());
}

// The right button marks the area of a thumbnail, else it opens the menu.

void Paster::pressRight(QMouseEvent *event)
{
    constexpr int smallestArea = 100;
    raiseAndActivate();
    const PasterOptions *options = PasterOptions::instance();
    // The modifiers have to be exactly the chosen ones. Without a band, releaseRight goes on to
    // the other actions and the menu.
    if (!options->mouseForSelectionThumbnail || event->modifiers() != options->selectionThumbnailModifiers)
        return;
    // The window keeps the ownership although the item joins the scene. Deleting the item takes it
    // out of the scene again.
    m_selectionItem = std::make_unique<MaskItem>(true);
    m_selectionItem->minimumArea = smallestArea;
    m_selectionItem->maskColor = Themer::themeColor();
    // Above everything else in the scene.
    m_selectionItem->setZValue(std::numeric_limits<double>::max());
    paintScene()->addItem(m_selectionItem.get());
    m_rubberBandStart = event->position().toPoint();
    enableMouseGrab();
}

void Paster::stretchRubberBand(const QPoint &pos)
{
    // The band can't reach beyond the image, wherever the pointer goes.
    const QRect area = spannedArea(m_rubberBandStart, pos) & imageRect();
    m_selectionItem->setMaskRect(mapToScene(area).boundingRect(), false);
    // The cross tells that the area is large enough to count when the button is released.
    setCursor(m_selectionItem->isAreaAboveMinimum() ? Qt::CrossCursor : Qt::ArrowCursor);
}

// Deletes the band and tells whether there was one.
bool Paster::cancelRubberBand() { return std::exchange(m_selectionItem, nullptr) != nullptr; }

bool Paster::finishRubberBand()
{
    const bool marksArea = m_selectionItem && m_selectionItem->isAreaAboveMinimum();
    if (marksArea && m_pin.thumbnail) {
        // The bounding rectangle of a polygon counts its last point in: corners at 0 and 10 give a
        // width of 11, so one is taken off.
        const QRect area = mapFromScene(m_selectionItem->maskRect()).boundingRect().adjusted(0, 0, -1, -1);
        applyThumbnailRect(area, m_pin.thumbnailRect.topLeft());
    } else if (marksArea) {
        // The band is deleted only below, so its area can still be read while the thumbnail is
        // made.
        setThumbnail(true);
    }
    cancelRubberBand();
    return marksArea;
}

void Paster::releaseRight(QMouseEvent *event)
{
    // A marked area goes first, then a chosen action, and the menu comes only if neither applied.
    if (!finishRubberBand() && !doMouseAction(event->modifiers(), MouseGesture::RightRelease))
        showContextMenu();
}

// The wheel

void Paster::wheelEvent(QWheelEvent *event)
{
    // With Alt the wheel seems to turn sideways.
    if (event->angleDelta().y() == 0 && !event->modifiers().testFlag(Qt::AltModifier)) {
        event->ignore();
        return;
    }
    if (m_editing) {
        PaintView::wheelEvent(event);
        return;
    }
    // A window that was closed during a press leaves the button pressed for the framework.
    if (event->buttons() != Qt::NoButton && isMouseButtonDown()) {
        event->ignore();
        return;
    }
    event->accept();
    // The accumulator lasts from event to event, so that small turns can add up to a step.
    const int steps = wheelStepFromEvent(m_wheelAccumulator, event);
    const PasterOptions *options = PasterOptions::instance();
    // If zoom and opacity have the same modifiers, zoom wins.
    if (options->wheelForZoom && event->modifiers() == options->zoomModifiers)
        zoomBySteps(steps, false, options->zoomAtCursor ? Anchor(event->position()) : Anchor());
    else if (options->wheelForOpacity && event->modifiers() == options->opacityModifiers)
        zoomBySteps(steps, true);
}

// What follows from a move or a key

void Paster::moveEvent(QMoveEvent *event)
{
    PaintView::moveEvent(event);
    // The window may now overlap others of the program, or no longer do so.
    updatePlacing();
    if (isPaintBarShown())
        updatePaintBar();
}

void Paster::handleModiferChange(Qt::KeyboardModifier mod, bool pressed)
{
    // Only Alt by itself counts, so Ctrl+Alt does nothing, and neither does letting go.
    if (mod != Qt::AltModifier || !pressed || heldModifiers() != Qt::AltModifier)
        return;
    // Each press of Alt switches over: the first sets it, the second clears it, whether or not the
    // key is held in between.
    m_pickerModifierHeld = !m_pickerModifierHeld;
    updateColorPicker(false);
}
