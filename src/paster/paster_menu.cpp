#include "paster/paster.h"

void Paster::showContextMenu() {}

bool Paster::showAnnotationContextMenu() { return false; }

void Paster::doAction(CV::PasterAction action)
{
    if (action == CV::PasterAction::Hide)
        hide();
    else if (action == CV::PasterAction::Destroy)
        emit requestDestroy();
}
