#pragma once

#include "platform/grab/screengrabber.h"

#include <QElapsedTimer>

// Asks the window manager of KDE, which sends the pixels through a pipe.
class ScreenGrabber_kwin : public ScreenGrabber
{
    Q_OBJECT

public:
    explicit ScreenGrabber_kwin(QObject *parent);
    static ScreenGrabber_kwin *instance();

    QPixmap grab(const QRect &rect) override;

private:
    QPixmap capture(const QRect &rect, bool *isRefused);
    QDBusMessage captureCall(const QRect &rect, int pipeEnd) const;
    bool takesWholeWorkspace() const;

    uint m_version;
    QElapsedTimer m_sinceStart;
};
