#pragma once

#include <QPoint>
#include <QRect>
#include <Qt>

class QGraphicsSceneMouseEvent;
class QGraphicsSceneWheelEvent;
class QWheelEvent;
class QWidget;

// 2 for the French key positions (Z and Q in place of W and A), else 1.
int keyboardLayoutKind();

// Tells whether the key press being handled is an auto-repeat. While it is, the
// offsets below grow with every call.
void setKeyAutoRepeating(bool repeating);

// The step by which a key moves things; (0, 0) for other keys.
QPoint wasdKeyOffset(int key);
QPoint arrowKeyOffset(int key);
QPoint moveOffsetForKey(int key);

bool isX11Session();

// Moves the mouse pointer within the bounds (the whole desktop when they are
// invalid). True when it moved by the whole offset; always false on Wayland.
bool moveCursorWithin(const QPoint &offset, const QRect &bounds);
bool moveCursorForKey(int key, bool bothKeySets, const QRect &bounds);

// Turns wheel deltas into single steps: -1, 0 or +1. The accumulator belongs to
// the caller and starts at 0.
int wheelStep(int &accumulator, int delta, bool highResolution);
int wheelStepFromEvent(int &accumulator, const QWheelEvent *event);
int wheelStepFromSceneEvent(int &accumulator, const QGraphicsSceneWheelEvent *event);

// The cursor for an AnchorPos.
Qt::CursorShape cursorForAnchor(int anchor);

bool isCursorOverWidget(const QWidget *widget);

// The caller owns the copy.
QGraphicsSceneMouseEvent *cloneSceneMouseEvent(const QGraphicsSceneMouseEvent *event);
