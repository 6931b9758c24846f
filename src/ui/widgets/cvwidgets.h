#pragma once

#include <QCheckBox>
#include <QLabel>
#include <QLineEdit>
#include <QSlider>

// Widgets whose size hints can be measured with the resolution of another paint
// device than their own: the owner sets metricsDevice, which it keeps alive.

class CvCheckBox : public QCheckBox
{
    Q_OBJECT

public:
    using QCheckBox::QCheckBox;

    QPaintDevice *metricsDevice = nullptr;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
};

// A label that can step a value by the wheel.
class CvLabel : public QLabel
{
    Q_OBJECT
    Q_PROPERTY(bool wheelable MEMBER wheelable)

public:
    using QLabel::QLabel;

    QPaintDevice *metricsDevice = nullptr;
    bool wheelable = false;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

signals:
    void wheeled(int steps);

protected:
    void wheelEvent(QWheelEvent *event) override;

private:
    int m_wheelAccumulator = 0;
};

// An edit for short texts: as wide as its longest one.
class CvLineEdit : public QLineEdit
{
    Q_OBJECT

public:
    using QLineEdit::QLineEdit;

    QPaintDevice *metricsDevice = nullptr;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
};

// A slider that can be short.
class CvSlider : public QSlider
{
    Q_OBJECT

public:
    using QSlider::QSlider;

    QSize sizeHint() const override;
};
