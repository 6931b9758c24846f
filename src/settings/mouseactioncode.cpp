/*
 * Packs modifier keys and a gesture into one number and unpacks it again. Both functions go from
 * the least significant digit up, first the gesture, then the slots from third to first, so a code
 * must be read with the parts it was made with.
 */
#include "settings/mouseactioncode.h"

int encodeMouseAction(int parts, Qt::KeyboardModifiers modifiers, int gesture)
{
    int code = 0;
    int weight = 1;
    if (parts & MouseActionPart::Action) {
        // An unknown gesture counts as digit 0.
        code = qMax(0, int(mouseActionGestures.indexOf(gesture)));
        weight = mouseGestureRadix;
    }

    int left = int(modifiers);
    int count = 0;
    for (int digit = 1; digit < mouseActionModifiers.size(); ++digit)
        count += (left & mouseActionModifiers.at(digit)) != 0;

    // The last slot in use takes the last modifier of the table, so that the order of the keys doesn't matter.
    const auto fillSlot = [&] {
        for (int digit = int(mouseActionModifiers.size()) - 1; digit > 0; --digit) {
            if (left & mouseActionModifiers.at(digit)) {
                code += digit * weight;
                left &= ~mouseActionModifiers.at(digit);
                return;
            }
        }
    };
    const int slotParts[] = {MouseActionPart::Modifier3, MouseActionPart::Modifier2, MouseActionPart::Modifier1};
    int slot = 3;
    for (const int part : slotParts) {
        if (parts & part) {
            // A slot is filled only when there are enough modifiers to reach it. With two slots
            // and a gesture, Ctrl+Shift and LeftPress give 1 + 2 * 23 + 1 * 253 = 300; Ctrl alone
            // gives 1 + 0 * 23 + 1 * 253 = 254.
            if (slot == 1 || count == slot) {
                fillSlot();
                --count;
            }
            weight *= mouseModifierRadix;
        }
        --slot;
    }
    // A modifier without a slot or a place in the table voids the code.
    return left == 0 ? code : 0;
}

void decodeMouseAction(int code, int parts, int &modifiers, int &gesture)
{
    modifiers = 0;
    gesture = 0;
    if (code < 0)
        return;

    int foundGesture = 0;
    if (parts & MouseActionPart::Action) {
        const int digit = code % mouseGestureRadix;
        if (digit >= mouseActionGestures.size())
            return;
        foundGesture = mouseActionGestures.at(digit);
        code /= mouseGestureRadix;
    }

    int foundModifiers = 0;
    for (const int part : {MouseActionPart::Modifier3, MouseActionPart::Modifier2, MouseActionPart::Modifier1}) {
        if (!(parts & part) || code == 0)
            continue;
        const int digit = code % mouseModifierRadix;
        code /= mouseModifierRadix;
        if (digit < mouseActionModifiers.size())
            foundModifiers |= mouseActionModifiers.at(digit);
        else if (part != MouseActionPart::Modifier1)
            break;
    }
    // Reading 300 with only one slot leaves 1 over, so both results stay 0.
    if (code != 0)
        return;
    modifiers = foundModifiers;
    gesture = foundGesture;
}
