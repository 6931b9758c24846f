/*
 * Turns mouse, key and input method events into changes of the text, its caret or the item's
 * place, angle and scale. A left press picks an anchor by hit test and keeps it in m_anchor: the
 * moves follow it, keys are ignored while it is set, and a release or a lost mouse grab resets it.
 * Inside the text the events go on to QGraphicsTextItem, which edits and selects; on the other
 * anchors they are measured against values stored at the press. m_caretPaused decides whether a
 * key is first offered to the annotation or goes to the text, and typing or pasting clears it.
 */
#include "annotate/textpaintitem.h"

#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "annotate/simplepaintitem.h"
#include "annotate/textselection.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/resolvedkey.h"
#include "utils/text/characters.h"

#include <QApplication>
#include <QGraphicsSceneMouseEvent>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QLineF>
#include <QPointer>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>
#include <QTextDocumentFragment>

#include <utility>

// The mouse

// A drag may also end without a release, when the item is set down or deleted meanwhile.
bool TextPaintItem::sceneEvent(QEvent *event)
{
    // Qt sends this after a normal release too, where it merely repeats the reset. Without it a
    // drag cut short would leave m_anchor set, and keyPressEvent() would go on ignoring keys.
    if (event->type() == QEvent::UngrabMouse) {
        m_mouseHeld = false;
        m_anchor = AnchorPos::NoAnchor;
    }
    return QGraphicsTextItem::sceneEvent(event);
}

void TextPaintItem::mousePressEvent(QGraphicsSceneMouseEvent *event)
{
    // An ignored press is offered by Qt to what lies below, so a finished text doesn't hold it
    // back.
    if (m_finished || (event->button() != Qt::LeftButton && event->button() != Qt::MiddleButton)) {
        event->ignore();
        return;
    }
    event->accept();
    if (event->button() == Qt::MiddleButton) {
        pasteByMouse();
        return;
    }

    const AnchorPos anchor = hitTest(event->pos());
    // Comes before the snapshot and m_anchor are touched: a click on a disabled button is
    // accepted, but changes nothing.
    if (anchor == AnchorPos::CloseButton) {
        if (!(m_disabledButtons & CloseFlag))
            emit closeClicked();
        return;
    }
    takeSnapshot(); // what was typed is a step of its own
    m_anchor = anchor;
    setCaretPaused(anchor != AnchorPos::Inside);
    if (anchor == AnchorPos::Inside) {
        pressText(event);
        return;
    }
    m_mouseHeld = true;
    // The moves are computed from these values and not from the previous event, so that rounding
    // doesn't add up. Rotation and scale leave the origin point where it is, which makes it a
    // fixed centre for the whole drag.
    m_pressScenePos = event->scenePos();
    m_pressItemPos = pos();
    m_pressOrigin = mapToScene(transformOriginPoint());
    m_pressScale = scale();
    m_pressRotation = rotation();
    update();
}

// Always selects anew: dragging selected text away makes no sense in a window that takes all input.
void TextPaintItem::pressText(QGraphicsSceneMouseEvent *event)
{
    // With the selection cleared, Qt finds nothing to drag. With Shift it stays, because its
    // anchor is where the extended selection begins.
    if (!event->modifiers().testFlag(Qt::ShiftModifier)) {
        QTextCursor cursor = textCursor();
        cursor.clearSelection();
        setTextCursor(cursor);
    }
    QGraphicsTextItem::mousePressEvent(event);
    // Qt's handler may leave the event ignored, and then the item would not get the moves and the
    // release.
    event->accept();
    update();
}

// The text goes in at the caret, not at the pointer. With the caret paused there is no typing to
// add to, and nothing happens.
void TextPaintItem::pasteByMouse()
{
    if (m_caretPaused)
        return;
    // keyPressEvent() returns at once while an anchor is set.
    m_anchor = AnchorPos::NoAnchor;
    QKeyEvent paste(QEvent::KeyPress, Qt::Key_V, Qt::ControlModifier);
    keyPressEvent(&paste);
}

void TextPaintItem::mouseMoveEvent(QGraphicsSceneMouseEvent *event)
{
    switch (m_anchor) {
    case AnchorPos::NoAnchor: {
        // After a double click, only a real drag changes what is selected.
        const QPoint way = event->screenPos() - event->buttonDownScreenPos(Qt::LeftButton);
        // The way is the sum of both directions: with a distance of 10, a drag of 6 across and 3
        // down counts as 9 and is left out.
        if (way.manhattanLength() < QApplication::startDragDistance())
            break;
        [[fallthrough]];
    }
    case AnchorPos::Inside:
        QGraphicsTextItem::mouseMoveEvent(event);
        update();
        break;
    case AnchorPos::Move:
        // Keeps the item as far from the pointer as at the press: an item at (80, 40), pressed at
        // (100, 50) and dragged to (130, 60), goes to (110, 50).
        setPos(m_pressItemPos + clampToViewScene(event->scenePos()) - m_pressScenePos);
        break;
    default:
        if (m_anchor == AnchorPos::Rotate)
            turnTo(event->scenePos());
        else
            scaleTo(event->scenePos());
        // Has to follow the turn to override it. While scaling, Shift sets the text straight as
        // well.
        if (event->modifiers().testFlag(Qt::ShiftModifier))
            setRotation(0);
        break;
    }
}

// The turn lies between two directions seen from the origin, to the press and to the pointer. It
// is added to the angle at the press before snapping, so that the whole angle snaps and not the
// turn alone.
void TextPaintItem::turnTo(const QPointF &scenePos)
{
    constexpr double snapDistance = 1.0;
    const double turn = turnAngle(m_pressScenePos - m_pressOrigin, scenePos - m_pressOrigin);
    setRotation(snappedAngle(m_pressRotation + turn, snapDistance));
}

// The scale grows with the distance from the origin: pressed at 50 and pulled to 75, a scale of 2
// becomes 3. A press right on the origin gives no ratio and changes nothing.
void TextPaintItem::scaleTo(const QPointF &scenePos)
{
    const double former = QLineF(m_pressOrigin, m_pressScenePos).length();
    if (former > 0)
        setPenWidth(m_pressScale * (QLineF(m_pressOrigin, scenePos).length() / former));
}

void TextPaintItem::mouseReleaseEvent(QGraphicsSceneMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    m_mouseHeld = false;
    update();
    // The anchor is cleared before Qt's handler runs. A drag of a handle was kept from that
    // handler, so its release is too.
    const AnchorPos anchor = std::exchange(m_anchor, AnchorPos::NoAnchor);
    if (anchor == AnchorPos::Inside || anchor == AnchorPos::NoAnchor)
        QGraphicsTextItem::mouseReleaseEvent(event);
}

void TextPaintItem::mouseDoubleClickEvent(QGraphicsSceneMouseEvent *event)
{
    if (!isValid()) {
        // The first click began this text. To the capture window the double click is a command.
        const SceneView *view = sceneView();
        event->setAccepted(!view || !view->isDoubleClickCommand());
        return;
    }
    event->accept();
    if (hitTest(event->pos()) != AnchorPos::Inside)
        return;

    // Read before Qt's handler selects the word and moves the cursor, since doubleClickRange()
    // gets both the clicked place and the word.
    const int clicked = textCursor().position();
    QGraphicsTextItem::mouseDoubleClickEvent(event);
    event->accept();
    QTextCursor cursor = textCursor();
    const QTextBlock paragraph = document()->findBlock(cursor.selectionStart());
    const int first = paragraph.position();
    const QString text = paragraph.text();
    // Counted from the start of the paragraph: with a paragraph at 20, a word from 24 to 29
    // becomes 4 to 9. The result is moved back by the same 20.
    const TextRange word{cursor.selectionStart() - first, cursor.selectionEnd() - first};
    const TextRange range = doubleClickRange(text, qBound(0, clicked - first, int(text.size())), word);
    cursor.setPosition(first + range.start);
    cursor.setPosition(first + range.end, QTextCursor::KeepAnchor);
    setTextCursor(cursor);
    update();
}

// Keeps Qt's own text menu from opening.
void TextPaintItem::contextMenuEvent(QGraphicsSceneContextMenuEvent *event) { event->ignore(); }

void TextPaintItem::hoverEnterEvent(QGraphicsSceneHoverEvent *) { enterByPointer(); }

void TextPaintItem::hoverMoveEvent(QGraphicsSceneHoverEvent *) { takeHover(); }

void TextPaintItem::hoverLeaveEvent(QGraphicsSceneHoverEvent *) { leaveByPointer(); }

// Keys

void TextPaintItem::keyPressEvent(QKeyEvent *event)
{
    // Ignored until something below takes it, so that each early return leaves the key to others.
    event->ignore();
    if (m_anchor != AnchorPos::NoAnchor)
        return; // the mouse is at work
    const int key = resolvedKey(event);
    // Without the keypad flag the exact comparisons below hold for keys of the keypad too.
    const Qt::KeyboardModifiers modifiers = event->modifiers() & ~Qt::KeypadModifier;
    if (key == Qt::Key_Y && modifiers == Qt::ControlModifier) {
        event->accept();
        if (PaintScene *scene = paintScene())
            scene->onRedo();
        return;
    }
    if (m_caretPaused) {
        if (moveByKey(key)) {
            event->accept();
            return;
        }
        if (isItemKey(event, key))
            return;
        // The key that ends the pause isn't lost: it goes on below and is typed.
        setCaretPaused(false);
    }
    if (key == Qt::Key_Z && modifiers.testFlag(Qt::ControlModifier))
        return; // the scene takes typing back too

    if (event->matches(QKeySequence::Paste)) {
        event->accept();
        pasteText();
        return;
    }
    if (event->matches(QKeySequence::Copy) && !textCursor().hasSelection())
        return; // the view copies the whole picture

    QGraphicsTextItem::keyPressEvent(event);
    const bool isReturn = key == Qt::Key_Return || key == Qt::Key_Enter;
    // Only when Qt has left Ctrl+Return unused; a plain Return is handled by Qt itself.
    if (!event->isAccepted() && isReturn && modifiers == Qt::ControlModifier) {
        startNewLine();
        event->accept();
    }
    if (!event->isAccepted())
        return;
    setCaretPaused(false);
    update();
    emit textChanged();
}

// Qt would stop the program until the owner of the clipboard answers.
void TextPaintItem::pasteText()
{
    constexpr int longestText = 20'000; // letters: no picture shows more, and each costs time at every change
    // The item may be deleted or finished by the time the text is there. The pointer is checked
    // first, because m_finished can't be read from a deleted item.
    const QPointer<TextPaintItem> self(this);
    QString text = Clipboard::instance()->text();
    if (!self || m_finished)
        return;
    QTextCursor cursor = textCursor();
    // characterCount() includes the end of the last paragraph, hence the 1, and the selection is
    // about to be replaced. With 19,990 letters, 100 of them selected, 19,890 are kept and 110
    // more fit.
    const int kept = document()->characterCount() - 1 - (cursor.selectionEnd() - cursor.selectionStart());
    text.truncate(startOfCharacter(text, qMax(0, longestText - kept)));
    // Returns before the insertion, so that a selection isn't deleted when there is nothing to put
    // in its place.
    if (text.isEmpty())
        return;
    cursor.insertFragment(QTextDocumentFragment::fromPlainText(text));
    setTextCursor(cursor);
    setCaretPaused(false);
    update();
    emit textChanged();
}

// Of a text whose caret is paused: whether the key is meant for the annotation, not for its text.
bool TextPaintItem::isItemKey(const QKeyEvent *event, int key) const
{
    // Without modifiers only Delete is for the annotation, so Backspace resumes typing. Shift with
    // a letter gives printable text and is typed; Shift with an arrow key gives none and is not.
    // Ctrl+V is the one command that goes to the text.
    const Qt::KeyboardModifiers modifiers = event->modifiers() & ~Qt::KeypadModifier;
    if (modifiers == Qt::NoModifier)
        return key == Qt::Key_Delete;
    if (modifiers == Qt::ControlModifier && key == Qt::Key_V)
        return false;
    const bool isCommand = modifiers & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    return isCommand || event->text().isEmpty() || !event->text().front().isPrint();
}

// Below the current line, which stays whole
void TextPaintItem::startNewLine()
{
    QTextCursor cursor = textCursor();
    // Moving without keeping the anchor also drops a selection, which the new line would otherwise
    // replace.
    cursor.movePosition(QTextCursor::EndOfLine);
    cursor.insertText(QStringLiteral("\n"));
    setTextCursor(cursor);
}

void TextPaintItem::inputMethodEvent(QInputMethodEvent *event)
{
    QGraphicsTextItem::inputMethodEvent(event);
    // The open composition is no part of Look, so a comparison of looks can't tell that it has
    // changed.
    redraw();
    // An event with neither string, as when a composition is given up, must not end the pause.
    // Only a commit counts as a change of the text, since composed letters aren't in the document
    // yet.
    const bool isTyping = !event->preeditString().isEmpty() || !event->commitString().isEmpty();
    if (m_caretPaused && !m_finished && isTyping)
        setCaretPaused(false);
    if (!event->commitString().isEmpty())
        emit textChanged();
}

// While a popup of the toolbar is open, typing only waits.
void TextPaintItem::focusOutEvent(QFocusEvent *event)
{
    QGraphicsTextItem::focusOutEvent(event);
    if (event->reason() != Qt::PopupFocusReason)
        setCaretPaused(true);
}
