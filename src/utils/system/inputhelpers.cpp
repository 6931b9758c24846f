/*
 * Turns keys and wheel movement into steps, moves the mouse pointer by them, and answers small
 * questions about cursors and scene events. A key goes through moveCursorForKey, which takes an
 * offset from the WASD or arrow function and hands it to moveCursorWithin. The length of that
 * offset comes from two variables that the offset functions share, so setKeyAutoRepeating has to
 * be called before the key is handled, and asking twice for the same press counts as two repeats.
 * Wheel handling keeps no state here: what is left over stays in the caller's accumulator.
 */
#include "utils/system/inputhelpers.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/images/anchor.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QCursor>
#include <QGraphicsSceneMouseEvent>
#include <QGuiApplication>
#include <QInputMethod>
#include <QWheelEvent>
#include <QWidget>

namespace {

constexpr double keyAcceleration = 1.1;
constexpr int touchpadThreshold = 50;

bool keyRepeating = false;
// Goes back to 0 only when a step is asked for while keyRepeating is false, not when the key is
// released.
int keyRepeatCount = 0;

// One unit for a fresh press, more with each repeat while the key is held.
int nextKeyStep()
{
    if (!keyRepeating) {
        keyRepeatCount = 0;
        return 1;
    }
    ++keyRepeatCount;
    // At a pixel ratio of 1 the 1st, 4th and 10th repeat give steps of 1, 4 and 11. At a ratio of
    // 2 the step of 11 comes with the 20th.
    return qRound(keyAcceleration / appDevicePixelRatio * keyRepeatCount);
}

} // namespace

// The locale is asked for at each call, so a switch of the layout counts from the next key on.
int keyboardLayoutKind() { return QGuiApplication::inputMethod()->locale().language() == QLocale::French ? 2 : 1; }

void setKeyAutoRepeating(bool repeating) { keyRepeating = repeating; }

QPoint wasdKeyOffset(int key)
{
    const bool isFrench = keyboardLayoutKind() == 2;
    QPoint direction;
    if (key == (isFrench ? Qt::Key_Z : Qt::Key_W))
        direction = {0, -1};
    else if (key == (isFrench ? Qt::Key_Q : Qt::Key_A))
        direction = {-1, 0};
    else if (key == Qt::Key_S)
        direction = {0, 1};
    else if (key == Qt::Key_D)
        direction = {1, 0};
    else
        return {};
    // Other keys have returned by now, so they don't advance the repeat count.
    return direction * nextKeyStep();
}

QPoint arrowKeyOffset(int key)
{
    switch (key) {
    case Qt::Key_Left:
        return QPoint(-1, 0) * nextKeyStep();
    case Qt::Key_Up:
        return QPoint(0, -1) * nextKeyStep();
    case Qt::Key_Right:
        return QPoint(1, 0) * nextKeyStep();
    case Qt::Key_Down:
        return QPoint(0, 1) * nextKeyStep();
    default:
        return {};
    }
}

QPoint moveOffsetForKey(int key)
{
    const QPoint offset = wasdKeyOffset(key);
    // The two sets have no key in common, so the repeat count advances once at most.
    return offset.isNull() ? arrowKeyOffset(key) : offset;
}

bool isX11Session() { return !isWaylandSession(); }

bool moveCursorWithin(const QPoint &offset, const QRect &bounds)
{
    if (!isX11Session() || offset.isNull())
        return false;
    const QRect limits = bounds.isValid() ? bounds : virtualDesktopRect();
    const QPoint target = QCursor::pos() + offset;
    // QRect's right and bottom are the last pixels inside. With a left of 0 and a width of 100, a
    // pointer at 95 that is to move by 10 stops at 99, and the result is false although it moved.
    const QPoint allowed(qBound(limits.left(), target.x(), limits.right()),
                         qBound(limits.top(), target.y(), limits.bottom()));
    QCursor::setPos(allowed);
    return allowed == target;
}

bool moveCursorForKey(int key, bool bothKeySets, const QRect &bounds)
{
    if (bothKeySets)
        return moveCursorWithin(moveOffsetForKey(key), bounds);
    const bool useArrows = Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool();
    return moveCursorWithin(useArrows ? arrowKeyOffset(key) : wasdKeyOffset(key), bounds);
}

// For high resolution, deltas of 20, 20 and 20 collect 20, then 40, and the third reaches 60 and
// gives one step. Otherwise any delta but 0 is a step at once, whatever its size.
int wheelStep(int &accumulator, int delta, bool highResolution)
{
    // A change of direction drops what was collected.
    const int value = qint64(accumulator) * delta >= 0 ? accumulator + delta : delta;
    if (qAbs(value) < (highResolution ? touchpadThreshold : 1)) {
        accumulator = value;
        return 0;
    }
    // What exceeds the threshold is dropped, so one large delta never gives more than one step.
    accumulator = 0;
    return value > 0 ? 1 : -1;
}

int wheelStepFromEvent(int &accumulator, const QWheelEvent *event)
{
    const QPoint delta = event->angleDelta();
    // The horizontal delta counts only when there is no vertical one.
    return wheelStep(accumulator, delta.y() ? delta.y() : delta.x(),
                     event->source() == Qt::MouseEventSynthesizedBySystem);
}

int wheelStepFromSceneEvent(int &accumulator, const QGraphicsSceneWheelEvent *event)
{
    return wheelStep(accumulator, event->delta(), false);
}

Qt::CursorShape cursorForAnchor(int anchor)
{
    switch (anchor) {
    case AnchorPos::TopLeft:
    case AnchorPos::BottomRight:
        return Qt::SizeFDiagCursor;
    case AnchorPos::TopRight:
    case AnchorPos::BottomLeft:
        return Qt::SizeBDiagCursor;
    case AnchorPos::Top:
    case AnchorPos::Bottom:
        return Qt::SizeVerCursor;
    case AnchorPos::Right:
    case AnchorPos::Left:
        return Qt::SizeHorCursor;
    case AnchorPos::Move:
    case AnchorPos::MoveAll:
        return Qt::SizeAllCursor;
    case AnchorPos::Rotate:
        return Qt::OpenHandCursor;
    case AnchorPos::PlusButton:
    case AnchorPos::MinusButton:
    case AnchorPos::CloseButton:
    case AnchorPos::RestartButton:
        return Qt::PointingHandCursor;
    default:
        return Qt::ArrowCursor;
    }
}

bool isCursorOverWidget(const QWidget *widget)
{
    // Compares places only: the result is also true where another window covers the widget.
    return widget && widget->rect().contains(widget->mapFromGlobal(QCursor::pos()));
}

QGraphicsSceneMouseEvent *cloneSceneMouseEvent(const QGraphicsSceneMouseEvent *event)
{
    auto *copy = new QGraphicsSceneMouseEvent(event->type());
    copy->setAccepted(event->isAccepted());
    copy->setWidget(event->widget());
    copy->setButtons(event->buttons());
    copy->setButton(event->button());
    copy->setModifiers(event->modifiers());
    copy->setSource(event->source());
    copy->setFlags(event->flags());
    copy->setScreenPos(event->screenPos());
    copy->setScenePos(event->scenePos());
    copy->setPos(event->pos());
    copy->setLastPos(event->lastPos());
    copy->setLastScenePos(event->lastScenePos());
    copy->setLastScreenPos(event->lastScreenPos());
    // These positions are kept for each button, so they have to be copied one button at a time.
    for (const Qt::MouseButton button :
         {Qt::LeftButton, Qt::RightButton, Qt::MiddleButton, Qt::BackButton, Qt::ForwardButton}) {
        copy->setButtonDownPos(button, event->buttonDownPos(button));
        copy->setButtonDownScenePos(button, event->buttonDownScenePos(button));
        copy->setButtonDownScreenPos(button, event->buttonDownScreenPos(button));
    }
    return copy;
}
