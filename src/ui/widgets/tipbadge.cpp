/*
 * Puts a small badge on a widget if the tip's bit is missing from the stored mask. showIfUnread
 * creates the badge; a click runs openTip, which tells the badges of the same tip through the
 * Broadcaster, stores the bit and opens a TipsDialog with the text. Meanwhile the badge filters
 * its target's events to stay at the right edge and to redraw itself for the scale of the screen.
 */
#include "ui/widgets/tipbadge.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/widgets/tipsdialog.h"
#include "utils/system/screens.h"

#include <QEvent>
#include <QPainter>

TipBadge::TipBadge(QWidget *target, Tip tip, const QString &text) : QPushButton(target), m_tip(tip), m_scale(uiScale)
{
    setAccessibleName(text);
    setStyleSheet("QPushButton {border: none; background: transparent;}");
    setFocusPolicy(Qt::NoFocus);
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_DeleteOnClose);
    move(0, 0);
    target->installEventFilter(this);
    updateIcon();
}

bool TipBadge::isTipUnread(Tip tip)
{
    // The stored value is a bit mask: with 5 stored, tip 4 is read and tip 2 is not. A tip of 0
    // never counts as unread.
    return tip != 0 && (tip & Settings::instance()->value(keys::readTips).toUInt()) == 0;
}

void TipBadge::markTipRead(Tip tip)
{
    if (tip != 0)
        Settings::instance()->setValue(keys::readTips, Settings::instance()->value(keys::readTips).toUInt() | tip);
}

void TipBadge::showIfUnread(QWidget *target, Tip tip, const QString &text)
{
    if (!target || !isTipUnread(tip))
        return;
    // The search covers all descendants, so a badge on a widget inside the target counts too; it
    // keeps its own tip and takes just the text.
    if (auto *shown = target->findChild<TipBadge *>()) {
        shown->setAccessibleName(text);
        return;
    }
    auto *badge = new TipBadge(target, tip, text);
    connect(badge, &QPushButton::clicked, badge, &TipBadge::openTip);
    if (Broadcaster *broadcaster = Broadcaster::instance())
        connect(broadcaster, &Broadcaster::tipClicked, badge, [badge](Tip clickedTip) {
            if (clickedTip == badge->m_tip)
                badge->close();
        });
    badge->show();
}

void TipBadge::openTip()
{
    // Text and tip are copied before the signal, whose handler closes this badge and so has it
    // deleted.
    const QString text = accessibleName();
    const Tip tip = m_tip;
    if (Broadcaster *broadcaster = Broadcaster::instance())
        emit broadcaster->tipClicked(tip); // closes this badge as well
    markTipRead(tip);
    TipsDialog::popup(text);
}

bool TipBadge::eventFilter(QObject *watched, QEvent *event)
{
    const auto *target = qobject_cast<QWidget *>(watched);
    switch (event->type()) {
    case QEvent::Show:
    case QEvent::Move:
    case QEvent::ScreenChangeInternal:
        followScreen(target);
        break;
    case QEvent::Resize:
    case QEvent::LayoutRequest:
        // The target's preferred width counts, not its present one: a hint of 100 puts a badge of
        // 12 at x = 88.
        move(target->sizeHint().width() - width(), 0);
        break;
    default:
        break;
    }
    return QPushButton::eventFilter(watched, event);
}

void TipBadge::followScreen(const QWidget *target)
{
    const QPoint corner = target->mapToGlobal(QPoint(target->width() - 1, 0));
    const double scale = uiScaleOf(screenNearestTo(corner));
    if (scale != m_scale) {
        m_scale = scale;
        updateIcon();
    }
}

void TipBadge::updateIcon()
{
    const int side = qRound(12 * m_scale - 0.01);
    setFixedSize(side, side);
    setIconSize(QSize(side, side));

    const int pixels = qRound(side * appDevicePixelRatio);
    QPixmap pixmap(pixels, pixels);
    pixmap.setDevicePixelRatio(appDevicePixelRatio);
    pixmap.fill(QColor(0, 0, 0, 1)); // nearly invisible, but it takes clicks
    const int dot = qRound(7 * m_scale - 0.01);
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(255, 255, 255, 233), m_scale));
    painter.setBrush(Qt::red);
    // At scale 1 the side is 12 and the dot 7: the circle spans 5.6 to 11.4, and half the pen
    // takes it to 11.9, just inside the icon.
    const double corner = side - dot + 0.6 * m_scale;
    const double diameter = dot - 1.2 * m_scale;
    painter.drawEllipse(QRectF(corner, corner, diameter, diameter));
    painter.end();
    setIcon(pixmap);
}
