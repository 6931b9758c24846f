/*
 * Opens the menus of a pinned window at the pointer, or at the middle of the area if the pointer
 * is elsewhere, and carries out what is to become of a window after its replacement.
 */
#include "paster/paster.h"
#include "paster/pinmenu.h"

#include <QScopedValueRollback>

namespace {

QPoint cursorWithin(const QRect &area)
{
    const QPoint cursor = QCursor::pos();
    return area.contains(cursor) ? cursor : area.center();
}

} // namespace

// The click has activated the window, though the X server may not have said so yet.
void Paster::showContextMenu()
{
    finishRubberBand();
    if (!isSelected())
        unselectBulk();
    if (!m_editing && !isColorPickerVisible())
        PinMenu(this).exec(cursorWithin(geometry()));
}

bool Paster::showAnnotationContextMenu()
{
    if (!m_editing || isPaintBarShown())
        return false;
    PinMenu::forDrawing(this)->exec(cursorWithin(imageGlobalRect()));
    return true;
}

void Paster::outputUnzoomed(DestinationFlags flags)
{
    // Holds for this one output and then returns to its former value.
    const QScopedValueRollback unzoomed(m_unzoomedOutput, true);
    output(flags);
}

void Paster::doAction(CV::PasterAction action)
{
    // None falls through, and the window stays.
    if (action == CV::PasterAction::Hide)
        hide();
    else if (action == CV::PasterAction::Destroy)
        emit requestDestroy();
}
