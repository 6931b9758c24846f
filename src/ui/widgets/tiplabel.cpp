/*
 * Shows tool tips and keeps track of them in one table keyed by owner. showText is the way in: it
 * updates the label that the table holds for the owner, or creates one, and hands it the text, the
 * active rectangle and the position. Two timers end a tip, one for its display time and one for
 * the short delay after an empty text or after the mouse has left the rectangle. Closing takes the
 * label out of the table and deletes it.
 */
#include "ui/widgets/tiplabel.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"

#include <QHash>
#include <QMouseEvent>
#include <QScreen>
#include <QStyleHintReturnMask>
#include <QStyleOptionFrame>
#include <QStylePainter>
#include <QTimerEvent>

namespace {

constexpr int hideDelayMs = 300;
constexpr int shortTextLength = 100;
constexpr int shortTextMs = 10000;
// Without a given display time, a text of 150 letters stays for 10000 + 40 * 50 = 12000 ms.
constexpr int msPerFurtherLetter = 40;

QHash<const QWidget *, TipLabel *> tipLabels; // by owner, which may be null

} // namespace

TipLabel::TipLabel(const QString &text, QWidget *owner, int msecDisplayTime)
    : QLabel(owner, Qt::ToolTip | Qt::BypassGraphicsProxyWidget), m_widget(owner)
{
    tipLabels.insert(owner, this);
    setForegroundRole(QPalette::ToolTipText);
    setBackgroundRole(QPalette::ToolTipBase);
    ensurePolished();
    setMargin(1 + style()->pixelMetric(QStyle::PM_ToolTipLabelFrameWidth, nullptr, this));
    setFrameStyle(QFrame::NoFrame);
    setAlignment(Qt::AlignLeft);
    setIndent(1);
    setWindowOpacity(style()->styleHint(QStyle::SH_ToolTipLabel_Opacity, nullptr, this) / 255.0);
    setMouseTracking(true);
    setTipText(text, msecDisplayTime);
    setFocusPolicy(Qt::NoFocus);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_DeleteOnClose);
}

// Covers a label that is deleted along with its owner, which is its parent, without closeEvent
// having run.
TipLabel::~TipLabel() { unregister(); }

void TipLabel::showText(const QPoint &globalPos, const QString &text, QWidget *owner, int msecDisplayTime,
                        const QRect &rect)
{
    TipLabel *label = tipLabels.value(owner);
    if (text.isEmpty()) {
        // The delay gives a following text time to take over this label instead of a new one.
        if (label)
            label->hideSoon();
        return;
    }
    if (label) {
        label->setTipText(text, msecDisplayTime);
        label->setActiveRect(rect);
        label->placeAt(globalPos);
        return;
    }
    label = new TipLabel(text, owner, msecDisplayTime);
    if (owner)
        connect(owner, &QObject::destroyed, label, &TipLabel::hideTipImmediately);
    label->setActiveRect(rect);
    label->placeAt(globalPos);
    label->showNormal();
    setTransparentForInput(label, true); // tool tips that are made so take the mouse on X11
}

void TipLabel::hideTipImmediately() { close(); }

// A tip that is shown before this one is deleted gets a label of its own.
void TipLabel::closeEvent(QCloseEvent *event)
{
    unregister();
    QLabel::closeEvent(event);
}

void TipLabel::unregister()
{
    const auto entry = tipLabels.constFind(m_widget);
    // A newer label may hold this owner's entry by now, and the late destructor of a closed one
    // must leave it there.
    if (entry != tipLabels.cend() && *entry == this)
        tipLabels.erase(entry);
}

void TipLabel::setTipText(const QString &text, int msecDisplayTime)
{
    setWordWrap(Qt::mightBeRichText(text));
    setText(text);
    // Small bitmap fonts lose their descenders without one more row.
    const QFontMetrics metrics(font());
    const int extraHeight = metrics.descent() == 2 && metrics.ascent() >= 11 ? 1 : 0;
    resize(sizeHint() + QSize(1, extraHeight));

    const int textMs = shortTextMs + msPerFurtherLetter * qMax(0, int(text.size()) - shortTextLength);
    m_expireTimer.start(msecDisplayTime > 0 ? msecDisplayTime : textMs, this);
    // A new text cancels a hide that is still pending.
    m_hideTimer.stop();
}

void TipLabel::setActiveRect(const QRect &rect)
{
    // A null rectangle keeps the former one. Without an owner none is stored, so mouse moves don't
    // hide such a tip.
    if (m_widget && !rect.isNull())
        m_rect = rect;
}

void TipLabel::placeAt(QPoint pos)
{
    if (const QScreen *screen = screenNearestTo(pos)) {
        const QRect area = screen->geometry();
        const int right = area.x() + area.width();
        const int bottom = area.y() + area.height();
        // On a screen 1920 wide, a tip of 200 at x = 1900 would end at 2100, so it moves left by
        // 204 to 1696.
        if (pos.x() + width() > right)
            pos.rx() -= width() + 4;
        if (pos.y() + height() > bottom)
            pos.ry() -= height() + 24;
        pos.ry() = qMax(pos.y(), area.top());
        pos.rx() = qMax(qMin(pos.x(), right - width()), area.left());
        // The order matters for a tip larger than the screen: across, the left edge wins, but here
        // the bottom edge does.
        pos.ry() = qMin(pos.y(), bottom - height());
    }
    move(pos);
}

void TipLabel::hideSoon()
{
    // Further moves outside the rectangle must not push the hide back.
    if (!m_hideTimer.isActive())
        m_hideTimer.start(hideDelayMs, this);
}

void TipLabel::timerEvent(QTimerEvent *event)
{
    if (event->timerId() != m_hideTimer.timerId() && event->timerId() != m_expireTimer.timerId()) {
        QLabel::timerEvent(event);
        return;
    }
    m_hideTimer.stop();
    m_expireTimer.stop();
    hideTipImmediately();
}

void TipLabel::paintEvent(QPaintEvent *event)
{
    {
        // This painter has to end before QLabel::paintEvent opens its own on the same widget.
        QStylePainter painter(this);
        QStyleOptionFrame option;
        option.initFrom(this);
        painter.drawPrimitive(QStyle::PE_PanelTipLabel, option);
    }
    QLabel::paintEvent(event);
}

void TipLabel::resizeEvent(QResizeEvent *event)
{
    QStyleHintReturnMask mask;
    QStyleOption option;
    option.initFrom(this);
    if (style()->styleHint(QStyle::SH_ToolTip_Mask, &option, this, &mask))
        setMask(mask.region);
    QLabel::resizeEvent(event);
}

void TipLabel::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_rect.isNull()) {
        const QPoint pos = event->globalPosition().toPoint();
        if (!m_rect.contains(m_widget ? m_widget->mapFromGlobal(pos) : pos))
            hideSoon();
    }
    QLabel::mouseMoveEvent(event);
}
