#pragma once

#include <QPointer>
#include <QWidget>

// While it lives, the screen shows what lies below the widget's window, which stays mapped and keeps the focus. No
// compositor fades it.
class UncoveredWindow
{
public:
    explicit UncoveredWindow(QWidget *widget);
    ~UncoveredWindow();
    Q_DISABLE_COPY_MOVE(UncoveredWindow)

    const QWidget *widget() const { return m_widget; }

private:
    QPointer<QWidget> m_widget;
    double m_formerOpacity;          // on Wayland, where shapes count for little
    WId m_frame = 0;                 // of the window manager, else the window itself
    unsigned long m_formerShape = 0; // 0: a rectangle
};
