#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/colordialogs.h"
#include "ui/windows/messageboxes.h"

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

void Paster::moveBulk()
{
    if (m_drag)
        selectedWindows.follow(this);
}

void Paster::resetBulk(const QPoint &clickPos)
{
    if (m_editing)
        return;
    if (!isSelected()) {
        reset(clickPos);
        return;
    }
    const QList<Paster *> selected = selectedWindows.windows();
    for (Paster *window : selected) {
        if (!window->m_pin.thumbnail)
            window->resetView(window == this ? clickPos : window->rect().center(), -1, -1);
        else if (PasterOptions::instance()->resetOnThumbnail)
            window->setThumbnail(false);
    }
}

// Background

void Paster::setBackground(int mode, const QColor &color)
{
    m_pin.backgroundMode = mode;
    m_pin.backgroundColor = color;
    viewport()->update();
    emit stateChanged(false);
}

// A colour shows at once while it is being chosen.
void Paster::setBackgroundModeBulk(int mode)
{
    const QList<Paster *> windows = selectedWindows.reachedFrom(this);
    QList<PinState> former;
    for (Paster *window : windows) {
        former << window->m_pin;
        window->setBackground(mode, window->m_pin.backgroundColor);
    }
    if (mode != CV::solidBackground)
        return;

    const auto paint = [&windows](const QColor &color) {
        for (Paster *window : windows)
            window->setBackground(CV::solidBackground, color);
    };
    const QColor color =
        getColorFromDialog(m_pin.backgroundColor, this, tr("Background color"), true, QColor(), this, paint);
    if (color.isValid()) {
        paint(color);
        return;
    }
    for (int i = 0; i < windows.size(); ++i)
        windows[i]->setBackground(former[i].backgroundMode, former[i].backgroundColor);
}

// Alone on the screen

void Paster::setSolo(bool on)
{
    m_pin.solo = on;
    const QList<Paster *> all = allByStacking(); // so that they come back in this order
    for (Paster *window : all) {
        if (window == this)
            continue;
        window->m_pin.solo = on && window->isSelected();
        if (on && !window->m_pin.solo) {
            window->hidePaintBar(false, false, true);
            window->QWidget::hide(); // not closed
        } else if (!on && !window->closed) {
            window->disableActivationForNextShow();
            window->show();
        }
    }
    emit soloChanged(on);
}

// Closing

static QString closeQuestion(qsizetype count)
{
    const int recoverable = Settings::instance()->value(keys::paste2MaxHidden).toInt();
    if (count <= recoverable)
        return Paster::tr("Close the %1 selected images?").arg(count);
    return Paster::tr("Close the %1 selected images? Of these, %2 can be brought back.").arg(count).arg(recoverable);
}

void Paster::performDangerousBulkAction(CV::PasterAction action)
{
    const bool destroys = action == CV::PasterAction::Destroy;
    if (selectedWindows.size() > 1 && (destroys || action == CV::PasterAction::Hide)) {
        const QString title = destroys ? tr("Destroy images") : tr("Close images");
        const qsizetype count = selectedWindows.size();
        const QString question = destroys ? tr("Destroy the %1 selected images? They can't be brought back.").arg(count)
                                          : closeQuestion(count);
        const QString &setting = destroys ? keys::pasteConfirmBulkDestroy : keys::pasteConfirmBulkClose;
        if (!askConfirmation(title, question, {}, setting, QMessageBox::Cancel, this))
            return;
    }
    selectedWindows.apply(this, [action](Paster *window) { window->doAction(action); });
    emit stateChanged(true);
}
