#pragma once

#include "platform/grab/screengrabber.h"
#include "platform/grab/screenmemory.h"

#include <QTimer>

// Reads the X server's screen.
class ScreenGrabber_x11 : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_x11(QObject *parent);
    static ScreenGrabber_x11 *instance();

    QPixmap grab(const QRect &rect) override;
    void releaseMemory(); // comes by itself when no capture has come for a while

private:
    ScreenMemory m_memory;
    QTimer m_releaseTimer;
};
