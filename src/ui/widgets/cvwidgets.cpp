#include "ui/widgets/cvwidgets.h"

#include "utils/system/inputhelpers.h"

#include <QStyleOptionButton>
#include <QStyleOptionSlider>
#include <QWheelEvent>

QSize CvCheckBox::sizeHint() const { return metricsDevice ? minimumSizeHint() : QCheckBox::sizeHint(); }

QSize CvCheckBox::minimumSizeHint() const
{
    if (!metricsDevice)
        return QCheckBox::minimumSizeHint();
    ensurePolished();
    QStyleOptionButton option;
    initStyleOption(&option);
    const QFontMetrics metrics(font(), metricsDevice);
    QSize size = style()->itemTextRect(metrics, {}, Qt::TextShowMnemonic, false, text()).size();
    if (!option.icon.isNull()) {
        constexpr int gap = 4;
        size = {size.width() + option.iconSize.width() + gap, qMax(size.height(), option.iconSize.height())};
    }
    return style()->sizeFromContents(QStyle::CT_CheckBox, &option, size, this);
}

QSize CvLabel::sizeHint() const { return metricsDevice && !text().isEmpty() ? minimumSizeHint() : QLabel::sizeHint(); }

QSize CvLabel::minimumSizeHint() const
{
    if (!metricsDevice || text().isEmpty())
        return QLabel::minimumSizeHint();
    return QFontMetrics(font(), metricsDevice).size(Qt::TextSingleLine, text());
}

void CvLabel::wheelEvent(QWheelEvent *event)
{
    QLabel::wheelEvent(event);
    if (!wheelable)
        return;
    if (const int step = wheelStepFromEvent(m_wheelAccumulator, event))
        emit wheeled(step);
}

QSize CvLineEdit::sizeHint() const { return minimumSizeHint(); }

QSize CvLineEdit::minimumSizeHint() const
{
    constexpr int longestMeasured = 9;
    if (!metricsDevice || maxLength() > longestMeasured)
        return QLineEdit::minimumSizeHint();
    const QFontMetrics metrics(font(), metricsDevice);
    const QSize margins(qRound(1.8 * metrics.horizontalAdvance('0')), qRound(0.3 * metrics.height()));
    return metrics.size(Qt::TextSingleLine, QString(maxLength(), '0')) + margins;
}

QSize CvSlider::sizeHint() const
{
    constexpr int shortestLength = 20;
    constexpr int tickSpace = 5;
    ensurePolished();
    QStyleOptionSlider option;
    initStyleOption(&option);
    int thickness = style()->pixelMetric(QStyle::PM_SliderThickness, &option, this);
    if (tickPosition() & QSlider::TicksAbove)
        thickness += tickSpace;
    if (tickPosition() & QSlider::TicksBelow)
        thickness += tickSpace;
    const QSize size(shortestLength, thickness);
    return style()->sizeFromContents(QStyle::CT_Slider, &option,
                                     orientation() == Qt::Horizontal ? size : size.transposed(), this);
}
