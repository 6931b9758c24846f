/*
 * Sends input through xdotool, reads the screen back and makes pictures to compare with it.
 * xdotool() returns after the process has ended and a property change, sent behind the input, has
 * come back through the event loop.
 */
#include "support/desktop.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QAbstractNativeEventFilter>
#include <QBuffer>
#include <QGuiApplication>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>
#include <QWidget>

#include <X11/Xlib.h>
#include <xcb/xproto.h>

namespace {

// The X server tells of a changed property after all the input before it.
class ChangeWatch : public QAbstractNativeEventFilter
{
public:
    ChangeWatch() { QCoreApplication::instance()->installNativeEventFilter(this); }

    bool waitForChange()
    {
        // Replacing the property with no data still raises a notification, so nothing needs to be
        // stored.
        XChangeProperty(x11Display(), DefaultRootWindow(x11Display()), m_property, m_property, 8, PropModeReplace,
                        nullptr, 0);
        XFlush(x11Display());
        return QTest::qWaitFor([this] { return m_hasChanged; });
    }

protected:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override
    {
        const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
        // Other properties change as well; only this atom marks the end of the input.
        if (x11EventType(event) == XCB_PROPERTY_NOTIFY && event->atom == m_property)
            m_hasChanged = true;
        return false;
    }

private:
    const Atom m_property = XInternAtom(x11Display(), "_TEST_INPUT_READ", False);
    bool m_hasChanged = false;
};

} // namespace

QImage picture(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        // The blue part tells apart places 256 pixels from each other: (300, 10) gives (44, 10,
        // 138) and (44, 10) gives (44, 10, 38).
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, ((x ^ y) + x / 256 * 100 + y / 256 * 50) % 256));
    }
    return image;
}

QByteArray pngOf(const QImage &image)
{
    QBuffer buffer;
    image.save(&buffer, "png");
    return buffer.data();
}

QImage screenAt(const QRect &area)
{
    return QGuiApplication::primaryScreen()
        ->grabWindow(0, area.x(), area.y(), area.width(), area.height())
        .toImage()
        .convertToFormat(QImage::Format_RGB32);
}

bool waitForKeyboard(const QWidget &window)
{
    // Qt's view of the active window is not enough; the window that has the keyboard must be this
    // one too.
    return QTest::qWaitFor(
        [&window] { return window.isActiveWindow() && windowWithKeyboard() == window.internalWinId(); });
}

void xdotool(const QStringList &arguments)
{
    QProcess process;
    QSignalSpy ends(&process, &QProcess::finished);
    process.start(QStringLiteral("xdotool"), arguments);
    // Waits in the event loop, so windows of this process can react while xdotool is still
    // running.
    QVERIFY(ends.wait());
    QCOMPARE(process.exitCode(), 0);
    QVERIFY(ChangeWatch().waitForChange());
}
