#pragma once

#include <QColor>
#include <QLabel>
#include <QPushButton>
#include <QSlider>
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

// A picture that can act as a button.
class ImageButton : public QLabel
{
    Q_OBJECT

public:
    using QLabel::QLabel;

    void setClickable(bool clickable);

signals:
    void clicked();

protected:
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    bool m_clickable = false;
};

// A push button that can look and behave like a plain label.
class LabelButton : public QPushButton
{
    Q_OBJECT

public:
    using QPushButton::QPushButton;

    void setLabelMode(bool on);

protected:
    void mousePressEvent(QMouseEvent *event) override;

private:
    bool m_labelMode = false;
};

// A slider whose value stays inside a range narrower than the one it shows.
class DoubleRangesSlider : public QSlider
{
    Q_OBJECT

public:
    explicit DoubleRangesSlider(QWidget *parent = nullptr);

public slots:
    void setInnerRange(int min, int max);
    void adjustValue(int value);

private:
    int m_innerMin = 0;
    int m_innerMax = 0;
};

// Deletes the item with its widget, or with everything in its layout.
void clearLayoutItem(QLayoutItem *item);
