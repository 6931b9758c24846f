#pragma once

#include <QColor>
#include <QWidget>

class QLayoutItem;

// A filled triangle or rectangle without a border, for short marks on the screen.
class CornerWidget : public QWidget
{
    Q_OBJECT

public:
    explicit CornerWidget(QWidget *parent = nullptr, Qt::WindowFlags flags = {});

    int cornerKind = 16; // 0 to 3: the corner, clockwise from the top left; else a rectangle
    QColor color;

protected:
    void paintEvent(QPaintEvent *event) override;
};

// Deletes the item with its widget, or with everything in its layout.
void clearLayoutItem(QLayoutItem *item);
