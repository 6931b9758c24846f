/*
 * Provides small widgets that work independently of each other: a painted corner mark, a label
 * that clicks, a button that can stop clicking and a slider that corrects itself, with a recursive
 * clean-up for layouts. The setters store a mode or a range, which the event handlers and slots
 * consult later.
 */
#include "ui/widgets/smallwidgets.h"

#include "settings/globals.h"

#include <QLayout>
#include <QMouseEvent>
#include <QPainter>
#include <QPolygon>

CornerWidget::CornerWidget(QWidget *parent, Qt::WindowFlags flags) : QWidget(parent, flags)
{
    setAutoFillBackground(false);
    setAttribute(Qt::WA_NoSystemBackground);
    setAttribute(Qt::WA_TranslucentBackground);
}

void CornerWidget::paintEvent(QPaintEvent *event)
{
    QWidget::paintEvent(event);
    const int overlap = scaled(1);
    const QRect area = rect().adjusted(-overlap, -overlap, overlap, overlap);
    const QPoint corners[4] = {area.topLeft(), area.topRight(), area.bottomRight(), area.bottomLeft()};

    QPainter painter(this);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    // Kind 3 joins corners 2, 3 and 0, so bottom right, bottom left and top left: half of the
    // area.
    if (cornerKind >= 0 && cornerKind < 4)
        painter.drawPolygon(
            QPolygon({corners[(cornerKind + 3) % 4], corners[cornerKind], corners[(cornerKind + 1) % 4]}));
    else
        painter.fillRect(area, color);
}

void ImageButton::setClickable(bool clickable)
{
    m_clickable = clickable;
    setCursor(clickable ? Qt::PointingHandCursor : Qt::ArrowCursor);
}

void ImageButton::mouseReleaseEvent(QMouseEvent *event)
{
    event->accept();
    if (m_clickable)
        emit clicked();
}

void LabelButton::setLabelMode(bool on)
{
    m_labelMode = on;
    setFlat(on);
    setStyleSheet(on ? "QPushButton {border: none; background: transparent;}" : QString());
}

void LabelButton::mousePressEvent(QMouseEvent *event)
{
    // Without the base class the button doesn't go down, so the release makes no click.
    if (m_labelMode)
        event->accept();
    else
        QPushButton::mousePressEvent(event);
}

DoubleRangesSlider::DoubleRangesSlider(QWidget *parent) : QSlider(parent)
{
    connect(this, &QSlider::valueChanged, this, &DoubleRangesSlider::adjustValue);
}

void DoubleRangesSlider::setInnerRange(int min, int max)
{
    m_innerMin = qMax(minimum(), min);
    m_innerMax = qMin(maximum(), max);
}

void DoubleRangesSlider::adjustValue(int value)
{
    if (m_innerMin < minimum() || m_innerMax > maximum())
        return;
    // With an inner range of 20 to 80, a value of 95 leads to setValue(80), whose own signal comes
    // back here and finds nothing left to change.
    const int allowed = qMax(m_innerMin, qMin(value, m_innerMax));
    if (allowed != value)
        setValue(allowed);
}

// The item must already be out of its layout, as takeAt leaves the children here, or that layout
// would keep a dangling pointer.
void clearLayoutItem(QLayoutItem *item)
{
    if (!item)
        return;
    delete item->widget();
    if (QLayout *layout = item->layout()) {
        while (QLayoutItem *child = layout->takeAt(0))
            clearLayoutItem(child);
    }
    delete item;
}
