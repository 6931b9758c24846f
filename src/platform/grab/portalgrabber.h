#pragma once

#include "platform/grab/screengrabber.h"

// Asks the portal of the desktop, which may ask the user in turn, and writes the picture to a file.
class ScreenGrabber_wayland : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_wayland(QObject *parent);
    static ScreenGrabber_wayland *instance();

    QPixmap grab(const QRect &rect) override;

signals:
    void pictureTaken(); // or not: the next one can be

private:
    bool waitForTurn();
    QPixmap takePicture(uint code, const QVariantMap &values);

    int m_nextRequest = 1;
    QStringList m_folders; // where the desktop may write its pictures
    bool m_isAsking = false;
};
