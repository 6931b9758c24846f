/*
 * Draws a ring of bars and turns it by moving the full colour from bar to bar. A timer calls
 * rotate, which advances m_counter and asks for a repaint; paintEvent then has lineColor work out
 * each bar's opacity from its distance behind the counter. Setters for speed and geometry go
 * through updateTimer or updateSize, while the others show at the next repaint.
 */
#include "ui/widgets/spinner.h"

#include <QPainter>
#include <QTimer>
#include <QtMath>

BusySpinner::BusySpinner(QWidget *parent, bool centerOnParent, bool disableParentWhileSpinning)
    : QWidget(parent), m_timer(new QTimer(this)), m_centerOnParent(centerOnParent),
      m_disableParentWhileSpinning(disableParentWhileSpinning)
{
    connect(m_timer, &QTimer::timeout, this, &BusySpinner::rotate);
    updateSize();
    updateTimer();
    // An explicit hide keeps the spinner from appearing along with its parent before start is
    // called.
    hide();
}

void BusySpinner::setColor(const QColor &color) { m_color = color; }

void BusySpinner::setRoundness(double percent) { m_roundness = qBound(0.0, percent, 100.0); }

void BusySpinner::setMinimumTrailOpacity(double percent) { m_minimumTrailOpacity = percent; }

void BusySpinner::setTrailFadePercentage(double percent) { m_trailFadePercentage = percent; }

void BusySpinner::setRevolutionsPerSecond(double revolutions)
{
    m_revolutionsPerSecond = revolutions;
    updateTimer();
}

void BusySpinner::setNumberOfLines(int lines)
{
    m_numberOfLines = lines;
    m_counter = 0;
    updateTimer();
}

void BusySpinner::setLineLength(double length)
{
    m_lineLength = length;
    updateSize();
}

void BusySpinner::setLineWidth(double width)
{
    m_lineWidth = width;
    updateSize();
}

void BusySpinner::setInnerRadius(double radius)
{
    m_innerRadius = int(radius);
    updateSize();
}

void BusySpinner::start()
{
    updatePosition();
    m_spinning = true;
    show();
    if (parentWidget() && m_disableParentWhileSpinning)
        parentWidget()->setEnabled(false);
    // A second start while it turns leaves the counter alone, so the ring doesn't jump.
    if (!m_timer->isActive()) {
        m_timer->start();
        m_counter = 0;
    }
}

void BusySpinner::stop()
{
    m_spinning = false;
    hide();
    if (parentWidget() && m_disableParentWhileSpinning)
        parentWidget()->setEnabled(true);
    if (m_timer->isActive()) {
        m_timer->stop();
        m_counter = 0;
    }
}

void BusySpinner::rotate()
{
    if (++m_counter >= m_numberOfLines)
        m_counter = 0;
    update();
}

void BusySpinner::updateTimer()
{
    // 20 bars at 1.5 turns a second make 30 steps, so the interval is int(33.3) = 33 ms; a product
    // of zero or less keeps the former interval.
    const double stepsPerSecond = m_numberOfLines * m_revolutionsPerSecond;
    if (stepsPerSecond > 0)
        m_timer->setInterval(int(1000 / stepsPerSecond));
}

void BusySpinner::updateSize()
{
    const int side = 2 * (qCeil(m_lineLength) + m_innerRadius);
    setFixedSize(side, side);
}

void BusySpinner::updatePosition()
{
    if (parentWidget() && m_centerOnParent)
        move(parentWidget()->width() / 2 - width() / 2, parentWidget()->height() / 2 - height() / 2);
}

QColor BusySpinner::lineColor(int line) const
{
    // Steps since the counter passed this bar: with 20 bars and the counter at 2, bar 19 is 2 - 19
    // + 20 = 3 behind.
    const int distance = m_counter >= line ? m_counter - line : m_counter - line + m_numberOfLines;
    if (distance == 0)
        return m_color;
    const double faintest = m_minimumTrailOpacity / 100;
    const int fading = qCeil((m_numberOfLines - 1) * m_trailFadePercentage / 100);
    const double strongest = m_color.alphaF();
    // With 20 bars, a fade of 80 percent gives 16 fading bars. From an opaque colour down to a
    // minimum of 4 percent, distance 8 gets 1 - 8 * 0.96 / 17, about 0.55, and distances from 17
    // on get 0.04.
    const double alpha = distance > fading ? faintest : strongest - distance * (strongest - faintest) / (fading + 1);
    QColor color = m_color;
    color.setAlphaF(float(qBound(0.0, alpha, 1.0)));
    return color;
}

void BusySpinner::paintEvent(QPaintEvent *)
{
    // Centring again at each paint lets the spinner follow a parent that was resized.
    updatePosition();
    if (m_counter >= m_numberOfLines)
        m_counter = 0;

    QPainter painter(this);
    painter.fillRect(rect(), Qt::transparent);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    const double center = m_innerRadius + m_lineLength;
    for (int line = 0; line < m_numberOfLines; ++line) {
        painter.save();
        painter.translate(center, center);
        painter.rotate(line * 360.0 / m_numberOfLines);
        painter.translate(m_innerRadius, 0);
        painter.setBrush(lineColor(line));
        painter.drawRoundedRect(QRectF(0, -m_lineWidth / 2, m_lineLength, m_lineWidth), m_roundness, m_roundness,
                                Qt::RelativeSize);
        painter.restore();
    }
}
