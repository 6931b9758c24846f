#include "snipper/textitems.h"

#include "paintview/paintview.h"
#include "settings/globals.h"
#include "utils/system/screens.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QScreen>
#include <QTextOption>
#include <QtMath>

namespace {

const QColor frameColor(88, 88, 88);
const QColor panelColor(0, 0, 0, 186);
const QColor tipColor(255, 255, 255, 233);
constexpr double panelRadius = 6;
constexpr double screenMargin = 12;
constexpr double cursorGap = 14;
constexpr double tipMarginX = 6;
constexpr double tipMarginY = 4;
constexpr double tipGap = 2;
constexpr int maxTipLines = 16;
constexpr int maxTipWidth = 25; // in heights of a line
constexpr int tabWidth = 8;     // in average characters
const QString ellipsis = QStringLiteral("...");

} // namespace

void paintOverlayPanel(QPainter *painter, const QRectF &rect, double scale)
{
    constexpr double inset = 1; // half the widest frame
    const double radius = scaled(panelRadius, scale);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setPen(QPen(frameColor, scale));
    painter->setBrush(panelColor);
    painter->drawRoundedRect(rect.adjusted(inset, inset, -inset, -inset), radius, radius);
    painter->restore();
}

// StatsItem

StatsItem::StatsItem(const QFont &font) : m_font(font), m_size(-1, -1) {}

void StatsItem::setText(const QString &text)
{
    if (text == m_text)
        return;
    m_text = text;
    layout();
}

void StatsItem::setArea(const QRect &area)
{
    if (area == m_area)
        return;
    m_area = area;
    layout();
}

void StatsItem::layout()
{
    if (!m_area.isValid())
        return;
    setVisible(!m_text.isEmpty());
    const QScreen *screen = screenNearestTo(m_area.bottomLeft());
    if (m_text.isEmpty() || !screen)
        return;
    const double scale = uiScaleOf(screen);
    if (scale != m_scale) {
        m_font.setPointSizeF(m_font.pointSizeF() / (m_scale > 0 ? m_scale : uiScale) * scale);
        m_scale = scale;
    }
    const QFontMetricsF metrics(m_font, viewOf(this));
    const QSizeF text = metrics.size(Qt::AlignLeft | Qt::AlignTop, m_text);
    const double padding = 0.1 * text.height();
    const QSizeF size(text.width() + 2 * (padding + metrics.descent()), text.height() + 2 * padding);
    const QRect screenRect = screen->geometry();
    setPos(screenRect.right() - screenMargin * scale - size.width(), screenRect.top() + screenMargin * scale);
    if (size == m_size) {
        update();
    } else {
        prepareGeometryChange();
        m_size = size;
    }
}

void StatsItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    if (!widget || m_text.isEmpty())
        return;
    paintOverlayPanel(painter, boundingRect(), m_scale);
    painter->save();
    painter->setFont(m_font);
    painter->setPen(Qt::white);
    painter->drawText(boundingRect(), Qt::AlignCenter, m_text);
    painter->restore();
}

// TooltipItem

TooltipItem::TooltipItem(const QFont &font) : m_font(font), m_size(-1, -1)
{
    connect(this, &TooltipItem::contentChanged, this, &TooltipItem::layout);
    connect(this, &TooltipItem::contentChanged, this, [this] { update(); });
}

void TooltipItem::setText(const QString &text) { setText(QStringList(text)); }

void TooltipItem::setText(const QStringList &textList)
{
    const bool isSame = std::equal(textList.cbegin(), textList.cend(), m_lines.cbegin(), m_lines.cend(),
                                   [](const QString &text, const TipLine &line) { return text == line.text; });
    if (isSame)
        return;
    m_lines.clear();
    for (const QString &text : textList)
        m_lines.append({text});
    m_maxLineWidth = 0;
    m_totalHeight = 0;
    emit contentChanged();
}

void TooltipItem::updatePos(const QPointF &pos)
{
    if (pos == m_cursorPos)
        return;
    m_cursorPos = pos;
    layout();
}

void TooltipItem::setArea(const QRect &area)
{
    if (area == m_area)
        return;
    m_area = area;
    layout();
}

void TooltipItem::layout()
{
    if (!m_area.isValid())
        return;
    setVisible(!m_lines.isEmpty());
    const QScreen *screen = screenNearestTo(m_area.bottomLeft());
    if (m_lines.isEmpty() || !screen)
        return;
    const double scale = uiScaleOf(screen);
    const bool isMeasured = m_maxLineWidth > 0 || m_totalHeight > 0;
    if (scale != m_scale || !isMeasured) {
        m_scale = scale;
        measureLines();
    }
    const int count = m_lines.size();
    const QSizeF size(m_maxLineWidth + 2 * tipMarginX * scale * count,
                      m_totalHeight + 2 * tipMarginY * scale * count + tipGap * scale * (count - 1));
    const QRect screenRect = screen->geometry();
    const double gap = cursorGap * scale;
    QPointF pos = m_cursorPos + QPointF(gap, gap);
    m_placedRight = pos.x() + size.width() <= screenRect.right();
    if (!m_placedRight)
        pos.setX(m_cursorPos.x() - gap - size.width());
    if (pos.y() + size.height() > screenRect.bottom())
        pos.setY(qMax(m_cursorPos.y() - gap - size.height(), double(screenRect.top())));
    setPos(pos);
    if (size == m_size)
        return;
    prepareGeometryChange();
    m_size = size;
}

// As large on the screen of the area as the font is on the screen of the view
QFont TooltipItem::scaledFont() const
{
    QFont font = m_font;
    if (const PaintView *view = viewOf(this))
        font.setPointSizeF(m_font.pointSizeF() * m_scale / uiScaleOf(view->screen()));
    return font;
}

void TooltipItem::measureLines()
{
    const QFontMetricsF metrics(scaledFont(), viewOf(this));
    const int lineHeight = qCeil(metrics.lineSpacing());
    const QRectF bounds(0, 0, maxTipWidth * metrics.lineSpacing(), QWIDGETSIZE_MAX);
    constexpr int flags =
        Qt::AlignLeft | Qt::AlignTop | Qt::TextExpandTabs | Qt::TextWrapAnywhere | Qt::TextLongestVariant;
    m_maxLineWidth = 0;
    m_totalHeight = 0;
    for (TipLine &line : m_lines) {
        QSizeF size;
        if (!line.text.isEmpty())
            size = metrics.boundingRect(bounds, flags, line.text, int(tabWidth * metrics.averageCharWidth())).size();
        line.elided = qRound(size.height() / lineHeight) >= maxTipLines;
        line.width = line.elided ? qMax(size.width(), metrics.horizontalAdvance(ellipsis)) : size.width();
        line.height = line.elided ? maxTipLines * lineHeight : size.height();
        m_maxLineWidth = qMax(m_maxLineWidth, line.width);
        m_totalHeight += line.height;
    }
}

void TooltipItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    if (!widget || !m_area.isValid() || m_lines.isEmpty())
        return;
    const double s = m_scale;
    const double radius = scaled(panelRadius, s);
    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setFont(scaledFont());
    painter->setBrush(tipColor);
    double y = 0;
    for (const TipLine &line : std::as_const(m_lines)) {
        const QSizeF box(line.width + 2 * tipMarginX * s, line.height + 2 * tipMarginY * s);
        const QPointF topLeft(m_placedRight ? 0 : m_size.width() - box.width(), y);
        painter->setPen(QPen(frameColor, s));
        painter->drawRoundedRect(QRectF(topLeft, box).adjusted(s, s, -s, -s), radius, radius);
        paintText(painter, line, topLeft + QPointF(tipMarginX, tipMarginY) * s);
        y += box.height() + tipGap * s;
    }
    painter->restore();
}

void TooltipItem::paintText(QPainter *painter, const TipLine &line, const QPointF &topLeft) const
{
    const QFontMetricsF metrics = painter->fontMetrics();
    QTextOption option(Qt::AlignLeft | Qt::AlignTop);
    option.setWrapMode(QTextOption::WrapAnywhere);
    option.setTabStopDistance(tabWidth * metrics.averageCharWidth());
    QRectF rect(topLeft, QSizeF(line.width, line.height));
    painter->save();
    painter->setPen(Qt::black);
    painter->setClipRect(rect, Qt::IntersectClip);
    if (line.elided) {
        const double lineHeight = metrics.lineSpacing();
        rect.setHeight(rect.height() - lineHeight);
        painter->save();
        painter->setClipRect(rect, Qt::IntersectClip); // else a cut line of text shows behind the dots
        painter->drawText(rect, line.text, option);
        painter->restore();
        painter->drawText(rect.translated(0, rect.height()), Qt::AlignLeft | Qt::AlignTop, ellipsis);
    } else {
        painter->drawText(rect, line.text, option);
    }
    painter->restore();
}
