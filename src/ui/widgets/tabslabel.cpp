/*
 * Paints a row of names in equal cells and slides one highlight over them. setCurrentTab looks up
 * the name, and animateToCurrent runs a property animation that calls setBackgroundPosition, and
 * so asks for a repaint, at each step. The position is a fraction of the way from the first tab to
 * the last; paintEvent turns it into pixels, so the width may change in mid-slide.
 */
#include "ui/widgets/tabslabel.h"

#include "settings/globals.h"

#include <QPainter>
#include <QPropertyAnimation>

namespace {
constexpr int slideMs = 100;
}

TabsLabel::TabsLabel(QWidget *parent) : QLabel(parent)
{
    setAutoFillBackground(true);
    updateSize();
}

void TabsLabel::updateSize()
{
    setContentsMargins(0, scaled(1), 0, scaled(1));
    setIndent(indent()); // a label without a text isn't measured anew for another font
}

void TabsLabel::changeEvent(QEvent *event)
{
    QLabel::changeEvent(event);
    if (event->type() == QEvent::FontChange)
        updateSize();
}

void TabsLabel::setTabs(const QStringList &tabs)
{
    m_tabs = tabs;
    update();
}

void TabsLabel::setCurrentTab(const QString &tab)
{
    // A name that isn't in the list changes nothing; of duplicates, the first counts.
    const int index = int(m_tabs.indexOf(tab));
    if (index < 0)
        return;
    m_currentIndex = index;
    animateToCurrent();
}

void TabsLabel::animateToCurrent()
{
    if (m_animation)
        m_animation->stop();
    // A single tab would make the division below one by zero.
    if (m_tabs.size() < 2)
        return;
    // Index 2 of 4 tabs gives 2 / 3; paintEvent multiplies by 3 again and adds 0.5, which lands at
    // 2.5 cells, the middle of the third.
    const double target = double(m_currentIndex) / (m_tabs.size() - 1);
    if (m_backgroundPosition == target) {
        update();
        return;
    }
    m_animation = new QPropertyAnimation(this, "backgroundPosition", this);
    m_animation->setDuration(slideMs);
    // Starting from the present position lets an interrupted slide go on without a jump.
    m_animation->setStartValue(m_backgroundPosition);
    m_animation->setEndValue(target);
    m_animation->setEasingCurve(QEasingCurve::OutCirc);
    // The animation deletes itself once it ends or is stopped, and the QPointer then turns null.
    m_animation->start(QAbstractAnimation::DeleteWhenStopped);
}

void TabsLabel::setBackgroundPosition(double position)
{
    m_backgroundPosition = position;
    update();
}

void TabsLabel::paintEvent(QPaintEvent *event)
{
    QLabel::paintEvent(event);
    if (m_tabs.isEmpty())
        return;

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const int margin = int(6 * uiScale);
    const double radius = 2 * uiScale;
    const QRectF bar(margin, 0, width() - 2 * margin, height());
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(72, 72, 72, 188));
    painter.drawRoundedRect(bar, radius, radius);

    painter.setPen(QPen(Qt::white, 1.2 * uiScale, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    const double cellWidth = bar.width() / m_tabs.size();
    QRectF firstText;
    for (int i = 0; i < m_tabs.size(); ++i) {
        QRectF textRect;
        painter.drawText(QRectF(margin + i * cellWidth, 0, cellWidth, height()), Qt::AlignCenter, m_tabs[i], &textRect);
        if (i == 0)
            firstText = textRect;
    }

    // The first name sets the size for all tabs, so the highlight keeps its shape while it slides.
    QRectF highlight(0, firstText.top(), 6 * uiScale + firstText.width(), firstText.height());
    const double center = margin + cellWidth * ((m_tabs.size() - 1) * m_backgroundPosition + 0.5);
    highlight.moveLeft(center - highlight.width() / 2);
    // Inverts what lies below, then lightens it.
    painter.setPen(Qt::NoPen);
    painter.setCompositionMode(QPainter::CompositionMode_Difference);
    painter.setBrush(Qt::white);
    painter.drawRoundedRect(highlight, radius, radius);
    painter.setCompositionMode(QPainter::CompositionMode_ColorDodge);
    painter.setBrush(QColor(48, 48, 48));
    painter.drawRoundedRect(highlight, radius, radius);
}
