#pragma once

#include "platform/grab/screengrabber.h"

// Reads the X server's screen.
class ScreenGrabber_x11 : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_x11(QObject *parent) : ScreenGrabber(parent) {}
    static ScreenGrabber_x11 *instance();

    QPixmap grab(const QRect &rect) override;
};
