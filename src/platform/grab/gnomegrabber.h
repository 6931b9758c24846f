#pragma once

#include "platform/grab/screengrabber.h"

// Asks GNOME Shell up to version 40, which writes the picture to a file.
class ScreenGrabber_gnomewayland : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_gnomewayland(QObject *parent) : ScreenGrabber(parent) {}
    static ScreenGrabber_gnomewayland *instance();

    QPixmap grab(const QRect &rect) override;
};
