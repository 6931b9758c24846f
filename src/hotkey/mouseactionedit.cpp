#include "hotkey/mouseactionedit.h"

#include "settings/mouseactioncode.h"
#include "utils/text/texthelpers.h"

#include <QComboBox>

namespace {

constexpr int modifierParts[] = {MouseActionPart::Modifier1, MouseActionPart::Modifier2, MouseActionPart::Modifier3};

QString modifierName(int modifier)
{
    switch (uint(modifier)) {
    case Qt::ControlModifier:
        return localizedKeys("Ctrl");
    case Qt::ShiftModifier:
        return localizedKeys("Shift");
    case Qt::MetaModifier:
        return "Win";
    case Qt::AltModifier:
        return "Alt";
    default:
        return MouseActionEdit::tr("None");
    }
}

QString gestureName(int gesture)
{
    switch (gesture) {
    case MouseGesture::LeftPress:
        return MouseActionEdit::tr("Left click");
    case MouseGesture::LeftDoubleClick:
        return MouseActionEdit::tr("Double click");
    case MouseGesture::MiddlePress:
        return MouseActionEdit::tr("Middle click");
    case MouseGesture::RightRelease:
        return MouseActionEdit::tr("Right click");
    default:
        return MouseActionEdit::tr("None");
    }
}

} // namespace

MouseActionEdit::MouseActionEdit(QWidget *parent) : MultiComboBox(parent) {}

void MouseActionEdit::setup(int parts)
{
    if (m_parts != 0)
        return;
    const auto addBox = [this](int radix, const QList<int> &values, QString (*nameOf)(int)) {
        QStringList names;
        QVariantList data;
        for (const int value : values) {
            names << nameOf(value);
            data << value;
        }
        addComboBox(radix, names, data);
    };
    for (const int part : modifierParts) {
        if (!(parts & part))
            break; // a box needs the one before it
        addBox(mouseModifierRadix, mouseActionModifiers, modifierName);
    }
    if (parts & MouseActionPart::Action) {
        addBox(mouseGestureRadix, mouseActionGestures, gestureName);
    } else if (count() > 1) {
        for (int i = 1; i < mouseModifierRadix; ++i)
            excludeIndexes(QList<int>(count(), i)); // no modifier twice
    }
    m_parts = parts;
}

void MouseActionEdit::retranslateUi()
{
    for (int i = 0; i < count(); ++i) {
        const bool isGesture = (m_parts & MouseActionPart::Action) && i == count() - 1;
        QComboBox *box = comboBox(i);
        for (int j = 0; j < box->count(); ++j) {
            const int value = box->itemData(j).toInt();
            box->setItemText(j, isGesture ? gestureName(value) : modifierName(value));
        }
    }
}
