#pragma once

#include <QObject>
#include <QPixmap>

// Takes a picture of a part of the virtual desktop. Each kind of session has a grabber of its own, which the
// application object owns.
class ScreenGrabber : public QObject
{
    Q_OBJECT

public:
    static ScreenGrabber *instance();

    virtual QPixmap grab(const QRect &rect) = 0; // null when it failed
    virtual bool supportsHdrColorCorrection();
    virtual void setHdrColorCorrection(bool enabled);

protected:
    explicit ScreenGrabber(QObject *parent);

    // Turns the picture that a screenshot service answered into the requested part.
    static QPixmap fitToRect(const QPixmap &pixmap, const QRect &rect);
};

class ScreenGrabber_x11 : public ScreenGrabber
{
    Q_OBJECT

public:
    static ScreenGrabber_x11 *instance();

    QPixmap grab(const QRect &rect) override;

private:
    using ScreenGrabber::ScreenGrabber;
};

enum class ScreenshotSource { X11, KWin, GnomeShell, Portal };

struct SessionKind
{
    bool wayland = false;
    bool kde = false;
    bool gnome = false;
    int (*gnomeShellVersion)() = nullptr; // asked for only where it decides
};

ScreenshotSource screenshotSourceFor(const SessionKind &session);
QPixmap fitPixmapToRect(const QPixmap &pixmap, const QRect &rect, const QRect &virtualGeometry);
