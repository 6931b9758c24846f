#include "paster/paster.h"
#include "paster/pasteroptions.h"

#include <algorithm>

void Paster::setSelected(bool b)
{
    if (b == isSelected())
        return;
    selectedWindows.setSelected(this, b);
    viewport()->update();
    emit selectedChanged(b);
}

void Paster::unselectBulk()
{
    const QList<Paster *> selected = selectedWindows.windows();
    for (Paster *window : selected)
        window->setSelected(false);
}

QList<Paster *> Paster::allByStacking()
{
    std::set<Paster *> all;
    emit PasterController::instance()->queryAll(all);
    QList<Paster *> sorted(all.cbegin(), all.cend());
    std::stable_sort(sorted.begin(), sorted.end(),
                     [](const Paster *a, const Paster *b) { return a->zOrder() < b->zOrder(); });
    return sorted;
}

void Paster::selectAllVisible()
{
    const QList<Paster *> all = allByStacking();
    for (Paster *window : all) {
        if (window->isVisible())
            window->setSelected(true);
    }
}

void Paster::moveBulk() {}

void Paster::resetBulk(const QPoint &) {}

void Paster::setBackgroundModeBulk(int) {}

void Paster::setSolo(bool) {}

void Paster::performDangerousBulkAction(CV::PasterAction action) { doAction(action); }
