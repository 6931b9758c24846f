#pragma once

#include "platform/grab/screengrabber.h"

#include <QElapsedTimer>
#include <QTimer>

// Asks the portal of the desktop, which may ask the user in turn, and writes the picture to a file.
class ScreenGrabber_wayland : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_wayland(QObject *parent);
    static ScreenGrabber_wayland *instance();

    QPixmap grab(const QRect &rect) override;
    void remind() override;

signals:
    void pictureTaken(); // or not: the next one can be

private:
    bool waitForTurn();
    void ask();
    void settle(const QPixmap &picture);
    QPixmap takePicture(uint code, const QVariantMap &values);

    int m_nextRequest = 1;
    int m_turn = 0;              // of the pictures, one after the other
    QPixmap *m_wanted = nullptr; // while the desktop is to take one
    QStringList m_folders;       // where the desktop may write its pictures
    QElapsedTimer m_sinceAsked;
    QTimer m_askAgain;
    QTimer m_giveUp;
};
