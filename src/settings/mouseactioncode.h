#pragma once

#include <QList>
#include <Qt>

// A mouse action is stored as one number: up to three modifiers and a gesture are the digits of a mixed-radix
// number, the first modifier most significant. A part that a setting doesn't use has no digit.
struct MouseActionPart
{
    enum : int { Modifier1 = 0x01, Modifier2 = 0x02, Modifier3 = 0x04, Action = 0x10 };
};
struct MouseGesture
{
    enum : int { NoGesture = 0, LeftPress = 1, LeftDoubleClick = 2, MiddlePress = 3, RightRelease = 4 };
};

inline constexpr int mouseModifierRadix = 11;
inline constexpr int mouseGestureRadix = 23;
inline const QList<int> mouseActionModifiers{0, Qt::ControlModifier, Qt::ShiftModifier, int(Qt::MetaModifier),
                                             Qt::AltModifier}; // index = digit
inline const QList<int> mouseActionGestures{MouseGesture::NoGesture, MouseGesture::LeftPress,
                                            MouseGesture::LeftDoubleClick, MouseGesture::MiddlePress,
                                            MouseGesture::RightRelease}; // index = digit

int encodeMouseAction(int parts, Qt::KeyboardModifiers modifiers, int gesture); // 0 when there are too few slots
void decodeMouseAction(int code, int parts, int &modifiers, int &gesture);      // both 0 for a code of other parts
