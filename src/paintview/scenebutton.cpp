#include "paintview/scenebutton.h"

#include "annotate/paintscene.h"
#include "paintview/paintview.h"
#include "ui/widgets/tipbadge.h"
#include "utils/system/screens.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QWindow>

void ButtonStyle::paintLine(QPainter *painter, const QPointF &from, const QPointF &to) const
{
    const int width = qMax(1, qRound(lineWidth - 0.01));
    const bool isVertical = from.x() == to.x();
    const QPoint start(qRound(from.x() - width / 2.0), qRound(from.y() - width / 2.0));
    const QSize size(isVertical ? width : qRound(to.x() - from.x()) + width,
                     isVertical ? qRound(to.y() - from.y()) + width : width);
    painter->fillRect(QRect(start, size), lineColor);
}

BaseGraphicsButton::BaseGraphicsButton(QGraphicsScene *scene, int usabilityFlags)
    : QObject(scene), m_scene(scene), m_usabilityFlags(usabilityFlags)
{
    connect(this, &BaseGraphicsButton::pressed, this, &BaseGraphicsButton::handlePress);
    connect(this, &BaseGraphicsButton::toggled, this, &BaseGraphicsButton::requestUpdate);
    connect(this, &BaseGraphicsButton::hovered, this, &BaseGraphicsButton::requestUpdate);
    connect(this, &BaseGraphicsButton::titleChanged, this, &BaseGraphicsButton::requestUpdate);
    connect(this, &BaseGraphicsButton::hovered, this, &BaseGraphicsButton::setIsHovered);
    const QWidget *window = view() ? view()->window() : nullptr;
    if (!window)
        return;
    if (window->windowHandle())
        connect(window->windowHandle(), &QWindow::screenChanged, this, &BaseGraphicsButton::updateSceen);
    updateSceen(window->screen());
}

PaintView *BaseGraphicsButton::view() const
{
    const auto *paintScene = qobject_cast<PaintScene *>(m_scene);
    return paintScene ? qobject_cast<PaintView *>(paintScene->view()) : nullptr;
}

// State

void BaseGraphicsButton::handlePress()
{
    TipBadge::markTipRead(m_tip);
    if (m_checkable)
        setChecked(!m_checked);
    requestUpdate();
}

void BaseGraphicsButton::setChecked(bool checked)
{
    if (checked == m_checked)
        return;
    m_checked = checked;
    emit toggled(checked);
}

bool BaseGraphicsButton::isShown() const
{
    if (m_usabilityFlags & AlwaysShown)
        return true;
    return m_visible && (m_enabled || !(m_usabilityFlags & ShownWhileEnabled));
}

void BaseGraphicsButton::changeShown(bool &flag, bool value)
{
    const bool wasShown = isShown();
    flag = value;
    if (isShown() != wasShown)
        emit visibilityChanged();
}

void BaseGraphicsButton::setVisible(bool b)
{
    if (b != m_visible)
        changeShown(m_visible, b);
}

void BaseGraphicsButton::setEnabled(bool b)
{
    if (b == m_enabled)
        return;
    changeShown(m_enabled, b);
    requestUpdate();
}

void BaseGraphicsButton::setTitle(const QString &title)
{
    if (title == m_title)
        return;
    m_title = title;
    emit titleChanged();
}

void BaseGraphicsButton::setTooltip(const QString &text)
{
    setTooltips(text.isEmpty() ? QStringList() : QStringList(text));
}

void BaseGraphicsButton::setTooltips(const QStringList &lines)
{
    if (lines == m_tooltips)
        return;
    m_tooltips = lines;
    emit tooltipChanged();
}

// Font

void BaseGraphicsButton::updateSceen(QScreen *screen)
{
    m_screen = screen;
    updateScaledFont();
}

void BaseGraphicsButton::setFont(const QFont &font)
{
    m_font = font;
    updateScaledFont();
}

void BaseGraphicsButton::setDeviceMetrics(double devicePixelRatio, double uiScale)
{
    if (devicePixelRatio == m_devicePixelRatio && uiScale == m_uiScale)
        return;
    m_devicePixelRatio = devicePixelRatio;
    m_uiScale = uiScale;
    updateScaledFont();
    emit deviceMetricsChanged();
}

void BaseGraphicsButton::updateScaledFont()
{
    m_scaledFont = m_font;
    if (m_screen && m_font.pointSizeF() > 0)
        m_scaledFont.setPointSizeF(m_font.pointSizeF() * m_uiScale / uiScaleOf(m_screen));
    emit fontChanged(m_scaledFont);
}

double BaseGraphicsButton::titleWidth() const
{
    if (m_title.isEmpty())
        return 0;
    return QFontMetricsF(m_scaledFont, view()).size(Qt::AlignLeft | Qt::AlignTop, m_title).width();
}

double BaseGraphicsButton::fontHeight() const { return QFontMetricsF(m_scaledFont, view()).height(); }

// Painting

void BaseGraphicsButton::paint(QPainter *painter, const ButtonStyle &style)
{
    if (iconCount() == 0)
        paintTitle(painter, style);
    if (m_enabled && TipBadge::isTipUnread(m_tip))
        paintTipBadge(painter, style);
}

void BaseGraphicsButton::paintBackground(QPainter *painter, const ButtonStyle &style)
{
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->fillRect(m_rect, m_hovered ? style.hoveredBackgroundColor : style.backgroundColor);
    painter->restore();
}

void BaseGraphicsButton::paintTitle(QPainter *painter, const ButtonStyle &style)
{
    paintBackground(painter, style);
    painter->save();
    painter->setFont(m_scaledFont);
    painter->setPen(m_hovered ? style.hoveredTextColor : style.textColor);
    painter->drawText(m_rect.marginsRemoved(style.paddings), Qt::AlignCenter, m_title);
    painter->restore();
}

void BaseGraphicsButton::paintTipBadge(QPainter *painter, const ButtonStyle &)
{
    const double s = m_uiScale;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(Qt::white, s));
    painter->setBrush(Qt::red);
    painter->drawEllipse(QPointF(m_rect.right() - 4 * s, m_rect.top() + 4 * s), 2.5 * s, 2.5 * s);
    painter->restore();
}

void BaseGraphicsButton::paintSeparator(QPainter *painter, const ButtonStyle &style)
{
    style.paintLine(painter, m_rect.topLeft(), m_rect.bottomLeft());
}
