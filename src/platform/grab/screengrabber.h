#pragma once

#include <QDBusMessage>
#include <QObject>
#include <QPixmap>
#include <chrono>

// So long the large pictures of a capture stay in memory for the next one.
inline constexpr std::chrono::minutes keptAfterCapture{2};

// Takes a picture of a part of the virtual desktop. Each kind of session has a grabber of its own, which the
// application object owns.
class ScreenGrabber : public QObject
{
    Q_OBJECT

public:
    static ScreenGrabber *instance();

    // Null when it failed. On Wayland the desktop is asked, and events are delivered until it has answered.
    virtual QPixmap grab(const QRect &rect) = 0;
    // The user wants a picture, and an earlier one is still awaited. The desktop may have lost that question.
    virtual void remind();
    virtual bool supportsHdrColorCorrection();
    virtual void setHdrColorCorrection(bool enabled);
    const QString &refusal() const { return m_refusal; } // why there was no picture, unless the desktop has told it

signals:
    // Where that is known before the picture has arrived: what changes on the screen from now on isn't in it.
    void screenRead();

protected:
    explicit ScreenGrabber(QObject *parent);

    // Waits for the answer to this call; no reply when it failed, which is logged, or when the program is to end.
    static QDBusMessage ask(const QDBusMessage &call);

    // Turns the picture that a screenshot service answered into the requested part.
    static QPixmap fitToRect(const QPixmap &pixmap, const QRect &rect);

    QString m_refusal;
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
QRect toPixels(const QRect &rect, double ratio); // whole ones
QPixmap fitPixmapToRect(const QPixmap &pixmap, const QRect &rect, const QRect &virtualGeometry);
