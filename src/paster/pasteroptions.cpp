#include "paster/pasteroptions.h"

#include "settings/mouseactioncode.h"
#include "ui/theme/themer.h"

namespace {

constexpr int oneModifier = MouseActionPart::Modifier1;
constexpr int twoModifiers = MouseActionPart::Modifier1 | MouseActionPart::Modifier2;

void decodeModifiers(int code, int parts, Qt::KeyboardModifiers &target)
{
    if (code < 0)
        return;
    int modifiers = 0;
    int gesture = 0;
    decodeMouseAction(code, parts, modifiers, gesture);
    target = Qt::KeyboardModifiers(modifiers);
}

void decodeAction(int code, PasterOptions::MouseAction &target)
{
    if (code < 0)
        return;
    int modifiers = 0;
    decodeMouseAction(code, MouseActionPart::Action | oneModifier, modifiers, target.gesture);
    target.modifiers = Qt::KeyboardModifiers(modifiers);
}

} // namespace

// Never destroyed: when the X server is gone, records are still written while the process ends.
PasterOptions *PasterOptions::instance()
{
    static auto *const options = new PasterOptions;
    return options;
}

void PasterOptions::setOption(const char *name, const QVariant &value) { instance()->setProperty(name, value); }

void PasterOptions::setShadowColor(const QColor &color)
{
    if (!color.isValid())
        return;
    m_shadowColor = color;
    Themer::setShadowColor(color);
}

void PasterOptions::setActionForZoom(int code) { decodeModifiers(code, twoModifiers, zoomModifiers); }

void PasterOptions::setActionForOpacity(int code) { decodeModifiers(code, twoModifiers, opacityModifiers); }

void PasterOptions::setActionForClose(int code) { decodeAction(code, closeAction); }

void PasterOptions::setActionForReset(int code) { decodeAction(code, resetAction); }

void PasterOptions::setActionForThumbnail(int code) { decodeAction(code, thumbnailAction); }

void PasterOptions::setActionForTextCopy(int code) { decodeAction(code, textCopyAction); }

void PasterOptions::setModForSelectionThumbnail(int code)
{
    decodeModifiers(code, oneModifier, selectionThumbnailModifiers);
}

void PasterOptions::setMaxWindowSize(int size)
{
    if (size == m_maxWindowSize)
        return;
    m_maxWindowSize = size;
    emit maxImageSizeChanged(size);
}

PasterController *PasterController::instance()
{
    static auto *const controller = new PasterController;
    return controller;
}
