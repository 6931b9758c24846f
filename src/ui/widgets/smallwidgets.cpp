#include "ui/widgets/smallwidgets.h"

#include "settings/globals.h"

#include <QLayout>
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
    if (cornerKind >= 0 && cornerKind < 4)
        painter.drawPolygon(
            QPolygon({corners[(cornerKind + 3) % 4], corners[cornerKind], corners[(cornerKind + 1) % 4]}));
    else
        painter.fillRect(area, color);
}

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
