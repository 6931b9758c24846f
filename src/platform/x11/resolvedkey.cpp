#include "platform/x11/resolvedkey.h"

#include "platform/x11/x11helpers.h"

#include <QKeyEvent>
#include <QMetaEnum>

#include <X11/XKBlib.h>
#include <X11/keysym.h>

#include <string_view>

namespace {

// Where US keyboards have them
int usLetterAt(quint32 keycode)
{
    static constexpr struct
    {
        quint32 firstKeycode;
        std::string_view letters;
    } rows[] = {{24, "QWERTYUIOP"}, {38, "ASDFGHJKL"}, {52, "ZXCVBNM"}};
    for (const auto &[first, letters] : rows) {
        if (keycode >= first && keycode < first + letters.size())
            return letters[keycode - first];
    }
    return 0;
}

// What a key types in the first of the user's layouts that has a Latin letter or a sign there
int latinKeyAt(quint32 keycode)
{
    Display *display = x11Display();
    if (!display || keycode == 0)
        return 0;
    for (int group = 0; group < XkbNumKbdGroups; ++group) {
        const KeySym typed = XkbKeycodeToKeysym(display, KeyCode(keycode), group, 0);
        if (typed > XK_space && typed <= XK_asciitilde)
            return QChar::toUpper(char32_t(typed));
    }
    return usLetterAt(keycode);
}

} // namespace

int typedKey(const QKeyEvent *event)
{
    static const QMetaEnum keys = QMetaEnum::fromType<Qt::Key>();
    return keys.valueToKey(event->key()) ? event->key() : nativeKeyToQtKey(event->nativeVirtualKey());
}

int resolvedKey(const QKeyEvent *event)
{
    const int key = typedKey(event);
    return key ? key : latinKeyAt(event->nativeScanCode());
}

int digitOrKey(const QKeyEvent *event)
{
    constexpr quint32 rightAlt = Mod5Mask; // types a third character
    Display *display = x11Display();
    const quint32 state = event->nativeModifiers();
    if (!display || state & (ShiftMask | rightAlt) || event->nativeScanCode() == 0)
        return resolvedKey(event);
    const KeySym withShift =
        XkbKeycodeToKeysym(display, KeyCode(event->nativeScanCode()), int(XkbGroupForCoreState(state)), 1);
    return withShift >= XK_0 && withShift <= XK_9 ? int(withShift) : resolvedKey(event);
}

int digitOrSizeKey(const QKeyEvent *event)
{
    const int key = resolvedKey(event);
    const bool isSizeKey =
        key == Qt::Key_Plus || key == Qt::Key_Minus || key == Qt::Key_Equal || key == Qt::Key_Underscore;
    return isSizeKey && !event->modifiers().testFlag(Qt::ControlModifier) ? key : digitOrKey(event);
}

Qt::KeyboardModifiers resolvedModifiers(const QKeyEvent *event)
{
    const int key = event->key();
    const bool isLetter = key >= Qt::Key_A && key <= Qt::Key_Z;
    const bool isSign = key > Qt::Key_Space && key <= Qt::Key_AsciiTilde && !isLetter;
    const bool isOnKeypad = event->modifiers().testFlag(Qt::KeypadModifier);
    return event->modifiers().setFlag(Qt::ShiftModifier,
                                      event->modifiers().testFlag(Qt::ShiftModifier) && (!isSign || isOnKeypad));
}
