#include "paintview/paintview.h"

#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QKeyEvent>

// What the capture window and the pinned windows do alike when they send their image somewhere

namespace {

DestinationFlags copyTargets(Qt::KeyboardModifiers modifiers)
{
    constexpr int altTrigger = 2;
    const bool asFile = modifiers.testFlag(Qt::AltModifier) &&
                        Settings::instance()->value(keys::outputCopyAsFileTrigger).toInt() == altTrigger;
    return asFile ? DestinationFlag::Clipboard | DestinationFlag::CopyAsFile
                  : DestinationFlags(DestinationFlag::Clipboard);
}

DestinationFlags targetsOfKey(int key, Qt::KeyboardModifiers modifiers)
{
    const bool isCtrl = modifiers == Qt::ControlModifier;
    const bool isCtrlShift = modifiers == (Qt::ControlModifier | Qt::ShiftModifier);
    if (key == Qt::Key_C && modifiers.testFlag(Qt::ControlModifier))
        return copyTargets(modifiers);
    if (key == Qt::Key_Insert && isCtrl)
        return DestinationFlag::Clipboard;
    if (key == Qt::Key_S && isCtrl)
        return DestinationFlag::FileDialog;
    if (key == Qt::Key_S && isCtrlShift)
        return DestinationFlag::QuickSave;
    if (key == Qt::Key_P && isCtrl)
        return DestinationFlag::Printer;
    if (key == Qt::Key_T && isCtrlShift)
        return DestinationFlag::OcrToClipboard;
    return {};
}

} // namespace

bool PaintView::handleOutputKey(const QKeyEvent *event, int key)
{
    const DestinationFlags targets = targetsOfKey(key, event->modifiers());
    if (!targets)
        return false;
    // Some programs press Ctrl+C at once to read the selected text. That isn't meant for this window.
    const bool isSimulated = targets.testFlag(DestinationFlag::Clipboard) && isCtrlCTooSoon(event->timestamp()) &&
                             Settings::instance()->value(keys::snipIgnoreSimulatedCopyCommand).toBool();
    if (!isSimulated)
        output(Destination{.flags = targets});
    return true;
}

ImageDecoration PaintView::decorationFor(const ImageDecoration &wanted, int cornerRadius) const
{
    const bool isOpen = wanted.shadowWidth == 1 || wanted.shadowWidth < 0 || wanted.borderWidth < 0;
    ImageDecoration decoration = isOpen ? paintBar()->outputDecoration() : wanted;
    decoration.cornerRadius = qMax(cornerRadius, 0);
    return decoration;
}
