#include "paintbar/paintbar.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/widgets/outputoptionswidget.h"

#include <QGuiApplication>

namespace {

enum DecorationBit { ShadowBit = 1, BorderBit = 2 }; // of the remembered choice

QColor colorSetting(const QString &key) { return QColor(Settings::instance()->value(key).toString()); }

} // namespace

bool PaintBar::offersOutputOptions() { return !Settings::instance()->value(keys::interfaceHideOutputOptions).toBool(); }

bool PaintBar::isShadowForOutputEnabled() const { return offersOutputOptions() && m_outputOptions->isShadowEnabled(); }

bool PaintBar::isBorderForOutputEnabled() const { return offersOutputOptions() && m_outputOptions->isBorderEnabled(); }

void PaintBar::enableShadowForOutput(bool on) { m_outputOptions->enableShadow(on); }

void PaintBar::enableBorderForOutput(bool on) { m_outputOptions->enableBorder(on); }

void PaintBar::setShadowWidthForOutput(int width)
{
    if (width < 0) {
        m_outputOptions->maybeRestoreShadow();
    } else if (width <= 1) {
        m_outputOptions->maybeRestoreShadow(); // the user's choice, not one forced before, comes back later
        m_outputOptions->enableShadow(width == 1, true);
    } else {
        m_outputOptions->enableShadow(true);
        m_outputOptions->setShadowWidth(width);
    }
}

void PaintBar::setBorderWidthForOutput(int width)
{
    if (width < 0) {
        m_outputOptions->maybeRestoreBorder();
    } else if (width <= 1) {
        m_outputOptions->maybeRestoreBorder();
        m_outputOptions->enableBorder(width == 1, true);
    } else {
        m_outputOptions->enableBorder(true);
        m_outputOptions->setBorderWidth(width);
    }
}

ImageDecoration PaintBar::outputDecoration() const
{
    const Settings *settings = Settings::instance();
    ImageDecoration decoration;
    decoration.shadowWidth = isShadowForOutputEnabled() ? settings->value(keys::outputShadowWidth).toInt() : 0;
    decoration.shadowColor = colorSetting(keys::outputShadowColor);
    decoration.borderWidth = isBorderForOutputEnabled() ? settings->value(keys::outputBorderWidth).toInt() : 0;
    decoration.borderColor = colorSetting(keys::outputBorderColor);
    return decoration;
}

// Modifiers change the target of a button. Ctrl alone turns the decoration around for
// this output: none instead of the chosen one, the last one instead of none.
void PaintBar::requestOutput(DestinationFlags flags)
{
    constexpr int copyAsFileByAlt = 2;
    const Settings *settings = Settings::instance();
    const Qt::KeyboardModifiers modifiers = QGuiApplication::keyboardModifiers();
    if (flags == DestinationFlag::Clipboard && modifiers.testFlag(Qt::AltModifier) &&
        settings->value(keys::outputCopyAsFileTrigger).toInt() == copyAsFileByAlt)
        flags |= DestinationFlag::CopyAsFile;
    if (flags == DestinationFlag::FileDialog && modifiers.testFlag(Qt::ShiftModifier))
        flags = DestinationFlag::QuickSave;

    Destination destination;
    destination.flags = flags;
    destination.decoration = outputDecoration();
    const bool hasShadow = isShadowForOutputEnabled();
    const bool hasBorder = isBorderForOutputEnabled();
    if (modifiers != Qt::ControlModifier) {
        if (hasShadow || hasBorder)
            m_memory.decorationChoice = (hasShadow ? ShadowBit : 0) | (hasBorder ? BorderBit : 0);
    } else if (hasShadow || hasBorder) {
        destination.decoration.shadowWidth = 0;
        destination.decoration.borderWidth = 0;
    } else {
        if (m_memory.decorationChoice == 0)
            m_memory.decorationChoice = ShadowBit;
        if (m_memory.decorationChoice & ShadowBit)
            destination.decoration.shadowWidth = settings->value(keys::outputShadowWidth).toInt();
        if (m_memory.decorationChoice & BorderBit)
            destination.decoration.borderWidth = settings->value(keys::outputBorderWidth).toInt();
    }
    emit outputRequest(destination);
}
