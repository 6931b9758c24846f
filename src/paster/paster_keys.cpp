#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/x11/resolvedkey.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/windowfade.h"
#include "utils/system/inputhelpers.h"

#include <QDateTime>
#include <QKeyEvent>

namespace {

constexpr int withCtrl(Qt::Key key) { return (Qt::CTRL | key).toCombined(); }

constexpr int withCtrlShift(Qt::Key key) { return (Qt::CTRL | Qt::SHIFT | key).toCombined(); }

} // namespace

// The user's own keys come first, then those of the annotations.
void Paster::keyPressEvent(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    m_pointerAtKey = QCursor::pos();
    updateModifier(key, true, event->timestamp());
    event->accept();
    if (execKeyBinding(QKeyCombination(event->modifiers(), Qt::Key(key)).toCombined()))
        return;
    forwardKeyPress(event);
    if (event->isAccepted())
        return;
    event->accept();
    const bool isOutput = outputsByKey(event, key) && handleOutputKey(event, key);
    if (!isOutput && !handleCombination(event, digitOrSizeKey(event)))
        handleKey(event, key);
}

// Some keys that output a capture do something else here, or nothing.
bool Paster::outputsByKey(const QKeyEvent *event, int key) const
{
    constexpr int altCopiesAsFile = 2;
    const Qt::KeyboardModifiers modifiers = event->modifiers();
    switch (key) {
    case Qt::Key_C:
        return modifiers == Qt::ControlModifier ||
               (modifiers == (Qt::ControlModifier | Qt::AltModifier) &&
                Settings::instance()->value(keys::outputCopyAsFileTrigger).toInt() == altCopiesAsFile);
    case Qt::Key_S:
        return !isColorPickerVisible();
    case Qt::Key_P:
        return !m_pin.thumbnail;
    default:
        return true;
    }
}

// Keys that count with these modifiers only. False for all others.
bool Paster::handleCombination(const QKeyEvent *event, int key)
{
    const Qt::KeyboardModifiers modifiers = resolvedModifiers(event) & ~Qt::KeypadModifier;
    switch (QKeyCombination(modifiers, Qt::Key(key)).toCombined()) {
    case withCtrlShift(Qt::Key_C):
        copyText();
        break;
    case withCtrlShift(Qt::Key_P):
        emit requestPreferencesDialog();
        break;
    case withCtrl(Qt::Key_V):
        if (!m_editing)
            replaceByClipboard();
        break;
    case withCtrl(Qt::Key_A):
        if (!m_editing)
            selectAllVisible();
        break;
    case withCtrl(Qt::Key_W):
        performDangerousBulkAction(CV::PasterAction::Hide);
        break;
    case Qt::Key_1:
    case Qt::Key_2:
    case Qt::Key_3:
    case Qt::Key_4:
    case Qt::Key_5:
    case Qt::Key_6:
        processImageBulk(key - Qt::Key_0);
        break;
    case Qt::Key_X:
        if (!m_editing && !event->isAutoRepeat())
            explainClosing();
        break;
    default:
        return false;
    }
    return true;
}

void Paster::handleKey(const QKeyEvent *event, int key)
{
    switch (key) {
    case Qt::Key_Escape:
        handleEscape(event->modifiers());
        break;
    case Qt::Key_Space:
        if (!event->isAutoRepeat())
            handleSpace();
        break;
    case Qt::Key_C:
        takePickedColor();
        break;
    case Qt::Key_Slash:
        if (!m_editing && !m_pin.thumbnail)
            selectedWindows.apply(this,
                                  [on = !m_pin.smoothScaling](Paster *window) { window->enableSmoothScaling(on); });
        break;
    case Qt::Key_Minus:
    case Qt::Key_Underscore:
        zoomByKey(-1, event);
        break;
    case Qt::Key_Plus:
    case Qt::Key_Equal:
        zoomByKey(1, event);
        break;
    default:
        moveByKey(key);
        break;
    }
}

// Ends what is going on, one thing at a time.
void Paster::handleEscape(Qt::KeyboardModifiers modifiers)
{
    const PasterOptions *options = PasterOptions::instance();
    if (modifiers == Qt::ShiftModifier)
        performDangerousBulkAction(CV::PasterAction(options->shiftEscAction));
    else if (cancelRubberBand())
        updateHoverAnchor();
    else if (m_pickerModifierHeld)
        m_pickerModifierHeld = false; // the picker follows
    else if (isPaintBarShown())
        hidePaintBar();
    else if (m_editing)
        paintBar()->resetShape();
    else
        performDangerousBulkAction(CV::PasterAction(options->escAction));
}

void Paster::handleSpace()
{
    if (paintScene()->isBusy())
        return;
    if (isMovie())
        processImageBulk(TogglePause);
    else
        togglePaintBar();
}

// For those who look for the key that closes an image: X means nothing, but is often tried.
void Paster::explainClosing()
{
    constexpr qint64 doublePress = 500; // ms
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    if (now - m_lastKeyTime < doublePress)
        showTip(tr("Ctrl+W closes the image"));
    else
        m_lastKeyTime = now;
}

void Paster::takePickedColor()
{
    constexpr int blinkTime = 250;
    if (!isColorPickerVisible())
        return;
    if (m_editing)
        setColorFromColorPicker();
    else if (getColorPicker()->sendColorToClipboard())
        startOpacityAnimation(getColorPicker(), {.kind = FadeOptions::Blink, .duration = blinkTime});
}

// A Shift that also types the character counts when one of the two asks for it.
void Paster::zoomByKey(int step, const QKeyEvent *event)
{
    const PasterOptions *options = PasterOptions::instance();
    if (m_editing)
        return;
    for (const Qt::KeyboardModifiers modifiers : {event->modifiers(), resolvedModifiers(event)}) {
        const Qt::KeyboardModifiers held = modifiers & ~Qt::KeypadModifier;
        if (options->keyForZoom && held == options->zoomModifiers && !m_pin.thumbnail)
            return zoomBySteps(step, false);
        if (options->keyForOpacity && held == options->opacityModifiers)
            return zoomBySteps(step, true);
    }
}

void Paster::moveByKey(int key)
{
    if (m_editing || isColorPickerVisible())
        return;
    const bool usesLetters = Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool();
    const QPoint offset = usesLetters ? wasdKeyOffset(key) : arrowKeyOffset(key);
    if (offset.isNull())
        return;
    selectedWindows.apply(this, [offset](Paster *window) { window->move(window->pos() + offset); });
    emit stateChanged(false);
}
